// The icons on the buttons of players.
import { colorsOf, DEFAULT_FILL, displayStyle, type ShapeSettings } from '../../helpers/look/drawingStyle'
import { fitted, tinted, withTitle } from '../../helpers/markup/shownShape'
import type { SvgShape } from '../../helpers/markup/svg'
import type { Style } from '../../layout/baseStyle'
import { dictionary, mapValues, type Read } from '../../model-runtime'
import { compDesign } from '../../view-model/structure/component'
import { compTypes } from '../../view-model/structure/structure'
import { shownShape } from '../../view-model/styles/shapes'
import { themeColors } from '../../view-model/styles/theme'

/** The fields are in the order that older components expect. */
export interface IconProps {
  style: Style
  svgType: string
  svgInfo: SvgShape['info'] | null
  svgId: string
  svgString: string
  overrideColorsAsCss: readonly string[]
  shapeStyle: Style
  compProp: { displayMode: 'fit'; preserveViewBox: true }
}
interface Icon {
  name: string
  svgId: string
  iconDesign?: ShapeSettings
}

function iconProps(
  id: string,
  { name, svgId, iconDesign }: Icon,
  usual: ShapeSettings | undefined,
  $: Read,
): IconProps {
  const settings = { ...usual, ...iconDesign }
  const { content = '', info = null } = shownShape(svgId, $) ?? {}
  const type = info?.svgType || 'shape'
  // Ids in the icon get the component's id, because two players can have the same icons.
  const named = withTitle(content, id + name, undefined)
  const colored =
    type === 'tint' ? tinted(named, settings.overrideColors?.['color1'] ?? DEFAULT_FILL, $(themeColors)) : named
  return {
    style: {},
    svgType: type,
    svgInfo: info,
    svgId,
    svgString: info ? fitted(colored, info, { preserveViewBox: true }) : '',
    overrideColorsAsCss: type === 'color' ? colorsOf(settings, $(themeColors)) : [],
    shapeStyle: displayStyle({ type, style: {}, settings, themeColors: $(themeColors) }),
    compProp: { displayMode: 'fit', preserveViewBox: true },
  }
}

/** The icons by name. If two have the same name, the later one counts. */
export const controlIcons = mapValues(compTypes, (_, id, $): Readonly<Record<string, IconProps>> => {
  const { icons = [], iconsDefaultDesign } = (compDesign(id, $) ?? {}) as {
    icons?: Icon[]
    iconsDefaultDesign?: ShapeSettings
  }
  return dictionary(icons.map(icon => [icon.name, iconProps(id, icon, iconsDefaultDesign, $)] as const))
})
