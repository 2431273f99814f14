// Zoomed pictures: a dark layer over the window, the picture with its texts, and buttons for the next and previous one.

import {
  color,
  el,
  extend,
  invertedZoom,
  type SkinNode,
  type SkinTable,
  skin,
  transition,
} from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'
import { arrow, arrowPair, closing, dark } from '../shared/controls'

/**
 * The root of the displayer uses this list, and the browser takes the first font it has. The panel
 * with the texts sets its own family, so a change here doesn't reach the title or the description.
 */
const helvetica =
  '"Helvetica Neue","HelveticaNeueW01-55Roma","HelveticaNeueW02-55Roma","HelveticaNeueW10-55Roma",Helvetica,Arial,' +
  'sans-serif'
/**
 * These offsets do nothing without a position, so each rule that uses them also sets fixed or
 * absolute. When the mobile application dialog is in its scrollEnabled state, the layer becomes
 * static, the offsets lose their effect, and a height of 100% takes over.
 */
const covers = 'top:0;right:0;bottom:0;left:0;'
/**
 * The standard property stands last, so that it wins where a browser knows both it and a prefixed
 * one.
 */
const noSelection = '-webkit-user-select:none;-moz-user-select:none;-ms-user-select:none;user-select:none;'
/**
 * Writes the part twice, once for each kind of device, because a comma in a selector starts anew.
 * '%panel' becomes '%[data-state~="mobile"] %panel,%[data-state~="tablet"] %panel'. Give it a
 * single selector: in a list with commas, only the first item would be bound to the state. The
 * added attribute also makes the rule stronger than the plain one for the same part.
 */
const either = (part: string) => `%[data-state~="mobile"] ${part},%[data-state~="tablet"] ${part}`
/**
 * Black as a default for bg, where 0 is clear and 1 is opaque. It mostly colours the layer over
 * the window, but in NonOptimizedMediaZoomSkin the layer is plain black and bg is the ground
 * behind the cross and the arrows.
 */
const veil = (opacity: number) => color('#000', { mutate: { alpha: opacity } })
/**
 * The rules for _btn refer to it as [trns], so a skin with such a rule must have this parameter,
 * its own or from the skin it extends.
 */
const fade = { trns: transition('opacity 0.5s ease 0s') }

/**
 * Wraps the content in the layer and returns a list, as parts expects one. The order of the
 * content matters, because later elements cover earlier ones. In the desktop skin, the button for
 * the next picture follows the cross and spans a third of the window at full height, so the cross
 * needs its z-index of 500 to stay clickable. In NonOptimizedMediaZoomSkin, all buttons have that
 * z-index, and the cross is on top because it comes last.
 */
const dialog = (...content: SkinNode[]): SkinNode[] => [el('div#blockingLayer', {}, ...content)]
/**
 * This node and the next one are shared by several skins, so a change to their ids or classes must
 * be followed in the css of each of them.
 */
const previous = el('div#buttonPrev._btn')
const next = el('div#buttonNext._btn')

/** The dialog box stays hidden until the layout has found its size. */
const desktop = skin({
  parts: dialog(el('div#dialogBox', {}, el('div#itemsContainer')), el('div#xButton'), next, previous),
  params: { ...fade, bg: veil(0.9) },
  css: {
    '%': `position:fixed !important;width:100% !important;height:100% !important;z-index:${layers.picture};`,
    '%blockingLayer': `background-color:[bg];position:fixed;${covers}visibility:visible;zoom:1;overflow:auto;${noSelection}`,
    '%dialogBox':
      `margin:auto;max-width:100%;position:relative;width:500px;padding:35px 0 50px;` +
      `${noSelection}box-sizing:border-box;visibility:hidden;`,
    '%xButton': 'display:inline-block;right:50px;top:50px;cursor:pointer;position:fixed;z-index:500;',
    // The cross is small, and beside it begins the button for the next picture.
    '%xButton:before': 'content:"";position:absolute;top:-13px;right:-13px;width:44px;height:44px;',
    '%xButton %_svgButtonClose': 'width:18px;height:18px;stroke:#fff;stroke-width:15;position:absolute;right:0;top:0;',
    '%_btn':
      'position:fixed;top:0;width:33%;height:100%;overflow:hidden;text-indent:-9999px;cursor:pointer;opacity:0.9;[trns]',
    '%_btn %_svgNavButton': 'width:18px;height:31px;stroke:#fff;stroke-width:20;position:absolute;top:50%;',
    '%buttonNext': 'right:0;',
    '%buttonNext %_svgNavButton': 'right:50px;',
    '%buttonPrev': 'left:0;',
    '%buttonPrev %_svgNavButton': 'left:50px;',
    '%_btn:hover': 'opacity:1;',
  },
  // Small windows have little room beside the picture.
  mediaQueries: [
    {
      query: '@media (max-width: 640px)',
      css: {
        '%xButton': 'right:12px;top:12px;',
        '%buttonNext %_svgNavButton': 'right:12px;',
        '%buttonPrev %_svgNavButton': 'left:12px;',
      },
    },
  ],
})

/**
 * Sizes the arrows for one state, or for all states if it is left out. Side and padding together
 * make a square as large as the cross's button: 45px with paddings of 12px and 18px gives 75px,
 * and so does 35px with 18px and 22px, while 25px with 9px and 11px gives 45px. The left and right
 * paddings differ so that the drawing sits a little off the middle, to the right for next and to
 * the left for previous. Change one number, and the others must follow.
 */
const drawing = (side: string, margin: string, nextPadding: string, previousPadding: string, state = '') => ({
  [`%${state} %_svgNavButton`]: `width:${side};height:${side};margin-top:${margin};`,
  [`%${state} %buttonNext %_svgNavButton`]: `padding:${nextPadding};`,
  [`%${state} %buttonPrev %_svgNavButton`]: `padding:${previousPadding};`,
})
/**
 * The cross is centred when its side and twice its distance add up to the button's size. In
 * portrait, 45 + 2 × 15 and 35 + 2 × 20 both give 75px; in landscape, 25 + 2 × 10 and 19 + 2 × 13
 * both give 45px.
 */
const close = (side: string, distance: string, state: string) => ({
  [`%${state} %_svgButtonClose`]: `width:${side};height:${side};right:${distance};top:${distance};`,
})
/**
 * The state is a list of words separated by spaces, and ~= matches one whole word, so hideButtons
 * or scrollEnabled can stand beside the device. As the two texts differ, the rules made from them
 * can be spread into one object without replacing each other.
 */
const [mobile, tablet] = ['[data-state~="mobile"]', '[data-state~="tablet"]'] as const

/** Applications show parts of themselves in their dialogs. */
const applicationZoom = (dialog: string) =>
  skin({ exports: { appPart: { skin: 'wysiwyg.viewer.skins.AppPartSkin' }, mediaZoom: { skin: dialog } } })

/**
 * The first entries have no look of their own: they name the skins for the inner components, and
 * those names must match keys. In the displayer, sizes in em multiply: on a phone, the root's 12px
 * becomes 24px in the panel and 38.4px in the title, and in landscape 18px and 28.8px.
 * AppPartMediaZoomSkin draws its buttons as backgrounds and so gives empty text for the desktop's
 * svg rules. Its buttons are 100px wide: previous starts the image at 70px and shows only its
 * first 30px, while next starts it at -30px and hides exactly those.
 */
export const zoomSkins: SkinTable = {
  'wysiwyg.skins.ImageZoomSkin': skin({
    exports: {
      imageItem: { skin: 'wysiwyg.skins.ImageZoomDisplayerSkin' },
      mediaZoom: { skin: 'wysiwyg.viewer.skins.MediaZoomSkin' },
    },
  }),
  'wysiwyg.skins.NonOptimizedImageZoomSkin': skin({
    exports: {
      imageItem: { skin: 'wysiwyg.skins.ImageZoomDisplayerSkin' },
      mediaZoom: { skin: 'wysiwyg.viewer.skins.NonOptimizedMediaZoomSkin' },
    },
  }),
  'wysiwyg.skins.AppPartZoomSkin': applicationZoom('wysiwyg.viewer.skins.AppPartMediaZoomSkin'),
  'wysiwyg.skins.MobileAppPartZoomSkin': applicationZoom('wysiwyg.viewer.skins.AppPartMobileMediaZoomSkin'),
  'wysiwyg.skins.ImageZoomDisplayerSkin': skin({
    parts: [
      el('div#image'),
      el('div#panel', {}, el('div._meta', {}, el('h3#title'), el('p#description'), el('a#link'))),
    ],
    css: {
      '%': `width:100%;height:100%;text-align:center;font-size:12px;font-family:${helvetica};color:#fff;overflow-wrap:anywhere;`,
      '%panel':
        'position:absolute;text-align:center;color:#fff;font-family:Helvetica;font-weight:100;letter-spacing:0.2px;',
      '%title': 'font-size:16px;margin:20px auto;max-width:100%;font-weight:100;',
      '%description':
        'width:465px;margin:20px auto;white-space:pre-line;font-size:12px;line-height:17px;letter-spacing:0.3px;' +
        'max-width:100%;',
      '%link':
        "font-family:'Times New Roman';color:#ffffff;font-size:13px;font-style:italic;text-decoration:underline;",
      [`%${mobile} %panel`]: 'font-size:2em;',
      [`%${tablet} %panel`]: 'font-size:1.1em;',
      [either('%panel')]: 'padding:30px 85px;box-sizing:border-box;',
      [either('%image')]: 'margin:0 auto;box-sizing:border-box;',
      [either('%title')]: 'font-size:1.6em;margin-top:0;',
      [either('%description')]: 'font-size:1.2em;line-height:1.7em;width:100%;',
      [either('%link')]: 'font-size:1.3em;',
    },
    mediaQueries: [
      { query: '@media (orientation: landscape)', css: { [`%${mobile} %panel`]: 'font-size:1.5em;' } },
      { query: '@media (orientation: landscape)', css: { [`%${tablet} %panel`]: 'font-size:1em;' } },
    ],
    exports: { image: { skin: 'skins.core.ImageSkin' } },
  }),
  'wysiwyg.viewer.skins.MediaZoomSkin': desktop,
  'wysiwyg.viewer.skins.NonOptimizedMediaZoomSkin': skin({
    parts: dialog(el('div#dialogBox._z-dialog', {}, el('div#itemsContainer'), previous, next, el('div#xButton._btn'))),
    params: { ...fade, bg: veil(0.5) },
    css: {
      '%':
        `position:fixed !important;width:100% !important;height:100% !important;z-index:${layers.picture};` +
        '-webkit-tap-highlight-color:rgba(0, 0, 0, 0);',
      '%blockingLayer': `background-color:#000;position:fixed;${covers}visibility:visible;zoom:1;overflow:auto;${noSelection}`,
      '%dialogBox': `position:relative;${noSelection}box-sizing:border-box;visibility:hidden;`,
      '%_btn':
        'display:inline-block;cursor:pointer;position:fixed;overflow:hidden;text-indent:-9999px;opacity:0.9;[trns]  z-index:500;',
      '%_btn:hover': 'opacity:1;',
      '%[data-state~="hideButtons"] %_btn': 'display:none;',
      '%xButton': 'background-color:[bg];right:15px;top:15px;',
      '%xButton %_svgButtonClose': 'stroke:#fff;stroke-width:15;position:absolute;',
      '%_svgNavButton': 'stroke:#fff;stroke-width:25;position:absolute;top:50%;background-color:[bg];margin:15px;',
      '%buttonNext': 'top:0;right:0;width:33%;height:100%;',
      '%buttonNext %_svgNavButton': 'right:0;',
      '%buttonPrev': 'top:0;left:0;width:33%;height:100%;',
      '%buttonPrev %_svgNavButton': 'left:0;',
    },
    mediaQueries: [
      {
        query: '@media (orientation: portrait)',
        css: {
          '%xButton': 'width:75px;height:75px;',
          ...close('45px', '15px', mobile),
          ...drawing('45px', '-22px', '15px 12px 15px 18px', '15px 18px 15px 12px', mobile),
          ...close('35px', '20px', tablet),
          ...drawing('35px', '-17px', '20px 18px 20px 22px', '20px 22px 20px 18px', tablet),
        },
      },
      {
        query: '@media (orientation: landscape)',
        css: {
          '%xButton': 'width:45px;height:45px;',
          ...drawing('25px', '-12px', '10px 9px 10px 11px', '10px 11px 10px 9px'),
          ...close('19px', '13px', tablet),
          ...close('25px', '10px', mobile),
        },
      },
    ],
  }),
  'wysiwyg.viewer.skins.AppPartMediaZoomSkin': extend(desktop, {
    parts: dialog(el('div#dialogBox', {}, el('div#xButton'), el('div#itemsContainer')), previous, next),
    params: { bg: veil(0.75) },
    css: {
      [either('%blockingLayer')]: 'background-color:#5F6360;',
      '%dialogBox':
        `margin:auto;background-color:#fff;min-width:500px;position:relative;text-align:right;width:500px;` +
        `padding:10px 10px 0;${noSelection}box-sizing:border-box;`,
      '%xButton':
        `display:inline-block;right:-25px;width:25px;height:25px;` +
        `background:white ${closing(25, { color: dark })} no-repeat 50% 50%;cursor:pointer;position:absolute;top:0;z-index:500;`,
      '%xButton %_svgButtonClose': '',
      '%_btn':
        `position:fixed;top:0;width:100px;height:100%;background:${arrowPair(30)} no-repeat;overflow:hidden;` +
        `text-indent:-9999px;cursor:pointer;opacity:0.3;[trns]`,
      '%_btn %_svgNavButton': '',
      '%buttonNext': 'right:20px;background-position:-30px 50%;',
      '%buttonNext %_svgNavButton': '',
      '%buttonPrev': 'left:20px;background-position:70px 50%;',
      '%buttonPrev %_svgNavButton': '',
    },
  }),
  'wysiwyg.viewer.skins.AppPartMobileMediaZoomSkin': skin({
    parts: dialog(el('div#dialogBox._z-dialog', {}, el('div#itemsContainer'), el('div#xButton._btn'), previous, next)),
    params: { zoom: invertedZoom('1'), bg: veil(1) },
    css: {
      '%': 'position:static;width:100%;height:100%;-webkit-tap-highlight-color:rgba(0, 0, 0, 0);',
      '%blockingLayer': `background-color:[bg];position:fixed;${covers}z-index:${layers.picture};`,
      '%dialogBox': `position:absolute;${covers}margin:auto;background-color:#000;z-index:1000;`,
      '%buttonNext,%buttonPrev':
        'top:50%;background-size:cover;background-position:center;background-repeat:no-repeat;',
      '%buttonPrev': `background-image:${arrow('left')};left:0;`,
      '%buttonNext': `background-image:${arrow('right')};right:0;`,
      '%xButton': `top:0;right:0;background:${closing(48)} no-repeat;background-size:cover;`,
      '%_btn': '[zoom] position:fixed;overflow:hidden;cursor:pointer;',
      [`%${tablet} %_btn`]: 'width:80px;height:80px;',
      [`%${mobile} %_btn`]: 'width:43px;height:43px;',
      '%[data-state~="hideButtons"] %_btn': 'display:none;',
      '%[data-state~="scrollEnabled"] %blockingLayer': 'position:static;height:100%;',
    },
    mediaQueries: [{ query: '@media (orientation: landscape)', css: { '%buttonPrev,%buttonNext': 'top:45%;' } }],
  }),
}
