// Buttons: a box with a label, in many looks. The shaped and the pictured ones have files of their own.
import { color, el, extend, font, radius, shadow, size, skin, solidColor, transition, type Rules, type SkinTable } from '../componentsCore/skin-utils/format'
import { fill, tdr, under } from './shared'
import { anyHover, disabled, enabled, flexible, hover } from './states'

/**
 * The rules reach these two elements as %link and %label. Many skins share this one object, so a
 * change to it shows in all of them. A skin that needs another class or a wrapper builds its own
 * tree and must keep both ids, as BasicButton and ShinyButtonInverted do, or the shared rules find
 * nothing to style.
 */
const link = el('a#link', {}, el('span#label'))
/**
 * The ~= operator matches a whole word in a space-separated list, so other words may stand beside
 * shouldUseFlex. The extra attribute makes this selector stronger than plain %label, which lets it
 * cancel the label's margins. Cancel what the label rule sets: BasicButton resets all margins
 * because boxLabel also sets the sides, while shiny and ButtonThreeD reset only the top.
 */
const flexLabel = '%[data-state~="shouldUseFlex"] %label'

/** Endings: "h" under the pointer, "d" disabled, "a" pressed. */
const standard = {
  rd: radius('0'), trans1: transition('border-color 0.4s ease 0s, background-color 0.4s ease 0s'), shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
  fnt: font('font_5'), trans2: transition('color 0.4s ease 0s'), txt: solidColor('color_15'), brw: size('0'), bg: color('color_17'), brd: color('color_15'),
  bgh: color('color_18'), brdh: color('color_15'), txth: solidColor('color_15'), bgd: color('#CCCCCC'), brdd: color('color_15'), txtd: solidColor('#FFFFFF'),
}
/**
 * Derived from the keys of standard, so a misspelt name passed to only or without fails to
 * compile, and a new entry in standard is accepted at once.
 */
type Param = keyof typeof standard
/**
 * Picks entries by name and shares their values with standard: only('rd', 'bg') gives the square
 * corners and color_17. Every [name] in a skin's rules needs an entry in its params, and the
 * result is typed loosely, so the compiler does not notice a name left out here. Add the name
 * whenever a rule starts to use it.
 */
const only = (...names: Param[]) => Object.fromEntries(names.map(name => [name, standard[name]]))
/**
 * The reverse of only: new entries in standard flow into these skins by themselves. Of the 15
 * entries, without('shd') keeps 14. The cast is there because Object.entries types its keys as
 * plain strings while includes expects a Param; it does nothing at run time. A skin drops what its
 * rules replace, as ButtonThreeD swaps trans1 and trans2 for its single trans.
 */
const without = (...names: Param[]) => Object.fromEntries(Object.entries(standard).filter(([name]) => !names.includes(name as Param)))

/**
 * A skin that spreads these rules must have bgd, brdd, brw and txtd among its params. The skins
 * spread them last, after the normal and hover rules, so that they win wherever selectors are
 * equally strong. WrappingButton has no brdd and therefore writes disabled rules of its own,
 * without a border.
 */
const disabledRules: Rules = {
  [disabled('%link')]: 'background-color:[bgd];border:solid [brdd] [brw];',
  [disabled('%label')]: 'color:[txtd];',
}
/**
 * Needs fnt, trans2, txt and brw in the params. With a brw of 3px the margin becomes -3px 3px 0:
 * the label moves up by one border width and keeps that much room at each side. The display value
 * matters, because a plain inline span would ignore the top margin. [fnt] and [trans2] stand
 * without a property name, since they bring whole declarations.
 */
const boxLabel = '[fnt]  [trans2]  color:[txt];display:inline-block;margin:calc(-1 * [brw]) [brw] 0;position:relative;white-space:nowrap;'

/** Fills the root, changes colours on hover, and has a look of its own while disabled. */
const box = skin({
  parts: [link],
  params: standard,
  css: {
    ...flexible(),
    '%link': `[rd]  ${fill}background-color:[bg];[trans1]  [shd]  border:solid [brd] [brw];`,
    '%label': boxLabel,
    [enabled]: 'cursor:pointer !important;',
    [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [brw];[trans1]',
    [hover('%label')]: 'color:[txth];[trans2]',
    ...disabledRules,
  },
})
/**
 * The strip is 26px high and hangs 26px below the bottom, so its upper edge touches the button's
 * lower edge. It sticks out of the button, and pointer-events:none keeps it from catching clicks
 * there. The background shorthand resets the position, so any background-position has to come
 * after this text. The skin must also supply tdr for the picture's path.
 */
const softShadow = 'background:url([tdr]liftedshadow_medium.png) no-repeat;bottom:-26px;height:26px;position:absolute;width:165px;pointer-events:none;'
/**
 * The side serves both as a CSS property and as the choice of which end of the picture shows:
 * 'left' gives background-position:0 0 and left:-20px, 'right' gives 100% 0 and right:-20px. The
 * 165px strip thus starts 20px outside the button and runs 145px under it. The shadow comes before
 * link in the parts so that the face is painted over it.
 */
const shadowAt = (side: 'left' | 'right') =>
  extend(box, {
    parts: [el('div._shd'), link],
    params: { tdr },
    css: { '%_shd': `${softShadow}background-position:${side === 'left' ? '0' : '100%'} 0;${side}:-20px;` },
  })

/**
 * Colour and picture share one background shorthand, so [bg] shows through clear pixels and
 * wherever the horizontally repeated strip does not reach. The hover and disabled rules taken over
 * from box set background-color alone, which leaves the picture in place; a shorthand there would
 * erase it. For example, 'shiny2button_bg' with 'center top' pins the strip to the upper edge.
 */
const shiny = (picture: string, place: string) =>
  extend(box, {
    params: { tdr, rd: radius('5px') },
    css: {
      '%link': `${fill}[rd]  [trans1]  [shd]  background:[bg] url([tdr]${picture}.png) ${place} repeat-x;border:solid [brd] [brw];`,
      '%label': '[fnt]  [trans2]  color:[txt];display:inline-block;margin-top:calc(-1 * [brw]);position:relative;white-space:nowrap;',
      [flexLabel]: 'margin-top:0;',
    },
  })

/** Shops style their buttons by hover alone. */
const shop = (bg: string, brd: string, fnt: string, txt: string, bgh: string, brdh: string, txth: string) =>
  skin({
    parts: [link],
    params: {
      rd: radius('0'), bg: color(bg), trans1: standard.trans1, brd: solidColor(brd), brw: size('0'), fnt: font(fnt), trans2: standard.trans2,
      txt: solidColor(txt), bgh: color(bgh), brdh: solidColor(brdh), txth: solidColor(txth),
    },
    css: {
      '%link': `[rd]  ${fill}background-color:[bg];[trans1]  border:solid [brd] [brw];cursor:pointer !important;`,
      '%label': '[fnt]  [trans2]  color:[txt];white-space:nowrap;margin:calc(-1 * [brw]) [brw] 0 [brw];display:inline-block;position:relative;',
      '%:hover %link': 'background-color:[bgh];border-color:[brdh];[trans1]',
      '%:hover %label': 'color:[txth];[trans2]',
    },
  })

/**
 * The shop calls take seven plain strings in the order face, border, font, text, then face, border
 * and text under the pointer; swapped colours still compile. ButtonInnerShadow spreads box.css
 * first so that its own %link replaces the one from box. ButtonThreeD shifts all four edges by 9px
 * on hover, the depth of its last shadow, so its size stays the same. WrappingButton keeps its
 * link in the flow, so the height grows with the text, and minmax(0, 1fr) lets the column become
 * narrower than its longest word.
 */
const looks: SkinTable = {
  AddProductButton: shop('color_17', 'color_15', 'font_7', 'color_15', 'color_18', 'color_16', 'color_15'),
  ApplyButtonEcom: skin({
    parts: [link],
    params: { ...only('rd', 'bg', 'brw', 'brd', 'txt', 'bgh', 'brdh', 'txth'), fnt: font('font_8') },
    css: {
      '%link': `[rd]  ${fill}background-color:[bg];border:[brw] [brd] solid;cursor:pointer !important;`,
      '%label': '[fnt]  color:[txt];white-space:nowrap;margin:1px [brw] 0 [brw];display:inline-block;position:relative;',
      '%:hover %link': 'background-color:[bgh];border-color:[brdh];',
      '%:hover %label': 'color:[txth];',
    },
  }),
  BasicButton: skin({
    parts: [el('a#link._g!g-transparent-a', {}, el('span#label'))],
    params: standard,
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}[trans1]  [shd]`,
      '%label': boxLabel,
      [flexLabel]: 'margin:0;',
      '%[data-disabled="false"] %link': 'background-color:[bg];border:solid [brd] [brw];cursor:pointer !important;',
      [hover('%link')]: 'background-color:[bgh];border-color:[brdh];',
      [hover('%label')]: 'color:[txth];',
      ...disabledRules,
    },
  }),
  // Pressed, it shows its colours at once.
  BrandButton: skin({
    parts: [link],
    params: {
      ...without('shd'), trans1: transition('border-color 0.2s ease 0s, background-color 0.2s ease 0s'), trans2: transition('color 0.2s ease 0s'),
      shadowColor: color('#000102'), shadowColor2: color('#000102'), bga: color('color_17'), brda: color('color_15'), txta: solidColor('color_15'),
    },
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}background-color:[bg];box-shadow:0px 1px 1px 0px [shadowColor], 0px 4px 6px 0px [shadowColor2];border:solid [brd] [brw];[trans1]`,
      '%label': boxLabel,
      [enabled]: 'cursor:pointer !important;',
      [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [brw];',
      [hover('%label')]: 'color:[txth];',
      '%[data-disabled="false"]:active[data-state~="desktop"] %link': 'background-color:[bga];border:solid [brda] [brw];transition:none;',
      '%[data-disabled="false"]:active[data-state~="desktop"] %label': 'color:[txta];transition:none;',
      ...disabledRules,
    },
  }),
  ButtonInnerShadow: skin({
    parts: [link],
    params: { ...without('shd'), rd: radius('5px') },
    css: {
      ...box.css,
      '%link': `[rd]  ${fill}background-color:[bg];[trans1]  border:solid [brd] [brw];box-shadow:inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75);`,
    },
  }),
  ButtonLiftedShadow: extend(box, {
    parts: [el('div._left._shd'), el('div._right._shd'), link],
    params: { tdr },
    css: {
      '%_shd': softShadow,
      '%_left': 'background-position:0 0;left:-20px;',
      '%_right': 'background-position:100% 0;right:-20px;',
      [hover('%link')]: 'background-color:[bgh];border-color:[brdh];[trans1]',
    },
  }),
  ButtonShadowLeft: shadowAt('left'),
  ButtonShadowRight: shadowAt('right'),
  // Under the pointer the box moves onto its own shadow.
  ButtonThreeD: skin({
    parts: [link],
    params: {
      ...without('trans1', 'shd', 'trans2'), rd: radius('5px'), trans: transition('all 0.12s ease 0s'), shc: solidColor(['bg'], { mutate: { brightness: 0.5 } }),
    },
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}background-color:[bg];border:solid [brd] [brw];box-shadow:1px 1px [shc], 3px 3px [shc], 5px 5px [shc], 7px 7px [shc], 9px 9px [shc];[trans]`,
      '%label': '[fnt]  [trans]  color:[txt];display:inline-block;margin-top:calc(-1 * [brw]);position:relative;white-space:nowrap;',
      [flexLabel]: 'margin-top:0;',
      [enabled]: 'cursor:pointer !important;',
      [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [brw];bottom:-9px;box-shadow:0 0 [shc];left:9px;right:-9px;top:9px;',
      [hover('%label')]: 'color:[txth];',
      ...disabledRules,
    },
  }),
  CircleButton: extend(box, {
    params: {
      rd: radius('50%'), trans1: transition('border 0.4s ease 0s, background-color 0.4s ease 0s'), s: size(['brw'], { mutate: { decrease: 5 } }),
    },
    css: { [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [s];[trans1]' },
  }),
  DisabledLayerButton: skin({
    parts: [link],
    params: only('rd', 'bg', 'trans1', 'shd', 'brd', 'brw', 'fnt', 'trans2', 'txt'),
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}background-color:[bg];[trans1]  [shd]  border:solid [brd] [brw];cursor:pointer !important;`,
      '%label': '[fnt]  [trans2]  color:[txt];white-space:nowrap;margin:1px [brw] 0 [brw];display:inline-block;position:relative;',
      '%[data-disabled~="disabled"] %link': 'opacity:0.5;cursor:not-allowed !important;',
    },
  }),
  EcomFeedbackCheckoutButton: shop('color_15', 'color_15', 'font_8', 'color_11', 'color_14', 'color_14', 'color_11'),
  EcomFeedbackContinueShopping: shop('color_14', 'color_14', 'font_8', 'color_11', 'color_13', 'color_13', 'color_11'),
  EcomFeedbackContinueShopping2: shop('color_11', 'color_11', 'font_8', 'color_15', 'color_11', 'color_11', 'color_14'),
  FixedFontButton: skin({
    parts: [link],
    params: {
      bg: color('#ffffff'), rd: radius('0'), txt: solidColor('#000000'), brd: solidColor('#000000'), brw: size('0'), txth: solidColor('#000000'),
      brdh: solidColor('#000000'), bgh: color('#ffffff'), trans: transition('color 0.4s ease 0s, border-color 0.4s ease 0s, background-color 0.4s ease 0s'),
    },
    css: {
      ...flexible(),
      '%link': `${fill}background-color:[bg];[rd]  color:[txt];border:solid [brd] [brw];cursor:pointer !important;`,
      '%label':
        'display:block;margin:-10px 0 0 -10px;text-align:center;width:20px;height:20px;line-height:20px;position:absolute;top:50%;left:50%;white-space:nowrap;font-size:12px !important;font-family:Arial;',
      [anyHover('%link')]: 'color:[txth];border-color:[brdh];background-color:[bgh];[trans]',
      [anyHover('%label')]: 'color:[txth];[trans]',
      '%_justx,%_circle': 'width:20px;height:20px;',
      '%_justx %link': 'font-size:16px !important;',
      '%_circle %link': 'border-radius:50% !important;',
    },
  }),
  ShinyButtonIISkin: shiny('shiny2button_bg', 'center top'),
  ShinyButtonISkin: shiny('shiny1button_bg', '50% 50%'),
  ShinyButtonInverted: extend(shiny('indented_bg', '0 0'), {
    parts: [el('a#link', {}, el('div#labelwrapper', {}, el('span#label')))],
    css: { '%labelwrapper': `${fill}[rd]  background:url([tdr]indented_bg.png) 0 100% repeat-x;` },
  }),
  TextOnlyButtonSkin: skin({
    parts: [link],
    params: { ...only('txth', 'fnt', 'txt', 'txtd'), trans: standard.trans2 },
    css: {
      ...flexible(),
      [enabled]: 'cursor:pointer;',
      [hover('%label')]: 'color:[txth];[trans]',
      '%link': fill,
      '%label': '[fnt]  [trans]  color:[txt];white-space:nowrap;display:inline-block;',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  // The only one whose label may take several lines
  WrappingButton: skin({
    parts: [link],
    params: { ...without('brdd'), horizontalPadding: size('0'), verticalPadding: size('0') },
    css: {
      ...flexible(),
      '%': 'display:grid;grid-template-columns:minmax(0, 1fr);',
      '%link':
        '[rd]  [trans1]  [shd]  position:relative;padding-left:[horizontalPadding];padding-right:[horizontalPadding];padding-top:[verticalPadding];padding-bottom:[verticalPadding];',
      '%label': '[fnt]  [trans2]  position:relative;color:[txt];',
      '%[data-disabled="false"] %link': 'background-color:[bg];border:solid [brd] [brw];cursor:pointer !important;',
      [hover('%link')]: 'background-color:[bgh];border-color:[brdh];',
      [hover('%label')]: 'color:[txth];',
      [disabled('%link')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
      ...Object.fromEntries(['center', 'left', 'right'].map(side => [`%[data-state~="${side}"] %label`, `text-align:${side};`])),
    },
  }),
}

/**
 * The keys in looks are short and get their common prefix here, so BasicButton is looked up as
 * wysiwyg.viewer.skins.button.BasicButton. drawnButtonSkins writes the same prefix out in each
 * key; a short name used there should not be used again in looks, or the two skins would claim one
 * full name.
 */
export const buttonSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.button.', looks),
}
