// The parts of blogs and menus on this page and in its frame, and what each of them still needs.
import { blogAppPartNames } from '../../../helpers/blogParts'
import { isRecord, own } from '../../../helpers/records'
import { type Read, record, value } from '../../../model-runtime'
import { input, isMobileView, viewerModel } from '../../../view-model/input/inputModel'
import { urlFormat } from '../../../view-model/site/addresses'
import { applications } from '../../../view-model/site/applications'
import { currentLanguage, visitorLanguage } from '../../../view-model/site/languages'
import { primaryPage, primaryPageId } from '../../../view-model/site/site'
import { compData } from '../../../view-model/structure/component'
import { APP_PART } from '../../../view-model/structure/componentTypes'
import { compIdsByType, structure } from '../../../view-model/structure/structure'
import { contentOf, getDataByPath, packages, type Store } from '../packageData'
import { appPageParams } from '../pageParams'
import { getBlogCategoriesFromPackageData } from './categories'
import { notFoundPicture, youTubePicture } from './filmPictures'
import type { AppPart, RequestContext } from './kinds'
import type { Post } from './posts'

export const BLOG = 'blog'
/** What a blog needs besides the data of its parts, by the places in its data. Their failures are kept like others. */
export const CATEGORIES = 'categories'
export const TAG_NAMES = 'tagNames'
const aspect = input('AppPartAspect')
const itemRequests = input('AppPartAspect/metadata/items')

export const partIdsHere = value($ =>
  ($(compIdsByType, APP_PART) ?? []).filter(id =>
    ['masterPage', $(primaryPageId)].includes($(structure, id)?.metaData?.pageId),
  ),
)
/** The parts by component id. Those whose application is gone are left out, and stay empty. */
export const partsHere = record($ =>
  Object.fromEntries(
    $(partIdsHere).flatMap((id): [string, AppPart][] => {
      const item = compData(id, $)
      const application = $(applications, item ? String(item['appInnerID']) : undefined)
      return item && application?.packageName ? [[id, { item, application }]] : []
    }),
  ),
)
export const packageOfPart = ({ application }: AppPart): string => application.packageName!

/** The post that this page is about. It is undefined until the data has arrived, and null if no such post exists. */
export const shownPost = value(($): Post | null | undefined => {
  const part = Object.values($(partsHere)).find(({ item }) => item['appPartName'] === blogAppPartNames.SINGLE_POST)
  const content = part && contentOf($, packageOfPart(part))
  const location = part && content?.[part.item.id]
  if (location === undefined) return undefined
  const found = getDataByPath(content, location)
  // In the place of a missing post there is an empty list.
  return isRecord(found) ? (found as unknown as Post) : null
})

/** The blog's entry in the site's table of applications. */
export const blogStore = value($ =>
  Object.values($(applications)).find(({ packageName, type }) => (packageName || type) === BLOG),
)

interface ClassicPackage {
  appPartCommonDataManager?: { getAppPartCommonDataItem(dataId: string, name: string, otherwise: number): number }
}
/** The shown page of a part. A package from outside keeps such numbers itself. */
function pageNumberIn($: Read, dataId: string): number {
  const manager = ($(aspect).quvappsClassics as ClassicPackage | null | undefined)?.appPartCommonDataManager
  return manager?.getAppPartCommonDataItem(dataId, 'currentPageNumber', 1) ?? own($(aspect).pageNumbers, dataId) ?? 1
}

export const requestContext = value(
  ($): RequestContext => ({
    base: new URL($(viewerModel).externalBaseUrl).origin,
    isMobileView: $(isMobileView),
    isSlashFormat: $(urlFormat) === 'slash',
    page: $(primaryPage),
    appPageParams: $(appPageParams),
    visitorLanguage: $(visitorLanguage) ?? 'en',
    around: { language: $(currentLanguage)?.languageCode ?? 'en', notFoundUrl: $(notFoundPicture), youTubePicture },
    categories: getBlogCategoriesFromPackageData(contentOf($, BLOG)),
    pageNumberOf: dataId => pageNumberIn($, dataId),
  }),
)

export const isFailed = ($: Read, packageName: string, dataId: string): boolean =>
  own(own($(aspect).failedRequests, packageName), dataId) === true
export const isLoading = ($: Read, dataId: string): boolean =>
  Object.values($(itemRequests)).some(
    ({ state, compInfosDataIds }) => state === 'loading' && compInfosDataIds.includes(dataId),
  )
/** Whether a part's data, or another entry of its package, is neither there nor on its way. */
export const isDue = ($: Read, packageName: string, key: string): boolean =>
  own(own($(packages) as Store, packageName), key) === undefined && !isFailed($, packageName, key) && !isLoading($, key)
