// Pictures that fill a phone's screen, and the photo galleries made for phones.

import { color, el, font, radius, type SkinTable, skin, solidColor, text } from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'
import { arrow, closing } from '../shared/controls'

const image = { skin: 'skins.core.ImageSkin' }
/** Their default values refer to values in the site's own style. */
const photoParams = {
  $overlayBgColor: color('0, 0, 0, 0.8'),
  padding: text('padding1'),
  overlayFontColor: solidColor('255, 255, 255, 1'),
  $fontTitle: font('fontSubTitle'),
  $fontDesc: font('fontText'),
}

export const phoneZoomSkins: SkinTable = {
  'wysiwyg.viewer.skins.TouchMediaZoom': skin({
    parts: [el('div#centeredDiv', {}, el('div#swipeStage')), el('div#xButton._btn')],
    css: {
      '%':
        'position:fixed;width:100%;height:100%;-webkit-tap-highlight-color:rgba(0, 0, 0, 0);background-color:#000;' +
        `z-index:${layers.picture};will-change:transform;top:0;right:0;bottom:0;left:0;`,
      '%centeredDiv': 'overflow:visible;width:100%;height:100%;perspective:1px;',
      '%centeredDiv > %swipeStage': 'display:flex;position:relative;transform-style:preserve-3d;height:100%;',
      '%centeredDiv > %swipeStage%_animate': 'transition:transform 0.15s ease-out;',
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

export const phoneGallerySkins: SkinTable = {
  'skins.core.PhotoFullScreenSkin': skin({
    parts: [
      el('div#img'),
      el('div#controls._hidden', {}, el('div._opacity'), el('div._holder', {}, el('h2#title'), el('div#description'))),
      el('img#infoButton'),
      el('img#exitButton'),
    ],
    params: photoParams,
    css: {
      '%': 'position:relative;width:100%;height:100%;overflow:hidden;',
      '%img': 'position:absolute;',
      '%img > div': 'margin:0;padding:0;position:absolute !important;',
      '%controls': 'position:absolute;bottom:0;width:100%;height:100%;',
      '%_opacity': 'position:absolute;width:100%;height:100%;background-color:[$overlayBgColor];',
      '%_holder': 'position:absolute;bottom:0;padding:[padding];color:[overlayFontColor];',
      '%infoButton,%exitButton': 'position:absolute;top:5px;width:2.5em;height:2.5em;',
      '%infoButton': 'right:5px;',
      '%exitButton': 'left:5px;',
      '%title': '[$fontTitle]',
      '%description': '[$fontDesc]',
    },
    exports: { img: image },
  }),
  'skins.core.PhotoGalleryFullScreenDefaultSkin': skin({
    parts: [
      el('div#imagesContainer'),
      el('div._nav', {}, el('a#nextButton'), el('a#prevButton')),
      el(
        'div#controls._hidden',
        {},
        el('div._opac'),
        el(
          'div._holder',
          {},
          el('div._hide', {}, el('a', {}, el('img#exitButton'))),
          el('div._meta', {}, el('h2#title'), el('div#description')),
        ),
      ),
    ],
    params: photoParams,
    css: {
      '%': 'width:100%;height:100%;overflow:hidden;',
      '%imagesContainer': 'position:absolute;',
      '%imagesContainer > div': 'margin:0;padding:0;position:absolute !important;',
      '%_nav': 'position:relative;height:100%;',
      '%_nav a': 'position:absolute;top:0;bottom:0;width:50px;',
      '%nextButton': `right:0;background:${arrow('right')} no-repeat center;`,
      '%prevButton': `left:0;background:${arrow('left')} no-repeat center;`,
      '%exitButton': 'width:5.5em;height:2.5em;',
      '%controls': 'position:absolute;top:0;width:100%;height:100%;',
      '%_opac': 'position:absolute;width:100%;height:100%;background-color:[$overlayBgColor];',
      '%_holder': 'position:relative;padding:[padding];',
      '%_meta': 'color:[overlayFontColor];',
      '%title': '[$fontTitle]',
      '%description': '[$fontDesc]',
    },
    exports: { imageSkinClassName: 'skins.core.ImageSkin' },
  }),
  'skins.core.PhotoGalleryGridDefaultSkin': skin({
    parts: [el('span#imagesContainer')],
    params: {
      componentSpacing: text('componentSpacing'),
      thumbSpacing: text('thumbSpacing'),
      $thumbBorderRadius: radius('radiusThumb'),
      borderThumb: text('borderThumb'),
    },
    css: {
      '%': 'text-align:center;overflow:hidden;margin-bottom:[componentSpacing];',
      '%imagesContainer': 'margin:0 auto;',
      '%imagesContainer div': 'float:left;',
      '%imagesContainer div[comp="core%_components%_Image"]':
        'margin:0 [thumbSpacing] [thumbSpacing] [thumbSpacing];[$thumbBorderRadius]  border:[borderThumb];',
    },
    exports: {
      itemSkinClassName: 'skins.core.ImageSkin',
      fullScreenViewSkinClassName: 'mobile.core.skins.PhotoGalleryFullScreenDefaultSkin',
    },
  }),
}
