// Finds the size of a gallery, and the space that its skin needs.
import { defineMixin, keys, skinInfoMixin } from '../../componentsCore'
import { MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import type { Size } from '../../helpers/pictures'
import { getSkinHeightDiff, getSkinWidthDiff } from '../../skins/exports'

export const numberOf = (length: unknown): number => Number.parseFloat(String(length)) || 0

/**
 * Widths such as "100%" follow the window, which the server doesn't know. Until the first layout, the page's designed
 * width stands in for them.
 */
const widthBefore = (width: unknown, isMobileView: boolean | undefined): number =>
  /[%v(]/.test(String(width ?? '')) ? (isMobileView ? MOBILE_WIDTH : 980) : numberOf(width)

/** The shape of a gallery whose height nobody has set: all that is in it would have none. */
const SHAPE = '2 / 1'

export const galleryBoxMixin = defineMixin({
  mixins: [skinInfoMixin],
  propTypes: {
    id: keys.Component.id,
    style: keys.Component.style,
    getGalleryMeasures: keys.__DangerousDorvoTypes.getPaginatedGridGalleryMeasures,
    isResponsive: keys.RendererModel.isResponsive,
    isMobileView: keys.isMobileView,
  },
  members: {} as { sizes?: ResizeObserver },
  getInitialState: (): { box?: Size } => ({}),

  /** On responsive sites no layout runs, and the style sheet decides the size. */
  componentDidMount() {
    const root: HTMLElement | undefined = this.refs['']
    if (!this.props.isResponsive || !root) return
    // In a window that has just become narrower, the pictures are too wide until they are measured. The page isn't.
    root.style.contain = 'layout'
    // Its pictures come with it, not when the observer reports first.
    this.measureBox(root)
    this.sizes = new ResizeObserver(() => this.measureBox(root))
    this.sizes.observe(root)
  },
  componentWillUnmount() {
    this.sizes?.disconnect()
  },
  measureBox(root: HTMLElement) {
    if (root.clientWidth && !root.clientHeight) root.style.aspectRatio = SHAPE
    const { clientWidth: width, clientHeight } = root
    // A gallery that has become higher by more rows has the height of its first ones.
    const height = root.style.height ? this.gallerySize().height : clientHeight
    const { box } = this.state
    if (width && height && !(box?.width === width && box.height === height)) this.setState({ box: { width, height } })
  },

  /** Whether the pictures can have their places. The server doesn't know the size that a style sheet gives. */
  isSized(): boolean {
    return !this.props.isResponsive || Boolean(this.state.box)
  },
  /** The measured size, or the designed one before the first layout. */
  gallerySize(): Size {
    if (this.state.box) return this.state.box
    const { id, style, isResponsive, isMobileView, getGalleryMeasures } = this.props
    const { width, height } = (!isResponsive && getGalleryMeasures?.(id)) || {}
    // In grids, a gallery between docked sides has no width of its own.
    const designed = style?.width ?? (isResponsive ? 0 : '100%')
    return { width: width || widthBefore(designed, isMobileView), height: height || numberOf(style?.height) }
  },
  galleryDifferences(): { widthDiff: number; heightDiff: number } {
    const skin = this.skinName()
    return { widthDiff: getSkinWidthDiff(skin), heightDiff: getSkinHeightDiff(skin) }
  },
})
