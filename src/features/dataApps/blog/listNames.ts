// Says in words which posts an address lists, for example "Tag/rye/Date/2019-05/Page/1".
import { chunk, mapValues } from 'es-toolkit'
import { decoded } from '../../../helpers/addresses/address'
import { day, fullDay, fullMonth } from '../drawn/elements'
import { plainText } from '../markup'

/** A year, a month or a day. */
const timeText = (date: string, language: string): string =>
  (date.length > 4 && day(date, language, date.length > 7 ? fullDay : fullMonth)) || date

/**
 * The words come in a fixed order of tag, category, author and date, whatever order the address
 * has.
 */
export function listNamedBy(address = '', language: string): { words: readonly string[]; page: string | undefined } {
  // The other steps are read in pairs, so a lone "Featured" would shift all pairs after it.
  // "Featured/Tag/rye/Page/2" gives the words ["rye"] and the page "2".
  const steps = address.split('/').filter(step => step !== 'Featured')
  const named = Object.fromEntries(chunk(steps, 2).map(([kind = '', given = '']) => [kind.toLowerCase(), given]))
  const { page, date, tag, category, author } = mapValues(named, decoded)
  const words = [tag, category && plainText(category), author, date && timeText(date, language)]
  // An empty list in flatMap drops kinds that are absent or empty.
  return { words: words.flatMap(word => word || []), page }
}
