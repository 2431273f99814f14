// When a page needs the parts of the view model that come late.
import { call, value, type Read, type Source } from '../model-runtime'
import { isFilled } from '../helpers/records'
import { siteData } from './data/data'
import { windowObject } from './input/browser'
import { isOpen } from './input/experiments'
import { currentUrl, input } from './input/inputModel'
import { lateParts, loadPart, type PartName } from './lateParts'
import { applications } from './site/applications'
import { cookies } from './site/languages'
import { layoutMechanism } from './site/layoutSettings'
import { memberDialog } from './site/members'
import { isPrimaryPageAllowed } from './site/pages'
import { bannerHeight } from './site/screen'
import { isFirstPage, isInSSR, isPreview, isResponsive, popupPageId, queryValue } from './site/site'
import { pageLoadActions } from './structure/behaviors'
import { APP_PART, frameTypes, LIST_PART, REFERENCE } from './structure/componentTypes'
import { templatesToDisplayedOnly } from './structure/repeaters'
import { compIdsByType } from './structure/structure'

const ofApps = [...frameTypes, APP_PART, LIST_PART, REFERENCE]

const navigation = input('NavigationBaseAspect')
/** A dialog is open, or the visitor came for one, or to a page that he may not see yet. */
const needsDialog = value($ => {
  const { forgotPasswordToken, showSignUpDialog } = $(currentUrl).query ?? {}
  const isCalled = forgotPasswordToken || showSignUpDialog || 'sm_ef' in $(cookies)
  return Boolean($(memberDialog) || isCalled || !$(isPrimaryPageAllowed) || $(navigation)?.nextNavigationInfoForSM)
})

const holdsAny = ($: Read, ...paths: string[]): boolean => paths.some(path => isFilled($(input(path))))

const hasEffects = value($ => isFilled($(siteData.transformations_data)) || isFilled($(siteData.transitions_data)))
const hasVariants = value($ => Object.values($(siteData.theme_data) ?? {}).some(style => style.type === 'VariantRelation'))
/** Their source text is a sheet for a whole page only once a service has compiled it. */
const hasPageStyles = value($ =>
  Object.values($(siteData.theme_data) ?? {}).some(({ style }) => Object.hasOwn(style?.properties ?? {}, '$dp-css')),
)

/** The server wrote the tags of the first page. Where it wrote none, or they hold no longer, the page gets them once it is shown. */
const needsTags = value($ => {
  const isWithout = $(input('afterFirstClientRender')) && $(windowObject)?.document.title === ''
  return $(isInSSR) || !$(isFirstPage) || isWithout || $(input('SeoAspect/ssrData')) === null || queryValue($, 'seoDebug') === 'true'
})

const isWanted: Record<PartName, Source<boolean>> = {
  // Menus light the anchor that the visitor has reached. That can wait until they are there.
  anchors: value($ =>
    ($(input('afterFirstClientRender')) && holdsAny($, 'AnchorAspect/anchorChangeListeners', 'VerticalAnchorsMenuAspect/autoColorObservers')) || Boolean($(input('CompScrollHandlerAspect'))?.compIdToScrollTo),
  ),
  apps: value($ => ofApps.some(type => $(compIdsByType, type))),
  appWindows: value($ =>
    holdsAny($, 'tpaPostMessageAspect/popups', 'tpaPostMessageAspect/modals') ||
    Object.values($(applications)).some(({ appWorkerUrl }) => appWorkerUrl),
  ),
  appTags: isInSSR,
  banner: value($ => $(bannerHeight) > 0),
  // Browsers tell when fonts have arrived. Older ones and the editor's preview have to measure.
  fontRulers: value($ => {
    const page = $(windowObject)?.document
    return page !== undefined && ($(isPreview) || !page.fonts?.addEventListener)
  }),
  fontSheets: isPreview,
  galleries: value($ => $(compIdsByType, 'wysiwyg.viewer.components.MatrixGallery') !== undefined),
  members: needsDialog,
  pageStyles: hasPageStyles,
  // Pages laid out by anchors keep their pinned components: those would stand there twice.
  pinnedLayers: value($ => $(isOpen, 'bv_pinnedRoot') === true && $(layoutMechanism) === 'mesh'),
  // A click on a link to a popup asks for them at once.
  popups: value($ => {
    const behaviors: readonly { name?: string }[] = Object.values($(input('BehaviorsAspect/behaviorsToExecute')) ?? {})
    return Boolean($(popupPageId)) || behaviors.some(({ name }) => name === 'openPopup')
  }),
  repeaterLayout: value($ => isFilled($(templatesToDisplayedOnly)) && $(layoutMechanism) !== 'mesh'),
  seo: needsTags,
  // Requests wait in the model until it is there. The worker's own code waits for the reset of its context.
  siteCode: value($ => $(pageLoadActions).length > 0 || holdsAny($, 'runtimeEvents/data', 'platformModel/contextsMap', 'BehaviorsAspect/behaviorsToExecute')),
  templates: value($ => holdsAny($, 'templatesRefs')),
  variants: value($ => !$(isResponsive) && ($(hasEffects) || $(hasVariants))),
  // Whoever else hands a page on asks for it by name.
  warmup: isInSSR,
}

export const partLoads = Object.entries(isWanted).map(([name, wanted]) =>
  call(loadPart, $ => $(wanted) && $(lateParts, name) === undefined && [name]),
)

/** Without these a page would show too little, or what is hidden. */
const isAwaited: readonly PartName[] = ['apps', 'pageStyles', 'pinnedLayers', 'repeaterLayout', 'templates', 'variants']
export const partsToCome = value($ => isAwaited.filter(name => $(isWanted[name]) && $(lateParts, name) === undefined))
