// The counts that a blog shows: how often it uses each tag, and how many posts each month has.
import { isRecord } from '../../../helpers/records'
import { type PackageData, withItem } from '../packageData'
import { type Payload, WrongAnswer } from './replies'

type Counts = readonly (readonly [key: string, count: number])[]
const countsIn = (payload: Payload): Counts => {
  const counts = Object.entries(payload).filter((entry): entry is [string, number] => typeof entry[1] === 'number')
  if (counts.length || !Object.keys(payload).length) return counts
  throw new WrongAnswer('The data service answered without counts.')
}

export interface TagCount {
  key: string
  count: number
  /** How large the tag is shown, from 1 to the largest size. */
  normalized?: number
}
const orders: Readonly<Record<string, (one: TagCount, other: TagCount) => number>> = {
  byKeyAsc: (one, other) => (one.key < other.key ? -1 : Number(one.key > other.key)),
  byKeyDesc: (one, other) => (one.key > other.key ? -1 : Number(one.key < other.key)),
  byCountAsc: (one, other) => one.count - other.count,
  byCountDesc: (one, other) => other.count - one.count,
}
export interface TagOptions {
  sort?: unknown
  limit?: unknown
  normalizeTo?: unknown
}
export function tagCounts(payload: Payload, { sort, limit, normalizeTo }: TagOptions): TagCount[] {
  const all = countsIn(payload).map(([key, count]) => ({ key, count }))
  const sorted = typeof sort === 'string' && Object.hasOwn(orders, sort) ? all.sort(orders[sort]) : all
  const kept = Number(limit) ? sorted.slice(0, Number(limit)) : sorted
  const most = Math.max(...kept.map(({ count }) => count))
  const sizes = Number(normalizeTo)
  return sizes ? kept.map(tag => ({ ...tag, normalized: Math.ceil((tag.count * sizes) / most) })) : kept
}

const months = 'January February March April May June July August September October November December'.split(' ')
export interface MonthOption {
  _type: 'Option'
  text: string
  getText?(selected: unknown): string
  /** The year and the month, as in "2019-05". For all months it is 0. */
  value: string | 0
  dateValue: { _type: 'quv:Date'; iso: string } | null
  count: number
  selected: boolean
}
const all: MonthOption = {
  _type: 'Option',
  text: 'Select Month',
  getText: selected => (selected === null ? 'Select Month' : 'Show All'),
  value: 0,
  dateValue: null,
  count: -1,
  selected: true,
}

/** The months with posts as the options of a list, the newest first. */
export function monthOptions(payload: Payload) {
  const options = countsIn(payload)
    .filter(([key]) => /^\d{4}-(?:0[1-9]|1[0-2])$/.test(key))
    .sort(([one], [other]) => (one < other ? 1 : -1))
    .map(([value, count]): MonthOption => {
      const [year, month] = value.split('-').map(Number) as [number, number]
      const dateValue = { _type: 'quv:Date', iso: new Date(year, month - 1, 15).toString() } as const
      return {
        _type: 'Option',
        text: `${months[month - 1]} ${year} (${count})`,
        value,
        dateValue,
        count,
        selected: false,
      }
    })
  return { _type: 'ComboOptionsList', title: '', items: [all, ...options], selectedValue: null }
}

/** Stores the counts under a key that names what was counted. */
export const withCounted = (
  content: PackageData,
  dataId: string,
  [collection, key]: readonly [collection: string, key: string],
  counted: unknown,
): PackageData => ({ ...withItem(content, [collection, key], counted), [dataId]: [collection, key] })

/** The names of all tags, for those who write posts. */
export const tagNames = (reply: unknown): string[] =>
  isRecord(reply) && isRecord(reply['payload']) ? Object.keys(reply['payload']) : []
