// What pictures and backgrounds need only once the page stands.
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'

export const pictures = feature({
  wanted: ($): boolean => $(input('afterFirstClientRender')),
  late: () => import('./late'),
})
