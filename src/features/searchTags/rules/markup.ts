// Turns tag records into elements and markup for the document's head.
import { escapeText } from '../../../helpers/markup/escape'
import { parseJson } from '../../../helpers/records'
import { type SeoTag, type Tags, tagsOf } from './tags'

/**
 * The step between a tag record and its markup. Values are held unescaped, and markupOf escapes
 * them as it writes.
 */
interface HeadElement {
  name: SeoTag['type']
  attributes: readonly (readonly [name: string, value: string])[]
  /** The text, unescaped. */
  text?: string
}

const nameStart =
  ':A-Z_a-z\\u00c0-\\u00d6\\u00d8-\\u00f6\\u00f8-\\u02ff\\u0370-\\u037d\\u037f-\\u1fff' +
  '\\u200c\\u200d\\u2070-\\u218f\\u2c00-\\u2fef\\u3001-\\ud7ff\\uf900-\\ufdcf\\ufdf0-\\ufffd'
/**
 * Names are written into the markup without escaping, so this test has to keep out spaces, quotes
 * and angle brackets. "data-a" passes, "a b" and "2x" do not.
 */
const attributeName = new RegExp(`^[${nameStart}][-.0-9\\u00b7\\u0300-\\u036f\\u203f\\u2040${nameStart}]*$`)
/** Whether an attribute is written. Event handlers are not: they would run a script. */
const isWritten = (entry: [string, unknown]): entry is [string, string] =>
  attributeName.test(entry[0]) && !/^on/i.test(entry[0]) && typeof entry[1] === 'string'

const FACTS = 'application/ld+json'
/** Escapes for JSON in a script, so that no text in it can end the script. */
const inScript: Record<string, string> = { '<': '\\u003C', '>': '\\u003E', '\u2028': '\\u2028', '\u2029': '\\u2029' }

function elementOf({ type, props = {}, children }: SeoTag): HeadElement | undefined {
  // A title has a text even without children, so it is written with a closing tag.
  if (type === 'title') return { name: type, attributes: [], text: typeof children === 'string' ? children : '' }
  if (type === 'meta' || type === 'link') return { name: type, attributes: Object.entries(props).filter(isWritten) }
  const facts = type === 'script' && props['type'] === FACTS && parseJson(children)
  if (!facts) return undefined
  return {
    name: type,
    attributes: [['type', FACTS]],
    text: JSON.stringify(facts).replace(/[<>\u2028\u2029]/g, sign => inScript[sign]!),
  }
}

interface Options {
  allowDisabled?: boolean
}
/**
 * The flag may be a text filled in from a template, so "false" has to count as not disabled
 * although it is truthy.
 */
const isDisabled = ({ disabled }: SeoTag): boolean => Boolean(disabled) && disabled !== 'false'

const elementsOf = (payload: Tags, { allowDisabled = false }: Options = {}): HeadElement[] =>
  tagsOf(payload).flatMap(tag => (isDisabled(tag) && !allowDisabled ? [] : (elementOf(tag) ?? [])))

function markupOf({ name, attributes, text }: HeadElement): string {
  const start = [name, ...attributes.map(([attribute, value]) => `${attribute}="${escapeText(value)}"`)].join(' ')
  // A title is escaped here, but a script's text is not: elementOf has already prepared it, and
  // entities would spoil the JSON.
  return text === undefined ? `<${start}/>` : `<${start}>${name === 'title' ? escapeText(text) : text}</${name}>`
}

export const renderToStaticMarkup = (payload: Tags, options?: Options): string[] =>
  elementsOf(payload, options).map(markupOf)
export const getStaticMarkup = (payload: Tags): string => renderToStaticMarkup(payload).join('\n')

/** The address of a blog post's AMP version. */
export const ampAddress = (address: string): string => `${address}${address.includes('?') ? '&' : '?'}_amp_`
/**
 * An empty address stays empty instead of becoming a lone "?_amp_".
 */
export const ampLinkMarkup = (address: string): string =>
  markupOf({
    name: 'link',
    attributes: [
      ['rel', 'amphtml'],
      ['href', address && ampAddress(address)],
    ],
  })
