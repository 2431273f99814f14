// Pictures that fill a phone's screen.

import { el, type SkinTable, skin } from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'
import { closing } from '../shared/controls'
import { unseen } from '../shared/rules'

const image = { skin: 'skins.core.ImageSkin' }
export const phoneZoomSkins: SkinTable = {
  'wysiwyg.viewer.skins.TouchMediaZoom': skin({
    parts: [
      el('div#centeredDiv', {}, el('div#swipeStage')),
      el('div#buttonPrev'),
      el('div#buttonNext'),
      el('div#xButton._btn'),
    ],
    css: {
      '%':
        'position:fixed;width:100%;height:100%;-webkit-tap-highlight-color:rgba(0, 0, 0, 0);background-color:#000;' +
        `z-index:${layers.picture};will-change:transform;top:0;right:0;bottom:0;left:0;`,
      '%centeredDiv': 'overflow:visible;width:100%;height:100%;perspective:1px;',
      // Wide pictures are behind the stage, which must let the finger through: a long press saves the picture.
      '%centeredDiv > %swipeStage':
        'display:flex;position:relative;transform-style:preserve-3d;height:100%;pointer-events:none;',
      '%centeredDiv > %swipeStage%_animate': 'transition:transform 0.15s ease-out;',
      '%buttonPrev,%buttonNext': `${unseen}top:50%;`,
      '%buttonNext': 'right:0;',
      '%xButton':
        `position:absolute;overflow:hidden;cursor:pointer;background:no-repeat center/100% ${closing(48)};` +
        `width:48px;height:48px;top:5px;right:5px;`,
      '%xButton%_hidden': 'display:none;',
      '%xButton%_force-hide': 'display:none;',
    },
    exports: { image: { skin: 'wysiwyg.viewer.skins.TouchMediaZoomItem' } },
  }),
  'wysiwyg.viewer.skins.TouchMediaZoomItem': skin({
    parts: [
      el('div#leftFrame'),
      el('div#imageContainer', {}, el('img#lowRes'), el('img#hirRes')),
      el('div#rightFrame'),
      el(
        'div#info',
        {},
        el('p#title._info-field'),
        el('p#description._info-field'),
        el('a#link._info-field._info-link'),
      ),
    ],
    css: {
      // In the stage's own space, a picture that stands behind its frames is as wide as the screen, and not cut off.
      '%': 'position:absolute;height:100%;display:flex;justify-content:center;transform-style:preserve-3d;',
      '%imageContainer,%info > %_info-field': 'pointer-events:auto;',
      '%imageContainer': 'height:100%;will-change:transform;',
      // The text of a picture that didn't load is readable on black.
      '%imageContainer img':
        'color:#fff;font:16px/1.5 Helvetica,sans-serif;text-align:center;position:absolute;margin:auto;top:0;right:0;' +
        'bottom:0;left:0;overflow:hidden;will-change:transform;',
      // It takes all the room, and leaves none for the browser's sign.
      '%imageContainer img::before': 'content:attr(alt);display:grid;place-items:center;height:100%;',
      '%_parallax %imageContainer': 'transform:translateZ(-0.2px) scale(1.2);',
      '%leftFrame,%rightFrame': 'will-change:transform;background:#000;height:110vh;top:-5vh;z-index:1;flex-grow:1;',
      '%info':
        'white-space:pre-wrap;position:absolute;top:60%;left:0;right:0;bottom:0;margin:auto;display:flex;' +
        'flex-direction:column;overflow:auto;overscroll-behavior:contain;' +
        'background:linear-gradient(to bottom, rgba(0, 0, 0, 0) 0%, black 100%);will-change:transform;',
      // Short texts stand at the lower edge, and long ones can be scrolled to their beginning.
      '%info::before': 'content:"";flex:1;',
      '%info > %_info-field':
        'flex:none;text-align:center;color:#fff;margin:0 10px 10px 10px;' +
        'font:normal normal 100 14px/1.5 Helvetica;-webkit-text-size-adjust:100%;-moz-text-size-adjust:100%;' +
        '-ms-text-size-adjust:100%;overflow:hidden;overflow-wrap:break-word;',
      '%info > %_info-field%_info-link': "text-decoration:underline;font-style:italic;font-family:'Times New Roman';",
      '%info > %_info-field%_hidden': 'display:none;',
      '%info%_hidden': 'opacity:0;',
    },
    exports: { image },
  }),
}
