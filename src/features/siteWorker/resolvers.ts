// Site code writes data more loosely than page documents: links name pages by their addresses, drawings come as markup.
// Here they get their stored form.
import { parseMediaItemUri } from '../../helpers/addresses/mediaItems'
import { findRouter } from '../../helpers/addresses/pages'
import { base64Sha256 } from '../../helpers/look/styleId'
import { EMPTY_SHAPE } from '../../helpers/markup/svg'
import { isRecord, own } from '../../helpers/records'
import { effect, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { mainPageId, mapFromPageUriSeoToPageId } from '../../view-model/site/pages'
import { svgShapes } from '../../view-model/styles/shapes'

type Item = Readonly<Record<string, any>>
type Resolve = (item: Item, site: ViewerSite, compId: string) => Item

// ---- Pictures

const TRANSPARENT_BASE64_PIXEL = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'

/**
 * An empty text counts as no address too. Entries that aren't records are returned as they are.
 */
const withAddress = (picture: unknown): unknown =>
  isRecord(picture) && !picture['uri'] ? { ...picture, uri: TRANSPARENT_BASE64_PIXEL } : picture
const pictures: Resolve = item => {
  if (item['type'] === 'Image') return withAddress(item) as Item
  return item['type'] === 'ImageList' ? { ...item, items: (item['items'] ?? []).map(withAddress) } : item
}

// ---- Links

const linkTypes = ['PageLink', 'AnchorLink']
/** "#" is the main page. A name can be that of a router and the rest of an address below it. */
function resolveLink(link: unknown, site: ViewerSite): unknown {
  if (!isRecord(link) || !linkTypes.includes(String(link['type'])) || typeof link['pageId'] !== 'string') return link
  const { pageId, ...rest } = link as { pageId: string }
  // Splits at the first slash: "#news/2024/may" gives the prefix "news" and the route "2024/may".
  // Without a slash both are undefined, and the name is looked up as a page.
  const [, prefix, innerRoute] = /^#?([^/]*)\/(.*)$/s.exec(pageId) ?? []
  const router = findRouter(site.$read(rendererModel).routers?.configMap, prefix)
  if (router) return { ...rest, type: 'DynamicPageLink', routerId: router.routerId, innerRoute }
  // Only a leading "#" is removed. "pots" becomes "#p2" if that page has this address; a name that
  // isn't found is kept, so a link that already holds a page id comes through. An empty name
  // stands for the main page.
  const name = pageId.replace(/^#/, '')
  return {
    ...link,
    pageId: `#${name ? (site.$read(mapFromPageUriSeoToPageId, name) ?? name) : site.$read(mainPageId)}`,
  }
}

/** Finds links at any depth. What holds none stays the same record. */
function withLinks(value: unknown, site: ViewerSite): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) {
    const list = value.map(entry => withLinks(entry, site))
    // The old list is returned if no entry changed, so callers can detect changes by identity
    // alone.
    return list.some((entry, index) => entry !== value[index]) ? list : value
  }
  let changed: Record<string, unknown> | undefined
  for (const name in value) {
    const entry = (value as Item)[name]
    // Most fields are texts and numbers.
    if (typeof entry !== 'object' && name !== 'linkList') continue
    // A linkList is mapped directly, and a missing one becomes an empty list. Everything else is
    // searched further down.
    const next =
      name === 'link' && entry
        ? resolveLink(entry, site)
        : name === 'linkList'
          ? (entry ?? []).map((link: unknown) => resolveLink(link, site))
          : withLinks(entry, site)
    // The copy is made at the first change only. The record that came in is never written to.
    if (next !== entry) (changed ??= { ...value })[name] = next
  }
  return changed ?? value
}

/** In a table, some columns hold links. */
function rowsWithLinks(item: Item, site: ViewerSite, compId: string): Item {
  const api = site.$model.RuntimeAspect.runtimeDALInstance
  // Properties of the component itself come first, then those of its template. If neither has any,
  // the rows stay as they are.
  const properties = api?.getCompProps(compId) ?? api?.getTemplateCompProps(compId)
  if (!properties || !item['rows']) return item
  const columns = (properties['columns'] ?? []) as { linkPath?: string }[]
  // A column with the link path "shop" keeps its links in the row field "shop_linkObj". Columns
  // without a path are skipped.
  const fields = columns.flatMap(({ linkPath }) => (linkPath ? [`${linkPath}_linkObj`] : []))
  const resolved = (row: Item): Item => {
    const links = fields.filter(name => own(row, name)).map(name => [name, resolveLink(row[name], site)])
    return { ...row, ...Object.fromEntries(links) }
  }
  return { ...item, rows: item['rows'].map(resolved) }
}
/**
 * In a table only the fields that its columns name are resolved, so it doesn't go through the
 * search at any depth.
 */
const links: Resolve = (item, site, compId) => {
  if (item['type'] === 'Grid') return rowsWithLinks(item, site, compId)
  return (linkTypes.includes(item['type']) ? resolveLink(item, site) : withLinks(item, site)) as Item
}

// ---- Drawings

const EMPTY_ID = 'emptySvg'
/**
 * Accepts space before the tag and demands a space or ">" after "svg", so a tag whose name merely
 * begins with svg doesn't match.
 */
const isMarkup = /^\s*<(?:\?xml\b|svg[\s>])/i

/** The id of a drawing that belongs to no file. Equal drawings share it. */
const idOfText = (text: string): string => `siteCode-${base64Sha256(text).replace(/[+/]/g, '_')}`

/** Cleans a drawing and stores it. Then the component draws it, unless site code has given it another one meanwhile. */
async function bringDrawing(
  site: ViewerSite,
  compId: string,
  text: string,
  markup: () => Promise<string>,
): Promise<void> {
  const api = site.$model.RuntimeAspect.runtimeDALInstance
  // Must be the same id that the drawings resolver computes from this text, else it would not find
  // the stored shape.
  const svgId = idOfText(text)
  let isValid = true
  try {
    const { purifySvg, shapeOf } = await import('../../helpers/markup/readShape')
    const cleaned = await purifySvg(await markup(), 'ugc')
    if ('error' in cleaned) console.warn('A drawing of site code could not be used.', cleaned.error)
    site.addSvgShape(svgId, shapeOf(cleaned))
  } catch {
    // Else the change below would ask for it again, and again.
    isValid = false
  }
  // Read again after the waiting: if the component now has another text, this result is late and
  // its data is left alone.
  const now = api?.getCompData(compId)?.['mediaSrc']
  // Setting the data runs the resolvers once more. They now find the stored shape, or see isValid
  // false and take the empty one.
  if (now?.value === text) api!.setCompData(compId, { mediaSrc: { ...now, isValid } })
}

function addEmpty(site: ViewerSite): void {
  if (site.$read(svgShapes, EMPTY_ID)) return
  const info = { svgType: 'shape', viewBox: '0 0 1 1', bbox: '' }
  site.addSvgShape(EMPTY_ID, { content: EMPTY_SHAPE, info, boxBoundaries: {} })
}

const fetchText = (site: ViewerSite, address: string): Promise<string> =>
  new Promise((resolve, reject) => {
    const options = { method: 'GET', headers: { 'content-type': 'text/plain' }, mode: 'cors' } as const
    site.$call('fetch', address, options, 'text', text => resolve(text as string), reject)
  })

/**
 * An address or markup is looked up by the id of its text. If the shape is stored, the item gets
 * that id at once, otherwise loading begins. Other values are read as media addresses, and what is
 * no vector there ends as the empty drawing.
 */
const drawings: Resolve = (item, site, compId) => {
  const { type, mediaSrc } = item
  if (type !== 'VectorImage' || !mediaSrc) return item
  const { value = '', isValid } = mediaSrc as { value?: string; isValid?: boolean }
  const isAddress = /^https?:\/\//.test(value)
  if (isValid !== false && (isAddress || isMarkup.test(value))) {
    const svgId = idOfText(value)
    if (site.$read(svgShapes, svgId)) return { ...item, svgId }
    const bring = () => bringDrawing(site, compId, value, async () => (isAddress ? fetchText(site, value) : value))
    // A resolver must not change anything itself.
    queueMicrotask(() => void bring())
    // Unchanged for now, so a previous svgId stays visible until bringDrawing sets the data.
    return item
  }
  const media = isValid === false ? undefined : parseMediaItemUri(value)
  if (media && !('error' in media) && media.type === 'vector')
    return { ...item, svgId: media.mediaId, title: media.title }
  // The id is given out at once and its shape follows right after this run. addEmpty does nothing
  // if the shape exists.
  queueMicrotask(() => addEmpty(site))
  return { ...item, svgId: EMPTY_ID }
}

// ----

const resolvers: readonly Resolve[] = [pictures, links, drawings]
/**
 * The dependencies are an empty list, so no later change registers the resolvers again.
 */
export const resolverRegistration = effect(register, () => [])
function register(this: ViewerSite): void {
  this.addRuntimeDataResolver((compId, item) =>
    resolvers.reduce((result, resolve) => resolve(result, this, compId), item),
  )
}
