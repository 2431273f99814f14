// Drawn boxes: ribbons, speech bubbles, frames of iron and tape.
import {
  color, directory, el, extend, radius, shadow, size, skin, solidColor, type Rules, type SkinDefinition, type SkinTable,
} from '../../componentsCore/skin-utils/format'
import { area, around, background, covers, noEarlyMarks, placed } from './everyday'
import { cornerShadows, ironGlow, ironScrews, liftedShadow, roughEdges, shadowPieces, tape } from '../shared/frames'
import { bg, brd, content, fill, inset, pattern, shd, tdr, under } from '../shared/rules'

const asLarge: Rules = { [placed]: 'position:absolute;width:100%;height:100%;' }

const taped = (decoration: ReturnType<typeof tape.top>): SkinDefinition =>
  extend(area, { parts: around([], decoration.parts), params: { brw: size('10px'), rd: radius('0'), tdr }, css: decoration.css })

/** A speech bubble. Its arrow sits on the side that the name tells. */
const bubble = (arrow: string, box: string, inner: string, params = {}): SkinDefinition =>
  skin({
    parts: [background, el('div._arrow'), content],
    params: { bg, brd, brw: size('6px'), rd: radius('0'), shd, ...params },
    css: {
      '%bg': `position:absolute;${box}border:[brw] solid [brd];background-color:[bg];[rd]  [shd]`,
      '%_arrow': `position:absolute;width:0;height:0;border:10px solid transparent;${arrow}`,
      '%inlineContent': `position:absolute;${inner}[rd]`,
    },
  })
const sideBubble = (side: 'left' | 'right'): SkinDefinition => {
  const other = side === 'left' ? 'right' : 'left'
  return bubble(
    `${side}:-10px;top:50%;margin-top:-10px;border-${other}-color:[brd];`,
    `top:0;bottom:0;${other}:0;${side}:10px;`,
    `top:0;bottom:10px;${side}:-10px;${other}:0;`,
    { shd: shadow('0 1px 4px 2px rgba(0, 0, 0, 0.6)') },
  )
}

const triangle = (side: 'left' | 'right'): SkinDefinition =>
  skin({
    parts: [background, el('div._arrow'), content],
    params: { bg, clr: color(['bg']) },
    css: {
      '%bg': 'position:absolute;top:0;right:0;bottom:23px;left:0;background-color:[bg];border:1px solid [bg];',
      '%_arrow':
        `position:absolute;bottom:5px;${side}:0;width:0;height:0;border:solid transparent;border-width:18px 23px 0;` +
        `border-top-color:[clr];`,
      '%inlineContent': `position:absolute;top:0;right:0;bottom:5px;left:0;${side === 'right' ? 'min-height:30px;min-width:25px;' : ''}`,
    },
  })

const liftedEdge = (edge: 'top' | 'bottom'): SkinDefinition => {
  const shadows = shadowPieces(edge)
  return skin({
    parts: around(shadows.parts),
    params: { brw: size('1px'), brd, bg, tdr },
    css: { ...shadows.css, '%bg': `border:[brw] solid [brd];background-color:[bg];${fill}`, ...asLarge },
  })
}

/** Bands behind both ends of the box, in two halves. Each half is cut from its outer corner to the notch in the middle. */
const bands = (above: string, below: string, width: string): Rules => {
  const end = (half: 'top' | 'bottom', side: 'left' | 'right'): string => {
    const colour = side === 'left' ? '[rb1]' : '[rb2]'
    const inwards = `${half === 'top' ? 'bottom' : 'top'} ${side}`
    const cut = `linear-gradient(to ${inwards}, ${colour} 50%, transparent 50%) ${side} / 60px 100% no-repeat`
    return `${side}:0;background:${cut}, linear-gradient(${colour}, ${colour}) ${side} 60px top 0 no-repeat;`
  }
  return {
    '%_top,%_bot': 'position:absolute;left:0;right:0;',
    '%_top': `top:${above};bottom:50%;`,
    '%_bot': `top:50%;bottom:${below};`,
    '%_top:before,%_top:after,%_bot:before,%_bot:after': `content:"";position:absolute;top:0;bottom:0;width:${width};`,
    '%_top:before': end('top', 'left'),
    '%_top:after': end('top', 'right'),
    '%_bot:before': end('bottom', 'left'),
    '%_bot:after': end('bottom', 'right'),
  }
}
const ribbonContent: Rules = { [`%[data-is-absolute-layout="true"] > %_container > %inlineContent`]: fill }
const fold = (colour: string, side: 'left' | 'right'): string =>
    `content:"";position:absolute;bottom:0;${side}:0;width:0;height:0;border-top:15px solid [${colour}];` +
    `border-${side}:20px solid transparent;`

const areas: SkinTable = {
  AppleArea: extend(area, {
    params: { tdr },
    css: { '%bg': `border:[brw] solid [brd];background:[bg] url([tdr]apple_box.png) repeat-x 0 0;[rd]  [shd]${fill}`, ...asLarge },
  }),
  ArrowRightRibbon: skin({
    parts: around(),
    params: { rb: color('color_14'), bg },
    css: {
      '%': 'transform:scale(1);',
      '%:before': fold('rb', 'left'),
      '%bg': 'position:absolute;top:0;right:0;bottom:15px;left:0;overflow:hidden;',
      '%bg:before,%bg:after': 'content:"";position:absolute;right:0;width:100%;border:0 solid transparent;',
      '%bg:before': 'bottom:50%;border-width:0 350px 499px 0;border-bottom-color:[bg];',
      '%bg:after': 'top:50%;border-width:499px 350px 0 0;border-top-color:[bg];',
      ...covers,
    },
  }),
  BlankAreaSkin: skin({ parts: around(), params: { xxx: color('color_6'), tdr }, css: { '%inlineContent': pattern, ...covers } }),
  BubbleArea: bubble(
    'bottom:-10px;left:50%;margin-left:-10px;border-top-color:[brd];', 'top:0;right:0;bottom:10px;left:0;',
    'top:0;right:0;bottom:30px;left:0;',
  ),
  BubbleLeftArea: bubble(
    'bottom:-10px;left:10%;border-top-color:[brd];', 'top:0;right:0;bottom:10px;left:0;',
    'top:0;right:0;bottom:30px;left:0;',
  ),
  BubbleAreaLeft: sideBubble('left'),
  BubbleAreaRight: sideBubble('right'),
  CenterRibbon: skin({
    parts: [el('div._container', {}, el('div._top'), el('div._bot'), background, content)],
    params: { brw: size('2px'), brd, bg, shd, rb1: color('color_14'), rb2: color('color_14') },
    css: {
      '%_container': `${fill}min-width:80px;`,
      ...bands('10px', '10px', '100px'),
      '%bg': `${fill}margin:0 40px;[shd]  background-color:[bg];border:[brw] solid [brd];`,
      ...ribbonContent,
    },
  }),
  CircleArea: skin({
    parts: around(),
    params: { brw: size('3px'), brd, bg, shd },
    css: { '%bg': `border:[brw] solid [brd];background-color:[bg];border-radius:50%;[shd]${fill}`, [placed]: `${fill}border-radius:50%;` },
  }),
  CleanZoomAreaSkin: skin({
    parts: around(),
    css: { '%inlineContent': 'box-sizing:border-box;', '%_quvAppsLink img': 'cursor:pointer;', ...covers },
  }),
  CustomRibbonArea: skin({
    parts: [el('span._left'), el('span._right'), background, content],
    params: { bg, rb1: color('color_14'), rb2: color('color_15'), rb3: color('color_15') },
    css: {
      '%bg': 'position:absolute;top:0;right:25px;bottom:10px;left:25px;background-color:[bg];',
      '%_left,%_right': 'position:absolute;bottom:0;width:0;height:0;border:20px solid transparent;',
      '%_left': 'left:0;border-color:[rb1];border-left:15px solid transparent;',
      '%_right': 'right:0;border-color:[rb2];border-right:15px solid transparent;',
      '%_left:after,%_right:after': 'content:"";position:absolute;bottom:-20px;width:0;height:0;border-top:10px solid [rb3];',
      '%_left:after': 'right:-20px;border-left:10px solid transparent;',
      '%_right:after': 'left:-20px;border-right:10px solid transparent;',
      [placed]: 'position:absolute;top:0;right:25px;bottom:10px;left:25px;',
    },
  }),
  DBDefaultAreaSkin: skin({
    parts: around(),
    params: {
      brd, bg, sz1: size('3px'), bg2: color('color_16'), rd: radius('0'), shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)'),
      sz2: size('5px'), sz3: size('1px'),
      brd2: color('color_14'),
    },
    css: {
      '%bg': `${fill}border:[sz1] solid [brd];background-color:[bg2];[rd]  [shd]`,
      '%bg:after': `content:"";${inset('[sz2]')}border:[sz3] solid [brd2];background-color:[bg];[rd]`,
      ...covers,
    },
  }),
  ForkedRibbonArea: skin({
    parts: [el('div._container', {}, el('b._top'), el('b._bot'), el('b._ctr'), background, content)],
    params: {
      brw: size('2px'), brd: color('color_14'), bg, shd, rb1: color('color_14'), rb2: color('color_14'),
      rb3: color('color_15'), rb4: color('color_15'),
    },
    css: {
      '%_container': fill,
      ...bands('14px', '0', '70px'),
      '%_ctr': `${fill}margin:0 50px;`,
      '%_ctr:before,%_ctr:after': 'content:"";position:absolute;bottom:0;width:0;height:0;',
      '%_ctr:before': 'left:0;border-top:14px solid [rb3];border-left:20px solid transparent;',
      '%_ctr:after': 'right:0;border-top:14px solid [rb4];border-right:20px solid transparent;',
      '%bg': `${fill}margin:0 50px 14px;[shd]  background-color:[bg];border:[brw] solid [brd];`,
      ...ribbonContent,
    },
  }),
  ForkedRightRibbon: skin({
    parts: [
      el(
        'div#bg', {}, el('div._container._top', {}, el('div._ribbon')),
        el('div._container._bottom', {}, el('div._ribbon')),
      ),
      content,
    ],
    params: { bg, rb1: color('color_14') },
    css: {
      '%:before': fold('rb1', 'left'),
      '%bg': 'position:absolute;top:0;bottom:15px;left:0;width:50%;background-color:[bg];',
      '%_container': 'position:absolute;left:100%;width:100%;height:50%;overflow:hidden;',
      '%_top': 'top:0;',
      '%_bottom': 'bottom:0;',
      '%_ribbon': 'position:absolute;right:0;width:0;height:0;border:0 solid transparent;',
      '%_top %_ribbon': 'top:0;border-width:500px 500px 0 0;border-top-color:[bg];',
      '%_bottom %_ribbon': 'bottom:0;border-width:500px 0 0 500px;border-left-color:[bg];',
      ...covers,
    },
  }),
  GridArea: skin({ parts: around(), params: { tdr }, css: { '%bg': `${fill}background:#fff url([tdr]grid.png) repeat-y 50% 0;`, ...asLarge } }),
  InnerMarginAreaSkin: skin({
    parts: around(),
    params: {
      $BorderRadius: radius('10px'), $bgColor: color('#000'),
      $boxShadow: shadow(
        'inset 1px 1px 6px rgba(255, 255, 255, 0.9), inset -1px -1px 6px rgba(0, 0, 0, 0.9), 0 1px 2px rgba(0, 0, 0, 0.7)',
      ),
    },
    css: { '%bg': `${fill}[$BorderRadius]  [$boxShadow]  background-color:[$bgColor];`, [placed]: 'position:absolute;top:10px;right:0;bottom:10px;left:0;' },
  }),
  InnerShadowAreaSkin: skin({
    parts: around(),
    params: { ...area.params, shd: shadow('inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75)') },
    css: { '%bg': area.css['%bg']!, '%inlineContent': 'position:absolute;width:100%;height:100%;' },
  }),
  IronBox: skin({
    parts: [background, el('div#glow'), ...ironScrews.parts, content],
    params: { bg, tdr, rd: radius('2px'), shd: shadow('0 2px 5px rgba(0, 0, 0, 0.53)'), ishd: shadow(ironGlow) },
    css: { '%bg': `${fill}[shd]  [rd]  background:[bg] url([tdr]ironpatern.png);`, '%glow': `${fill}[ishd]  [rd]`, ...ironScrews.css, ...covers },
  }),
  LeftTriangleArea: triangle('left'),
  RightTriangleArea: triangle('right'),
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
    css: { '%bg':
      `border-top:calc([brwT] * 4) solid [brd];border-bottom:calc([brwB] * 4) solid [brd];background-color:[bg];` +
      `[shd]${fill}`, ...covers },
  }),
  PhotoArea: skin({
    parts: around(cornerShadows.parts),
    params: { brw: size('10px'), brd, bg, shd: shadow('0 1px 5px rgba(0, 0, 0, 0.1)'), tdr },
    css: { ...cornerShadows.css, '%bg': `border:[brw] solid [brd];background-color:[bg];[shd]${fill}`, ...asLarge },
  }),
  RibbonAreaSkin: skin({
    parts: around([el('div._fl._ribbon'), el('div._fr._ribbon')]),
    params: { brw: size('6px'), brd, bg, shd, els: size('0'), elm: brd, elm2: brd },
    css: {
      '%bg': 'position:absolute;top:0;right:0;bottom:calc([els] + 10px);left:0;border:[brw] solid [brd];background-color:[bg];[shd]',
      '%_ribbon': 'position:absolute;bottom:0;width:0;height:0;border:0 solid transparent;border-top-width:calc([els] + 10px);',
      '%_fr': 'right:0;border-top-color:[elm];border-right-width:calc([els] + 10px);',
      '%_fl': 'left:0;border-top-color:[elm2];border-left-width:calc([els] + 10px);',
      [placed]: 'position:absolute;top:0;right:0;bottom:calc([els] + 10px);left:0;',
    },
  }),
  RoundArea: skin({
    parts: around(),
    params: { brd, bg, rd: radius('5px'), xxx: bg, tdr },
    css: { '%bg': `${fill}border:3px solid [brd];[rd]  background-color:[bg];${pattern}`, ...covers },
  }),
  RoundShadowArea: skin({
    parts: around(),
    params: { brw: size('15px'), brd, bg, rd: radius('5px'), shd, xxx: bg, tdr },
    css: { '%bg': `${fill}border:[brw] solid [brd];[rd]  [shd]  overflow:hidden;background-color:[bg];${pattern}`, ...covers },
  }),
  SandClockArea: skin({
    parts: around(['tl', 'tr', 'bl', 'br'].map(corner => el(`b._${corner}`))),
    params: { bg },
    css: {
      '%_tl,%_tr,%_bl,%_br': 'position:absolute;width:50%;height:50%;overflow:hidden;',
      '%_tr': 'right:0;',
      '%_bl': 'bottom:0;',
      '%_br': 'right:0;bottom:0;',
      // Four triangles that meet in the middle
      '%_tl:after,%_tr:after,%_bl:after,%_br:after': 'content:"";position:absolute;border:0 solid transparent;',
      '%_tl:after': 'bottom:0;right:0;border-left-width:1000px;border-top:500px solid [bg];',
      '%_tr:after': 'bottom:0;left:0;border-right-width:1000px;border-top:500px solid [bg];',
      '%_bl:after': 'top:0;right:0;border-left-width:1000px;border-bottom:500px solid [bg];',
      '%_br:after': 'top:0;left:0;border-right-width:1000px;border-bottom:500px solid [bg];',
      ...covers,
    },
  }),
  SloopyArea: skin({
    parts: [background, el('div._bg2'), content],
    params: { bg, tdr },
    css: { '%bg,%_bg2': inset('3px'), '%bg': 'background-color:[bg];', ...roughEdges('%bg', '%_bg2', 10, 7), [placed]: inset('3px') },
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
  VerticalArrowArea: skin({
    parts: [background, el('b'), content],
    params: { bg },
    css: {
      '%bg': 'position:absolute;top:0;right:0;bottom:200px;left:0;background-color:[bg];',
      '% > b': `${fill}overflow:hidden;`,
      '% > b:before,% > b:after': 'content:"";position:absolute;bottom:0;border-top:200px solid [bg];',
      '% > b:before': 'right:50%;border-left:500px solid transparent;',
      '% > b:after': 'left:50%;border-right:500px solid transparent;',
      ...covers,
    },
  }),
  VerticalRibbonArea: skin({
    parts: [background, el('i', {}, el('b._l'), el('b._r')), content],
    params: { bg },
    css: {
      '%': 'transform:rotate(360deg);',
      '%bg': 'position:absolute;top:0;right:0;bottom:315px;left:0;min-height:50%;background-color:[bg];',
      '% > i': 'position:absolute;top:50%;right:0;bottom:0;left:0;overflow:hidden;',
      '%[data-state~="mobileView"] > i': 'margin-top:-1px;',
      '%_l,%_r': 'position:absolute;bottom:0;width:50%;height:315px;overflow:hidden;',
      '%_l': 'left:0;',
      '%_r': 'right:0;',
      '%_l:before,%_r:before': 'content:"";position:absolute;top:0;border-top:315px solid [bg];',
      '%_l:before': 'left:0;border-right:500px solid transparent;',
      '%_r:before': 'right:0;border-left:500px solid transparent;',
      ...covers,
    },
  }),
  WrapperSkin: skin({
    parts: around(),
    params: { bg: color('#fff'), rd: radius('0'), shd: shadow('0 1px 3px rgba(0, 0, 0, 0)'), brd: solidColor('#000'), brw: size('1px') },
    css: {
      '%': 'background-color:[bg];[rd]  [shd]  border:[brw] solid [brd];box-sizing:border-box;position:relative;height:auto !important;',
      '%bg': 'display:none;',
      '%inlineContent': 'position:relative;',
    },
  }),
}

export const rareAreaSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.area.', areas),
  'skins.viewer.area.ScotchTopArea': taped(tape.top('_scotch')),
  'skins.viewer.area.ScotchDoubleHorizontalArea': taped(tape.topAndBottom('_scotchT', '_scotchB')),
  'skins.viewer.area.ScotchDoubleVerticalArea': taped(tape.corners('_scotchL', '_scotchR')),
  'wysiwyg.viewer.skins.AreaSkin': skin({
    parts: around(),
    params: { $BorderRadius30: radius('30px'), themeDir: directory('WEB_THEME_DIRECTORY') },
    css: {
      '%bg':
        `${fill}[$BorderRadius30]  background-image:url([themeDir]bg_wood1.jpg);` +
        `box-shadow:0 3px 3px rgba(255, 255, 255, 0.7) inset, -3px -3px 3px rgba(0, 0, 0, 0.6) inset, 0 1px 3px rgba(0, 0, 0, 0.7);`,
      '%inlineContent': fill,
    },
  }),
  'wysiwyg.viewer.skins.apps.DefaultBoxSkin': skin({
    parts: [background, el('div#inlineContent._olo')],
    params: { bg: color('#fff'), rd: radius('0'), shd: shadow('0 1px 1px rgba(0, 0, 0, 0)'), brd: color('#333'), brw: size('1px') },
    css: {
      '%bg': `${fill}box-sizing:border-box;background-color:[bg];[rd]  [shd]  border:[brw] solid [brd];`,
      '%inlineContent': 'position:relative;',
    },
  }),
  'wysiwyg.viewer.skins.VerticalRepeaterSkin': skin({
    parts: [content],
    params: { brw: size('1px'), brd, bg, pad: size('10px 0'), bgh: color('color_16') },
    css: {
      '%inlineContent': 'border:[brw] solid [brd];',
      '%inlineContent > *': 'border-bottom:[brw] solid [brd];background-color:[bg];padding:[pad] 0;',
      '%inlineContent > [data-islast="true"]': 'border-bottom:0;',
      '%inlineContent > *:hover': 'background-color:[bgh];',
    },
  }),
  'platform.components.skins.AppWidgetLoaderSkin': skin({
    parts: [el('div#loader', {}, el('div._control-preloader'))],
    css: {
      '%': 'display:flex;align-items:center;justify-content:center;',
      ...noEarlyMarks,
      '%_control-preloader':
          'position:relative;width:36px;height:72px;margin-left:-18px;overflow:hidden;transform-origin:100% 50%;' +
          'animation:semi-rotate 1s linear infinite;',
      '%_control-preloader::before,%_control-preloader::after':
          'content:"";position:absolute;top:0;left:0;right:-100%;bottom:0;border:3px solid currentColor;' +
          'border-color:currentColor transparent transparent currentColor;border-radius:50%;' +
          'transform:rotate(-45deg);animation:inner-rotate 0.5s linear infinite alternate;',
      '%_control-preloader::before': 'color:#7fccf7;',
      '%_control-preloader::after': 'color:#3899ec;opacity:0;',
      '@keyframes %inner-rotate': 'to{opacity:1;transform:rotate(115deg);}',
      '@keyframes %semi-rotate':
        '0%{animation-timing-function:ease-out;transform:rotate(180deg);}45%{transform:rotate(198deg);}55%{transform:rotate(234deg);}100%{transform:rotate(540deg);}',
    },
  }),
}
