// Anchors keep components apart: each says which component pushes or stretches which other one when it grows.
export interface Anchor {
  type: 'TOP_TOP' | 'BOTTOM_TOP' | 'BOTTOM_PARENT' | 'BOTTOM_BOTTOM'
  /** The component that pushes. */
  fromComp: string
  /** The component that is pushed or stretched. */
  targetComponent: string
  distance: number
  /** The distance is kept exactly. Otherwise the target may come closer, down to its designed place. */
  locked: boolean
  /** The target's designed top, or a container's designed height. */
  originalValue: number
  topToTop?: number
}
/** An anchor with a fixed distance, for layouters that add their own anchors. */
export const keepsDistance = (
  type: Anchor['type'],
  fromComp: string,
  targetComponent: string,
  distance: number,
): Anchor[] => [{ type, fromComp, targetComponent, distance, locked: true, originalValue: 0 }]

/** Anchors by the component that pushes. */
export type Anchors = Readonly<Record<string, readonly Anchor[] | undefined>>
