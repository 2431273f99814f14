// What all galleries know of their items: what a click on one does, and how site code learns of it.
import type { Action } from '../../componentsCore/propValues'
import { renderImageZoomLink, renderLink, type RenderedLink } from '../../helpers/addresses/links'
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
  /** It is zoomed among these: no page holds it. */
  galleryData?: readonly DataItem[]
}
export const itemsOf = (compData: DataItem | null | undefined): readonly GalleryItem[] =>
  (compData?.['items'] as GalleryItem[] | undefined) ?? []

export type ClickAction = 'zoomMode' | 'goToLink' | 'disabled'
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
/** Where a click on it leads. Without an answer, site code may do something. */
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

/**
 * Lies over an item. The pointer shall neither mark nor drag it. Looks give it a place of their own: where a page is
 * read from the right, their right edge would win.
 */
export const coverStyle = (cursor: string) => ({
  position: 'absolute', top: '0px', right: 'auto', left: '0px', width: '100%', height: '100%', cursor,
  userSelect: 'none', WebkitUserSelect: 'none', WebkitUserDrag: 'none',
})
export const noDrag = { draggable: false, onDragStart: (event: Event) => event.preventDefault() }
