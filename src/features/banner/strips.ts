// The components of the banners: strips above the site that say with what, or by whom, it was made.
import { compact } from 'es-toolkit'
import { type ComponentChild, createElement } from 'preact'
import { defineComponent } from '../../componentsCore'
import { refTo } from '../../componentsCore/renderSkin'
import { own } from '../../helpers/records'
import { styleElement } from '../../model-runtime/binding/styleNode'
import { coBrandingSheet, freeSiteSheet, responsiveSheet } from './sheets'
import { type BannerTexts, bannerTexts, brandAddress, invitationAddress, upgradeAddress } from './texts'

/** The props of the banners. */
export interface Banner {
  quvAdsId: string
  isMobileView: boolean
  isPreview: boolean
  isResponsive: boolean
  isQuvAdsAllowed: boolean
  isQuvAdsForOstrel: boolean
  isHeaderFixedPosition?: boolean
  metaSiteId: string
  /**
   * May be null or lack some texts. The English ones fill the gaps.
   */
  translations: Partial<BannerTexts> | null
  direction: 'ltr' | 'rtl'
  /**
   * Leaves an empty strip without a link, in place of the texts.
   */
  overlay: boolean
  reportBI(event: object, details: object): void
  brandName?: string
  brandSiteUrl?: string
  brandLogoUrl?: string
}
const INVITATION_CLICK = { eventId: 656 }

/**
 * What differs between the strips. The function root adds the id, the place, the direction and,
 * for a link, its target and rel.
 */
interface Strip {
  tag: 'a' | 'div'
  classes?: unknown[]
  href?: string | undefined
  onClick?(): void
  children?: ComponentChild[]
}

/**
 * Takes conditions as they are, because falsy names drop out, and flattens arrays by one level:
 * joined(['mobile-top', undefined], false, 'ltr') gives 'mobile-top ltr'.
 */
export const joined = (...names: unknown[]): string => names.flat().filter(Boolean).join(' ')
export const el = (tag: string, className: string, ...children: ComponentChild[]) =>
  createElement(tag, { class: className }, ...children)

/** A text with its own direction, because languages without a translation show the English one. */
const said = (className: string, ...children: ComponentChild[]) =>
  createElement('span', { class: className, dir: 'auto' }, ...children)

export const drawing = (className: string, viewBox: string, ...paths: object[]) =>
  createElement(
    'svg',
    { class: className, viewBox, 'aria-hidden': true },
    ...paths.map(path => createElement('path', path)),
  )
/**
 * The stroke takes the text colour, so a sheet can colour the logo with color. Spread it first, so
 * that a drawing can replace a value, as the download arrow does with its stroke.
 */
const line = { fill: 'none', stroke: 'currentColor', 'stroke-width': 1.6 }
const letters =
  'M9 5.4a3.7 3.7 0 1 1-7.4 0a3.7 3.7 0 1 1 7.4 0zM6.4 7l3.2 3.2M12 2.4v4.2a2.7 2.7 0 0 0 5.4 0v-4.2v7.4M19.4 2.4l2.8 7 2.8-7'
const dot = 'M27.8 1.6a1.2 1.2 0 1 1-2.4 0a1.2 1.2 0 1 1 2.4 0z'
export const logo = () => drawing('quv-logo', '0 0 28 10.89', { class: 'dot', d: dot }, { ...line, d: letters })
const download = () =>
  drawing('download-logo', '0 0 22 22', { ...line, stroke: '#9d288c', d: 'M4 14v4h14v-4M11 4v10M7 10l4 4 4-4' })
const editorMark = (isSmall: boolean) =>
  isSmall ? drawing('mark', '0 0 10 10', { d: 'M0 0h10v10h-4v-6h-6z' }) : el('b', 'mark', 'Bramlo')

/**
 * Text given to Preact isn't parsed as HTML, so an entity would show as it is written. Those not
 * listed here stay unchanged.
 */
const signs: Readonly<Record<string, string>> = { '&nbsp;': '\u00a0', '&amp;': '&', '&quot;': '"', '&#39;': "'" }

/**
 * Replaces the placeholder in a text by an element. Translations have some markup of their own, such as `<b>` and
 * `&nbsp;`.
 */
export function filled(text: string, placeholder: string, content: ComponentChild): ComponentChild[] {
  // The groups of the pattern become items of the split. 'Feito&nbsp;com <b>o {Quv}</b>.' gives
  // the text before, 'b', 'o {Quv}' and '.'. The last group takes all that remains, so later tags
  // are left to the recursion. Without a match, tag is undefined. Only these four tags, without
  // attributes, become elements; other markup stays text.
  const [before = '', tag, marked = '', after = ''] = text.split(/<(b|strong|i|em)>(.*?)<\/\1>(.*)/s)
  if (tag)
    return [
      ...filled(before, placeholder, content),
      createElement(tag, null, ...filled(marked, placeholder, content)),
      ...filled(after, placeholder, content),
    ]
  // Only the first placeholder of a piece is replaced, and later ones are joined back as text.
  // Empty strings drop out, so '{Quv}' alone gives just the content.
  const [start, ...rest] = text.replace(/&#?\w+;/g, sign => own(signs, sign) ?? sign).split(placeholder)
  return compact(rest.length ? [start, content, rest.join(placeholder)] : [start])
}

/**
 * Draws the frame that the three banners share: an outer element with the style sheet, and in it
 * the strip. Their render methods only choose the strip.
 */
const root = (component: { props: Banner; refs: object }, name: string, sheet: string, strip: Strip) => {
  const {
    quvAdsId: id,
    isMobileView,
    isPreview,
    isQuvAdsAllowed,
    isHeaderFixedPosition,
    direction,
    overlay,
    isResponsive,
  } = component.props
  // A responsive site gets the desktop place on phones too, because it has no separate mobile
  // layout here.
  const isPhone = isMobileView && !isResponsive
  const place = isPhone ? ['mobile-top', isHeaderFixedPosition && 'fixed-ad-mobile'] : ['desktop-top']
  // With the id QUV_ADS this is QUV_ADStop, the name under which late.ts keeps the strip's
  // measures, so the two must change together.
  const attributes = {
    id: `${id}top`,
    'data-aid': `${id}${isPhone ? 'mobile' : 'desktop'}Top`,
    onClick: strip.onClick,
    class: joined(place, isPreview && 'preview', overlay && 'overlay', !overlay && strip.classes, direction),
    ...(strip.href && !overlay && { href: strip.href, target: '_blank', rel: 'nofollow noopener' }),
  }
  // A banner that isn't allowed is still rendered, and its class hides it.
  return createElement(
    'div',
    {
      id,
      ref: refTo(component, ''),
      dir: direction,
      class: joined(
        name,
        isQuvAdsAllowed ? 'visible' : 'hidden',
        isPhone ? 'mobile' : 'desktop',
        overlay && 'overlay',
        direction,
      ),
    },
    styleElement(sheet, { id: 'quvAds-style' }),
    overlay ? createElement('div', attributes) : createElement(strip.tag, attributes, ...(strip.children ?? [])),
  )
}

/**
 * The compType has to equal the name that late.ts puts together. This one is its choice when
 * neither the brand's banner nor the responsive one applies.
 */
export const FreemiumBanner = defineComponent({
  displayName: 'QuvFreemiumBanner2',
  statics: { compType: 'wysiwyg.viewer.components.QuvFreemiumBanner2' },
  given: {} as Banner,
  render(): unknown {
    const strip = this.props.isMobileView ? phoneStrip(this.props) : desktopStrip(this.props)
    return root(this, 'quv-ads-2', freeSiteSheet, strip)
  },
})

/**
 * The invitation to the app comes first, but not in a preview, where the strip is a plain div that
 * leads nowhere.
 */
function phoneStrip({ isPreview, isQuvAdsForOstrel, metaSiteId, reportBI, translations }: Banner): Strip {
  const texts = bannerTexts(translations)
  if (isQuvAdsForOstrel && !isPreview) {
    return {
      tag: 'a',
      classes: ['one-app-banner'],
      href: invitationAddress(metaSiteId),
      onClick: () => reportBI(INVITATION_CLICK, {}),
      children: [said('content', ...filled(texts.Mobile_Site_Banner_Widget, '{Quv}', logo()), ' ', download())],
    }
  }
  const children = [said('content', ...filled(texts.quv_ads_mobile_banner_1, '{Quv}', logo()))]
  // The address comes from the texts, so a translation can replace it. It must already have a
  // query, because the site's id is added with an ampersand.
  return isPreview
    ? { tag: 'div', children }
    : { tag: 'a', href: `${texts.Quv_Ads_Mobile_URL_NEW}&orig_msid=${metaSiteId}`, children }
}

/**
 * A preview speaks to the site's owner and links to the upgrade; a published site invites visitors
 * to make their own.
 */
function desktopStrip({ isPreview, metaSiteId, translations, direction }: Banner): Strip {
  const texts = bannerTexts(translations)
  const mark = el('span', 'com', logo(), '.com')
  // Text, label and address are chosen together, so they can't get mixed. Both addresses already
  // contain a question mark, which the ampersand below relies on.
  const [text, label, address] = isPreview
    ? [texts.Quv_Ads_2_top_banner_hover_1, texts.Quv_Ads_2_top_banner_hover_CTA, upgradeAddress(metaSiteId)]
    : [texts.Quv_Ads_2_top_banner, texts.Quv_Ads_2_top_banner_CTA, texts.Quv_Ads_Desktop_URL_NEW]
  const written = said('text', ...filled(text, '{Quv}', mark))
  const contents = el('span', 'contents', written, el('span', `button ${direction}`, label))
  return { tag: 'a', href: `${address}&orig_msid=${metaSiteId}`, children: [contents] }
}

/**
 * Only the preview has a button. Otherwise the child is false, for which Preact renders nothing.
 */
export const ResponsiveBanner = defineComponent({
  displayName: 'QuvFreemiumBannerResponsive',
  statics: { compType: 'wysiwyg.viewer.components.QuvFreemiumBannerResponsive' },
  given: {} as Banner,
  render(): unknown {
    const { isPreview, metaSiteId, translations } = this.props
    const texts = bannerTexts(translations)
    const text = isPreview ? texts.responsive_preview_banner_text : texts.responsive_banner_text
    // Only the preview's address gets the site's id. Its English form ends with '?v=1', so the id
    // can follow with an ampersand; the other address has no query and stays as it is.
    const href = isPreview
      ? `${texts.responsive_preview_banner_url}&siteGuid=${metaSiteId}`
      : texts.responsive_banner_url
    const created = said('text', ...filled(text, '{X}', el('span', 'logo', editorMark(isPreview))))
    const button = isPreview && el('span', 'button', texts.responsive_preview_banner_button)
    return root(this, 'quv-ads-responsive', responsiveSheet, {
      tag: 'a',
      href,
      children: [el('span', 'contents', created, button)],
    })
  },
})

/**
 * The choice in late.ts requires a brand name and a logo, but not a site address. Without an
 * address, the strip is a div instead of a link.
 */
export const CoBrandingBanner = defineComponent({
  displayName: 'QuvCoBrandingBanner',
  statics: { compType: 'wysiwyg.viewer.components.QuvCoBrandingFreemiumBanner' },
  given: {} as Banner,
  render(): unknown {
    const {
      brandName,
      brandSiteUrl,
      brandLogoUrl: src,
      direction,
      isMobileView,
      isResponsive,
      translations,
    } = this.props
    const texts = bannerTexts(translations)
    const picture = createElement('img', { class: 'brand-logo', src, alt: brandName })
    const children =
      isMobileView && !isResponsive
        ? [said('text-container', ...filled(texts.Quv_Ads_Mobile_Co_Branding_Top_Banner, '{Logo}', picture))]
        : [
            el('div', `logo-container ${direction}`, picture),
            el(
              'div',
              `text-container ${direction}`,
              el('span', '', `${texts.Quv_Ads_Co_Branding_Top_Banner} `),
              el('span', joined('brand-name', src && 'with-link'), brandName),
            ),
          ]
    // A missing address leaves undefined in href and classes. The function root then sets no link,
    // and joined drops the empty class.
    return root(this, 'quv-co-branding-banner', coBrandingSheet, {
      tag: brandSiteUrl ? 'a' : 'div',
      children,
      href: brandSiteUrl && brandAddress(brandSiteUrl),
      classes: [brandSiteUrl && 'with-link', isResponsive && 'responsive'],
    })
  },
})
