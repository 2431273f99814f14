// What horizontal menus share: the bar, its drop-down list, and the buttons. One skin draws both the buttons of the bar
// and the rows of the list.
import {
  color,
  type Exports,
  el,
  font,
  type Rules,
  radius,
  type SkinDefinition,
  type SkinNode,
  type SkinParam,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { fill, tdr } from '../shared/rules'
import { listRow, over, overRow, selected, selectedRow } from '../shared/states'

export const bothBorders = size(['brw', 'brw'])

/** Endings: "h" under the pointer, "s" for the current page, "Drop" for the list. */
const words = {
  fnt: font('font_1'),
  txt: solidColor('color_15'),
  txth: solidColor('color_15'),
  txts: solidColor('color_15'),
  bg: color('color_11'),
  bgh: color('color_17'),
  bgs: color('color_18'),
  bgDrop: color('color_11'),
  sep: color('color_15'),
  pad: size('5px'),
  rd: radius('10px'),
  rdDrop: radius('10px'),
  nord: radius('0'),
  no_rd: radius('0'),
  shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
  noshd: shadow('none'),
  brw: size('0'),
  brd: color('color_15'),
  brdh: color('color_15'),
  brds: color('color_15'),
  trans: transition('background-color 0.4s ease 0s'),
  trans1: transition('opacity 0.4s ease 0s'),
  trans2: transition('color 0.4s ease 0s'),
  trans3: transition('border-color 0.4s ease 0s'),
  tdr,
  menuTotalBordersX: size('0'),
  menuTotalBordersY: size('0'),
}
/** A skin declares the params that its rules name, and no others. */
export const params = (...names: (keyof typeof words)[]): Record<string, SkinParam> =>
  Object.fromEntries(names.map(name => [name, words[name]]))

// The bars

export const items = el('ul#itemsContainer')
export const barParts = (before: SkinNode[] = [], holder: SkinNode = items): SkinNode[] => [
  el(
    'nav#navContainer',
    {},
    ...before,
    holder,
    el('div#moreButton'),
    el('div#dropWrapper', {}, el('ul#moreContainer')),
  ),
]

/** The exported skins of the buttons, and of the list that replaces the menu on phones. */
export const barExports = (button: string, more: Exports = {}): Exports => ({
  ...more,
  repeaterButton: { skin: `wysiwyg.viewer.skins.${button}`, styleGroup: 'inherit' },
  navContainer: { skin: 'MembersComboBoxInputSkin', onPhones: true },
})

/**
 * For menus whose letters stand on the page, and have a colour for that. On phones, they stand on the page, too, and not
 * on the colour of the list.
 */
export const unfilled = '--fill:none;'

interface BarLook {
  button: string
  parts?: SkinNode[]
  params: Record<string, SkinParam>
  /** Additional CSS for the bar. `list` is for the drop-down list, `drop` for the box around it. */
  bar: string
  list?: string
  drop?: string
  /** A list that opens upwards keeps this distance from the bar below. */
  gap?: string
  css?: Rules
  exports?: Exports
}
export const menuBar = ({
  button,
  parts = barParts(),
  params: own,
  bar,
  list = '',
  drop = 'margin-top:7px;',
  gap = '7px',
  css,
  exports,
}: BarLook): SkinDefinition =>
  skin({
    parts,
    params: { ...params('menuTotalBordersX', 'menuTotalBordersY'), ...own },
    css: {
      '%itemsContainer':
        `width:calc(100% - [menuTotalBordersX]);height:calc(100% - [menuTotalBordersY]);white-space:nowrap;` +
        `display:inline-block;overflow:visible;${bar}`,
      '%moreContainer': `overflow:visible;display:inherit;white-space:nowrap;width:auto;${list}`,
      '%dropWrapper': `z-index:99999;display:block;opacity:1;visibility:hidden;position:absolute;${drop}`,
      ...(bar.includes('position:absolute;') && { '% > nav': fill }),
      ...(gap && { '%[data-dropmode="dropUp"] %dropWrapper': `margin-top:0;margin-bottom:${gap};` }),
      ...css,
    },
    exports: barExports(`dropmenubutton.${button}`, exports),
  })
/** No side padding where the list touches the menu's edge. */
export const atEdges: Rules = {
  '%dropWrapper[data-drophposition="left"]': 'padding-left:0;',
  '%dropWrapper[data-drophposition="right"]': 'padding-right:0;',
}
export const boxed = 'margin-top:7px;box-sizing:border-box;'

// The buttons

export const texts = ['fnt', 'txt', 'txth', 'txts'] as const

export const label = el('p#label')
export const face = el('div#bg', {}, label)
export const inLink = (...children: SkinNode[]): SkinNode[] => [el('a#linkElement', {}, ...children)]

export const root = (own: string): Rules => ({
  '%': `height:100%;position:relative;box-sizing:border-box;display:inline-block;${own}`,
  '%[data-state~="header"] a,%[data-state~="header"] div': 'cursor:default !important;',
  '%linkElement': 'display:inline-block;height:100%;width:100%;',
})

/** Selects buttons by their position, for example at an end of the bar or of the list. */
export const at = (position: string, part = ''): string => `%[data-listposition="${position}"]${part && ` ${part}`}`

export const labelColors: Rules = { [over('%label')]: 'color:[txth];', [selected('%label')]: 'color:[txts];' }
/** The colours of a part, and of the label, in both states. */
export const stateColors = (part: string, property = 'background-color'): Rules => ({
  [over(part)]: `${property}:[bgh];`,
  [selected(part)]: `${property}:[bgs];`,
  ...labelColors,
})
export const rowColors = (part = ''): Rules => ({
  [overRow(part)]: 'background-color:[bgh];',
  [selectedRow(part)]: 'background-color:[bgs];',
})
export const rowLabel: Rules = { [listRow('%label')]: 'padding:0 .5em;' }

/** Rounds the outer corners of the first and the last row. A single row gets four round corners. */
export const listEnds = (corners: string, ...parts: string[]): Rules => {
  const each = (...positions: string[]): string =>
    positions.flatMap(position => (parts.length ? parts : ['']).map(part => at(position, part))).join(',')
  return {
    [each('dropLonely', 'top', 'bottom')]: `[${corners}]`,
    [each('top')]: 'border-bottom-left-radius:0;border-bottom-right-radius:0;',
    [each('bottom')]: 'border-top-left-radius:0;border-top-right-radius:0;',
  }
}
/** The same for the outer buttons of the bar. */
export const barEnds = (...parts: string[]): Rules => {
  const each = (position: string): string => ['', ...parts].map(part => at(position, part)).join(',')
  return {
    [each('left')]: '[rd]border-bottom-right-radius:0;border-top-right-radius:0;',
    [each('right')]: '[rd]border-bottom-left-radius:0;border-top-left-radius:0;',
    [each('lonely')]: '[rd]',
  }
}

/** The first button, in reading order, has no line at its left. */
export const firstInBar = (part = ''): Rules => ({
  [['%:first-child[data-direction="ltr"]', '%:last-child[data-direction="rtl"]', '%[data-listposition="lonely"]']
    .map(it => (part ? `${it} ${part}` : it))
    .join(',')]: 'border-left:0;',
})

/** Transparent buttons on a coloured bar, with lines between them. */
export const onBar = (own: Rules): Rules => ({
  ...root('cursor:pointer;background-color:transparent;[trans]'),
  '%_gapper': 'padding:0 [pad];border-left:1px solid [sep];',
  '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
  ...firstInBar('%_gapper'),
  ...stateColors(''),
  ...rowLabel,
  ...own,
})
