// Renews the signed instances of applications before they expire, for as long as the page lives.
import { clamp } from 'es-toolkit'
import { isRecord, own } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import type { MetaSiteEntry } from '../../page/records'
import { effect, input, kept, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { instanceOf } from '../../view-model/site/applicationData'
import { isTemplate } from '../../view-model/site/site'
import { askForTable } from './answers'

const MINUTE = 60_000
/** So long before they expire, they are renewed. */
const AHEAD = 30 * MINUTE
/** Timers can't wait longer. */
const LONGEST = 2 ** 31 - 1
const META_SITE = '-666'

/** The site's own entry. Its instance lets the page renew all others, and all expire when it does. */
const metaSite = ($: Read): MetaSiteEntry | undefined =>
  own($(rendererModel).clientSpecMap, META_SITE) as MetaSiteEntry | undefined

const expiry = value($ =>
  $(isTemplate) ? '' : $(input('ClientSpecMapAspect/instancesExpirationDate')) || metaSite($)?.expirationDate || '',
)
const plan = kept(() => ({ timer: undefined as ReturnType<typeof setTimeout> | undefined, hurries: 0 }))

export const renewal = effect(planRenewal, $ => Boolean($(expiry)) && [$(expiry)])
function planRenewal(this: ViewerSite, date: string): void {
  const planned = this.$read(plan)
  clearTimeout(planned.timer)
  const due = Date.parse(date) - Date.now() - AHEAD
  if (Number.isNaN(due)) return
  // After a failure it is due at once, and always if the visitor's clock is fast. Then we wait longer each time.
  if (due > MINUTE) planned.hurries = 0
  planned.timer = setTimeout(() => renew(this), clamp(due, MINUTE * 2 ** planned.hurries, LONGEST))
}

function renew(site: ViewerSite): void {
  site.$read(plan).hurries++
  const again = (): void => planRenewal.call(site, site.$read(expiry))
  const arrived = (answer: unknown): void => {
    const table = isRecord(answer) ? (answer['clientSpecMap'] ?? answer) : undefined
    if (isRecord(table)) site.$runInBatch(() => takeInstances(site, table))
    again()
  }
  askForTable(site, arrived, again, instanceOf(site.$read, metaSite(site.$read)))
}

function takeInstances(site: ViewerSite, table: Record<string, unknown>): void {
  const instances = Object.entries(table).flatMap(([id, entry]) =>
    isRecord(entry) && typeof entry['instance'] === 'string' ? [[id, entry['instance']] as const] : [],
  )
  site.setInstanceMap(Object.fromEntries(instances))
  const expires = own(own(table as Record<string, Record<string, unknown>>, META_SITE), 'expirationDate')
  if (typeof expires === 'string') site.setInstancesExpirationDate(expires)
}

export default part({ effects: [renewal] })
