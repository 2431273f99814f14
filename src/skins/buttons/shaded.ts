// Buttons with shadows, shine or colours of their own, and those of shops.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinTable,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { type Decoration, reachingOut } from '../shared/frames'
import { fill, tdr, under } from '../shared/rules'
import { anyHover, enabled, flexible, hover } from '../shared/states'
import { boxLabel, disabledRules, flexLabel, link, only, shop, standard, without } from './everyday'

/** Fills the root, changes colours on hover, and has a look of its own while disabled. */
const box = skin({
  parts: [link],
  params: standard,
  css: {
    ...flexible(),
    '%link': `[rd]  ${fill}background-color:[bg];[trans1]  [shd]  border:solid [brd] [brw];`,
    '%label': boxLabel,
    [enabled]: 'cursor:pointer;',
    [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [brw];[trans1]',
    [hover('%label')]: 'color:[txth];[trans2]',
    ...disabledRules,
  },
})
/**
 * The strip is 26 pixels high and hangs 26 pixels below the box, so its upper edge touches the
 * button's lower one. It lets the pointer through to what lies beneath. The background shorthand
 * resets the position of the picture, so a background-position has to come after this text, in the
 * same rule or a later one. Needs tdr among the skin's values.
 */
const softShadow =
  'background:url([tdr]liftedshadow_medium.png) no-repeat;bottom:-26px;height:26px;position:absolute;width:165px;' +
  'pointer-events:none;'
/**
 * Lays shadow pieces around the box above, which keeps its values, its states and its label. The
 * value tdr is added here because the pictures of the shadows are addressed through it, and box
 * has none.
 */
const shadowed = (shadows: Decoration) => {
  // The rules used below are those that come back from reachingOut, not the ones passed in. The
  // link is appended after the pieces, so that they precede it in the document and the button is
  // painted later than its shadow.
  const { parts, css } = reachingOut(shadows)
  return extend(box, { parts: [...parts, link], params: { tdr }, css })
}
/**
 * For 'left' the picture is aligned at 0 and begins 20 pixels outside the left edge; 'right'
 * mirrors both. Of its 165 pixels, 145 then lie under the button, so on a narrower button the
 * shadow sticks out on the other side too.
 */
const shadowAt = (side: 'left' | 'right') =>
  shadowed({
    parts: [el('div._shd')],
    css: { '%_shd': `${softShadow}background-position:${side === 'left' ? '0' : '100%'} 0;${side}:-20px;` },
  })

/**
 * The picture is named without its ending, and place goes into the background as its position.
 * Colour and picture share one declaration here, while the hover rule of box sets just
 * background-color, so the shine stays when the colour changes. This label has a top margin but
 * none at the sides, which is why the flex rule resets margin-top alone.
 */
const shiny = (picture: string, place: string) =>
  extend(box, {
    params: { tdr, rd: radius('5px') },
    css: {
      '%link': `${fill}[rd]  [trans1]  [shd]  background:[bg] url([tdr]${picture}.png) ${place} repeat-x;border:solid [brd] [brw];`,
      '%label':
        '[fnt]  [trans2]  color:[txt];display:inline-block;margin-top:calc(-1 * [brw]);position:relative;white-space:nowrap;',
      [flexLabel]: 'margin-top:0;',
    },
  })

/**
 * ButtonInnerShadow replaces "%link" after spreading the rules of box; the key keeps its early
 * place, so the hover rules still follow it. ButtonThreeD stacks five hard shadows up to 9 pixels
 * away, in a colour made from bg at brightness 0.5. On hover all four edges move by 9, so the box
 * keeps its size, lands on the farthest shadow, and the shadows shrink to nothing. FixedFontButton
 * centres a label of 20 by 20 pixels: it starts at 50% and is pulled back by 10 both ways.
 */
const looks: SkinTable = {
  ApplyButtonEcom: skin({
    parts: [link],
    params: { ...only('rd', 'bg', 'brw', 'brd', 'txt', 'bgh', 'brdh', 'txth'), fnt: font('font_8') },
    css: {
      '%link': `[rd]  ${fill}background-color:[bg];border:[brw] [brd] solid;cursor:pointer;`,
      '%label':
        '[fnt]  color:[txt];white-space:nowrap;margin:1px [brw] 0 [brw];display:inline-block;position:relative;',
      '%:hover %link': 'background-color:[bgh];border-color:[brdh];',
      '%:hover %label': 'color:[txth];',
    },
  }),
  // Pressed, it shows its colours at once.
  BrandButton: skin({
    parts: [link],
    params: {
      ...without('shd'),
      trans1: transition('border-color 0.2s ease 0s, background-color 0.2s ease 0s'),
      trans2: transition('color 0.2s ease 0s'),
      shadowColor: color('#000102'),
      shadowColor2: color('#000102'),
      bga: color('color_17'),
      brda: color('color_15'),
      txta: solidColor('color_15'),
    },
    css: {
      ...flexible(),
      '%link':
        `[rd]  ${fill}background-color:[bg];` +
        `box-shadow:0px 1px 1px 0px [shadowColor], 0px 4px 6px 0px [shadowColor2];border:solid [brd] [brw];[trans1]`,
      '%label': boxLabel,
      [enabled]: 'cursor:pointer;',
      [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [brw];',
      [hover('%label')]: 'color:[txth];',
      '%[data-disabled="false"]:active[data-state~="desktop"] %link':
        'background-color:[bga];border:solid [brda] [brw];transition:none;',
      '%[data-disabled="false"]:active[data-state~="desktop"] %label': 'color:[txta];transition:none;',
      ...disabledRules,
    },
  }),
  ButtonInnerShadow: skin({
    parts: [link],
    params: { ...without('shd'), rd: radius('5px') },
    css: {
      ...box.css,
      '%link':
        `[rd]  ${fill}background-color:[bg];[trans1]  border:solid [brd] [brw];` +
        `box-shadow:inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75);`,
    },
  }),
  ButtonLiftedShadow: shadowed({
    parts: [el('div._left._shd'), el('div._right._shd')],
    css: {
      '%_shd': softShadow,
      '%_left': 'background-position:0 0;left:-20px;',
      '%_right': 'background-position:100% 0;right:-20px;',
      [hover('%link')]: 'background-color:[bgh];border-color:[brdh];[trans1]',
    },
  }),
  ButtonShadowLeft: shadowAt('left'),
  ButtonShadowRight: shadowAt('right'),
  // On hover, the box moves over its shadow.
  ButtonThreeD: skin({
    parts: [link],
    params: {
      ...without('trans1', 'shd', 'trans2'),
      rd: radius('5px'),
      trans: transition('all 0.12s ease 0s'),
      shc: solidColor(['bg'], { mutate: { brightness: 0.5 } }),
    },
    css: {
      ...flexible(),
      '%link':
        `[rd]  ${fill}background-color:[bg];border:solid [brd] [brw];` +
        `box-shadow:1px 1px [shc], 3px 3px [shc], 5px 5px [shc], 7px 7px [shc], 9px 9px [shc];[trans]`,
      '%label':
        '[fnt]  [trans]  color:[txt];display:inline-block;margin-top:calc(-1 * [brw]);position:relative;white-space:nowrap;',
      [flexLabel]: 'margin-top:0;',
      [enabled]: 'cursor:pointer;',
      [hover('%link')]:
        'background-color:[bgh];border:solid [brdh] [brw];bottom:-9px;box-shadow:0 0 [shc];left:9px;right:-9px;top:9px;',
      [hover('%label')]: 'color:[txth];',
      ...disabledRules,
    },
  }),
  CircleButton: extend(box, {
    params: {
      rd: radius('50%'),
      trans1: transition('border 0.4s ease 0s, background-color 0.4s ease 0s'),
      s: size(['brw'], { mutate: { decrease: 5 } }),
    },
    css: { [hover('%link')]: 'background-color:[bgh];border:solid [brdh] [s];[trans1]' },
  }),
  DisabledLayerButton: skin({
    parts: [link],
    params: only('rd', 'bg', 'trans1', 'shd', 'brd', 'brw', 'fnt', 'trans2', 'txt'),
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}background-color:[bg];[trans1]  [shd]  border:solid [brd] [brw];cursor:pointer;`,
      '%label':
        '[fnt]  [trans2]  color:[txt];white-space:nowrap;margin:1px [brw] 0 [brw];display:inline-block;position:relative;',
      '%[data-disabled~="disabled"] %link': 'opacity:0.5;cursor:not-allowed !important;',
    },
  }),
  EcomFeedbackCheckoutButton: shop('color_15', 'color_15', 'font_8', 'color_11', 'color_14', 'color_14', 'color_11'),
  EcomFeedbackContinueShopping: shop('color_14', 'color_14', 'font_8', 'color_11', 'color_13', 'color_13', 'color_11'),
  EcomFeedbackContinueShopping2: shop('color_11', 'color_11', 'font_8', 'color_15', 'color_11', 'color_11', 'color_14'),
  FixedFontButton: skin({
    parts: [link],
    params: {
      bg: color('#ffffff'),
      rd: radius('0'),
      txt: solidColor('#000000'),
      brd: solidColor('#000000'),
      brw: size('0'),
      txth: solidColor('#000000'),
      brdh: solidColor('#000000'),
      bgh: color('#ffffff'),
      trans: transition('color 0.4s ease 0s, border-color 0.4s ease 0s, background-color 0.4s ease 0s'),
    },
    css: {
      ...flexible(),
      '%link': `${fill}background-color:[bg];[rd]  color:[txt];border:solid [brd] [brw];cursor:pointer;`,
      '%label':
        'display:block;margin:-10px 0 0 -10px;text-align:center;width:20px;height:20px;line-height:20px;' +
        'position:absolute;top:50%;left:50%;white-space:nowrap;font-size:12px !important;font-family:Arial;',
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
}

/**
 * The prefix is the one of the everyday buttons. In others.ts this table is spread first, so a
 * name that also occurs among the pointed or drawn buttons is taken from there.
 */
export const shadedButtonSkins: SkinTable = under('wysiwyg.viewer.skins.button.', looks)
