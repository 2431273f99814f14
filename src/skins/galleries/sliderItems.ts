// Items of slider galleries: the picture, and a veil over it while the pointer is there.
import {
  color, el, extend, font, radius, shadow, size, skin, solidColor, transition, type SkinTable,
} from '../../componentsCore/skin-utils/format'
import { insets, screws, wordlessVeil } from './itemParts'
import { ironParams, screwHeads } from './matrixItems'
import { fill, inset } from '../shared/rules'

const frame = el('div._imgBorder', {}, el('div#image'), el('a#link', {}, el('div#zoom', {}, el('div#title'), el('div#description'))))

const plain = skin({
  parts: [el('div#imageWrapper', {}, frame)],
  params: {
    rd: radius('5px'), brw: size('0'), brd: color('color_15'), bg: wordlessVeil('color_11'),
    trans: transition('opacity 0.4s ease 0s'), fntds: font('font_8'),
    txt: solidColor('color_15'), ...insets('brw'),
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

export const sliderDisplayers: SkinTable = {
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
      '%link': '[fntds]  color:[txt];position:absolute;top:50%;left:0;right:0;text-align:center;cursor:pointer !important;',
    },
  }),
  'wysiwyg.viewer.skins.galleryslider.SliderDisplayerIronSkin': extend(plain, {
    parts: [el('div#imageWrapper', {}, el('div._img-glow'), frame, ...screwHeads)],
    params: { ...ironParams, shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)') },
    css: {
      '%imageWrapper': '[shd]  [rd]  top:0;right:0;bottom:0;left:0;position:relative;background-image:url([tdr]ironpatern.png);',
      '%_imgBorder': `${fill}[rd]  background-color:[brd];border:[brw] solid transparent;box-sizing:border-box;`,
      '%_img-glow': '[ishd]  [rd]  position:absolute;top:0;right:0;left:0;bottom:2px;',
      ...screws('5px'),
      '%[data-state~="rollover"] %zoom': 'opacity:1;',
    },
  }),
}
