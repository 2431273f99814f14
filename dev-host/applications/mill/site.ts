// A site that has been edited for years, with several generations of applications. Their messages are in `messages.ts`.
import type { DataItem, DocumentStructure, PageDocument } from '../../../src/page/records'
import { themeData } from '../../site/theme'
import type { Site } from '../../siteFolder'

/** Ids are long in earnest; these are their shortest valid form. */
export const uuid = (n: number) => `00000000-0000-4000-8000-${String(n).padStart(12, '0')}`

/** A signature, a point, and JSON as base64url: "-" and "_" occur in it, and "=" doesn't. */
export const signedInstance = (payload: object) => {
  const letters = { '+': '-', '/': '_', '=': '' } as Record<string, string>
  return `${'s'.repeat(43)}.${btoa(JSON.stringify(payload)).replace(/[+/=]/g, letter => letters[letter]!)}`
}

const metaSiteId = uuid(1)

// The application table

const application = (applicationId: number, definition: number, name: string, more: object = {}) => ({
  type: 'public',
  applicationId,
  appDefinitionId: uuid(definition),
  appDefinitionName: name,
  instance: signedInstance({ instanceId: uuid(applicationId), appDefId: uuid(definition), metaSiteId }),
  instanceId: uuid(applicationId),
  sectionPublished: true,
  sectionMobilePublished: false,
  widgets: {},
  permissions: { revoked: false },
  appFields: null,
  ...more,
})

const widget = (id: number, path: string, more: object = {}) => ({
  [uuid(id)]: {
    widgetUrl: `https://apps.example/${path}`,
    widgetId: uuid(id),
    published: true,
    mobilePublished: false,
    componentFields: {},
    ...more,
  },
})

export const applications = {
  shop: application(14, 140, 'Shop', {
    instance: signedInstance({ instanceId: uuid(14), metaSiteId, vendorProductId: 'Premium~Yearly' }),
    widgets: {
      ...widget(141, 'shop?theme=2', {
        tpaWidgetId: 'products',
        appPage: { id: 'products', name: 'Products', defaultPage: '', hidden: false },
      }),
      ...widget(142, 'cart', { tpaWidgetId: 'cart', mobileUrl: 'https://apps.example/unfinished' }),
    },
  }),
  chat: application(20, 200, 'Chat', {
    isQuvTPA: true,
    // Older addresses take the page's protocol, and have gaps to fill.
    widgets: widget(201, '', { widgetUrl: '//apps.example/{instanceId}/chat?frame={compId}' }),
  }),
  recipes: application(50, 500, 'Recipes', {
    appFields: { platform: { routerServiceUrl: 'https://apps.example/recipes' } },
  }),
  /** Was installed twice: the table has both, and frames on the pages belong to either. */
  olderForms: application(31, 300, 'Forms', { widgets: widget(301, 'forms') }),
  forms: application(130, 300, 'Forms', { widgets: widget(301, 'forms') }),
  revoked: application(41, 400, 'Counter', {
    permissions: { revoked: true },
    appWorkerUrl: 'https://apps.example/counter-worker',
    pixelUrl: 'https://apps.example/counter.gif',
    widgets: widget(401, 'counter'),
  }),
  /** Written before applications had permissions. */
  withoutPermissions: application(42, 410, 'Greeter', {
    permissions: undefined,
    appWorkerUrl: 'https://apps.example/greeter-worker',
    pixelUrl: 'https://apps.example/greeter.gif',
  }),
  members: {
    type: 'sitemembers',
    applicationId: 5,
    collectionType: 'Open',
    collectionFormFace: 'Register',
    collectionExposure: 'Public',
    smcollectionId: uuid(5),
  },
  account: {
    type: 'metasite',
    metaSiteId,
    appDefId: uuid(666),
    instance: signedInstance({ metaSiteId }),
    appDefinitionId: uuid(666),
    applicationId: -666,
  },
}

type Entry = { applicationId: number; widgets?: object }

/** As the server sends it: through JSON, where absent fields leave no trace. */
export const applicationTable = (...entries: Entry[]) =>
  JSON.parse(JSON.stringify(Object.fromEntries(entries.map(entry => [entry.applicationId, entry]))))

// Pages

type Items = Record<string, Record<string, unknown>>
const withIds = (items: Items): Record<string, DataItem> =>
  Object.fromEntries(Object.entries(items).map(([id, item]) => [id, { id, ...item } as unknown as DataItem]))

const region = (id: string, type: string, components: object[] = []) => ({
  type: 'Container',
  id,
  componentType: `wysiwyg.viewer.components.${type}`,
  components,
})

const menuItem = (label: string, more: object = {}) => ({
  type: 'BasicMenuItem',
  label,
  isVisible: true,
  isVisibleMobile: true,
  ...more,
})

const items: Items = {
  masterPage: { type: 'Document', mainPage: '#home' },
  home: { type: 'Page', title: 'Home', pageUriSEO: 'home' },
  rooms: { type: 'Page', title: 'Rooms', pageUriSEO: 'rooms', pageBackgrounds: { desktop: { ref: '#deleted' } } },
  garden: { type: 'Page', title: 'Garden', pageUriSEO: 'rooms' },
  cafe: { type: 'Page', title: 'Café', pageUriSEO: 'café' },
  shop: { type: 'Page', title: 'Shop', pageUriSEO: 'shop', tpaApplicationId: 14, tpaPageId: 'products' },
  recipe: { type: 'Page', title: 'Recipe', pageUriSEO: 'recipe' },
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
}

interface FrameOnPage {
  page: string
  part: object
  items: Items
}

/** The site with these frames on its pages. */
export function millWith(frames: readonly FrameOnPage[]): Site {
  const on = (page: string) => frames.filter(frame => frame.page === page)
  const document = (id: string, structure: object, own: Items = {}): PageDocument => ({
    structure: { id, dataQuery: `#${id}`, ...structure } as DocumentStructure,
    data: { document_data: withIds(Object.assign({}, own, ...on(id).map(({ items }) => items))) },
  })
  const pageOf = (id: string) => {
    const components = on(id).map(({ part }) => part)
    return document(id, { type: 'Page', componentType: 'mobile.core.components.Page', components })
  }
  const regions = [
    region('SITE_HEADER', 'HeaderContainer'),
    region('PAGES_CONTAINER', 'PagesContainer', [region('SITE_PAGES', 'PageGroup')]),
    ...on('masterPage').map(({ part }) => part),
  ]
  const master = { type: 'Document', componentType: 'mobile.core.components.MasterPage', children: regions }
  const ids = Object.keys(items).filter(id => items[id]!['type'] === 'Page')
  const { structure, data } = document('masterPage', { ...master, mobileComponents: regions }, items)
  return {
    folder: import.meta.dirname,
    pages: {
      masterPage: { structure, data: { ...data, theme_data: themeData() } },
      ...Object.fromEntries(ids.map(id => [id, pageOf(id)])),
    },
    records: {
      rendererModel: {
        clientSpecMap: applicationTable(...Object.values(applications)),
        // Two pages wanted the same address, and the server gave one of them another.
        urlFormatModel: { pageIdToResolvedUriSEO: { garden: { curr: 'rooms-1' } } },
        routers: {
          configMap: {
            'router-1': { prefix: 'recipes', appDefinitionId: uuid(500), config: '{}', pages: { item: 'recipe' } },
          },
        },
      },
    },
  }
}
