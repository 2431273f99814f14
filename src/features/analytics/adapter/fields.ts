// What the tables of all services share: how they read an event's fields, and how they rename them.
import { isRecord, own } from '../../../helpers/records'

/** What a service is called with, one list for each call. */
export type Calls = readonly (readonly unknown[])[]
/** Event fields come from applications and from the site's own code: anything may stand in them. */
export type Fields = Readonly<Record<string, unknown>>

export interface EventContext {
  isFirstVisit?: boolean
  /** The application that reports. */
  appDefId?: string
}
export interface TranslatorOptions {
  context: EventContext
  /** Of the service, as whoever registered it gave them. */
  config: Fields
  /** Page views go to services that usually count them by themselves. */
  reportToManagedChannels?: boolean
}
export type EventTable = Readonly<Record<string, (fields: Fields, options: TranslatorOptions) => Calls>>

export const isFull = (value: unknown): boolean =>
  value !== undefined && value !== null && value !== false && value !== ''
export const filled = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => isFull(value)))
export const pick = (fields: Fields, names: readonly string[]): Fields =>
  Object.fromEntries(names.map(name => [name, own(fields, name)]))
export const without = (fields: Fields, ...names: string[]): Fields =>
  Object.fromEntries(Object.entries(fields).filter(([name]) => !names.includes(name)))

/** `{ title: 'page_title' }` and names that stay. Owners number their own dimensions and metrics from 1 to 200. */
export const renamed = (fields: Fields, names: Readonly<Record<string, string>>, keepsCustom = false): Fields =>
  Object.fromEntries(Object.entries(filled(fields)).flatMap(([name, value]) => {
    const target = own(names, name) ?? (keepsCustom && isCustom(name) ? name : undefined)
    return target ? [[target, value]] : []
  }))
const isCustom = (name: string): boolean => /^(?:dimension|metric)(?:[1-9]\d?|1\d\d|200)$/.test(name)

export const sameNames = (names: string): Readonly<Record<string, string>> =>
  Object.fromEntries(names.split(' ').map(name => [name, name]))

/** The products of an event. */
export const contentsOf = ({ contents }: Fields): Fields[] => (Array.isArray(contents) ? contents.filter(isRecord) : [])

/** What a purchase tells beside its products. */
export const purchaseOf = (fields: Fields): Fields =>
  filled(pick(fields, ['id', 'affiliation', 'revenue', 'tax', 'shipping', 'coupon']))

export const numberOf = (value: unknown): number => Number.parseFloat(String(value)) || 0
