// The small services of the hosting service that the viewer calls. They answer as if everything worked.
import { own } from '../src/helpers/records'
import type { ApplicationEntry, DataItem } from '../src/page/records'
import { serviceScript } from './analytics/scripts'
import { type Answer, json, type Question, Refusal } from './answers'
import { servedModule } from './components/route'
import { postCounters, shareIcon } from './lists/counters'
import { answerLists, descriptor, designedLists, relatedPosts } from './lists/service'
import { memberPage } from './members/pages'
import { answerMembers, authorizedPages, dynamicModel, openPage } from './members/service'
import { pageRecords } from './records'
import { firingDocument } from './site/firing'
import { viewerTexts } from './viewerTexts'

/**
 * `rest` is the first group that the address captures, or an empty string if it captures nothing.
 * Unlike the routes in routes.ts, a service can't return a promise.
 */
type Service = [address: RegExp, answer: (question: Question, rest: string) => Answer]

/**
 * The first matching address wins, so order matters: a script under `/analytics/` must meet its
 * own pattern before the general one, which would answer it with an empty 204. Requests reach this
 * table through the last pattern of routes.ts. The `/unpkg/` addresses are not among that
 * pattern's prefixes and get through by their file extension, so a new service needs a path that
 * it lets through too.
 */
const services: Service[] = [
  [/^\/_api\/(v2\/)?dynamicmodel$/, dynamicModel],
  [/^\/_api\/cookie-consent-policy\/v1\/consent-policies$/, saveConsent],
  [/^\/_api\/quv-sm-webapp\/(.+)$/, answerMembers],
  [/^\/api\/quv-sm\/v1\/authorize\//, authorizedPages],
  [/^\/_api\/protected-pages$/, openPage],
  [/^\/_api\/member-pages\/pages$/, memberPage],
  [/^\/_api\/members-groups-web\//, () => json({ groups: [] })],
  [
    /^\/_api\/app-integration-bus-web\//,
    ({ query }) => json({ activityId: query['activity-id'], contactId: 'contact-1' }),
  ],
  [/^\/_api\/quv-contacts-webapp\/v3\/contacts$/, () => json({ contact: { id: 'contact-1' } })],
  [/^\/_api\/application-tags$/, applicationTags],
  [/^\/site-assets\/pages\/pages\/drapel$/, () => json({ css: '' })],
  // Where a language has no texts here, the viewer uses its English ones.
  [/\/dorvo_viewer_([\w-]+)\.json$/, (_, language) => json(viewerTexts[language] ?? {})],
  [
    /^\/site-assets\/pages\/pages\/remoteWidgetStructureBuilder$/,
    ({ query }) => json(firingDocument(query['viewMode'])),
  ],
  [/^\/apps\/lists\/1\/posts\/(?:permalink\/)?related$/, relatedPosts],
  [/^\/apps\/lists\/1\/(\w+)$/, answerLists],
  [/^\/apps\/appBuilder\/1\/viewer\/GetAppPartData$/, designedLists],
  [/\/static\/quvapps\/apps\/(\w+)\/descriptor\.json$/, descriptor],
  [/^\/_api\/blog-social-counters\/query-post\/$/, postCounters],
  [/^\/_api\/blog-social-counters\/collector\/$/, () => json({})],
  [/\/viewer\/new-blog-social-icons\/([\w-]+)\.svg$/, shareIcon],
  // Delivery networks answer with their name.
  [
    /^\/cdn_detect$/,
    () => ({ status: 204, headers: { 'CDN-seen': 'development', 'access-control-expose-headers': 'CDN-seen' } }),
  ],
  [/^\/analytics\/(\w+)\/.+\.js$/, serviceScript],
  [/^\/services\/quv-ui-dorvo\/[^/]+\/(\w+)\.bundle\.min\.js$/, servedModule],
  [/^\/unpkg\/([\w-]+)@(?:[\d.]+|latest)\/(?:dist|build)\/[\w.-]+\.js$/, servedModule],
  [/^\/analytics\//, () => ({ status: 204 })],
  [/^\/bi\//, () => ({ status: 204 })],
  [/^\/errors\/api\/\d+\/envelope\/$/, () => json({})],
]

/**
 * Walks the table from the top and lets the first match answer. The patterns have no `g` flag, so
 * they keep no position between requests.
 */
export function serve(question: Question): Answer {
  for (const [address, answer] of services) {
    const found = address.exec(question.path)
    // Answers under `/api/` and `/_api/` count as personal, which makes send.ts mark them
    // `no-store`. The service's own answer is spread last, so an `isPersonal` in it wins over this
    // default.
    if (found) return { isPersonal: /^\/_?api\//.test(question.path), ...answer(question, found[1] ?? '') }
  }
  // The last route sends every unmatched path with a file extension here, so a missing file gets a
  // 404 instead of a page of the site.
  throw new Refusal(404, `No service answers at ${question.path}.`)
}

/**
 * The consent categories, with their keys in the cookie. A category that isn't listed here still
 * comes back in the answer to the browser, but is not stored.
 */
const consentKeys = {
  functional: 'func',
  analytics: 'anl',
  advertising: 'adv',
  dataToThirdParty: 'dt3',
  essential: 'ess',
}

/** Tells search engines what applications in iframes show: their widgets' entries in the table have `tags` and `markup`. */
function applicationTags(question: Question): Answer {
  const { tpaDataRequests } = JSON.parse(question.body) as {
    tpaDataRequests: { component: { id: string }; dataNode: Partial<DataItem> }[]
  }
  const apps = pageRecords(question.site, question).rendererModel.clientSpecMap
  // Each request gets an entry, even if its application or widget is unknown. Both values are then
  // undefined, and JSON leaves them out.
  const entries = tpaDataRequests.map(({ component, dataNode: { applicationId, widgetId } }) => {
    const app = own(apps, String(applicationId)) as ApplicationEntry | undefined
    const { tags: meta, markup: html } = app?.widgets[String(widgetId)]?.componentFields ?? {}
    return [component.id, { compData: { meta, html } }]
  })
  // Entries are keyed by component, so of two requests for the same component the later one
  // counts.
  return json({ applicationsSeoData: Object.fromEntries(entries), status: 200 })
}

/** Stores the visitor's consent in a cookie, which only the server writes. */
function saveConsent({ body }: Question): Answer {
  // This throws for an unusable body, before any cookie is prepared.
  const policy = readPolicy(body)
  const timestamp = new Date().toISOString()
  // A category that the policy doesn't mention counts as refused: `{functional: true}` gives
  // `func` 1 and 0 for the other four.
  const choices = Object.entries(consentKeys).map(([category, key]) => [key, policy[category] ? 1 : 0])
  // The time is in whole minutes, so 150,000 ms would become 2. JSON has quotes and commas, which
  // a cookie's value may not contain, hence the encoding.
  const value = encodeURIComponent(
    JSON.stringify({ ...Object.fromEntries(choices), ts: Math.floor(Date.now() / 60_000) }),
  )
  // The cookie lasts 365 days, in seconds, and goes with requests for any path.
  const headers = { 'set-cookie': `consent-policy=${value}; Path=/; Max-Age=31536000` }
  return json({ consent: { policy, timestamp } }, { headers })
}

/**
 * Broken JSON and a body of `null` both throw inside the `try`, and a policy of the wrong type
 * falls through it, so all of them end in the same 400. The values within the policy are not
 * checked.
 */
function readPolicy(body: string): Record<string, boolean> {
  try {
    const { policy } = JSON.parse(body)
    // `typeof null` is also `object`, so the second condition is needed.
    if (typeof policy === 'object' && policy) return policy
  } catch {
    // The refusal below tells what the body should be.
  }
  throw new Refusal(400, 'The body must be {"policy": {...}}.')
}
