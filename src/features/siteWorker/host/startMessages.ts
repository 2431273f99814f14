// The first messages to a worker: "bootstrap" names the programs that it will need, "load" starts them.
import { address, parseUrl } from '../../../helpers/addresses/address'
import { withoutResetToken } from '../../../helpers/addresses/resetToken'
import { getPageUrl } from '../../../helpers/addresses/siteAddress'
import { dataFixerVersion, siteAssetsQuery } from '../../../helpers/addresses/siteAssets'
import { rareSettings } from '../../../helpers/rareSettings'
import { commonConfig, consentData } from '../../../host-model/consent'
import { formFactor } from '../../../host-model/device'
import { isExperimentOpen, openExperimentNames } from '../../../host-model/experiments'
import { type Read, value } from '../../../host-model/kernel'
import { currentUrl, isSiteKnown, navigationInfos, resolvedSiteData } from '../../../host-model/navigation'
import { input, isPreview, publicModel, rendererModel, serviceTopology } from '../../../host-model/state'
import { multilingualInfo } from '../../../host-model/viewer/languageNames'
import { viewerModel } from '../../../host-model/viewer/viewerRecord'
import type { ApplicationEntry } from '../../../page/records'
import { backEndOf, csrfTokenOf } from '../backEnd'
import { siteMemberOf } from '../siteMember'
import { unpublishedAddress } from '../unpublished'
import { applicationTable, codeAppId, hasCode, instanceOf, programsOf, siteCode } from './applications'
import { type Context, rootsOf } from './contexts'

const isDebug = input('isDebug')
const cookies = input('requestModel/cookie')
const csrfToken = value($ => csrfTokenOf($(cookies)))

// ---- Scripts

/** Those with "*" have another file for developers. */
const packages = {
  namespacesSdkSource: ['quvcode-namespaces', 'quvcode-namespaces*.js'],
  externalComponentsSource: ['quv-ui-dorvo', 'quvcode/quvcode-components*.js'],
  quvCodeNamespacesAndVornashSupportSource: ['quv-code-platform', 'quvCodeNamespacesAndVornashSupport.min.js'],
} as const
/** The hosting service's own programs for site code. */
const sources = value($ => {
  const places = $(serviceTopology).scriptsLocationMap
  const mark = $(isDebug) ? '' : '.min'
  return Object.fromEntries(
    Object.entries(packages).map(([name, [place, file]]) => [
      name,
      places[place] && `${places[place]}/${file.replace('*', mark)}`,
    ]),
  )
})
/** The addresses of all scripts that a page's worker needs. They are fetched once, for all workers. */
export const scriptsOf = ($: Read, pageId: string): string[] => {
  const own = programsOf($, pageId).flatMap(({ url, controllerScriptMap }) => [
    url,
    ...Object.values(controllerScriptMap),
  ])
  return [...new Set([...Object.values($(sources)), ...own].filter((source): source is string => Boolean(source)))]
}

/**
 * Whether a script is one of the hosting service's programs. All others are brought by applications, from servers that
 * may be down or blocked for as long as the visitor stays.
 */
export const isOfService = ($: Read, script: string): boolean =>
  Object.values($(serviceTopology).scriptsLocationMap).some(place => script.startsWith(`${place}/`))

// ---- The visit

const sdkParameters = value($ => ({
  viewMode: $(isPreview) ? 'preview' : 'site',
  locale: $(rendererModel).locale,
  userWarmup: null,
  renderCycle: 1,
  renderingEnv: 'browser',
}))

const isSet = (text: string | undefined): boolean => text !== undefined && text !== 'false'
const isMobileFriendly = value($ => {
  const { isResponsive, adaptiveMobileOn } = $(rendererModel).siteMetaData
  return Boolean(isResponsive || adaptiveMobileOn)
})
const sessionData = value($ => {
  const session = $(input('quvBiSession'))
  const { query } = $(currentUrl)
  return {
    metaSiteId: $(rendererModel).metaSiteId,
    viewerSessionId: session?.viewerSessionId,
    visitorId: session?.visitorId,
    siteMemberId: session?.siteMemberId,
    requestId: session?.requestId,
    ownerId: $(rendererModel).userId,
    pageLoadStart: session?.initialTimestamp,
    networkPageLoadStart: session?.initialRequestTimestamp,
    ssrRequestTimestamp: session?.ssrRequestTimestamp,
    pageNumber: session?.pn,
    random: session?.['random'],
    coin: session?.coin,
    muteBi: isSet(query['isqa']) || isSet(query['suppressbi']),
    sampleRatioState: query['sampleratio'],
    isCached: session?.isCached,
    isMobileFriendly: $(isMobileFriendly),
    is_rollout: session?.is_rollout,
    dc: session?.dc,
  }
})

// ---- Bootstrap

export function bootstrapMessage($: Read, { pageId, isPopup }: Context, storage: string) {
  const applications = programsOf($, pageId)
  const { documentType } = $(rendererModel).siteInfo
  return {
    type: 'quv_code_worker_bootstrap',
    // Widgets that share a script count separately.
    fetchScriptsCount:
      Object.keys(packages).length +
      applications.length +
      new Set(applications.flatMap(({ controllerScriptMap }) => Object.keys(controllerScriptMap))).size,
    isFesk: true,
    bootstrapArguments: {
      sdkParameters: { ...$(sdkParameters), documentType, storage },
      debug: false,
      dorvoVersion: '1.0.0',
      quvCodeBase: `${$(input('feskBase'))}/node_modules/viewer-platform-worker`,
      ...$(sources),
      applications: JSON.stringify(applications),
      openExperiments: $(openExperimentNames),
      isDebug: $(isDebug),
      csrfToken: $(csrfToken),
      biSessionData: $(sessionData),
    },
    pageId,
    isPopup,
  }
}

// ---- Load

/** The address of the owner's code for a page. */
function codeAddress(root: string, $: Read): string {
  const owner = $(siteCode)!
  const { instanceId } = owner
  const domain = $(serviceTopology).quvCloudBaseDomain
  const gridAppId = $(codeAppId)!
  const form = {
    'empty-if-missing': true,
    ...(isExperimentOpen($, 'remove_dollar_w_from_self') && { 'inject-dollar-w': true }),
  }
  if (!$(isPreview)) {
    const path = ['static', 'v2', gridAppId, instanceId, 'pages', `${root}.js`]
    return address(`https://${instanceId}.static.pub.${domain}`, path, form)
  }
  const { map, globalCacheKiller } = ($(input('platformModel')).quvCode?.cacheKiller ?? {}) as {
    map?: Record<string, string>
    globalCacheKiller?: string
  }
  return address(`https://${instanceId}.dev.${domain}`, ['pages', `${root}.js`], {
    viewMode: 'preview',
    instance: instanceOf($, owner),
    gridAppId,
    cacheKiller: map?.[root] ?? globalCacheKiller,
    ...form,
  })
}

const titleOf = ($: Read, pageId: string): string =>
  $(input('pagesDataItemsMap'))[pageId] ??
  $(rendererModel).pageList.pages.find(page => page.pageId === pageId)?.title ??
  ''

/** The owner's files for a page and the master page. Those that he hasn't written are left out. */
const filesOf = ($: Read, context: Context) =>
  $(codeAppId) && $(siteCode)
    ? rootsOf(context)
        .filter(root => hasCode($, root))
        .map(root => ({
          displayName: root === 'masterPage' ? 'site' : `${titleOf($, context.pageId)} page`,
          id: context.pageId,
          scriptName: `${root}.js`,
          url: codeAddress(root, $),
        }))
    : []

export const backEnd = value($ => {
  const owner = $(siteCode)
  if (!owner || !$(codeAppId)) return null
  return backEndOf({
    isPreview: $(isPreview),
    instance: instanceOf($, owner),
    instanceId: owner.instanceId,
    codeAppId: $(codeAppId)!,
    cloudDomain: $(serviceTopology).quvCloudBaseDomain,
    externalBaseUrl: $(viewerModel).externalBaseUrl,
    origin: parseUrl($(input('navigationModel/rawUrl'))).full && new URL($(input('navigationModel/rawUrl'))).origin,
    cookies: $(cookies),
  })
})

const appsData = value($ => {
  const entries = Object.values($(applicationTable)) as ApplicationEntry[]
  return Object.fromEntries(
    entries.map(entry => {
      const { appDefinitionId, applicationId, instanceId, type } = entry
      return [appDefinitionId, { appDefinitionId, applicationId, instance: instanceOf($, entry), instanceId, type }]
    }),
  )
})

interface StudioFields {
  pageJsonFilename?: string
}
/** The addresses of the widgets that were built in the editor, by application and widget. */
const studioWidgets = value($ => {
  const base = $(serviceTopology).siteAssetsServerUrl?.split('/pages')[0]
  const isOpen = (name: string): boolean => isExperimentOpen($, name)
  const query = {
    ...siteAssetsQuery({
      rendererModel: $(rendererModel),
      publicModel: $(publicModel),
      isHttps: $(currentUrl).protocol === 'https:',
      isOpen,
    }),
    ...rareSettings.studioSite,
  }
  const addressOf = ({ pageJsonFilename = '' }: StudioFields): string =>
    address(`${base}/singlePage/ghostableStructureBuilder`, [], {
      ...query,
      pageId: pageJsonFilename.replace('.json', ''),
      module: 'ghostable-structure-builder',
      moduleVersion: $(serviceTopology).scriptsVersionsMap['ghostable-structure-builder'],
      siteRevision: '3',
      dfVersion: dataFixerVersion($(serviceTopology), isOpen),
    })
  const entries = Object.values($(applicationTable)) as ApplicationEntry[]
  return Object.fromEntries(
    entries.flatMap(({ appDefinitionId, widgets }) => {
      const built = Object.entries(widgets ?? {}).flatMap(([id, { componentFields }]): [string, string][] =>
        componentFields?.['appStudioFields']
          ? [[id, addressOf(componentFields['appStudioFields'] as StudioFields)]]
          : [],
      )
      return built.length ? [[appDefinitionId, Object.fromEntries(built)]] : []
    }),
  )
})

const publicUrl = value($ => {
  const isPublished = !$(isPreview) || $(input('documentServicesModel'))?.isPublished
  return (isPublished && $(viewerModel).publicUrl) || ''
})
/** The page's address. In a preview, the code hears the one that visitors will see. */
const pageUrl = value($ => {
  const { full, query } = $(currentUrl)
  if (!$(isPreview)) return withoutResetToken(full)
  const page = $(navigationInfos).primaryPage ?? {}
  return $(publicUrl)
    ? getPageUrl($(resolvedSiteData), page, { baseUrl: $(publicUrl) })
    : unpublishedAddress(titleOf($, page.pageId ?? ''), page.tpaInnerRoute, query)
})
const navigation = value($ => {
  const { pageId, tpaInnerRoute, routerDefinition } = $(navigationInfos).primaryPage ?? {}
  return {
    tpaInnerRoute,
    host: $(currentUrl).host,
    currentPageId: pageId,
    routerDefinition,
    baseUrl: $(publicUrl).replace(/\/$/, ''),
    currentPageFullUrl: $(pageUrl),
  }
})

const siteFacts = value($ => {
  const { sitePropertiesInfo: site, languageCode, seo } = $(rendererModel)
  const { ghostStructure, ghostControllers } = $(input('platformModel'))
  return {
    appStudioWidgetData: { isApplicationStudio: false, onPropsChanged: [] },
    appsData: $(appsData),
    appStudioWidgetsStructureUrl: $(studioWidgets),
    appStudioWidgetsGhostStructures: ghostStructure,
    appStudioWidgetsGhostControllers: ghostControllers,
    isMobileFriendly: $(isMobileFriendly),
    sessionInfo: { svSession: $(viewerModel).sessionInfo?.svSession },
    siteRevision: $(viewerModel).siteRevision,
    siteMemberData: siteMemberOf($(applicationTable)),
    seo: { isInSEO: seo },
    deviceType: $(formFactor),
    multilingualInfo: $(multilingualInfo),
    regionalSettings: {
      language: site?.language ?? languageCode,
      locale: site?.locale,
      currency: site?.currency,
      timezone: site?.timeZone,
      browserLocale: $(input('browser')).language,
    },
    consentData: $(consentData),
  }
})

const isPreviewLive = value(
  $ => isExperimentOpen($, 'sv_livePreview') && $(currentUrl).query['dsOrigin'] === 'ClassicEditor',
)
/** Whether the page is being edited in the editor, which runs no code there, except for applications' in its live view. */
const isBeingEdited = value($ => $(input('inEditMode')) && $(currentUrl).query['isEditor'] !== 'false')
/** The editor's live view raises this number to load all code again. */
export const loadingRound = value(($): number =>
  $(isPreviewLive) ? $(input('platformModel')).platformLoadContextCounter : 1,
)
export const mayLoad = value($ => {
  // In a preview, the page's address depends on the master page.
  const isReady = $(input('consentReady')) && (!$(isPreview) || $(isSiteKnown))
  return isReady && (!$(isBeingEdited) || $(isPreviewLive))
})

export function loadMessage($: Read, context: Context, storage: string) {
  const { pageId } = context
  const { primaryPage, popupPage } = $(navigationInfos)
  const { routerData, routerDefinition } = primaryPage ?? {}
  return {
    type: 'quv_code_worker_load',
    applications: programsOf($, pageId),
    vornashArguments: $(backEnd),
    commonConfig: $(commonConfig),
    routersMap: $(rendererModel).routers?.configMap ?? {},
    sdkParameters: { ...$(sdkParameters), referrer: withoutResetToken($(input('browser')).referrer) },
    biSessionData: $(sessionData),
    workerId: pageId,
    rgi: {
      ...$(siteFacts),
      navigation: $(navigation),
      contextId: pageId,
      routerData: routerDefinition && routerData ? { routerData, routerDefinition } : null,
      lightboxContext: popupPage?.lightboxContext ?? null,
    },
    quvCode: filesOf($, context),
    storage,
    openExperiments: $(openExperimentNames),
    csrfToken: $(csrfToken),
    livePreviewMode: $(isPreviewLive) && $(isBeingEdited),
    shouldSendMoreThanOnce: $(isPreviewLive) && ($(isBeingEdited) || $(isPreview)),
    doNotLoadUserCode: $(isPreviewLive) && $(isBeingEdited),
  }
}
