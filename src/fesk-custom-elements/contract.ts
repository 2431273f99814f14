// What components write into the page's own elements, and what those elements read. Both sides import their types here.
//
//   const info: ImageInfo = { containerId: id, imageData, alignType, displayMode }
//   <quv-image data-image-info={JSON.stringify(info)} data-is-svg={drawsSvg}>
import type { AlignType, FittingType, ImageOptions, Size, StoredImage } from '../helpers/pictures'

/** Written by a component as a flag or as text. Elements read "true" as yes, and everything else as no. */
export type Flag = boolean | 'true' | 'false' | ''
/** Any text but the empty one means yes. */
export type Presence = string
/** JSON text of a record of this type. */
export type Json<T> = string & { readonly of?: T }

export type ScrollEffect = 'parallax' | 'fixed'

/** A picture as it is stored, and how it is to be shown. */
export interface ShownImage extends StoredImage {
  displayMode?: FittingType | undefined
  opacity?: number | undefined
  scrollEffect?: ScrollEffect | undefined
}

export interface ImageInfo {
  /** Its element gives the width while a background scrolls with an effect. */
  containerId?: string | undefined
  imageData: ShownImage
  alignType?: AlignType | undefined
  displayMode?: FittingType | undefined
  filters?: ImageOptions['filters']
  /** Replaces the one of the picture. */
  quality?: ImageOptions | undefined
  /** Only pictures of responsive sites have these two. */
  parallaxSpeed?: number | undefined
  sourceSets?: readonly SourceSet[] | undefined
}
/** Another look from some width on. `mediaQuery` is the `media` attribute of one `source` in the `picture`. */
export interface SourceSet extends Pick<ShownImage, 'crop' | 'displayMode' | 'focalPoint' | 'scrollEffect'> {
  mediaQuery: string
}

export interface TiledImageInfo extends Omit<ImageInfo, 'parallaxSpeed' | 'sourceSets' | 'displayMode'> {
  fittingType?: FittingType | undefined
  /** Asked for instead of the element's own: a page's height changes from page to page. */
  size?: Size | undefined
}

export interface FlowGalleryOptions {
  isRTL?: boolean
  externalInfoHeight?: number
  [option: string]: unknown
}

/** The attributes of each tag. Those that an element writes itself are no part of this. */
export interface ElementAttributes {
  'quv-image': {
    'data-image-info': Json<ImageInfo>
    /** The picture is an `image` inside an `svg`, perhaps behind a mask. */
    'data-is-svg'?: Flag
    'data-is-svg-mask'?: Flag
    'data-is-responsive'?: Flag
    /** The address stands in the markup already. */
    'data-has-ssr-src'?: Presence
    'data-has-bg-scroll-effect'?: Flag
    /** Shown at its original size. */
    'data-image-zoomed'?: Flag
    /** Declarations separated by ";", for the element itself. */
    'data-style'?: string
  }
  'quv-bg-image': {
    'data-tiled-image-info': Json<TiledImageInfo>
    'data-has-bg-scroll-effect'?: Presence
  }
  'quv-bg-media': {
    'data-container-id': string
    'data-page-id': string
    'data-use-css-vars'?: Presence
  }
  'quv-dropdown-menu': {
    /** The ids of its parts begin with it. */
    id: string
    'data-num-items': number
    'data-stretch-buttons-to-menu-width': Flag
    'data-same-width-buttons': Flag
    /** Everything but "left" and "right" is centred. */
    'data-dropalign': string
    'data-drophposition': string
    /** Lengths of the skin, in pixels: the label's line gets what they leave of the height. */
    'data-menuborder-y': number
    'data-ribbon-extra': number
    'data-ribbon-els': number
    'data-label-pad': number
    'data-menubtn-border': number
    'data-hovered-item'?: string
  }
  'quv-iframe': {
    'data-src': string
    'data-is-tpa'?: Flag
    'data-widget-id'?: string
    'data-app-definition-id'?: string
  }
  'quv-flow-gallery': {
    'data-parent-id': string
    /** JSON with single quotes in place of double ones. */
    'data-items': string
    'data-options': string
    'data-observe-resize'?: Presence
  }
}
