// The render tree: for every component its class, its props, and the elements of its children.
import { componentElements, mapValues, value, type Collection, type Read, type RenderRecord } from '../model-runtime'
import type { VNode } from 'preact'
import { compClasses } from './classes'
import { fontRulersContainer, uploadedFontsStyleNode } from './fonts'
import { compProps } from './props'
import { aspectCompProps, renderableStructure, rootCompIds, rootStyleIds } from './structure'
import { stylesContainerElement } from './styles'

export const render: Collection<RenderRecord | undefined> = mapValues(renderableStructure, (node, id, $) => {
  const type = $(compClasses, node.componentType)
  if (!type) return undefined
  const children = node.components?.flatMap(child => ($(renderableStructure, child) ? [$(componentElements, child)!] : [])) ?? null
  return { type, props: { ...$(compProps, id), ...$(aspectCompProps, id) }, children }
})

const elementOf = (id: string, $: Read): VNode[] => ($(renderableStructure, id) ? [$(componentElements, id)!] : [])

/** Everything at the top, in its order: fonts, the theme, style roots, style sheets, and the site. */
export const content = value($ => [
  $(uploadedFontsStyleNode),
  ...elementOf('theme_renderer', $),
  ...$(rootStyleIds).flatMap(id => elementOf(id, $)),
  $(stylesContainerElement),
  ...$(rootCompIds).flatMap(id => elementOf(id, $)),
  $(fontRulersContainer),
])
