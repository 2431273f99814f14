// Addresses of services outside the hosting company. Like `settings.ts` they belong to a deployment, but few pages
// need them, so they have their own file.

/** Scripts of services that owners connect or components use. A site's records may name other addresses. */
export const outsideScripts = {
  googleAnalytics: 'https://www.google-analytics.com/analytics.js',
  olderGoogleAnalytics: 'https://ssl.google-analytics.com/ga.js',
  googleTagManager: 'https://www.googletagmanager.com/gtm.js',
  googleRemarketing: 'https://www.googleadservices.com/pagead/conversion_async.js',
  facebookPixel: 'https://connect.facebook.net/en_US/fbevents.js',
  olderFacebookPixel: 'https://connect.facebook.net/en_US/fbds.js',
  yandexMetrika: 'https://mc.yandex.ru/metrika/watch.js',
  facebookSdk: 'https://connect.facebook.net',
  googleApi: 'https://apis.google.com',
  lineApi: 'https://d.line-scdn.net',
} as const
export type OutsideScript = keyof typeof outsideScripts

/** The id of the hosting service at Facebook. */
export const facebookAppId = ''

/** Where visitors share a page. */
export const shareServices = {
  google: 'https://plus.google.com/share',
  fancy: 'http://www.fancy.com/fancyit/fancy',
  pinterest: 'http://pinterest.com/pin/create/button/',
  twitter: 'https://twitter.com/intent/tweet',
  facebook: 'http://www.facebook.com/sharer.php',
  whatsapp: 'whatsapp://send',
  linkedin: 'https://www.linkedin.com/shareArticle',
  email: 'mailto:',
} as const
export type ShareService = keyof typeof shareServices

/** Counts how often the posts of older blogs are liked and shared. It belongs to the hosting service. */
export const blogCounters = 'https://www.quv.example/_api/blog-social-counters/'
/** Makes short addresses. */
export const addressShortener = { address: 'https://www.googleapis.com/urlshortener/v1/url', key: '' }
