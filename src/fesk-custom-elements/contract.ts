// The attributes that components write on our custom elements, and that the elements read. Both sides import these
// types.
//
//   const info: ImageInfo = { containerId: id, imageData, alignType, displayMode }
//   <quv-image data-image-info={JSON.stringify(info)} data-is-svg={drawsSvg}>
import type { AlignType, FittingType, ImageOptions, Size, StoredImage } from '../helpers/pictures'

/** A yes or no that a component writes as a boolean or as text. The elements read only "true" as yes. */
type Flag = boolean | 'true' | 'false' | ''
/** A yes or no where every text except the empty one means yes. */
export type Presence = string
/** A record of type `T`, written as JSON. */
type Json<T> = string & { readonly of?: T }

export type ScrollEffect = 'parallax' | 'fixed'

/** A stored picture, together with how to show it. */
export interface ShownImage extends StoredImage {
  displayMode?: FittingType | undefined
  opacity?: number | undefined
  scrollEffect?: ScrollEffect | undefined
}

export interface ImageInfo {
  /** The id of the container around a background. A background with a scroll effect takes its width from there. */
  containerId?: string | undefined
  imageData: ShownImage
  alignType?: AlignType | undefined
  displayMode?: FittingType | undefined
  filters?: ImageOptions['filters']
  /** Replaces the quality that is set in `imageData`. */
  quality?: ImageOptions | undefined
  /** Only pictures on responsive sites have a parallax speed and source sets. */
  parallaxSpeed?: number | undefined
  sourceSets?: readonly SourceSet[] | undefined
}
/**
 * Changes to a picture for some screen widths. `mediaQuery` equals the `media` attribute of one `source` element in the
 * `picture` element.
 */
interface SourceSet extends Pick<ShownImage, 'crop' | 'displayMode' | 'focalPoint' | 'scrollEffect'> {
  mediaQuery: string
}

export interface TiledImageInfo extends Omit<ImageInfo, 'parallaxSpeed' | 'sourceSets' | 'displayMode'> {
  fittingType?: FittingType | undefined
  /**
   * The size to request, in place of the element's own size. Page backgrounds set it, as each page has another height.
   */
  size?: Size | undefined
}

/**
 * The attributes that components write on each custom element. Attributes that an element writes itself are not
 * listed.
 */
export interface ElementAttributes {
  'quv-image': {
    'data-image-info': Json<ImageInfo>
    /** Whether the picture is an `image` element inside an `svg`. */
    'data-is-svg'?: Flag
    /** Whether that `svg` also cuts the picture into a shape. */
    'data-is-svg-mask'?: Flag
    'data-is-responsive'?: Flag
    /** Whether the server has already written the picture's address into the markup. */
    'data-has-ssr-src'?: Presence
    'data-has-bg-scroll-effect'?: Flag
    /** Whether the picture is shown at its original size. */
    'data-image-zoomed'?: Flag
    /** CSS declarations for the element itself, separated by ";". */
    'data-style'?: string
  }
  'quv-bg-image': { 'data-tiled-image-info': Json<TiledImageInfo>; 'data-has-bg-scroll-effect'?: Presence }
  'quv-bg-media': { 'data-container-id': string; 'data-page-id': string; 'data-use-css-vars'?: Presence }
  'quv-dropdown-menu': {
    /** The ids of the menu's parts begin with this id. */
    id: string
    'data-num-items': number
    'data-stretch-buttons-to-menu-width': Flag
    'data-same-width-buttons': Flag
    /** The alignment of the opened list: "left" or "right". With any other text the list is centred. */
    'data-dropalign': string
    'data-drophposition': string
    /** Heights that the skin needs, in pixels. The line height of the labels is what remains of the menu's height. */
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
    /** JSON, but with single quotes in place of double quotes. */
    'data-items': string
    'data-options': string
    'data-observe-resize'?: Presence
  }
}
