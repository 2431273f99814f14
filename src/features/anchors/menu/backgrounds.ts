// Finds the backgrounds behind the menu, with their colours or pictures. They are read from the model, so pages without
// the menu don't need this.
import type { Background } from '../../../components/background/picture'
import { parseColor, resolveColor } from '../../../helpers/look/colors'
import { getData, getMediaFullStaticUrl } from '../../../helpers/pictures'
import { mapValues, type Read, value } from '../../../model-runtime'
import type { StructureNode } from '../../../page/records'
import { effect, input, type ViewerSite } from '../../../view-model/input/inputModel'
import { pageBackground } from '../../../view-model/site/pages'
import { compData, compDesign, compRootId, compTheme } from '../../../view-model/structure/component'
import { structure } from '../../../view-model/structure/structure'
import { themeColors } from '../../../view-model/styles/theme'
import { updateImageInfo, updateInformation } from '../props'

const viewer = 'wysiwyg.viewer.components.'
type BackgroundOf = (id: string, $: Read, node: StructureNode) => Background | undefined

/** Strips without a background have the colour of their style. */
const ofLook: BackgroundOf = (id, $, node) => {
  // The opacity counts as 1 if the style doesn't set it. A style without bg gives no background,
  // whatever its opacity.
  const { bg, 'alpha-bg': alpha = 1 } = compTheme(id, $, node)?.['style']?.properties ?? {}
  return bg && { color: bg, colorOpacity: Number(alpha) }
}
/**
 * These types keep their background somewhere special. A type that isn't listed here falls back to
 * ofDesign.
 */
const byType: Record<string, BackgroundOf | undefined> = {
  [`${viewer}SiteBackground`]: (_, $) => $(pageBackground)?.['ref'],
  // The data item of this strip is itself the media, so it is wrapped to look like a background.
  [`${viewer}BgImageStrip`]: (id, $, node) => ({ mediaRef: compData(id, $, node) as Background['mediaRef'] & {} }),
  [`${viewer}ScreenWidthContainer`]: ofLook,
  [`${viewer}HeaderContainer`]: ofLook,
  [`${viewer}FooterContainer`]: ofLook,
}
/**
 * The design goes before the data item, which only counts if the design has no background.
 */
const ofDesign: BackgroundOf = (id, $, node) =>
  compDesign(id, $, node)?.['background'] ?? compData(id, $, node)?.['background']

/**
 * Holds either a picture, whose brightness must still be measured, or the brightness and alpha of
 * a plain colour.
 */
interface Known {
  id: string
  rootId: string
  picture?: string
  brightness?: number
  alpha?: number
}
/**
 * Pictures are asked for at this size, since only their mean brightness matters.
 */
const ONE_POINT = { width: 1, height: 1 }
/**
 * Gives null for a component without a root or background, and for a colour that can't be parsed.
 */
const backgrounds = mapValues(structure, (node, id, $): Known | null => {
  const rootId = compRootId(id, $, node)
  const background = rootId ? (byType[node.componentType] ?? ofDesign)(id, $, node) : undefined
  if (!rootId || !background) return null
  const { mediaRef, color, colorOpacity } = background
  // Media with a poster image, such as a video, are judged by that poster.
  const picture = mediaRef?.posterImageRef ?? mediaRef
  // A usable picture goes before the colour, which is then ignored.
  if (picture?.type === 'Image' && picture.uri) {
    const { uri, width = 0, height = 0 } = picture
    return { id, rootId, picture: getData('fill', { id: uri, width, height }, ONE_POINT).uri }
  }
  const parsed = color && parseColor(resolveColor(color, $(themeColors)))
  if (!parsed) return null
  const { red, green, blue, alpha } = parsed
  // The strongest channel sets the brightness: red 51, green 102 and blue 204 give 204 / 255 =
  // 0.8. A colorOpacity replaces the alpha of the colour and isn't multiplied with it.
  return { id, rootId, brightness: Math.max(red, green, blue) / 255, alpha: colorOpacity ?? alpha }
})

const knownBackgrounds = value($ => Object.values($(backgrounds)).flatMap(background => background ?? []))

/**
 * In the mobile view this gives false instead of arguments, so no background is reported there.
 */
export const backgroundNotice = effect(tellBackgrounds, $ => !$(input('isMobileView')) && [$(knownBackgrounds)])
function tellBackgrounds(this: ViewerSite, all: readonly Known[]): void {
  const { mediaRootUrl, staticMediaUrl } = this.$model.serviceTopology
  // All backgrounds are reported in one batch. A colour is stored at once, while a picture is
  // measured first, or noted until a menu registers.
  this.$runInBatch(() => {
    for (const { id, rootId, picture, brightness = 0, alpha = 1 } of all) {
      if (picture) updateImageInfo(this, id, rootId, getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, picture))
      else updateInformation(this, id, rootId, { brightness, alpha })
    }
  })
}
