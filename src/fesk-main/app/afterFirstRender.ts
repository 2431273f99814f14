// What begins once the page stands. All of it only answers the visitor, so its code loads right after the first render.
import { ignoreLateClicks } from '../../componentsCore/lateClicks'
import { reportableAddress } from '../../helpers/addresses/reportable'
import { returnWritten } from '../../helpers/visitor/written'
import type { HostInstance } from '../../host-model'
import { resolvedSiteData } from '../../host-model/viewer'
import { moveWindow, scrollPlaceOf } from '../../place/window'
import { answerEarlyClick, answerEarlyPointer, openAnchor } from './earlyClick'
import { leaveFingersWhenEnlarged } from './enlargedPage'
import { foreseePages } from './foresight'
import { keepClearOfHeader, openPlace } from './headerRoom'
import { notePlace } from './historyEntries'
import { visitType } from './historyTable'
import { namePlacesForTabs } from './otherTabs'
import type { EntryState } from './scrollPlace'

/** They begin in this order. */
const starts: readonly ((window: Window, host: HostInstance) => void)[] = [
  notePlace,
  ignoreLateClicks,
  answerEarlyClick,
  returnWritten,
  returnToPlace,
  answerEarlyPointer,
  keepClearOfHeader,
  openPlaceInAddress,
  foreseePages,
  namePlacesForTabs,
  loadRouteCode,
  leaveFingersWhenEnlarged,
  reportOldAddress,
]

/** One that fails is reported, and the others begin all the same. */
export async function answerVisitor(window: Window, host: HostInstance): Promise<void> {
  await host.$call('loadHistory')
  for (const start of starts) {
    try {
      start(window, host)
    } catch (error) {
      host.$model.feskInstance!.$call('captureError', error)
    }
  }
}

/** Safari forgets the visitor's place on a page that was still loading when he left, or that has loaded anew. */
function returnToPlace(window: Window): void {
  window.addEventListener('quv-cut-off', () => {
    // Its own step to the top comes after this, and is noted in the entry.
    const { latestScrollY: top = 0 } = (window.history.state ?? {}) as EntryState
    requestAnimationFrame(() => scrollPlaceOf(window) || moveWindow(window, { top }))
  })
}

function openPlaceInAddress(window: Window, { $model }: HostInstance): void {
  if (isBackAtTop(window)) return
  openAnchor(window, $model.feskInstance)
  openPlace(window)
}
/** Whoever had scrolled up to the top before a reload finds it again, even if the address names another place. */
function isBackAtTop(window: Window): boolean {
  const { latestScrollY } = (window.history.state ?? {}) as EntryState
  return ['reload', 'back_forward'].includes(visitType(window)) && !window.scrollY && !latestScrollY
}

/** Links to a router's pages need this code, and after a release the server no longer has it. */
function loadRouteCode(_: Window, { $read }: HostInstance): void {
  const { routersConfigMap = {} } = $read(resolvedSiteData)
  if (Object.keys(routersConfigMap).length) import('../../host-model/viewer/routeAnswers').catch(() => {})
}

function reportOldAddress({ location, document }: Window, { $model }: HostInstance): void {
  if (!/^#!./.test(location.hash)) return
  const extras = { href: reportableAddress(location.href), referrer: reportableAddress(document.referrer) }
  $model.feskInstance!.$call('captureError', new Error('received hashbang url'), { level: 'warning', extras })
}
