// Items of slider galleries: the picture, and a veil over it while the pointer is there.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { screws } from '../shared/frames'
import { fill, inset, tdr } from '../shared/rules'
import { insets, wordlessVeil } from './itemParts'
import { ironParams, screwHeads } from './matrixItems'

/**
 * Draws one picture of a slider gallery in several looks, each with a veil that fades in over the
 * picture. `plain` is the base: some looks are `plain` itself or extend it, while those with
 * another order of parts are built from scratch. In the rules, a name in brackets stands for the
 * param of that name. `[rd]`, `[shd]`, `[trans]` and `[fntds]` stand as whole declarations,
 * whereas colours and sizes stand as values behind a property, so a param can't move from one kind
 * to the other without a change to the rules that use it.
 */
const trans = transition('opacity 0.4s ease 0s')
/**
 * The link comes after the picture and holds the veil, so the veil is painted over the picture and
 * a click on it follows the link. The same tree serves `plain` and the first iron skin, which puts
 * a glow before it and screw heads after it. A part renamed here must be renamed in the rules of
 * both.
 */
const frame = el(
  'div._imgBorder',
  {},
  el('div#image'),
  el('a#link', {}, el('div#zoom', {}, el('div#title'), el('div#description'))),
)

/**
 * The veil is hidden with `opacity:0` and not with `display:none`, because an element without a
 * box never gets `:hover` and the veil could then never appear. Title and description stay in the
 * tree but take no room. `brw` is 0 by default, so no border shows until a style sets one, and
 * `insets` is given the name of that param, so a rename must reach it too. Skins that extend this
 * one write a changed rule out in full: the circle repeats the fill, padding and fade of `%zoom`
 * just to add `text-align:center`.
 */
const plain = skin({
  parts: [el('div#imageWrapper', {}, frame)],
  params: {
    rd: radius('5px'),
    brw: size('0'),
    brd: color('color_15'),
    bg: wordlessVeil('color_11'),
    trans,
    fntds: font('font_8'),
    txt: solidColor('color_15'),
    ...insets('brw'),
  },
  css: {
    '%imageWrapper': 'position:relative;[rd]',
    '%_imgBorder': `${fill}[rd]  border:solid [brw] [brd];background-color:[brd];`,
    '%image': '[rd]  overflow:hidden;',
    '%zoom': `${fill}[rd]  padding:10px;background-color:[bg];opacity:0;[trans]`,
    '%zoom:hover': 'opacity:1;',
    '%title,%description': 'display:none;',
    '%link': '[fntds]  color:[txt];position:absolute;bottom:10px;left:10px;cursor:pointer !important;',
  },
  exports: { image: { skin: 'skins.core.ImageSkin' } },
})

/**
 * Default and NoArrows are the same object. In the iron skins the veil also shows while `rollover`
 * is one of the words in the root's `data-state`. IronSkin2 has its glow twice, once over the
 * picture and once inside the veil, so the lit edge stays when the veil covers the first. The
 * vintage frame counts border and padding in its height: of 200px, 2 × 5px of border and 50px of
 * strip leave 140px for the picture. In the selectable skin the selected rule follows the hover
 * rule, so a selected picture keeps `brs` under the pointer.
 */
export const sliderItems: SkinTable = {
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerDefaultSkin': plain,
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerNoArrows': plain,
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerScotchTapeSkin': extend(plain, {
    params: { rd: radius('0'), shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)') },
    css: { '%imageWrapper': 'position:relative;[rd]  [shd]' },
  }),
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerCircleSkin': extend(plain, {
    params: { rd: radius('50%') },
    css: {
      '%imageWrapper': 'position:relative;[rd]  background-color:[brd];overflow:hidden;',
      '%_imgBorder': `${inset('[brw]')}overflow:hidden;`,
      '%zoom': `${fill}[rd]  padding:10px;background-color:[bg];opacity:0;[trans]  text-align:center;`,
      '%zoom:hover': 'opacity:1;[rd]',
      '%link':
        '[fntds]  color:[txt];position:absolute;top:50%;left:0;right:0;text-align:center;cursor:pointer !important;',
    },
  }),
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerIronSkin': extend(plain, {
    parts: [el('div#imageWrapper', {}, el('div._img-glow'), frame, ...screwHeads)],
    params: { ...ironParams, shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)') },
    css: {
      '%imageWrapper':
        '[shd]  [rd]  top:0;right:0;bottom:0;left:0;position:relative;background-image:url([tdr]ironpatern.png);',
      '%_imgBorder': `${fill}[rd]  background-color:[brd];border:[brw] solid transparent;box-sizing:border-box;`,
      '%_img-glow': '[ishd]  [rd]  position:absolute;top:0;right:0;left:0;bottom:2px;',
      ...screws('5px'),
      '%[data-state~="rollover"] %zoom': 'opacity:1;',
    },
  }),
  'skins.viewer.galleryslider.SliderDisplayerIronSkin2': skin({
    parts: [
      el(
        'a#link',
        {},
        el(
          'div#imageWrapper',
          {},
          el(
            'div._imgBorder',
            {},
            el('div#image'),
            el('div._imgGlow'),
            el('div#zoom', {}, el('div#title'), el('div#description'), el('div._imgGlow')),
          ),
        ),
      ),
    ],
    params: {
      shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)'),
      rd: radius('2px'),
      tdr,
      bg: wordlessVeil('color_11'),
      trans,
      ishd: shadow(
        'inset 0 0 6px 0 rgba(255, 255, 255, 0.59), inset 0 1px 0 0 rgba(255, 255, 255, 0.92), inset 0 0 5px 0 rgba(255, 255, 255, 0.2)',
      ),
      fntds: font('font_8'),
      txt: solidColor('color_15'),
    },
    css: {
      '%imageWrapper': '[shd]  [rd]  position:relative;background-image:url([tdr]ironpatern.png);',
      '%_imgBorder': `${fill}[rd]  box-sizing:border-box;`,
      '%image': '[rd]',
      '%zoom': `${fill}[rd]  padding:10px;background:[bg];opacity:0;[trans]`,
      '%zoom:hover,%[data-state~="rollover"] %zoom': 'opacity:1;',
      '%title,%description': 'display:none;',
      '%_imgGlow': `[ishd]  [rd]  ${fill}`,
      '%link': '[fntds]  color:[txt];position:absolute;bottom:10px;left:10px;cursor:pointer !important;',
    },
    exports: { image: { skin: 'skins.core.ImageSkin' } },
  }),
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerVintageSkin': skin({
    parts: [
      el(
        'a#link',
        {},
        el(
          'div#imageWrapper',
          {},
          ...['TL', 'TR', 'BL', 'BR'].map(corner => el(`div._shadowImg${corner}._bgShadow`)),
          el('div._bg'),
          el('div._imgBorder', {}, el('div#image')),
          el('div#zoom', {}, el('div#title'), el('div#description')),
        ),
      ),
    ],
    params: {
      shd: shadow('0 1px 5px rgba(0, 0, 0, 0.1)'),
      bg: color('color_11'),
      brw: size('5px'),
      trans,
      fntds: font('font_8'),
      txt: solidColor('color_15'),
      tdr,
    },
    css: {
      '%_bg': `${fill}[shd]  background:[bg];`,
      '%imageWrapper':
        'position:relative;width:93% !important;height:93% !important;margin-left:10px !important;' +
        'margin-top:4px !important;[shd]',
      '%_imgBorder': `${fill}border:solid [brw] [bg];background:[bg];padding:0 0 50px 0;box-sizing:border-box;`,
      // The gallery sets the picture's size. This keeps it inside its border, so the strip below stays free.
      '%image': 'width:100% !important;height:100% !important;',
      '%zoom': `${fill}padding:10px;background:[bg];opacity:0;[trans]`,
      '%zoom:hover': 'opacity:0.5;',
      '%title,%description': 'display:none;',
      '%link': '[fntds]  color:[txt];position:absolute;bottom:10px;left:10px;cursor:pointer !important;',
      '%_bgShadow':
        'position:absolute;background-image:url([tdr]shadow_photo.png);background-repeat:no-repeat;width:168px;height:154px;',
      '%_shadowImgTL': 'background-position:0 0;left:-15px;top:-18px;',
      '%_shadowImgTR': 'background-position:100% 0;right:-17px;top:-20px;',
      '%_shadowImgBL': 'background-position:0 100%;left:-16px;bottom:-16px;',
      '%_shadowImgBR': 'background-position:100% 100%;right:-19px;bottom:-16px;',
    },
    exports: { image: { skin: 'skins.core.ImageSkin' } },
  }),
  // All states have the same border width, so the picture doesn't move.
  'wysiwyg.viewer.skins.galleryselectableslider.SelectableSliderDisplayerDefaultSkin': skin({
    parts: [
      el('div#imageWrapper', {}, el('div#image'), el('div._hover'), el('div#title'), el('div#description')),
      el('a#link'),
    ],
    params: {
      brw: size('1px'),
      rd: radius('0'),
      trans: transition('all 0.4s ease 0s'),
      brd: color('color_13'),
      brs: color('color_15'),
      ...insets('brw'),
      ...Object.fromEntries(['Left', 'Right', 'Bottom', 'Top'].map(side => [`contentPadding${side}`, size(['brw'])])),
    },
    css: {
      '%title,%description,%link': 'display:none;',
      '%imageWrapper':
        'border:[brw] solid transparent;[rd]  [trans]  cursor:pointer;box-sizing:border-box;height:100% !important;',
      '%imageWrapper:hover': 'border:[brw] solid [brd];',
      '%[data-state~="selected"] %imageWrapper': 'border:[brw] solid [brs];',
    },
    exports: { image: { skin: 'skins.core.ImageSkin' } },
  }),
}
