// The props of the anchors menu. Its colour contrasts with the background.
import { originalIdOf } from '../../helpers/copyIds'
import { meanBrightness } from '../../helpers/pictures/meanBrightness'
import { mapValues, type Read, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import { callback, input, type ViewerSite } from '../../view-model/input/inputModel'
import type { ComponentProps, SiteProps } from '../../view-model/props/rows'
import { siteX } from '../../view-model/site/screen'
import { primaryPageId } from '../../view-model/site/site'
import { anchorsOf, pageAnchors, pageTopAnchor } from '../../view-model/structure/anchors'
import { compData, compLayout, compMeasures, compRootId } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import { backgroundColorBoxes } from './backgroundColors'
import { activeAnchorId, isReached, type PositionedAnchor, positionedAnchors } from './late'

type Observer = () => void
interface Picture {
  thumbnailImageUrl: string
  compId: string
  rootId: string
}
interface State {
  autoColorObservers?: Observer[]
  activeAnchorObservers?: Observer[]
  imagesToCheckColorOf?: Record<string, Picture>
}
/**
 * The fallback is an empty record, which is why everything in State is optional and readers give
 * their own defaults.
 */
const stateOf = (site: ViewerSite): State => site.$model['VerticalAnchorsMenuAspect'] ?? {}

/**
 * Stores the colour of a background. The key must keep this form, because backgroundColorBoxes
 * splits it at the two bars to get the root and the component back.
 */
export function updateInformation(
  site: ViewerSite,
  compId: string,
  rootId: string,
  color: { brightness: number; alpha: number },
): void {
  site.setColorInfo(`${rootId}||${compId}`, color)
}
/** Measures a picture's brightness. If that fails, the menu keeps its colour. */
function measure(site: ViewerSite, { thumbnailImageUrl, compId, rootId }: Picture): void {
  // The picture is measured with the document of the browser, so nothing is measured where there
  // is no window.
  const window = site.$read(windowObject)
  if (window)
    meanBrightness(window.document, thumbnailImageUrl).then(
      color => updateInformation(site, compId, rootId, color),
      () => {},
    )
}
/**
 * Waiting pictures are kept by root and component, so a newer picture of the same component
 * replaces the one that waits.
 */
export function updateImageInfo(site: ViewerSite, compId: string, rootId: string, thumbnailImageUrl: string): void {
  const picture = { thumbnailImageUrl, compId, rootId }
  // Without a menu, the picture is only noted for later.
  if (stateOf(site).autoColorObservers?.length) measure(site, picture)
  else site.setImagesToCheckColorOfItem(`${rootId}-${compId}`, picture)
}

/**
 * Takes an observer out by identity. A missing list or an unknown observer gives -1 and must stop
 * here, since a splice at -1 would count from the end and remove another observer.
 */
const without = (
  list: readonly Observer[] | undefined,
  observer: Observer,
  remove: (at: number, count: number) => void,
): void => {
  const at = list?.indexOf(observer) ?? -1
  if (at >= 0) remove(at, 1)
}

/**
 * The functions in here take the site as their first argument, and callback fills it in. Callers
 * pass only the rest.
 */
export const siteProps = {
  'AnchorChange.activeAnchorId': activeAnchorId,
  'VerticalAnchorsMenu.updateInformation': callback(updateInformation),
  'VerticalAnchorsMenu.updateImageInfo': callback(updateImageInfo),
  'VerticalAnchorsMenu.registerToMeanColor': callback((site, observer: Observer) => {
    const { autoColorObservers = [], imagesToCheckColorOf = {} } = stateOf(site)
    // The waiting pictures are taken out before the list is emptied and are measured afterwards.
    // So the next menu that registers doesn't measure them again.
    const waiting = Object.values(imagesToCheckColorOf)
    // As with a splice, this goes to the end of the list, removes nothing and adds the observer.
    site.setAutoColorObservers(autoColorObservers.length, 0, observer)
    site.setImagesToCheckColorOf({})
    for (const picture of waiting) measure(site, picture)
  }),
  'VerticalAnchorsMenu.unregisterToMeanColor': callback((site, observer: Observer) =>
    without(stateOf(site).autoColorObservers, observer, site.setAutoColorObservers),
  ),
  'VerticalAnchorsMenu.registerToActiveAnchor': callback((site, observer: Observer) =>
    site.setActiveAnchorObservers(stateOf(site).activeAnchorObservers?.length ?? 0, 0, observer),
  ),
  'VerticalAnchorsMenu.unregisterToActiveAnchor': callback((site, observer: Observer) =>
    without(stateOf(site).activeAnchorObservers, observer, site.setActiveAnchorObservers),
  ),
} satisfies SiteProps

/** The anchors that the menu shows. If the owner has hidden all, the top of the page stays. */
function shownOf<T extends { compId: string }>(
  id: string,
  $: Read,
  anchors: readonly T[],
  page = $(primaryPageId),
): T[] {
  // Hidden anchors are listed by page in the data of the menu. A page without a list hides
  // nothing.
  const hidden: readonly string[] = compData(id, $)?.['hiddenAnchorIds']?.[page ?? ''] ?? []
  // The id is compared both as it is and as originalIdOf gives it, so hiding an anchor also hides
  // its copies.
  const shown = anchors.filter(({ compId }) => ![compId, originalIdOf(compId)].some(name => hidden.includes(name)))
  // The callers put the top of the page first, so that is the one that stays. Another order would
  // keep another anchor.
  return shown.length ? shown : anchors.slice(0, 1)
}

/** The page whose anchors the menu lists. One that the visitor leaves is still seen for a while, with its own. */
function listedPage(id: string, $: Read): string | undefined {
  // A menu on the master page or in a popup has no page of its own to list, so it takes the
  // primary page.
  const own = compRootId(id, $)
  return own && own !== 'masterPage' && !compData(own, $)?.['isPopup'] ? own : $(primaryPageId)
}
/**
 * The items are made once for each computed value, and the function returns that same array at
 * each call.
 */
const linkItems = mapValues(compTypes, (_, id, $): (() => DataItem[]) => {
  const page = listedPage(id, $)
  const top = pageTopAnchor($, compData(id, $)?.['pageTopLabel'] as string | undefined, page)
  // This is the data item of the page, although the name suggests an id.
  const pageId = $(data.document_data, page)
  // The type comes after the spread, so it replaces the anchor's own. The anchor as it was stays
  // available in anchorDataId.
  const items = shownOf(id, $, [top, ...anchorsOf(page, $)], page).map(anchor => ({
    ...anchor,
    anchorDataId: anchor,
    type: 'AnchorLink',
    pageId,
  }))
  return () => items
})

interface ActiveAnchor {
  activeAnchorComp: Record<string, unknown> & { id: string }
  index: number
  total: number
  isActive?: boolean
}
/** The first anchor, which counts until the page has been measured. */
const firstAnchor = (id: string, $: Read): ActiveAnchor => {
  const shown = shownOf(id, $, [pageTopAnchor($), ...$(pageAnchors)])
  const { id: anchorId, compId } = shown[0]!
  // Positions come from the layout here. An anchor other than the top whose y is missing or 0 gets
  // the largest number, so that a y of 0 means the top of the page.
  const y = compId === 'PAGE_TOP_ANCHOR' ? 0 : compLayout(compId, $)?.y || Number.MAX_VALUE
  return { activeAnchorComp: { x: 0, y, id: anchorId, compId, isActive: true }, index: 0, total: shown.length }
}

const anchorStates = value($ => {
  // The top of the page has index 0, so a page with two anchors has a total of 3. Both numbers are
  // set before a menu leaves out its hidden anchors.
  const anchors: PositionedAnchor[] = [{ ...pageTopAnchor($), y: 0 }, ...$(positionedAnchors)]
  // In the middle of a long page scrolled to 600, the top and an anchor at 500 are active, and one
  // at 1200 isn't. At the end of a scrolled page all are active.
  return anchors.map((anchor, index) => ({ ...anchor, index, total: anchors.length, isActive: isReached($, anchor) }))
})
/**
 * The current anchor. It is a flat record, so that it stays the same after each layout: a menu that is drawn again
 * would cause the next layout.
 */
const reachedAnchor = mapValues(compTypes, (_, id, $) => {
  const shown = shownOf(id, $, $(anchorStates))
  // The result is null if all shown anchors stand at 0, as on a page with only its top. It is
  // undefined if none is reached yet, which can happen when the top is hidden.
  return shown.every(({ y }) => y === 0) ? null : shown.findLast(({ isActive }) => isActive)
})
const activeAnchor = mapValues(compTypes, (_, id, $): ActiveAnchor | null | undefined => {
  if (!$(input('afterFirstClientRender'))) return firstAnchor(id, $)
  const reached = $(reachedAnchor, id)
  // Both null and undefined are passed on as they are.
  if (!reached) return reached
  // The nested record is built only here, from the flat one. Nesting it earlier would put a new
  // object into the record after each layout.
  const { index, total, isActive, ...activeAnchorComp } = reached
  return { activeAnchorComp, index, total, isActive }
})

interface Box {
  top: number
  left: number
  width: number
  height: number
}
/** The brightness of the smallest background behind the middle of the menu. */
const brightnessBehind = mapValues(compTypes, (_, id, $): number | null => {
  // Without measures the sums below become NaN. Comparisons with NaN are false, so no box matches
  // and the result is null.
  const { absoluteTop, absoluteLeft, width, height } = ($(compMeasures, id) ?? {}) as Record<string, number>
  const offset = $(siteX)
  // The menu keeps its place in the window while the page moves, so the scroll position is added.
  // With absoluteTop 300, height 200 and a scroll of 500, its middle is at 900 on the page.
  const [top, left] = [$(input('WindowScrollAspect/position')).y + absoluteTop!, absoluteLeft! + offset]
  const middle = top + height! / 2
  // The upper and lower edges belong to the box: one from 400 to 600 still holds a middle of 400.
  const isBehind = (box: Box): boolean =>
    middle >= box.top &&
    middle <= box.top + box.height &&
    left + width! / 2 <= box.left + box.width &&
    left >= box.left + offset
  // The smallest area comes first after sorting. The sort works on the new array from map and
  // filter, so the shared list of boxes keeps its order.
  const [smallest] = $(backgroundColorBoxes)
    .map(({ brightness, layout }) => ({ brightness, box: layout as Box }))
    .filter(({ box }) => isBehind(box))
    .sort((one, other) => one.box.width * one.box.height - other.box.width * other.box.height)
  // Only a missing box or brightness gives null. A brightness of 0 is kept, since it means black.
  return smallest?.brightness ?? null
})
/** These functions only change with the brightness, so that the menu isn't drawn again at each step of a scroll. */
const brightnessGetters = mapValues(brightnessBehind, brightness => () => brightness)

/**
 * These are read with the id of a menu, so each menu has its own links, current anchor and
 * brightness. The propTypes of the menu refer to them by these names.
 */
export const componentProps = {
  'VerticalAnchorsMenu.getAnchorLinkItems': linkItems,
  'VerticalAnchorsMenu.activeAnchor': activeAnchor,
  'VerticalAnchorsMenu.getOverlappingBackgroundBrightness': brightnessGetters,
} satisfies ComponentProps
