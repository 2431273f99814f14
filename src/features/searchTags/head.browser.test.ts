import { expect, onTestFinished, test } from 'vitest'
import { startHost } from '../../../dev-host'
import { openPage } from '../../../tests/browser'

test('a page has the same tags for a visitor who comes from another one as for one who begins there', async () => {
  const host = await startHost({ rendersPages: true })
  onTestFinished(host.close)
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
