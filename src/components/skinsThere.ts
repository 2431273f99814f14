// Whether the skins of a page are there. The viewer contains those of everyday pages, and many come with their
// component. All others are loaded together, when a page needs one of them.
import { skinsMap } from '../componentsCore'
import { own } from '../helpers/records'
import type { DataItem, StructureNode } from '../page/records'
import { everydayComponents } from './index'

interface SkinnedPage {
  structure: Record<string, StructureNode>
  data: { theme_data: Record<string, DataItem> }
}

/** The names of skins that come with their component, or are made from a drawing, begin with these texts. */
const comeWithComponents = [
  'contactform.',
  'popups.closeIcon',
  ...['IconSkin', 'ImageButtonSkin', 'ToggleSkin'].map(name => `quvapps.integration.skins.${name}`),
  'skins.viewer.bgVideo.iframeVideoSkin',
  'skins.viewer.mediaPlayerDefaultSkin',
  'svgshape.',
  'vectorImages.shape',
  'wysiwyg.common.components.vertical',
  'ComboBoxInputSkin',
  'MembersComboBoxInputSkin',
  ...[
    'appinputs.AppsTextInput',
    'appinputs.EcomTextInput',
    'appinputs.EcomErasable',
    'AppPartSkin',
    'contactform.',
    'ContactForm',
    'dialogs.',
    'displayers.LinkBar',
    'ExpandableMenu',
    'IconLeft',
    'inlinePopup.',
    'input.TextInputSkin',
    'input.TextInputRound',
    'LanguageSelectorSkin',
    'LinkBar',
    'LoginSocialBarSkin',
    'menuContainer.',
    'menuToggle.',
    'mobile.MobileActionsMenu',
    'mobile.TinyMenu',
    'popover.',
    'quickActionBar.',
    'ResponsiveExpandableMenu',
    'textinputs.',
    'TPA',
    'VectorImageSkin',
  ].map(name => `wysiwyg.viewer.skins.${name}`),
]

const everydayTypes = new Set(everydayComponents.map(({ type }) => type))
/** Whether a component without a skin of its own finds its default one here. Rare ones have it among the others. */
const hasDefaultSkin = ({ componentType = '' }: Partial<StructureNode>): boolean =>
  everydayTypes.has(componentType) || !componentType.startsWith('wysiwyg.')

/** Whether the viewer has every skin that these pages use. */
export function hasSkins(pages: readonly SkinnedPage[]): boolean {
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
