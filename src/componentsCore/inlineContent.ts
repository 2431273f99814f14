// The children of a container, each at its place.
import type { VNode } from 'preact'
import { cssNumber } from '../helpers/look/css'
import { styleElement } from '../model-runtime'
import type { MeshParams } from './propValues'

/** The column of the site inside a wider container. `alignment` is 0 at its left, 0.5 in its middle. */
export interface ContentArea {
  width: number
  alignment: number
}
export interface InlineContent {
  id: string
  children: VNode[]
  contentArea?: ContentArea | undefined
  /** The part that holds the children. */
  contentSkinPartId?: string | undefined
  fixedChildrenIDs?: readonly string[]
  /** What the grid is made from: the children's designed places, or the grid as it was computed before. */
  container?: MeshParams | null
  meshResults?: MeshParams | null
  adjustingId?: string | null
  isMeshLayoutMechanism?: boolean
  isResponsive?: boolean
  isMobileView?: boolean
  isPreviewMode?: boolean
  browser?: object
  reportBI?(...args: unknown[]): void
  /** Puts them into a grid. Comes with the first page that is laid out so. */
  renderMeshChildren?: MeshRenderer | undefined
}
export type MeshRenderer = (content: InlineContent) => VNode[]

export function renderInlineContentChildren(content: InlineContent): VNode[] {
  const { id, children, fixedChildrenIDs = [] } = content
  if (content.isResponsive) return children
  const area = content.isMobileView ? undefined : content.contentArea
  if (content.isMeshLayoutMechanism && content.renderMeshChildren) return content.renderMeshChildren({ ...content, contentArea: area })
  const ids = children
    .map(child => (child.props as { id?: string }).id)
    .filter((child): child is string => Boolean(child) && !fixedChildrenIDs.includes(child!))
  if (!area || !ids.length) return children
  const styleId = `${id}-content-area-styles`
  // A margin, for `left` is taken: it holds the place within the column.
  const selector = ids.map(child => `#${CSS.escape(child)}`).join(',')
  const css = `${selector} {margin-left:calc((100% - ${cssNumber(area.width)}px) * ${cssNumber(area.alignment)})}`
  return [styleElement(css, { id: styleId, key: styleId }), ...children]
}

/** Changes to the record from which a grid is made. */
export type MeshOverrides = Partial<MeshParams>
/** A container's record has an id. One without is a grid that was computed before. */
export function meshSource(
  id: string,
  meshParams: MeshParams | null | undefined,
  overrides: MeshOverrides = {},
): Pick<InlineContent, 'id' | 'container' | 'meshResults' | 'adjustingId'> {
  const { adjustingComp: adjustingId = null, ...container } = meshParams ?? {}
  if (container.id) return { id, adjustingId, container: { ...container, ...overrides }, meshResults: null }
  const { id: ownId = id, components } = overrides
  return { id: ownId, adjustingId, container: null, meshResults: { ...meshParams, ...(components && { components }) } }
}
