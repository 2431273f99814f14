// Skins of installed applications: their frames, the overlays while they load or after they fail, and their windows.

import { color, el, radius, type SkinTable, shadow, skin } from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'
import { closing, dark } from '../shared/controls'

const fonts =
  '"Helvetica Neue","HelveticaNeueW01-55Roma","HelveticaNeueW02-55Roma","HelveticaNeueW10-55Roma",Helvetica,Arial,sans-serif'
const overlays = {
  preloaderOverlay: { skin: 'wysiwyg.viewer.skins.TPAPreloaderSkin', styleGroup: 'preloaderStyleGroup' },
  unavailableMessageOverlay: {
    skin: 'wysiwyg.viewer.skins.TPAUnavailableMessageOverlaySkin',
    styleGroup: 'tpaUnavailableMessageOverlaySkinStyleGroup',
  },
}
const frame = [el('iframe#iframe'), el('div#overlay')]
const overlayRoot = 'position:absolute;top:0;left:0;color:#373737;width:100%;height:100%;'

const badge = el(
  'svg',
  { width: 22, height: 23, viewBox: '0 0 22 23' },
  el('title', {}, '!'),
  el('path', {
    fill: '#174165',
    fillRule: 'evenodd',
    d: 'M11 .5a11 11 0 1 1 0 22 11 11 0 0 1 0-22zm0 1.5a9.5 9.5 0 1 0 0 19 9.5 9.5 0 0 0 0-19zm-1 4.5h2v7.5h-2zm0 9.5h2v2h-2z',
  }),
)

export const appFrameSkins: SkinTable = {
  'wysiwyg.viewer.skins.TPAModalSkin': skin({
    parts: [
      el('div#blockingLayer'),
      el(
        'div#dialog',
        { role: 'dialog', tabIndex: 0 },
        el(
          'div#frameWrap',
          {},
          el('iframe#iframe', { allowFullScreen: true, frameBorder: 0 }),
          el('div#errorMessage'),
          el('button#xButton', { title: 'Close modal', 'aria-label': 'Close modal' }),
        ),
        el('span#end'),
      ),
    ],
    params: { rd: radius('1px'), 'bg-block': color('#555', { mutate: { alpha: 0.75 } }) },
    css: {
      '%': `position:fixed;width:100%;height:100%;z-index:${layers.applicationWindows};`,
      '%blockingLayer':
        'background-color:[bg-block];position:fixed;top:0;right:0;bottom:0;left:0;width:100%;height:100%;' +
        'overflow:hidden;z-index:999;',
      '%[data-state~="mobile"] %blockingLayer': 'display:none;',
      '%[data-state~="mobile"] %dialog': 'position:fixed;top:0;left:0;width:100%;height:100%;margin:0;',
      '%dialog':
        'position:fixed;top:50%;left:50%;width:200px;height:200px;margin-top:-100px;margin-left:-100px;z-index:1000;',
      '%frameWrap':
        'overflow:hidden;background:#fff;width:100%;height:100%;position:relative;z-index:1001;border:1px solid #e8e2e2;',
      '%iframe': 'position:absolute;width:100%;height:100%;[rd]',
      '%xButton':
        'position:absolute;z-index:1002;margin-top:4px;right:9px;font-family:courier;font-size:24px;' +
        'font-weight:bold;cursor:pointer;color:#a1a1a1;',
      '%xButton:hover': 'color:#373737;',
      // Room for a finger.
      '%[data-state~="mobile"] %xButton:before': 'content:"";position:absolute;inset:-4px -9px -10px -21px;',
    },
  }),
  'wysiwyg.viewer.skins.TPAWidgetSkin': skin({
    parts: frame,
    css: {
      '%': 'overflow:hidden;',
      '% iframe': 'position:absolute;width:100%;height:100%;overflow:hidden;',
      '% iframe:-webkit-full-screen': 'min-height:auto !important;',
    },
    exports: overlays,
  }),
  'wysiwyg.viewer.skins.TPASectionSkin': skin({
    parts: frame,
    css: {
      '%iframe': 'overflow:hidden;position:absolute;width:100%;height:100%;display:block;',
      '%[data-state~="iframeNotShown"] %iframe': 'display:none;',
      '%[data-state~="iframeRenderedInvisible"] %iframe': 'visibility:hidden;',
    },
    exports: overlays,
  }),
  'wysiwyg.viewer.skins.TPAPreloaderSkin': skin({
    parts: [el('div#content', {}, el('div#preloader'), el('span#loadingText'))],
    css: { '%': overlayRoot, '%content': 'width:100%;height:100%;' },
  }),
  'wysiwyg.viewer.skins.TPAUnavailableMessageOverlaySkin': skin({
    parts: [
      el(
        'div#content',
        {},
        el('div#iconContainer', {}, el('img#unavailableIcon')),
        el('div#textTitle'),
        el(
          'div#textContainer',
          {},
          el('span#text'),
          el('a#reloadButton'),
          el('span#dismissButton', {}, el('a', {}, 'Dismiss')),
        ),
      ),
    ],
    css: {
      '%': overlayRoot,
      '%content':
        'width:100%;height:100%;background:rgba(255, 255, 255, 0.9);font-size:0;display:flex;flex-direction:column-reverse;',
      '%textContainer':
        `color:#373737;font-family:${fonts};font-size:14px;display:inline-block;width:100%;` +
        `margin:auto 0;text-align:center;`,
      '%reloadButton': 'display:inline-block;',
      '%reloadButton::after': 'content:"";position:absolute;inset:0;',
      '% a': 'color:#0099FF;text-decoration:underline;cursor:pointer;',
      '%iconContainer,%dismissButton,%textTitle': 'display:none;',
      '%[data-state~="hideOverlay"]': 'display:none;',
    },
  }),
  'wysiwyg.viewer.skins.TPAPopupSkin': skin({
    parts: [
      el(
        'div#frameWrap',
        {},
        el('button#closeButton', { type: 'button', title: 'Close', 'aria-label': 'Close' }),
        el('iframe#iframe'),
        el('span#end'),
      ),
    ],
    params: { shd: shadow('4px 4px 15px rgba(0, 0, 0, 0.4)'), rd: radius('3px') },
    css: {
      '%': `background:#fff;overflow:hidden;z-index:${layers.applicationPopups};[shd]  [rd]`,
      '%iframe': 'width:100%;height:100%;position:absolute;z-index:1000;',
      '%closeButton':
        `width:24px;height:24px;position:absolute;top:10px;right:10px;z-index:1001;cursor:pointer;` +
        `border:0;padding:0;background:transparent ${closing(24, { color: dark })} no-repeat right top;`,
    },
  }),
  'wysiwyg.viewer.skins.TPAWidgetNativeSkin': skin({
    exports: { TPAWidgetNativeDeadcomp: { skin: 'wysiwyg.viewer.skins.TPAWidgetNativeDeadcompSkin' } },
  }),
  'wysiwyg.viewer.skins.TPAWidgetNativeDeadcompSkin': skin({
    parts: [
      el(
        'div#content',
        {},
        el('div#iconContainer', {}, badge),
        el('div#textContainer', {}, el('div#textTitle'), el('div#text')),
      ),
    ],
    css: {
      '%content': `font-family:${fonts};font-size:14px;margin-top:5px;line-height:1.43;`,
      '%content > div': 'padding-left:17px;',
      '%textContainer': 'word-wrap:break-word;max-width:206px;color:#174165;',
      '%textTitle': 'font-weight:500;',
      '%text': 'font-weight:300;',
    },
  }),
}
