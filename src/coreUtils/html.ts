// Owners' texts: markup that is shown as it is, without anything that could run.
import { mapValues } from 'es-toolkit'
import { FilterXSS, escapeAttrValue, getDefaultCSSWhiteList, getDefaultWhiteList, safeAttrValue, type IFilterXSSOptions } from 'xss'

export interface HtmlFilterOptions {
  allowIframes?: boolean
  allowHeadTags?: boolean
  allowOneSelfClosingMetaTag?: boolean
}

// What may stay

type Tags = Record<string, string[]>
const everywhere = ['style', 'class', 'dir', 'quv-comp']
const withCommon = (tags: Tags): Tags => mapValues(tags, attributes => [...attributes, ...everywhere])

const defaults = getDefaultWhiteList() as Tags
const baseTags = withCommon({
  ...defaults,
  strike: [],
  'plain-text': [],
  'text-line': [],
  a: [...(defaults['a'] ?? []), 'data-anchor', 'dataquery', 'data-content', 'data-no-physical-url', 'data-type', 'id', 'rel'],
})
const frameTags = withCommon({
  iframe: ['frameborder', 'height', 'width', 'src', 'marginheight', 'marginwidth', 'name', 'scrolling', 'longdesc'],
})
const headTags = withCommon({
  meta: ['content', 'property', 'scheme', 'name', 'charset', 'id', 'http-equiv', 'accesskey', 'dir', 'lang', 'title'],
  link: ['rel', 'href'],
})

const styleNames = [
  'color', 'background-color', 'font-size', 'font-family', 'font-style', 'text-decoration', 'line-height', 'text-shadow', 'direction', 'position',
  'z-index', 'top', 'left',
]
const css = { whiteList: { ...getDefaultCSSWhiteList(), ...Object.fromEntries(styleNames.map(name => [name, true])) } }

const isPhoneOrFiles = (value: string): boolean => /^tel:[^a-z]+$/i.test(value) || /^ftp:\/\/\S*$/.test(value)
const settings: IFilterXSSOptions = {
  css,
  safeAttrValue(tag, name, value, cssFilter) {
    // The library would change phones and file servers. Whatever passes is escaped: a quote would end the attribute.
    if (name === 'href' && (tag === 'a' || tag === 'link') && isPhoneOrFiles(value)) return escapeAttrValue(value)
    return safeAttrValue(tag, name, value, cssFilter)
  },
}

// Filtering

/** The markup with what is allowed in it, and nothing else. */
export function filterHtml(markup: string, options: HtmlFilterOptions = {}): string {
  const filter = filterFor(options)
  const filtered = options.allowHeadTags ? aroundJsonLd(markup, filter) : filter(markup)
  return options.allowOneSelfClosingMetaTag ? firstMetaOnly(filtered) : filtered
}

type Filter = (markup: string) => string
const filters = new Map<string, Filter>()

/** Making one takes longer than filtering a text. */
function filterFor({ allowIframes = false, allowHeadTags = false }: HtmlFilterOptions): Filter {
  const key = `${allowIframes} ${allowHeadTags}`
  const known = filters.get(key)
  if (known) return known
  const filter = createFilter({ ...baseTags, ...(allowIframes && frameTags), ...(allowHeadTags && headTags) }, allowHeadTags)
  filters.set(key, filter)
  return filter
}

/** Foreign tags go together with what stands in them, unless `keepsContent`. One that nothing closes goes alone. */
function createFilter(whiteList: Tags, keepsContent: boolean): Filter {
  let open: { tag: string; from: number }[] = []
  let cuts: { from: number; to: number }[] = []
  const close = (tag: string, to: number): void => {
    const start = open.findLastIndex(other => other.tag === tag)
    if (start < 0) return
    const { from } = open[start]!
    open.length = start
    while (cuts.length && cuts.at(-1)!.from >= from) cuts.pop()
    cuts.push({ from, to })
  }
  const filter = new FilterXSS({
    ...settings,
    whiteList,
    onIgnoreTag(tag, _, { position = 0, isClosing }) {
      if (isClosing) close(tag, position)
      else open.push({ tag, from: position })
      return ''
    },
  })
  return markup => {
    open = []
    cuts = []
    const filtered = filter.process(markup)
    return keepsContent ? filtered : without(filtered, cuts)
  }
}

function without(text: string, cuts: { from: number; to: number }[]): string {
  let end = 0
  const kept = cuts.map(({ from, to }) => {
    const piece = text.slice(end, from)
    end = to
    return piece
  })
  return kept.join('') + text.slice(end)
}

/** Facts for search engines stand in scripts that don't run. Each gets a fresh tag with nothing but its type. */
function aroundJsonLd(markup: string, filter: (part: string) => string): string {
  let result = ''
  let end = 0
  for (const found of markup.matchAll(/<script\b([^>]*)>([\s\S]*?)<\/script[^>]*>/gi)) {
    const [whole, attributes, facts] = found as unknown as [string, string, string]
    if (!/(?:^|\s)type\s*=\s*(["']?)application\/ld\+json\1(?:\s|$)/i.test(withoutOtherValues(attributes))) continue
    // After this sign a browser may read past the end of the script. In JSON the other form means the same.
    const harmless = facts.replaceAll('<!--', '\\u003c!--')
    result += `${filter(markup.slice(end, found.index))}<script type="application/ld+json">${harmless}</script>`
    end = found.index + whole.length
  }
  return result + filter(markup.slice(end))
}
/** "type=" inside another attribute's value is no type. */
const withoutOtherValues = (attributes: string): string =>
  attributes.replace(/([^\s=]+)\s*=\s*("[^"]*"|'[^']*')/g, (whole, name: string) => (name.toLowerCase() === 'type' ? whole : ''))

const firstMetaOnly = (markup: string): string => markup.replace(/(<meta[^>]*?)[\s/]*>.*/, '$1 />')
