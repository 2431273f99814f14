// Reports how the first visible pictures load: every three seconds, and once all of them have loaded or failed.
import { toQueryString } from '../../helpers/addresses/address'
import type { SiteData } from '../siteData'
import { sendOwnQuery, shouldIncludeInSampleRatio } from './logger'
import { performanceUtility } from './performance'

interface ReportedImage {
  id: string
  /** Settles with the `load` or `error` event of the picture. */
  promise?: Promise<unknown> | undefined
}
interface Failure {
  /** The time since the page started to load, in milliseconds. */
  d: number
  url: string
}

const TICK = 3000
const MOST_TICKS = 10
const MOST_ENDS = 10
const MOST_FAILURES = 8
const [PROGRESS, SUCCESS, FAILURE] = [11, 12, 13]

type Status = 'waiting' | 'loading' | 'settled' | 'over'
interface SiteReports {
  current?: ImageReport
  /** For each picture that was counted, the id of the page it was counted on. */
  seen: Map<string, string>
}

class ImageReport {
  private status: Status = 'waiting'
  private timer: ReturnType<typeof setInterval> | undefined
  private ticks = 0
  private ends = 0
  private readonly counts = { total: 0, success: 0, size: 0 }
  private readonly failures: Failure[] = []
  private told = 0

  constructor(
    private readonly site: SiteData,
    readonly pageId: string,
    private readonly seen: Map<string, string>,
  ) {}

  add(images: readonly ReportedImage[]): void {
    const counted = images.filter(
      ({ id }) => !this.seen.has(id) || (this.status === 'waiting' && this.seen.get(id) === this.pageId),
    )
    for (const { id } of counted) this.seen.set(id, this.pageId)
    this.counts.total += counted.length
    if (this.status === 'waiting') {
      this.status = 'loading'
      this.timer = setInterval(() => this.tick(), TICK)
      this.checkEnd()
    }
    for (const { promise } of counted) {
      Promise.resolve(promise).then(
        event => this.settle(event, true),
        event => this.settle(event, false),
      )
    }
  }

  end(): void {
    clearInterval(this.timer)
    this.status = 'over'
  }

  private tick(): void {
    this.send(PROGRESS, {
      i: ++this.ticks,
      sn: this.counts.success,
      fn: this.failures.length,
      fd: JSON.stringify({ a: this.failures.slice(this.told).slice(0, MOST_FAILURES) }),
    })
    this.told = this.failures.length
    if (this.ticks === MOST_TICKS) this.end()
  }

  private settle(event: unknown, hasCome: boolean): void {
    const { canceled, target } = (event ?? {}) as { canceled?: boolean; target?: { src?: string } }
    if (this.status === 'over' || canceled) return
    const address = target?.src ?? ''
    if (hasCome) {
      this.counts.success++
      this.counts.size += address ? performanceUtility.getResourceSize(address) : 0
    } else {
      this.failures.push({ d: this.site['biData'].getTime().totalLoadingTime, url: fileOf(address) })
    }
    this.checkEnd()
  }

  /** Reports once all pictures have loaded or failed. Pictures can be added later, so this can happen several times. */
  private checkEnd(): void {
    const { total, success } = this.counts
    if (this.ends >= MOST_ENDS || total !== success + this.failures.length) return
    this.ends++
    clearInterval(this.timer)
    this.status = 'settled'
    if (!this.failures.length) return this.send(SUCCESS)
    this.send(FAILURE, { fn: this.failures.length, fd: JSON.stringify({ a: this.failures.slice(0, MOST_FAILURES) }) })
  }

  private send(evid: number, more: Record<string, string | number> = {}): void {
    const { site, pageId, counts } = this
    const session = site['quvBiSession']
    sendOwnQuery(
      site,
      'm',
      toQueryString({
        src: 29,
        d: site['biData'].getTime().totalLoadingTime,
        tn: counts.total,
        sid: site['siteId'],
        msid: site['rendererModel'].metaSiteId,
        pid: pageId,
        pn: site['biData'].getPageNumber(),
        vsi: session.viewerSessionId,
        vid: session.visitorId ?? '',
        s: counts.size < 0 ? '' : Math.round(counts.size / 1024),
        evid,
        ...more,
      }),
    )
  }
}

/** The end of a picture's address, starting at the version. Without a version, only the file name. */
const fileOf = (address: string): string => /\/(v[\d.]+\/.*)/.exec(address)?.[1] ?? address.split('/').at(-1) ?? ''

const reports = new WeakMap<SiteData, SiteReports>()

/** Adds pictures to the report of the current page. Each page that the visitor opens has its own report. */
export function imagesBi(site: SiteData, images: readonly ReportedImage[], ratio = 10): ImageReport | undefined {
  const isSilent = typeof window === 'undefined' || site['currentUrl'].query?.suppressbi === 'true'
  if (isSilent || !site['isViewerMode']() || !shouldIncludeInSampleRatio(site, ratio)) return undefined
  const known: SiteReports = reports.get(site) ?? { seen: new Map() }
  reports.set(site, known)
  const pageId: string = site['biData'].getPageId()
  if (known.current?.pageId !== pageId) {
    known.current?.end()
    known.current = new ImageReport(site, pageId, known.seen)
  }
  known.current.add(images)
  return known.current
}
