// Matrices with a "show more" button, and the looks of their items.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinTable,
  shadow,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { tdr } from '../shared/rules'
import { alignments, ellipsis, wearing } from './itemParts'

/**
 * The items in `generalItems` export this under the shorthand `{ image }`, so the name of the
 * constant is also the key of the export, and it is the same word as the id in `div#image`.
 * Renaming the constant alone would rename the export.
 */
const image = { skin: 'skins.core.ImageSkin' }
/**
 * Gives a gallery's export the full name of an item's skin: `displayer('LiftedShadowDisplayer')`
 * points to `wysiwyg.viewer.skins.displayers.LiftedShadowDisplayer`, a key of `generalItems`. The
 * parameter is a plain string, so a misspelt name still compiles. The style group differs from the
 * `inherit` that `wearing` sets.
 */
const displayer = (name: string) => ({ skin: `wysiwyg.viewer.skins.displayers.${name}`, styleGroup: 'displayer' })
/**
 * The same two nodes are spread into the parts of several skins, so they are shared and must not
 * be changed in place. Their place decides how the texts behave: inside `zoom` they appear with it
 * on hover, inside `panel` they show at rest.
 */
const texts = [el('div#title'), el('div#description')]
/**
 * Two boxes, because the outer one takes the offsets, such as the 5px of `LiftedShadowDisplayer`,
 * while effects like the fading in `MinimalDisplayer` go on the inner one. The glowing item and
 * `BorderDisplayer` nest their own, since they need further layers or the link between the two
 * boxes.
 */
const picture = el('div#imageWrapper', {}, el('div#image'))

/** For links that stand before the picture, which would cover them. */
const aboveAll = 'z-index:1;'

/**
 * `~=` matches a whole word in a list separated by spaces, so a state such as "alignLeft fullView"
 * hides the button, but "fullViewer" would not. The selector is more specific than a bare
 * `%showMore`, so it still wins where `linkBelow` gives the button `display:inline-block`.
 */
const isFull = '%[data-state~="fullView"] %showMore'
/**
 * The base gives the button no place or look, only the rule that hides it, so galleries that
 * extend it must position the button themselves. That rule uses a descendant selector and
 * therefore still matches in `linkBelow`, where the button is nested one level deeper in `_pos`.
 */
const matrix = skin({ parts: [el('div#itemsContainer'), el('div#showMore')], css: { [isFull]: 'display:none;' } })

/** Galleries that differ only in their items. A link below the items shows more of them. */
const linkBelow = extend(matrix, {
  parts: [el('div#itemsContainer'), el('div._pos', {}, el('div#showMore'))],
  params: { txt: solidColor('color_15'), fntds: font('font_8') },
  css: {
    '%_pos': 'height:2.3em;position:absolute;right:0;bottom:0;left:0;text-align:center;',
    '%showMore':
      'cursor:pointer;display:inline-block;line-height:2.3em !important;padding:0 10px;' +
      'text-decoration:underline !important;color:[txt];[fntds]',
    '%itemsContainer': 'position:absolute;top:0;right:0;bottom:2.3em;left:0;',
  },
  exports: { heightDiff: 25 },
})
/**
 * Both end with a dot, because `wearing` joins folder and name without a separator: `modern` and
 * `MatrixGallerySloopy` give `wysiwyg.viewer.skins.gallerymatrix.MatrixGallerySloopy`. `older`
 * holds names of galleries only, and the items worn there are looked up in `modern`.
 */
const [modern, older] = ['wysiwyg.viewer.skins.gallerymatrix.', 'wysiwyg.viewer.skins.gallery.']
/**
 * In each pair the gallery stands left and its item right. Both get the same folder unless
 * `wearing` receives a fourth argument. In the call for `older`, `CircleMatrixGallery` becomes
 * `wysiwyg.viewer.skins.gallery.CircleMatrixGallery` and wears
 * `wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerCircleSkin`; without that argument the item
 * would be sought in the gallery's own folder. A new gallery therefore belongs in the call that
 * fits both folders. Where two calls yield the same full name, the later one wins.
 */
const withLinkBelow: SkinTable = {
  ...wearing(linkBelow, modern, {
    GlowLineMatrixGallery: 'MatrixDisplayerGlowLine',
    MatrixGalleryDefaultSkin: 'MatrixDisplayerDefaultSkin',
    BlogMatrixGallery: 'BlogMatrixDisplayer',
    MatrixGalleryCircleSkin: 'MatrixDisplayerCircleSkin',
    MatrixGalleryLiftedShadow: 'MatrixDisplayerLiftedShadow',
    MatrixGalleryPolaroidSkin: 'MatrixDisplayerPolaroidSkin',
    MatrixGallerySloopy: 'MatrixDisplayerSloopy',
    MatrixGalleryTextBelowSkin: 'MatrixDisplayerTextBelowSkin',
    MatrixGalleryTextSlideUpSkin: 'MatrixDisplayerTextSlideUpSkin',
    MatrixGalleryTransparentSkin: 'MatrixDisplayerTransparentSkin',
    PolaroidCustomHeightSkin: 'PolaroidDisplayerCustomHeightSkin',
    TextBottomCustomHeightSkin: 'TextBottomDisplayerCustomHeightSkin',
  }),
  ...wearing(linkBelow, 'skins.viewer.gallerymatrix.', {
    MatrixGalleryIronSkin: 'MatrixDisplayerIronSkin',
    MatrixGalleryScotchTapeSkin: 'MatrixDisplayerScotchTapeSkin',
  }),
  ...wearing(linkBelow, 'wysiwyg.common.components.matrixgallery.viewer.skins.', {
    MatrixGallerySeparateTextBoxSkin: 'MatrixDisplayerSeparateTextBoxSkin',
    MatrixGalleryTextOnCenterSkin: 'MatrixDisplayerTextOnCenterSkin',
  }),
  // These have no items of their own, so they wear the closest ones.
  ...wearing(
    linkBelow,
    older,
    {
      MatrixGallerySkin: 'MatrixDisplayerDefaultSkin',
      CircleMatrixGallery: 'MatrixDisplayerCircleSkin',
      PolaroidMatrixGallery: 'MatrixDisplayerPolaroidSkin',
    },
    modern,
  ),
  ...wearing(
    linkBelow,
    modern,
    { MatrixGalleryVintage: 'SliderDisplayerVintageSkin' },
    'wysiwyg.viewer.skins.galleryslider.',
  ),
}

/**
 * Four galleries place a button of their own at the bottom, and `withLinkBelow` adds those with a
 * text link. It is spread last, so a gallery there with the same full name would replace one
 * written here. `MatrixGalleryTextBelowSkin` occurs in both, but in different folders, so both
 * stay. The button's size and `heightDiff` are written separately and need changing together: in
 * `TextOnRollMatrixGallerySkin` a button 36px high, 10px above the bottom, reaches up 46px, and
 * `heightDiff` is 50. In `MatrixGalleryMinimal` the resting colour derives from the hover colour,
 * so changing `lnk-h` changes both.
 */
export const matrixGallerySkins: SkinTable = {
  'wysiwyg.viewer.skins.gallery.LiftedShadowMatrixGallery': extend(matrix, {
    params: { bg: color('color_1'), rd: radius('3px') },
    css: {
      '%showMore':
        'position:absolute;cursor:pointer;height:20px;line-height:20px;padding:0 5px;bottom:0;background-color:[bg];[rd]',
    },
    exports: { widthDiff: 0, heightDiff: 40, imageItem: displayer('LiftedShadowDisplayer') },
  }),
  'wysiwyg.viewer.skins.gallery.MatrixGalleryMinimal': extend(matrix, {
    params: { rd: radius('0'), 'lnk-h': solidColor('color_6'), lnk: color(['lnk-h'], { mutate: { alpha: 0.6 } }) },
    css: {
      '%showMore':
        'position:absolute;cursor:pointer;bottom:0;color:[lnk];border:solid 1px [lnk];padding:3px 10px;line-height:15px;[rd]',
      '%showMore:hover': 'color:[lnk-h];border-color:[lnk-h];',
      '%itemsContainer': 'position:absolute;top:0;right:0;bottom:0;left:0;',
    },
    exports: { heightDiff: 25, imageItem: { skin: 'wysiwyg.viewer.skins.displayers.MinimalDisplayer' } },
  }),
  'wysiwyg.viewer.skins.gallery.MatrixGalleryTextBelowSkin': extend(matrix, {
    params: { bg: color('color_1') },
    css: {
      '%showMore':
        'position:absolute;cursor:pointer;height:20px;line-height:20px;padding:0 5px;bottom:0;background-color:[bg];',
    },
    exports: { heightDiff: 40, imageItem: displayer('TextBelowDisplayerSkin') },
  }),
  'wysiwyg.viewer.skins.gallery.TextOnRollMatrixGallerySkin': extend(matrix, {
    params: { bg: color('color_11'), rd: radius('5px'), shd: shadow('0 1px 2px rgba(0, 0, 0, 0.6)') },
    css: {
      '%showMore':
        'position:absolute;cursor:pointer;bottom:10px;height:36px;line-height:36px;padding:0 10px;' +
        'background-color:[bg];[rd]  [shd]',
      '%itemsContainer': 'padding:10px;',
    },
    exports: { heightDiff: 50, imageItem: displayer('TextOnRollDisplayerSkin') },
  }),
  ...withLinkBelow,
}

/**
 * Items differ in where the texts live. In a panel they show at rest and need `white-space:nowrap`
 * from it, or the ellipsis would not appear. In a veil they wait for `%:hover %zoom` or `%:hover
 * %panel`, a form that `alsoOnFocus` recognises and repeats for keyboard focus. Exported
 * differences follow the offsets in the rules: `SimpleDetailedDisplayer` puts the picture 10px
 * from the left and exports a `widthDiff` of 20, 10px for each side. `LiftedShadowDisplayer` must
 * let its content overflow, because its shadows hang 7px below the box.
 */
export const generalItems: SkinTable = {
  'wysiwyg.viewer.skins.gallerymatrix.MatrixDisplayerGlowLine': skin({
    parts: [
      el('a#link', {}, el('div#imageWrapper', {}, el('div#image'), el('div._imgGlow'), el('div#zoom', {}, ...texts))),
    ],
    params: {
      shd: shadow('0 2px 5px rgba(0, 0, 0, 0.53)'),
      rd: radius('2px'),
      ishd: shadow(
        'inset 0 2px 0 rgba(255, 255, 255, 0.5), inset 0 1px 10px 1px rgba(255, 255, 255, 0.4), inset 0 0 59px rgba(0, 0, 0, 0.59)',
      ),
      bgh: color('color_17'),
      trans: transition('opacity 0.4s ease 0s'),
      fntt: font('font_6'),
      ttl: solidColor('color_15'),
      txt: solidColor('color_15'),
      fntds: font('font_8'),
    },
    css: {
      '%imageWrapper': 'position:absolute;top:0;right:0;bottom:0;left:0;[shd]  [rd]',
      '%image': '[rd]',
      '%_imgGlow': '[ishd]  [rd]  position:absolute;top:0;right:0;bottom:0;left:0;',
      '%zoom':
        'position:absolute;top:0;right:0;bottom:0;left:0;background:[bgh];[rd]  padding-top:30%;padding-left:10%;' +
        'opacity:0;[trans]  overflow:hidden;',
      '%title': `[fntt]  color:[ttl];white-space:nowrap;${ellipsis}`,
      '%description': 'color:[txt];[fntds]  white-space:normal;',
      '%link':
        'color:[txt];[fntds]  position:absolute;left:10px;right:10px;bottom:10px;' +
        'text-decoration:underline !important;white-space:nowrap;',
      '%:hover %zoom': 'opacity:1;[trans]',
      ...alignments('%title,%description,%link'),
    },
    exports: { image },
  }),
  'wysiwyg.viewer.skins.displayers.BorderDisplayer': skin({
    parts: [el('div#imageWrapper', {}, el('a#link', {}, el('div#image'))), el('div#panel._panel', {}, ...texts)],
    params: { bg: color('color_11'), rd: radius('5px'), fnt: font('font_7'), txt: solidColor('color_15') },
    css: {
      '%': 'background-color:[bg];[rd]',
      '%imageWrapper': 'position:relative;margin:5px;',
      '%panel': 'padding:0 5px 5px;white-space:nowrap;[fnt]  color:[txt];',
      '%title,%description': ellipsis,
    },
    exports: { image, widthDiff: 10, heightDiff: 10, textPadding: 15 },
  }),
  'wysiwyg.viewer.skins.displayers.DetailedDisplayerSkin': skin({
    parts: [el('a#link', {}, picture, el('div#panel', {}, ...texts))],
    params: { bg: color('color_11'), fnt: font('font_7'), txt: solidColor('color_15') },
    css: {
      '%': 'background-color:[bg];',
      '%panel': 'position:absolute;bottom:0;padding:10px;white-space:nowrap;left:0;right:0;[fnt]  color:[txt];',
      '%title,%description': ellipsis,
    },
    exports: { image, heightDiff: 50, widthDiff: 0, textPadding: 20 },
  }),
  'wysiwyg.viewer.skins.displayers.LiftedShadowDisplayer': skin({
    parts: [el('div._left._shd'), el('div._right._shd'), el('a#link'), picture, el('div#panel', {}, ...texts)],
    params: { bg: color('color_11'), rd: radius('3px'), fnt: font('font_7'), txt: solidColor('color_15'), tdr },
    css: {
      '%': 'background-color:[bg];[rd]  overflow:visible !important;',
      '%link': aboveAll,
      '%imageWrapper': 'position:absolute;top:5px;left:5px;',
      '%panel': 'position:absolute;bottom:0;left:0;right:0;padding:5px;white-space:nowrap;[fnt]  color:[txt];',
      '%title,%description': ellipsis,
      '%_shd':
        'position:absolute;bottom:-7px;width:50%;height:7px;background:url([tdr]lifted_shadow.png) no-repeat;pointer-events:none;',
      '%_left': 'left:0;background-position:0 -7px;',
      '%_right': 'right:0;background-position:100% -7px;',
    },
    exports: { image, heightDiff: 50, widthDiff: 10, textPadding: 15 },
  }),
  'wysiwyg.viewer.skins.displayers.MinimalDisplayer': skin({
    parts: [el('a#link'), picture, ...texts],
    params: { rd: radius('0'), trans: transition('opacity 0.5s ease 0s') },
    css: {
      '%': 'cursor:pointer;',
      '%link': aboveAll,
      '%image': '[rd]  opacity:0.7;[trans]',
      '%:hover %image': 'opacity:1;[trans]',
      '%title,%description': 'display:none;',
    },
    exports: { image, heightDiff: 0 },
  }),
  'wysiwyg.viewer.skins.displayers.SimpleDetailedDisplayer': skin({
    parts: [el('a#link', {}, picture, el('div#panel._panel', {}, ...texts))],
    params: { transitionOp2: transition('opacity 1s') },
    css: {
      '%:hover %panel': 'opacity:1;',
      '%imageWrapper': 'position:absolute;top:10px;left:10px;',
      '%panel':
        'box-sizing:border-box;padding:10px;color:#fff;background:rgba(0, 0, 0, 0.5);position:absolute;top:10px;' +
        'right:10px;bottom:10px;left:10px;overflow:hidden;opacity:0;[transitionOp2]',
    },
    exports: { image, widthDiff: 20, heightDiff: 20 },
  }),
}
