// Says what the visitor doesn't see when a page opens at its top. The page is shown without waiting for that.
interface Place {
  y?: number
  fixedPosition?: boolean
  docked?: unknown
}
export const beginsBelow = ({ y = 0, fixedPosition, docked }: Place = {}, windowHeight: number): boolean =>
  y > windowHeight && !fixedPosition && !docked
