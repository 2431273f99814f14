// The components of popups.
import { rowsOf } from '../../componentsCore'
import { closeIconSkins, PopupCloseIconButton, PopupCloseTextButton } from './closeButtons'
import { PopupContainer } from './PopupContainer'

export { PopupRoot } from './PopupRoot'
export const components = [
  ...rowsOf([PopupContainer, PopupCloseTextButton]),
  ...rowsOf([PopupCloseIconButton]).map(row => ({ ...row, skins: closeIconSkins })),
]
