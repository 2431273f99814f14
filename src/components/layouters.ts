// The layouters of everyday components.
import { type Layouter, measureEdges } from '../layout/layouter'
import { REPEATER_COMP_TYPE } from '../model-runtime/constants'
import { lineLayout } from './basic/lineLayout'
import { siteButtonLayout } from './basic/siteButtonLayout'
import { frameLayouts } from './containers/frameLayout'
import { columnLayout, stripLayout } from './containers/stripLayout'
import { photoLayout } from './media/photoLayout'
import { richTextLayout } from './text/richTextLayout'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

/** Types whose size is the one that the browser measures. */
const drawnSizes: readonly Layouter[] = [
  { types: ['Group', 'LinkBar'].map(widget), width: 'element', height: 'element' },
  // Players ask for a height of their own. Their markup says it.
  { types: [widget('Video')], width: 'larger', height: 'larger' },
  // Blogs and lists grow with their content by themselves, so the layout needn't write their height.
  {
    types: ['AppPart', 'AppPart2'].map(name => `quvapps.integration.components.${name}`),
    height: 'element',
    foresee({ id, node, measures: { height, width } }, textHeight) {
      height[id] = Math.round(textHeight(node, width[id]!) ?? height[id]!)
    },
    keeps: () => 'height',
  },
  { types: ['VerticalLine', 'MediaBox', 'HoverBox', 'MediaPlayer', 'MediaContainer'].map(widget), height: 'element' },
]

/** Types whose borders and shadows must be added to the size of the content. */
const boxLayouts: readonly Layouter[] = [
  {
    types: ['mobile.core.components.Container'],
    width: 'larger',
    height: 'larger',
    parts: ['inlineContent'],
    measure: measureEdges,
    // A repeater places its cards in rows.
    keeps: ({ structure, site }) =>
      site.node(structure.parent ?? '')?.componentType === REPEATER_COMP_TYPE ? 'top' : undefined,
  },
  {
    types: [widget('ScreenWidthContainer')],
    parts: ['inlineContent'],
    measure(component) {
      component.measures.left[component.id] = 0
      measureEdges(component)
    },
  },
]

/** A reference is as large as the component that it shows. */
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
  // The anchor of that component does the rest.
  foresee({ id, measures }) {
    measures.shrinkableContainer[id] = true
  },
}

/**
 * They measure nothing but the boxes of their components and of the parts that they name, so a component that looks the
 * same needn't be measured again: see `layout/unchanged.ts`.
 */
export const everydayLayouters: readonly Layouter[] = [
  ...frameLayouts,
  richTextLayout,
  siteButtonLayout,
  lineLayout,
  photoLayout,
  stripLayout,
  columnLayout,
  referenceLayout,
  ...drawnSizes,
  ...boxLayouts,
  // The background of free sites begins below their banner.
  { types: ['MediaContainer', 'SiteBackground'].map(widget), keeps: () => 'top' },
]
