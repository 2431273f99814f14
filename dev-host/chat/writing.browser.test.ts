// What a visitor types is never lost, and leaves when he wants it, whatever his language, line and browser.
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest'
import { hold, openPage, phone, shared, takeConsole } from '../../tests/browser'
import { type Host, startHost } from '..'
import { tryOut } from '../members/accounts'
import {
  chatOf,
  choose,
  dot,
  hook,
  isKept,
  openOwner,
  ownerSays,
  say,
  sent,
  siteWithChat,
  startChat,
  talk,
  visit,
} from './testTalk'

/**
 * One host serves the tests that go through goOn. Tests that change settings, count requests or
 * look at the whole conversation start their own, so that they can't disturb each other.
 */
let common: Host
beforeAll(async () => void (common = await startHost({ site: siteWithChat(), rendersPages: true })))
afterAll(() => common.close())

const openCommon = shared(async () => {
  const { page, chat } = await visit(common)
  await hook(chat, 'expand-button').click()
  await hook(chat, 'message-input').waitFor()
  return page
})
/** An open chat for tests that only add to its conversation, and what has been added since. */
async function goOn() {
  // The number of rows is taken before the test acts, and added() drops that many from the front.
  // With 3 rows there already and one message sent, it returns the fourth alone. This holds as
  // long as new rows come last.
  const chat = chatOf(await openCommon())
  const count = await hook(chat, 'message-row').count()
  return { chat, added: async () => (await talk(chat)).slice(count) }
}

test('browsers that refuse storage to frames lose neither letters nor drafts', async () => {
  const host = await startChat()
  const page = await openPage()
  await page.addInitScript(() => {
    // The script runs in the page and in its frames. The top window is its own parent and returns
    // here, so the site's page keeps its storage and only the frames are refused.
    if (window === parent) return
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError')
    }
    Object.defineProperty(window, 'localStorage', { get: refuse })
    // Reading localStorage throws at once, but the lock methods are async and so give a rejected
    // promise. The chat has to cope with both kinds of refusal.
    navigator.locks.request = navigator.locks.query = async () => refuse()
  })
  await page.goto(`${host.address}/with-chat`)
  const chat = chatOf(page)
  await hook(chat, 'expand-button').click()
  await hook(chat, 'message-input').waitFor()
  // From here the chat can't reach the server, so 'one' has to outlive the reload in the page's
  // storage. It leaves only after host.restore().
  host.fail(/chat-web|\.ws/, 0)
  await say(chat, 'one')
  await hook(chat, 'message-input').pressSequentially('I will t')
  await isKept(page, 'I will t')
  await page.reload()
  host.restore()
  await hook(chat, 'expand-button').click()
  await expect.poll(() => talk(chat)).toEqual(sent('one'))
  expect(await hook(chat, 'message-input').inputValue()).toBe('I will t')
  takeConsole()
  // A refused lock isn't reported either.
  await say(await openOwner(host), 'two')
  await expect.poll(() => talk(chat)).toEqual(sent('one', 'two'))
})

test('who reloads the page while a file is uploaded hears that it was not sent', async () => {
  const { page, chat } = await visit(await startChat())
  await hook(chat, 'expand-button').click()
  // The upload has to be held before the file is chosen, or it might be finished before the
  // reload.
  await hold(page, /chat-media/)
  await hook(chat, 'file-input').setInputFiles(dot)
  // Reloading before the file's name is in the storage would leave nothing for the next page to
  // report as lost.
  await isKept(page, dot.name)
  await page.reload()
  await hook(chat, 'expand-button').click()
  await chat.getByText('Failed to send').waitFor()
  expect(await talk(chat)).toEqual([`LOST ${dot.name}`])
})

test('another window hears that a file was not sent only when the one that uploads it has gone', async () => {
  const { page, chat } = await visit(await startChat())
  // A page of the same context shares the storage with the first, so it can know of the file that
  // is still on its way.
  const other = await page.context().newPage()
  await hook(chat, 'expand-button').click()
  await hold(page, /chat-media/)
  await hook(chat, 'file-input').setInputFiles(dot)
  await isKept(page, dot.name)
  await other.goto(page.url())
  await hook(chatOf(other), 'expand-button').click()
  await say(chatOf(other), 'Do you see it?')
  // The list has to match exactly: while the first window lives, the second shows its own message
  // and no row for the file.
  await expect.poll(() => talk(chatOf(other))).toEqual(sent('Do you see it?'))
  // Leaving the page ends its upload. The file then appears as lost in the other window, above the
  // question, because it was chosen earlier.
  await page.goto('about:blank')
  await expect.poll(() => talk(chatOf(other))).toEqual([`LOST ${dot.name}`, ...sent('Do you see it?')])
})

test('a draft leaves all windows once one of them has sent it', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await hook(chat, 'message-input').fill('Are you')
  await isKept(page, 'Are you')
  // This window opens after the draft was stored, and so begins with it. In the next test both
  // chats are open before anything is typed, and the drafts stay apart.
  const other = await page.context().newPage()
  await other.goto(host.address)
  await hook(chatOf(other), 'expand-button').click()
  await expect.poll(() => hook(chatOf(other), 'message-input').inputValue()).toBe('Are you')
  await say(chatOf(other), 'Are you there?')
  // What he begins next stays, also when the server tells of his last message.
  await hook(chatOf(other), 'message-input').fill('Are')
  await expect.poll(() => talk(chat)).toEqual(sent('Are you there?'))
  expect(await hook(chat, 'message-input').inputValue()).toBe('')
  // 'Are' is also how the sent message begins. Clearing whatever resembles the sent text would
  // wipe the new draft, so this checks that only the old one goes.
  expect(await hook(chatOf(other), 'message-input').inputValue()).toBe('Are')
})

test('each window keeps its own draft, whatever is written and sent in another', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  const other = await page.context().newPage()
  await other.goto(host.address)
  // Both chats are opened while there is no draft yet, so neither takes over what is later typed
  // in the other.
  for (const window of [page, other]) await hook(chatOf(window), 'expand-button').click()
  await hook(chat, 'message-input').fill('I will t')
  await isKept(page, 'I will t')
  // Nothing tells the first window of it.
  host.fail(/chat-web|\.ws/, 0)
  await say(chatOf(other), 'Are you there?')
  await hook(chatOf(other), 'message-input').fill('And')
  // The storage is common to both windows, so the first page can be asked for what the second has
  // written. Both drafts must be kept before the reloads.
  await isKept(page, 'And')
  for (const window of [page, other]) {
    await window.reload()
    await hook(chatOf(window), 'expand-button').click()
  }
  await expect.poll(() => hook(chat, 'message-input').inputValue()).toBe('I will t')
  await expect.poll(() => hook(chatOf(other), 'message-input').inputValue()).toBe('And')
  takeConsole()
})

test('what is typed before the conversation is there goes on in it', async () => {
  const host = await startChat()
  // The conversation's file comes 1.5 seconds late, and until then the visitor writes in the field
  // for his first words.
  host.delay(/ChatRoomScreen/, 1500)
  const { page, chat } = await visit(host, '/', { isFirstVisit: true })
  await hook(chat, 'expand-button').press('Enter')
  await hook(chat, 'first-words').waitFor()
  // He goes on typing while one field follows the other, and no letter is lost.
  const text = 'Are you there? '.repeat(15)
  // The text has 15 × 15 = 225 characters, which at 10 ms each take at least 2250 ms. That is
  // longer than the delay of 1500 ms, so the fields change places in the middle of the typing. The
  // keys go to the page's focus, which therefore has to move along with the text.
  await page.keyboard.type(text, { delay: 10 })
  expect(await hook(chat, 'message-input').inputValue()).toBe(text)
  await page.keyboard.press('Enter')
  await expect.poll(() => talk(chat)).toEqual(sent(text.trim()))
})

test('who opens the chat after a release gets the new one, with what he has typed', async () => {
  const host = await startChat()
  host.fail(/ChatRoomScreen/, 404)
  // The 404 arrives a second late, which leaves time to type before the chat learns that its file
  // is gone.
  host.delay(/ChatRoomScreen/, 1000)
  const { page, chat } = await visit(host, '/', { isFirstVisit: true })
  const frames = () => host.received('/renderChatWidget/index').length
  await hook(chat, 'expand-button').press('Enter')
  await hook(chat, 'first-words').waitFor()
  await page.keyboard.type('Are you there')
  // The first request for the frame came with the page, the second comes from the chat replacing
  // itself. The host is restored only then, so that the new frame finds the file which the old one
  // missed.
  await expect.poll(frames).toBe(2)
  host.restore()
  await hook(chat, 'message-input').waitFor()
  expect(await hook(chat, 'message-input').inputValue()).toBe('Are you there')
  // The chat was open in that frame alone: a visitor who loads the page finds it closed.
  await page.reload()
  await hook(chat, 'expand-button').waitFor()
  takeConsole()
})

test('in the form for unknown visitors, the text outlives the page too', async () => {
  const host = await startChat()
  // Settings count for pages opened afterwards, so this has to come before the visit.
  await choose(host, { isOpen: false })
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await chat.locator('textarea').fill('When are you back?')
  await isKept(page, 'When are you back?')
  await page.reload()
  await hook(chat, 'expand-button').click()
  await expect.poll(() => chat.locator('textarea').inputValue()).toBe('When are you back?')
})

test('a question stays in the form until the server has taken it, also when an answer arrives or the page is left', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  // The greeting is sent while the chat is still open for talk. It creates the conversation that
  // ownerSays needs, since that answers the first room in the list.
  await say(chat, 'Hello')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello'))
  await choose(host, { isOpen: false })
  await page.reload()
  await hook(chat, 'expand-button').click()
  await hook(chat, 'lead-form').locator('[name=name]').fill('Ann')
  await hook(chat, 'lead-form').locator('[name=email]').fill('ann@mail.example')
  const question = chat.locator('textarea')
  await question.fill('When are you back?')
  host.fail(/submissions/)
  // The refusal takes two seconds. The owner's answer arrives in between, while the form still
  // waits, and the alert shows afterwards that the question wasn't taken.
  host.delay(/submissions/, 2000)
  await hook(chat, 'lead-form').getByRole('button').click()
  await ownerSays(host, 'Good morning')
  await expect.poll(() => talk(chat)).toEqual(sent('Hello', 'Good morning'))
  await chat.getByRole('alert').waitFor()
  expect(await question.inputValue()).toBe('When are you back?')
  // This second attempt is still waiting for its answer when the page is reloaded, so the text
  // must not be dropped at the moment of sending.
  await hook(chat, 'lead-form').getByRole('button').click()
  await page.reload()
  await hook(chat, 'expand-button').click()
  await expect.poll(() => question.inputValue()).toBe('When are you back?')
  takeConsole()
})

test('who logs in has another conversation, and goes on writing there', async () => {
  const host = await startChat()
  const { page, chat } = await visit(host)
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  await hook(chat, 'message-input').pressSequentially('I will t')
  await isKept(page, 'I will t')
  await page.goto(`${host.address}/seconds`)
  await page.getByRole('button', { name: 'Already a member? Log in' }).click()
  await page.getByRole('textbox', { name: 'Email' }).fill(tryOut.email)
  await page.getByRole('textbox', { name: 'Password' }).fill(tryOut.password)
  await page.keyboard.press('Enter')
  // The dialog goes away once the login is through. Moving on earlier could cut it off.
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  await page.goto(host.address)
  await hook(chat, 'expand-button').click()
  await expect.poll(() => hook(chat, 'message-input').inputValue()).toBe('I will t')
  // The draft has come along, but 'Hello' belongs to the conversation from before the login. The
  // draft is awaited first, so that the list isn't read before the chat is ready.
  expect(await talk(chat)).toEqual([])
  // Until then, the page for members was refused.
  takeConsole()
})

test('keys that compose a word neither send it nor close the chat', async () => {
  const { chat, added } = await goOn()
  const field = hook(chat, 'message-input')
  await field.fill('にほん')
  // Safari tells by the code alone.
  for (const key of ['Enter', 'Escape'])
    for (const how of [{ isComposing: true }, { keyCode: 229 }])
      await field.dispatchEvent('keydown', { key, bubbles: true, cancelable: true, ...how })
  // The text still in the field means nothing was sent, and the collapse button means the chat is
  // still open. The plain Enter below then shows that the key does send otherwise.
  expect([await field.inputValue(), await hook(chat, 'collapse-button').count()]).toEqual(['にほん', 1])
  await field.press('Enter')
  await expect.poll(added).toEqual(sent('にほん'))
})

test('what a tool types and sends at once arrives whole', async () => {
  const { chat, added } = await goOn()
  // All of this runs in one go inside the browser, without a pause between the input and the
  // Enter. A chat that waited for its next rendering to learn the text would send too little or
  // nothing.
  await hook(chat, 'message-input').evaluate(field => {
    Object.assign(field, { value: 'Dictated' })
    field.dispatchEvent(new InputEvent('input', { bubbles: true }))
    field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }))
  })
  await expect.poll(added).toEqual(sent('Dictated'))
})

test('who chooses an emoji with the mouse goes on typing', async () => {
  const { chat } = await goOn()
  const field = hook(chat, 'message-input')
  const panel = hook(chat, 'emoji-panel')
  await field.fill('Thanks ')
  // A release takes away the files of an open chat.
  common.fail(/Emojis/, 404)
  // Other tests use this host too, so the files must come back even if this test fails.
  onTestFinished(common.restore)
  await hook(chat, 'emoji-button').click()
  await panel.getByText('👍').click()
  // The keys go to where the focus is.
  await chat.locator(':focus').pressSequentially(' a lot')
  expect(await field.inputValue()).toBe('Thanks 👍 a lot')
  // Emoji and the words after it are undone in one step, back to 'Thanks ', and one redo brings
  // both back. A value set behind the browser's back would break this history.
  for (const [keys, text] of [
    ['Control+z', 'Thanks '],
    ['Control+Shift+z', 'Thanks 👍 a lot'],
  ] as const) {
    await chat.locator(':focus').press(keys)
    expect(await field.inputValue()).toBe(text)
  }
  // Escape closes the panel alone; the field is still visible, so the chat stays open.
  await chat.locator(':focus').press('Escape')
  expect([await panel.count(), await field.isVisible()]).toEqual([0, true])
})

test('after hours without a click, who types or opens the chat hears the answers again', async () => {
  const host = await startChat()
  const page = await openPage()
  // The clock must be replaced before the page loads, so that the chat's timers are set on it from
  // the start.
  await page.clock.install()
  await page.goto(`${host.address}/with-chat`)
  const chat = chatOf(page)
  await hook(chat, 'expand-button').click()
  await say(chat, 'one')
  const owner = await openOwner(host)
  await expect.poll(() => talk(owner)).toEqual(sent('one'))
  const rest = async () => {
    for (let hour = 0; hour < 3; hour++) await page.clock.runFor(3_600_000)
  }
  // Each look moves the page's clock on by a second, so that timers the chat has set come due
  // while the poll repeats.
  const later = async () => {
    await page.clock.runFor(1000)
    return talk(chat)
  }
  await rest()
  await say(owner, 'two')
  await expect.poll(() => talk(owner)).toEqual(sent('one', 'two'))
  // The owner's page already shows 'two', so the server has it. Its absence here means that the
  // chat has stopped listening, not that the message is late.
  expect(await talk(chat)).toEqual(sent('one'))
  await hook(chat, 'message-input').pressSequentially('I')
  await expect.poll(later).toEqual(sent('one', 'two'))

  await hook(chat, 'collapse-button').click()
  await rest()
  await say(owner, 'three')
  await expect.poll(() => talk(owner)).toEqual(sent('one', 'two', 'three'))
  await hook(chat, 'expand-button').click()
  await expect.poll(later).toEqual(sent('one', 'two', 'three'))
})

test('who opens the chat for an answer sees it, wherever he has read before', async () => {
  const { chat, added } = await goOn()
  await say(chat, 'A long story\n'.repeat(60))
  await expect.poll(async () => String(await added())).toContain('SENT A long story')
  // The list counts its scroll position from the newest message: 0 is the bottom, and -600 lies
  // 600 pixels up among the older ones.
  await hook(chat, 'messages').evaluate(list => list.scrollTo(0, -600))
  await hook(chat, 'collapse-button').click()
  await ownerSays(common, 'I see')
  await hook(chat, 'message-popup').click()
  await expect.poll(() => hook(chat, 'messages').evaluate(list => list.scrollTop)).toBe(0)
})

test('older messages that can’t be loaded are asked for with pauses', async () => {
  const host = await startChat()
  const page = await openPage()
  // The pattern ends after "messages", so requests with "?before" aren't caught here. The first
  // page of messages claims that there are more, and asking for those gets a 503.
  await page.route(/\/messages$/, async route => {
    const answer = await route.fetch()
    const found = await answer.json()
    await route.fulfill({ json: route.request().method() === 'GET' ? { ...found, hasMore: true } : found })
  })
  host.fail(/messages\?before/, 503)
  await page.goto(`${host.address}/with-chat`)
  const chat = chatOf(page)
  await hook(chat, 'expand-button').click()
  await say(chat, 'Hello')
  await page.reload()
  await hook(chat, 'expand-button').click()
  await expect.poll(() => host.received(/messages\?before/).length).toBeGreaterThan(0)
  await page.waitForTimeout(2000)
  // Asking again without pauses would bring far more than three requests in these two seconds.
  expect(host.received(/messages\?before/).length).toBeLessThan(4)
  takeConsole()
})

test('cells of a spreadsheet are pasted as text, and a picture as a picture', async () => {
  const { chat, added } = await goOn()
  // Returns what dispatchEvent does: true if the browser may paste as usual, false if the chat has
  // prevented that and taken the paste itself.
  const paste = (text: string) =>
    hook(chat, 'message-input').evaluate(
      (field, { text, bytes }) => {
        const clipboardData = new DataTransfer()
        // Spreadsheets put a picture of the cells beside their text, so both cases carry the
        // picture. Only the text decides: with it nothing is sent, without it the picture is.
        clipboardData.items.add(new File([new Uint8Array(bytes)], 'image.png', { type: 'image/png' }))
        if (text) clipboardData.setData('text/plain', text)
        return field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
      },
      { text, bytes: [...dot.buffer] },
    )
  expect(await paste('Bowl\t12\nCup\t8')).toBe(true)
  expect(await added()).toEqual([])
  expect(await paste('')).toBe(false)
  await hook(chat, 'image-message').waitFor()
})

test('on phones, the open chat of a responsive site fills the window, also when the phone is turned', async () => {
  // The site is changed before the host starts to serve it. It is marked as responsive both in its
  // records and in the theme's data for the chat.
  const host = await startChat(site => {
    const isResponsive = true
    const runningExperiments = { allow_full_screen_on_mobile_devices: 'new' }
    site.records = { rendererModel: { siteMetaData: { isResponsive }, runningExperiments } }
    const { gluedApplication } = site.pages.masterPage!.data.theme_data as Record<string, { style?: object }>
    gluedApplication!.style = { properties: { param_boolean_responsive: 'true' } }
  })
  const { page, chat } = await visit(host, '/', phone)
  await hook(chat, 'expand-button').tap()
  await hook(chat, 'message-input').waitFor()
  const frame = page.locator('#chat-widget iframe')
  for (const [width, height] of [
    [390, 800],
    [800, 390],
  ] as const) {
    await page.setViewportSize({ width, height })
    // The frame follows the window a little later, hence the poll. After the turn it has to
    // measure 800 by 390 from the top left corner.
    await expect.poll(() => frame.boundingBox()).toEqual({ x: 0, y: 0, width, height })
  }
})
