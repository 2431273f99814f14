// Places the children of a container: in the site's column, or in a grid.
import type { VNode } from 'preact'
import { cssNumber } from '../helpers/look/css'
import { styleElement } from '../model-runtime'
import type { MeshParams } from './propValues'

/** The site's column inside a wider container. `alignment` is its place: 0 left, 0.5 in the middle. */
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
  /** The children's designed places, from which the grid is made. Null if `meshResults` holds a finished grid. */
  container?: MeshParams | null
  meshResults?: MeshParams | null
  isMeshLayoutMechanism?: boolean
  isResponsive?: boolean
  isMobileView?: boolean
  /** Puts the children into a grid. This code is loaded with the first page that needs it. */
  renderMeshChildren?: MeshRenderer | undefined
}
export type MeshRenderer = (content: InlineContent) => VNode[]

export function renderInlineContentChildren(content: InlineContent): VNode[] {
  const { id, children, fixedChildrenIDs = [] } = content
  if (content.isResponsive) return children
  const area = content.isMobileView ? undefined : content.contentArea
  if (content.isMeshLayoutMechanism && content.renderMeshChildren) {
    return content.renderMeshChildren({ ...content, contentArea: area })
  }
  const ids = children
    .map(child => (child.props as { id?: string }).id)
    .filter((child): child is string => Boolean(child) && !fixedChildrenIDs.includes(child!))
  if (!area || !ids.length) return children
  const styleId = `${id}-content-area-styles`
  // A margin moves the children into the column, because `left` already holds their place within it.
  const selector = ids.map(child => `#${CSS.escape(child)}`).join(',')
  const css = `${selector} {margin-left:calc((100% - ${cssNumber(area.width)}px) * ${cssNumber(area.alignment)})}`
  return [styleElement(css, { id: styleId, key: styleId }), ...children]
}

/** Changes that a component makes to the record from which its grid is made. */
export type MeshOverrides = Partial<MeshParams>
/** The record for a container's grid. `meshParams` with an id are the designed places, without one a finished grid. */
export function meshSource(
  id: string,
  meshParams: MeshParams | null | undefined,
  overrides: MeshOverrides = {},
): Pick<InlineContent, 'id' | 'container' | 'meshResults'> {
  if (meshParams?.id) return { id, container: { ...meshParams, ...overrides }, meshResults: null }
  const { id: ownId = id, components } = overrides
  return { id: ownId, container: null, meshResults: { ...meshParams, ...(components && { components }) } }
}
