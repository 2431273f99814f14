// Fields that offer choices: check boxes, radio buttons, dates, numbers, and several items at once.
import {
  color,
  el,
  font,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { tick } from '../shared/controls'

/** Replaces the browser's check box by a square with a picture of a tick. */
const checkBox =
  `-webkit-appearance:none !important;-moz-appearance:none !important;box-sizing:border-box;` +
  `[rd]  [shd]  width:18px;height:18px;border:[brw] solid [brd];background:[bg] ${tick} no-repeat -999px -999px;` +
  `margin:0;cursor:pointer;`
/**
 * The bubble for an error message. Being absolutely positioned it takes no room in the layout, and
 * it needs a positioned ancestor, which the `position:relative` of the `%` rule provides: the
 * bubble's lower edge lies 18px above the bottom of that box. It is hidden by `opacity:0` because
 * opacity can fade, and `[trns]` gives it half a second by default. An element with opacity 0
 * still catches the mouse, so `pointer-events:none` lets clicks through to what lies beneath. A
 * skin that uses this text must declare `trns` and `rd`. The latter also rounds the control
 * itself, so changing it affects both.
 */
const message =
  '[trns]  [rd]  opacity:0;pointer-events:none;position:absolute;right:0;bottom:18px;width:140px;padding:10px;' +
  'background:#fff;box-shadow:0 1px 3px rgba(0, 0, 0, 0.6);'
/**
 * The tip of the bubble, a character instead of a drawn triangle. It belongs in an `:after` of the
 * message, which is its positioned ancestor, so it fades and moves along with it. `bottom:-12px`
 * lets it hang below the bubble: as the bubble ends 18px above the bottom of its box, 18 - 12
 * leaves 6px under the tip. The white and the shadow repeat those of `message`, so change them in
 * both places or the tip will look detached. The colour must be set here, since otherwise the tip
 * would inherit the colour of the message's text.
 */
const messagePointer =
  'content:"▼";position:absolute;bottom:-12px;right:10px;color:#fff;text-shadow:0 1px 3px rgba(0, 0, 0, 0.6);'

/**
 * Defaults for the names in square brackets in `checkBox` and `message`. `trns` serves the
 * message, `rd` serves both, and the others serve the box. The group skin spreads this object and
 * adds its own font and text colour, so a new placeholder in either text needs its parameter here,
 * and in the radio skin too if it is in `message`. The default shadow has no size and no opacity,
 * so nothing shows until a value is set. `brw` doesn't enlarge the box, because `checkBox` uses
 * `border-box`: of its 18px, a border of 1px leaves 16px inside, and one of 3px leaves 12px.
 */
const checkBoxParams = {
  rd: radius('3px'),
  shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
  brw: size('1px'),
  brd: color('#999999'),
  bg: color('#ffffff'),
  trns: transition('opacity 0.5s ease 0s, border 0.5s ease 0s, color 0.5s ease 0s'),
}

/**
 * Some rules here depend on the order of `parts`. In `CheckBoxInputSkinNoValidation` the browser's
 * box is moved far off the screen and the `div` draws the square, so `:checked ~ div` works only
 * while the input stands before the `div` under the same parent. Moving the input keeps it
 * reachable by keyboard, which `display:none` would not. The label, absolutely positioned, covers
 * the same 16px as the square. `DateInputSkin` hides its message by `visibility`, so its line of
 * 20px stays reserved and nothing jumps when the text appears. In `MultiSelectionSkin` the list
 * scrolls once it is higher than 225px.
 */
export const choiceSkins: SkinTable = {
  'wysiwyg.viewer.skins.input.CheckBoxInputSkin': skin({
    parts: [el('fieldset', {}, el('input#checkBox', { type: 'checkbox' })), el('label#label'), el('p#errorMessage')],
    params: checkBoxParams,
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
    params: { ...checkBoxParams, fnt: font('font_7'), txt: solidColor('color_15') },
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
      rd: radius('50%'),
      shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
      brw: size('2px'),
      brd: color('#999999'),
      bg: color('#ffffff'),
      txt: solidColor('color_15'),
      fnt: font('font_7'),
      trns: transition('opacity 0.5s ease 0s, border 0.5s ease 0s, color 0.5s ease 0s'),
    },
    css: {
      '%': 'position:relative;',
      '% fieldset input[data-type="radio"]':
        'width:16px;height:16px;-webkit-appearance:none !important;-moz-appearance:none !important;' +
        'box-sizing:border-box;[rd]  [shd]  border:[brw] solid [brd];background-color:[bg];margin:0;cursor:pointer;' +
        'position:relative;',
      '% fieldset input[data-type="radio"]:checked:after':
        'position:absolute;top:-7px;color:[txt];content:"●";text-align:center;font-size:19px;',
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
      '%[data-state~="invalid"] %message': 'visibility:inherit;',
    },
  }),
  'wysiwyg.viewer.skins.input.NumberInputSkin': skin({
    parts: [el('input#input', { type: 'number', step: '1' }), el('p#errorMessage')],
    params: { brd: solidColor('#cccccc'), txt: solidColor('#000000'), bg: color('#ffffff') },
    css: {
      '% input':
        'position:relative;padding:5px;border:1px solid [brd];color:[txt];background-color:[bg];width:100%;' +
        'box-sizing:border-box;',
    },
  }),
  'wysiwyg.common.components.numericstepper.viewer.skins.NumericStepperSimpleSkin': skin({
    parts: [
      el('div#inputNumberWrapper', {}, el('input#inputNumberInput', { type: 'number', step: '1' }), el('div#controls')),
    ],
    params: { bordercolor: color('color_14'), textcolor: solidColor('color_13'), backgroundcolor: color('color_1') },
    css: {
      '%inputNumberWrapper': 'width:100%;height:38px;',
      '% input':
        'width:100%;position:relative;padding:5px;border:1px solid [bordercolor];color:[textcolor];' +
        'background:[backgroundcolor];display:inline-block;margin-top:6px;box-sizing:border-box;',
    },
  }),
  'wysiwyg.common.components.multiselection.viewer.skins.MultiSelectionSkin': skin({
    parts: [
      el(
        'div#content',
        {},
        el('div#items'),
        el('div#input', { contenteditable: true }),
        el('div#placeholder'),
        el('div#positionholder'),
      ),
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
