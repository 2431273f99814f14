// The overlay of the picture under the pointer or with the focus: its texts, and a layer that handles clicks.
import { createElement, Fragment, type VNode } from 'preact'
import { goToLink } from '../../components/media/goToLink'
import { baseComp, defineMixin, keys, type SkinProperties } from '../../componentsCore'
import { renderLink } from '../../helpers/addresses/links'
import { restingMixin } from './autoPlay'
import { getItemPosition } from './geometry'
import { gridPagesMixin } from './gridPages'
import { clickActionOf, coverStyle, type GalleryItem, itemLink, noDrag, reportItemClick, visibility } from './items'

interface State {
  hoveredId: string
  $touchRollOverSupport: 'touchRollOut' | 'touchRollOver'
}

/**
 * For pointers that come and go. A finger that only scrolls over a picture shows no texts: a tap does, by its click.
 * Mouse events can't tell: they follow a tap, too, and then say that the mouse has left, as it stands elsewhere.
 */
export const byMouse =
  (act: () => void) =>
  ({ pointerType }: PointerEvent): void => {
    if (pointerType !== 'touch') act()
  }

export const gridRolloverMixin = defineMixin({
  mixins: [baseComp, gridPagesMixin, restingMixin],
  propTypes: {
    rootId: keys.Component.rootId,
    styleId: keys.Component.styleId,
    linkRenderInfo: keys.Link.renderInfo,
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    windowTouchEvents: keys.SiteAspects.windowTouchEvents,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
  },
  members: {} as {
    isTurning?: boolean
    /** Whether the mouse was pressed on a picture during the turn. Its click reaches no picture by itself. */
    isPressed?: boolean
  },
  getInitialState: (): State => ({ hoveredId: '', $touchRollOverSupport: 'touchRollOut' }),

  componentDidMount() {
    this.props.windowTouchEvents?.registerToWindowTouchEvent('touchStart', this)
  },
  componentWillUnmount() {
    this.props.windowTouchEvents?.unregisterFromWindowTouchEvent('touchStart', this)
  },

  hovered(): GalleryItem | undefined {
    return this.state.hoveredId ? this.items().find(({ id }) => id === this.state.hoveredId) : undefined
  },
  hover(item: GalleryItem) {
    // Between press and release, the layer would come under the mouse, and the click would reach the gallery itself.
    if (item.id === this.state.hoveredId || this.isTurning || this.isPressed) return
    if (this.props.isMeshLayoutMechanism) this.registerReLayout()
    // On phones no event says that the pointer comes, if it was here at the last tap.
    this.isVisited = true
    this.setState({ hoveredId: item.id })
  },
  leave() {
    // The focus can leave with the texts, and on phones the gallery would still count as visited by then.
    const rest = (): void => void (this.isVisited = false)
    this.setState({ hoveredId: '', $touchRollOverSupport: 'touchRollOut' }, rest)
  },
  /** Hides the overlay if the focus has left the gallery. It can also move to the texts in the overlay. */
  onFocusMoved({ relatedTarget }: FocusEvent) {
    this.onBlurred()
    const root: Element | undefined = this.refs['']
    const next = relatedTarget as Node | null
    if (!next || !root || root.contains(next)) return
    // In Safari, what is around a link gets the focus when the link is pressed. It must stay under the pointer.
    if (!this.isVisited || !next.contains(root)) this.leave()
  },
  onWindowTouchStart({ target }: { target: Element | null }) {
    const isTouched = this.isVisited || this.state.$touchRollOverSupport === 'touchRollOver'
    if (isTouched && !this.refs['']?.contains(target)) this.leave()
  },

  rollover(): SkinProperties {
    const { id } = this.props
    const item = this.hovered()
    const own = { 'data-gallery-id': id }
    return {
      rolloverHolder: {
        ...own,
        'data-hovered-image-id': item?.id ?? '',
        style: { cursor: 'pointer', ...this.rolloverPlace(item) },
      },
      title: { dir: 'auto', children: item?.title ?? '' },
      description: { dir: 'auto', children: item?.description ?? '' },
      link: createElement(Fragment, null, item && this.catcher(item), this.textLink(item)),
    }
  },
  rolloverPlace(item: GalleryItem | undefined): Record<string, unknown> {
    const at = item ? this.itemsOn('curr').indexOf(item) : -1
    if (at < 0) return { visibility: 'hidden' }
    const size = this.itemSize()
    const { left, top } = getItemPosition(at, size, { columns: this.grid().columns, margin: this.properties().margin })
    return {
      visibility: visibility(true),
      position: 'absolute',
      padding: 0,
      left: left + this.galleryDifferences().widthDiff / 2,
      top,
      ...size,
    }
  },
  textLink(item: GalleryItem | undefined): VNode {
    const { id, styleId, linkRenderInfo, rootNavigationInfo } = this.props
    const link = item?.link && renderLink(item.link, linkRenderInfo, rootNavigationInfo ?? undefined)
    const isShown = link && clickActionOf(this.props.compProp) !== 'goToLink'
    return createElement(
      'a',
      {
        key: 'link',
        id: `${id}link`,
        className: `${styleId}link`,
        'data-gallery-id': id,
        ...link,
        style: { display: isShown ? 'block' : 'none' },
      } as object,
      link ? (this.properties().goToLinkText ?? goToLink(this.props.getTranslatedAriaLabel)) : undefined,
    )
  },
  catcher(item: GalleryItem): VNode {
    const { id, compData } = this.props
    const action = clickActionOf(this.props.compProp)
    const link = itemLink(item, action, { ...this.props, galleryDataId: compData?.id ?? '', galleryId: id })
    return createElement('a', {
      key: 'catcher',
      id: `${id}catcher`,
      ...noDrag,
      'data-gallery-id': id,
      tabIndex: -1,
      'aria-hidden': true,
      ...link,
      ...(!link && { onClick: (event: Event) => this.reportClick(event, item) }),
      style: { ...coverStyle(link ? 'pointer' : 'default'), display: 'block' },
    } as object)
  },
  /** The owner may have tied something to a click on the gallery, or on what is around it. So the click goes on. */
  reportClick(event: Event, item: GalleryItem) {
    event.preventDefault()
    reportItemClick(this.props, this.props.id, item, this.items().indexOf(item))
  },
})
