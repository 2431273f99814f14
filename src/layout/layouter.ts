// A layouter says how components of one type are laid out. A layout run first measures all components, which only
// reads the document. Then it computes with plain numbers. At last it patches all, which only writes. So the browser
// lays the page out once.
//
//   export const lineLayout: Layouter = {
//     types: ['wysiwyg.viewer.components.FiveGridLine'],
//     parts: ['line'],
//     measure: ({ id, measures }) => { measures.height[id] = Math.max(5, measures.height[`${id}line`] ?? 0) },
//     patch: ({ node }) => setStyle(node, { left: 0 }),
//   }
//
// A type may have several layouters. If one fails, the error is reported and the others go on.
import type { ComponentLayout, DataItem, StructureNode } from '../page/records'
import type { Anchors } from './anchors/anchor'
import type { LayoutMechanism } from './baseStyle'
import type { MeasureMap } from './measures'

/** The facts about the site that layouters can use. */
export interface LayoutSite {
  mechanism: LayoutMechanism
  isMobileView: boolean
  isMobileDevice: boolean
  fitsBodyToTablet?: boolean
  siteWidth: number
  /** Only on the server, which can't measure: how wide a component will be. */
  widthOf?(node: StructureNode): number
  /** Where the window begins, measured from the site's left edge: 0, or less if the window is wider than the site. */
  siteX: number
  /** The height of the banner of free sites. */
  bannerHeight: number
  primaryPageId: string
  /** Settings for the sections of the master page. */
  settings: { useDesktopSectionsLayout?: boolean; pagesToFooterGap?: number; headerToPagesGap?: number }
  /** A component's node, with its current layout. */
  node(id: string): StructureNode | undefined
  /** The item that a node names in one of its queries. */
  item(node: StructureNode, query: 'dataQuery' | 'designQuery' | 'propertyQuery'): DataItem | null
  anchors(rootId: string): Anchors | undefined
  isOpen(experiment: string): boolean
  /** Whether the code of a component type is still to come. Until then, the server's markup has the right size. */
  isToCome?(type: string): boolean
  /** Nobody hears it before the viewer is there. */
  reportBI?(event: LayoutEvent, values: Record<string, unknown>): void
}
type LayoutEvent = {
  eventId: number
  adapter: string
  /** The report's own names for the values. */
  params: Record<string, string>
}

export interface ComponentInLayout {
  id: string
  node: HTMLElement
  type: string
  /** The designed layout. Sizes that are far too small or too large are corrected. */
  layout: ComponentLayout
  structure: StructureNode
  /**
   * The measures of the run. The component's size and place are there when its layouters run, and they may change
   * them.
   */
  measures: MeasureMap
  site: LayoutSite
  /** The element of a part, or of a part of a part. */
  part(name: string): HTMLElement | undefined
}

/**
 * Which size counts: `element` is the measured one, `larger` the larger of measured and designed. Default is the
 * designed one.
 */
type SizeSource = 'element' | 'larger'

export interface Layouter<Found = any> {
  types: readonly string[]
  width?: SizeSource
  height?: SizeSource
  /** Names of parts to measure. Their sizes are stored under the component's id plus the name. */
  parts?: readonly string[] | ((component: ComponentInLayout) => readonly string[])
  /** Whether the component's children are measured first. */
  childrenFirst?: boolean
  /**
   * A value that the component's own CSS decides, so that the layout doesn't write it. It still pushes others as
   * measured.
   */
  keeps?(component: ComponentInLayout): 'top' | 'height' | 'both' | undefined
  /** Lays out the component's content before anything else is measured. */
  inside?(component: ComponentInLayout, tools: InsideTools): void
  /** Reads the document, and never writes. The result is passed to `patch`. */
  measure?(component: ComponentInLayout): Found
  /**
   * Takes the place of `measure` on the server, where elements have no sizes. It starts from the designed size. `true`
   * if `measure` itself needs nothing else.
   */
  foresee?: true | ((component: ComponentInLayout, textHeight: TextHeight) => void)
  /** Writes to the document, and never reads. */
  patch?(component: ComponentInLayout, found: Found): void
}
export interface InsideTools {
  measureTree(id: string): void
  /** Applies the anchors inside a component. Returns the components whose place it decided. */
  makeRoom(id: string): readonly string[]
  /** The components that the run lays out. Others can join them. Without it, all are. */
  only: Set<string> | undefined
}

/** How high a text will be at this width. The server answers where it knows the text's fonts and all of its markup. */
export type TextHeight = (text: Element, width: number) => number | undefined

type StyleValue = string | number | null | undefined
/** Sets styles of an element. Numbers are pixels, and null or undefined removes the property. */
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
 * Measures the borders and shadows that a skin draws around a container's content, so that the container is high
 * enough for both. The layouter must name `inlineContent` among its parts.
 */
export function measureEdges({ id, node, measures }: ComponentInLayout): void {
  const content = measures.height[`${id}inlineContent`]
  measures.containerHeightMargin[id] = content && node.offsetHeight ? node.offsetHeight - content : 0
}
