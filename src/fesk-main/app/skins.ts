// The viewer contains the skins of everyday pages. All other skins are loaded together, when a page needs one of them.
import { everydayComponents } from '../../components'
import { skinsMap } from '../../componentsCore'
import { own } from '../../helpers/records'
import type { ViewerPackage } from '../../host-model'
import type { DataItem, StructureNode } from '../../page/records'

/** The names of skins that come with their component, or are made from a drawing, begin with these texts. */
const comeWithComponents = [
  'svgshape.',
  'wysiwyg.common.components.verticalmenu.',
  'wysiwyg.common.components.verticalanchorsmenu.',
  'contactform.',
  'ComboBoxInputSkin',
  'MembersComboBoxInputSkin',
  ...[
    'quickActionBar.',
    'mobile.MobileActionsMenu',
    'menuToggle.',
    'menuContainer.',
    'inlinePopup.',
    'popover.',
    'ExpandableMenu',
    'mobile.TinyMenu',
    'LoginSocialBarSkin',
    'AppPartSkin',
    'LinkBarNoBGSkin',
    'contactform.',
    'LinkBar',
    'displayers.LinkBar',
    'TPAWidgetSkin',
    'TPAGluedWidgetSkin',
  ].map(name => `wysiwyg.viewer.skins.${name}`),
]

const everydayTypes = new Set(everydayComponents.map(({ type }) => type))
/** Whether a component without a skin of its own finds its default one here. Rare ones have it among the others. */
const hasDefaultSkin = ({ componentType = '' }: Partial<StructureNode>): boolean =>
  everydayTypes.has(componentType) || !componentType.startsWith('wysiwyg.')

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
  const hasStyle = (styleId: string | undefined): boolean => own(styles, styleId?.replace('#', '')) !== undefined
  const nodes = pages.flatMap(page => Object.values(page.structure))
  if (nodes.some(node => !node['skin'] && !hasStyle(node.styleId) && !hasDefaultSkin(node))) return false
  // Components can have another style while the pointer is over them.
  const styled = nodes.flatMap(node => [node, ...((node.modes?.overrides ?? []) as Partial<StructureNode>[])])
  return styled.every(({ styleId, skin }) => isThere(skin) && hasSkin(styleId))
}

export async function loadOtherSkins(): Promise<void> {
  const { otherSkins } = await import('../../skins/others')
  skinsMap.addBatch(otherSkins)
}
