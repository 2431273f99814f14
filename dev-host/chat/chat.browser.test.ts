// A visitor and the owner talk, each in his window, whatever happens to the line between them.
import { expect, test } from 'vitest'
import { openPage, phone, takeConsole } from '../../tests/browser'
import { exampleSite } from '..'
import { chatOf, choose, dot, hook, isKept, openOwner, ownerSays, say, sent, startChat, talk, visit } from './testTalk'

test('both sides talk, see who is typing, and find the conversation on the next page', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await expect.poll(() => hook(chat, 'message-input').evaluate(field => field === document.activeElement)).toBe(true)
  await say(chat, 'Are there bowls at www.pots.example?')
  const owner = await openOwner(host)
  await expect.poll(() => talk(owner)).toEqual(sent('Are there bowls at www.pots.example?'))
  expect(await owner.locator('a', { hasText: 'www' }).getAttribute('href')).toBe('https://www.pots.example')
  await hook(owner, 'message-input').pressSequentially('Yes')
  await hook(chat, 'typing').waitFor()
  await hook(owner, 'message-input').press('Enter')
  await expect.poll(() => talk(chat)).toEqual(sent('Are there bowls at www.pots.example?', 'Yes'))
  expect(await hook(chat, 'typing').count()).toBe(0)

  // The page around the frame counts the days for it.
  await expect.poll(() => hook(owner, 'chatroom').innerText()).toContain('Day 1 on the site')

  await hook(chat, 'message-input').pressSequentially('I will t')
  await isKept(page, 'I will t')
  await page.goto(`${host.address}/pots`)
  await hook(chat, 'expand-button').press('Enter')
  await expect.poll(() => talk(chat)).toEqual(sent('Are there bowls at www.pots.example?', 'Yes'))
  expect(await hook(chat, 'message-input').inputValue()).toBe('I will t')
  await hook(chat, 'message-input').press('Escape')
  await expect.poll(() => hook(chat, 'expand-button').evaluate(button => button === document.activeElement)).toBe(true)
})

test('where the browser has translated the chat, a message that was read no longer says that it was sent', async () => {
  const host = await startChat()
  const { chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await say(chat, 'one')
  const state = chat.getByText('· Sent')
  await state.evaluate(element => {
    for (const text of [...element.childNodes]) {
      const translation = document.createElement('font')
      translation.textContent = text.textContent
      text.replaceWith(translation)
    }
  })
  await openOwner(host)
  await chat.getByText('✓✓').waitFor()
  expect(await state.count()).toBe(0)
})

test('what is written while the line is down waits, and arrives once and in order', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  const owner = await openOwner(host)
  await hook(chat, 'expand-button').click()
  await say(chat, 'one')
  await expect.poll(() => talk(owner)).toEqual(sent('one'))

  host.fail(/chat-web|\.ws/, 0)
  await say(chat, 'two')
  await say(chat, 'three')
  await say(owner, 'four')
  await expect.poll(() => talk(chat)).toEqual([...sent('one'), 'SENDING two', 'SENDING three'])
  // The visitor leaves, and his letters wait for the next page.
  await page.reload()
  host.restore()
  await hook(chat, 'expand-button').click()
  await expect.poll(async () => [...(await talk(chat))].sort()).toEqual(sent('four', 'one', 'three', 'two'))
  const all = await talk(chat)
  expect(all.indexOf('SENT two')).toBeLessThan(all.indexOf('SENT three'))
  await expect.poll(() => talk(owner)).toEqual(all)
  // Browsers write each lost connection to the console.
  takeConsole()
})

test.each([
  ['a chat that finds no line at its start gets one later', /identitytoolkit|\.ws/],
  ['without the code for the live connection, answers come more slowly', /chat-database/],
])('%s', async (_, missing) => {
  const host = await startChat()
  host.fail(missing)
  const { chat } = await visit(host, '/', { isFirstVisit: true })
  await hook(chat, 'expand-button').click()
  await say(chat, 'one')
  await expect.poll(() => talk(chat)).toEqual(sent('one'))
  await expect.poll(() => host.received(missing).length).toBeGreaterThan(0)
  const isLineBack = missing.test('/.ws')
  if (isLineBack) host.restore()
  const owner = await openOwner(host)
  await say(owner, 'two')
  await expect.poll(() => talk(chat), { timeout: 20_000 }).toEqual(sent('one', 'two'))
  takeConsole()
})

test('where a network refuses sockets, answers arrive all the same', async () => {
  const host = await startChat()
  host.fail(/\.ws/, 0)
  const page = await openPage()
  await page.clock.install()
  await page.goto(`${host.address}/with-chat`)
  const chat = chatOf(page)
  await hook(chat, 'expand-button').click()
  await say(chat, 'one')
  await expect.poll(() => talk(chat)).toEqual(sent('one'))
  await page.clock.runFor(10_000)
  for (const text of ['two', 'three']) {
    await ownerSays(host, text)
    await chat.getByText(text).waitFor()
  }
  takeConsole()
})

test('in the low window of a laptop, the banner of free sites leaves the button that closes the chat free', async () => {
  const host = await startChat(site => Object.assign(site, { records: { renderFlags: { isQuvAdsAllowed: true } } }))
  const { chat } = await visit(host, '/', { viewport: { width: 1280, height: 540 } })
  await hook(chat, 'expand-button').click()
  // What lies above it would take the click.
  await hook(chat, 'collapse-button').click()
  await hook(chat, 'expand-button').waitFor()
})

test('a card tells of an answer once, then a number, and the frame covers no more than that', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  const size = (): Promise<number[]> =>
    page.locator('#chat-widget iframe').evaluate(frame => [frame.clientWidth, frame.clientHeight])
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello'))
  await expect.poll(size).toEqual([376, 549])
  // Who enlarges the page has a small window. All of the chat can still be reached there.
  await page.setViewportSize({ width: 320, height: 450 })
  await expect.poll(size).toEqual([320, 450])
  await expect.poll(async () => (await hook(chat, 'message-input').boundingBox())!.x).toBeGreaterThan(0)
  await hook(chat, 'collapse-button').click()
  await page.setViewportSize({ width: 1280, height: 800 })
  // Who opens it again at once finds it as large as before.
  await hook(chat, 'expand-button').click()
  await page.waitForTimeout(700)
  expect(await size()).toEqual([376, 549])
  await hook(chat, 'collapse-button').click()
  await expect.poll(size).toEqual([376, 70])

  await ownerSays(host, 'Good morning')
  await hook(chat, 'message-popup').waitFor()
  expect(await hook(chat, 'message').innerText()).toBe('Good morning')
  expect(await size()).toEqual([376, 310])
  await hook(chat, 'close-button').click()
  await expect.poll(() => hook(chat, 'new-message-badge-count').innerText()).toBe('1')
  await expect.poll(size).toEqual([376, 70])
  await page.reload()
  await expect.poll(() => hook(chat, 'new-message-badge-count').innerText()).toBe('1')
  expect(await hook(chat, 'message-popup').count()).toBe(0)
  await hook(chat, 'expand-button').click()
  await expect.poll(() => talk(chat)).toEqual(sent('Hello', 'Good morning'))
  expect(await hook(chat, 'new-message-badge').count()).toBe(0)
  // What was read and what is new are told apart.
  await hook(chat, 'unread-line').waitFor()

  // From the card to the open chat, the frame only grows.
  await hook(chat, 'collapse-button').click()
  await ownerSays(host, 'Are you there?')
  await hook(chat, 'message-popup').waitFor()
  const heights = page.locator('#chat-widget iframe').evaluate(frame => {
    const all: number[] = []
    new ResizeObserver(() => all.push(frame.clientHeight)).observe(frame)
    return new Promise(resolve => setTimeout(resolve, 1500, all))
  })
  await hook(chat, 'message-popup').click()
  expect(await heights).toEqual([310, 549])
})

test('where an answer opens the chat by itself, screen readers say it', async () => {
  const host = await startChat()
  const owner = await openOwner(host)
  await owner.locator('[name=opensOnMessage]').check()
  await expect.poll(() => host.received('/chat-web/v1/settings')).toHaveLength(1)
  const { chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  await expect.poll(() => talk(owner)).toEqual(sent('Hello'))
  await hook(chat, 'collapse-button').click()
  await say(owner, 'Good morning')
  await chat.getByRole('status').filter({ hasText: 'New Message: Good morning' }).waitFor({ state: 'attached' })
  await hook(chat, 'collapse-button').waitFor()
})

test('the card of another conversation leads to it', async () => {
  const host = await startChat()
  const page = await openPage()
  let isOther = false
  // The visitor has one conversation here. So a second one is made up on the way.
  await page.context().routeWebSocket(/\.ws/, socket => {
    const server = socket.connectToServer()
    server.onMessage(text => socket.send(isOther ? String(text).replace(/"chatroomId":"/g, '$&other-') : text))
  })
  await page.goto(`${host.address}/with-chat`)
  const chat = chatOf(page)
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello'))
  await ownerSays(host, 'one')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello', 'one'))
  isOther = true
  await ownerSays(host, 'two')
  await hook(chat, 'message-popup').click()
  await expect.poll(() => talk(chat)).toEqual(sent('two'))
  await chat.getByLabel('Back').click()
  await expect.poll(() => talk(chat)).toEqual(sent('Hello', 'one'))
  // The server doesn't know the other one.
  takeConsole()
})

test('the chat is on the pages that the owner has chosen, and goes with a visitor who has written', async () => {
  const host = await startChat()
  await choose(host, { isForPots: true })
  const { page, chat } = await visit(host)
  const width = () => page.locator('#chat-widget iframe').evaluate(frame => frame.clientWidth)
  const go = (name: string) => page.getByRole('link', { name, exact: true }).first().click()
  await expect.poll(width).toBe(0)
  await go('Pots')
  await expect.poll(width).toBe(376)
  await go('Home')
  await expect.poll(width).toBe(0)
  await go('Pots')
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello'))
  await page.goto(`${host.address}/glazes`)
  await expect.poll(width, { timeout: 10_000 }).toBe(376)
})

test('pictures arrive and can be seen in full, files stay in their order, programs and drawings are refused', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  const input = hook(chat, 'file-input')
  for (const [name, mimeType] of [
    ['x.exe', 'application/x-msdownload'],
    ['x.svg', 'image/svg+xml'],
  ] as const) {
    await input.setInputFiles({ name, mimeType, buffer: Buffer.from('x') })
    await hook(chat, 'file-problem').waitFor()
  }
  const list = { name: 'list.txt', mimeType: 'text/plain', buffer: Buffer.from('2 bowls') }
  // This browser can't show it, so it comes as a file.
  const photo = { name: 'photo.heic', mimeType: 'image/heic', buffer: Buffer.from('x') }
  const lessons = { name: 'lessons.zip', mimeType: 'application/x-zip-compressed', buffer: Buffer.from('x') }
  await input.setInputFiles([dot, list, photo, lessons])
  const owner = await openOwner(host)
  const picture = hook(owner, 'image-message').locator('img')
  await expect.poll(() => picture.evaluate(image => (image as HTMLImageElement).naturalWidth)).toBe(1)
  await expect
    .poll(async () => (await talk(owner)).map(text => /list\.txt|photo\.heic|lessons\.zip/.exec(text)?.[0]))
    .toEqual([undefined, 'list.txt', 'photo.heic', 'lessons.zip'])
  // A picture opens in a window of its own, and that can be left.
  await hook(chat, 'image-message').click()
  const preview = page.frameLocator('iframe[src*=imagePreview]')
  await preview.locator('img').waitFor()
  await preview.getByLabel('Close').click()
  await expect.poll(() => page.locator('iframe[src*=imagePreview]').count()).toBe(0)
})

test('when nobody is there, the visitor says who he is, and can write from then on', async () => {
  const { records } = exampleSite()
  const host = await startChat(site => Object.assign(site, { records }))
  await choose(host, { isOpen: false })
  const owner = await openOwner(host)
  const { page, chat } = await visit(host, '/?lang=pt')
  await hook(chat, 'expand-button').click()
  await chat.getByLabel('O seu nome').fill('Ann')
  await chat.getByLabel('O seu endereço de email').fill('ann@mail.example')
  await chat.locator('textarea').fill('When are you back?')
  await chat.getByText('Enviar').click()
  await expect.poll(() => talk(owner)).toEqual(sent('When are you back?'))
  expect(await hook(chat, 'message-input').inputValue()).toBe('')
  expect(await hook(owner, 'chatroom').innerText()).toContain('Ann')
  // The note that nobody is there is for those who begin to write.
  await page.reload()
  await hook(chat, 'expand-button').click()
  await expect.poll(() => talk(chat)).toEqual(['SENT When are you back?'])
})

test('other code on the site opens the chat before it is there, writes, and hears the answers', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  const answers = await page.evaluate(async () => {
    const answered: Record<string, unknown> = {}
    const publish = (name: string, eventData: object, isPersistent = false): void =>
      postMessage(
        JSON.stringify({
          intent: 'TPA2',
          type: 'publish',
          callId: name,
          compId: 'chat-widget',
          data: { eventKey: `TPA_PUB_SUB_ChatWidget.${name}`, eventData, isPersistent },
        }),
      )
    const answerTo = (id: string): Promise<void> =>
      new Promise(resolve =>
        addEventListener('message', ({ data }) => {
          if (!String(data).includes(`Response.${id}"`)) return
          answered[id] = JSON.parse(data).data.eventData
          resolve()
        }),
      )
    publish('expandWidget', { requestId: 'a' }, true)
    await answerTo('a')
    publish('sendMessage', { requestId: 'b', message: 'From the shop' })
    await answerTo('b')
    return answered
  })
  expect(answers).toEqual({ a: { success: true }, b: { success: true } })
  await expect.poll(() => talk(chat)).toEqual(sent('From the shop'))

  // A log-in loads the chat again. It stays open or closed, and what was asked of it before is done.
  const frame = page.locator('#chat-widget iframe')
  const load = async () => {
    const loaded = page.waitForEvent('framenavigated')
    await frame.evaluate(frame =>
      (frame as HTMLIFrameElement).contentWindow!.location.replace((frame as HTMLIFrameElement).src),
    )
    await loaded
  }
  await load()
  await hook(chat, 'collapse-button').click()
  await load()
  await hook(chat, 'expand-button').waitFor()
  await page.waitForTimeout(1000)
  expect(await hook(chat, 'collapse-button').count()).toBe(0)
})

test('a template shows the chat with its greeting, and nobody can write', async () => {
  const host = await startChat()
  await choose(host, { isTemplate: true })
  const { chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await hook(chat, 'header-message').waitFor()
  await hook(chat, 'message-input').waitFor()
  await expect.poll(() => chat.locator('form[inert]').count()).toBe(1)
  expect(await hook(chat, 'collapse-button').evaluate(button => button === document.activeElement)).toBe(true)
})

test('two visitors who turn out to be one have one conversation, and go on in it', async () => {
  const host = await startChat()
  const { chat: before } = await visit(host)
  await hook(before, 'expand-button').click()
  await say(before, 'From home')
  const { chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await say(chat, 'From work')
  const owner = await openOwner(host)
  await expect.poll(() => hook(owner, 'chatroom').count()).toBe(2)
  await expect.poll(() => talk(owner)).toEqual(sent('From work'))
  // Who writes next doesn't take the place of the conversation that the owner sees.
  await say(before, 'Hello?')
  await expect.poll(() => hook(owner, 'chatroom').first().innerText()).toContain('Hello?')
  expect(await talk(owner)).toEqual(sent('From work'))
  await hook(chat, 'message-input').pressSequentially('It is')
  await owner.locator('[name=merge]').selectOption({ index: 1 })
  await expect.poll(() => talk(chat)).toEqual(sent('From home', 'Hello?', 'From work'))
  await hook(chat, 'message-input').press('End')
  await hook(chat, 'message-input').pressSequentially(' me')
  await hook(chat, 'message-input').press('Enter')
  await expect.poll(() => talk(owner)).toEqual(sent('From home', 'Hello?', 'From work', 'It is me'))
  await say(owner, 'Hello again')
  await expect.poll(() => talk(chat)).toEqual(sent('From home', 'Hello?', 'From work', 'It is me', 'Hello again'))
})

test('a round button keeps its distance from the corner while its frame grows, in all languages', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host, '/', { reducedMotion: 'reduce' })
  await hook(chat, 'expand-button').waitFor()
  const address = new URL(await page.locator('#chat-widget iframe').evaluate(frame => (frame as HTMLIFrameElement).src))
  address.searchParams.set('lang', 'he')
  for (const isLeft of [false, true]) {
    await choose(host, { isRound: true, isLeft })
    await page.goto(address.href)
    for (const width of [100, 376]) {
      await page.setViewportSize({ width, height: 310 })
      const { x, width: own } = (await hook(page, 'expand-button').boundingBox())!
      expect(isLeft ? x : width - x - own).toBe(20)
    }
  }
  // A frame without a page around it says after 10 seconds that nobody answers.
  takeConsole()
})

test('on phones, the menu of a site without a bar opens the chat, too', async () => {
  const host = await startChat(site => {
    const { structure } = site.pages['masterPage']!
    structure.mobileComponents = structure.mobileComponents!.filter(({ id }) => id !== 'QUICK_ACTION_BAR')
    const quickActions = { configuration: { quickActionsMenuEnabled: true } }
    site.records = { rendererModel: { siteMetaData: { quickActions } } }
  })
  const { page, chat } = await visit(host, '/', phone)
  await page.locator('#MOBILE_ACTIONS_MENU').getByText('Chat').tap()
  await hook(chat, 'message-input').tap()
})

test('on phones, the chat is in the quick actions, fills the window, and leaves the page where it was', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host, '/', phone)
  const frame = page.locator('#chat-widget iframe')
  const bar = page.locator('#QUICK_ACTION_BAR')
  await bar.getByText('Chat').waitFor({ state: 'attached' })
  expect(await frame.isVisible()).toBe(false)
  await page.evaluate('scrollTo(0, 300)')
  await bar.locator('button[aria-expanded]').tap()
  await bar.getByText('Chat').tap()
  await hook(chat, 'message-input').waitFor()
  const isWhole = (element: Element): boolean =>
    element.clientWidth === document.documentElement.clientWidth && element.clientHeight >= innerHeight - 1
  expect(await frame.evaluate(isWhole)).toBe(true)
  // Keys and screen readers are in the chat, not in the page behind it, and afterwards where they were.
  const hasFocus = (element: Element): boolean => element === document.activeElement
  expect(await frame.evaluate(hasFocus)).toBe(true)
  await say(chat, 'Hello')
  await hook(chat, 'collapse-button').tap()
  await expect.poll(() => frame.isVisible()).toBe(false)
  expect(await bar.locator('button[aria-expanded]').evaluate(hasFocus)).toBe(true)
  expect(await page.evaluate('scrollY')).toBe(300)

  // Who goes back sees the page to which that leads.
  await page.evaluate(`document.querySelector('a[href$="/workshop"]').click()`)
  await page.waitForURL('**/workshop')
  await bar.locator('button[aria-expanded]').tap()
  await bar.getByText('Chat').tap()
  await hook(chat, 'file-input').setInputFiles(dot)
  await hook(chat, 'image-message').tap()
  const preview = page.locator('iframe[src*=imagePreview]')
  await preview.waitFor()
  await page.goBack()
  await expect.poll(async () => [await preview.count(), await frame.isVisible()]).toEqual([0, false])
  await expect.poll(() => page.evaluate('scrollY')).toBe(300)

  // An answer marks the bar until it is read, on later pages too.
  const news = page.locator('#QUICK_ACTION_BAR[data-has-news=true]')
  await ownerSays(host, 'Good morning')
  await news.waitFor({ state: 'attached' })
  await page.reload()
  await news.waitFor({ state: 'attached' })
  await bar.locator('button[aria-expanded]').tap()
  await bar.getByText('Chat').tap()
  await expect.poll(() => news.count()).toBe(0)

  // The browser may have to load the page again while the visitor is in the chat.
  await expect.poll(() => page.evaluate('[scrollY, history.state.latestScrollY]')).toEqual([0, 300])
  await page.reload()
  await expect.poll(() => page.evaluate('scrollY')).toBe(300)
})
