// Drop-down lists of responsive sites, of shops and of the first forms.
import {
  color,
  directory,
  el,
  extend,
  font,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { field, fieldParams, oneLine, selector } from './comboBoxes'
import { badgeAt } from './marks'

/** The arrow box of these lists is drawn over the list's end, not inside it. */
const arrowBox = (distance: string, text = '#fff') =>
  `content:"▼";position:absolute;top:${distance};bottom:${distance};right:0;width:35px;pointer-events:none;` +
  `[rd]  border-top-left-radius:0;border-bottom-left-radius:0;` +
  `box-sizing:border-box !important;background-color:[bg2];border:[brw] solid [brd];color:${text};` +
  `text-align:center;font-size:10px;line-height:30px;` +
  'text-shadow:0 1px 2px rgba(0, 0, 0, 0.6);cursor:pointer !important;'

/**
 * The select draws border and background itself, with the browser's own arrow switched off, and
 * the arrow box is laid over its right end by ::after. That box ignores the pointer, so a click on
 * it still opens the select below. The 40px of padding on the right keep the chosen text clear of
 * the box, which is 35px wide. Minimum and maximum width are both 100%, so long options cannot
 * stretch the field; the text is cut with an ellipsis instead. In arrowBox, the two left corners
 * are set to 0 after [rd], as the radius would round them again if it came later.
 */
const withoutErrors = skin({
  parts: [el('select#collection')],
  params: {
    txt: solidColor('#333'),
    brw: size('2px'),
    brd: solidColor('#1ab1ab'),
    rd: radius('5px'),
    bg: color('#fff'),
    bg2: color('#aaa'),
  },
  css: {
    '%': 'position:relative;display:inline-block;padding:0;margin:0;',
    '%collection':
      'color:[txt];border:solid [brw] [brd];padding:5px 40px 5px 5px;[rd]  box-sizing:border-box !important;' +
      '-webkit-appearance:none !important;-moz-appearance:none !important;appearance:none !important;' +
      'background-color:[bg];position:relative;cursor:pointer;min-width:100%;max-width:100%;min-height:100%;' +
      'text-overflow:ellipsis;',
    '%collection option': 'border:solid [brw] [brd];background-color:[bg];padding:5px;',
    '%::after': arrowBox('3px'),
  },
})

/**
 * Adds a message and the invalid look to the list above. In the invalid rule for ::after,
 * border-color has to follow arrowBox, because the border shorthand in there sets the colour to
 * [brd] again. The message sits above the field and is hidden by opacity alone; without
 * pointer-events:none, the unseen box would still catch the pointer. It appears only while the
 * pointer is over an invalid field. Its own ::after is the tip of the bubble, 12px below the lower
 * edge.
 */
const withErrors = extend(withoutErrors, {
  parts: [el('select#collection'), el('p#errorMessage')],
  css: {
    '%::after': arrowBox('2px'),
    '%[data-state~="invalid"] %collection': 'border-color:#d00;color:#d00;',
    '%[data-state~="invalid"]::after': `${arrowBox('2px', '#d00')}border-color:#d00;`,
    '%errorMessage':
      '[rd]  opacity:0;pointer-events:none;display:inline-block;position:absolute;bottom:100%;left:0;width:140px;' +
      'padding:10px;font-size:13px;line-height:16px;background-color:#fff;box-shadow:0 1px 3px rgba(0, 0, 0, 0.6);',
    '%errorMessage::after':
      'content:"▼";position:absolute;bottom:-12px;left:10px;color:#fff;text-shadow:0 1px 3px rgba(0, 0, 0, 0.6);[rd]',
    '%[data-state~="invalid"]:hover + p,%[data-state~="invalid"]:hover %errorMessage': 'opacity:1;color:#d00;',
  },
})

/**
 * Row 1 to 2 and column 1 to 2, which is the first cell. Select and arrow both take it and so lie
 * on top of each other; without it, the grid would put the arrow in a second row.
 */
const inOneCell = 'grid-area:1/1/2/2;'

/**
 * Two names share withErrors, so a change there reaches both. In the responsive list, entries
 * after the spread replace those of field.css with the same key, and an empty string leaves a rule
 * without declarations. In the list with parameters for every state, hover, focus, disabled and
 * error follow each other, and the later one wins. Its arrow is centred by half its line height:
 * in a field 40px high, the top is 20 - 15 = 5px. In the last skin, arrow and error pointer are
 * the same ::after, so an invalid field shows the pointer; top:auto and right:auto in badgeAt.edge
 * undo the arrow's place.
 */
export const listSkins: SkinTable = {
  ResponsiveComboBoxInputSkin: skin({
    parts: [selector],
    params: fieldParams,
    css: {
      ...field.css,
      '%': 'display:grid;',
      '%_selector-wrapper': 'display:grid;grid-template-columns:1fr;grid-template-rows:1fr;',
      '%collection':
        `[rd]  -webkit-appearance:none;-moz-appearance:none;appearance:none;[shd]  [fnt]  background-color:[bg];` +
        `color:[txt];[brw]  border-style:solid;border-color:[brd];margin:0;padding:0 45px;cursor:pointer;` +
        `position:relative;width:100%;${oneLine}display:block;${inOneCell}`,
      '%collection option': oneLine,
      '%arrow':
        `position:relative;justify-self:end;pointer-events:none;box-sizing:border-box;padding:0 20px;display:flex;` +
        `flex-direction:row;align-items:center;${inOneCell}`,
      '%_right-direction %collection': 'text-align-last:right;',
      '%_right-direction %arrow': 'justify-self:start;',
      '%label': '',
      '%_required %label::after': '',
    },
  }),
  'wysiwyg.viewer.skins.appinputs.AppsComboBoxInputSkin': withErrors,
  'wysiwyg.viewer.skins.input.ComboBoxInputSkin': withErrors,
  'wysiwyg.viewer.skins.appinputs.AppsComboBoxInputSkinNoValidation': withoutErrors,
  'wysiwyg.viewer.skins.input.ComboBoxInputSkinNoValidation': skin({
    parts: [el('select#collection'), el('div._err')],
    params: {
      rd: radius('5px'),
      shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
      fnt: font('font_7'),
      bg: color('color_8'),
      txt: solidColor('#888888'),
      brw: size('2px'),
      brd: color('#F9F9F9'),
      txt2: solidColor('color_15'),
      brwh: size('2px'),
      brdh: color('#F9F9F9'),
      bgh: color('color_8'),
      brwf: size('2px'),
      brdf: color('#F9F9F9'),
      bgf: color('color_8'),
      bgd: color('#CCCCCC'),
      brdd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
      bge: color('color_8'),
      brwe: size('2px'),
      brde: color('#F9F9F9'),
    },
    css: {
      '%': 'position:relative;display:inline-block !important;',
      '%:after':
        'content:"▼";position:absolute;width:25px;pointer-events:none;color:#515151;text-align:center;' +
        'line-height:30px;border-bottom-left-radius:0;border-top-left-radius:0;top:calc(50% - 15px);',
      '%_left-direction': 'text-align-last:left;',
      '%_left-direction:after': 'right:5px;',
      '%_right-direction': 'text-align-last:right;direction:rtl;',
      '%_right-direction:after': 'left:5px;',
      '%_center-direction': 'text-align-last:center;',
      '%_center-direction:after': 'right:5px;',
      '% select':
        '[rd]  -webkit-appearance:none;-moz-appearance:none;[shd]  [fnt]  background-color:[bg];color:[txt];' +
        'border:solid [brw] [brd];margin:0;padding:0 12px;cursor:pointer;position:relative;max-width:100%;' +
        'min-width:100%;min-height:100%;text-overflow:ellipsis;',
      '% select%_placeholder-style': 'color:[txt2];',
      '% select:hover,% select[data-preview~="hover"]': 'border:solid [brwh] [brdh];background-color:[bgh];',
      '% select:focus,% select[data-preview~="focus"]': 'border:solid [brwf] [brdf];background-color:[bgf];',
      ...badgeAt.anchor,
      '%[data-disabled="true"] select,%[data-preview~="disabled"] select':
        'background-color:[bgd];border-color:[brdd];color:[txtd];',
      '%[data-error="true"] select,%[data-preview~="error"] select':
        'background-color:[bge];border:solid [brwe] [brde];',
    },
  }),
  'wysiwyg.viewer.skins.input.ComboBoxInputSimpleSkin': skin({
    parts: [el('div._clearfix', {}, el('label#label'), el('select#collection'))],
    params: { $borderRadius: radius('3px'), shadowColor: color('0, 0, 0, 0.1') },
    css: {
      '%': 'padding-top:5px;',
      '%label': 'margin-bottom:5px;display:block;',
      '%[data-state~="noLabel"] %label': 'display:none;',
      '%[disabled] %label': 'opacity:0.5;',
      '% select%collection':
        'width:100%;margin:0 0 5px 0;padding:1px 3px;line-height:1.1em;height:1.8em;font-size:1em;' +
        '[$borderRadius]  border:1px solid #b4b4b4;box-shadow:0 1px 1px 0 [shadowColor] inset;',
      '%collection:hover': 'border-color:#a3d9f6;',
      '%collection:focus': 'border-color:#19a0e9;',
    },
  }),
  'wysiwyg.viewer.skins.appinputs.EcomComboBoxInputSkin': skin({
    parts: [el('select#collection')],
    css: {
      '%': 'position:relative;width:100% !important;',
      '% select': 'position:absolute;width:100%;',
      '%[data-state~="invalid"]:before,%[data-state~="invalid"]:after': 'position:absolute;bottom:50%;color:#fff;',
      '%[data-state~="invalid"]:before':
        'content:"!";text-align:center;left:-20px;width:20px;height:20px;line-height:20px !important;' +
        'margin-bottom:-11px;background:#f00;border:2px solid #fff;border-radius:50%;' +
        'box-shadow:0 1px 3px rgba(0, 0, 0, 0.5);font-size:12px;font-weight:bold;',
      '%[data-state~="invalid"]:after':
        'content:"►";left:3px;margin:0 0 -7px -2px;text-shadow:1px 1px 3px rgba(0, 0, 0, 0.5);font-size:10px;',
    },
  }),
  'quvapps.integration.skins.ecommerce.inputs.ComboBoxInputSkin': skin({
    parts: [el('select#collection')],
    css: { '%': 'position:relative;', '% select': 'max-width:100%;', ...badgeAt.edge('') },
  }),
  'quvapps.integration.skins.inputs.ComboBoxInputSkin': skin({
    parts: [el('select#collection')],
    params: {
      borderColor: solidColor('#c4c4c4'),
      $borderRadius: radius('4px'),
      bgColor: color('#f9fafc'),
      webThemeDir: directory('WEB_THEME_DIRECTORY'),
      borderColorOver: solidColor('#89a4af'),
      bgColorOver: color('#f2f3f5'),
      shadowColor: color('0, 0, 0, 0.2'),
      shadowInsetColorOver: color('255, 255, 255, 0.7'),
    },
    css: {
      '%::after': 'content:"▾";position:absolute;right:3px;top:2px;color:#3095CB;font-size:25px;',
      '%collection':
        'width:200px;border:0;-webkit-appearance:none;-moz-appearance:none;background-color:transparent;' +
        'padding:5px;cursor:pointer;',
      '%':
        'width:200px;border:1px solid [borderColor];' +
        '[$borderRadius]  background:[bgColor] url([webThemeDir]button/button-gradient.png) repeat-x 0 50%;' +
        'position:relative;text-align:center;',
      '%:hover':
        'border:1px solid [borderColorOver];background:[bgColorOver] none;' +
        'box-shadow:0 2px 3px 0 [shadowColor], 0 1px 2px 0 [shadowInsetColorOver] inset;',
      ...badgeAt.edge(''),
    },
  }),
}
