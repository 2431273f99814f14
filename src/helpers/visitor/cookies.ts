// Reads, writes and deletes cookies.
export const parseCookieString = (cookies: string | undefined): Record<string, string> =>
  Object.fromEntries(
    (cookies ?? '')
      .split(';')
      .map(pair => pair.trim())
      .filter(Boolean)
      .map(pair => {
        const [name = '', ...rest] = pair.split('=')
        return [name, rest.join('=')]
      }),
  )

interface CookieOptions {
  domain?: string
  path?: string
  /** In milliseconds. Without it, the cookie lasts until the browser closes. */
  lifetime?: number
  isSecure?: boolean
}

type CookieJar = Pick<Document, 'cookie'>

export function writeCookie(document: CookieJar, name: string, value: string, options: CookieOptions = {}): void {
  const { domain, path = '/', lifetime, isSecure } = options
  const parts = [`${name}=${value}`, `path=${path}`]
  if (domain) parts.push(`domain=${domain}`)
  if (lifetime !== undefined) parts.push(`expires=${new Date(Date.now() + lifetime).toUTCString()}`)
  if (isSecure) parts.push('secure')
  document.cookie = parts.join(';')
}

/**
 * The host and its parent domains, down to two labels. A cookie may have been set for any of them, and doesn't tell
 * which.
 */
export function domainsOf(host: string): string[] {
  const labels = host.split('.')
  return labels.slice(0, Math.max(labels.length - 1, 0)).map((_, index) => labels.slice(index).join('.'))
}

/** Deletes a cookie for all domains, and returns whether it is gone. */
export function deleteCookie(document: CookieJar, name: string, host: string): boolean {
  for (const domain of [undefined, ...domainsOf(host)]) {
    writeCookie(document, name, '', { lifetime: -86_400_000, ...(domain && { domain }) })
  }
  return !Object.hasOwn(parseCookieString(document.cookie), name)
}
