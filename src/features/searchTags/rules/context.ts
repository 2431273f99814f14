// The fields about site, page and business that templates can use beside those of the shown item.

/** The names of fields in templates. Some are misspelled, but stored templates use them. */
export const CONTEXT_PROPS = {
  SITE_NAME: 'siteName',
  SITE_URL: 'siteUrl',
  SITE_OG_IMAGE: 'siteOgImage',
  HOME_PAGE_TITLE: 'homePageTitle',
  IS_HOME_PAGE: 'isHomePage',
  PAGE_NAME: 'pageName',
  TITLE: 'title',
  DESCRIPTION: 'description',
  OG_TITLE: 'ogTitle',
  OG_DESCRIPTION: 'ogDescription',
  OG_IMAGE: 'ogImage',
  OG_IMAGE_WIDTH: 'ogImageWidth',
  OG_IMAGE_HEIGHT: 'ogImageHeight',
  DEFAULT_URL: 'defaultUrl',
  OG_TYPE: 'ogType',
  INDEX_SITE: 'indexSite',
  INDEX_PAGE: 'indexPage',
  ROBOTS_FROM_USER_PATTERN: 'robotsFromUserPatterns',
  FB_ADMINS: 'facebookAdminId',
  NEXT: 'nextLink',
  PREV: 'prevLink',
  CURR_LANG_CODE: 'currLangCode',
  CURR_LANG_IS_ORIGINAL: 'currLangIsOriginal',
  BUSINESS_NAME: 'businessName',
  BUSINESS_LOCATION_COUNTRY: 'businessLocationCountry',
  BUSINESS_LOCATION_STATE: 'businesLocationsState',
  BUSINESS_LOCATION_CITY: 'businessLocationCity',
  BUSINESS_LOCATION_STREET: 'businesLocationsStreet',
  BUSINESS_LOCATION_DESCRIPTION: 'businesLocationsDescription',
  BUSINESS_DESCRIPTION: 'businesDescription',
  BUSINESS_LOGO: 'businesLogo',
  BUSINESS_LOCALE: 'businesLocale',
} as const

type Field = (typeof CONTEXT_PROPS)[keyof typeof CONTEXT_PROPS]
type Flag = 'isHomePage' | 'indexSite' | 'indexPage' | 'currLangIsOriginal'
export type SeoPageContext = { [F in Exclude<Field, Flag>]?: string } & { [F in Flag]?: boolean }

/** The page's own title, or else the page's name and that of the site. */
export const titleOf = ({ title, isHomePage, siteName, pageName, homePageTitle }: SeoPageContext): string =>
  title || (isHomePage ? siteName || '' : [pageName, homePageTitle || siteName].filter(Boolean).join(' | '))
