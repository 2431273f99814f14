// The viewer contains the skins of everyday pages. All other skins are loaded together, when a page needs one of them.
import { skinsMap } from '../../componentsCore'
import { own } from '../../helpers/records'
import type { ViewerPackage } from '../../host-model'
import type { DataItem, StructureNode } from '../../page/records'

/** The names of skins that come with their component, or are made from a drawing, begin with these texts. */
const comeWithComponents = [
  'svgshape.', 'wysiwyg.common.components.verticalmenu.', 'wysiwyg.common.components.verticalanchorsmenu.',
  'contactform.',
  'ComboBoxInputSkin', 'MembersComboBoxInputSkin',
  ...[
    'quickActionBar.', 'mobile.MobileActionsMenu', 'menuToggle.', 'menuContainer.', 'inlinePopup.', 'popover.',
    'ExpandableMenu',
    'mobile.TinyMenu', 'LoginSocialBarSkin', 'contactform.',
  ].map(name => `wysiwyg.viewer.skins.${name}`),
]

export const hasSkins: ViewerPackage['hasSkins'] = pages => {
  const styles: Record<string, DataItem> = Object.assign({}, ...pages.map(page => page.data.theme_data))
  const isThere = (skin: string | undefined): boolean =>
    !skin || skinsMap.has(skin) || comeWithComponents.some(start => skin.startsWith(start))
  /** Whether we have the skins of a style. A style that varies by breakpoint refers to others. */
  const hasSkin = (styleId: unknown): boolean => {
    const style = typeof styleId === 'string' && own(styles, styleId.replace('#', ''))
    if (!style) return true
    const { skin, values, ref, to } = style as Record<string, any>
    return isThere(skin) && [values, ref, to].flat().every(hasSkin)
  }
  const nodes = pages.flatMap(page => Object.values(page.structure))
  // Components can have another style while the pointer is over them.
  const styled = nodes.flatMap(node => [node, ...((node.modes?.overrides ?? []) as Partial<StructureNode>[])])
  return styled.every(({ styleId, skin }) => isThere(skin) && hasSkin(styleId))
}

export async function loadOtherSkins(): Promise<void> {
  const { otherSkins } = await import('../../skins/others')
  skinsMap.addBatch(otherSkins)
}
