// What the hosting server writes for a site that has been edited for years: page documents, its record, its languages,
// and the answers of its router. Several generations of records stand side by side. Each row says what a visitor gets.

const address = 'https://www.old-mill.example'

/** Ids are long in earnest; these are their shortest valid form. */
export const uuid = (n: number) => `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`
/** An installed application. */
export const application = (applicationId: number, more: object = {}) => ({
  type: 'public',
  applicationId,
  appDefinitionId: uuid(applicationId * 10),
  instance: `${'s'.repeat(43)}.e30`,
  instanceId: uuid(applicationId),
  widgets: {},
  permissions: { revoked: false },
  appFields: null,
  ...more,
})
/**
 * Each key repeats the applicationId given to its entry. The shop page names 14 in its
 * tpaApplicationId. Application 50 gets the appDefinitionId uuid(500), because application
 * multiplies the number by ten, and the recipes router names the same id: that match ties the
 * router to the entry with its routerServiceUrl. Application 14 keeps the default appFields of
 * null.
 */
const applications = {
  14: application(14),
  50: application(50, { appFields: { platform: { routerServiceUrl: 'https://apps.example/recipes' } } }),
}

// Page documents

type Part = { id: string; [field: string]: unknown }
/**
 * Data items by key. The fields stay unknown because items of many types, some incomplete, stand
 * side by side in one map.
 */
type Items = Record<string, Record<string, unknown>>

/**
 * Derives the data reference from the id: text('fish') points to #fish-text, so the data map of a
 * row needs an item with the key fish-text. The overrides are spread last, which lets a row
 * replace the layout with undefined or add a reference to something deleted.
 */
const text = (id: string, more: object = {}): Part => ({
  type: 'Component',
  id,
  componentType: 'wysiwyg.viewer.components.WRichText',
  skin: 'wysiwyg.viewer.skins.WRichTextNewSkin',
  layout: { x: 0, y: 0, width: 300, height: 30, scale: 1, rotationInDegrees: 0, fixedPosition: false },
  dataQuery: `#${id}-text`,
  ...more,
})

/**
 * The argument goes into the paragraph as HTML and is not escaped here, so an ampersand in it must
 * already be an entity. A row can add an id through the second argument, as the one about copied
 * ids does.
 */
const styledText = (html: string, more: object = {}) => ({ type: 'StyledText', text: `<p>${html}</p>`, ...more })

/**
 * Rows spread this root and add their own components. The item home that it refers to is in the
 * data of masterPage, not in the data that the rows send.
 */
const pageRoot = { type: 'Page', id: 'home', componentType: 'mobile.core.components.Page', dataQuery: '#home' }

/**
 * The same two parts stand in several rows, in either order. Code under test that changed a part
 * in place would therefore disturb later rows.
 */
const fish = text('fish')
const open = text('open')
/**
 * The keys must match the references that text makes from the ids fish and open.
 */
const texts: Items = { 'fish-text': styledText('Fish &amp; chips'), 'open-text': styledText('Open daily') }

/** `expects` lists the texts that a visitor reads on the home page, from the top. */
export const pageCases = [
  {
    claim: 'texts are HTML, and data maps without items are absent',
    sends: { structure: { ...pageRoot, components: [fish, open] }, data: { document_data: texts } },
    expects: ['Fish & chips', 'Open daily'],
  },
  {
    claim: 'a part is shown whose children, layout, properties and design are absent, empty or gone',
    sends: {
      structure: {
        ...pageRoot,
        components: [
          text('fish', { layout: undefined, components: [], propertyQuery: '', designQuery: '#deleted' }),
          text('open', { layoutQuery: '#deleted' }),
        ],
      },
      data: { document_data: texts, component_properties: {} },
    },
    expects: ['Fish & chips', 'Open daily'],
  },
  {
    claim: 'an item is named by its key, not by the id that was copied with it',
    sends: {
      structure: { ...pageRoot, components: [fish, open] },
      data: {
        document_data: {
          'fish-text': styledText('Fish', { id: 'open-text' }),
          'open-text': styledText('Open daily', { id: 'fish-text' }),
        },
      },
    },
    expects: ['Fish', 'Open daily'],
  },
  {
    claim: 'a phone shows the phone tree alone, in its own order',
    phone: true,
    sends: {
      structure: { ...pageRoot, components: [fish, open, text('map')], mobileComponents: [open, fish] },
      data: { document_data: { ...texts, 'map-text': styledText('Wide map') } },
    },
    expects: ['Open daily', 'Fish & chips'],
  },
  {
    claim: 'a page without a phone tree shows its only tree on phones',
    phone: true,
    sends: { structure: { ...pageRoot, components: [fish] }, data: { document_data: texts } },
    expects: ['Fish & chips'],
  },
  {
    claim: 'an empty phone tree is a page that is empty on phones',
    phone: true,
    sends: { structure: { ...pageRoot, components: [fish], mobileComponents: [] }, data: { document_data: texts } },
    expects: [],
  },
  {
    claim: 'a translation replaces the fields that it has, and other texts stay in the original language',
    language: 'fr',
    sends: {
      structure: { ...pageRoot, components: [fish, open] },
      data: { document_data: texts },
      translations: { fr: { data: { document_data: { 'fish-text': { text: '<p>Poisson</p>' } } } } },
    },
    expects: ['Poisson', 'Open daily'],
  },
]

/**
 * A region has no data reference and no layout, and without a third argument its list of parts is
 * present but empty.
 */
const region = (id: string, type: string, components: Part[] = []) => ({
  type: 'Container',
  id,
  componentType: `wysiwyg.viewer.components.${type}`,
  components,
})

/**
 * Visible on both kinds of screen unless the overrides, spread last, say otherwise, as for the
 * hidden Shop entry. Items and link are absent by default. The test reads the length of items on
 * each entry, so the code that builds the menu has to supply an empty list where the record has
 * none.
 */
const menuItem = (label: string, more: object = {}) => ({
  type: 'BasicMenuItem',
  label,
  isVisible: true,
  isVisibleMobile: true,
  ...more,
})

/**
 * The same objects serve as the children and the mobileComponents of the master page, so wide
 * screens and phones get one frame. SITE_PAGES is empty here, since the parts of a page come from
 * its own document.
 */
const regions = [
  region('SITE_HEADER', 'HeaderContainer', [text('name')]),
  region('PAGES_CONTAINER', 'PagesContainer', [region('SITE_PAGES', 'PageGroup')]),
]

/** The frame of every page. Its root lists `children`, where all other parts list `components`. */
export const masterPage = {
  structure: {
    type: 'Document',
    id: 'masterPage',
    componentType: 'mobile.core.components.MasterPage',
    dataQuery: '#masterPage',
    children: regions,
    mobileComponents: regions,
  },
  data: {
    document_data: {
      masterPage: { type: 'Document', mainPage: '#home' },
      home: { type: 'Page', title: 'Home', pageUriSEO: 'home' },
      rooms: { type: 'Page', title: 'Rooms', pageUriSEO: 'rooms', pageBackgrounds: { desktop: { ref: '#deleted' } } },
      garden: { type: 'Page', title: 'Garden', pageUriSEO: 'rooms' },
      cafe: { type: 'Page', title: 'Café', pageUriSEO: 'café' },
      shop: { type: 'Page', title: 'Shop', pageUriSEO: 'shop', tpaApplicationId: 14, tpaPageId: 'products' },
      recipe: { type: 'Page', title: 'Recipe', pageUriSEO: 'recipe' },
      'name-text': styledText('Old Mill'),
      'tpaData-14': { content: '{"greeting":"Hello","limit":0}' },
      CUSTOM_MAIN_MENU: { type: 'CustomMenu', items: ['#m1', '#deleted', '#m2', '#m3', '#m4'] },
      m1: menuItem('Home', { link: '#l1' }),
      m2: menuItem('Stay & eat', { items: ['#m5', '#m6'] }),
      m3: menuItem('Shop', { link: '#l3', isVisible: false, items: [] }),
      // Links were once plain addresses.
      m4: menuItem('Friends', { link: 'http://friends.example' }),
      m5: menuItem('Rooms', { link: '#l5' }),
      m6: menuItem('Café', { link: 'l6' }),
      l1: { type: 'PageLink', pageId: '#home' },
      l3: { type: 'PageLink', pageId: '#shop' },
      l5: { type: 'PageLink', pageId: '#rooms' },
      l6: { type: 'PageLink', pageId: '#cafe' },
    } satisfies Items,
  },
}

/**
 * Five references become three entries: #deleted has no item, and m3 is dropped because its
 * isVisible is false, although its link is good. The link of m6 is written l6, without the leading
 * #, and must still lead to cafe. The link of m4 is a plain address instead of a reference to an
 * item, so only the label Friends is left.
 */
export const menuCase = {
  claim: 'a menu skips deleted entries and hides hidden ones; an entry without a usable link is only a word',
  sends: masterPage,
  expects: [
    { label: 'Home', page: 'home' },
    {
      label: 'Stay & eat',
      items: [
        { label: 'Rooms', page: 'rooms' },
        { label: 'Café', page: 'cafe' },
      ],
    },
    { label: 'Friends' },
  ],
}

// The site record

const pages = ['home', 'rooms', 'garden', 'cafe', 'shop', 'recipe'] as const
/**
 * Pads the index to 32 digits, so names differ only in that middle part. Pages take the indexes 0
 * to 5, and the master page takes 99 to stay clear of them.
 */
const fileName = (index: number) => `a1b2c3_${String(index).padStart(32, '0')}_7.json`
/**
 * The entry in pages makes recipe a page of this router, which is why /recipe alone is expected to
 * be not found while /recipes/cake is a navigation. The record is used twice: in the configMap of
 * the site, and inside the routerDefinition that dynamicPage expects, so the two agree by
 * construction.
 */
const recipes = { prefix: 'recipes', appDefinitionId: uuid(500), config: '{"sort":"name"}', pages: { item: 'recipe' } }

/** Optional fields are left out: most sites never had them. */
export const siteRecord = {
  metaSiteId: uuid(1),
  siteInfo: { documentType: 'UGC', applicationType: 'HtmlWeb', siteId: uuid(2), siteTitleSEO: 'Old Mill' },
  clientSpecMap: applications,
  premiumFeatures: ['HasDomain'],
  languageCode: 'en',
  previewMode: false,
  siteMetaData: { adaptiveMobileOn: true },
  runningExperiments: {},
  urlFormatModel: {
    format: 'slash' as const,
    forbiddenPageUriSEOs: ['app', 'apps', '_api'],
    // Two pages wanted the same address, and the server gave one of them another.
    pageIdToResolvedUriSEO: { garden: { curr: 'rooms-1' } },
  },
  pageList: {
    pages: pages.map((pageId, index) => {
      // Titles and names are read from the master page, so both records agree. They also repeat
      // its conflict: rooms and garden both say rooms here, and only pageIdToResolvedUriSEO below
      // gives garden the name rooms-1.
      const { title, pageUriSEO } = masterPage.data.document_data[pageId]
      // The file name comes from the position in the list, so inserting a page before others
      // changes their file names too.
      return { pageId, title, pageUriSEO, pageJsonFileName: fileName(index) }
    }),
    mainPageId: 'home',
    masterPageJsonFileName: fileName(99),
    topology: [
      { baseUrl: 'https://pages.example/', parts: 'sites/{filename}.z?v=3' },
      { baseUrl: 'https://fallback.example/', parts: 'page/{filename}' },
    ],
  },
  routers: { configMap: { 'router-1': recipes } },
}

/**
 * The navigation expected for an address under the router. For cake, pageAdditionalData is
 * recipes/cake and innerRoute is cake. For the empty route they are recipes/ and a single slash,
 * so the two fields treat emptiness differently. There is no pageId, because the router names the
 * page only in its answer.
 */
const dynamicPage = (innerRoute: string) => ({
  format: 'slash',
  routerDefinition: { ...recipes, routerId: 'router-1' },
  pageAdditionalData: `recipes/${innerRoute}`,
  innerRoute: innerRoute || '/',
})

/** Addresses that stand in old mails and on other sites, and the navigation that each one means. */
export const addressCases = [
  {
    claim: 'the bare address is the home page',
    sends: '',
    expects: { format: 'slash', pageId: 'home', title: 'home' },
  },
  {
    claim: 'where two pages share a name, the server settles who has it',
    sends: '/rooms-1',
    expects: { format: 'slash', pageId: 'garden', title: 'rooms-1' },
  },
  {
    claim: 'a page is found by its encoded name',
    sends: '/caf%C3%A9',
    expects: { format: 'slash', pageId: 'cafe', title: 'caf%C3%A9' },
  },
  {
    claim: 'a built-in name is no page',
    sends: '/constructor',
    expects: { format: 'slash', pageId: '__404__dp', title: 'constructor' },
  },
  {
    claim: 'the rest of the path belongs to the application on the page',
    sends: '/shop/Tea%20%26%20cake/12?ref=mail',
    expects: {
      format: 'slash',
      pageId: 'shop',
      title: 'shop',
      tpaInnerRoute: 'Tea & cake/12',
      queryParams: { ref: 'mail' },
    },
  },
  { claim: 'a router owns everything under its name', sends: '/recipes/cake', expects: dynamicPage('cake') },
  { claim: 'a router has a first page', sends: '/recipes', expects: dynamicPage('') },
  {
    claim: 'a page of a router has no address of its own',
    sends: '/recipe',
    expects: { format: 'slash', pageId: '__404__dp', title: 'recipe' },
  },
  {
    claim: 'an enlarged picture is no part of the query',
    sends: '/rooms?lightbox=image1',
    expects: { format: 'slash', pageId: 'rooms', title: 'rooms', pageItemId: 'image1', imageZoom: true },
  },
  {
    claim: 'addresses from before the site had paths still work',
    sends: '/#!our-rooms/rooms',
    expects: { title: 'our-rooms', pageId: 'rooms' },
  },
  {
    claim: 'in the oldest addresses a bar stands before the page',
    sends: '/#!our-rooms|rooms',
    expects: { title: 'our-rooms', pageId: 'rooms' },
  },
].map(row => ({ ...row, sends: address + row.sends }))

// Languages

/** `expects` is what the language menu is offered, with the original language last. */
export const languageCase = {
  claim: 'a deleted language is not offered, and one without a status is active',
  sends: {
    originalLanguage: { languageCode: 'en', resolutionMethod: 'QueryParam' },
    translationLanguages: [
      { languageCode: 'fr', resolutionMethod: 'Subdomain', status: 'Active' },
      { languageCode: 'de', resolutionMethod: 'QueryParam', status: 'Deleted' },
      { languageCode: 'es', resolutionMethod: 'QueryParam', status: 'Inactive' },
      { languageCode: 'it', resolutionMethod: 'QueryParam' },
      null,
    ],
  },
  expects: [
    ['fr', 'Active'],
    ['es', 'Inactive'],
    ['it', 'Active'],
    ['en', 'Active'],
  ],
}

// Answers

const answer = (body: unknown, status = 200) => ({
  status,
  body: typeof body === 'string' ? body : JSON.stringify(body),
})

/**
 * A complete result. The row about refusals spreads it and replaces the status with 403, so that a
 * page and a refusal arrive together.
 */
const cake = { status: 200, page: 'recipe', head: { title: 'Cake' }, data: { id: 7 }, publicData: { id: 7 } }
/**
 * The result is wrapped in a body with the key result. This answer also ends the row of four
 * redirects, where it is the fifth one sent.
 */
const found = answer({ result: cake })
/**
 * The 301 stands inside the body, while the HTTP status of the answer stays 200. Code that follows
 * redirects must therefore read the result and not the response status.
 */
const redirect = (redirectUrl: string) => answer({ result: { status: 301, redirectUrl } })
/**
 * Being a string, it passes through answer without JSON encoding, so parsing it as JSON fails.
 * Rows send it with status 200 as well as 502, because the status alone does not show that the
 * body is unusable.
 */
const errorPage = '<!doctype html><title>502 Bad Gateway</title>'

/** Answers to the request for /recipes/cake, and the page that the visitor gets; null where they stay. */
export const routerCases = [
  { claim: 'the router names the page', sends: [found], expects: 'recipe' },
  { claim: 'the page alone is enough', sends: [answer({ result: { page: 'recipe' } })], expects: 'recipe' },
  {
    claim: 'a refusal counts more than the page that comes with it',
    sends: [answer({ result: { ...cake, status: 403, message: 'Members only' } })],
    expects: '__403__dp',
  },
  { claim: 'the router finds nothing', sends: [answer({ result: { status: 404 } })], expects: '__404__dp' },
  {
    claim: 'a site may have its own page for what is not found',
    site: { customNotFoundPageId: 'garden' },
    sends: [answer({ result: { status: 404 } })],
    expects: 'garden',
  },
  { claim: 'an answer may lead nowhere', sends: [answer({ result: { status: 200 } })], expects: '__uknown_error__dp' },
  {
    claim: 'a failure of the router arrives as a success',
    sends: [answer({ exception: true, result: { name: 'TypeError', message: 'item is undefined' } })],
    expects: '__500__dp',
  },
  { claim: 'the router is down', sends: [answer({ result: { page: 'recipe' } }, 500)], expects: '__500__dp' },
  { claim: 'a page of the proxy comes in place of JSON', sends: [answer(errorPage)], expects: '__500__dp' },
  { claim: 'a redirect may lead to an ordinary page', sends: [redirect('/rooms')], expects: 'rooms' },
  {
    claim: 'four redirects in a row are followed',
    sends: [...['/a', '/b', '/c', '/d'].map(path => redirect(`/recipes${path}`)), found],
    expects: 'recipe',
  },
  {
    claim: 'the fifth redirect in a row ends the navigation, and the visitor stays',
    sends: ['/a', '/b', '/c', '/d', '/e'].map(path => redirect(`/recipes${path}`)),
    expects: null,
  },
]

/** A router's own list of addresses, and what site code gets. */
export const siteMapCase = {
  claim: 'addresses become relative to the router, and an entry without one stays',
  sends: answer({
    exception: false,
    result: [{ url: `${address}/recipes/cake`, title: 'Cake' }, { url: `${address}/recipes` }, { title: 'Draft' }],
  }),
  expects: [{ url: 'cake', title: 'Cake' }, { url: '' }, { title: 'Draft' }],
}

/** Answers to the request for a page that a link leads to: the prepared document, then each fallback address. */
export const documentCases = [
  {
    claim: 'where the prepared document is broken, the stored one is repaired in the browser',
    sends: [answer(errorPage), answer('', 404), answer(pageCases[0]!.sends)],
    expects: pageCases[0]!.expects,
  },
  {
    claim: 'where no address has the page, the visitor stays where they are, and can go on',
    sends: [answer(errorPage, 502), answer('', 404), answer('', 404)],
    expects: null,
  },
]
