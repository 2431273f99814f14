// What tests of the chat do again and again: open both sides, and talk.
import type { FrameLocator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { openPage, serve } from '../../tests/browser'
import type { Host } from '../host'
import { page as pageOf } from '../site/document'
import { exampleSite } from '../site/example'
import { home } from '../site/home'
import { text, words } from '../site/parts'
import type { Site } from '../siteFolder'
import type { ChatSettings } from './chats'

const bytes = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='
/** The smallest picture. */
export const dot = { name: 'dot.png', mimeType: 'image/png', buffer: Buffer.from(bytes, 'base64') }

/** A site with the chat, and a short page to begin at. */
export function siteWithChat(): Site {
  const site = exampleSite({ hasChat: true })
  site.pages['home'] = pageOf(home, [text(words('headingXL', 'What we make'), [0, 80, 400, 60])])
  return site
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
/** What the owner chooses counts for pages that are opened from now on. */
export async function choose(host: Host, settings: Partial<ChatSettings>): Promise<Page> {
  const owner = await openOwner(host)
  for (const [name, isOn] of Object.entries(settings)) await owner.locator(`[name=${name}]`).setChecked(isOn)
  await expect.poll(() => host.received('/chat-web/v1/settings')).toHaveLength(Object.keys(settings).length)
  return owner
}
/** The messages with what became of them. */
export const talk = (place: Page | FrameLocator): Promise<string[]> =>
  hook(place, 'message-row').evaluateAll(rows =>
    rows.map(row => `${(row as HTMLElement).dataset['status']} ${row.lastElementChild!.textContent}`),
  )
export const sent = (...texts: string[]): string[] => texts.map(text => `SENT ${text}`)
