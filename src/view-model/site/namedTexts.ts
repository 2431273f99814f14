// Some of the viewer's own texts, under the names that a component uses.
import type { Read } from '../../model-runtime'
import { textsOf } from './languages'

/** The texts of a namespace by new names: `{ title: 'key_of_the_title' }`. Missing ones are taken from the English texts. */
export function namedTexts(
  $: Read,
  namespace: string,
  language: string | undefined,
  keys: Readonly<Record<string, string>>,
): Record<string, string | null> {
  const [here = {}, english = {}] = [language, 'en'].map(code => $(textsOf)<Record<string, string>>(namespace, code))
  return Object.fromEntries(Object.entries(keys).map(([name, key]) => [name, here[key] || english[key] || null]))
}
