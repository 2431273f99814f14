// Text fields and text areas. The first three have parameters for every state, the others have fixed colours.
import {
  borderSizes,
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
import { tdr } from '../shared/rules'
import { badgeAt, bubble, bubblePointer } from './marks'

/**
 * Makes the three parameters of one state, named by its suffix: state('h') gives brwh, bgh and
 * brdh, and the empty suffix gives the normal state. The names must agree with the placeholders
 * that look writes.
 */
const state = (suffix: string, border = '#a3d9f6') => ({
  [`brw${suffix}`]: borderSizes('1px'),
  [`bg${suffix}`]: color('#ffffff'),
  [`brd${suffix}`]: color(border),
})
/**
 * Parameters for the normal state, hover (h), focus (f), error (e) and disabled (d). The disabled
 * state is written out, because it also has a text colour and a grey background. The rules in
 * field and states use these names, so a skin that spreads those rules must take these parameters,
 * too. The second text colour, txt2, is for the placeholder.
 */
const fieldParams = {
  shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
  rd: radius('0'),
  fnt: font('font_8'),
  ...state('', '#e3e3e3'),
  txt: solidColor('color_15'),
  txt2: solidColor('color_15'),
  ...state('h'),
  ...state('f'),
  ...state('e'),
  bgd: color('#CCCCCC'),
  txtd: solidColor('#FFFFFF'),
  brwd: borderSizes('1px'),
  brdd: color('#a3d9f6'),
}
/**
 * The star of a required field is transparent by default: it takes up its room after the label,
 * but is seen only when a site gives txtlblrq a colour.
 */
const labelParams = { fntlbl: font('font_8'), txtlbl: solidColor('color_15'), txtlblrq: color('transparent') }
/**
 * Passed to the skins as trns. One value serves two elements: the opacity part lets a message fade
 * in, the border and colour parts soften the change of a field's state.
 */
const fade = transition('opacity 0.5s ease 0s, border 0.5s ease 0s, color 0.5s ease 0s')

/**
 * For 'h' this gives [brwh], the background [bgh] and a solid border in [brdh]. The width
 * placeholder stands alone as a whole declaration, which is why these parameters are made with
 * borderSizes. The text colour is left out, so it stays as the field has it.
 */
const look = (suffix: string): string =>
  `[brw${suffix}] background-color:[bg${suffix}];border-style:solid;border-color:[brd${suffix}];`
/**
 * Label and field stand below each other. The field has flex:1 and takes the height that is left.
 */
const column = 'display:flex;flex-direction:column;'

/** If two states apply, the later rule wins. So an error is visible even on a disabled field. */
const states = (field: string) => ({
  placeholder: { [`${field}::placeholder`]: 'color:[txt2];' },
  hover: { [`${field}:hover,${field}[data-preview~="hover"]`]: look('h') },
  validity: {
    [`:not(%_with-validation-indication) ${field}:focus,:not(%_with-validation-indication) ${field}[data-preview~="focus"]`]:
      look('f'),
    [`%_with-validation-indication ${field}:invalid`]: look('e'),
    [`%_with-validation-indication ${field}:not(:invalid):focus,%_with-validation-indication ${field}[data-preview~="focus"]`]:
      look('f'),
  },
  alignment: {
    [`%_left-direction ${field}`]: 'text-align:left;',
    // What the visitor writes, or the example for it, runs in its own direction. A phone number with blanks would stand
    // there back to front.
    [`%_right-direction ${field},%_right-direction ${field}::placeholder`]:
      'text-align:right;direction:rtl;unicode-bidi:plaintext;',
    // In Firefox, the example would stand outside the field.
    [`%_right-direction ${field}:placeholder-shown`]: 'direction:ltr;',
    [`%_center-direction ${field}`]: 'text-align:center;',
  },
  disabled: {
    [`%[data-disabled="true"] ${field},%[data-preview~="disabled"] ${field}`]:
      'background-color:[bgd];color:[txtd];[brwd]  border-style:solid;border-color:[brdd];',
  },
})
/**
 * The star is drawn by ::after, so it is not part of the label's text. It needs txtlblrq, and the
 * label needs fntlbl and txtlbl, all from labelParams.
 */
const label = {
  '%label': '[fntlbl]  color:[txtlbl];word-break:break-word;display:inline-block;line-height:1;',
  '%_required %label::after': 'content:" *";color:[txtlblrq];',
}

/**
 * The normal look of an input, which the state rules then change in part, so it has to come before
 * them. With border-box, the 3px of padding and the border count towards the width, and
 * max-width:100% really holds the field inside its container. Removing the native appearance lets
 * border and background show alike in all browsers.
 */
const field =
  '[shd]  [rd]  [fnt]  -webkit-appearance:none;-moz-appearance:none;[brw]  background-color:[bg];' +
  'box-sizing:border-box !important;color:[txt];border-style:solid;border-color:[brd];padding:3px;margin:0;' +
  'max-width:100%;flex:1;text-overflow:ellipsis;'
/**
 * The groups of rules are bound to the input here, and each skin spreads them in the order it
 * needs. That order decides between states that apply together: the skins spread validity before
 * disabled, and inputError last.
 */
const input = states('%input')
/**
 * The same groups for the textarea. Its skin spreads validity after disabled, and adds its own
 * error rule after both.
 */
const area = states('%textarea')
/**
 * An error can be told by data-error, by the word "invalid" in data-state, or by a preview; all
 * three give the same look. It is spread after the disabled rules, so that a disabled field with
 * an error has the error's border and background, but keeps the disabled text colour.
 */
const inputError = {
  '%[data-error="true"] %input,%[data-state~="invalid"] %input,%[data-preview~="error"] %input': look('e'),
}

/** The field takes the height that the label leaves. */
const belowLabel = 'position:relative;display:flex;flex-direction:column;'
/**
 * Here brw is a bare size, because ecomField writes it inside the border shorthand. In fieldParams
 * it is made with borderSizes and stands as a declaration of its own, so the two sets of
 * parameters cannot be exchanged.
 */
const ecomParams = {
  bg: color('#e3e3e3'),
  rd: radius('0'),
  fnt: font('font_8'),
  trns: fade,
  txt: solidColor('#000000'),
  brw: size('1px'),
  brd: solidColor('#e3e3e3'),
}
/**
 * Shared by two text areas that change only their border colour: brdh on hover and brdf on focus.
 * The focus rule comes second in both, so a focused field under the pointer has brdf. As in
 * ecomParams, brw is a size for the border shorthand.
 */
const areaParams = {
  txt: solidColor('#000000'),
  bg: color('#ffffff'),
  rd: radius('0'),
  brw: size('1px'),
  brd: color('#e3e3e3'),
  brdh: color('#a3d9f6'),
  brdf: color('#19a0e9'),
}
/**
 * The field fills its container in both directions. Without border-box, the 6px of padding and the
 * border would be added to the 100% and push it over the edge. The trns placeholder makes the
 * later change of the border colour gradual.
 */
const ecomField =
  'background-color:[bg];[rd]  box-sizing:border-box !important;[fnt]  [trns]  color:[txt];' +
  'border:[brw] solid [brd];padding:6px;margin:0;width:100%;height:100%;'
/**
 * One element for all skins of the table below. Two of them have a rule for type number, which
 * removes the spin buttons in Firefox; it matches only once the type is no longer the "text" given
 * here.
 */
const textInput = el('input#input', { type: 'text' })

/**
 * Order in the parts matters where a rule uses "+": in the Ecom skin, hovering an invalid input
 * shows the paragraph that directly follows it. There the background shorthand with the error
 * picture resets the colour, so background-color comes after it, and 40px of padding keep text off
 * the picture. The erasable field does the same for its button: 20px wide and 5px from the edge,
 * it ends at 25px, and the padding is 30px. In the round field, 54px are 40 + 10 of padding and 4
 * for the border.
 */
export const textInputSkins: SkinTable = {
  'wysiwyg.viewer.skins.appinputs.AppsTextInputSkin': skin({
    parts: [el('label#label'), textInput, el('p#message')],
    params: { ...fieldParams, trns: fade, ...labelParams },
    css: {
      '%': `position:relative;min-height:25px;${column}`,
      '%input': field,
      '%input[type="number"]': '-moz-appearance:textfield;width:100%;',
      ...input.placeholder,
      ...input.hover,
      ...input.validity,
      ...input.alignment,
      '% p': bubble,
      '% p:after': bubblePointer,
      ...input.disabled,
      ...inputError,
      ...label,
    },
  }),
  'wysiwyg.viewer.skins.textinputs.ResponsiveTextInputSkin': skin({
    parts: [textInput],
    params: fieldParams,
    css: {
      '%': column,
      '%input': field,
      '%input[type="number"]': '-moz-appearance:textfield;',
      ...input.placeholder,
      ...input.hover,
      ...input.validity,
      ...input.alignment,
      ...input.disabled,
      ...inputError,
    },
  }),
  'wysiwyg.viewer.skins.input.TextInputSkin': skin({
    parts: [el('label#label'), textInput, el('p#errorMessage'), el('div._err')],
    css: {
      '%': 'position:relative;',
      '%[data-state~="invalid"] %input': 'color:#d00;border-color:#d00;',
      ...badgeAt.anchor,
    },
  }),
  'wysiwyg.viewer.skins.input.TextInputRoundSkin': skin({
    parts: [textInput],
    params: { rd: radius('10px'), boxShadow: shadow('inset 1px 1px 4px #CCCCCC') },
    css: {
      '%': 'height:40px;',
      '%input':
        // Its padding and border count, too: on phones it would end behind the window's edge.
        'max-width:calc(100% - 54px);' +
        'margin-bottom:20px;width:290px;height:32px;line-height:20px;padding:0 40px 0 10px;background:#fff;' +
        '[rd]  [boxShadow]  position:relative;',
      '%[data-state="invalid"] %input': 'border-color:red;',
    },
  }),
  'wysiwyg.viewer.skins.appinputs.AppsTextInputSkinNoValidation': skin({
    parts: [el('label#label'), textInput, el('p#errorMessage')],
    params: { bg: color('color_12'), rd: radius('0'), brw: size('1px'), brd: color('color_14') },
    css: {
      '%': belowLabel,
      '%input':
        'background-color:[bg];[rd]  border:[brw] solid [brd];padding:5px;min-height:20px;height:100%;width:100%;' +
        'box-sizing:border-box;',
      '%[data-state~="invalid"] %input': 'border-color:#d00;',
      '%errorMessage': 'display:none;',
      '%[data-state~="invalid"] %errorMessage':
        'display:block;color:#d00;padding:8px;background:#fff;position:absolute;top:100%;left:0;right:0;',
      ...badgeAt.message('%errorMessage'),
    },
  }),
  'wysiwyg.viewer.skins.appinputs.EcomTextInputSkin': skin({
    parts: [el('label#label'), textInput, el('p#message')],
    params: { ...ecomParams, brdh: solidColor('#a3d9f6'), bgh: color('#e3e3e3'), tdr },
    css: {
      '%': `${belowLabel}min-height:25px;`,
      '%input': ecomField,
      '%input:hover,%input:focus': 'border-color:[brdh];background-color:[bgh];',
      '%[data-state~="invalid"] %input':
        'border-color:#d00;background:url([tdr]error.png) no-repeat 100% 50%;background-color:[bg];' +
        'padding-right:40px;',
      '%[data-state~="invalid"] %input:hover + p': 'opacity:1;',
      '%[data-state~="invalid"] p': 'color:#d00;',
      '% p':
        '[trns]  opacity:0;pointer-events:none;[rd]  display:inline-block;position:absolute;right:0;bottom:100%;' +
        'width:140px;padding:10px;white-space:normal;font-size:13px;line-height:16px;background:#fff;' +
        'box-shadow:0 1px 3px rgba(0, 0, 0, 0.6);',
      '% p:after': bubblePointer,
    },
  }),
  'wysiwyg.viewer.skins.appinputs.EcomErasableTextInputSkin': skin({
    parts: [el('label#label'), textInput, el('span#erase'), el('p#message')],
    params: ecomParams,
    css: {
      '%': belowLabel,
      '%input': ecomField,
      '% input::-ms-clear': 'display:none;',
      '%erase':
        'position:absolute;font-size:12px;top:5px;right:5px;cursor:pointer;width:20px;height:20px;' +
        'text-align:center;line-height:20px;color:[txt];',
      '%message': 'position:absolute;top:100%;left:0;margin-top:13px;color:#d00;',
      '%[data-state~="showButton"] %erase': 'display:block;',
      '%[data-state~="showButton"] %input': 'padding-right:30px;',
      '%[data-state~="hideButton"] %erase': 'display:none;',
      '%[data-state~="invalid"] %input': 'border-color:#d00;',
    },
  }),
}

/**
 * The default skin sets padding first and padding-top after it, or the shorthand would undo the
 * larger space above the first line. In TextAreaInputSkin the paragraph is only a carrier for the
 * error mark: it is displayed while the field is invalid, and its mark disappears while the
 * visitor writes. That rule needs the paragraph directly after the textarea. Its selector is more
 * specific than that of badgeAt.edge, so it beats the visibility:inherit given there. In
 * TextAreaInputSkinNoValidation, the focus colours are !important, so they replace the red of an
 * invalid field during writing.
 */
export const textAreaSkins: SkinTable = {
  TextAreaDefaultSkin: skin({
    parts: [el('label#label'), el('textarea#textarea')],
    params: { ...fieldParams, ...labelParams },
    css: {
      '%': column,
      '%textarea':
        '[shd]  [rd]  [fnt]  [brw]  -webkit-appearance:none;resize:none;background-color:[bg];' +
        'box-sizing:border-box !important;color:[txt];border-style:solid;border-color:[brd];padding:3px;margin:0;' +
        'padding-top:0.75em;max-width:100%;min-width:100%;overflow-y:auto;flex:1;',
      ...area.placeholder,
      ...area.hover,
      ...area.alignment,
      ...area.disabled,
      ...area.validity,
      '%[data-error="true"] %textarea,%[data-preview~="error"] %textarea': look('e'),
      ...label,
    },
  }),
  'wysiwyg.viewer.skins.input.TextAreaInputSkin': skin({
    parts: [el('label#label'), el('textarea#textarea'), el('p#errorMessage')],
    params: { ...areaParams, fntlbl: font('font_8'), txtlbl: solidColor('color_15') },
    css: {
      '%': 'position:relative;display:flex;flex-direction:column;',
      '% textarea':
        '-webkit-appearance:none;box-sizing:border-box;background-color:[bg];[rd]  position:relative;resize:none;' +
        'width:100%;min-height:100px;flex:1;overflow:auto;font-size:14px;border:[brw] solid [brd];color:[txt];',
      '% textarea:hover': 'border-color:[brdh];',
      '% textarea:focus': 'border-color:[brdf];',
      '% p': 'display:none;top:0;bottom:50%;left:0;right:100%;position:absolute;margin:0;padding:0;',
      '%[data-state~="invalid"] p': 'display:block;',
      ...badgeAt.edge(' p', 'visibility:inherit;'),
      '%[data-state~="invalid"] textarea:focus + p:before,%[data-state~="invalid"] textarea:focus + p:after':
        'content:"";visibility:hidden;',
      '%label': '[fntlbl]  color:[txtlbl];word-break:break-word;display:inline-block;line-height:1;',
    },
  }),
  'wysiwyg.viewer.skins.input.TextAreaInputSkinNoValidation': skin({
    parts: [el('label#label'), el('textarea#textarea'), el('p#errorMessage'), el('div._err')],
    css: {
      '%': 'position:relative;',
      '%textarea': 'resize:none;width:100% !important;min-height:100px;overflow:auto;box-sizing:border-box;',
      '% p': 'display:none;position:absolute;',
      '%[data-state~="invalid"] %textarea': 'color:#d00;border-color:#d00;',
      '% textarea:focus': 'color:#444 !important;border-color:#000 !important;',
      ...badgeAt.anchor,
    },
  }),
  'quvapps.integration.skins.ecommerce.inputs.TextAreaInputSkin': skin({
    parts: [el('label#label'), el('textarea#textarea'), el('p#errorMessage')],
    params: areaParams,
    css: {
      '%': 'position:relative;',
      '%textarea':
        'color:[txt];box-sizing:border-box;background-color:[bg];[rd]  resize:none;width:100% !important;' +
        'min-height:100px;height:100%;overflow:auto;font-size:14px;border:[brw] solid [brd];' +
        'box-shadow:0 1px 1px 0 rgba(0, 0, 0, 0.3) inset;',
      '%textarea:hover': 'border-color:[brdh];',
      '%textarea:focus': 'border-color:[brdf];',
      ...badgeAt.edge(''),
    },
  }),
}
