// What reports, logs and outside services may hear of an address: some hold tokens.

/** No values, also of the path, no fragment, no sign-in. A query without "=" may be the value itself. */
export function reportableAddress(address: string): string {
  const [place = '', query = ''] = address.split('#')[0]!.split('?')
  const names = query.split('&').flatMap(pair => /^([^=]+)=+[^=]/.exec(pair)?.[1] ?? [])
  const bare = place
    .replace(/\/\/[^/@]*@/, '//')
    .replace(/=[^/&;]*/g, '')
    .replace(memberToken, '$1***')
    // Mail addresses.
    .replace(/[^/]+/g, part => (/@|%40/.test(part) ? '***' : part))
  return names.length ? `${bare}?${names.join('&')}` : bare
}

/** Who is signed in stands in the path of one request, where others have a word. */
const memberToken = /(\/quv-sm-webapp\/member\/)(?![a-z]+$)[^/]+/i
