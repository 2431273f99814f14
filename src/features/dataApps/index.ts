// Parts of older applications, such as blogs, lists and menus. They get their content from a data service. Three
// packages draw them: one that all share, one for blogs and menus, and one for lists that owners design themselves.

import type { Read } from '../../model-runtime'
import { value } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import type { AddedComponent } from '../../view-model/joints'
import { APP_PART, LIST_PART } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'

const has =
  (type: string) =>
  ($: Read): boolean =>
    $(compIdsByType, type) !== undefined
export const hasParts = value(($): boolean => [APP_PART, LIST_PART].some(type => has(type)($)))

/** The code of each package has the rows for its props, too. Nobody else asks for them. */
const core = () => import('./core/late')
const blog = () => import('./blog/late')
const designed = () => import('./lists/late')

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
    quvapps: {} as Record<string, object>,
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
    setCompInfoToRender: 'compsInfoToRender/*',
    setShouldReRenderSinglePostCompCounter: 'shouldReRenderSinglePostCompCounter',
  },
  wanted: ($): boolean => $(hasParts),
  isAwaited: true,
  late: core,
  props: core,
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
      /** By address. */
      videoThumbnails: {} as Record<string, RequestState>,
    },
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
    setVideoThumbnailRequestMetadata: 'metadata/videoThumbnails/*',
    setCompFailedRequest: 'failedRequests/*/*',
    setPartPageNumber: 'pageNumbers/*',
    setLikes: 'likes/*',
  },
  wanted: ($): boolean => has(APP_PART)($),
  isAwaited: true,
  late: blog,
  props: blog,
  packages: ['quvappsClassics'],
  withOwnProps: ['quvappsClassics'],
})

export const lists = feature({
  state: {
    /** The states of the parts' requests, by the names of the parts. */
    metadata: { items: {} as Record<string, RequestState> },
  },
  setters: { setListBuilderWarmupData: '', setAppPartItemRequestsMetadata: 'metadata/items/*' },
  wanted: ($): boolean => has(LIST_PART)($),
  isAwaited: true,
  late: designed,
  props: designed,
  packages: ['quvappsBuilder'],
  withOwnProps: ['quvappsBuilder'],
})
