// A grid of pictures with a button that shows more rows.
import type { VNode } from 'preact'
import { defineComponent, keyboardInteractions, keys, runTimeCompData } from '../../componentsCore'
import type { ComponentLayout } from '../../page/records'
import { displayersMixin } from './displayers'
import { numberOf } from './galleryBox'
import { getAvailableRowsNumber } from './galleryPaging'
import { getGalleryHeight, getItemPosition, getItemSize } from './geometry'
import { itemsOf } from './items'

interface MatrixProperties {
  numCols?: number
  maxRows?: number
  margin?: number
  /** How many rows the button adds. */
  incRows?: number
  showMoreLabel?: string
  /** How many rows the visitor has added. They are still there when he comes back from the page of a picture. */
  addedRows?: number
}

/** Then the shadows and frames that some looks draw around their pictures would make the page wider than the window. */
const spansWindow = ({ docked: { left, right } = {} }: ComponentLayout = {}): boolean =>
  left?.vw === 0 && right?.vw === 0 && !left.px && !right.px

export const MatrixGallery = defineComponent({
  displayName: 'MatrixGallery',
  statics: { compType: 'wysiwyg.viewer.components.MatrixGallery' },
  mixins: [displayersMixin, runTimeCompData],
  propTypes: { translate: keys.Accessibility.getTranslatedAriaLabel },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.gallery.MatrixGalleryMinimal',
  getInitialState(): { addedRows: number } {
    return { addedRows: this.props.compProp?.['addedRows'] ?? 0 }
  },

  properties(): MatrixProperties {
    return this.props.compProp ?? {}
  },
  getTransformedCssStates() {
    const { all, shown } = this.rows()
    return {
      $view: shown < all ? 'partialView' : 'fullView',
      $displayDevice: this.props.isMobileView ? 'mobileView' : 'desktopView',
    }
  },

  rows(): { columns: number; designed: number; shown: number; all: number } {
    const { numCols = 3, maxRows = 3 } = this.properties()
    const columns = Math.max(1, numCols)
    const { length } = itemsOf(this.props.compData)
    const rowsFor = (most: number): number => Math.max(1, getAvailableRowsNumber({ columns, maxRows: most }, length))
    return {
      columns,
      designed: rowsFor(maxRows),
      shown: rowsFor(maxRows + this.state.addedRows),
      all: rowsFor(Infinity),
    }
  },

  getSkinProperties() {
    const { margin = 0, showMoreLabel } = this.properties()
    const { columns, designed, shown } = this.rows()
    const { widthDiff, heightDiff } = this.galleryDifferences()
    const { width } = this.gallerySize()
    // The designed height is that of the first rows.
    const height = this.state.box?.height ?? numberOf(this.props.style?.height)
    const item = getItemSize({ width, height }, { columns, rows: designed, margin, widthDiff, heightDiff })
    return {
      '': {
        'data-num-cols': columns,
        'data-margin': margin,
        'data-image-mode': this.props.compProp?.['imageMode'],
        'data-height-diff': heightDiff,
        'data-width-diff': widthDiff,
        'data-presented-row': shown,
        // With a shape of its own, a higher gallery would also be wider.
        ...(shown > designed &&
          height && {
            style: { height: getGalleryHeight(shown, item.height, { margin, heightDiff }), aspectRatio: 'auto' },
          }),
      },
      itemsContainer: {
        children: this.displayers(item),
        ...(spansWindow(this.props.structure?.layout) && { style: { overflowX: 'clip' } }),
      },
      showMore: {
        children: showMoreLabel ?? this.props.translate?.('AriaLabels', 'Gallery_AriaLabel_ShowMore', 'Show more'),
        role: 'button',
        tabIndex: 0,
        onClick: this.showMore,
        onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
      },
    }
  },
  displayers(item: { width: number; height: number }): (VNode | null)[] {
    const { margin = 0 } = this.properties()
    const { columns, shown } = this.rows()
    return itemsOf(this.props.compData)
      .slice(0, shown * columns)
      .map((data, imageIndex) =>
        this.displayer(data, this.sizesOf(data, item), {
          imageIndex,
          style: { position: 'absolute', ...getItemPosition(imageIndex, item, { columns, margin }) },
        }),
      )
  },
  showMore({ detail }: MouseEvent) {
    const { shown, columns } = this.rows()
    const addedRows = this.state.addedRows + (this.properties().incRows ?? 2)
    this.registerReLayout()
    this.updateProps({ addedRows })
    this.setState({ addedRows }, () => {
      // A key press on the button sends a click without a count. The button may be gone now, so the focus moves on.
      if (!detail) this.linkOf(shown * columns)?.focus()
    })
  },
  linkOf(imageIndex: number): HTMLElement | null {
    return document.getElementById(`${this.props.id}displayer${imageIndex}link`)
  },
})
