// Drop-down lists of responsive sites and of older forms.
import { color, el, extend, radius, size, skin, solidColor, type SkinTable } from '../../componentsCore/skin-utils/format'
import { field, fieldParams, oneLine, selector } from './everyday'

/** The arrow box of the older lists is drawn over the list's end, not inside it. */
const arrowBox = (distance: string, text = '#fff') =>
    `content:"▼";position:absolute;top:${distance};bottom:${distance};right:0;width:35px;pointer-events:none;` +
    `[rd]  border-top-left-radius:0;border-bottom-left-radius:0;` +
    `box-sizing:border-box !important;background-color:[bg2];border:[brw] solid [brd];color:${text};` +
    `text-align:center;font-size:10px;line-height:30px;` +
  'text-shadow:0 1px 2px rgba(0, 0, 0, 0.6);cursor:pointer !important;'

const withoutErrors = skin({
  parts: [el('select#collection')],
  params: {
    txt: solidColor('#333'), brw: size('2px'), brd: solidColor('#1ab1ab'), rd: radius('5px'), bg: color('#fff'),
    bg2: color('#aaa'),
  },
  css: {
    '%': 'position:relative;display:inline-block;padding:0;margin:0;',
    '%collection':
        'color:[txt];border:solid [brw] [brd];padding:5px 40px 5px 5px;[rd]  box-sizing:border-box !important;' +
        '-webkit-appearance:none !important;-moz-appearance:none !important;appearance:none !important;' +
        'background-color:[bg];position:relative;cursor:pointer;min-width:100%;min-height:100%;',
    '%collection option': 'border:solid [brw] [brd];background-color:[bg];padding:5px;',
    '%::after': arrowBox('3px'),
  },
})

const withErrors = extend(withoutErrors, {
  parts: [el('select#collection'), el('p#errorMessage')],
  css: {
    '%::after': arrowBox('2px'),
    '%[data-state~="invalid"] %collection': 'border-color:#d00;color:#d00;',
    '%[data-state~="invalid"]::after': `${arrowBox('2px', '#d00')}border-color:#d00;`,
    '%errorMessage':
        '[rd]  opacity:0;display:inline-block;position:absolute;bottom:100%;left:0;width:140px;padding:10px;' +
        'font-size:13px;line-height:16px;background-color:#fff;box-shadow:0 1px 3px rgba(0, 0, 0, 0.6);',
    '%errorMessage::after': 'content:"▼";position:absolute;bottom:-12px;left:10px;color:#fff;text-shadow:0 1px 3px rgba(0, 0, 0, 0.6);[rd]',
    '%[data-state~="invalid"]:hover + p,%[data-state~="invalid"]:hover %errorMessage': 'opacity:1;color:#d00;',
  },
})

const inOneCell = 'grid-area:1/1/2/2;'

export const rareComboBoxSkins: SkinTable = {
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
}
