// What keeps components apart: one pushes another when it grows.

export interface Anchor {
  type: 'TOP_TOP' | 'BOTTOM_TOP' | 'BOTTOM_PARENT' | 'BOTTOM_BOTTOM'
  /** Who pushes. */
  fromComp: string
  /** Who is pushed or stretched. */
  targetComponent: string
  distance: number
  /** The distance is kept exactly. Otherwise the target may come closer, down to its designed place. */
  locked: boolean
  /** The target's designed top, or a container's designed height. */
  originalValue: number
  topToTop?: number
}
/** For anchors that a layouter injects. */
export const keepsDistance = (
  type: Anchor['type'],
  fromComp: string,
  targetComponent: string,
  distance: number,
): Anchor[] => [{ type, fromComp, targetComponent, distance, locked: true, originalValue: 0 }]

/** By who pushes. */
export type Anchors = Readonly<Record<string, readonly Anchor[] | undefined>>
