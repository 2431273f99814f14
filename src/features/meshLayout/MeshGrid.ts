// The grid of one container: its children, wrappers for rotated ones, and wedges, which are empty elements that keep
// gaps open.
import { Component, type ComponentType, createElement, type VNode } from 'preact'
import type { InlineContent } from '../../componentsCore'
import { itemIdOf, templateIdOf } from '../../helpers/copyIds'
import { getMeshResults, type MeshResults, wrapperIdOf } from '../../layout/mesh/meshResults'
import type { MeshContainer } from '../../layout/mesh/structure2mesh'
import { styleElement } from '../../model-runtime'

type Child = VNode<any>
interface Grid {
  id: string
  part: string
  children: Child[]
  /** Results that were computed for the whole page, whose rules are part of the page's styles. */
  results: Partial<MeshResults> | null
  /** The container, from which the grid is computed if there are no results. */
  container: MeshContainer | null
}

export function renderMeshChildren(content: InlineContent): VNode[] {
  const {
    meshResults,
    container,
    contentArea,
    fixedChildrenIDs = [],
    contentSkinPartId: part = 'inlineContent',
  } = content
  const id = container?.id ?? content.id
  const known = new Set((meshResults ?? container)?.components?.map(child => child.id))
  const keyOf = ({ props }: Child): string => (meshResults ? templateIdOf(props.id) : props.id)
  const children = (content.children as Child[]).filter(child => known.has(keyOf(child)))
  const isFixed = (child: Child): boolean =>
    fixedChildrenIDs.includes(keyOf(child)) || fixedChildrenIDs.includes(child.props.id)
  return [
    ...children.filter(isFixed),
    createElement(MeshGrid as ComponentType<any>, {
      key: `${id}-grid`,
      id,
      part,
      children: children.filter(child => !isFixed(child)),
      results: meshResults ?? null,
      container: container
        ? {
            ...container,
            components: container.components?.filter(child => !child.isFixed) ?? [],
            ...(contentArea && { width: '100%', contentArea }),
          }
        : null,
    }),
  ]
}

/** A grid. Its rules are only computed again when the container's record has changed. */
class MeshGrid extends Component<Grid> {
  source = ''
  made: MeshResults | undefined

  resultsOf({ results, container, id, part }: Grid): Partial<MeshResults> {
    if (results) return results
    const source = JSON.stringify([id, part, container])
    if (!this.made || source !== this.source) this.made = getMeshResults(container ?? {}, { id, part })
    this.source = source
    return this.made
  }

  render({ id, part, children, results, container }: Grid): VNode[] {
    const { css, wedges: all = [], rotatedComponents = [] } = this.resultsOf({ id, part, children, results, container })
    // Results for the whole page have the ids of a repeater's template, and those for one container its own.
    const keyOf = (id: string): string => (results ? templateIdOf(id) : id)
    // The master page's results belong to two containers, so only this one's wedges are taken.
    const wedges = all.filter(wedge => wedge.startsWith(`${keyOf(id)}${part}-`))
    const turned = new Set(rotatedComponents)
    const isTurned = (child: Child): boolean => turned.has(keyOf(child.props.id))
    const grid = inner(`${id}${part}-gridContainer`, [
      // The wedges come first, because the browser can draw a page before it has loaded completely.
      ...wedges.map(wedge => inner(results ? copyOfWedge(wedge, id) : wedge)),
      ...children.map(child => (isTurned(child) ? inner(wrapperIdOf(child.props.id), child) : child)),
    ])
    return [
      ...(results
        ? []
        : Object.entries(css ?? {}).map(([styleId, text]) => styleElement(text, { id: styleId, key: styleId }))),
      inner(`${id}${part}-gridWrapper`, grid),
    ]
  }
}

const inner = (id: string, children?: VNode | VNode[]): VNode =>
  createElement('div', { id, key: id, 'data-mesh-internal': true } as object, children)

/** The id of a wedge in a repeater's copy, which uses the results of its template. */
function copyOfWedge(wedge: string, containerId: string): string {
  const templateId = templateIdOf(containerId)
  return itemIdOf(containerId) ? containerId + wedge.slice(templateId.length) : wedge
}
