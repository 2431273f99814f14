// Contact forms.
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
} from '../../componentsCore/skin-utils/format'
import { under } from '../shared/rules'

/**
 * Serves as a key in `css`, so skins that extend `base` must use this same constant to replace the
 * rule. Both halves need their own `%`, or the second would match outside the skin.
 */
const field = '% input, % textarea'
// Forced colours take the background away, and show the border.
const button =
  '[fntbtn]  [rd]  min-height:46px;padding:0 27px;border:1px solid transparent;' +
  'background:[main];color:[onMain];cursor:pointer;transition:opacity 0.2s;'
/**
 * The button lies inside the form, so pressing it submits. In the colour of `%send`, `l` is the
 * lightness of `main`, and results are clamped to 0 to 100: for 30, (62 - 30) * 99 is far above
 * 100 and gives white, while for 90 it is negative and gives black. It must follow `button`, whose
 * `[onMain]` remains where a browser drops the formula.
 */
const base = skin({
  parts: [
    el(
      'form#wrapper',
      {},
      el('div#fields'),
      el('div._end', {}, el('div#notifications'), el('button#send', { type: 'submit' })),
    ),
  ],
  params: {
    fnt: font('font_8'),
    fntlbl: font('font_9'),
    txt: solidColor('color_15'),
    txtlbl: solidColor('color_14'),
    bg: color('color_11'),
    brd: color('color_13'),
    brdf: color('color_18'),
    brw: size('1px'),
    rd: radius('2px'),
    main: color('color_18'),
    onMain: solidColor('color_1'),
    fntbtn: font('font_1'),
  },
  css: {
    '%wrapper': 'display:block;width:100%;',
    '%fields': 'display:grid;gap:16px;',
    '%fields > div': 'position:relative;',
    '% label': '[fntlbl]  display:block;margin-bottom:6px;color:[txtlbl];',
    '% label[data-is-required="true"]::after': 'content:" *";',
    [field]:
      '[fnt]  [rd]  display:block;width:100%;min-height:46px;box-sizing:border-box;padding:10px 12px;color:[txt];background:[bg];' +
      'border:[brw] solid [brd];resize:vertical;',
    '% input:focus, % textarea:focus': 'border-color:[brdf];',
    '% [aria-invalid="true"]': 'border-color:#b00020;',
    '% [role="alert"]':
      'width:fit-content;margin:4px 0 0;padding:2px 8px;background:#fff;border-radius:3px;font-size:13px;' +
      'line-height:1.4;color:#b00020;',
    '%_end': 'display:flex;flex-wrap:wrap;align-items:center;justify-content:flex-end;gap:16px;margin-top:20px;',
    // The colour of the texts in the fields may be invisible on the page. That of the labels isn't.
    '%notifications': '[fntlbl]  flex:1 1 160px;color:[txtlbl];',
    // Without a text it takes no row, as the server foresees.
    '%notifications:empty': 'position:absolute;',
    // White can't be read on light colours, so it becomes black there. Older browsers always write in white.
    '%send': `${button}color:lab(from [main] calc((62 - l) * 99) 0 0 / 1);`,
    '%send:hover,%send[aria-disabled="true"]': 'opacity:0.8;',
  },
})
/**
 * The added declarations must follow those of `base` to win. With a `brw` of 1px the widths become
 * `0 0 1px`, which leaves just the lower line, and without padding the text starts where that line
 * does.
 */
const underlined = extend(base, {
  css: { [field]: `${base.css[field]}border-width:0 0 [brw];padding-inline-start:0;background:none;` },
})
/**
 * In a grid of one column the button stretches to the full width. This replaces the whole `%_end`
 * rule, so its margin is repeated and its gap is gone. The notifications bring their own distance,
 * but only when they have a text.
 */
const wideButton = extend(base, {
  css: { '%_end': 'display:grid;margin-top:20px;', '%notifications:not(:empty)': 'margin-bottom:12px;' },
})
/**
 * On a form 500px wide, the labels get 150px and the fields 350px. Without `grid-column:2`, an
 * error would land in the next free cell, below the label instead of the field.
 */
const labelsLeft = extend(base, {
  css: {
    '%fields > div': 'position:relative;display:grid;grid-template-columns:30% 1fr;align-items:center;',
    '% [role="alert"]': `${base.css['% [role="alert"]']}grid-column:2;`,
  },
})
/** The oldest form skin. Its parameters have other names. */
const first = extend(base, {
  params: {
    bgc1: color('color_3'),
    c1: solidColor('color_8'),
    bgc2: color('color_3'),
    c2: solidColor('color_8'),
    fnt: font('font_7'),
    rd: radius('3px'),
    brw: size('0'),
    bg: color(['bgc1']),
    txt: solidColor(['c1']),
    main: color(['bgc2']),
    onMain: solidColor(['c2']),
  },
  css: {
    // Its owner chooses this colour, too.
    '%send': button,
    '%notifications': `${base.css['%notifications']}[rd]`,
    // The labels' colour is a light one on dark sites.
    '%notifications:not(:empty)': 'padding:5px;background-color:#fff;color:#222;',
    '%[data-stage="failed"] %notifications,%[data-stage="incomplete"] %notifications': 'color:#8B0000;',
  },
})

/**
 * The form skins all derive from `base`, so a change there reaches each of them. In
 * `ContactFormSkin` the inherited rules still ask for `bg` or `main`, which point to `bgc1` and
 * `bgc2`. The skin named in the `exports` of `ButtonInputSkinDefault` is a key of this table, so
 * rename both together.
 */
export const contactFormSkins: SkinTable = {
  'wysiwyg.viewer.skins.ContactFormSkin': first,
  ...under('wysiwyg.viewer.skins.contactform.', {
    VerticalForm: base,
    BasicContactFormSkin: base,
    DefaultContactForm: base,
    VerticalFormLabelsLeft: labelsLeft,
  }),
  ...under('contactform.', {
    LineOnlySkin: underlined,
    FullWidthButtonSkin: wideButton,
    OverlappingButtonSkin: wideButton,
    FieldAnimationSkin: underlined,
  }),
  'wysiwyg.viewer.skins.contactform.ButtonBaseSkinDefault': skin({
    parts: [el('div#icon'), el('div#label._lbl')],
    css: { '%label': 'min-height:20px;' },
  }),
  'wysiwyg.viewer.skins.contactform.ButtonInputSkinDefault': skin({
    parts: [el('label#label'), el('div#button._btn')],
    exports: { button: { skin: 'wysiwyg.viewer.skins.contactform.ButtonBaseSkinDefault' } },
  }),
  'wysiwyg.viewer.skins.contactform.InputSkinDefault': skin({
    parts: [el('label#label'), el('input#input', { type: 'text' }), el('div#message')],
  }),
  'wysiwyg.viewer.skins.contactform.LabelSkinDefault': skin({ parts: [el('p#label')] }),
  'wysiwyg.viewer.skins.contactform.TextAreaSkinDefault': skin({
    parts: [el('label#label'), el('textarea#textarea')],
    css: { '%textarea': 'resize:none;' },
  }),
}
