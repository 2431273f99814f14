// Helpers for the tables of all services: they read an event's fields and rename them.
import { isRecord, own } from '../../../helpers/records'

/** The arguments for a service, one list for each call. */
export type Calls = readonly (readonly unknown[])[]
/** The fields of an event. They come from applications and site code, so they can hold anything. */
export type Fields = Readonly<Record<string, unknown>>

export interface EventContext {
  isFirstVisit?: boolean
  /** The application that reports. */
  appDefId?: string
}
export interface TranslatorOptions {
  context: EventContext
  /** The settings with which the service was registered. */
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

/**
 * Renames fields by a table like `{ title: 'page_title' }`, and drops all others. Owners' dimensions and metrics,
 * numbered from 1 to 200, can be kept.
 */
export const renamed = (fields: Fields, names: Readonly<Record<string, string>>, keepsCustom = false): Fields =>
  Object.fromEntries(
    Object.entries(filled(fields)).flatMap(([name, value]) => {
      const target = own(names, name) ?? (keepsCustom && isCustom(name) ? name : undefined)
      return target ? [[target, value]] : []
    }),
  )
const isCustom = (name: string): boolean => /^(?:dimension|metric)(?:[1-9]\d?|1\d\d|200)$/.test(name)

export const sameNames = (names: string): Readonly<Record<string, string>> =>
  Object.fromEntries(names.split(' ').map(name => [name, name]))

/** The products of an event. */
export const contentsOf = ({ contents }: Fields): Fields[] => (Array.isArray(contents) ? contents.filter(isRecord) : [])

/** The fields of a purchase beside its products. */
export const purchaseOf = (fields: Fields): Fields =>
  filled(pick(fields, ['id', 'affiliation', 'revenue', 'tax', 'shipping', 'coupon']))

export const numberOf = (value: unknown): number => Number.parseFloat(String(value)) || 0
