// Earlier looks of the horizontal menu: bars and the buttons that stand in them. The first generation shares its
// drawings with the second; both fill the parts of today's menu.
import {
  color, el, extend, font, radius, shadow, size, skin, solidColor, transition, type Exports, type Rules,
  type SkinDefinition, type SkinTable,
} from '../../componentsCore/skin-utils/format'
import { at, barExports, face, inLink, label, params, root, rowColors, rowLabel } from './parts'
import { hitArea, slantedList } from './shiny'
import { fill, under } from '../shared/rules'
import { listRow, over, overRow, selected, selectedRow } from '../shared/states'

// The bars

const bar = [el('div#itemsContainer'), el('div#moreButton')]
const list = el('div#dropWrapper', {}, el('div#moreContainer'))
const fixedHeight = { minH: 40, maxH: 40 }
const dropUp: Rules = { '%[data-dropmode="dropUp"] %dropWrapper': 'margin-top:0;margin-bottom:7px;' }
const floatingList = 'visibility:hidden;position:absolute;'
/** A glyph in the list's colour that points at the bar. */
const listPointer = (fontSize: number, height: number): string =>
    `content:"⬆";position:absolute;font-size:${fontSize}px;top:-${height}px;left:50%;margin-left:-6px;` +
    `color:[bgDrop];overflow:hidden;height:${height}px;`

const sides = ['left', 'right'] as const
const cornersOf = { tl: ['top', 'left'], tr: ['top', 'right'], bl: ['bottom', 'left'], br: ['bottom', 'right'] } as const

const bars: SkinTable = {
  DiagonalMenuSkin: skin({
    parts: [el('nav#navContainer', {}, ...bar, list)],
    params: { ...params('bg', 'brd', 'rdDrop'), brw: size('0'), bgDrop: color('color_11') },
    css: {
      '%itemsContainer': 'background-color:[bg];border:solid [brw] [brd];position:relative;overflow:hidden;',
      '%dropWrapper': `margin-top:7px;${floatingList}box-sizing:border-box;`,
      ...dropUp,
      '%moreContainer': 'background-color:[bgDrop];[rdDrop]  border:solid [brw] [brd];',
    },
    exports: barExports('dropmenubutton.DiagonalMenuButtonSkin'),
  }),
  ArrowsMenuNSkin: skin({
    parts: [...bar, list],
    params: { rdDrop: radius('3px') },
    css: { '%itemsContainer': 'overflow:hidden;', '%moreContainer': 'position:absolute;z-index:99999;[rdDrop]' },
    exports: barExports('dropmenubutton.ArrowsMenuButtonNSkin', fixedHeight),
  }),
  CirclesMenuNSkin: skin({
    parts: [...bar, list],
    params: { ...params('pad', 'rdDrop', 'shd'), bgDrop: color('color_11') },
    css: {
      '%itemsContainer': 'position:relative;overflow:hidden;',
      '%dropWrapper': `${floatingList}margin-top:7px;padding:0 [pad];box-sizing:border-box;`,
      ...dropUp,
      '%dropWrapper[data-drophposition="left"]': 'padding-left:0;',
      '%dropWrapper[data-drophposition="right"]': 'padding-right:0;',
      '%moreContainer': 'background-color:[bgDrop];[rdDrop]  [shd]',
    },
    exports: barExports('dropmenubutton.CirclesMenuButtonNSkin'),
  }),
  ForkedBannerMenuSkin: skin({
    parts: [el('b._top'), el('b._bot'), el('b._ctr'), el('div._bg'), ...bar, list],
    params: {
      bg: color('color_14'), shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'), brw: size('2px'), brd: color('color_14'),
      rb1: color('color_14'), rb2: color('color_14'), rb3: color('color_15'),
      rb4: color('color_15'), bgDrop: solidColor('color_11'),
    },
    css: {
      '%itemsContainer': 'position:absolute;margin:0 50px 14px 50px;',
      '%_bg':
        'box-sizing:border-box;position:absolute;top:0;bottom:14px;left:50px;right:50px;background:[bg];' +
        'display:inline-block;[shd]  border:[brw] solid [brd];',
      // Folds under the ends of the banner
      '% b%_ctr': `${fill}margin:0 50px 20px 50px;`,
      '% b%_ctr:after,% b%_ctr:before': 'content:"";position:absolute;bottom:-20px;width:0;height:0;border:solid transparent;',
      '% b%_ctr:after': 'left:0;border-width:0 20px 14px 0;border-right-color:[rb3];',
      '% b%_ctr:before': 'right:0;border-width:0 0 14px 20px;border-left-color:[rb4];',
      // Tails behind it, each in two halves
      '% b%_top': 'overflow:hidden;position:absolute;left:0;right:0;top:14px;bottom:50%;margin-bottom:-7px;',
      '% b%_bot': 'overflow:hidden;position:absolute;left:0;right:0;top:50%;bottom:0;margin-top:7px;',
      '% b%_top:after,% b%_bot:after': 'content:"";position:absolute;left:0;width:10px;border-left:60px solid transparent;',
      '% b%_top:before,% b%_bot:before': 'content:"";position:absolute;right:0;width:10px;border-right:60px solid transparent;',
      '% b%_top:after': 'top:0;border-top:100px solid [rb1];',
      '% b%_top:before': 'top:0;border-top:100px solid [rb2];',
      '% b%_bot:after': 'bottom:0;border-bottom:100px solid [rb1];',
      '% b%_bot:before': 'bottom:0;border-bottom:100px solid [rb2];',
      '%dropWrapper': 'position:absolute;top:100%;margin-top:-14px;',
      '%dropWrapper:after': listPointer(24, 14),
      '%moreContainer': 'background-color:[bgDrop];',
    },
    exports: barExports('dropmenubutton.ForkedBannerMenuButtonSkin'),
  }),
  ForkedRibbonMenuSkin: skin({
    parts: [
      ...Object.keys(cornersOf).map(corner => el(`b._${corner}`)), el('div#itemsContainer._needHorizontalMargin'),
      el('div#moreButton'), list,
    ],
    params: { bg: color('color_14'), bgDrop: solidColor('color_11') },
    css: {
      '% b': 'position:absolute;width:50%;height:50%;overflow:hidden;',
      '%itemsContainer': 'position:absolute;margin:0 50px;background-color:[bg];',
      '% b%_tr': 'right:0;',
      '% b%_bl': 'bottom:0;',
      '% b%_br': 'bottom:0;right:0;',
      '% b:after': 'width:100%;height:100%;position:absolute;content:"";border:1000px solid transparent;',
      ...Object.fromEntries(
        Object.entries(cornersOf).map(([corner, [end, side]]) => [
          `% b%_${corner}:after`,
          `${end}:0;${side}:0;border-${end}-color:[bg];border-${side}-width:500px;`,
        ]),
      ),
      '%dropWrapper': 'position:absolute;top:100%;margin-bottom:-42px;',
      '%dropWrapper:after': listPointer(20, 13),
      '%moreContainer': 'background-color:[bgDrop];',
    },
    exports: barExports('dropmenubutton.ForkedRibbonMenuButtonSkin'),
  }),
  SeparateArrowDownMenuNSkin: skin({
    parts: [...bar, list],
    params: { ...params('rd', 'pad'), bgDrop: color('color_11') },
    css: {
      // Sites were laid out with this rule: it reaches every element of their pages.
      '*': 'box-sizing:border-box;',
      '%itemsContainer': 'position:relative;overflow:hidden;',
      '%dropWrapper': floatingList,
      '%moreContainer': 'position:absolute;z-index:99999;margin:15px 0;background-color:[bgDrop];[rd]  padding:10px;',
      '%moreContainer > *': 'margin-top:10px;padding:0 [pad] !important;',
    },
    exports: barExports('dropmenubutton.SeparateArrowDownMenuButtonNSkin'),
  }),
  SeparatedArrowsMenuNSkin: skin({
    parts: [...bar, el('div._deprect'), list],
    params: params('tdr'),
    css: {
      '%_deprect': `${fill}background:url([tdr]net.png) center center repeat;pointer-events:none;`,
      '%itemsContainer': 'overflow:hidden;background:transparent !important;',
      '%moreContainer': 'position:absolute;z-index:99999;',
    },
    exports: barExports('dropmenubutton.SeparatedArrowsMenuButtonNSkin', fixedHeight),
  }),
  SlantedMenuNSkin: skin({
    // The first band has no margin, so layout counts one less.
    parts: [el('div#itemsContainer', { 'data-marginallchildren': 'false' }), el('div#moreButton'), list],
    params: slantedList.params,
    css: {
      '%itemsContainer': 'position:relative;overflow:hidden;white-space:nowrap;',
      '%dropWrapper': `${floatingList}margin-top:7px;box-sizing:border-box;`,
      ...dropUp,
      '%moreContainer': slantedList.list,
      ...slantedList.css,
    },
    exports: barExports('dropmenubutton.SlantedMenuButtonNSkin', { maxH: 210 }),
  }),
}

// The buttons

/** Only the last row of a list of one is rounded. */
const loneRow = (part: string): Rules => ({ [at('dropLonely', part)]: '[rdDrop]' })
const arrowParams = {
  ...params('fnt', 'txt', 'txth', 'bg', 'bgh', 'bgs', 'pad'),
  trans1: transition('color 0.5s ease 0s, background 0.5s ease 0s'),
  trans3: transition('color 0.5s ease 0s, border-color 0.5s ease 0s'),
}
const headAndTail = (state: (part: string) => string, value: string): Rules => ({
  [state('%_arrowHead')]: `border-left-color:[${value}];`,
  [state('%_arrowTail')]: `border-color:[${value}];border-left-color:transparent;`,
})

const arrows = skin({
  parts: inLink(el('div._arrowHead'), el('div._arrowTail'), face),
  params: arrowParams,
  css: {
    ...root(
        'cursor:pointer;padding:0 15px;background:[bg];[fnt]  color:[txt];[trans1]  width:auto !important;' +
        'height:40px !important;min-height:40px !important;line-height:40px !important;margin:0 [pad] 0 11px;' +
        'text-align:left;',
    ),
    '%_arrowHead':
      'border:20px solid transparent;border-left-color:[bg];border-left-width:10px;border-right-width:10px;' +
      'position:absolute;top:0;right:-20px;[trans3]',
    '%_arrowTail':
      'border:20px solid [bg];border-left-color:transparent;border-left-width:10px;border-right-width:10px;' +
      'position:absolute;top:0;left:-10px;[trans3]',
    [at('left')]: 'margin-left:-5px;border-radius:3px 0 0 3px;',
    [at('left', '%_arrowTail')]: 'display:none;',
    [at('right')]: 'border-radius:0 3px 3px 0;',
    [at('right', '%_arrowHead')]: 'display:none;',
    '%label': 'display:inline-block;height:40px !important;line-height:40px !important;position:relative;',
    [over()]: 'background:[bgh];color:[txth];',
    ...headAndTail(over, 'bgh'),
    [selected()]: 'background:[bgs];color:#f00;',
    ...headAndTail(selected, 'bgs'),
  },
  exports: fixedHeight,
})

const circles = skin({
  parts: inLink(el('div._gapper', {}, el('div#borderWrapper', {}, face))),
  params: {
    ...params('fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'brd', 'brdh', 'brds', 'pad', 'nord', 'rdDrop'),
    rd: radius('50%'), brw: size('0'),
    trans1: transition('color 0.4s ease 0s'), trans2: transition('background-color 0.4s ease 0s'),
  },
  css: {
    ...root(''),
    '%_gapper': 'margin:0 0 0 -5%;padding:0 [pad];',
    '%borderWrapper': '[rd]  cursor:pointer;padding:[brw];background-color:[brd];[trans2]',
    '%bg': '[rd]  background-color:[bg];[trans2]',
    '%label': 'display:inline-block;[fnt]  padding:0 5%;color:[txt];[trans1]',
    ...Object.fromEntries(sides.map(side => [at(side, '%_gapper'), `padding-${side}:0;`])),
    [at('lonely', '%_gapper')]: 'padding:0;',
    [over('%borderWrapper')]: 'background-color:[brdh];',
    [over('%bg')]: 'background-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%borderWrapper')]: 'background-color:[brds];',
    [selected('%bg')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    [listRow()]: 'width:100%;display:block;',
    [listRow('%_gapper')]: '[nord]  margin:0;padding:0;',
    [[listRow('%borderWrapper'), overRow('%borderWrapper'), selectedRow('%borderWrapper')].join(',')]: 'background:none;padding:0;[nord]',
    [listRow('%bg')]: 'background-color:transparent;[nord]  [trans2]',
    ...rowLabel,
    ...loneRow('%bg'),
    ...rowColors('%bg'),
  },
})

/** Rows of a list drop the slanted decorations of the bar. */
const plainRows = (decoration: string): Rules => ({
  [listRow()]: 'width:100%;display:block;[trans]  margin-left:0;background-color:transparent;',
  [listRow(decoration)]: 'display:none;',
  [listRow('%label')]: 'padding:0 .5em;text-indent:0;margin:0;',
  [listRow('%hitArea')]: 'left:0;right:0;',
  ...rowColors(),
  [at('dropLonely')]: '[rdDrop]',
})
const diagonal = skin({
  parts: inLink(
    el(
      'div._arrow', {}, el('div._tail', {}, el('div._tailTop')), el('div._sq._dropSizeTarget'),
      el('div._head._dropSizeTarget', {}, el('div._headTop')),
    ),
    face,
    el('div#hitArea'),
  ),
  params: params('fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'trans', 'trans2', 'trans3', 'rdDrop'),
  css: {
    ...root('pointer-events:none;'),
    '%_sq': 'position:absolute;top:0;right:0;bottom:0;left:30px;background-color:[bg];[trans]',
    '%_tail': 'position:absolute;top:0;bottom:0;left:-30px;width:60px;overflow:hidden;',
    '%_tailTop': 'position:absolute;bottom:0;left:0;border-bottom:150px solid [txts];border-left:60px solid transparent;[trans3]',
    '%_head': 'position:absolute;top:0;bottom:0;right:0;width:30px;overflow:hidden;',
    '%_headTop': 'position:absolute;top:50%;left:0;border-top:150px solid [txts];border-right:60px solid transparent;[trans3]',
    '%hitArea': `${hitArea}left:30px;right:0;`,
    '%bg': 'position:relative;',
    '%label': 'display:inline-block;margin:0 20px;padding:0 10px;[fnt]  color:[txt];[trans2]  text-indent:60px;',
    [over('%_sq')]: 'background-color:[bgh];',
    [over('%_tailTop')]: 'border-bottom-color:[bgh];',
    [over('%_headTop')]: 'border-top-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%_sq')]: 'background-color:[bgs];',
    [selected('%_tailTop')]: 'border-bottom-color:[bgs];',
    [selected('%_headTop')]: 'border-top-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    ...plainRows('%_arrow'),
  },
})

const onBanner = skin({
  parts: inLink(face),
  params: { ...params('fnt', 'txt', 'txth', 'txts', 'bgh', 'bgs', 'trans', 'trans2'), brw: size('1px'), brd: color('color_17') },
  css: {
    ...root('cursor:pointer;'),
    '%bg': 'background-color:transparent;[trans]',
    '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
    [`${over('%bg')},%bg:hover`]: 'background-color:[bgh];',
    '%bg:hover %label': 'color:[txth];',
    [selected('%bg')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    [listRow()]: 'display:block;background-color:transparent;[trans]',
    '%[data-state~="drop"]:after': 'content:"";position:absolute;top:0;left:0;right:0;border-top:[brw] solid [brd];',
    '%[data-state~="drop"]:first-child:after': 'border:0;',
    [overRow('%label')]: 'color:[txth];',
    ...rowColors(),
  },
})

const masks = [el('div._leftMask', {}, el('div._left')), el('div._rightMask', {}, el('div._right'))]
const arrowDown = skin({
  parts: inLink(el('div._wrapper', {}, el('div._sq'), el('div._arrowUp', {}, ...masks), el('div._arrowDown', {}, ...masks)), face),
  params: params('pad', 'fnt', 'txt', 'txth', 'txts', 'bgh', 'bgs', 'trans', 'trans2'),
  css: {
    ...root('margin:0 [pad];'),
    '%_wrapper': fill,
    '%bg': 'width:100%;height:100%;padding:0 75px;',
    '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]  position:relative;',
    '%_sq': 'position:absolute;top:0;left:0;right:0;bottom:70px;background:#f00;',
    '%_arrowUp': 'position:absolute;left:0;right:0;bottom:35px;height:35px;',
    '%_arrowDown': 'position:absolute;left:0;right:0;bottom:0;height:35px;',
    '%_leftMask': 'position:absolute;top:0;bottom:0;left:0;right:50%;overflow:hidden;',
    '%_rightMask': 'position:absolute;top:0;bottom:0;left:50%;right:0;overflow:hidden;',
    '%_left': 'position:absolute;right:0;top:0;border-right:140px solid #f00;border-bottom:35px solid transparent;',
    '%_right': 'position:absolute;left:0;top:0;border-left:140px solid #f00;border-bottom:35px solid transparent;',
    '%_arrowUp %_leftMask': 'background:#008000;',
    '%_arrowUp %_rightMask': 'background:#ffff00;',
    '%_arrowDown %_leftMask': 'background:#000;',
    '%_arrowDown %_rightMask': 'background:#00f;',
    [at('left')]: 'padding-left:0;',
    [at('right')]: 'padding-right:0;',
    [over('%_wrapper')]: 'background-color:[bgh];[trans]',
    [over('%label')]: 'color:[txth];[trans2]',
    [selected('%_wrapper')]: 'background-color:[bgs];[trans]',
    [selected('%label')]: 'color:[txts];[trans2]',
    [listRow('%_wrapper')]: 'display:none;',
    [listRow('%bg')]: 'padding:0;',
  },
})

const separatedArrows = skin({
  parts: inLink(el('div._head', {}, el('div._arrowHead')), el('div._tail', {}, el('div._arrowTail')), label),
  params: {
    ...arrowParams, txts: solidColor('color_15'), shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'), brw: size('10px'),
    brwA: size(['brw'], { mutate: { multiply: 2 } }),
    trans1: transition('color 0.4s ease 0s, background 0.4s ease 0s'), trans3: transition('color 0.4s ease 0s, border-color 0.4s ease 0s'),
  },
  css: {
    ...root('cursor:pointer;background:[bg];[fnt]  color:[txt];[trans1]  margin:0 [brw] 0 [pad] !important;[shd]'),
    '%_head': 'position:absolute;top:0;bottom:0;right:calc(-1 * [brw]);width:[brw];',
    '%_arrowHead': 'border:20px solid transparent;border-left-color:[bg];border-left-width:[brw];border-right-width:[brw];[trans3]',
    '%_tail': 'position:absolute;top:0;bottom:0;left:calc(-1 * [brw]);width:[brwA];',
    '%_arrowTail': 'border:20px solid [bg];border-left-color:transparent;border-left-width:[brw];border-right-width:[brw];[trans3]',
    [at('left')]: 'border-top-right-radius:0;border-bottom-right-radius:0;margin-left:-5px;',
    [at('left', '%_tail')]: 'display:none;',
    [at('right')]: 'border-top-left-radius:0;border-bottom-left-radius:0;',
    [at('right', '%_head')]: 'display:none;',
    '%label': 'display:inline-block;height:40px !important;line-height:40px !important;position:relative;padding:0 15px;',
    [over()]: 'background:[bgh];color:[txth];',
    ...headAndTail(over, 'bgh'),
    [selected()]: 'background:[bgs];color:[txts];',
    ...headAndTail(selected, 'bgs'),
  },
  exports: fixedHeight,
})

/** Three rows of 70 pixels, each shifted by as much: a square between two triangles. */
const slantRows = ['top', 'center', 'bottom'] as const
const slanted = skin({
  parts: inLink(
    el(
      'div._slant', {},
      ...slantRows.flatMap(
        row => [el(`div._${row}Tail._tailTest`), el(`div._${row}Sq._sq`), el(`div._${row}Head._headTest`)],
      ),
    ),
    face,
    el('div#hitArea'),
  ),
  params: { ...params('fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'trans', 'trans2', 'trans3', 'rdDrop'), pad: size('1') },
  css: {
    ...root('margin-left:calc([pad] - 211px);overflow:hidden;pointer-events:none;'),
    '%bg': 'height:100%;position:relative;min-width:280px;',
    '%label': 'display:inline-block;margin:0 105px;padding:0 1em;[fnt]  color:[txt];[trans2]',
    '%hitArea': `${hitArea}left:105px;right:105px;`,
    '%_slant': 'position:absolute;height:210px;top:50%;margin-top:-105px;left:0;right:0;',
    '%_sq': 'position:absolute;height:70px;background-color:[bg];[trans]',
    '%_tailTest': 'position:absolute;border-bottom:70px solid [bg];border-left:70px solid transparent;[trans3]',
    '%_headTest': 'position:absolute;border-top:70px solid [bg];border-right:70px solid transparent;[trans3]',
    ...Object.fromEntries(
      slantRows.flatMap((row, index) => {
        const top = `top:${index * 70}px;`
        return [
          [`%_${row}Tail`, `${top}left:${140 - index * 70}px;`],
          [`%_${row}Sq`, `${top}left:${210 - index * 70}px;right:${70 + index * 70}px;`],
          [`%_${row}Head`, `${top}right:${index * 70}px;`],
        ]
      }),
    ),
    [at('left')]: 'margin-left:0;',
    [at('left', '%hitArea')]: 'left:0;',
    ...Object.fromEntries(
      ([[over, 'bgh', 'txth'], [selected, 'bgs', 'txts']] as const).flatMap(([state, background, text]) => [
        [state('%_sq'), `background-color:[${background}];`],
        [state('%_tailTest'), `border-bottom-color:[${background}];`],
        [state('%_headTest'), `border-top-color:[${background}];`],
        [state('%label'), `color:[${text}];`],
      ]),
    ),
    ...plainRows('%_slant'),
  },
})

const shiny = '[tdr]shiny1button_bg.png'
const joinedShiny = skin({
  parts: inLink(el('div#bg', {}, el('div._gapper', {}, label))),
  params: params('brd', 'bg', 'trans', 'pad', 'tdr', 'fnt', 'txt', 'trans2', 'bgh', 'txth', 'bgs', 'txts'),
  css: {
    ...root('cursor:pointer;border-left:1px solid [brd];background:[bg];[trans]'),
    '%_gapper': 'padding:0 [pad];',
    '%bg': `background:transparent url(${shiny}) center center repeat-x;`,
    '%label': 'padding:0 10px;[fnt]  color:[txt];[trans2]',
    '%:first-child': 'border:0;',
    [`${at('left')},${at('left', '%bg')}`]: 'border-bottom-right-radius:0;border-top-right-radius:0;',
    [`${at('right')},${at('right', '%bg')}`]: 'border-bottom-left-radius:0;border-top-left-radius:0;',
    [over()]: 'background:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected()]: 'background:[bgs];',
    [selected('%label')]: 'color:[txts];',
  },
})
const separateShiny = skin({
  parts: inLink(el('div._gapper', {}, el('div._wrapper', {}, face))),
  params: params('pad', 'bg', 'tdr', 'rd', 'shd', 'trans', 'fnt', 'txt', 'trans2', 'bgh', 'txth', 'bgs', 'txts'),
  css: {
    ...root(''),
    '%_gapper': 'padding:0 [pad];',
    '%_wrapper': `cursor:pointer;background:[bg] url(${shiny}) center center repeat-x;[rd]  [shd]  [trans]`,
    '%label': 'padding:0 10px;[fnt]  color:[txt];[trans2]',
    '%:first-child': 'padding-left:0;',
    '%:last-child': 'padding-right:0;',
    [over('%_wrapper')]: 'background-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%_wrapper')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
  },
})

/** The first button's disc, the second's, and so on. All after the sixth look like it. */
const discColors = ['clr5', 'clr2', 'clr3', 'clr4', 'clr1', 'clr6']
const discs = skin({
  parts: inLink(el('div._bg'), label),
  params: {
    fnt: font('font_2'), trans: transition('color 0.4s ease 0s, background-color 0.4s ease 0s'),
    txt: solidColor('color_15'), clr1: color('color_1'), clr2: color('color_2'),
    clr3: color('color_3'), clr4: color('color_4'), clr5: color('color_9'), clr6: color('color_15'), txtac: solidColor('color_7'),
  },
  css: {
    ...root('cursor:pointer;[fnt]  font-size:150%;text-transform:uppercase;[trans]  margin:0 0 0 -3% !important;color:[txt];'),
    '%label': 'position:relative;',
    '%_bg':
      'border-radius:50%;cursor:pointer;display:inline-block;position:absolute;top:50%;left:50%;' +
      'transform:translate(-50%, -50%);min-height:140px !important;min-width:140px !important;',
    '%_bg:hover': 'opacity:1;',
    '%_bg:active': 'color:[txtac];opacity:0.5;',
    ...Object.fromEntries(discColors.map((name, index) => [`%:nth-child(n+${index + 1}) %_bg`, `background-color:[${name}];`])),
    [listRow('%_bg')]: 'display:none;',
  },
  exports: { minH: 140, maxH: 140 },
})

const buttons: SkinTable = {
  ArrowsMenuButtonNSkin: arrows,
  CirclesMenuButtonNSkin: circles,
  DiagonalMenuButtonSkin: diagonal,
  ForkedBannerMenuButtonSkin: onBanner,
  ForkedRibbonMenuButtonSkin: onBanner,
  SeparateArrowDownMenuButtonNSkin: arrowDown,
  SeparatedArrowsMenuButtonNSkin: separatedArrows,
  SlantedMenuButtonNSkin: slanted,
}
const firstButtons: SkinTable = {
  ArrowsMenuButtonSkin: arrows,
  CirclesMenuButtonSkin: discs,
  SeparateArrowDownMenuButtonSkin: arrowDown,
  SeparatedArrowsMenuButtonSkin: separatedArrows,
  SeparateShinyIMenuButtonSkin: separateShiny,
  ShinyMenuIButtonSkin: joinedShiny,
}

const firstBar = (base: SkinDefinition | undefined, name: string, more: Exports = {}): SkinDefinition =>
  extend(base ?? skin({}), { exports: barExports(`menubutton.${name}`, more) })
const firstBars: SkinTable = {
  ArrowsMenuSkin: firstBar(bars.ArrowsMenuNSkin, 'ArrowsMenuButtonSkin', fixedHeight),
  CirclesMenuSkin: skin({
    parts: [...bar, list],
    css: {
      '%itemsContainer': 'position:relative;overflow:hidden;', '%dropWrapper': floatingList,
      '%moreContainer': 'position:absolute;z-index:99999;',
    },
    exports: barExports('menubutton.CirclesMenuButtonSkin', { minH: 140, maxH: 140 }),
  }),
  SeparateArrowDownMenuSkin: firstBar(bars.SeparateArrowDownMenuNSkin, 'SeparateArrowDownMenuButtonSkin'),
  SeparatedArrowsMenuSkin: firstBar(bars.SeparatedArrowsMenuNSkin, 'SeparatedArrowsMenuButtonSkin', fixedHeight),
}

export const olderMenuSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.dropmenu.', bars),
  ...under('wysiwyg.viewer.skins.menu.', firstBars),
  ...under('wysiwyg.viewer.skins.dropmenubutton.', buttons),
  ...under('wysiwyg.viewer.skins.menubutton.', firstButtons),
  'wysiwyg.common.components.basicmenu.viewer.skins.BasicMenuSkin': skin({
    parts: [el('ul#menuContainer')], css: { '% li a': 'white-space:nowrap;' },
  }),
}
