// Beats: short reports of how far the viewer has come, from its first script to a page that can be used.
import { tellParent } from '../../frames/door'
import { queryOf } from '../../helpers/addresses/address'
import type { ExperimentReader } from '../../helpers/visitor/experiments'
import type { QuvBiSession } from '../../page/globals'
import { attemptReport } from './attemptReport'
import { isMaybeBot } from './botProbe'
import { sendInShort, takeEarly } from './early'
import { coinsOf } from './gate'
import { reportPageLeft } from './pageLeft'
import { whenLeaving } from './whenLeaving'

export const BEATS = {
  DONE_WARMUP: { beatNumber: 2, eventName: 'visible' },
  INTERACTIVE: { beatNumber: 3, eventName: 'interactive' },
  PAGE_INTERACTIVE: { beatNumber: 33, eventName: 'page interactive' },
  MAIN_R_LOADED: { beatNumber: 4, eventName: 'main-r executed' },
  PAGE_NAVIGATION: { beatNumber: 101, eventName: 'page navigation start', isPageEvent: true },
  PAGE_NAVIGATION_DONE: { beatNumber: 103, eventName: 'page navigation complete', isPageEvent: true },
} as const

interface BeatOptions {
  pageId?: string | undefined
  pageNumber?: number
  /** The browser session, "id|count". */
  bsi?: string | null | undefined
}
export type ReportBeatEvent = (beat: number, eventName: string, options?: BeatOptions) => void

interface Visit {
  experiments: ExperimentReader
  /** The server takes the visitor for a search engine or another robot. */
  isBot: boolean
}

export function initBeatEvents(window: Window, { isBot }: Visit): ReportBeatEvent {
  const { quvBiSession: session, publicModel } = window
  if (session) {
    session.pn = 1
    Object.assign(session, coinsOf(session))
    session.maybeBot = isBot || window.top !== window.self || isMaybeBot(window)
    followBeats(session)
    keepEarlyReports(session)
    attemptReport(() => sendWhatIsLeft(window))
  }
  // In the editor's preview, the editor waits for these messages.
  if (!publicModel) for (const text of ['dorvoStart', 'viewerStart'] as const) tellParent(window, text)
  return (beat, eventName, { pageId, pageNumber = 1, bsi } = {}) => {
    const visit = bsi ? `&fis=${bsi.split('|')[1] === '1'}&bsi=${bsi}` : ''
    session?.sendBeat?.(beat, eventName, visit + (pageId ? `&pid=${pageId}` : ''), pageNumber)
  }
}

/**
 * Notes on the session record the last beat (`et`) and when the page could first be used (`tti`), for other senders.
 */
function followBeats(session: QuvBiSession): void {
  const { sendBeat } = session
  if (!sendBeat) return
  session.sendBeat = (beat, eventName, extra = '', pageNumber) => {
    session.et = beat
    if (
      beat === BEATS.PAGE_INTERACTIVE.beatNumber ||
      (beat === BEATS.PAGE_NAVIGATION_DONE.beatNumber && !session.tti)
    ) {
      session.tti = Math.round(performance.now())
    }
    sendBeat(beat, eventName, `&isjp=${Number(session.maybeBot)}${extra}`, pageNumber)
  }
}

/** Site code reports its start before the code that sends reports has loaded, so its calls are kept. */
function keepEarlyReports(session: QuvBiSession): void {
  const early: QuvBiSession['earlyReports'] = (session.earlyReports = [])
  for (const name of ['sendBI', 'sendError', 'suspectDeadCode'] as const) {
    session[name] = (...given: unknown[]) => void early.push([name, given])
  }
}

/** When the visitor leaves early, sends the reports that still wait for code. */
function sendWhatIsLeft(window: Window): void {
  const query = queryOf(window.location.search)
  reportPageLeft(window, query)
  whenLeaving(window, () => takeEarly(window, query).forEach(report => sendInShort(window, report)))
}
