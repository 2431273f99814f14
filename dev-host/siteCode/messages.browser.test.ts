// Checks what the page does when the hosting service's worker program speaks, message by message.
import { pick, toMerged } from 'es-toolkit'
import type { Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openPage, shared, takeConsole } from '../../tests/browser'
import { SEATS } from '../applications/table'
import { type Host, startHost } from '../host'
import { exampleSite, siteOf } from '../site/example'
import { answerTo, frameCall, type Message, voiceOf } from './messages'

/** The example with little around a few pages. The one with seats has code, too. */
function smallSite() {
  // The tests lead visitors to the empty pages too, such as `/pots` and `/learn`, so these must
  // exist though nothing is on them.
  const site = exampleSite()
  const whole = pick(site.pages, ['order', 'place', 'wheel', 'evenings'])
  const { pages } = siteOf({ home: [], pots: [], learn: [], ana: [], ...whole })
  // Gives the page with seats a script of its own, so that `heardAfter` finds a worker with notes
  // there as well. `toMerged` returns a new object and keeps the other records.
  const pagesPlatformApplications = { wheel: ['quv-code'] }
  return { ...site, pages, records: toMerged(site.records!, { rendererModel: { pagesPlatformApplications } }) }
}

/**
 * One host serves all tests. `void` keeps the hook from returning the host, as vitest takes a
 * returned function for a clean-up.
 */
let host: Host
beforeAll(async () => void (host = await startHost({ site: smallSite() })))
afterAll(() => host.close())

/**
 * These build messages in the name of the page `order`. `console` gets another name here so that
 * it does not hide the global one.
 */
const { call, topic, command, batch, notice, console: write, offer, store } = voiceOf('order')

/** In place of the owner's script: its worker says what the test wants, and notes what it hears. */
const noting = `globalThis.notes = []; addEventListener("message", ({ data }) => notes.push(data))`
/**
 * The route must be in place before the page is opened, or the owner's real script could load
 * first and nothing would be noted. Other addresses serve for a query or another page.
 */
async function openOrder(address = `${host.address}/order`): Promise<Page> {
  const page = await openPage()
  await page.route('**/pages/*.js', route => route.fulfill({ body: noting, contentType: 'text/javascript' }))
  await page.goto(address)
  await page.waitForFunction('window.APP_LOADED')
  return page
}
/** For tests that stay on this page, and leave it as it was for the others. */
const sharedOrder = shared(openOrder)

/** What the page's worker hears after these messages: at least so many, and until a later call is answered. */
async function heardAfter(page: Page, messages: readonly Message[], least = 0): Promise<Message[]> {
  // Only a worker that runs the noting script has `notes`. One that has ended meanwhile makes
  // `evaluate` fail, which counts as a no. If several have notes, the last is taken.
  const notes = await Promise.all(
    page.workers().map(worker => worker.evaluate('Boolean(self.notes)').catch(() => false)),
  )
  // The function runs inside the worker, so it can use nothing from this module. All it needs
  // comes in as the second argument.
  return page.workers()[notes.lastIndexOf(true)]!.evaluate(
    async ([messages, least]) => {
      const { notes: heard } = self as unknown as { notes: Message[] }
      // Empties the very array that the script's listener fills, so that messages from earlier
      // steps do not count.
      heard.length = 0
      for (const message of messages) self.postMessage(message)
      // The extra call at the end has the callbackId `end`, which no test may use itself. Its
      // answer marks that the page has come through the messages before it, and is left out of the
      // result.
      const others = () => heard.filter(({ callbackId }) => callbackId !== 'end')
      const latest = Date.now() + 8000
      // Both counts are equal as long as the answer to `end` is missing. After that, `least` makes
      // it wait for slower messages. After 8 seconds it returns what there is, and the comparison
      // shows what was missing.
      while ((others().length === heard.length || others().length < least) && Date.now() < latest)
        await new Promise(resolve => setTimeout(resolve, 5))
      return others()
    },
    [[...messages, call('getCurrentPageId', undefined, 'end')], least] as const,
  )
}

/**
 * The number of messages in `hears` also serves as the least number to wait for.
 */
type Row = [claim: string, sends: Message[], hears: object[]]
/** Says all this in turn, and compares what the worker hears. */
async function expectAnswers(page: Page, rows: readonly Row[]): Promise<void> {
  const heard: Record<string, object[]> = {}
  // One after the other, not at once: the rows share one array of notes, and many build on what an
  // earlier row has left behind.
  for (const [claim, sends, { length }] of rows) heard[claim] = await heardAfter(page, sends, length)
  // Compares everything in one go, so that a failure shows all rows by their claims. Claims must
  // differ within a test, since a second one of the same name would replace the first.
  expect(heard).toEqual(Object.fromEntries(rows.map(([claim, , hears]) => [claim, hears])))
}
/**
 * For the common case of one call and one answer. The expected answer is built from the message
 * that was sent, so the two cannot drift apart.
 */
const answered = (claim: string, sends: Message, result: unknown, error?: string): Row => [
  claim,
  [sends],
  [answerTo(sends, result, error)],
]

test('calls get their answers, whatever else was said', async () => {
  const page = await sharedOrder()
  const unanswered = 'toQuvDate getCompId isInModal getStyleParams setAppMetadata callOfNextYear'.split(' ')
  // Kept in a constant as three rows need it: its answer comes only when the lightbox closes, and
  // must then carry the callbackId of this call, not that of `closeLightbox`.
  const openLightbox = call('openLightbox', { id: 'evenings', context: { dish: 'Fish & chips' } }, 'lightbox')
  // Written out by hand because it has no contextId, only a workerId.
  const ofApp = { intent: 'QUV_CODE_SITE_API', type: 'getCurrentPageId', callbackId: 'call-2', workerId: 'order' }
  const gone = call('getComponentInfo', undefined, 'gone', 'comp-gone')
  // The order matters at the end: one row opens the lightbox and hears nothing, and the next
  // closes it and hears the answer to the opening. For the missing component only the fact of an
  // answer is checked, not its content.
  await expectAnswers(page, [
    answered('a call without data is answered', call('getCurrentPageId'), 'order'),
    answered('a call that names its page in workerId is answered without contextId', ofApp, 'order'),
    answered('an answer without value is still sent', call('onReady'), null),
    answered('a finished scroll answers null', call('scrollToComponent', { compId: 'price' }), null),
    answered('a component may stand beside the arguments', call('scrollToComponent', undefined, 's', 'price'), null),
    answered('nobody can be read before the log-in', call('smCurrentUser'), null, 'No User is currently logged in'),
    answered('an unknown router is an error', call('getRoutersSiteMap', { prefix: 'old' }), null, 'no such route'),
    answered(
      'a timeline must exist before it plays',
      call('animTimelinePlay', { id: 'line' }),
      null,
      'Timeline play: Timeline not initiated',
    ),
    answered(
      'arguments may be JSON text',
      call('openMessageChannel', JSON.stringify({ appDefinitionId: SEATS })),
      null,
      'DID NOT CREATE MESSAGE CHANNEL',
    ),
    answered(
      'an upload of a component that is gone answers false',
      call('startFileUpload', undefined, 'up', 'comp-gone'),
      false,
    ),
    answered('resetting the consent needs no data', call('resetConsentPolicy'), {}),
    answered('a contact session without svSession comes back', call('crmApplySession', { id: 1 }), { id: 1 }),
    ['calls that nobody answers leave the next one alone', unanswered.map(type => call(type)), []],
    ['a missing component harms no call', [gone], [expect.objectContaining({ callbackId: 'gone' })]],
    ['a call that waits for the visitor holds up no later one', [openLightbox], []],
    [
      'the opener of a lightbox gets what it returns',
      [call('closeLightbox', { returnedData: { ordered: true } })],
      [answerTo(openLightbox, { ordered: true })],
    ],
    [
      'a lightbox that closes while it still loads, and without data, answers its opener',
      [openLightbox, call('closeLightbox')],
      [answerTo(openLightbox, null)],
    ],
  ])
  // Both lightboxes must be gone, as the next tests use the same page.
  expect(await page.getByRole('dialog').count()).toBe(0)
})

test('topics of an application have their arguments in msgData', async () => {
  const page = await sharedOrder()
  // `other` has the same topic name as `cart` but another application, which shows that the name
  // alone does not connect them.
  const [cart, quiet, other] = [topic(SEATS, 'cart'), topic(SEATS, 'quiet'), topic('another-application', 'cart')]
  const subscription = cart.subscribe({ callbackId: 'cart-1' })
  // Without data the event has no such key at all. Values like 0 or null would still be passed on,
  // since only undefined leaves it out.
  const event = (data?: unknown) => ({ ...(data !== undefined && { data }), name: 'cart', origin: expect.any(String) })
  const told = (data?: unknown) => ({
    type: 'invoke_worker_subscribers',
    appDefId: SEATS,
    data: { eventKey: 'cart', eventData: event(data) },
  })
  // Here the key has the prefix with which the subscriber asked, while `told` expects the bare
  // `cart` for live events.
  const past = { eventKey: 'TPA_PUB_SUB_cart', callbackId: 'cart-2', invokePastEvents: true }
  const hide = command('propsChanged', 'price', { isHidden: true }, 'hide')
  const keep = (eventData: number) => cart.publish({ eventData, isPersistent: true })
  // The subscription of the first row lasts until the fifth ends it. That is why `keep(1)` and
  // `keep(2)` bring no live messages later, but only the list for `cart-2`. The events 2 to 4 are
  // not in that list, as they were not published as persistent.
  await expectAnswers(page, [
    ['an event comes back under the bare name', [subscription, cart.publish({ eventData: 2 })], [told(2)]],
    ['an event may have no data', [cart.publish()], [told()]],
    ['a topic of one application is unknown to the others', [other.publish({ eventData: 1 })], []],
    [
      'topics overtake commands that were sent before',
      [hide, cart.publish({ eventData: 3 })],
      [told(3), answerTo(hide, { command: 'propsChanged', compId: 'price' })],
    ],
    ['a subscription ends with its call', [cart.unsubscribe(), cart.publish({ eventData: 4 })], []],
    ['no kept events, no message', [quiet.subscribe({ callbackId: 'quiet-1', receivePastEvents: true })], []],
    [
      'a late subscriber gets the kept events in one list, under the key as it asked for it',
      [keep(1), keep(2), cart.subscribe({ callbackId: 'cart-2', receivePastEvents: true })],
      [{ type: 'invoke_worker_subscribers', appDefId: SEATS, data: { ...past, eventDataArray: [event(1), event(2)] } }],
    ],
  ])
  // Ends the second subscription and shows the price again, for the next test on the shared page.
  await heardAfter(page, [cart.unsubscribe(), command('propsChanged', 'price', { isHidden: false })])
})

test('changes of components are made, and only those that somebody waits for are answered', async () => {
  // A page of its own, because this test changes the text of the price and registers a click on
  // it.
  const page = await openOrder()
  const hide = command('propsChanged', 'price', { isHidden: true }, 'hide')
  const isDone = answerTo(hide, { command: 'propsChanged', compId: 'price' })
  const setText = (text: string) => command('dataChanged', 'price', { text: `<p>${text}</p>` })
  // The repeated notice is intended: the console check below expects one line for it, not two.
  const unknown = [
    notice('noticeOfNextYear'),
    notice('noticeOfNextYear'),
    { intent: 'INTENT_OF_NEXT_YEAR', contextId: 'order' },
    { intent: 'QUV_CODE_SSR', contextId: 'order' },
  ]
  const without = [
    command('stateChanged', 'price', { open: true }),
    command('dataChanged', 'comp-gone', { label: 'Cod' }),
  ]
  const dance = command('executeBehavior', 'pot', { type: 'comp', name: 'dance', targetId: 'pot' }, 'dance')
  const onClick = { eventType: 'click', contextId: 'order', callbackId: 'click-1' }
  // The rows build on each other. The first ones hide the price, and the batch shows it again,
  // replaces the text "one" by "two" and registers the click that is made below. In the last row
  // the number 3 comes back as the text "3".
  await expectAnswers(page, [
    ['a change of properties is answered once it can be seen', [hide], [isDone]],
    [
      'what has no effect leaves the next command alone',
      [...without, ...unknown, write(), write('Fish'), hide],
      [isDone],
    ],
    [
      'a component says that it does not know a behaviour',
      [dance],
      [answerTo(dance, null, 'The component "pot" knows no behavior "dance".')],
    ],
    ['nobody waits for a change without callbackId', [setText('one')], []],
    [
      'a batch names components and kinds, and an unknown kind spoils nothing',
      [
        batch({
          pot: { motion: { speed: 2 }, layout: { x: 5 } },
          price: { data: { text: '<p>two</p>' }, props: { isHidden: false }, registerEvent: [onClick] },
        }),
      ],
      [],
    ],
    [
      'every worker learns what one of them stored, as text',
      [store('localStorage', 'visits', 3)],
      [{ type: 'storageWasUpdated', storageValue: '{"local":{"visits":"3"},"session":{},"memory":{}}' }],
    ],
  ])
  // Four unknown messages lead to two lines: the notice is reported once though it came twice, and
  // `QUV_CODE_SSR` is passed over in silence.
  expect(takeConsole()).toEqual([
    'not implemented QUV_CODE noticeOfNextYear',
    'not implemented INTENT_OF_NEXT_YEAR undefined',
  ])
  const price = page.locator('#price')
  expect(await price.textContent()).toBe('two')
  // Listening and clicking must run together. With `least` at 1 the listener waits for the event,
  // so awaiting it before the click would only use up its 8 seconds.
  const [heard] = await Promise.all([heardAfter(page, [], 1), price.getByText('two').click()])
  // The callbackId is the one that the batch registered; it tells the worker which handler to run.
  const run = { type: 'quv_code_run_user_function', contextId: 'order', callbackId: 'click-1', compId: 'price' }
  const event = expect.objectContaining({ action: 'click', nativeEvent: expect.any(Object) })
  expect(heard).toEqual([{ intent: 'QUV_CODE', ...run, event }])
})

test('an application’s interface in the worker can be reached by other windows', async () => {
  const page = await sharedOrder()
  const api = `viewer_platform_public_api_${SEATS}_order`
  // After the offer the page asks the worker for its interface by a name made of the application's
  // id and the page's. The worker's reply follows in the next step.
  expect(await heardAfter(page, [offer(SEATS)], 1)).toEqual([{ wants: api }])
  await heardAfter(page, [{ offers: api, functions: ['seat'] }])
  // The window posts to itself here, so the listener also hears its own `wants`. It resolves only
  // on a message with `offers`, and is added before the question so that it cannot miss the
  // answer.
  const found = page.evaluate(async wants => {
    const answer = new Promise(resolve => addEventListener('message', ({ data }) => data.offers && resolve(data)))
    postMessage({ wants })
    return answer
  }, api)
  expect(await found).toEqual({ offers: api, functions: ['seat'] })
})

/** What the worker's program reads of the first messages, by their path. "*" stands for each entry. */
const firstMessages = {
  quv_code_worker_bootstrap: 'fetchScriptsCount isFesk bootstrapArguments pageId isPopup',
  'quv_code_worker_bootstrap.bootstrapArguments':
    'sdkParameters debug dorvoVersion quvCodeBase namespacesSdkSource externalComponentsSource applications ' +
    'quvCodeNamespacesAndVornashSupportSource openExperiments isDebug csrfToken biSessionData',
  quv_code_worker_load:
    'applications vornashArguments commonConfig routersMap sdkParameters biSessionData workerId rgi quvCode storage ' +
    'openExperiments csrfToken livePreviewMode shouldSendMoreThanOnce doNotLoadUserCode',
  'quv_code_worker_load.rgi':
    'appStudioWidgetData appsData appStudioWidgetsStructureUrl appStudioWidgetsGhostStructures ' +
    'appStudioWidgetsGhostControllers isMobileFriendly lightboxContext multilingualInfo sessionInfo siteRevision ' +
    'siteMemberData seo deviceType navigation contextId regionalSettings consentData routerData',
  'quv_code_worker_load.vornashArguments': 'baseUrl options queryParameters',
  quv_code_worker_init: 'id apps livePreviewMode shouldSendMoreThanOnce livePreviewOptions',
  quv_code_worker_start: 'id context livePreviewMode shouldSendMoreThanOnce',
  'quv_code_worker_start.context':
    'EventTypes appStudioWidgetData eventHandlers pageData seo siteStructure renderType connections components ' +
    'componentsScopes scopesHierarchy',
  'quv_code_worker_start.context.components.*':
    'parent type state layout design isDisplayed id data style fullData props children displayedRoot events ' +
    'displayedOnlyComponents',
}

test('the worker gets its first messages in their order, with all that its program reads', async () => {
  const page = await openPage()
  // Replaces the worker's whole program by one that just takes notes. As the real one is not there
  // to report `widget_ready`, this does so after half a second.
  const program = `self.notes = []; onmessage = ({ data }) => notes.push(data)
    setTimeout(() => postMessage({ intent: 'QUV_CODE', type: 'widget_ready', contextId: 'order' }), 500)`
  await page.route('**/fesk-worker.js', route => route.fulfill({ body: program, contentType: 'text/javascript' }))
  await page.goto(`${host.address}/order`)
  await page.waitForFunction('window.APP_LOADED')
  // All workers run the same program, but not each has to get messages. The first with any notes
  // is the one to look at.
  const all = await Promise.all(page.workers().map(worker => worker.evaluate('notes')))
  const heard = (all as Message[][]).find(({ length }) => length > 0)!
  const first = heard.filter(({ type }) => Object.hasOwn(firstMessages, type!))
  // Paths without a dot are the types of the messages. Their order in `firstMessages` is the
  // expected order, so its entries must not be sorted, and a type that arrives twice fails as
  // well.
  expect(first.map(({ type }) => type)).toEqual(Object.keys(firstMessages).filter(path => !path.includes('.')))
  const lacks = Object.entries(firstMessages).flatMap(([path, names]) => {
    const [type, ...steps] = path.split('.')
    const message: unknown = first.find(message => message.type === type)
    // Follows the path from the message down. For `quv_code_worker_start.context.components.*` the
    // list goes from the message to its context, to the components, and then to every single
    // component.
    const records = steps.reduce(
      (found: any[], step) => found.flatMap(record => (step === '*' ? Object.values(record) : [record[step]])),
      [message],
    )
    // A name must be present in all records found, but its value may be undefined. What is missing
    // is listed with its full path, so that a failure says where to look.
    return names.split(' ').flatMap(name => (records.every(record => name in record) ? [] : [`${path}.${name}`]))
  })
  expect(lacks).toEqual([])
})

test('a widget that is drawn in the page asks like one in a frame', async () => {
  const page = await openOrder(`${host.address}/wheel`)
  const sectionIdentifier = { sectionId: 'courses' }
  // `seats-wheels` is the id that `seatsWidget` gives the last widget on the wheel page. The call
  // comes in that component's name.
  await heardAfter(page, [frameCall('navigateToSectionPage', 'seats-wheels', { sectionIdentifier })])
  await page.waitForURL('**/learn')
})

/**
 * The third entry is the address behind the host's, with the query if there is one.
 */
const places: [claim: string, link: object, leadsTo: string][] = [
  ['a page is named by its id', { type: 'PageLink', pageId: 'pots' }, '/pots'],
  ['an id from component data begins with "#"', { type: 'PageLink', pageId: '#pots' }, '/pots'],
  ['frames wrap the link', { link: { type: 'PageLink', pageId: 'pots' } }, '/pots'],
  ['a lone "#" is the main page', { type: 'PageLink', pageId: '#' }, '/'],
  ['an unknown page keeps the visitor here', { type: 'PageLink', pageId: 'deleted' }, '/order'],
  ['a link without page changes the query', { type: 'PageLink', queryParams: { size: 'xl' } }, '/order?size=xl'],
  ['an anchor without page is on this page', { type: 'AnchorLink', anchorDataId: 'SCROLL_TO_TOP' }, '/order'],
  ['a router link has no page', { type: 'DynamicPageLink', routerId: 'members', innerRoute: 'ana' }, '/members/ana'],
]
test.each(places)('site code leads on: %s', async (_, link, leadsTo) => {
  // Links that end at `/order` leave the page as it was, so they can use the shared one. The
  // others move away or change the query and need their own.
  const page = await (leadsTo === '/order' ? sharedOrder() : openOrder())
  await heardAfter(page, [call('navigateTo', link)])
  // Navigation takes a while after the message, so the address is asked for again until it fits.
  await expect.poll(() => page.url().slice(host.address.length)).toBe(leadsTo)
  // Who has misspelt a page's name must find out why nothing happens.
  const isMisspelt = 'pageId' in link && link.pageId === 'deleted'
  await expect.poll(takeConsole).toEqual(isMisspelt ? ['There is no page "deleted".'] : [])
})

test('site code changes the query step by step, and no step undoes the one before', async () => {
  const page = await openOrder(`${host.address}/order?pot=jug`)
  // All three are sent without a pause. From `pot=jug` the query becomes `pot=jug&glaze=milk`,
  // then `glaze=milk`, then `glaze=milk&size=xl`. If each step started from the query at the
  // beginning, the last would bring `pot` back and lose `glaze`.
  await heardAfter(page, [
    call('addQueryParams', { glaze: 'milk' }),
    call('removeQueryParams', ['pot']),
    call('addQueryParams', { size: 'xl' }),
  ])
  await expect.poll(() => new URL(page.url()).search).toBe('?glaze=milk&size=xl')
  await heardAfter(page, [call('removeQueryParams', ['glaze'])])
  await expect.poll(() => new URL(page.url()).search).toBe('?size=xl')
})

test('after Back, a change of the query leaves the visitor where he has scrolled', async () => {
  const page = await openOrder()
  // `instant` rules out smooth scrolling, which would still be on its way when the next step
  // begins.
  await page.evaluate(() => scrollTo({ top: 40, behavior: 'instant' }))
  await page.evaluate(() => window.feskInstance.$call('navigateTo', { pageId: 'place' }))
  await page.waitForURL('**/place')
  // Waits until the new page is at its top, so that the 40 after going back is really a restored
  // position and not a leftover.
  await page.waitForFunction(() => scrollY === 0)
  await page.goBack()
  await page.waitForFunction(() => scrollY === 40)
  // Must differ from both 0 and 40: a jump to the top or to the position restored by Back would
  // then show.
  await page.evaluate(() => scrollTo({ top: 200, behavior: 'instant' }))
  await heardAfter(page, [call('addQueryParams', { glaze: 'milk' })])
  await page.waitForURL('**/order?glaze=milk')
  // A wrong jump could come after the address has changed, and there is no event for its absence,
  // so the test gives it some time.
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => scrollY)).toBe(200)
})
