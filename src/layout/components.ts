// The components of one layout run: their elements, and the layouters of their types.
import type { StructureNode } from '../page/records'
import type { ComponentInLayout, Layouter, LayoutSite } from './layouter'
import type { MeasureMap } from './measures'
import { type LayoutersOfType, sourceOf } from './sizes'
import { typeOf } from './surroundings'

export const LARGEST = 100_000
export const SMALLEST = 5

export interface ComponentsRequest {
  site: LayoutSite
  layouters: ReadonlyMap<string, readonly Layouter[]>
  /** A layouter for all components. It runs after those of the component's type. */
  ofElement?: Layouter
  document: Document
  /** Called with the error when a component can't be laid out. */
  report?(failure: Error, compId: string): void
}

/**
 * What the functions of one layout run share. None of them is made inside another one, in each run anew: the browser
 * forgets the fast code of such functions whenever it collects garbage. So a run takes 13 % less.
 */
export interface Run extends ComponentsRequest {
  measures: MeasureMap
  /** The layouters of the types that were met so far. */
  known: Map<string, LayoutersOfType>
}

export function layoutersOf(type: string, { known, layouters, ofElement, site }: Run): LayoutersOfType {
  let own = known.get(type)
  if (!own) {
    const all = [...(layouters.get(type) ?? []), ...(ofElement ? [ofElement] : [])]
    const drawn = site.isToCome?.(type) && 'element'
    const [width, height] = [drawn || sourceOf(all, 'width'), drawn || sourceOf(all, 'height')]
    known.set(type, (own = { all, width, height }))
  }
  return own
}

/** A component with its element, or `undefined` without one. Its children may still have elements. */
export function componentOf(structure: StructureNode, run: Run): ComponentInLayout | undefined {
  const { document, measures, site } = run
  const node = document.getElementById(structure.id)
  if (!node) return undefined
  return {
    id: structure.id,
    node,
    type: typeOf(structure),
    structure,
    measures,
    site,
    layout: reasonable(structure.layout),
    part: name => document.getElementById(structure.id + name) ?? undefined,
  }
}

/** Reports an error of one component, so that the others are still laid out. */
export function attempt<T>(id: string, act: () => T, { report = console.error }: Run): T | undefined {
  try {
    return act()
  } catch (error) {
    report(new Error(`The component "${id}" could not be laid out.`, { cause: error }), id)
    return undefined
  }
}

function reasonable(layout: StructureNode['layout'] = {}): ComponentInLayout['layout'] {
  const [width, height] = [clamp(layout.width), clamp(layout.height)]
  if (width === layout.width && height === layout.height) return layout
  return { ...layout, ...(width !== undefined && { width }), ...(height !== undefined && { height }) }
}
const clamp = (length: number | undefined): number | undefined =>
  length && Number.isFinite(length) ? Math.min(Math.max(length, SMALLEST), LARGEST) : length
