// What happens when the visitor comes to another page: parts that depend on its address get their data again, what
// failed is asked for again, and a page from before is there at once.
import { blogAppPartNames as names } from '../../../helpers/blogParts'
import { own } from '../../../helpers/records'
import { value } from '../../../model-runtime'
import { effect, kept, type ViewerSite } from '../../../view-model/input/inputModel'
import { contentOf, extraKey, type PackageData } from '../packageData'
import { mayAsk, place } from '../visits'
import { packageOfPart, partsHere } from './parts'

interface PartPlace {
  packageName: string
  dataId: string
}

/** These parts show something else at each address. */
const addressed: readonly unknown[] = [names.FEED, names.SINGLE_POST, names.RELATED_POSTS]
interface Shown extends PartPlace {
  location: unknown
  extra: unknown
}
/** What those parts show, by the ids of their data. */
const shown = value($ => {
  const parts = Object.values($(partsHere)).filter(({ item }) => addressed.includes(item['appPartName']))
  return Object.fromEntries(
    parts.map((part): [string, Shown] => {
      const [packageName, dataId] = [packageOfPart(part), part.item.id]
      const content = contentOf($, packageName) as PackageData
      return [dataId, { packageName, dataId, location: own(content, dataId), extra: own(content, extraKey(dataId)) }]
    }),
  )
})

/** For so many milliseconds, a page from before counts as new. Tabs stay open for days, and owners go on writing. */
const NEW = 30 * 60_000
/** What the parts showed on each page, by place, and since when. So a page from before is there at once. */
const memory = kept(() => ({
  place: undefined as string | undefined,
  shown: new Map<string, readonly Shown[]>(),
  since: new Map<string, number>(),
}))

export const visits = effect(followVisitor, $ => $(mayAsk) && [$(place), Object.values($(shown))])
function followVisitor(this: ViewerSite, here: string, parts: readonly Shown[]): void {
  const visited = this.$read(memory)
  const before = visited.place
  visited.place = here
  if (before === here) return void visited.shown.set(here, parts)
  const isOld = Date.now() - (visited.since.get(here) ?? 0) > NEW
  // To whom is offline, old posts are better than none.
  if (isOld && globalThis.navigator?.onLine !== false) {
    visited.shown.delete(here)
    visited.since.set(here, Date.now())
  }
  // Parts would ask one by one if they heard of these changes one by one.
  this.$runInBatch(() => {
    forgetFailures(this)
    // The server's own parts are those of this very address.
    if (before === undefined) return
    removePartsLocation(this, parts)
    for (const { packageName, dataId, location, extra } of visited.shown.get(here) ?? []) {
      if (location === undefined) continue
      this.setQuvappsPackageProperty(packageName, dataId, location)
      this.setQuvappsPackageProperty(packageName, extraKey(dataId), extra)
    }
  })
}

/** Removes what these parts show, and their requests. So they are asked for again. */
export function removePartsLocation(site: ViewerSite, parts: readonly PartPlace[]): void {
  if (!parts.length) return
  const requests = Object.entries(site.$model.AppPartAspect.metadata.items)
  site.$runInBatch(() => {
    for (const { packageName, dataId } of parts) {
      site.setQuvappsPackageProperty(packageName, dataId, undefined)
      site.setCompFailedRequest(packageName, dataId, undefined)
    }
    const isTheirs = (id: string): boolean => parts.some(({ dataId }) => dataId === id)
    for (const [key, { compInfosDataIds }] of requests) {
      if (compInfosDataIds.some(isTheirs)) site.setItemRequestsMetadata(key, undefined)
    }
  })
}

/** Lets everything that failed be asked for again. */
export function forgetFailures(site: ViewerSite): void {
  const { failedRequests, metadata } = site.$model.AppPartAspect
  for (const [packageName, parts] of Object.entries(failedRequests)) {
    for (const dataId of Object.keys(parts)) site.setCompFailedRequest(packageName, dataId, undefined)
  }
  for (const [key, { state }] of Object.entries(metadata.items)) {
    if (state === 'error') site.setItemRequestsMetadata(key, undefined)
  }
  for (const [packageName, state] of Object.entries(metadata.descriptor)) {
    if (state === 'error') site.setDescriptorMetadata(packageName, undefined)
  }
}
