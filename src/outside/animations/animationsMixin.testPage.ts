// A component of an external package that moves its parts.
import { createElement, render } from 'preact'
import { componentClass, defineComponent } from '../../componentsCore'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { packages } from '../packages'

completeAllElements()
const { animatableMixin, animationsMixin } = packages['dorvo-components'].mixins

const Shelf = defineComponent({
  mixins: [animatableMixin, animationsMixin],
  render() {
    const part = (name: string) =>
      createElement('div', {
        id: name,
        'data-angle': name === 'cup' ? 30 : undefined,
        style: { width: '100px', height: '50px' },
        ref: (element: unknown) => void (this.refs[name] = element),
      } as object)
    return createElement('div', null, part('cup'), part('jug'))
  },
})

function show(): any {
  document.body.innerHTML = '<main></main>'
  let shelf: any
  const props = { id: 'shelf', ref: (it: unknown) => void (shelf = it ?? shelf) }
  render(createElement(componentClass(Shelf) as any, props), document.querySelector('main')!)
  return shelf
}
const look = (id: string): string => {
  const { opacity, translate, transform } = document.getElementById(id)!.style
  return [opacity, translate, transform].join(' ').trim()
}
const moving = (): number => document.getAnimations().length

/** Returns the styles that sequences leave behind, and those after another sequence has removed them. */
export async function playSequence(): Promise<unknown> {
  const shelf = show()
  const run = (builder: any) => new Promise(resolve => builder.onCompleteAll(resolve).execute())
  await run(
    shelf
      .sequence('cup', 'BaseFade', 0.05, 0, { to: { opacity: 0.5 } })
      .add(['cup', 'jug'], 'BasePosition', 0.05, 0, { to: { x: 20 } }, 0),
  )
  // The next movement starts from the present position.
  await run(shelf.sequence('cup', 'BasePosition', 0.05, 0, { to: { y: 5 } }))
  const left = [look('cup'), look('jug'), moving()]
  await run(shelf.sequence('cup', 'BaseClear', 0, 0, { props: 'opacity,transform' }))
  return [...left, look('cup')]
}

export async function steer(): Promise<unknown> {
  const shelf = show()
  const heard: string[] = []
  const begin = (name: string, part = 'cup'): Promise<string> =>
    new Promise(resolve => {
      const id = shelf.animate(
        part,
        'BasePosition',
        60,
        0,
        { to: { x: 100 }, ease: 'none' },
        {
          onStart: () => {
            heard.push(name)
            queueMicrotask(() => resolve(id))
          },
          onInterrupt: () => heard.push(`${name} stopped`),
        },
      )
    })
  const first = await begin('first')
  shelf.stopSequence(first, 0.5)
  const half = look('cup')
  // Requests wait while the component renders. The last one starts first.
  shelf.isBeingDrawn = true
  const both = [begin('second'), begin('third', 'jug')]
  const [waiting] = [heard.length]
  shelf.forceUpdate()
  await Promise.all(both)
  render(null, document.querySelector('main')!)
  return [half, waiting, heard, moving()]
}
