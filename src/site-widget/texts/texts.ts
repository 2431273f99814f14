// The chat's texts in the visitor's language. Each language is a file of its own.
import english from './messages_en.json'

export type TextKey = Exclude<keyof typeof english, `${string}_plural`>
type Values = Readonly<Record<string, string | number>>
/** With a `count`, a text may have a form of its own for several. */
export type Translate = (key: TextKey, values?: Values) => string

type Table = Readonly<Record<string, string>>
const files = import.meta.glob<Table>(['./messages_*.json', '!./messages_en.json'], { import: 'default' })

/** If the language has no file, or if it doesn't arrive, the texts are English. */
export async function loadTexts(language: string): Promise<Translate> {
  const load = files[`./messages_${language}.json`]
  return translator(await load?.().catch(() => undefined), language)
}

export function translator(table: Table = english, language = 'en'): Translate {
  return (key, values = {}) => {
    const { count } = values
    const isOne = count === undefined || new Intl.PluralRules(language).select(Number(count)) === 'one'
    const keys = isOne ? [key] : [`${key}_plural`, key]
    const text = keys.map(name => table[name] || (english as Table)[name]).find(Boolean) ?? key
    return text.replace(/\{\{(\w+)\}\}/g, (gap, name) => String(values[name] ?? gap))
  }
}
