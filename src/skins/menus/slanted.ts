// Menus whose buttons are slanted or end in a point. Neighbours overlap, so each has its own area for clicks.
import { color, el, type Rules, type SkinTable, size, skin } from '../../componentsCore/skin-utils/format'
import { listRow, over, selected } from '../shared/states'
import { barItems, dropList, dropUp, faces, floatingList, hitArea, menuLooks } from './otherParts'
import {
  at,
  barExports,
  barParts,
  boxed,
  face,
  inLink,
  listEnds,
  menuBar,
  params,
  root,
  rowColors,
  texts,
} from './parts'

/** The list of a slanted button begins where the button's straight part does. */
const slantedList = {
  params: { ...params('bgDrop', 'rdDrop'), pad: size('1'), padLeft: size('70') },
  list: 'margin-right:calc([pad] - 70px);background-color:[bgDrop];[rdDrop]',
  css: {
    '%dropWrapper[data-drophposition="left"] %moreContainer': 'margin-right:0;margin-left:0;left:0;',
    '%dropWrapper[data-dropalign="left"][data-drophposition="center"] %moreContainer':
      'margin-right:0;margin-left:[padLeft];',
    '%dropWrapper[data-dropalign="left"][data-drophposition="left"] %moreContainer':
      'margin-right:0;margin-left:0 !important;',
    '%dropWrapper[data-dropalign="right"]': 'text-align:right;',
    '%dropWrapper[data-dropalign="right"] %moreContainer': 'margin-right:0;',
  },
}

const unstretched = '%[data-stretch-buttons-to-menu-width="false"]'
/**
 * Each button begins over the one before it. Where the row isn't stretched, the first one would begin before the menu,
 * or the last one end behind it, so the row keeps this room free.
 */
const roomForOverlap = (overlap: string): Rules => ({
  [`${unstretched}[data-dropalign="left"] %itemsContainer`]: `padding-inline-end:calc(${overlap} - [pad]);`,
  [`${unstretched}[data-dropalign="center"] %itemsContainer`]: `padding:0 calc((${overlap} - [pad]) / 2);`,
  [`${unstretched}[data-dropalign="right"] %itemsContainer`]: `padding-left:calc(${overlap} - [pad]);`,
})

const bars: SkinTable = {
  ArrowRightMenuButtonSkin: menuBar({
    ...slantedList,
    button: 'ArrowRightMenuButtonNSkin',
    // The first arrow has no margin. This attribute tells the layout.
    parts: barParts([], el('ul#itemsContainer', { 'data-marginallchildren': 'false' })),
    bar: 'position:relative;',
    drop: boxed,
    exports: { maxH: 280 },
  }),
}

const earlierBars: SkinTable = {
  DiagonalMenuSkin: skin({
    parts: [el('nav#navContainer', {}, ...barItems, dropList)],
    params: { ...params('bg', 'brd', 'rdDrop'), brw: size('0'), bgDrop: color('color_11') },
    css: {
      '%itemsContainer': 'background-color:[bg];border:solid [brw] [brd];position:relative;overflow:hidden;',
      '%dropWrapper': `margin-top:7px;${floatingList}box-sizing:border-box;`,
      ...dropUp,
      '%moreContainer': 'background-color:[bgDrop];[rdDrop]  border:solid [brw] [brd];',
    },
    exports: barExports('dropmenubutton.DiagonalMenuButtonSkin'),
  }),
  SlantedMenuNSkin: skin({
    // The first band has no margin. This attribute tells the layout.
    parts: [el('div#itemsContainer', { 'data-marginallchildren': 'false' }), el('div#moreButton'), dropList],
    params: slantedList.params,
    css: {
      '%itemsContainer': 'position:relative;overflow:hidden;white-space:nowrap;',
      '%dropWrapper': `${floatingList}margin-top:7px;box-sizing:border-box;`,
      ...dropUp,
      '%moreContainer': slantedList.list,
      ...slantedList.css,
      ...roomForOverlap('211px'),
    },
    exports: barExports('dropmenubutton.SlantedMenuButtonNSkin', { maxH: 210 }),
  }),
}

/** Rows of the list don't have the slanted decorations of the bar. */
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
    el('div._arrow', {}, el('div._tail', {}, el('div._tailTop')), el('div._sq._dropSizeTarget')),
    face,
    el('div#hitArea'),
  ),
  params: params('fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'trans', 'trans2', 'trans3', 'rdDrop'),
  css: {
    ...root('pointer-events:none;'),
    '%_sq': 'position:absolute;top:0;right:0;bottom:0;left:30px;background-color:[bg];[trans]',
    '%_tail': 'position:absolute;top:0;bottom:0;left:-30px;width:60px;overflow:hidden;',
    '%_tailTop':
      'position:absolute;bottom:0;left:0;border-bottom:150px solid [txts];border-left:60px solid transparent;[trans3]',
    '%hitArea': `${hitArea}left:30px;right:0;`,
    '%bg': 'position:relative;',
    '%label': 'display:inline-block;margin:0 20px;padding:0 10px;[fnt]  color:[txt];[trans2]  text-indent:60px;',
    [over('%_sq')]: 'background-color:[bgh];',
    [over('%_tailTop')]: 'border-bottom-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%_sq')]: 'background-color:[bgs];',
    [selected('%_tailTop')]: 'border-bottom-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    ...plainRows('%_arrow'),
  },
})

/** The three pieces of a slanted end, each 70 pixels high: a square between two triangles. */
const slantRows = ['top', 'center', 'bottom'] as const
const slanted = skin({
  parts: inLink(
    el(
      'div._slant',
      {},
      ...slantRows.flatMap(row => [
        el(`div._${row}Tail._tailTest`),
        el(`div._${row}Sq._sq`),
        el(`div._${row}Head._headTest`),
      ]),
    ),
    face,
    el('div#hitArea'),
  ),
  params: {
    ...params('fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'trans', 'trans2', 'trans3', 'rdDrop'),
    pad: size('1'),
  },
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
      (
        [
          [over, 'bgh', 'txth'],
          [selected, 'bgs', 'txts'],
        ] as const
      ).flatMap(([state, background, text]) => [
        [state('%_sq'), `background-color:[${background}];`],
        [state('%_tailTest'), `border-bottom-color:[${background}];`],
        [state('%_headTest'), `border-top-color:[${background}];`],
        [state('%label'), `color:[${text}];`],
      ]),
    ),
    ...plainRows('%_slant'),
  },
})

const buttons: SkinTable = {
  ArrowRightMenuButtonNSkin: skin({
    parts: inLink(
      el(
        'div._arrow',
        {},
        el('div._tail', {}, el('div._tailTop'), el('div._tailBottom')),
        el('div._sq._dropSizeTarget'),
        el('div._head._dropSizeTarget', {}, el('div._headTop'), el('div._headBottom')),
      ),
      face,
      el('div#hitArea'),
    ),
    params: { ...params(...texts, 'bg', ...faces, 'rd', 'rdDrop', 'trans', 'trans2', 'trans3'), pad: size('1') },
    css: {
      ...root('margin-left:calc([pad] - 70px);pointer-events:none;'),
      '%_sq': 'position:absolute;top:0;bottom:0;left:70px;right:70px;background-color:[bg];[trans]',
      '%_tail,%_head': 'position:absolute;top:0;bottom:0;width:70px;overflow:hidden;',
      '%_tail': 'left:0;',
      '%_head': 'right:0;',
      '%_tailTop,%_tailBottom,%_headTop,%_headBottom': 'position:absolute;left:0;width:0;height:0;[trans3]',
      '%_tailTop': 'bottom:50%;border-top:140px solid [bg];border-left:70px solid transparent;',
      '%_tailBottom': 'top:50%;border-bottom:140px solid [bg];border-left:70px solid transparent;',
      '%_headTop': 'bottom:50%;border-bottom:140px solid [bg];border-right:70px solid transparent;',
      '%_headBottom': 'top:50%;border-top:140px solid [bg];border-right:70px solid transparent;',
      '%bg': 'position:relative;',
      '%hitArea': `${hitArea}left:70px;right:0;`,
      // An indent would be at the other end in menus that run from right to left, and the next arrow over the words.
      '%label': 'display:inline-block;margin:0 20px;padding:0 10px 0 70px;[fnt]  color:[txt];[trans2]',
      // The ends of the bar are rounded blocks.
      [at('left')]: 'margin-left:0;',
      [at('left', '%label')]: 'padding-left:10px;',
      [at('left', '%_tail')]:
        'width:auto;right:70px;background-color:[bg];[rd]border-top-right-radius:0;border-bottom-right-radius:0;',
      [[
        at('left', '%_tailTop'),
        at('left', '%_tailBottom'),
        at('left', '%_sq'),
        at('right', '%_headTop'),
        at('right', '%_headBottom'),
      ].join(',')]: 'display:none;',
      [at('left', '%hitArea')]: 'left:0;',
      [at('right', '%_head')]: 'background-color:[bg];[rd]border-top-left-radius:0;border-bottom-left-radius:0;',
      ...Object.fromEntries(
        (
          [
            [over, 'bgh', 'txth'],
            [selected, 'bgs', 'txts'],
          ] as const
        ).flatMap(([state, back, text]) => [
          [state('%_sq'), `background-color:[${back}];`],
          [`${state('%_tailTop')},${state('%_headBottom')}`, `border-top-color:[${back}];`],
          [`${state('%_tailBottom')},${state('%_headTop')}`, `border-bottom-color:[${back}];`],
          [
            `${state()
              .split(',')
              .flatMap(it => [`${it}[data-listposition="left"] %_tail`, `${it}[data-listposition="right"] %_head`])
              .join(',')}`,
            `background-color:[${back}];`,
          ],
          [state('%label'), `color:[${text}];`],
        ]),
      ),
      [listRow()]: 'display:block;background-color:transparent;[trans]  margin:0 !important;overflow:hidden;',
      [listRow('%_arrow')]: 'display:none;',
      [listRow('%label')]: 'padding:0 .5em;text-indent:0 !important;margin:0 !important;',
      [listRow('%hitArea')]: 'left:0;',
      ...rowColors(),
      ...listEnds('rdDrop'),
    },
  }),
  DiagonalMenuButtonSkin: diagonal,
  SlantedMenuButtonNSkin: slanted,
}

export const slantedMenuSkins: SkinTable = menuLooks({ bars, earlierBars, buttons })
