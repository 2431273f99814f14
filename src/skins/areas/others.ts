// Drawn boxes, and those of applications and lists.
import {
  color,
  directory,
  el,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
} from '../../componentsCore/skin-utils/format'
import { bg, brd, content, fill, under } from '../shared/rules'
import { around, background, noEarlyMarks } from './everyday'
import { framedAreas, tapedAreas } from './framed'
import { inlinePopupSkins } from './inlinePopups'
import { ribbonAreas } from './ribbons'
import { shapedAreas } from './shapes'

export const otherAreaSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.area.', { ...ribbonAreas, ...shapedAreas, ...framedAreas }),
  ...tapedAreas,
  ...inlinePopupSkins,
  'wysiwyg.viewer.skins.AreaSkin': skin({
    parts: around(),
    params: { $BorderRadius30: radius('30px'), themeDir: directory('WEB_THEME_DIRECTORY') },
    css: {
      '%bg':
        `${fill}[$BorderRadius30]  background-image:url([themeDir]bg_wood1.jpg);` +
        `box-shadow:0 3px 3px rgba(255, 255, 255, 0.7) inset, -3px -3px 3px rgba(0, 0, 0, 0.6) inset, 0 1px 3px rgba(0, 0, 0, 0.7);`,
      '%inlineContent': fill,
    },
  }),
  'wysiwyg.viewer.skins.apps.DefaultBoxSkin': skin({
    parts: [background, el('div#inlineContent._olo')],
    params: {
      bg: color('#fff'),
      rd: radius('0'),
      shd: shadow('0 1px 1px rgba(0, 0, 0, 0)'),
      brd: color('#333'),
      brw: size('1px'),
    },
    css: {
      '%bg': `${fill}box-sizing:border-box;background-color:[bg];[rd]  [shd]  border:[brw] solid [brd];`,
      '%inlineContent': 'position:relative;',
    },
  }),
  'wysiwyg.viewer.skins.VerticalRepeaterSkin': skin({
    parts: [content],
    params: { brw: size('1px'), brd, bg, pad: size('10px 0'), bgh: color('color_16') },
    css: {
      '%inlineContent': 'border:[brw] solid [brd];',
      '%inlineContent > *': 'border-bottom:[brw] solid [brd];background-color:[bg];padding:[pad] 0;',
      '%inlineContent > [data-islast="true"]': 'border-bottom:0;',
      '%inlineContent > *:hover': 'background-color:[bgh];',
    },
  }),
  'platform.components.skins.AppWidgetLoaderSkin': skin({
    parts: [el('div#loader', {}, el('div._control-preloader'))],
    css: {
      '%': 'display:flex;align-items:center;justify-content:center;',
      ...noEarlyMarks,
      '%_control-preloader':
        'position:relative;width:36px;height:72px;margin-left:-18px;overflow:hidden;transform-origin:100% 50%;' +
        'animation:semi-rotate 1s linear infinite;',
      '%_control-preloader::before,%_control-preloader::after':
        'content:"";position:absolute;top:0;left:0;right:-100%;bottom:0;border:3px solid currentColor;' +
        'border-color:currentColor transparent transparent currentColor;border-radius:50%;' +
        'transform:rotate(-45deg);animation:inner-rotate 0.5s linear infinite alternate;',
      '%_control-preloader::before': 'color:#7fccf7;',
      '%_control-preloader::after': 'color:#3899ec;opacity:0;',
      '@keyframes %inner-rotate': 'to{opacity:1;transform:rotate(115deg);}',
      '@keyframes %semi-rotate':
        '0%{animation-timing-function:ease-out;transform:rotate(180deg);}45%{transform:rotate(198deg);}' +
        '55%{transform:rotate(234deg);}100%{transform:rotate(540deg);}',
    },
  }),
}
