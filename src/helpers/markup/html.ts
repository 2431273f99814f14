// Owners' texts: markup that is shown as it is, without anything that could run. The browser itself reads it, in a place
// where nothing loads: so the page can find nothing in a text that the filter has not seen.
import { opensWindow, safeAddress, safeFrameAddress } from '../addresses/safeAddress'
import { declarationsOf } from '../look/css'
import { own } from '../records'
import { trustedMarkup } from './trustedMarkup'

export interface HtmlFilterOptions {
  allowIframes?: boolean
  allowHeadTags?: boolean
  allowOneSelfClosingMetaTag?: boolean
}

// What may stay

const everywhere = ['style', 'class', 'dir', 'quv-comp']
/** By tag, the attributes that it may have besides those. */
type Tags = Readonly<Record<string, readonly string[]>>
function tags(table: Record<string, string>): Tags {
  const rows = Object.entries(table).map(([names, attributes]) => [names.split(' '), attributes.split(' ')] as const)
  return Object.fromEntries(rows.flatMap(([names, attributes]) => names.map(name => [name, attributes])))
}

const textTags = tags({
  'p h1 h2 h3 h4 h5 h6 div span br hr ul ol li dl dt dd pre center address plain-text text-line': '',
  'b i u s em strong small big sub sup mark strike tt code kbd cite bdi bdo': '',
  'article aside section header footer nav figure figcaption caption summary': '',
  a: 'href target rel title id data-anchor dataquery data-content data-no-physical-url data-type',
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
const headTags = tags({
  meta: 'content property scheme name charset id http-equiv accesskey lang title',
  link: 'rel href',
})
/** "font" stands for "font-size" and all others of its family. */
const styleFamilies = /^(?:background|border|box|break|color|display|font|list|margin|padding|text|word)(?:-|$)/i
const styles =
  /^(?:(?:min-|max-)?(?:width|height)|line-height|letter-spacing|clear|direction|writing-mode|position|z-index|top|left)$/i
const mayStay = (property: string): boolean => styleFamilies.test(property) || styles.test(property)

const linkSchemes = ['http:', 'https:', 'mailto:', 'tel:', 'ftp:']

/** Nothing for an address that may not stay: an empty one would lead to this page again. */
function safeValue(tag: string, name: string, value: string): string | undefined {
  if (name === 'href') return safeAddress(value, linkSchemes)
  if (name === 'src') return /^data:image\//i.test(value) && tag === 'img' ? value : safeFrameAddress(value)
  if (name !== 'style') return value
  const kept = declarationsOf(value).filter(([property]) => mayStay(property))
  return kept.map(([property, text]) => `${property}:${text}`).join(';')
}

// Filtering

export type FilterStep = (content: DocumentFragment) => void

/** The markup with what is allowed in it, and nothing else. `steps` change what is left before it becomes text again. */
export function filterHtml(markup: string, options: HtmlFilterOptions = {}, steps: readonly FilterStep[] = []): string {
  const { allowIframes, allowHeadTags, allowOneSelfClosingMetaTag } = options
  if (!steps.length && !allowIframes && !allowHeadTags && isCleanAlready(markup)) return markup
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(markup)
  clean(
    template.content,
    { ...textTags, ...(allowIframes && frameTags), ...(allowHeadTags && headTags) },
    Boolean(allowHeadTags),
  )
  for (const step of steps) step(template.content)
  return allowOneSelfClosingMetaTag ? firstMetaOnly(template.innerHTML) : template.innerHTML
}

/**
 * A page's texts repeat a few tags thousands of times. Those that came through the filter unchanged once need no second
 * look: reading markup was a quarter of the first render of a page full of texts.
 */
const knownTags = new Map<string, boolean>()
function isCleanAlready(markup: string): boolean {
  const tags = markup.match(/<[^<>]*>/g) ?? []
  return tags.every(isCleanTag) && !markup.replace(/<[^<>]*>/g, '').includes('<')
}

function isCleanTag(tag: string): boolean {
  let isClean = knownTags.get(tag)
  if (isClean === undefined) {
    const [, closed] = /^<\/([a-z][a-z0-9-]*)>$/.exec(tag) ?? []
    isClean = closed ? own(textTags, closed) !== undefined : filterHtml(tag, {}, [() => {}]).startsWith(tag)
    knownTags.set(tag, isClean)
  }
  return isClean
}

/** Foreign elements go with all that stands in them. Among head tags their content stays, as text. */
function clean(content: DocumentFragment, allowed: Tags, isHead: boolean): void {
  const nodes = document.createNodeIterator(content, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_COMMENT)
  for (let node = nodes.nextNode(); node; node = nodes.nextNode()) {
    const element = node as HTMLElement
    const attributes = element instanceof HTMLElement ? own(allowed, element.localName) : undefined
    if (attributes) cleanAttributes(element, attributes)
    else if (isHead && isFacts(element)) cleanFacts(element)
    else if (isHead) element.replaceWith(...element.childNodes)
    else element.remove()
  }
}

function cleanAttributes(element: HTMLElement, allowed: readonly string[]): void {
  const tag = element.localName
  // What stands in a frame is for browsers that know none.
  if (tag === 'iframe') element.replaceChildren()
  for (const attribute of [...element.attributes]) {
    const { name, value } = attribute
    const safe = allowed.includes(name) || everywhere.includes(name) ? safeValue(tag, name, value) : undefined
    if (safe === undefined) element.removeAttribute(name)
    else attribute.value = safe
  }
  // The page behind a link gets no hold on ours.
  if (tag === 'a' && opensWindow(element.getAttribute('target'))) element.setAttribute('rel', withoutOpener(element.getAttribute('rel')))
}
const withoutOpener = (rel: string | null): string =>
  [...(rel ?? '').split(/\s+/).filter(word => word && !/^(?:no)?opener$/i.test(word)), 'noopener'].join(' ')

/** Facts for search engines stand in scripts that don't run. */
const isFacts = (element: Element): boolean =>
  element instanceof HTMLScriptElement && element.getAttribute('type') === 'application/ld+json'
function cleanFacts(script: Element): void {
  for (const { name } of [...script.attributes]) if (name !== 'type') script.removeAttribute(name)
  // It can begin or end a script inside the script. In JSON the other form means the same.
  script.textContent = script.textContent!.replaceAll('<', '\\u003c')
}

const firstMetaOnly = (markup: string): string => markup.replace(/(<meta(?:[^">]|"[^"]*")*)>.*/, '$1 />')
