// Cookies as the page knows them, changed in one place.
import { deleteCookie, parseCookieString, writeCookie } from '../../helpers/visitor/cookies'
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'

/**
 * Changes cookies in the document and in the model together, so that values computed from the
 * model follow. The model starts from the cookie text of the request, not from the document. Both
 * functions update the model even when there is no window, and then leave the document out.
 */
interface Cookie {
  name: string
  value: string
  /** When it ends. Without it, with the browser. */
  time?: Date | number
  domain?: string
  path?: string
  secure?: boolean
}

export const browserAspect: Aspect<FeskInstance> = {
  name: 'BrowserAspect',
  defaultModel: { cookies: {} },
  functionLibrary: {
    addCookie(this: FeskInstance, { name, value, time, secure = false, ...place }: Cookie): void {
      const document = this.$read(windowObject)?.document
      // The caller gives a moment, the writer takes a duration: a `time` one minute from now
      // becomes about 60000. Without a `time` no lifetime is passed on.
      const lifetime = time === undefined ? {} : { lifetime: Number(time) - Date.now() }
      if (document) writeCookie(document, name, value, { ...place, ...lifetime, isSecure: secure })
      this.addCookie(name, value)
    },
    deleteCookie(this: FeskInstance, { name, ...place }: Omit<Cookie, 'value'>): void {
      const window = this.$read(windowObject)
      if (window) {
        // An expired cookie is written at the caller's own domain and path, since a browser
        // removes a cookie only where those match. The helper then gets the host name for its own
        // removal.
        writeCookie(window.document, name, '', { ...place, lifetime: -1 })
        deleteCookie(window.document, name, window.location.hostname)
      }
      this.addCookie(name, undefined)
    },
  },
  init(instance) {
    instance.setCookies(parseCookieString(instance.$model['requestModel']?.cookie))
  },
}

/** Free pages on phones lie on the body's own colour while something covers them. */
export const siteBackgroundAspect: Aspect<FeskInstance> = {
  name: 'SiteBackgroundAspect',
  functionLibrary: {
    dangerouslyForceBackground(this: FeskInstance, background: string): void {
      const body = this.$read(windowObject)?.document.body
      if (body) body.style.background = background
    },
    dangerouslyDisableForcedBackground(this: FeskInstance): void {
      const body = this.$read(windowObject)?.document.body
      // An empty value removes the inline style, so the style sheets decide the background again.
      if (body) body.style.background = ''
    },
  },
}
