// Helpers with which external packages define their extensions of the viewer, and the names of all extensions.

export const defineExtension = <N extends string, E>(name: N, getExtension: E) => ({ name, getExtension })
/**
 * The same function under a second name, so core extensions have the same shape as the others: a
 * name and `getExtension`.
 */
export const defineCoreExtension = defineExtension

/** Turns a function whose first parameter is the instance into a method that gets the instance as `this`. */
export const withActions = <I, A extends unknown[], R>(act: (instance: I, ...args: A) => R) =>
  function (this: I, ...args: A): R {
    // The enclosing function can't be an arrow function, which would not get `this` from the call.
    // With `move: withActions(act)`, the call `instance.move(3)` becomes `act(instance, 3)`.
    return act(this, ...args)
  }
/**
 * `as const` keeps the names as literal types, from which the type of `aspectNames` is built. A
 * new name is therefore added here alone. Case matters, and a few names begin with a small letter.
 */
const names = [
  'AspectCompsContainer', 'AnimationAspect', 'AudioAspect', 'FontsRulerAspect', 'BrowserAspect', 'ComponentsExtension',
  'ExperimentAspect', 'ExternalAspect', 'HostSpecificFontsAspect', 'Language', 'LayoutAspect', 'MobileAspect',
  'ModesTransitionGroup', 'ModesAspect', 'NavigationAspect', 'NonPageItemZoomAspect', 'PlatformAspect',
  'VisualFocusAspect', 'PublicModelAspect', 'RendererModelAspect', 'RenderFlags', 'RootAspect', 'RuntimeAspect',
  'ScreenDimensionsAspect', 'ServiceTopologyAspect', 'SsrModelAspect', 'StubAspect', 'VectorImageAspect',
  'WarmupAspect', 'WindowFocusAspect', 'WindowKeyboardEventAspect', 'WindowObjectAspect', 'WindowScrollAspect',
  'WindowTouchEvents', 'WelcomeScreen', 'BgScrubAspect', 'ScrollScrubAspect', 'ComponentsRenderAspect',
  'ViewportAspect', 'DeviceAspect', 'NavigationBaseAspect', 'MemberLoginAspect', 'Menu', 'ParentWindowAspect',
  'TranslationsLoaderAspect', 'TPAWidgetNativeAspect', 'SiteMembersAspect', 'FeskSiteAspect', 'SystemAnchorAspect',
  'ChangeRootComponent', 'ResponsiveStylesAspect', 'ResponsiveComponentsExtensions', 'BreakpointsAspect',
  'NotifySiteHeightAspect', 'QuvappsCoreAspect', 'AppPartAspect', 'ListBuilderAspect', 'DrapelAspect',
  'DrapelMiniAspect', 'CSSAspect', 'SiteMembersBaseAspect', 'renderFlagsOverridesAspect', 'ConsentAspect',
  'CommonConfigAspect', 'QuvEmbedsAPIAspect', 'SeoAspect', 'multilingual', 'ImageXAspect', 'QuvAdsAspect',
] as const

/**
 * Each name becomes a key with itself as its value, so `aspectNames.Menu` is `'Menu'` and a
 * misspelt name fails the type check. The cast is needed because `Object.fromEntries` forgets the
 * single keys. The mark before the call tells bundlers that they may drop the table if nobody uses
 * it.
 */
export const aspectNames = /* @__PURE__ */ Object.fromEntries(names.map(name => [name, name])) as {
  readonly [N in (typeof names)[number]]: N
}
