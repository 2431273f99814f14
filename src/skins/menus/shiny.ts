// Menus with shiny or pressed buttons. The light effects are pictures of the theme.
import {
  el,
  extend,
  type Rules,
  type SkinDefinition,
  type SkinTable,
  size,
  skin,
  transition,
} from '../../componentsCore/skin-utils/format'
import { fill } from '../shared/rules'
import { listRow, over, overRow, selected, selectedRow } from '../shared/states'
import { faces, flushEnds, menuLooks, padded, wrapped } from './otherParts'
import {
  at,
  barEnds,
  boxed,
  face,
  firstInBar,
  inLink,
  label,
  listEnds,
  menuBar,
  params,
  root,
  rowColors,
  rowLabel,
  stateColors,
  texts,
} from './parts'

const shiny = {
  params: params('bg', 'tdr', 'rd', 'shd', 'bgDrop', 'rdDrop'),
  list: 'background-color:[bgDrop];[rdDrop]  [shd]',
}
const shinyWrapped = (button: string, picture: string) => ({
  ...shiny,
  button,
  parts: wrapped,
  bar: `background:transparent url([tdr]${picture}.png) center bottom repeat-x;[rd]`,
  css: {
    '%_wrapper': `position:relative;overflow:hidden;background:[bg] url([tdr]${picture}.png) center top repeat-x;[rd]  [shd]`,
  },
})

const separateBar = (button: string, clip = ''): SkinDefinition =>
  menuBar({
    ...padded,
    button,
    params: params('pad', 'bgDrop', 'rdDrop', 'shd'),
    list: `background-color:[bgDrop];[rdDrop]  [shd]${clip}`,
  })

const bars: SkinTable = {
  IndentedMenuButtonSkin: menuBar({
    ...shinyWrapped('IndentedMenuButtonNSkin', 'indented_bg_inverted'),
    drop: boxed,
    exports: { maxH: 430 },
  }),
  SeparateIndentedMenuButtonSkin: separateBar('SeparateIndentedMenuButtonNSkin', 'overflow:hidden;'),
  SeparateShinyIIMenuButtonSkin: separateBar('SeparateShinyIIMenuButtonNSkin', 'overflow:hidden;'),
  SeparateShinyIIMenuButtonBorderRadiusFixSkin: separateBar(
    'SeparateShinyIIMenuButtonNBorderRadiusFixSkin',
    'overflow:hidden;',
  ),
  SeparateShinyIMenuButtonSkin: separateBar('SeparateShinyIMenuButtonNSkin'),
  ShinyMenuIButtonSkin: menuBar({
    ...shiny,
    button: 'ShinyMenuIButtonNSkin',
    bar: 'position:absolute;background:[bg] url([tdr]shiny1button_bg.png) center center repeat-x;[rd]  [shd]',
  }),
  ShinyMenuIIButtonSkin: menuBar(shinyWrapped('ShinyMenuIIButtonNSkin', 'shiny2button_bg')),
}

// The buttons

const pictureFade = transition('background-image 0.4s ease 0s')
/** Covers the button with one half of a picture. */
const shade = (picture: string, place: string): string =>
  `${fill}background:transparent url([tdr]${picture}.png) ${place} repeat-x;`
/** In the list, overlays are only visible on the highlighted row. */
const fadingRows = (parts: string[], corners = ''): Rules => ({
  [parts.map(part => listRow(part)).join(',')]: `${corners}opacity:0;[trans1]`,
  [parts.flatMap(part => [overRow(part), selectedRow(part)]).join(',')]: 'opacity:1;',
})
const bothShades = ['%_shade', '%_shade2']
const halves = [el('div._extra', {}, el('div._wrapper')), face]
const joined = (picture: string, background: string): Rules => ({
  ...root(`cursor:pointer;border-left:1px solid [sep];background:[bg];[trans]${background}`),
  '%_extra': shade(picture, 'center top'),
  '%_wrapper': shade(picture, 'center bottom'),
  '%bg': 'position:relative;',
  '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 calc([pad] + 10px);',
  ...barEnds('%_extra', '%_wrapper'),
  ...stateColors('', 'background'),
})

const separate: Rules = {
  ...root(''),
  '%_gapper': 'padding:0 [pad];',
  '%_color':
    'background-color:[bg];[rd]  [shd]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];[trans]  overflow:hidden;',
  '%bg': 'position:relative;cursor:pointer;',
  '%label': 'display:inline-block;[fnt]  color:[txt];padding:0 10px;[trans2]',
  [`${at('left', '%_color')},${at('lonely', '%_color')}`]: 'left:0;',
  [`${at('right', '%_color')},${at('lonely', '%_color')}`]: 'right:0;',
  ...flushEnds('%_gapper'),
}
const shades = [el('div._gapper', {}, el('div._color', {}, el('div._shade', {}, el('div._shade2'))), face)]
const shinyParams = params(
  ...texts,
  'bg',
  ...faces,
  'pad',
  'rd',
  'rdDrop',
  'shd',
  'noshd',
  'no_rd',
  'trans',
  'trans1',
  'trans2',
  'tdr',
)
const shinyTwo = skin({
  parts: inLink(...shades),
  params: shinyParams,
  css: {
    ...separate,
    '%_gapper': 'padding:0 [pad];overflow:hidden;',
    '%_color': 'background-color:[bg];[rd]  [shd]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];',
    '%_shade':
      'background:transparent url([tdr]shiny2button_bg.png) center top repeat-x;[rd]  [trans]  width:100%;height:100%;',
    '%_shade2':
      'background:transparent url([tdr]shiny2button_bg.png) center bottom repeat-x;[rd]  width:100%;height:100%;',
    ...stateColors('%_shade'),
    [listRow()]: 'width:100%;display:block;',
    [listRow('%_gapper')]: 'padding:0;',
    [listRow('%_color')]: 'background:transparent;[noshd]  [no_rd]  [trans]  left:0;right:0;',
    ...fadingRows(bothShades, '[no_rd]  '),
    ...rowLabel,
    ...listEnds('rdDrop', ...bothShades),
  },
})

const buttons: SkinTable = {
  IndentedMenuButtonNSkin: skin({
    parts: inLink(...halves),
    params: {
      ...params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'tdr'),
      trans3: pictureFade,
      childrenSpacing: size(['pad']),
    },
    css: {
      ...joined('indented_bg_inverted', 'padding:0 [pad];'),
      '%_extra,%_wrapper': '[trans3]',
      '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 10px;',
      '%:first-child': 'border:0;',
      // Pressed in
      [`${selected('%_extra')},${selected('%_wrapper')}`]: 'background-image:url([tdr]indented_bg.png);',
      [listRow()]: 'display:block;border:0;background-color:transparent;padding:0;[trans]',
      [listRow('%bg')]: '[rdDrop]',
      ...fadingRows(['%_extra', '%_wrapper']),
      ...rowColors(),
      ...listEnds('rdDrop', '', '%_extra', '%_wrapper'),
    },
  }),
  SeparateIndentedMenuButtonNSkin: skin({
    parts: inLink(...shades),
    params: { ...shinyParams, trans3: pictureFade },
    css: {
      ...separate,
      '%_shade': `${shade('indented_bg_inverted', 'center top')}[rd]  [trans3]`,
      '%_shade2': `${shade('indented_bg_inverted', 'center bottom')}[rd]  [trans3]`,
      ...stateColors('%_color'),
      [bothShades.map(selected).join(',')]: 'background-image:url([tdr]indented_bg.png);',
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%_color')]: '[no_rd]  background:transparent;[noshd]  [trans]  left:0;right:0;',
      ...rowColors('%_color'),
      ...fadingRows(bothShades, '[no_rd]  '),
      ...rowLabel,
      ...listEnds('rdDrop', '%_color', ...bothShades),
    },
  }),
  SeparateShinyIIMenuButtonNSkin: shinyTwo,
  SeparateShinyIIMenuButtonNBorderRadiusFixSkin: extend(shinyTwo, {
    css: {
      ...fadingRows(bothShades, '[rd]  '),
      [bothShades.map(part => at('dropCenter', part)).join(',')]: 'border-radius:0;',
    },
  }),
  SeparateShinyIMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, el('div._shade'), face)),
    params: {
      ...params(...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'shd', 'noshd', 'no_rd', 'trans', 'trans2', 'tdr'),
      trans1: transition('all 0.4s ease 0s'),
    },
    css: {
      ...root(''),
      '%_gapper': 'padding:0 [pad];',
      '%_shade':
        'cursor:pointer;background:[bg] url([tdr]shiny1button_bg.png) center center repeat-x;' +
        '[rd]  [shd]  [trans]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];',
      '%bg': 'position:relative;cursor:pointer;',
      '%label': 'display:inline-block;[fnt]  color:[txt];padding:0 10px;[trans2]',
      [`${at('left', '%_shade')},${at('lonely', '%_shade')}`]: 'left:0;',
      [`${at('right', '%_shade')},${at('lonely', '%_shade')}`]: 'right:0;',
      ...flushEnds('%_gapper'),
      ...stateColors('%_shade'),
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%_shade')]: 'opacity:0;[noshd]  [no_rd]  background-color:transparent;left:0;right:0;[trans1]',
      [overRow('%_shade')]: 'background-color:[bgh];opacity:1;',
      [selectedRow('%_shade')]: 'background-color:[bgs];opacity:1;',
      ...rowLabel,
      ...listEnds('rdDrop', '%_shade'),
    },
  }),
  ShinyMenuIButtonNSkin: skin({
    parts: inLink(el('div._shade'), face),
    params: params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'tdr'),
    css: {
      ...root('cursor:pointer;border-left:1px solid [sep];background:[bg];[trans]'),
      '%_shade': shade('shiny1button_bg', 'center center'),
      '%bg': 'position:relative;',
      '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 calc([pad] + 10px);',
      ...firstInBar(),
      ...barEnds('%_shade'),
      ...stateColors('', 'background'),
      [listRow()]: 'width:100%;display:block;border:0;background-color:transparent;[trans]',
      ...fadingRows(['%_shade']),
      ...rowColors(),
      ...rowLabel,
      ...listEnds('rdDrop', '', '%_shade'),
    },
  }),
  ShinyMenuIIButtonNSkin: skin({
    parts: inLink(...halves),
    params: params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'tdr'),
    css: {
      ...joined('shiny2button_bg', ''),
      ...firstInBar(),
      [`${at('left')},${at('left', '%_extra')},${at('left', '%_wrapper')}`]:
        '[rd]border-bottom-right-radius:0;border-top-right-radius:0;border-left:0;',
      [listRow()]: 'width:100%;display:block;border:0;background-color:transparent;[trans]',
      ...fadingRows(['%_extra', '%_wrapper']),
      ...rowColors(),
      ...rowLabel,
      ...listEnds('rd', '', '%_extra', '%_wrapper'),
      [`${at('dropLonely')},${at('dropLonely', '%_extra')},${at('dropLonely', '%_wrapper')}`]: '[rdDrop]',
    },
  }),
}

// Those of the first menus

const light = '[tdr]shiny1button_bg.png'
const joinedShiny = skin({
  parts: inLink(el('div#bg', {}, el('div._gapper', {}, label))),
  params: params('brd', 'bg', 'trans', 'pad', 'tdr', 'fnt', 'txt', 'trans2', 'bgh', 'txth', 'bgs', 'txts'),
  css: {
    ...root('cursor:pointer;border-left:1px solid [brd];background:[bg];[trans]'),
    '%_gapper': 'padding:0 [pad];',
    '%bg': `background:transparent url(${light}) center center repeat-x;`,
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
    '%_wrapper': `cursor:pointer;background:[bg] url(${light}) center center repeat-x;[rd]  [shd]  [trans]`,
    '%label': 'padding:0 10px;[fnt]  color:[txt];[trans2]',
    '%:first-child': 'padding-left:0;',
    '%:last-child': 'padding-right:0;',
    [over('%_wrapper')]: 'background-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%_wrapper')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
  },
})

export const shinyMenuSkins: SkinTable = menuLooks({
  bars,
  buttons,
  firstButtons: { SeparateShinyIMenuButtonSkin: separateShiny, ShinyMenuIButtonSkin: joinedShiny },
})
