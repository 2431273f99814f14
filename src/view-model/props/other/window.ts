// Rare props about the window: its size, its events, and layers over the page.
import get from 'es-toolkit/compat/get'
import { value } from '../../../model-runtime'
import { detectedBrowser, windowObject } from '../../input/browser'
import { callback, callbacks, input, isMobileView } from '../../input/inputModel'
import { sharedBy } from '../../joints'
import { effectiveRenderFlags } from '../../site/renderFlags'
import { innerDimensions, screenSize, screenWidth, windowSize } from '../../site/screen'
import { handleBehavior } from '../../structure/behaviors'
import { type ComponentProps, getter, handler, handlers, nothing, off, operations, type SiteProps, same } from '../rows'

const popoverLayer = input('PopoverAspect/popoverLayerId')

const pageModes = (['FullScreen', 'MediaZoom'] as const).flatMap(
  mode => [`enter${mode}Mode`, `exit${mode}Mode`] as const,
)

export const windowProps = {
  screenSize,
  getScreenWidth: getter(screenWidth),
  getScreenHeight: getter(value($ => $(windowSize).height)),
  'RenderFlags.allowSiteOverflow': value($ => $(effectiveRenderFlags)['allowSiteOverflow']),
  // Scrollbars on phones take no room: they lie over the page.
  getScrollBarWidth: getter(
    value($ =>
      $(isMobileView) || $(detectedBrowser).browser.firefox
        ? 0
        : Math.max($(innerDimensions).width - $(windowSize).width, 0),
    ),
  ),
  '__DangerousDorvoTypes.getWindowInnerHeight': getter(value($ => $(innerDimensions).height)),
  /** Values besides sizes that components stored in the last layout run, by a path like "gallery.rows". */
  '__DangerousDorvoTypes.getCustomMeasureMap': callback((site, path: string | string[]) =>
    get(site.$model['LayoutAspect']?.measureMap?.custom, path),
  ),
  isSiteBusy: getter(off),
  animator: value($ => {
    const stage = sharedBy($, 'AnimationAspect')
    return stage ? $(stage.animator) : undefined
  }),
  'Animations.animationProperties': off,

  'SiteAspects.siteScrollingBlocker': operations([
    'setSiteScrollingBlocked',
    'setSiteScrollingBlockedForModal',
    'isSiteScrollingBlocked',
    'registerScrollBlockedListener',
    'registerScrollingLayer',
    'onHeightChanged',
    'getDeviceSpecificProperties',
  ]),
  'SiteAspects.windowClickEventAspect': operations({
    registerToDocumentClickEvent: 'registerToDocumentClickEventById',
    unRegisterToDocumentClickEvent: 'unRegisterToDocumentClickEvent',
  }),
  'SiteAspects.windowFocusEvents': operations({
    registerToFocusEvent: 'registerToFocusEvent',
    unregisterFromFocusEvent: 'unregisterToFocusEvent',
  }),
  'SiteAspects.windowTouchEvents': operations(['registerToWindowTouchEvent', 'unregisterFromWindowTouchEvent']),
  'SiteAspects.windowKeyboardEvent': operations([
    'registerToKeyDown',
    'registerToKeyUp',
    'registerToEscapeKey',
    'registerToArrowLeftKey',
    'registerToArrowRightKey',
    'registerToKeyDownWithFocus',
    'propagateKeyDownSpecificKeyEvent',
    'propagateKeyboardEvent',
    'unRegisterKeys',
    'unRegisterKeyDown',
    'unRegisterKeyUp',
    'unRegisterAll',
  ]),
  ...handlers('', ...pageModes),
  forceBackground: handler('dangerouslyForceBackground'),
  disableForcedBackground: handler('dangerouslyDisableForcedBackground'),

  'Popover.targetPortal': value($ => $(windowObject)?.document.getElementById($(popoverLayer) ?? '')),
  ...same(handler('setHtmlComponentWindow'), 'HtmlPostMessage.registerComponent HtmlPostMessage.unRegisterComponent'),
  'Behaviors.handleBehavior': handleBehavior,
  ...same(nothing, 'Layout.reLayoutIfPending Modes.triggerFakeModeChange passClickEvent'),
} satisfies SiteProps

export const windowCompProps = {
  'DocumentClickEvent.registerToDocumentClickEvent': callbacks((site, id) =>
    site.$call('registerToDocumentClickEventById', id),
  ),
  'DocumentClickEvent.unRegisterToDocumentClickEvent': callbacks((site, id) =>
    site.$call('unRegisterToDocumentClickEvent', id),
  ),
} satisfies ComponentProps
