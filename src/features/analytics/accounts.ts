// Decides which services may learn of the visit: those that the owner has connected and the visitor allows.
import { pickBy } from 'es-toolkit'
import { holdsSecret } from '../../helpers/addresses/secrets'
import { currentPolicy, mayReport, mayUseChannel, type ReportChannel } from '../../helpers/visitor/consent'
import { type Read, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { currentUrl, input } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'

/** The names on the page's window that hold the owner's account ids. */
const names = [
  'googleAnalytics',
  'googleTagManager',
  'facebookRemarketing',
  'googleRemarketing',
  'yandexMetrika',
] as const
export type OwnerService = (typeof names)[number]
export type Accounts = Partial<Record<OwnerService, string>>

const page = value($ => $(windowObject) as Window | undefined)
const configured = input('commonConfig/consentPolicy')
/**
 * The visitor's consent, from the page's consent manager. The configuration is read because it changes with every
 * choice, so that the manager is asked again.
 */
const policy = value($ => {
  const inModel = $(configured)
  return currentPolicy($(page) ?? {}) ?? inModel
})
/** Whether the page is in a browser, and not drawn by the server. */
export const isSeen = value($ => !$(isInSSR) && $(page) !== undefined)
/**
 * Whether the address is free of secrets. While it contains a key to somebody's account, no outside service is loaded.
 */
const isAddressOpen = value($ => $(isSeen) && !holdsSecret($(currentUrl)?.full ?? ''))
export const mayHear = ($: Read, channel: ReportChannel): boolean =>
  $(isAddressOpen) && mayUseChannel($(policy), channel)

/** Whether the visitor lets anybody count the visit. */
export const isCounted = value(
  $ => $(isSeen) && (['analytics', 'advertising'] as const).some(kind => mayReport($(policy), kind)),
)

export const ownerAccounts = value(($): Accounts => {
  const window = $(page)
  return pickBy(Object.fromEntries(names.map(name => [name, String(window?.[name] ?? '')])), Boolean)
}, {})
export const accounts = value(
  ($): Accounts => pickBy($(ownerAccounts), (_, name) => mayHear($, name as OwnerService)),
  {},
)

/** The tag manager then loads the other services itself. */
export const isTagManagerInCharge = value($ => Boolean($(isOpen, 'bv_tagManager')))
