// The layouters that external packages add while the page runs.
import type { Layouter } from './layouter'

const added: Layouter[] = []
export const addLayouters = (...layouters: readonly Layouter[]): void =>
  void added.push(...layouters.filter(layouter => !added.includes(layouter)))
export const addedLayouters: readonly Layouter[] = added
