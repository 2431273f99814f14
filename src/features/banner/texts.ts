// The texts and links of the banners. Languages without a translation show the English text.
import { rareSettings } from '../../helpers/rareSettings'
import { settings } from '../../helpers/settings'

/**
 * Begins the query, so it must follow the path, and callers add more parameters with an ampersand.
 */
const campaign = '?utm_campaign=vir_quvad_live&adsVersion=white'
/**
 * Serves the two addresses whose keys don't end with _NEW.
 */
const olderCampaign = '?utm_campaign=vir_quvad_live&adsVersion=blue'
const english = {
  quv_ads_top_banner_1: 'Create Your {Quv} Site',
  quv_ads_top_banner_hover_1: 'You can do it yourself!',
  quv_ads_top_banner_hover_2: 'Start now',
  quv_ads_top_banner_hover_3: 'To remove this ad',
  quv_ads_top_banner_hover_4: 'Upgrade now',
  quv_ads_bottom_banner_1: "This site was created with the {Quv} website builder. It's easy & free.",
  quv_ads_bottom_banner_3: 'Create Your Website',
  quv_ads_mobile_banner_1: 'Create Your {Quv} Website Today',
  Quv_Ads_2_top_banner: 'This site was designed with the {Quv} website builder. Create your website today.',
  Quv_Ads_2_top_banner_hover_1: 'Upgrade your website to remove Quv ads',
  Quv_Ads_2_top_banner_CTA: 'Start Now',
  Quv_Ads_2_top_banner_hover_CTA: 'Upgrade Now',
  Mobile_Site_Banner_Widget: 'Join us on the {Quv} app',
  Quv_Ads_Co_Branding_Top_Banner: 'This website was created by',
  Quv_Ads_Mobile_Co_Branding_Top_Banner: 'This website was created by {Logo}',
  responsive_banner_text: 'Created on {X}',
  responsive_preview_banner_text: 'Wear the {X} with pride or',
  responsive_preview_banner_button: 'Upgrade Now',
  Quv_Ads_Desktop_URL: `//www.${settings.mainSiteDomain}/welcome${olderCampaign}`,
  Quv_Ads_Mobile_URL: `//www.${settings.mainSiteDomain}/${olderCampaign}`,
  Quv_Ads_Desktop_URL_NEW: `//www.${settings.mainSiteDomain}/welcome${campaign}`,
  Quv_Ads_Mobile_URL_NEW: `//www.${settings.mainSiteDomain}/${campaign}`,
  responsive_banner_url: `//www.${settings.responsiveMainDomain}/`,
  responsive_preview_banner_url: `https://www.${settings.responsiveMainDomain}/store/plans?v=1`,
}
/**
 * Derived from the English texts, so a key added there is known to the banners and allowed in
 * translations.
 */
export type BannerTexts = typeof english

/**
 * Translations are spread last and win key by key, and null adds nothing. With only
 * responsive_banner_text translated, the other texts stay English. A key that is present but empty
 * still replaces the English text.
 */
export const bannerTexts = (translations: Partial<BannerTexts> | null): BannerTexts => ({ ...english, ...translations })

/**
 * Has no protocol, so the browser uses that of the page. The query is already begun, and the
 * desktop strip adds orig_msid to it.
 */
export const upgradeAddress = (metaSiteId: string): string =>
  `//${rareSettings.premiumHost}/quv/api/premiumStart?siteGuid=${metaSiteId}&referralAdditionalInfo=edhtml_PREVIEW_FREE_SITE_BANNER_CLICK`
/**
 * The site's id is part of the path here, not of the query, so this address is complete and the
 * phone strip adds nothing.
 */
export const invitationAddress = (metaSiteId: string): string =>
  `https://${rareSettings.appHost}/invite/${metaSiteId}?ref=free_banner`

/** The address of an agency's site, which may be written without a protocol. */
export const brandAddress = (written: string): string => (/^https?:\/\//i.test(written) ? written : `//${written}`)
