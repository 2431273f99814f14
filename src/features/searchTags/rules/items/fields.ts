// Reads the fields of an item for templates. A table says where each field is in the item's record.
import { own } from '../../../../helpers/records'
import type { SeoFieldValues } from '../placeholders'
import type { SeoTagPayload } from '../tags'
import { setDescription, setTitle } from '../values'

/** An item's record from its application, with the page's context under "context". */
export type ItemRecord = Readonly<Record<string, unknown>>

/** The value at a path with dots. Steps can be positions in a list. */
export const raw =
  (path: string) =>
  (item: unknown): any =>
    path.split('.').reduce<any>((found, step) => (typeof found === 'object' ? own(found, step) : undefined), item)

export const textAt = (item: unknown, path: string): string => String(raw(path)(item) ?? '')

/** The value of the first path that has one. */
export const either =
  (...paths: string[]) =>
  (item: ItemRecord): string =>
    paths.map(path => textAt(item, path)).find(Boolean) ?? ''
export const eitherRaw =
  (...paths: string[]) =>
  (item: ItemRecord): unknown =>
    paths.map(path => raw(path)(item)).find(Boolean) ?? ''
export const firstSigns =
  (count: number, path: string) =>
  (item: ItemRecord): string =>
    textAt(item, path).slice(0, count)

/** Where a field comes from: a path to a text, or a function. Without an origin, the field exists but has no value. */
type Origin = string | ((item: ItemRecord, mediaUrl: string) => unknown)
export type Fields = Readonly<Record<string, readonly [key: string, origin?: Origin]>>

const valuesOf = (fields: Fields, item: ItemRecord, mediaUrl: string): Record<string, unknown> =>
  Object.fromEntries(
    Object.values(fields).flatMap(([key, origin]) =>
      origin === undefined ? [] : [[key, typeof origin === 'string' ? textAt(item, origin) : origin(item, mediaUrl)]],
    ),
  )

/** A field as the editor of templates lists it. */
interface FieldKey {
  key: string
  userVisibility: boolean
}
function keysOf(fields: Fields, offered: string): FieldKey[] {
  const visible = offered.split(' ')
  return Object.values(fields).map(([key]) => ({ key, userVisibility: visible.includes(key) }))
}

export interface SeoItemAdapter {
  /** The keys of the fields, by their names in code. */
  IDs: Readonly<Record<string, string>>
  getData(item: ItemRecord, mediaUrl: string): SeoFieldValues
  /** The tags that older applications store in the item. */
  getLegacySeoBlob(itemData: ItemRecord): SeoTagPayload | undefined
  getBiData(item: ItemRecord): Record<string, unknown> | undefined
  getKeys(options?: { exposeBusinessKeys?: boolean }): FieldKey[]
  getSlug(item: ItemRecord): string
  updateItemDataWithSlug(item: ItemRecord, slug: string): ItemRecord
}

interface Described extends Partial<SeoItemAdapter> {
  fields: Fields
  /** The keys that the site's owner can use in templates, separated by spaces. */
  offered?: string
}
export const adapterOf = ({ fields, offered = '', ...more }: Described): SeoItemAdapter => ({
  IDs: Object.fromEntries(Object.entries(fields).map(([name, [key]]) => [name, key])),
  getData: (item, mediaUrl) => valuesOf(fields, item, mediaUrl),
  getLegacySeoBlob: () => undefined,
  getBiData: () => undefined,
  getKeys: () => keysOf(fields, offered),
  getSlug: () => '',
  updateItemDataWithSlug: item => item,
  ...more,
})

/** Title and description in the form that applications used before there were templates. */
export const legacyTags = (itemData: ItemRecord): SeoTagPayload =>
  setDescription(
    setTitle(undefined, textAt(itemData, 'legacySeoData.title')),
    textAt(itemData, 'legacySeoData.description'),
  )
