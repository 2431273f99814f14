/*
 * Checks in a browser page how components of packages behave with what is mixed into them:
 * messages of frames, the wheel, covering the page, transitions between children, and references.
 * The functions of the test page play a scene and return what happened as plain lists. As these
 * are compared whole, the order of the steps counts too.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./mixins.testPage')>('src/outside/mixins.testPage.ts')

test('a component hears the frames that stand in it, and no others', async () => {
  expect(await page.hear()).toEqual(['mine', 'no id: open'])
})

// The area ends at 200. From 60, a turn of 50 would reach 110, so the position is left to the
// browser. From 150, a turn of 500 goes past the end, so the area is set to 200. Three lines count
// as 30: 180 + 30 is past the end too, while three pixels would stop at 183.
test.each([
  ['in the middle the area scrolls by itself', 50, 60, [60, false]],
  ['at its end the page does not go on', 500, 150, [200, true]],
  ['lines count for ten pixels each', 3, 180, [200, true]],
])('%s', async (_, deltaY, from, result) => {
  expect(await page.turnWheel(deltaY, from)).toEqual(result)
})

test('what covers the page holds it still, and lets it go', async () => {
  expect(await page.cover()).toEqual([true, 'rgba(0, 0, 0, 0.5)', 'Menu', false])
})

// Both kinds go through the same steps, from covering the page to freeing it. They differ in the
// actions of the row, of which the mobile one starts none.
test.each([
  ['MediaZoom', ['row: itemClicked', 'row: imageExpanded', 'row: imageChanged']],
  ['MobileMediaZoom', []],
])('an application opens its part in a %s', async (name, actions) => {
  expect(await page.openPart(`wysiwyg.viewer.components.${name}`)).toEqual([
    'covered',
    true,
    'a',
    'b',
    'a',
    'closed',
    'free',
    'Open',
    ...actions,
  ])
})

// The first lists are the children given one after another, the second ones what is seen after
// each change. In the middle case 'two' waits for 'one' to leave. Although 'three' has already
// taken its place in the list, 'two' is still seen once before 'three' stands alone.
test.each([
  [
    'a child that is replaced stays until the transition is over, and one without a partner just comes',
    [
      ['one', 'two'],
      ['one', 'two', 'three'],
      ['one', 'three'],
    ],
    [
      ['one', 'two'],
      ['one', 'two', 'three'],
      ['one', 'two leaves'],
      ['one', 'three'],
      ['one', 'three'],
    ],
  ],
  [
    'a child that comes during a transition gets its own',
    [['one'], ['two'], ['three']],
    [['one'], ['one leaves'], ['one leaves', 'three'], ['two', 'three'], ['three'], ['three']],
  ],
  [
    'a child that returns while it leaves is seen again',
    [['one'], ['two'], ['one']],
    [['one'], ['one leaves'], ['one leaves'], ['two'], ['one'], ['one']],
  ],
])('%s', async (_, lists, seen) => {
  expect(await page.replace(...lists)).toEqual(seen)
})

test('a wrapped component keeps its type, and is reached by its reference', async () => {
  expect(await page.forward()).toEqual(['L', 'Cup', { pour: {} }])
})

test('a component finds the parts that it has named', async () => {
  expect(await page.name()).toEqual(['DIV', 'Component', []])
})

test('a component without mixins starts the actions of its owner', async () => {
  // The order of the keys is part of the check.
  const keys = ['id', 'compActions', 'startAction', 'now']
  expect(await page.act()).toEqual([{ name: 's' }, { id: 'lamp', timeStamp: 1, on: true }, keys])
})

test('a component says what its parts are made of, and which are left out', async () => {
  const drawn = ['<a href="#top">link</a>', '<span><b>text</b></span>', '<input>']
  expect(await page.describeParts()).toEqual([...drawn, 'dblclick', 'input'])
})
