// The outermost component of the site. It handles all clicks on links.
import { createElement, type VNode } from 'preact'
import { defineComponent, keys } from '../../componentsCore'
import { linkInfo, resultOfClick } from './clicks'

/** These children are shown even while the visitor may not see the page. The sign-in dialog is in one of them. */
const alwaysShown = new Set(['aspectCompsContainer', 'POPUPS_ROOT', 'FONTS_CONTAINER'])

export const FeskSite = defineComponent({
  displayName: 'FeskSite',
  statics: { compType: 'FESK_SITE' },
  propTypes: {
    navigateTo: keys.FeskSite.navigateTo,
    navigateToLanguage: keys.FeskSite.navigateToLanguage,
    parseNavInfo: keys.FeskSite.parseNavInfo,
    notFoundPage: keys.FeskSite.notFoundPage,
    isVidEziz: keys.FeskSite.isVidEziz,
    getPrimaryRootNavigationInfo: keys.FeskSite.getPrimaryRootNavigationInfo,
    getCustomClickOccurred: keys.FeskSite.getCustomClickOccurred,
    resetCustomClickOccurred: keys.resetCustomClickOccurred,
    shouldShowAllFeskSiteContainerChildren: keys.FeskSite.shouldShowAllFeskSiteContainerChildren,
    currentLanguage: keys.RendererModel.multilingual.currentLanguage,
    isVisualFocusEnabled: keys.isVisualFocusEnabled,
    isMeshLayoutMechanism: keys.Layout.isMeshLayoutMechanism,
    isExperimentOpen: keys.isExperimentOpen,
    previewTooltipCallback: keys.RenderRealtimeConfig.previewTooltipCallback,
    isExternalNavigationAllowed: keys.RenderFlags.isExternalNavigationAllowed,
  },
  members: {} as { script?: VNode<any> },
  getDefaultProps: () => ({ shouldShowAllFeskSiteContainerChildren: true }),

  /** Each click begins as one that nobody has handled. The last one may have ended before it came to `onClick`. */
  forgetHandled() {
    const { getCustomClickOccurred, resetCustomClickOccurred } = this.props
    // While the server's page is adopted, a change of the model makes the click wait for all that is left.
    if (getCustomClickOccurred?.()) resetCustomClickOccurred?.()
  },

  onClick(event: MouseEvent): boolean {
    const { props } = this
    const isHandled = Boolean(props.getCustomClickOccurred?.())
    this.forgetHandled()
    const target = event.target as Element
    const link = target.closest?.('a')
    // Scripts of the site's owner can answer a link themselves, as with a booking calendar.
    if (!link || event.defaultPrevented) return true

    const info = linkInfo(link)
    const { languageCode } = props.currentLanguage ?? {}
    const result = resultOfClick(info, {
      parseNavInfo: props.parseNavInfo,
      currentPage: props.getPrimaryRootNavigationInfo()?.primaryPage,
      notFoundPage: props.notFoundPage,
      isHandled,
      isModified: event.ctrlKey || event.metaKey || event.shiftKey,
      isDownload: link.hasAttribute('download'),
      isExternalNavigationAllowed: props.isExternalNavigationAllowed !== false,
      currentLanguage: props.isExperimentOpen?.('sv_multilingualSubDomains') ? languageCode : undefined,
    })
    if (result.act === 'follow') return true
    if (result.act === 'refuse') {
      props.previewTooltipCallback?.(target.getBoundingClientRect(), 'text_editor_inactive_link_on_preview')
    }
    if (result.act === 'switchLanguage') props.navigateToLanguage(result.language, info.href ?? undefined)
    if (result.act === 'navigate') props.navigateTo(info)
    event.preventDefault()
    return false
  },

  /** A script that reports when the server's markup is visible. It runs only once, so its text never changes. */
  firstPaintScript(): VNode<any> {
    const { isMeshLayoutMechanism, getPrimaryRootNavigationInfo } = this.props
    const pageId = getPrimaryRootNavigationInfo?.()?.primaryPage?.pageId ?? ''
    const details = JSON.stringify(`&pid=${pageId}`).replaceAll('<', '\\u003c')
    const script =
      `if(window.quvBiSession){quvBiSession.isUsingMesh=${Boolean(isMeshLayoutMechanism)};` +
      `if(quvBiSession.sendBeat)quvBiSession.sendBeat(12,"Partially visible",${details})}` +
      'if(window.requestCloseWelcomeScreen)requestCloseWelcomeScreen()'
    return (this.script ??= createElement('script', {
      id: 'partiallyVisibleBeat',
      key: 'partiallyVisibleBeat',
      dangerouslySetInnerHTML: { __html: script },
    }))
  },

  render(): VNode<any> {
    const { isVidEziz, isVisualFocusEnabled, shouldShowAllFeskSiteContainerChildren, children } = this.props
    const shown = shouldShowAllFeskSiteContainerChildren
      ? children
      : children?.map(child => (alwaysShown.has(child.props.id) ? child : null))
    const className = `${isVidEziz ? 'vidEzizProperties' : 'noop'}${isVisualFocusEnabled ? ' visual-focus-on' : ''}`
    return createElement(
      'div',
      // Firefox shows screen readers a box without an id only once it has a listener. It would then make all that is
      // in it anew, and who has begun to read there would hear no more.
      {
        id: 'SITE_VIEW',
        className,
        style: { position: 'relative' },
        onClickCapture: this.forgetHandled,
        onClick: this.onClick,
      } as object,
      shown,
      this.firstPaintScript(),
    )
  },
})
