/*
 * Exports one part with the component rows of `LanguageSelector`, each copied with
 * `languageMenuSkins` set as its `skins`.
 */
import { rowsOf } from '../../componentsCore'
import { languageMenuSkins } from '../../skins/menus/languageMenu'
import { part } from '../../view-model/joints'
import { LanguageSelector } from './LanguageSelector'

export default part({ components: rowsOf([LanguageSelector]).map(row => ({ ...row, skins: languageMenuSkins })) })
