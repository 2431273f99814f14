// From one language of the site to another: at an address of its own, or on the page that is shown.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import {
  hasLanguageAddresses, isMultilingual, languageOfAddress, siteLanguageCode, siteLanguages,
} from '../../view-model/site/languages'
import { primaryPage } from '../../view-model/site/site'

export { texts } from './texts'

/** The parameter that names the language in an address. */
export const PARAMETER = 'lang'

export const languages = feature({
  functions: {
    /**
     * Codes also come from menus of applications and site code: a language that the site doesn't speak changes
     * nothing. A link may lead to another page in that language.
     */
    navigateToLanguage(code: string, link?: string): void {
      const language = this.$read(siteLanguages).find(({ languageCode }) => languageCode === code)
      if (!language) return
      if (!this.$read(hasLanguageAddresses)) return this.updateCurrentLanguage(code)
      void import('./addresses').then(({ openInLanguage }) => openInLanguage(this, language, link))
    },
  },
  init(instance) {
    const tellBrowser = (): void => {
      const root = instance.$read(windowObject)?.document?.documentElement
      const code = instance.$read(siteLanguageCode)
      if (root && code && instance.$read(isMultilingual)) root.lang = code
    }
    instance.$watch(siteLanguageCode, tellBrowser)
    tellBrowser()
    const isInStep = () => instance.$read(siteLanguageCode) === instance.$read(languageOfAddress)
    const sharesAddress = () => instance.$read(isMultilingual) && !instance.$read(hasLanguageAddresses)
    instance.$watch(siteLanguageCode, () => {
      if (!sharesAddress() || isInStep()) return
      // The address is that of the page, also while a popup is open: the popup closes.
      const { anchorData, skipHistory, restoreScrollTo, ...page } = instance.$read(primaryPage) ?? {}
      instance.$call('navigateTo', {
        ...page,
        queryParams: { ...page.queryParams, [PARAMETER]: instance.$read(siteLanguageCode) },
        // It is the same page: the visitor reads on where he was, and the menu keeps the focus.
        shouldDisableScrollToTop: true,
      })
    })
    // Back and forward may lead to another language.
    instance.$watch(languageOfAddress, () => {
      if (sharesAddress() && !isInStep()) instance.updateCurrentLanguage(instance.$read(languageOfAddress)!)
    })
  },
})
