// Whether the site is shown in its mobile or its desktop layout, and which form of the page documents that needs.
import { masterPageDocument } from './documents'
import { value } from './kernel'
import { effect, feskInstance, input, isFromEditor, rendererModel } from './state'

const siteMetaData = value($ => $(rendererModel).siteMetaData)
export const isResponsive = value($ => Boolean($(siteMetaData).isResponsive))

const deviceKind = input('deviceKind')
export const isMobileDevice = value($ => $(deviceKind).isMobileDevice())
const isShownMobile = value($ => Boolean($(siteMetaData).adaptiveMobileOn) && $(isMobileDevice))

const forceMobileView = input('forceMobileView')
const isForced = value($ => $(forceMobileView) && !$(isResponsive))

/** Whether the mobile layout is shown. Sites without one show their desktop layout on phones too. */
export const isMobileView = value($ => {
  const hasMobileLayout = $(isFromEditor) || $(masterPageDocument)?.structure.mobileComponents !== undefined
  return $(isForced) || ($(isShownMobile) && hasMobileLayout)
})
/** The form of the page documents. They are requested before we know whether the site has a mobile layout. */
export const pageDataViewMode = value($ => ($(isForced) || $(isShownMobile) ? 'mobile' : 'desktop'))

const formFactors: Record<string, string> = { other: 'desktop', smartphone: 'mobile' }
const requestFormFactor = value($ => {
  const type = $(input('requestModel/deviceType')).toLowerCase()
  return formFactors[type] ?? type
})
const deviceFormFactor = value($ => {
  if ($(isMobileDevice)) return 'mobile'
  return $(deviceKind).isTabletDevice() ? 'tablet' : 'desktop'
})

export const formFactor = value($ => {
  const override = $(input('formFactorOverride'))
  if (override) return override
  if ($(forceMobileView)) return 'mobile'
  if ($(isResponsive)) return $(requestFormFactor)
  return $(isMobileView) ? 'mobile' : $(deviceFormFactor)
})
const tellFormFactor = effect('setFormFactor', $ => $(feskInstance) && [$(feskInstance), $(formFactor)])

export const effects = [tellFormFactor]
