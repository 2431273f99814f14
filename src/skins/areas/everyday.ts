// Boxes that hold other components. An area is a decoration `bg` behind the content.
import {
  color,
  el,
  extend,
  type Rules,
  radius,
  type SkinNode,
  type SkinTable,
  shadow,
  size,
  skin,
} from '../../componentsCore/skin-utils/format'
import { bg, brd, content, fill, shd, under } from '../shared/rules'

export const background = el('div#bg')
export const around = (before: SkinNode[] = [], after: SkinNode[] = []): SkinNode[] => [
  ...before,
  background,
  content,
  ...after,
]

/** On sites with absolute layout, the content covers the box. On others it is part of the flow. */
export const placed = '%[data-is-absolute-layout="true"] > %inlineContent'
export const covers: Rules = { [placed]: fill }

export const area = skin({
  parts: around(),
  params: { brw: size('1px'), brd, bg, rd: radius('5px'), shd },
  css: { '%bg': `border:[brw] solid [brd];background-color:[bg];[rd]  [shd]${fill}`, ...covers },
})

const rectangle = skin({
  parts: around(),
  params: { bg },
  css: { '%bg': `${fill}background-color:[bg];overflow:hidden;`, ...covers },
})

const areas: SkinTable = {
  DefaultAreaSkin: area,
  TiltedAreaSkin: area,
  BorderDashDefaultAreaSkin: extend(area, {
    css: { '%bg': `border:[brw] dashed [brd];background-color:[bg];[rd]  [shd]${fill}` },
  }),
  RectangleArea: rectangle,
  RectangleAreaAfterScroll: extend(rectangle, {
    params: { 'bg-scrl': bg },
    css: {
      '%[data-state~="scrolled"] %bg,%[data-preview~="scrolled"] %bg': 'background-color:[bg-scrl];',
      '%[data-state~="transition-allowed"] %bg': 'transition:all 0.3s ease;',
    },
  }),
}

const inline = skin({ parts: [content] })
/** Removes the red outline that Firefox gives to invalid fields before the visitor has used them. */
export const noEarlyMarks: Rules = {
  '@-moz-document url-prefix()': ':invalid{box-shadow:none;}',
  ':-moz-submit-invalid': 'box-shadow:none;',
  ':-moz-ui-invalid': 'box-shadow:none;',
}
const strip = [el('div#background'), content]
const isFlexible = '%:not([data-mobile-responsive])'

export const areaSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.area.', areas),
  'platform.components.skins.AppWidgetSkin': inline,
  'skins.core.InlineSkin': inline,
  'wysiwyg.viewer.skins.VerticalRepeaterEmptySkin': inline,
  'wysiwyg.viewer.components.GroupSkin': skin({
    parts: [content],
    css: { '%': 'pointer-events:none;', '%inlineContent': 'pointer-events:all;' },
  }),
  'wysiwyg.viewer.skins.ResponsiveContainerRefSkin': skin({
    parts: [content],
    css: { '%': 'pointer-events:none !important;', '%inlineContent > *': 'pointer-events:auto;' },
  }),
  'wysiwyg.viewer.skins.FormContainerSkin': skin({
    parts: [el('form#form')],
    params: {
      rd: radius('0px'),
      shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
      bg: color('transparent'),
      brd: color('#e3e3e3'),
      brw: size('0'),
    },
    css: {
      ...noEarlyMarks,
      '%form': '[rd]  [shd]  background-color:[bg];border:solid [brd] [brw];',
      '%[data-is-responsive="false"] %form': 'width:100%;height:100%;',
    },
  }),

  'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer': skin({
    parts: [el('div#container', {}, el('div#background'), el('div#inlineContentParent', {}, content))],
    css: {
      [`${isFlexible} %inlineContent`]: fill,
      [`${isFlexible} > %container`]: 'position:relative;height:100%;top:0;',
    },
  }),
  'wysiwyg.viewer.skins.mediaContainer.MediaBox': skin({
    parts: [el('div#container', {}, el('div#background')), el('div#inlineContentParent', {}, content)],
    css: {
      [`${isFlexible} %inlineContent`]: fill,
      [`${isFlexible} > %container`]: 'position:absolute !important;top:0;right:0;bottom:0;left:0;',
    },
  }),
  'wysiwyg.viewer.skins.stripContainer.DefaultStripContainer': skin({
    parts: strip,
    css: {
      [`${isFlexible} > %inlineContent`]: fill,
      '%[data-mobile-responsive] > %inlineContent': 'position:relative;',
      '%[data-responsive]': 'display:grid;justify-content:center;grid-template-columns:100%;grid-template-rows:1fr;',
      '%[data-responsive] > %inlineContent': 'display:flex;',
      '%[data-responsive] > *':
        'position:relative;grid-row-start:1;grid-column-start:1;grid-row-end:2;grid-column-end:2;margin:0 auto;',
    },
  }),
  'wysiwyg.viewer.skins.screenwidthcontainer.PopupOverlayContainer': skin({
    parts: strip,
    css: { '%background,%inlineContent': fill },
  }),
  'wysiwyg.viewer.skins.screenwidthcontainer.ResponsivePopupContainerWithColorBG': skin({
    parts: strip,
    params: { bg },
    css: { '%background': `${fill}background-color:[bg];` },
  }),
}
