import { expect, test } from 'vitest'
import { ask } from '../../../dev-host/site/ask'
import { type Box, type Part, page as pageOf } from '../../../dev-host/site/document'
import { siteOf } from '../../../dev-host/site/example'
import { background, button, field, hoverBox, popupBox, text } from '../../../dev-host/site/parts'
import { openLive, serve } from '../../../tests/browser'

test('a popover opens beside its button, and a click beside it or a key closes it', async () => {
  const host = await serve()
  const page = await openLive(`${host.address}/workshop`)
  const [button, box] = [page.locator('#bring'), page.locator('#what-to-bringbox')]
  const open = async () => {
    await button.click()
    await box.getByText('Nothing, really').waitFor()
  }
  await open()
  const [above, below] = [await button.boundingBox(), await box.boundingBox()]
  // Its button moves with the width of the window.
  await page.setViewportSize({ width: 1900, height: 900 })
  await expect
    .poll(async () => (await box.boundingBox())!.x - (await button.boundingBox())!.x)
    .toBe(below!.x - above!.x)
  const isBeside = below!.y > above!.y + above!.height || below!.y + below!.height < above!.y
  expect([isBeside, Math.abs(below!.x + below!.width / 2 - above!.x - above!.width / 2) < 2]).toEqual([true, true])
  await page.keyboard.press('Escape')
  await expect.poll(() => box.count()).toBe(0)
  await open()
  await page.mouse.click(20, 20)
  await expect.poll(() => box.count()).toBe(0)
  await open()
  await button.click()
  await expect.poll(() => box.count()).toBe(0)

  // For the keyboard it has the name of its button, and its place behind it.
  await open()
  await page.getByRole('dialog', { name: 'What to bring' }).and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Tab')
  await page.getByRole('textbox', { name: 'Your address' }).and(page.locator(':focus')).waitFor()
  expect(await box.count()).toBe(0)
})

test('in grids, what stands in a popover has its place there', async () => {
  const host = await serve()
  const page = await openLive(`${host.address}/workshop?layoutMechanism=mesh`)
  await page.click('#bring')
  const box = page.locator('#what-to-bringbox')
  const [around, inside] = [await box.boundingBox(), await box.locator('[id^=workshop-]').first().boundingBox()]
  expect([inside!.x - around!.x, inside!.y - around!.y]).toEqual([24, 20])
})

test('a popover stays inside a narrow window that is scrolled sideways', async () => {
  const host = await serve()
  const page = await openLive(`${host.address}/workshop`, { viewport: { width: 700, height: 700 } })
  await page.locator('#bring').scrollIntoViewIfNeeded()
  await page.evaluate(() => scrollTo({ left: 280, top: scrollY, behavior: 'instant' }))
  await page.click('#bring')
  expect((await page.locator('#what-to-bringbox').boundingBox())!.x).toBe(8)
})

test('a popup that opens from a popover covers it', async () => {
  const host = await serve()
  const page = await openLive(`${host.address}/workshop`)
  await page.click('#bring')
  const { x, y } = (await page.locator('#what-to-bringbox').boundingBox())!
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'ask' })`)
  const isCovered = `Boolean(document.elementFromPoint(${x + 5}, ${y + 5}).closest('#POPUPS_ROOT'))`
  await expect.poll(() => page.evaluate(isCovered)).toBe(true)
})

test('a popover stays beside its button in a fixed header, and in a popup that scrolls', async () => {
  const withTip = (id: string): Part[] => {
    const box: Box = [20, 30, 200, 40]
    return [
      { ...button(id, undefined, box, box), id, toggles: `${id}-tip` },
      { style: 'popover', id: `${id}-tip`, box: [0, 0, 200, 100], mobile: undefined, parts: [text(id, box)] },
    ]
  }
  const popup = pageOf(ask, [popupBox([500, 2000], [280, 2000], withTip('inside'))])
  const site = siteOf({ home: [], ask: popup }, { header: withTip('above') })
  const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
  header.layout = { ...header.layout!, fixedPosition: true }
  const host = await serve({ site })
  const page = await openLive(host.address)
  /** How far the popover is below its button. Undefined if something covers it. */
  const gap = (id: string) =>
    page.evaluate(id => {
      const [button, tip] = [id, `${id}-tipbox`].map(id => document.getElementById(id)!.getBoundingClientRect())
      const seen = document.elementFromPoint(tip!.left + 5, tip!.top + 5)
      return seen?.closest(`#${id}-tipbox`) ? tip!.top - button!.bottom : undefined
    }, id)
  await page.click('#above')
  await expect.poll(() => gap('above')).toBe(8)
  await page.evaluate(() => scrollTo({ top: 120, behavior: 'instant' }))
  expect(await gap('above')).toBe(8)

  // Somebody else's element may stand above the site.
  await page.evaluate(() => {
    const notice = document.createElement('div')
    notice.style.height = '50px'
    document.getElementById('SITE_CONTAINER')!.before(notice)
  })
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'ask' })`)
  await page.click('#inside')
  await expect.poll(() => gap('inside')).toBe(8)
  await page.evaluate(() => (document.getElementById('POPUPS_ROOT')!.scrollTop = 20))
  await expect.poll(() => gap('inside')).toBe(8)
  await page.keyboard.press('Escape')
  await page.locator('#inside-tipbox').waitFor({ state: 'detached' })
  expect(await page.locator('#inside').count()).toBe(1)
})

test('on responsive sites, a popover stays beside a button that stays in the window', async () => {
  const box: Box = [0, 0, 200, 40]
  const site = siteOf([
    { ...button('Hours', undefined, box, box), id: 'hours', toggles: 'tip' },
    { style: 'popover', id: 'tip', box: [0, 0, 200, 100], mobile: undefined, parts: [text('Nine to five', box)] },
  ])
  const html = `<style>#homeinlineContent { height: 3000px } #hours { position: sticky; top: 10px; height: 40px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site })
  const page = await openLive(host.address)
  for (const top of [500, 700]) {
    await page.evaluate(top => scrollTo({ top, behavior: 'instant' }), top)
    if (top === 500) await page.click('#hours')
    await expect.poll(async () => (await page.locator('#tipbox').boundingBox())?.y).toBe(58)
  }
})

test('Escape leads back to the button, also in a hover box that has closed meanwhile', async () => {
  const box: Box = [20, 30, 200, 40]
  const opener = { ...button('Explain', undefined, box, box), id: 'explain', toggles: 'tip' }
  const tip: Part = {
    style: 'popover',
    id: 'tip',
    box: [400, 0, 200, 100],
    mobile: undefined,
    parts: [text('Tip', box)],
  }
  const around: Box = [0, 0, 300, 200]
  const usual = button('More', undefined, box, box)
  const host = await serve({
    site: siteOf([hoverBox('box', background('ink'), around, around, [usual], [opener]), tip]),
  })
  const page = await openLive(host.address, { until: 'feskInstance.$model.parts.ModesTransitionGroup' })
  await page.keyboard.press('Tab')
  await page.locator('#explain :focus').waitFor()
  await page.keyboard.press('Enter')
  await page.locator('#tipbox:focus').waitFor()
  await page.keyboard.press('Escape')
  await page.locator('#explain :focus').waitFor()
})

test('a popover that opened by hovering stays while the visitor writes in it, and closes by a click outside', async () => {
  const box: Box = [20, 30, 200, 60]
  const opens = {
    when: 'mouseenter',
    targetId: 'tip',
    name: 'open',
    params: { targetId: 'ask', closeMethod: 'mouseOut' },
  }
  const site = siteOf([
    { ...button('Ask us', undefined, box, box), id: 'ask', steers: opens },
    {
      style: 'popover',
      id: 'tip',
      box: [0, 0, 300, 100],
      mobile: undefined,
      parts: [field('Your name', '', box, box)],
    },
  ])
  const page = await openLive((await serve({ site })).address)
  await page.hover('#ask')
  const name = page.getByLabel('Your name')
  await name.fill('An')
  await name.hover()
  await page.mouse.move(900, 700)
  await page.waitForTimeout(1000)
  await page.keyboard.type('a')
  expect(await name.inputValue()).toBe('Ana')
  await page.mouse.click(900, 700)
  await name.waitFor({ state: 'detached' })
})

test('the Tab key goes through a form that a popover holds in a frame, and back to its button', async () => {
  const box: Box = [20, 30, 200, 60]
  const site = siteOf([
    { ...button('Write to us', undefined, box, box), id: 'write', toggles: 'letter' },
    {
      style: 'popover',
      id: 'letter',
      box: [0, 0, 300, 200],
      mobile: undefined,
      parts: [text('<p>Dear potters</p>', box)],
    },
  ])
  const page = await openLive((await serve({ site })).address)
  await page.click('#write')
  await page
    .getByText('Dear potters')
    .evaluate(place => place.insertAdjacentHTML('beforeend', '<iframe srcdoc="<input>"></iframe>'))
  await page.frameLocator('#letterbox iframe').locator('input').waitFor()
  await page.getByRole('dialog').and(page.locator(':focus')).waitFor()
  await page.keyboard.press('Tab')
  const focused = () => page.evaluate(() => document.activeElement!.closest('iframe, #write')?.localName)
  expect(await focused()).toBe('iframe')
  await page.keyboard.press('Tab')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  expect(await focused()).not.toBe('iframe')
  expect(await page.evaluate(() => document.getElementById('write')!.contains(document.activeElement))).toBe(true)
})
