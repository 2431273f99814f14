// The sources of a page's tags in their order. Later ones win.
import { isFilled, own } from '../../helpers/records'
import { type Read, record, value } from '../../model-runtime'
import { nonTranslatedData } from '../../view-model/data/data'
import { input } from '../../view-model/input/inputModel'
import { primaryPageData } from '../../view-model/site/pages'
import { primaryPage, primaryPageId } from '../../view-model/site/site'
import { isOriginalLanguage, mediaUrl, seoContext, shownItem, siteTags, userPattern } from './context'
import {
  convertDynamicPageModel,
  convertSeoModel,
  convertSiteLevelMetaTags,
  convertTpaModel,
  createOverrideSchema,
  fieldsOfItem,
  filterPageLevelTags,
  getAdapter,
  getPatternBlob,
  isMediaItem,
  itemLayers,
  ORDINARY,
  type RuntimeValues,
  runtimeTags,
  type Tags,
  transformQuvImageToPublicURL,
  withoutReplacedTags,
} from './rules'

export const SOURCES = ['TPA', 'LANTRY', 'UNSPECIFIED'] as const
export type Source = (typeof SOURCES)[number]
/** Changes that were made while the page ran, by source, tag and page id. */
type Overrides = Partial<Record<Source, Partial<Record<string, Record<string, unknown>>>>>

/** The changes of each source for the shown page. */
export const runtimeValues = record(($): Record<string, RuntimeValues> => {
  const overrides = ($(input('SeoAspect/overrides')) ?? {}) as Overrides
  const said = (source: Source): RuntimeValues =>
    Object.fromEntries(
      runtimeTags
        .map(name => [name, own(overrides[source]?.[name], $(primaryPageId))])
        .filter(([, value]) => value !== undefined),
    )
  return Object.fromEntries(SOURCES.map(source => [source, said(source)]))
})
/** Whether anybody has changed the tags of the shown page. */
export const isChanged = value($ => Object.values($(runtimeValues)).some(isFilled))
const runtimeTagsOf = (source: Source) => value($ => createOverrideSchema($(runtimeValues, source)!, $(mediaUrl)))
const [ofApplications, ofSiteCode, ofNobodyKnown] = SOURCES.map(runtimeTagsOf)

/** The tags that a router gives its page. Its picture gets an address that other services can open. */
export const routerHead = value($ => {
  const head = $(primaryPage)?.pageHeadData
  const image = head?.['metaTags']?.['og:image']
  if (!isMediaItem(image)) return head
  return { ...head, metaTags: { ...head!['metaTags'], 'og:image': transformQuvImageToPublicURL(image, $(mediaUrl)) } }
})

const advancedTags = (item: object | undefined): Tags =>
  convertSeoModel((item as { advancedSeoData?: string } | undefined)?.advancedSeoData)
const storedTags = value($ => advancedTags($(nonTranslatedData.document_data, $(primaryPageId))))
const localizedTags = value($ => ($(isOriginalLanguage) ? {} : advancedTags($(primaryPageData))))

const adapter = value($ => getAdapter($(shownItem).itemType))
/** The values for the placeholders in templates. */
export const itemFields = value($ => {
  const { itemType, itemData } = $(shownItem)
  return fieldsOfItem(itemType, { ...itemData, context: $(seoContext) }, $(mediaUrl))
})

/** The layers that count for every page, including items with a page of their own. */
const commonLayers = value($ => ({
  siteLevelData: filterPageLevelTags(convertSiteLevelMetaTags($(siteTags).metaTags)),
  unspecifiedSchemaOverrides: $(ofNobodyKnown!),
  defaultStaticPatternSchema: getPatternBlob(ORDINARY),
  defaultItemTypePatternSchema: getPatternBlob($(shownItem).itemType),
  userPatternSchema: $(userPattern),
}))
const ownLayers = value($ => {
  const { itemData, seoData } = $(shownItem)
  const [platformLegacySeoOverrides, schemasFromLantryOverrides] = itemLayers(
    $(adapter).getLegacySeoBlob(itemData),
    seoData,
    $(isOriginalLanguage),
  )
  return { platformLegacySeoOverrides, schemasFromLantryOverrides }
})
export const pageLayers = value(
  ($): Record<string, Tags> => ({
    ...$(commonLayers),
    editorPanelLegacyData: $(adapter).getLegacySeoBlob({ context: $(seoContext) }),
    editorPanelData: $(storedTags),
    localizedEditorPanelData: $(localizedTags),
    dynamicPageData: convertDynamicPageModel($(routerHead)),
    tpaData: convertTpaModel($(input('SeoAspect/tpaData'))),
    schemasFromTPAOverrides: $(ofApplications!),
    ...$(ownLayers),
  }),
)

export const isNewPage = value($ =>
  Boolean(own($(input('SeoAspect/asNewPage')) as Record<string, boolean> | undefined, $(primaryPageId))),
)
export const mergedLayers = value($ => withoutReplacedTags(Object.values($(pageLayers)), $(runtimeValues, 'LANTRY')!))
export const countingLayers = value(($): readonly Tags[] =>
  $(isNewPage) ? Object.values({ ...$(commonLayers), ...$(ownLayers) }) : [$(mergedLayers), $(ofSiteCode!)],
)
/** The layers of a page whose tags the server has made: only changes can have come since. */
export const layersOver = (tags: Tags, $: Read): readonly Tags[] => [
  withoutReplacedTags([tags, $(ofApplications!)], $(runtimeValues, 'LANTRY')!),
  $(ofSiteCode!),
]
