// The sections of the master page: header, pages and footer, and on phones also the regions between them.
import type { StructureNode } from '../../page/records'
import type { Anchor } from './anchor'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
export const REGION = widget('SiteRegionContainer')
const sectionTypes = [widget('HeaderContainer'), REGION, widget('PagesContainer'), widget('FooterContainer')]

/** The sections from top to bottom, whatever order the document has. */
export const sectionsOf = (nodes: readonly StructureNode[], isMobileView: boolean): readonly StructureNode[] =>
  sectionTypes.flatMap(type =>
    type === REGION && !isMobileView ? [] : nodes.filter(({ componentType }) => componentType === type),
  )

/** Whether each section ends exactly where the next begins. */
export const isWithoutGaps = (sections: readonly StructureNode[]): boolean =>
  sections.every(({ layout = {} }, index) => {
    const next = sections[index + 1]
    return !next || (layout.y ?? 0) + (layout.height ?? 0) === (next.layout?.y ?? 0)
  })

/**
 * Anchors by which each section pushes the next one, and the last stretches the master page. `gapAfter` gives the
 * distances.
 */
export const chainSections = (
  sections: readonly StructureNode[],
  gapAfter?: (id: string, next: string) => number,
): readonly Anchor[] =>
  sections.map(({ id }, index) => {
    const next = sections[index + 1]?.id
    return {
      type: next ? 'BOTTOM_TOP' : 'BOTTOM_PARENT',
      fromComp: id,
      targetComponent: next ?? 'masterPage',
      distance: next ? (gapAfter?.(id, next) ?? 0) : 0,
      locked: true,
      originalValue: 0,
    }
  })
