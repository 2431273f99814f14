// Checks the rendered components and their props as a whole.
import { expect, test, vi } from 'vitest'
import { componentClass, defineComponent } from '../componentsCore/defineComponent'
import { keys } from '../componentsCore/keys'
import type { DataItem, StructureNode } from '../page/records'
import { siteFrom } from './siteFrom'

/**
 * Builds a small site from plain records and checks which components are rendered, with which
 * props, and what a change updates. Each test calls site() for its own instance, so changes in one
 * don't reach another. The model has gaps on purpose: a child without a node, and a component
 * whose class isn't there at first. The two classes ask for different props, which shows that a
 * component gets just what its class names.
 */
const Box = componentClass(defineComponent({ propTypes: { id: keys.Component.id, width: keys.siteWidth } }))
const Text = componentClass(
  defineComponent({
    propTypes: {
      data: keys.Component.compData,
      skin: keys.Component.skin,
      isMobileView: keys.isMobileView,
      unknown: { id: 'No.key' },
    },
  }),
)

const node = (id: string, componentType: string, more: Partial<StructureNode> = {}): [string, StructureNode] => [
  id,
  { id, componentType, metaData: { pageId: 'home' }, ...more },
]
/**
 * Fields in `more` are spread last, so they can also replace the id or the type.
 */
const item = (id: string, type: string, more: object = {}): [string, DataItem] => [id, { id, type, ...more }]

/**
 * Fields given here replace whole entries of the model. They aren't merged, so a test that passes
 * `data` must give all the maps it needs.
 */
function site(more: Record<string, unknown> = {}) {
  const model = {
    structure: Object.fromEntries([
      node('FESK_SITE', 'Box', { components: ['SITE_PAGES', 'aspectCompsContainer', 'missing'] }),
      node('SITE_PAGES', 'Box', { parent: 'FESK_SITE' }),
      node('home', 'Box', { type: 'Page', parent: 'SITE_PAGES', components: ['title', 'late'] }),
      node('title', 'Text', { parent: 'home', dataQuery: '#d1', styleId: 's1', skin: 'own' }),
      node('late', 'NoClassYet', { parent: 'home', components: ['below'] }),
      node('below', 'Text', { parent: 'late' }),
    ]),
    data: {
      document_data: Object.fromEntries([
        item('d1', 'Image', { link: '#l1' }),
        item('l1', 'PageLink', { pageId: '#home' }),
        item('home', 'Page', { title: 'Home' }),
        item('masterPage', 'Document', { renderModifiers: { siteWidth: 700 } }),
      ]),
      theme_data: Object.fromEntries([item('s1', 'TopLevelStyle', { skin: 'themed' })]),
    },
    compClasses: { Box, Text },
    navigationInfos: { primaryPage: { pageId: 'home' } },
    NavigationBaseAspect: { renderedPages: ['home'] },
    currentUrl: { host: 'bakery.example', query: {} },
    rendererModel: { siteInfo: {}, runningExperiments: {} },
    rootCompIds: ['FESK_SITE'],
    rootStyleIds: [],
    isMobileView: false,
    ...more,
  }
  return siteFrom(model)
}

test('components whose class is known are rendered, with exactly the props that the class uses', () => {
  const instance = site()
  expect(Object.keys(instance.renderedStructure)).toEqual(['home', 'title', 'FESK_SITE', 'SITE_PAGES'])
  // The width comes from the renderModifiers of the masterPage item.
  expect(instance.compProps['FESK_SITE']).toEqual({ id: 'FESK_SITE', width: 700 })
  // References are followed to their end: #d1 leads to #l1, and that to #home. The skin of style
  // s1 wins over the node's own one, and a key that nobody knows gives null.
  expect(instance.compProps['title']).toEqual({
    data: {
      id: 'd1',
      type: 'Image',
      link: { id: 'l1', type: 'PageLink', pageId: { id: 'home', type: 'Page', title: 'Home' } },
    },
    skin: 'themed',
    isMobileView: false,
    unknown: null,
  })
  // Home lists two children, but `late` has no class yet and so adds no element.
  expect(instance.render['home']?.props['children']).toHaveLength(1)
})

test('when a class loads later, its components and their children are added', () => {
  const instance = site()
  instance.updateCompClass('NoClassYet', Box)
  // `below` comes too, although its class was known before: it was left out only because its
  // parent wasn't rendered.
  expect(Object.keys(instance.renderedStructure)).toEqual(['home', 'title', 'late', 'below', 'FESK_SITE', 'SITE_PAGES'])
})

test('when an item changes, only the components that show it are updated', () => {
  const instance = site()
  const heard = vi.fn()
  void instance.content
  instance.$watchItems(instance.renderModel.render, heard)
  // These records are read before the change, so that the update has earlier ones to be compared
  // with.
  for (const id of ['FESK_SITE', 'home', 'title']) instance.$read(instance.renderModel.render, id)
  instance.updateDataItemField('home', 'title', 'New')
  // The title reaches the changed item through its link. The component `home` has the same id as
  // the item, but its class asks only for id and width, so it isn't told.
  expect(heard.mock.calls).toEqual([['title']])
  expect(instance.compProps['title']).toMatchObject({ data: { link: { pageId: { title: 'New' } } } })
})
