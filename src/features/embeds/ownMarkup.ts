// Replaces the owner's embedded markup when the page changes. The server wrote it between marker comments. If these are
// broken, nothing is changed.
import type { HtmlEmbed } from '../../page/records'
import { marker } from './index'
import { isToBeFilled, nodesOf, removeWithWritten, runScripts } from './ownScripts'

const places = { head: 'head', bodyStart: 'body start', bodyEnd: 'body end' } as const
type Place = keyof typeof places
const names = Object.keys(places) as Place[]
const text = (place: Place, edge: 'start' | 'end'): string => marker(places[place], edge)

const ofHead = 'base, link, meta, noscript, script, style, template, title'
/**
 * The head ends at the first element that can't stand there. If an owner's markup has one, the browser puts it and all
 * that follows into the body.
 */
const nodesAt = ({ head, body }: Document, place: Place): ChildNode[] =>
  place === 'head' ? [...head.childNodes, ...body.childNodes] : [...body.childNodes]

type Markers = { start: Comment; end: Comment; between: ChildNode[] } | 'missing' | 'corrupted'

function markersOf(document: Document, place: Place): Markers {
  let [start, end]: [Comment?, Comment?] = []
  const nodes = nodesAt(document, place)
  for (const node of nodes) {
    if (node.nodeType !== Node.COMMENT_NODE) continue
    const said = (node as Comment).data.trim()
    if (said === text(place, 'start')) start = node as Comment
    if (said !== text(place, 'end')) continue
    end = node as Comment
    break
  }
  if (start && end) return { start, end, between: nodes.slice(nodes.indexOf(start) + 1, nodes.indexOf(end)) }
  return start || end ? 'corrupted' : 'missing'
}

const kinds = ['custom', 'verificationCode']
const isForAllPages = ({ loadOnce, pages }: HtmlEmbed): boolean => Boolean(loadOnce) && !pages
const embedsFor = (embeds: readonly HtmlEmbed[], place: Place, pageId: string): HtmlEmbed[] =>
  embeds.filter(
    ({ position, embedType, pages }) =>
      position === place && kinds.includes(embedType) && (!pages || pages.includes(pageId)),
  )

/** The embeds of a place with their markers, for the server. */
export function writtenEmbeds(embeds: readonly HtmlEmbed[] | null | undefined, place: Place, pageId: string): string {
  if (!embeds?.length) return ''
  const markup = embedsFor(embeds, place, pageId).map(({ content }) => content.html)
  return [`<!--${text(place, 'start')}-->`, ...markup, `<!--${text(place, 'end')}-->`].join('\n')
}

function elementsOf(document: Document, { content }: HtmlEmbed): Element[] {
  return [...nodesOf(document, content.html).children]
}

/**
 * The elements of an embed among those on the page. Its scripts may have changed them, removed them, and put others
 * beside them.
 */
function takeOwn(document: Document, standing: Element[], embed: HtmlEmbed): Element[] {
  return elementsOf(document, embed).flatMap(written => {
    const isAlike = (element: Element): boolean =>
      element.localName === written.localName &&
      element.id === written.id &&
      element.getAttribute('href') === written.getAttribute('href') &&
      [...written.classList].every(name => element.classList.contains(name))
    const same = standing.findIndex(element => element.isEqualNode(written))
    const at = same >= 0 || written.localName === 'script' ? same : standing.findIndex(isAlike)
    return at >= 0 ? standing.splice(at, 1) : []
  })
}

/**
 * Each embed begins a line, so an element belongs to those on its own line: its scripts have put it beside themselves.
 */
function lineOf(node: ChildNode): ChildNode[] {
  const line = [node]
  while (line[0]!.previousSibling instanceof Element) line.unshift(line[0]!.previousSibling)
  while (line.at(-1)!.nextSibling instanceof Element) line.push(line.at(-1)!.nextSibling!)
  return line
}

/**
 * Forms, feeds and the like that the scripts of a page have put beside themselves or in their own place. What may belong
 * to all pages stays, as does what floats above the page: others have added it while the browser was reading.
 */
function widgetsOf(embeds: readonly HtmlEmbed[], owned: readonly Element[][], others: readonly Element[]): Element[] {
  const replaced = embeds.filter((embed, at) => owned[at]!.length < elementsOf(document, embed).length)
  return others.filter(takesRoom).filter(other => {
    const line = lineOf(other)
    const beside = embeds.filter((_, at) => owned[at]!.some(element => line.includes(element)))
    const authors = beside.length ? beside : replaced
    return authors.length > 0 && !authors.some(isForAllPages)
  })
}

/** Whether it stands in the page's flow, now or soon. */
const takesRoom = (element: Element): boolean =>
  (element.getBoundingClientRect().height > 0 || isToBeFilled(element)) &&
  !/fixed|absolute/.test(getComputedStyle(element).position)

type Kept = ReadonlyMap<string, Element[]>

/** Adds elements that nobody would see in the head. The end marker follows them into the body, as on a new page. */
function addVisible(end: Comment, elements: readonly Element[]): void {
  const { head, body } = end.ownerDocument
  if (end.parentNode === head) body.prepend(end)
  end.before(...elements)
}

/** Adds the embeds of a page. Their scripts don't run yet. */
function insert(
  document: Document,
  place: Place,
  embeds: readonly HtmlEmbed[],
  pageId: string,
  kept: Kept = new Map(),
): Element[] {
  const markers = markersOf(document, place)
  if (typeof markers === 'string') return []
  const added: Element[] = []
  let last: ChildNode = markers.start
  for (const embed of embedsFor(embeds, place, pageId)) {
    const there = kept.get(embed.id)
    const elements = there ?? elementsOf(document, embed)
    if (!there) {
      added.push(...elements)
      if (place !== 'head' || elements.every(element => element.matches(ofHead)))
        lineOf(last)
          .at(-1)!
          .after('\n', ...elements)
      else addVisible(markers.end, elements)
    }
    last = elements.at(-1) ?? last
  }
  return added
}

const areBroken = (document: Document): boolean => names.some(place => markersOf(document, place) === 'corrupted')

/**
 * Adds the body's embeds if the server didn't write them, which is visible by missing markers. Embeds of the head would
 * come too late.
 */
export function completeEmbeds(document: Document, embeds: readonly HtmlEmbed[], pageId: string): void {
  if (!embeds.length || areBroken(document)) return
  if (!names.some(place => markersOf(document, place) === 'missing')) return
  const comments = (place: Place): Comment[] =>
    (['start', 'end'] as const).map(edge => document.createComment(text(place, edge)))
  const add = {
    bodyStart: (nodes: Comment[]) => document.getElementById('SITE_CONTAINER')?.before(...nodes),
    bodyEnd: (nodes: Comment[]) => document.body.append(...nodes),
  }
  const added = (['bodyStart', 'bodyEnd'] as const).flatMap(place => {
    if (markersOf(document, place) !== 'missing') return []
    add[place](comments(place))
    return insert(document, place, embeds, pageId)
  })
  void runScripts(added)
}

export function changeEmbeds(document: Document, embeds: readonly HtmlEmbed[], from: string, to: string): void {
  if (!embeds.length || areBroken(document)) return
  const added = names.flatMap(place => {
    const markers = markersOf(document, place)
    if (typeof markers === 'string') return []
    const between = markers.between.filter(node => node instanceof Element)
    const left = embedsFor(embeds, place, from)
    const owned = left.map(embed => takeOwn(document, between, embed))
    // Bars above the page, of whomever, may stand among what the browser has moved out of the head.
    if (place !== 'head') for (const widget of widgetsOf(left, owned, between)) widget.remove()
    const kept = new Map<string, Element[]>()
    left.forEach((embed, at) => {
      if (isForAllPages(embed)) kept.set(embed.id, owned[at]!)
      else owned[at]!.forEach(removeWithWritten)
    })
    return insert(document, place, embeds, to, kept)
  })
  void runScripts(added)
}
