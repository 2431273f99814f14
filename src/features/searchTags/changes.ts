// The functions with which applications and site code change a page's tags. Earlier calls wait until this code has
// loaded.
import { isFilled, own } from '../../helpers/records'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import { isDebugging, pushToDebug } from './debug'
import { SOURCES, type Source } from './layers'
import { ORDINARY, type RuntimeTag, type SeoItemPayload } from './rules'

interface Said {
  value?: unknown
  source?: string
}
/**
 * The page's id is put before what the caller gives: `$call('setPageTitle', 'Cups')` names no
 * page.
 */
type Change<A extends unknown[] = [said: Said]> = (site: ViewerSite, pageId: string, ...args: A) => unknown

/**
 * Keeps one value for each source, kind of tag and page, so a later call replaces an earlier one.
 * A source that isn't in `SOURCES` is filed as 'UNSPECIFIED'; the debug record keeps the name that
 * was given.
 */
function store(site: ViewerSite, pageId: string, identifier: RuntimeTag, { value, source }: Said): unknown {
  const safeSource: Source = SOURCES.find(known => known === source) ?? 'UNSPECIFIED'
  // One batch, so that the new value and the end of the server's tags count together.
  site.$runInBatch(() => {
    site.setOverride(safeSource, identifier, pageId, value)
    // The server's tags don't know this value, so they no longer count.
    if (!site.$read(isInSSR)) site.setSeoSsrData(null)
  })
  if (site.$read(isDebugging))
    pushToDebug(site, [{ method: 'set', arguments: { identifier, value, source, safeSource } }])
  return value
}
const set =
  (identifier: RuntimeTag): Change =>
  (site, pageId, said) =>
    store(site, pageId, identifier, said)

/** Adds structured data to what was given before. */
const setRunTimeSchema: Change = (site, pageId, { value = [], source }) => {
  const overrides = site.$model['SeoAspect']?.overrides
  const safeSource = SOURCES.find(known => known === source) ?? 'UNSPECIFIED'
  // Only what the same source gave for the same page is continued. Lists of other sources stay
  // apart.
  const before = own(overrides?.[safeSource]?.STRUCTURED_DATA as Record<string, unknown[]> | undefined, pageId) ?? []
  // Takes one schema or a list of them: after `[a]`, both `b` and `[b]` give `[a, b]`. Without a
  // value the list keeps its content.
  return store(site, pageId, 'STRUCTURED_DATA', { value: [...before, ...[value].flat()], source: safeSource })
}

/**
 * Fills in what is missing and stores the item for the page. `asNewPage` is kept apart from it and
 * is true unless the caller says otherwise.
 */
function showItem(site: ViewerSite, pageId: string, given: Partial<SeoItemPayload>): Omit<SeoItemPayload, 'asNewPage'> {
  const { itemType = ORDINARY, itemData = {}, seoData = {}, asNewPage = true } = given
  const item = { itemType, itemData, seoData }
  site.$runInBatch(() => {
    site.setPayload(pageId, item)
    site.setAsNewPage(pageId, asNewPage)
    // The server's tags don't know this item, so they no longer count.
    if (!site.$read(isInSSR)) site.setSeoSsrData(null)
  })
  return item
}
/**
 * Without a filled item, the page goes back to an ordinary one with empty data, and `asNewPage`
 * becomes false. The reset relies on this by giving no item.
 */
const setRunTimeSeoTags: Change<[item?: Partial<SeoItemPayload> | null]> = (site, pageId, item) =>
  showItem(site, pageId, item && isFilled(item) ? item : { asNewPage: false })

/** Changes the page's data item, which titles and menus read. Fields without a new value keep their old one. */
function describePage(site: ViewerSite, pageId: string, fields: Record<string, unknown>): void {
  site.$runInBatch(() => {
    for (const [name, value] of Object.entries(fields)) {
      // Only undefined means "not given". An empty string is written and clears the field.
      if (value !== undefined) site.updateDataItemField(pageId, name, value)
    }
  })
}
/**
 * Writes to the data item alone. It stores no override, unlike `setRunTimePageTitle`, and so
 * leaves the server's tags in force.
 */
const setPageTitle: Change<[title?: string, description?: string]> = (site, pageId, title, descriptionSEO) =>
  describePage(site, pageId, { title, descriptionSEO })

interface Article {
  title?: string
  description?: string
  pageTitle?: string
  keywords?: string
  metaTags?: readonly unknown[]
  schema?: unknown
  moreTags?: readonly unknown[]
}
/**
 * Writes the texts to the data item for titles and menus, and stores the tags as overrides of the
 * source 'TPA'. The page title and keywords go only to the data item.
 */
function describeArticle(site: ViewerSite, pageId: string, article: Article): void {
  const { title, description: descriptionSEO, pageTitle: pageTitleSEO, keywords: metaKeywordsSEO, schema } = article
  const { metaTags = [], moreTags = [] } = article
  const source = 'TPA'
  describePage(site, pageId, { title, descriptionSEO, pageTitleSEO, metaKeywordsSEO })
  // Stored even when both lists are empty, so that the tags of the article before don't stay on
  // the page.
  store(site, pageId, 'META_TAGS', { value: [...metaTags, ...moreTags], source })
  if (schema) setRunTimeSchema(site, pageId, { value: schema, source })
  // An override is stored only for what was given, since a stored undefined would replace the
  // earlier value.
  if (title !== undefined) store(site, pageId, 'TITLE', { value: title, source })
  if (descriptionSEO !== undefined) store(site, pageId, 'DESCRIPTION', { value: descriptionSEO, source })
}
/**
 * Callers give these by position, so the order must stay as it is. A part that is left out in the
 * middle is passed as undefined.
 */
type ArticleParts = [
  title?: string,
  description?: string,
  pageTitle?: string,
  keywords?: string,
  metaTags?: readonly unknown[],
  schema?: unknown,
  moreTags?: readonly unknown[],
]
/** The older blog calls this for each article. */
const updatePageTitleAndMetaTags: Change<ArticleParts> = (
  site,
  pageId,
  title,
  description,
  pageTitle,
  keywords,
  metaTags,
  schema,
  moreTags,
) => describeArticle(site, pageId, { title, description, pageTitle, keywords, metaTags, schema, moreTags } as Article)

/**
 * The keys are the names that callers give to `$call`, so renaming one breaks its callers.
 */
export const seoChanges = {
  setPageTitle,
  updatePageTitleAndMetaTags,
  setRunTimePageTitle: set('TITLE'),
  setRunTimePageDescription: set('DESCRIPTION'),
  setRunTimeCanonical: set('CANONICAL'),
  setRunTimeIndexable: set('ROBOTS'),
  setRunTimeMetaTags: set('META_TAGS'),
  setRunTimeLinks: set('LINKS'),
  setRunTimeSchema,
  setRunTimeSchemaFromFetcher: ((site, pageId, value) =>
    setRunTimeSchema(site, pageId, { value, source: 'TPA' })) as Change<[value: unknown]>,
  setRunTimeSeoTags,
  resetRunTimeSeoTags: (site: ViewerSite, pageId: string) => setRunTimeSeoTags(site, pageId),
}
