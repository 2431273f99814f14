// The sizes of an open picture and of the dialog around it, for zooms of installed applications and their layout.
import type { Size } from '../helpers/pictures'
import { zoomSizes } from '../features/zoom/sizes'

interface Screen extends Size {
  innerHeight: number
}
interface MeasureMap {
  height?: Record<string, number>
}
const nothing: Size = { width: 0, height: 0 }

/** As long as nobody knows the screen there is no room. The dialog has no padding: that is part of its margins. */
function dimensionsIn(screen: Size, picture: Partial<Size>, free: Size, panelHeight = 0) {
  const { picture: shown, box } = zoomSizes(picture, screen, free, panelHeight)
  return {
    imageContainerWidth: shown.width, imageContainerHeight: shown.height, dialogBoxWidth: box.width,
    dialogBoxHeight: box.height, marginTop: box.marginTop, marginLeft: box.marginLeft, padding: 0, paddingTop: 0,
  }
}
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
  getMobileViewDimensions: (picture: Partial<Size>, siteWidth: number, { height }: MeasureMap = {}) =>
    dimensionsIn({ width: siteWidth, height: height?.['screen'] ?? 0 }, picture, nothing),
}
