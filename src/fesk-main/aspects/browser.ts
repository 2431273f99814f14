// Cookies as the page knows them, changed in one place.
import { deleteCookie, parseCookieString, writeCookie, type CookieOptions } from '../../coreUtils/cookies'
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/browser'

export const browserAspect: Aspect<FeskInstance> = {
  name: 'BrowserAspect',
  defaultModel: { cookies: {} },
  functionLibrary: {
    addCookie(this: FeskInstance, { name, value, ...options }: CookieOptions & { name: string; value: string }): void {
      const document = this.$read(windowObject)?.document
      if (document) writeCookie(document, name, value, options)
      this.addCookie(name, value)
    },
    deleteCookie(this: FeskInstance, { name }: { name: string }): void {
      const window = this.$read(windowObject)
      if (window) deleteCookie(window.document, name, window.location.hostname)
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
      if (body) body.style.background = ''
    },
  },
}
