// Renews the signed instances of applications before they expire, for as long as the page lives.
import { clamp } from 'es-toolkit'
import { isRecord, own } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import type { MetaSiteEntry } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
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
const plan = kept(site => {
  const window = site.$read(windowObject)
  const look = (): void => void (window?.document.hidden || lookAgain(site))
  window?.document?.addEventListener?.('visibilitychange', look)
  window?.addEventListener?.('online', look)
  return { timer: undefined as ReturnType<typeof setTimeout> | undefined, hurries: 0 }
})
const timeLeft = (date: string): number => Date.parse(date) - Date.now()

export const renewal = effect(planRenewal, $ => Boolean($(expiry)) && [$(expiry)])
function planRenewal(this: ViewerSite, date: string): void {
  const planned = this.$read(plan)
  clearTimeout(planned.timer)
  const due = timeLeft(date) - AHEAD
  if (Number.isNaN(due)) return
  // After a failure it is due at once, and always if the visitor's clock is fast. Then we wait longer each time.
  if (due > MINUTE) planned.hurries = 0
  planned.timer = setTimeout(() => renew(this), clamp(due, MINUTE * 2 ** planned.hurries, LONGEST))
}

/** Timers stand still while the device sleeps, so who comes back may find instances that have expired meanwhile. */
function lookAgain(site: ViewerSite): void {
  const date = site.$read(expiry)
  if (timeLeft(date) <= AHEAD) renew(site)
  else planRenewal.call(site, date)
}

function renew(site: ViewerSite): void {
  site.$read(plan).hurries++
  const again = (): void => planRenewal.call(site, site.$read(expiry))
  const arrived = (answer: unknown): void => {
    const table = isRecord(answer) ? (answer['clientSpecMap'] ?? answer) : undefined
    if (isRecord(table)) site.$runInBatch(() => takeInstances(site, table))
    again()
  }
  // One that has expired itself proves nothing anymore. Then the cookies say who asks.
  const isValid = timeLeft(site.$read(expiry)) > 0
  askForTable(site, arrived, again, isValid ? instanceOf(site.$read, metaSite(site.$read)) : undefined)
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
