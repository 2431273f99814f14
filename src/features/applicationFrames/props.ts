// The props with which components of applications reach the table of applications, its instances, and the site's
// notices.
import { own } from '../../helpers/records'
import { mapValues, value } from '../../model-runtime'
import { callback, callbacks, input, rendererModel } from '../../view-model/input/inputModel'
import {
  type ComponentProps,
  handler,
  handlers,
  nothing,
  operations,
  type SiteProps,
} from '../../view-model/props/rows'
import { visitorLanguage } from '../../view-model/site/languages'
import { namedTexts } from '../../view-model/site/namedTexts'
import { windowSize } from '../../view-model/site/screen'
import { isInSSR } from '../../view-model/site/site'
import { compTypes } from '../../view-model/structure/structure'
import type { FrameComponent } from '../frameNotices'
import { getFrameAddress } from './address'
import { frameLooks } from './looks'
import { reportFrame } from './reports'
import { sectionPlace } from './sections'
import { closeThisWindow, closeWindow, isModalOpen, modalOpeners, showModal, showPopup } from './windows'

/**
 * Pairs the name that components use with the name of the site's operation: `getNewAppInstance`
 * goes with `generateNewAppInstance`. The keys are spread into
 * 'SiteAspects.dynamicClientSpecMapAspect' below, so renaming one changes what components find
 * there.
 */
const instanceOperations = operations({
  reloadClientSpecMap: 'reloadClientSpecMap',
  getNewAppInstance: 'generateNewAppInstance',
  updateAppInstance: 'setAppInstance',
  registerToInstanceChanged: 'registerToInstanceChanged',
  unRegisterToInstanceChanged: 'unRegisterToInstanceChanged',
  registerReloadSpecMapPlugin: 'registerReloadSpecMapPlugin',
})
/**
 * Reads the map when it is called, not when the props are made, so a component may keep the
 * function while instances are renewed.
 */
const getAppInstance = callback((site, id: string) => own(site.$model.ClientSpecMapAspect.appInstanceMap, id))

/**
 * These are the same for all components, so what concerns a single one must come as an argument,
 * such as the id for `getClientSpecMapEntry`. `TPA.removeModal` takes the window's component
 * rather than its id, and reads `props.id` from it. `isInSSR` stands under two names, and both
 * must stay as long as components read both.
 */
export const siteProps = {
  getClientSpecMapEntry: callback((site, id: string) => own(site.$read(rendererModel).clientSpecMap, id)),
  'SiteAspects.dynamicClientSpecMapAspect': value($ => ({
    ...$(instanceOperations),
    getAppInstance: $(getAppInstance),
  })),
  'SiteAspects.tpaComponentsDomAspect': value($ => ({ markComponentIsAlive: $(nothing) })),
  ...handlers('', 'enterOverflowHiddenMode', 'exitOverflowHiddenMode'),
  isInSSR,
  'TPA.isModalOpen': isModalOpen,
  'TPA.modalOpeners': modalOpeners,
  'TPA.isOnServer': isInSSR,
  'TPA.windowSize': windowSize,
  'TPA.initialClientSpecMap': input('initialClientSpecMap'),
  'TPA.deleteCompListeners': handler('pubSub_deleteCompListeners'),
  'TPA.loadingTranslation': value(
    $ =>
      namedTexts($, 'tpaExtensionTranslations', $(visitorLanguage), { text: ['TPA_PRELOADER_LOADING', 'Loading…'] })[
        'text'
      ],
  ),
  // Galleries of applications open and close windows themselves.
  'TPA.showPopup': callback(showPopup),
  'TPA.showModal': callback(showModal),
  'TPA.removeModal': callback((site, { props }: { props: { id: string } }) => closeWindow(site, props.id)),
  'TPA.sendPostMessage': handler('sendPostMessage'),
} satisfies SiteProps

/**
 * Each name becomes the end of two operations of the site and of two props: 'SessionChanged' gives
 * `registerToSessionChanged` and `unRegisterToSessionChanged`. A new notice needs operations with
 * exactly such names.
 */
type Notice = 'SiteMetadataChange' | 'CommonConfigUpdated' | 'SessionChanged' | 'ConsentPolicyUpdated'
/** The functions with which an application's frame subscribes to a notice. */
function registration(notice: Notice) {
  // Made once for each notice, then bound to each component's id below. So a frame passes only
  // itself, and the site gets the id before it.
  const register = callbacks((site, id, frame: FrameComponent) => site.$call(`registerTo${notice}`, id, frame))
  // The id alone ends the subscription, so it must be the one that was used to register.
  const unRegister = callbacks((site, id) => site.$call(`unRegisterTo${notice}`, id))
  return mapValues(compTypes, (_, id, $) => ({
    [`registerTo${notice}`]: $(register, id),
    [`unRegisterTo${notice}`]: $(unRegister, id),
  }))
}

/**
 * Unlike `siteProps`, these are worked out for each component, so a frame needn't say which one it
 * is. The aspect names don't follow from the notices: `svSessionChangeEvent` belongs to
 * 'SessionChanged', so a pair has to be matched by hand.
 */
export const componentProps = {
  'TPA.closeWindow': closeThisWindow,
  'TPA.frame': frameLooks,
  'TPA.getFrameAddress': getFrameAddress,
  'TPA.sectionPlace': sectionPlace,
  'TPA.reportFrame': reportFrame,
  'SiteAspects.siteMetadataChangeAspect': registration('SiteMetadataChange'),
  'SiteAspects.commonConfigUpdateEvent': registration('CommonConfigUpdated'),
  'SiteAspects.svSessionChangeEvent': registration('SessionChanged'),
  'SiteAspects.consentPolicyUpdateEvent': registration('ConsentPolicyUpdated'),
} satisfies ComponentProps
