// The late code for popups, which are pages that open above another page.
import { pick } from 'es-toolkit'
import type { PopupAlignment } from '../../components/containers/Page'
import { componentClass } from '../../componentsCore'
import { mapValues, record, value } from '../../model-runtime'
import { data } from '../../view-model/data/data'
import { callback, effect, input, isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { pageBehind } from '../../view-model/props/rows'
import { dataRequirementsState } from '../../view-model/requirements'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isServerLook, popupPageId } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { compData, compProp } from '../../view-model/structure/component'
import { compTypes, structure } from '../../view-model/structure/structure'
import { components, PopupRoot } from './components'
import { forgottenPopups, nextPopup, openedPopup, requestedPopups } from './opening'
import { popupLayout } from './popupLayout'
import { popupLook } from './popupPage'
import { tellPopupScroll } from './scrolling'
export const layouters = [popupLayout]

const rootClass = effect(addRootClass, () => [])
function addRootClass(this: ViewerSite): void {
  this.updateCompClass('PopupRoot', componentClass(PopupRoot))
}
/**
 * Loads the less common props early, because components in popups may need them. The host would only request them once
 * it has the popup's document.
 */
const propLoad = effect(loadOtherProps, () => [])
function loadOtherProps(): void {
  void import('../../view-model/props/other')
}

const isReady = value($ => Boolean($(popupPageId) && $(dataRequirementsState) && !$(isServerLook)))
const popupToRender = effect(updatePopupToRender, $ => [$(popupPageId), $(isReady)])
/** Shows a popup once everything in it has loaded. */
function updatePopupToRender(this: ViewerSite, popupId: string | undefined, isReady: boolean): void {
  if (popupId && !isReady) return
  this.setPopupIdToRender(popupId ?? null)
  this.$call('runNavigationCallbacks')
}

const popupIdToRender = input('PopupPageAspect/popupIdToRender')
const tellPopupScrolled = callback((site, { target }: { target: Element }) => tellPopupScroll(site, target))
export const addedComponents = record($ => {
  const pageId = $(popupPageId)
  if (!$(popupIdToRender) || !pageId) return {}
  return ownedBy('PopupPageAspect', {
    POPUPS_ROOT: {
      structure: { componentType: 'PopupRoot', parent: 'FESK_SITE', components: [pageId] },
      props: {
        id: 'POPUPS_ROOT',
        label: $(data.document_data, pageId)?.['title'],
        allowSiteOverflow: $(effectiveRenderFlags)['allowSiteOverflow'],
        window: $(pageBehind),
        onScrollHandler: $(tellPopupScrolled),
      },
    },
  })
})

const alignmentFields: readonly string[] = [
  'alignmentType',
  'horizontalAlignment',
  'verticalAlignment',
  'horizontalOffset',
  'verticalOffset',
]
/** The alignment of the popup's box. */
export const popupAlignment = mapValues(compTypes, (_, id, $): PopupAlignment | null => {
  if (!compData(id, $)?.['isPopup']) return null
  const [first] = $(structure, id)?.components ?? []
  return pick(first ? compProp(first, $) : {}, alignmentFields) as PopupAlignment
})
/** The background between the popup and the page. */
export const popupBackground = mapValues(compTypes, (_, id, $) => {
  const page = compData(id, $)
  return page?.['isPopup']
    ? { background: page['pageBackgrounds']?.[$(isMobileView) ? 'mobile' : 'desktop']?.ref ?? {} }
    : null
})

export default part({
  popupLook,
  components,
  layouters,
  addedComponents,
  popupAlignment,
  popupBackground,
  effects: [forgottenPopups, requestedPopups, nextPopup, openedPopup, rootClass, propLoad, popupToRender],
})
