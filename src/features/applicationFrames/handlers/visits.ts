// Applications tell what the visitor does in them.
import { isRecord, own } from '../../../helpers/records'
import { activityAddress, activityParams, activityPayload } from '../../../helpers/visitor/activity'
import { currentUrl, kept, rendererModel, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { instanceOf } from '../../../view-model/site/applicationData'
import type { AppHandlers } from '.'

/**
 * Anything that isn't a record becomes an empty object, so the payload's parts are objects
 * whatever the application sent.
 */
const record = (given: unknown): object => (isRecord(given) ? given : {})

/**
 * Gives failures one form for the application and always rejects. A body that is absent or can't
 * be read leaves responseText undefined. Partial responses are accepted, so that handlers can make
 * up their own failures.
 */
async function refuse(failure: Partial<Response> | undefined): Promise<never> {
  const responseText = await failure?.text?.().catch(() => undefined)
  return Promise.reject({
    status: false,
    response: { status: failure?.status, statusText: failure?.statusText, responseText },
  })
}

/** So many activities of an application can wait. They are sent one after the other. */
const MOST = 50
/**
 * For each application id, the end of its queue and how many activities are in it, including the
 * one being sent.
 */
const lines = kept(() => new Map<unknown, { last: Promise<unknown>; length: number }>())
function inLine<T>(site: ViewerSite, applicationId: unknown, send: () => Promise<T>): Promise<T> {
  const all = site.$read(lines)
  const line = all.get(applicationId) ?? { last: Promise.resolve(), length: 0 }
  all.set(applicationId, line)
  // With 50 in the line, the next one is refused at once with status 429 and is never sent.
  if (line.length === MOST) return refuse({ status: 429, statusText: 'Too Many Requests' })
  line.length++
  const sent = line.last.then(send)
  // The line goes on after a failure, since the error is swallowed here; the caller still gets it
  // through sent. The place is freed only once the request has settled.
  line.last = sent.catch(() => {}).then(() => line.length--)
  return sent
}

export const visits = {
  // Address and payload are built from the session as it is when the application asks, not when
  // its turn comes.
  async postActivity({ site, frame: { application }, data: { activity = {} } }) {
    const { $read } = site
    const { externalBaseUrl: baseUrl, sessionInfo } = $read(viewerModel) ?? {}
    const info = {
      currentUrl: $read(currentUrl),
      hubSecurityToken: sessionInfo?.hs || 'NO_HS',
      metaSiteId: $read(rendererModel).metaSiteId ?? '',
      svSession: sessionInfo?.svSession,
      baseUrl,
    }
    const { details, info: activityInfo, type, contactUpdate } = activity
    const address = activityAddress(
      baseUrl,
      activityParams(info, {
        'application-id': application?.appDefinitionId ?? 'TPA',
        instance: instanceOf($read, application),
      }),
    )
    const payload = activityPayload(info, {
      activityDetails: record(details),
      activityInfo: record(activityInfo),
      activityType: typeof type === 'string' && type ? type : 'TPA',
      contactUpdate: record(contactUpdate),
    })
    const options = { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(payload) }
    const send = (): Promise<unknown> =>
      new Promise((resolve, reject) => site.$call('fetch', address, options, 'json', resolve, reject))
    // A failed request is turned into the refusal form inside the line, so the next activity waits
    // until that is done.
    const answer = await inLine(site, application?.applicationId, () => send().catch(refuse))
    const told = isRecord(answer) ? answer : {}
    // The service's errors may have a good status.
    if (!own(told, 'activityId')) return refuse({ text: async () => JSON.stringify(answer) })
    if (typeof told['userSessionToken'] === 'string')
      site.updateSessionInfoProperty('svSession', told['userSessionToken'])
    return { status: true, response: { activityId: own(told, 'activityId'), contactId: own(told, 'contactId') } }
  },

  /** Visitors who are busy in an application are still visiting the site. */
  reportVisitorActivity: ({ site }) => site.$call('handleBsiActivity'),
  trackEvent({ site, data: { eventName, params, options } }) {
    if (eventName) site.$call('trackEvent', eventName, params, options)
  },
} satisfies Partial<AppHandlers>
