// What the running test has opened. Each test file gets a copy of `browser.ts` of its own, but what several files share,
// such as `dev-host/chat/testTalk.ts`, keeps the copy of the first one. All copies use these lists, so that every page is
// returned after its test.
import type { Page } from 'playwright-core'

export const written: string[] = []
export const pages: Page[] = []
export const sharedPages = new Set<Page>()
/** Where earlier tests have served their sites. Browsers know code by its address, so the next site gets the same. */
export const freePorts: number[] = []
