// Requests the viewer's own texts in the visitor's language, together with the page documents and long before the
// viewer needs them.
import { parseUrl } from '../helpers/addresses/address'
import { wantedLanguage } from '../helpers/visitor/languages'
import { fetchedLanguages, textsAddress } from '../helpers/visitor/viewerTexts'
import { value } from './kernel'
import { effect, input, rendererModel, serviceTopology } from './state'

const languages = value($ => {
  const [cookies, currentUrl] = [$(input('requestModel/cookie')), parseUrl($(input('navigationModel/rawUrl')))]
  return fetchedLanguages([
    wantedLanguage({ cookies, currentUrl, navigator: $(input('browser')) }),
    $(rendererModel).languageCode,
  ])
})
const requestTexts = effect('askEarly', $ => [$(languages).map(language => textsAddress($(serviceTopology), language))])

export const effects = [requestTexts]
