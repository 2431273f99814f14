// Fetches one page document: prepared by the site-assets service, or, if that fails or takes too long, as it was
// stored and then brought up to date here.
import { firstAnswer } from '../helpers/addresses/pages'
import { reportableAddress } from '../helpers/addresses/reportable'
import type { PageDocument } from '../page/records'
import type { PageRequest } from './pageAddresses'
import { readPageDocument } from './pageDocument'
import { errorOf, type HostServices, inTime, isGone, measured, twice } from './services'

/** Two modules of the hosting service bring a stored document up to date. Without them it is used as it was stored. */
interface DataFixer {
  fix?(options: Record<string, unknown>): PageDocument
}
interface ViewModeModule {
  default?(): { execute(options: Record<string, unknown>): Promise<PageDocument> | PageDocument }
}

/** After so many milliseconds without the prepared document, the stored one is requested too. */
const PATIENCE = 10_000

type PageFetcher = (request: PageRequest, getFixerParams: () => object) => Promise<PageDocument>

export function createPageFetcher(services: HostServices): PageFetcher {
  const { fetch, loader, logger } = services
  const known = new Map<string, Promise<PageDocument>>()

  const read = async (address: string, pageId: string) => readPageDocument(await fetch(address), pageId, address)

  const loadTool = <T extends object>(name: string): Promise<T | Record<string, undefined>> =>
    inTime(loader.load(name) as Promise<T>, PATIENCE, services).catch(error => {
      logger.captureError(error, { level: 'warning', tags: { package: name } })
      return {}
    })

  const fetchStored: PageFetcher = async ({ pageId, fallbackUrls, viewMode, address }, getFixerParams) => {
    const [stored, fixer, viewModeModule] = await Promise.all([
      firstAnswer(fallbackUrls, url => read(url, pageId)),
      loadTool<DataFixer>('dorvo-data-fixer'),
      loadTool<ViewModeModule>('viewer-view-mode-json'),
    ])
    const fixerOptions = { ...getFixerParams(), pageId, pageJson: stored }
    const pageJson = fixer.fix?.(fixerOptions) ?? stored
    const options = { pageJson, viewMode, shouldCalcMeshInServer: false, isPreviewNonDS: !address }
    return viewModeModule.default?.().execute(options) ?? pageJson
  }

  const fetchPage: PageFetcher = async (request, getFixerParams) => {
    const { address, pageId } = request
    const getStored = () => measured(logger, 'data-fixer-server-fallback', () => fetchStored(request, getFixerParams))
    if (!address) return getStored()
    const prepared = measured(logger, 'data-fixer-server', () => read(address, pageId))
    const instead = inTime(prepared, PATIENCE, services).catch(error => {
      logger.captureError(errorOf(error), { level: 'warning', tags: { pageId, address: reportableAddress(address) } })
      return getStored().catch(failure => {
        // The page is gone only if nobody has it. A service that couldn't answer may still have it.
        throw isGone(error) ? failure : error
      })
    })
    // If the prepared document is late, we take whichever comes first.
    return Promise.race([prepared.catch(() => instead), instead])
  }

  return (request, getFixerParams) => {
    const key = request.address ?? `${request.viewMode} ${request.fallbackUrls[0]}`
    const asked = known.get(key) ?? twice(() => fetchPage(request, getFixerParams), services)
    known.set(key, asked)
    asked.catch(() => known.delete(key))
    return asked
  }
}
