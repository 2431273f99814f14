// Some of the viewer's own texts, under the names that a component uses.
import { mapValues } from 'es-toolkit'
import type { Read } from '../../model-runtime'
import { textsOf } from './languages'

/** The texts of a namespace by new names: `{ title: ['key_of_the_title', 'The English title'] }`. */
export function namedTexts(
  $: Read,
  namespace: string,
  language: string | undefined,
  texts: Readonly<Record<string, readonly [key: string, english: string]>>,
): Record<string, string> {
  const [here = {}, english = {}] = [language, 'en'].map(code => $(textsOf)<Record<string, string>>(namespace, code))
  return mapValues(texts, ([key, text]) => here[key] || english[key] || text)
}
