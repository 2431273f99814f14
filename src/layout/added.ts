// The layouters that external packages add while the page runs.
import type { Layouter } from './layouter'

const added: Layouter[] = []
export const addLayouter = (layouter: Layouter): void => void added.push(layouter)
export const addedLayouters: readonly Layouter[] = added
