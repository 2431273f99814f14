import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { expect, test } from 'vitest'
import { exampleSite, siteOf, tryOut } from '../../../dev-host'
import { openLive, openPage, serve, takeConsole } from '../../../tests/browser'

test('a component that is served by itself comes after the first render, also into markup of the server', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  for (const query of ['', '?clientSideRender=true']) {
    await page.goto(`${host.address}/shelf${query}`)
    const bar = page.getByRole('progressbar', { name: 'In the kiln now' })
    await expect.poll(() => bar.getAttribute('aria-valuenow')).toBe('2')
    expect((await bar.boundingBox())!.width).toBe(280)
    // The component brings its own skin.
    expect(await bar.evaluate(({ firstChild }) => getComputedStyle(firstChild as Element).height)).toBe('8px')
  }
})

test('a library that the owner adds finds the page, also where packages have a loader', async () => {
  const host = await serve()
  const page = await openPage()
  await page.goto(`${host.address}/shelf`)
  await page.getByRole('progressbar', { name: 'In the kiln now' }).waitFor()
  await page.addScriptTag({
    content: `'use strict'
      typeof define === 'function' && define.amd ? define(() => 'slider') : (window.slider = 'slider')
      define.amd = null`,
  })
  expect(await page.evaluate('window.slider')).toBe('slider')
})

test('the owner’s own module loader keeps his modules and settings where packages come through it', async () => {
  const site = siteOf({ shelf: exampleSite().pages['shelf']! })
  const html = `<script src="/owner/require.js"></script><script>require.config({ baseUrl: '/owner' })</script>`
  const embed = { id: 'loader', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  const host = await serve({ site: { ...site, records: { publicModel: { htmlEmbeds: [embed] } } } })
  const page = await openPage()
  const loader = readFileSync(createRequire(import.meta.url).resolve('requirejs/require.js'), 'utf8')
  await page.route('**/owner/*', route => {
    const file = route.request().url().split('/').at(-1)!
    const body = file === 'require.js' ? loader : `define(() => 'his ${file}')`
    return route.fulfill({ contentType: 'text/javascript', body })
  })
  await page.goto(`${host.address}/shelf`)
  await page.getByRole('progressbar', { name: 'In the kiln now' }).waitFor()
  // Packages know these names, too.
  const his = await page.evaluate(`new Promise(done => require(['icon', 'react'], (...modules) => done(modules)))`)
  expect(his).toEqual(['his icon.js', 'his react.js'])
})

test('the server draws the pages of a router, and sends visitors on where the router says so', async () => {
  const host = await serve({ rendersPages: true })
  const answers = await Promise.all(
    ['/members/anna?lang=pt', '/members/guild'].map(async path => {
      const { status, headers } = await fetch(host.address + path, { redirect: 'manual' })
      return [status, headers.get('location')]
    }),
  )
  expect(answers).toEqual([
    [301, `${host.address}/members/ana?lang=pt`],
    [302, 'https://potters.example/members'],
  ])
  const page = await openLive(`${host.address}/members/anna`)
  const seen = async () => [page.url().replace(host.address, ''), await page.title(), await page.innerText('h1')]
  const ana = ['/members/ana', 'Ana, friend of the pottery', 'Ana came for one evening']
  expect(await seen()).toEqual(ana)
  expect(await page.evaluate('hostInstance.$model.renderPhase')).toBe('hydrate')

  // Where the router fails, the browser asks it again.
  host.fail('/_api/member-pages')
  const userAgent: string = await page.evaluate('navigator.userAgent')
  await fetch(`${host.address}/members/ana?again`, { headers: { 'user-agent': userAgent } })
  host.restore()
  await page.goto(`${host.address}/members/ana?again`)
  await page.waitForFunction('window.APP_LOADED')
  // The title comes after the page.
  await expect.poll(seen).toEqual(['/members/ana?again', ...ana.slice(1)])
  expect(await page.evaluate('hostInstance.$model.renderPhase')).toBe('render')
})

test('an error tracker of the owner hears nothing of our observers while the page comes alive', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  await page.addInitScript(() => {
    const heard: string[] = []
    Object.assign(window, { heard })
    window.addEventListener('error', ({ message }) => heard.push(message))
  })
  // The posts and lists of a blog can grow, so each is observed.
  await page.goto(`${host.address}/journal`)
  await page.waitForFunction('window.APP_LOADED')
  expect(await page.evaluate('heard')).toEqual([])
})

test('an older address shows its own page, not the one that the server drew', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  const look = async (path: string) => {
    await page.goto('about:blank')
    await page.goto(host.address + path)
    await page.waitForFunction('window.APP_LOADED')
    const picture = page.locator('main img[src]').first()
    return [await page.title(), await page.innerText('h1'), await picture.getAttribute('src')]
  }
  const own = await look('/workshop')
  expect(await look('/#!workshop/workshop')).toEqual(own)
  // The server draws no pages for members, but it writes their titles.
  await page.evaluate(`feskInstance.$call('loginUser', ${JSON.stringify(tryOut)})`)
  expect(await look('/#!workshop/workshop')).toEqual(own)
  takeConsole()
})

test('a translation service, which shows pages under an address of its own, shows the one that the visitor asked for', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  // The site was published under another address than the one that the visitor sees.
  await page.route(`${host.address}/workshop*`, async route => {
    const response = await route.fetch()
    const body = (await response.text()).replace(/(xternalBaseUrl":"http:\/\/)127\.0\.0\.1/g, '$1localhost')
    await route.fulfill({ response, body })
  })
  await page.goto(`${host.address}/workshop?to=en`)
  await page.locator('h1').evaluate(heading => Object.assign(window, { heading }))
  await page.waitForFunction('window.APP_LOADED')
  expect([await page.title(), await page.evaluate('heading.isConnected')]).toEqual([
    'Workshop | Salvenna Pottery',
    true,
  ])
})

test('the address can stop the start, until a developer clicks the badge that names the step', async () => {
  const host = await serve({ rendersPages: true })
  const page = await openPage()
  await page.goto(`${host.address}/?ssrPrewarmupOnly=true&ssrWarmupOnly=true`)
  const badge = page.locator('#warmup-indicator')
  const steps: string[] = []
  for (const step of ['Prewarmup', 'Standby']) {
    await badge.getByText(step).click()
    steps.push(`${step}: ${await page.evaluate('Boolean(window.APP_LOADED)')}`)
  }
  await badge.getByText('Success').waitFor()
  expect(steps).toEqual(['Prewarmup: false', 'Standby: false'])
})
