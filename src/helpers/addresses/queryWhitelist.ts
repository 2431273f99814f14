// Query parameters that travel from one page address to the next: switches of developers and of the editor.

const names = new Set(
  (
    'metaSiteId dorvoSource FeskSource DorvoVersions baseVersion isqa editorSessionId layoutMechanism experiments ' +
    'experimentsoff viewerexp suppressbi QuvCodeRuntimeSource sampleratio hot dsQTrace autosaveRestore disableSave ' +
    'debugApp closeSectionGaps editorSdkSource editorPlatformAppSources viewerPlatformAppSources ' +
    'PlatformContainerSource PlatformContainerHttp esi configName quvCodeForceKibanaReport isEdited isDorvoEditor ' +
    'dsOrigin controllersUrlOverride debug murtal_ovr isvideziz showMobileView localServerPort ' +
    'shouldSkipLocalModeEncoding lang currency firstSaveExtraPayload languages forceFesk ssrDebug quvAdsOverlay ' +
    'nebrinDebug ssrIndicator ssrwarmuponly ssrprewarmuponly ssrTestAppSourceUrl siteRevision ds feskStage feskTag inBizMgr'
  ).split(' '),
)

export const isCarriedOver = (name: string): boolean => names.has(name) || /\S-override$/.test(name)

/** Old addresses carry their whole query on when one of these is in it. */
export const HASH_BANG_DEBUG_KEYS = (
  'EditorSource debug debugViewer experiments experimentsoff isqa dorvoSource murtal_ovr suppressbi lang inBizMgr'
).split(' ')
