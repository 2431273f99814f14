// The types of the site's own pages, and the fields that every page has.
import { sanitizeUrl } from '../address'
import { type SeoPageContext, titleOf } from '../context'
import type { SeoTagPayload } from '../tags'
import { updateValueByIdentifier } from '../values'
import { adapterOf, either, type Fields, type ItemRecord, raw, textAt } from './fields'
import { type ItemType, link, named, property, shared, title } from './template'

/**
 * In each pair the first entry is the key that templates use, as in "{{site.name}}", and the
 * second tells where the item holds the value. Renaming a first entry means changing the templates
 * and offered lists that name it. resolveWithPatterns also reads some keys by name: "site.index"
 * and "userPatterns.robots" can turn the page to noindex, and "site.nextLink" and "site.prevLink"
 * become link tags.
 */
export const siteFields = {
  SITE_NAME: ['site.name', 'context.siteName'],
  SITE_URL: ['site.url', 'context.siteUrl'],
  INDEX_SITE: ['site.index', raw('context.indexSite')],
  ROBOTS_FROM_USER_PATTERN: ['userPatterns.robots', raw('context.robotsFromUserPatterns')],
  SITE_IMAGE: ['site.image', 'context.siteOgImage'],
  SITE_IMAGE_WIDTH: ['site.imageWidth', 'context.ogImageWidth'],
  SITE_IMAGE_HEIGHT: ['site.imageHeight', 'context.ogImageHeight'],
  FB_ADMINS: ['site.facebookAdminId', 'context.facebookAdminId'],
  NEXT: ['site.nextLink', 'context.nextLink'],
  PREV: ['site.prevLink', 'context.prevLink'],
  BUSINESS_NAME: ['site.business.name', 'context.businessName'],
  BUSINESS_LOCATION_COUNTRY: ['site.business.location.country', 'context.businessLocationCountry'],
  BUSINESS_LOCATION_STATE: ['site.business.location.state', 'context.businesLocationsState'],
  BUSINESS_LOCATION_CITY: ['site.business.location.city', 'context.businessLocationCity'],
  BUSINESS_LOCATION_STREET: ['site.business.location.street', 'context.businesLocationsStreet'],
  BUSINESS_LOCATION_DESCRIPTION: ['site.business.location.description', 'context.businesLocationsDescription'],
  BUSINESS_DESCRIPTION: ['site.business.description', 'context.businesDescription'],
  BUSINESS_LOGO: ['site.business.logo', 'context.businesLogo'],
  BUSINESS_LOCALE: ['site.business.locale', 'context.businesLocale'],
} satisfies Fields
/**
 * Keys are separated by single spaces, so the pieces joined by "+" need the space at their end.
 * Each key here is the first entry of a pair in siteFields.
 */
export const offeredSiteKeys =
  'site.name site.business.name site.business.location.country site.business.location.state site.business.location.city ' +
  'site.business.location.street site.business.location.description site.business.description site.business.logo'

/**
 * If no address comes out, "{{page.url}}" is filled in as empty, and resolveTags then leaves out
 * both the canonical link and og:url.
 */
const pageUrl = (item: ItemRecord): string | undefined => sanitizeUrl(textAt(item, 'context.defaultUrl'))

/** Tags from the page's settings, as they were stored before there were templates. */
function pageSettings(record: ItemRecord): SeoTagPayload {
  // The setting is compared as text, and two spellings hide the page: "noindex" and "false". With
  // any other text, such as "index", the page does not count as hidden.
  const isHidden = ['noindex', 'false'].includes(textAt(record, 'context.indexPage'))
  // "as const" keeps every row a pair with a literal identifier. Without it the rows would widen
  // to arrays of strings.
  const settings = [
    ['TITLE', textAt(record, 'context.title')],
    ['DESCRIPTION', textAt(record, 'context.description')],
    ['OG_IMAGE', textAt(record, 'context.ogImage')],
    ['ROBOTS', isHidden ? 'noindex' : ''],
  ] as const
  // Each step works on the payload that the step before returned, starting from one without tags,
  // so the settings gather in a single payload.
  return settings.reduce<SeoTagPayload>(
    (tags, [identifier, value]) => updateValueByIdentifier(tags, identifier, value),
    { tags: [] },
  )
}
/**
 * These page types report no item of their own, unlike a product, which gives its id and name.
 */
const nobody = () => ({ id: null, name: null })

export const PAGE_NAME = ['page.name', 'context.pageName'] as const
/**
 * Product pages use this pair too, so a change here reaches the store as well.
 */
export const INDEX_PAGE = ['page.index', raw('context.indexPage')] as const

const { SITE_NAME, INDEX_SITE, FB_ADMINS, NEXT, PREV } = siteFields
/**
 * This group and the two below are spread into both page types, so a field added here appears in
 * both. No key occurs twice within a type, so the order of spreading overrides nothing.
 */
const commonFields = { PAGE_NAME, PAGE_URL: ['page.url', pageUrl], SITE_NAME } as const
const indexFields = { INDEX_SITE, INDEX_PAGE, IS_HOME_PAGE: ['page.isHomePage', raw('context.isHomePage')] } as const
const lastFields = { FB_ADMINS, NEXT, PREV }

/**
 * The picture is the site's, as this type has no page picture. A page "Contact" on the site "Pots"
 * gets the title "Contact | Pots", or just "Contact" if the site has no name. The template has no
 * description, so og:description is only kept if another layer brings one.
 */
export const staticPage: ItemType = {
  adapter: adapterOf({
    fields: {
      ...commonFields,
      HOME_PAGE_TITLE: ['site.homePageTitle'],
      ...indexFields,
      IMAGE: ['site.image', 'context.siteOgImage'],
      IMAGE_WIDTH: ['site.imageWidth', 'context.ogImageWidth'],
      IMAGE_HEIGHT: ['site.imageHeight', 'context.ogImageHeight'],
      ...lastFields,
    },
    offered: 'page.name page.url site.name site.image',
    getLegacySeoBlob: pageSettings,
    getBiData: nobody,
  }),
  template: {
    tags: [
      title('{{page.name}} | {{site.name}}'),
      ...shared({ url: 'page.url', image: ['site.image', 'site.imageWidth', 'site.imageHeight'] }),
      property('fb:admins', '{{site.facebookAdminId}}'),
      link('canonical', '{{page.url}}'),
    ],
  },
}

/** The type of pages whose tags still come from such settings. */
export const olderStaticPage: ItemType = {
  adapter: adapterOf({
    fields: {
      ...commonFields,
      HOME_PAGE_TITLE: ['site.homePageTitle', 'context.homePageTitle'],
      ...indexFields,
      TITLE: ['page.title', ({ context }) => titleOf((context ?? {}) as SeoPageContext)],
      DESCRIPTION: ['page.description', 'context.description'],
      IMAGE: ['page.image', either('context.ogImage', 'context.siteOgImage')],
      IMAGE_WIDTH: ['page.imageWidth', 'context.ogImageWidth'],
      IMAGE_HEIGHT: ['page.imageHeight', 'context.ogImageHeight'],
      ...lastFields,
    },
    offered: 'page.name page.url site.name page.title page.description',
    getLegacySeoBlob: pageSettings,
    getBiData: nobody,
  }),
  template: {
    tags: [
      title('{{page.title}}'),
      named('description', '{{page.description}}'),
      ...shared({ url: 'page.url', image: ['page.image', 'page.imageWidth', 'page.imageHeight'] }),
      property('fb:admins', '{{site.facebookAdminId}}'),
      link('canonical', '{{page.url}}'),
    ],
  },
}
