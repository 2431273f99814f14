// A visitor and the owner talk, each in his window, whatever happens to the line between them.
import type { FrameLocator, Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { openPage, phone, takeConsole } from '../../tests/browser'
import { type Host, startHost } from '../host'
import { exampleSite } from '../site/example'

async function startChat(): Promise<Host> {
  const host = await startHost({ site: exampleSite({ hasChat: true }), rendersPages: true })
  onTestFinished(host.close)
  return host
}
const chatOf = (page: Page): FrameLocator => page.frameLocator('#chat-widget iframe')
const hook = (place: Page | FrameLocator, name: string) => place.locator(`[data-hook=${name}]`)

async function openOwner({ address }: Host): Promise<Page> {
  const owner = await openPage()
  await owner.goto(`${address}/chat`)
  return owner
}
async function visit({ address }: Host, path = '/', options = {}): Promise<{ page: Page; chat: FrameLocator }> {
  const page = await openPage(options)
  await page.goto(`${address}/with-chat?to=${encodeURIComponent(path)}`)
  return { page, chat: chatOf(page) }
}
async function say(place: Page | FrameLocator, text: string): Promise<void> {
  await hook(place, 'message-input').fill(text)
  await hook(place, 'message-input').press('Enter')
}
/** The messages with what became of them. */
const talk = (place: Page | FrameLocator): Promise<string[]> =>
  hook(place, 'message-row').evaluateAll(rows =>
    rows.map(row => `${(row as HTMLElement).dataset['status']} ${row.lastElementChild!.textContent}`),
  )
const sent = (...texts: string[]): string[] => texts.map(text => `SENT ${text}`)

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

  await hook(chat, 'message-input').pressSequentially('I will t')
  await page.goto(`${host.address}/pots`)
  await hook(chat, 'expand-button').press('Enter')
  await expect.poll(() => talk(chat)).toEqual(sent('Are there bowls at www.pots.example?', 'Yes'))
  expect(await hook(chat, 'message-input').inputValue()).toBe('I will t')
  await hook(chat, 'message-input').press('Escape')
  await expect.poll(() => hook(chat, 'expand-button').evaluate(button => button === document.activeElement)).toBe(true)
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

test('a chat that finds no line at its start gets one later', async () => {
  const host = await startChat()
  host.fail(/identitytoolkit|\.ws/, 500)
  const { chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await say(chat, 'one')
  await expect.poll(() => talk(chat)).toEqual(sent('one'))
  await expect.poll(() => host.received('signInWithCustomToken').length).toBeGreaterThan(0)
  host.restore()
  const owner = await openOwner(host)
  await say(owner, 'two')
  await expect.poll(() => talk(chat)).toEqual(sent('one', 'two'))
  takeConsole()
})

test('a card tells of an answer once, then a number, and the frame covers no more than that', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  const size = (): Promise<number[]> =>
    page.locator('#chat-widget iframe').evaluate(frame => [frame.clientWidth, frame.clientHeight])
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  const owner = await openOwner(host)
  await expect.poll(() => talk(owner)).toEqual(sent('Hello'))
  expect(await size()).toEqual([376, 549])
  // In a low window, the button that closes it can still be reached.
  await page.setViewportSize({ width: 1280, height: 450 })
  await expect.poll(size).toEqual([376, 450])
  await hook(chat, 'collapse-button').click()
  await page.setViewportSize({ width: 1280, height: 800 })
  // Who opens it again at once finds it as large as before.
  await hook(chat, 'expand-button').click()
  await page.waitForTimeout(700)
  expect(await size()).toEqual([376, 549])
  await hook(chat, 'collapse-button').click()
  await expect.poll(size).toEqual([376, 70])

  await say(owner, 'Good morning')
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
  const owner = await openOwner(host)
  await say(owner, 'one')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello', 'one'))
  isOther = true
  await say(owner, 'two')
  await hook(chat, 'message-popup').click()
  await expect.poll(() => talk(chat)).toEqual(sent('two'))
  await chat.getByLabel('Back').click()
  await expect.poll(() => talk(chat)).toEqual(sent('Hello', 'one'))
  // The server doesn't know the other one.
  takeConsole()
})

test('pictures arrive, files stay in their order, and programs are refused', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  const input = hook(chat, 'file-input')
  await input.setInputFiles({ name: 'x.exe', mimeType: 'application/x-msdownload', buffer: Buffer.from('MZ') })
  await hook(chat, 'file-problem').waitFor()
  const dot = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
  await input.setInputFiles([
    { name: 'dot.png', mimeType: 'image/png', buffer: Buffer.from(dot, 'base64') },
    { name: 'list.txt', mimeType: 'text/plain', buffer: Buffer.from('2 bowls') },
  ])
  const owner = await openOwner(host)
  const picture = hook(owner, 'image-message').locator('img')
  await expect.poll(() => picture.evaluate(image => (image as HTMLImageElement).naturalWidth)).toBe(1)
  await expect.poll(async () => (await talk(owner)).map(text => /list\.txt/.test(text))).toEqual([false, true])
  // A picture opens in a window of its own, and that can be left.
  await hook(chat, 'image-message').click()
  const preview = page.frameLocator('iframe[src*=imagePreview]')
  await preview.locator('img').waitFor()
  await preview.getByLabel('Close').click()
  await expect.poll(() => page.locator('iframe[src*=imagePreview]').count()).toBe(0)
})

test('when nobody is there, the visitor says who he is, and can write from then on', async () => {
  const host = await startChat()
  const owner = await openOwner(host)
  await owner.locator('[name=isOpen]').uncheck()
  await expect.poll(() => host.received('/chat-web/v1/settings')).toHaveLength(1)
  const { chat } = await visit(host, '/?lang=pt')
  await hook(chat, 'expand-button').click()
  await chat.getByLabel('O seu nome').fill('Ann')
  await chat.getByLabel('O seu endereço de email').fill('ann@mail.example')
  await chat.locator('textarea').fill('When are you back?')
  await chat.getByText('Enviar').click()
  await hook(chat, 'message-input').waitFor()
  await expect.poll(() => talk(owner)).toEqual(sent('When are you back?'))
  expect(await hook(owner, 'chatroom').innerText()).toContain('Ann')
})

test('a round button keeps its distance from the corner while its frame grows, also from right to left', async () => {
  const host = await startChat()
  const owner = await openOwner(host)
  await owner.locator('[name=isRound]').check()
  await expect.poll(() => host.received('/chat-web/v1/settings')).toHaveLength(1)
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').waitFor()
  const address = new URL(await page.locator('#chat-widget iframe').evaluate(frame => (frame as HTMLIFrameElement).src))
  address.searchParams.set('lang', 'he')
  const frame = await openPage({ reducedMotion: 'reduce' })
  await frame.goto(address.href)
  for (const width of [100, 376]) {
    await frame.setViewportSize({ width, height: 310 })
    const { x, width: own } = (await hook(frame, 'expand-button').boundingBox())!
    expect(width - x - own).toBe(20)
  }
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
  await hook(chat, 'collapse-button').tap()
  await expect.poll(() => frame.isVisible()).toBe(false)
  expect(await page.evaluate('scrollY')).toBe(300)
})
