/*
 * Runs the registered plugins for repeaters and widgets, and the layouter for cards, through the
 * registrar that packages receive. Plain objects stand in for the site's data: plugins get a node
 * and a function for its data item, and return a node to compare. The layouter returns nothing and
 * writes into the layouts, so its results are read from the cards afterwards.
 */
import { expect, test } from 'vitest'
import { packages } from './packages'

const { jsonUpdaterRegistrar } = packages.coreUtils as any
const plugin = (name: string) => jsonUpdaterRegistrar.getCompPlugin(`wysiwyg.viewer.components.${name}`)

const plain = { direction: 'ltr', gap: { horizontal: 20, vertical: 10 } }
// Three cards of 300 with gaps of 20 take 940 of the 1000, so the fourth starts a new row.
// Centering halves the 60 left over, spreading widens the gaps to 50, and from the right the first
// card stands at 1000 - 300 = 700.
test.each([
  ['to the left', 1000, { alignment: 'LEFT' }, [0, 320, 640, 0, 320]],
  ['in the middle', 1000, { alignment: 'CENTER' }, [30, 350, 670, 30, 350]],
  ['spread over the row', 1000, { alignment: 'JUSTIFY' }, [0, 350, 700, 0, 350]],
  ['from the right', 1000, { alignment: 'LEFT', direction: 'rtl' }, [700, 380, 60, 700, 380]],
  ['in a repeater that is too narrow', 200, { alignment: 'LEFT' }, [0, 0, 0, 0, 0]],
])('cards %s', (_, width, look, expected) => {
  const cards = [0, 1, 2, 3, 4].map(id => ({ id, layout: { x: 0, y: 0, width: 300, height: 100 } as any }))
  const repeater = { propertyQuery: '#look', layout: { width } }
  const pointers = {
    components: { getChildren: () => cards, getPageOfComponent: () => ({ id: 'home' }) },
    data: { getPropertyItem: () => ({ type: 'CardsLayoutProperties', ...plain, ...look }) },
    // The records serve as their own pointers, so merge writes straight into the layout of a card.
    getInnerPointer: (item: any, field: string) => item[field],
  }
  const dal = { get: (item: unknown) => item, merge: Object.assign }
  jsonUpdaterRegistrar.getCompLayouter('wysiwyg.viewer.components.Repeater').setLayout(pointers, dal, repeater, {})
  expect(cards.map(({ layout }) => layout.x)).toEqual(expected)
  // Rows are 100 + 10 apart. In the narrow repeater each card has a row of its own.
  expect(cards.map(({ layout }) => layout.y)).toEqual(width < 300 ? [0, 110, 220, 330, 440] : [0, 0, 0, 110, 110])
  // A repeater narrower than one card is widened to 300; a wide one keeps its width.
  expect(repeater.layout.width).toBe(Math.max(width, 300))
})

test('a repeater shows its template once for each item, and nothing without items', () => {
  const template = { id: 'card', layout: { height: 70 }, components: [{ id: 'title' }] }
  const repeater = { id: 'list', layout: { width: 900, height: 400 }, components: [template] }
  const cleared: string[] = []
  const show = (items?: string[]) =>
    plugin('Repeater')(repeater, () => ({ dataItem: items && { items } }), { clear: (id: string) => cleared.push(id) })
  expect(show(['a', 'b']).components).toMatchObject([
    { id: 'card__a', components: [{ id: 'title__a' }] },
    { id: 'card__b', components: [{ id: 'title__b' }] },
  ])
  // The ids of the template are cleared once, however many items there are.
  expect(cleared).toEqual(['card', 'title'])
  // The empty repeater shrinks to the height of its template and keeps its width.
  expect(show([])).toMatchObject({ components: [], layout: { width: 900, height: 70 } })
  // Missing data differs from an empty list: the very same node comes back.
  expect(show()).toBe(repeater)
})

test.each([
  ['its application brings a component', 'https://apps.example/map.js', {}, true],
  ['it brings none', undefined, {}, false],
  ['the site is in preview', 'https://apps.example/map.js', { previewMode: true }, false],
])('whether a widget stands in the page itself: %s', (_, componentUrl, rendererModel, isNative) => {
  const node = { id: 'map', componentType: 'wysiwyg.viewer.components.tpapps.TPAWidget' }
  const site = {
    rendererModel,
    // The key of the application is a number here and in the data item, yet the lookup goes by its
    // string.
    getClientSpecMap: () => ({ 7: { widgets: { map: { componentFields: { componentUrl } } } } }),
  }
  const shown = plugin('tpapps.TPAWidget')(node, () => ({ dataItem: { widgetId: 'map', applicationId: 7 } }), {}, site)
  expect(shown.componentType.endsWith('TPAWidgetNative')).toBe(isNative)
})
