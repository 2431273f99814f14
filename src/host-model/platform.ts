// What the viewer is told about site code. The code that starts it is a package of its own, which only pages with
// scripts load: see `features/siteWorker/host`.
import { siteExtension } from '../helpers/addresses/platformApps'
import { own } from '../helpers/records'
import { settings } from '../helpers/settings'
import type { ApplicationEntry } from '../page/records'
import type { FeskInstance } from '../view-model'
import { type Effect, type Source, value } from './kernel'
import { navigationInfos } from './navigation'
import { effect, feskInstance, input, isPreview, rendererModel, serviceTopology } from './state'
import { packages } from './viewerPackage'

export const SITE_CODE = 'siteCode'
/** What the package offers. It has nothing if it could not be loaded: then the page goes on without its scripts. */
export interface SiteCodePackage {
  effects?: readonly Effect<unknown>[]
  /** The code that runs on the shown pages, for the viewer. */
  platform?: Source<RunningCode>
  /** Tells the viewer of it, and ends the workers of pages that were left. The visitor may see the page already. */
  tell?(viewer: FeskInstance, isDrawn: boolean): void
}
export interface RunningCode {
  hasPlatform: boolean
  shouldResetMasterPageContext: boolean
  /** The connections to the workers, by context. */
  quvCodeAppApi: Record<string, object>
  /** The pages whose code runs in each context. */
  contextsMap: Record<string, readonly string[]>
  /** The page of each context. */
  currentContexts: Record<string, string>
}
export const siteCodePackage = value($ => $(packages, SITE_CODE) as SiteCodePackage | undefined)

/** Whether one of the shown pages may have scripts: of the site's owner, or of an application. */
const hasScripts = value($ => {
  const { clientSpecMap = {}, pagesPlatformApplications = {}, quvCodeModel } = $(rendererModel)
  if ($(input('ssrModel/isOnServer'))) return false
  const isScripted = ({ type, appFields, permissions }: ApplicationEntry): boolean =>
    type !== 'siteextension' && Boolean(appFields?.platform?.viewerScriptUrl) && !permissions?.revoked
  if ((Object.values(clientSpecMap) as ApplicationEntry[]).some(isScripted)) return true
  if (!siteExtension(clientSpecMap) || !quvCodeModel) return false
  const pages = own(pagesPlatformApplications as Record<string, Record<string, true>>, 'quvCode')
  const shown = ['masterPage', ...Object.values($(navigationInfos)).map(info => info?.pageId)]
  const isBound = own($(serviceTopology).scriptsLocationMap, settings.dataBindingScripts)
  return $(isPreview) || Boolean(isBound) || shown.some(id => own(pages, id))
}, false)
const start = effect('startSiteCode', $ => $(hasScripts) && !$(siteCodePackage) && [])

/** While the package is on its way, the viewer waits for its contexts. */
export const platformModel = value(($): Partial<RunningCode> & { hasPlatform: boolean } => {
  const { platform } = $(siteCodePackage) ?? {}
  return platform ? $(platform) : { hasPlatform: !$(siteCodePackage) && $(hasScripts) }
})

/** Tells of contexts that come without a navigation: with the package, or from the editor. */
const tellLate = effect(
  'tellLateContexts',
  $ => $(feskInstance) && $(siteCodePackage) && [$(feskInstance), $(platformModel)],
)

export const effects = [start, tellLate]
