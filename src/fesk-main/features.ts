// All features of the viewer. Each has one name: its folder, its export and its state in the model. Where the platform
// fixes the name of the state, because code from outside knows it, the name stands behind "as". A new feature needs a
// folder and a line here.
export { analytics as AnalyticsAspect } from '../features/analytics'
export {
  anchors as AnchorAspect,
  anchorsMenu as VerticalAnchorsMenuAspect,
  compScrolling as CompScrollHandlerAspect,
} from '../features/anchors'
export { animations as AnimationAspect, timelines as TimelineAspect } from '../features/animations'
export {
  applicationFrames as tpaPostMessageAspect,
  instances as ClientSpecMapAspect,
} from '../features/applicationFrames'
export { banner as QuvAdsAspect } from '../features/banner'
export { behaviors as BehaviorsAspect, componentChanges as RuntimeAspect } from '../features/componentChanges'
export {
  markupFrames as HtmlComponentAspect,
  pins as pinterestWidgetAspect,
  shareButtons as vkShareAspect,
} from '../features/componentFrames'
export { consent as ConsentAspect } from '../features/consent'
export { contactForms } from '../features/contactForms'
export { cookies as BrowserAspect } from '../features/cookies'
export {
  appParts as AppPartAspect,
  dataApps as QuvappsCoreAspect,
  lists as ListBuilderAspect,
} from '../features/dataApps'
export { embeds as codeEmbed } from '../features/embeds'
export { fields, lists } from '../features/fields'
export { accessibility as AccessibilityAspect, visualFocus as VisualFocusAspect } from '../features/focus'
export { fontRulers as FontsRulerAspect, fonts as FontsAspect } from '../features/fonts'
export { commonConfig as CommonConfigAspect, session as Session } from '../features/frameNotices'
export { fullScreen as FullScreenAspect } from '../features/fullScreen'
export { flowGalleries, galleries } from '../features/galleries'
export { hoverBoxes as ModesTransitionGroup } from '../features/hoverBoxes'
export { inlinePopups as InlinePopupAspect } from '../features/inlinePopups'
export { keyboard as WindowKeyboardEventAspect } from '../features/keyboard'
export { languageMenu } from '../features/languageMenu'
export { languages as multilingual, texts as TranslationsLoaderAspect } from '../features/languages'
export { linkBar } from '../features/linkBar'
export { listMenus } from '../features/listMenus'
export { media as MediaAspect } from '../features/media'
export { members as SiteMembersAspect, pageAccess as SiteMembersBaseAspect } from '../features/members'
export { meshLayout } from '../features/meshLayout'
export { nativeWidgets as TPAWidgetNativeAspect } from '../features/nativeWidgets'
export {
  navigation as NavigationAspect,
  navigationProcess as NavigationBaseAspect,
  pages as PageAspect,
  renderedLinks as NavigateToRenderedLinkAspect,
} from '../features/navigation'
export { outsideScripts as ExternalAspect } from '../features/outsideScripts'
export { pageLayout as LayoutAspect } from '../features/pageLayout'
export { pageStyles as CSSAspect } from '../features/pageStyles'
export { pictures } from '../features/pictures'
export { pinnedLayers as PinnedRootAspect } from '../features/pinnedLayers'
export { audio as AudioAspect, players as MediaPlayersAspect } from '../features/players'
export {
  clicks as WindowClickEventAspect,
  touch as WindowTouchEvents,
  windowFocus as WindowFocusAspect,
} from '../features/pointer'
export { popovers as PopoverAspect } from '../features/popovers'
export { popups as PopupPageAspect } from '../features/popups'
export { printing } from '../features/printing'
export { quickActions as QuickActionBarAspect } from '../features/quickActions'
export {
  blockPages as PagesRequestsAspect,
  references,
  remoteWidgets as RemoteRefsCompsAspect,
} from '../features/references'
export { repeaters as RepeatersTemplatesAspect } from '../features/repeaters'
export { reports as biAspect } from '../features/reports'
export { screen as ScreenDimensionsAspect, visibility as SiteVisibilityAspect } from '../features/screen'
export { scrollBlocker, scrolling as WindowScrollAspect } from '../features/scrolling'
export {
  appTags,
  plainForms,
  searchTags as SeoAspect,
} from '../features/searchTags'
export {
  clickAnswers as FeskSiteAspect,
  keptComponents as StubAspect,
  logger as LoggerAspect,
  mountedComponents as ComponentsRenderAspect,
  renderFlags as RenderFlags,
  renderFlagsOverrides as renderFlagsOverridesAspect,
  site as SiteAspect,
  siteRoot as SiteRootAspect,
} from '../features/site'
export {
  codeInEditor as platformDSCommunicationAspect,
  siteWorker as PlatformMessageHandle,
} from '../features/siteWorker'
export { testInterface as QaAspect } from '../features/testInterface'
export { variants } from '../features/variants'
export { vectorImages as VectorImageAspect } from '../features/vectorImages'
export { viewport as ViewportAspect } from '../features/viewport'
export { warmup as WarmupAspect } from '../features/warmup'
export { windowEvents as WindowObjectAspect } from '../features/windowEvents'
export { zoom as NonPageItemZoomAspect } from '../features/zoom'
