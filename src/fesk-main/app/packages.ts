// Code that comes when a page needs it: by package name, or by component type where a component is a package by itself.
// A family of components exports them as `components`.
import { OTHER_PROPS, OTHER_SKINS, VIEWER } from '../../host-model'
import type { OwnPackages } from './modules'

const popupParts = async () => (await import('./viewer')).loadPopupParts()

export const ownPackages: OwnPackages = {
  [VIEWER]: async () => (await import('./viewer')).openViewer(),
  [OTHER_PROPS]: async () => (await import('./viewer')).loadOtherProps(),
  [OTHER_SKINS]: async () => (await import('./viewer')).loadOtherSkins(),
  popupContainer: popupParts,
  popupCloseTextButton: popupParts,
  'wysiwyg.viewer.components.PopupCloseIconButton': popupParts,
}
