// Pictures: by themselves, framed, and zoomed in their frame.
import { rowsOf, type ComponentRegistration } from '../../componentsCore'
import { Image } from './Image'
import { ClipArt, WPhoto } from './Photo'
import { ZoomedImage } from './ZoomedImage'

export { getCssStyleForFilterUse, getFilterComponent, getValidFilterName } from './filters'

export const mediaComponents: readonly ComponentRegistration[] = [
  ...rowsOf([Image, ZoomedImage, WPhoto]),
  { type: 'wysiwyg.viewer.components.ClipArt', definition: ClipArt },
]
