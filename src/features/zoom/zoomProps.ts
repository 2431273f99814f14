// The props of all zoom components: the pictures, the functions to navigate between them, and the window.
import { goToLink } from '../../components/media/goToLink'
import type { RenderedLink } from '../../helpers/addresses/links'
import { renderLink } from '../../helpers/addresses/links'
import { keysWhere, type Read, type Source, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { itemOf, itemOwners, siteData } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { windowObject } from '../../view-model/input/browser'
import { callback, input, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { operations } from '../../view-model/props/rows'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { translateAriaLabel } from '../../view-model/site/languages'
import { innerDimensions, type Size, windowSize } from '../../view-model/site/screen'
import { currentNavigationInfo, pageOnly } from '../../view-model/site/site'
import { compProp } from '../../view-model/structure/component'
import { scrollTargetOf } from '../../view-model/structure/places'
import { nonPageItemZoom, zoomedItem } from './model'
import { withoutZoom } from './pageBelow'

/** In repeaters, ids hold the key of their entry, which may have blanks and colons. */
const beforeName = / (?=(?:galleryId|propertyQuery|galleryCompId):)/
/** Details from the clicked link, such as "galleryId:a propertyQuery:b". */
export const pageItemContext = value(($): Record<string, string | undefined> => {
  const text = $(currentNavigationInfo)?.pageItemAdditionalData
  return typeof text === 'string' ? Object.fromEntries(text.split(beforeName).map(pair => pair.split(/:(.*)/s))) : {}
})

const galleries = keysWhere(siteData.document_data, ({ type }) => type === 'ImageList')
/** The gallery that contains the picture. Shared addresses don't name it. */
const galleryWith = (pictureId: string | undefined, $: Read): string | undefined =>
  $(galleries).find(id =>
    ($(siteData.document_data, id)?.['items'] as readonly unknown[] | undefined)?.some(
      item => removeHash(item) === pictureId,
    ),
  )

/** The pictures of the gallery. If it doesn't list the open one, that is shown alone. */
const items = value(($): readonly DataItem[] => {
  const [other, shown] = [$(nonPageItemZoom), $(zoomedItem)]
  const galleryId = other ? undefined : ($(pageItemContext)['galleryId'] ?? galleryWith(shown?.id, $))
  const all: readonly DataItem[] = other ? other.galleryData : (itemOf($, 'document_data', galleryId)?.['items'] ?? [])
  return all.some(({ id }) => id === shown?.id) ? all : shown ? [shown] : []
})

/** Shows another picture. It replaces the previous one in the browser's history, so that Back closes the zoom. */
const showItem = callback((site, item: DataItem): void => {
  const other = site.$read(nonPageItemZoom)
  if (other) return site.$call('setNonPageItemZoom', item, other.galleryData)
  site.$call('navigateTo', {
    ...pageOnly(site.$read(currentNavigationInfo)),
    pageItemId: item.id,
    ...(item['title'] && { title: item['title'] }),
    replaceHistory: true,
  })
})

export const closeZoom = callback((site): void => {
  if (site.$read(nonPageItemZoom)) return site.$call('unsetNonPageItemZoom')
  bringIntoSight(site)
  site.$call('navigateTo', { ...withoutZoom(site.$read(currentNavigationInfo)), replaceHistory: true })
})

const linkOf = callback((site, { link }: DataItem): RenderedLink | null =>
  link ? renderLink(link as DataItem, site.$read(resolvedSiteData), site.$read(currentNavigationInfo)) : null,
)

/** The component that shows the open picture. Shared addresses don't name it. */
const shownBy = value(($): string | undefined => {
  const { galleryId = galleryWith($(zoomedItem)?.id, $) ?? $(zoomedItem)?.id, galleryCompId } = $(pageItemContext)
  return galleryCompId ?? $(itemOwners).document_data.get(removeHash(galleryId) ?? '')
})

/**
 * Who comes by a picture's address has never seen its gallery, which may be far down. A slow phone follows that address,
 * too, when somebody taps the gallery before the viewer is there.
 */
function bringIntoSight(site: ViewerSite): void {
  const { document, innerHeight } = site.$read(windowObject) ?? {}
  if (!document || !innerHeight) return
  const galleryId = site.$read(shownBy) ?? ''
  const gallery = document.getElementById(galleryId)
  const place = scrollTargetOf(site.$read, galleryId)
  const isAtTop = (document.getElementById('SITE_CONTAINER')?.getBoundingClientRect().top ?? 0) > -1
  // A popup scrolls by itself.
  if (!gallery || !place || place.element || !isAtTop || place.y < innerHeight) return
  const link = gallery.querySelector(`[href*="${CSS.escape(site.$read(zoomedItem)?.id ?? '')}"]`)
  const { y } = scrollTargetOf(site.$read, link?.closest('[id]')?.id ?? '') ?? place
  site.$call('returnToPlace', y)
}

/** The text of the pictures' links. Galleries have it among their properties. */
const linkText = callback(({ $read: $ }): string => {
  const { galleryId = galleryWith($(zoomedItem)?.id, $), galleryCompId, propertyQuery } = $(pageItemContext)
  // Shared addresses don't name the gallery's component.
  const gallery = galleryCompId ?? $(itemOwners).document_data.get(removeHash(galleryId) ?? '')
  const own = propertyQuery ? itemOf($, 'component_properties', propertyQuery) : undefined
  const properties = own ?? (gallery ? compProp(gallery, $) : undefined)
  return properties?.['goToLinkText'] || goToLink($(translateAriaLabel))
})

const reports = { opened: 376, enlarged: 375 }
const report = callback((site, name: keyof typeof reports, zoomType?: 'pinch' | 'doubleTap'): void => {
  const values = { site_id: site.$read(rendererModel).siteInfo.siteId, ...(zoomType && { zoomType }) }
  site.$call('reportBI', { eventId: reports[name], endpoint: 'ugc-viewer', params: Object.keys(values) }, values)
})

const windowEvents = operations([
  'registerToEscapeKey',
  'registerToArrowLeftKey',
  'registerToArrowRightKey',
  'unRegisterKeys',
  'setSiteScrollingBlocked',
  'registerToWindowTouchEvent',
  'unregisterFromWindowTouchEvent',
  'enterFullScreenMode',
  'exitFullScreenMode',
  'enterMediaZoomMode',
  'exitMediaZoomMode',
])

/** Wider than any scroll bar, in pixels. */
const BEYOND_SCROLL_BARS = 40
/** A tablet that zooms out until a wide page fits shows more than the document's width. */
const shownWidth = (document: Size, inner: Size): number =>
  inner.width - document.width > BEYOND_SCROLL_BARS ? inner.width : document.width

export const zoomProps = value($ => ({
  items: $(items),
  screen: { width: shownWidth($(windowSize), $(innerDimensions)), height: $(innerDimensions).height },
  isCalm: Boolean($(input('AccessibilityAspect'))?.prefersReducedMotion),
  window: $(windowEvents),
  showItem: $(showItem),
  closeZoom: $(closeZoom),
  linkOf: $(linkOf),
  linkText: $(linkText),
  report: $(report),
  translate: $(translateAriaLabel),
}))
export type ZoomProps = typeof zoomProps extends Source<infer T> ? T : never
