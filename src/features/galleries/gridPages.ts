// Divides the pictures of a grid into pages, and computes their size.
import { defineMixin, keys } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { galleryBoxMixin } from './galleryBox'
import { getAvailableRowsNumber, getNextPageItemIndex, getPageItems, getPrevPageItemIndex } from './galleryPaging'
import { getItemSize } from './geometry'
import { type GalleryItem, itemsOf } from './items'
import { shownPictureMixin } from './shownPicture'

const defaults = {
  numCols: 3,
  maxRows: 3,
  margin: 0,
  transition: 'seq_crossFade_All',
  transDuration: 1,
  showNavigation: true,
  showCounter: true,
}
interface GridProperties extends Readonly<typeof defaults> {
  isHidden?: boolean
  goToLinkText?: string
}
export type PageName = 'curr' | 'next' | 'prev'

export const gridPagesMixin = defineMixin({
  mixins: [galleryBoxMixin, shownPictureMixin],
  propTypes: { compProp: keys.Component.compProp, compData: keys.Component.compData },

  properties(): GridProperties {
    const given = Object.entries(this.props.compProp ?? {}).filter(([, value]) => value !== undefined && value !== null)
    return { ...defaults, ...Object.fromEntries(given) }
  },
  grid(): { columns: number; maxRows: number } {
    const { numCols, maxRows } = this.properties()
    return { columns: Math.max(1, numCols), maxRows }
  },
  items(): readonly GalleryItem[] {
    return itemsOf(this.props.compData)
  },
  itemSize(): Size {
    const { columns, maxRows } = this.grid()
    const rows = Math.max(1, getAvailableRowsNumber({ columns, maxRows }, this.items().length))
    return getItemSize(this.gallerySize(), {
      columns,
      rows,
      margin: this.properties().margin,
      ...this.galleryDifferences(),
    })
  },

  pageStart(page: PageName): number {
    const { currentIndex } = this.state
    if (page === 'curr') return currentIndex
    const startOf = page === 'next' ? getNextPageItemIndex : getPrevPageItemIndex
    return startOf(currentIndex, this.grid(), this.items().length)
  },

  /** The pages to draw, in the order in which they cover each other. */
  drawnPages(): PageName[] {
    const [current, next, previous] = (['curr', 'next', 'prev'] as const).map(page => this.pageStart(page))
    return [
      ...(next !== current ? ['next' as const] : []),
      ...(previous !== current && previous !== next ? ['prev' as const] : []),
      'curr',
    ]
  },
  itemsOn(page: PageName): readonly GalleryItem[] {
    return getPageItems(this.items(), this.pageStart(page), this.grid())
  },
  elementsOf(page: PageName): HTMLElement[] {
    const { itemsContainer } = this.refs as Partial<Record<string, HTMLElement>>
    const drawn = this.drawnPages()
    const before = drawn.slice(0, drawn.indexOf(page)).reduce((sum, other) => sum + this.itemsOn(other).length, 0)
    return [...(itemsContainer?.children ?? [])].slice(before, before + this.itemsOn(page).length) as HTMLElement[]
  },
})
