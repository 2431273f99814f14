import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { testSite } from '../../view-model/testSite'
import { widgetControllers } from './widgetControllers'

const FRAME = 'wysiwyg.viewer.components.tpapps.TPAWidget'
const NATIVE = 'wysiwyg.viewer.components.tpapps.TPAWidgetNative'

const shop = {
  type: 'public',
  applicationId: 7,
  appDefinitionId: 'shop',
  widgets: { cart: { componentFields: { componentUrl: 'https://code.example/cart.js' } }, old: {} },
}

test.each([
  ['that arrives', { default: { component: 'Cart', getCompCss: 'css' } }, { component: 'Cart', getCompCss: 'css' }, 0],
  ['that fails', new Error('offline'), { component: undefined, getCompCss: undefined }, 1],
])(
  'a widget with a component of its own leaves its frame, and the page waits for code %s',
  async (_, answer, expected, warnings) => {
    const requireTPANativeCode = vi.fn()
    const widget = (widgetId: string) => ({ type: 'TPAWidget', applicationId: 7, widgetId })
    const site = testSite({
      nodes: {
        home: { components: ['cart', 'old'] },
        cart: { componentType: FRAME, parent: 'home', dataQuery: '#1' },
        old: { componentType: FRAME, parent: 'home', dataQuery: '#2' },
      },
      data: { document_data: { 1: widget('cart'), 2: widget('old') } },
      types: [FRAME, NATIVE],
      library: { requireTPANativeCode },
      rendererModel: { siteInfo: {}, clientSpecMap: { 7: shop } },
    })
    expect([site.dataRequirementsState, site.structure['cart']!.componentType]).toEqual([false, FRAME])
    await vi.waitFor(() => expect(site.structure['cart']!.componentType).toBe(NATIVE))
    expect([site.structure['old']!.componentType, site.structure['home']!.components]).toEqual([FRAME, ['cart', 'old']])
    expect(site.dataRequirementCheckers).toMatchObject({ NavigationAspect: true, TPAWidgetNativeAspect: false })
    const [[address, answered]] = requireTPANativeCode.mock.calls as [any[]]
    expect(address).toBe('https://code.example/cart.js')
    answered(answer)
    expect(site.$model.TPAWidgetNativeAspect?.data?.['cart']).toEqual(expected)
    expect([site.dataRequirementsState, requireTPANativeCode.mock.calls.length, takeConsole().length]).toEqual([
      true,
      1,
      warnings,
    ])
  },
)

test('site code is told of the widgets whose application has code there, with what their designer chose', () => {
  const apps = {
    7: {
      applicationId: 7,
      appDefinitionId: 'shop',
      appFields: { platform: { viewerScriptUrl: 'https://code.example/shop.js' } },
      widgets: { cart: { tpaWidgetId: 'Cart' } },
    },
    9: { applicationId: 9, appDefinitionId: 'blog', appFields: null, widgets: {} },
  }
  const site = testSite({
    nodes: {
      cart: { componentType: NATIVE, dataQuery: '#1', styleId: 'look' },
      feed: { componentType: NATIVE, dataQuery: '#2' },
    },
    data: {
      document_data: {
        1: { type: 'TPAWidget', applicationId: 7, appDefinitionId: 'shop', widgetId: 'cart', referenceId: 'r' },
        2: { type: 'TPAWidget', applicationId: 9, appDefinitionId: 'blog' },
        'tpaData-7': { type: 'TPAGlobalData', content: '{"currency":"EUR"}' },
      },
      theme_data: { look: { type: 'ComponentStyle', style: { properties: { param_number_rows: '3' } } } },
    },
    types: [NATIVE],
    rendererModel: { siteInfo: {}, clientSpecMap: apps },
  })
  expect(site.$read(widgetControllers)).toEqual({
    cart: expect.objectContaining({
      controllerType: 'cart',
      controllerName: 'Cart',
      applicationId: 'shop',
      id: '1',
      settings: {
        externalId: 'r',
        style: { styleParams: expect.objectContaining({ numbers: { rows: 3 } }) },
        publicData: { APP: { currency: 'EUR' }, COMPONENT: null },
      },
    }),
  })
})
