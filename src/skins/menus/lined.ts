// Menus of plain texts, with lines above, around or under them.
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
  transition,
} from '../../componentsCore/skin-utils/format'
import { listRow, over, selected } from '../shared/states'
import { faces, flushEnds, menuLooks, padded, wrapped } from './otherParts'
import {
  at,
  barExports,
  barParts,
  bothBorders,
  face,
  inLink,
  labelColors,
  listEnds,
  menuBar,
  onBar,
  params,
  root,
  rowColors,
  rowLabel,
  stateColors,
  texts,
  unfilled,
} from './parts'

/**
 * Builds horizontal menus whose texts have lines above, around or under them, as pairs of a bar
 * skin and a button skin. Each bar is made by `menuBar`, which writes the name of its button skin
 * into the exports, and that one button skin draws both the buttons in the bar and the rows of the
 * drop-down list. Variants for the horizontal adaptation reuse a base through `extend` or a small
 * function and change only what differs. `menuLooks` finally puts the prefixes before the short
 * names in `bars` and `buttons`.
 */
const overlineBar = menuBar({
  button: 'OverlineMenuButtonNSkin',
  params: params('bgDrop', 'rd', 'shd'),
  bar: 'position:absolute;',
  drop: 'margin-top:7px;padding:15px 5px 0 5px;background-color:[bgDrop];[rd]  [shd]',
  css: { '%navContainer': unfilled },
})
/** The buttons draw a pointer into the strip below the background. */
const pointerBar = (button: string): SkinDefinition =>
  menuBar({
    button,
    parts: barParts([el('div._back')]),
    params: { ...params('bg', 'brd', 'bgDrop', 'shd'), rd: radius('0') },
    bar: 'position:relative;',
    list: 'background-color:[bgDrop];[rd]  [shd]',
    drop: 'box-sizing:border-box;',
    css: {
      '%_back':
        'height:calc(100% - [menuTotalBordersY] - 13px);background-color:[bg];position:absolute;top:0;right:0;' +
        'bottom:13px;left:0;border-bottom:solid 1px [brd];',
    },
    exports: { menuTotalBordersY: 1, labelPad: 13 },
  })
/**
 * `padded` is spread first, so the properties below it win, and its drop rule needs the `pad`
 * param declared here. `corners` stands after `[rd]`, so 'border-radius:0;' overrides the param,
 * while the empty default leaves it in force.
 */
const separateLinesBar = (corners = ''): SkinDefinition =>
  menuBar({
    ...padded,
    button: 'SeparateLinesMenuButtonNSkin',
    params: params('pad', 'bgDrop', 'rd'),
    list: `background-color:[bgDrop];[rd]${corners}`,
  })

/** Hand-drawn edges around an element: across above and below, down at the sides. */
const sloppy = (across: string, down: string): Rules => {
  // Without `content`, a pseudo-element is not generated at all.
  const strip = 'position:absolute;content:"";'
  // Reaches 7px past both sides to cover the corners as well: over a box 200px wide, the strip is
  // 214px wide.
  const horizontal = `${strip}left:-7px;right:-7px;height:7px;background:url([tdr]sloppyhoriz.png) repeat-x;`
  // Ends at the top and bottom of the box, because the horizontal strips already fill the corners.
  const vertical = `${strip}top:0;bottom:0;width:7px;background:url([tdr]sloppyvertical.png) repeat-y;`
  // An element has only one `:before` and one `:after`, so four edges take two elements, one for
  // each direction.
  return {
    [`${down}:before`]: `${vertical}left:-7px;`,
    [`${down}:after`]: `${vertical}right:-7px;`,
    [`${across}:before`]: `${horizontal}top:-7px;`,
    [`${across}:after`]: `${horizontal}bottom:-7px;`,
  }
}

/**
 * The adapted overline bar needs exports of its own, or it would keep the button skin of its base.
 * For the sloppy border, `wrapped` supplies the `_wrapper` that `sloppy` draws on, and `tdr` must
 * be declared for the images. Its distance of 15px, downwards and upwards, leaves room for the two
 * 7px strips that face each other.
 */
const bars: SkinTable = {
  OverlineMenuButtonSkin: overlineBar,
  OverlineMenuButtonHorizontalMenuAdaptationSkin: extend(overlineBar, {
    params: { bgDrop: color('transparent'), rd: radius('0'), shd: shadow('none') },
    exports: barExports('dropmenubutton.OverlineMenuButtonHorizontalMenuAdaptationSkin'),
  }),
  PointerMenuButtonSkin: pointerBar('PointerMenuButtonNSkin'),
  PointerMenuButtonHorizontalMenuAdaptationSkin: pointerBar('PointerMenuButtonHorizontalMenuAdaptationSkin'),
  SeparateLinesMenuButtonSkin: separateLinesBar(),
  SeparateLinesMenuButtonHorizontalMenuAdaptationSkin: separateLinesBar('border-radius:0;'),
  SloppyBorderMenuButtonSkin: menuBar({
    button: 'SloppyBorderMenuButtonNSkin',
    parts: wrapped,
    params: params('bg', 'bgDrop', 'tdr'),
    bar: 'position:relative;background-color:[bg];',
    list: 'background-color:[bgDrop];',
    drop: 'margin-top:15px;',
    gap: '15px',
    css: { ...sloppy('%', '%_wrapper'), ...sloppy('%moreContainer', '%dropWrapper') },
  }),
  TextOnlyMenuButtonBgFixSkin: menuBar({
    button: 'TextOnlyMenuButtonNSkin',
    params: {},
    bar: 'position:relative;',
    css: { '%navContainer': unfilled },
  }),
}

/**
 * Line and padding must keep the same sum in each state: 1px + 8px at rest, 4px + 5px when hovered
 * or selected, so 9px both times.
 */
const overline = skin({
  parts: inLink(el('div._gapper', {}, el('div._wrapper', {}, face))),
  params: params(...texts, 'pad', 'brd', 'brdh', 'brds'),
  css: {
    ...root(''),
    '%_gapper': 'padding:0 [pad];',
    '%_wrapper': 'cursor:pointer;[fnt]  border-top:1px solid [brd];',
    '%label': 'color:[txt];display:inline-block;padding:8px;',
    [at('left')]: 'padding-left:0;',
    [at('right')]: 'padding-right:0;',
    // The label's padding gets smaller when the line gets thicker, so the button keeps its height.
    [over('%_wrapper')]: 'border-top-width:4px;border-top-color:[brdh];',
    [over('%label')]: 'padding-top:5px;color:[txth];',
    [selected('%_wrapper')]: 'border-top-width:4px;border-top-color:[brds];',
    [selected('%label')]: 'padding-top:5px;color:[txts];',
    [listRow()]: 'width:100%;display:block;',
  },
})
/**
 * The pointer is two triangles made of borders. The outer one, in the line's colour, is 11px + 3px
 * = 14px high and starts 1px up, on the line. The inner one moves back by those 14px, so both
 * start level, and being 1px smaller it leaves a thin outline and opens the line above it.
 * `inherit` instead of `visible` keeps the pointer hidden inside a hidden parent. `addToMinH` is
 * the 13px strip plus its 1px line, so change them together.
 */
const pointer = skin({
  parts: inLink(face, el('div#labelPad', {}, el('div._outer._arr'), el('div._inner._arr'))),
  params: {
    ...params(...texts, ...faces, 'pad', 'rd', 'trans', 'trans2', 'brd'),
    clrh: color(['bgh']),
    clrs: color(['bgs']),
  },
  css: {
    ...root('cursor:pointer;'),
    '%labelPad': 'height:13px;text-align:center;width:100%;border-top:solid 1px [brd];',
    '%_arr': 'width:0;height:0;margin:0 auto;',
    '%_outer':
      'border:solid 11px transparent;border-top-color:[brd];margin-top:-1px;visibility:hidden;border-bottom-width:3px;',
    '%_inner':
      'border:solid 10px transparent;border-top-color:[clrh];margin-top:-14px;visibility:hidden;border-bottom-width:3px;',
    '%bg': 'background-color:transparent;[trans]',
    '%label': 'display:inline-block;padding:0 calc([pad] + 10px);color:[txt];[fnt]  [trans2]',
    ...stateColors('%bg'),
    [selected('%_arr')]: 'visibility:inherit;',
    [selected('%_inner')]: 'border-top-color:[clrs];',
    [listRow()]: 'width:100%;display:block;',
    ...rowLabel,
    [listRow('%labelPad')]: 'display:none;',
    ...listEnds('rd', '%bg'),
  },
  exports: { addToMinH: 14 },
})

/**
 * A rule given to `extend` replaces the whole rule with the same selector, so the adapted overline
 * button repeats the 5px padding just to change the colour. The adapted pointer button likewise
 * replaces the corner rules from `listEnds` for the first and last row, and a single row keeps
 * `[rd]`. Sloppy buttons are transparent on the bar, so their rows get `[bg]` of their own.
 */
const buttons: SkinTable = {
  OverlineMenuButtonNSkin: overline,
  OverlineMenuButtonHorizontalMenuAdaptationSkin: extend(overline, {
    css: { [over('%label')]: 'padding-top:5px;color:[txt];', [selected('%label')]: 'padding-top:5px;color:[txt];' },
  }),
  PointerMenuButtonNSkin: pointer,
  PointerMenuButtonHorizontalMenuAdaptationSkin: extend(pointer, {
    css: { [at('top', '%bg')]: 'border-radius:0;', [at('bottom', '%bg')]: 'border-radius:0;' },
  }),
  SeparateLinesMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, el('div#borderWrapper', {}, face))),
    params: {
      ...params(...texts, ...faces, 'pad', 'brd', 'brdh', 'brds', 'trans2'),
      brw: size('1px'),
      rd: radius('0'),
      trans: transition('background-color 0.4s ease 0s, border-color 0.4s ease 0s'),
      menuButtonBorders: bothBorders,
    },
    css: {
      ...root(''),
      '%_gapper': 'padding:0 [pad];',
      '%borderWrapper':
        'border-bottom:solid [brw] [brd];border-top:solid [brw] [brd];cursor:pointer;color:[txt];' +
        'background:transparent;[fnt]  [trans]',
      '%label': 'display:inline-block;color:[txt];[fnt]  [trans2]',
      ...flushEnds('%_gapper'),
      [over('%borderWrapper')]: 'border-color:[brdh];background-color:[bgh];',
      [selected('%borderWrapper')]: 'border-color:[brds];background-color:[bgs];',
      ...labelColors,
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%borderWrapper')]: 'border:0;',
      ...rowLabel,
      ...listEnds('rd', '%borderWrapper'),
    },
  }),
  SloppyBorderMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: params(...texts, 'bg', ...faces, 'sep', 'pad', 'trans', 'trans2'),
    css: onBar({
      [listRow()]: 'width:100%;display:block;background-color:[bg];[trans]',
      [listRow('%_gapper')]: 'border:0;',
      ...rowColors(),
    }),
  }),
}

/**
 * The basic menu is added under its full name, because `menuLooks` has no prefix that fits it.
 */
export const linedMenuSkins: SkinTable = {
  ...menuLooks({ bars, buttons }),
  'wysiwyg.common.components.basicmenu.viewer.skins.BasicMenuSkin': skin({
    parts: [el('ul#menuContainer')],
    css: { '% li a': 'white-space:nowrap;' },
  }),
}
