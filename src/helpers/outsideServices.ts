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

/** Where visitors share pages. */
export const shareServices = {
  google: 'https://plus.google.com/share',
  fancy: 'https://fancy.com/fancyit/fancy',
  pinterest: 'https://www.pinterest.com/pin/create/button/',
  twitter: 'https://twitter.com/intent/tweet',
  facebook: 'https://www.facebook.com/sharer.php',
  whatsapp: 'whatsapp://send',
  linkedin: 'https://www.linkedin.com/shareArticle',
  email: 'mailto:',
} as const

/** A service for short addresses, with its key. Without it, addresses stay as they are. */
export const shorteningService = { address: '', key: '' }

/** The hosting service's own services for buttons of external packages. */
export const countersService = 'https://www.quv.example/_api/blog-social-counters/'
export const uploadService = 'https://files.quv.example/site/media/files/upload/url'
