/*
 * Checks what a rendered page hands on to the browser, using a small site with one open page, a
 * master page and a page that isn't shown. Both tests build it with the same helper and then read
 * warmupData from the instance. The first loads the layout and then the warmup by hand, and
 * compares the result part by part. The second sets the server flag, loads nothing itself and
 * waits for the data to appear.
 */
import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { pageLayout } from '../pageLayout'
import { warmup } from '.'

/**
 * Layouters read dataQuery for this type, which is why the cart's data item is expected in the
 * result.
 */
const FRAME = 'wysiwyg.viewer.components.tpapps.TPAWidget'
/**
 * This type is listed for propertyQuery, so its rowMargin has to be handed on.
 */
const STRIP = 'wysiwyg.viewer.components.StripColumnsContainer'
/**
 * Belongs to a page that isn't displayed, so nothing of it may turn up among the displayed pages.
 */
const shop = { metaData: { pageId: 'shop' } }
const master = { metaData: { pageId: 'masterPage' } }
/**
 * Without a viewMode the key holds undefined, and JSON.stringify drops it: FadeIn is then stored
 * with no mode at all.
 */
const screenIn = (name: string, viewMode?: string) => ({ action: 'screenIn', name, viewMode })

/**
 * The argument is spread last and only one level deep, so a key such as runtime replaces the whole
 * default value and isn't merged with it.
 */
const site = (more: object = {}) =>
  testSite({
    nodes: {
      masterPage: { ...master, components: ['SITE_PAGES'] },
      SITE_PAGES: { ...master, parent: 'masterPage', components: ['home'] },
      cart: { componentType: FRAME, parent: 'home', dataQuery: '#cart', behaviorQuery: '#moves' },
      hidden: { parent: 'home', propertyQuery: 'away', behaviorQuery: '#moves' },
      strip: { componentType: STRIP, parent: 'home', propertyQuery: 'rows' },
      shop,
    },
    data: {
      document_data: {
        cart: { type: 'TPAWidget', applicationId: 7, metaData: { pageId: 'home' } },
        other: { type: 'Image', metaData: { pageId: 'home' } },
      },
      component_properties: { away: { isHidden: true }, rows: { rowMargin: 15, metaData: { pageId: 'home' } } },
      behaviors_data: {
        moves: {
          items: JSON.stringify([
            screenIn('FadeIn'),
            screenIn('SlideIn', 'MOBILE'),
            { action: 'exit', name: 'FadeOut' },
          ]),
        },
      },
    },
    types: [FRAME, STRIP],
    rendererModel: {
      siteInfo: {},
      quvCodeModel: { appData: { codeAppId: 'code' } },
      clientSpecMap: { 1: { type: 'siteextension', instanceId: 'i1' } },
    },
    serviceTopology: { quvCloudBaseDomain: 'cloud.example' },
    requestModel: { userAgent: '' },
    runtime: { data: { design_data: { a: {} }, behaviors_data: { a: [] } }, state: { a: 1 } },
    QuvappsCoreAspect: {
      quvapps: { appbuilder: { descriptor: { big: 1 } }, blog: { descriptor: { big: 1 }, items: {} }, menu: {} },
    },
    // Nobody in the browser waits for requests that were on their way on the server.
    AppPartAspect: { metadata: { items: { posts: { state: 'loaded' }, tags: { state: 'loading' } } } },
    ListBuilderAspect: { metadata: { items: { staff: 'loaded', news: 'loading' } } },
    ExternalAspect: {
      externalQuvCodeScripts: { 'public/a.js': true },
      externalScripts: { 'https://other.example/b.js': true },
    },
    library: { requireTPANativeCode: () => {} },
    ...more,
  })

test('a rendered page hands on what its markup needs to live', async () => {
  const instance = site()
  expect(instance.warmupData).toBeUndefined()
  await instance.$load(pageLayout)
  // The layout is loaded before this, and warmupData is undefined until both are done.
  await instance.$load(warmup)
  const { layoutData, ...rest } = instance.warmupData!
  const { masterPage, home, ...others } = layoutData.displayedPagesData
  expect([Object.keys(others), Object.keys(home!.structure), Object.keys(home!.structure['DESKTOP']!)]).toEqual([
    [],
    ['DESKTOP', 'MOBILE'],
    ['home', 'cart', 'hidden', 'strip'],
  ])
  // The model lists home as a child here. The expected list is empty, as the page's nodes come
  // under their own key.
  expect(masterPage!.structure['DESKTOP']!['SITE_PAGES']!.components).toEqual([])
  // No node refers to the item called other, so only the cart's data is kept.
  expect([Object.keys(home!.data.document_data!), home!.data.theme_data]).toEqual([['cart'], {}])
  // Without them, the strip would have no margins until the viewer has loaded.
  expect(Object.keys(home!.data['component_properties']!)).toEqual(['rows'])
  // The master page goes by defaultMasterPage here, but by masterPage in displayedPagesData.
  expect(layoutData.anchorsMap).toMatchObject({ home: { DESKTOP: {} }, defaultMasterPage: { DESKTOP: {} } })
  // The application id 7 is a number in the data and a string here. In the first script's address,
  // the instance id i1 stands in both host and path, and the leading public/ of the file's name is
  // gone.
  expect(rest).toMatchObject({
    rootNavigationInfo: { pageId: 'home' },
    tpaCompIdToAppId: { cart: '7' },
    runtime: { data: { design_data: { a: {} }, behaviors_data: {} }, state: { a: 1 } },
    quvappsCoreWarmup: { appbuilder: { descriptor: { big: 1 } }, blog: { descriptor: {}, items: {} }, menu: {} },
    quvappsClassicsWarmup: { metadata: { items: { posts: {} } } },
    externalScripts: {
      'https://i1.static.pub.cloud.example/static/v2/code/i1/a.js?no-umd=true': true,
      'https://other.example/b.js': true,
    },
  })
  // Searching the text finds the state at any depth. The tags and news requests were still
  // loading, so neither may leave a trace.
  expect(JSON.stringify([rest.quvappsClassicsWarmup, rest.listBuilderWarmup])).not.toContain('loading')
  // The stored behavior has only an action and a name. The target and the page come from the node
  // that refers to it.
  expect(rest.animationData).toMatchObject({
    cart: { screenIn: [{ name: 'FadeIn', targetId: 'cart', pageId: 'home', persistOnNav: false }] },
  })
  // Of the three behaviors one is left: SlideIn is for MOBILE and FadeOut is an exit. The hidden
  // node refers to the same list but gets no entry.
  expect([Object.keys(rest.animationData), (rest.animationData['cart'] as any).screenIn.length]).toEqual([['cart'], 1])
})

test('the server render brings it without being asked, and grids need no anchors', async () => {
  const instance = site({
    ssrModel: { isInSSR: true },
    currentUrl: { host: 'bakery.example', query: { layoutMechanism: 'mesh' } },
  })
  // The callback is retried until it stops throwing. While there is no warmupData, the optional
  // chain gives undefined, which isn't null, so the wait goes on.
  await vi.waitFor(() => expect(instance.warmupData?.layoutData.anchorsMap).toBe(null))
  expect(Object.keys(instance.warmupData!.layoutData.displayedPagesData['home']!.structure)).toEqual(['DESKTOP'])
})
