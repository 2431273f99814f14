// Vector shapes: they are cleaned once when they arrive, and their colours and size are read.
import { address } from '../addresses/address'

export const EMPTY_SHAPE = '<svg type="shape" viewBox="0 0 1 1"><g></g></svg>'

export interface SvgShape {
  content: string
  /** Facts about the shape. `color1`, `color2` … are the colours that the site's designer can change. */
  info: { svgType: string; viewBox: string; bbox: string; [color: `color${string}`]: string }
  boxBoundaries: Record<string, never>
}

/** The address of a shape's file. */
export const svgIdToUrl = (mediaRootUrl: string, svgId: string): string =>
  address(mediaRootUrl, ['shapes', ...svgId.split('/')])
