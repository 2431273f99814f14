// Checks the pages of the example site that their owner has programmed.
import { pick } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { button, exampleSite, type Host, pageLink, type Site, siteOf, startHost, tryOut } from '../dev-host'
import { voiceOf } from '../dev-host/siteCode/messages'
import { hold, openLive, openPage, phone, serve, takeConsole } from './browser'
import { showInEditor } from './editorsAdapter'

/** The example with little around its programmed pages and those to which their code leads. */
function programmedSite(): Site {
  const site = exampleSite()
  const whole = pick(site.pages, ['home', 'seconds', 'evenings', 'order', 'firings', 'place'])
  return { ...site, pages: siteOf({ ...whole, pots: [], learn: [] }, { title: 'Salvenna Pottery' }).pages }
}

/** What the scripts of pages have changed on the server, before it sends them. */
const changesOnServer = {
  order: { data: { document_data: { 'price_runtime_price-data': { text: '<p>from € 26!</p>' } } } },
}

let host: Host
let drawing: Host
/** Has also run the scripts. */
let running: Host
beforeAll(async () => {
  const site = programmedSite()
  ;[host, drawing, running] = await Promise.all([
    startHost({ site }),
    startHost({ site, rendersPages: true }),
    startHost({ site: { ...site, changesOnServer }, rendersPages: true }),
  ])
})
afterAll(() => Promise.all([host.close(), drawing.close(), running.close()]))

const { command } = voiceOf('order')
const textOf = (page: Page, id: string) => page.locator(`#${id}`).textContent()
/** Replaces the owner's script of the page. */
const write = (page: Page, script: string) =>
  page.route('**/pages/order.js', route => route.fulfill({ body: script, contentType: 'text/javascript' }))

test.each([
  ['drawn by the server', () => drawing, {}],
  ['drawn here', () => host, {}],
  ['on a phone', () => drawing, phone],
])('a page %s answers with what its owner has programmed, also after Back', async (_, server, options) => {
  const page = await openLive(`${server().address}/order`, options)
  await page.selectOption('#glaze select', 'Celadon')
  await page.selectOption('#pot select', 'Water jug')
  await expect.poll(() => textOf(page, 'price')).toBe('€ 93')

  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'firings' })`)
  const days = page.locator('[id^="firing-day__"]')
  await expect.poll(() => days.allTextContents()).toHaveLength(4)
  const boxes = await days.evaluateAll(all =>
    all.map(day => day.getBoundingClientRect()).map(({ x, y }) => `${x} ${y}`),
  )
  expect(new Set(boxes).size).toBe(4)

  // The page begins anew, and hears each event once.
  await page.goBack()
  await expect.poll(() => textOf(page, 'price')).toBe('from € 26')
  await page.selectOption('#pot select', 'Round vase')
  await expect.poll(() => textOf(page, 'price')).toBe('€ 58')
  // One worker for this page, and one that waits for the next.
  await expect.poll(() => page.workers().length).toBe(2)
})

test.each([
  ['code', '/firings', 'slash'],
  ['code on sites with older addresses', '/#!firings/firings', 'hashBang'],
] as const)('%s speaks the language of its page, also after Back', async (_, address, format) => {
  const site = programmedSite()
  site.records!.rendererModel!.urlFormatModel = { format }
  const host = await serve({ site })
  const page = await openLive(host.address + address)
  await page.evaluate(`feskInstance.$call('navigateToLanguage', 'pt')`)
  await page.getByText('Sexta, 9 de outubro').waitFor()
  await page.goBack()
  await page.getByText('Friday, 9 October').waitFor()
  await page.goForward()
  await page.getByText('Sexta, 9 de outubro').waitFor()
  takeConsole()
})

test('the worker gets as many programs as it is told to wait for', async () => {
  const page = await openPage()
  await page.addInitScript(() => {
    const told: { type?: string; fetchScriptsCount?: number }[] = []
    const { postMessage } = Worker.prototype
    Worker.prototype.postMessage = function (this: Worker, ...message: [any]) {
      told.push(message[0])
      postMessage.apply(this, message)
    }
    Object.assign(window, { told })
  })
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  const missing = () =>
    page.evaluate(() => {
      const { told } = window as unknown as { told: { type?: string; fetchScriptsCount?: number }[] }
      const count = told.find(({ type }) => type === 'quv_code_worker_bootstrap')!.fetchScriptsCount!
      return count - told.filter(({ type }) => type === 'script_import_message').length
    })
  await expect.poll(missing).toBe(0)
})

test('a form greets the member by name', async () => {
  const page = await openPage()
  await page.goto(`${host.address}/seconds`)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await page.getByLabel('Email').fill(tryOut.email)
  await page.getByRole('textbox', { name: 'Password' }).fill(tryOut.password)
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await page.getByText('On the shelf this week').waitFor()
  await page.goto(`${host.address}/place`)
  await page.waitForFunction('window.APP_LOADED')
  const name = await page.locator('#visitor input').inputValue()
  expect(name).not.toBe('')
  expect(await textOf(page, 'greeting')).toBe(`Good to see you, ${name}`)
})

test('what code stores while the next page loads is there on that page', async () => {
  const page = await openPage()
  const script = `site.keep('basket', 'empty'); find('price').on('click', () => site.keep('basket', 'a jug'))`
  await write(page, `${script}; find('price').text = 'ready'`)
  const next = `find('greeting').text = site.kept('basket')`
  await page.route('**/pages/place.js', route => route.fulfill({ body: next, contentType: 'text/javascript' }))
  await page.goto(`${host.address}/order`)
  await expect.poll(() => textOf(page, 'price')).toBe('ready')
  await page.waitForFunction('window.APP_LOADED')
  await page.evaluate(`document.getElementById('price').click(); feskInstance.$call('navigateTo', { pageId: 'place' })`)
  await expect.poll(() => textOf(page, 'greeting')).toBe('a jug')
})

test('code sends the visitor to a field that it shows or enables at the same time', async () => {
  const page = await openPage()
  const focus = (id: string) =>
    `postMessage(${JSON.stringify(command('executeBehavior', id, { type: 'comp', name: 'focus', targetId: id }))})`
  const script = `find('pot').hide(); find('glaze').props = { isDisabled: true }
    find('price').on('click', () => { find('pot').show(); ${focus('pot')} })
    find('about-glaze').on('click', () => { find('glaze').props = { isDisabled: false }; ${focus('glaze')} })`
  await write(page, `${script}; find('price').text = 'ready'`)
  await page.goto(`${host.address}/order`)
  await expect.poll(() => textOf(page, 'price')).toBe('ready')
  for (const [pressed, field] of [
    ['price', 'pot'],
    ['about-glaze', 'glaze'],
  ]) {
    await page.locator(`#${pressed}`).dispatchEvent('click')
    await expect.poll(() => page.evaluate('document.activeElement.id')).toBe(`${field}collection`)
  }
})

test('a page for members waits for its code, however long the log-in takes', async () => {
  const site = programmedSite()
  site.pages['masterPage']!.data['document_data']!['order']!['pageSecurity'] = { requireLogin: true }
  const own = await serve({ site: { ...site, guards: { order: 'members' } } })
  const page = await openPage()
  await write(page, `await new Promise(resolve => setTimeout(resolve, 200)); find('price').text = 'for members'`)
  await page.goto(`${own.address}/order`)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await page.waitForTimeout(3500)
  await page.getByLabel('Email').fill(tryOut.email)
  await page.getByRole('textbox', { name: 'Password' }).fill(tryOut.password)
  await page.getByRole('button', { name: 'Log in', exact: true }).click()
  await page.locator('#price').waitFor()
  expect(await textOf(page, 'price')).toBe('for members')
})

test("the first picture shows what the code has changed, and the server's page is there before it", async () => {
  const slowly = `await new Promise(resolve => setTimeout(resolve, 700)); find('price').text = 'changed'`
  const firstPrice = async (server: Host) => {
    const page = await openPage()
    await write(page, slowly)
    await page.goto(`${server.address}/order`)
    await page.locator('#price').waitFor()
    const first = await textOf(page, 'price')
    await expect.poll(() => textOf(page, 'price')).toBe('changed')
    return first
  }
  expect([await firstPrice(host), await firstPrice(drawing)]).toEqual(['changed', 'from € 26'])
})

test.each([
  ['that throws', (page: Page) => write(page, `find('price').text = 'one'; throw new Error('Broken.')`), 'one', 1],
  ['that is silent', (page: Page) => program(page, 'onmessage = () => {}'), 'from € 26', 1],
  ['that is missing', (page: Page) => page.route('**/fesk-worker.js', route => route.abort()), 'from € 26', undefined],
])('code %s takes no page down', async (_, breakIt, price, faults) => {
  const page = await openPage()
  await breakIt(page)
  const start = Date.now()
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  expect(await textOf(page, 'price')).toBe(price)
  expect(Date.now() - start).toBeLessThan(15_000)
  const said = takeConsole()
  expect(said.length).toBe(faults ?? said.length)
  expect(said.length).toBeGreaterThan(0)
})
const program = (page: Page, body: string) =>
  page.route('**/fesk-worker.js', route => route.fulfill({ body, contentType: 'text/javascript' }))

test('code whose program fails while the visitor arrives comes later, and he is told meanwhile', async () => {
  onTestFinished(host.restore)
  host.fail('fesk-worker')
  const page = await openPage()
  await page.goto(`${host.address}/order`)
  await page.getByText('A part of this page didn’t load').waitFor()
  await page.selectOption('#pot select', 'Water jug')
  // The page asks again by itself, too, and would take the button away.
  const letCome = await hold(page, '**/fesk-worker*')
  host.restore()
  await page.getByRole('button', { name: 'Try again' }).click()
  letCome()
  await page.selectOption('#glaze select', 'Celadon')
  await expect.poll(() => textOf(page, 'price')).toBe('€ 93')
  expect(await page.getByText('A part of this page didn’t load').count()).toBe(0)
  takeConsole()
})

test('what the visitor has chosen before the code came stays', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/pages/order.js')
  await page.goto(`${drawing.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  await page.selectOption('#pot select', 'Round vase')
  letCome()
  await expect.poll(() => textOf(page, 'price')).toBe('€ 58')
})

test('code hears of what was pressed, chosen and typed before it came', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/assets/*.js')
  const script = `const heard = []
    const hear = (name, event) => find(name).on(event, () => {
      heard.push(event + ' ' + find(name).value)
      find('answer').text = heard.join()
    })
    hear('keep', 'click'); hear('evenings-wanted', 'change')
    for (const event of ['keyPress', 'onInput', 'change']) hear('visitor', event)`
  await page.route('**/pages/place.js', route => route.fulfill({ body: script, contentType: 'text/javascript' }))
  await page.goto(`${drawing.address}/place`, { waitUntil: 'commit' })
  await page.locator('#keep').click()
  await page.locator('#evenings-wanted input').pressSequentially('3')
  await page.locator('#visitor input').pressSequentially('Ana')
  letCome()
  const early = 'click undefined,change 3,keyPress Ana,onInput Ana'
  await expect.poll(() => textOf(page, 'answer')).toBe(early)
  await page.keyboard.press('Tab')
  await expect.poll(() => textOf(page, 'answer')).toBe(`${early},keyPress Ana,change Ana`)
})

test('what the code fills in first leaves what the visitor has entered before', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/assets/*.js')
  const script = `find('visitor').value = 'Eva'; find('evenings-wanted').value = '2'
    find('visitor').on('onInput', () => { find('answer').text = find('visitor').value })`
  await page.route('**/pages/place.js', route => route.fulfill({ body: script, contentType: 'text/javascript' }))
  await page.goto(`${drawing.address}/place`, { waitUntil: 'commit' })
  await page.locator('#visitor input').pressSequentially('Ana')
  letCome()
  await expect.poll(() => textOf(page, 'answer')).toBe('Ana')
  expect(await page.inputValue('#visitor input')).toBe('Ana')
  expect(await page.inputValue('#evenings-wanted input')).toBe('2')
})

const later = 'await new Promise(resolve => setTimeout(resolve, 1200));'

test('code that has run on the server begins anew, and hears what the visitor has chosen before it is there', async () => {
  const page = await openPage()
  await write(
    page,
    `${later} const [price, pot] = ['price', 'pot'].map(find)
    price.text += ' & up'
    pot.on('change', () => { price.text += ': ' + pot.value })`,
  )
  await page.goto(`${running.address}/order`)
  expect(await textOf(page, 'price')).toBe('from € 26!')
  await page.selectOption('#pot select', 'Water jug')
  await expect.poll(() => textOf(page, 'price')).toBe('from € 26 & up: Water jug')
})

test('after Back, code that has run on the server finds what the browser has filled in again', async () => {
  const page = await openPage()
  await write(page, `const [price, pot] = ['price', 'pot'].map(find); price.text = 'For ' + pot.value`)
  await page.goto(`${running.address}/order`)
  await expect.poll(() => textOf(page, 'price')).toBe('For ')
  await page.selectOption('#pot select', 'Water jug')
  await page.goto(`${drawing.address}/place`)
  await page.goBack()
  await expect.poll(() => textOf(page, 'price')).toBe('For Water jug')
})

test.each([
  ['a text', 'order', { words: 'price', heard: 'price', answer: 'about-glaze' }],
  ['a card by its words', 'firings', { words: 'firing-day', heard: 'firing-card', answer: 'firing-heat' }],
])('who taps %s before the code is there gets its answer then, and gets it once', async (_, path, part) => {
  const page = await openPage()
  const body = `${later} let count = 0
    // The tapped words are gone by then.
    find('${part.words}').text = 'Order it'
    find('${part.heard}').on('click', () => { find('${part.answer}').text = 'tapped ' + ++count })`
  await page.route(`**/pages/${path}.js`, route => route.fulfill({ body, contentType: 'text/javascript' }))
  await page.goto(`${drawing.address}/${path}`)
  const [words, answer] = [part.words, part.answer].map(id => page.locator(`#${id}, [id^="${id}__"]`))
  for (const _ of [1, 2]) await words!.click()
  await expect.poll(() => answer!.textContent()).toBe('tapped 1')
  await words!.click()
  await expect.poll(() => answer!.textContent()).toBe('tapped 2')
  // Nothing is noted any more, which the code of a later page could take for its own.
  expect(await page.evaluate('window.beforeCode')).toBeUndefined()
})

test('code that goes on counting is not set back by a tap from before it was there', async () => {
  const page = await openPage()
  const body = `${later} const keep = find('keep')
    let count = keep.label = 0
    const timer = setInterval(() => {
      keep.label++
      if (++count < 300) return
      find('answer').text = 'counted ' + keep.label
      clearInterval(timer)
    }, 1)`
  await page.route('**/pages/place.js', route => route.fulfill({ body, contentType: 'text/javascript' }))
  await page.goto(`${drawing.address}/place`)
  await page.locator('#keep').click()
  await expect.poll(() => textOf(page, 'answer')).toBe('counted 300')
})

test('a button keeps the focus when the code for it comes', async () => {
  const page = await openPage()
  const letCome = await hold(page, '**/pages/place.js')
  await page.goto(`${drawing.address}/place`)
  await page.waitForFunction('window.APP_LOADED')
  await page.locator('#keep').focus()
  letCome()
  await page.locator('#keep button').waitFor()
  await page.keyboard.press('Enter')
  await expect.poll(() => textOf(page, 'answer')).toBe('Whose wheel is it?')
})

test('buttons for which code has answered on the server are adopted as they are', async () => {
  const ask = { ...button('Ask us', undefined, [0, 0, 200, 40]), id: 'ask' }
  const more = { ...button('More', pageLink('learn'), [0, 60, 200, 40]), id: 'more' }
  const answers = [{ action: { type: 'comp', name: 'click' }, behavior: { type: 'widget' } }]
  const changesOnServer = { home: { data: { behaviors_data: { ask: answers, more: answers } } } }
  const site = { ...siteOf({ home: [ask, more], learn: [] }), changesOnServer }
  const host = await serve({ site, rendersPages: true })
  // A button that is drawn anew would be reported.
  const page = await openLive(host.address)
  await page.getByRole('link', { name: 'More' }).click()
  await page.waitForURL('**/learn')
})

test('a page that its code makes longer returns to its place after a reload', async () => {
  const page = await openPage()
  await write(page, `${later} find('about-glaze').text = 'Celadon takes two firings. '.repeat(1500)`)
  await page.goto(`${drawing.address}/order`)
  await page.waitForFunction('document.body.scrollHeight > 9000')
  await page.evaluate('scrollTo(0, 6000)')
  await page.waitForFunction('history.state.latestScrollY === 6000')
  await page.reload()
  await expect.poll(() => page.evaluate('scrollY')).toBe(6000)
})

test('who comes to a place on a page still sees it after code has filled what is above', async () => {
  const page = await openPage()
  await write(page, `${later} find('about-glaze').text = 'Celadon takes two firings. '.repeat(1500)`)
  await page.goto(`${drawing.address}/order#SITE_FOOTER`)
  await page.waitForFunction('document.body.scrollHeight > 9000')
  const isInView = () =>
    page.evaluate(() => document.getElementById('SITE_FOOTER')!.getBoundingClientRect().top < innerHeight)
  await expect.poll(isInView).toBe(true)
})

test('with its page, code ends that never would, and leaves nothing in the frame around the pages', async () => {
  const page = await openPage()
  await write(page, `find('SITE_FOOTER').on('click', () => { for (;;); })`)
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  const handlers = () => page.evaluate('JSON.stringify(feskInstance.$model.runtime.data.behaviors_data)')
  expect(await handlers()).toContain('SITE_FOOTER')
  await page.locator('#SITE_FOOTER').click({ position: { x: 5, y: 5 } })
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'firings' })`)
  await page.waitForURL('**/firings')
  await expect.poll(handlers).not.toContain('SITE_FOOTER')
  // One worker for this page, and one that waits for the next.
  await expect.poll(() => page.workers().length).toBe(2)
})

test('what is put into a basket in one tab stays when another adds to it', async () => {
  const first = await openPage()
  const second = await first.context().newPage()
  const script = `find('glaze').on('change', () => {
    site.keep('basket', [...(site.kept('basket') ?? []), find('glaze').value])
    find('about-glaze').text = site.kept('basket').join()
  })`
  for (const page of [first, second]) {
    await write(page, script)
    await page.goto(`${host.address}/order`)
    await page.waitForFunction('window.APP_LOADED')
  }
  await first.selectOption('#glaze select', 'Milk')
  await expect.poll(() => textOf(first, 'about-glaze')).toBe('Milk')
  await second.selectOption('#glaze select', 'Celadon')
  await expect.poll(() => textOf(second, 'about-glaze')).toBe('Milk,Celadon')

  // Safari tells a page nothing while it is kept for Back, as browsers never tell the one that stores.
  await second.evaluate(() => {
    localStorage.setItem('platform_app_basket', '["Milk","Celadon","Toast"]')
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }))
  })
  await second.selectOption('#glaze select', 'Harbour')
  await expect.poll(() => textOf(second, 'about-glaze')).toBe('Milk,Celadon,Toast,Harbour')
})

test('automated tests find components by the names that site code has for them', async () => {
  const page = await openPage()
  await page.route('**/qaAutomation*', route => route.fulfill({ body: '', contentType: 'text/javascript' }))
  await page.goto(`${host.address}/order?isqa=true`)
  await page.waitForFunction('window.APP_LOADED && window.testApi')
  const found = await page.evaluate(() => {
    const { qaApi, testApi } = window as any
    const { domSelectors: by } = testApi
    const [text] = by.getElementsByDisplayNameAndProps(document, 'wrichtext', { id: by.getCompIdByNickname('price') })
    const props = JSON.parse(by.getComponentPropsByHtmlElement(text))
    const selects = by.getElementsByDisplayNameAndProps(document.getElementById('order'), 'select').length
    return [
      text.id,
      props.compData.type,
      props.handleAction,
      selects,
      by.getCompNicknameById('pot'),
      qaApi.siteIsReady(),
    ]
  })
  expect(found).toEqual(['price', 'StyledText', {}, 2, 'pot', true])
  takeConsole()
})

test('code logs a member in and out, and only the members’ service gets the password', async () => {
  const host = await serve({ site: programmedSite(), hasReports: true })
  const page = await openPage()
  const [wrong, right] = ['wrong-2718', tryOut.password].map(password =>
    JSON.stringify({ email: tryOut.email, password }),
  )
  await write(
    page,
    `const tell = text => { find('about-glaze').text = text }
    await site.ask('smLoginUser', ${wrong}).then(() => tell('let in'), ({ message }) => tell('refused ' + message))
    find('glaze').on('change', async () => {
      await site.ask('smLoginUser', ${right})
      tell((await site.ask('smCurrentUser')).name)
    })
    find('pot').on('change', () =>
      site.ask('smLogout', find('pot').value === 'Round vase' ? { type: 'PageLink', pageId: 'pots' } : {}))`,
  )
  const logIn = async () => {
    await expect.poll(() => textOf(page, 'about-glaze')).toMatch(/^refused .+/)
    await page.selectOption('#glaze select', 'Milk')
    await expect.poll(() => textOf(page, 'about-glaze')).toBe('Ana')
  }
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  await logIn()
  // Without a page to go to, this one is loaded anew.
  await Promise.all([page.waitForEvent('load'), page.selectOption('#pot select', 'Water jug')])
  await logIn()

  const holders = (secret: string) => [
    ...new Set(
      host.received(/./).flatMap(({ path, address, body }) => ((address + body).includes(secret) ? [path] : [])),
    ),
  ]
  expect(
    [holders('wrong-2718'), holders(tryOut.password)].map(paths => paths.every(path => path.includes('/member/'))),
  ).toEqual([true, true])
  const model = await page.evaluate(() => {
    const { runtime, runtimeEvents, PlatformMessageHandle, SiteMembersAspect } = (window as any).feskInstance.$model
    return JSON.stringify([runtime, runtimeEvents, PlatformMessageHandle, SiteMembersAspect])
  })
  expect([model.includes('wrong-2718'), model.includes(tryOut.password)]).toEqual([false, false])

  await page.selectOption('#pot select', 'Round vase')
  await page.waitForURL('**/pots')
  takeConsole()
})

/** The hosting service's page around the worker's program. */
const frame = `<script>
  const worker = new Worker(new URLSearchParams(location.search).get('workerUrl'))
  worker.onmessage = ({ data }) => parent.postMessage(data, '*')
  onmessage = ({ data }) => worker.postMessage(data)
  parent.postMessage({ type: 'IFRAME_LOADED' }, '*')
</script>`

/** Another server has the frame, the worker's program and the owner's files. */
const serveFrame = (page: Page) =>
  page.route(/^https:\/\/[\w-]+\.dev\./, async route => {
    const { pathname } = new URL(route.request().url())
    if (pathname.endsWith('.html')) return route.fulfill({ body: frame, contentType: 'text/html' })
    const own = pathname.startsWith('/pages/') ? `/static/v2/app/site${pathname}` : pathname
    return route.fulfill({ response: await route.fetch({ url: host.address + own }) })
  })

test("in the editor's preview, code runs in a frame of another server", async () => {
  const page = await openPage()
  await serveFrame(page)
  const preview = `${host.address}/html/editor/web/renderer/render/document/7/order`
  await page.route(preview, async route => {
    const response = await route.fetch({ url: `${host.address}/order` })
    const body = (await response.text())
      .replace('publicModel=', 'unused=')
      .replace('"previewMode":false', '"previewMode":true')
    return route.fulfill({ response, body })
  })
  await page.goto(preview)
  await page.waitForFunction('window.APP_LOADED')
  await page.selectOption('#pot select', 'Round vase')
  await expect.poll(() => textOf(page, 'price')).toBe('€ 58')
  // The development host has no editor, whose files are missing here.
  takeConsole()
})

test('code that rests while its page is edited has not failed, and starts with the preview', async () => {
  const page = await openPage()
  await serveFrame(page)
  const edited = `${host.address}/html/editor/web/renderer/edit/document/7/order?ds=true&isEdited=true`
  await showInEditor(page, `${host.address}/order`, edited)
  // A page waits three seconds for the first changes of its code.
  await page.waitForTimeout(4000)
  expect(takeConsole().filter(text => text.includes('Site code'))).toEqual([])
  await page.evaluate(`feskInstance.setRenderFlag('componentViewMode', 'preview')`)
  await page.selectOption('#pot select', 'Round vase')
  await expect.poll(() => textOf(page, 'price')).toBe('€ 58')
  // The development host has no editor, whose files are missing here.
  takeConsole()
})

test('code names the page that the server has drawn, knows its tags, and clears its address', async () => {
  const page = await openPage()
  await write(
    page,
    `site.tell('setSEOTitle', { title: 'Your pot' })
    find('about-glaze').text = site.head.title + ': ' + site.head.metaTags.length
    find('glaze').on('change', () => site.tell('removeQueryParams', ['from']))`,
  )
  await page.goto(`${drawing.address}/order?from=paper&size=2`)
  await page.waitForFunction('document.title === "Your pot"')
  expect(await textOf(page, 'about-glaze')).toMatch(/^Thrown for you \| Salvenna Pottery: [1-9]/)
  await page.selectOption('#glaze select', 'Milk')
  await expect.poll(() => new URL(page.url()).search).toBe('?size=2')
})

test.each([
  ['drawn by the server', () => drawing],
  ['drawn here', () => host],
])('code can open a lightbox at once, on a page %s', async (_, server) => {
  const page = await openPage()
  await write(page, `await site.ask('openLightbox', { id: 'evenings' }); find('price').text = 'closed'`)
  await page.goto(`${server().address}/order`)
  // If the page waited for the code meanwhile, it would report that the code has failed.
  await page.getByRole('dialog').waitFor()
  await page.keyboard.press('Escape')
  await expect.poll(() => textOf(page, 'price')).toBe('closed')
})

test('code hears the answer from a lightbox that has loaded only at the second try', async () => {
  const page = await openPage()
  const open = `await site.ask('openLightbox', { id: 'evenings' })`
  await write(page, `find('price').on('click', async () => { ${open}; find('price').text = 'closed' })`)
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  await expect.poll(() => textOf(page, 'price')).not.toBe('')
  await page.context().setOffline(true)
  await page.click('#price')
  const again = page.locator('#quv-failed-navigation button')
  await again.waitFor()
  await page.context().setOffline(false)
  await again.click()
  await page.getByRole('dialog').waitFor()
  await page.keyboard.press('Escape')
  await expect.poll(() => textOf(page, 'price')).toBe('closed')
  takeConsole()
})

const fade = command('executeBehavior', 'price', { type: 'animation', name: 'FadeIn', targetId: 'price' }, 'faded')
test.each([
  ['page', `site.tell('navigateTo', { type: 'PageLink', pageId: 'firings' })`, '**/firings'],
  ['page as frames do', `site.tell('navigateToPage', { pageId: 'firings' })`, '**/firings'],
  [
    'page of an application',
    `site.tell('navigateToSectionPage', { sectionIdentifier: { appDefinitionId: 'seats-at-the-wheel' } })`,
    '**/learn',
  ],
  [
    'language',
    `if (site.language === 'en') site.tell('mlSetLanguageCode', { languageCode: 'pt' })`,
    '**/order?lang=pt',
  ],
  ['site', `site.tell('navigateTo', { type: 'ExternalLink', url: site.address + '/reports' })`, '**/reports'],
  [
    'page after an effect',
    `postMessage(${JSON.stringify(fade)})
    await new Promise(done => addEventListener('message', ({ data }) => data.callbackId === 'faded' && done()))
    site.tell('navigateTo', { type: 'PageLink', pageId: 'firings' })`,
    '**/firings',
  ],
])('code that leads on to another %s catches nobody who goes back', async (_, script, target) => {
  const page = await openPage()
  await write(page, script.replace('site.address', `'${host.address}'`))
  await page.goto(`${host.address}/pots`)
  await page.waitForFunction('window.APP_LOADED')
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'order' })`)
  await page.waitForURL(target)
  await page.goBack()
  await page.waitForURL('**/pots')
})

test.each([
  ['after the next page of a router', '/members/two', 'Keep me a wheel'],
  ['in another language', '/members/one?lang=pt', 'A minha roda'],
])('%s, nothing is left of what code and visitor wrote on the last page', async (_, next, greeting) => {
  const site = programmedSite()
  Object.assign(site.records!.rendererModel!.routers!.configMap!['members']!, { pages: { one: 'place', two: 'place' } })
  for (const rendersPages of [true, false]) {
    const ours = await serve({ site, rendersPages })
    const page = await openPage()
    let script = `find('greeting').text = 'Half price'; find('visitor').value = 'Old'`
    await page.route('**/pages/place.js', route => route.fulfill({ body: script, contentType: 'text/javascript' }))
    await page.goto(`${ours.address}/members/one`)
    const written = () =>
      page.evaluate(() => [
        document.getElementById('greeting')?.textContent,
        document.querySelector<HTMLInputElement>('#visitor input')?.value,
        document.querySelector<HTMLInputElement>('#evenings-wanted input')?.value,
      ])
    await expect.poll(written).toEqual(['Half price', 'Old', ''])
    await page.fill('#evenings-wanted input', '3')
    script = `find('answer').text = 'Ready'`
    await page.evaluate(`feskInstance.$call('navigateTo', { href: '${ours.address}${next}' })`)
    await expect.poll(() => textOf(page, 'answer')).toBe('Ready')
    expect(await written()).toEqual([greeting, '', ''])
  }
})

test.each([
  ['another site', 'navigateTo', { type: 'ExternalLink', url: 'https://kilns.example/' }, /kilns\.example/, ''],
  ['another language', 'mlSetLanguageCode', { languageCode: 'pt' }, /order.*lang=pt/, ''],
  [
    'another language with an address of its own',
    'mlSetLanguageCode',
    { languageCode: 'pt' },
    /order.*lang=pt/,
    '?experiments=sv_multilingualSubDomains',
  ],
])('who was led on to %s and goes back isn’t led on again', async (_, type, data, target, query) => {
  const page = await openPage()
  await page.route('https://kilns.example/', route => route.fulfill({ contentType: 'text/html', body: 'Kilns' }))
  await write(page, `site.tell('${type}', ${JSON.stringify(data)})`)
  await page.goto(`${host.address}/pots${query}`)
  await page.waitForFunction('window.APP_LOADED')
  await page.evaluate(`feskInstance.$call('navigateTo', { pageId: 'order' })`)
  await page.waitForURL(target)
  await page.goBack()
  await page.waitForURL(/pots/)
  await page.waitForTimeout(1000)
  expect(page.url()).toContain('/pots')
})

test('where the browser lets no code copy a text, the visitor does it in a window', async () => {
  const page = await openPage()
  await write(
    page,
    `await site.ask('copyToClipboard', { text: 2026 })
    find('about-glaze').text = 'copied'`,
  )
  await page.addInitScript(() => {
    if (location.pathname !== '/order') return
    document.execCommand = () => false
    navigator.clipboard.writeText = () => Promise.reject(new Error('Refused.'))
  })
  await page.goto(`${drawing.address}/order`)
  const window = page.frameLocator('iframe[src*="copyToClipboard"]')
  await expect.poll(() => window.getByRole('textbox').inputValue()).toBe('2026')
  await window.getByRole('button', { name: 'Copy' }).click()
  await expect.poll(() => textOf(page, 'about-glaze')).toBe('copied')
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('pages without scripts load nothing of all this', async () => {
  const page = await openPage()
  const asked: string[] = []
  page.on('request', request => void asked.push(request.url()))
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  expect(page.workers()).toEqual([])
  expect(asked.filter(address => address.includes('viewer-platform-worker'))).toEqual([])
})
