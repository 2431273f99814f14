// Finds out in which languages the page needs the viewer's own texts, and fetches the missing ones. English is built
// in.
import { fetchedLanguages, textsAddress } from '../../helpers/visitor/viewerTexts'
import { type Effect, keysWhere, mergeDeep, type Source, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { siteData } from '../data/data'
import { isOpen } from '../input/experiments'
import { rendererModel, serviceTopology } from '../input/inputModel'
import { fetchMissing } from '../missing'
import { siteLanguageCode, translations, visitorLanguage } from '../site/languages'
import { isInSSR } from '../site/site'
import { classPropKeysByName } from './classes'
import { compData } from './component'
import { compIdsByType } from './structure'

/** Types of items that have their own language, with the field that contains it. */
const languageOf: Record<string, (item: DataItem) => string | undefined> = {
  Page: item => item['pageSecurity']?.dialogLanguage,
  ...Object.fromEntries(
    [
      'LoginSocialBar',
      'LoginButton',
      'WFacebookLikeProperties',
      'GoogleMapProperties',
      'ItunesButtonProperties',
      'PayPalButtonProperties',
    ].map(type => [type, (item: DataItem) => item['language']]),
  ),
  WTwitterFollowProperties: item => item['dataLang'],
  WTwitterTweetProperties: item => item['dataLang'],
}
/** The languages of these items. Other items may change without this being computed again. */
const speakers = (['document_data', 'component_properties'] as const).map(name => {
  const items = siteData[name]
  const ids = keysWhere(items, item => Object.hasOwn(languageOf, item.type))
  return value($ => $(ids).map(id => languageOf[$(items, id)!.type]?.($(items, id)!)))
})
const componentLanguages = value($ => speakers.flatMap(languages => $(languages)))

/**
 * The languages of the first mobile menu and the first login bar, or the site's language where members see the page in
 * it.
 */
const memberLanguages = value($ => {
  const types = ['wysiwyg.viewer.components.mobile.TinyMenu', 'wysiwyg.viewer.components.LoginSocialBar']
  return types
    .flatMap(type => $(compIdsByType, type)?.[0] ?? [])
    .map(id => {
      const item = compData(id, $)
      const bar = item?.type === 'LoginSocialBar' ? item : item?.['loginSocialBarRef']
      return (
        ($(isOpen, 'se_siteMembersMultilingual') ? undefined : (bar?.language as string | undefined)) ||
        $(siteLanguageCode)
      )
    })
})

export const notHere = (languages: Source<readonly (string | undefined)[]>): Source<string[]> =>
  value($ => fetchedLanguages($(languages)).filter(code => !$(translations, code)))

const missingLanguages = notHere(
  value($ => [$(visitorLanguage), $(rendererModel).languageCode, ...$(componentLanguages)]),
)
export const missingMemberLanguages = notHere(memberLanguages)

/** The props by which components of external packages get texts. Our own components ask for other ones. */
const textsOfPackages = ['Translations.getTranslationAllKeys', 'ContactFormDorvoTypes.contactFormTranslations']
/**
 * Props with texts that visitors see. Labels for screen readers are left out: those may change after the page is
 * shown.
 */
const textProps = new Set([
  ...textsOfPackages,
  'ContactFormDorvoTypes.orderedFields',
  'LoginButton.actionTitle',
  'TPA.loadingTranslation',
  'NativeComponentDorvoTypes.deadComponentTranslations',
  'RemoteRefDeadComp.deadCompText',
  'DataApps.site',
])
const shownTextProps = value($ =>
  Object.keys($(compIdsByType)).flatMap(type =>
    Object.values($(classPropKeysByName, type) ?? {}).filter(key => textProps.has(key)),
  ),
)
/** Stands for the file with all English texts. Only those of our own components are built in. */
const ALL_ENGLISH = 'all-en'
const languageIn = (code: string): string => (code === ALL_ENGLISH ? 'en' : code)
const missingEnglish = value($ =>
  $(shownTextProps).some(key => textsOfPackages.includes(key)) && !$(translations, ALL_ENGLISH) ? [ALL_ENGLISH] : [],
)
/**
 * The languages that the page waits for. Texts that first appeared in English and then changed would make the page
 * jump. The server draws a page once, so it always waits: an error page has no such props, and yet texts in a language.
 */
export const awaitedLanguages = value($ =>
  $(isInSSR) || $(shownTextProps).length ? [...$(missingLanguages), ...$(missingEnglish)] : [],
)

export const textRequests = (missing: Source<readonly string[]>): Effect<unknown> =>
  fetchMissing({
    missing,
    address: (code, $) => textsAddress($(serviceTopology), languageIn(code)),
    type: 'json',
    arrived(site, code, bundle) {
      if (code === ALL_ENGLISH) site.setTranslation('en', mergeDeep(bundle, site.$read(translations, 'en')!))
      site.setTranslation(code, bundle)
    },
    failed(site, code, error) {
      site.$call('logOnError', languageIn(code), error)
      // An empty language shows English texts.
      site.setTranslation(code, {})
    },
  })

export const effects = [
  textRequests(value($ => [...new Set([...$(missingLanguages), ...$(missingMemberLanguages), ...$(missingEnglish)])])),
]
