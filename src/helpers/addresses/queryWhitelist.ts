// The query parameters that stay in the address when the visitor changes pages: switches for developers and for the
// editor.

export const carriedNames = new Set(
  (
    'metaSiteId dorvoSource FeskSource DorvoVersions baseVersion isqa editorSessionId layoutMechanism experiments ' +
    'experimentsoff viewerexp suppressbi QuvCodeRuntimeSource sampleratio hot dsQTrace autosaveRestore disableSave ' +
    'debugApp closeSectionGaps editorSdkSource editorPlatformAppSources viewerPlatformAppSources ' +
    'PlatformContainerSource PlatformContainerHttp esi configName quvCodeForceKibanaReport isEdited isDorvoEditor ' +
    'dsOrigin controllersUrlOverride debug murtal_ovr isvideziz showMobileView localServerPort ' +
    'shouldSkipLocalModeEncoding lang currency firstSaveExtraPayload languages forceFesk ssrDebug quvAdsOverlay ' +
    'nebrinDebug ssrIndicator ssrwarmuponly ssrprewarmuponly ssrTestAppSourceUrl siteRevision ds feskStage feskTag ' +
    'inBizMgr'
  ).split(' '),
)

export const carriedEnding = /\S-override$/
export const isCarriedOver = (name: string): boolean => carriedNames.has(name) || carriedEnding.test(name)

/** In the older address format the whole query stays if it contains one of these parameters. */
export const HASH_BANG_DEBUG_KEYS =
  'EditorSource debug debugViewer experiments experimentsoff isqa dorvoSource murtal_ovr suppressbi lang inBizMgr'.split(
    ' ',
  )
