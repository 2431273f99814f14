// Items of slide shows: the picture fills the slide, and a panel with its texts comes and goes.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinNode,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { screws } from '../shared/frames'
import { fill, inset, tdr } from '../shared/rules'
import { ellipsis, insets } from './itemParts'

const exports = { image: { skin: 'skins.core.ImageSkin' } }
const panel = (name = 'div#panel._pnl'): SkinNode => el(name, {}, el('h3#title'), el('p#description'))
const picture = el('div#zoom', {}, el('div#image'))

const textParams = { fntt: font('font_6'), txt: solidColor('color_11'), fntds: font('font_8') }
const squareTop = 'border-top-left-radius:0 !important;border-top-right-radius:0 !important;'

const hidden = 'opacity:0;'
const panelStates = (...hiddenIn: string[]) => ({
  '%[data-state~="showPanel"] %panel': 'opacity:1;',
  [hiddenIn.map(state => `%[data-state~="${state}"] %panel`).join(',')]: hidden,
})

/**
 * A text that is too long for the picture can be scrolled. It leaves the buttons above it free. It lies in the link, so it
 * needn't let clicks through, and the wheel must reach it.
 */
const onPicture = 'box-sizing:border-box;max-height:calc(100% - 65px);overflow-y:auto;pointer-events:auto !important;'
/** The panel lies over the lower part of the picture. */
const floating = skin({
  parts: [el('a#link', {}, el('div#imageWrapper', {}, picture), panel())],
  params: {
    rd: radius('0'),
    bg: color('color_15'),
    trns: transition('opacity 0.5s ease 0s'),
    brw: size('0'),
    ...textParams,
    ...insets('brw'),
  },
  css: {
    '%title,%description': `${ellipsis}white-space:pre-line;`,
    '%imageWrapper': 'position:absolute;',
    '%zoom': inset('[brw]'),
    '%image': '[rd]',
    '%panel':
      `background-color:[bg];[trns]  [rd]  ${squareTop}position:absolute;right:[brw];bottom:[brw];left:[brw];` +
      `padding:10px 100px 10px 10px;min-height:38px;${onPicture}${hidden}`,
    '%title': '[fntt]  color:[txt];',
    '%description,%link': '[fntds]  color:[txt];',
    '%[data-state~="link"] %link': 'text-decoration:underline;cursor:pointer;',
    ...panelStates('notShowPanel', 'transIn', 'transOut'),
  },
  exports,
})

/** The panel has a place of its own below the picture. */
const below = extend(floating, {
  parts: [el('a#link', {}, el('div#imageWrapper', {}, picture), panel('div#panel'))],
  exports: { heightDiff: 70 },
})
const linkBeside = (right: string, top: string) =>
  `text-decoration:underline;cursor:pointer;white-space:nowrap;position:absolute;right:${right};top:${top};`

export const slideShowItems: SkinTable = {
  'skins.viewer.displayers.SlideIronDisplayer': skin({
    parts: [
      el(
        'a#link',
        {},
        el(
          'div#imageWrapper',
          {},
          el('div._imgBorder', {}, picture, panel()),
          ...['tl', 'tr', 'bl', 'br'].map(corner => el(`div._screw-${corner}._screw`)),
        ),
      ),
    ],
    params: {
      rd: radius('2px'),
      ishd: shadow(
        'rgba(255, 255, 255, 0.4) 0px 0px 6px 0px inset, rgba(255, 255, 255, 0.701961) 0px 1px 0px 0px inset, ' +
          'rgba(255, 255, 255, 0.2) 0px 0px 5px 0px inset',
      ),
      tdr,
      imageWrapperTop: size('12px'),
      imageWrapperRight: size('12px'),
      imageWrapperBottom: size('140px'),
      imageWrapperLeft: size('12px'),
      bg: color('color_15'),
      ...textParams,
    },
    css: {
      '%title,%description': `${ellipsis}white-space:pre-line;`,
      '%imageWrapper': 'position:absolute;',
      '%_imgBorder':
        '[rd]  [ishd]  background-image:url([tdr]ironpatern.png);border-bottom:0 solid transparent;height:100%;width:100%;',
      '%zoom':
        'position:absolute;top:[imageWrapperTop] !important;right:[imageWrapperRight] !important;' +
        'bottom:[imageWrapperBottom] !important;left:[imageWrapperLeft] !important;',
      '%panel':
        'background-color:[bg];border-bottom:1px solid rgba(255, 255, 255, 0.1);border-radius:5px;' +
        'border-top:1px solid #191919;bottom:12px;height:92px;left:12px;right:12px;min-height:18px;' +
        'overflow:hidden;padding:11px 15px 10px;position:absolute;',
      ...screws('5px', '135px'),
      '%title': '[fntt]  color:[txt];',
      '%description': '[fntds]  color:[txt];max-height:50px;',
      '%link': '[fntds]  color:[txt];margin-top:5px;',
      '%[data-state~="link"] %link': 'text-decoration:underline;cursor:pointer;[fntds]  color:[txt];',
    },
    exports: { ...exports, imageWrapperTop: 12, imageWrapperRight: 12, imageWrapperBottom: 12, imageWrapperLeft: 12 },
  }),
  'skins.viewer.displayers.SlideScotchTapeDisplayer': extend(floating, {
    parts: [el('a#link', {}, el('div#imageWrapper', {}, picture, panel()))],
    params: { s: size(['brw'], { mutate: { decrease: 1 } }) },
    css: {
      '%imageWrapper': 'position:relative;',
      '%image': '',
      '%panel':
        `background-color:[bg];[trns]  position:absolute;right:[brw];bottom:[s];left:[brw];` +
        `padding:10px 100px 10px 10px;min-height:38px;${onPicture}${hidden}`,
    },
  }),
  'wysiwyg.viewer.skins.displayers.SlideShowDisplayerLiftedShadowSkin': floating,
  'wysiwyg.viewer.skins.displayers.SlideTextOverlayDisplayer': floating,
  'wysiwyg.viewer.skins.displayers.SlideTextFloatingDisplayer': extend(floating, {
    params: { s: size(['brw'], { mutate: { increase: 20 } }), s2: size(['brw'], { mutate: { increase: 100 } }) },
    css: {
      '%panel':
        `background-color:[bg];[trns]  [rd]  ${squareTop}position:absolute;left:[s];bottom:[s];margin-right:[s2];` +
        `padding:10px;${onPicture}${hidden}`,
      '% h3,% p,% a': 'color:[txt];overflow-wrap:anywhere;',
    },
  }),
  'wysiwyg.viewer.skins.displayers.SlideShowPolaroidDisplayer': extend(below, {
    params: {
      brw: size('5px'),
      rd: radius('5px'),
      trns: transition('opacity 0.3s ease 0s'),
      txt: solidColor('color_15'),
      imageWrapperTop: size('0'),
      imageWrapperBottom: size('0'),
    },
    css: {
      '%zoom': 'position:absolute;top:[brw];right:[brw];bottom:70px;left:[brw];[rd]',
      '%panel': '[trns]  position:absolute;right:90px;bottom:10px;left:10px;height:50px;',
      '%title': '[fntt]  color:[txt];white-space:nowrap;',
      '%description': '[fntds]  color:[txt];white-space:nowrap;max-height:1lh;',
      '%[data-state~="link"] %link': linkBeside('-80px', '28px'),
      ...panelStates('defaultPanelState', 'transIn', 'transOut'),
      // With this skin, the panel is also visible if the gallery asks for no panel.
      '%[data-state~="notShowPanel"] %panel': 'opacity:1;',
    },
  }),
  'wysiwyg.viewer.skins.displayers.SlideShowTextBottomDisplayer': extend(below, {
    params: {
      bg: color('color_11'),
      shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)'),
      trns: transition('opacity 0.3s ease 0s'),
      txt: solidColor('color_15'),
    },
    css: {
      '%imageWrapper': 'position:absolute;background-color:[bg];[shd]  [rd]',
      '%panel': '[trns]  position:absolute;right:130px;bottom:20px;left:0;height:50px;',
      '%title': '[fntt]  color:[txt];white-space:nowrap;margin-top:10px;',
      '%description': '[fntds]  color:[txt];white-space:nowrap;max-height:1lh;',
      '%[data-state~="link"] %link': linkBeside('-112px', '39px'),
      ...panelStates('defaultPanelState', 'transIn', 'transOut'),
      '%[data-state~="notShowPanel"] %panel': 'opacity:1;',
    },
  }),
  'wysiwyg.viewer.skins.displayers.SlideShowSloopyDisplayer': extend(floating, {
    parts: [el('div#imageWrapper', {}, el('a#link', {}, picture)), panel()],
    css: {
      '%zoom': fill,
      '%image': '',
      // At the right are the play button and the counter.
      '%panel': `background-color:[bg];[trns]  position:absolute;right:0;bottom:0;left:0;padding-right:90px;${hidden}`,
      '%title': '[fntt]  color:[txt];white-space:nowrap;padding:10px 10px 0 10px;',
      '%description': '[fntds]  color:[txt];white-space:nowrap;padding:10px;',
      '%[data-state~="link"] %link':
        'white-space:nowrap;display:block;padding:0 10px 10px 10px;text-decoration:underline;cursor:pointer;',
    },
  }),
  'wysiwyg.viewer.skins.displayers.SlideTextRightDisplayer': skin({
    parts: below.react,
    params: {
      brw: size('0'),
      rd: radius('0'),
      bgc: color('color_11'),
      ...textParams,
      txt: solidColor('color_15'),
      ...insets('brw'),
    },
    css: {
      '%title,%description': `${ellipsis}white-space:pre-line;`,
      '%imageWrapper': 'position:absolute;',
      '%zoom': inset('[brw]'),
      '%image': '[rd]  border-top-right-radius:0 !important;border-bottom-right-radius:0 !important;',
      '%panel':
        'position:absolute;right:[brw];top:[brw];bottom:[brw];width:220px;padding:10px;background-color:[bgc];' +
        '[rd]  border-top-left-radius:0 !important;border-bottom-left-radius:0 !important;',
      '%title': '[fntt]  color:[txt];',
      '%description,%link': '[fntds]  color:[txt];',
      '%[data-state~="link"] %link': 'text-decoration:underline;cursor:pointer;',
      '%[data-state~="mobileView"] %panel': 'display:none;',
    },
    exports: { ...exports, widthDiff: 240, m_widthDiff: 0 },
  }),
}
