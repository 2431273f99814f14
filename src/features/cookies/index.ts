// The functions that change cookies, and the state that holds them.
import { deleteCookie, parseCookieString, writeCookie } from '../../helpers/visitor/cookies'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'

interface Cookie {
  name: string
  value: string
  /** When the cookie expires. By default, when the browser closes. */
  time?: Date | number
  domain?: string
  path?: string
  secure?: boolean
}

export const cookies = feature({
  state: { cookies: {} as Record<string, string | undefined> },
  setters: { setCookies: 'cookies', addCookie: 'cookies/*' },
  functions: {
    // Changes both the browser's cookie and the state. Without a document, as on a server, only
    // the state changes.
    addCookie({ name, value, time, secure = false, ...place }: Cookie): void {
      const document = this.$read(windowObject)?.document
      // The expiry becomes a duration in milliseconds from now: a time one minute ahead gives
      // about 60000, a past one a negative number.
      const lifetime = time === undefined ? {} : { lifetime: Number(time) - Date.now() }
      if (document) writeCookie(document, name, value, { ...place, ...lifetime, isSecure: secure })
      this.addCookie(name, value)
    },
    deleteCookie({ name, ...place }: Omit<Cookie, 'value'>): void {
      const window = this.$read(windowObject)
      if (window) {
        // A browser removes a cookie only if domain and path match those it was set with, so the
        // caller's place is passed on.
        writeCookie(window.document, name, '', { ...place, lifetime: -1 })
        deleteCookie(window.document, name, window.location.hostname)
      }
      // The name stays in the state with the value undefined.
      this.addCookie(name, undefined)
    },
  },
  init(instance) {
    instance.setCookies(parseCookieString(instance.$model.requestModel?.cookie))
  },
})
