// The applications installed on the example site, as its table lists them.
import { createHmac } from 'node:crypto'
import type { ApplicationEntry, AppWidgetEntry } from '../../src/page/records'

const secret = 'only the service knows it'

/** A signed record: who the application is, on which site, and for which visitor. Its server checks the signature. */
export function instanceFor(appDefinitionId: string, memberId?: string): string {
  const record = { instanceId: `${appDefinitionId}-1`, appDefId: appDefinitionId, uid: memberId ?? null }
  const payload = Buffer.from(JSON.stringify(record)).toString('base64url')
  return `${createHmac('sha256', secret).update(payload).digest('base64url')}.${payload}`
}

/** Applications are on a server of their own. Here it is ours under its other name, which browsers take for another. */
export const applicationOrigin = (origin: string): string =>
  origin.includes('//localhost')
    ? origin.replace('//localhost', '//127.0.0.1')
    : origin.replace('//127.0.0.1', '//localhost')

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
  widgets: {
    days: widget(origin, 'days'),
    seat: widget(origin, 'seat'),
    courses: {
      ...widget(origin, 'courses'),
      appPage: { id: 'courses', name: 'Courses at the wheel', defaultPage: '', hidden: false },
    },
  },
})
/** A hostile application, for "/stranger". */
export const stranger = (origin: string): ApplicationEntry => ({
  type: 'public',
  applicationId: 12,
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
