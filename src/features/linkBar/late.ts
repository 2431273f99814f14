import { rowsOf } from '../../componentsCore'
import { linkBarSkins } from '../../skins/menus/linkBar'
import { part } from '../../view-model/joints'
import { LinkBar, LinkBarItem } from './LinkBar'

export const components = rowsOf([LinkBar, LinkBarItem]).map(row => ({ ...row, skins: linkBarSkins }))

export default part({ components })
