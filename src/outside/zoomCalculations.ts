// The sizes of a zoomed picture and its dialog, for zoom components of installed applications.
import { zoomSizes } from '../features/zoom/sizes'
import type { Size } from '../helpers/pictures'

interface Screen extends Size {
  /**
   * The height that `getDimensions` uses; it ignores the inherited `height`.
   */
  innerHeight: number
}
interface MeasureMap {
  height?: Record<string, number>
}
const nothing: Size = { width: 0, height: 0 }

/** Without a known screen, all sizes are 0. */
function dimensionsIn(screen: Size, picture: Partial<Size>, free: Size, panelHeight = 0) {
  const { picture: shown, box } = zoomSizes(picture, screen, free, panelHeight)
  // Flattens both results into one object. The paddings are fixed at 0, so only the margins carry
  // an offset.
  return {
    imageContainerWidth: shown.width,
    imageContainerHeight: shown.height,
    dialogBoxWidth: box.width,
    dialogBoxHeight: box.height,
    marginTop: box.marginTop,
    marginLeft: box.marginLeft,
    padding: 0,
    paddingTop: 0,
  }
}
/**
 * `_device` only holds its place, since callers pass arguments by position. The defaults replace
 * `undefined` but not `null`.
 */
const getDimensions = (
  picture: Partial<Size>,
  _device: object,
  screen: Screen | null | undefined,
  spacer: Size = nothing,
  panelHeight?: number,
) => dimensionsIn(screen ? { width: screen.width, height: screen.innerHeight } : nothing, picture, spacer, panelHeight)

export const mediaZoomCalculations = {
  getDesktopViewDimensions: getDimensions,
  getNonOptimizedViewDimensions: getDimensions,
  // Takes the width from the site and the height from the measured `screen` entry: 320 and `{
  // height: { screen: 480 } }` give a screen of 320 by 480. Without that entry the height is 0.
  getMobileViewDimensions: (picture: Partial<Size>, siteWidth: number, { height }: MeasureMap = {}) =>
    dimensionsIn({ width: siteWidth, height: height?.['screen'] ?? 0 }, picture, nothing),
}
