// Finds out which entry of a menu is highlighted, and the position of each entry in its row or list.
import type { MenuItem } from '../../componentsCore'

interface Here {
  pageId: string | undefined | null
  popupId: string | undefined | null
  /** The anchor that the visitor has scrolled to. */
  anchorId: string | undefined | null
}

const idOf = (reference: { id: string } | string | undefined): string | undefined =>
  typeof reference === 'object' ? reference.id : reference
const pageOf = ({ link }: MenuItem): string | undefined => idOf(link?.pageId)
const anchorOf = ({ link }: MenuItem): string | undefined =>
  link?.type === 'AnchorLink' ? idOf(link['anchorDataId']) : undefined

/**
 * Returns a function that tells whether an entry is highlighted. An open popup or the anchor in view goes before the
 * page.
 */
export function isLit(items: readonly MenuItem[], here: Here): (item: MenuItem) => boolean {
  const popupIsLinked = Boolean(here.popupId) && items.some(item => pageOf(item) === here.popupId)
  const isInView = (item: MenuItem): boolean =>
    Boolean(here.anchorId) && anchorOf(item) === here.anchorId && pageOf(item) === here.pageId
  const anchorIsLinked = items.some(isInView)
  return item => {
    if (item.link?.type === 'AnchorLink') return isInView(item)
    if (item.link?.type === 'DynamicPageLink') return Boolean(item.isSelected)
    if (item.link?.type !== 'PageLink' || anchorIsLinked) return false
    return popupIsLinked ? pageOf(item) === here.popupId : pageOf(item) === here.pageId
  }
}

interface RowLook {
  alignButtons?: string
  stretchButtonsToMenuWidth?: boolean
  rtl?: boolean
}

/** The position of an entry, for the skin: it may round the corners at both ends. */
export function positionInList(
  at: number,
  count: number,
  isList: boolean,
  { alignButtons, stretchButtonsToMenuWidth, rtl }: RowLook,
): string {
  if (count === 1) return 'dropLonely'
  if (isList) return at === 0 ? 'top' : at === count - 1 ? 'bottom' : 'dropCenter'
  const reaches = (side: string): boolean => Boolean(stretchButtonsToMenuWidth) || alignButtons === side
  if (at === count - 1 && reaches('right')) return rtl ? 'left' : 'right'
  if (at === 0 && reaches('left')) return rtl ? 'right' : 'left'
  return 'center'
}
