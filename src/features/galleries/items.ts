// The items of galleries: what a click on one does, and the events for site code.
import type { Action } from '../../componentsCore/propValues'
import { type RenderedLink, renderImageZoomLink, renderLink } from '../../helpers/addresses/links'
import type { ResolvedSiteData } from '../../helpers/addresses/site'
import type { DataItem, NavigationInfo } from '../../page/records'

export interface GalleryItem extends DataItem {
  id: string
  uri: string
  width: number
  height: number
  title?: string
  description?: string
  alt?: string
  link?: DataItem
  /** The items to zoom through, if the item isn't part of a page. */
  galleryData?: readonly DataItem[]
}
export const itemsOf = (compData: DataItem | null | undefined): readonly GalleryItem[] =>
  (compData?.['items'] as GalleryItem[] | undefined) ?? []

type ClickAction = 'zoomMode' | 'goToLink' | 'disabled'
interface Clickable {
  galleryImageOnClickAction?: ClickAction
  expandEnabled?: boolean
}
export const clickActionOf = ({ galleryImageOnClickAction, expandEnabled }: Clickable = {}): ClickAction =>
  galleryImageOnClickAction ?? (expandEnabled === true ? 'zoomMode' : 'disabled')

interface Surroundings {
  linkRenderInfo: ResolvedSiteData
  rootNavigationInfo: NavigationInfo | null
  galleryDataId: string
  galleryId: string
}
/** The link of an item. Without one, a click is only reported to site code. */
export function itemLink(item: GalleryItem, action: ClickAction, site: Surroundings): RenderedLink | undefined {
  const root = site.rootNavigationInfo ?? undefined
  if (action === 'zoomMode') {
    return renderImageZoomLink(site.linkRenderInfo, root, item, {
      galleryId: site.galleryDataId,
      galleryCompId: site.galleryId,
    })
  }
  return action === 'goToLink' && item.link ? renderLink(item.link, site.linkRenderInfo, root) : undefined
}

interface Reporting {
  handleAction: (action: Action & { type: string; pageId: string | null }, event: object) => void
  rootId: string | null
  now: () => number
}
export function reportItemClick(
  { handleAction, rootId, now }: Reporting,
  galleryId: string,
  item: GalleryItem,
  imageIndex: number,
): void {
  const name = 'itemClicked'
  handleAction(
    { type: 'comp', name, sourceId: galleryId, pageId: rootId },
    { item, timeStamp: now(), imageIndex, name },
  )
}

/** What a gallery shows is hidden with it, or with a box around it. */
export const visibility = (isShown: boolean) => (isShown ? 'inherit' : 'hidden')

/**
 * The styles of a layer over an item, which can't be selected or dragged. `right` is reset, because skins set it, and
 * it would count on pages that are read from the right.
 */
export const coverStyle = (cursor: string) => ({
  position: 'absolute',
  top: '0px',
  right: 'auto',
  left: '0px',
  width: '100%',
  height: '100%',
  cursor,
  userSelect: 'none',
  WebkitUserSelect: 'none',
  WebkitUserDrag: 'none',
})
export const noDrag = { draggable: false, onDragStart: (event: Event) => event.preventDefault() }
