// Page boxes and full-width strips with shadows, drawn edges, bevels and iron.
import {
  color,
  el,
  extend,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { doubleBorder, liftedShadow, roughEdges, shadowPieces } from '../shared/frames'
import { bg, content, fill, inset, mobileInset, shd, tdr, thickness, under } from '../shared/rules'
import { border, page, parts, raised, stripBorders } from './everyday'

/**
 * Defines page boxes and full-width strips as tables of skins, each with its parts, default
 * parameters and CSS, and joins them in one exported table. The CSS names a value in square
 * brackets, which has to be a key of the same skin's `params`. Colours and sizes stand after a
 * property, but `[rd]` and `[shd]` stand alone without a semicolon, so they must bring whole
 * declarations. The page skins here share pieces with the everyday ones, such as the border and
 * the room below the content. `shadowPage` needs the same edge for the shadow's parts and for
 * their CSS, or the rules would miss the elements.
 */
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

/**
 * In `ThreeDeePageSkin`, the border is no CSS border: the outer box is painted with `[brd]`, and
 * the inner one, inset by `[brw]`, leaves a 1px rim of it by default. Its depth comes from five
 * hard shadows at 1, 3, 5, 7 and 9px, in a colour derived from `bg` with a brightness of 0.5, so
 * it follows the page's colour.
 */
const pages: SkinTable = {
  InnerShadowPageSkin: skin({
    parts,
    params: {
      rd: radius('5px'),
      bg,
      ...border,
      shd: shadow('inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75)'),
    },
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
  ShinyIPageSkin: extend(page, {
    params: { rd: radius('5px'), shd, ...border, tdr },
    css: {
      '%bg':
        `${fill}background-color:[bg];[rd]  [shd]  border:[brw] solid [brd];` +
        `background-image:url([tdr]apple_box.png);background-repeat:repeat-x;background-position:0 0;` +
        `box-sizing:border-box;`,
    },
  }),
  SloopyPageSkin: skin({
    parts: [el('div#bg', {}, el('div._bg'), el('div._bg2')), content],
    params: { tdr, bg },
    css: {
      // Without a position, the page's box would be as wide as the window. The edges that reach out of it are paint.
      '%bg': `${fill}contain:layout;`,
      '%_bg,%_bg2': inset('3px'),
      '%_bg': 'background-color:[bg];',
      ...roughEdges('%_bg', '%_bg2', 10, 8),
      // With the full width, it would reach out of the window.
      '%inlineContent': 'position:absolute;top:3px;bottom:3px;left:3px;width:calc(100% - 3px);',
    },
  }),
  ThreeDeePageSkin: skin({
    parts: [el('div#bg', {}, el('div._innerbg')), content],
    params: {
      brd: color('color_15'),
      rd: radius('5px'),
      brw: size('1px'),
      bg,
      shc: solidColor(['bg'], { mutate: { brightness: 0.5 } }),
    },
    css: {
      '%bg': `${fill}background:[brd];[rd]  box-shadow:1px 1px [shc], 3px 3px [shc], 5px 5px [shc], 7px 7px [shc], 9px 9px [shc];`,
      '%_innerbg': `${inset('[brw]')}background-color:[bg];[rd]`,
      '%inlineContent': fill,
    },
  }),
}

/**
 * A skin that uses this must have `tdr` in its `params`, since the address of the picture starts
 * with it. The picture is repeated sideways only, so it forms a single row at the top of the
 * layer.
 */
const bevel = 'background-image:url([tdr]bevel_300.png);background-repeat:repeat-x;'
/**
 * The offset and the negative spread cancel each other out at one edge: 4px - 4px puts the first
 * shadow's edge right at the top, and 5px - 5px puts the third one's at the bottom. At the sides,
 * the edges lie 4px and 5px outside, so hardly any glow shows there. The second shadow is a sharp
 * line of 1px at the top.
 */
const innerGlow =
  'rgba(255, 255, 255, 0.592157) 0 4px 6px -4px inset, rgba(255, 255, 255, 0.592157) 0 1px 0 0 inset, ' +
  'rgba(255, 255, 255, 0.901961) 0 -5px 5px -5px inset'

/**
 * The order of parts decides what lies on top: `DefaultScreenSkin` has its coloured layer first,
 * below `bg`, which draws just the borders. In `BevelScreenSkin`, the shared rule with `fill` must
 * stay before the rule for `_bgtwo`, whose `top` and `bottom` then win and keep the bevel between
 * the borders.
 */
const strips: SkinTable = {
  BevelScreenSkin: skin({
    parts: [el('div#bg'), el('div._bgtwo'), content],
    params: { bg: color('color_13'), ...thickness, shd: shadow(innerGlow), tdr },
    css: {
      '%bg,%_bgtwo,%inlineContent': fill,
      '%bg': `background-color:[bg];${stripBorders}`,
      '%_bgtwo': `[shd]  top:[brwt];bottom:[brwb];${bevel}`,
    },
  }),
  DefaultScreenSkin: skin({
    parts: [el('div._bgbottom'), ...parts],
    params: {
      ...thickness,
      bg,
      tdr,
      shd: shadow(
        'inset 0 1px 1px rgba(255, 255, 255, 0.6), inset 0 -1px 1px rgba(0, 0, 0, 0.6), 0 0 5px rgba(0, 0, 0, 0.6)',
      ),
    },
    css: {
      '%bg': `${fill}${stripBorders}`,
      '%_bgbottom': `background-color:[bg];[shd]  position:absolute;left:0;right:0;top:[brwt];bottom:[brwb];${bevel}`,
      '%inlineContent': fill,
    },
  }),
  DoubleBorderScreenSkin: skin({
    parts: [el('div#bg'), ...doubleBorder.parts, content],
    params: { ...doubleBorder.params, bg, shd: shadow('0 0 5px rgba(0, 0, 0, 0.7)') },
    css: {
      '%bg': 'background-color:[bg];position:absolute;top:[bgPosition];right:0;bottom:[bgPosition];left:0;[shd]',
      ...doubleBorder.css,
      '%inlineContent': fill,
    },
  }),
  IronScreenSkin: skin({
    parts: [el('div#bg'), el('div._bgtwo'), content],
    params: { bg, shadow: shadow(innerGlow), shd: shadow('0 0 5px rgba(0, 0, 0, 0.7)'), tdr },
    css: {
      '%bg': `${fill}background-color:[bg];[shadow]`,
      '%_bgtwo': `${fill}[shd]  background-image:url([tdr]ironpatern.png);`,
      '%inlineContent': fill,
    },
  }),
}

/** The layers behind a component's content, for external packages. Our own components use plain elements. */
const layers: SkinTable = {
  'skins.viewer.backdrop.backdropBaseSkin': skin({}),
  'skins.viewer.bgImage.bgImageSkin': skin({}),
  'skins.viewer.bgMedia.bgMediaSkin': skin({}),
  'skins.viewer.bgOverlay.bgOverlaySkin': skin({ parts: [el('div#overlay')] }),
  'skins.viewer.bgVideo.html5VideoSkin': skin({
    parts: [el('video#video', { role: 'presentation' }), el('div#poster')],
    exports: { poster: { skin: 'skins.core.ImageNewSkinZoomable' } },
  }),
  'skins.viewer.bgVideo.webglMediaSkin': skin({ parts: [el('canvas#canvas')] }),
}

/**
 * The background layers are added as they are, because their keys are already full names, while
 * pages and strips get their prefix here. With equal names, the later entry would win.
 */
export const otherPageSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.page.', pages),
  ...under('skins.viewer.bgimagestrip.', strips),
  ...layers,
}
