import { expect, test } from 'vitest'
import { testSite } from '../../../view-model/testSite'
import { controllersIn } from './controllers'

const [WIDGETS, PLATFORM] = ['wysiwyg.viewer.components.tpapps', 'platform.components']
const CONTEXT = 'home$$1'

test('applications with a script get their widgets, in frames or not, and their parts from the studio', () => {
  const apps = {
    7: {
      applicationId: 7,
      appDefinitionId: 'shop',
      appFields: { platform: { viewerScriptUrl: 'https://code.example/shop.js' } },
      widgets: { cart: { tpaWidgetId: 'Cart' } },
    },
    9: { applicationId: 9, appDefinitionId: 'blog', appFields: null, widgets: {} },
  }
  const types = {
    cart: `${WIDGETS}.TPAWidgetNative`,
    map: `${WIDGETS}.TPAWidget`,
    feed: `${WIDGETS}.TPAWidget`,
    board: `${PLATFORM}.AppWidget`,
    filter: `${PLATFORM}.AppController`,
  }
  const widget = (appDefinitionId: string, more = {}) => ({ type: 'TPAWidget', appDefinitionId, ...more })
  const controller = { type: 'AppController', applicationId: 'shop', settings: '{"rows":2}' }
  const site = testSite({
    nodes: Object.fromEntries(
      Object.entries(types).map(([id, componentType]) => [
        id,
        { componentType, parent: 'home', dataQuery: `#${id}Item`, styleId: 'look' },
      ]),
    ),
    data: {
      document_data: {
        cartItem: widget('shop', { applicationId: 7, widgetId: 'cart', referenceId: 'r' }),
        mapItem: widget('shop', { applicationId: 7 }),
        feedItem: widget('blog', { applicationId: 9 }),
        boardItem: controller,
        filterItem: controller,
        'tpaData-7': { type: 'TPAGlobalData', content: '{"currency":"EUR"}' },
      },
      theme_data: { look: { type: 'ComponentStyle', style: { properties: { param_number_rows: '3' } } } },
    },
    types: Object.values(types),
    rendererModel: { siteInfo: {}, clientSpecMap: apps },
    platformModel: { currentContexts: { [CONTEXT]: 'home' }, contextsMap: { [CONTEXT]: ['masterPage', 'home'] } },
  })
  const { shop, ...others } = controllersIn(site.$read, CONTEXT)
  expect(Object.keys(others)).toEqual([])
  expect(Object.keys(shop!.controllers).sort()).toEqual(['boardItem', 'cartItem', 'filterItem', 'mapItem'])
  expect(shop!.controllers).toMatchObject({
    cartItem: {
      compId: 'cart',
      controllerData: {
        controllerType: 'cart',
        controllerName: 'Cart',
        settings: {
          externalId: 'r',
          style: { styleParams: { numbers: { rows: 3 } } },
          publicData: { APP: { currency: 'EUR' }, COMPONENT: null },
        },
      },
    },
    boardItem: { controllerData: { settings: { rows: 2 } } },
  })
})
