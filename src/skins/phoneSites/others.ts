// The first mobile sites: headers, lists and menus. Their default values refer to values in the site's own style.
import {
  color,
  el,
  font,
  radius,
  type SkinTable,
  size,
  skin,
  solidColor,
  text,
} from '../../componentsCore/skin-utils/format'
import { tdr } from '../shared/rules'
import { quickActionSkins } from './quickActions'

/**
 * Holds the looks of the early mobile components, together with the quick action bars, in one
 * table from skin name to skin. A parameter's default names a value of the site's style, such as
 * `itemSpacing` or `areaBgColor`, and the CSS then uses the parameter in square brackets. Several
 * skins read the same style value, so a change to it reaches them together. Variants are chosen by
 * attributes on the root, mostly `data-state`, without other elements. The quick action bars come
 * first, so an entry below with the same name would replace one of them.
 */
export const phoneSiteSkins: SkinTable = {
  ...quickActionSkins,
  'skins.core.VerySimpleSkin': skin({}),
  'skins.core.ButtonSkin': skin({
    parts: [
      el('span._buttonLeft._buttonStates'),
      el('span#caption._buttonCenter._buttonStates'),
      el('span._buttonRight._buttonStates'),
    ],
    params: { themeDir: tdr },
    css: {
      '%': 'cursor:pointer;display:inline;',
      '%[disabled]': 'cursor:default;',
      '%_buttonLeft': 'display:inline-block;background:url([themeDir]btns_left.png) no-repeat;height:35px;width:9px;',
      '%_buttonCenter':
        'display:inline-block;font-weight:bold;height:35px;background:url([themeDir]btns_mid.png) repeat-x top;' +
        'vertical-align:top;line-height:34px;',
      '%_buttonRight': 'display:inline-block;background:url([themeDir]btns_right.png) no-repeat;height:35px;width:9px;',
      '%_buttonStates': 'background-position:0 -72px;color:#444;',
      '%[data-state="grayed"] %_buttonStates': 'background-position:0 -146px !important;color:#555;',
      '%[disabled] %_buttonStates': 'background-position:0 -109px !important;color:#888;',
    },
  }),
  'skins.core.ContactItemSkin': skin({
    parts: [
      el('div._btnIcon', {}, el('img#icon')),
      el('div._btnInfo', {}, el('div#label._btnText'), el('div#description._btnText2')),
    ],
    params: {
      fontColor: solidColor('textColor'),
      itemSpacing: text('itemSpacing'),
      $ButtonIconBgColor: color('iconBgColor'),
      iconSize: size('iconSize'),
      $font: font('fontButton'),
    },
    css: {
      '%': 'position:relative;color:[fontColor];margin-bottom:[itemSpacing];',
      '%[data-class~="lastItem"]': 'margin-bottom:0;',
      '% > %_btnIcon': 'position:absolute;vertical-align:top;left:0;top:0;background-color:[$ButtonIconBgColor];',
      '% > %_btnIcon img': 'width:[iconSize];display:block;',
      '% > %_btnInfo': 'position:relative;overflow:visible;padding-left:3.6em;padding-bottom:.2em;',
      '% > %_btnInfo > %_btnText':
        '[$font]  font-weight:bold;margin-left:1em;line-height:1.2em !important;word-wrap:break-word;',
      '% > %_btnInfo > %_btnText2':
        '[$font]  font-weight:normal;margin-left:1em;line-height:1.15em !important;word-wrap:break-word;',
    },
  }),
  'skins.core.GlobalMenuSkin': skin({ parts: [el('div#itemsContainer._linksList')] }),
  'skins.core.HeaderSkin': skin({
    parts: [el('div._bg'), el('div#image._mediumHeaderImage'), el('h1#title')],
    params: {
      headerSpacing: size('headerSpacing'),
      $bgColor: color('headerBgColor'),
      themeDir: tdr,
      fontColor: solidColor('headerTextColor'),
      $font: font('fontHeader'),
    },
    css: {
      '%': 'position:relative;margin-top:[headerSpacing];overflow:hidden;padding:1em 0 2em;word-wrap:break-word;',
      '%_bg':
        'position:absolute;width:100%;height:100%;left:0;top:0;background-color:[$bgColor];' +
        'background-image:url([themeDir]headerBg.png);background-position:bottom;background-repeat:repeat;',
      '% > h1': 'position:relative;display:inline;color:[fontColor];[$font]  word-wrap:break-word;',
      '%[data-state="showImage"]': 'text-align:left;',
      '%[data-state="showImage"] > [data-skinPart="image"]': 'margin:0 1em;',
      '%[data-state="hideImage"]': 'text-align:center;',
      '%[data-state="hideImage"] > [data-skinPart="image"]': 'display:none;',
      '% > [data-skinPart="image"]': 'position:relative;margin:0 1em;float:left;',
      '% > [data-skinPart="image"]%_smallHeaderImage': 'width:3em;height:3em;',
      '% > [data-skinPart="image"]%_mediumHeaderImage': 'width:5em;height:5em;',
      '% > [data-skinPart="image"]%_largeHeaderImage': 'width:7em;height:7em;',
    },
  }),
  'skins.core.HomeButtonSkin': skin({
    parts: [el('div._bg'), el('div#text')],
    params: {
      ButtonBorder: text('borderButton'),
      sitePadding: text('padding1'),
      componentSpacing: text('componentSpacing'),
      $BorderRadius: radius('radiusButton'),
      $ButtonBgColor: color('areaBgColor'),
      themeDir: tdr,
      padding: text('padding2'),
      fontColor: solidColor('textColor'),
      $font: font('fontButton'),
    },
    css: {
      '%':
        'position:relative;border:[ButtonBorder];overflow:hidden;margin:[sitePadding];' +
        'margin-top:[componentSpacing];margin-bottom:[componentSpacing];[$BorderRadius]',
      '%_bg':
        'position:absolute;width:100%;height:100%;background-color:[$ButtonBgColor];' +
        'background-image:url([themeDir]inlineShadow.png);background-repeat:repeat-x;[$BorderRadius]',
      '%text': 'position:relative;padding:[padding];color:[fontColor];[$font]',
    },
  }),
  'skins.core.MenuButtonSkin': skin({
    parts: [
      el('div._bg'),
      el('div._btnIcon', {}, el('img#icon')),
      el('div._btnBullet', {}, el('div', {}, el('div', {}, el('div')))),
      el('div#label._btnText'),
    ],
    params: {
      ButtonBorder: text('borderButton'),
      ItemSpacing: text('itemSpacing'),
      $BorderRadius: radius('radiusButton'),
      iconSize: size('iconSize'),
      fontColor: solidColor('textColor'),
      $ButtonBgColor: color('areaBgColor'),
      themeDir: tdr,
      $ButtonIconBorder: text('borderIcon'),
      $ButtonIconBgColor: color('iconBgColor'),
      $ButtonIconBorderRadius: radius('radiusIcon'),
      bulletSize: size('bulletSize'),
      $font: font('fontButton'),
    },
    css: {
      '%':
        'position:relative;border:[ButtonBorder];overflow:hidden;margin:[ItemSpacing] 0;' +
        '[$BorderRadius]  min-height:[iconSize];color:[fontColor];',
      '% > %_bg':
        'position:absolute;top:0;left:0;width:100%;height:100%;background-color:[$ButtonBgColor];' +
        '[$BorderRadius]  background-image:url([themeDir]inlineShadow.png);background-repeat:repeat-x;',
      '% > %_btnIcon':
        'z-index:1;position:absolute;top:0;bottom:0;left:0;border-right:[$ButtonIconBorder];' +
        'background-color:[$ButtonIconBgColor];[$ButtonIconBorderRadius]',
      '% > %_btnIcon img': 'position:relative;[$ButtonIconBorderRadius]  width:[iconSize];height:[iconSize];',
      '% > %_btnBullet': 'z-index:1;position:absolute;top:0;bottom:0;right:.3em;line-height:inherit;',
      '% > %_btnBullet > div': 'display:table;height:100%;',
      '% > %_btnBullet > div > div': 'display:table-cell;vertical-align:middle;',
      '% > %_btnBullet > div > div > div':
        'background:url([themeDir]rightPointer.png) no-repeat right center;height:[iconSize];width:[bulletSize];',
      '% > %_btnText': '[$font]  position:relative;padding:0 [bulletSize] 0 [iconSize];word-wrap:break-word;',
    },
  }),
  'skins.core.NetworkItemSkin': skin({
    parts: [el('div._btnIcon', {}, el('img#icon')), el('div._btnText', {}, el('span#label'))],
    params: {
      itemSpacing: text('itemSpacing'),
      $ButtonIconBgColor: color('iconBgColor'),
      iconSize: size('iconSize'),
      $font: font('fontButton'),
      fontColor: solidColor('textColor'),
    },
    css: {
      '%': 'position:relative;margin-bottom:[itemSpacing];',
      '%[data-class~="lastItem"]': 'margin-bottom:0;',
      '% > %_btnIcon': 'position:absolute;background-color:[$ButtonIconBgColor];',
      '% > %_btnIcon img': 'width:[iconSize];display:block;',
      '% > %_btnText': 'position:relative;[$font]  color:[fontColor];padding-left:3.6em;padding-bottom:.2em;',
    },
  }),
  'skins.core.NetworkListSkin': skin({
    parts: [el('div#bg'), el('div#itemsContainer')],
    params: {
      componentSpacing: text('componentSpacing'),
      $BorderRadius: radius('radiusContainer'),
      $bgColor: color('areaBgColor'),
      themeDir: tdr,
      padding: text('padding1'),
      border: text('borderContainer'),
    },
    css: {
      '%': 'position:relative;margin-bottom:[componentSpacing];[$BorderRadius]',
      '%bg':
        'position:absolute;width:100%;height:100%;background-color:[$bgColor];' +
        '[$BorderRadius]  background-image:url([themeDir]inlineShadow.png);background-repeat:repeat-x;',
      '%itemsContainer': 'position:relative;padding:[padding];[$BorderRadius]  border:[border];',
    },
    exports: { itemSkinClassName: 'mobile.core.skins.NetworkItemSkin' },
  }),
  'skins.core.PhotoSkin': skin({
    parts: [el('div#img'), el('div#photoFullScreen')],
    css: {
      '%': 'margin:7px auto;width:70%;',
      '%img': 'margin:0 auto;',
      '%[data-state="small"]': 'width:50%;',
      '%[data-state="medium"]': 'width:70%;',
      '%[data-state="large"]': 'width:100%;',
    },
    exports: { img: { skin: 'skins.core.ImageSkin' }, photoFullScreen: { skin: 'skins.core.PhotoFullScreenSkin' } },
  }),
  'skins.core.RichTextImageSkin': skin({
    parts: [el('div._bg'), el('div._content', {}, el('div#image._image'), el('div#text._text'))],
    params: {
      itemSpacing: text('itemSpacing'),
      $borderRadius: radius('radiusContainer'),
      border: text('borderContainer'),
      $bgColor: color('areaBgColor'),
      $font: font('fontText'),
      fontColor: solidColor('textColor'),
    },
    css: {
      '%': 'position:relative;margin-bottom:[itemSpacing];[$borderRadius]  border:[border];',
      '% > %_bg': 'position:absolute;[$borderRadius]  background-color:[$bgColor];left:0;width:100%;height:100%;',
      '% > %_content': 'position:relative;',
      '% > %_content > %_image': 'float:left;[$borderRadius]  padding:0 !important;margin:0 !important;',
      '% > %_content > %_image img': '[$borderRadius]  padding:0 !important;margin:0 !important;',
      '% > %_content > %_text': '[$font]  color:[fontColor];padding:0 1em 1em;',
      '%[data-state="imageOnLeft"] > %_content > %_image': 'float:left;',
      '%[data-state="imageOnRight"] > %_content > %_image': 'float:right;',
      '%[data-state="noImage"] > %_content > %_image': 'display:none;',
    },
  }),
  'skins.core.RichTextSkin': skin({
    parts: [el('div#bg'), el('div#richTextContainer._richTextContainer')],
    params: {
      $borderRadius: radius('radiusContainer'),
      border: text('borderContainer'),
      componentSpacing: text('componentSpacing'),
      $bgColor: color('areaBgColor'),
      themeDir: tdr,
      padding: text('padding1'),
      fontColor: solidColor('textColor'),
      $font: font('fontText'),
    },
    css: {
      '%': 'position:relative;[$borderRadius]  border:[border];margin-bottom:[componentSpacing];',
      '%bg':
        'position:absolute;width:100%;height:100%;background-color:[$bgColor];' +
        'background-image:url([themeDir]inlineShadow.png);background-repeat:repeat-x;[$borderRadius]',
      '%richTextContainer': 'position:relative;padding:[padding];color:[fontColor] !important;',
      '% p,% li': '[$font]  color:[fontColor] !important;',
      '% span': '[$font]  color:[fontColor] !important;display:inline;',
    },
  }),
  'skins.core.ServiceItemSkin': skin({
    parts: [
      el('div._bg'),
      el('div#icon._btnIcon'),
      el('div#allText._info', {}, el('div#label._label'), el('div#description._richTextContainer')),
      el('div._readMore', {}, el('div._topCornerFix'), el('div#readMore')),
    ],
    params: {
      itemSpacing: text('itemSpacing'),
      border: text('borderContainer'),
      $borderRadius: radius('radiusContainer'),
      $bgColor: color('areaBgColor'),
      themeDir: tdr,
      fontColor: solidColor('textColor'),
      $fontTitle: font('fontSubTitle'),
      $font: font('fontText'),
      $moreBgColor: color('textColor'),
      moreFontColor: solidColor('areaBgColor'),
      bgColor: solidColor('areaBgColor'),
    },
    css: {
      '%':
        'position:relative;padding:.5em;transition:all .3s ease-in-out;min-height:7.5em;max-height:1000%;' +
        'overflow:hidden;margin-bottom:[itemSpacing];border:[border];[$borderRadius]',
      '% > %_bg':
        'position:absolute;left:0;top:0;width:100%;height:100%;background-color:[$bgColor];' +
        'background-image:url([themeDir]inlineShadow.png);background-repeat:repeat-x;[$borderRadius]',
      '% > %_btnIcon':
        'z-index:1;position:relative;float:left;overflow:hidden;vertical-align:top;margin-right:.5em;width:6em;height:6em;',
      '% > %_btnIcon img': '[$borderRadius]  padding:0 !important;margin:0 !important;',
      '% > %_info': 'position:relative;[$borderRadius]  min-height:7em;margin-top:0em;margin-bottom:1em;',
      '% > %_info > %_label': 'color:[fontColor];[$fontTitle]  margin-bottom:.1em;',
      '% > %_info > %_richTextContainer': 'display:block;[$font]  color:[fontColor];word-wrap:break-word;',
      '% > %_info > %_richTextContainer p,% > %_info > %_richTextContainer span':
        '[$font]  color:[fontColor] !important;',
      '% > %_readMore':
        'position:absolute;left:0;bottom:0;width:100%;cursor:pointer;background-color:[$moreBgColor];[$borderRadius]',
      '% > %_readMore > div[data-skinPart="readMore"]':
        'position:relative;[$font]  font-weight:bold;text-align:center;color:[moreFontColor];padding:.25em 0;',
      '% > %_readMore > div%_topCornerFix':
        'position:absolute;background-color:[$moreBgColor];height:50%;width:100%;border-top:2px solid [bgColor];',
      '%[data-state="cutClosed"]': 'max-height:7.5em;height:7.5em;',
      '%[data-state="cutOpened"]': 'padding-bottom:1.5em;',
      '%[data-state="uncut"] %_info': 'min-height:0 !important;',
      '%[data-state="uncut"]': 'min-height:0 !important;',
      '%[data-state="uncut"] %_readMore': 'display:none;',
    },
  }),
  'skins.core.ServiceListSkin': skin({ parts: [el('div#itemsContainer')] }),
  'skins.core.SimpleButtonSkin': skin({ parts: [el('div#hitArea', {}, el('span#label'))] }),
}
