// Players of outside services, and of sounds.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const types = ['wysiwyg.viewer.components.Video']

export const players = feature({
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: types,
})
