// Which outside services may hear of the visitor: those that the owner connected, as far as the visitor allows them.
import { pickBy } from 'es-toolkit'
import { holdsSecret } from '../../helpers/addresses/reportableData'
import { currentPolicy, mayReport, mayUseChannel, type ReportChannel } from '../../helpers/visitor/consent'
import { value, type Read } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { currentUrl, input } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'

/** The owner's ids stand under these names on the page's window. */
const names = [
  'googleAnalytics',
  'googleTagManager',
  'facebookRemarketing',
  'googleRemarketing',
  'yandexMetrika',
] as const
export type OwnerService = (typeof names)[number]
export type Accounts = Partial<Record<OwnerService, string>>

const page = value($ => $(windowObject) as PageWindow | undefined)
const configured = input('commonConfig/consentPolicy')
/** The page's manager knows best. The configuration changes with every choice, and so tells when to ask it again. */
const policy = value($ => {
  const inModel = $(configured)
  return currentPolicy($(page) ?? {}) ?? inModel
})
/** Somebody looks at the page. */
export const isSeen = value($ => !$(isInSSR) && $(page) !== undefined)
/** While the address holds the key to somebody's account, nobody from outside comes near it. */
const isAddressOpen = value($ => $(isSeen) && !holdsSecret($(currentUrl)?.full ?? ''))
export const mayHear = ($: Read, channel: ReportChannel): boolean =>
  $(isAddressOpen) && mayUseChannel($(policy), channel)

/** There is somebody outside who may hear of him. */
export const isCounted = value(
  $ => $(isAddressOpen) && (['analytics', 'advertising'] as const).some(kind => mayReport($(policy), kind)),
)

export const ownerAccounts = value(($): Accounts => {
  const window = $(page)
  return pickBy(Object.fromEntries(names.map(name => [name, String(window?.[name] ?? '')])), Boolean)
})
export const accounts = value(($): Accounts => pickBy($(ownerAccounts), (_, name) => mayHear($, name as OwnerService)))

/** The tag manager then loads the other services itself. */
export const isTagManagerInCharge = value($ => Boolean($(isOpen, 'bv_tagManager')))
