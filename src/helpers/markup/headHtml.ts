// Filters markup that may also be written for the head of a page.
import { filterHtml, tags } from './html'

export interface HeadFilterOptions {
  allowIframes?: boolean
  allowHeadTags?: boolean
  allowOneSelfClosingMetaTag?: boolean
}

const headTags = tags({
  meta: 'content property scheme name charset id http-equiv accesskey lang title',
  link: 'rel href',
})
/** What isn't allowed leaves its content, as text. */
function replace(element: HTMLElement): void {
  if (isFacts(element)) cleanFacts(element)
  else element.replaceWith(...element.childNodes)
}

export function filterHeadHtml(markup: string, options: HeadFilterOptions = {}): string {
  const { allowIframes = false, allowHeadTags, allowOneSelfClosingMetaTag } = options
  const filtered = filterHtml(markup, { allowIframes, ...(allowHeadTags && { others: { tags: headTags, replace } }) })
  return allowOneSelfClosingMetaTag ? firstMetaOnly(filtered) : filtered
}

/** Whether an element is a script with structured data for search engines. The browser doesn't run those. */
const isFacts = (element: Element): boolean =>
  element instanceof HTMLScriptElement && element.getAttribute('type') === 'application/ld+json'
function cleanFacts(script: Element): void {
  for (const { name } of [...script.attributes]) if (name !== 'type') script.removeAttribute(name)
  // "<" could begin or end a script inside the script. In JSON the escaped form means the same.
  script.textContent = script.textContent!.replaceAll('<', '\\u003c')
}

const firstMetaOnly = (markup: string): string => markup.replace(/(<meta(?:[^">]|"[^"]*")*)>.*/, '$1 />')
