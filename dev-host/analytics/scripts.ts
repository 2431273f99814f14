// Stand-ins for the scripts of outside services. Each defines the same names on the window as the real one, sends its
// calls to "/analytics/NAME/told", and can be turned off in the service's own way.
import type { OutsideScript } from '../../src/helpers/outsideServices'
import { type Answer, type Question, Refusal } from '../answers'

const scripts: Readonly<Record<OutsideScript, string>> = {
  googleAnalytics: `
    const waiting = window.ga?.q ?? []
    let id
    window.ga = (command, ...more) => {
      if (command === 'create') id = more[0]
      if (!window['ga-disable-' + id]) tell(command, ...more)
    }
    waiting.forEach(call => window.ga(...call))`,
  olderGoogleAnalytics: `
    const waiting = window._gaq ?? []
    window._gaq = { push: (...commands) => commands.forEach(command => tell(...command)) }
    window._gaq.push(...waiting)`,
  googleTagManager: `
    const list = (window.dataLayer ??= [])
    const hear = record => tell(record.event, record)
    list.forEach(hear)
    list.push = (...records) => {
      records.forEach(hear)
      return Array.prototype.push.apply(list, records)
    }`,
  googleRemarketing: `
    window.google_trackConversion = parameters => tell('conversion', window.google_conversion_id, parameters)`,
  facebookPixel: `
    let isAllowed = true
    window.fbq.callMethod = (command, ...more) => {
      if (command === 'consent') isAllowed = more[0] === 'grant'
      else if (isAllowed) tell(command, ...more)
    }
    window.fbq.queue.splice(0).forEach(call => window.fbq.callMethod(...call))`,
  olderFacebookPixel: `
    window._fbq.push = (...commands) => commands.forEach(command => tell(...command))
    window._fbq.push(...window._fbq.splice(0))`,
  yandexMetrika: `
    class Metrika {
      constructor({ id }) {
        this.id = id
        this.hit(location.pathname)
      }
      hit(address) {
        if (!window['disableYaCounter' + this.id]) tell('hit', this.id, address)
      }
    }
    window.Ya = { Metrika }
    window.yandex_metrika_callbacks.splice(0).forEach(start => start())`,
  // The scripts that draw social buttons only report that they have loaded.
  facebookSdk: `
    tell('ready')`,
  googleApi: `
    tell('ready', window.___gcfg)`,
  lineApi: `
    tell('ready')`,
}

/** The addresses of the stand-ins, for the page's records. Some have several files. */
export const scriptPlaces = (origin: string): Record<string, string> =>
  Object.fromEntries(
    Object.keys(scripts).map(name => {
      const file = /(?:Sdk|Api)$/.test(name) ? '' : '/script.js'
      return [name, `${origin}/analytics/${name}${file}`]
    }),
  )

export function serviceScript(_: Question, name: string): Answer {
  if (!Object.hasOwn(scripts, name)) throw new Refusal(404, `There is no service ${name}.`)
  // Each call waits for the one before it. Beacons may overtake each other.
  const body = `{
    let last = Promise.resolve()
    const tell = (...call) => {
      const question = { method: 'POST', body: JSON.stringify(call), keepalive: true }
      last = last.then(() => fetch('/analytics/${name}/told', question)).catch(() => {})
    }${scripts[name as OutsideScript]}
  }`
  return { type: 'text/javascript', body }
}
