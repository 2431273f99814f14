// The render tree: for every component its class, its props, and the elements of its children.
import { call, componentElements, lookUp, value, type Collection, type Read, type RenderRecord } from '../model-runtime'
import type { VNode } from 'preact'
import { compClasses } from './classes'
import { fontRulersContainer, uploadedFontsStyleNode } from './fonts'
import { input } from './inputModel'
import { compProps, idsWithForcedProps } from './props'
import { aspectCompProps, renderableIds, rootCompIds, rootStyleIds, structure } from './structure'
import { stylesContainerElement } from './styles'

export const render: Collection<RenderRecord | undefined> = lookUp(renderableIds, (id, $) => {
  const node = $(structure, id)
  const type = node && $(compClasses, node.componentType)
  if (!type) return undefined
  const props = $(compProps, id)!
  const forced = $(idsWithForcedProps).includes(id) && $(aspectCompProps, id)
  const children = node.components?.map(child => $(componentElements, child)!) ?? null
  return { type, props: forced ? { ...props, ...forced } : props, children }
})

const elementOf = (id: string, $: Read): VNode[] => ($(structure, id) ? [$(componentElements, id)!] : [])

/** Everything at the top, in its order: fonts, the theme, style roots, style sheets, and the site. */
export const content = value($ => [
  $(uploadedFontsStyleNode),
  ...elementOf('theme_renderer', $),
  ...$(rootStyleIds).flatMap(id => elementOf(id, $)),
  $(stylesContainerElement),
  ...$(rootCompIds).flatMap(id => elementOf(id, $)),
  $(fontRulersContainer),
])

const layoutCounter = input('LayoutAspect/layoutCounter')
/** After each layout run every component may look at its new size. */
export const componentDidLayout = call('triggerComponentDidLayout', $ => $(layoutCounter) > 0 && [$(layoutCounter)])
