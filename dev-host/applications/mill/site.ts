// The old site with several generations of applications. Their messages are in `messages.ts`.
import type { DocumentStructure, PageDocument } from '../../../src/page/records'
import { application as installed, masterPage, siteRecord, uuid } from '../../oldSite/records'
import type { Site } from '../../siteFolder'

/** A signature, a point, and JSON as base64url: "-" and "_" occur in it, and "=" doesn't. */
export const signedInstance = (payload: object) => {
  // The pattern on the next line matches exactly these three keys, so the lookup there finds a
  // letter for each match. A character added to one has to be added to the other.
  const letters = { '+': '-', '/': '_', '=': '' } as Record<string, string>
  // `btoa` throws on characters above U+00FF, so a payload has to keep to Latin-1 text.
  return `${'s'.repeat(43)}.${btoa(JSON.stringify(payload)).replace(/[+/=]/g, letter => letters[letter]!)}`
}

/**
 * The signed instances below and the `account` entry share this id, so they all speak of one site.
 */
const metaSiteId = uuid(1)

// The application table

const application = (applicationId: number, definition: number, name: string, more: object = {}) =>
  installed(applicationId, {
    appDefinitionId: uuid(definition),
    appDefinitionName: name,
    instance: signedInstance({ instanceId: uuid(applicationId), appDefId: uuid(definition), metaSiteId }),
    sectionPublished: true,
    sectionMobilePublished: false,
    ...more,
  })

/**
 * Returns an object with a single key, the widget's id, so that several can be spread into one
 * `widgets` object, as `shop` does with 141 and 142. `more` comes last and wins: `chat` gives an
 * empty path and replaces the whole `widgetUrl`.
 */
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

/**
 * The names here serve only the code that picks an entry, because `applicationTable` keys by
 * `applicationId`. Two entries with the same number would leave only the later one in the table,
 * so `olderForms` and `forms` share definition 300 and widget 301 but are numbered 31 and 130.
 */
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

/**
 * Only the number is needed for the key. `widgets` is optional because entries such as `members`
 * and `account` have none.
 */
type Entry = { applicationId: number; widgets?: object }

/** As the server sends it: through JSON, where absent fields leave no trace. */
export const applicationTable = (...entries: Entry[]) =>
  JSON.parse(JSON.stringify(Object.fromEntries(entries.map(entry => [entry.applicationId, entry]))))

// Pages

type Items = Record<string, Record<string, unknown>>

interface FrameOnPage {
  /**
   * Either `masterPage` or an id from the site's page list. `millWith` leaves out a frame with
   * another value without an error.
   */
  page: string
  part: object
  /**
   * Data that the part refers to. It is merged into the page's `document_data`, where a later
   * frame replaces an earlier one's item of the same key.
   */
  items: Items
}

/** The site with these frames on its pages. */
export function millWith(frames: readonly FrameOnPage[]): Site {
  const on = (page: string) => frames.filter(frame => frame.page === page)
  const partsOn = (page: string) => on(page).map(({ part }) => part)
  // `structure` is spread last, so an `id` or `dataQuery` in it wins over the ones made here. The
  // data is gathered in a new object, which keeps the imported `masterPage` unchanged from one
  // call to the next.
  const document = (id: string, structure: object, own: Items = {}): PageDocument => ({
    structure: { id, dataQuery: `#${id}`, ...structure } as DocumentStructure,
    data: { document_data: Object.assign({}, own, ...on(id).map(({ items }) => items)) },
  })
  const { structure, data } = masterPage
  // A new array, for the same reason: pushing into `structure.children` would carry frames over
  // into the next site.
  const regions = [...structure.children, ...partsOn('masterPage')]
  const master = document(
    'masterPage',
    { ...structure, children: regions, mobileComponents: regions },
    data.document_data,
  )
  // Other pages hold nothing but their frames. A page without any still gets a document, with no
  // components and no data.
  const pageOf = (id: string) =>
    document(id, { type: 'Page', componentType: 'mobile.core.components.Page', components: partsOn(id) })
  const { urlFormatModel, routers, pageList } = siteRecord
  return {
    folder: import.meta.dirname,
    pages: { masterPage: master, ...Object.fromEntries(pageList.pages.map(({ pageId }) => [pageId, pageOf(pageId)])) },
    records: {
      rendererModel: { clientSpecMap: applicationTable(...Object.values(applications)), urlFormatModel, routers },
    },
  }
}
