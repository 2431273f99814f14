// Measures components and their content with the layouters of their types, and collects the patches for later.
import type { Components } from './components'
import type { ComponentInLayout, InsideTools, Layouter, LayoutSite, TextHeight } from './layouter'
import { type MeasureMap, setAnswer } from './measures'
import { measureBasics, useDesign } from './sizes'
import { typeOf } from './surroundings'

interface MeasuringRequest {
  site: LayoutSite
  components: Components
  measures: MeasureMap
  /** Whether to measure a component. Without it, its content isn't measured either. */
  isWanted(id: string): boolean
  isOnServer: boolean
  textHeight: TextHeight
}

export function measuring({ site, components, measures, isWanted, isOnServer, textHeight }: MeasuringRequest) {
  const { elementOf, layoutersOf, componentOf, attempt } = components
  const measured = new Map<string, ComponentInLayout>()
  const patches: (() => void)[] = []

  function measurePart(id: string): void {
    const element = elementOf(id)
    if (element) {
      measures.height[id] = element.offsetHeight
      measures.width[id] = element.offsetWidth
    } else {
      delete measures.height[id]
      delete measures.width[id]
    }
  }

  function measureComponent(component: ComponentInLayout): void {
    const { id, node } = component
    const own = layoutersOf(component.type)
    setAnswer(measures.isDeadComp, id, node.hasAttribute('data-dead-comp'))
    setAnswer(measures.collapsed, id, node.hasAttribute('data-collapsed'))
    measured.set(id, component)
    if (isOnServer || measures.isDeadComp[id]) useDesign(component, own, measures)
    if (measures.isDeadComp[id]) return
    if (isOnServer) return foreseeComponent(component, own.all)
    for (const { parts } of own.all) {
      const names = typeof parts === 'function' ? attempt(id, () => parts(component)) : parts
      for (const name of names ?? []) measurePart(id + name)
    }
    measureBasics(component, own, measures)
    for (const { measure, patch } of own.all) {
      const found = measure && attempt(id, () => measure(component))
      if (patch) patches.push(() => !measures.collapsed[id] && attempt(id, () => patch(component, found)))
    }
  }

  function foreseeComponent(component: ComponentInLayout, layouters: readonly Layouter[]): void {
    for (const { foresee, measure } of layouters) {
      attempt(component.id, () => void (foresee === true ? measure!(component) : foresee?.(component, textHeight)))
    }
  }

  function measureTree(id: string): void {
    const structure = isWanted(id) && site.node(id)
    if (!structure) return
    const component = componentOf(structure)
    // Its successor is there already, so it takes no room any more.
    if (component?.node.hasAttribute('data-leaving')) return
    const isLast = layoutersOf(typeOf(structure)).all.some(({ childrenFirst }) => childrenFirst)
    if (component && !isLast) measureComponent(component)
    structure.components?.forEach(measureTree)
    if (component && isLast) measureComponent(component)
    if (component) setAnswer(measures.isHidden, id, component.node.hasAttribute('data-hidden'))
  }

  return { measureTree, measured, patches }
}

/** Lays out the content of components that need it before the rest is measured, starting with the innermost. */
export function layOutInside(id: string, request: MeasuringRequest, tools: InsideTools): void {
  const { site, components, isWanted } = request
  const structure = isWanted(id) && site.node(id)
  if (!structure || components.elementOf(id)?.hasAttribute('data-dead-comp')) return
  for (const child of structure.components ?? []) layOutInside(child, request, tools)
  for (const { inside } of components.layoutersOf(typeOf(structure)).all) {
    const component = inside && components.componentOf(structure)
    if (component) components.attempt(id, () => inside(component, tools))
  }
}

/**
 * Reads the smallest height of a page from its style. This happens on the server too, so that the footer gets the same
 * place.
 */
export function measurePage(id: string, { components, measures, isOnServer }: MeasuringRequest): void {
  const text = components.elementOf(id)?.style.minHeight ?? ''
  const length = Number.parseFloat(text) || 0
  measures.shrinkableContainer[id] = true
  measures.left[id] = 0
  measures.minHeight[id] = text.endsWith('vh') ? (length * measures.clientHeight) / 100 : length
  // In the browser a layouter measures the height of the content. On the server the page starts with its smallest
  // height.
  if (isOnServer) measures.height[id] = 0
}
