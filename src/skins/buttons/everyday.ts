// Buttons: a box with a label.
import {
  color,
  el,
  font,
  type Rules,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { fill, under } from '../shared/rules'
import { disabled, enabled, flexible, hover } from '../shared/states'

/**
 * Builds button skins as data: the elements of a button, its adjustable values and the CSS rules
 * that use them. In the rules, "%" stands for the button's root, "%link" for the part of that id,
 * and "[bg]" for the value named bg. A skin takes its values from one standard set, whole or
 * through the two helpers that pick from it, and spreads in shared rules. The finished table gets
 * its name prefix on the last line, and the shaded buttons reuse the pieces exported here.
 */
export const link = el('a#link', {}, el('span#label'))
/**
 * The ~= matches one whole word in a list, so other states may stand beside this one. Skins use
 * this key after "%label" to take back the label's margin.
 */
export const flexLabel = '%[data-state~="shouldUseFlex"] %label'

/** Endings: "h" under the pointer, "d" disabled, "a" pressed. */
export const standard = {
  rd: radius('0'),
  trans1: transition('border-color 0.4s ease 0s, background-color 0.4s ease 0s'),
  shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
  fnt: font('font_5'),
  trans2: transition('color 0.4s ease 0s'),
  txt: solidColor('color_15'),
  brw: size('0'),
  bg: color('color_17'),
  brd: color('color_15'),
  bgh: color('color_18'),
  brdh: color('color_15'),
  txth: solidColor('color_15'),
  bgd: color('#CCCCCC'),
  brdd: color('color_15'),
  txtd: solidColor('#FFFFFF'),
}
type Param = keyof typeof standard
/**
 * The picked values are the same objects as in the set above. A name that isn't in the set fails
 * to compile.
 */
export const only = (...names: Param[]) => Object.fromEntries(names.map(name => [name, standard[name]]))
/**
 * Values added to the set later reach skins built with this, but not those built with the helper
 * above. The cast is needed because Object.entries types its keys as plain strings.
 * without('brdd') keeps 14 of the 15 values.
 */
export const without = (...names: Param[]) =>
  Object.fromEntries(Object.entries(standard).filter(([name]) => !names.includes(name as Param)))

/**
 * Needs bgd, brdd, brw and txtd among the values of the skin that spreads it.
 */
export const disabledRules: Rules = {
  [disabled('%link')]: 'background-color:[bgd];border:solid [brdd] [brw];',
  [disabled('%label')]: 'color:[txtd];',
}
/**
 * With a border of 2px the margin becomes -2px 2px 0. Needs fnt, trans2, txt and brw.
 */
export const boxLabel =
  '[fnt]  [trans2]  color:[txt];display:inline-block;margin:calc(-1 * [brw]) [brw] 0;position:relative;' +
  'white-space:nowrap;'

/** Buttons of shops, which only have a hover state. */
export const shop = (bg: string, brd: string, fnt: string, txt: string, bgh: string, brdh: string, txth: string) =>
  skin({
    parts: [link],
    params: {
      rd: radius('0'),
      bg: color(bg),
      trans1: standard.trans1,
      brd: solidColor(brd),
      brw: size('0'),
      fnt: font(fnt),
      trans2: standard.trans2,
      txt: solidColor(txt),
      bgh: color(bgh),
      brdh: solidColor(brdh),
      txth: solidColor(txth),
    },
    css: {
      '%link': `[rd]  ${fill}background-color:[bg];[trans1]  border:solid [brd] [brw];cursor:pointer;`,
      '%label':
        '[fnt]  [trans2]  color:[txt];white-space:nowrap;margin:calc(-1 * [brw]) [brw] 0 [brw];' +
        'display:inline-block;position:relative;',
      '%:hover %link': 'background-color:[bgh];border-color:[brdh];[trans1]',
      '%:hover %label': 'color:[txth];[trans2]',
    },
  })

/**
 * The arguments of shop go by position: background, border, font, text, then the three hover
 * colours. WrappingButton leaves out brdd because its border is drawn only while data-disabled is
 * "false".
 */
const looks: SkinTable = {
  AddProductButton: shop('color_17', 'color_15', 'font_7', 'color_15', 'color_18', 'color_16', 'color_15'),
  BasicButton: skin({
    parts: [el('a#link._g!g-transparent-a', {}, el('span#label'))],
    params: standard,
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}[trans1]  [shd]`,
      '%label': boxLabel,
      [flexLabel]: 'margin:0;',
      '%[data-disabled="false"] %link': 'background-color:[bg];border:solid [brd] [brw];cursor:pointer;',
      [hover('%link')]: 'background-color:[bgh];border-color:[brdh];',
      [hover('%label')]: 'color:[txth];',
      ...disabledRules,
    },
  }),
  TextOnlyButtonSkin: skin({
    parts: [link],
    params: { ...only('txth', 'fnt', 'txt', 'txtd'), trans: standard.trans2 },
    css: {
      ...flexible(),
      [enabled]: 'cursor:pointer;',
      [hover('%label')]: 'color:[txth];[trans]',
      '%link': fill,
      // On responsive sites: nobody sees how wide the button is, so its text leaves it.
      '%label': '[fnt]  [trans]  color:[txt];white-space:nowrap;display:inline-block;--line:70vw;',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  // The only button whose label can have several lines.
  WrappingButton: skin({
    parts: [link],
    params: { ...without('brdd'), horizontalPadding: size('0'), verticalPadding: size('0') },
    css: {
      ...flexible(),
      '%': 'display:grid;grid-template-columns:minmax(0, 1fr);',
      '%link':
        '[rd]  [trans1]  [shd]  position:relative;padding-left:[horizontalPadding];' +
        'padding-right:[horizontalPadding];padding-top:[verticalPadding];padding-bottom:[verticalPadding];',
      '%label': '[fnt]  [trans2]  position:relative;color:[txt];',
      '%[data-disabled="false"] %link': 'background-color:[bg];border:solid [brd] [brw];cursor:pointer;',
      [hover('%link')]: 'background-color:[bgh];border-color:[brdh];',
      [hover('%label')]: 'color:[txth];',
      [disabled('%link')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
      ...Object.fromEntries(
        ['center', 'left', 'right'].map(side => [`%[data-state~="${side}"] %label`, `text-align:${side};`]),
      ),
    },
  }),
}

/**
 * The keys above are short; pointed.ts writes this same prefix out in full.
 */
export const buttonSkins: SkinTable = under('wysiwyg.viewer.skins.button.', looks)
