// Makes slide shows as high as their current slide. Hidden slides don't push anything.
import { keepsDistance } from '../../../layout/anchors/anchor'
import type { ComponentInLayout, Layouter } from '../../../layout/layouter'

const widgets = (names: string): string[] => names.split(' ').map(name => `wysiwyg.viewer.components.${name}`)
const LOWEST_SHOW = 50

function holdShown({ id, node, structure, measures }: ComponentInLayout): void {
  for (const child of structure.components ?? []) {
    // Children that aren't slides are visible on all slides.
    if (node.ownerDocument.getElementById(child)?.parentElement?.dataset['slide'] === undefined) continue
    measures.injectedAnchors[child] =
      child === node.dataset['currentslide'] ? keepsDistance('BOTTOM_PARENT', child, id, 0) : []
  }
}

const slideShow: Layouter = {
  types: widgets('BoxSlideShow StripContainerSlideShow'),
  foresee: true,
  width: 'larger',
  // The designed height is the minimum. The drawn height doesn't count, because it still fits the previous slide.
  measure(component) {
    const { id, measures } = component
    measures.height[id] = Math.max(LOWEST_SHOW, measures.height[id] ?? 0)
    measures.minHeight[id] = LOWEST_SHOW
    measures.containerHeightMargin[id] = 0
    holdShown(component)
  },
}
const slide: Layouter = {
  types: widgets('BoxSlideShowSlide StripContainerSlideShowSlide'),
  foresee: true,
  width: 'element',
  keeps: () => 'top',
  measure({ id, structure, measures, site }) {
    const { parent = '' } = structure
    measures.top[id] = measures.left[id] = 0
    measures.minHeight[id] = site.node(parent)?.layout?.height ?? 0
    measures.height[id] = measures.height[parent]
  },
}

const stateBox: Layouter = {
  types: widgets('StateBox StateStrip'),
  foresee: true,
  width: 'element',
  height: 'element',
  childrenFirst: true,
  measure(component) {
    const { id, node, measures, site } = component
    const shown = node.dataset['currentslide'] ?? ''
    const height = measures.height[shown] || site.node(shown)?.layout?.height
    if (!height) return
    measures.height[id] = height
    holdShown(component)
  },
}
const state: Layouter = {
  types: widgets('StateBoxState StateBoxFormState StateStripState'),
  foresee: true,
  width: 'larger',
  height: 'larger',
  keeps: () => 'top',
  measure({ id, measures }) {
    measures.top[id] = 0
  },
}

export const slideLayouters: readonly Layouter[] = [slideShow, slide, stateBox, state]
