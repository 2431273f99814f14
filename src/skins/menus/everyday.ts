// The horizontal menu in the looks that most sites have.
import {
  el,
  extend,
  radius,
  type SkinDefinition,
  type SkinTable,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { under } from '../shared/rules'
import { listRow, over, selected } from '../shared/states'
import {
  at,
  atEdges,
  barEnds,
  bothBorders,
  boxed,
  face,
  firstInBar,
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

// The bars

const linesBar = (button: string): SkinDefinition =>
  menuBar({
    button,
    params: { ...params('brd', 'shd', 'bgDrop'), menuTotalBordersY: bothBorders, brw: size('1px'), rd: radius('0') },
    bar: 'position:absolute;border-top:solid [brw] [brd];border-bottom:solid [brw] [brd];',
    list: 'z-index:99999;margin:7px 0;[shd]  background-color:[bgDrop];[rd]',
    drop: '',
    gap: '',
    css: { '%navContainer': unfilled },
  })
/**
 * A bar without lines or fill of its own, so it passes no total of borders, as linesBar does. Only
 * the list has a background, a shadow and corners, which are square unless rd is set. The two
 * menus that use it differ just in the name of their button, so a change here reaches both.
 */
const textBar = (button: string): SkinDefinition =>
  menuBar({
    button,
    params: { ...params('bgDrop', 'shd'), rd: radius('0') },
    bar: 'position:absolute;',
    list: 'background-color:[bgDrop];[rd]  [shd]',
    css: { '%navContainer': unfilled },
  })

/**
 * Each bar names the button skin that draws its items, and the names are easily confused: the
 * bar's ends in MenuButtonSkin, the button's in MenuButtonNSkin. The totals of borders go with the
 * borders that the bar itself draws. SolidColorMenuButtonSkin has them on four sides and passes
 * both X and Y, while linesBar has them above and below and passes only Y.
 * SeparateBasicMenuButtonSkin passes neither, because there the borders belong to the list and the
 * buttons.
 */
const bars: SkinTable = {
  LinesMenuButtonSkin: linesBar('LinesMenuButtonNSkin'),
  LinesMenuButtonBorderRadiusFixSkin: linesBar('LinesMenuButtonNBorderRadiusFixSkin'),
  SeparateBasicMenuButtonSkin: menuBar({
    button: 'SeparateBasicMenuButtonNSkin',
    params: params('shd', 'rdDrop', 'brw', 'brd', 'bgDrop'),
    bar: 'position:absolute;',
    list: 'border:solid [brw] [brd];background-color:[bgDrop];[rdDrop]  [shd]',
    drop: `${boxed}[shd]  [rdDrop]`,
    css: atEdges,
  }),
  SolidColorMenuButtonSkin: menuBar({
    button: 'SolidColorMenuButtonNSkin',
    params: {
      ...params('bg', 'rd', 'shd', 'brw', 'brd', 'bgDrop', 'rdDrop'),
      menuTotalBordersX: bothBorders,
      menuTotalBordersY: bothBorders,
    },
    bar: 'background-color:[bg];[rd]  [shd]  border:solid [brw] [brd];position:absolute;',
    list: 'background-color:[bgDrop];[rdDrop]  [shd]  border:solid [brw] [brd];',
    drop: boxed,
  }),
  TextOnlyMenuButtonSkin: textBar('TextOnlyMenuButtonNSkin'),
  TextSeparatorsMenuButtonSkin: textBar('TextSeparatorsMenuButtonNSkin'),
}

// The buttons

const lines = skin({
  parts: inLink(el('div._gapper', {}, face)),
  params: params(...texts, 'bgs', 'pad', 'rd', 'trans', 'trans2'),
  css: {
    ...root('cursor:pointer;background:transparent;[trans]'),
    '%_gapper': 'padding:0 [pad];',
    '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
    ...labelColors,
    [selected()]: 'background:[bgs];',
    [listRow()]: 'width:100%;display:block;',
    [listRow('%_gapper')]: 'padding:0;',
    ...listEnds('rd'),
  },
})

/**
 * Shared by the two buttons that consist of text alone. Hovered and selected text start from the
 * same colour, so they look alike until one of them is set. Only the colour fades, since these
 * buttons have no background to change.
 */
const textParams = {
  ...params('fnt', 'txt', 'pad'),
  txth: solidColor('color_14'),
  txts: solidColor('color_14'),
  trans: transition('color 0.4s ease 0s'),
}

/**
 * Rules for the list undo what the bar needs. In SeparateBasicMenuButtonNSkin, a row drops the
 * border, shadow and corners of its button; the hover rule sets just border-color, so it cannot
 * bring the border back. Separators turn from left borders into top borders, and the first row
 * loses its own: three rows have two lines between them. In the rule that does this for
 * TextSeparatorsMenuButtonNSkin, border:0 has to stand before border-top, or it would erase the
 * new line too.
 */
const buttons: SkinTable = {
  LinesMenuButtonNSkin: lines,
  LinesMenuButtonNBorderRadiusFixSkin: extend(lines, {
    css: { [at('top')]: 'border-radius:0;', [at('bottom')]: 'border-radius:0;' },
  }),
  SeparateBasicMenuButtonNSkin: skin({
    parts: inLink(el('div._wrapper', {}, el('div#borderWrapper', {}, face))),
    params: {
      ...params(
        ...texts,
        'bg',
        'bgh',
        'bgs',
        'pad',
        'rd',
        'rdDrop',
        'nord',
        'shd',
        'noshd',
        'brw',
        'brd',
        'brdh',
        'brds',
        'trans',
        'trans2',
        'trans3',
      ),
      menuButtonBorders: bothBorders,
      childrenSpacing: size(['pad']),
    },
    css: {
      ...root('margin:0 [pad];'),
      '%label': '[trans2]  [fnt]  color:[txt];display:inline-block;',
      '%_wrapper': '[trans]  [rd]  background-color:[bg];[shd]  cursor:pointer;',
      '%borderWrapper': '[trans3]  [rd]  border:solid [brw] [brd];',
      [listRow()]: 'display:block;margin:0;',
      [listRow('%_wrapper')]: 'background-color:transparent;[trans]    [noshd]    [nord]',
      [listRow('%borderWrapper')]: 'border:0;',
      ...rowLabel,
      ...listEnds('rdDrop', '%_wrapper'),
      ...stateColors('%_wrapper'),
      [over('%borderWrapper')]: 'border-color:[brdh];',
      [selected('%borderWrapper')]: 'border-color:[brds];',
    },
  }),
  SolidColorMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: params(...texts, 'bgh', 'bgs', 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans2'),
    css: onBar({
      ...barEnds(),
      [`${at('left', '%_gapper')},${at('lonely', '%_gapper')}`]: 'border-left:0;',
      [listRow()]: 'width:100%;display:block;background-color:transparent;[trans]',
      [listRow('%_gapper')]: 'border:0;border-top:1px solid [sep];padding:0;width:auto;',
      [`${at('top', '%_gapper')},${at('dropLonely', '%_gapper')}`]: 'border:0;',
      ...rowColors(),
      ...listEnds('rdDrop'),
    }),
  }),
  TextOnlyMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: textParams,
    css: {
      ...root('cursor:pointer;[fnt]'),
      '%_gapper': 'padding:0 [pad];',
      '%label': 'display:inline-block;padding:0 10px;color:[txt];[trans]',
      ...labelColors,
      [listRow()]: 'width:100%;display:block;',
      ...rowLabel,
    },
  }),
  TextSeparatorsMenuButtonNSkin: skin({
    parts: inLink(el('div._wrapper', {}, face)),
    params: { ...textParams, ...params('sep') },
    css: {
      ...root('cursor:pointer;[fnt]  border-left:1px solid [sep];'),
      '%_wrapper': 'padding:0 [pad];',
      '%label': 'display:inline-block;padding:0 10px;color:[txt];[trans]',
      ...firstInBar(),
      ...labelColors,
      [listRow()]: 'width:100%;display:block;border:0;border-top:1px solid [sep];',
      [listRow('%_wrapper')]: 'padding:0;',
      ...rowLabel,
      [`${at('top')},${at('dropLonely')}`]: 'border:0;',
    },
  }),
}

/**
 * Bars and buttons are registered under different prefixes. A bar finds its button by name only,
 * so a button that is renamed in one table must be renamed in the other as well.
 * LinesMenuButtonSkin, for example, needs LinesMenuButtonNSkin.
 */
export const menuSkins: SkinTable = {
  ...under('wysiwyg.common.components.dropdownmenu.viewer.skins.', bars),
  ...under('wysiwyg.viewer.skins.dropmenubutton.', buttons),
}
