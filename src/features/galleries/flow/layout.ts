// Places pictures in rows. They keep their proportions, and each full row is as wide as the gallery.
import type { Size } from '../../../helpers/pictures'

export interface FlowItem extends Partial<Size> {
  /** Some applications have the size here. */
  metaData?: Partial<Size>
}
export interface FlowOptions {
  /** The approximate height of a row. */
  rowHeight?: number
  margin?: number
  isRTL?: boolean
  /** The height of the texts below each picture. */
  externalInfoHeight?: number
}
interface FlowPlace extends Size {
  /** `left` is the distance from the side where reading begins. */
  offset: { top: number; left: number }
}

const ratioOf = ({ metaData, width = metaData?.width, height = metaData?.height }: FlowItem): number =>
  width && height ? width / height : 1

export function createLayout(
  items: readonly FlowItem[],
  options: FlowOptions,
  { width }: Pick<Size, 'width'>,
): { items: FlowPlace[] } {
  const { rowHeight = 250, margin = 10, externalInfoHeight = 0 } = options
  const places: FlowPlace[] = []
  let row: number[] = []
  let top = 0
  const endRow = (isFull: boolean): void => {
    const fitting = (width - (row.length - 1) * margin) / row.reduce((sum, ratio) => sum + ratio, 0)
    // The last row isn't stretched, so it can be shorter.
    const height = Math.max(0, isFull ? fitting : Math.min(fitting, rowHeight))
    let left = 0
    for (const ratio of row) {
      places.push({ offset: { top, left }, width: ratio * height, height })
      left += ratio * height + margin
    }
    top += height + externalInfoHeight + margin
    row = []
  }
  for (const item of items) {
    row.push(ratioOf(item))
    const length = row.reduce((sum, ratio) => sum + ratio * rowHeight, 0) + (row.length - 1) * margin
    if (length >= width) endRow(true)
  }
  if (row.length) endRow(false)
  return { items: places }
}
