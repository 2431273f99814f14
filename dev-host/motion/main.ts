// The page "/motion": lists all animations with the parameters that the editor sets, and plays them on a click.
import { createElement, render, type VNode } from 'preact'
import { useRef, useState } from 'preact/hooks'
import { Animator, completed, type PlayOptions } from '../../src/features/animations/animator'
import { definitionsFor, transitions } from '../../src/features/animations/definitions'
import { type Schema, withDefaults } from '../../src/features/animations/definitions/definition'
import type { Passage } from '../../src/features/animations/passage'
import { speeds, wholeLayer } from '../../src/features/animations/scrolled'
import { Fields, type Params } from './fields'
import styles from './page.css?inline'

const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode
/**
 * The name alone is enough: "?phones" needs no value. It is read once, so changing the view takes
 * a new load of the page.
 */
const isMobile = new URLSearchParams(location.search).has('phones')
const animator = new Animator(isMobile)

/**
 * What a kind of card shows and moves, so that one Card component serves all sections but the
 * transitions.
 */
interface Scene {
  /** Renders what is animated. */
  content(name: string): unknown
  /** Finds the element that the animation moves. */
  mover(name: string, stage: HTMLElement): HTMLElement
  /** Parameters that come from the page instead of the owner. */
  given?(name: string, mover: HTMLElement): Params
}
const box = (name: string): VNode => h('span', { class: 'box' }, name)
const first = (_: string, stage: HTMLElement): HTMLElement => stage.firstElementChild as HTMLElement

/**
 * Where these animations shall end, passed to them as "to". BasePosition, for example, goes to x =
 * 60.
 */
const ends: Record<string, Params> = {
  BaseFade: { opacity: 0.3 },
  BasePosition: { x: 60 },
  BaseScale: { scale: 1.3 },
  BaseRotate: { rotation: 90 },
  BaseRotate3D: { rotationY: 60 },
  BaseSkew: { skewX: 20 },
  BaseDimensions: { width: 180 },
  TimelineAnimation: { x: 40, opacity: 0.5 },
}
/**
 * Makes up an earlier place and size for the box. One at left 200 and top 100, 50 wide and 20
 * high, is said to come from left 140 and top 120, 30 wide and 12 high.
 */
function former(mover: HTMLElement): Params {
  const { left, top, width, height } = mover.getBoundingClientRect()
  return { left: left - 60, top: top + 20, width: width * 0.6, height: height * 0.6, rotation: 0 }
}
const component: Scene = {
  content: box,
  mover: first,
  // Names that begin with "Modes" get a start, those listed above get an end, and the others get
  // nothing.
  given: (name, mover) => (name.startsWith('Modes') ? { from: former(mover) } : name in ends ? { to: ends[name] } : {}),
}
const header: Scene = { content: name => h('span', { class: 'box header' }, name), mover: first }
/** A picture behind a component. The animation runs as if the component scrolled through the window. */
const background: Scene = {
  content: name => [
    h('span', { class: 'layer' }, h('img', { class: 'picture', src: '/media/bay.jpg', alt: '' })),
    h('span', { class: 'name' }, name),
  ],
  // Some animations move the whole layer and the rest only the picture in it. The class names must
  // match those in the content above.
  mover: (name, stage) => stage.querySelector(wholeLayer.has(name) ? '.layer' : '.picture')!,
  // The mover's own height stands for both the window and the component, so the real window's size
  // plays no part.
  given: (_, { offsetHeight }) => ({ viewPortHeight: offsetHeight, componentHeight: offsetHeight }),
}

function Card({ name, schema = {}, scene }: { name: string; schema: Schema | undefined; scene: Scene }): VNode {
  const stage = useRef<HTMLElement>(null)
  const running = useRef<Passage>(undefined)
  const { duration, delay, params: preset } = completed({ name })
  // Set on the first render only; afterwards the fields change it. A missing duration or one of 0
  // becomes 1, and a speed factor is added only for names that have one.
  const [params, setParams] = useState<Params>(() => ({
    ...withDefaults(schema, preset),
    duration: duration || 1,
    delay,
    ...(name in speeds && { speedFactor: speeds[name] }),
  }))
  const play = (): void => {
    // Has to come first: a run that is still going would shift the box, and the scene measures it
    // next.
    running.current?.clear()
    const mover = scene.mover(name, stage.current!)
    // The scene's values come last and so win over the fields. Duration and delay are taken out
    // because the animator expects them beside the parameters.
    const { duration, delay, ...own } = { ...params, ...scene.given?.(name, mover) } as Params & Record<string, number>
    // The options are declared further down, which works because this runs on a click, long after
    // the module was loaded.
    running.current = animator.animate([mover], { name, duration, delay, params: own }, shortRest)
  }
  return h(
    'article',
    { id: name },
    h('button', { ref: stage, class: 'stage', onClick: play }, scene.content(name)),
    h(Fields, { schema, params, onChange: setParams }),
  )
}
/** Keeps the end of an animation visible for a moment. */
const shortRest: PlayOptions = { onComplete: passage => void setTimeout(() => passage.clear(), 400) }

/**
 * Plays a change from one page to the next, with two spans in one button as the pages.
 */
function Change({ name }: { name: string }): VNode {
  const stage = useRef<HTMLElement>(null)
  const running = useRef<Passage>(undefined)
  const { schema = {}, defaultDuration } = transitions[name]!.properties
  const [params, setParams] = useState<Params>(() => withDefaults(schema, { duration: defaultDuration }))
  const play = (): void => {
    running.current?.clear()
    const { offsetWidth: width, offsetHeight: height, children } = stage.current!
    // Relies on the order in which the spans are rendered: the one that leaves, then the one that
    // comes.
    const [before, after] = [...children] as HTMLElement[]
    // Width and height are those of the stage. They have no fields, because the form leaves out
    // what is measured.
    const { duration, delay, ...own } = { ...params, width, height } as Params & Record<string, number>
    running.current = animator.transition([before!], [after!], { name, duration, delay, params: own }, shortRest)
  }
  return h(
    'article',
    { id: name },
    h(
      'button',
      { ref: stage, class: 'stage pages', onClick: play },
      h('span', { class: 'page' }, name),
      h('span', { class: 'page next' }, 'next'),
    ),
    h(Fields, { schema, params, onChange: setParams }),
  )
}

/**
 * An animation goes to the first section that takes it, so one in the group "entrance" is listed
 * there even if its name begins with "Header". The last section takes whatever is left and must
 * stay last, or the search below could find nothing.
 */
const sections: [title: string, scene: Scene, has: (name: string, groups: readonly string[]) => boolean][] = [
  ['Entrances', component, (_, groups) => groups.includes('entrance')],
  ['Exits', component, (_, groups) => groups.includes('exit')],
  ['Backgrounds that follow the scroll', background, (_, groups) => groups.includes('background')],
  ['Headers', header, name => name.startsWith('Header')],
  ['Plain steps', component, () => true],
]
/**
 * Each entry keeps the section itself, not its title. The filter in the page compares by identity.
 */
const all = Object.entries(definitionsFor(isMobile)).map(
  ([
    name,
    {
      properties: { groups = [], schema },
    },
  ]) => ({ name, schema, section: sections.find(([, , has]) => has(name, groups))! }),
)
const link = h('a', { href: isMobile ? '/motion' : '/motion?phones' }, isMobile ? 'As on desktops' : 'As on phones')
render(
  h(
    'main',
    {},
    h('style', {}, styles),
    h('h1', {}, 'Motion'),
    h('p', {}, 'A click plays it. ', link),
    sections.map(section =>
      h(
        'section',
        {},
        h('h2', {}, section[0]),
        all
          .filter(card => card.section === section)
          .map(({ name, schema }) => h(Card, { name, schema, scene: section[1] })),
      ),
    ),
    h(
      'section',
      {},
      h('h2', {}, 'From page to page'),
      Object.keys(transitions).map(name => h(Change, { name })),
    ),
  ),
  document.getElementById('SITE_CONTAINER')!,
)
