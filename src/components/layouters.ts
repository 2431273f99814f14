// How everyday components are laid out.
import type { Layouter } from '../layout/layouter'
import { siteButtonLayout } from './basic/siteButtonLayout'
import { columnLayout, stripLayout } from './containers/stripLayout'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

/** As high as the browser draws them. */
const mediaContainers: Layouter = { types: ['MediaBox', 'HoverBox', 'MediaPlayer', 'MediaContainer'].map(widget), height: 'element' }

export const everydayLayouters: readonly Layouter[] = [siteButtonLayout, stripLayout, columnLayout, mediaContainers]
