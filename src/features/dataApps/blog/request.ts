// Requests to the data service of older applications. Those for lists become a single one, and its answer is spread
// over them again.
import { joinURL } from '../../../helpers/addresses/address'
import { isRecord } from '../../../helpers/records'
import type { PackageData } from '../packageData'
import type { DefaultPosts } from './defaultPosts'

export interface DataRequest {
  url: string
  /** With a body the request is a POST. */
  data?: object
  /** The parts that show the answer, by the ids of their data. */
  partIds: readonly string[]
  /** Changes the package's data by the answer. It throws if the answer makes no sense. */
  transformFunc(reply: unknown, content: PackageData, defaultPosts: DefaultPosts): PackageData
  type?: 'Batch'
  /** The requests in a batch. */
  folded?: readonly DataRequest[]
}

export const listsAddress = (base: string, operation: string): string =>
  `${joinURL(base, 'apps/lists/1', operation)}?consistentRead=false`

const foldable = ['GroupByAndCount', 'Query', 'ReadItem']
const operationOf = ({ url }: DataRequest): string => /\/apps\/lists\/1\/(\w+)(?:\?|$)/.exec(url)?.[1] ?? ''

/** Requests with the same key get the same answer. */
export const itemRequestKey = ({ type, url, data }: DataRequest): string =>
  `${type}_${data ? JSON.stringify(data) : url}`

/** One request in place of equal ones. Its answer goes to the parts of all. */
function withoutDoubles(requests: readonly DataRequest[]): DataRequest[] {
  const byKey = new Map<string, DataRequest>()
  for (const request of requests) {
    const key = `${request.url} ${itemRequestKey(request)}`
    const before = byKey.get(key)
    byKey.set(key, before ? forBoth(before, request) : request)
  }
  return [...byKey.values()]
}
const forBoth = (one: DataRequest, other: DataRequest): DataRequest => ({
  ...one,
  partIds: [...one.partIds, ...other.partIds],
  transformFunc: (reply, content, posts) => other.transformFunc(reply, one.transformFunc(reply, content, posts), posts),
})

/** Asks for all lists, items and counts of one package at once. */
export function mergeBatchableListsRequestsIfAny(base: string, given: readonly DataRequest[]): DataRequest[] {
  const requests = withoutDoubles(given)
  const folded = requests.filter(request => foldable.includes(operationOf(request)))
  if (folded.length < 2) return requests
  const batch: DataRequest = {
    type: 'Batch',
    url: listsAddress(base, 'Batch'),
    data: { operations: folded.map(request => ({ name: operationOf(request), params: request.data })) },
    partIds: folded.flatMap(({ partIds }) => partIds),
    folded,
    transformFunc: (_, content) => content,
  }
  return [...requests.filter(request => !folded.includes(request)), batch]
}

interface Outcome {
  content: PackageData
  /** The parts whose answer is missing or makes no sense. */
  failed: readonly string[]
  /** The first reason for that. */
  reason?: unknown
}
/** Applies an answer to the package's data. Where one of several makes no sense, the others still count. */
export function outcomeOf(request: DataRequest, reply: unknown, before: PackageData, posts: DefaultPosts): Outcome {
  const { folded } = request
  if (!folded) {
    try {
      return { content: request.transformFunc(reply, before, posts), failed: [] }
    } catch (reason) {
      return { content: before, failed: request.partIds, reason }
    }
  }
  const payload = isRecord(reply) && isRecord(reply['payload']) ? reply['payload'] : {}
  const results: readonly unknown[] = Array.isArray(payload['results']) ? payload['results'] : []
  return folded.reduce<Outcome>(
    (all, one, at) => {
      const { content, failed, reason } = outcomeOf(one, results[at], all.content, posts)
      return { content, failed: [...all.failed, ...failed], reason: all.reason ?? reason }
    },
    { content: before, failed: [] },
  )
}
