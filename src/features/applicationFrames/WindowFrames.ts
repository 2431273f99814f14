// The windows that applications open over the page. A modal window keeps the focus, and the page behind it rests. Beside a
// popup the page can be used.
import { defineComponent, defineMixin, keys, modalLayerMixin, required, timeoutsMixin } from '../../componentsCore'
import { tellFrame } from '../../frames/door'
import { layers } from '../../helpers/look/layers'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { OVERLAY_GRACE } from './AppFrame'
import { frameApi } from './frameApi'
import { pixelsOf, popupPlace } from './popupPlace'

const windowFrame = defineMixin({
  mixins: [frameApi, timeoutsMixin],
  propTypes: {
    compData: required(keys.Component.compData),
    screen: keys.TPA.windowSize,
    closeWindow: keys.TPA.closeWindow,
    modalOpeners: keys.TPA.modalOpeners,
  },
  /** A window is silent if its application should be there by now. */
  getInitialState: (): { address?: string | undefined; tries: number; isSilent: boolean } => ({
    tries: 0,
    isSilent: false,
  }),
  componentWillMount() {
    this.followAddress()
  },
  followAddress() {
    this.noteNetwork()
    this.setState({ address: this.findAddress() })
    this.setTimeoutNamed('silence', () => this.setState({ isSilent: true }), this.isLost ? 0 : OVERLAY_GRACE)
  },
  loadAnew() {
    this.followAddress()
    this.setState({ tries: this.state.tries + 1 })
  },
  /** Closes the window. What the application says then is the answer for the one that has opened it. */
  hide(said?: { message?: unknown }) {
    this.props.closeWindow(said && 'message' in said ? { message: said.message } : undefined)
  },
  onEscapeKey() {
    this.hide()
  },
  closeByClick() {
    this.hide()
  },
  setAppIsAlive() {
    this.isLost = false
    this.clearTimeoutNamed('silence')
    this.setState({ isSilent: false })
  },
  windowElement(more: object) {
    const { address, tries } = this.state
    return (address ? this.frameElement(address, more, tries) : 'remove') as never
  },
  greetFrame() {
    const { message } = this.props.compData
    const frame = this.getIframe()
    if (message && frame) tellFrame(frame, JSON.stringify(message))
  },
  /**
   * The application closes a bare window itself. While it is silent, a phone that the window fills has no other way back.
   */
  hasButton(isBare: boolean, isWhole: boolean): boolean {
    return !isBare || (isWhole && this.props.looks.isOnPhone && this.state.isSilent)
  },
  hasTheme(...themes: string[]): boolean {
    return themes.includes(this.props.compData.theme)
  },
})

/** So much of the page stays visible around a large window of another maker's application. */
const MARGIN = 50

export const TPAModal = defineComponent({
  displayName: 'TPAModal',
  statics: { compType: `${FRAMES}.TPAModal` },
  mixins: [windowFrame, modalLayerMixin],
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPAModalSkin',
  getInitialState() {
    return { $displayDevice: this.props.looks.isOnPhone ? 'mobile' : 'desktop' }
  },

  componentDidMount() {
    const layer: HTMLElement = this.refs['']
    const container = document.getElementById(ASPECT_COMPS_CONTAINER_ID)
    const beside = (inner: Element | null) =>
      [...(inner?.parentElement?.children ?? [])].filter(other => other !== inner)
    // Other windows and dialogs may still open above it. Popups are above it, also those that were there before, but not
    // those that led to it.
    const isBehind = ({ id }: Element): boolean => !id.startsWith('tpaPopup-') || this.props.modalOpeners.includes(id)
    this.openLayer([...beside(container), ...beside(layer).filter(isBehind)])
    this.refs.dialog.focus({ preventScroll: true })
  },
  componentWillUnmount() {
    this.closeLayer()
  },
  /** The end of the window leads back to its beginning, and the other way round. */
  startAgain() {
    this.refs.dialog.focus()
  },
  goToEnd(event: KeyboardEvent) {
    const { dialog, xButton, iframe } = this.refs
    if (event.key !== 'Tab' || !event.shiftKey || event.target !== dialog) return
    event.preventDefault()
    const end = xButton.offsetParent ? xButton : iframe
    end?.focus()
  },

  dialogStyle(): Record<string, unknown> {
    if (this.props.looks.isOnPhone) return { pointerEvents: 'auto' }
    const { screen, compData, looks } = this.props
    const lengthOf = (side: 'width' | 'height'): number => {
      const wanted = this.state[side]
      const room = screen[side]
      return Math.min(typeof wanted === 'number' ? wanted : pixelsOf(compData[side], room) || Infinity, room)
    }
    let [width, height] = [lengthOf('width'), lengthOf('height')]
    const isAlmostWhole = width >= screen.width - MARGIN && height >= screen.height - MARGIN
    if (isAlmostWhole && !looks.isOurs) [width, height] = [screen.width - MARGIN, screen.height - MARGIN]
    return { width, height, marginTop: -height / 2, marginLeft: -width / 2 }
  },
  getSkinProperties() {
    const isBare = this.hasTheme('BARE', 'LIGHT_BOX')
    // A light box covers the whole page of a phone.
    const isSeeThrough = this.hasTheme('BARE', ...(this.props.looks.isOnPhone ? [] : ['LIGHT_BOX']))
    return {
      '': {
        tagName: 'quv-iframe',
        'data-app-definition-id': this.props.looks.appDefinitionId,
        style: { position: 'fixed', display: 'block' },
      },
      blockingLayer: { onClick: this.onEscapeKey },
      frameWrap: { style: { ...(isBare && { border: 'none' }), ...(isSeeThrough && { background: 'transparent' }) } },
      dialog: {
        style: this.dialogStyle(),
        'aria-label': this.props.compData.title || 'Modal Dialog',
        'aria-modal': true,
        onKeyDown: this.goToEnd,
      },
      end: { tabIndex: 0, onFocus: this.startAgain },
      xButton: {
        children: '×',
        type: 'button',
        onClick: this.closeByClick,
        style: { display: this.hasButton(isBare, true) ? 'block' : 'none' },
      },
      iframe: this.windowElement({ onLoad: this.greetFrame }),
    }
  },
})

export const TPAPopup = defineComponent({
  displayName: 'TPAPopup',
  statics: { compType: `${FRAMES}.TPAPopup` },
  mixins: [windowFrame],
  propTypes: { isModalOpen: keys.TPA.isModalOpen },
  given: {} as {
    window: {
      registerToEscapeKey(listener: object): void
      unRegisterKeys(listener: object): void
      setSiteScrollingBlocked(blocker: object, isBlocked: boolean): void
    }
  },
  members: {} as { opener: HTMLElement | null },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPAPopupSkin',

  componentDidMount() {
    this.opener = document.activeElement as HTMLElement | null
    this.props.window.registerToEscapeKey(this)
    this.holdPage()
    // One that stays on all pages doesn't disturb the visitor.
    if (!this.props.compData.persistent && !this.isUnasked()) this.refs.frameWrap.focus({ preventScroll: true })
  },
  componentDidUpdate() {
    this.holdPage()
  },
  componentWillUnmount() {
    const { unRegisterKeys, setSiteScrollingBlocked } = this.props.window
    unRegisterKeys(this)
    setSiteScrollingBlocked(this, false)
    if (!this.refs['']?.contains(document.activeElement)) return
    this.opener?.focus?.({ preventScroll: true })
    // The opener may rest behind a modal window, which has come later.
    const dialog = '[id^=tpaModal-][role=dialog]'
    if (this.props.isModalOpen && !document.activeElement!.closest(dialog))
      document.querySelector<HTMLElement>(dialog)?.focus({ preventScroll: true })
  },

  /**
   * Whether the visitor writes in a field of the page, or uses the frame of somebody else. What he writes would be
   * lost in a popup that comes by itself, and a hover box would close with his field in it.
   */
  isUnasked(): boolean {
    const { opener, props } = this
    if (!opener || document.getElementById(props.compData.origCompId)?.contains(opener)) return false
    if (!opener.matches('iframe')) return opener.matches(':read-write')
    const used = opener.closest<HTMLElement>('[data-app-definition-id]')?.dataset['appDefinitionId']
    return used !== props.looks.appDefinitionId
  },

  wantedSize() {
    const { width, height } = this.props.compData
    return { width: this.state.width ?? width, height: this.state.height ?? height }
  },
  place() {
    const { compData, screen } = this.props
    const position = { origin: 'FIXED', placement: 'CENTER', x: 0, y: 0, ...compData.position }
    return popupPlace({ position, opener: compData.origCompStyle, ...this.wantedSize(), window: screen })
  },
  /** Whether it has less room than its application wanted. On phones, the same text also becomes higher then. */
  isCut(): boolean {
    const { screen } = this.props
    const [given, wanted] = [this.place(), this.wantedSize()]
    return (['width', 'height'] as const).some(
      side => pixelsOf(given[side], screen[side]) < pixelsOf(wanted[side], screen[side]),
    )
  },
  isWhole(): boolean {
    const { height, width } = this.place()
    return height === '100%' && (width === '100%' || Number.parseFloat(String(width)) >= this.props.screen.width)
  },
  /** On phones, nothing scrolls behind a popup that fills the window. */
  holdPage() {
    this.props.window.setSiteScrollingBlocked(this, this.props.looks.isOnPhone && this.isWhole())
  },
  /** The end of the popup leads back to its beginning. */
  startAgain() {
    this.refs.frameWrap.focus()
  },

  getSkinProperties() {
    const isBare = this.hasTheme('BARE')
    const { id, compData, isModalOpen, modalOpeners } = this.props
    return {
      '': {
        tagName: 'quv-iframe',
        'data-app-definition-id': this.props.looks.appDefinitionId,
        style: {
          display: 'block',
          ...this.place(),
          ...(isModalOpen && !modalOpeners.includes(id) && { zIndex: layers.popupsOverWindows }),
          ...(isBare && { background: 'none', boxShadow: 'none', borderRadius: 0 }),
        },
      },
      frameWrap: { role: 'dialog', tabIndex: -1, 'aria-label': compData.title || this.props.looks.name },
      closeButton: {
        onClick: this.closeByClick,
        style: { display: this.hasButton(isBare, this.isWhole()) ? 'block' : 'none' },
      },
      iframe: this.windowElement({ scrolling: this.isCut() ? 'auto' : 'no' }),
      end: compData.persistent ? ('remove' as never) : { tabIndex: 0, onFocus: this.startAgain },
    }
  },
})
