// The advertising pixel. Sites with older addresses use an older one, which only counts visits.
import type { Pixel, ServicePage } from './page'

const isPixelId = (id: string): boolean => Boolean(Number(id))

/** Collects commands until the pixel's script has loaded. */
function createQueue(): Pixel {
  const queue: unknown[] = []
  const send = (...command: unknown[]): void => {
    if (fbq.callMethod) fbq.callMethod(...command)
    else queue.push(command)
  }
  const fbq: Pixel = Object.assign(send, { push: send, loaded: true, version: '2.0', agent: 'plquv', queue })
  return fbq
}

export const pixel = ({ window, hasPlainPaths, after }: ServicePage) => {
  function startOlder(id: string): void {
    if (window._fbq) return
    const commands = Object.assign(
      [
        ['addPixelId', id],
        ['track', 'PixelInitialized', {}],
      ],
      { loaded: true },
    )
    window._fbq = commands
    after('olderFacebookPixel', () => {})
  }
  return {
    start(id: string): void {
      if (!isPixelId(id)) return
      if (!hasPlainPaths) return startOlder(id)
      if (!window.fbq) {
        window.fbq = createQueue()
        window._fbq ??= window.fbq
        after('facebookPixel', () => {})
      }
      window.fbq('init', id)
      window.fbq('track', 'PageView')
    },
    send(type: unknown, name: unknown, data: unknown = {}): void {
      if (hasPlainPaths && typeof type === 'string' && typeof name === 'string') window.fbq?.(type, name, data)
    },
    setAllowed: (_: string, isAllowed: boolean): void => window.fbq?.('consent', isAllowed ? 'grant' : 'revoke'),
  }
}
