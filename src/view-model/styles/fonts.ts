// Finds out which font families the page uses, and declares those that the owner uploaded.
import { createElement, type VNode } from 'preact'
import { getFontFamily, getUploadedFontFaceStyles, isUploadedFontFamily } from '../../helpers/look/fonts'
import { isFilled } from '../../helpers/records'
import { lookUp, mapValues, type Read, UploadedFontsStyleNode, value } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { effect, input, serviceTopology } from '../input/inputModel'
import { fromPart } from '../joints'
import { componentProps, propValues } from '../props'
import { compClasses, keysByName } from '../structure/classes'
import { styleIdOf } from '../structure/component'
import { compIdsByType, structure } from '../structure/structure'
import { styleRepsAll } from './styles'
import { themeFonts } from './theme'

const fontPropKeys = mapValues(compClasses, type => keysByName(type.getCompFonts?.fontsTypes))
/** Props besides the style that decide about a component's fonts, like the markup of a text. */
const ownFontPropKeys = mapValues(fontPropKeys, keys =>
  Object.fromEntries(
    Object.entries(keys).filter(([, key]) => key !== 'Component.getStyleData' && Object.hasOwn(componentProps, key)),
  ),
)

function familiesOf(
  { id, componentType }: StructureNode,
  styles: string[],
  keys: Readonly<Record<string, string>>,
  $: Read,
): string[] {
  try {
    return $(compClasses, componentType)!.getCompFonts!(styles, propValues($, keys, id))
  } catch (error) {
    console.warn(`The component ${id} could not list its fonts, so they are not loaded.`, error)
    return []
  }
}
/** The families of each style, from one of the components that use the style. */
const familiesByStyle = mapValues(styleRepsAll, (node, _, $) =>
  $(compClasses, node.componentType)?.getCompFonts
    ? familiesOf(node, [styleIdOf(node)!], $(fontPropKeys, node.componentType)!, $)
    : [],
)
/** Components that can use other font families than those of their style. */
const idsWithOwnFonts = value($ =>
  Object.entries($(ownFontPropKeys)).flatMap(([type, keys]) => (isFilled(keys) ? ($(compIdsByType, type) ?? []) : [])),
)
const ownFamilies = lookUp(idsWithOwnFonts, (id, $) => {
  const node = $(structure, id)
  return node ? familiesOf(node, [], $(ownFontPropKeys, node.componentType)!, $) : []
})
export const usedFamilies = value($ =>
  [...new Set([...Object.values($(familiesByStyle)), ...Object.values($(ownFamilies))].flat())].filter(Boolean),
)

const uploadedFonts = input('uploadedFonts')
/**
 * Remembers the uploaded fonts. They stay declared on later pages, so that texts don't flash when the visitor comes
 * back.
 */
export const recordUploadedFonts = effect('setUploadedFonts', $ => {
  const known = ($(uploadedFonts) ?? {}) as Record<string, string>
  // Texts name the theme's fonts only by class, so all of those count as used. The browser loads what it draws.
  const used = [...$(usedFamilies), ...$(themeFonts).map(getFontFamily)]
  const added = used.filter(family => isUploadedFontFamily(family) && !(family in known))
  return added.length > 0 && [{ ...known, ...Object.fromEntries(added.map(family => [family, family])) }]
})
export const uploadedFontsStyleNode = value($ => {
  const families = Object.values(($(uploadedFonts) ?? {}) as Record<string, string>)
  const fontFacesString = families.length ? getUploadedFontFaceStyles(families, $(serviceTopology).mediaRootUrl) : ''
  return createElement(UploadedFontsStyleNode, { key: 'uploadedFontsStyleNode', fontFacesString }) as VNode
})

export const fontRulersContainer = fromPart(part => part.fontRulersContainer)

export const effects = [recordUploadedFonts]
