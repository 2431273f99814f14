// Chooses a video's file, and makes its address.
import { joinURL } from '../../helpers/addresses/address'
import type { Size } from '../../helpers/pictures'
import type { DataItem } from '../../page/records'

interface Quality {
  /** For example "720p", or "storyboard" for the small preview pictures. */
  quality: string
  width: number
  height: number
  url?: string
}
export interface VideoItem extends DataItem {
  videoId?: string
  qualities?: readonly Quality[]
  duration?: number
  playbackSpeed?: number
  preload?: string
  alt?: string
  autoplay?: boolean
  loop?: boolean
  mute?: boolean
  hasAudio?: boolean
  mediaFeatures?: readonly string[]
}

/** Whether the video is transparent. */
export const isClear = ({ mediaFeatures }: VideoItem): boolean => Boolean(mediaFeatures?.includes('alpha'))

/** The smallest file that has enough pixels for the box. */
export function qualityFor(media: VideoItem, box: Size, isWhole: boolean): Quality | undefined {
  const films = (media.qualities ?? [])
    .filter(({ quality }) => quality !== 'storyboard')
    .sort((a, b) => Number.parseInt(a.quality, 10) - Number.parseInt(b.quality, 10))
  const best = films.at(-1)
  if (!best) return undefined
  const height = best.height / (isClear(media) ? 2 : 1)
  const scales = [box.width / best.width, box.height / height]
  const scale = isWhole ? Math.min(...scales) : Math.max(...scales)
  const shown = best.width * best.height * scale ** 2
  return films.find(({ width, height }) => width * height > shown) ?? best
}

export const addressOf = ({ videoId = '' }: VideoItem, { url, quality }: Quality, root: string): string =>
  url ? joinURL(root, url) : joinURL(root, videoId, quality, 'mp4', 'file.mp4')
