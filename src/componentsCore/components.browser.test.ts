// Checks in a browser what all components have in common: markup, actions, touches, focus and animations.
import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../tests/browser'

/**
 * The functions run in the page and only their results come back, so calls are awaited and give
 * plain strings, numbers and arrays.
 */
const page = inPage<typeof import('./components.testPage')>('src/componentsCore/components.testPage.ts', {
  hasTouch: true,
})

// Ids join the component's id and the part's name, classes the style id and that name: `b` and
// `link` give `blink`, `s` and `link` give `slink`. The part `_bg` has only a class, so it gets no
// id.
test('the skin defines the markup, and the component fills its parts', async () => {
  expect(await page.markup({ label: 'Buy' })).toBe(
    '<section data-state="center notMobile" id="b" class="own s" style="top: 5px; width: 10px;">' +
      '<div class="s_bg"></div>' +
      '<a tabindex="0" href="#there" id="blink" class="slink" style="touch-action: pan-y pinch-zoom;">' +
      '<span id="blabel" class="slabel s_soft given">Buy</span></a></section>',
  )
})

// The child's id `1` is put after the parent's `b`, and its style id `sitem` joins the parent's
// `s` and the skin export `item`.
test('a component inside another has its own id, style and skin', async () => {
  expect(await page.markup({ items: ['1'] })).toContain(
    'empty</span><div id="b1" class="sitem"><hr id="b1line" class="sitemline"></div></a>',
  )
  // Without an id, the child is named after the export: `b` and `item` give `bitem`.
  expect(await page.markup({ items: [undefined] })).toContain('<div id="bitem" class="sitem">')
})

test.each([
  ['a skin without parts is only an element around the content', { skin: 'bare' }, '<i></i></section>'],
  [
    'a hidden component keeps its place',
    { compProp: { isHidden: true } },
    'style="top: 5px; width: 10px; visibility: hidden;"',
  ],
  [
    'a docked strip is as wide as the window without its margins',
    {
      isHorizontallyDocked: true,
      siteWidth: 980,
      structure: { layout: { docked: { left: { px: 20 }, right: { px: 30 } } } },
    },
    'width: calc(100% - 50px); left: 0px; min-width: initial; margin-left: 20px',
  ],
  [
    'a fixed component is above the page',
    { renderFixedPosition: true, structure: { layout: { fixedPosition: true } } },
    'z-index: 50',
  ],
])('%s', async (_, props, markup) => expect(await page.markup(props)).toContain(markup))

// The column is 400 of 600 pixels wide and centred, so it starts at (600 - 400) * 0.5 = 100. A
// child at 10 lands at 110, while the one listed as fixed stays at 10.
test.each([
  ["the children of a strip are placed inside the site's content column", {}, [110, 10]],
  ['on phones the children of a strip can use its whole width', { isMobileView: true }, [10, 10]],
])('%s', async (_, props, lefts) => expect(await page.places(props)).toEqual(lefts))

test("the owner's action runs before the component's own handler, but not on a disabled component", async () => {
  expect(await page.actions({})).toEqual([['custom', ['click', 'b', 'click'], 'own'], 'pointer'])
  expect(await page.actions({ isDisabled: true })).toEqual([['own'], ''])
})

test('a component that fails is replaced by an empty element', async () => {
  // The replacement keeps the id and the style, so the place on the page stays taken.
  expect(await page.markup({ isBroken: true, logger: null })).toBe(
    '<div id="b" data-dead-comp="true" style="top: 5px; width: 10px; background: transparent;"></div>',
  )
  expect(takeConsole()).toEqual([])
})

// Moving from 200 to 80 is 120 pixels to the left and counts as a swipe; from 200 to 150 is only
// 50.
test.each<[string, [number, number][], string[]]>([
  [
    'a swipe still works if the component renders meanwhile',
    [
      [200, 50],
      [80, 60],
    ],
    ['left'],
  ],
  ['a touch without a move is a tap', [[200, 50]], ['tap']],
  [
    'a touch with a short move is neither a tap nor a swipe',
    [
      [200, 50],
      [150, 60],
    ],
    [],
  ],
])('%s', async (_, path, calls) => expect(await page.touches(...path)).toEqual(calls))

test('components render only after a running animation', async () => {
  expect(await page.animate()).toEqual(['center notMobile', 'left mobile', 'right mobile'])
})

test('the Tab key reaches elements with a number first, and never hidden ones', async () => {
  // Positive numbers go first in ascending order (c, b), then the rest in document order (a, e).
  // The second result also admits `tabindex="-1"`, and d sorts before them.
  expect(await page.tabOrder()).toEqual(['cbae', 'dcbae'])
})
