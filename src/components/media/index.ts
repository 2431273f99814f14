// The components for pictures and photos.
import { type ComponentRegistration, rowsOf } from '../../componentsCore'
import { Image } from './Image'
import { ClipArt, WPhoto } from './Photo'

export const mediaComponents: readonly ComponentRegistration[] = [
  ...rowsOf([Image, WPhoto]),
  { type: 'wysiwyg.viewer.components.ClipArt', definition: ClipArt },
]
