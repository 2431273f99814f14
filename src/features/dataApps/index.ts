// Parts of older applications, such as blogs, lists and menus. They get their content from a data service. Three
// packages draw them: one that all share, one for blogs and menus, and one for lists that owners design themselves.

import type { ShareRequest } from '../../helpers/sharing'
import type { Read } from '../../model-runtime'
import { value } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { type AddedComponent, sharedBy } from '../../view-model/joints'
import { APP_PART, LIST_PART } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import { needsTags } from '../searchTags'
import type * as core from './core/shares'

const has =
  (type: string) =>
  ($: Read): boolean =>
    $(compIdsByType, type) !== undefined
export const hasParts = value(($): boolean => [APP_PART, LIST_PART].some(type => has(type)($)))

export type RequestState = 'loading' | 'loaded' | 'error'
export interface ItemRequest {
  state: RequestState
  /** The parts that show the answer, by the ids of their data. */
  compInfosDataIds: readonly string[]
  packageName: string
}

export const dataApps = feature({
  state: {
    /** The code that all parts share. It is null if it could not be loaded. */
    quvappsCore: undefined as unknown,
    /** The data of the applications, by the names of their packages. */
    quvapps: { appbuilder: {}, faq: {}, news: {}, menu: {}, blog: {} } as Record<string, object>,
    /** Components that parts draw inside themselves. */
    compsInfoToRender: {} as Record<string, AddedComponent>,
    /** A higher number lets single posts draw themselves again. */
    shouldReRenderSinglePostCompCounter: 1,
  },
  setters: {
    setQuvappsCoreModule: 'quvappsCore',
    setQuvapps: 'quvapps',
    setQuvappsPackage: 'quvapps/*',
    setQuvappsPackageProperty: 'quvapps/*/*',
    setDescriptor: 'quvapps/*/descriptor',
    setCompInfoToRender: 'compsInfoToRender/*',
    setShouldReRenderSinglePostCompCounter: 'shouldReRenderSinglePostCompCounter',
  },
  functions: {
    /** Opens the window of an outside service, in which the visitor shares a post. */
    handleShareRequest(request: ShareRequest): void {
      const late = (): typeof core | null | undefined => sharedBy(this.$read, 'QuvappsCoreAspect')
      // Browsers only open windows right after a click.
      if (late()) late()!.share(this, request)
      else void this.$load(dataApps).then(() => late()?.share(this, request))
    },
  },
  wanted: ($): boolean => $(hasParts),
  isAwaited: true,
  late: () => import('./core/late'),
  props: () => import('./core/props'),
  packages: ['quvappsCore'],
  withOwnProps: ['quvappsCore'],
})

export const appParts = feature({
  state: {
    /** The code that draws blogs and menus. It is null if it could not be loaded. */
    quvappsClassics: undefined as unknown,
    /** The parts whose requests failed, by package and by the id of their data. */
    failedRequests: {} as Record<string, Record<string, boolean>>,
    /** What the server said about its own requests. */
    warmup: {} as { failedRequests?: Record<string, Record<string, boolean>> },
    metadata: {
      /** By package. */
      descriptor: {} as Record<string, RequestState>,
      /** By a key that names the request. */
      items: {} as Record<string, ItemRequest>,
      isCategoriesLoaded: false,
      /** By address. */
      videoThumbnails: {} as Record<string, RequestState>,
    },
    /** The page that the parts show, with the rest of its address. */
    place: undefined as string | undefined,
    /** What the parts showed on the pages before, by place. So a page is there at once when the visitor goes back. */
    visited: {} as Record<string, Record<string, object>>,
    /** The parts whose first drawing was reported, by component id. */
    firstRenders: {} as Record<string, 'started' | 'finished'>,
    /** The shown page of parts that turn their pages without another address, by the id of their data. */
    pageNumbers: {} as Record<string, number>,
    /** How many visitors like a post, by its id. */
    likes: {} as Record<string, { count: number; isMine: boolean }>,
  },
  setters: {
    setQuvappsClassicsWarmupData: '',
    setQuvappsClassicsModule: 'quvappsClassics',
    setDescriptorMetadata: 'metadata/descriptor/*',
    setItemRequestsMetadata: 'metadata/items/*',
    setItemRequestsStateMetadata: 'metadata/items/*/state',
    setVideoThumbnailRequestMetadata: 'metadata/videoThumbnails/*',
    setCompFailedRequest: 'failedRequests/*/*',
    setBlogCategoriesLoaded: 'metadata/isCategoriesLoaded',
    setPartsPlace: 'place',
    setVisitedPlace: 'visited/*',
    setPartPageNumber: 'pageNumbers/*',
    setFirstRender: 'firstRenders/*',
    setLikes: 'likes/*',
  },
  wanted: ($): boolean => has(APP_PART)($),
  isAwaited: true,
  late: () => import('./blog/late'),
  props: () => import('./blog/props'),
  packages: ['quvappsClassics'],
  withOwnProps: ['quvappsClassics'],
})

export const blogTags = feature({
  wanted: ($): boolean => has(APP_PART)($) && needsTags($),
  late: () => import('./blog/tags'),
})

export const lists = feature({
  state: {
    /** Whether a request has failed. */
    requestFailed: false,
    warmup: {} as { requestFailed?: boolean },
    /** The states of the parts' requests, by the names of the parts. */
    metadata: { items: {} as Record<string, RequestState> },
    /** How often each part has got its data. Its readers look again when the number rises. */
    appPartCounters: {} as Record<string, number>,
  },
  setters: {
    setListBuilderWarmupData: '',
    setRequestFailed: 'requestFailed',
    setAppPartItemRequestsMetadata: 'metadata/items/*',
    setAppPartCounter: 'appPartCounters/*',
  },
  wanted: ($): boolean => has(LIST_PART)($),
  isAwaited: true,
  late: () => import('./lists/late'),
  props: () => import('./lists/props'),
  packages: ['quvappsBuilder'],
  withOwnProps: ['quvappsBuilder'],
})
