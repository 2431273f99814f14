// Drawn strips: bevels, frames, lifted edges, pictures of wood and iron.
import {
  color,
  el,
  extend,
  type Rules,
  radius,
  type SkinDefinition,
  type SkinNode,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { type Decoration, doubleBorder, liftedShadow, shadowPieces } from '../shared/frames'
import {
  bandBorders,
  bg,
  brd,
  content,
  fill,
  inset,
  mobileInset,
  pattern,
  tdr,
  thickness,
  under,
} from '../shared/rules'
import {
  always,
  band,
  bandShadow,
  betweenBorders,
  blank,
  box,
  boxRule,
  column,
  layeredBand,
  ownColumn,
  placed,
  plainParts,
  shadowedBand,
} from './everyday'

/** The content leaves room for an edge, where the site places components itself. */
const within = (edge: string): Rules => ({ ...placed, [`${ownColumn} > %inlineContent`]: inset(edge) })

/** A part as wide as the site's column, whatever the window. */
const asColumn = (part: string): Rules => ({
  [part]: `${fill}width:980px;margin:auto;`,
  [`%[data-state~="mobileView"] ${part}`]: 'width:320px;',
})
/**
 * A band with shadows around the site's column. It cuts them off at the window's edge, or the page would scroll
 * sideways.
 */
const bandWith = (shadows: Decoration): SkinNode =>
  el('div#screenWidthBackground', {}, el('div._shadows', {}, ...shadows.parts))
/**
 * Goes with `bandWith` and has to be spread after `placed`, whose rule for the band it replaces.
 * `clip` works on the horizontal axis alone, while `hidden` would turn the visible vertical
 * overflow into `auto` and so cut off or scroll the shadows above and below the strip. The shadows
 * get a holder of 980px, centred by its automatic margins, or of 320px on phones, so they line up
 * with the column and not with the window.
 */
const bandWithRules = (shadows: Decoration): Rules => ({
  '%screenWidthBackground': `${fill}overflow-x:clip;`,
  ...asColumn('%_shadows'),
  ...shadows.css,
})

/** A frame of the colour `brd` around a box of the colour `bg`, with shadows behind one edge. */
const liftedEdge = (edge: 'top' | 'bottom'): SkinDefinition => {
  // One call gives both the elements and their rules, and both must go into the same skin: the
  // parts through `bandWith`, the rules through `bandWithRules`. The frame is no CSS border.
  // `_border` is filled with `brd`, and `_bg` lies inside it at a distance of `brw`, so 4px leave
  // a ring of 4px and the default of 0 leaves none. A translucent `bg` lets the frame's colour
  // show through. On phones the frame is narrowed by 10px at both sides and `%_shadow` is hidden.
  const shadows = shadowPieces(edge)
  return skin({
    parts: [bandWith(shadows), column(el('div#bg', {}, el('div._border', {}, el('div._bg'))), content)],
    params: { brd, brw: size('0'), bg, tdr },
    css: {
      ...placed,
      ...bandWithRules(shadows),
      '%bg': fill,
      '%_border': `${fill}background-color:[brd];`,
      '%_bg': `${inset('[brw]')}background-color:[bg];`,
      ...mobileInset('%_border'),
      '%[data-state~="mobileView"] %_shadow': 'display:none;',
    },
  })
}

/**
 * The edge chooses both the picture and its place: `top` gives `gradient_top_white.png` at `0 0`,
 * `bottom` gives `gradient_bottom_white.png` at `0 100%`. They must change together, or the
 * picture would lie along the opposite edge. It is repeated sideways only, so beyond its height
 * the band shows `bgc`. Colour and picture share one shorthand, since a second `background` would
 * reset the first.
 */
const gradient = (edge: 'top' | 'bottom'): SkinDefinition =>
  skin({
    parts: plainParts,
    params: { tdr, bgc: bg },
    css: {
      ...placed,
      '%screenWidthBackground': `${fill}background:[bgc] url([tdr]gradient_${edge}_white.png) repeat-x 0 ${edge === 'top' ? '0' : '100%'};`,
      '%bg': fill,
    },
  })

/** A soft shadow line outside the band, in three pieces. */
const shadowLine = (edge: 'top' | 'bottom', [left, right, center]: [string, string, string]): Rules => ({
  '%_ln': `position:absolute;${edge}:-14px;height:14px;min-height:14px;background-image:url([tdr]shadow${edge}.png);`,
  '%_left': `background-position:0 ${left};width:100px;left:0;`,
  '%_right': `background-position:100% ${right};width:100px;right:0;`,
  '%_center': `background-position:0 ${center};left:100px;right:100px;`,
})
/**
 * Each piece has two classes: `_ln` for what the pieces share and one for its own side. The ends
 * are 100px wide and the centre takes the rest, 780px of 980px. Mind the order: here the centre
 * stands second, but `shadowLine` takes its offsets as left, right, center. The offsets choose a
 * row of the picture: for the bottom edge, `-29px` shows the ends from 29px down and `0` shows the
 * centre from the top. Two skins use these same elements, so a change reaches both.
 */
const linePieces = ['left', 'center', 'right'].map(side => el(`div._${side}._ln`))
/**
 * Params of the two skins with a shadow line. `tdr` is needed by the pieces' pictures, `bg` and
 * `shd` by `shadowedBand`, and `thickness` by both that text and `betweenBorders`. `bgctr` fills
 * the box in the column and has the same default as `bg`, so the box only stands out from the band
 * once one of them is set.
 */
const shadowed = { tdr, bg, shd: bandShadow, ...thickness, bgctr: bg }

/**
 * Spreads of `placed`, `within` or `always` come first, so that a look's own rules can replace
 * theirs. `GrassScreen` and `WoodScreen` start from `always`, because they place the column and
 * its content themselves. Where a picture lies over a colour of its own param, as in
 * `AppleScreen`, it is set by `background-image`, which keeps the colour. In `SimpleScreen` the
 * box is 10px and the content 20px from the edge, which leaves 10px between them. `ThreeDeeScreen`
 * derives `shc` from the param `bg`, so the stepped shadow follows a site's own colour.
 */
const looks: SkinTable = {
  AppleScreen: skin({
    parts: plainParts,
    params: { ...box, tdr },
    css: {
      ...within('[brw]'),
      '%bg': `${boxRule}background-image:url([tdr]apple_box.png);background-repeat:repeat-x;background-position:0 0;`,
    },
  }),
  BevelScreen: skin({
    parts: [layeredBand, column(el('div#bg'), content)],
    params: {
      bg,
      ...thickness,
      tdr,
      shd: shadow(
        'inset 0 1px 1px rgba(255, 255, 255, 0.6), inset 0 -1px 1px rgba(0, 0, 0, 0.6), 0 0 5px rgba(0, 0, 0, 0.6)',
      ),
    },
    css: {
      ...placed,
      '%_bg': `${fill}[shd]  background-color:[bg];${bandBorders}background-image:url([tdr]bevel_300.png);background-repeat:repeat-x;`,
      '%bg': betweenBorders,
      ...mobileInset('%bg'),
    },
  }),
  DoubleBorderScreen: skin({
    parts: [el('div#screenWidthBackground', {}, el('div._bg'), ...doubleBorder.parts), column(content)],
    params: { ...doubleBorder.params, bg, shd: bandShadow },
    css: {
      ...placed,
      '%_bg': 'position:absolute;top:[bgPosition];right:0;bottom:[bgPosition];left:0;background-color:[bg];[shd]',
      ...doubleBorder.css,
    },
  }),
  GradientBottomScreen: gradient('bottom'),
  GradientTopScreen: gradient('top'),
  GrassScreen: skin({
    parts: [el('div#screenWidthBackground._grass'), column(el('div#bg'), content)],
    params: {
      bgc: bg,
      $BorderRadius: radius('10px'),
      $boxShadow: shadow('0 1px 3px rgba(0, 0, 0, 0.8)'),
      baseThemeDir: tdr,
    },
    css: {
      ...always,
      '%screenWidthBackground': `${fill}background-image:url([baseThemeDir]bg_grass.jpg);`,
      '%centeredContent': 'left:0;height:100%;',
      '%bg':
        'position:absolute;top:10px;right:0;bottom:10px;left:0;background-color:[bgc];[$BorderRadius]  [$boxShadow]',
      [`${ownColumn} > %inlineContent`]: 'position:absolute;top:50px;right:0;bottom:50px;left:0;',
    },
  }),
  GridScreen: skin({
    parts: plainParts,
    params: { bg, xxx: color('color_1'), tdr },
    css: {
      ...placed,
      '%screenWidthBackground': `${fill}background-color:[bg];${pattern}`,
      '%bg': `${fill}background:#fff url([tdr]grid.png) repeat-y 50% 0;`,
    },
  }),
  InnerShadowScreen: skin({
    parts: [band, column(el('div#bg._border', {}, el('div._bg')), content)],
    params: {
      brd,
      rd: radius('0'),
      brw: size('0'),
      bg,
      shd: shadow('inset 0 1px 2px rgba(0, 0, 0, 0.6), inset 0 -1px 1px rgba(255, 255, 255, 0.75)'),
    },
    css: {
      ...placed,
      '%_border': `${fill}background:[brd];[rd]`,
      ...mobileInset('%_border'),
      '%_bg': `${inset('[brw]')}background-color:[bg];[rd]  [shd]`,
    },
  }),
  IronScreen: skin({
    parts: [layeredBand, column(content)],
    params: {
      bg,
      shd: bandShadow,
      tdr,
      shadow: shadow(
        'inset 0 4px 6px -4px rgba(255, 255, 255, 0.59), inset 0 1px 0 0 rgba(255, 255, 255, 0.59), ' +
          'inset 0 -5px 5px -5px rgba(255, 255, 255, 0.9)',
      ),
    },
    css: {
      ...placed,
      '%screenWidthBackground': `${fill}background-color:[bg];[shd]  background-image:url([tdr]ironpatern.png);`,
      '%_bg': '[shadow]',
      ...mobileInset('%_bg'),
    },
  }),
  LiftedBottomScreen: liftedEdge('bottom'),
  LiftedShadowScreen: skin({
    parts: [bandWith(liftedShadow), column(el('div#bg'), content)],
    params: { ...box, tdr },
    css: { ...within('[brw]'), ...bandWithRules(liftedShadow), '%bg': boxRule },
  }),
  LiftedTopScreen: liftedEdge('top'),
  ShadowBottomScreen: skin({
    parts: [el('div#centerArea', {}, ...linePieces), layeredBand, column(el('div#bg'), content)],
    params: shadowed,
    css: {
      ...placed,
      ...asColumn('%centerArea'),
      ...shadowLine('bottom', ['-29px', '-29px', '0']),
      '%_bg': shadowedBand,
      '%bg': `${betweenBorders}background-color:[bgctr];`,
      ...mobileInset('%bg'),
    },
  }),
  ShadowScreen: extend(blank, {
    params: { shd: shadow('0 0 5px rgba(0, 0, 0, 0.5)'), bgc: bg, clr: brd, xxx: bg, tdr },
    css: { '%bg': `${fill}[shd]  background-color:[bgc];border:1px solid [clr];${pattern}` },
  }),
  ShadowTopScreen: skin({
    parts: [layeredBand, column(el('div#bg', {}, ...linePieces), content)],
    params: shadowed,
    css: {
      ...placed,
      ...shadowLine('top', ['0', '0', '14px']),
      '%_bg': shadowedBand,
      '%bg': `${betweenBorders}background-color:[bgctr];`,
    },
  }),
  SimpleScreen: skin({
    parts: plainParts,
    params: { bgc1: bg, bgc2: bg, rd: radius('5px'), shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)') },
    css: {
      ...within('20px'),
      '%screenWidthBackground': `${fill}background-color:[bgc1];`,
      '%bg': 'position:absolute;top:10px;right:0;bottom:10px;left:0;background-color:[bgc2];[rd]  [shd]',
    },
  }),
  ThreeDeeScreen: skin({
    parts: [band, column(el('div#bg', {}, el('div._bg', {}, el('div._border'))), content)],
    params: { brd, rd: radius('0'), brw: size('0'), bg, shc: solidColor(['bg'], { mutate: { brightness: 0.5 } }) },
    css: {
      ...placed,
      '%_border': `${fill}background:[brd];[rd]  box-shadow:1px 1px [shc], 3px 3px [shc], 5px 5px [shc], 7px 7px [shc], 9px 9px [shc];`,
      ...mobileInset('%_bg'),
      '%_bg': `${inset('[brw]')}background-color:[bg];[rd]`,
      '%bg': fill,
    },
  }),
  TransparentHalfScreen: skin({
    parts: plainParts,
    params: {
      xxx: color('color_1'),
      tdr,
      bgc1: color('color_15', { mutate: { alpha: 0.1 } }),
      bgc2: color('color_15', { mutate: { alpha: 0.5 } }),
    },
    css: {
      ...placed,
      '%screenWidthBackground': `${fill}background-color:[bgc1];${pattern}`,
      '%bg': `${fill}background-color:[bgc2];`,
    },
  }),
  TwoColorScreen: skin({
    parts: plainParts,
    params: { bgc1: bg, brw: size('1px'), brw1: size('0'), xxx: bg, tdr, bgc2: bg },
    css: {
      ...placed,
      '%screenWidthBackground':
        `${fill}background-color:[bgc1];border-top:[brw] solid #f00;border-bottom:[brw1] solid #f00;` +
        `overflow:hidden;${pattern}`,
      '%bg': `${fill}background-color:[bgc2];`,
    },
  }),
  WoodScreen: skin({
    parts: [el('div#screenWidthBackground._wood'), column(el('div#bg'), content)],
    params: {
      bgc: color('color_1'),
      $BorderRadius: radius('5px'),
      $boxShadow: shadow('0 1px 3px rgba(0, 0, 0, 0.8)'),
      baseThemeDir: tdr,
    },
    css: {
      ...always,
      '%_wood': 'background-image:url([baseThemeDir]bg_wood1.jpg);',
      '%centeredContent': 'width:100%;height:100%;',
      [ownColumn]: 'position:absolute;',
      [`${ownColumn} > %inlineContent`]: 'position:absolute;top:50px;bottom:50px;left:0;right:0;',
      '%bg': 'position:absolute;right:10px;bottom:0;left:0;background-color:[bgc];[$BorderRadius]  [$boxShadow]',
    },
  }),
}

/**
 * The prefix is the same as for the everyday strips. A key used in both tables would give one full
 * name to two looks, and merging them would drop one.
 */
export const otherStripSkins: SkinTable = under('wysiwyg.viewer.skins.screenwidthcontainer.', looks)
