// Removes secrets from addresses before they go into reports, logs or to outside services. Some addresses contain
// tokens.

/**
 * The address without fragment, sign-in, and all values in path and query but the public ones. A query without "=" may
 * be a value, so it goes too.
 */
export function reportableAddress(address: string, isPublic: (pair: string) => boolean = () => false): string {
  const [place = '', query = ''] = address.split('#')[0]!.split('?')
  const names = query.split('&').flatMap(pair => (isPublic(pair) ? pair : (/^([^=]+)=+[^=]/.exec(pair)?.[1] ?? [])))
  const bare = place
    .replace(/\/\/[^/@]*@/, '//')
    .replace(/=[^/&;]*/g, '')
    .replace(memberToken, '$1***')
    // Parts that contain a mail address.
    .replace(/[^/]+/g, part => (/@|%40/.test(part) ? '***' : part))
  return names.length ? `${bare}?${names.join('&')}` : bare
}

/**
 * The parts of a query that say from where a visitor comes, and in which language he reads: "utm_source=letter". Of the
 * id of his click on an advertisement, only the name remains: "gclid".
 */
export const isAboutPlace = (pair: string): boolean => /^(?:(?:lang|utm_\w+)=[^=]+|\w{0,3}clk?id|[gw]braid)$/.test(pair)

/** One request has the token of the signed-in member in its path, in a place where others have a word. */
const memberToken = /(\/quv-sm-webapp\/member\/)(?![a-z]+$)[^/]+/i
