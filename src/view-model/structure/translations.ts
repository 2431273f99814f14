// Texts in other languages: which ones the page needs, and how the missing ones get here. English is built in.
import { joinURL } from '../../helpers/addresses/address'
import { textLanguages } from '../../helpers/visitor/languages'
import { value, type Source } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { siteData } from '../data/data'
import { isOpen } from '../input/experiments'
import { rendererModel, serviceTopology } from '../input/inputModel'
import { fetchMissing } from '../missing'
import { siteLanguageCode, translations, visitorLanguage } from '../site/languages'
import { compData } from './component'
import { compIdsByType } from './structure'

const BUNDLES = 'node_modules/dorvo-langs/src/main/resources/dorvo-viewer/bundles/_generated'
const otherNames: Record<string, string> = { jp: 'ja', kr: 'ko' }

/** Items that speak a language of their own. */
const languageOf: Record<string, (item: DataItem) => string | undefined> = {
  Page: item => item['pageSecurity']?.dialogLanguage,
  ...Object.fromEntries(
    ['LoginSocialBar', 'LoginButton', 'WFacebookLikeProperties', 'GoogleMapProperties', 'ItunesButtonProperties', 'PayPalButtonProperties']
      .map(type => [type, (item: DataItem) => item['language']]),
  ),
  WTwitterFollowProperties: item => item['dataLang'],
  WTwitterTweetProperties: item => item['dataLang'],
}
const languagesOf = (items: Record<string, DataItem>): (string | undefined)[] =>
  Object.values(items).flatMap(item => (Object.hasOwn(languageOf, item.type) ? [languageOf[item.type]!(item)] : []))

const componentLanguages = value($ => [siteData.document_data, siteData.component_properties].flatMap(items => languagesOf($(items) ?? {})))

/** The first mobile menu and the first log-in bar set the tone, unless the site speaks its visitors' languages. */
const memberLanguages = value($ => {
  const types = ['wysiwyg.viewer.components.mobile.TinyMenu', 'wysiwyg.viewer.components.LoginSocialBar']
  return types.flatMap(type => $(compIdsByType, type)?.[0] ?? []).map(id => {
    const item = compData(id, $)
    const bar = item?.type === 'LoginSocialBar' ? item : item?.['loginSocialBarRef']
    return ($(isOpen, 'se_siteMembersMultilingual') ? undefined : (bar?.language as string | undefined)) || $(siteLanguageCode)
  })
})

const notHere = (languages: Source<readonly (string | undefined)[]>): Source<string[]> =>
  value($ => {
    const codes = $(languages).flatMap(language => (language ? [otherNames[language.toLowerCase()] ?? language.toLowerCase()] : []))
    return [...new Set(codes)].filter(code => code !== 'en' && textLanguages.includes(code) && !$(translations, code))
  })

export const missingLanguages = notHere(value($ => [$(visitorLanguage), $(rendererModel).languageCode, ...$(componentLanguages)]))
export const missingMemberLanguages = notHere(memberLanguages)

export const translationRequests = fetchMissing({
  missing: value($ => [...new Set([...$(missingLanguages), ...$(missingMemberLanguages)])]),
  address: (code, $) => joinURL($(serviceTopology).scriptsLocationMap['quv-fesk'] ?? '', `${BUNDLES}/dorvo_viewer_${code}.json`),
  type: 'json',
  arrived: (site, code, bundle) => site.setTranslation(code, bundle),
  failed(site, code, error) {
    site.$call('logOnError', code, error)
    // Its texts are English then.
    site.setTranslation(code, {})
  },
})
