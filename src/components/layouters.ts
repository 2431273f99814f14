// How everyday components are laid out.
import { measureEdges, type Layouter } from '../layout/layouter'
import { lineLayout } from './basic/lineLayout'
import { siteButtonLayout } from './basic/siteButtonLayout'
import { frameLayouts } from './containers/frameLayout'
import { columnLayout, stripLayout } from './containers/stripLayout'
import { richTextLayout } from './text/richTextLayout'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

/** As large as the browser draws them. */
const drawnSizes: readonly Layouter[] = [
  { types: ['Group', 'LinkBar'].map(widget), width: 'element', height: 'element' },
  { types: ['VerticalLine', 'MediaBox', 'HoverBox', 'MediaPlayer', 'MediaContainer'].map(widget), height: 'element' },
]

/** Borders and shadows of a box stand around its content. */
const boxLayouts: readonly Layouter[] = [
  { types: ['mobile.core.components.Container'], width: 'larger', height: 'larger', parts: ['inlineContent'], measure: measureEdges },
  {
    types: [widget('ScreenWidthContainer')],
    parts: ['inlineContent'],
    measure(component) {
      component.measures.left[component.id] = 0
      measureEdges(component)
    },
  },
]

/** As large as what it shows. */
const referenceLayout: Layouter = {
  types: [widget('RefComponent')],
  width: 'larger',
  height: 'larger',
  childrenFirst: true,
  measure({ id, structure, measures }) {
    measures.shrinkableContainer[id] = true
    const child = document.getElementById(structure.components?.[0] ?? '')
    if (!child) return
    measures.height[id] = child.offsetHeight
    measures.width[id] = child.offsetWidth
  },
}

export const everydayLayouters: readonly Layouter[] = [
  ...frameLayouts, richTextLayout, siteButtonLayout, lineLayout, stripLayout, columnLayout, referenceLayout,
  ...drawnSizes, ...boxLayouts,
  { types: [widget('MediaContainer')], keeps: () => 'top' },
]
