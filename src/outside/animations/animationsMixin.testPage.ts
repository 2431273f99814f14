// A component of an external package that moves its parts.
import { createElement, render } from 'preact'
import { componentClass, defineComponent } from '../../componentsCore'
import { completeAllElements } from '../../model-runtime/binding/elements'
import { packages } from '../packages'

// Mounts a component with two parts and plays short real animations on it, through the mixin's
// methods and, in `playModule`, through the animations module itself. Each exported function
// begins with `show`, awaits the events of its sequences and returns the styles, counts and event
// names it observed. Because `show` replaces the whole body, two of these functions must not
// overlap: the elements of the first would be gone while it still reads them by id.
completeAllElements()
const { animatableMixin, animationsMixin } = packages['dorvo-components'].mixins

const Shelf = defineComponent({
  mixins: [animatableMixin, animationsMixin],
  render() {
    // The name is both the element's id and its key in `refs`: the mixin finds a part by the key,
    // the checks below by the id.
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
  // Unmounting calls the ref with null, and `??` then keeps the instance that was mounted.
  const props = { id: 'shelf', ref: (it: unknown) => void (shelf = it ?? shelf) }
  render(createElement(componentClass(Shelf) as any, props), document.querySelector('main')!)
  return shelf
}
/**
 * Reads inline styles only, so it shows what an animation has left on the element. Unset values
 * are empty strings: a part with nothing left gives '', one with only a translate gives just that.
 */
const look = (id: string): string => {
  const { opacity, translate, transform } = document.getElementById(id)!.style
  return [opacity, translate, transform].join(' ').trim()
}
const moving = (): number => document.getAnimations().length

/**
 * Settles only when the sequence completes. An interrupted one leaves the promise pending.
 */
const run = (builder: any, params?: object): Promise<unknown> =>
  new Promise(resolve => builder.onCompleteAll(resolve).execute(params))

/** Returns the styles that sequences leave behind, and those after another sequence has removed them. */
export async function playSequence(): Promise<unknown> {
  const shelf = show()
  // The final 0 of both `add` calls puts all three at the start, so the whole lasts 0.05 s.
  // Without it, each would wait for the end of those before it.
  await run(
    shelf
      .sequence('cup', 'BaseFade', 0.05, 0, { to: { opacity: 0.5 } })
      .add(['cup', 'jug'], 'BasePosition', 0.05, 0, { to: { x: 20 } }, 0)
      .add('jug', 'BaseDimensions', 0.05, 0, { to: { marginTop: '7px', padding: 4 } }, 0),
  )
  // The next movement starts from the present position.
  await run(shelf.sequence('cup', 'BasePosition', 0.05, 0, { to: { y: 5 } }))
  const { marginTop, padding } = document.getElementById('jug')!.style
  const left = [look('cup'), look('jug'), `${marginTop} ${padding}`, moving()]
  await run(shelf.sequence('cup', 'BaseClear', 0, 0, { props: 'opacity,transform' }))
  return [...left, look('cup')]
}

type Step = readonly [name: string, params?: object]
/** What the visitor sees of a part after movements that follow each other. */
export async function follow(steps: readonly Step[], style: object = {}): Promise<string> {
  const shelf = show()
  const cup = document.getElementById('cup')!
  Object.assign(cup.style, style)
  for (const [name, params] of steps) await run(shelf.sequence('cup', name, 0.05, 0, params))
  const { opacity, translate, visibility } = getComputedStyle(cup)
  return [visibility, opacity, translate].join(' ')
}

/** Steps at a label, of which one tells of itself, after a delay. Then a movement that is stopped halfway. */
export async function compose(): Promise<unknown> {
  const shelf = show()
  const cup = document.getElementById('cup')!
  const heard: string[] = []
  const callbacks = { onStart: () => heard.push('starts'), onComplete: () => heard.push('ends') }
  // The label 'then' is new, so it marks the present end of the sequence, 0.05 s. The attribute
  // step runs from there to 0.1 s, and the delay of 0.2 s makes about 0.3 s in all, hence the
  // limit of 250 ms below.
  const sequence = shelf
    .sequence('cup', 'BaseNone', 0.05)
    .add('cup', 'BaseAttribute', 0.05, 0, { to: { attr: { 'data-full': 3 } }, callbacks }, 'then')
  const start = performance.now()
  await run(sequence, { delay: 0.2 })
  const isLate = performance.now() - start > 250
  // The component is idle here, so `execute` has registered the sequence by the time it returns,
  // and `getSequence` finds it. With the linear ease, progress 0.5 stands for x = 50 of 100.
  const id = shelf.sequence('jug', 'BasePosition', 60, 0, { to: { x: 100 }, ease: 'none' }).execute({ paused: true })
  shelf.getSequence(id).progress(0.5)
  return [isLate, cup.dataset['full'], ...heard, look('jug')]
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
            // `animate` starts an idle component's sequence before it returns, so `onStart` may
            // run while `id` is still unassigned. The microtask reads it only after the
            // assignment.
            queueMicrotask(() => resolve(id))
          },
          onInterrupt: () => heard.push(`${name} stopped`),
        },
      )
    })
  const first = await begin('first')
  shelf.stopSequence(first, 0.5)
  const half = look('cup')
  shelf.stopSequence(await begin('whole'), 1)
  const whole = look('cup')
  // Requests wait while the component renders. The last one starts first.
  shelf.isBeingDrawn = true
  // `isBeingDrawn` keeps both requests in the queue, so neither name is in `heard` when its length
  // is taken. The update resets the flag in `componentDidUpdate`, which starts them.
  const both = [begin('second'), begin('third', 'jug')]
  const [waiting] = [heard.length]
  shelf.forceUpdate()
  await Promise.all(both)
  render(null, document.querySelector('main')!)
  return [half, whole, waiting, heard, moving()]
}

const seconds = (time: number): Promise<void> => new Promise(resolve => setTimeout(resolve, time * 1000))

/** What sequences of the module "dorvo-animations" do with elements, with the page, and with plain records. */
export async function playModule(): Promise<unknown> {
  show()
  document.body.style.height = '5000px'
  const [cup, jug] = [document.getElementById('cup')!, document.getElementById('jug')!]
  const { create } = packages['dorvo-animations']
  const animations = create(undefined, window, 'desktop')
  const heard: string[] = []
  const volume = { value: 1 }
  // The listener must be set in the same synchronous run that creates the sequence, because the
  // sequence starts by itself in a microtask.
  const ended = (sequence: ReturnType<typeof animations.sequence>) =>
    new Promise(resolve => sequence.event('onComplete', resolve))

  const both = animations.sequence({ callbacks: { onStart: () => heard.push('starts') } })
  // The first 'together' marks 0 in the empty sequence and the second reuses it, so the position
  // and the fade share 0 to 0.05 s. The volume follows until 0.1 s and the scrolling until 0.15 s.
  both
    .add(animations.animate('BasePosition', [cup, jug], 0.05, 0, { to: { x: 20 } }), 'together')
    .add(animations.animate('BaseFade', cup, 0.05, 0, { to: { opacity: 0.5 } }), 'together')
    .add(animations.animate('BaseObjectProps', volume, 0.05, 0, { value: 0 }))
    .add(animations.animate('BaseScroll', window, 0.05, 0, { y: 300 }))
  // Once inserted, the delay of a sequence counts as part of the outer one: 1 s and then 0.5 s
  // give a `whole` of 1.5 s.
  const late = animations.sequence({ delay: 1, paused: true }).add(animations.animate('BaseNone', cup, 0.5))
  const whole = animations.sequence({ paused: true }).add(late.get()).get().duration()
  const { length } = [both.get().duration()].map(time => ({ length: Number(time.toFixed(2)) }))[0]!
  await ended(both)
  const after = [length, look('cup'), look('jug'), volume.value, scrollY, heard.join()]
  // After its end a sequence can go back to the beginning.
  await new Promise(resolve => both.event('onReverseComplete', resolve).reverse())
  const back = [look('cup'), volume.value]
  const cleared = animations.sequence().add(animations.animate('BaseClear', cup, 0, 0, { props: 'opacity,x' }))
  await ended(cleared)

  // The scroll position sets the share of a paused sequence.
  const scrubbed = animations.animate('BaseBgScale', jug, 1, 0, {
    paused: true,
    in: { start: 0.25, end: 0.75, scaleX: 0.5, scaleY: 0.5 },
  })
  const scaleAt = (share: number): string => {
    scrubbed.progress(share)
    return getComputedStyle(jug).scale
  }
  const scales = [0, 0.5, 1].map(scaleAt)
  scrubbed.kill()
  await seconds(0)
  return { whole, after, back, cleared: look('cup'), scales, moving: moving() }
}
