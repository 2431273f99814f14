// Follows the tag manager's messages: what it loads, and whether that succeeded.
import { isRecord, own } from '../../helpers/records'
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { Tags } from '.'
import { channelNames } from './adapter'
import { visitOf } from './visit'

const supported: readonly unknown[] = Object.values(channelNames)

/** Reads a message of the tag manager, which is an outside script. */
const tagOf = (tag: unknown): { id: string; type: unknown } | undefined => {
  const { id, config } = isRecord(tag) ? tag : {}
  return isRecord(config) ? { id: String(id), type: config['type'] } : undefined
}

const news: Readonly<Record<string, (detail: unknown, known: Tags) => Tags | undefined>> = {
  LoadingTags(detail) {
    const tags = (Array.isArray(detail) ? detail : []).map(tagOf).filter(tag => tag && supported.includes(tag.type))
    return Object.fromEntries(tags.map(tag => [tag!.id, { name: String(tag!.type) }]))
  },
  TagLoaded: settled('success'),
  TagLoadError: settled('error'),
}
function settled(loadStatus: 'success' | 'error') {
  return (detail: unknown, known: Tags): Tags | undefined => {
    const tag = tagOf(isRecord(detail) ? detail['embed'] : undefined)
    return tag && { ...known, [tag.id]: { name: String(tag.type), loadStatus } }
  }
}

export function hearOfTags(site: ViewerSite, name: string, detail: unknown): void {
  const tags = own(news, name)?.(detail, site.$model.AnalyticsAspect.loadedScripts)
  if (!tags) return
  // More services come once the visitor has consented, and events may have been sent before.
  visitOf(site).isConnected = false
  site.$runInBatch(() => {
    site.setLoadedScripts(tags)
    if (Object.values(tags).every(tag => tag.loadStatus)) site.setIsTagManagerReady(true)
  })
}
