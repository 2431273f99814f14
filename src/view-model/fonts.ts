// Fonts: which families the page uses, the faces of uploaded ones, and who watches them arrive.
import { createElement, type VNode } from 'preact'
import { call, FontRulersContainer, mapValues, UploadedFontsStyleNode, value } from '../model-runtime'
import { getUploadedFontFaceStyles, isUploadedFontFamily } from '../coreUtils/fonts'
import type { CompFonts } from '../componentsCore/defineComponent'
import { windowObject } from './browser'
import { compClasses, keysByName } from './classes'
import { callback, input, items, serviceTopology } from './inputModel'
import { propValues } from './props'
import { isPreview } from './site'
import { styleIdOf } from './component'
import { styleRepsAll } from './styles'

const fontFunctions = mapValues(compClasses, type => type.getCompFonts as CompFonts | undefined)
const fontPropKeys = mapValues(compClasses, type => keysByName(type.getCompFonts?.fontsTypes))
const familiesByStyle = mapValues(styleRepsAll, (node, id, $): string[] => {
  const fonts = $(fontFunctions, node.componentType)
  const styleId = styleIdOf(node)
  try {
    return fonts && styleId ? fonts([styleId], propValues($, $(fontPropKeys, node.componentType) ?? {}, id)) : []
  } catch (error) {
    console.warn(`The fonts of the style ${styleId} are unknown: its component could not name them.`, error)
    return []
  }
})
export const usedFamilies = value($ => [...new Set(Object.values($(familiesByStyle)).flat())].filter(Boolean))

const uploadedFonts = input('uploadedFonts')
const usedUploadedFonts = value($ => $(usedFamilies).filter(isUploadedFontFamily))
/** They stay declared on later pages: the way back must not flash. */
export const recordUploadedFonts = call('setUploadedFonts', $ => {
  const known = ($(uploadedFonts) ?? {}) as Record<string, string>
  const added = $(usedUploadedFonts).filter(family => !(family in known))
  return added.length > 0 && [{ ...known, ...Object.fromEntries(added.map(family => [family, family])) }]
})
export const uploadedFontsStyleNode = value($ => {
  const families = Object.values(($(uploadedFonts) ?? {}) as Record<string, string>)
  const fontFacesString = families.length ? getUploadedFontFaceStyles(families, $(serviceTopology).mediaRootUrl) : ''
  return createElement(UploadedFontsStyleNode, { key: 'uploadedFontsStyleNode', fontFacesString }) as VNode
})

/** Browsers tell when fonts have arrived. Where they don't, rulers do. */
export const isFontLoadingWatched = value($ => !$(isPreview) && Boolean($(windowObject)?.document.fonts?.addEventListener))
const loadedFonts = items('loadedFonts')
const updateFontLoaded = callback((site, family: string) => void site.$call('onFontLoad', family))
export const fontRulersContainer = value($ => {
  const fontsList = $(isFontLoadingWatched) ? [] : $(usedFamilies).filter(family => !$(loadedFonts, family))
  return createElement(FontRulersContainer, { key: 'fontRulersContainer', fontsList, updateFontLoaded: $(updateFontLoaded) }) as VNode
})
