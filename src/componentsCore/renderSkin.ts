// Draws a component from the part trees of its skin and the props that it gives each part.
import { createElement, isValidElement, type ComponentType, type VNode } from 'preact'
import type { SkinNode } from './skin-utils/format'

/**
 * Props by part; the root is `''`. Besides attributes and handlers a part may have `children`, `addChildren` behind all
 * others, `parentConst` (a component or tag in place of the skin's tag), and `wrap` (one element around its children).
 * The root may have a `tagName`. A part that is "remove" is left out, one that is an element stands there itself.
 */
export type SkinProperties = Record<string, Record<string, any>>

interface Drawn {
  readonly props: Readonly<Record<string, any>>
  readonly refs: Record<string, any>
  partRefs?: Record<string, (element: unknown) => void>
}

/** Keeps `refs` by name. Each name has one function, or every render would set all of them anew. */
export function refTo(component: Drawn, name: string): (element: unknown) => void {
  const known = (component.partRefs ??= {})
  return (known[name] ??= element => {
    if (element) component.refs[name] = element
    else delete component.refs[name]
  })
}

const classes = (...names: unknown[]): string => names.filter(Boolean).join(' ')

function childrenOf(part: Record<string, any>, drawn: unknown[]): unknown[] {
  const all = [...(part.children !== undefined && part.children !== null ? [part.children] : drawn), ...[part.addChildren ?? []].flat()]
  if (!part.wrap) return all
  const [wrapper, props] = part.wrap as [ComponentType, object]
  return [createElement(wrapper, props, ...(all as VNode[]))]
}

export function renderSkin(component: Drawn, trees: readonly SkinNode[], parts: SkinProperties): VNode {
  const { id, styleId = '' } = component.props

  const draw = (node: SkinNode | string): unknown => {
    if (typeof node === 'string') return node
    const [tag, name, suffixes, attributes, ...inner] = node
    const given = (name !== null && parts[name]) || {}
    if ((given as unknown) === 'remove') return null
    if (isValidElement(given)) return given
    const { children, addChildren, parentConst, wrap, className, ...props } = given
    return createElement(
      parentConst ?? tag,
      {
        ...attributes,
        ...props,
        className: classes(name !== null && styleId + name, ...suffixes.map(suffix => styleId + suffix), className),
        ...(name !== null && { id: id + name, ref: refTo(component, name) }),
      } as object,
      ...(childrenOf(given, inner.map(draw)) as VNode[]),
    )
  }

  const root = parts[''] ?? {}
  const { tagName = 'div', children, addChildren, parentConst, wrap, className, ...props } = root
  return createElement(
    parentConst ?? tagName,
    { ...props, id, className: classes(className, styleId), ref: refTo(component, '') } as object,
    ...(childrenOf(root, trees.map(draw)) as VNode[]),
  )
}
