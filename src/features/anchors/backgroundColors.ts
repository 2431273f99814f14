// Reads the brightness and position of pictures behind the anchors menu.
import { type Read, value } from '../../model-runtime'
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

/** Components whose background is as wide as the window, although the layout has them as wide as the site. */
const bands = ['ScreenWidthContainer', 'HeaderContainer', 'FooterContainer', 'BgImageStrip'].map(
  name => `wysiwyg.viewer.components.${name}`,
)
const reachesOverWindow = ($: Read, id: string): boolean =>
  bands.includes($(structure, id)?.componentType ?? '') || Boolean(compProp(id, $)['fullWidth'])

/** The backgrounds of the master page and of the shown page. Nearly transparent ones are left out. */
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
