import { rowsOf } from '../../componentsCore'
import type { Layouter } from '../../layout/layouter'
import { linkBarSkins } from '../../skins/menus/linkBar'
import { part } from '../../view-model/joints'
import { LinkBar, LinkBarItem } from './LinkBar'

/** Browsers measure the bar. On the server, its own style says how high its rows are. */
const barLayout: Layouter = {
  types: ['wysiwyg.viewer.components.LinkBar'],
  foresee({ id, node, measures }) {
    measures.height[id] = Number.parseFloat(node.style.height) || measures.height[id]!
  },
}

export default part({
  components: rowsOf([LinkBar, LinkBarItem]).map(row => ({ ...row, skins: linkBarSkins })),
  layouters: [barLayout],
})
