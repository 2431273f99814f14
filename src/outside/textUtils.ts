// What text components of packages use: a mixin, and functions that adapt stored texts.
import { markupOf, textCompMixin as ownMixin } from '../components/text'
import { adjustToMobile } from '../components/text/adjustments'
import { turnText } from '../components/text/markup'
import { defineMixin } from '../componentsCore'
import type { RenderedLink } from '../helpers/addresses/links'
import { parseFontStr } from '../helpers/look/fonts'
import { type FilterStep, filterHtml } from '../helpers/markup/html'
import { generateAnchorsInHtml, getIncludedPatterns } from '../helpers/markup/impliedLinks'
import type { DataItem } from '../page/records'
import { baseCompOfPackages } from './olderMarkup'

/**
 * The cast makes the mixin's getRootStyle callable as a plain function. The method of the same
 * name below needs that to run this one on its own component and add to the result.
 */
const own = ownMixin as unknown as { getRootStyle(style?: object): object }

export const textCompMixin = defineMixin({
  mixins: [ownMixin, baseCompOfPackages],
  members: {} as { allowIframes?: boolean; convertCompDataTextToHTML?(props: object): unknown; convertedMarkup: any },
  // Converts the text before the first render, because getContent only hands out what updateHTML
  // has stored.
  componentWillMount() {
    this.updateHTML(this.props)
  },
  // Takes the coming props as an argument, since this.props still holds the previous ones at this
  // point.
  componentWillReceiveProps(next) {
    this.updateHTML(next)
  },
  // The converter is optional and runs only for a text that isn't empty. Without a converter, data
  // or text, the content is an empty string, so convertedMarkup never keeps the markup of earlier
  // props.
  updateHTML(props: { compData?: DataItem | null | undefined }) {
    const content = (props.compData?.['text'] && this.convertCompDataTextToHTML?.(props)) || ''
    // Only strings pass through the filter, which keeps iframes if the component has set
    // allowIframes. Any other result of the converter is stored as it is.
    this.convertedMarkup =
      typeof content === 'string' ? filterHtml(content, { allowIframes: Boolean(this.allowIframes) }) : content
  },
  getContent(): any {
    return this.convertedMarkup
  },
  /** Packages expect the whole style of the box. */
  getRootStyle(style?: object): object {
    // Where the passed style and the mixin's result name the same property, the mixin's value
    // wins, because it is spread last.
    return { ...style, ...own.getRootStyle.call(this, style) }
  },
})

type Getter = (name: string) => string | undefined
interface MobileOptions {
  isMobileView?: boolean
  overrideColor?: string
  brightness?: number | string
  scale?: number | string
  fontGetter?: Getter
  colorGetter?: Getter
}
/** A list whose entries come from a function: entry 8 is `get('font_8')`. */
const listOf = (get: Getter | undefined, prefix: string): string[] =>
  new Proxy<string[]>([], { get: (_, index) => get?.(prefix + String(index)) })

/**
 * Iframes stay in the markup here, and the steps get the parsed content, so that they can work on
 * elements instead of text.
 */
const adapted = (markup: string, ...steps: FilterStep[]): string => filterHtml(markup, { allowIframes: true }, steps)

const BLUE = '#0000FF'
const colorClass = /\bcolor_\d+\b/
/** The span around a link that gives it its colour. */
function colored(link: Element): HTMLElement | undefined {
  // Climbs only while a span holds nothing but the link, because colouring a wider span would also
  // change the text beside the link. With a link inside a plain span inside a span of class
  // color_5, the outer span is returned.
  const { parentElement: parent } = link
  if (parent?.tagName !== 'SPAN' || parent.childNodes.length > 1) return undefined
  return parent.style.color || colorClass.test(parent.className) ? parent : colored(parent)
}
function makeBlue(link: Element): void {
  const holder = colored(link) ?? link.ownerDocument.createElement('span')
  // A new span isn't around the link yet. It must take the link's place before the link moves into
  // it: in the other order, the span would have to be inserted into itself, which throws.
  if (!holder.contains(link)) {
    link.replaceWith(holder)
    holder.append(link)
  }
  holder.style.color = BLUE
  // The class of the former colour goes and other classes stay: "font_8 color_5" becomes "font_8".
  // An attribute left empty is removed below.
  holder.className = holder.className.replace(colorClass, '').trim()
  if (!holder.className) holder.removeAttribute('class')
}

export const textComponentsUtils = {
  convertDataQueryLinksIntoHtmlAnchors(
    text: string,
    links: Readonly<Record<string, RenderedLink>> | readonly { id: string }[] | undefined,
    render?: (link: object) => RenderedLink,
  ): string {
    // Without links the text comes back as it was, and markupOf doesn't run.
    if (!links) return text
    // With a render function, links is a list, and each result is filed under "#" and the item's
    // id. Without one, links must already be a record of rendered links.
    const rendered = render
      ? Object.fromEntries((links as { id: string }[]).map(link => [`#${link.id}`, render(link)]))
      : (links as Record<string, RenderedLink>)
    return markupOf({ text, links: rendered, allowIframes: true })
  },
  mobileTextTransformIfNeeded(
    markup: string,
    { isMobileView, fontGetter, colorGetter, ...look }: MobileOptions,
  ): string {
    // On desktop the markup is returned unchanged, so it isn't filtered either.
    if (!isMobileView) return markup
    const theme = { fonts: listOf(fontGetter, 'font_'), colors: listOf(colorGetter, 'color_') }
    // The scale may come as a text, such as "0.8", and is turned into a number. It is written
    // after the spread of look, which still holds the raw value.
    return adapted(markup, content => adjustToMobile(content, { ...look, ...theme, scale: Number(look.scale) }))
  },
  verticalTextTransformIfNeeded: (markup: string, isVertical: boolean): string =>
    adapted(markup, content => turnText(content, isVertical)),
  createImpliedLinks: ({ htmlContent, isMobileView }: { htmlContent: string; isMobileView?: boolean }): string =>
    generateAnchorsInHtml(htmlContent, getIncludedPatterns(Boolean(isMobileView))),
  /** Texts from an older editor looked different: their links were blue, and their lines as high as the theme says. */
  applyTextStyleMigrationAdjustments: (markup: string, getFont: Getter): string =>
    adapted(markup, content => {
      for (const element of content.querySelectorAll<HTMLElement>('*')) {
        const name = /\bfont_\d+\b/.exec(element.className)?.[0]
        // Without a font class, name is undefined and the theme isn't asked. The element then
        // keeps its look.
        const height = name && parseFontStr(getFont(name))?.lineHeight
        const isList = element.tagName === 'OL' || element.tagName === 'UL'
        if (height && !isList && !element.style.lineHeight) element.style.lineHeight = height
      }
      // The list from querySelectorAll doesn't change with the document, so links can be moved
      // into new spans while it is walked.
      content.querySelectorAll('a').forEach(makeBlue)
    }),
}
