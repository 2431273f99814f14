// Fields that offer choices: lists, check boxes, radio buttons, dates, numbers, and several items at once.
import {
  color, directory, el, font, radius, shadow, size, skin, solidColor, transition, type SkinTable,
} from '../../componentsCore/skin-utils/format'
import { badgeAt } from './marks'
import { tick } from '../shared/controls'

/** The browser's own box gives way to a square with a picture of the tick. */
const checkBox =
    `-webkit-appearance:none !important;-moz-appearance:none !important;box-sizing:border-box;` +
    `[rd]  [shd]  width:18px;height:18px;border:[brw] solid [brd];background:[bg] ${tick} no-repeat -999px -999px;` +
    `margin:0;cursor:pointer;`
const message =
    '[trns]  [rd]  opacity:0;position:absolute;right:0;bottom:18px;width:140px;padding:10px;background:#fff;' +
    'box-shadow:0 1px 3px rgba(0, 0, 0, 0.6);'
const messagePointer = 'content:"▼";position:absolute;bottom:-12px;right:10px;color:#fff;text-shadow:0 1px 3px rgba(0, 0, 0, 0.6);'

export const choiceSkins: SkinTable = {
  'wysiwyg.viewer.skins.input.ComboBoxInputSkinNoValidation': skin({
    parts: [el('select#collection'), el('div._err')],
    params: {
      rd: radius('5px'), shd: shadow('0 0 0 rgba(0, 0, 0, 0)'), fnt: font('font_7'), bg: color('color_8'), txt: solidColor('#888888'),
      brw: size('2px'), brd: color('#F9F9F9'), txt2: solidColor('color_15'), brwh: size('2px'),
      brdh: color('#F9F9F9'), bgh: color('color_8'),
      brwf: size('2px'), brdf: color('#F9F9F9'), bgf: color('color_8'), bgd: color('#CCCCCC'), brdd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
      bge: color('color_8'), brwe: size('2px'), brde: color('#F9F9F9'),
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
      '%[data-disabled="true"] select,%[data-preview~="disabled"] select': 'background-color:[bgd];border-color:[brdd];color:[txtd];',
      '%[data-error="true"] select,%[data-preview~="error"] select': 'background-color:[bge];border:solid [brwe] [brde];',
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
      '%[data-state~="invalid"]:after': 'content:"►";left:3px;margin:0 0 -7px -2px;text-shadow:1px 1px 3px rgba(0, 0, 0, 0.5);font-size:10px;',
    },
  }),
  'quvapps.integration.skins.ecommerce.inputs.ComboBoxInputSkin': skin({
    parts: [el('select#collection')],
    css: {
      '%': 'position:relative;',
      ...badgeAt.edge(''),
    },
  }),
  'quvapps.integration.skins.inputs.ComboBoxInputSkin': skin({
    parts: [el('select#collection')],
    params: {
      borderColor: solidColor('#c4c4c4'), $borderRadius: radius('4px'), bgColor: color('#f9fafc'),
      webThemeDir: directory('WEB_THEME_DIRECTORY'),
      borderColorOver: solidColor('#89a4af'), bgColorOver: color('#f2f3f5'), shadowColor: color('0, 0, 0, 0.2'),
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
  'wysiwyg.viewer.skins.input.CheckBoxInputSkin': skin({
    parts: [el('fieldset', {}, el('input#checkBox', { type: 'checkbox' })), el('label#label'), el('p#errorMessage')],
    params: {
      rd: radius('3px'), shd: shadow('0 0 0 rgba(0, 0, 0, 0)'), brw: size('1px'), brd: color('#999999'), bg: color('#ffffff'),
      trns: transition('opacity 0.5s ease 0s, border 0.5s ease 0s, color 0.5s ease 0s'),
    },
    css: {
      '%': 'position:relative;cursor:pointer;',
      '% input[data-type="checkbox"]': checkBox,
      '% input[data-type="checkbox"]:checked': 'background-position:50% 50%;',
      '% p': message,
      '% p:after': messagePointer,
      '%[data-state~="invalid"]:hover + p': 'opacity:1;color:#d00;',
    },
  }),
  'wysiwyg.viewer.skins.input.CheckBoxInputSkinNoValidation': skin({
    parts: [el('input#checkBox', { type: 'checkbox' }), el('div'), el('label#label')],
    params: { brd: color('#aaa'), bg: color('#fff'), rd: radius('3px') },
    css: {
      '%': 'position:relative;width:16px;height:16px;margin-right:16px;display:inline-block;overflow:visible;',
      '% input[data-type="checkbox"]': 'position:absolute;top:-9999px;left:-9999px;overflow:visible;',
      '% label': 'width:16px;height:16px;display:block;position:absolute;top:0;left:0;cursor:pointer;',
      '% div':
        `width:16px;height:16px;border:1px solid [brd];background:[bg] ${tick} no-repeat -999px -999px;` +
        `[rd]  box-sizing:border-box !important;`,
      '% input[data-type="checkbox"]:checked ~ div': 'background-position:50% 50%;',
      '% input%input%_isPlaceholder': 'color:#999;',
    },
  }),
  'wysiwyg.viewer.skins.input.CheckBoxGroupInputSkin': skin({
    parts: [el('fieldset#collection'), el('p#errorMessage')],
    params: {
      rd: radius('3px'), shd: shadow('0 0 0 rgba(0, 0, 0, 0)'), brw: size('1px'), brd: color('#999999'), bg: color('#ffffff'),
      trns: transition('opacity 0.5s ease 0s, border 0.5s ease 0s, color 0.5s ease 0s'), fnt: font('font_7'),
      txt: solidColor('color_15'),
    },
    css: {
      '%': 'position:relative;',
      '% fieldset input[data-type="checkbox"]': checkBox,
      '% fieldset input[data-type="checkbox"]:checked': 'background-position:50% 50%;',
      '%collection': '[fnt]  color:[txt];',
      '% p': message,
      '% p:after': messagePointer,
      '%[data-state~="invalid"]:hover + p': 'opacity:1;color:#d00;',
    },
  }),
  'wysiwyg.viewer.skins.input.RadioGroupInputSkin': skin({
    parts: [el('div', {}, el('fieldset#collection'), el('p#errorMessage'))],
    params: {
      rd: radius('50%'), shd: shadow('0 0 0 rgba(0, 0, 0, 0)'), brw: size('2px'), brd: color('#999999'), bg: color('#ffffff'),
      txt: solidColor('color_15'), fnt: font('font_7'), trns: transition('opacity 0.5s ease 0s, border 0.5s ease 0s, color 0.5s ease 0s'),
    },
    css: {
      '%': 'position:relative;',
      '% fieldset input[data-type="radio"]':
        'width:16px;height:16px;-webkit-appearance:none !important;-moz-appearance:none !important;' +
        'box-sizing:border-box;[rd]  [shd]  border:[brw] solid [brd];background-color:[bg];margin:0;cursor:pointer;' +
        'position:relative;',
      '% fieldset input[data-type="radio"]:checked:after': 'position:absolute;top:-7px;color:[txt];content:"●";text-align:center;font-size:19px;',
      '%collection': '[fnt]  color:[txt];',
      '% p': message,
      '% p:after': messagePointer,
      '%[data-state~="invalid"]:hover + p': 'opacity:1;color:#d00;',
    },
  }),
  'wysiwyg.viewer.skins.appinputs.DateInputSkin': skin({
    parts: [el('div._clearfix', {}, el('select#month'), el('select#day'), el('select#year'), el('p#message'))],
    css: {
      '%': 'position:relative;',
      '%[data-state~="allowEmpty"] option%_empty': 'display:inline;',
      '%[data-state~="hideEmpty"] option%_empty': 'display:none;',
      '%message': 'visibility:hidden;height:20px;line-height:20px;color:#d00;font-size:12px;',
      '%[data-state~="invalid"] %message': 'visibility:visible;',
    },
  }),
  'wysiwyg.viewer.skins.input.NumberInputSkin': skin({
    parts: [el('input#input', { type: 'number', step: '1' }), el('p#errorMessage')],
    params: { brd: solidColor('#cccccc'), txt: solidColor('#000000'), bg: color('#ffffff') },
    css: {
      '% input': 'position:relative;padding:5px;border:1px solid [brd];color:[txt];background-color:[bg];width:100%;',
    },
  }),
  'wysiwyg.common.components.numericstepper.viewer.skins.NumericStepperSimpleSkin': skin({
    parts: [el('div#inputNumberWrapper', {}, el('input#inputNumberInput', { type: 'number', step: '1' }), el('div#controls'))],
    params: { bordercolor: color('color_14'), textcolor: solidColor('color_13'), backgroundcolor: color('color_1') },
    css: {
      '%inputNumberWrapper': 'width:100%;height:38px;',
      '% input':
        'width:100%;position:relative;padding:5px;border:1px solid [bordercolor];color:[textcolor];' +
        'background:[backgroundcolor];display:inline-block;margin-top:6px;',
    },
  }),
  'wysiwyg.common.components.multiselection.viewer.skins.MultiSelectionSkin': skin({
    parts: [
      el('div#content', {}, el('div#items'), el('div#input', { contenteditable: true }), el('div#placeholder'), el('div#positionholder')),
      el('div#dropdown'),
    ],
    css: {
      '%content':
        'position:relative;border:1px solid #b4b4b4;border-radius:4px;background-color:#fff;min-height:30px;' +
        'padding-bottom:5.5px;',
      '%content:hover': 'border-color:#a3d9f6;cursor:text;',
      '%content:focus,%content%_focused': 'border-color:#19a0e9;cursor:text;',
      '%items': 'display:inline;white-space:normal;',
      '%items > *': 'display:inline-block;padding-left:5px;padding-top:5.5px;',
      '%input': 'display:inline-block;vertical-align:text-top;padding-left:5px;min-width:1px;max-width:100%;',
      '%placeholder': 'display:inline-block;padding-top:5.5px;opacity:0.5;',
      '%positionholder': 'display:inline-block;padding-top:5.5px;width:1px;height:18px;',
      '%dropdown':
        'position:fixed;z-index:1;max-height:225px;overflow-y:auto;padding-top:2.5px;border-radius:0 0 3px 3px;' +
        'border:solid 1px #c4c4c4;border-top:0;box-shadow:0 0 3px rgba(0, 0, 0, 0.2);',
      '%dropdown *%_selected': 'background:#24a1e2;color:#ffffff;',
      '%dropdown *%_theNewOption': 'font-weight:bold;',
      '%dropdown > *': 'list-style-type:none;padding-left:12px;padding-top:6.5px;height:25px;background-color:#fff;',
    },
  }),
  'wysiwyg.common.components.multiselectionitem.viewer.skins.MultiSelectionItemSkin': skin({
    parts: [el('div#content', {}, el('div#text'), el('div#button', {}, el('span')))],
    css: {
      '%': 'position:relative;',
      '%content': 'border-radius:2px;border:solid 1px #d4d4d4;',
      '%content > *': 'height:15px;background-color:#ffffff;display:inline-block;',
      '%text': 'padding-left:5px;padding-right:5px;',
      '%button': 'cursor:pointer;',
      '%button span': 'display:block;padding-left:4px;padding-right:4px;color:#737373;border-left:solid 1px #d4d4d4;',
      '%button span:hover': 'color:#0099ff;',
      '%button:hover': 'background:#ddd;',
    },
  }),
}
