// The components for pictures and photos.
import { type ComponentRegistration, rowsOf } from '../../componentsCore'
import { Image } from './Image'
import { ClipArt, WPhoto } from './Photo'

export { getCssStyleForFilterUse, getFilterComponent, getValidFilterName } from './filters'

export const mediaComponents: readonly ComponentRegistration[] = [
  ...rowsOf([Image, WPhoto]),
  { type: 'wysiwyg.viewer.components.ClipArt', definition: ClipArt },
]
