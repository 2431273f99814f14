// Checks how a component and its mixins are combined into one class.
import { expect, test } from 'vitest'
import { componentClass, defineComponent, defineMixin } from './defineComponent'
import { keys } from './keys'

// `inner` is reached through both `first` and `second`, yet its hook must run once, before those
// of the mixins that use it.
test('the hooks of all mixins run once, in order, while other members can be replaced', () => {
  const ran: string[] = []
  const inner = defineMixin({
    propTypes: { id: keys.Component.id, skin: keys.Component.skin },
    // `own` is set here only to be overwritten: states merge in the order of the hooks, so the
    // component's value comes last.
    getInitialState: () => ({ inner: 1, own: 0 }),
    componentDidMount: () => void ran.push('inner'),
    name: () => 'inner',
    depth: () => 'inner',
  })
  const first = defineMixin({ mixins: [inner], componentDidMount: () => void ran.push('first'), name: () => 'first' })
  const second = defineMixin({
    mixins: [inner],
    componentDidMount: () => void ran.push('second'),
    name: () => 'second',
    depth: () => 'second',
  })
  const definition = defineComponent({
    displayName: 'Box',
    mixins: [first, second],
    propTypes: { id: keys.Component.rootId },
    statics: { compType: 'test.Box' },
    // Methods already work while the state is being built, and `name` is the one that won among
    // the mixins.
    getInitialState() {
      return { own: this.name() }
    },
    componentDidMount: () => void ran.push('own'),
    who() {
      return this
    },
  })
  const Box = componentClass(definition)
  const box = new Box({}) as any
  box.componentDidMount()
  expect(ran).toEqual(['inner', 'first', 'second', 'own'])
  // Members are looked up level by level: Box, first, second, inner. So `depth` comes from
  // `second`, although `inner` is a mixin of `first`, which is listed earlier.
  expect([box.name(), box.depth(), box.state]).toEqual(['first', 'second', { inner: 1, own: 'first' }])
  expect([Box.displayName, Box.compType, Box.propTypes]).toEqual([
    'Box',
    'test.Box',
    { id: keys.Component.rootId, skin: keys.Component.skin },
  ])
  // Taken off the instance, `who` still knows its component, and reading it again gives the same
  // function, so it can serve as a stable event handler.
  const { who } = box
  expect([who() === box, box.who === who, componentClass(definition) === Box]).toEqual([true, true, true])
})

test('the types of a component include the props, state and methods of its mixins', () => {
  const greeter = defineMixin({
    propTypes: { width: keys.siteWidth },
    given: {} as { label: string },
    getInitialState: () => ({ isOpen: false }),
    greet(name: string) {
      return `${this.props.label}, ${name}`
    },
  })
  const Greeting = componentClass(
    defineComponent({
      mixins: [greeter],
      text() {
        return this.greet(this.state.isOpen ? 'open' : this.props.width.toFixed())
      },
    }),
  )
  // `isOpen` starts as false, so the width is used: 980 becomes `980`.
  expect((new Greeting({ label: 'Hello', width: 980 }) as any).text()).toBe('Hello, 980')
  void [
    () =>
      defineComponent({
        mixins: [greeter],
        text() {
          // @ts-expect-error
          return this.props.lable
        },
      }),
    () =>
      defineComponent({
        mixins: [greeter],
        text() {
          // @ts-expect-error
          return this.state.isOpened
        },
      }),
    () =>
      defineComponent({
        mixins: [greeter],
        text() {
          // @ts-expect-error
          return this.greets('you')
        },
      }),
  ]
})
