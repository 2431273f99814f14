// The addresses of social services' scripts, in the visitor's language.
import { address, joinURL } from '../../helpers/addresses/address'
import { facebookAppId, type OutsideScript, outsideScripts } from '../../helpers/outsideServices'
import { own } from '../../helpers/records'
import { visitorLanguage } from '../../helpers/visitor/visitorLanguage'
import type { ParsedUrl, StructureNode } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { Callback } from '.'

export interface ScriptEntry {
  structure: Partial<StructureNode>
  props: { scriptData: { script: ScriptDescription } }
}
interface ScriptDescription {
  NAME: string
  SRC: string
  actionBefore?(): void
}
/** Details from the caller, from which the visitor's language is taken. */
export interface Caller {
  cookie?: string
  currentUrl?: ParsedUrl
  userLanguage?: string
}

/**
 * A language that has no entry here ends up as `en_US` in the FACEBOOK address. So "de" leads to
 * the path `de_DE/sdk.js`, and "fi" to `en_US/sdk.js`.
 */
const locales: Readonly<Record<string, string>> = {
  es: 'es_ES',
  pt: 'pt_BR',
  ru: 'ru_RU',
  fr: 'fr_FR',
  de: 'de_DE',
  ja: 'ja_JP',
  ko: 'ko_KR',
  it: 'it_IT',
  pl: 'pl_PL',
  tr: 'tr_TR',
  nl: 'nl_NL',
  sv: 'sv_SE',
  da: 'da_DK',
  no: 'nn_NO',
}

/**
 * Builds a description for one visitor. `window` is undefined where there is none, so an entry
 * must not rely on it.
 */
type Describe = (
  placeOf: (script: OutsideScript) => string,
  language: string,
  window: Window | undefined,
) => ScriptDescription
/**
 * The keys are the names that `askFor` accepts, and they become the keys in `scriptsMap`. `NAME`
 * is a different identifier: the script components use it to look up `loadedScripts`.
 */
export const scripts: Readonly<Record<string, Describe>> = {
  FACEBOOK: (placeOf, language) => ({
    NAME: 'FacebookSDK',
    // This script reads its settings from the fragment of its address.
    SRC:
      `${address(placeOf('facebookSdk'), [own(locales, language) ?? 'en_US', 'sdk.js'])}` +
      `#xfbml=1&appId=${facebookAppId}&version=v2.4`,
  }),
  GOOGLE: (placeOf, lang, window) => ({
    NAME: 'GoogleApi',
    SRC: joinURL(placeOf('googleApi'), 'js/plusone.js'),
    // The script reads its language from this global, so it has to be set before the script runs.
    // The component calls this just before it adds the script. Without a window, the assignment
    // goes to an object that is thrown away.
    actionBefore: () => void Object.assign(window ?? {}, { ___gcfg: { lang } }),
  }),
  LINE: placeOf => ({
    NAME: 'LineApi',
    SRC: joinURL(placeOf('lineApi'), 'r/web/social-plugin/js/thirdparty/loader.min.js'),
  }),
}

/**
 * Gives each request a key of its own, so that two requests for the same script keep both
 * callbacks: the first is saved as `callback1`, the next as `callback2`.
 */
let count = 0

/** Requests a script by its name. Unknown names are ignored. */
export function askFor(site: ViewerSite, name: string, callback: Callback = () => {}, context?: Caller): void {
  const describe = own(scripts, name)
  if (!describe) return
  const { requestModel, currentUrl, serviceTopology } = site.$model
  const window = site.$read(windowObject)
  // What the caller passes goes before what the model knows. `userLanguage` has no such fallback
  // and comes from the caller alone.
  const language = visitorLanguage({
    cookies: context?.cookie ?? requestModel?.cookie,
    currentUrl: context?.currentUrl ?? currentUrl,
    navigator: window?.navigator,
    userLanguage: context?.userLanguage,
  })
  // The site's own addresses replace the defaults of the same name. A script that the topology
  // doesn't mention keeps its default.
  const places = { ...outsideScripts, ...serviceTopology.outsideScripts }
  const script = describe(which => places[which], language, window)
  const structure = { id: name, componentType: 'wysiwyg.viewer.components.ScriptClassForFesk' }
  // Both changes belong together: the component should be drawn with its callback already in the
  // list. A repeated request replaces the script's entry under the same name and adds one more
  // callback.
  site.$runInBatch(() => {
    site.setScriptData(name, { structure, props: { scriptData: { script } } })
    site.saveCallback(`callback${++count}`, { scriptName: name, callbackData: { callback, context } })
  })
}
