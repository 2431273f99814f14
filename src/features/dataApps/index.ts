// Parts of older applications, such as blogs, lists and menus. They get their content from a data service.
import { value } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import type { AddedComponent } from '../../view-model/joints'
import { APP_PART, LIST_PART } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'

export const hasParts = value(($): boolean => [APP_PART, LIST_PART].some(type => $(compIdsByType, type) !== undefined))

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
    setShouldReRenderSinglePostCompCounter: 'shouldReRenderSinglePostCompCounter',
  },
  wanted: ($): boolean => $(hasParts),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
})
export const appParts = feature({
  setters: { setQuvappsClassicsWarmupData: '', setVideoThumbnailRequestMetadata: 'metadata/videoThumbnails/*' },
})
export const lists = feature({ setters: { setListBuilderWarmupData: '' } })
