// Computes the size and position of gallery items, and the space for their pictures.
import type { Size } from '../../helpers/pictures'

/** The space that a skin needs for frame, arrows and texts. */
interface Differences {
  widthDiff?: number
  heightDiff?: number
}
interface Grid extends Differences {
  columns: number
  rows: number
  margin: number
}
const shareOf = (length: number, taken: number, count: number, margin: number): number =>
  Math.max(0, (length - taken - (count - 1) * margin) / Math.max(1, count))

const getItemWidth = (width: number, { columns, margin, widthDiff = 0 }: Omit<Grid, 'rows'>): number =>
  shareOf(width, widthDiff, columns, margin)
export const getItemHeight = (height: number, { rows, margin, heightDiff = 0 }: Omit<Grid, 'columns'>): number =>
  shareOf(height, heightDiff, rows, margin)
export const getItemSize = (gallery: Size, grid: Grid): Size => ({
  width: getItemWidth(gallery.width, grid),
  height: getItemHeight(gallery.height, grid),
})
export const getItemPosition = (index: number, item: Size, { columns, margin }: Pick<Grid, 'columns' | 'margin'>) => ({
  left: (index % columns) * (item.width + margin),
  top: Math.floor(index / columns) * (item.height + margin),
})

/** The height of a gallery with this number of rows. */
export const getGalleryHeight = (
  rows: number,
  itemHeight: number,
  { margin, heightDiff = 0 }: Differences & { margin: number },
): number => Math.floor(rows * itemHeight + (rows - 1) * margin) + heightDiff
export const MIN_GALLERY_HEIGHT = 70

export interface ImageWrapperSize {
  imageWrapperWidth: number
  imageWrapperHeight: number
  imageWrapperMarginLeft: number
  imageWrapperMarginRight: number
  imageWrapperMarginTop: number
  imageWrapperMarginBottom: number
}
interface ItemRequest extends Differences {
  item: Size
  picture: Partial<Size>
  /**
   * "flexibleWidth" and "flexibleHeight" let that side follow the picture. With "Fixed" only the frame does, within
   * the item.
   */
  imageMode?: string | undefined
  /** Whether other items have their fixed places beside it, so that it must not become wider. */
  isBounded?: boolean
  bottomGap?: number
}
export interface ItemSizes {
  displayerSize: Size
  imageWrapperSize: ImageWrapperSize
}

export function getSizeAfterScaling(request: ItemRequest): ItemSizes {
  const { item, picture, imageMode = '', isBounded, widthDiff = 0, heightDiff = 0, bottomGap = 0 } = request
  const taken = heightDiff + bottomGap
  const room = { width: Math.max(0, item.width - widthDiff), height: Math.max(0, item.height - taken) }
  const ratio = picture.width && picture.height ? picture.width / picture.height : undefined
  const frame = { ...room }
  if (ratio && imageMode.startsWith('flexibleWidth')) frame.width = room.height * ratio
  if (ratio && imageMode.startsWith('flexibleHeight')) frame.height = room.width / ratio
  const isTooLarge = frame.height > room.height || (isBounded && frame.width > room.width)
  const isFixed = imageMode.endsWith('Fixed') || isTooLarge
  const excess = isFixed ? Math.max(1, frame.width / room.width, frame.height / room.height) : 1
  const [width, height] = [frame.width / excess, frame.height / excess]
  const [beside, above] = isFixed ? [(room.width - width) / 2, (room.height - height) / 2] : [0, 0]
  return {
    displayerSize: isFixed ? item : { width: width + widthDiff, height: height + taken },
    imageWrapperSize: {
      imageWrapperWidth: width,
      imageWrapperHeight: height,
      imageWrapperMarginLeft: beside,
      imageWrapperMarginRight: beside,
      imageWrapperMarginTop: above,
      imageWrapperMarginBottom: above + bottomGap,
    },
  }
}

export interface Frame {
  top: number
  right: number
  bottom: number
  left: number
}
const SMALLEST = 16
/** Half a pixel is rounded down: at the edge of the page, it would make tablets show a wider one. */
const whole = (length: number): number => (length > 0 ? Math.ceil(length - 0.5) : SMALLEST)
/** A narrower picture would have a bright line beside it in galleries without spaces. */
const filling = (width: number): number => Math.max(width, whole(width))

/** The space for the picture inside the wrapper's frame. In some skins it includes the wrapper's margins. */
export function getContainerSize(wrapper: ImageWrapperSize, frame: Frame, isOverMargins: boolean): Size {
  const across = isOverMargins ? wrapper.imageWrapperMarginLeft + wrapper.imageWrapperMarginRight : 0
  const down = isOverMargins ? wrapper.imageWrapperMarginTop + wrapper.imageWrapperMarginBottom : 0
  return {
    width: filling(wrapper.imageWrapperWidth - frame.left - frame.right + across),
    height: whole(wrapper.imageWrapperHeight - frame.top - frame.bottom + down),
  }
}

/** The styles of the wrapper. Margins of 0 are left out, because some skins set their own. */
export const wrapperStyle = (size: ImageWrapperSize) => ({
  width: size.imageWrapperWidth,
  height: size.imageWrapperHeight,
  marginLeft: size.imageWrapperMarginLeft || '',
  marginRight: size.imageWrapperMarginRight || '',
  marginTop: size.imageWrapperMarginTop || '',
  marginBottom: size.imageWrapperMarginBottom || '',
})
