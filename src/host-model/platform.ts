// What the viewer is told about site code. The code that starts it is a package of its own, which only pages with
// scripts load: see `features/siteWorker/host`.
import { siteExtension } from '../helpers/addresses/platformApps'
import { own } from '../helpers/records'
import { settings } from '../helpers/settings'
import type { ApplicationEntry } from '../page/records'
import { type Effect, type Source, value } from './kernel'
import { navigationInfos } from './navigation'
import { effect, feskInstance, input, isPreview, rendererModel, serviceTopology } from './state'
import { packages } from './viewerPackage'

export const SITE_CODE = 'siteCode'
/** A page whose code runs, with a worker of its own. */
interface Context {
  id: string
  pageId: string
  isPopup: boolean
}
/** The pages whose code a context runs. Popups don't have that of the master page. */
export const rootsOf = ({ pageId, isPopup }: Context): string[] => (isPopup ? [pageId] : ['masterPage', pageId])

/** What the package offers. It has nothing if it could not be loaded: then the page goes on without its scripts. */
export interface SiteCodePackage {
  effects?: readonly Effect<unknown>[]
  contexts?: Source<readonly Context[]>
  /** The connection to a context's worker, for the viewer. */
  connectionTo?(contextId: string): object
  /** Ends the workers of pages that were left. */
  keepOnly?(contextIds: readonly string[]): void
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

const current = value($ => {
  const { contexts } = $(siteCodePackage) ?? {}
  return contexts ? $(contexts) : []
})
export const platformModel = value($ => {
  return {
    platformContextCounter: $(input('platformModel/platformContextCounter')) as number,
    shouldResetMasterPageContext: $(input('inEditMode')),
    // While the package is on its way, the viewer waits for its contexts.
    hasPlatform: $(siteCodePackage) ? $(current).length > 0 : $(hasScripts),
    quvCodeAppApi: Object.fromEntries($(current).map(({ id }) => [id, $(siteCodePackage)!.connectionTo!(id)])),
    contextsMap: Object.fromEntries($(current).map(context => [context.id, rootsOf(context)])),
    currentContexts: Object.fromEntries($(current).map(({ id, pageId }) => [id, pageId])),
    compsToExcludeFromRMI: ['SITE_PAGES', 'PAGES_CONTAINER', 'masterPage'],
  }
})

/** Tells of contexts that come without a navigation: with the package, or from the editor. */
const tellLate = effect('tellLateContexts', $ => $(feskInstance) && $(siteCodePackage) && [$(feskInstance), $(current)])

export const effects = [start, tellLate]
