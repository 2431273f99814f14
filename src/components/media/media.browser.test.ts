import type { BrowserContextOptions } from 'playwright-core'
import { expect, inject, test } from 'vitest'
import { openPage } from '../../../tests/browser'

type Media = typeof import('./media.page')
const svg = '<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="800"><rect width="1200" height="800" fill="red"/></svg>'

async function openPhotos(options?: BrowserContextOptions) {
  const page = await openPage(options)
  const asked: string[] = []
  await page.route('**/pictures/**', route => {
    asked.push(new URL(route.request().url()).pathname.replace('/pictures/', ''))
    return route.fulfill({ contentType: 'image/svg+xml', body: svg })
  })
  await page.goto(`${inject('modulesAddress')}/blank`)
  const run = <T, A>(code: (media: Media, given: A) => T, given?: A): Promise<Awaited<T>> =>
    page.evaluate(`import('/src/components/media/media.page.ts').then(media => (${code.toString()})(media, ${JSON.stringify(given)}))`)
  await run(media => media.start())
  return { page, asked, run }
}

test('a', async () => {
  const { page, asked, run } = await openPhotos({ deviceScaleFactor: 2 })
  console.log(await run(({ show }) => show()))
  await page.waitForTimeout(400)
  console.log(asked, await page.evaluate('document.body.innerHTML'))
  console.log(await run(({ show }) => show({ compProp: { displayMode: 'fill', onClickBehavior: 'zoomAndPanMode' } })))
  await page.mouse.click(210, 160)
  await page.waitForTimeout(600)
  console.log(asked, await page.evaluate('document.body.innerHTML'))
})
