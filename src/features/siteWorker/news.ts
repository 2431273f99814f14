// Tells running site code what has changed around it: the visit, the applications, the page.
import { pick, pickBy } from 'es-toolkit'
import type { CodeNews } from '../../frames/protocol'
import { siteExtension } from '../../helpers/addresses/platformApps'
import { withoutResetToken } from '../../helpers/addresses/resetToken'
import { isAlike, type Read, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import {
  currentUrl,
  effect,
  input,
  kept,
  rendererModel,
  serviceTopology,
  type ViewerSite,
  viewerModel,
} from '../../view-model/input/inputModel'
import { instanceOf } from '../../view-model/site/applicationData'
import { applications } from '../../view-model/site/applications'
import { isPreview, primaryPage } from '../../view-model/site/site'
import { backEndOf } from './backEnd'
import { type CodeContext, codeContexts } from './context'
import { siteMemberOf } from './siteMember'

const facts = ['appDefinitionId', 'applicationId', 'instanceId', 'type'] as const
/**
 * The table is keyed by definition id, so of two applications that share one, the later in the
 * list replaces the earlier.
 */
const appsData = value($ =>
  Object.fromEntries(
    Object.values($(applications)).map(application => [
      application.appDefinitionId,
      { ...pick(application, facts), instance: instanceOf($, application) },
    ]),
  ),
)
/**
 * Undefined until there is a window, a site extension and a code application id. Both places that
 * send this value then leave the message out.
 */
const backEnd = value($ => {
  const owner = siteExtension($(rendererModel).clientSpecMap ?? {})
  const { codeAppId } = $(rendererModel).quvCodeModel?.appData ?? {}
  const window = $(windowObject)
  if (!owner || !codeAppId || !window) return undefined
  return backEndOf({
    isPreview: $(isPreview),
    instance: instanceOf($, owner) ?? '',
    instanceId: owner.instanceId,
    codeAppId,
    cloudDomain: $(serviceTopology).quvCloudBaseDomain,
    externalBaseUrl: $(viewerModel).externalBaseUrl,
    origin: window.location.origin,
    cookies: $(input('requestModel/cookie')),
  })
})
const config = input('commonConfig')
const consent = value($ => {
  const { consentPolicyManager } = ($(windowObject) ?? {}) as Partial<Window>
  const { consentPolicy: policy, consentPolicyHeader } = $(config) ?? {}
  // The policy from the settings is spread last, so it replaces the one that the consent manager
  // reports, even when the settings have none.
  const policyDetails = { ...consentPolicyManager?.getCurrentConsentPolicy(), policy }
  return { policyDetails, policyHeaderObject: consentPolicyHeader }
})
/** For code that was loaded with an older table of applications. */
export function tellOfTable({ $read }: ViewerSite, context: CodeContext): void {
  // This goes straight to one context and passes by isNews, so the values remembered in known stay
  // as they are and other contexts hear nothing.
  const vornashArguments = $read(backEnd)
  if (vornashArguments) context.tell({ contextId: context.id, type: BACK_END, vornashArguments })
  for (const type of ['update_apps_data', 'update_site_member'] as const)
    context.tell({ contextId: context.id, intent: 'QUV_CODE', type, updates: news[type]($read) })
}

const navigation = value($ => {
  const { pageId, tpaInnerRoute, routerDefinition } = $(primaryPage) ?? {}
  return {
    tpaInnerRoute,
    host: $(currentUrl).host,
    currentPageId: pageId,
    routerDefinition,
    baseUrl: ($(viewerModel).externalBaseUrl ?? '').replace(/\/$/, ''),
    currentPageFullUrl: withoutResetToken($(currentUrl).full),
  }
})

/** How code reaches its back end. It comes first: with a login, everything else changes too. */
const BACK_END = 'update_quv_code_model_data_after_login'
/** What is told, by type. */
const news = {
  // The order of these keys matters: newsEffects makes its effects in this order, so the back end
  // has to stay on top.
  [BACK_END]: $ => $(backEnd),
  update_apps_data: $ => $(appsData),
  update_site_member: $ =>
    pickBy(siteMemberOf($(rendererModel).clientSpecMap ?? {}), (_, name) => name !== 'onUserLogin'),
  update_session_info: $ => ({ svSession: $(viewerModel).sessionInfo?.svSession }),
  update_consent_data: $ => $(consent),
  update_common_config: $ => $(config),
  update_navigation: $ => $(navigation),
} satisfies Partial<Record<typeof BACK_END | CodeNews, ($: Read) => object | undefined>>
type News = keyof typeof news

/** Of these, all code hears. The rest is part of the start. */
const forAll: readonly News[] = ['update_consent_data', 'update_common_config']
function tellAll(site: ViewerSite, type: News, updates: object | undefined): void {
  for (const context of site.$read(codeContexts).each()) {
    // A context that hasn't started gets the current values with its start, so it hears only the
    // types in forAll.
    if (!context.isStarted && !forAll.includes(type)) continue
    const contextId = context.id
    // The back end has its own form of message, with no intent and other field names. It is left
    // out when undefined, while the other types are sent even then.
    if (type !== BACK_END) context.tell({ contextId, intent: 'QUV_CODE', type, updates })
    else if (updates) context.tell({ contextId, type, vornashArguments: updates })
  }
}

/** What code was told last, by type. The first values are part of its start. */
const known = kept(() => new Map<string, unknown>())
function isNews(site: ViewerSite, type: string, updates: unknown): boolean {
  const told = site.$read(known)
  // The check is has and not a look at the value, because the back end may be undefined at first.
  // Its first real value then still counts as a change.
  const [isFirst, before] = [!told.has(type), told.get(type)]
  // Stored before the comparison ends, so the next change is measured against the latest value,
  // also when this one is not told.
  told.set(type, updates)
  // A setting that is new tells code nothing: it only counts from its first change on.
  const counting =
    type === 'update_common_config' ? pick(updates as Record<string, unknown>, Object.keys(before ?? {})) : updates
  // With settings {a: 1} before and {a: 1, b: 2} now, only a is compared and nothing is told. If b
  // then becomes 3, b is among the known names and code hears of it.
  return !isFirst && !isAlike(before, counting)
}

/**
 * One effect for each type, so a change in one value doesn't send the others. The first run of an
 * effect for a site only fills known. The callback is a plain function because the site arrives as
 * this.
 */
export const newsEffects = (Object.keys(news) as News[]).map(type =>
  effect(
    function (this: ViewerSite, updates: object | undefined) {
      if (isNews(this, type, updates)) tellAll(this, type, updates)
    },
    $ => [news[type]($)],
  ),
)
