// Draws a component from the parts of its skin and the props that the component gives to each part.
import { type ComponentType, createElement, isValidElement, type VNode } from 'preact'
import { elementWith } from '../model-runtime/binding/elements'
import type { SkinNode } from './skin-utils/format'

/**
 * Besides attributes and handlers, a part can have `children`, `addChildren` (added after all others), `parentConst` (a
 * component or tag that replaces the skin's tag) and `wrap` (an element around its children). The root can have a
 * `tagName`. An element takes the place of the whole part.
 */
export type PartProps = Record<string, any>
/**
 * What a component gives to the parts of its skin, by name. The root's name is `''`. "remove" leaves a part out, and so
 * does null, which external packages use.
 */
export interface SkinProperties {
  ''?: PartProps
  [part: string]: PartProps | 'remove' | null | undefined
}

/** Adds props to a part. One that is left out stays so. */
export function addProps(parts: SkinProperties, name: string, props: PartProps): void {
  const part = parts[name]
  if (part !== 'remove' && part !== null) parts[name] = { ...part, ...props }
}
export function addStyle(parts: SkinProperties, name: string, style: object): void {
  const part = parts[name]
  if (part !== 'remove') addProps(parts, name, { style: { ...part?.['style'], ...style } })
}

interface Drawn {
  readonly props: Readonly<Record<string, any>>
  readonly refs: Record<string, any>
  partRefs?: Record<string, (element: unknown) => void>
  /** Makes the elements of components that are written for another component library. */
  createPart?: typeof elementWith
}

/**
 * The ref function that keeps `refs` up to date for one part. It is always the same one, or every render would set all
 * refs again.
 */
export function refTo(component: Drawn, name: string): (element: unknown) => void {
  const known = (component.partRefs ??= {})
  return (known[name] ??= element => {
    if (element) component.refs[name] = element
    else delete component.refs[name]
  })
}

/** Props that say how to build a part. They don't become attributes of its element. */
const buildingWords = new Set(['children', 'addChildren', 'parentConst', 'wrap', 'className', 'tagName'])

function childrenOf({ children, addChildren, wrap }: Record<string, any>, drawn: unknown[]): unknown {
  const own = children ?? drawn
  if (!addChildren && !wrap) return own
  const all = [...[own].flat(), ...[addChildren ?? []].flat()]
  if (!wrap) return all
  const [wrapper, props] = wrap as [ComponentType, object]
  return createElement(wrapper, props, ...(all as VNode[]))
}

export function renderSkin(component: Drawn, trees: readonly SkinNode[], parts: SkinProperties): VNode {
  const styleId: string = component.props.styleId ?? ''
  const root = parts[''] ?? {}
  const names = root.className ? `${root.className} ${styleId}` : styleId
  return draw(component, root.tagName ?? 'div', '', names, root, drawAll(component, parts, trees, 0))
}

function drawAll(component: Drawn, parts: SkinProperties, nodes: readonly unknown[], from: number): unknown[] {
  const drawn: unknown[] = []
  for (let i = from; i < nodes.length; i++) drawn.push(drawPart(component, parts, nodes[i] as SkinNode | string))
  return drawn
}

const nothing: Record<string, any> = {}

function drawPart(component: Drawn, parts: SkinProperties, node: SkinNode | string): unknown {
  if (typeof node === 'string') return node
  const styleId: string = component.props.styleId ?? ''
  // Not `const [tag, name] = node`: that is slow during the first render, before the browser has optimised the code.
  const tag = node[0]
  const name = node[1]
  const suffixes = node[2]
  const own = name === null ? undefined : parts[name]
  if (own === 'remove' || own === null) return null
  const given = own || nothing
  if (isValidElement(given)) return given
  let names = name === null ? '' : styleId + name
  for (let i = 0; i < suffixes.length; i++) names += `${names && ' '}${styleId}${suffixes[i]}`
  if (given.className) names += ` ${given.className}`
  return draw(component, tag, name, names, given, drawAll(component, parts, node, 4), node[3])
}

function draw(
  component: Drawn,
  tag: string,
  name: string | null,
  names: string,
  given: Record<string, any>,
  drawn: unknown[],
  attributes?: object,
): VNode {
  const props: Record<string, unknown> = { ...attributes }
  for (const key in given) if (!buildingWords.has(key)) props[key] = given[key]
  if (name !== null) props['id'] = component.props.id + name
  props['children'] = childrenOf(given, drawn)
  const ref = name === null ? undefined : refTo(component, name)
  const type = given['parentConst'] ?? tag
  if (names) props[typeof type === 'string' ? 'class' : 'className'] = names
  return (component.createPart ?? elementWith)(type, props, ref)
}
