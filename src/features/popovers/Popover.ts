// A box beside a component. It is drawn in its own layer, so that no container cuts it off.
import { createPortal } from 'preact/compat'
import {
  ALL_STOPS,
  defineComponent,
  getTabbaleElements,
  inlineContentMixin,
  keys,
  skinBasedComp,
} from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { color, el, radius, shadow, skin } from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'
import type { PopoverOptions, TargetBounds } from './opening'
import { popoverPlace } from './popoverPlace'

const SKIN = 'wysiwyg.viewer.skins.popover.defaultSkin'
export const popoverSkins = {
  [SKIN]: skin({
    parts: [el('div#box')],
    params: { bg: color('color_11'), rd: radius('4px'), shd: shadow('0 8px 32px -8px rgba(0, 0, 0, 0.4)') },
    css: { '%': 'display:none;', '%box': 'background:[bg];[rd]  [shd]' },
  }),
}

export const Popover = defineComponent({
  displayName: 'Popover',
  statics: {
    compType: 'wysiwyg.viewer.components.Popover',
    behaviors: {
      open: { methodName: 'open', params: ['targetId', 'closeMethod'] },
      close: { methodName: 'close' },
      toggle: { methodName: 'toggle', params: ['targetId', 'closeMethod'] },
      targetMouseOut: { methodName: 'leaveTarget' },
    },
  },
  mixins: [skinBasedComp, inlineContentMixin],
  propTypes: {
    open: keys.Popover.open,
    close: keys.Popover.close,
    onPopoverMouseIn: keys.Popover.onPopoverMouseIn,
    onPopoverMouseOut: keys.Popover.onPopoverMouseOut,
    onTargetMouseIn: keys.Popover.onTargetMouseIn,
    onTargetMouseOut: keys.Popover.onTargetMouseOut,
    targetBounds: keys.Popover.targetBounds,
    targetPortal: keys.Popover.targetPortal,
    rootId: keys.Component.rootId,
    currentPopupId: keys.currentPopupId,
  },
  getDefaultSkinName: () => SKIN,

  /**
   * The element that gets the focus back. Undefined if the popover was opened by hovering, which doesn't move the
   * focus.
   */
  members: {} as {
    opener?: HTMLElement | undefined
    /** The elements around the opener, from the inside out. */
    around: readonly HTMLElement[]
    targetId?: string
    closeMethod?: PopoverOptions['closeMethod'] | undefined
    openedAt: number
  },

  open(targetId: string, closeMethod?: PopoverOptions['closeMethod']) {
    this.opener = closeMethod === 'mouseOut' ? undefined : (document.activeElement as HTMLElement)
    this.around = ancestorsOf(this.opener)
    this.targetId = targetId
    this.closeMethod = closeMethod
    this.openedAt = performance.now()
    this.props.open(targetId, closeMethod && { closeMethod })
  },
  close() {
    const hadFocus = this.boxElement()?.contains(document.activeElement)
    this.props.close()
    if (hadFocus) this.focusOpener()
  },
  /** A hover box has closed when the focus left it. It opens again for the focus, and draws its button anew. */
  focusOpener() {
    const { opener } = this
    const box: HTMLElement | undefined = opener?.isConnected ? undefined : this.around.find(each => each.isConnected)
    if (box) {
      box.tabIndex = -1
      box.focus({ preventScroll: true })
    }
    const button = box && opener?.id ? document.getElementById(opener.id) : opener
    button?.focus({ preventScroll: true })
  },
  componentDidUpdate(before): void {
    const isOpen = Boolean(this.props.targetBounds)
    if (isOpen === Boolean(before.targetBounds)) return
    if (!isOpen) return this.stayInPlace()
    document.addEventListener('scroll', this.followTarget, true)
    window.addEventListener('resize', this.placeAgain)
    if (this.opener) this.boxElement()?.focus({ preventScroll: true })
  },
  /** The popover's layer scrolls with the page, but not with a popup or box that has the target. */
  followTarget({ target: scrolled }: Event): void {
    const target = document.getElementById(this.targetId ?? '')
    if (!(scrolled instanceof Element && scrolled.contains(target))) return
    // The pointer is no longer where it was on the target.
    if (this.closeMethod === 'mouseOut') this.close()
    else this.placeAgain()
  },
  placeAgain(): void {
    // One that was opened by hovering closes by itself once its target has moved away from the pointer.
    if (this.closeMethod === 'mouseOut') return
    this.props.open(this.targetId!, this.closeMethod && { closeMethod: this.closeMethod })
  },
  stayInPlace(): void {
    document.removeEventListener('scroll', this.followTarget, true)
    window.removeEventListener('resize', this.placeAgain)
  },
  boxElement(): HTMLElement | null {
    return document.getElementById(`${this.props.id}box`)
  },
  onKeyDown(event: KeyboardEvent) {
    const isLeaving = event.key === 'Tab' && this.isAtEnd(event.shiftKey)
    if (event.key !== 'Escape' && !isLeaving) return
    this.close()
    // The popup around the opener would close, too.
    if (!isLeaving) event.stopPropagation()
    // The opener has the focus again. From there the Tab key goes on by itself.
    if (isLeaving && event.shiftKey) event.preventDefault()
  },
  /** The popover's layer is far from the opener, so the Tab key would leave for the beginning or end of the page. */
  isAtEnd(isBackwards: boolean): boolean {
    const box = this.boxElement()
    if (!box || !this.opener) return false
    // The last one is `end`, below.
    const order = getTabbaleElements(box, false, ALL_STOPS)
    const ends = isBackwards ? [box, order[0]] : [order.at(-2) ?? box]
    return ends.includes(document.activeElement as HTMLElement)
  },
  toggle(targetId: string, closeMethod?: PopoverOptions['closeMethod']) {
    if (this.props.targetBounds) this.close()
    else this.open(targetId, closeMethod)
  },
  leaveTarget() {
    this.props.onTargetMouseOut()
  },
  onDocumentClick({ target, timeStamp }: Event) {
    // The click that has opened the popover may only arrive now.
    if (timeStamp <= this.openedAt) return
    // Clicks on the target are left to the target, which may close the popover itself.
    const own = [this.boxElement(), document.getElementById(this.targetId ?? '')]
    if (!own.some(element => element?.contains(target as Node))) this.close()
  },
  componentWillUnmount() {
    this.stayInPlace()
    if (this.props.targetBounds) this.close()
  },

  getSkinProperties() {
    const { targetBounds } = this.props
    return { '': { 'data-is-open': Boolean(targetBounds) }, box: (targetBounds && this.box(targetBounds)) ?? 'remove' }
  },
  box(target: TargetBounds) {
    const { id, styleId, structure, targetPortal, rootId, currentPopupId } = this.props
    const { onPopoverMouseIn, onPopoverMouseOut } = this.props
    if (!targetPortal) return undefined
    const { width = 0, height = 0 } = structure?.layout ?? {}
    // A popup that opens from a popover covers it.
    const zIndex = rootId && rootId === currentPopupId ? layers.popoversInPopups : layers.popovers
    const view = viewOf(target, targetPortal)
    const style = { width, height, zIndex, outline: 'none', ...popoverPlace(target, { width, height }, view) }
    const box = {
      id: `${id}box`,
      class: `${styleId}box`,
      role: 'dialog',
      'aria-labelledby': this.targetId,
      tabIndex: -1,
      style,
      onKeyDown: this.onKeyDown,
      onMouseEnter: onPopoverMouseIn,
      onMouseLeave: onPopoverMouseOut,
    }
    // Nobody hears the Tab key that leaves a frame. Behind one that comes last, the focus arrives here.
    const end = this.opener && element('span', { tabIndex: 0, onFocus: this.close })
    return createPortal(element('div', box, this.getChildrenRenderer(), end), targetPortal)
  },
})

const ancestorsOf = (element: HTMLElement | undefined): HTMLElement[] => {
  const parent = element?.parentElement
  return parent ? [parent, ...ancestorsOf(parent)] : []
}

/** What the window shows, in the same coordinates as the target. Narrow windows may be scrolled sideways. */
function viewOf({ position }: TargetBounds, layer: Element) {
  const from = position ? { left: 0, top: 0 } : layer.getBoundingClientRect()
  return { left: -from.left, width: document.body.clientWidth, bottom: window.innerHeight - from.top }
}
