// Filters the markup of formatted texts, which owners write, so that nothing in it can run. The browser itself parses
// the markup, in a `template` where nothing loads. So the filter sees exactly the elements that the page would get.
import { opensWindow, safeAddress, safeFrameAddress } from '../addresses/safeAddress'
import { declarationsOf } from '../look/css'
import { own } from '../records'
import { trustedMarkup } from './trustedMarkup'

export interface HtmlFilterOptions {
  allowIframes?: boolean
  /** For other places than the page: what may stay there, too, and what becomes of all else. */
  others?: { readonly tags: Tags; replace(element: HTMLElement): void }
}

/** The attributes that every tag may have. */
const everywhere = ['style', 'class', 'dir', 'quv-comp']
/** For each allowed tag, its other attributes. */
type Tags = Readonly<Record<string, readonly string[]>>
export function tags(table: Record<string, string>): Tags {
  const rows = Object.entries(table).map(([names, attributes]) => [names.split(' '), attributes.split(' ')] as const)
  return Object.fromEntries(rows.flatMap(([names, attributes]) => names.map(name => [name, attributes])))
}

export const textTags = tags({
  // The contents of a pasted text lead to its headings.
  'h1 h2 h3 h4 h5 h6': 'id',
  'p div span br hr ul dl dt dd pre center address plain-text text-line': '',
  // A contract's clauses keep their numbers when something stands between them.
  ol: 'start',
  li: 'value',
  'b i u s em strong small big sub sup mark strike tt code kbd cite bdi bdo': '',
  'article aside section header footer nav figure figcaption caption summary': '',
  a: 'href target rel title id name data-anchor dataquery data-content data-no-physical-url data-type',
  'del ins': 'datetime',
  'col colgroup': 'align valign span width',
  'tbody thead tfoot tr td th': 'align valign width rowspan colspan',
  'audio video': 'src autoplay controls crossorigin loop muted preload playsinline poster height width',
  abbr: 'title',
  area: 'href shape coords alt',
  blockquote: 'cite',
  details: 'open',
  font: 'color size face',
  img: 'src alt title width height loading',
  table: 'width border align valign',
})
const frameTags = tags({ iframe: 'src name width height frameborder marginheight marginwidth scrolling longdesc' })
/** The beginnings of allowed CSS properties: "font" also allows "font-size" and so on. */
const styleFamilies = /^(?:background|border|box|break|color|display|font|list|margin|padding|text|word)(?:-|$)/i
const sizes = /^(?:(?:min-|max-)?(?:width|height)|line-height|letter-spacing)$/i
const places = /^(?:clear|direction|writing-mode|position|z-index|top|left)$/i
const mayStay = (property: string): boolean => [styleFamilies, sizes, places].some(allowed => allowed.test(property))

const linkSchemes = ['http:', 'https:', 'mailto:', 'tel:', 'ftp:']

/**
 * The allowed part of an attribute's value. `undefined` removes the attribute: an empty address would lead to this
 * page.
 */
function safeValue(tag: string, name: string, value: string): string | undefined {
  if (name === 'href') return safeAddress(value, linkSchemes)
  if (name === 'src') return /^data:image\//i.test(value) && tag === 'img' ? value : safeFrameAddress(value)
  if (name !== 'style') return value
  const kept = declarationsOf(value).filter(([property]) => mayStay(property))
  return kept.map(([property, text]) => `${property}:${text}`).join(';')
}

// Filtering

export type FilterStep = (content: DocumentFragment) => void
/** A change of each element by itself. `tagChange.ts` makes them. */
export interface TagChange {
  apply(element: HTMLElement): void
  /** The changed markup, to the letter. `undefined` if the browser must parse it as a whole. */
  byTags(markup: string): string | undefined
}

/**
 * The markup with only allowed tags and attributes. `steps`, and then `change`, can change the result before it becomes
 * text again.
 */
export function filterHtml(
  markup: string,
  options: HtmlFilterOptions = {},
  steps: readonly FilterStep[] = [],
  change?: TagChange,
): string {
  const { allowIframes, others } = options
  if (!steps.length && !allowIframes && !others) {
    const known = change ? change.byTags(markup) : isCleanAlready(markup) && markup
    if (typeof known === 'string') return known
  }
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(markup)
  clean(template.content, { ...textTags, ...(allowIframes && frameTags), ...others?.tags }, others?.replace)
  for (const step of steps) step(template.content)
  if (change) template.content.querySelectorAll<HTMLElement>('*').forEach(change.apply)
  return template.innerHTML
}

/**
 * Tags that were filtered before, and whether they came through unchanged. The texts of a page repeat a few tags
 * thousands of times, and parsing all of them took a quarter of the first render of a page full of texts.
 */
const knownTags = new Map<string, boolean>()
function isCleanAlready(markup: string): boolean {
  const tags = markup.match(/<[^<>]*>/g) ?? []
  return tags.every(isCleanTag) && !markup.replace(/<[^<>]*>/g, '').includes('<')
}

export function isCleanTag(tag: string): boolean {
  let isClean = knownTags.get(tag)
  if (isClean === undefined) {
    const [, closed] = /^<\/([a-z][a-z0-9-]*)>$/.exec(tag) ?? []
    isClean = closed ? own(textTags, closed) !== undefined : filterHtml(tag, {}, [() => {}]).startsWith(tag)
    knownTags.set(tag, isClean)
  }
  return isClean
}

/** Removes elements that aren't allowed, with their content. */
function clean(
  content: DocumentFragment,
  allowed: Tags,
  replace = (element: HTMLElement): void => element.remove(),
): void {
  const nodes = document.createNodeIterator(content, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_COMMENT)
  // Not every document that the server may use goes on where a node was taken out.
  const found: HTMLElement[] = []
  for (let node = nodes.nextNode(); node; node = nodes.nextNode()) found.push(node as HTMLElement)
  for (const element of found) {
    const attributes = element instanceof HTMLElement ? own(allowed, element.localName) : undefined
    if (attributes) cleanAttributes(element, attributes)
    else replace(element)
  }
}

function cleanAttributes(element: HTMLElement, allowed: readonly string[]): void {
  const tag = element.localName
  // The content of a frame is only for browsers without frames.
  if (tag === 'iframe') element.replaceChildren()
  for (const attribute of [...element.attributes]) {
    const { name, value } = attribute
    const safe = allowed.includes(name) || everywhere.includes(name) ? safeValue(tag, name, value) : undefined
    if (safe === undefined) element.removeAttribute(name)
    else attribute.value = safe
  }
  // `noopener` keeps the page behind a link from controlling this one.
  if (tag === 'a' && opensWindow(element.getAttribute('target'))) {
    element.setAttribute('rel', withoutOpener(element.getAttribute('rel')))
  }
}
const withoutOpener = (rel: string | null): string =>
  [...(rel ?? '').split(/\s+/).filter(word => word && !/^(?:no)?opener$/i.test(word)), 'noopener'].join(' ')
