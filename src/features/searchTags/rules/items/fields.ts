// Fields of an item by name, for templates. A table says where each stands in the item's record.
import { own } from '../../../../helpers/records'
import type { SeoFieldValues } from '../placeholders'
import type { SeoTagPayload } from '../tags'
import { setDescription, setTitle } from '../values'

/** What an application tells of the item, with the page's context under "context". */
export type ItemRecord = Readonly<Record<string, unknown>>

/** The value at a dotted path. Steps may be places in a list. */
export const raw = (path: string) => (item: unknown): any =>
  path.split('.').reduce<any>((found, step) => (typeof found === 'object' ? own(found, step) : undefined), item)

export const textAt = (item: unknown, path: string): string => String(raw(path)(item) ?? '')

/** The first path that leads to something. */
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

/** A path gives its text. Where nothing is said, the field is known, but has no value. */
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
  /** Keys of fields, by the names that code has for them. */
  IDs: Readonly<Record<string, string>>
  getData(item: ItemRecord, mediaUrl: string): SeoFieldValues
  /** Tags that older applications put into the item. */
  getLegacySeoBlob(itemData: ItemRecord): SeoTagPayload | undefined
  getBiData(item: ItemRecord): Record<string, unknown> | undefined
  getKeys(options?: { exposeBusinessKeys?: boolean }): FieldKey[]
  getSlug(item: ItemRecord): string
  updateItemDataWithSlug(item: ItemRecord, slug: string): ItemRecord
}

interface Described extends Partial<SeoItemAdapter> {
  fields: Fields
  /** Keys that the site's owner may use, with blanks between. */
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

/** Title and description, as some applications gave them before there were templates. */
export const legacyTags = (itemData: ItemRecord): SeoTagPayload =>
  setDescription(
    setTitle(undefined, textAt(itemData, 'legacySeoData.title')),
    textAt(itemData, 'legacySeoData.description'),
  )
