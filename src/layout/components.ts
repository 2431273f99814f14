// The components of one layout run: their elements, each looked up once, and the layouters of their types.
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
export type Components = ReturnType<typeof componentsOf>

export function componentsOf(
  { site, layouters, ofElement, document, report = console.error }: ComponentsRequest,
  measures: MeasureMap,
) {
  const elements = new Map<string, HTMLElement | null>()
  const layoutersByType = new Map<string, LayoutersOfType>()

  function elementOf(id: string): HTMLElement | null {
    let element = elements.get(id)
    if (element === undefined) elements.set(id, (element = document.getElementById(id)))
    return element
  }

  function layoutersOf(type: string): LayoutersOfType {
    let own = layoutersByType.get(type)
    if (!own) {
      const all = [...(layouters.get(type) ?? []), ...(ofElement ? [ofElement] : [])]
      const drawn = site.isToCome?.(type) && 'element'
      const [width, height] = [drawn || sourceOf(all, 'width'), drawn || sourceOf(all, 'height')]
      layoutersByType.set(type, (own = { all, width, height }))
    }
    return own
  }

  /** A component with its element, or `undefined` without one. Its children may still have elements. */
  function componentOf(structure: StructureNode): ComponentInLayout | undefined {
    const node = elementOf(structure.id)
    if (!node) return undefined
    return {
      id: structure.id,
      node,
      type: typeOf(structure),
      structure,
      measures,
      site,
      layout: reasonable(structure.layout),
      part: name => elementOf(structure.id + name) ?? undefined,
    }
  }

  /** Reports an error of one component, so that the others are still laid out. */
  function attempt<T>(id: string, act: () => T): T | undefined {
    try {
      return act()
    } catch (error) {
      report(new Error(`The component "${id}" could not be laid out.`, { cause: error }), id)
      return undefined
    }
  }

  return { elementOf, layoutersOf, componentOf, attempt }
}

function reasonable(layout: StructureNode['layout'] = {}): ComponentInLayout['layout'] {
  const [width, height] = [clamp(layout.width), clamp(layout.height)]
  if (width === layout.width && height === layout.height) return layout
  return { ...layout, ...(width !== undefined && { width }), ...(height !== undefined && { height }) }
}
const clamp = (length: number | undefined): number | undefined =>
  length && Number.isFinite(length) ? Math.min(Math.max(length, SMALLEST), LARGEST) : length
