// How site code reaches the code of its owner on the server.
import { toQueryString, toUrl } from '../../helpers/addresses/address'
import { parseCookieString } from '../../helpers/visitor/cookies'

interface BackEnd {
  isPreview: boolean
  /** The signed instance of site code, and the id of its preview. */
  instance: string
  instanceId: string
  codeAppId: string
  cloudDomain: string
  externalBaseUrl: string
  /** The origin of the page. */
  origin: string
  cookies: string
}

export const csrfTokenOf = (cookies: string): string | undefined => parseCookieString(cookies)['XSRF-TOKEN']

/** Only the page's own server gets the visitor's token. In a preview, the code runs on another one. */
export function backEndOf(site: BackEnd) {
  const { isPreview, instance, instanceId, codeAppId, cloudDomain, externalBaseUrl, origin, cookies } = site
  const address = isPreview
    ? instanceId && `//${instanceId}.dev.${cloudDomain}`
    : `${externalBaseUrl}/_api/quv-code-public-dispatcher/siteview`
  const isOwn = toUrl(address, origin)?.origin === origin
  const token = isOwn && csrfTokenOf(cookies)
  return {
    baseUrl: address || null,
    options: { headers: token ? { 'X-XSRF-TOKEN': token } : {} },
    queryParameters: toQueryString({ gridAppId: codeAppId, instance, viewMode: isPreview ? 'preview' : 'site' }),
  }
}
