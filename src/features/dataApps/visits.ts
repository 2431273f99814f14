// A visit to a page with parts of older applications: a page, and the rest of its address, which can name a post or a
// tag. The page before stays while the parts' data is on its way, and then everything is in its place at once. A slow
// service must not hold the page, though: after a moment the parts say that they are loading, and the rest stands.
import { nextChance } from '../../helpers/visitor/patience'
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { isInSSR, primaryPage } from '../../view-model/site/site'

/** In milliseconds. About as long as a visitor waits for a page without wondering. */
const PATIENCE = 1_000

export const place = value($ => {
  const { pageId = '', pageAdditionalData = '' } = $(primaryPage) ?? {}
  return `${pageId}/${pageAdditionalData}`
})

/** Where the server drew the page, its parts ask for nothing before the browser has adopted the markup. */
export const mayAsk = value($ => !$(input('ssrModel/isFirstRenderAfterSSR')))

/** After so many milliseconds, a part whose service says nothing offers to ask again. A late answer still counts. */
const SILENCE = 10_000
export function afterSilence(site: ViewerSite, act: () => void): void {
  // The server doesn't wait for so long.
  if (!site.$read(isInSSR)) setTimeout(act, SILENCE)
}

interface Question {
  url: string
  options: RequestInit
  /** Whether somebody still waits for this answer. Who has moved on, or clicked to ask again, doesn't. */
  isWanted(): boolean
  arrived(reply: unknown): void | Promise<void>
  failed(): void
}
/** Asks the service until it answers: a part that failed comes by itself once the network or the service is back. */
export function askService(site: ViewerSite, question: Question, tries = 0): void {
  const { url, options, isWanted, arrived, failed } = question
  const refused = async (error: unknown): Promise<void> => {
    if (!isWanted()) return
    failed()
    const window = site.$read(windowObject) as Window | undefined
    const isFinal = error instanceof Response && error.status < 500
    if (!window || isFinal) return
    await nextChance(window, tries)
    if (isWanted()) askService(site, question, tries + 1)
  }
  const answered = async (reply: unknown): Promise<void> => arrived(reply)
  site.$call('fetch', url, options, 'json', reply => void answered(reply).catch(refused), refused)
}

/** Ends the wait for the data of one feature. The server waits for all data, within its own limit. */
export const waitingLimit = (feature: string) => effect(limitWaiting, $ => !$(isInSSR) && [feature, $(place)])
function limitWaiting(this: ViewerSite, feature: string, visited: string): void {
  const requirement = `${feature}: ${visited}`
  // The visitor may have been here before.
  this.settleRequirement(requirement, undefined)
  setTimeout(() => this.settleRequirement(requirement, true), PATIENCE)
}
