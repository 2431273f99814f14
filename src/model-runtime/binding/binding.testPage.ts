// A tree of a thousand components, rendered from a model.
import { Component, type ComponentType, cloneElement, createElement, render, type VNode } from 'preact'
import { assign, type Collection, createModel, keyList, lookUp, modelParts, type Read, set, value } from '..'
import { adopt } from './adoption'
import { componentElement, Renderer, type RenderRecord, type Site } from './binding'
import { flushSync } from './flushSync'
import { type RenderedSite, renderClientSide } from './renderClientSide'
import { canWait, Waiting, waitingProps } from './waiting'

interface Node {
  text: string
  type?: ComponentType<any>
  key?: string
  children?: string[]
}
const setters = {
  setText: set('nodes/*/text'),
  setNode: set('nodes/*'),
  setReady: set('isReady'),
  setRefs: assign('refs'),
}
const { input, items } = modelParts<
  { nodes: Record<string, Node>; isReady: boolean; refs: Record<string, unknown> },
  typeof setters
>()

const places = items('nodes')

const renders: string[] = []
let mounted: (id: string) => void = () => {}
class Text extends Component<{ id: string; text: string }> {
  override componentDidMount() {
    mounted(this.props.id)
  }
  render() {
    renders.push(this.props.id)
    return createElement('p', { id: this.props.id }, this.props.text, this.props.children)
  }
}

function site(count: number, changed: Record<string, Partial<Node>> = {}, pageId?: string) {
  const nodes: Record<string, Node> = {
    root: { text: 'root', children: Array.from({ length: count }, (_, i) => `c${i}`) },
  }
  for (let i = 0; i < count; i++) nodes[`c${i}`] = { text: `text ${i}` }
  for (const id in changed) nodes[id] = { ...nodes[id]!, ...changed[id] }
  const elementOf = (id: string, $: Read) => $(componentElement)(id, $(places, id)?.type ?? Text, $(places, id)?.key)
  const tree: Collection<RenderRecord | undefined> = lookUp(
    keyList(places),
    (id, $) => {
      const node = $(places, id)
      return (
        node && {
          type: node.type ?? Text,
          props: { id, text: node.text, children: (node.children ?? []).map(child => elementOf(child, $)) },
        }
      )
    },
    3,
  )
  const model = createModel({
    model: { nodes, isReady: true, refs: {} },
    setters,
    published: {},
    library: {
      updateCompRefs(this: { setRefs(refs: object): void }, refs: object) {
        this.setRefs(refs)
      },
      handleComponentsRender() {},
      captureError: (error: Error) => console.error(error),
      tellVisitor: (place: Element) => place.append('sorry'),
    },
  })
  const renderModel = {
    render: tree,
    content: value($ => [elementOf('root', $)]),
    isReady: input('isReady'),
    leftPages: value(() => []),
    pageId: value(() => pageId),
  }
  return Object.assign(model, { renderModel })
}

function mount(count: number, changed?: Record<string, Partial<Node>>) {
  const instance = site(count, changed)
  const page = document.body.appendChild(document.createElement('main'))
  instance.$runInBatch(() =>
    flushSync(() => render(createElement(Renderer, { instance: instance as unknown as Site }), page)),
  )
  renders.length = 0
  return Object.assign(instance, { markup: () => page.innerHTML })
}

export function changeOneText() {
  const instance = mount(1000)
  const start = performance.now()
  instance.setText('c500', 'new')
  const time = performance.now() - start
  return {
    renders,
    text: document.getElementById('c500')!.textContent,
    time,
    refs: Object.keys(instance.$model.refs).length,
  }
}

export function holdBackUntilReady() {
  const instance = mount(3)
  instance.setReady(false)
  instance.setText('c1', 'one')
  const held = document.getElementById('c1')!.textContent
  instance.setReady(true)
  return [held, document.getElementById('c1')!.textContent, renders.length]
}

/** Outside a batch: the first one that mounts changes the text of the second. */
export function changeWhileMounting() {
  const instance = site(2)
  mounted = id => id === 'c0' && instance.setText('c1', 'told by c0')
  render(createElement(Renderer, { instance: instance as unknown as Site }), document.body)
  return new Promise(resolve => setTimeout(() => resolve(document.getElementById('c1')!.textContent)))
}

/** As site code does: it has been waiting for a field, and tells it something as soon as that is there. */
export async function tellNewcomer() {
  class Field extends Component<{ text: string }, { fault?: string }> {
    render = () => createElement('b', null, this.props.text, this.state.fault)
  }
  const instance = mount(1)
  const field = value($ => ($(input('refs')) as Record<string, Field>)['c9'])
  instance.$watch(field, () => instance.$read(field)?.setState({ fault: ' is taken' }))
  instance.$runInBatch(() => {
    instance.setNode('c9', { text: 'Ana', type: Field })
    instance.setNode('root', { text: 'root', children: ['c9'] })
  })
  await new Promise(resolve => setTimeout(resolve))
  return instance.markup()
}

export function removeAndAdd() {
  const instance = mount(3)
  instance.$runInBatch(() => {
    instance.setNode('root', { text: 'root', children: ['c2', 'c9'] })
    instance.setNode('c0', undefined)
    instance.setNode('c9', { text: 'nine' })
  })
  return { text: document.body.textContent, renders }
}

export function changeKey() {
  const instance = mount(2)
  const before = ['c0', 'c1'].map(id => document.getElementById(id))
  instance.setNode('c0', { text: 'new', key: 'other' })
  instance.setNode('c1', { text: 'new' })
  return ['c0', 'c1'].map((id, i) => document.getElementById(id) === before[i])
}

/** One id in two places of a page, and the same ids on a second one. */
export function showTwice() {
  const nodes = { c0: { children: ['c2'] }, c1: { children: ['c2'] }, c2: { text: 'twin' } }
  const [one, other] = [mount(2, nodes), mount(2, nodes)]
  one.setText('c2', 'both')
  const seen = [one.markup()]
  one.setNode('c0', { text: 'left' })
  one.setText('c2', 'last')
  return [...seen, one.markup(), 'c2' in one.$model.refs, other.markup()]
}

/** What is known as a component that hands its reference on: at first, after a change, once it has left, and again. */
export async function handOn() {
  const { forwardRef } = await import('preact/compat')
  const Wrapper = forwardRef((props: any, ref) => createElement(Text, { ...props, ref }))
  const instance = mount(2, { c0: { text: 'first', type: Wrapper as unknown as ComponentType } })
  const known = (): unknown => {
    const component = (instance.$model.refs as Record<string, unknown>)['c0']
    return component instanceof Text ? component.props.text : component
  }
  const seen = [known()]
  instance.setText('c0', 'changed')
  seen.push(known())
  instance.setNode('root', { text: 'root', children: ['c1'] })
  seen.push(known())
  instance.setNode('root', { text: 'root', children: ['c0', 'c1'] })
  return [...seen, known()]
}

/** Throws in the hook that its text names. */
class Fragile extends Component<{ id: string; text: string }> {
  constructor(props: { id: string; text: string }) {
    super(props)
    this.failIn('constructor')
  }
  failIn(hook: string, { text } = this.props): void {
    if (text === hook) throw new Error(hook)
  }
  override componentWillMount() {
    this.failIn('componentWillMount')
  }
  override componentDidMount() {
    this.failIn('componentDidMount')
  }
  override componentWillReceiveProps(next: any) {
    this.failIn('componentWillReceiveProps', next)
  }
  override shouldComponentUpdate(next: any) {
    this.failIn('shouldComponentUpdate', next)
    return true
  }
  override componentWillUpdate(next: any) {
    this.failIn('componentWillUpdate', next)
  }
  override getSnapshotBeforeUpdate() {
    this.failIn('getSnapshotBeforeUpdate')
  }
  override componentDidUpdate() {
    this.failIn('componentDidUpdate')
  }
  override componentWillUnmount() {
    this.failIn('componentWillUnmount')
  }
  render() {
    this.failIn('render')
    return createElement('b', null, createElement(Inner, this.props))
  }
}
function Inner({ text }: { text: string }): string {
  if (text === 'inside') throw new Error(text)
  return text
}

/** The markup right after the component broke, after its neighbours changed, and after it left and came back whole. */
function breakIn(hook: string, isFirst: boolean): string[] {
  const instance = mount(2, { c0: { text: isFirst ? hook : 'whole', type: Fragile } })
  if (!isFirst) instance.setText('c0', hook)
  const seen = [instance.markup(), (instance.$model.refs as Record<string, unknown>)['c0'] ? 'is known' : 'is missing']
  instance.setText('c1', 'new')
  instance.setText('root', 'new root')
  seen.push(instance.markup())
  instance.setNode('root', { text: 'root', children: ['c1'] })
  instance.setText('c0', 'whole')
  instance.setNode('root', { text: 'root', children: ['c0', 'c1'] })
  return [...seen, instance.markup()]
}

export const breakInHooks = (first: string[], later: string[]) => [
  ...first.map(hook => [hook, ...breakIn(hook, true)]),
  ...later.map(hook => [hook, ...breakIn(hook, false)]),
]

const Folding = ({ text, children }: { text: string; children: VNode[] }) =>
  text === 'open' && createElement('div', null, children)

export async function loadInsideWidget() {
  const { Suspense, lazy, useState } = await import('preact/compat')
  const Late = lazy(async () => ({ default: ({ text }: { text: string }) => text as unknown as VNode }))
  let choose!: (choice: string) => void
  const Widget = ({ text }: { text: string }) => {
    const [choice, setChoice] = useState('nothing')
    choose = setChoice
    return createElement(Suspense, { fallback: 'waiting' }, createElement(Late, { text: `${text}: ${choice}` }))
  }
  const instance = mount(1, { c0: { type: Widget } })
  const seen = [instance.markup()]
  await new Promise(resolve => setTimeout(resolve, 20))
  seen.push(instance.markup())
  choose('tea')
  instance.setText('c0', 'chosen')
  return [...seen, instance.markup()]
}

export async function breakWhileLeaving() {
  const { useLayoutEffect } = await import('preact/compat')
  const Effect = ({ text }: { text: string }) => {
    useLayoutEffect(() => () => {
      if (text === 'effect') throw new Error(text)
    })
    return text
  }
  const instance = mount(2, {
    root: { text: 'root', children: ['fold'] },
    fold: { text: 'open', type: Folding, children: ['c0', 'c1'] },
    c0: { text: 'componentWillUnmount', type: Fragile },
    c1: { text: 'effect', type: Effect as never },
  })
  instance.setText('fold', 'closed')
  instance.setText('c0', 'back')
  instance.setText('c1', ' too')
  instance.setText('fold', 'open')
  return instance.markup()
}

export function breakInsideWidgets() {
  class Catching extends Component<{ text: string }, { hasFailed?: boolean }> {
    override componentDidCatch() {
      this.setState({ hasFailed: true })
    }
    render() {
      return this.state.hasFailed ? 'sorry' : createElement(Inner, this.props)
    }
  }
  class Deriving extends Component<{ text: string }, { hasFailed?: boolean }> {
    static override getDerivedStateFromError = () => ({ hasFailed: true })
    render() {
      return this.state.hasFailed ? 'sorry' : createElement(Inner, this.props)
    }
  }
  class Looking extends Component<{ text: string }> {
    override componentDidCatch() {}
    render() {
      return createElement(Inner, this.props)
    }
  }
  const instance = mount(3, { c0: { type: Catching }, c1: { type: Deriving }, c2: { type: Looking } })
  for (const id of ['c0', 'c1', 'c2']) instance.setText(id, 'inside')
  return instance.markup()
}

/**
 * A component changes its parent, itself and its neighbour while it renders. The change of the neighbour is a separate
 * batch.
 */
export async function changeWhileDrawing() {
  let self!: Component<any>
  class Busy extends Component<{ text: string }, { isOn?: boolean }> {
    render() {
      self = this
      if (this.state.isOn) {
        instance.setText('root', 'new root')
        instance.setText('c0', 'new')
        instance.$runInBatch(() => instance.setText('c1', 'new too'))
      }
      return createElement('b', null, this.props.text)
    }
  }
  const instance = mount(2, { c0: { type: Busy } })
  self.setState({ isOn: true })
  await new Promise(resolve => setTimeout(resolve))
  return instance.markup()
}

export async function useDefaults() {
  // External widgets bring this compatibility layer, and it completes every element in its own way.
  await import('preact/compat')
  class Titled extends Component<{ text: string; title: string }> {
    static defaultProps = { text: 'none', title: 'default' }
    render() {
      return createElement('b', { title: this.props.title }, this.props.text)
    }
  }
  const Function = Object.assign(({ text, title }: any) => createElement('i', { title }, text), {
    defaultProps: Titled.defaultProps,
  })
  const Adding = ({ children }: { children: VNode<any>[] }) =>
    children.map(child => cloneElement(child, { title: 'added' }))
  const instance = mount(3, {
    c0: { type: Titled },
    c1: { type: Function },
    c2: { type: Adding, children: ['c3'] },
    c3: { text: '', type: Titled },
  })
  for (const id of ['c0', 'c1', 'c3']) instance.setText(id, 'new')
  return instance.markup()
}

/**
 * Breaks the page, and then the component that holds it: over the server's markup, adopted or not, and in an empty
 * window.
 */
export async function breakThePage() {
  const seen: string[] = []
  const draw = async (id: string, markup: string, isHydrating: boolean) => {
    const instance = Object.assign(site(1, { [id]: { text: 'render', type: Fragile } }, 'c0'), {
      setAfterFirstClientRender() {},
      setIsFirstRenderAfterSSR() {},
    })
    const container = document.createElement('main')
    container.innerHTML = markup
    const logger = new Proxy({} as any, { get: () => () => {} })
    const options = { container, adopt: isHydrating ? adopt : undefined, logger }
    const isThere = await renderClientSide(instance as unknown as RenderedSite, options)
    seen.push(`${isThere} ${container.innerHTML}`)
  }
  const written = '<p id="root">root<p id="c0">text 0</p></p>'
  for (const id of ['root', 'c0']) {
    await draw(id, written, true)
    await draw(id, written, false)
    await draw(id, '', false)
  }
  return { written: Object.assign(document.createElement('main'), { innerHTML: written }).innerHTML, seen }
}

/** Adopts this markup for three texts, and returns what is on the page then, and how many of its elements stayed. */
export function adoptMarkup(markup: string): [string, number] {
  const instance = site(3)
  const page = document.body.appendChild(document.createElement('main'))
  page.innerHTML = markup
  const before = [...page.children]
  const Root = ({ children }: { children: VNode[] }) => children as unknown as VNode
  instance.setNode('root', { text: 'root', type: Root as ComponentType<any>, children: ['c0', 'c1', 'c2'] })
  adopt(instance as unknown as Site, page, () => {}).finish()
  instance.setText('c1', 'new')
  return [page.innerHTML, before.filter(element => element.isConnected).length]
}

/** The server drew four parts, each as high as the window. Those below it wait. */
function adoptHighParts() {
  const heard: string[] = []
  class Tall extends Component<{ id: string; text: string }> {
    constructor(props: { id: string; text: string }, context: unknown) {
      if (props === (waitingProps as object)) return new Waiting(props, context) as never
      super(props, context)
    }
    render({ id, text } = this.props) {
      renders.push(id)
      return createElement('p', { id, onClick: () => heard.push(id) }, text)
    }
  }
  canWait.add(Tall)
  const ids = ['c0', 'c1', 'c2', 'c3']
  const instance = site(ids.length, Object.fromEntries(ids.map(id => [id, { type: Tall }])))
  const page = document.body.appendChild(document.createElement('main'))
  page.innerHTML = ids.map((id, i) => `<p id="${id}" style="height:100vh">text ${i}</p>`).join('')
  const Root = ({ children }: { children: VNode[] }) => children as unknown as VNode
  const showInTurn = (children: string[]) =>
    instance.setNode('root', { text: 'root', type: Root as ComponentType<any>, children })
  showInTurn(ids)
  const elements = [...page.children] as HTMLElement[]
  renders.length = 0
  const shown = { instance, page, elements, heard, isDone: false, showInTurn }
  // On a busy machine, the first task could end before it has begun.
  const now = performance.now()
  performance.now = () => now
  adopt(instance as unknown as Site, page, () => (shown.isDone = true))
  return shown
}

/** The visitor clicks a part that waits, then another one changes. */
export function touchWhatWaits() {
  const shown = adoptHighParts()
  const { instance, page, elements, heard } = shown
  elements[2]!.click()
  const seen = [[...renders], heard, shown.isDone]
  instance.setText('c3', 'new')
  return [...seen, renders.slice(2), shown.isDone, page.textContent, elements.every(element => element.isConnected)]
}

/** Site code sorts the parts, twice. */
export function sortWhatWaits() {
  const { page, elements, showInTurn } = adoptHighParts()
  const orders = [
    ['c3', 'c2', 'c1', 'c0'],
    ['c1', 'c3', 'c0', 'c2'],
  ]
  const seen = orders.map(order => {
    showInTurn(order)
    return [...page.children].map(({ id }) => id).join(' ')
  })
  return [...seen, renders, elements.every(element => element.isConnected)]
}
