// The viewer has the looks of everyday pages. All others come in one piece, when a loaded page names one that is missing.
import { skinsMap } from '../../componentsCore'
import { own } from '../../helpers/records'
import type { ViewerPackage } from '../../host-model'
import type { DataItem, StructureNode } from '../../page/records'

/** Drawings are looks too, and some components bring their own. */
const comeByThemselves = [
  'svgshape.', 'wysiwyg.common.components.verticalmenu.', 'wysiwyg.common.components.verticalanchorsmenu.', 'contactform.',
  'ComboBoxInputSkin', 'MembersComboBoxInputSkin',
  ...[
    'quickActionBar.', 'mobile.MobileActionsMenu', 'menuToggle.', 'menuContainer.', 'inlinePopup.', 'popover.', 'ExpandableMenu',
    'mobile.TinyMenu', 'LoginSocialBarSkin', 'contactform.',
  ].map(name => `wysiwyg.viewer.skins.${name}`),
]

export const hasSkins: ViewerPackage['hasSkins'] = pages => {
  const styles: Record<string, DataItem> = Object.assign({}, ...pages.map(page => page.data.theme_data))
  const isThere = (skin: string | undefined): boolean =>
    !skin || skinsMap.has(skin) || comeByThemselves.some(start => skin.startsWith(start))
  /** A style that varies by breakpoint refers to others. */
  const isDressed = (styleId: unknown): boolean => {
    const style = typeof styleId === 'string' && own(styles, styleId.replace('#', ''))
    if (!style) return true
    const { skin, values, ref, to } = style as Record<string, any>
    return isThere(skin) && [values, ref, to].flat().every(isDressed)
  }
  const nodes = pages.flatMap(page => Object.values(page.structure))
  // Under the pointer a component can wear another style.
  const looks = nodes.flatMap(node => [node, ...((node.modes?.overrides ?? []) as Partial<StructureNode>[])])
  return looks.every(({ styleId, skin }) => isThere(skin) && isDressed(styleId))
}

export async function loadOtherSkins(): Promise<void> {
  const { otherSkins } = await import('../../skins/others')
  skinsMap.addBatch(otherSkins)
}
