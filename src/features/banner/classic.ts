// The older banner: a tab at the top, a bar at the bottom, and a strip on phones. The viewer no longer adds it, but
// tools can add it by its type.
import { createElement } from 'preact'
import { defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'
import { styleElement } from '../../model-runtime/binding/styleNode'
import { classicSheet } from './sheets'
import { type Banner, drawing, el, filled, joined, logo } from './strips'
import { bannerTexts, upgradeAddress } from './texts'

/**
 * A function, so that the tab and the bar each get a node of their own.
 */
const arrow = () => drawing('arrow', '0 0 6 10', { d: 'M1 1l4 4-4 4' })
/**
 * Opens the address in a new tab, and noopener keeps the opened page from reaching this window.
 */
const link = (href: string) => ({ href, target: '_blank', rel: 'nofollow noopener' })

export const ClassicBanner = defineComponent({
  displayName: 'QuvFreemiumBanner',
  statics: { compType: 'wysiwyg.viewer.components.QuvFreemiumBanner' },
  given: {} as Banner,
  // When the banner is not allowed, its elements are still drawn and only the class on the wrapper
  // changes, so hiding it is up to the style sheet, which is drawn inside the wrapper.
  render(): unknown {
    // The id is also the stem for the ids of the parts: with QUV_ADS, the tab or strip becomes
    // QUV_ADStop and the bar QUV_ADSbottom.
    const { quvAdsId: id, isMobileView, isQuvAdsAllowed, direction } = this.props
    return createElement(
      'div',
      { id, ref: refTo(this, ''), dir: direction, class: joined('wrapper', isQuvAdsAllowed ? 'visible' : 'hidden') },
      styleElement(classicSheet, { id: 'quvAds-style' }),
      ...(isMobileView ? [phoneStrip(this.props)] : [tab(this.props), bar(this.props)]),
    )
  },
})

/**
 * In a preview the strip is a plain div. Spreading false adds no attributes, so it gets no
 * address, target or rel.
 */
function phoneStrip({ quvAdsId: id, isPreview, isHeaderFixedPosition, translations }: Banner) {
  const texts = bannerTexts(translations)
  // Parts that do not apply are passed as false and must be dropped by joined. The classes of a
  // live site with a fixed header are mobile-top, not-preview and fixed-ad-mobile.
  const place = joined('mobile-top', !isPreview && 'not-preview', isHeaderFixedPosition && 'fixed-ad-mobile')
  return createElement(
    isPreview ? 'div' : 'a',
    { id: `${id}top`, class: place, ...(!isPreview && link(texts.Quv_Ads_Mobile_URL)) },
    el('span', 'first', ...filled(texts.quv_ads_mobile_banner_1, '{Quv}', logo())),
  )
}

/**
 * In a preview the tab and the bar lead to the upgrade address for this very site; elsewhere they
 * lead to the address that comes with the translated texts.
 */
const desktopAddress = ({ isPreview, metaSiteId, translations }: Banner): string =>
  isPreview ? upgradeAddress(metaSiteId) : bannerTexts(translations).Quv_Ads_Desktop_URL

function tab(banner: Banner) {
  const { quvAdsId: id, isPreview, translations } = banner
  const texts = bannerTexts(translations)
  // Both hover texts are switched as a pair: the third and fourth in a preview, the first and
  // second otherwise.
  const [first, second] = isPreview
    ? [texts.quv_ads_top_banner_hover_3, texts.quv_ads_top_banner_hover_4]
    : [texts.quv_ads_top_banner_hover_1, texts.quv_ads_top_banner_hover_2]
  return createElement(
    'a',
    { id: `${id}top`, class: 'desktop-top', ...link(desktopAddress(banner)) },
    el('span', 'main', ...filled(texts.quv_ads_top_banner_1, '{Quv}', logo())),
    el('span', 'hover1', first),
    el('span', 'hover2', second),
    arrow(),
  )
}

/**
 * Unlike the phone's strip, the bar remains a link in a preview; only its address and an extra
 * class differ.
 */
function bar(banner: Banner) {
  const { quvAdsId: id, isPreview, translations } = banner
  const texts = bannerTexts(translations)
  // The text is spread because filled gives a list of pieces, with the logo in the place of the
  // mark.
  const said = el('span', 'first', ...filled(texts.quv_ads_bottom_banner_1, '{Quv}', logo()))
  return createElement(
    'a',
    { id: `${id}bottom`, class: joined('desktop-bottom', isPreview && 'preview'), ...link(desktopAddress(banner)) },
    el('span', 'contents', said, el('span', 'second', texts.quv_ads_bottom_banner_3), arrow()),
  )
}
