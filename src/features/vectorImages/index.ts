// Drawings that the page has fetched and cleaned, by their ids.
import type { SvgShape } from '../../helpers/markup/svg'
import { feature } from '../../view-model/feature'

export const vectorImages = feature({
  state: { svgShapes: {} as Record<string, SvgShape> },
  setters: { addSvgShape: 'svgShapes/*' },
  props: () => import('./props'),
})
