// The canonical address of a page.

const kept = ['lang=', 'lightbox=']

/** Removes the query, except for the language and an open picture, which change the content. */
export function sanitizeUrl(address: unknown): string | undefined {
  if (typeof address !== 'string') return undefined
  // In older addresses, "#!" comes before the page's name.
  const [ofSite = '', ...pages] = address.split(/(?=#!)/)
  const [place = '', query = ''] = ofSite.split('?')
  const pairs = query.split('&').filter(pair => kept.some(start => pair.startsWith(start)))
  return [pairs.length ? `${place}?${pairs.join('&')}` : place, ...pages].join('')
}

export function convertUrlMultilingual(address: unknown, language: string): string {
  if (typeof address !== 'string' || !address) return ''
  const parameter = `lang=${language}`
  const at = address.indexOf('?')
  if (at < 0) return `${address}?${parameter}`
  if (at === address.length - 1) return address + parameter
  return address.includes('lang=') ? address.replace(/lang=[a-zA-Z]*/, () => parameter) : `${address}&${parameter}`
}
