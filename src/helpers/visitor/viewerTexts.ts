// The files with the viewer's own texts: which languages have one, and their addresses. English is built in.
import type { ServiceTopology } from '../../page/records'
import { joinURL } from '../addresses/address'
import { own } from '../records'
import { textLanguages } from './languages'

const FILES = 'node_modules/dorvo-langs/src/main/resources/dorvo-viewer/bundles/_generated'
export const otherNames: Record<string, string> = { jp: 'ja', kr: 'ko' }
/** The name under which the texts of a language are stored. */
export const textLanguageOf = (language: string): string =>
  own(otherNames, language.toLowerCase()) ?? language.toLowerCase()

/** The languages in a list whose texts must be fetched. */
export function fetchedLanguages(languages: readonly (string | undefined)[]): string[] {
  const codes = languages.flatMap(language => (language ? [textLanguageOf(language)] : []))
  return [...new Set(codes)].filter(code => code !== 'en' && textLanguages.includes(code))
}

export const textsAddress = (
  { scriptsLocationMap }: Pick<ServiceTopology, 'scriptsLocationMap'>,
  language: string,
): string => joinURL(scriptsLocationMap['quv-fesk'] ?? '', `${FILES}/dorvo_viewer_${language}.json`)
