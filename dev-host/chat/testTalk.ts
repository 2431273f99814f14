// What tests of the chat do again and again: open both sides, and talk.
import type { FrameLocator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { fromText } from '../../src/site-widget/messages/message'
import { openPage, serve } from '../../tests/browser'
import type { Host } from '../host'
import { linksTo, siteOf } from '../site/example'
import { guards, secondsPage } from '../site/friends'
import { frameParts } from '../site/master'
import type { Site } from '../siteFolder'
import { type ChatSettings, OWNER } from './chats'
import { signed } from './tokens'

const bytes = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
/** The smallest picture. */
export const dot = { name: 'dot.png', mimeType: 'image/png', buffer: Buffer.from(bytes, 'base64') }

/** A small site with the chat. */
export function siteWithChat(): Site {
  const header = linksTo('home', 'pots')
  const pages = { home: [], pots: [], workshop: [], glazes: [], seconds: secondsPage }
  return { ...siteOf(pages, { header, phone: frameParts().phone!, hasChat: true }), guards }
}
export function startChat(change: (site: Site) => void = () => {}): Promise<Host> {
  const site = siteWithChat()
  change(site)
  return serve({ site, rendersPages: true })
}
export const chatOf = (page: Page): FrameLocator => page.frameLocator('#chat-widget iframe')
export const hook = (place: Page | FrameLocator, name: string) => place.locator(`[data-hook=${name}]`)

export async function openOwner({ address }: Host): Promise<Page> {
  const owner = await openPage()
  await owner.goto(`${address}/chat`)
  return owner
}
export async function visit({ address }: Host, path = '/', options = {}): Promise<{ page: Page; chat: FrameLocator }> {
  const page = await openPage(options)
  await page.goto(`${address}/with-chat?to=${encodeURIComponent(path)}`)
  return { page, chat: chatOf(page) }
}
export async function say(place: Page | FrameLocator, text: string): Promise<void> {
  await hook(place, 'message-input').fill(text)
  await hook(place, 'message-input').press('Enter')
}
/** What the visitor writes reaches the page's storage a moment later. */
export const isKept = (page: Page, text: string): Promise<void> =>
  expect.poll(() => page.evaluate(() => JSON.stringify({ ...localStorage }))).toContain(text)
/** What the owner does without opening his page. */
async function asOwner({ address }: Host, path: string, fields?: object): Promise<unknown> {
  // The next host may have the same address, but not the same connection.
  const headers = { authorization: signed({ userId: OWNER }), connection: 'close' }
  const given = fields && { method: 'POST', body: JSON.stringify(fields) }
  const reply = await fetch(`${address}/_api/chat-web/v1/${path}`, { headers, ...given })
  expect(reply.status).toBe(200)
  return reply.json()
}
/** What he chooses counts for pages that are opened from now on. */
export const choose = (host: Host, settings: Partial<ChatSettings>) => asOwner(host, 'settings', settings)
/** He answers the visitor who was the last to write. */
export async function ownerSays(host: Host, text: string): Promise<void> {
  const { rooms } = (await asOwner(host, 'chatrooms')) as { rooms: { id: string }[] }
  const chatroomId = rooms[0]!.id
  await asOwner(host, `chatrooms/${chatroomId}/messages`, fromText({ chatroomId, text }))
}
/** The messages with what became of them. */
export const talk = (place: Page | FrameLocator): Promise<string[]> =>
  hook(place, 'message-row').evaluateAll(rows =>
    rows.map(row => `${(row as HTMLElement).dataset['status']} ${row.lastElementChild!.textContent}`),
  )
export const sent = (...texts: string[]): string[] => texts.map(text => `SENT ${text}`)
