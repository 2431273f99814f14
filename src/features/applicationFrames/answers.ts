// The table of applications, with their rights and signed instances. It is loaded anew when a member logs in or out, and
// when an application asks for a fresh instance.
import { address, withoutProtocol } from '../../helpers/addresses/address'
import { isRecord, own } from '../../helpers/records'
import { value } from '../../model-runtime'
import type { ClientSpecMap } from '../../page/records'
import { input, kept, type ViewerSite, viewerModel } from '../../view-model/input/inputModel'
import { instanceOf } from '../../view-model/site/applicationData'
import { applications } from '../../view-model/site/applications'
import { isPreview, primaryPageId } from '../../view-model/site/site'
import { tellEach } from '../../view-model/tellEach'
import { type FrameComponent, tellEvent } from '../frameNotices'

type Answered = (answer: unknown) => void

const identity = ['visitorId', 'siteMemberId'] as const
const session = ['svSession', 'hs', 'ctToken'] as const

/** Who has the table. The editor has its own for its preview. Without a protocol, that of the page counts. */
const tableAddress = value($ =>
  $(isPreview)
    ? '/_api/quv-html-editor-webapp/fetch-editor-client-spec-map'
    : `//${withoutProtocol(address($(viewerModel).externalBaseUrl, ['_api', 'dynamicmodel']))}`,
)

/** Asks for the table. Who it is for follows from the cookies, or from an instance. */
export function askForTable(site: ViewerSite, arrived: Answered, failed: Answered, instance?: string): void {
  const options: RequestInit = {
    credentials: 'include',
    cache: 'no-store',
    ...(instance && { headers: { Authorization: instance } }),
  }
  site.$call('fetch', site.$read(tableAddress), options, 'json', arrived, failed)
}

/** Reloads can overlap. */
const reloads = kept(() => ({ running: 0 }))
function countReload(site: ViewerSite, change: 1 | -1): void {
  const running = (site.$read(reloads).running += change)
  site.setIsDuringClientSpecMapReload(running > 0)
}

/** The callback is always called, also after a failure. */
export function reloadClientSpecMap(this: ViewerSite, callback: Answered = () => {}): void {
  countReload(this, 1)
  const arrived = (answer: unknown): void => {
    tellEach(this, this.$read(plugins), tell => tell())
    this.$runInBatch(() => {
      countReload(this, -1)
      if (isRecord(answer)) takeOver(this, answer)
    })
    callback(answer)
  }
  const failed = (error: unknown): void => {
    countReload(this, -1)
    callback(error)
  }
  askForTable(this, arrived, failed)
}

function takeOver(site: ViewerSite, answer: Record<string, any>): void {
  site.setIsAfterClientSpecMapReload(true)
  for (const name of identity) if (answer[name] !== undefined) site.updateQuvBiSessionProperty(name, answer[name])
  for (const name of session) if (answer[name] !== undefined) site.updateSessionInfoProperty(name, answer[name])
  if (!isRecord(answer['clientSpecMap'])) return
  // Instances from before the login would win over those in the new table.
  site.setInstanceMap({})
  site.setInstancesExpirationDate('')
  site.updateClientSpecMap(answer['clientSpecMap'] as ClientSpecMap)
}

/** Who waits for a fresh instance, by application. Each has one request at a time. */
const awaiting = kept(() => new Map<string, ((instance?: string) => void)[]>())
/** Gets a fresh instance for one application. If none comes, the callback gets nothing. */
export function generateNewAppInstance(
  this: ViewerSite,
  id: string | number,
  callback: (instance?: string) => void = () => {},
): void {
  const [key, all] = [String(id), this.$read(awaiting)]
  const others = all.get(key)
  if (others) return void others.push(callback)
  all.set(key, [callback])
  const tell = (instance?: string): void => {
    const hearers = all.get(key)!
    all.delete(key)
    tellEach(this, hearers, hear => hear(instance))
  }
  const arrived = (answer: unknown): void => {
    const entry = own(own(answer as Record<string, Record<string, unknown>>, 'clientSpecMap'), key)
    const instance = own(entry as Record<string, unknown> | undefined, 'instance')
    if (typeof instance !== 'string') return tell()
    this.setAppInstance(key, instance)
    tell(instance)
  }
  askForTable(this, arrived, () => tell())
}

// ---- Who hears of it

const plugins = kept((): (() => void)[] => [])
/** Calls back after each reload of the table that is answered while the visitor sees this page. */
export function registerReloadSpecMapPlugin(this: ViewerSite, pageId: string, callback: () => void): void {
  this.$read(plugins).push(() => this.$read(primaryPageId) === pageId && callback())
}

/** Tells a component of an application whenever its instance changes, until the returned function is called. */
export function hearInstance(site: ViewerSite, applicationId: unknown, component: FrameComponent): () => void {
  const read = (): string | undefined => instanceOf(site.$read, site.$read(applications, String(applicationId)))
  let before = read()
  const tell = (): void => {
    const instance = read()
    if (!instance || instance === before) return
    before = instance
    tellEvent(component, 'INSTANCE_CHANGED', { instance })
  }
  const ends = [site.$watch(applications, tell), site.$watch(renewed, tell)]
  return () => ends.forEach(end => end())
}
const renewed = input('ClientSpecMapAspect/appInstanceMap')

interface Hearer extends FrameComponent {
  props: { id: string; compData?: { applicationId?: unknown } }
}
const hearers = kept(() => new Map<string, () => void>())
export function unRegisterToInstanceChanged(this: ViewerSite, { props: { id } }: Hearer): void {
  this.$read(hearers).get(id)?.()
  this.$read(hearers).delete(id)
}
/** For components of external packages. */
export function registerToInstanceChanged(this: ViewerSite, component: Hearer): void {
  unRegisterToInstanceChanged.call(this, component)
  const { id, compData } = component.props
  this.$read(hearers).set(id, hearInstance(this, compData?.applicationId, component))
}
