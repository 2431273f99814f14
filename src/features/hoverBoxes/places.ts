// The places of a box's parts, before and after a change of its mode.
export interface Place {
  /** The part's middle, measured from the box's corner. Neither scrolling nor a box that grows changes it. */
  x: number
  y: number
  width: number
  height: number
  /** In degrees. */
  angle: number
}

export function placeOf(element: HTMLElement, box: HTMLElement): Place {
  const { left, top, width, height } = element.getBoundingClientRect()
  const corner = box.getBoundingClientRect()
  return {
    x: left + width / 2 - corner.left,
    y: top + height / 2 - corner.top,
    width: element.offsetWidth,
    height: element.offsetHeight,
    angle: Number(element.dataset['angle']) || 0,
  }
}

/** The `from` parameter of the animations for parts that both modes show. */
export function startOf({ x, y, width, height, angle }: Place, box: HTMLElement): Record<string, number> {
  const { left, top } = box.getBoundingClientRect()
  return { left: left + x - width / 2, top: top + y - height / 2, width, height, rotation: angle }
}
