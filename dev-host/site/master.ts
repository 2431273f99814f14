// The master page: header, menu, the container for pages, footer, and the data about the site and its pages.
import type { DocumentStructure, PageDocument } from '../../src/page/records'
import { type Box, createStore, type Item, layoutOf, type PageInfo, type Part } from './document'
import {
  anchorLink,
  background,
  container,
  image,
  line,
  linkBar,
  mailLink,
  pageLink,
  phoneLink,
  text,
  words,
} from './parts'
import { type Color, type StyleId, themeData } from './theme'

/**
 * What a page tells the master page about itself. masterPage reads the heights to place the
 * footer, and pageItem turns the rest into the page's record.
 */
export interface ExamplePage extends PageInfo {
  title: string
  /** The page's segment in the address. */
  address: string
  description: string
  /** The title for the browser's tab. By default, the names of page and site. */
  tabTitle?: string
  /** Structured data for search engines, by schema.org. */
  facts?: object
  /**
   * Required even with a picture, since background gets both, for desktop and for phones.
   */
  color: Color
  /**
   * Used twice: in the background, and as ogImageRef in the page's record.
   */
  picture?: string
  /** The opacity of the colour over the picture. */
  opacity?: number
  /**
   * If it is missing or false, the record has no pageSecurity at all, rather than one that says
   * no.
   */
  isForMembers?: boolean
  /** The id of the application's page, for pages of an older blog. */
  blogPage?: string
  /** The application that the page belongs to, and the page's name there. */
  application?: { id: number; pageId: string }
}

/**
 * The pages start below this height, so a taller header pushes down pages and footer alike.
 */
const HEADER = { height: 92, mobileHeight: 72 }
const FOOTER = { height: 330, mobileHeight: 520 }

/**
 * Header and footer parts are placed within their frames. The offer and the phone's parts become
 * direct children of the master page, so their boxes count from its top.
 */
export interface FrameParts {
  header: Part[]
  footer: Part[]
  /**
   * Lies over the header without belonging to it: from 30 to 64, within the header's 92.
   */
  offer: Part[]
  /** Components that only phones have, above the page. */
  phone?: Part[]
  /**
   * Adds chatWidget, the same constant for every site that wants it.
   */
  hasChat?: boolean
  /** How one page takes the place of another. */
  transition?: string
}

/**
 * The parts come from functions that are defined further down as constants. That works because
 * nothing here runs before the module has loaded; a call at the top level above them would throw.
 * Each call makes new parts, so a caller may change its own.
 */
export const frameParts = (hasChat = false): FrameParts => ({
  header: headerParts(),
  footer: footerParts(),
  offer: offerParts(),
  phone: [quickActions(), drawer()],
  hasChat,
})

/**
 * Builds the frame around all pages, first the components and then the data that they refer to.
 * The pages have to include one with the id "home", which the document names as its main page, and
 * the list must not be empty, because the largest of no heights is minus infinity.
 */
export function masterPage(siteTitle: string, pages: ExamplePage[], parts: FrameParts = frameParts()): PageDocument {
  const store = createStore('masterPage')
  // The tallest page decides for all. With the journal at 2121 as the tallest, the footer starts
  // at 92 + 2121 = 2213; on phones, 4121 gives 72 + 4121 = 4193.
  const height = Math.max(...pages.map(page => page.height))
  const mobileHeight = Math.max(...pages.map(page => page.mobileHeight))

  const header = frame(
    'SITE_HEADER',
    'header',
    [0, 0, 980, HEADER.height],
    [0, 0, 320, HEADER.mobileHeight],
    parts.header,
  )
  // Stays empty here, since each page has a document of its own.
  const group = frame('SITE_PAGES', 'pageGroup', [0, 0, 980, height], [0, 0, 320, mobileHeight], [])
  // frame takes no properties, so the group is copied with its transition added. The group starts
  // at 0 because its container already stands below the header.
  const pagesContainer = frame(
    'PAGES_CONTAINER',
    'pages',
    [0, HEADER.height, 980, height],
    [0, HEADER.mobileHeight, 320, mobileHeight],
    [{ ...group, properties: { type: 'PageGroupProperties', transition: parts.transition ?? 'crossfade' } }],
  )
  const footer = frame(
    'SITE_FOOTER',
    'footer',
    [0, HEADER.height + height, 980, FOOTER.height],
    [0, HEADER.mobileHeight + mobileHeight, 320, FOOTER.mobileHeight],
    parts.footer,
  )
  // Sorts the parts into two lists of children, one for desktop and one for phones. The offer, the
  // chat and the phone's parts stand beside the frames, not in them.
  const { desktop, mobile } = store.nodes([
    header,
    ...parts.offer,
    pagesContainer,
    footer,
    ...(parts.hasChat ? [chatWidget] : []),
    ...(parts.phone ?? []),
  ])

  // The pages are listed as references, with "#" before the id, and each needs its item from the
  // loop below. Phone, mail and street are written again in the footer and the quick actions, so a
  // change has to reach all of them.
  store.put('document_data', {
    id: 'masterPage',
    smSettings: { socialLoginGoogleEnabled: true },
    type: 'Document',
    title: siteTitle,
    mainPage: '#home',
    mainPageId: 'home',
    pages: pages.map(({ id }) => `#${id}`),
    characterSets: ['latin'],
    languageCode: 'en',
    renderModifiers: { siteWidth: 980 },
    layoutSettings: { mechanism: 'anchors' },
    accessibilitySettings: { visualFocusDisabled: false },
    contactInfo: {
      companyName: siteTitle,
      phone: '+351 555 0142',
      email: 'hello@salvenna.example',
      address: '4 Kiln Lane, Velhamar',
    },
  })
  for (const page of pages) store.put('document_data', pageItem(page))
  // The offer's mode points to this group by its id. A page gets the offer when its id is added
  // here.
  store.put('document_data', {
    id: 'pages-with-offer',
    type: 'PagesGroupData',
    groupName: 'Offer',
    pages: ['#pots', '#glazes'],
  })
  // Stored once, because the menu in the header and the list in the phone's drawer both refer to
  // it by this id.
  store.put('document_data', { id: 'CUSTOM_MAIN_MENU', type: 'CustomMenu', name: 'Site menu', items: menuItems })

  // The definition ties the mode to its group of pages; the offer's override names the same mode.
  // Without this entry, the offer would have no pages to show itself on.
  const structure: DocumentStructure = {
    id: 'masterPage',
    type: 'Document',
    componentType: 'mobile.core.components.MasterPage',
    metaData: { pageId: 'masterPage' },
    layout: layoutOf([0, 0, 980, HEADER.height + height + FOOTER.height]),
    dataQuery: '#masterPage',
    modes: {
      definitions: [{ modeId: OFFER, type: 'SHOW_ON_SOME_PAGES', settings: { pagesGroupId: '#pages-with-offer' } }],
    },
    children: desktop,
    mobileComponents: mobile,
  }
  // The maps are read last, after everything has been put into the store. The theme's data comes
  // after them, so it wins if the store has a map of that name.
  return { structure, data: { ...store.maps, theme_data: themeData() } }
}

/** The chat in a corner of the window. The site's table has its application for those who have come by "/with-chat". */
const chatWidget: Part = {
  id: 'chat-widget',
  style: 'gluedApplication',
  box: [0, 0, 376, 70],
  mobile: [0, 0, 376, 70],
  data: { type: 'TPAGluedWidget', applicationId: '15', widgetId: 'chat', referenceId: 'chat-1' },
}

const frame = (id: string, style: StyleId, box: Box, mobile: Box, parts: Part[]): Part => ({
  id,
  style,
  box,
  mobile,
  parts,
})

/**
 * Optional fields are spread in, so a missing one leaves no key behind. The order matters for
 * pages of the blog: their spread comes after the type "Page" and replaces it with "AppPage". A
 * page without an application gets 0 as its application's id, while the one for courses gets 10
 * and the name "courses".
 */
const pageItem = ({
  id,
  title,
  address,
  description,
  tabTitle = '',
  facts,
  color,
  picture,
  opacity,
  isPopup = false,
  isForMembers,
  blogPage,
  application,
}: ExamplePage): Item => ({
  id,
  type: 'Page',
  ...(blogPage && { type: 'AppPage', appPageType: 'AppPage', appPageId: blogPage, appInnerID: '12' }),
  title,
  pageUriSEO: address,
  pageTitleSEO: tabTitle,
  descriptionSEO: description,
  metaKeywordsSEO: '',
  ...(facts && { advancedSeoData: JSON.stringify({ tags: [factsTag(facts)] }) }),
  ...(picture && { ogImageRef: image(picture, '') }),
  indexable: !isPopup,
  hidePage: false,
  mobileHidePage: null,
  isPopup,
  ...(isForMembers && { pageSecurity: { requireLogin: true } }),
  isLandingPage: false,
  isMobileLandingPage: false,
  tpaApplicationId: application?.id ?? 0,
  ...(application && { tpaPageId: application.pageId }),
  pageBackgrounds: {
    desktop: { custom: true, isPreset: false, mediaSizing: '', ref: background(color, picture, opacity) },
    mobile: { custom: true, isPreset: false, mediaSizing: 'viewport', ref: background(color, picture, opacity) },
  },
})

/**
 * The facts are text within text: they are made into JSON here, and pageItem does the same with
 * the whole tag. Whoever reads them has to parse twice.
 */
const factsTag = (facts: object) => ({
  type: 'script',
  props: { type: 'application/ld+json' },
  children: JSON.stringify(facts),
})

/**
 * An entry without items is a leaf, and still has an empty list.
 */
const entry = (label: string, link: Item, items: Item[] = []): Item => ({
  type: 'BasicMenuItem',
  label,
  isVisible: true,
  isVisibleMobile: true,
  link,
  items,
})
/**
 * Made when the module loads, so it has to stay below entry. The entries name pages and anchors as
 * text, which nothing checks here: "visit", for one, has to be an anchor of the home page.
 */
const menuItems = [
  entry('Home', pageLink('home')),
  entry('Pots', pageLink('pots'), [
    entry('Bowls and plates', anchorLink('pots', 'bowls')),
    entry('Cups and jugs', anchorLink('pots', 'cups')),
    entry('Vases', anchorLink('pots', 'vases')),
    entry('From the shelf', pageLink('shelf')),
    entry('Thrown for you', pageLink('order')),
  ]),
  entry('Workshop', pageLink('workshop'), [
    entry('How we work', pageLink('workshop')),
    entry('Courses', pageLink('learn')),
    entry('The glaze wall', pageLink('glazes')),
    entry('Films and sounds', pageLink('films')),
    entry('This season', pageLink('courses')),
    entry('Journal', pageLink('journal')),
    entry('Lit on a Friday', pageLink('firings')),
    entry('Keep me a wheel', pageLink('place')),
  ]),
  entry('Visit', anchorLink('home', 'visit')),
]

/**
 * On desktop the menu ends at 480 + 500 = 980. Phones get a button instead, whose "toggles" names
 * the id of the drawer. The choice of language also moves into the drawer there, as a component of
 * its own.
 */
const headerParts = (): Part[] => [
  text(
    words('headingL', '<a dataquery="#wordmark">Salvenna</a>'),
    [0, 24, 180, 42],
    [20, 16, 230, 36],
    [{ id: 'wordmark', ...pageLink('home') }],
  ),
  {
    style: 'menu',
    id: 'site-menu',
    box: [480, 28, 500, 36],
    mobile: undefined,
    data: { type: 'CustomMenuDataRef', menuRef: '#CUSTOM_MAIN_MENU' },
    properties: {
      type: 'HorizontalMenuProperties',
      alignButtons: 'right',
      alignText: 'center',
      sameWidthButtons: false,
      stretchButtonsToMenuWidth: false,
      moreButtonLabel: 'More',
      rtl: false,
    },
  },
  { style: 'menuButton', id: 'menu-button', box: undefined, mobile: [268, 16, 40, 40], toggles: 'menu' },
  languageMenu('languages', { box: [880, 4, 100, 24], mobile: undefined }),
]
/**
 * The id is the name of the style too, which is why just these two are allowed.
 */
const languageMenu = (id: 'languages' | 'phoneLanguages', place: Pick<Part, 'box' | 'mobile'>): Part => ({
  style: id,
  id,
  ...place,
  data: { type: 'LanguageSelector', label: 'Language' },
})

/**
 * Ties the offer to the mode in masterPage. The offer is hidden by default, and the override shows
 * it while this mode is on, so both have to use the same id.
 */
const OFFER = 'offer'
/** An offer that is only shown on the pages with pots. */
const offerParts = (): Part[] => [
  {
    ...container('linenBox', [200, 30, 250, 34], undefined, [
      text(words('bodyS', 'Buy five, the sixth is a gift', { align: 'center' }), [0, 5, 250, 24]),
    ]),
    id: 'SOSP_CONTAINER_CUSTOM_ID',
    modes: { isHiddenByModes: true, overrides: [{ modeIds: [OFFER], isHiddenByModes: false }] },
  },
]

/**
 * The const assertion keeps the type at "sand"; without it, the colour would be any string.
 */
const light = { color: 'sand' } as const
/**
 * Places count from the top of the footer, and the last text on phones ends at 486 of its 520.
 * Each dataquery in the markup needs a link with the same id in the list after it.
 */
const footerParts = (): Part[] => [
  text(words('headingL', 'Salvenna', { color: 'paper' }), [0, 64, 220, 42], [20, 32, 280, 36]),
  text(
    words('bodyS', 'Stoneware for every day, thrown, glazed and fired on the hill above the bay.', light),
    [0, 114, 260, 70],
    [20, 74, 280, 74],
  ),
  text(words('headingS', 'WORKSHOP', { color: 'peach' }), [380, 70, 220, 22], [20, 168, 280, 22]),
  text(
    words('bodyS', '4 Kiln Lane<br>Velhamar<br>Wednesday to Sunday, 10 to 18', light),
    [380, 100, 240, 70],
    [20, 196, 280, 74],
  ),
  text(words('headingS', 'WRITE OR CALL', { color: 'peach' }), [700, 70, 280, 22], [20, 296, 280, 22]),
  text(
    words(
      'bodyS',
      '<a dataquery="#footer-mail">hello@salvenna.example</a><br><a dataquery="#footer-phone">+351 555 0142</a>',
      light,
    ),
    [700, 100, 280, 48],
    [20, 324, 280, 50],
    [
      { id: 'footer-mail', ...mailLink('hello@salvenna.example') },
      { id: 'footer-phone', ...phoneLink('+351 555 0142') },
    ],
  ),
  line([0, 236, 980, 5], [20, 398, 280, 5], 'darkLine'),
  text(
    words('bodyXS', 'Salvenna Pottery. Every piece is one of a kind, and none is perfect.', light),
    [0, 262, 520, 20],
    [20, 418, 280, 40],
  ),
  text(
    words(
      'bodyXS',
      '<a dataquery="#footer-recipes">Glaze recipes</a> · <a dataquery="#footer-seconds">Seconds for members</a>',
      light,
    ),
    [560, 262, 280, 20],
    [20, 466, 280, 20],
    [
      { id: 'footer-recipes', ...pageLink('recipes') },
      { id: 'footer-seconds', ...pageLink('seconds') },
    ],
  ),
  linkBar(
    32,
    12,
    [
      ['bowls.jpg', 'All bowls', anchorLink('pots', 'bowls')],
      ['cups.jpg', 'All cups', anchorLink('pots', 'cups')],
      ['vases.jpg', 'All vases', anchorLink('pots', 'vases')],
    ],
    [860, 256, 120, 32],
    [180, 34, 120, 32],
  ),
]

/** The bar with quick actions at the lower edge of phones. */
const quickActions = (): Part => ({
  style: 'quickActions',
  id: 'QUICK_ACTION_BAR',
  box: undefined,
  mobile: [252, 0, 52, 52],
  isFixed: true,
  parts: [
    quickAction('Call us', 'phone', phoneLink('+351 555 0142')),
    quickAction('Write to us', 'email', mailLink('hello@salvenna.example')),
    quickAction('Find the workshop', 'address', { type: 'AddressLink', address: '4 Kiln Lane, Velhamar' }),
  ],
})
/**
 * The icon's name is also the item's type, so it can't be changed for its looks alone.
 */
const quickAction = (text: string, icon: string, link: Item): Part => ({
  style: 'quickAction',
  box: undefined,
  mobile: [0, 0, 52, 52],
  data: { type: 'QuickActionBarItem', text, icon, itemType: icon, link },
})

/**
 * The drawer is docked at top, right and bottom but not at the left, so it keeps its width of 280
 * and leaves 40 of the page's 320 uncovered.
 */
const edge = { px: 0 }
/** The phone's menu, which slides in from the right. */
const drawer = (): Part => ({
  style: 'drawer',
  id: 'menu',
  box: undefined,
  mobile: [40, 0, 280, 570],
  isFixed: true,
  docked: { top: edge, right: edge, bottom: edge },
  parts: [
    { style: 'menuButton', box: undefined, mobile: [228, 16, 40, 40], toggles: 'menu' },
    languageMenu('phoneLanguages', { box: undefined, mobile: [17, 16, 140, 40] }),
    {
      style: 'pageList',
      box: undefined,
      mobile: [12, 76, 256, 176],
      data: { type: 'CustomMenuDataRef', menuRef: '#CUSTOM_MAIN_MENU' },
    },
  ],
})
