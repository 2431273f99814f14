// Turns the markup of a post into elements, with its links and with real pictures, galleries and films in their places.
// The markup was cleaned before it was stored.
import type { VNode } from 'preact'
import { element } from '../../../componentsCore/element'
import type { RenderedLink } from '../../../helpers/addresses/links'
import { trustedMarkup } from '../../../helpers/markup/trustedMarkup'
import { own } from '../../../helpers/records'
import type { DataItem } from '../../../page/records'
import type { Film as FilmData, MediaText, Picture } from '../markup'
import { describedBy, EMBEDDED, type Embedded } from '../markup'
import { Film } from './Film'
import { pictureElement } from './pictures'

export interface RichTextTools {
  /** The class of one of the skin's rules. */
  classOf(...names: string[]): string
  /** The address of a file of the site's media. */
  mediaAddress(path: string): string
  renderLink(link: DataItem): RenderedLink
  playLabel: string
  /** The address of all video players, if they don't come from their services. */
  playersUrl?: string | undefined
  /** Whether the page may load pictures of outside services. */
  mayLoadOutside: boolean
  isMobileView: boolean
}
type Child = VNode | string | null

/** As wide as the text of a post usually is, and as a picture in a gallery. */
const [WIDTH, SMALL] = [680, 320]

function embeddedElement(embedded: Embedded, { refMap = {} }: MediaText, tools: RichTextTools): VNode | null {
  const { componentType, dataQuery, layout, imageList = [] } = embedded
  const { classOf, playLabel, playersUrl, mayLoadOutside, isMobileView } = tools
  const photo = (query: string | undefined, widest: number): VNode | null => {
    const picture = own(refMap, query) as Picture | undefined
    // Wider than its file, a picture would be blurred.
    return picture ? pictureElement(picture, { width: Math.min(widest, picture.width || widest) }, tools) : null
  }
  if (componentType.endsWith('.WPhoto')) {
    // A photo is as wide as its owner has made it. Phones have no room for that, and needn't load it.
    const width = Number(layout?.width) || WIDTH
    return photo(dataQuery, isMobileView ? Math.min(WIDTH, width) : width)
  }
  if (!componentType.endsWith('.Video')) {
    const pictures = imageList.flatMap(entry => photo(entry.dataQuery, SMALL) ?? [])
    return pictures.length ? element('span', { class: classOf('gallery') }, ...pictures) : null
  }
  const film = own(refMap, dataQuery) as FilmData | undefined
  if (!film) return null
  const look = { className: classOf('film'), buttonClass: classOf('videoIndicator') }
  return element(Film as never, { film, ...look, playLabel, playersUrl, hasPicture: mayLoadOutside })
}

/** Links are records beside the text, which only names them. */
const linkProps = ({ links = [] }: MediaText, name: string, tools: RichTextTools): RenderedLink => {
  const link = links.find(({ id }) => `#${id}` === name)
  return link ? tools.renderLink(link as DataItem) : {}
}

/** Attributes such as `controls` have no value in markup. The component library would take that for "no". */
const switchedOn = (node: Node, name: string): true | '' =>
  typeof (node as unknown as Record<string, unknown>)[name] === 'boolean' || ''

const TEXT = 3
/** A component that can't be drawn leaves its element as it was written. */
export function elementsOf(text: MediaText, tools: RichTextTools): Child[] {
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(text.text ?? '')
  const drawn = (node: Node): Child => {
    if (node.nodeType === TEXT) return node.nodeValue
    const { localName, attributes, childNodes } = node as Element
    const props = Object.fromEntries([...attributes].map(({ name, value }) => [name, value || switchedOn(node, name)]))
    const embedded = props[EMBEDDED] === undefined ? undefined : describedBy(node as Element)
    const own = embedded ? embeddedElement(embedded, text, tools) : null
    if (own) return own
    const { [EMBEDDED]: _, dataquery, ...others } = props
    const link = dataquery === undefined ? {} : linkProps(text, String(dataquery), tools)
    const shown = element(localName, { ...others, ...link }, ...[...childNodes].map(drawn))
    return localName === 'table' ? element('div', { class: tools.classOf('wide') }, shown) : shown
  }
  return [...template.content.childNodes].map(drawn)
}
