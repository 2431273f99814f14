import { expect, test } from 'vitest'
import { openLive, openPage, serve } from '../../../tests/browser'

test('a page has the same tags for a visitor who comes from another one as for one who begins there', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  const tags = () =>
    page.evaluate(() =>
      [...document.head.querySelectorAll('[property], [name=description], [rel=canonical], [type$="ld+json"]')].map(
        tag => tag.outerHTML,
      ),
    )
  await page.goto(`${host.address}/workshop`)
  const written = await tags()
  // This page has no picture of its own, so it has the site's.
  expect(written.join()).toContain('og:image')

  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const others = '<script type="application/ld+json">{"@type":"FromATagManager"}</script>'
  await page.evaluate(markup => document.head.insertAdjacentHTML('beforeend', markup), others)
  const follow = async (name: string) => {
    await page.getByRole('link', { name, exact: true }).first().click()
    await page.waitForFunction(name => document.title.startsWith(name), name)
  }
  await follow('Workshop')
  await expect.poll(tags).toEqual([...written, others])
  await follow('Pots')
  expect((await tags()).join()).not.toContain('Course')
  expect(await tags()).toContain(others)
})

test('screen readers hear the title of each next page, and not again when a picture opens and closes there', async () => {
  const host = await serve()
  const page = await openLive(host.address)
  const follow = async (name: string) => {
    await page.getByRole('link', { name, exact: true }).first().click()
    await page.getByRole('status').getByText(`${name} | Salvenna Pottery`).waitFor({ state: 'attached' })
  }
  await follow('Pots')
  await page.evaluate(() => {
    const heard: (string | null)[] = []
    const place = document.getElementById('PAGE_ANNOUNCEMENT')!
    new MutationObserver(() => heard.push(place.textContent)).observe(place, { childList: true })
    Object.assign(window, { heard })
  })
  await page.getByRole('link', { name: 'A table laid with plates' }).click()
  await page.getByRole('dialog').waitFor()
  await page.keyboard.press('Escape')
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await follow('Workshop')
  expect(await page.evaluate('heard')).toEqual(['Workshop | Salvenna Pottery'])
})
