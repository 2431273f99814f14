// Buttons drawn with pictures of the theme: patterns, plastic, iron, tape. And the two blue buttons of messages, in
// fixed colours.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinDefinition,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { screws } from '../shared/frames'
import { fill, pattern, tdr } from '../shared/rules'
import { anyHover, disabled, enabled, flexible, hover } from '../shared/states'

/**
 * Where this stands in a skin's parts decides what covers it. SloopyButton lists it after both
 * frame layers, so the face lies on top of them, while plastic puts it before the _bord layer,
 * which therefore needs pointer-events:none to let clicks through. Skins with more elements inside
 * the anchor, such as GamingButton and IronButton, build their own tree but keep the ids link and
 * label. ViewerButtonBlueSkin has no anchor at all, only a caption, so rules written for %link
 * have no effect there.
 */
const link = el('a#link', {}, el('span#label'))

/**
 * Only the corner radius differs between the callers. With '80px' the ends become half circles on
 * any button up to 160px high, because browsers scale radii down when they do not fit: on a button
 * 40px high and 200px wide, two corners want 160px of the 40px height, so each shrinks to a
 * quarter, 20px. With '5px' the corners stay slightly rounded. The skins here that use the shared
 * pattern declare both xxx and tdr, even where no rule beside it names them, so keep the three
 * together.
 */
const pill = (corners: string): SkinDefinition =>
  skin({
    parts: [el('a#link._lnk', {}, el('span#label'))],
    params: {
      bg: color('color_1'),
      rd: radius(corners),
      xxx: color('color_1'),
      tdr,
      fnt: font('font_5'),
      txt: solidColor('color_5'),
      bgh: color('color_2'),
      txth: solidColor('color_6'),
    },
    css: {
      ...flexible(),
      '%link': `${fill}[rd]  ${pattern}`,
      '%label': '[fnt]  color:[txt];white-space:nowrap;padding:0 10px;',
      [anyHover('%link')]: 'background-color:[bgh];',
      [anyHover('%label')]: 'color:[txth];',
    },
  })

/** A click on the button beside its label counts, too. */
const wholeFace = { '%link::after': `content:"";${fill}` }

/** Layers from back to front: the face, the arc of light, the label, and a frame of highlights. */
const plastic = skin({
  parts: [el('div._pose._mainColor'), el('div._pose._grd1'), el('div._pose._topper'), link, el('div._pose._bord')],
  params: {
    txt: solidColor('color_5'),
    fnt: font('font_5'),
    txth: solidColor('color_6'),
    bgh: color('color_2'),
    rd: radius('15px'),
    bg: color('color_1'),
    xxx: color('color_1'),
    tdr,
  },
  css: {
    ...flexible(),
    '%': 'text-align:center;',
    '%label': 'position:relative;color:[txt];[fnt]  white-space:nowrap;padding:15px 10px;',
    [anyHover('%label')]: 'color:[txth];',
    [anyHover('%_mainColor')]: 'background-color:[bgh];',
    '%_pose': `${fill}[rd]`,
    ...wholeFace,
    '%_mainColor': pattern,
    '%_topper': 'background:url([tdr]transparent_arc.png) center center;',
    '%_bord':
      'border:11px solid transparent;border-image:url([tdr]plastic_highlight_border.png) 11 stretch stretch;pointer-events:none;',
  },
  exports: { _maxWidth: 400, _maxHeight: 400 },
})

/**
 * Both blue buttons spread these and then add their own entries. The names are tied to the
 * placeholders in blueFace, blueOver and the label rules, so rename a key in all of those places
 * at once. The two shadow colours are written as red, green, blue and alpha: '0, 0, 0, 0.2' is
 * black at 20%. The radius is missing on purpose of structure: one skin calls it rd and the other
 * $borderRadius, and blueFace is told which name to use.
 */
const blueParams = {
  borderColor: color('#5b8fa7'),
  bgColor: color('#2aa7ea'),
  borderColorOver: color('#237aa7'),
  bgColorOver: color('#179ce1'),
  shadowColor: color('0, 0, 0, 0.2'),
  shadowInsetColorOver: color('68, 175, 233, 0.7'),
  labelColor: solidColor('#ffffff'),
}
/**
 * The argument is the name of a parameter, not a size: 'rd' becomes [rd] and '$borderRadius'
 * becomes [$borderRadius], whereas '4px' would give a placeholder that no parameter fills. That
 * parameter has to be made with radius, because the placeholder stands where a whole declaration
 * belongs. The text is applied to the root element, not to the link, so it also suits the skin
 * that has only a caption. With position:relative the root becomes the box against which
 * absolutely placed children are measured.
 */
const blueFace = (corners: string): string =>
  `padding:0 8px;border:1px solid [borderColor];[${corners}] background-color:[bgColor];position:relative;text-align:center;cursor:pointer;`
/**
 * The border keeps the 1px width from blueFace, so the button does not change size when the
 * pointer arrives. Of the two shadows, the first falls 2px below the button and the second, marked
 * inset, draws a light line along the inside of the top edge. SiteButtonBlueSkin applies this
 * through anyHover, but ViewerButtonBlueSkin applies it when data-state holds the word "over".
 * There the "pressed" rule is equally strong and comes later, so with both words present the
 * pressed look wins.
 */
const blueOver =
  'border:1px solid [borderColorOver];background:[bgColorOver] none;' +
  'box-shadow:0 2px 3px 0 [shadowColor], 0 1px 2px 0 [shadowInsetColorOver] inset;'
/**
 * Further conditions are joined on without a space, so they test the same element: with
 * "[data-state~="over"]" added, it matches data-state="grayed over" but not "grayed" alone. Two
 * attribute tests outrank one, so the combined rules beat both the plain grayed rule and the blue
 * over and pressed rules. What they leave unset still comes from those: a grayed, pressed button
 * gets its gray face here but keeps the inset shadow of the plain pressed rule. A space, as before
 * %caption, reaches for a child instead.
 */
const grayed = '%[data-state~="grayed"]'

/**
 * Several looks depend on numbers that belong together. BorderButton insets its face by 5px and
 * rounds it by 5px inside a 10px corner, so both curves share a centre. SloopyButton shifts its
 * two frame layers 4px outwards in opposite directions and insets the face by 4px.
 * ScotchTapeButton sets its 10px edges 7px outside, which leaves 3px of overlap with the tape. In
 * GamingButton the background-color must follow the background shorthand, which would otherwise
 * reset it, and hover changes only that colour so the pattern stays.
 */
export const drawnButtonSkins: SkinTable = {
  'wysiwyg.viewer.skins.button.BorderButton': skin({
    parts: [el('div._bg'), link],
    params: {
      rd: radius('10px'),
      rd2: radius('5px'),
      bg: color('color_1'),
      xxx: color('color_1'),
      tdr,
      fnt: font('font_5'),
      txt: solidColor('color_5'),
      brdh: color('color_6'),
      bgh: color('color_2'),
      txth: solidColor('color_6'),
      brdd: color('color_6'),
      brw: size('0'),
      bgd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
      brd: color('color_5', { mutate: { alpha: 0.6 } }),
    },
    css: {
      ...flexible(),
      '%': '[rd]  background-color:[brd];',
      '%_bg': `[rd2]  position:absolute;top:5px;bottom:5px;left:5px;right:5px;${pattern}`,
      '%link': fill,
      '%label': 'position:relative;[fnt]  color:[txt];white-space:nowrap;padding:15px;',
      [enabled]: 'cursor:pointer;',
      [hover()]: 'background-color:[brdh];',
      [hover('%_bg')]: 'background-color:[bgh];',
      [hover('%label')]: 'color:[txth];',
      [disabled()]: 'border:solid [brdd] [brw];',
      [disabled('%_bg')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  'wysiwyg.viewer.skins.button.PillButton': pill('80px'),
  'wysiwyg.viewer.skins.button.ShineButton': pill('5px'),
  'wysiwyg.viewer.skins.button.ShinyPillButton': extend(pill('80px'), {
    css: { '%label': '[fnt]  color:[txt];white-space:nowrap;padding:0 10px;display:inline-block;' },
  }),
  'wysiwyg.viewer.skins.button.PlasticButton': plastic,
  'wysiwyg.viewer.skins.button.ShinyGradientButton': extend(plastic, {
    css: {
      '%label': 'position:relative;color:[txt];[fnt]  white-space:nowrap;padding:15px 10px;display:inline-block;',
    },
  }),
  'wysiwyg.viewer.skins.button.SiteButtonSkin': skin({
    parts: [link],
    params: { xxx: color('color_1'), tdr, fnt: font('font_5'), clr: solidColor('color_1') },
    css: {
      ...flexible(),
      '%link': `${fill}${pattern}`,
      '%label': '[fnt]  color:[clr];white-space:nowrap;display:inline-block;',
    },
  }),
  'wysiwyg.viewer.skins.button.GamingButton': skin({
    parts: [el('a#link', {}, el('span._left'), el('span._right'), el('span#label'), el('div._shineOnYouCrazyDiamond'))],
    params: {
      bgh: color('color_18'),
      trans1: transition('background-color 0.4s ease 0s'),
      txth: solidColor('color_15'),
      rd: radius('12px'),
      tdr,
      bg: color('color_17'),
      fnt: font('font_6'),
      txt: solidColor('color_15'),
      bgd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
    },
    css: {
      ...flexible(),
      [enabled]: 'overflow:visible !important;cursor:pointer;',
      [hover('%link')]: 'background-color:[bgh];[trans1]',
      [hover('%label')]: 'color:[txth];',
      '%link':
        `${fill}[rd]  [trans1]  background:url([tdr]gaming_pattern.png) repeat 0 0;background-color:[bg];` +
        `border:solid #000 2px;` +
        'box-shadow:rgba(255, 255, 255, 0.3) 0 3px 6px 0 inset, rgba(0, 0, 0, 0.6) -2px -3px 6px 0 inset, ' +
        'rgba(0, 0, 0, 0.6) 1px 1px 6px 1px, rgba(255, 255, 255, 0.3) 1px 1px 3px 0;' +
        `width:100%;`,
      '%_left,%_right':
        'background-position:0 center;background-repeat:no-repeat;height:100%;position:absolute;width:66px;',
      '%_left': 'background-image:url([tdr]darknessleft.png);border-radius:10px 0 0 10px;left:0;',
      '%_right': 'background-image:url([tdr]darknessright.png);border-radius:0 10px 10px 0;right:0;',
      '%label': '[fnt]  color:[txt];display:inline-block;margin-top:-1px;position:relative;white-space:nowrap;',
      '%_shineOnYouCrazyDiamond':
        'bottom:50%;top:0;left:0;background:url([tdr]whitegradient.png) repeat-x 0 100%;overflow:hidden;' +
        'border-radius:12px 12px 0 0;width:100%;position:absolute;',
      [disabled('%link')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  'wysiwyg.viewer.skins.button.IronButton': skin({
    parts: [
      el(
        'a#link',
        {},
        el('div._glow'),
        ...['tl', 'tr', 'bl', 'br'].map(corner => el(`div._screw-${corner}._screw`)),
        el('span#label'),
      ),
    ],
    params: {
      rd: radius('2'),
      bg: color('color_17'),
      trans1: transition('border-color 0.4s ease 0s, background-color 0.4s ease 0s, color 0.4s ease 0s'),
      shd: shadow('0 2px 5px rgba(0, 0, 0, 0.53)'),
      tdr,
      txt: solidColor('color_15'),
      ishd: shadow(
        'rgba(255, 255, 255, 0.59) 0 0 6px 0 inset, rgba(255, 255, 255, 0.92) 0 1px 0 0 inset, rgba(255, 255, 255, 0.2) 0 0 5px 0 inset',
      ),
      fnt: font('font_5'),
      bgh: color('color_17'),
      txth: solidColor('color_15'),
      bgd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
    },
    css: {
      ...flexible(),
      '%link': `[rd]  ${fill}background-color:[bg];[trans1]  [shd]  background-image:url([tdr]ironpatern.png);color:[txt];`,
      '%_glow': `${fill}[ishd]  [rd]`,
      '%label': '[fnt]  [trans1]  color:[txt];display:inline-block;position:relative;white-space:nowrap;',
      ...screws('2px'),
      [enabled]: 'cursor:pointer;',
      [hover('%link')]: 'background-color:[bgh];',
      [hover('%label')]: 'color:[txth];',
      [disabled('%link')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  // Two layers show opposite corners of one hand-drawn frame.
  'wysiwyg.viewer.skins.button.SloopyButton': skin({
    parts: [el('div._brd._top'), el('div._brd._bot'), link],
    params: {
      bgh: color('color_18'),
      trans1: transition('border-color 0.4s ease 0s, background-color 0.4s ease 0s'),
      txth: solidColor('color_15'),
      trans2: transition('color 0.4s ease 0s'),
      tdr,
      bg: color('color_17'),
      fnt: font('font_5'),
      txt: solidColor('color_15'),
      bgd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
    },
    css: {
      ...flexible(),
      [enabled]: 'overflow:visible !important;cursor:pointer;',
      [hover('%link')]: 'background-color:[bgh];[trans1]',
      [hover('%label')]: 'color:[txth];[trans2]',
      '%_brd': 'background:url([tdr]sloppyframe.png) no-repeat;position:absolute;',
      '%_top': 'top:-4px;right:0;bottom:0;left:-4px;background-position:0 0;',
      '%_bot': 'top:0;right:-4px;bottom:-4px;left:0;background-position:100% 100%;',
      '%link': 'position:absolute;top:4px;right:4px;bottom:4px;left:4px;[trans1]  background-color:[bg];',
      '%label':
        '[fnt]  [trans2]  color:[txt];display:inline-block;margin:-4px 0 0 -4px;position:relative;white-space:nowrap;',
      [disabled('%link')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  'wysiwyg.viewer.skins.button.ScotchTapeButton': skin({
    parts: [el('div._left'), link, el('div._right')],
    params: {
      txth: solidColor('color_15'),
      trans2: transition('color 0.4s ease 0s'),
      tdr,
      fnt: font('font_5'),
      txt: solidColor('color_15'),
      txtd: solidColor('#FFFFFF'),
      brd2: color('#fff', { mutate: { alpha: 0.12 } }),
      bg: color('#000', { mutate: { alpha: 0.01 } }),
      brd: color('#000', { mutate: { alpha: 0.13 } }),
    },
    css: {
      ...flexible(),
      '%:before,%:after':
        "border-bottom:solid 1px [brd2];content:'';display:block;height:7px;left:1px;position:absolute;right:1px;",
      '%:before': 'top:-7px;',
      '%:after': 'bottom:-7px;',
      [enabled]: 'cursor:pointer;',
      [hover('%label')]: 'color:[txth];[trans2]',
      '%link': `${fill}background:[bg];border-bottom:solid 1px [brd];border-top:solid 1px [brd];display:block;`,
      '%_left,%_right':
        'background:transparent url([tdr]scotchtape_edges.png) repeat-y;bottom:0;display:block;position:absolute;' +
        'top:0;width:10px;',
      '%_left': 'background-position:right -2px;left:-7px;',
      '%_right': 'background-position:left -2px;right:-7px;',
      '%label': '[fnt]  [trans2]  color:[txt];display:inline-block;position:relative;white-space:nowrap;',
      [disabled('%label')]: 'color:[txtd];',
    },
  }),
  'wysiwyg.viewer.skins.button.SiteButtonBlueSkin': skin({
    parts: [link],
    params: { ...blueParams, rd: radius('4px') },
    css: {
      ...flexible(),
      '%': blueFace('rd'),
      [anyHover()]: blueOver,
      '%label': 'color:[labelColor];height:1.8em;line-height:1.8em;display:inline-block;',
      ...wholeFace,
    },
  }),
  'wysiwyg.viewer.skins.button.ViewerButtonBlueSkin': skin({
    parts: [el('div#caption')],
    params: {
      ...blueParams,
      $borderRadius: radius('4px'),
      shadowInsetColor: color('0, 0, 0, 0.7'),
      borderGrayColor: color('#c4c4c4'),
      brw: size('0'),
      bgGrayColor: color('#f9fafc'),
      borderGrayColorOver: color('#89a4af'),
      bgGrayColorOver: color('#f2f3f5'),
      labelGrayColor: solidColor('#24a0c4'),
      bgDisabledColor: color('#f9fafc'),
      brdd: color('#d5d5d5'),
      labelDisabledColor: solidColor('#c4c4c4'),
    },
    css: {
      ...flexible(),
      '%': blueFace('$borderRadius'),
      '%[data-state~="over"]': blueOver,
      '%[data-state~="pressed"]':
        'background:[bgColor] none;border-color:transparent;box-shadow:0 1px 3px 0 [shadowInsetColor] inset;',
      '%caption': 'color:[labelColor];height:1.8em;line-height:1.8em;',
      [grayed]: 'border:solid [borderGrayColor] [brw];background-color:[bgGrayColor];',
      [`${grayed}[data-state~="over"]`]:
        'border:solid [borderGrayColorOver] [brw];background-color:[bgGrayColorOver];' +
        'box-shadow:0 2px 3px 0 [shadowColor], 0 1px 2px 0 #ffffff inset;',
      [`${grayed}[data-state~="pressed"]`]: 'border-color:transparent;background-color:[bgGrayColor];',
      [`${grayed} %caption`]: 'color:[labelGrayColor];',
      '%[disabled]': 'background-color:[bgDisabledColor];border:solid [brdd] [brw];',
      '%[disabled] %caption': 'color:[labelDisabledColor];',
    },
  }),
}
