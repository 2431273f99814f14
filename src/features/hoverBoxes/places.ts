// The places of a box's parts, before and after a change of its mode.
export interface Place {
  /** The part's middle, measured from the middle of the box. Scrolling doesn't change it. */
  x: number
  y: number
  width: number
  height: number
  /** In degrees. */
  angle: number
}
const middleOf = (element: Element): readonly [x: number, y: number] => {
  const { left, top, width, height } = element.getBoundingClientRect()
  return [left + width / 2, top + height / 2]
}

export function placeOf(element: HTMLElement, box: HTMLElement): Place {
  const [x, y] = middleOf(element)
  const [boxX, boxY] = middleOf(box)
  return {
    x: x - boxX,
    y: y - boxY,
    width: element.offsetWidth,
    height: element.offsetHeight,
    angle: Number(element.dataset['angle']) || 0,
  }
}

/** The `from` parameter of the animations for parts that both modes show. */
export function startOf({ x, y, width, height, angle }: Place, box: HTMLElement): Record<string, number> {
  const [boxX, boxY] = middleOf(box)
  return { left: boxX + x - width / 2, top: boxY + y - height / 2, width, height, rotation: angle }
}
