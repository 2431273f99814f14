// A tree of a thousand components, rendered from a model.
import { Component, createElement, render } from 'preact'
import { Renderer, componentElement, type RenderRecord, type Site } from './binding'
import { assign, createModel, keyList, lookUp, modelParts, set, value, type Collection, type Read } from '.'

interface Node {
  text: string
  key?: string
  children?: string[]
}
const setters = { setText: set('nodes/*/text'), setNode: set('nodes/*'), setReady: set('isReady'), setRefs: assign('refs') }
const { input, items } = modelParts<{ nodes: Record<string, Node>; isReady: boolean; refs: Record<string, unknown> }, typeof setters>()

const places = items('nodes')

const renders: string[] = []
let mounted: (id: string) => void = () => {}
class Text extends Component<{ id: string; text: string }> {
  override componentDidMount() {
    mounted(this.props.id)
  }
  render() {
    renders.push(this.props.id)
    if (this.props.text === 'broken') throw new Error('broken')
    return createElement('p', { id: this.props.id }, this.props.text, this.props.children)
  }
}

function site(count: number) {
  const nodes: Record<string, Node> = { root: { text: 'root', children: Array.from({ length: count }, (_, i) => `c${i}`) } }
  for (let i = 0; i < count; i++) nodes[`c${i}`] = { text: `text ${i}` }
  const elementOf = (id: string, $: Read) => $(componentElement)(id, Text, $(places, id)?.key)
  const tree: Collection<RenderRecord | undefined> = lookUp(
    keyList(places),
    (id, $) => {
      const node = $(places, id)
      return node && { type: Text, props: { id, text: node.text, children: (node.children ?? []).map(child => elementOf(child, $)) } }
    },
    3,
  )
  const model = createModel({
    model: { nodes, isReady: true, refs: {} },
    setters,
    published: {},
    library: { updateCompRefs(this: { setRefs(refs: object): void }, refs: object) { this.setRefs(refs) }, handleComponentsRender() {} },
  })
  const renderModel = { render: tree, content: value($ => [$(componentElement)('root', Text)]), isReady: input('isReady') }
  return Object.assign(model, { renderModel })
}

function mount(count: number) {
  const instance = site(count)
  instance.$runInBatch(() => render(createElement(Renderer, { instance: instance as unknown as Site }), document.body))
  renders.length = 0
  return instance
}

export function changeOneText() {
  const instance = mount(1000)
  const start = performance.now()
  instance.setText('c500', 'new')
  const time = performance.now() - start
  return { renders, text: document.getElementById('c500')!.textContent, time, refs: Object.keys(instance.$model.refs).length }
}

export function breakOne() {
  const instance = mount(3)
  instance.setText('c1', 'broken')
  return document.body.innerHTML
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
