// The page "/motion": lists all animations with their parameters, and plays them on a click.
import { createElement, render, type VNode } from 'preact'
import { useRef, useState } from 'preact/hooks'
import { Animator, completed } from '../../src/features/animations/animator'
import { definitionsFor, transitions } from '../../src/features/animations/definitions'
import type { Rule, Schema } from '../../src/features/animations/definitions/definition'
import type { Timeline } from '../../src/features/animations/timeline'
import styles from './page.css?inline'

const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode
const isMobile = new URLSearchParams(location.search).has('phones')
const animator = new Animator(isMobile)

const groups: [title: string, of: (groups: readonly string[]) => boolean][] = [
  ['Entrances', groups => groups.includes('entrance')], ['Exits', groups => groups.includes('exit')],
  ['Backgrounds that follow the scroll', groups => groups.includes('background')],
  ['Headers and plain steps', () => true],
]
const groupOf = (own: readonly string[] = []): string => groups.find(([, includes]) => includes(own))![0]

const choices = (schema: Schema = {}): [string, Rule][] => Object.entries(schema).filter(([, rule]) => rule.enum)
const plain = {
  BaseFade: { opacity: 0.3 }, BasePosition: { x: 60 }, BaseScale: { scale: 1.3 }, BaseRotate: { rotation: 90 },
  TimelineAnimation: { x: 40, opacity: 0.5 },
}

function Card({ name, schema }: { name: string; schema: Schema | undefined }): VNode {
  const box = useRef<HTMLElement>(null)
  const running = useRef<Timeline>(undefined)
  const [params, setParams] = useState<Record<string, unknown>>({})
  const play = (): void => {
    running.current?.clear()
    const element = box.current!
    const { left, top, width, height } = element.getBoundingClientRect()
    const from = { left: left - 60, top: top + 20, width: width * 0.6, height: height * 0.6, rotation: 0 }
    const more = name.startsWith('Modes') ? { from } : name in plain ? { to: plain[name as keyof typeof plain] } : {}
    const usual = completed({ name, params: { ...params, ...more } })
    running.current = animator.animate([element], { ...usual, duration: usual.duration || 1 }, {
      onComplete: timeline => void setTimeout(() => timeline.clear(), 400),
    })
  }
  return h(
    'article', { id: name },
    h('div', { class: 'stage' }, h('button', { ref: box, class: 'box', onClick: play }, name)),
    choices(schema).map(([key, rule]) =>
      h('label', {}, key, h(
        'select',
        { onChange: (event: Event) => setParams({ ...params, [key]: (event.target as HTMLSelectElement).value }) },
        rule.enum!.map(value => h('option', { selected: value === rule.default }, value)),
      )),
    ),
  )
}

function Change({ name }: { name: string }): VNode {
  const [one, other] = [useRef<HTMLElement>(null), useRef<HTMLElement>(null)]
  const play = (): void => {
    const pages = [one.current!, other.current!] as const
    const duration = transitions[name]!.properties.defaultDuration!
    animator.transition(
      [pages[0]], [pages[1]], { name, duration, params: { width: 240, height: 140 } },
      { onComplete: timeline => setTimeout(() => timeline.clear(), 400) },
    )
  }
  return h(
    'article', { id: name },
    h(
      'button', { class: 'stage pages', onClick: play }, h('span', { ref: one, class: 'page' }, name),
      h('span', { ref: other, class: 'page next' }, 'next'),
    ),
  )
}

const all = Object.entries(definitionsFor(isMobile))
const sections = groups.map(([title]) =>
  h(
    'section', {}, h('h2', {}, title),
    all.filter(([, { properties }]) => groupOf(properties.groups) === title).map(([name, { properties }]) => h(
      Card, { name, schema: properties.schema },
    )),
  ),
)
const link = h('a', { href: isMobile ? '/motion' : '/motion?phones' }, isMobile ? 'As on desktops' : 'As on phones')
render(
  h(
    'main', {}, h('style', {}, styles), h('h1', {}, 'Motion'), h('p', {}, 'A click plays it. ', link), sections,
    h('section', {}, h('h2', {}, 'From page to page'), Object.keys(transitions).map(name => h(Change, { name }))),
  ),
  document.getElementById('SITE_CONTAINER')!,
)
