// What the site is shown on: its mobile or its desktop layout, and which form of the page documents belongs to it.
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

/** A site that nobody designed for phones is shown as on a desktop. */
export const isMobileView = value($ => {
  const hasMobileLayout = $(isFromEditor) || $(masterPageDocument)?.structure.mobileComponents !== undefined
  return $(isForced) || ($(isShownMobile) && hasMobileLayout)
})
/** The documents are asked for before anybody can tell whether there is a mobile layout. */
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
export const tellFormFactor = effect('setFormFactor', $ => $(feskInstance) && [$(feskInstance), $(formFactor)])
