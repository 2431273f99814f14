// Drop-down lists. They style the browser's own `select`.
import {
  borderSizes,
  color,
  el,
  extend,
  font,
  radius,
  type SkinTable,
  shadow,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'

/**
 * Has no fill of its own, so that the rules for `%arrow svg` and, in the menu on phones, `%arrow
 * %icon` can colour it. It is decoration, hence hidden from screen readers, which announce the
 * `select` itself.
 */
const chevron = el(
  'svg#icon',
  { 'aria-hidden': 'true', 'data-name': 'Layer 1', xmlns: 'http://www.w3.org/2000/svg', viewBox: '0 0 9.2828 4.89817' },
  el('defs'),
  el('path._cls-1', {
    d:
      'M4.641 4.898a.5.5 0 0 1-.343-.136L.157.862a.5.5 0 1 1 .686-.728l3.798 3.578L8.44.136a.5.5 0 1 1 .686.728' +
      'l-4.142 3.9a.5.5 0 0 1-.343.134z',
  }),
)
/**
 * The arrow must come directly after the `select`, because rules such as `%collection:hover +
 * %arrow` reach it as the next sibling. The wrapper is the box in which the arrow is positioned,
 * which keeps it off the label above.
 */
export const selector = el(
  'div._selector-wrapper',
  {},
  el('select#collection'),
  el('div#arrow', {}, el('div._svg_container', {}, chevron)),
)

/** Selects a state of the list, also when the editor previews it. The menu on phones has no states. */
const live = (condition: string, preview: string) =>
  `%collection${condition}:not(%_mobileCollection),%[data-preview~="${preview}"] %collection:not(%_mobileCollection)`
/**
 * Keys for the rules in `field`. Each is a list of selectors, so one rule covers the real state
 * and its preview: `hover` matches `%collection:hover` as well as a list inside an element whose
 * `data-preview` contains the word `hover`. Errors and disabling can also come from data
 * attributes, so these two are written out.
 */
const states = {
  hover: live(':hover', 'hover'),
  focus: live(':focus', 'focus'),
  error: `%collection[data-error="true"]:not(%_mobileCollection),%[data-preview~="error"] %collection:not(%_mobileCollection)`,
  disabled:
    '%collection:disabled:not(%_mobileCollection),%collection[data-disabled="true"]:not(%_mobileCollection),' +
    '%[data-preview~="disabled"] %collection:not(%_mobileCollection)',
}
/**
 * The suffix picks a set of parameters: `look('h')` asks for `[brwh]`, `[brdh]` and `[bgh]`. `brw`
 * stands without a property name because it brings its own declaration. There is no `brwd`, so the
 * disabled state can't use this.
 */
const look = (suffix: string) =>
  `border-style:solid;[brw${suffix}] border-color:[brd${suffix}];background-color:[bg${suffix}];`

/** Places the arrow at the end of the text. On that side, the list never has a border. */
const arrowSide = (direction: string, side: string, borderless: string) => ({
  [`%_${direction}-direction %arrow`]: side,
  [['', ':hover', ':focus', '[data-error="true"]']
    .map(state => `%_${direction}-direction %collection${state} + %arrow`)
    .join(',')]: borderless,
})

/**
 * The endings `h`, `f`, `e` and `d` belong to hover, focus, error and disabled. The first three
 * default to the same values as the normal state, so a list looks alike in them until they are
 * set.
 */
export const fieldParams = {
  bg: color('color_8'),
  txt: solidColor('#888888'),
  fnt: font('font_7'),
  rd: radius('5px'),
  shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
  brw: borderSizes('2px'),
  brd: color('#F9F9F9'),
  txt2: solidColor('color_15'),
  txt_placeholder: solidColor('#888888'),
  brwh: borderSizes('2px'),
  brdh: color('#F9F9F9'),
  bgh: color('color_8'),
  brwf: borderSizes('2px'),
  brdf: color('#F9F9F9'),
  bgf: color('color_8'),
  brwe: borderSizes('2px'),
  brde: color('#F9F9F9'),
  bge: color('color_8'),
  brdd: color('#CCCCCC'),
  txtd: solidColor('#FFFFFF'),
  bgd: color('#CCCCCC'),
  arrowColor: color('color_12'),
}
/**
 * The three belong together: the ellipsis appears only where the text can't wrap and its overflow
 * is cut off.
 */
export const oneLine = 'white-space:nowrap;overflow:hidden;text-overflow:ellipsis;'

/**
 * The states stand in the order hover, focus, error, disabled, since of equally specific rules CSS
 * applies the later one: a focused list with an error looks like an error. The padding of 45px
 * keeps the text clear of the arrow, whose picture ends 20 + 12 = 32px from the edge.
 */
export const field = skin({
  parts: [el('label#label'), selector],
  params: { ...fieldParams, fntlbl: font('font_8'), txtlbl: solidColor('color_15'), txtlblrq: color('transparent') },
  css: {
    '%_with-validation-indication %collection:invalid:not([data-preview~="focus"])': look('e'),
    '%': 'display:flex;flex-direction:column;',
    '%collection':
      '[rd]  -webkit-appearance:none;-moz-appearance:none;appearance:none;[shd]  [fnt]  background-color:[bg];' +
      'color:[txt];[brw]  border-style:solid;border-color:[brd];' +
      `margin:0;padding:0 45px;cursor:pointer;position:relative;min-width:100%;max-width:100%;min-height:10px;` +
      `height:100%;${oneLine}display:block;`,
    '%collection option': `${oneLine}color:#44474D;background-color:#FFFFFF;text-shadow:none;`,
    '%collection%_placeholder-style': 'color:[txt2];',
    '%collection%_extended-placeholder-style': 'color:[txt_placeholder];',
    // The shadow is all that one sees of the text. Fields can be dark, so it has the text's colour.
    '%collection:-moz-focusring': 'color:transparent;text-shadow:0 0 0 [txt];',
    '%collection::-ms-expand': 'display:none;',
    '%collection:focus::-ms-value': 'background:transparent;',
    [states.hover]: look('h'),
    [states.focus]: look('f'),
    [states.error]: look('e'),
    [states.disabled]: 'border-width:2px;border-color:[brdd];color:[txtd];background-color:[bgd];',
    '%collection:disabled + %arrow': 'border-width:2px;border-color:[brdd];color:[txtd];border:none;',
    '%arrow':
      'position:absolute;top:0;bottom:0;height:inherit;pointer-events:none;box-sizing:border-box;padding:0 20px;' +
      'display:flex;flex-direction:row;align-items:center;',
    '%arrow %_svg_container': 'width:12px;',
    '%arrow svg': 'height:100%;fill:[arrowColor];',
    '%_left-direction %collection': 'text-align-last:left;',
    ...arrowSide('left', 'right:0;', 'border-left:none;'),
    '%_right-direction %collection': 'text-align-last:right;direction:rtl;',
    ...arrowSide('right', 'left:0;', 'border-right:none;'),
    '%_center-direction %collection': 'text-align-last:left;text-align-last:center;',
    ...arrowSide('center', 'right:0;', 'border-left:none;'),
    '%_mobileMenuContainer': 'border:none;',
    '%_mobileMenuContainer %arrow %icon': 'fill:[txt];',
    '%_mobileMenuContainer %collection': 'background:var(--fill, [bg]);',
    '%label': '[fntlbl]  color:[txtlbl];word-break:break-word;display:inline-block;line-height:1;',
    '%_required %label::after': 'content:" *";color:[txtlblrq];',
    '%_selector-wrapper': 'flex:1;position:relative;',
  },
})

/**
 * Black at 20% opacity, so the lines darken whatever background colour they are drawn on.
 */
const thin = 'rgba(0, 0, 0, 0.2)'

/**
 * An override states a rule in full, so it starts with the text from `field` and lets its later
 * declarations win. The arrow takes 20 + 12 + 20px and a line of 1px, 53px together, so a padding
 * of 58px ends the text 5px before it. `arrowSide` yields the same keys as in `field` and thereby
 * replaces those rules, moving the line to the side that faces the text.
 */
export const comboBoxSkins: SkinTable = {
  ComboBoxInputSkin: field,
  MembersComboBoxInputSkin: extend(field, {
    css: {
      // The text ends before the arrow's line.
      '%collection': `${field.css['%collection']}border:solid ${thin};border-width:1px 0;padding:0 58px;`,
      '%arrow': `${field.css['%arrow']}border:solid ${thin};border-width:0 0 0 1px;`,
      ...arrowSide('left', 'right:0;', 'border-right:none;border-left-width:1px;'),
      ...arrowSide('right', 'left:0;', 'border-left:none;border-right-width:1px;'),
      ...arrowSide('center', 'right:0;', 'border-right:none;border-left-width:1px;'),
    },
  }),
}
