// The layout of strips and columns. Side by side, all columns of a strip have the same height. On phones they are below
// each other. The strip is as high as its columns need.
import { keepsDistance } from '../../layout/anchors/anchor'
import type { Layouter } from '../../layout/layouter'
import type { StripSpaces } from './columns'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

export const stripLayout: Layouter = {
  types: [widget('StripColumnsContainer')],
  width: 'element',
  height: 'element',
  foresee: true,
  /** The columns were laid out before, by `columnLayout.inside`. */
  measure({ id, structure, measures, site }) {
    const { height, minHeight, injectedAnchors, custom } = measures
    const columns = (structure.components ?? []).filter(column => height[column] !== undefined)
    if (site.mechanism === 'mesh' || !columns.length) return
    const { rowMargin = 0, columnsMargin = 0 } = (site.item(structure, 'propertyQuery') ?? {}) as StripSpaces
    const tallest = Math.max(...columns.map(column => height[column]!))
    let top = rowMargin
    columns.forEach((column, index) => {
      const next = columns[index + 1]
      custom[column] = { top }
      minHeight[column] = site.isMobileView ? height[column] : tallest
      injectedAnchors[column] =
        site.isMobileView && next
          ? keepsDistance('BOTTOM_TOP', column, next, columnsMargin)
          : keepsDistance('BOTTOM_PARENT', column, id, site.isMobileView ? rowMargin : 0)
      if (site.isMobileView) top += height[column]! + (next ? columnsMargin : 0)
    })
    height[id] = (site.isMobileView ? top : tallest + rowMargin) + rowMargin
    measures.containerHeightMargin[id] = site.isMobileView ? 0 : rowMargin
  },
}

export const columnLayout: Layouter = {
  types: [widget('Column')],
  width: 'element',
  height: 'element',
  foresee: true,
  // Side by side, the browser places the columns at the top of the strip.
  keeps: ({ site }) => (site.isMobileView ? undefined : 'top'),
  inside({ id, layout, measures }, { measureTree, makeRoom }) {
    measureTree(id)
    measures.minHeight[id] = 0
    measures.height[id] = layout.height ?? 0
    makeRoom(id)
  },
  /** Runs after the strip was measured. */
  measure({ id, measures, site }) {
    if (site.mechanism === 'mesh') return
    measures.height[id] = measures.minHeight[id] || measures.height[id]
    measures.top[id] = measures.custom[id]?.['top']
  },
}
