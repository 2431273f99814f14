// Menus of round buttons.
import {
  color,
  el,
  font,
  type Rules,
  radius,
  type SkinTable,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { listRow, over, overRow, selected, selectedRow } from '../shared/states'
import { barItems, dropList, dropUp, floatingList, menuLooks } from './otherParts'
import { at, barExports, face, inLink, label, params, root, rowColors, rowLabel } from './parts'

/**
 * Draws menus whose round buttons overlap like links of a chain, in two designs that each have
 * their own bar and button. A negative left margin pulls each button over the one before it, and a
 * raised label keeps its text above the next circle. The bars isolate their items, so that these
 * raised labels are stacked only within the bar and do not compete with the list or the page. In
 * the drop-down list, the buttons lose their round shapes and become plain rows.
 */
const circleBar = skin({
  parts: [...barItems, dropList],
  params: { ...params('pad', 'rdDrop', 'shd'), bgDrop: color('color_11') },
  css: {
    '%itemsContainer': 'position:relative;isolation:isolate;overflow:hidden;',
    '%dropWrapper': `${floatingList}margin-top:7px;padding:0 [pad];box-sizing:border-box;`,
    ...dropUp,
    '%dropWrapper[data-drophposition="left"]': 'padding-left:0;',
    '%dropWrapper[data-drophposition="right"]': 'padding-right:0;',
    '%moreContainer': 'background-color:[bgDrop];[rdDrop]  [shd]',
  },
  exports: barExports('dropmenubutton.CirclesMenuButtonNSkin'),
})
/**
 * The room of 3% mirrors the left margin of -3% in discs, and the height of 140 mirrors the
 * smallest size of a disc there. Change each pair together, or the first disc is cut off or the
 * bar no longer fits.
 */
const discBar = skin({
  parts: [...barItems, dropList],
  css: {
    // Each disc is moved over the one before it. The first one has this room instead.
    '%itemsContainer': 'position:relative;isolation:isolate;overflow:hidden;padding-left:3%;',
    '%dropWrapper': floatingList,
  },
  exports: barExports('menubutton.CirclesMenuButtonSkin', { minH: 140, maxH: 140 }),
})
/**
 * The literal types matter: each value is both a position for at() and the end of a property name,
 * as in padding-left.
 */
const sides = ['left', 'right'] as const
/** Only the last row of a list of one is rounded. */
const loneRow = (part: string): Rules => ({ [at('dropLonely', part)]: '[rdDrop]' })
/**
 * The border is the wrapper's background showing through its padding: with brw at 2px, a ring of
 * 2px in [brd] surrounds the inner circle, and with the default of 0 there is none. In the list,
 * the wrapper is therefore cleared by one rule for the normal, hovered and selected row alike.
 * Clearing only the normal row would let the ring colours of the other two states come back.
 */
const circles = skin({
  parts: inLink(el('div._gapper', {}, el('div#borderWrapper', {}, face))),
  params: {
    ...params('fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'brd', 'brdh', 'brds', 'pad', 'nord', 'rdDrop'),
    rd: radius('50%'),
    brw: size('0'),
    trans1: transition('color 0.4s ease 0s'),
    trans2: transition('background-color 0.4s ease 0s'),
  },
  css: {
    ...root(''),
    '%_gapper': 'margin:0 0 0 -5%;padding:0 [pad];',
    '%borderWrapper': '[rd]  cursor:pointer;padding:[brw];background-color:[brd];[trans2]',
    '%bg': '[rd]  background-color:[bg];[trans2]',
    // Above the next circle, which covers a part of this one
    '%label': 'position:relative;z-index:1;display:inline-block;[fnt]  padding:0 5%;color:[txt];[trans1]',
    ...Object.fromEntries(sides.map(side => [at(side, '%_gapper'), `padding-${side}:0;`])),
    // The first circle has no neighbour to overlap, and would be cut off at the menu's edge.
    '%:first-child %_gapper': 'margin-left:0;',
    [at('lonely', '%_gapper')]: 'margin-left:0;padding:0;',
    [over('%borderWrapper')]: 'background-color:[brdh];',
    [over('%bg')]: 'background-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%borderWrapper')]: 'background-color:[brds];',
    [selected('%bg')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    [listRow()]: 'width:100%;display:block;',
    [listRow('%_gapper')]: '[nord]  margin:0;padding:0;',
    [[listRow('%borderWrapper'), overRow('%borderWrapper'), selectedRow('%borderWrapper')].join(',')]:
      'background:none;padding:0;[nord]',
    [listRow('%bg')]: 'background-color:transparent;[nord]  [trans2]',
    ...rowLabel,
    ...loneRow('%bg'),
    ...rowColors('%bg'),
  },
})

/** The first button's disc, the second's, and so on. All after the sixth look like it. */
const discColors = ['clr5', 'clr2', 'clr3', 'clr4', 'clr1', 'clr6']
/**
 * The colour rules overlap on purpose. The third button matches n+1, n+2 and n+3, which are
 * equally specific, so the last of them wins and it gets clr3. A tenth button matches all six and
 * gets clr6. Sorting the rules otherwise would give many discs the same colour. The disc is
 * centred behind the label and takes no room itself, which is why the root needs the same minimum
 * width of 140px. Rows of the list hide the disc and use clr1 as their background.
 */
const discs = skin({
  parts: inLink(el('div._bg'), label),
  params: {
    fnt: font('font_2'),
    trans: transition('color 0.4s ease 0s, background-color 0.4s ease 0s'),
    txt: solidColor('color_15'),
    clr1: color('color_1'),
    clr2: color('color_2'),
    clr3: color('color_3'),
    clr4: color('color_4'),
    clr5: color('color_9'),
    clr6: color('color_15'),
    txtac: solidColor('color_7'),
  },
  css: {
    // As wide as its disc, or the discs of short words would cover those before them.
    ...root(
      'cursor:pointer;[fnt]  font-size:150%;text-transform:uppercase;[trans]  min-width:140px;padding:0 3%;' +
        'margin:0 0 0 -3% !important;text-align:center;color:[txt];',
    ),
    '%label': 'position:relative;z-index:1;',
    '%_bg':
      'border-radius:50%;cursor:pointer;display:inline-block;position:absolute;top:50%;left:50%;' +
      'transform:translate(-50%, -50%);min-height:140px !important;min-width:140px !important;',
    '%_bg:hover': 'opacity:1;',
    '%_bg:active': 'color:[txtac];opacity:0.5;',
    ...Object.fromEntries(
      discColors.map((name, index) => [`%:nth-child(n+${index + 1}) %_bg`, `background-color:[${name}];`]),
    ),
    [listRow()]: 'display:block;min-width:0;margin:0 !important;padding:0 .5em;background-color:[clr1];',
    [listRow('%_bg')]: 'display:none;',
  },
  exports: { minH: 140, maxH: 140 },
})

/**
 * Unlike the menus of arrows, the two generations share nothing here: a change to circleBar or
 * circles leaves discBar and discs as they are.
 */
export const circleMenuSkins: SkinTable = menuLooks({
  earlierBars: { CirclesMenuNSkin: circleBar },
  firstBars: { CirclesMenuSkin: discBar },
  buttons: { CirclesMenuButtonNSkin: circles },
  firstButtons: { CirclesMenuButtonSkin: discs },
})
