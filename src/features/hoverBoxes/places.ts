// The places of a box's parts, before and after a change of its mode.
export interface Place {
  /** The part's middle, measured from the middle of the box. Scrolling doesn't change it. */
  x: number
  y: number
  width: number
  height: number
  /** In degrees. */
  angle: number
  /** The size of the rectangle around the part, which is larger than the part if it is rotated. */
  room: readonly [width: number, height: number]
}
const middleOf = (element: Element): readonly [x: number, y: number] => {
  const { left, top, width, height } = element.getBoundingClientRect()
  return [left + width / 2, top + height / 2]
}

export function placeOf(element: HTMLElement, box: HTMLElement): Place {
  const [x, y] = middleOf(element)
  const [boxX, boxY] = middleOf(box)
  const { width, height } = element.getBoundingClientRect()
  return {
    x: x - boxX,
    y: y - boxY,
    width: element.offsetWidth,
    height: element.offsetHeight,
    angle: Number(element.dataset['angle']) || 0,
    room: [width, height],
  }
}

/** The `from` parameter of the animations for parts that both modes show. */
export function startOf(before: Place, now: Place, box: HTMLElement): Record<string, number> {
  const [boxX, boxY] = middleOf(box)
  const width = (now.room[0] * before.width) / (now.width || 1)
  const height = (now.room[1] * before.height) / (now.height || 1)
  return {
    left: boxX + before.x - width / 2,
    top: boxY + before.y - height / 2,
    width,
    height,
    rotation: before.angle - now.angle,
  }
}
