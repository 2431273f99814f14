// Boxes that open over the page, the drawer of phones among them, and the button for it.
import {
  color,
  el,
  extend,
  radius,
  type SkinTable,
  shadow,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { fill, raised } from '../shared/rules'

const open = '%[data-is-open="true"]'

const box = skin({
  parts: [
    el('div#overlay'),
    el('div#container', {}, el('div#background'), el('div#inlineContentParent', {}, el('div#inlineContent'))),
  ],
  params: {
    bg: color('color_11'),
    veil: color('color_15', { alpha: 0.5 }),
    rd: radius('0px'),
    shd: shadow('0 8px 40px rgba(0, 0, 0, 0.3)'),
  },
  css: {
    // The box stays visible until it has faded out.
    '%': 'visibility:hidden;transition:visibility 0s 0.3s;outline:none;',
    [open]: 'visibility:visible;transition-delay:0s;',
    ...raised(open),
    '%overlay': 'position:fixed;inset:0;background:[veil];opacity:0;transition:opacity 0.3s;',
    [`${open} %overlay`]: 'opacity:1;',
    '%container':
      `${fill}[rd]  [shd]  background:[bg];overflow:auto;overscroll-behavior:contain;opacity:0;` +
      'transition:opacity 0.3s, transform 0.3s;',
    [`${open} %container`]: 'opacity:1;transform:none;',
    '%inlineContentParent,%inlineContent': 'position:relative;min-height:100%;',
  },
  mediaQueries: [
    { query: '@media (prefers-reduced-motion: reduce)', css: { '%,%overlay,%container': 'transition:none;' } },
  ],
})
/** A box that slides in from the edge of the window at which it stands. */
const drawer = extend(box, {
  css: {
    '%container': `${box.css['%container']}opacity:1;transform:translateX(100%);`,
    '%[data-side="left"]:not([data-is-open="true"]) %container': 'transform:translateX(-100%);',
  },
})

// Lines are borders, because forced colours take backgrounds away.
const bar = 'position:absolute;left:20%;right:20%;border-top:2px solid [txt];transition:transform 0.3s, opacity 0.2s;'
const toggle = skin({
  parts: [el('span#content', {}, el('span._top'), el('span._middle'), el('span._bottom'))],
  params: { txt: solidColor('color_15'), bg: color('color_11', { alpha: 0 }), rd: radius('0px') },
  css: {
    '%': '[rd]  padding:0;border:0;background:[bg];color:[txt];cursor:pointer;',
    '%content': 'position:relative;display:block;width:100%;height:100%;',
    '%_top': `${bar}top:calc(50% - 8px);`,
    '%_middle': `${bar}top:calc(50% - 1px);`,
    '%_bottom': `${bar}top:calc(50% + 6px);`,
    [`${open} %_top`]: 'transform:translateY(7px) rotate(45deg);',
    [`${open} %_middle`]: 'opacity:0;',
    [`${open} %_bottom`]: 'transform:translateY(-7px) rotate(-45deg);',
  },
})

export const inlinePopupSkins: SkinTable = {
  'wysiwyg.viewer.skins.menuContainer.defaultSkin': drawer,
  'wysiwyg.viewer.skins.inlinePopup.defaultSkin': box,
  'wysiwyg.viewer.skins.menuToggle.defaultSkin': toggle,
}
