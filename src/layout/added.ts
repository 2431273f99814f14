// The layouters that packages of components add while the page runs, ours and others.
import type { Layouter } from './layouter'

const added: Layouter[] = []
export const addLayouters = (...layouters: readonly Layouter[]): void =>
  void added.push(...layouters.filter(layouter => !added.includes(layouter)))
export const addedLayouters: readonly Layouter[] = added
