// The grid of one container: its children, the wrappers of turned ones, and the wedges that hold gaps open.
import { Component, createElement, type ComponentType, type VNode } from 'preact'
import type { InlineContent } from '../../componentsCore'
import { itemIdOf, templateIdOf } from '../../helpers/copyIds'
import { getMeshResults, wrapperIdOf, type MeshResults } from '../../layout/mesh/meshResults'
import type { MeshContainer } from '../../layout/mesh/structure2mesh'
import { styleElement } from '../../model-runtime'

type Child = VNode<any>
interface Grid {
  id: string
  part: string
  children: Child[]
  /** Made before, with rules that stand among the page's styles. */
  results: Partial<MeshResults> | null
  /** What it is made from otherwise. */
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
      key: `${id}-grid`, id, part, children: children.filter(child => !isFixed(child)),
      results: meshResults ?? null,
      container: container ? {
        ...container, components: container.components?.filter(child => !child.isFixed) ?? [],
        ...(contentArea && { width: '100%', contentArea }),
      } : null,
    }),
  ]
}

/** Keeps its rules while its container's record says the same. */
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
    // The frame's results are those of two containers.
    const wedges = all.filter(wedge => wedge.startsWith(`${templateIdOf(id)}${part}-`))
    const turned = new Set(rotatedComponents)
    const isTurned = (child: Child): boolean => turned.has(results ? templateIdOf(child.props.id) : child.props.id)
    const grid = inner(`${id}${part}-gridContainer`, [
      // First: the browser may show a page of which only the beginning is there.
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

/** The copies of a repeater share the results of their template. */
function copyOfWedge(wedge: string, containerId: string): string {
  const templateId = templateIdOf(containerId)
  return itemIdOf(containerId) ? containerId + wedge.slice(templateId.length) : wedge
}
