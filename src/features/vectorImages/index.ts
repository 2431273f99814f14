// Drawings that the page has fetched and cleaned, by their ids.
import type { SvgShape } from '../../helpers/markup/svg'
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const types = ['VectorImage', 'svgshape.SvgShape'].map(name => `wysiwyg.viewer.components.${name}`)

export const vectorImages = feature({
  state: { svgShapes: {} as Record<string, SvgShape> },
  setters: { setSvgShapes: 'svgShapes', addSvgShape: 'svgShapes/*' },
  props: () => import('./props'),
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: ['svgShape'],
})
