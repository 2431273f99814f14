// What applications and site code may say of a page while it runs. The features' host hands their calls over once this is there.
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
type Change<A extends unknown[] = [said: Said]> = (site: ViewerSite, pageId: string, ...args: A) => unknown

function store(site: ViewerSite, pageId: string, identifier: RuntimeTag, { value, source }: Said): unknown {
  const safeSource: Source = SOURCES.find(known => known === source) ?? 'UNSPECIFIED'
  site.setOverride(safeSource, identifier, pageId, value)
  if (site.$read(isDebugging)) pushToDebug(site, [{ method: 'set', arguments: { identifier, value, source, safeSource } }])
  return value
}
const set = (identifier: RuntimeTag): Change => (site, pageId, said) => store(site, pageId, identifier, said)

/** Facts add up. */
const setRunTimeSchema: Change = (site, pageId, { value = [], source }) => {
  const overrides = site.$model['SeoAspect']?.overrides
  const safeSource = SOURCES.find(known => known === source) ?? 'UNSPECIFIED'
  const before = own(overrides?.[safeSource]?.STRUCTURED_DATA as Record<string, unknown[]> | undefined, pageId) ?? []
  return store(site, pageId, 'STRUCTURED_DATA', { value: [...before, ...[value].flat()], source: safeSource })
}

function showItem(site: ViewerSite, pageId: string, given: Partial<SeoItemPayload>): Omit<SeoItemPayload, 'asNewPage'> {
  const { itemType = ORDINARY, itemData = {}, seoData = {}, asNewPage = true } = given
  const item = { itemType, itemData, seoData }
  site.$runInBatch(() => {
    site.setPayload(pageId, item)
    site.setAsNewPage(pageId, asNewPage)
    // The server knew nothing of this item.
    if (!site.$read(isInSSR)) site.setSeoSsrData(null)
  })
  return item
}
const setRunTimeSeoTags: Change<[item?: Partial<SeoItemPayload> | null]> = (site, pageId, item) =>
  showItem(site, pageId, item && isFilled(item) ? item : { asNewPage: false })

export const seoChanges = {
  setRunTimePageTitle: set('TITLE'),
  setRunTimePageDescription: set('DESCRIPTION'),
  setRunTimeCanonical: set('CANONICAL'),
  setRunTimeIndexable: set('ROBOTS'),
  setRunTimeMetaTags: set('META_TAGS'),
  setRunTimeLinks: set('LINKS'),
  setRunTimeSchema,
  setRunTimeSchemaFromFetcher: ((site, pageId, value) => setRunTimeSchema(
    site, pageId, { value, source: 'TPA' },
  )) as Change<[value: unknown]>,
  setRunTimeSeoTags,
  resetRunTimeSeoTags: (site: ViewerSite, pageId: string) => setRunTimeSeoTags(site, pageId),
}
