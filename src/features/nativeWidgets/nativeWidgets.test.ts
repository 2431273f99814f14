import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import { testSite } from '../../view-model/testSite'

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
    const tries = warnings ? 2 : 1
    for (let tried = 0; tried < tries; tried++) {
      await vi.waitFor(() => expect(requireTPANativeCode).toHaveBeenCalledTimes(tried + 1))
      const [address, answered] = requireTPANativeCode.mock.calls[tried]!
      expect(address).toBe('https://code.example/cart.js')
      answered(answer)
    }
    await vi.waitFor(() => expect(site.$model.TPAWidgetNativeAspect?.data?.['cart']).toEqual(expected))
    expect([site.dataRequirementsState, requireTPANativeCode.mock.calls.length, takeConsole().length]).toEqual([
      true,
      tries,
      warnings,
    ])
  },
)
