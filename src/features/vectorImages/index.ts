// The drawings that were loaded and sanitized, by id.
import type { SvgShape } from '../../helpers/markup/svg'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { compIdsByType } from '../../view-model/structure/structure'

const shapes = input('VectorImageAspect/svgShapes')
const types = ['VectorImage', 'svgshape.SvgShape'].map(name => `wysiwyg.viewer.components.${name}`)

export const vectorImages = feature({
  state: { svgShapes: {} as Record<string, SvgShape> },
  setters: { setSvgShapes: 'svgShapes', addSvgShape: 'svgShapes/*' },
  props: () => import('./props'),
  // This code is also needed if another component shows a drawing without a size.
  wanted: ($): boolean =>
    types.some(type => $(compIdsByType, type) !== undefined) ||
    Object.values($(shapes)).some(({ content, info }) => content && !info.bbox),
  late: () => import('./late'),
  packages: ['svgShape'],
})
