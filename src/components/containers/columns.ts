// Computes the widths and places of the columns in a strip.
import type { ById, ColumnData } from '../../componentsCore/propValues'
import type { PlacedByParent } from './mediaContainers'

/** The spaces that the owner set, in pixels. */
export interface StripSpaces {
  /** Left and right of the columns, inside the background. */
  frameMargin?: number
  /** Between two columns. */
  columnsMargin?: number
  /** Between the window's edge and the background. */
  siteMargin?: number
  /** Above and below the columns. */
  rowMargin?: number
}

/**
 * Divides the room among the columns, in proportion to their designed widths. The first gets the pixels lost in
 * rounding.
 */
export function columnWidths(designed: readonly number[], room: number): number[] {
  const all = designed.reduce((sum, width) => sum + width, 0)
  const widths = designed.map(width => Math.round(all ? (width * room) / all : room / designed.length))
  const rest = room - widths.reduce((sum, width) => sum + width, 0)
  return widths.map((width, index) => (index ? width : width + rest))
}

type Places = ById<PlacedByParent>
interface Strip {
  columns: readonly ColumnData[]
  spaces: StripSpaces
  siteWidth: number
  isMesh: boolean
}
const byId = (columns: readonly ColumnData[], placeOf: (column: ColumnData, index: number) => PlacedByParent): Places =>
  Object.fromEntries(columns.map((column, index) => [column.id, placeOf(column, index)]))

export function sideBySide({ columns, spaces, siteWidth, isMesh }: Strip): Places {
  const { frameMargin = 0, columnsMargin = 0, rowMargin = 0 } = spaces
  const room = siteWidth - 2 * frameMargin - columnsMargin * (columns.length - 1)
  const widths = columnWidths(
    columns.map(({ width }) => width),
    room,
  )
  return byId(columns, ({ height, alignment }, index) => {
    const width = widths[index]!
    const vertical = isMesh
      ? { top: 0, marginTop: rowMargin, marginBottom: rowMargin, height: '' }
      : { top: rowMargin, height }
    return {
      contentArea: { width, alignment: alignment / 100 },
      rootStyle: {
        position: 'relative',
        width: '100%',
        left: 0,
        flex: width,
        marginLeft: index ? columnsMargin : 0,
        minWidth: width,
        ...vertical,
      },
    }
  })
}

const inFlow = { position: 'relative' }
/** Places the columns below each other, for phones. In a grid the browser does that. */
export function stacked({ columns, spaces, siteWidth, isMesh }: Strip): Places {
  const { columnsMargin = 0, rowMargin = 0 } = spaces
  let top = rowMargin
  return byId(columns, ({ height }, index) => {
    if (isMesh) {
      const marginBottom = index < columns.length - 1 ? columnsMargin : 0
      return {
        rootStyle: { ...inFlow, marginBottom },
        isMobileResponsive: true,
        inlineParentStyle: inFlow,
        inlineStyle: inFlow,
      }
    }
    const rootStyle = { position: 'absolute', top, height, left: 0, width: siteWidth }
    top += height + columnsMargin
    return { rootStyle }
  })
}

export const stackHeight = (
  columns: readonly ColumnData[],
  { columnsMargin = 0, rowMargin = 0 }: StripSpaces,
): number =>
  2 * rowMargin + columns.reduce((sum, { height }) => sum + height, 0) + Math.max(0, columns.length - 1) * columnsMargin
