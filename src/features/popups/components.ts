// What stands in popups only.
import { rowsOf } from '../../componentsCore'
import { PopupCloseIconButton, PopupCloseTextButton } from './closeButtons'
import { PopupContainer } from './PopupContainer'

export { PopupRoot } from './PopupRoot'
export const components = rowsOf([PopupContainer, PopupCloseTextButton, PopupCloseIconButton])
