import { rowsOf } from '../../componentsCore'
import type { Layouter } from '../../layout/layouter'
import { LinkBar, LinkBarItem } from './LinkBar'

export const components = rowsOf([LinkBar, LinkBarItem])
/** Its icons decide how large it is. */
export const layouters: readonly Layouter[] = [{ types: [LinkBar.statics!.compType!], width: 'element', height: 'element' }]
