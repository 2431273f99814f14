// The addresses of outside video players, with the owner's settings in each service's own form.
import { address } from './addresses/address'
import { own } from './records'

export interface VideoItem {
  videoType?: string
  videoId?: string
}
export interface VideoProperties {
  autoplay?: boolean
  loop?: boolean
  showinfo?: boolean
  lightTheme?: boolean
  showControls?: 'always_show' | 'temp_show' | 'always_hide'
  enablejsapi?: string | number | boolean
}
/** Numbers are pixels. Other lengths stay as they are. */
type Length = string | number | undefined
export interface FrameSize {
  width?: Length
  height?: Length
}

interface Wish extends VideoProperties, FrameSize {
  videoId: string
  /** Whether the video starts by itself. */
  startsItself: boolean
}
interface Service {
  title: string
  host: string
  path(videoId: string): readonly string[]
  query(wish: Wish): Parameters<typeof address>[2]
  /** The smallest size in which the player's controls fit. */
  least: number
}
const bit = (isOn: unknown): string => (isOn ? '1' : '0')

const services: Readonly<Record<string, Service>> = {
  YOUTUBE: {
    title: 'External YouTube',
    host: 'www.youtube.com',
    path: id => ['embed', id],
    least: 200,
    query: ({ videoId, startsItself, loop, showinfo, lightTheme, showControls, enablejsapi = 0 }) => ({
      wmode: 'transparent',
      autoplay: bit(startsItself),
      theme: lightTheme ? 'light' : 'dark',
      controls: bit(showControls !== 'always_hide'),
      autohide: bit(showControls === 'temp_show'),
      // This service only repeats playlists, so the video becomes a list with one entry.
      loop: bit(loop),
      showinfo: bit(showinfo),
      rel: '0',
      playlist: loop ? videoId : 'false',
      enablejsapi,
    }),
  },
  VIMEO: {
    title: 'External Vimeo',
    host: 'player.vimeo.com',
    path: id => ['video', id],
    least: 100,
    query: ({ startsItself, loop = false, showinfo = false }) => ({
      autoplay: startsItself,
      loop,
      byline: showinfo,
      portrait: showinfo,
      title: showinfo,
    }),
  },
  DAILYMOTION: {
    title: 'External Daily Motion',
    host: 'www.dailymotion.com',
    path: id => ['embed', 'video', id],
    least: 100,
    query: ({ startsItself, showinfo, showControls }) => ({
      autoplay: startsItself,
      'ui-start-screen-info': bit(showinfo),
      controls: bit(showControls !== 'always_hide'),
      'sharing-enable': '0',
      'ui-logo': '0',
    }),
  },
  FACEBOOK: {
    title: 'External Facebook',
    host: 'www.facebook.com',
    path: () => ['plugins', 'video.php'],
    least: 100,
    query: ({ videoId, startsItself, width, height }) => ({
      href: `https://www.facebook.com/${videoId}`,
      autoplay: startsItself,
      width,
      height,
    }),
  },
}
const serviceOf = ({ videoType }: VideoItem): Service | undefined => own(services, videoType)

export const playerTitle = (video: VideoItem): string => serviceOf(video)?.title ?? ''

const atLeast = (length: Length, least: number): Length => {
  const isPixels = typeof length === 'number' || /^[\d.]+(px)?$/.test(length ?? '')
  return isPixels ? Math.max(Number.parseFloat(String(length)), least) : length
}
export function frameSize(
  video: VideoItem,
  { showControls }: VideoProperties,
  { width, height }: FrameSize,
): FrameSize {
  const least = serviceOf(video)?.least ?? 0
  const bar = video.videoType === 'YOUTUBE' && showControls === 'always_show' ? 20 : 0
  return { width: atLeast(width, least), height: atLeast(height, least + bar) }
}

interface Place {
  isPlayingAllowed: boolean
  size: FrameSize
  /** The address of all players, if they don't come from the services. */
  playersUrl?: string | undefined
}
/** The player's address. Undefined if the video's service is unknown. */
export function playerAddress(video: VideoItem, properties: VideoProperties, place: Place): string | undefined {
  const [service, { videoId }, { isPlayingAllowed, size, playersUrl }] = [serviceOf(video), video, place]
  if (!service || !videoId) return undefined
  const base = playersUrl ? `${playersUrl}/${service.host}` : `//${service.host}`
  const startsItself = Boolean(properties.autoplay && isPlayingAllowed)
  return address(base, service.path(videoId), service.query({ ...properties, ...size, videoId, startsItself }))
}
