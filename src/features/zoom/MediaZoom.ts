// The dialog around an open picture: the veil over the page, the buttons, and the way from one picture to the next.
import { createElement, type VNode } from 'preact'
import {
  componentClass, cyclicTabbingMixin, defineComponent, getChildDorvoTypes, getDorvoTypesByDefinition,
  keyboardInteractions, skinBasedComp,
} from '../../componentsCore'
import type { DataItem } from '../../page/records'
import { deviceWord, ImageZoomDisplayer } from './ImageZoomDisplayer'
import { zoomSizes, type ZoomSizes } from './sizes'
import type { ZoomProps } from './zoomProps'

const FADE = 500
/** Room for the buttons beside the picture, and some air above and below. Touch screens have none to spare. */
const spacer = { width: 240, height: 60 }
const noSpacer = { width: 0, height: 0 }
/** In small windows the look puts the buttons close to the edge. */
const SMALL = 640
const smallSpacer = { width: 84, height: 90 }

const glyphs = {
  close: { viewBox: '0 0 180 180', suffix: '_svgButtonClose', path: 'M5 5 L175 175 M175 5 L5 175' },
  previous: { viewBox: '0 0 180 310', suffix: '_svgNavButton', path: 'M170 10 L10 161 M10 150 L170 300' },
  next: { viewBox: '0 0 180 310', suffix: '_svgNavButton', path: 'M10 10 L170 161 M170 150 L10 300' },
}

const isInLink = ({ target }: Event): boolean => Boolean((target as Element).closest('a[href]'))
const stop = (event: Event): void => {
  event.preventDefault()
  event.stopPropagation()
}

export const MediaZoom = defineComponent({
  displayName: 'MediaZoom',
  statics: { compType: 'wysiwyg.viewer.components.MediaZoom' },
  mixins: [skinBasedComp, cyclicTabbingMixin],
  propTypes: getDorvoTypesByDefinition(ImageZoomDisplayer),
  given: {} as { zoom: ZoomProps; item: DataItem; galleryCompId?: string; pictureStyle: object },
  members: {} as { opener: HTMLElement | null; leaving?: Animation | undefined },
  getInitialState: () => ({ areButtonsHidden: false, textHeight: 0 }),
  getTransformedCssStates(): object {
    return {
      $buttonsState: this.state.areButtonsHidden ? 'hideButtons' : 'showButtons',
      $device: deviceWord(this.props),
    }
  },

  componentDidMount() {
    const { window, report } = this.props.zoom
    this.opener = document.activeElement as HTMLElement | null
    window.enterFullScreenMode()
    window.setSiteScrollingBlocked(this, true)
    window.registerToEscapeKey(this)
    window.registerToArrowLeftKey(this)
    window.registerToArrowRightKey(this)
    report('opened')
    this.appear()
  },
  componentDidUpdate(before) {
    if (before.item.id !== this.props.item.id) this.appear()
    else if (before.zoom.screen !== this.props.zoom.screen) this.measureTexts()
  },
  componentWillUnmount() {
    const { window } = this.props.zoom
    this.leaving?.cancel()
    window.unRegisterKeys(this)
    window.setSiteScrollingBlocked(this, false)
    window.exitFullScreenMode()
    this.opener?.focus?.({ preventScroll: true })
  },

  /** A new picture stands in the dialog. */
  appear() {
    const { item, galleryCompId, rootId, zoom } = this.props
    this.leaving?.cancel()
    this.leaving = undefined
    this.measureTexts()
    this.refs['itemsContainer'].focus({ preventScroll: true })
    this.fade([0, 1])
    if (galleryCompId) zoom.tellGallery(galleryCompId, rootId ?? '', item, zoom.items.indexOf(item))
  },
  measureTexts() {
    const textHeight = this.refs['itemsContainer'].querySelector(`[id$="panel"]`)?.offsetHeight ?? 0
    if (textHeight !== this.state.textHeight) this.setState({ textHeight })
  },
  fade(opacity: number[]): Animation {
    return this.refs['itemsContainer'].animate(
      { opacity },
      { duration: this.props.zoom.isCalm ? 0 : FADE, fill: 'forwards' },
    )
  },

  /** One step at a time: the picture fades, and the next one takes its place. */
  move(step: number, event?: Event) {
    if (event) stop(event)
    const { item, zoom: { items, showItem } } = this.props
    if (items.length < 2 || this.leaving) return
    const next = items[(items.findIndex(({ id }) => id === item.id) + step + items.length) % items.length]!
    this.leaving = this.fade([1, 0])
    this.leaving.finished.then(() => showItem(next), () => {})
  },
  clickOnNextButton(event?: Event) {
    this.move(1, event)
  },
  clickOnPreviousButton(event?: Event) {
    this.move(-1, event)
  },
  onArrowRightKey() {
    this.move(1)
  },
  onArrowLeftKey() {
    this.move(-1)
  },
  onEscapeKey() {
    // Or the next picture, which is on its way, would open it again.
    this.leaving?.cancel()
    this.props.zoom.closeZoom()
  },
  closeMediaZoom(event: Event) {
    if (isInLink(event)) return
    stop(event)
    this.onEscapeKey()
  },
  toggleButtons(event: Event) {
    stop(event)
    this.setState({ areButtonsHidden: !this.state.areButtonsHidden })
  },

  getSkinProperties() {
    const { item, isTouchDevice, zoom: { items, screen } } = this.props
    const free = isTouchDevice ? noSpacer : screen.width <= SMALL ? smallSpacer : spacer
    const sizes = zoomSizes(item as object, screen, free, this.state.textHeight)
    const way = { style: items.length < 2 ? { display: 'none' } : {} }
    return {
      '': {
        role: 'dialog', 'aria-modal': true, 'aria-label': item['title'] || item['alt'],
        onKeyDown: this.preventTabbingOut,
        'data-width-spacer': free.width, 'data-height-spacer': free.height,
      },
      blockingLayer: {
        onClick: this.closeMediaZoom, onSwipeLeft: this.clickOnNextButton, onSwipeRight: this.clickOnPreviousButton,
      },
      dialogBox: {
        style: { ...sizes.box, padding: 0, visibility: 'inherit' },
        onClick: (event: Event) => isInLink(event) || stop(event),
      },
      itemsContainer: {
        'aria-live': 'polite',
        tabIndex: -1,
        style: { outline: 'none' },
        children: this.displayer(sizes),
      },
      xButton: { onClick: this.closeMediaZoom, children: this.glyph('close') },
      buttonPrev: { ...way, onClick: this.clickOnPreviousButton, children: this.glyph('previous') },
      buttonNext: { ...way, onClick: this.clickOnNextButton, children: this.glyph('next') },
    }
  },

  displayer(sizes: ZoomSizes): VNode {
    const { props } = this
    const component = componentClass(ImageZoomDisplayer)
    return createElement(component, {
      ...getChildDorvoTypes(component, props),
      ...props.pictureStyle,
      id: props.id + props.item.id, key: 'displayer', structure: {}, compProp: props.compProp,
      item: props.item, sizes, zoom: props.zoom,
      onPictureClick: props.isTouchDevice ? this.toggleButtons : this.clickOnNextButton,
    } as object) as VNode
  },

  glyph(name: keyof typeof glyphs): VNode {
    const { viewBox, suffix, path } = glyphs[name]
    const press = (event: KeyboardEvent) => {
      const button = (event.currentTarget as Element).parentElement!
      keyboardInteractions.activateByEnterButton(event, button)
      keyboardInteractions.activateBySpaceButton(event, button)
    }
    const look = { viewBox, class: this.props.styleId + suffix, fill: 'none' }
    return createElement(
      'svg', { ...look, role: 'button', tabindex: 0, 'aria-label': name, onKeyDown: press } as object,
      createElement('path', { d: path }),
    )
  },
})
