// Background videos: whether they may play on this device, in which format, and which elements they consist of.
import { type Read, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { isMobileDevice } from '../input/browser'
import { browserFlags } from '../input/browserFlags'
import { input, isMobileView, items } from '../input/inputModel'
import { compProp } from '../structure/component'

const qualityState = items('MediaAspect/qualityState')
const isPhone = value($ => $(isMobileView) || $(isMobileDevice))
const canPlayClear = value($ =>
  Boolean($(browserFlags).webglVideoTextureSupported && $(browserFlags).webglCrossOriginSupported),
)

/** Whether a video may play in the page. On phones the system and the owner must allow it. */
export const canPlayInline = (id: string, $: Read): boolean =>
  !$(isPhone) ||
  ($(qualityState, 'featureDetections')?.playsInline !== false && compProp(id, $)['enableBackgroundVideo'] !== false)

/** Whether a video may play behind content. On phones the owner must have switched that on. */
export const canShowVideo = (id: string, $: Read): boolean =>
  !$(isPhone) || (canPlayInline(id, $) && Boolean(compProp(id, $)['enableBackgroundVideo']))

const isPlayable = (media: DataItem | undefined, id: string, $: Read): media is DataItem =>
  media?.type === 'QuvVideo' && canPlayInline(id, $) && (!media['mediaFeatures']?.includes('alpha') || $(canPlayClear))

export function renderPartsOf(media: DataItem | undefined, id: string, $: Read) {
  const hasVideo = media?.['qualities'] && $(qualityState, media['videoId'])?.error !== 'noVideoError'
  return { media: { video: isPlayable(media, id, $) ? ['poster', ...(hasVideo ? ['video'] : [])] : [], image: [] } }
}
export const playbackFormatOf = (media: DataItem | undefined): string => (media?.['qualities'] ? 'mp4' : '')

const isQA = input('isQA')
export const playbackConfigOf = (media: DataItem | undefined, $: Read) => {
  const isStream =
    media?.type === 'QuvVideo' &&
    media['adaptiveVideo']?.some((stream: { format?: string } | null) => stream?.format === 'hls')
  return isStream ? { hls: { debug: $(isQA), capLevelToPlayerSize: true } } : {}
}
