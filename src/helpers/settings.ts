// Addresses and ids that belong to a deployment of the hosting service. Each deployment replaces the values in this file
// and in `rareSettings.ts`. Those here come with every page.
export const settings = {
  /** Sites without their own domain are below these. */
  freeSiteDomain: 'quvsite.example',
  responsiveFreeDomain: 'bramlo.example',
  responsiveMainDomain: 'bramlo-studio.example',
  mainSiteDomain: 'quv.example',
  /** The page cache of a search engine. The page's real address is in its query. */
  pageCacheHost: 'webcache.search.example',
  sessionReplayHost: 'webvisor.example',
  storageHost: 'storage.quv.example',
  developmentHost: 'localhost',
  signInPage: 'https://users.quv.example/signin?',
  mapDirections: 'https://www.google.com/maps',
  /** Opens the app where there is one. "web.whatsapp.com" would work on desktops only. */
  whatsAppSend: 'https://api.whatsapp.com/send',
  /** Pages of older blogs, whose posts have readable addresses: the one for a single post, and the one for lists. */
  mappedAppPageIds: ['3f6a1c8e-d94b-4270-85fe-0ab7d3e1c562', 'e0b3d7a9-4c62-4f1e-9a5d-71c8e2b6f049'],
  /** The chat application. It can add an action to the quick action bar on phones. */
  chatApplication: 'd36a0f8b-5e17-4c92-8f4b-1a7e6d03c9b5',
  /** The address of static files, for sites that don't name one. */
  staticFiles: 'https://static.quv.example/',
  /** The key in `scriptsLocationMap` of the program that connects components with the site's data. */
  dataBindingScripts: 'data-binding-viewer-app',
  /** The folders of pictures that skins use, below the address of the skins. */
  skinImages: { BASE_THEME_DIRECTORY: 'images/base/', WEB_THEME_DIRECTORY: 'images/web/' },
} as const

/** The address segment of pages that have no other. */
export const DEFAULT_PAGE_URI_SEO = 'untitled'
export const errorPages = {
  FORBIDDEN: '__403__dp',
  NOT_FOUND: '__404__dp',
  INTERNAL_ERROR: '__500__dp',
  UKNOWN_ERROR: '__uknown_error__dp',
} as const
