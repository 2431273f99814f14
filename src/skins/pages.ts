// Page boxes, the site's background, and full-width strips with a picture.
import { color, el, extend, radius, shadow, size, skin, solidColor, type SkinTable } from '../componentsCore/skin-utils/format'
import { liftedShadow, roughEdges, shadowPieces } from './frames'
import { fill, inset, mobileInset, tdr, under } from './shared'

const content = el('div#inlineContent')
const parts = [el('div#bg'), content]
const bg = color('color_11')
const border = { brw: size('1px'), brd: color('color_15') }
const shd = shadow('0 1px 4px rgba(0, 0, 0, 0.6)')

/** On phones the box keeps a margin, its content does not. */
const raised = { css: { '%inlineContent': `${fill}bottom:20px;` }, exports: { paddingBottom: '20px' } }

const page = skin({
  parts,
  params: { bg },
  css: { '%bg': `overflow:hidden;${fill}background-color:[bg];`, ...mobileInset('%bg'), ...raised.css },
  exports: raised.exports,
})
const shadowPage = (edge: 'top' | 'bottom') =>
  skin({
    parts: [el('div#bg', {}, ...shadowPieces(edge).parts, el('div._bg')), content],
    params: { tdr, bg, ...border },
    css: {
      '%bg': fill,
      ...shadowPieces(edge).css,
      '%_bg': `${fill}background-color:[bg];border:[brw] solid [brd];`,
      ...mobileInset('%_bg'),
      ...raised.css,
    },
    exports: raised.exports,
  })

const looks: SkinTable = {
  BasicPageSkin: page,
  BorderPageSkin: extend(page, {
    params: { ...border, rd: radius('5px'), shd },
    css: { '%bg': `border:[brw] solid [brd];${fill}background-color:[bg];[rd]  [shd]  box-sizing:border-box;` },
  }),
  InnerShadowPageSkin: skin({
    parts,
    params: { rd: radius('5px'), bg, ...border, shd: shadow('inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75)') },
    css: {
      '%bg': `[rd]  ${fill}background-color:[bg];border:solid [brd] [brw];[shd]`,
      '%inlineContent': 'position:absolute;width:100%;height:100%;',
      ...mobileInset('%bg'),
    },
  }),
  LiftedBottomPageSkin: shadowPage('bottom'),
  LiftedTopPageSkin: shadowPage('top'),
  LiftedShadowPageSkin: skin({
    parts: [el('div#bg', {}, el('div._bg'), ...liftedShadow.parts), content],
    params: { bg, rd: radius('5px'), ...border, tdr },
    css: {
      '%bg': fill,
      '%_bg': `${fill}background-color:[bg];[rd]  border:[brw] solid [brd];`,
      ...mobileInset('%_bg'),
      ...liftedShadow.css,
      ...raised.css,
    },
    exports: raised.exports,
  }),
  NoMarginPageSkin: skin({ parts, params: { bg }, css: { '%bg': `overflow:hidden;${fill}background-color:[bg];`, ...raised.css }, exports: raised.exports }),
  ResponsivePageWithColorBG: skin({ parts, params: { bg }, css: { '%bg': `${fill}background-color:[bg];` } }),
  ShinyIPageSkin: extend(page, {
    params: { rd: radius('5px'), shd, ...border, tdr },
    css: {
      '%bg': `${fill}background-color:[bg];[rd]  [shd]  border:[brw] solid [brd];background-image:url([tdr]apple_box.png);background-repeat:repeat-x;background-position:0 0;box-sizing:border-box;`,
    },
  }),
  SloopyPageSkin: skin({
    parts: [el('div#bg', {}, el('div._bg'), el('div._bg2')), content],
    params: { tdr, bg },
    css: {
      '%_bg,%_bg2': inset('3px'),
      '%_bg': 'background-color:[bg];',
      ...roughEdges('%_bg', '%_bg2', 10, 8),
      '%inlineContent': 'position:absolute;top:3px;bottom:3px;left:3px;width:100%;',
    },
  }),
  ThreeDeePageSkin: skin({
    parts: [el('div#bg', {}, el('div._innerbg')), content],
    params: { brd: color('color_15'), rd: radius('5px'), brw: size('1px'), bg, shc: solidColor(['bg'], { mutate: { brightness: 0.5 } }) },
    css: {
      '%bg': `${fill}background:[brd];[rd]  box-shadow:1px 1px [shc], 3px 3px [shc], 5px 5px [shc], 7px 7px [shc], 9px 9px [shc];`,
      '%_innerbg': `${inset('[brw]')}background-color:[bg];[rd]`,
      '%inlineContent': fill,
    },
  }),
  TransparentPageSkin: skin({ parts, css: { '%bg': fill, ...mobileInset('%bg'), '%inlineContent': fill } }),
}

export const pageSkins: SkinTable = under('wysiwyg.viewer.skins.page.', looks)

/** The previous background stays while the next one fades in. */
const layers = (when: string) => el(`div#${when}`, {}, ...['Image', 'Video', 'Overlay'].map(layer => el(`div#${when}${layer}`)))

const bands = { brwt: size('0'), brd: color('color_15'), brwb: size('0') }
const bandBorders = 'border-top:[brwt] solid [brd];border-bottom:[brwb] solid [brd];box-sizing:border-box;'
const bevel = 'background-image:url([tdr]bevel_300.png);background-repeat:repeat-x;'
const innerGlow = 'rgba(255, 255, 255, 0.592157) 0 4px 6px -4px inset, rgba(255, 255, 255, 0.592157) 0 1px 0 0 inset, rgba(255, 255, 255, 0.901961) 0 -5px 5px -5px inset'

export const backgroundSkins: SkinTable = {
  'wysiwyg.viewer.skins.siteBackgroundSkin': skin({ parts: [layers('previous'), layers('current')], css: { '%': 'width:100%;position:absolute;' } }),
  'skins.viewer.backdrop.backdropBaseSkin': skin({}),
  'skins.viewer.bgImage.bgImageSkin': skin({}),
  'skins.viewer.bgMedia.bgMediaSkin': skin({}),
  'skins.viewer.bgOverlay.bgOverlaySkin': skin({ parts: [el('div#overlay')] }),
  'skins.viewer.bgVideo.html5VideoSkin': skin({
    parts: [el('video#video', { role: 'presentation' }), el('div#poster')],
    exports: { poster: { skin: 'skins.core.ImageNewSkinZoomable' } },
  }),
  'skins.viewer.bgVideo.iframeVideoSkin': skin({
    parts: [el('div#video'), el('div#poster')],
    exports: { poster: { skin: 'skins.core.ImageNewSkinZoomable' } },
  }),
  'skins.viewer.bgVideo.webglMediaSkin': skin({ parts: [el('canvas#canvas')] }),

  'skins.viewer.bgimagestrip.BgImageStripSkin': skin({
    parts,
    params: { bg, shd: shadow('0 0 5px rgba(0, 0, 0, 0.7)'), ...bands },
    css: { '%bg': `background-color:[bg];[shd]  ${fill}${bandBorders}`, '%inlineContent': fill },
  }),
  'skins.viewer.bgimagestrip.BevelScreenSkin': skin({
    parts: [el('div#bg'), el('div._bgtwo'), content],
    params: { bg: color('color_13'), ...bands, shd: shadow(innerGlow), tdr },
    css: { '%bg,%_bgtwo,%inlineContent': fill, '%bg': `background-color:[bg];${bandBorders}`, '%_bgtwo': `[shd]  top:[brwt];bottom:[brwb];${bevel}` },
  }),
  'skins.viewer.bgimagestrip.DefaultScreenSkin': skin({
    parts: [el('div._bgbottom'), ...parts],
    params: {
      ...bands, bg, tdr,
      shd: shadow('inset 0 1px 1px rgba(255, 255, 255, 0.6), inset 0 -1px 1px rgba(0, 0, 0, 0.6), 0 0 5px rgba(0, 0, 0, 0.6)'),
    },
    css: {
      '%bg': `${fill}${bandBorders}`,
      '%_bgbottom': `background-color:[bg];[shd]  position:absolute;left:0;right:0;top:[brwt];bottom:[brwb];${bevel}`,
      '%inlineContent': fill,
    },
  }),
  'skins.viewer.bgimagestrip.DoubleBorderScreenSkin': skin({
    parts: [el('div#bg'), el('div._outer', {}, el('div._inner')), content],
    params: {
      bg, bgPosition: size('0'), shd: shadow('0 0 5px rgba(0, 0, 0, 0.7)'), bordersPosition: size('6'), outerLineSize: size('3'), brd: color('color_15'),
      lineGap: size('5'), innerLineSize: size('1'), brd2: color('color_14'),
    },
    css: {
      '%bg': 'background-color:[bg];position:absolute;top:[bgPosition];right:0;bottom:[bgPosition];left:0;[shd]',
      '%_outer':
        'position:absolute;top:[bordersPosition];right:0;bottom:[bordersPosition];left:0;border-top:[outerLineSize] solid [brd];border-bottom:[outerLineSize] solid [brd];',
      '%_inner':
        'position:absolute;top:[lineGap];right:0;bottom:[lineGap];left:0;border-top:[innerLineSize] solid [brd2];border-bottom:[innerLineSize] solid [brd2];',
      '%inlineContent': fill,
    },
  }),
  'skins.viewer.bgimagestrip.IronScreenSkin': skin({
    parts: [el('div#bg'), el('div._bgtwo'), content],
    params: { bg, shadow: shadow(innerGlow), shd: shadow('0 0 5px rgba(0, 0, 0, 0.7)'), tdr },
    css: {
      '%bg': `${fill}background-color:[bg];[shadow]`,
      '%_bgtwo': `${fill}[shd]  background-image:url([tdr]ironpatern.png);`,
      '%inlineContent': fill,
    },
  }),
}
