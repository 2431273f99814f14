// Measures components and their content with the layouters of their types, and collects the patches for later.
import { attempt, componentOf, layoutersOf, type Run } from './components'
import type { ComponentInLayout, InsideTools, Layouter, TextHeight } from './layouter'
import { setAnswer } from './measures'
import { measureBasics, useDesign } from './sizes'
import { typeOf } from './surroundings'

export interface Measuring extends Run {
  /** The components to measure. Without it, all. The content of others isn't measured either. */
  wanted: ReadonlySet<string> | undefined
  isOnServer: boolean
  textHeight: TextHeight
  /** The components that were measured so far, and what is to be written for them. */
  measured: Map<string, ComponentInLayout>
  patches: (() => void)[]
}

const nodeOf = (id: string, { wanted, site }: Measuring) => (!wanted || wanted.has(id) ? site.node(id) : undefined)

/** The components of this tree, in the order in which they are measured. */
export function componentsIn(id: string, run: Measuring, found: ComponentInLayout[] = []): ComponentInLayout[] {
  const structure = nodeOf(id, run)
  if (!structure) return found
  const component = componentOf(structure, run)
  // Its successor is there already, so it takes no room any more.
  if (component?.node.hasAttribute('data-leaving')) return found
  const isLast = layoutersOf(typeOf(structure), run).all.some(({ childrenFirst }) => childrenFirst)
  if (component && !isLast) found.push(component)
  for (const child of structure.components ?? []) componentsIn(child, run, found)
  if (component && isLast) found.push(component)
  return found
}

export function measureTree(id: string, run: Measuring): void {
  for (const component of componentsIn(id, run)) measureComponent(component, run)
}

export function measureComponent(component: ComponentInLayout, run: Measuring): void {
  const { id, node } = component
  const { measures, isOnServer } = run
  const own = layoutersOf(component.type, run)
  setAnswer(measures.isDeadComp, id, node.hasAttribute('data-dead-comp'))
  setAnswer(measures.collapsed, id, node.hasAttribute('data-collapsed'))
  setAnswer(measures.isHidden, id, node.hasAttribute('data-hidden'))
  run.measured.set(id, component)
  if (isOnServer || measures.isDeadComp[id]) useDesign(component, own, measures)
  if (measures.isDeadComp[id]) return
  if (isOnServer) return foreseeComponent(component, own.all, run)
  for (const { parts } of own.all) {
    const names = typeof parts === 'function' ? attempt(id, () => parts(component), run) : parts
    for (const name of names ?? []) measurePart(id + name, run)
  }
  measureBasics(component, own, measures)
  for (const { measure, patch } of own.all) {
    const found = measure && attempt(id, () => measure(component), run)
    if (patch) run.patches.push(() => !measures.collapsed[id] && attempt(id, () => patch(component, found), run))
  }
}

function measurePart(id: string, { document, measures }: Run): void {
  const element = document.getElementById(id)
  if (element) {
    measures.height[id] = element.offsetHeight
    measures.width[id] = element.offsetWidth
  } else {
    delete measures.height[id]
    delete measures.width[id]
  }
}

function foreseeComponent(component: ComponentInLayout, layouters: readonly Layouter[], run: Measuring): void {
  for (const { foresee, measure } of layouters) {
    const act = () => void (foresee === true ? measure!(component) : foresee?.(component, run.textHeight))
    attempt(component.id, act, run)
  }
}

/** Lays out the content of components that need it before the rest is measured, starting with the innermost. */
export function layOutInside(id: string, run: Measuring, tools: InsideTools): void {
  const structure = nodeOf(id, run)
  if (!structure || run.document.getElementById(id)?.hasAttribute('data-dead-comp')) return
  for (const child of structure.components ?? []) layOutInside(child, run, tools)
  for (const { inside } of layoutersOf(typeOf(structure), run).all) {
    const component = inside && componentOf(structure, run)
    if (component) attempt(id, () => inside(component, tools), run)
  }
}

/**
 * Reads the smallest height of a page from its style. This happens on the server too, so that the footer gets the same
 * place.
 */
export function measurePage(id: string, { document, measures, isOnServer }: Measuring): void {
  const text = document.getElementById(id)?.style.minHeight ?? ''
  const length = Number.parseFloat(text) || 0
  measures.shrinkableContainer[id] = true
  measures.left[id] = 0
  measures.minHeight[id] = text.endsWith('vh') ? (length * measures.clientHeight) / 100 : length
  // In the browser a layouter measures the height of the content. On the server the page starts with its smallest
  // height.
  if (isOnServer) measures.height[id] = 0
}
