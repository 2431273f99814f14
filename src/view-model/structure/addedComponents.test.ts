// Checks the components that are not in the page documents, and the layout of repeaters.
import { expect, test, vi } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import { getRepeaterItemLayout } from '../../features/repeaters/rows'
import { testSite } from '../testSite'

const Box = componentClass(defineComponent({}))
const root = { FESK_SITE: { components: ['QUV_ADS', 'aspectCompsContainer'] } }

test('a free site shows the right banner', async () => {
  const type = 'wysiwyg.viewer.components.QuvCoBrandingFreemiumBanner'
  const site = testSite({
    nodes: { ...root, SITE_HEADER: { layout: { fixedPosition: true } } },
    compClasses: { Box, [type]: Box },
    rendererModel: {
      siteInfo: {},
      metaSiteId: 'm1',
      runningExperiments: { bv_coBrandingBanner: 'new' },
      siteOwnerCoBranding: { accountName: 'Studio', websiteUrl: 'https://studio.example', accountLogo: 'logo.png' },
    },
    renderFlags: { isQuvAdsAllowed: true },
    library: { fetch() {} },
    requestModel: { language: 'he' },
    TranslationsLoaderAspect: { translations: { en: { Quv_Ads: { text: 'Made with' } } } },
  })
  await vi.waitFor(() => expect(site.structure['FESK_SITE']!.components).toContain('QUV_ADS'))
  expect(site.structure['QUV_ADS']).toMatchObject({
    componentType: type,
    parent: 'FESK_SITE',
    metaData: { pageId: 'QuvAdsAspect' },
  })
  expect(site.render['QUV_ADS']!.props).toMatchObject({
    brandName: 'Studio',
    direction: 'rtl',
    isHeaderFixedPosition: true,
    translations: { text: 'Made with' },
    metaSiteId: 'm1',
  })
})

test('on grid sites pinned components are grouped in layers between header, pages and footer', async () => {
  const pinned = { layout: { fixedPosition: true, docked: { top: { px: 0 } } } }
  const fixed = { layout: { fixedPosition: true } }
  const names = ['BEFORE_HEADER', 'BEFORE_PAGES_CONTAINER', 'MAIN', 'BEFORE_FOOTER', 'AFTER'].map(
    name => `PINNED_ROOT_${name}`,
  )
  const components = {
    a: pinned,
    SITE_HEADER: fixed,
    b: pinned,
    PAGES_CONTAINER: {},
    c: fixed,
    d: pinned,
    SITE_FOOTER: fixed,
    BACK_TO_TOP_BUTTON: pinned,
    e: pinned,
  }
  const siteLaidOutBy = (layoutMechanism: string) =>
    testSite({
      nodes: {
        masterPage: { components: Object.keys(components) },
        ...components,
        inPage: { ...pinned, parent: 'home' },
      },
      compClasses: { Box, ...Object.fromEntries(names.map(name => [name, Box])) },
      rendererModel: { siteInfo: {}, runningExperiments: { bv_pinnedRoot: 'new' } },
      currentUrl: { host: 'bakery.example', query: { layoutMechanism } },
    })
  expect(siteLaidOutBy('anchors').dataRequirementsState).toBe(true)
  const site = siteLaidOutBy('mesh')
  expect(site.dataRequirementsState).toBe(false)
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  expect(names.map(name => site.structure[name]!.components)).toEqual([
    ['a', 'SITE_HEADER'],
    ['b'],
    ['inPage'],
    ['d', 'SITE_FOOTER', 'BACK_TO_TOP_BUTTON'],
    ['e', 'c'],
  ])
})

test('modal windows of apps can open and close, and workers run only for apps with permissions', async () => {
  const types = { 'tpa.viewer.classes.TPAWorker': Box, Modal: Box }
  const clientSpecMap = {
    7: { applicationId: 7, appWorkerUrl: 'https://app.example' },
    8: { applicationId: 8, appWorkerUrl: 'https://app.example', permissions: { revoked: true } },
  }
  const site = testSite({
    nodes: root,
    compClasses: { Box, ...types },
    rendererModel: { siteInfo: {}, clientSpecMap },
    tpaPostMessageAspect: { modals: {} },
    // They come once the page stands.
    LayoutAspect: { layoutCounter: 1 },
  })
  const ids = () => Object.keys(site.structure).filter(id => /^tpa/.test(id))
  await vi.waitFor(() => expect(ids()).toEqual(['tpaWorker_7']))
  const modalOnClose = (): void => {}
  site.setModal('tpaModal-1', {
    modalStructure: { id: 'tpaModal-1', componentType: 'Modal' },
    modalData: { origCompId: 'opener', url: 'x' },
    modalOnClose,
  })
  expect(ids()).toEqual(['tpaWorker_7', 'tpaModal-1'])
  expect(site.render['tpaModal-1']!.props).toMatchObject({
    compData: { url: 'x' },
    onCloseCallback: modalOnClose,
    key: 'tpaModal-1',
  })
  site.setModal('tpaModal-1', undefined)
  expect(ids()).toEqual(['tpaWorker_7'])
})

test('a widget in the page that a mode hides stands nowhere', async () => {
  const [frame, native] = ['TPAWidget', 'TPAWidgetNative'].map(name => `wysiwyg.viewer.components.tpapps.${name}`)
  const definitions = [{ modeId: 'hover', type: 'HOVER' }]
  const site = testSite({
    nodes: {
      ...root,
      box: { parent: 'home', components: ['wheels'], modes: { definitions } },
      wheels: {
        parent: 'box',
        componentType: frame!,
        dataQuery: '#widget',
        modes: { isHiddenByModes: true, overrides: [{ modeIds: ['hover'], isHiddenByModes: false }] },
      },
    },
    data: { document_data: { widget: { type: 'TPAWidget', applicationId: '7', widgetId: 'w' } } },
    compClasses: { Box, ASPECT_COMPS_CONTAINER: Box, [frame!]: Box, [native!]: Box },
    rendererModel: {
      siteInfo: {},
      clientSpecMap: { 7: { widgets: { w: { componentFields: { componentUrl: 'https://app.example/w.js' } } } } },
    },
    library: { requireTPANativeCode() {} },
  })
  await vi.waitFor(() => expect(site.structure['wheels']!.componentType).toBe(native))
  const places = () => ['aspectCompsContainer', 'box'].map(id => site.structure[id]!.components)
  expect(places()).toEqual([[], []])
  site.updateActiveModes('hover', true)
  expect(places()).toEqual([[], ['wheels']])
})

test.each([
  [
    'centred rows have the same space on both sides',
    { alignment: 'CENTER' },
    [
      [5, 0],
      [115, 0],
      [225, 0],
      [5, 70],
    ],
  ],
  [
    'justified rows fill the whole width',
    { alignment: 'JUSTIFY' },
    [
      [0, 0],
      [115, 0],
      [230, 0],
      [0, 70],
    ],
  ],
  [
    'from right to left, the rows are mirrored',
    { direction: 'rtl' },
    [
      [230, 0],
      [120, 0],
      [10, 0],
      [230, 70],
    ],
  ],
])('items of a repeater: %s', (_, properties, expected) => {
  const itemsLayoutProps = { gap: { horizontal: 10, vertical: 20 }, ...properties }
  const rows = { itemsLayoutProps, templateLayout: { width: 100, height: 50 }, repeaterWidth: 330, numOfItems: 4 }
  expect([0, 1, 2, 3].map(position => getRepeaterItemLayout(rows, position)).map(({ x, y }) => [x, y])).toEqual(
    expected,
  )
})

test('a docked repeater uses its whole width for its items', async () => {
  const docked = { left: { px: 0, vw: 10 }, right: { px: 0, vw: 10 } }
  const site = testSite({
    nodes: {
      list: {
        componentType: 'wysiwyg.viewer.components.Repeater',
        dataQuery: '#list',
        propertyQuery: '#rows',
        components: ['card'],
        layout: { docked },
      },
      card: { parent: 'list', layout: { width: 700, height: 50 } },
    },
    data: {
      document_data: { list: { items: ['a', 'b', 'c'] } },
      component_properties: { rows: { gap: { vertical: 5 } } },
    },
    ScreenDimensionsAspect: { dimensions: { windowSize: { width: 2000, height: 900 } } },
  })
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  const places = site.structure['list']!.components!.map(id => site.structure[id]!.layout!)
  expect(places.map(({ x, y }) => [x, y])).toEqual([
    [0, 0],
    [700, 0],
    [0, 55],
  ])
})
