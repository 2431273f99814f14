// Where the parts of a box stand, and where they stood before.

export interface Place {
  /** Its middle, seen from the middle of the box, so that it stays true while the page scrolls. */
  x: number
  y: number
  width: number
  height: number
  /** In degrees. */
  angle: number
  /** The room that a turned part takes up in the window. */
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
    x: x - boxX, y: y - boxY, width: element.offsetWidth, height: element.offsetHeight,
    angle: Number(element.dataset['angle']) || 0, room: [width, height],
  }
}

/** Where the movement of a part that stays begins: its former place, as if it had been turned as it is now. */
export function startOf(before: Place, now: Place, box: HTMLElement): Record<string, number> {
  const [boxX, boxY] = middleOf(box)
  const width = (now.room[0] * before.width) / (now.width || 1)
  const height = (now.room[1] * before.height) / (now.height || 1)
  return {
    left: boxX + before.x - width / 2, top: boxY + before.y - height / 2, width, height,
    rotation: before.angle - now.angle,
  }
}
