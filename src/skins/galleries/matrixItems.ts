// Items of matrix galleries: a framed picture, and a veil with its texts while the pointer is over it.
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
import { alignments, ellipsis, insets, responsive, underlined, wordlessVeil } from './itemParts'

/**
 * Shared as it is by skins that export nothing else. Those that need more spread it into a new
 * object, as in `{ ...exports, heightDiff: 40 }`, so their additions don't reach the other skins.
 */
const exports = { image: { skin: 'skins.core.ImageSkin' } }
/**
 * The panels of `withPanel` use other tags, such as `h6` and `span`, but keep the ids `title` and
 * `description`. Rules for `%title` and `%description` therefore fit both kinds of markup.
 */
const texts = [el('div#title'), el('div#description')]
/**
 * The content is passed in because it varies: bare texts, a centered table, or the wrapper that
 * slides up. Fading is left to the rules for `%zoom`. In `MatrixDisplayerTransparentSkin` the veil
 * has no opacity of its own, and the picture beneath it fades in instead. `withPanel` writes an
 * empty `div#zoom`, since its texts stand outside.
 */
const veil = (...content: SkinNode[]): SkinNode => el('div#zoom', {}, ...content)
/**
 * Vertical centering takes two boxes, a table and a cell within it. A skin that uses this must
 * also spread `table` into its css, as the two that do here show; without those rules the texts
 * would stay at the top.
 */
const centered = el('div._table', {}, el('div._inner', {}, ...texts))
/**
 * Content comes after the picture, inside the same border, so that it is painted over the picture.
 * The link encloses both, so a click on a veil still counts as a click on the link. The result is
 * an array, ready to be used as `parts`. Skins with layers in other places, such as screws or
 * tape, write out the nesting themselves.
 */
const framed = (...content: SkinNode[]): SkinNode[] => [
  el('a#link', {}, el('div#imageWrapper', {}, el('div._imgBorder', {}, el('div#image'), ...content))),
]

/**
 * An ellipsis appears at the end of a line only if the line can't wrap. In `baseline` the common
 * rule for both texts sets `pre-line`, and the later rule for `%title` overrides it with this: the
 * title stays on one line, and the description may take several.
 */
const noWrap = 'white-space:nowrap;'
/**
 * Needs the parameters `bgh` and `trans`, and a position that the skin puts before it, such as
 * `fill` or `inset('4px')`. The veil starts at opacity 0, so a skin that uses this also needs a
 * hover rule that sets it to 1, or the texts would never be seen.
 */
const veilLook = 'background-color:[bgh];padding:10px;opacity:0;[trans]  overflow:hidden;'
/**
 * Needs the parameters `txt` and `fntds`. It ends with a semicolon, so more can be appended, and
 * what follows overrides it. `MatrixDisplayerSloopy` adds `z-index:3`, which keeps the link above
 * the veil at 2 and the frame pictures at 1.
 */
const linkBelow = `color:[txt];[fntds]  position:absolute;left:10px;right:10px;bottom:10px;${underlined}${noWrap}`

/**
 * The framed picture that most of the other matrix looks start from; they state only what differs
 * and go on using parameters declared here, such as `brw` and `trans`. `insets('brw')` ties the
 * four `imageWrapper` distances to the border's width, so a border of 5px also means distances of
 * 5px, and a skin that draws its frame differently must set them again. The radius goes on each of
 * the four layers, because a square layer would stick out at the corners of a rounded one. In the
 * css the rule for `%title` must follow the one for both texts, which it partly overrides.
 */
const baseline = skin({
  parts: framed(veil(...texts)),
  params: {
    rd: radius('0'),
    shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
    brw: size('0'),
    brd: color('color_15'),
    bgh: color('color_17'),
    trans: transition('opacity 0.4s ease 0s'),
    fntt: font('font_6'),
    ttl: solidColor('color_15'),
    txt: solidColor('color_15'),
    fntds: font('font_8'),
    ...insets('brw'),
  },
  css: {
    '%title,%description': `${ellipsis}white-space:pre-line;`,
    '%image,%_imgBorder,%imageWrapper,%zoom': '[rd]',
    '%imageWrapper': `${fill}[shd]`,
    '%_imgBorder': `${fill}border:solid [brw] [brd];background-color:[brd];`,
    '%zoom': `${fill}${veilLook}`,
    '%title': `[fntt]  color:[ttl];${noWrap}`,
    '%description': 'color:[txt];[fntds]',
    '%link': linkBelow,
    '%:hover %zoom': 'opacity:1;[trans]',
    ...responsive,
  },
  exports,
})
/**
 * Reads the key back from `responsive` instead of repeating it. The key is one long string of four
 * selectors joined by commas, and an override has to match it character for character; otherwise
 * it would be a second rule beside the first. `responsive` has exactly one entry, so the default
 * is not reached.
 */
const [responsiveSelector = ''] = Object.keys(responsive)
/**
 * Meets the rule of `responsive` under its own key in skins that extend `baseline`. Skins made
 * directly with `skin` have no need of it: they simply don't spread `responsive`.
 * `MatrixDisplayerPolaroidSkin` gets it through `textBelow`.
 */
const notResponsive = { [responsiveSelector]: '' }
/**
 * Has the same key as the common text rule of `baseline`, but without `pre-line`, so line breaks
 * in the texts aren't kept. The key must stay identical to the one there, including the order of
 * the two parts, to take that rule's place.
 */
const plainTexts = { '%title,%description': ellipsis }

/**
 * A single value with three shadows. The first string ends with a comma and a space, so that the
 * list continues in the second one. `inset` draws them inside the edge of the layer, and the first
 * in the list lies on top.
 */
const glow = shadow(
  'rgba(255, 255, 255, 0.59) 0px 0px 6px 0px inset, rgba(255, 255, 255, 0.92) 0px 1px 0px 0px inset, ' +
    'rgba(255, 255, 255, 0.2) 0px 0px 5px 0px inset',
)
/**
 * The width of 12px is repeated in `MatrixDisplayerIronSkin`, where the glow layer has an inset of
 * -12px and the exported distances are -12. Layers inside the wrapper are placed from the inner
 * edge of its border, so it takes -12px to reach the outer edge. Whoever changes `brw` here must
 * change those values too, or the glow will no longer cover the border.
 */
export const ironParams = { ishd: glow, tdr, rd: radius('2px'), brw: size('12px') }
/**
 * Each element gets a class of its own and one shared by the four: `tl` gives
 * `div._screw-tl._screw`. In `MatrixDisplayerIronSkin` they come after the veil in the wrapper,
 * while their positions come from `screws`.
 */
export const screwHeads = ['tl', 'tr', 'bl', 'br'].map(corner => el(`div._screw-${corner}._screw`))

/** Centers the texts in the overlay. */
const table = {
  '%_table': 'display:table;table-layout:fixed;width:100%;height:100%;',
  '%_inner': 'display:table-cell;vertical-align:middle;',
}

/** The texts stand in a panel below the picture, which takes part of the item's height. */
const withPanel = (part: string, box: string): SkinNode[] => [
  el(
    'a#link',
    {},
    el('div#imageWrapper', {}, el('div._imgBorder', {}, el('div#image')), el('div#zoom')),
    ...(part === 'list' ? [listPanel] : []),
  ),
  ...(part === 'box' ? [el('div#panel._panel', {}, el(`div.${box}`, {}, el('h6#title'), el('span#description')))] : []),
]
/**
 * `withPanel` refers to this constant above its declaration. That works because the function is
 * first called further down, for `textBelow`; a call placed before this line would throw. The list
 * goes inside the link, so its texts are part of the link, whereas the panel of the `box` variant
 * follows after it.
 */
const listPanel = el('ul._panel', {}, el('li._ttl', {}, el('h6#title')), el('li._desc', {}, el('p#description')))
/**
 * Addresses the hover rule of `baseline` by its key and adds a narrower one, which needs the word
 * `rollover` in the item's state. With "alignLeft rollover" the veil appears under the pointer;
 * with "alignLeft" alone the narrower rule doesn't apply.
 */
const rollover = { '%:hover %zoom': '', '%[data-state~="rollover"]:hover %zoom': 'opacity:1;' }

/** The font's own lines are higher, which would cut off the lower ends of letters. */
const oneLine = 'height:1.2em;line-height:1.2;overflow:hidden;'

/**
 * The veil is translucent because no text lies on it. The texts stand in a panel 75px high, with
 * the title 40px and the description 20px above its bottom, and `heightDiff` is 80, which leaves
 * 5px to spare. In the mobile view the description is hidden and the title moves down to 10px, so
 * the item needs less room and `m_heightDiff` is 40. These numbers depend on each other, and
 * `MatrixDisplayerPolaroidSkin` builds on them, with a lower panel of 60px. The four distances are
 * parameters of their own here and don't follow `brw`.
 */
const textBelow = extend(baseline, {
  parts: withPanel('list', ''),
  params: {
    bgh: wordlessVeil('color_17'),
    imageWrapperTop: size('0'),
    imageWrapperRight: size('0'),
    imageWrapperBottom: size('0'),
    imageWrapperLeft: size('0'),
  },
  css: {
    ...notResponsive,
    ...plainTexts,
    '%_panel': 'position:absolute;bottom:0;left:0;right:0;height:75px;overflow:visible;',
    '%_ttl': 'position:absolute;bottom:40px;left:0;right:0;',
    '%_desc': 'position:absolute;bottom:20px;left:0;right:0;',
    '%title': `[fntt]  color:[ttl];${noWrap}overflow:hidden;`,
    '%description': `color:[txt];[fntds]  ${oneLine}`,
    '%link': `${underlined}${noWrap}${oneLine}color:[txt];`,
    '%[data-state~="mobileView"] %_ttl': 'bottom:10px;',
    '%[data-state~="mobileView"] %description': 'display:none;',
    ...alignments('%title,%description,%link'),
    ...rollover,
  },
  exports: { heightDiff: 80, m_heightDiff: 40 },
})

/**
 * Used for `% a`, which matches any link in the item, the one around the picture included. For
 * that one, `position:static !important` in the rule for `%link` cancels the absolute position;
 * without it the picture's link would be pinned to the bottom as well. Needs the parameter
 * `paddingSize`.
 */
const boxLink = `position:absolute;left:[paddingSize];right:[paddingSize];bottom:[paddingSize];overflow:hidden;${underlined}`
/**
 * The panel stands outside the link, after it. Its height is `imgHeightDiff`, and on responsive
 * sites `quv-image` ends that same distance above the bottom, so the picture stops where the panel
 * begins whatever the value. For this reason the skin writes its own responsive rules:
 * `responsive` would stretch `quv-image` over the whole box. With the defaults, a panel of 80px
 * less 10px of padding above and below leaves 60px for the texts. The veil is inset by `brw`, so
 * the border stays uncovered on hover.
 */
const separateBox = skin({
  parts: withPanel('box', '_panelWrap'),
  params: {
    rd: radius('0'),
    brd: color('color_15'),
    brw: size('0'),
    bghClr: wordlessVeil('color_15'),
    trans: transition('opacity 0.4s ease 0s'),
    fntt: font('font_7'),
    ttl2: solidColor('color_15'),
    txt2: solidColor('color_15'),
    fntds: font('font_9'),
    lnkClr: solidColor('color_15'),
    boxRd: radius('0'),
    imgHeightDiff: size('80px'),
    boxbg: color('color_12'),
    paddingSize: size('10px'),
    topPadding: size('13px'),
    ...insets('brw'),
  },
  css: {
    '%': fill,
    '%imageWrapper': `${fill}[rd]  background-color:[brd];`,
    '%_imgBorder': `${fill}[rd]  border:[brd] solid [brw];`,
    '%image': '[rd]',
    '%zoom': `${inset('[brw]')}background-color:[bghClr];[rd]  opacity:0;[trans]`,
    '%title': `[fntt]  color:[ttl2];${noWrap}display:block;`,
    '%description': 'color:[txt2];[fntds]  display:block;margin-top:.05em;',
    '%link': '[fntds]  display:block;color:[lnkClr];position:static !important;',
    '%_panel':
      '[boxRd]  height:[imgHeightDiff];position:absolute;bottom:0;left:0;right:0;overflow:hidden;' +
      'box-sizing:border-box;background-color:[boxbg];',
    '%_panelWrap': `${inset('[paddingSize]')}overflow:hidden;`,
    '% a': boxLink,
    '%title,%description': ellipsis,
    '%[data-state~="noLink"] %_panelWrap': 'bottom:[paddingSize];',
    '%:hover %zoom': 'opacity:1;[trans]',
    '%[data-is-responsive="true"] %link,%[data-is-responsive="true"] %imageWrapper,%[data-is-responsive="true"] %image':
      fill,
    '%[data-is-responsive="true"] quv-image': 'position:absolute;top:0;right:0;left:0;bottom:[imgHeightDiff];',
  },
  exports: { ...exports, heightDiff: 40 },
})
/**
 * For the two skins whose panel height can be set. `customDiff` has the same word as the id in
 * `div#panel`, so the two must be renamed together. `heightDiff` equals the default of
 * `imgHeightDiff`, 80px, where `separateBox` itself exports 40.
 */
const customHeight = { ...exports, customDiff: 'panel', heightDiff: 80, m_heightDiff: 40 }
/**
 * Spread first into `params`, so that a skin can override single entries after it, as
 * `PolaroidDisplayerCustomHeightSkin` does with `bgh`. The names differ from those of
 * `separateBox`, which has `ttl2`, `txt2` and `lnkClr`, so rules taken from there don't follow
 * these colours and have to be written anew. `paddingBottom` derives from `paddingSize`: a default
 * of 10px gives 30px, and 0 gives 20px.
 */
const ownColors = {
  bgh: wordlessVeil('color_17'),
  fntt: font('font_6'),
  ttl: solidColor('color_15'),
  txt: solidColor('color_15'),
  fntds: font('font_8'),
  lnk: solidColor('color_15'),
  paddingBottom: size(['paddingSize'], { mutate: { increase: 20 } }),
}
/**
 * Works only with `ownColors`, which brings `paddingBottom`, and with a `paddingTop` that the skin
 * adds; `separateBox` declares neither. In a panel of 80px, the defaults of
 * `PolaroidDisplayerCustomHeightSkin` leave 5px above and 30px below, so 45px for the texts. In
 * `TextBottomDisplayerCustomHeightSkin` 3px and 20px leave 57px.
 */
const panelWrap = 'position:absolute;left:[paddingSize];right:[paddingSize];top:[paddingTop];bottom:[paddingBottom];'
/**
 * The title rule of `separateBox` with the colour from `ownColors`. One skin puts it on `% h6` and
 * the other on `%title`, which is the same element in this markup. Cutting off long titles is left
 * to the rule for both texts in `separateBox`.
 */
const bareTitle = `[fntt]  color:[ttl];${noWrap}display:block;`

/**
 * Galleries find their items by these keys, which `wearing` and `displayer` put together from
 * strings, so a renamed key must be changed there too. Several skins draw outside their box, with
 * offsets that depend on sizes. In `MatrixDisplayerLiftedShadow` the two shadow strips are 26px
 * high and placed from the inner edge of the border, so `s` is the border's width plus 26: without
 * a border they start 26px below, with one of 5px they start 31px below, and both times they touch
 * the frame from outside. A strip of another height needs another increase.
 */
export const matrixItems: SkinTable = {
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerDefaultSkin': baseline,
  'wysiwyg.viewer.skins.gallerymatrix.BlogMatrixDisplayer': extend(baseline, {
    params: { bgh: color('#ffffff') },
    css: {
      '%title,%description': 'display:none;',
      '%imageWrapper': fill,
      '%_imgBorder': `${fill}border:solid [brw] [brd];background-color:transparent;`,
      '%:hover %zoom': 'opacity:0.15;[trans]',
      ...notResponsive,
    },
  }),
  'skins.viewer.gallerymatrix.MatrixDisplayerIronSkin': skin({
    parts: [
      el(
        'a#link',
        {},
        el('div#imageWrapper', {}, el('div._boxShadow'), el('div#image'), veil(...texts), ...screwHeads),
      ),
    ],
    params: {
      ...ironParams,
      shd: shadow('0 2px 5px rgba(0, 0, 0, 0.53)'),
      bgh: color('color_15'),
      fntt: font('font_6'),
      ttl: solidColor('color_18'),
      txt: solidColor('color_18'),
      fntds: font('font_8'),
    },
    css: {
      ...plainTexts,
      '%imageWrapper':
        `${fill}[shd]  [rd]  border:[brw] solid transparent;background-image:url([tdr]ironpatern.png);` +
        `box-sizing:border-box;`,
      '%_boxShadow': `${inset('-12px')}[ishd]  [rd]`,
      ...screws('-7px'),
      '%zoom': `${fill}background-color:[bgh];[rd]  padding:0 10%;opacity:0;overflow:hidden;`,
      '%title': `[fntt]  color:[ttl];${noWrap}padding-top:10%;`,
      '%description': 'color:[txt];[fntds]  white-space:normal;',
      '%link': linkBelow,
      '%:hover %zoom': 'opacity:1;',
    },
    exports: {
      ...exports,
      imageWrapperTop: -12,
      imageWrapperRight: -12,
      imageWrapperBottom: -12,
      imageWrapperLeft: -12,
    },
  }),
  'skins.viewer.gallerymatrix.MatrixDisplayerScotchTapeSkin': extend(baseline, {
    parts: [
      el(
        'a#link',
        {},
        el('div#imageWrapper', {}, el('div._imgBorder', {}, el('div#image'), veil(...texts)), el('div._Scotch')),
      ),
    ],
    params: { shd: shadow('0 1px 3px rgba(0, 0, 0, 0.15)'), brw: size('8px'), tdr },
    css: {
      ...plainTexts,
      ...notResponsive,
      '%zoom': `${fill}background-color:[bgh];padding:15px;opacity:0;[trans]  overflow:hidden;`,
      '%_Scotch':
        'display:inline-block;width:75px;height:38px;position:absolute;top:-20px;left:50%;margin-left:-37.5px;' +
        'background:url([tdr]scotcht.png) no-repeat;',
    },
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerLiftedShadow': extend(baseline, {
    parts: [
      el(
        'a#link',
        {},
        el(
          'div#imageWrapper',
          {},
          el('div._imgBorder', {}, el('div._left._shd'), el('div._right._shd'), el('div#image'), veil(...texts)),
        ),
      ),
    ],
    params: { bgh: color('color_11'), tdr, s: size(['brw'], { mutate: { increase: 26 } }) },
    css: {
      ...notResponsive,
      '%imageWrapper': fill,
      '%_imgBorder:before,%_imgBorder:after':
        'content:"";position:absolute;width:165px;height:26px;bottom:calc(-1 * [s]);' +
        'background-image:url([tdr]liftedshadow_medium.png);background-repeat:no-repeat;',
      '%_imgBorder:before': 'left:-15px;background-position:0 0;',
      '%_imgBorder:after': 'right:-15px;background-position:100% 0;',
    },
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerCircleSkin': skin({
    parts: [el('a#link', {}, el('div#imageWrapper', {}, el('div._imgBorder', {}, el('div#image'))), veil(...texts))],
    params: {
      brd: color('color_15'),
      shd: shadow('0 1px 3px rgba(0, 0, 0, 0.5)'),
      fntt: font('font_6'),
      ttl: solidColor('color_15'),
      brw: size('0'),
      trns: transition('opacity 0.5s ease 0s'),
      bgh: color('color_17'),
      txt: solidColor('color_15'),
      fntds: font('font_8'),
      ...insets('brw'),
    },
    css: {
      '%': 'border-radius:50%;background-color:[brd];[shd]',
      '%title,%description': `${ellipsis}white-space:pre-line;`,
      '%_imgBorder': `${inset('[brw]')}overflow:hidden;`,
      '%image': 'border-radius:50%;overflow:hidden;',
      '%zoom': `border-radius:50%;opacity:0;[trns]  background-color:[bgh];text-align:center;padding:15%;${inset('[brw]')}overflow:hidden;`,
      '%title': `[fntt]  color:[ttl];${noWrap}`,
      '%description': 'color:[txt];[fntds]',
      '%link': `color:[txt];[fntds]  ${underlined}${noWrap}`,
      '%:hover %zoom': 'opacity:1;',
    },
    exports: { ...exports, addMarginToContainer: 1 },
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerSloopy': skin({
    parts: [el('a#link', {}, el('div#imageWrapper', {}, el('div#image')), veil(...texts))],
    params: {
      bg: color('color_11'),
      tdr,
      bgh: color('color_17'),
      trans: transition('opacity 0.4s ease 0s'),
      fntt: font('font_6'),
      ttl: solidColor('color_15'),
      txt: solidColor('color_15'),
      fntds: font('font_8'),
    },
    css: {
      '%': 'background-color:[bg];',
      '%title,%description': `${ellipsis}white-space:pre-line;`,
      '%:before,%:after':
        'content:"";position:absolute;z-index:1;background-image:url([tdr]sloppyframe.png);background-repeat:no-repeat;',
      '%:before': 'top:-5px;left:-5px;bottom:0;right:0;background-position:0 0;',
      '%:after': 'top:0;left:0;bottom:-5px;right:-5px;background-position:100% 100%;',
      '%zoom': `${inset('4px')}${veilLook}z-index:2;`,
      '%title': `[fntt]  color:[ttl];${noWrap}`,
      '%description': 'color:[txt];[fntds]',
      '%link': `${linkBelow}z-index:3;`,
      ...alignments('%title,%description,%link'),
      '%:hover %zoom': 'opacity:1;[trans]',
    },
    exports,
  }),
  'wysiwyg.common.components.matrixgallery.viewer.skins.MatrixDisplayerTextOnCenterSkin': extend(baseline, {
    parts: framed(veil(el('div._zoomPadding', {}, centered))),
    params: {
      borderColor: color('color_15'),
      bgHover: color('color_15'),
      fntt: font('font_7'),
      titleColor: solidColor('color_18'),
      descColor: solidColor('color_11'),
      fntds: font('font_9'),
    },
    css: {
      '%_imgBorder': `${fill}border:solid [brw] [borderColor];background-color:[borderColor];`,
      '%zoom': `${fill}background-color:[bgHover];padding:0;opacity:0;[trans]  overflow:hidden;`,
      '%_zoomPadding': inset('30px'),
      ...table,
      '%title': '[fntt]  color:[titleColor];line-height:1.3em;max-height:3.9em;',
      '%description': 'color:[descColor];[fntds]  line-height:1.3em;max-height:3.9em;',
      '%title:not(:empty) + %description:not(:empty)': 'margin-top:5px;',
      '%link': 'display:block;width:30px;position:relative;[fntds]',
      '%[data-state~="alignLeft"] %link': 'margin:0 auto 0 0;',
      '%[data-state~="alignCenter"] %link': 'margin:auto;',
      '%[data-state~="alignRight"] %link': 'margin:0 0 0 auto;',
      ...alignments('%zoom'),
    },
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerTransparentSkin': skin({
    parts: framed(veil(centered)),
    params: {
      shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
      rd: radius('0'),
      brw: size('10px'),
      brdTrans: color('color_15'),
      bgtrans: transition('background-color 0.4s ease 0s'),
      optrans: transition('opacity 0.4s ease 0s'),
      fntt: font('font_7'),
      ttlTrans: solidColor('color_18'),
      coltrans: transition('color 0.4s ease 0s'),
      fntdsTrans: font('font_9'),
      txtTrans: solidColor('color_15'),
      ttlhTrans: solidColor('color_18'),
      txthTrans: solidColor('color_15'),
      ...insets('brw'),
    },
    css: {
      '%title,%description': `${ellipsis}white-space:pre-line;`,
      '%image,%_imgBorder,%imageWrapper,%zoom': '[rd]',
      '%imageWrapper': `${fill}[shd]`,
      '%image,%image img': 'opacity:0;[optrans]',
      '%:hover %image,%:hover %image img': 'opacity:1;',
      '%_imgBorder': `${fill}border:solid [brw] [brdTrans];[bgtrans]  overflow:hidden;`,
      '%:hover %_imgBorder': 'background-color:[brdTrans];',
      // Clear layers catch no pointer in some browsers: a picture of one clear pixel does.
      '%zoom': `${fill}padding:10px;background-image:url(data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7);`,
      ...table,
      '%title': '[fntt]  color:[ttlTrans];[coltrans]',
      '%description,%link': '[fntdsTrans]  color:[txtTrans];[coltrans]',
      '%link': `display:block;${underlined}${noWrap}line-height:1.8em;`,
      '%:hover %title': 'color:[ttlhTrans];',
      '%:hover %description,%:hover %link': 'color:[txthTrans];',
      ...responsive,
    },
    exports,
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerTextSlideUpSkin': extend(baseline, {
    parts: framed(veil(el('div#zoomContentWrapper', {}, ...texts))),
    params: {
      bgh: color('color_11'),
      trans: transition('bottom 0.3s ease-in-out'),
      fntt: font('font_8'),
      fntds: font('font_9'),
      paddingSize: size('9px'),
      paddingTop: size(['paddingSize'], { mutate: { decrease: 1 } }),
      paddingLeft: size(['paddingSize'], { mutate: { increase: 2 } }),
    },
    css: {
      '%zoom': `${fill}border-top-left-radius:0;border-top-right-radius:0;overflow:hidden;`,
      '%zoomContentWrapper':
        'position:absolute;top:auto;right:0;bottom:-100%;left:0;background-color:[bgh];[trans]  overflow:hidden;' +
        'height:auto;max-height:100%;border-top-left-radius:0;border-top-right-radius:0;',
      '%:hover %zoom': '',
      '%:hover %zoomContentWrapper': 'bottom:0;',
      '%title': `[fntt]  color:[ttl];${noWrap}margin-top:[paddingTop];margin-left:[paddingLeft];margin-right:[paddingSize];`,
      '%description': 'color:[txt];[fntds]  margin:0 [paddingSize] [paddingSize] [paddingLeft];',
      '%link': `color:[txt];[fntds]  ${underlined}${noWrap}`,
      '%title:empty': 'margin-top:0;',
      '%title:empty + %description:not(:empty)': 'margin-top:[paddingSize];',
      '%description:empty': 'margin-bottom:0;',
      '%title:not(:empty) + %description:empty': 'margin-bottom:[paddingSize];',
    },
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerPolaroidSkin': extend(textBelow, {
    params: { bg: color('color_11'), brw: size('5px'), ...insets('brw', 'Top', 'Right', 'Left') },
    css: {
      '%': `${fill}[rd]  [shd]  background-color:[bg];`,
      '%imageWrapper': fill,
      '%_imgBorder': `${fill}padding:[brw] [brw] 0 [brw];`,
      '%zoom':
        'position:absolute;top:[brw];right:[brw];bottom:0;left:[brw];background-color:[bgh];[rd]  opacity:0;[trans]',
      '%_panel': 'position:absolute;bottom:0;left:0;right:0;height:60px;padding:0 10px;',
      '%_ttl,%_desc': 'position:static;',
      '%title': `position:absolute;bottom:44px;left:10px;right:10px;[fntt]  color:[ttl];${noWrap}overflow:hidden;`,
      '%description': `position:absolute;bottom:28px;left:10px;right:10px;color:[txt];[fntds]  ${oneLine}`,
      '%link': `${linkBelow}${oneLine}`,
      '%[data-state~="mobileView"] %title': 'bottom:10px;',
    },
  }),
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerTextBelowSkin': textBelow,
  'wysiwyg.common.components.matrixgallery.viewer.skins.MatrixDisplayerSeparateTextBoxSkin': separateBox,
  'wysiwyg.viewer.skins.gallerymatrix.PolaroidDisplayerCustomHeightSkin': extend(separateBox, {
    params: {
      ...ownColors,
      shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
      bg: color('color_11'),
      imagePadding: size('0'),
      bgh: wordlessVeil('color_11'),
      paddingTop: size(['paddingSize'], { mutate: { decrease: 5 } }),
      topPadding: size('0'),
      ...insets('imagePadding', 'Top', 'Right', 'Left'),
      imageWrapperBottom: size('0'),
    },
    css: {
      '%': `${fill}[rd]  [shd]  background-color:[bg];`,
      '%image,%zoom,%_imgBorder':
        '[rd]  border-bottom-left-radius:0 !important;border-bottom-right-radius:0 !important;',
      '%image': '',
      '%imageWrapper': fill,
      '%_imgBorder': `${fill}padding:[imagePadding] [imagePadding] 0;`,
      '%zoom': `${inset('[imagePadding]')}background-color:[bgh];opacity:0;[trans]`,
      '%_panel':
        'height:[imgHeightDiff];position:absolute;bottom:0;left:0;right:0;overflow:hidden;box-sizing:border-box;',
      '%_panelWrap': `${panelWrap}overflow:hidden;`,
      '% a': `${boxLink}color:[lnk];[fntds]  background-color:[bg];display:block;`,
      '%title': '',
      '%description': '',
      '% h6': bareTitle,
      '% span': 'color:[txt];[fntds]  display:inline-block;width:100%;',
    },
    exports: customHeight,
  }),
  'wysiwyg.viewer.skins.gallerymatrix.TextBottomDisplayerCustomHeightSkin': extend(separateBox, {
    params: {
      ...ownColors,
      paddingSize: size('0'),
      topPadding: size('0'),
      paddingTop: size(['paddingSize'], { mutate: { increase: 3 } }),
    },
    css: {
      '%': `${fill}[rd]`,
      '%zoom': `${inset('[brw]')}background-color:[bgh];[rd]  opacity:0;[trans]`,
      '%title': `${bareTitle}line-height:normal;`,
      '%description': 'color:[txt];[fntds]  display:block;line-height:normal;',
      '%link': 'display:block;[fntds]  color:[lnk];',
      '%_panel':
        'height:[imgHeightDiff];position:absolute;bottom:0;left:0;right:0;overflow:hidden;box-sizing:border-box;',
      '%_panelWrap': panelWrap,
    },
    exports: customHeight,
  }),
  'wysiwyg.viewer.skins.displayers.TextBelowDisplayerSkin': skin({
    parts: [
      el('a#link', {}, el('div#zoom', {}, el('div#imageWrapper', {}, el('div#image')))),
      el('div#panel', {}, ...texts),
    ],
    params: {
      brw: size('12px'),
      fnt: font('font_8'),
      ttl: solidColor('color_15'),
      fntds: font('font_9'),
      txt: solidColor('color_15'),
    },
    css: {
      '%image': 'border:solid [brw];box-sizing:border-box;',
      // The picture was made for the whole box.
      '%image img': 'max-width:100%;max-height:100%;',
      '%panel': 'position:absolute;left:0;right:0;bottom:0;min-height:50px;white-space:nowrap;',
      '%title': `[fnt]  color:[ttl];${ellipsis}`,
      '%description': `[fntds]  color:[txt];${ellipsis}`,
    },
    exports: { ...exports, heightDiff: 50, widthDiff: 0, textPadding: 0 },
  }),
  'wysiwyg.viewer.skins.displayers.TextOnRollDisplayerSkin': skin({
    parts: [
      el(
        'a#link',
        {},
        el('div#imageWrapper', {}, el('div#image')),
        el('div._panelWrapper', {}, el('div#panel', {}, ...texts)),
      ),
    ],
    params: {
      bg: color('color_11'),
      bgh: color('color_6'),
      fnt: font('font_8'),
      txth: solidColor('color_15'),
      fnt1: font('font_8'),
    },
    css: {
      '%,%link': 'background-color:[bg];',
      '%': 'cursor:pointer;',
      '%imageWrapper': 'margin:10px;',
      '%_panelWrapper': `display:flex;${fill}box-sizing:border-box;padding:10px;visibility:hidden;`,
      '%panel':
        'display:flex;flex-direction:column;flex:1;min-width:0;padding:5px;overflow:hidden;overflow-wrap:anywhere;' +
        'background-color:[bgh];[fnt]  text-align:center;color:[txth];',
      // Texts stand in the middle. Of those that are too long, the beginning is shown.
      '%title': '[fnt]  margin-top:auto;',
      '%description': '[fnt1]  margin-bottom:auto;',
      '%:hover %panel': 'visibility:visible;',
    },
    exports: { ...exports, heightDiff: 20, widthDiff: 20 },
  }),
}
