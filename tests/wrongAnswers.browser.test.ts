// The login page of a hotel's network answers every request until the visitor has signed in, and the browser may keep
// it in its cache. The site must recover from that by itself.
import { createServer, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { openPage, serve, takeConsole } from './browser'

const nothing = /^$/

/** A network between browser and host. Playwright's own routes would switch the browser's cache off. */
async function openNetwork() {
  const network = { replaced: nothing }
  const headers = { 'content-type': 'text/html', 'cache-control': 'max-age=3600', 'access-control-allow-origin': '*' }
  const server = createServer((question, answer) => {
    const { method, headers: asked, url = '' } = question
    if (network.replaced.test(url)) {
      answer.writeHead(200, headers).end('<!doctype html><h1>Sign in to this network</h1>')
      return
    }
    const onward = request(url, { method, headers: asked }, given =>
      given.pipe(answer.writeHead(given.statusCode!, given.headers)),
    )
    question.pipe(onward.on('error', () => answer.destroy()))
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  onTestFinished(() => {
    server.closeAllConnections()
    server.close()
  })
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  return { network, page: await openPage({ proxy: { server: address, bypass: '<-loopback>' } }) }
}

const isLive = (page: Page) => page.waitForFunction('window.APP_LOADED')
/** Whether all pictures are there that have been asked for. */
const hasPictures = (page: Page) =>
  page.evaluate(() => {
    const all = [...document.querySelectorAll<HTMLImageElement>('quv-image img')]
    const asked = all.filter(({ src, complete }) => src && complete)
    return asked.length > 0 && asked.every(({ naturalWidth }) => naturalWidth)
  })

test.each<[string, RegExp]>([
  ['the main script', /-main\.js/],
  ['the code of the viewer', /-viewer\.js/],
])('the page comes alive again after a login page has taken the place of %s', async (_, replaced) => {
  const host = await serve({ rendersPages: true })
  const { network, page } = await openNetwork()
  network.replaced = replaced
  await page.goto(host.address)
  await page.waitForFunction('document.body.dataset.jsLoaded !== undefined')
  network.replaced = nothing
  await page.reload()
  await isLive(page)
  takeConsole()
})

test('pages and pictures come after a login page has taken their place', async () => {
  const host = await serve()
  const { network, page } = await openNetwork()
  network.replaced = /\/media\//
  await page.goto(host.address)
  await isLive(page)
  await expect.poll(() => hasPictures(page)).toBe(false)
  network.replaced = nothing
  // He signs in in another tab, and may come back while a picture is still on its way.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect.poll(() => comeBack().then(() => hasPictures(page)), { interval: 500 }).toBe(true)

  network.replaced = /site-assets|storage|page-service/
  await page.getByRole('link', { name: 'Workshop', exact: true }).click()
  const again = page.getByRole('button', { name: 'Try again' })
  await again.waitFor()
  network.replaced = nothing
  await again.click()
  await page.getByText('Nothing here is in a hurry').waitFor()
  takeConsole()
})
