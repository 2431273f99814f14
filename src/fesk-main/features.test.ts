/*
 * Checks which late parts `neededParts` names for a page with a single component. Each row puts
 * one node, `guest`, on a test site and varies its type and data item, so a part too many shows up
 * as well as a missing one.
 */
import { expect, test } from 'vitest'
import { neededParts } from '../view-model/joints'
import { testSite } from '../view-model/testSite'

/**
 * Only `cart` has a `componentUrl`. The same component type therefore needs the native part for
 * `cart` and no part for `old`.
 */
const widgets = { cart: { componentFields: { componentUrl: 'https://code.example/cart.js' } }, old: {} }

test.each([
  ['a blog', 'quvapps.integration.components.AppPart', {}, ['AppPartAspect', 'QuvappsCoreAspect']],
  ['a frame of an application', 'wysiwyg.viewer.components.tpapps.TPAWidget', { widgetId: 'old' }, []],
  ['a widget', 'wysiwyg.viewer.components.tpapps.TPAWidget', { widgetId: 'cart' }, ['TPAWidgetNativeAspect']],
  ['a shared block', 'wysiwyg.viewer.components.RefComponent', { type: 'InternalRef' }, ['references']],
])('a page with %s waits for no other code of applications', (_, componentType, item, expected) => {
  const site = testSite({
    nodes: { guest: { componentType, dataQuery: '#guest' } },
    data: { document_data: { guest: { applicationId: 7, ...item } } },
    types: [componentType],
    rendererModel: { siteInfo: {}, clientSpecMap: { 7: { applicationId: 7, appDefinitionId: 'shop', widgets } } },
  })
  expect(site.$read(neededParts())).toEqual(expected)
})
