// The markup of posts. Owners and their guests wrote it, so it is cleaned before it is stored, and nobody behind that
// checks it again.
import { type FilterStep, filterHtml } from '../../helpers/markup/html'
import { trustedMarkup } from '../../helpers/markup/trustedMarkup'
import { isRecord, parseJson } from '../../helpers/records'

export interface Picture {
  src?: string
  width?: number
  height?: number
  title?: string
  /** Whether it stands for a film of an outside service, which has it. */
  isOfFilm?: boolean
  [field: string]: unknown
}
export interface Film {
  videoType?: string
  videoId?: string
  imageSrc?: string
}
interface Link {
  pageId?: string
  [field: string]: unknown
}
export interface RichText {
  text?: string
  links?: readonly Link[]
}
export interface MediaText extends RichText {
  imageList?: readonly Picture[]
  videoList?: readonly Film[]
  /** The pictures and films by the names that the text uses for them. */
  refMap?: Readonly<Record<string, Picture | Film>>
}

/** A component inside a text. Its description stands in an attribute of the element in its place. */
export interface Embedded {
  componentType: string
  dataQuery?: string
  layout?: { width?: number }
  /** Only in galleries. */
  imageList?: readonly { dataQuery?: string }[]
  videoId?: string
  /** The address of the picture that stands for the whole post, if the owner chose this component for it. */
  'post-cover-photo'?: string
}
export const EMBEDDED = 'quv-comp'
const COVER = 'post-cover-photo'

export function describedBy(element: Element): Embedded | undefined {
  const found = parseJson(element.getAttribute(EMBEDDED))
  return isRecord(found) && typeof found['componentType'] === 'string' ? (found as unknown as Embedded) : undefined
}

/** The components in a text, in their order. */
export function embeddedIn(markup = ''): Embedded[] {
  const found: (Embedded | undefined)[] = []
  const collect: FilterStep = content =>
    void found.push(...[...content.querySelectorAll(`[${EMBEDDED}]`)].map(describedBy))
  if (markup.includes(EMBEDDED)) filterHtml(markup, {}, [collect])
  return found.filter(one => one !== undefined)
}

/** Moves the mark of the post's own picture into the description, since no filter knows the attribute. */
function withMarkedCover(markup: string): string {
  if (!markup.includes(COVER)) return markup
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(markup)
  for (const element of template.content.querySelectorAll(`[${EMBEDDED}][${COVER}]`)) {
    const description = { ...describedBy(element), [COVER]: element.getAttribute('src') ?? '' }
    element.setAttribute(EMBEDDED, JSON.stringify(description))
  }
  return template.innerHTML
}

const loud = ['font-family', 'background-color', 'color', 'font-size']
/** Lists show the beginning of a post without the sizes and colours that it has on its own page. */
const inPlainWords: FilterStep = content => {
  for (const element of content.querySelectorAll<HTMLElement>('p,h1,h2,h3,h4,h5,h6')) {
    const plain = element.ownerDocument.createElement('plain-text')
    plain.append(...element.childNodes)
    element.replaceWith(plain)
  }
  for (const element of content.querySelectorAll<HTMLElement>('[class],[style]')) {
    element.removeAttribute('class')
    for (const property of loud) element.style.removeProperty(property)
  }
}
export const plainExcerpt = (markup: string): string => filterHtml(markup, {}, [inPlainWords])

/** Titles and names are no markup, but signs in them are written as there: "Fish &amp; chips". */
export const plainText = (text: string): string => text.replace(/&#?\w+;/g, signIn)
function signIn(reference: string): string {
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(reference)
  return template.content.firstChild?.nodeValue ?? reference
}

/** Editors leave an empty element behind when somebody deletes a text. */
export const hasWords = (text: RichText | undefined): text is RichText & { text: string } =>
  Boolean(text?.text) && text?.text !== '<div></div>'

/** The words of a formatted text. */
export function textIn(markup = ''): string {
  const words: (string | null)[] = []
  filterHtml(markup, {}, [content => void words.push(...[...content.childNodes].map(node => node.textContent))])
  return words.join(' ').replace(/\s+/g, ' ').trim()
}

/** A formatted text is a record inside an item, with its markup in `text`. */
const isFormatted = (value: unknown): value is { text: string; links?: unknown } =>
  isRecord(value) && typeof value['text'] === 'string'

/** Older links name the master page by an id that it no longer has. */
const fixMasterPageIdInLinksInside = (links: unknown): Link[] =>
  (Array.isArray(links) ? links : [])
    .filter(isRecord)
    .map(link => (link['pageId'] === '#SITE_STRUCTURE' ? { ...link, pageId: 'masterPage' } : link))

/** The item with all its formatted texts cleaned, however deep they lie. */
export function cleaned<T>(value: T, isItem = true): T {
  if (Array.isArray(value)) return value.map(entry => cleaned(entry, false)) as T
  if (!isRecord(value)) return value
  const all = Object.fromEntries(Object.entries(value).map(([name, field]) => [name, cleaned(field, false)]))
  if (isItem || !isFormatted(value)) return all as T
  const links = value['links'] !== undefined && { links: fixMasterPageIdInLinksInside(all['links']) }
  return { ...all, text: filterHtml(withMarkedCover(value.text)), ...links } as T
}
