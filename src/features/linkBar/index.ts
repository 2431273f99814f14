// Bars of small linked pictures. They mostly stand in footers, so the first render doesn't wait for their code.
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { compIdsByType } from '../../view-model/structure/structure'

export const linkBar = feature({
  wanted: ($): boolean =>
    $(input('afterFirstClientRender')) && $(compIdsByType, 'wysiwyg.viewer.components.LinkBar') !== undefined,
  late: () => import('./late'),
  packages: ['linkBar'],
  withOwnProps: ['linkBar'],
  afterFirstRender: ['linkBar'],
})
