// The applications installed on the example site, as its table lists them.
import { createHmac } from 'node:crypto'
import type { ApplicationEntry, AppWidgetEntry, MetaSiteEntry } from '../../src/page/records'
import { dates } from '../site/dates'

const secret = 'only the service knows it'

/** A signed record: who the application is, on which site, and for which visitor. Its server checks the signature. */
export function instanceFor(appDefinitionId: string, memberId?: string): string {
  const signDate = new Date().toISOString()
  const record = { instanceId: `${appDefinitionId}-1`, appDefId: appDefinitionId, uid: memberId ?? null, signDate }
  const payload = Buffer.from(JSON.stringify(record)).toString('base64url')
  return `${createHmac('sha256', secret).update(payload).digest('base64url')}.${payload}`
}

const HOURS = 4
/** The site's own entry. It says when all instances expire, and lets the page renew them. */
export const metaSite = (metaSiteId: string, memberId?: string): MetaSiteEntry => ({
  type: 'metasite',
  applicationId: -666,
  metaSiteId,
  appDefId: 'meta-site',
  appDefinitionId: 'meta-site',
  instance: instanceFor('meta-site', memberId),
  expirationDate: new Date(Date.now() + HOURS * 3_600_000).toISOString(),
})

/** Applications are on a server of their own. Here it is ours under its other name, which browsers take for another. */
export const applicationOrigin = (origin: string): string =>
  origin.includes('//localhost')
    ? origin.replace('//localhost', '//127.0.0.1')
    : origin.replace('//127.0.0.1', '//localhost')

const nextEvenings = `Seats at the wheel: ${dates.map(([day, , free]) => `${day}, ${free} free`).join('; ')}.`
/** Visitors choose a seat at the potter's wheel. */
export const SEATS = 'seats-at-the-wheel'
export const seats = (origin: string, memberId?: string): ApplicationEntry => ({
  type: 'public',
  applicationId: 10,
  appDefinitionId: SEATS,
  appDefinitionName: 'Seats at the wheel',
  instance: instanceFor(SEATS, memberId),
  instanceId: `${SEATS}-1`,
  appFields: null,
  permissions: { revoked: false },
  appWorkerUrl: `${applicationOrigin(origin)}/applications/seats/memory`,
  widgets: {
    // Search engines don't see into frames.
    days: { ...widget(origin, 'days'), componentFields: { useSsrSeo: true, tags: { description: nextEvenings } } },
    seat: widget(origin, 'seat'),
    // This one is drawn in the page.
    wheels: {
      widgetId: 'wheels',
      widgetUrl: '',
      published: true,
      componentFields: { componentUrl: `${origin}/applications/seats/wheels.js` },
    },
    courses: {
      ...widget(origin, 'courses'),
      appPage: { id: 'courses', name: 'Courses at the wheel', defaultPage: '', hidden: false },
    },
  },
})
/** A hostile application, for "/stranger". */
export const stranger = (origin: string): ApplicationEntry => ({
  type: 'public',
  applicationId: 14,
  appDefinitionId: 'stranger',
  appDefinitionName: 'A stranger',
  instance: instanceFor('stranger'),
  instanceId: 'stranger-1',
  appFields: null,
  permissions: { revoked: false },
  widgets: { stranger: widget(origin, 'stranger', '/applications/stranger') },
})

function widget(origin: string, widgetId: string, path = `/applications/seats/${widgetId}`): AppWidgetEntry {
  const address = applicationOrigin(origin) + path
  return { widgetId, widgetUrl: address, mobileUrl: address, published: true, mobilePublished: true }
}
