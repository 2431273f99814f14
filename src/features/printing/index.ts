// Prints the page.
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'

export const printing = feature({
  wanted: ($): boolean => $(input('afterFirstClientRender')),
  late: () => import('./late'),
})
