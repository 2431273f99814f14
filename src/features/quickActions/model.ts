// Adds a menu of actions on phones, if the site has no bar of its own.
import { hasQuickActionsMenu } from '../../helpers/addresses/siteAssets'
import { record } from '../../model-runtime'
import { isMobileDevice } from '../../view-model/input/browser'
import { rendererModel } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { structureWithRefs } from '../../view-model/structure/pageStructure'

/**
 * The type has to match the one `late.ts` supplies a component for. The layout is empty because
 * the skin places the menu.
 */
const mobileActionsMenu = {
  componentType: 'wysiwyg.viewer.components.MobileActionsMenu',
  skin: 'wysiwyg.viewer.skins.mobile.MobileActionsMenuSkin',
  styleId: 'mobileActionsMenu',
  layout: {},
}
const addedComponents = record($ => {
  const isWanted = hasQuickActionsMenu($(rendererModel))
  // All three must hold: the site wants the menu, the device is a phone, and the structure has no
  // `QUICK_ACTION_BAR`. Otherwise nothing is added, so the two never stand side by side.
  if (!isWanted || !$(isMobileDevice) || $(structureWithRefs, 'QUICK_ACTION_BAR')) return {}
  return ownedBy('MobileActionsMenuAspect', { MOBILE_ACTIONS_MENU: { structure: mobileActionsMenu } })
})

export default part({ addedComponents })
