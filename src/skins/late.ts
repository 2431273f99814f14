// All skins that don't come with the viewer: those that few pages need, and those that only the components of one feature
// wear. The latter come with that feature, so that no page waits for the files of another.
import type { SkinTable } from '../componentsCore/skin-utils/format'
import { contactFormSkins } from './fields/contactForms'
import { languageMenuSkins } from './menus/languageMenu'
import { linkBarSkins } from './menus/linkBar'
import { otherSkins } from './others'
import { phoneZoomSkins } from './photos/phones'
import { zoomSkins } from './photos/zoom'

export const lateSkins: SkinTable = {
  ...otherSkins,
  ...contactFormSkins,
  ...languageMenuSkins,
  ...linkBarSkins,
  ...zoomSkins,
  ...phoneZoomSkins,
}
