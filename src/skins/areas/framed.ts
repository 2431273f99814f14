// Boxes with frames, shadows and patterns: iron, tape, paper, rough lines.
import {
  color,
  el,
  extend,
  type Rules,
  radius,
  type SkinDefinition,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { cornerShadows, ironGlow, ironScrews, liftedShadow, roughEdges, shadowPieces, tape } from '../shared/frames'
import { bg, brd, content, fill, inset, pattern, shd, tdr } from '../shared/rules'
import { area, around, background, covers, placed } from './everyday'

const asLarge: Rules = { [placed]: 'position:absolute;width:100%;height:100%;' }

const taped = (decoration: ReturnType<typeof tape.top>): SkinDefinition =>
  extend(area, {
    parts: around([], decoration.parts),
    params: { brw: size('10px'), rd: radius('0'), tdr },
    css: decoration.css,
  })
const liftedEdge = (edge: 'top' | 'bottom'): SkinDefinition => {
  const shadows = shadowPieces(edge)
  return skin({
    parts: around(shadows.parts),
    params: { brw: size('1px'), brd, bg, tdr },
    css: { ...shadows.css, '%bg': `border:[brw] solid [brd];background-color:[bg];${fill}`, ...asLarge },
  })
}

export const framedAreas: SkinTable = {
  AppleArea: extend(area, {
    params: { tdr },
    css: {
      '%bg': `border:[brw] solid [brd];background:[bg] url([tdr]apple_box.png) repeat-x 0 0;[rd]  [shd]${fill}`,
      ...asLarge,
    },
  }),
  BlankAreaSkin: skin({
    parts: around(),
    params: { xxx: color('color_6'), tdr },
    css: { '%inlineContent': pattern, ...covers },
  }),
  CleanZoomAreaSkin: skin({
    parts: around(),
    css: { '%inlineContent': 'box-sizing:border-box;', '%_quvAppsLink img': 'cursor:pointer;', ...covers },
  }),
  DBDefaultAreaSkin: skin({
    parts: around(),
    params: {
      brd,
      bg,
      sz1: size('3px'),
      bg2: color('color_16'),
      rd: radius('0'),
      shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)'),
      sz2: size('5px'),
      sz3: size('1px'),
      brd2: color('color_14'),
    },
    css: {
      '%bg': `${fill}border:[sz1] solid [brd];background-color:[bg2];[rd]  [shd]`,
      '%bg:after': `content:"";${inset('[sz2]')}border:[sz3] solid [brd2];background-color:[bg];[rd]`,
      ...covers,
    },
  }),
  GridArea: skin({
    parts: around(),
    params: { tdr },
    css: { '%bg': `${fill}background:#fff url([tdr]grid.png) repeat-y 50% 0;`, ...asLarge },
  }),
  InnerMarginAreaSkin: skin({
    parts: around(),
    params: {
      $BorderRadius: radius('10px'),
      $bgColor: color('#000'),
      $boxShadow: shadow(
        'inset 1px 1px 6px rgba(255, 255, 255, 0.9), inset -1px -1px 6px rgba(0, 0, 0, 0.9), 0 1px 2px rgba(0, 0, 0, 0.7)',
      ),
    },
    css: {
      '%bg': `${fill}[$BorderRadius]  [$boxShadow]  background-color:[$bgColor];`,
      [placed]: 'position:absolute;top:10px;right:0;bottom:10px;left:0;',
    },
  }),
  InnerShadowAreaSkin: skin({
    parts: around(),
    params: {
      ...area.params,
      shd: shadow('inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75)'),
    },
    css: { '%bg': area.css['%bg']!, '%inlineContent': 'position:absolute;width:100%;height:100%;' },
  }),
  IronBox: skin({
    parts: [background, el('div#glow'), ...ironScrews.parts, content],
    params: { bg, tdr, rd: radius('2px'), shd: shadow('0 2px 5px rgba(0, 0, 0, 0.53)'), ishd: shadow(ironGlow) },
    css: {
      '%bg': `${fill}[shd]  [rd]  background:[bg] url([tdr]ironpatern.png);`,
      '%glow': `${fill}[ishd]  [rd]`,
      ...ironScrews.css,
      ...covers,
    },
  }),
  LiftedBottomAreaSkin: liftedEdge('bottom'),
  LiftedTopAreaSkin: liftedEdge('top'),
  LiftedShadowArea: skin({
    parts: around(liftedShadow.parts),
    params: { brw: size('1px'), brd, bg, rd: radius('5px'), tdr },
    css: { ...liftedShadow.css, '%bg': `border:[brw] solid [brd];background-color:[bg];[rd]${fill}`, ...covers },
  }),
  LinesAreaSkin: skin({
    parts: around(),
    params: { brwT: size('7px'), brwB: size('0'), brd, bg, shd },
    css: {
      '%bg':
        `border-top:calc([brwT] * 4) solid [brd];border-bottom:calc([brwB] * 4) solid [brd];background-color:[bg];` +
        `[shd]${fill}`,
      ...covers,
    },
  }),
  PhotoArea: skin({
    parts: around(cornerShadows.parts),
    params: { brw: size('10px'), brd, bg, shd: shadow('0 1px 5px rgba(0, 0, 0, 0.1)'), tdr },
    css: { ...cornerShadows.css, '%bg': `border:[brw] solid [brd];background-color:[bg];[shd]${fill}`, ...asLarge },
  }),
  RoundArea: skin({
    parts: around(),
    params: { brd, bg, rd: radius('5px'), xxx: bg, tdr },
    css: { '%bg': `${fill}border:3px solid [brd];[rd]  background-color:[bg];${pattern}`, ...covers },
  }),
  RoundShadowArea: skin({
    parts: around(),
    params: { brw: size('15px'), brd, bg, rd: radius('5px'), shd, xxx: bg, tdr },
    css: {
      '%bg': `${fill}border:[brw] solid [brd];[rd]  [shd]  overflow:hidden;background-color:[bg];${pattern}`,
      ...covers,
    },
  }),
  SloopyArea: skin({
    parts: [background, el('div._bg2'), content],
    params: { bg, tdr },
    css: {
      '%bg,%_bg2': inset('3px'),
      '%bg': 'background-color:[bg];',
      ...roughEdges('%bg', '%_bg2', 10, 7),
      [placed]: inset('3px'),
    },
  }),
  ThreeDeeAreaSkin: skin({
    parts: around(),
    params: { brw: size('1px'), brd, bg, rd: radius('5px'), shc: solidColor(['bg'], { mutate: { brightness: 0.5 } }) },
    css: {
      '%bg':
        `border:[brw] solid [brd];background-color:[bg];` +
        `[rd]${fill}box-shadow:1px 1px [shc], 3px 3px [shc], 5px 5px [shc], 7px 7px [shc], 9px 9px [shc];`,
      ...covers,
    },
  }),
  TransparentArea: skin({
    parts: around(),
    params: { bg, rd: radius('5px'), xxx: bg, tdr },
    css: { '%bg': `${fill}[rd]  overflow:hidden;opacity:0.7;background-color:[bg];${pattern}`, ...covers },
  }),
  WrapperSkin: skin({
    parts: around(),
    params: {
      bg: color('#fff'),
      rd: radius('0'),
      shd: shadow('0 1px 3px rgba(0, 0, 0, 0)'),
      brd: solidColor('#000'),
      brw: size('1px'),
    },
    css: {
      '%': 'background-color:[bg];[rd]  [shd]  border:[brw] solid [brd];box-sizing:border-box;position:relative;height:auto !important;',
      '%bg': 'display:none;',
      '%inlineContent': 'position:relative;',
    },
  }),
}

export const tapedAreas: SkinTable = {
  'skins.viewer.area.ScotchTopArea': taped(tape.top('_scotch')),
  'skins.viewer.area.ScotchDoubleHorizontalArea': taped(tape.topAndBottom('_scotchT', '_scotchB')),
  'skins.viewer.area.ScotchDoubleVerticalArea': taped(tape.corners('_scotchL', '_scotchR')),
}
