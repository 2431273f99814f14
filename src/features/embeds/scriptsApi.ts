// Creates `quvEmbedsAPI`, with which the owner's scripts and tag managers read the site's data and follow navigations.
import { afterOwnScripts } from '../../helpers/visitor/documentWaits'
import { createEventsManager, type Read } from '../../model-runtime'
import { isOpen } from '../../view-model/input/experiments'
import { kept, rendererModel, type ViewerSite, viewerModel } from '../../view-model/input/inputModel'
import { instanceOf } from '../../view-model/site/applicationData'
import { applications } from '../../view-model/site/applications'
import { currentLanguage } from '../../view-model/site/languages'
import { isVidEziz } from '../../view-model/site/site'

const tokenOf = ($: Read, id: string): string | undefined =>
  instanceOf(
    $,
    Object.values($(applications)).find(({ appDefinitionId }) => appDefinitionId === id),
  )

const events = kept(site =>
  createEventsManager((error, event) => void site.$call('captureError', error as Error, { tags: { event } })),
)

/**
 * Creates the API. Its values don't change afterwards, except the tokens of applications: they change when the visitor
 * logs in, and before they expire.
 */
export function openEmbedsApi(site: ViewerSite, window: Window): void {
  const { metaSiteId, siteInfo, languageCode } = site.$read(rendererModel)
  const externalBaseUrl = site.$read(viewerModel)?.externalBaseUrl
  const language = site.$read(currentLanguage)?.languageCode ?? languageCode
  const isOwn = site.$read(isVidEziz)
  const { on, removeListener } = site.$read(events)
  const quvEmbedsAPI = {
    getExternalBaseUrl: () => externalBaseUrl,
    getMetaSiteId: () => metaSiteId,
    getHtmlSiteId: () => siteInfo?.siteId,
    getLanguage: () => language,
    isVidEziz: () => isOwn,
    registerToEvent: on,
    unregisterFromEvent: removeListener,
    getAppToken: (id: string) => tokenOf(site.$read, id),
  }
  Object.assign(window, { quvEmbedsAPI })
  if (site.$read(isOpen, 'bv_tagManager'))
    afterOwnScripts(window.document, () =>
      window.dispatchEvent(new CustomEvent('quvEmbedsAPIReady', { bubbles: true, detail: {} })),
    )
}

export const tellPageNavigation = (site: ViewerSite, page: { name: string | undefined; id: string }): void =>
  site.$read(events).emit('pageNavigation', page)
