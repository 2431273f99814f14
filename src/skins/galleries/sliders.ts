// Galleries with one row of pictures, which slides while the pointer is at one of its ends.
import {
  color,
  el,
  extend,
  type Rules,
  type SkinDefinition,
  type SkinTable,
  shadow,
  skin,
  transition,
} from '../../componentsCore/skin-utils/format'
import { arrow, arrowPair, dark } from '../shared/controls'
import { screws } from '../shared/frames'
import { fill, tdr } from '../shared/rules'

/**
 * Lays out galleries in which a long row of pictures lies in a narrower box that cuts it off, with
 * a hit area at each end. `standard` and `plain` are the bases for looks with the paired arrows,
 * and the other looks bring their own areas. Each skin names in `exports.imageItem` the skin that
 * its pictures wear, and most also export numbers that repeat distances from their css, so the two
 * must change together.
 */
const trans = transition('opacity 0.4s ease 0s')
/**
 * The outer box cuts off and the inner one holds the pictures. They are separate so that the row
 * can be longer than what is seen of it.
 */
const items = el('div#itemsContainer', {}, el('div#images'))
/**
 * The ids tell the sides apart, and the shared class lets one rule size both. The areas stand
 * after `items` in the parts, so they lie over the row where the two overlap.
 */
const ends = [el('div#swipeLeftHitArea._arr'), el('div#swipeRightHitArea._arr')]
/**
 * Takes the name without its common beginning: `galleryslider.SliderDisplayerCircleSkin` becomes
 * `wysiwyg.viewer.skins.galleryslider.SliderDisplayerCircleSkin`, a key of `sliderItems`. Names
 * that begin with `skins.viewer.` can't be given this way.
 */
const displayer = (name: string) => ({ skin: `wysiwyg.viewer.skins.${name}`, styleGroup: 'inherit' })
/**
 * The offset of 70 is the 35px left free on both sides of the row. A skin with another distance
 * needs its own number, as 80 for 2 × 40px.
 */
const sizes = { widthDiff: 0, heightDiff: 0, itemContainerTotalOffset: 70 }
/**
 * `~=` matches one whole word of the state, so other states may stand beside it.
 */
const isMobileView = '%[data-state~="mobileView"]'

/**
 * One distance serves both sides: with `35px`, a gallery 980px wide shows 910px of its row.
 * `!important` keeps the sides against inline styles. The text ends with a semicolon and sets
 * `border:0`, so a caller may append a border of its own, which wins because it comes later.
 */
const row = (left: string): string =>
  `position:absolute;left:${left} !important;right:${left} !important;top:0;bottom:0;border:0;white-space:nowrap;` +
  `overflow:hidden;`
/**
 * As the row is out of the flow, its length doesn't stretch the box around it.
 */
const images = {
  '%images': 'position:absolute;white-space:nowrap;',
  // The row cuts off what stands around its pictures, so the ring of the focus stands inside them.
  '%images :focus-visible': 'outline-offset:-2px;',
}
/**
 * The arrows at both ends, which are the halves of one picture. They are translucent until the pointer is over them.
 * Their outer sides may be cut: what reaches over the edge of the page makes it wider on tablets.
 */
const arrows = (width: number, cut = 0): Rules => ({
  '%_arr':
    `position:absolute;top:20%;bottom:20%;width:${width - cut}px;background:${arrowPair(width, dark)} no-repeat;` +
    `cursor:pointer;`,
  '%swipeLeftHitArea': `left:0;background-position:${-cut}px 50%;opacity:0.5;[trans]`,
  '%swipeRightHitArea': `right:0;background-position:calc(100% + ${cut}px) 50%;opacity:0.5;[trans]`,
  '%swipeLeftHitArea:hover,%swipeRightHitArea:hover': 'opacity:1;',
})
/** On a forced black page, only their light edge shows. Half as bright, nobody would see them. */
const clearArrows = [
  { query: '@media (forced-colors: active)' as const, css: { '%swipeLeftHitArea,%swipeRightHitArea': 'opacity:1;' } },
]

/**
 * `arrows(45, 5)` gives areas 40px wide and moves each background 5px outwards, so the outer 5px
 * of each arrow are lost and the inner side stays whole. They reach 5px over the row, which begins
 * at 35px. The arrows' rules contain `[trans]`, so a skin that uses them must have that param.
 */
const standard = skin({
  parts: [items, el('div#counter'), ...ends, el('div#autoplay')],
  params: { trans },
  css: {
    '%itemsContainer': row('35px'),
    ...images,
    [`${isMobileView} %itemsContainer`]: 'left:0 !important;right:0 !important;',
    ...arrows(45, 5),
    '%autoplay': 'display:none;',
  },
  mediaQueries: clearArrows,
  exports: { ...sizes, imageItem: displayer('galleryslider.SliderDisplayerDefaultSkin') },
})
/**
 * With `pattern`, a last part covers the whole gallery, and `pointer-events:none` lets the pointer
 * through to the arrows and pictures below. Spreading `false` into an object adds nothing, but
 * into an array it throws, hence the `?:` in `parts`. Without a cut the left position is still
 * valid css, since -0 is written as `0px`.
 */
const plain = (imageItem: string, pattern = false): SkinDefinition =>
  skin({
    parts: [items, el('div#counter'), ...ends, ...(pattern ? [el('div._xxx')] : [])],
    params: { trans, ...(pattern && { tdr }) },
    css: {
      '%itemsContainer': row('35px'),
      ...images,
      ...arrows(30),
      ...(pattern && { '%_xxx': `${fill}background:url([tdr]net.png) center center repeat;pointer-events:none;` }),
    },
    mediaQueries: clearArrows,
    exports: { ...sizes, imageItem: displayer(imageItem) },
  })

/**
 * In the iron skin, 114 is 2 × 57px and -7 is the sum of its top of -3px and bottom of -4px. Areas
 * of fixed height are centred by `margin:auto` between `top:0` and `bottom:0`. The scotch tape
 * areas are 71px wide beside a row that begins at 40px, so they cover 31px of it. In the last skin
 * `hitAreas` spans the gallery and would catch every click on the pictures, so it ignores the
 * pointer and only its two children take it back.
 */
export const sliderGallerySkins: SkinTable = {
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryDefaultSkin': standard,
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryCircleSkin': extend(standard, {
    parts: [items, el('div#counter'), ...ends],
    exports: { imageItem: displayer('galleryslider.SliderDisplayerCircleSkin') },
  }),
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryMinimal': plain('galleryslider.SliderDisplayerDefaultSkin'),
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryVintageSkin': extend(standard, {
    css: { '%itemsContainer': `${row('35px')}border:solid 1px #ff0000;`, [`${isMobileView} %itemsContainer`]: '' },
    exports: { imageItem: displayer('galleryslider.SliderDisplayerVintageSkin') },
  }),
  'wysiwyg.viewer.skins.gallery.SliderGalleryBorder': extend(plain('galleryslider.SliderDisplayerDefaultSkin', true), {
    css: { '%itemsContainer': `${row('35px')}border:solid 1px #ff0000;` },
  }),
  // Without arrows. The row slides while the pointer is over its ends.
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryNoArrow': skin({
    parts: [items, el('div#counter'), ...ends, el('div#autoplay')],
    css: {
      '%itemsContainer': `${fill}border:0;white-space:nowrap;overflow:hidden;`,
      ...images,
      '%_arr': 'position:absolute;top:0;bottom:0;width:50px;cursor:pointer;',
      '%swipeLeftHitArea': 'left:0;',
      '%swipeRightHitArea': 'right:0;',
      '%autoplay': 'display:none;',
    },
    exports: { widthDiff: 0, heightDiff: 0, imageItem: displayer('galleryslider.SliderDisplayerNoArrows') },
  }),
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryScotchTapeSkin': skin({
    parts: [items, el('div#counter'), ...ends, el('div#autoplay')],
    css: {
      '%itemsContainer': row('40px'),
      ...images,
      '%_arr': 'position:absolute;top:0;bottom:0;margin:auto;width:71px;height:45px;cursor:pointer;',
      // The areas reach over the pictures, the arrows stand beside them.
      '%swipeLeftHitArea': `left:0;background:${arrow('left', dark)} no-repeat left -3px center;`,
      '%swipeRightHitArea': `right:0;background:${arrow('right', dark)} no-repeat right -3px center;`,
      '%autoplay': 'display:none;',
    },
    exports: { itemContainerTotalOffset: 80, imageItem: displayer('galleryslider.SliderDisplayerScotchTapeSkin') },
  }),
  // Iron plates, held by screws
  'wysiwyg.viewer.skins.galleryslider.SliderGalleryIronSkin': skin({
    parts: [
      items,
      el('div#counter'),
      ...(['Left', 'Right'] as const).map(side =>
        el(
          `div#swipe${side}HitArea._arr`,
          {},
          el(`div._arrow${side}`),
          ...['tl', 'tr', 'bl', 'br'].map(corner => el(`div._screw-${corner}._screw`)),
        ),
      ),
      el('div#autoplay'),
    ],
    params: {
      tdr,
      ishd: shadow(
        'rgba(255, 255, 255, 0.4) 0px 0px 6px 0px inset, rgba(255, 255, 255, 0.7) 0px 1px 0px 0px inset, ' +
          'rgba(255, 255, 255, 0.2) 0px 0px 5px 0px inset, rgba(0, 0, 0, 0.4) 0px 1px 3px 0px',
      ),
    },
    css: {
      '%itemsContainer':
        'position:absolute;left:57px !important;right:57px !important;top:-3px !important;bottom:-4px !important;' +
        'white-space:nowrap;overflow:hidden;',
      ...images,
      '%_arr':
        'position:absolute;top:0;bottom:0;margin:auto;width:45px;height:43px;' +
        'background:url([tdr]ironpatern.png) no-repeat;[ishd]  border-radius:2px;cursor:pointer;',
      '%swipeLeftHitArea': 'left:0;',
      '%swipeRightHitArea': 'right:0;',
      '%_arrowLeft':
        'position:absolute;top:27%;left:33%;width:0;height:0;border:solid transparent;' +
        'border-width:10px 12px 10px 0;border-right-color:#202020;',
      '%_arrowRight':
        'position:absolute;top:27%;left:43%;width:0;height:0;border:solid transparent;' +
        'border-width:10px 0 10px 12px;border-left-color:#202020;',
      ...screws('2px'),
      '%autoplay': 'display:none;',
    },
    exports: {
      itemContainerAdditionalHeight: -7,
      itemContainerAdditionalwidth: 114,
      itemContainerTotalOffset: 114,
      imageItem: displayer('galleryslider.SliderDisplayerIronSkin'),
    },
  }),
  'wysiwyg.viewer.skins.galleryselectableslider.SelectableSliderGalleryDefaultSkin': skin({
    parts: [items, ...ends, el('div#counter'), el('div#autoplay')],
    params: { trans, brd: color('color_15') },
    css: {
      '%': 'position:relative;',
      '%itemsContainer': 'margin-left:35px;margin-right:35px;height:100%;position:relative;overflow:hidden;',
      ...images,
      '%_arr': 'position:absolute;top:0;bottom:0;width:30px;cursor:pointer;opacity:0.5;[trans]',
      '%_arr:hover': 'opacity:1;[trans]',
      '%swipeLeftHitArea': 'left:0;',
      '%swipeRightHitArea': 'right:0;',
      '%_arr:after':
        'content:"";border:10px solid transparent;width:0;height:0;position:absolute;top:50%;margin-top:-10px;',
      '%swipeLeftHitArea:after': 'border-right-color:[brd];left:0;',
      '%swipeRightHitArea:after': 'border-left-color:[brd];right:0;',
      '%autoplay': 'display:none;',
    },
    exports: { ...sizes, imageItem: displayer('galleryselectableslider.SelectableSliderDisplayerDefaultSkin') },
  }),
  'wysiwyg.viewer.skins.SliderGallerySkin': skin({
    parts: [
      items,
      el('div#counter'),
      el('div#hitAreas', {}, el('div#swipeLeftHitArea'), el('div#swipeRightHitArea')),
      el('div#autoplay'),
    ],
    css: {
      '%hitAreas': 'position:absolute;top:0;left:0;width:100%;height:100%;pointer-events:none;',
      '%swipeLeftHitArea,%swipeRightHitArea': 'pointer-events:auto;',
      '%swipeLeftHitArea': 'position:absolute;left:0;width:100px;height:100%;',
      '%swipeRightHitArea': 'position:absolute;right:0;width:100px;height:100%;',
      '%counter': 'position:relative;margin-bottom:0;background-color:#FFF;opacity:0.3;cursor:pointer;',
    },
    exports: { imageItem: { skin: 'wysiwyg.viewer.skins.displayers.DetailedDisplayerSkin' } },
  }),
}
