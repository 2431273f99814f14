// Starts two modules of the hosting service for external components. One records visits, the other stores data for
// iframes.
import { fromFrame } from '../../frames/door'
import { isRecord } from '../../helpers/records'
import { currentPolicy, mayUseChannel } from '../../helpers/visitor/consent'

/** Loads a module and uses it. The page also works without the module, so a failure is only a warning. */
function withModule(name: string, use: (module: any) => void): void {
  window.requirejs?.([name], use, error => console.warn(`The page goes on without the module "${name}".`, error))
}

export const fullStory = {
  /** Starts recording the visit, if the visitor has agreed to it. */
  start(): void {
    if (!mayUseChannel(currentPolicy(window), 'sessionRecording')) return
    withModule('quvFullstoryLoader', start => start({ label: 'dorvo-viewer', iframe: true, spec: 'sv_fullstory' }))
  },
}

interface FrameComponent {
  getIframe?(): HTMLIFrameElement | null | undefined
  getAppData?(): { appDefinitionId?: string } | undefined
}
interface StorageSiteApi {
  getComponentById(id: string): FrameComponent | null | undefined
  getSiteData(): { getMetaSiteId(): string }
}
interface StorageRequest {
  namespace?: string
  scope?: string
}

export const storageBridgeWrapper = {
  /** Starts storing data for iframes. Each app has a separate store on each site. */
  init(site: StorageSiteApi): void {
    const applicationOf = (id: unknown): string | undefined =>
      typeof id === 'string' ? site.getComponentById(id)?.getAppData?.()?.appDefinitionId : undefined
    /** Whether the message really comes from the iframe of that component. The id alone could be forged. */
    const isFromItsFrame = (id: unknown, given: readonly unknown[]): boolean => {
      const frame = site.getComponentById(String(id))?.getIframe?.()
      return given.some(item => isMessage(item) && fromFrame(item, frame))
    }
    const accepts = (...given: unknown[]): boolean =>
      applicationOf(given[2]) !== undefined && isFromItsFrame(given[2], given)
    const placed = (request: StorageRequest, ...given: unknown[]): StorageRequest =>
      Object.assign(request, { namespace: applicationOf(given[2]), scope: site.getSiteData().getMetaSiteId() })
    withModule('storage-bridge', ({ FrameStorageListener }) => new FrameStorageListener().start(accepts, placed))
  },
}
const isMessage = (item: unknown): item is MessageEvent => isRecord(item) && 'source' in item && 'origin' in item
