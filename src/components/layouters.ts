// How everyday components are laid out.
import type { Layouter } from '../layout/layouter'
import { lineLayout } from './basic/lineLayout'
import { siteButtonLayout } from './basic/siteButtonLayout'
import { frameLayouts } from './containers/frameLayout'
import { columnLayout, stripLayout } from './containers/stripLayout'
import { comboBoxLayout } from './fields/ComboBoxInput'
import { richTextLayout } from './text/richTextLayout'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`

/** As large as the browser draws them. */
const drawnSizes: readonly Layouter[] = [
  { types: [widget('Group')], width: 'element', height: 'element' },
  { types: ['VerticalLine', 'MediaBox', 'HoverBox', 'MediaPlayer', 'MediaContainer'].map(widget), height: 'element' },
]

export const everydayLayouters: readonly Layouter[] = [
  ...frameLayouts, richTextLayout, siteButtonLayout, lineLayout, comboBoxLayout, stripLayout, columnLayout, ...drawnSizes,
  { types: [widget('MediaContainer')], keeps: () => 'top' },
]
