// Drawings that came without their measures are measured here, and fitted into their frame.
import { viewBoxOf } from '../../helpers/markup/shapeMarkup'
import type { Layouter } from '../../layout/layouter'

interface Fit {
  svg: Element
  viewBox: string
  aspect: string
}
export const shapeLayout: Layouter<Fit | undefined> = {
  types: ['wysiwyg.viewer.components.VectorImage', 'wysiwyg.viewer.components.svgshape.SvgShape'],

  measure({ id, node, part }) {
    const svg = part('svg')?.querySelector<SVGSVGElement>('svg')
    if (!svg?.childElementCount || svg.hasAttribute('data-bbox') || node.dataset['preserveViewbox']) return undefined
    const { x, y, width, height } = svg.getBBox()
    if (!width || !height) return undefined
    const isStretched = node.dataset['displayMode'] === 'stretch'
    const frame = { width: node.offsetWidth, height: node.offsetHeight, strokeWidth: Number(node.dataset['strokewidth']) || 0, isStretched }
    const viewBox = viewBoxOf({ svgType: 'shape', viewBox: '', bbox: [x, y, width, height].join(' ') }, frame)
    return viewBox ? { svg, viewBox, aspect: isStretched ? 'none' : 'xMidYMid meet' } : undefined
  },
  patch(_, fit) {
    if (!fit || fit.svg.getAttribute('viewBox') === fit.viewBox) return
    fit.svg.setAttribute('viewBox', fit.viewBox)
    fit.svg.setAttribute('preserveAspectRatio', fit.aspect)
  },
}
