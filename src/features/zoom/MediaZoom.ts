// The dialog around an open picture: a dark layer over the page, and buttons to close it and to show the next or
// previous picture.
import { createElement, type VNode } from 'preact'
import { defineComponent, endClick, keyboardInteractions, keys } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import type { NavigationInfo } from '../../page/records'
import { dialogMixin, isInLink } from './dialog'
import { galleryImageExpandedActionMixin } from './galleryActions'
import { deviceWord } from './ImageZoomDisplayer'
import { withoutZoom } from './pageBelow'

const FADE = 500
/** The free space around the picture, for the buttons. Touch screens have none. */
const spacer = { width: 240, height: 60 }
const noSpacer = { width: 0, height: 0 }
/** Windows that are narrower than this, in pixels, have less space for the buttons. */
const SMALL = 640
const smallSpacer = { width: 84, height: 90 }

const glyphs = {
  close: { viewBox: '0 0 180 180', suffix: '_svgButtonClose', path: 'M5 5 L175 175 M175 5 L5 175' },
  previous: { viewBox: '0 0 180 310', suffix: '_svgNavButton', path: 'M170 10 L10 161 M10 150 L170 300' },
  next: { viewBox: '0 0 180 310', suffix: '_svgNavButton', path: 'M10 10 L170 161 M170 150 L10 300' },
}

export const MediaZoom = defineComponent({
  displayName: 'MediaZoom',
  statics: { compType: 'wysiwyg.viewer.components.MediaZoom' },
  mixins: [dialogMixin, galleryImageExpandedActionMixin],
  propTypes: { screenSize: keys.screenSize, isCalm: keys.Accessibility.prefersReducedMotion },
  given: {} as {
    /** The size and margins of the box. Without them the skin's own apply. */
    getBoxDimensionsFunc(free: Size): object | undefined
  },
  members: {} as { leaving?: Animation | undefined },
  getInitialState: () => ({ areButtonsHidden: false }),
  getTransformedCssStates(): object {
    return {
      $buttonsState: this.state.areButtonsHidden ? 'hideButtons' : 'showButtons',
      $device: deviceWord(this.props),
    }
  },

  componentDidMount() {
    const { enterFullScreenMode, siteScrollingBlocker } = this.props
    // First: the mode hides the scroll bar, and the page would take its room.
    siteScrollingBlocker.setSiteScrollingBlocked(this, true)
    enterFullScreenMode()
    this.appear()
  },
  componentDidUpdate(before) {
    if (this.props.isDataChangedFunc(before, this.props)) this.appear()
  },
  componentWillUnmount() {
    this.leaving?.cancel()
    this.props.siteScrollingBlocker.setSiteScrollingBlocked(this, false)
  },

  /** Called when the dialog shows another item. */
  appear() {
    this.leaving?.cancel()
    this.leaving = undefined
    this.refs['itemsContainer'].focus({ preventScroll: true })
    this.fade([0, 1])
    this.handleImageExpandedAction()
  },
  fade(opacity: number[]): Animation {
    const duration = this.props.isCalm ? 0 : FADE
    return this.refs['itemsContainer'].animate({ opacity }, { duration, fill: 'forwards' })
  },

  /** Fades the item out and shows the next one. Further clicks are ignored meanwhile. */
  show(id: string | null | undefined, event?: Event) {
    if (event) endClick(event)
    if (!id || this.leaving) return
    this.leaving = this.fade([1, 0])
    this.leaving.finished.then(
      () => this.props.actualNavigateToItemFunc(id),
      () => {},
    )
  },
  clickOnNextButton(event?: Event) {
    this.show(this.way().next, event)
  },
  clickOnPreviousButton(event?: Event) {
    this.show(this.way().prev, event)
  },
  closeMediaZoom(event?: Event) {
    if (isInLink(event)) return
    if (event) endClick(event)
    // Without this, a next item that is still fading in would open the dialog again.
    this.leaving?.cancel()
    this.leave()
  },
  pageBelow: (info: NavigationInfo): NavigationInfo => withoutZoom(info),
  toggleButtons(event: Event) {
    endClick(event)
    this.setState({ areButtonsHidden: !this.state.areButtonsHidden })
  },

  getSkinProperties() {
    const { isTouchDevice, screenSize, getChildCompFunc, getBoxDimensionsFunc } = this.props
    const free = isTouchDevice ? noSpacer : screenSize?.width <= SMALL ? smallSpacer : spacer
    const way = { style: this.way().next ? {} : { display: 'none' } }
    const handlers = {
      toggleButtons: this.toggleButtons,
      goToNextItem: this.clickOnNextButton,
      goToPrevItem: this.clickOnPreviousButton,
    }
    return {
      '': { ...this.dialogProps(), 'data-width-spacer': free.width, 'data-height-spacer': free.height },
      blockingLayer: {
        onClick: this.closeMediaZoom,
        onSwipeLeft: this.clickOnNextButton,
        onSwipeRight: this.clickOnPreviousButton,
      },
      dialogBox: {
        style: { ...getBoxDimensionsFunc(free), visibility: 'inherit' },
        onClick: (event: Event) => isInLink(event) || endClick(event),
      },
      itemsContainer: {
        'aria-live': 'polite',
        // It has the focus for each picture, and screen readers then say which one it is.
        role: 'group',
        'aria-label': this.itemLabel(),
        tabIndex: -1,
        style: { outline: 'none' },
        children: getChildCompFunc(handlers, free),
      },
      xButton: { onClick: this.closeMediaZoom, children: this.glyph('close') },
      buttonPrev: { ...way, onClick: this.clickOnPreviousButton, children: this.glyph('previous') },
      buttonNext: { ...way, onClick: this.clickOnNextButton, children: this.glyph('next') },
    }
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
      'svg',
      { ...look, role: 'button', tabindex: 0, 'aria-label': this.labelOf(name), onKeyDown: press } as object,
      createElement('path', { d: path }),
    )
  },
})
