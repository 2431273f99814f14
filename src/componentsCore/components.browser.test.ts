import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../tests/browser'

const page = inPage<typeof import('./components.testPage')>('src/componentsCore/components.testPage.ts', {
  hasTouch: true,
})

test('the skin owns the markup, the component fills its parts', async () => {
  expect(await page.markup({ label: 'Buy' })).toBe(
    '<section data-state="center notMobile" id="b" class="own s" style="top: 5px; width: 10px;">' +
      '<div class="s_bg"></div><a tabindex="0" href="#there" id="blink" class="slink">' +
      '<span id="blabel" class="slabel s_soft given">Buy</span></a></section>',
  )
})

test('a component inside a part has its own id, style and skin', async () => {
  expect(await page.markup({ items: ['1'] })).toContain(
    'empty</span><div id="b1" class="sitem"><hr id="b1line" class="sitemline"></div></a>',
  )
  expect(await page.markup({ items: [undefined] })).toContain('<div id="bitem" class="sitem">')
})

test.each([
  ['a skin without parts is a root around its content', { skin: 'bare' }, '<i></i></section>'],
  ['a hidden component keeps its place', { compProp: { isHidden: true } },
    'style="top: 5px; width: 10px; visibility: hidden;"'],
  [
    'a strip spans the window between its docked sides',
    {
      isHorizontallyDocked: true, siteWidth: 980,
      structure: { layout: { docked: { left: { px: 20 }, right: { px: 30 } } } },
    },
    'width: calc(100% - 50px); left: 0px; min-width: initial; margin-left: 20px',
  ],
  ['a fixed component stands above the page',
    { renderFixedPosition: true, structure: { layout: { fixedPosition: true } } }, 'z-index: 50'],
])('%s', async (_, props, markup) => expect(await page.markup(props)).toContain(markup))

test.each([
  ["children of a strip stand in the site's column", {}, [110, 10]],
  ['on phones the column is the whole strip', { isMobileView: true }, [10, 10]],
])('%s', async (_, props, lefts) => expect(await page.places(props)).toEqual(lefts))

test("the owner's action runs before the component\'s own handler, and not at all while it is disabled", async () => {
  expect(await page.actions({})).toEqual([['custom', ['click', 'b', 'click'], 'own'], 'pointer'])
  expect(await page.actions({ isDisabled: true })).toEqual([['own'], ''])
})

test('a broken component leaves a marker at its place', async () => {
  expect(await page.markup({ isBroken: true, logger: null })).toBe(
    '<div id="b" data-dead-comp="true" style="top: 5px; width: 10px; background: transparent;"></div>',
  )
  expect(takeConsole()).toEqual([])
})

test.each<[string, [number, number][], string[]]>([
  ['a swipe outlives a render in its middle', [[200, 50], [80, 60]], ['left']],
  ['a touch that stays is a tap', [[200, 50]], ['tap']],
  ['a short move is neither', [[200, 50], [150, 60]], []],
])('%s', async (_, path, calls) => expect(await page.touches(...path)).toEqual(calls))

test('renders wait while an animation runs', async () => {
  expect(await page.animate()).toEqual(['center notMobile', 'left mobile', 'right mobile'])
})

test('Tab goes to numbered elements first, and never to hidden ones', async () => {
  expect(await page.tabOrder()).toEqual(['cbae', 'dcbae'])
})
