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
/** By who pushes. */
export type Anchors = Readonly<Record<string, readonly Anchor[] | undefined>>
