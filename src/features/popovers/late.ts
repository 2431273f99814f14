import { rowsOf } from '../../componentsCore'
import { part } from '../../view-model/joints'
import { InfoTip } from './InfoTip'
import { Popover, popoverSkins } from './Popover'

export const components = [...rowsOf([InfoTip]), ...rowsOf([Popover]).map(row => ({ ...row, skins: popoverSkins }))]

export default part({ components })
