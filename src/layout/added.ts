// Layouters that come while the page runs, with packages from outside.
import type { Layouter } from './layouter'

const added: Layouter[] = []
export const addLayouter = (layouter: Layouter): void => void added.push(layouter)
export const addedLayouters: readonly Layouter[] = added
