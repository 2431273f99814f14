// How components of one kind are laid out. First all are measured, which only reads the document; then follow plain
// numbers; then all are patched, which only writes. So the browser lays the page out once.
//
//   export const lineLayout: Layouter = {
//     types: ['wysiwyg.viewer.components.FiveGridLine'],
//     parts: ['line'],
//     measure: ({ id, measures }) => { measures.height[id] = Math.max(5, measures.height[`${id}line`] ?? 0) },
//     patch: ({ node }) => setStyle(node, { left: 0 }),
//   }
//
// A type may have several layouters. One that fails is reported and left out, and the others go on.
import type { ComponentLayout, DataItem, StructureNode } from '../page/records'
import type { Anchors } from './anchors/anchor'
import type { LayoutMechanism } from './baseStyle'
import type { MeasureMap } from './measures'

/** What layouters may ask of the site. */
export interface LayoutSite {
  mechanism: LayoutMechanism
  isMobileView: boolean
  isMobileDevice: boolean
  fitsBodyToTablet?: boolean
  siteWidth: number
  /** The site's left edge as seen from a wider window: never above 0. */
  siteX: number
  /** What the banner of free sites takes at the top. */
  bannerHeight: number
  primaryPageId: string
  /** How the frame around the pages is laid out. */
  settings: { useDesktopSectionsLayout?: boolean; pagesToFooterGap?: number; headerToPagesGap?: number }
  /** With the layout that counts now. */
  node(id: string): StructureNode | undefined
  /** The item that a node names in one of its queries. */
  item(node: StructureNode, query: 'dataQuery' | 'designQuery' | 'propertyQuery'): DataItem | null
  anchors(rootId: string): Anchors | undefined
  isOpen(experiment: string): boolean
}

export interface ComponentInLayout {
  id: string
  node: HTMLElement
  type: string
  /** Sizes beyond all reason are cut. */
  layout: ComponentLayout
  structure: StructureNode
  /** Layouters read and write their own entries, after the basic ones are there. */
  measures: MeasureMap
  site: LayoutSite
  /** The element of a part, or of a part of a part. */
  part(name: string): HTMLElement | undefined
}

/**
 * `element`: as the browser drew it. `larger`: that, or the designed size where it is larger. Without it, as designed.
 */
type SizeSource = 'element' | 'larger'

export interface Layouter<Found = any> {
  types: readonly string[]
  width?: SizeSource
  height?: SizeSource
  /** Measured with it: their sizes stand under its id and their name. */
  parts?: readonly string[] | ((component: ComponentInLayout) => readonly string[])
  /** Its children are measured before it. */
  childrenFirst?: boolean
  /** Its own styles decide this one: nobody writes it. Others are pushed and stretched by what was measured. */
  keeps?(component: ComponentInLayout): 'top' | 'height' | undefined
  /** Lays out what stands in it before anything else is measured. */
  inside?(component: ComponentInLayout, tools: InsideTools): void
  /** Only reads. What it returns reaches `patch`. */
  measure?(component: ComponentInLayout): Found
  /** Only writes. */
  patch?(component: ComponentInLayout, found: Found): void
}
export interface InsideTools {
  measureTree(id: string): void
  /** Lets all that stands in it make room. */
  makeRoom(id: string): void
}

type StyleValue = string | number | null | undefined
/** Numbers are pixels. An empty value takes the property away. */
export function setStyle(
  node: HTMLElement | undefined,
  values: Partial<Record<keyof CSSStyleDeclaration & string, StyleValue>>,
): void {
  if (!node) return
  const style = node.style as unknown as Record<string, string>
  for (const name in values) {
    const value = (values as Record<string, StyleValue>)[name]
    const text = typeof value === 'number' && name !== 'zIndex' ? `${value}px` : `${value ?? ''}`
    if (style[name] !== text) style[name] = text
  }
}

/**
 * Borders and shadows of a skin stand around the content, and a container must hold them too.
 * It names `inlineContent` among its parts.
 */
export function measureEdges({ id, node, measures }: ComponentInLayout): void {
  const content = measures.height[`${id}inlineContent`]
  measures.containerHeightMargin[id] = content && node.offsetHeight ? node.offsetHeight - content : 0
}
