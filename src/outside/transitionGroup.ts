// A container for external packages. When some of its children are replaced by as many others, a transition leads from
// the old ones to the new ones, and only then the old ones are removed.
import { omit, once } from 'es-toolkit'
import { type ComponentChildren, createElement, toChildArray, type VNode } from 'preact'
import { type ComponentDefinition, defineComponent } from '../componentsCore'
import { componentClass } from '../componentsCore/defineComponent'
import { refTo } from '../componentsCore/renderSkin'
import { animationsMixin } from './animations/animationsMixin'

interface GroupProps {
  /** The type of the container's element. */
  component?: string
  transition?: string
  transitionDuration?: number
  reverse?: boolean
  getTransitionParams?(): Record<string, unknown>
  /** Gets a function that removes the old children. Without this callback, they are removed at once. */
  transitionCallback?(finish: () => void): void
}
type Child = VNode<Record<string, any>>
type Children = ReadonlyMap<string, Child>

function childrenOf({ children }: { children?: ComponentChildren }): Children {
  const all = toChildArray(children).filter((child): child is Child => typeof child === 'object')
  return new Map(
    all.map((child, at) => {
      const { refInParent, id } = child.props
      return [String(refInParent ?? id ?? child.key ?? at), child]
    }),
  )
}

const TransitionGroup = defineComponent({
  displayName: 'quvTransitionGroup',
  mixins: [animationsMixin],
  given: {} as GroupProps,
  members: {} as {
    /** The keys of children that have been there from the start, or have come by a transition. */
    settled: Set<string>
    moving: Set<string>
  },
  getInitialState(): { drawn: Children } {
    return { drawn: childrenOf(this.props) }
  },
  componentWillMount() {
    this.settled = new Set(this.state.drawn.keys())
    this.moving = new Set()
  },
  componentWillReceiveProps(next) {
    this.draw(childrenOf(next))
  },
  /** Those that come and go wait until they are equally many. */
  componentDidUpdate() {
    const now = childrenOf(this.props)
    const coming = [...now.keys()].filter(key => !this.settled.has(key) && !this.moving.has(key))
    const going = [...this.settled].filter(key => !now.has(key) && !this.moving.has(key))
    if (coming.length && coming.length === going.length) this.change(coming, going)
  },
  draw(now: Children) {
    const stays = ([key]: [string, Child]): boolean => now.has(key) || this.settled.has(key) || this.moving.has(key)
    this.setState(({ drawn }: { drawn: Children }) => ({ drawn: new Map([...drawn, ...now].filter(stays)) }))
  },

  elementsOf(keys: readonly string[]): HTMLElement[] {
    const drawn = [...this.state.drawn.keys()]
    const { children } = this.refs[''] as HTMLElement
    return keys.flatMap(key => (children[drawn.indexOf(key)] as HTMLElement | undefined) ?? [])
  },
  change(coming: string[], going: string[]) {
    const { transition = 'CrossFade', transitionDuration = 2, reverse = false, getTransitionParams } = this.props
    const { transitionCallback = (finish: () => void) => finish() } = this.props
    for (const key of [...coming, ...going]) this.moving.add(key)
    const [source, destination] = [this.elementsOf(going), this.elementsOf(coming)]
    source.forEach(element => element.setAttribute('data-leaving', 'true'))
    const params = { reverse, ...getTransitionParams?.() }
    this.transition(source, destination, transition, transitionDuration, 0, params, {
      onComplete: () => transitionCallback(once(() => this.finish(coming, going))),
    })
  },
  /** The children may have changed again during the transition. What is missing then follows in the next one. */
  finish(coming: readonly string[], going: readonly string[]) {
    const now = childrenOf(this.props)
    for (const key of [...coming, ...going]) this.moving.delete(key)
    for (const key of coming) this.settled.add(key)
    for (const key of going) this.settled.delete(key)
    const staying = this.elementsOf([...coming, ...going.filter(key => now.has(key))])
    staying.forEach(element => element.removeAttribute('data-leaving'))
    // The transition has left its last look on them.
    this.animate(staying, 'BaseClear', 0, 0, { props: 'opacity,transform' })
    this.draw(now)
  },

  render(): VNode {
    const { component = 'div', transition, transitionDuration, reverse, getTransitionParams, ...others } = this.props
    const { transitionCallback, children, ...more } = others as Record<string, unknown>
    const attributes = omit(more, Object.keys((animationsMixin as ComponentDefinition).propTypes!))
    const items = [...this.state.drawn].map(([key, child]) => createElement(Item, { key }, child))
    return createElement(component, { ...attributes, ref: refTo(this, '') } as object, items) as VNode
  },
})
/** Gives a child its key, whatever the package has called it. */
const Item = ({ children }: { children?: unknown }): any => children

export const quvTransitionGroup = componentClass(TransitionGroup)
