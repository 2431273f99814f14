// How wide a component will be in a window of a certain width. The server doesn't know the visitor's window, but knows
// which components are as wide as it.
import type { LayoutSite } from '../../../layout/layouter'
import { isStretchedHorizontally } from '../../../layout/place'
import { placeOf } from '../../../layout/placeOf'
import { typeOf } from '../../../layout/surroundings'
import type { StructureNode } from '../../../page/records'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const COLUMN = widget('Column')
const asWideAsWindow = new Set([
  'Page',
  'Document',
  'mobile.core.components.Page',
  'mobile.core.components.MasterPage',
  ...['HeaderContainer', 'FooterContainer', 'PagesContainer', 'ScreenWidthContainer', 'StripColumnsContainer'].map(
    widget,
  ),
])

export function foreseenWidth(node: StructureNode, site: LayoutSite, windowWidth: number): number {
  const { layout = {} } = node
  const { width = 0 } = layout
  const whole = Math.max(windowWidth, site.siteWidth)
  if (asWideAsWindow.has(typeOf(node))) return whole
  // The columns of a strip share the window.
  if (typeOf(node) === COLUMN) return (width / site.siteWidth) * whole
  if (!isStretchedHorizontally(layout)) return width
  const parent = site.node(node.parent ?? '')
  const room = parent ? foreseenWidth(parent, site, windowWidth) : whole
  return placeOf(layout, { width: room }, { width: windowWidth, height: 0 }, site.siteWidth).width
}
