// Notices that the member has logged out elsewhere: in another tab, or before Back brought this page from the browser's
// memory or cache. Then the page is loaded anew, so that nothing on it shows what is for members.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { isLoggedIn } from '../../view-model/site/members'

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

/** Called once a member is signed in. */
export function watchSession(this: ViewerSite): void {
  const window = this.$read(windowObject)!
  const known = last('logOut', window)
  const askServer = (): void =>
    void this.$call('reloadClientSpecMap', () => {
      if (!this.$read(isLoggedIn)) loadAnew(window)
    })
  window.addEventListener('storage', ({ key }) => key === notes.logOut && loadAnew(window))
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return
    if (last('logOut', window) === known) askServer()
    else loadAnew(window)
  })
  const [arrival] = window.performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  // The browser may have taken the page from its cache, as it was then.
  if (arrival?.type === 'back_forward') askServer()
}
