// Writes the shown page's tags into the document's head.
import { trustedMarkup } from '../../helpers/markup/trustedMarkup'
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { dataRequirementCheckers } from '../../view-model/requirements'
import { isFirstPage, isInSSR } from '../../view-model/site/site'
import { marker } from '../embeds'
import { isChanged } from './layers'
import { renderToStaticMarkup, type Tags } from './rules'
import { pageTitle, tagsMarkup } from './tags'

/** Selectors of the tags that belong to a page. Others belong to the site, or load something, and stay. */
const ofPage = [
  ...['name="description"', 'name="keywords"', 'name="robots"', 'name^="twitter:"', 'property'].map(
    label => `meta[${label}]:not([http-equiv])`,
  ),
  ...['canonical', 'prev', 'next', 'prevUrl', 'nextUrl', 'amphtml'].map(rel => `link[rel="${rel}"]`),
  'script[type="application/ld+json"]',
].join()

/**
 * The markup of all tags that the server and this file have written. Other structured data in the head is somebody
 * else's, such as a tag manager's, and stays. Of the other kinds a page has only one, which scripts may have changed.
 */
const written = kept(({ $read }) => new Set(renderToStaticMarkup($read(windowObject)?.warmupData?.seoSsrData as Tags)))
const isOthers = (tag: Element, known: ReadonlySet<string>): boolean =>
  tag.localName === 'script' && !known.has(tag.outerHTML)

const navigation = input('NavigationBaseAspect')
/** Whether a navigation has changed the address, but not yet the page. */
const isOnTheWay = value($ => Boolean($(navigation)?.navigationInteractedStarted && !$(navigation)?.isduringTransition))
/** Whether the tags have changed since the server wrote them. */
const isNews = value($ => !$(isFirstPage) || $(isChanged) || $(input('SeoAspect/ssrData')) === null)
/** Whether the tags are final. Before site code has run, it may still change them. */
export const isSettled = value(
  $ => !$(isInSSR) && !$(isOnTheWay) && $(dataRequirementCheckers, 'PlatformAspect') !== false,
)

export const headUpdate = effect(
  writeHead,
  $ => $(isSettled) && $(windowObject) !== undefined && [$(windowObject), $(pageTitle), $(tagsMarkup), $(isNews)],
)

function writeHead(
  this: ViewerSite,
  { document }: Window,
  title: string | undefined,
  markup: readonly string[],
  isNews: boolean,
): void {
  if (!isNews && document.title) return
  if (title) document.title = title
  const template = document.createElement('template')
  template.innerHTML = trustedMarkup(markup.join(''))
  const own = ownersNodes(document.head)
  const known = this.$read(written)
  const before = [...document.head.querySelectorAll(ofPage)].filter(tag => !own.includes(tag) && !isOthers(tag, known))
  markup.forEach(tag => known.add(tag))
  const next = [...template.content.querySelectorAll(ofPage)]
  const textOf = (tags: readonly Element[]): string => tags.map(tag => tag.outerHTML).join()
  if (textOf(before) === textOf(next)) return
  before.forEach(tag => tag.remove())
  if (own[0]) own[0].before(...next)
  else document.head.append(...next)
}

/**
 * What the site's owner has put into the head, such as facts about the business for search engines. If some of it can
 * only stand in the body, the browser has moved the end there.
 */
function ownersNodes(head: HTMLHeadElement): ChildNode[] {
  const nodes = [...head.childNodes]
  const [start, end] = (['start', 'end'] as const).map(edge =>
    nodes.findIndex(node => node.nodeType === Node.COMMENT_NODE && node.nodeValue!.trim() === marker('head', edge)),
  ) as [number, number]
  return start < 0 ? [] : nodes.slice(start, end < 0 ? undefined : end)
}
