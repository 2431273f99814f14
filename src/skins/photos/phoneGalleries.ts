// The photo galleries made for phones.
import { color, el, font, radius, type SkinTable, skin, solidColor, text } from '../../componentsCore/skin-utils/format'
import { arrow } from '../shared/controls'

/**
 * The full-screen photo hands this to its picture component as an export, while the two galleries
 * pass on only the name of a skin, as plain text. The skin keeps the image itself static and
 * without shadow, so the place of a picture is decided by the rules for the div around it, which
 * are marked !important where they must win over inline styles.
 */
const image = { skin: 'skins.core.ImageSkin' }
/** Their default values refer to values in the site's own style. */
const photoParams = {
  $overlayBgColor: color('0, 0, 0, 0.8'),
  padding: text('padding1'),
  overlayFontColor: solidColor('255, 255, 255, 1'),
  $fontTitle: font('fontSubTitle'),
  $fontDesc: font('fontText'),
}

/**
 * In both full-screen skins, the dark layer is an element before the texts: they lie on top of it,
 * and its transparency doesn't affect them. In the gallery, the controls follow the arrows and
 * cover them when shown; in the single photo, the two buttons follow the controls and stay
 * reachable. In the grid, the thumbnails float, and overflow:hidden on the root makes it enclose
 * them; otherwise they would add nothing to its height. Margins of floats don't collapse, so a
 * thumbSpacing of 5px leaves 10px between neighbours in a row, but 5px between rows, as there is
 * no margin at the top.
 */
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
