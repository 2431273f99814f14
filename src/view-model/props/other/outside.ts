// What components of other services and applications ask for: their scripts, their windows, what visitors share.
import { settings } from '../../../helpers/settings'
import { value } from '../../../model-runtime'
import { isOpen } from '../../input/experiments'
import { input, viewerModel } from '../../input/inputModel'
import { isVidEziz, primaryPage } from '../../site/site'
import { handler, getter, nothing, operations, type SiteProps } from '../rows'

/** On the service's own domain a script of one site could reach all others. */
const mayLoadScripts = value($ => {
  if ($(isOpen, 'bv_allow_loading_external_scripts')) return true
  const isOnOwnDomain = $(viewerModel)?.domain !== settings.freeSiteDomain
  return $(primaryPage)?.queryParams?.['disableHtmlEmbeds'] !== 'true' && ($(isVidEziz) || isOnOwnDomain)
})
const loadExternalScript = handler('loadExternalScript')
const scriptOperations = operations(['loadScript', 'unsubscribe'])

/** Registering gives a function to call, which does nothing either. */
const registersNothing = getter(nothing)

export const outsideProps: SiteProps = {
  'SiteAspects.externalScriptLoader': value($ => ({
    ...$(scriptOperations),
    scriptsMap: $(input('ExternalAspect'))?.scriptsMap,
    callbacksMap: {},
    loadExternalScript: $($(mayLoadScripts) ? loadExternalScript : nothing),
  })),
  'SiteAspects.actionsAspect': value($ => ({
    // The site's background moves with the pages.
    registerNextBGPageTransition: $(nothing),
    registerBehaviors: $(registersNothing),
    unRegisterBehaviors: $(registersNothing),
  })),
  'SiteAspects.tpaComponentsDomAspect': value($ => ({ markComponentIsAlive: $(nothing) })),
  'NativeComponentDorvoTypes.appLoadBI': value($ => ({ loaded: $(nothing) })),
  'TPA.showPopup': handler('showPopup'),
  'TPA.sendPostMessage': handler('sendPostMessage'),
  'SocialShareHandler.handleShareRequest': handler('handleShareRequest'),
}
