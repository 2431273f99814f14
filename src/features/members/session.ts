// Notices that the member has logged out elsewhere, or that somebody else has logged in there: in another tab, or before
// Back brought this page from the browser's memory or cache. Then the page is loaded anew, so that nothing on it shows
// what is for members, or for another one.
import { windowObject } from '../../view-model/input/browser'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { isLoggedIn } from '../../view-model/site/members'
import type { MemberDetails } from '.'
import { fetchMemberDetails } from './details'

/** Where the last log-in and log-out are noted, as times. Other tabs hear of them, and restored pages look them up. */
export const notes = { logIn: 'quv.members.loggedIn', logOut: 'quv.members.loggedOut' }

/** In sandboxed frames, and where the visitor has blocked cookies, access to the storage throws. */
export function last(event: keyof typeof notes, window: Window | undefined): string | null {
  try {
    return window?.localStorage.getItem(notes[event]) ?? null
  } catch {
    return null
  }
}

export function note(event: keyof typeof notes, window: Window | undefined): void {
  try {
    window?.localStorage.setItem(notes[event], String(Date.now()))
  } catch {
    // Then the other tabs only hear of it from the server.
  }
}

function loadAnew({ document, location }: Window): void {
  // Until the new page comes, nothing may be seen.
  document.documentElement.style.display = 'none'
  location.reload()
}

function askServer(site: ViewerSite): void {
  const window = site.$read(windowObject)!
  const { id } = site.$model.SiteMembersAspect.siteMember.details ?? {}
  const compare = (member: MemberDetails | undefined): void => {
    if (id && member?.id && member.id !== id) loadAnew(window)
  }
  site.$call('reloadClientSpecMap', () => {
    if (!site.$read(isLoggedIn)) loadAnew(window)
    // Without an answer, the next request will show who is signed in.
    else void fetchMemberDetails(site, false).then(compare, () => {})
  })
}

/** After so many milliseconds, the session may have expired, and somebody else may sit there. */
const A_WHILE = 10 * 60_000
const lastStep = kept(() => ({ time: Date.now() }))
/** Called with each page to which a member goes. He has written nothing there yet that could be lost. */
export function askAfterAWhile(this: ViewerSite): void {
  const before = this.$read(lastStep)
  const now = Date.now()
  if (now - before.time > A_WHILE) askServer(this)
  before.time = now
}

/** Called once a member is signed in. */
export function watchSession(this: ViewerSite): void {
  const window = this.$read(windowObject)!
  const known = last('logOut', window)
  window.addEventListener('storage', ({ key }) => {
    if (key === notes.logOut) loadAnew(window)
    // When a session has expired, nobody logs out before the next member comes.
    if (key === notes.logIn) askServer(this)
  })
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    if (last('logOut', window) === known) askServer(this)
    else loadAnew(window)
  })
  const [arrival] = window.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  // The browser may have taken the page from its cache, as it was then.
  if (arrival?.type === 'back_forward') askServer(this)
}
