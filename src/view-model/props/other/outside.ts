// Props for components of other services: loading scripts, sharing.
import { settings } from '../../../helpers/settings'
import { value } from '../../../model-runtime'
import { isOpen } from '../../input/experiments'
import { input, viewerModel } from '../../input/inputModel'
import { isVidEziz, primaryPage } from '../../site/site'
import { getter, handler, nothing, operations, type SiteProps } from '../rows'

/**
 * Whether components may load scripts from outside. On the service's own domain a script could reach all other sites
 * there.
 */
const mayLoadScripts = value($ => {
  if ($(isOpen, 'bv_allow_loading_external_scripts')) return true
  const isOnOwnDomain = $(viewerModel)?.domain !== settings.freeSiteDomain
  return $(primaryPage)?.queryParams?.['disableHtmlEmbeds'] !== 'true' && ($(isVidEziz) || isOnOwnDomain)
})
const loadExternalScript = handler('loadExternalScript')
const scriptOperations = operations(['loadScript', 'unsubscribe'])

/** A function for registering that does nothing, and returns a function for unregistering that does nothing. */
const registersNothing = getter(nothing)

export const outsideProps = {
  'SiteAspects.externalScriptLoader': value($ => ({
    ...$(scriptOperations),
    scriptsMap: $(input('ExternalAspect'))?.scriptsMap,
    callbacksMap: {},
    loadExternalScript: $($(mayLoadScripts) ? loadExternalScript : nothing),
  })),
  'SiteAspects.actionsAspect': value($ => ({
    // Page transitions move the site's background along, so components needn't register it.
    registerNextBGPageTransition: $(nothing),
    registerBehaviors: $(registersNothing),
    unRegisterBehaviors: $(registersNothing),
  })),
} satisfies SiteProps
