// Checks the repeaters of the example site.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { button, exampleSite, type Host, type Part, siteOf, startHost, text, words } from '../../../dev-host'
import { openLive, phone, serve } from '../../../tests/browser'
import type { DocumentStructure } from '../../page/records'

let host: Host
beforeAll(async () => void (host = await startHost()))
afterAll(() => host.close())

const LONG = `<p class="font_8">${'A longer answer than anybody has designed. '.repeat(12)}</p>`

test.each([
  ['by anchors', ''],
  ['in a grid', '?layoutMechanism=mesh'],
])('laid out %s, a row is as high as its tallest card, and the next one follows', async (_, query) => {
  const page = await openLive(`${host.address}/shelf${query}`, {
    until: 'window.feskInstance.$model.LayoutAspect.layoutCounter > 0',
  })
  const cards = () =>
    page.evaluate(() => {
      const list = document.querySelector('#shelf-questions [role=list]')!
      const from = list.getBoundingClientRect()
      return [...list.querySelectorAll('[role=listitem]')].map(card => {
        const { x, y, bottom } = card.getBoundingClientRect()
        return { x: Math.round(x - from.x), y: Math.round(y - from.y), bottom: Math.round(bottom - from.y) }
      })
    })
  await expect.poll(async () => (await cards()).map(({ x }) => x)).toEqual([0, 335, 670, 0, 335])
  const texts = page.locator('#shelf-questions [role=listitem]').nth(1)
  expect(await texts.innerText()).toContain('Twenty alike')
  const before = await cards()
  const id = await texts
    .locator('p')
    .last()
    .evaluate(text => text.parentElement!.closest('[id]')!.id)
  const dataQuery = `feskInstance.structure['${id}'].dataQuery.slice(1)`
  await page.evaluate(`feskInstance.updateDataItemField(${dataQuery}, 'text', ${JSON.stringify(LONG)})`)
  await expect.poll(async () => (await cards())[1]!.bottom).toBeGreaterThan(before[1]!.bottom + 100)
  await expect
    .poll(async () => {
      const [first, second, third, fourth] = await cards()
      return [first!.bottom === second!.bottom, third!.bottom === second!.bottom, fourth!.y - second!.bottom]
    })
    .toEqual([true, true, 25])
  const end = () =>
    page.evaluate(
      () =>
        document.getElementById('SITE_FOOTER')!.getBoundingClientRect().top -
        document.getElementById('shelf-questions')!.getBoundingClientRect().bottom,
    )
  await expect.poll(end).toBeGreaterThanOrEqual(0)
})

test.each([
  ['by the page', ''],
  ['before the page is drawn', '&experiments=bv_meshDataServer'],
])('in a grid made %s, what stands far below a short text keeps its place in each card', async (_, query) => {
  const card: Part = {
    style: 'repeaterCard',
    box: [0, 0, 310, 260],
    mobile: undefined,
    parts: [text(words('bodyM', 'Short'), [24, 20, 262, 32]), button('Ask', undefined, [24, 200, 120, 40])],
  }
  const list: Part = {
    style: 'repeater',
    box: [0, 0, 980, 260],
    mobile: undefined,
    data: { type: 'Repeater', items: ['first', 'second'] },
    parts: [card],
  }
  const { address } = await serve({ site: siteOf([list]) })
  const page = await openLive(`${address}/?layoutMechanism=mesh${query}`)
  const places = page
    .locator('[role=listitem]')
    .evaluateAll(cards =>
      cards.map(
        card => card.querySelector('[role=button]')!.getBoundingClientRect().top - card.getBoundingClientRect().top,
      ),
    )
  expect(await places).toEqual([200, 200])
})

test('cards that are plain boxes stand as close as others', async () => {
  const site = exampleSite()
  const card = (nodes: DocumentStructure[]): DocumentStructure =>
    nodes.find(({ id }) => id === 'shelf-questions')!.components![0]!
  const { components, mobileComponents } = site.pages['shelf']!.structure
  for (const nodes of [components, mobileComponents]) {
    Object.assign(card(nodes!), { componentType: 'mobile.core.components.Container', skin: undefined, styleId: '' })
  }
  const plain = await startHost({ site })
  const page = await openLive(`${plain.address}/shelf`, {
    ...phone,
    until: 'window.feskInstance.$model.LayoutAspect.layoutCounter > 0',
  })
  const gaps = await page.locator('#shelf-questions [role=listitem]').evaluateAll(cards =>
    cards.slice(1).map((card, at) => {
      const above = cards[at]!.getBoundingClientRect()
      return Math.round(card.getBoundingClientRect().top - above.bottom)
    }),
  )
  expect(gaps).toEqual([25, 25, 25, 25])
  await plain.close()
})

const ways = ['', '?clientSideRender=true', '?layoutMechanism=mesh']
test.each(ways)('a list without results takes the room of one card: %s', async query => {
  const site = exampleSite()
  const { components } = site.pages['shelf']!.structure
  const text = components!.find(({ id }) => id === 'shelf-1')!
  components!.push({ ...text, id: 'below', layout: { ...text.layout, y: 3320 } })
  const drawing = await startHost({ site, rendersPages: true })
  const page = await openLive(`${drawing.address}/shelf${query}`, {
    until: 'window.feskInstance.$model.LayoutAspect.layoutCounter > 0',
  })
  const places = () =>
    page.evaluate(() => {
      const [list, below] = ['shelf-questions', 'below'].map(id => document.getElementById(id)!.getBoundingClientRect())
      return [Math.round(list!.height), Math.round(below!.top - list!.bottom)]
    })
  const [height, distance] = await places()
  expect(height).toBeGreaterThan(300)
  const dataQuery = `feskInstance.structure['shelf-questions'].dataQuery.slice(1)`
  const show = (items: string) => page.evaluate(`feskInstance.updateDataItemField(${dataQuery}, 'items', ${items})`)
  await show('[]')
  await expect.poll(places).toEqual([182, distance])
  await show(`['oven', 'order', 'crack', 'post', 'colour']`)
  await expect.poll(places).toEqual([height, distance])
  await drawing.close()
})

test.each(['', '?clientSideRender=true'])(
  'cards are lower without a collapsed part, and the list ends with them: %s',
  async query => {
    const drawing = await startHost({ rendersPages: true })
    const page = await openLive(`${drawing.address}/shelf${query}`, {
      until: 'window.feskInstance.$model.LayoutAspect.layoutCounter > 0',
    })
    const heights = () =>
      page.evaluate(() => {
        const list = document.getElementById('shelf-questions')!
        const cards = [...list.querySelectorAll('[role=listitem]')].map(card => card.getBoundingClientRect())
        return {
          card: cards[0]!.height,
          beyond: Math.round(cards.at(-1)!.bottom - list.getBoundingClientRect().bottom),
        }
      })
    const before = await heights()
    expect(before.beyond).toBe(0)
    await page.evaluate(() => {
      const { feskInstance } = window as any
      for (const card of document.querySelectorAll('#shelf-questions [role=listitem]')) {
        const text = feskInstance.structure[card.id].components.at(-1)
        feskInstance.pushRuntimeEvent('component_properties', text, { isCollapsed: true, isHidden: true })
      }
    })
    await expect.poll(async () => (await heights()).card).toBeLessThan(before.card - 20)
    expect((await heights()).beyond).toBe(0)
    await drawing.close()
  },
)
