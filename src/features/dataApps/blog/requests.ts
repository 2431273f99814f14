// Asks for the data of the parts on the page. Whatever a part needs and nobody has asked for goes out, lists of one
// package in a single request. What failed is marked, and asked for again until it is there.
import { blogAppPartNames } from '../../../helpers/blogParts'
import { isRecord } from '../../../helpers/records'
import { mapValues, type Read, value } from '../../../model-runtime'
import { effect, type ViewerSite } from '../../../view-model/input/inputModel'
import type { ItemRequest } from '..'
import type { Store } from '../packageData'
import { afterSilence, askService, mayAsk } from '../visits'
import type { DefaultPosts } from './defaultPosts'
import {
  type AppPart,
  getRequestsForAppPart,
  getRequestsForBlogCategories,
  paramsOf,
  queryBlogCategoryPostCounts,
  tagNamesRequest,
  waitsForCategories,
} from './kinds'
import { BLOG, CATEGORIES, isDue, packageOfPart, partsHere, requestContext, TAG_NAMES } from './parts'
import { reportAnswer } from './reports'
import { type DataRequest, itemRequestKey, mergeBatchableListsRequestsIfAny, outcomeOf } from './request'

const told = <T>(act: () => T): T => {
  try {
    return act()
  } catch (error) {
    throw new Error(`appPartDataRequirementsChecker Error: ${error}`, { cause: error })
  }
}
/** The owner's choices for each part. Those that can't be read are left out. */
const choices = mapValues(partsHere, ({ item }) => told(() => paramsOf(item)))
/** The requests for each part. There are none for a part whose settings make no sense, while the others go on. */
export const partRequests = mapValues(partsHere, (part, id, $): DataRequest[] | undefined => {
  const [context, params] = [$(requestContext), $(choices, id)]
  if (part.item['appPartName'] === blogAppPartNames.CATEGORIES) return queryBlogCategoryPostCounts(part, context)
  return params && told(() => getRequestsForAppPart(part, params, context))
})

/** What a blog needs besides its posts: its categories, and the names of its tags. */
function blogRequests(parts: readonly AppPart[], $: Read): DataRequest[] {
  const [blog] = parts
  if (!blog || packageOfPart(blog) !== BLOG) return []
  const context = $(requestContext)
  const waiting = parts.filter(part => waitsForCategories(part, context)).map(({ item }) => item.id)
  return [
    ...(isDue($, BLOG, CATEGORIES) ? [getRequestsForBlogCategories(blog, context, [CATEGORIES, ...waiting])] : []),
    ...(isDue($, BLOG, TAG_NAMES) ? [tagNamesRequest(blog, context)] : []),
  ]
}

interface Asked {
  packageName: string
  request: DataRequest
}
/** What nobody has asked for yet. */
export const dueRequests = value(($): readonly Asked[] => {
  if (!$(mayAsk)) return []
  const parts = Object.entries($(partsHere))
  return [...new Set(parts.map(([, part]) => packageOfPart(part)))].flatMap(packageName => {
    const own = parts.filter(([, part]) => packageOfPart(part) === packageName)
    const due = own.filter(([, { item }]) => isDue($, packageName, item.id))
    const blog = blogRequests(
      own.map(([, part]) => part),
      $,
    )
    const requests = [...due.flatMap(([id]) => $(partRequests, id) ?? []), ...blog]
    return mergeBatchableListsRequestsIfAny($(requestContext).base, requests).map(request => ({ packageName, request }))
  })
}, [])

export const dataRequests = effect(sendAll, $ => $(dueRequests).length > 0 && [$(dueRequests)])
function sendAll(this: ViewerSite, all: readonly Asked[]): void {
  for (const asked of all) send(this, asked)
}

function send(site: ViewerSite, { packageName, request }: Asked): void {
  const key = itemRequestKey(request)
  const asked = { compInfosDataIds: request.partIds, packageName }
  const startedAt = performance.now()
  const json = { 'Content-Type': 'application/json' }
  const options = request.data
    ? { method: 'POST', headers: json, body: JSON.stringify(request.data) }
    : { method: 'GET', headers: json }
  let known: ItemRequest
  const keep = (state: ItemRequest['state']): void => {
    known = { ...asked, state }
    site.setItemRequestsMetadata(key, known)
  }
  keep('loading')

  /** Whether the answer is still wanted. Parts that show another post by now have withdrawn their requests. */
  const isWanted = (): boolean => site.$model.AppPartAspect.metadata.items[key] === known
  const mark = (parts: readonly string[], hasFailed: (dataId: string) => boolean): void => {
    for (const dataId of parts) site.setCompFailedRequest(packageName, dataId, hasFailed(dataId) || undefined)
  }
  const fail = (): void => mark(request.partIds, () => true)
  const arrived = async (reply: unknown): Promise<void> => {
    const posts = await translatedPosts(reply, site.$read(requestContext).around.language)
    if (!isWanted()) return
    const store = site.$model.QuvappsCoreAspect.quvapps as Store
    const { content, failed, reason } = outcomeOf(request, reply, store[packageName] ?? {}, posts)
    site.$runInBatch(() => {
      site.setQuvappsPackage(packageName, content)
      keep(failed.length ? 'error' : 'loaded')
      mark(request.partIds, dataId => failed.includes(dataId))
    })
    if (reason) site.$call('captureError', reason, { tags: { dataApp: packageName } })
    reportAnswer(site, request, Object.values(site.$read(partsHere)), performance.now() - startedAt)
  }
  const failed = (): void =>
    site.$runInBatch(() => {
      keep('error')
      fail()
    })
  askService(site, { url: request.url, options, isWanted, arrived, failed })
  // The visitor may have left and come back, and then there is a newer request.
  afterSilence(site, () => isWanted() && known.state === 'loading' && site.$runInBatch(fail))
}

/** Loads the translations of a new blog's first posts, if the answer has one of them. */
async function translatedPosts(reply: unknown, language: string): Promise<DefaultPosts> {
  const isNeeded = language !== 'en' && hasDefaultPost(reply)
  return isNeeded ? (await import('./defaultPosts').catch(() => import('./defaultPosts'))).default : {}
}
function hasDefaultPost(value: unknown, depth = 0): boolean {
  // Deeper, there are only texts and pictures.
  if (depth > 6 || typeof value !== 'object' || value === null) return false
  return (
    (isRecord(value) && value['defaultPost'] === true) ||
    Object.values(value).some(one => hasDefaultPost(one, depth + 1))
  )
}
