// Changes the language of the site, either on the shown page or by opening another address.
import { errorPages } from '../../helpers/settings'
import { isShown } from '../../helpers/visitor/siteLanguages'
import { textLanguageOf } from '../../helpers/visitor/viewerTexts'
import { value } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import { data } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { codeFor } from '../../view-model/lately'
import {
  hasLanguageAddresses,
  isMultilingual,
  languageOfAddress,
  siteLanguageCode,
  siteLanguages,
  translateAriaLabel,
  translations,
} from '../../view-model/site/languages'
import { isPreview, pageOnly, primaryPage, primaryPageId } from '../../view-model/site/site'

export { texts } from './texts'

/** The parameter that names the language in an address. */
export const PARAMETER = 'lang'

const errorPageIds: readonly string[] = Object.values(errorPages)
/** The error page that the visitor sees. Its document is in English. */
const shownError = value($ => {
  const pageId = $(primaryPageId) ?? ''
  const isThere = errorPageIds.includes(pageId) && $(data.document_data, pageId)
  return isThere && $(translations, textLanguageOf($(siteLanguageCode) ?? ''))
    ? { pageId, translate: $(translateAriaLabel) }
    : undefined
})

/** Gives the page the address that it has in this language. */
function showIn(site: ViewerSite, code: string, replaceHistory = false): void {
  // An open popup closes, because the address is always that of the page.
  const before = pageOnly(site.$read(primaryPage))
  const page = {
    ...before,
    queryParams: { ...before.queryParams, [PARAMETER]: code },
    // The page is the same, so the scroll position and the focus stay.
    shouldDisableScrollToTop: true,
    ...(replaceHistory && { replaceHistory }),
  }
  site.$call('navigateTo', page)
  if (page.routerDefinition) askAgain(site, page)
}

/** A router has titles, tags and data of its own for each language. Until it answers, the page stays as it is. */
function askAgain(site: ViewerSite, page: NavigationInfo): void {
  const route = site.$call('parseUrl', site.$call('getUrl', page))
  site.$call('navigateTo', { ...route, shouldDisableScrollToTop: true, replaceHistory: true })
}

export const languages = feature({
  functions: {
    /**
     * Unknown language codes are ignored, because they can also come from applications and site code. `link` is the
     * address of another page to open in that language. A redirect takes the place of this page in the history.
     */
    navigateToLanguage(code: string, link?: string, isRedirect = false): void {
      const language = this.$read(siteLanguages).find(({ languageCode }) => languageCode === code)
      if (!language || !isShown(language, this.$read(isPreview))) return
      if (!this.$read(hasLanguageAddresses)) {
        const isOther = this.$read(isMultilingual) && this.$read(siteLanguageCode) !== code
        // The language follows the address.
        return isRedirect && isOther ? showIn(this, code, true) : this.updateCurrentLanguage(code)
      }
      void codeFor(this, () => import('./addresses')).then(({ openInLanguage }) =>
        openInLanguage(this, language, link, isRedirect),
      )
    },
    /** The server waits for this before it draws the page. */
    async translateErrorPage(): Promise<void> {
      const error = this.$read(shownError)
      if (!error) return
      const { errorPageTexts } = await codeFor(this, () => import('../../host-model/viewer/errorPages'), false)
      const texts = errorPageTexts(error.pageId, error.translate)
      this.$runInBatch(() => {
        for (const [id, fields] of Object.entries(texts))
          for (const [name, text] of Object.entries(fields)) this.updateDataItemField(id, name, text)
      })
    },
  },
  init(instance) {
    const translate = (): void => void instance.$call('translateErrorPage')
    instance.$watch(shownError, translate)
    translate()
    const tellBrowser = (): void => {
      const root = instance.$read(windowObject)?.document?.documentElement
      const code = instance.$read(siteLanguageCode)
      // The browser works out all styles anew, even if the server has written the same.
      if (root && code && root.lang !== code && instance.$read(isMultilingual)) root.lang = code
    }
    instance.$watch(siteLanguageCode, tellBrowser)
    tellBrowser()
    const isInStep = () => instance.$read(siteLanguageCode) === instance.$read(languageOfAddress)
    const sharesAddress = () => instance.$read(isMultilingual) && !instance.$read(hasLanguageAddresses)
    instance.$watch(siteLanguageCode, () => {
      if (!sharesAddress() || isInStep()) return
      showIn(instance, instance.$read(siteLanguageCode)!)
    })
    // Back and Forward can lead to another language.
    instance.$watch(languageOfAddress, () => {
      if (sharesAddress() && !isInStep()) instance.updateCurrentLanguage(instance.$read(languageOfAddress)!)
    })
  },
})
