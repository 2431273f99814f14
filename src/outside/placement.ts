// Tells external packages where to place popups and zoomed pictures, and at which size to request such pictures.
import { joinURL } from '../helpers/addresses/address'
import { MOBILE_WIDTH } from '../helpers/look/siteWidth'
import { fittingTypes, getData, isExternalImage, type Size } from '../helpers/pictures'
import type { Box } from '../layout/place'
import { placeOf } from '../layout/placeOf'
import type { ComponentLayout } from '../page/records'

interface Alignment {
  horizontalAlignment?: string
  horizontalOffset?: number
  verticalAlignment?: string
  verticalOffset?: number
}

/**
 * Aligns a popup with the edges of the window. The result is relative to the left edge of the site's content column.
 */
function getLeft(
  { horizontalAlignment, horizontalOffset = 0 }: Alignment,
  width: number,
  screen: number,
  site: number,
): number | undefined {
  // The free space on one side of a centered column: (1200 - 980) / 2 = 110. In a window narrower
  // than the column it is 0, not negative.
  const beside = Math.max(0, (screen - site) / 2)
  const visible = Math.min(site, screen)
  // Zero is the column's left edge, so the window's edge lies at -beside.
  if (horizontalAlignment === 'left') return horizontalOffset - beside
  if (horizontalAlignment === 'right') return visible - width + beside - horizontalOffset
  // A popup that is at least as wide as the window can't be centered, so it starts at the window's
  // left edge. The offset is added in both cases.
  if (horizontalAlignment === 'center') return (screen > width ? (visible - width) / 2 : 0 - beside) + horizontalOffset
  return undefined
}
function getTop(
  { verticalAlignment, verticalOffset = 0 }: Alignment,
  height: number,
  screen: number,
): number | undefined {
  // Negative if the popup is higher than the window.
  const room = screen - height
  if (verticalAlignment === 'top') return verticalOffset
  // The offset is taken off before the limit, so no offset can push the popup above the window. In
  // the center the limit comes first, and a negative offset can still do so.
  if (verticalAlignment === 'bottom') return Math.max(room - verticalOffset, 0)
  if (verticalAlignment === 'center') return Math.max(room / 2, 0) + verticalOffset
  return undefined
}
export const compAlignmentUtils = { getLeft, getTop }

interface Picture extends Partial<Size> {
  uri: string
  quality?: { quality?: number }
}
interface Client {
  screenSize: Size
  pixelAspectRatio: number
  staticMediaUrl: string
}

export const touchMediaZoomUtils = {
  /**
   * The positions of three slides next to each other, with margins around them. The unit is the width of the screen.
   */
  createStageData(margin: number) {
    // Neighbours are 1 + margin apart and share the margin between them. That is why fullWidth
    // counts four margins for three slides.
    const slide = (index: number): number[] => [0, 1, 2].map(part => index * (1 + margin) + part * margin)
    const [left, center, right] = [slide(0), slide(1), slide(2)]
    return {
      leftPart_leftMargin: left[0]!,
      leftPart_begin: left[1]!,
      leftPart_rightMargin: left[2]!,
      centerPart_leftMargin: center[0]!,
      centerPart_begin: center[1]!,
      centerPart_rightMargin: center[2]!,
      rightPart_leftMargin: right[0]!,
      rightPart_begin: right[1]!,
      rightPart_rightMargin: right[2]!,
      fullWidth: 3 * (1 + margin) + margin,
    }
  },
  // A percentage in translate3d refers to the moved element's own width. Offsets are in screen
  // widths, so they are divided by fullWidth: 1.4 of 3.8 becomes about -36.8%.
  generateTransformString: (offset: number, fullWidth: number): string =>
    `translate3d(${(-offset * 100) / fullWidth}%, 0, 0)`,
  getImageApiData({ uri: id, width = 320, height = 400, quality }: Picture, client: Client, scale = 1) {
    const { screenSize, pixelAspectRatio, staticMediaUrl } = client
    // The cap of 1 keeps small pictures at their own size instead of enlarging them.
    const factor = Math.min(screenSize.width / width, screenSize.height / height, 1)
    // The size on the page, which `scale` doesn't touch; only the requested file depends on it.
    const shown = { width: Math.round(width * factor), height: Math.round(height * factor) }
    const target = {
      width: Math.round(shown.width * scale),
      height: Math.round(shown.height * scale),
      alignment: 'center',
      htmlTag: 'img',
      pixelAspectRatio,
    } as Parameters<typeof getData>[2]
    const options = { quality: 85, ...quality }
    const { uri, css } = getData(fittingTypes.SCALE_TO_FIT, { id, width, height }, target, options)
    // `shown` comes last so that a file requested at a smaller scale still fills the full place.
    // External pictures keep their own address.
    return { uri: isExternalImage(uri) ? uri : joinURL(staticMediaUrl, uri), css: { img: { ...css.img, ...shown } } }
  },
}

type Place = (layout: ComponentLayout, parent: Partial<Size>, screen: Size, siteWidth: number, siteX?: number) => Box
/**
 * Copies the layout and rounds only the docked lengths up, 10.2 to 11 but -10.2 to -10. The given
 * layout stays unchanged.
 */
const roundedUp = (layout: ComponentLayout): ComponentLayout => ({
  ...layout,
  ...(layout.docked && {
    docked: Object.fromEntries(
      Object.entries(layout.docked).map(([side, value]) => [
        side,
        Object.fromEntries(Object.entries(value ?? {}).map(([unit, length]) => [unit, Math.ceil(length)])),
      ]),
    ),
  }),
})
/**
 * Rounding happens before the place is calculated, so the resulting box itself isn't rounded.
 */
const rounded: Place = (layout, ...surroundings) => placeOf(roundedUp(layout), ...surroundings)

export const positionAndSize = {
  getPositionAndSize: placeOf,
  getVerbsPositionAndSize: placeOf,
  // Returns the stored numbers and ignores docking, unlike placeOf.
  getAbsolutePositionAndSize: ({ x, y, width, height }: ComponentLayout) => ({ x, y, width, height }),
  isVerbsLayout: ({ docked, aspectRatio }: ComponentLayout): boolean => Boolean(docked || aspectRatio),
  // The given height replaces the one in the layout, for callers that know the height better than
  // the record does.
  getYInPixels: (layout: ComponentLayout, parent: Size, screen: Size, height: number): number =>
    placeOf({ ...layout, height }, parent, screen, 0).y,
  getHeightInPixels: (...place: Parameters<Place>): number => placeOf(...place).height,
  getPositionAndSizeRounded: rounded,
  getYInPixelsRounded: (layout: ComponentLayout, parent: Size, screen: Size, height: number): number =>
    rounded({ ...layout, height }, parent, screen, 0).y,
  getHeightInPixelsRounded: (...place: Parameters<Place>): number => rounded(...place).height,
}

const byId = (id: string): HTMLElement | null => document.getElementById(id)
export const measurerUtils = {
  // Without a document the answer is 0, for mobile too. On mobile the width is a constant and not
  // measured.
  getScreenWidth: (isMobile: boolean): number =>
    typeof document === 'undefined' ? 0 : isMobile ? MOBILE_WIDTH : document.body.clientWidth,
  getSiteMarginBottom(): number {
    const root = byId('SITE_ROOT')
    return root ? Number.parseInt(getComputedStyle(root).paddingBottom, 10) || 0 : 0
  },
  /** How much higher a container is than its content. While the site is zoomed, only unscaled heights fit together. */
  getContainerVerticalMarginFromContent(id: string, node: HTMLElement): number {
    // Escaping keeps quotes or backslashes in an id from breaking the selector.
    const content = node.querySelector<HTMLElement>(`[id="${CSS.escape(id)}inlineContent"]`)
    if (!content) return 0
    const root = byId('SITE_ROOT')
    const isScaled = root && getComputedStyle(root).transform !== 'none'
    // offsetHeight ignores transforms, while getBoundingClientRect includes them. Both heights are
    // read in the same way, as a mixture would give a wrong difference.
    const heightOf = (one: HTMLElement): number => (isScaled && one.offsetHeight) || one.getBoundingClientRect().height
    // If either height is 0, the result is 0 and not a difference with an element that has no
    // height.
    return heightOf(node) && heightOf(content) && heightOf(node) - heightOf(content)
  },
  isFooterFixedPosition: (): boolean => byId('SITE_FOOTER')?.getAttribute('data-fixedposition') === 'true',
}
