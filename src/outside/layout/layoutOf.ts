// Runs the layouters of a component type, for external packages.
import type { ComponentInLayout, Layouter } from '../../layout/layouter'
import type { MeasureMap } from '../../layout/measures'
import type { ComponentLayout, StructureNode } from '../../page/records'
import { sharedBy } from '../../view-model/joints'
import { viewer } from '../viewer'
import type { Patchers } from './patchers'

type Nodes = Record<string, HTMLElement | undefined>
interface Info {
  id: string
  type: string
  layout?: ComponentLayout
  structure?: StructureNode
}

/** One component, as our layouters know it. */
function componentOf(id: string, measures: MeasureMap, nodes: Nodes, info: Info): ComponentInLayout | undefined {
  const site = viewer()
  const part = site && sharedBy(site.$read, 'LayoutAspect')
  const node = nodes[id] ?? document.getElementById(id)
  if (!part || !node) return undefined
  const structure = info.structure ?? part.siteOf(site).node(id) ?? ({ id, componentType: info.type } as StructureNode)
  return {
    id,
    node,
    type: info.type,
    layout: info.layout ?? structure.layout ?? {},
    structure,
    measures,
    site: part.siteOf(site),
    part: name => nodes[id + name] ?? document.getElementById(id + name) ?? undefined,
  }
}
/**
 * Our layouters of a type, as a pair of functions. The second one gets what the first one has found. It may also be
 * called alone.
 */
export function layoutOf(type: string, known: readonly Layouter[]) {
  const found = new WeakMap<HTMLElement, unknown[]>()
  const layouters = known.filter(({ types }) => types.includes(type))
  return {
    measure(id: string, measures: MeasureMap, nodes: Nodes, info: Info): void {
      const component = componentOf(id, measures, nodes, info)
      if (component)
        found.set(
          component.node,
          layouters.map(({ measure }) => measure?.(component)),
        )
    },
    patch(id: string, _patchers: Patchers, measures: MeasureMap, info: Info): void {
      const component = componentOf(id, measures, {}, info)
      if (!component) return
      const results = found.get(component.node) ?? layouters.map(({ measure }) => measure?.(component))
      layouters.forEach(({ patch }, at) => patch?.(component, results[at] as never))
    },
  }
}
