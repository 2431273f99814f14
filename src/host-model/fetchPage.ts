// Gets one page document: as the site-assets service prepares it, or else as it was stored, brought up to date here.
import { isRecord } from '../coreUtils/records'
import { reportableAddress } from '../coreUtils/safeAddress'
import type { PageDocument } from '../page/records'
import type { PageRequest } from './pageAddresses'
import { errorOf, twice, type HostServices } from './services'

/** Modules of the hosting service. Where they are missing, a document serves as it was stored. */
interface DataFixer {
  fix?(options: Record<string, unknown>): PageDocument
}
interface ViewModeModule {
  default?(): { execute(options: Record<string, unknown>): Promise<PageDocument> | PageDocument }
}

type PageFetcher = (request: PageRequest, getFixerParams: () => object) => Promise<PageDocument>

export function createPageFetcher(services: HostServices): PageFetcher {
  const { fetch, loader, logger } = services
  const known = new Map<string, Promise<PageDocument>>()

  const measured = async <T>(name: string, act: () => Promise<T>): Promise<T> => {
    logger.interactionStarted(name)
    const result = await act()
    logger.interactionEnded(name)
    return result
  }
  const read = async (address: string): Promise<PageDocument> => readPageDocument(await fetch(address), address)

  const fetchStored: PageFetcher = async ({ fallbackUrls, viewMode, address }, getFixerParams) => {
    const [stored, fixer, viewModeModule] = await Promise.all([
      firstOf(fallbackUrls, read),
      loader.load('dorvo-data-fixer') as Promise<DataFixer>,
      loader.load('viewer-view-mode-json') as Promise<ViewModeModule>,
    ])
    const fixerOptions = { ...getFixerParams(), pageId: stored.structure.id ?? 'masterPage', pageJson: stored }
    const pageJson = fixer.fix?.(fixerOptions) ?? stored
    const options = { pageJson, viewMode, shouldCalcMeshInServer: false, isPreviewNonDS: !address }
    return viewModeModule.default?.().execute(options) ?? pageJson
  }

  const fetchPage: PageFetcher = async (request, getFixerParams) => {
    const { address } = request
    const getStored = () => measured('data-fixer-server-fallback', () => fetchStored(request, getFixerParams))
    if (!address) return getStored()
    try {
      return await measured('data-fixer-server', () => read(address))
    } catch (error) {
      const tags = { pageId: request.pageId, address: reportableAddress(address) }
      logger.captureError(errorOf(error), { level: 'warning', tags })
      return getStored()
    }
  }

  return (request, getFixerParams) => {
    const key = request.address ?? request.fallbackUrls[0]!
    const asked = known.get(key) ?? twice(() => fetchPage(request, getFixerParams), services)
    known.set(key, asked)
    asked.catch(() => known.delete(key))
    return asked
  }
}

async function firstOf<T>([address, ...others]: readonly string[], ask: (address: string) => Promise<T>): Promise<T> {
  if (address === undefined) throw new Error('The page list names no place for page documents.')
  try {
    return await ask(address)
  } catch (error) {
    if (!others.length) throw error
    return firstOf(others, ask)
  }
}

function readPageDocument(json: unknown, address: string): PageDocument {
  if (isRecord(json) && isRecord(json['structure']) && isRecord(json['data'])) return json as unknown as PageDocument
  throw new Error(`${address.split('?')[0]} is no page document. Open it to see what the server sent.`)
}
