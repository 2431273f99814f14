// How bright the pictures behind a floating menu are, and where they lie.
import { value, type Read } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { screenWidth, siteX } from '../../view-model/site/screen'
import { currentNavigationInfo } from '../../view-model/site/site'
import { compMeasures, compProp } from '../../view-model/structure/component'
import { structure } from '../../view-model/structure/structure'

interface ColorInfo {
  brightness?: number
  alpha?: number
}
interface Measures extends Record<'absoluteTop' | 'absoluteLeft' | 'width' | 'height', number> {
  custom: Record<string, number> | undefined
}
const colorInfo = input('VerticalAnchorsMenuAspect/colorInfo')

/** Bands are as wide as the site to the layout, and their colour reaches over the whole window. */
const bands = ['ScreenWidthContainer', 'HeaderContainer', 'FooterContainer', 'BgImageStrip'].map(
  name => `wysiwyg.viewer.components.${name}`,
)
const reachesOverWindow = ($: Read, id: string): boolean =>
  bands.includes($(structure, id)?.componentType ?? '') || Boolean(compProp(id, $)['fullWidth'])

/** Of the frame and the page on top. What can hardly be seen does not count. */
export const backgroundColorBoxes = value($ => {
  const roots = ['masterPage', $(currentNavigationInfo)?.pageId]
  return Object.entries(($(colorInfo) ?? {}) as Record<string, ColorInfo>).flatMap(([key, info]) => {
    const [rootId, compId] = key.split('||')
    const {
      absoluteTop: top,
      absoluteLeft,
      width,
      height,
      custom,
    } = ($(compMeasures, compId) ?? {}) as Partial<Measures>
    if (!roots.includes(rootId) || absoluteLeft === undefined || (info.alpha ?? 1) < 0.1) return []
    const across = reachesOverWindow($, compId!)
      ? { left: $(siteX), width: $(screenWidth) }
      : { left: absoluteLeft + (custom?.['backgroundLeft'] ?? 0), width: custom?.['backgroundWidth'] ?? width }
    return [{ ...info, layout: { top, height, ...across } }]
  })
})
