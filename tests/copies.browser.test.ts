// What a shared block or a repeater copies goes on working in each copy.
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { siteOf } from '../dev-host'
import type { Box, Part } from '../dev-host/site/document'
import {
  anchor,
  anchorLink,
  anchorsMenu,
  background,
  button,
  container,
  hoverBox,
  sharedBlock,
  text,
} from '../dev-host/site/parts'
import { openLive, serve } from './browser'

const rest = (time: number) => new Promise(resolve => setTimeout(resolve, time))
const box = (x: number, y: number, width = 200, height = 40): Box => [x, y, width, height]
const press = (name: string, y: number, more: Partial<Part> = {}): Part => ({
  ...button(name, undefined, box(0, y), box(0, y)),
  ...more,
})

/** A page that shows the same block twice. The block itself stands on another page. */
async function openBlocks(parts: Part[], height = 300, beside: Part[] = []): Promise<Page> {
  const shown = (y: number): Part => sharedBlock('pots', 'block', [0, y, 400, height])
  const block: Part = { ...container('card', [0, 0, 400, height], undefined, parts), id: 'block' }
  const { address } = await serve({ site: siteOf({ home: [...beside, shown(0), shown(height + 50)], pots: [block] }) })
  return openLive(address)
}
const copy = (page: Page, id: string, at = 0) => page.locator(`[id$="_r_${id}"]`).nth(at)

const tip = [
  press('What to bring', 20, { id: 'bring', toggles: 'tip' }),
  { style: 'popover', id: 'tip', box: [0, 0, 200, 60], mobile: undefined, parts: [text('<p>An apron</p>', box(0, 0))] },
] satisfies Part[]

test('a popover opens in a shared block', async () => {
  const page = await openBlocks(tip)
  for (const at of [0, 1]) {
    const pressed = copy(page, 'bring', at)
    await pressed.click()
    const opened = page.getByText('An apron').filter({ visible: true })
    await opened.waitFor({ timeout: 3000 })
    expect(Math.abs((await opened.boundingBox())!.y - (await pressed.boundingBox())!.y)).toBeLessThan(150)
    await page.mouse.click(900, 20)
    await opened.waitFor({ state: 'detached' })
  }
})

test('a popover opens in a card of a repeater', async () => {
  const card: Part = {
    id: 'card',
    style: 'repeaterCard',
    box: [0, 0, 300, 200],
    mobile: [0, 0, 280, 200],
    design: { type: 'MediaContainerDesignData', background: background('linen') },
    parts: tip,
  }
  const cards: Part = {
    id: 'cards',
    style: 'repeater',
    box: [0, 0, 980, 200],
    mobile: [20, 0, 280, 450],
    data: { type: 'Repeater', items: ['one', 'two'] },
    properties: {
      type: 'CardsLayoutProperties',
      alignment: 'left',
      direction: 'ltr',
      gap: { horizontal: 25, vertical: 25 },
    },
    parts: [card],
  }
  const { address } = await serve({ site: siteOf([cards]) })
  const page = await openLive(address)
  await page.click('#bring__two')
  await page.getByText('An apron').filter({ visible: true }).waitFor({ timeout: 3000 })
})

test('the pointer over a hover box opens this one, not its twin in another copy of the block', async () => {
  const page = await openBlocks([
    hoverBox(
      'jug',
      background('linen'),
      box(0, 20, 300, 150),
      box(0, 20, 280, 150),
      [text('<p>Jug</p>', box(0, 0))],
      [text('<p>Forty euros</p>', box(0, 0))],
    ),
  ])
  await copy(page, 'jug', 1).hover()
  const price = page.getByText('Forty euros').filter({ visible: true })
  await price.first().waitFor()
  await rest(500)
  expect(await price.count()).toBe(1)
})

test('in a shared block, a box with states begins with the one that was chosen, and buttons lead to the others', async () => {
  const state = (name: string): Part => ({
    id: `state-${name}`,
    style: 'boxState',
    box: [0, 0, 300, 100],
    mobile: undefined,
    design: { type: 'MediaContainerDesignData', background: background('linen') },
    parts: [text(`<p>It is ${name}</p>`, box(0, 0))],
  })
  const page = await openBlocks([
    press('Fire it', 10, { steers: { targetId: 'states', name: 'moveToSlide', params: { slide: 'state-fired' } } }),
    {
      id: 'states',
      style: 'stateBox',
      box: [0, 100, 300, 100],
      mobile: undefined,
      properties: {
        type: 'StateBoxProperties',
        currentSlide: 'state-dry',
        transition: 'NoTransition',
        transDuration: 0.1,
      },
      parts: ['wet', 'dry', 'fired'].map(state),
    },
  ])
  const shown = () => copy(page, 'states').innerText()
  expect((await shown()).trim()).toBe('It is dry')
  await page.getByText('Fire it').first().click()
  await expect.poll(async () => (await shown()).trim(), { timeout: 3000 }).toBe('It is fired')
})

test('links and the menu of anchors lead to the anchors in each copy of the block', async () => {
  const page = await openBlocks(
    [
      { ...button('To the kiln', anchorLink('home', 'kiln'), box(0, 20), box(0, 20)) },
      anchor('kiln', 'Kiln', 1500, 1500),
    ],
    2400,
    [anchorsMenu('places', 'Welcome', 128)],
  )
  const links = [page.getByText('To the kiln'), page.locator('#places a', { hasText: 'Kiln' })]
  for (const link of links)
    for (const at of [0, 1]) {
      await link.nth(at).click()
      await expect.poll(() => copy(page, 'kiln', at).boundingBox(), { timeout: 4000 }).toMatchObject({ y: 0 })
    }
})

test('a link to a place in a shared block leads there in another tab, too', async () => {
  const page = await openBlocks(
    [button('To the kiln', anchorLink('home', 'kiln'), box(0, 20)), anchor('kiln', 'Kiln', 1500, 1500)],
    2400,
  )
  const opened = page.context().waitForEvent('page')
  await copy(page, 'kiln').waitFor({ state: 'attached' })
  await page
    .getByRole('link', { name: 'To the kiln' })
    .first()
    .click({ modifiers: ['ControlOrMeta'] })
  const tab = await opened
  await tab.waitForFunction('window.APP_LOADED')
  await expect.poll(() => copy(tab, 'kiln').boundingBox()).toMatchObject({ y: 0 })
})
