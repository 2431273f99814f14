// What packages need to know about backgrounds and videos: the ids of their layers, their states, and the sizes of
// pictures.
import { getSizeAfterScaling, type ItemSizes, wrapperStyle } from '../features/galleries/geometry'
import { containerOf } from '../features/galleries/layouters'
import { type AlignType, getData, type Size } from '../helpers/pictures'
import type { MeasureMap } from '../layout/measures'
import type { Patchers } from './layout/patchers'

const layers = {
  BACKDROP: 'backdrop',
  UNDERLAY: 'underlay',
  BG_COLOR: 'bgcolor',
  MEDIA_PADDING: 'mediaPadding',
  MEDIA: 'media',
  IMAGE: 'image',
  BG_IMAGE: 'bgimage',
  VIDEO: 'video',
  POSTER: 'poster',
  WEBGL: 'webgl',
  CANVAS: 'canvas',
  OVERLAY: 'overlay',
} as const
const layer = (name: string, skin: string, style: string, ref: string) => ({
  comp: `wysiwyg.viewer.components.background.${name}`,
  skin: `skins.viewer.${skin}`,
  style,
  ref,
})
/** The media of a background also say of which kind they are. */
const medium = (type: string, ...made: Parameters<typeof layer>) => ({ ...layer(...made), 'data-type': type })
const { IMAGE, BG_IMAGE, VIDEO, WEBGL } = layers
/** What makes each layer of a background. */
const madeOf = {
  COLOR_BG_PARAMS: layer('bgOverlay', 'bgOverlay.bgOverlaySkin', 'bgColor', layers.BG_COLOR),
  MEDIA_PARAMS: layer('bgMedia', 'bgMedia.bgMediaSkin', 'bgMedia', layers.MEDIA),
  OVERLAY_PARAMS: layer('bgOverlay', 'bgOverlay.bgOverlaySkin', 'bgOverlay', layers.OVERLAY),
  MEDIA_PADDING_PARAMS: { ref: layers.MEDIA_PADDING },
  IMAGE_PARAMS: medium(IMAGE, 'bgImage', 'bgImage.bgImageSkin', 'bgImage', IMAGE),
  IMAGE_BG_PARAMS: medium(BG_IMAGE, 'bgImage', 'bgImage.bgImageSkin', 'bgImage', IMAGE),
  VIDEO_PARAMS: medium(VIDEO, 'html5Video', 'bgVideo.html5VideoSkin', 'bgVideo', VIDEO),
  IFRAME_VIDEO_PARAMS: medium(VIDEO, 'iframeVideo', 'bgVideo.iframeVideoSkin', 'bgVideo', VIDEO),
  WEBGL_PARAMS: medium(WEBGL, 'webglMedia', 'bgVideo.webglMediaSkin', 'webgl', WEBGL),
}
const fills = { position: 'absolute', left: 0, right: 0, top: 0, bottom: 0 } as const

export const mediaConsts = {
  /** A layer's id is the id of its component followed by these: "stripbackdropmedia". */
  backdropConsts: { ...layers, ...madeOf },
  defaultMediaStyle: fills,
  popupMediaStyle: { ...fills, position: 'fixed' },
  ACTION_TYPES: { MUTE: 'mute', UN_MUTE: 'unMute' },
  eventTypes: {
    MOUNT: 'mount',
    LOAD: 'load',
    PLAYSTATE: 'playstate',
    ERROR: 'error',
    VOLUME: 'volume',
    RATE: 'rate',
    TIME_UPDATE: 'timeupdate',
    PROGRESS: 'progress',
  },
  playbackTypes: {
    LOADING: 'loading',
    READY: 'ready',
    PLAYING: 'playing',
    PAUSED: 'paused',
    PLAY_ENDED: 'play_ended',
    PLAY_PREVIEW: 'play_preview',
    STOPPING: 'stopping',
    STOPPED: 'stopped',
    SEEKING: 'seeking',
    SEEKING_ENDED: 'seeking_ended',
    SEEK_PLAYING: 'seek_playing',
    SEEK_PAUSED: 'seek_paused',
  },
  errorTypes: {
    NO_VIDEO_FOUND: 'noVideoFound',
    VIDEO_GENERAL_ERROR: 'general',
    NO_HLS_VIDEO: 'noHlsVideo',
    WEBGL_ERROR: 'webgl',
  },
  availabilityReadyStates: { IDLE: 'idle', IN_PROCESS: 'in_process' },
  playback: { SUPPORTED_MEDIA_ATTRIBUTES: ['autoplay', 'loop', 'mute', 'disableAudio', 'animatePoster'] },
  supportedParentProps: ['mediaBackgroundPadding'],
} as const

interface Behavior {
  action?: string
  name?: string
}
const pixels = (length: unknown): number => Number.parseFloat(String(length)) || 0

export const containerBackgroundUtils = {
  /** The effect with which a background follows the scroll. Phones show none. Of several, the last one counts. */
  getBgEffectName: (behaviors: readonly Behavior[] | undefined, isDesktop: boolean, isMobileView: boolean): string =>
    (isDesktop && !isMobileView && behaviors?.findLast(({ action }) => action === 'bgScrub')?.name) || '',
  /** Effects other than "none" move a picture that is as high as the window. */
  getHeightByEffect: (effect: string | undefined, { height }: { height: Record<string, number> }, base: number) =>
    effect && effect !== 'none' ? Math.max(height['screen'] ?? 0, base) : base,
  convertStyleToDimensions: ({ width, height }: { width?: unknown; height?: unknown }): Size => ({
    width: pixels(width),
    height: pixels(height),
  }),
  /** How to request a picture before its place has been measured. */
  getImageUrlPreMeasureParams(
    size: Size,
    { uri: id = '', width = 0, height = 0 }: Partial<Size> & { uri?: string },
    fittingType: string,
    alignment?: AlignType,
  ): object {
    const target = { ...size, alignment, htmlTag: 'bg', pixelAspectRatio: 1 } as const
    const { css } = getData(fittingType, { id, width, height }, target)
    return { ...size, devicePixelRatio: 1, fittingType, filters: {}, imageCss: css.container }
  },
}

interface GalleryItem {
  itemHeight: number
  itemWidth: number
  displayerData: Partial<Size>
  imageMode?: string
  heightDiff?: number
  widthDiff?: number
  bottomGap?: number
}
export const matrixScalingCalculations = {
  getSizeAfterScaling: ({ itemHeight, itemWidth, displayerData: picture, ...more }: GalleryItem) =>
    getSizeAfterScaling({ item: { width: itemWidth, height: itemHeight }, picture, ...more }),
}
export const galleriesCommonLayout = {
  getContainerSize: containerOf,
  updateImageWrapperSizes: (patchers: Patchers, id: string, { imageWrapperSize }: ItemSizes): void =>
    patchers.css(id, wrapperStyle(imageWrapperSize)),
  /** A gallery whose items follow their pictures is as high as it is drawn. */
  measureFlexibleHeightGallery(
    id: string,
    { height }: MeasureMap,
    nodes: Record<string, HTMLElement | undefined>,
  ): void {
    const node = nodes[id]
    if (node?.dataset['imageMode'] === 'flexibleHeight') height[id] = node.offsetHeight
  },
}
