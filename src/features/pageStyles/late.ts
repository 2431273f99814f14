// Loads the style sheets of whole pages. If the service fails, its compiler is loaded and runs here.
import { address } from '../../helpers/addresses/address'
import { firstAnswer, getJsonUrlFromJsonFileName } from '../../helpers/addresses/pages'
import { hasQuickActionsMenu } from '../../helpers/addresses/siteAssets'
import { value } from '../../model-runtime'
import type { PageDocument } from '../../page/records'
import { openExperimentNames } from '../../view-model/input/experiments'
import {
  isMobileView,
  items,
  rendererModel,
  serviceTopology,
  type ViewerSite,
  viewerModel,
} from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { askForMissing } from '../../view-model/missing'
import { pageFileNames } from '../../view-model/site/pages'
import { isPreview } from '../../view-model/site/site'
import { siteAssetsFacts } from '../../view-model/site/siteAssets'
import { originalStructure, pagesToCome } from '../../view-model/structure/structure'

/**
 * Names the compiler three times: in the query for the service, as the key of its version, and as
 * the module that is loaded here when the service fails.
 */
const MODULE = 'drapel-dorvo-flatten'
const pageTypes = ['mobile.core.components.MasterPage', 'mobile.core.components.Page']

/**
 * The ids of the master page and of all pages in the structure. The compiler also gets them, as
 * `pageIdsArray`.
 */
const pageRoots = value($ =>
  Object.values($(originalStructure))
    .filter(node => pageTypes.includes(node.componentType))
    .map(node => node.id),
)
/**
 * A page that has no entry is still to be asked for. An empty string is a finished answer without
 * styles.
 */
const sheets = items('CSSAspect/pagesCss')
/**
 * The pages without a style sheet. While another page is loading nothing is requested, because it may change the styles
 * of all.
 */
const missingSheets = value($ => ($(pagesToCome).length ? [] : $(pageRoots).filter(id => $(sheets, id) === undefined)))

/**
 * Storing even an empty text takes the page off `missingSheets`. If nothing were stored after two
 * failures, the site would go on waiting for it.
 */
const sheetRequests = askForMissing(missingSheets, async (site, pageId) => {
  const ending = pageId === 'masterPage' ? '-masterpage' : ''
  // Only `undefined` leads to the second attempt, so an empty sheet from the service is kept and
  // nothing is compiled here.
  const css =
    (await attempt(site, `drapel-site-assets${ending}`, () => fetchJson(site, sheetAddress(site, pageId)))) ??
    (await attempt(site, `drapel-site-assets-fallback${ending}`, () => compileHere(site, pageId)))
  // If both fail, the page is shown without these styles.
  site.setPageCss(pageId, css ?? '')
})

/**
 * Turns each failure into `undefined` instead of a rejection, so that the caller can go on with
 * `??`. A failed interaction is reported as an error under its name and gets no end event.
 */
async function attempt(
  site: ViewerSite,
  interactionName: string,
  getSheet: () => Promise<{ css?: unknown }>,
): Promise<string | undefined> {
  site.$call('interactionStarted', interactionName)
  try {
    const { css } = await getSheet()
    // The answer comes from outside, so its type is only known after this check. An empty text
    // passes.
    if (typeof css !== 'string') throw new Error('The answer holds no "css".')
    site.$call('interactionEnded', interactionName)
    return css
  } catch (cause) {
    site.$call('captureError', new Error('drapelSiteAssetsFetchError', { cause }), { tags: { interactionName } })
    return undefined
  }
}

/**
 * The shared facts are spread first, so the keys below them win where names meet. A revision that
 * is empty or zero becomes `undefined` and is then left out of the address.
 */
function sheetAddress(site: ViewerSite, pageCompId: string): string {
  const { $read } = site
  const topology = $read(serviceTopology)
  return address(`${topology.siteAssetsServerUrl}/pages/drapel`, [], {
    ...$read(siteAssetsFacts),
    pageCompId,
    module: MODULE,
    moduleVersion: topology.scriptsVersionsMap[MODULE],
    isMobileView: $read(isMobileView),
    getAnnotatedStyle: 'true',
    libVer: site.$call('getPackageJsonVersion', 'quv-ui-dorvo'),
    siteRevision: $read(viewerModel)?.siteRevision || undefined,
  })
}

/**
 * Makes a promise of the library's two callbacks. `T` is only the caller's expectation: nothing
 * here checks the answer against it.
 */
const fetchJson = <T>(site: ViewerSite, from: string): Promise<T> =>
  new Promise(
    (resolve, reject) =>
      void site.$call('fetch', from, undefined, 'json', resolve as (answer: unknown) => void, reject),
  )
const loadModule = <T>(site: ViewerSite, name: string): Promise<T> =>
  new Promise((resolve, reject) => void site.$call('requireFn', name, resolve as (module: unknown) => void, reject))

/**
 * `fix` may be missing, and the page's document is then compiled as it came.
 */
interface DataFixer {
  fix?(options: object): PageDocument
}
interface Flattener {
  api(environment: object): { execute(options: object): Promise<{ css?: unknown }> }
}

/**
 * Each compilation needs the master page too, with the fixer and the compiler. They load side by
 * side, and if one of them fails, the whole attempt does, which `attempt` reports.
 */
async function compileHere(site: ViewerSite, pageId: string): Promise<{ css?: unknown }> {
  const { $read } = site
  const { pageList, clientSpecMap, urlFormatModel } = $read(rendererModel)
  const documentOf = (id: string): Promise<PageDocument> =>
    firstAnswer(getJsonUrlFromJsonFileName(pageList.topology, $read(pageFileNames, id) ?? ''), from =>
      fetchJson(site, from),
    )
  const [page, masterPage, fixer, flattener] = await Promise.all([
    documentOf(pageId),
    documentOf('masterPage'),
    loadModule<DataFixer>(site, 'dorvo-data-fixer'),
    loadModule<Flattener>(site, MODULE),
  ])
  const options = {
    clientSpecMap,
    urlFormatModel,
    quickActionsMenuEnabled: hasQuickActionsMenu($read(rendererModel)),
    isViewerMode: !$read(isPreview),
    experiments: $read(openExperimentNames),
    pageIdsArray: $read(pageRoots),
  }
  // Falls back to the unfixed document also when the fixer returns nothing.
  const fixed = (id: string, pageJson: PageDocument): PageDocument =>
    fixer.fix?.({ ...options, pageId: id, pageJson }) ?? pageJson
  const { mediaRootUrl, staticMediaUrl } = $read(serviceTopology)
  // For the master page itself both keys are the same, so `pages` then holds one document instead
  // of two.
  return flattener
    .api({ topology: { mediaRootUrl, staticMediaUrl }, moduleFetcher: moduleFetcher(site) })
    .execute({
      pages: { masterPage: fixed('masterPage', masterPage), [pageId]: fixed(pageId, page) },
      getAnnotatedStyle: 'true',
      isMobileView: String($read(isMobileView)),
      libVer: '1.0.0',
    })
}

/** The modules that the compiler may load. All others are refused. */
const libraryModules = ['quv-ui-dorvo/quv-ui-dorvo.metadata.json.bundle', 'quv-ui-dorvo/drapel-preview.bundle']
/**
 * Without a slash, `lastIndexOf` gives -1 and the whole text is the name.
 */
const fileNameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1)
/**
 * Only the last part of the address is compared, and it merely picks a name from the list. An
 * address that ends in `/drapel-preview.bundle.js` loads `quv-ui-dorvo/drapel-preview.bundle`
 * through the library; the address itself isn't fetched.
 */
const moduleFetcher = (site: ViewerSite) => ({
  async fetch({ fromUrl }: { fromUrl: string }): Promise<unknown> {
    const name = libraryModules.find(module => `${fileNameOf(module)}.js` === fileNameOf(fromUrl))
    if (!name) throw new Error(`Failed to load from ${fromUrl} in DrapelAspect`)
    return loadModule(site, name)
  },
})

/**
 * The same list drives the requests and the waiting: the site isn't ready while a page is on it.
 */
export const awaited = { DrapelAspect: missingSheets }

export default part({ awaited, effects: [sheetRequests] })
