// Owners' texts: markup that is shown as it is, without anything that could run.
import { FilterXSS, escapeAttrValue, getDefaultCSSWhiteList, getDefaultWhiteList, safeAttrValue, type IFilterXSSOptions } from 'xss'

export interface HtmlFilterOptions {
  allowIframes?: boolean
  allowHeadTags?: boolean
  allowOneSelfClosingMetaTag?: boolean
}

type Tags = Record<string, string[]>
const everywhere = ['style', 'class', 'dir', 'quv-comp']
const withCommon = (tags: Tags): Tags => Object.fromEntries(Object.entries(tags).map(([tag, attributes]) => [tag, [...attributes, ...everywhere]]))

const defaults = getDefaultWhiteList() as Tags
const baseTags = withCommon({
  ...defaults,
  strike: [],
  'plain-text': [],
  'text-line': [],
  a: [...(defaults['a'] ?? []), 'data-anchor', 'dataquery', 'data-content', 'data-no-physical-url', 'data-type', 'id', 'rel'],
})
const frameTags = withCommon({ iframe: ['frameborder', 'height', 'width', 'src', 'marginheight', 'marginwidth', 'name', 'scrolling', 'longdesc'] })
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

const filters = new Map<string, FilterXSS>()
const filterFor = ({ allowIframes, allowHeadTags }: HtmlFilterOptions): FilterXSS => {
  const key = `${Boolean(allowIframes)}${Boolean(allowHeadTags)}`
  let filter = filters.get(key)
  if (!filter) {
    const options: IFilterXSSOptions = {
      whiteList: { ...baseTags, ...(allowIframes && frameTags), ...(allowHeadTags && headTags) },
      stripIgnoreTag: true,
      stripIgnoreTagBody: allowHeadTags ? false : ['script', 'style', 'iframe', 'object', 'embed', 'noscript', 'template', 'title', 'textarea', 'xmp'],
      css,
      safeAttrValue(tag, name, value, cssFilter) {
        // The library's own check refuses phones and file servers. Whatever passes is escaped: a quote would end the attribute.
        if (name === 'href' && (tag === 'a' || tag === 'link') && isPhoneOrFiles(value)) return escapeAttrValue(value)
        return safeAttrValue(tag, name, value, cssFilter)
      },
    }
    filters.set(key, (filter = new FilterXSS(options)))
  }
  return filter
}

/** The markup with what is allowed in it, and nothing else. */
export function filterHtml(markup: string, options: HtmlFilterOptions = {}): string {
  const filtered = options.allowHeadTags ? aroundJsonLd(markup, part => filterFor(options).process(part)) : filterFor(options).process(markup)
  return options.allowOneSelfClosingMetaTag ? firstMetaOnly(filtered) : filtered
}

/** Facts for search engines stand in scripts that don't run. Each gets a fresh tag with nothing but its type. */
function aroundJsonLd(markup: string, filter: (part: string) => string): string {
  const script = /<script\b([^>]*)>([\s\S]*?)<\/script[^>]*>/gi
  let result = ''
  let end = 0
  for (const found of markup.matchAll(script)) {
    const isJsonLd = /(?:^|\s)type\s*=\s*(["']?)application\/ld\+json\1(?:\s|$)/i.test(withoutOtherValues(found[1]!))
    if (!isJsonLd) continue
    result += `${filter(markup.slice(end, found.index))}<script type="application/ld+json">${found[2]!}</script>`
    end = found.index + found[0].length
  }
  return result + filter(markup.slice(end))
}
/** "type=" inside another attribute's value is no type. */
const withoutOtherValues = (attributes: string): string =>
  attributes.replace(/([^\s=]+)\s*=\s*("[^"]*"|'[^']*')/g, (whole, name: string) => (name.toLowerCase() === 'type' ? whole : ''))

const firstMetaOnly = (markup: string): string => markup.replace(/(<meta[^>]*?)[\s/]*>.*/, '$1 />')
