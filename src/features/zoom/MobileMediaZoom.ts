// The zoom dialog that installed applications open on phones and tablets. It has no animations.
import { defineComponent, endClick, keyboardInteractions, keys, type SkinProperties } from '../../componentsCore'
import type { NavigationInfo } from '../../page/records'
import { dialogMixin } from './dialog'
import { fullScreenOverlay } from './fullScreenOverlay'

const noSpacer = { width: 0, height: 0 }

export const MobileMediaZoom = defineComponent({
  displayName: 'MobileMediaZoom',
  statics: { compType: 'wysiwyg.viewer.components.MobileMediaZoom' },
  mixins: [dialogMixin],
  propTypes: {
    siteWidth: keys.siteWidth,
    forceBackground: keys.forceBackground,
    disableForcedBackground: keys.disableForcedBackground,
  },
  getInitialState: () => ({ areButtonsHidden: false }),
  getTransformedCssStates(): object {
    return {
      $viewerType: this.props.isMobileDevice ? 'mobile' : 'tablet',
      $buttonState: this.state.areButtonsHidden ? 'hideButtons' : '',
      $scrollState: this.props.enableInnerScrolling ? 'scrollEnabled' : '',
    }
  },

  componentDidMount() {
    this.props.enterFullScreenMode({ scrollable: Boolean(this.props.enableInnerScrolling) })
    this.refs[''].focus({ preventScroll: true })
  },

  show(id: string | null | undefined, event?: Event) {
    if (event) endClick(event)
    this.showMediaZoomButtons()
    if (id) this.props.actualNavigateToItemFunc(id)
  },
  clickOnNextButton(event?: Event) {
    this.show(this.way().next, event)
  },
  clickOnPreviousButton(event?: Event) {
    this.show(this.way().prev, event)
  },
  showMediaZoomButtons() {
    this.setState({ areButtonsHidden: false })
  },
  hideMediaZoomButtons() {
    this.setState({ areButtonsHidden: true })
  },
  closeMediaZoom(event?: Event) {
    if (event) endClick(event)
    this.leave()
  },
  pageBelow: ({ pageId }: NavigationInfo): NavigationInfo => ({ pageId }),

  button(name: 'close' | 'previous' | 'next', onClick: (event: Event) => void, isShown = true): object {
    return {
      role: 'button',
      tabIndex: 0,
      'aria-label': this.labelOf(name),
      onClick,
      onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
      style: isShown ? {} : { display: 'none' },
    }
  },
  getSkinProperties(): SkinProperties {
    const { enableInnerScrolling, siteWidth, siteScrollingBlocker, isMobileDevice } = this.props
    const { forceBackground, disableForcedBackground } = this.props
    const { hideMediaZoomButtons, showMediaZoomButtons } = this
    const hasWay = Boolean(this.way().next) && !enableInnerScrolling
    const parts = {
      '': {
        ...this.dialogProps(),
        tabIndex: -1,
        onSwipeLeft: this.clickOnNextButton,
        onSwipeRight: this.clickOnPreviousButton,
      },
      itemsContainer: {
        'aria-live': 'polite',
        children: this.props.getChildCompFunc({ hideMediaZoomButtons, showMediaZoomButtons }, noSpacer),
      },
      xButton: this.button('close', this.closeMediaZoom),
      buttonPrev: this.button('previous', this.clickOnPreviousButton, hasWay),
      buttonNext: this.button('next', this.clickOnNextButton, hasWay),
    }
    if (enableInnerScrolling) return parts
    return fullScreenOverlay.createOverlay(parts, {
      siteWidth,
      siteScrollingBlocker,
      isMobileDevice,
      forceBackground,
      disableForcedBackground,
    })
  },
})
