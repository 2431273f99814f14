/*
 * Checks the adapter from outside, through its public api and a minimal page. The table test
 * registers one service, reports one event and compares the calls that the service receives. The
 * two tests after it cover what the table cannot show: how services are registered and kept apart
 * when one throws, and how the owner's code registers callbacks and reports events of its own. A
 * new page comes before each test, since the adapter and its registrations belong to the page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type AnalyticsAdapter, type AnalyticsChannel, adapterOf, type TrackOptions } from '.'

interface Page extends EventTarget {
  onQuvDevelopersAnalyticsReady?(): void
  quvDevelopersAnalytics?: {
    register(key: string, callback: unknown): void
    triggerEvent(event: string, fields?: object): void
  }
}
let page: Page
let adapter: AnalyticsAdapter
beforeEach(() => {
  page = Object.assign(new EventTarget(), { location: { href: 'https://bakery.example/' } })
  // Adapters are kept by window object. With a shared page a second service of the same name would
  // be ignored, and the calls would go to the list of an earlier test.
  adapter = adapterOf(page as unknown as Window)
})

/** The calls that the service of this name gets for an event. */
function called(name: string, event: string, fields: Record<string, unknown>, options?: TrackOptions): unknown[][] {
  const calls: unknown[][] = []
  // The name selects the adapter's own table, so no events are given here. The trackingId comes
  // back in the gtag row as "G-1".
  adapter.api.init([{ name, report: (...call) => void calls.push(call), config: { trackingId: 'G-1' } }])
  // Reporting is synchronous, so the list is complete when it is returned.
  adapter.api.trackEvent(event, fields, options)
  return calls
}

/**
 * The price is a text on purpose: Facebook's row expects it unchanged, while biAnalytics expects
 * the number 125000.
 */
const cup = { id: 'c1', name: 'Cup', price: '12.5', currency: 'EUR' }
/**
 * The second product has no quantity and counts as one. Facebook's row therefore expects 3 items
 * and a value of 10 × 2 + 5 × 1 + 1.5 tax = 26.5.
 */
const order = {
  id: 'o1',
  tax: '1.5',
  origin: 'Shop',
  contents: [
    { id: 'a', price: 10, quantity: 2, currency: 'EUR' },
    { id: 'b', price: 5 },
  ],
}
const managed = { reportToManagedChannels: true }
/**
 * Custom dimensions run from 1 to 200, so the gtag row keeps dimension3 and loses dimension201.
 */
const view = { pagePath: '/pots', pageTitle: 'Pots', pageId: 'p1', pageNumber: 2, dimension3: 'x', dimension201: 'y' }

// Each row holds service, event, fields, expected calls and perhaps options. A call is the list of
// its arguments, so `[]` means that the service was not called, and `[[]]` that it was called once
// without arguments. In the AddToCart row for googleAnalytics the empty brand disappears but
// position 0 stays, because zero counts as a filled value. The CheckoutStep row names no step and
// gets 3.
test.each<[string, string, Record<string, unknown>, unknown[][], TrackOptions?]>([
  [
    'facebookPixel',
    'ViewContent',
    cup,
    [
      [
        'track',
        'ViewContent',
        { content_name: 'Cup', value: '12.5', currency: 'EUR', content_type: 'product', content_ids: ['c1'] },
      ],
    ],
  ],
  [
    'facebookPixel',
    'Purchase',
    order,
    [
      [
        'track',
        'Purchase',
        {
          id: 'o1',
          value: '26.5',
          num_items: 3,
          currency: 'EUR',
          content_ids: ['a', 'b'],
          content_type: 'product',
          contents: [
            { id: 'a', price: 10, quantity: 2, currency: 'EUR', item_price: 10 },
            { id: 'b', price: 5, quantity: 1, item_price: 5 },
          ],
        },
      ],
    ],
  ],
  ['facebookPixel', 'PageView', view, []],
  [
    'facebookPixel',
    'CustomEvent',
    { event: '', eventAction: 'Fired', size: 3 },
    [['trackCustom', 'Fired', { size: 3 }]],
  ],
  ['googleAnalytics', 'PageView', view, []],
  ['googleAnalytics', 'PageView', view, [['send', 'pageview', { page: '/pots' }]], managed],
  [
    'googleAnalytics',
    'AddToCart',
    { ...cup, position: 0, brand: '', metric200: 1 },
    [
      ['require', 'ec'],
      ['ec:addProduct', { ...cup, position: 0, metric200: 1 }],
      ['ec:setAction', 'add'],
      ['send', 'event', 'Enhanced Ecommerce', 'Add to Cart', 'Cup'],
    ],
  ],
  [
    'googleAnalytics',
    'CheckoutStep',
    { origin: 'Shop', option: 'Card' },
    [
      ['require', 'ec'],
      ['ec:setAction', 'checkout_option', { step: 3, option: 'Card' }],
      ['send', 'event', 'Enhanced Ecommerce - Shop', 'Checkout Step 3'],
    ],
  ],
  [
    'googleAnalytics',
    'CustomEvent',
    { eventCategory: 'Site members', eventAction: 'Log in Submit' },
    [['send', 'event', { eventAction: 'Log in Submit', eventCategory: 'Site members' }]],
  ],
  ['googleTagManager', 'PageView', view, [[[{ event: 'Pageview', url: '/pots' }]]], managed],
  [
    'googleTagManager',
    'ClickProduct',
    { ...cup, origin: 'Shop' },
    [
      [
        [
          {
            event: 'productClick',
            origin: 'Shop',
            ecommerce: { click: { actionField: { list: '(not set)' }, products: [cup] } },
          },
        ],
      ],
    ],
  ],
  [
    'googleTagManager',
    'Purchase',
    order,
    [
      [
        [
          {
            event: 'purchase',
            origin: 'Shop',
            ecommerce: { purchase: { actionField: { id: 'o1', tax: '1.5' }, products: order.contents } },
          },
        ],
      ],
    ],
  ],
  [
    'quvAnalytics',
    'Lead',
    { label: 'Ask us', form: { size: 2 }, appDefId: 'app' },
    [[[{ evt: 'p', evn: 'Askus', data: { label: 'Ask us', form: '{"size":2}' }, appId: 'app', tbl: 'lead_events' }]]],
  ],
  [
    'biAnalytics',
    'AddToCart',
    { ...cup, quantity: 1 },
    [
      [
        {
          src: 76,
          evid: 1103,
          id: 'c1',
          sku: '',
          name: 'Cup',
          category: '',
          price: 125_000,
          currency: 'EUR',
          brand: '',
          variant: '',
          list: '',
          position: '',
          quantity: 1,
        },
      ],
    ],
  ],
  ['biAnalytics', 'PageView', view, [[{ src: 76, evid: 1109, pid: 'p1', pn: 2 }]]],
  ['gtag', 'PageView', view, [['config', 'G-1', { page_path: '/pots', page_title: 'Pots', dimension3: 'x' }]]],
  ['yandexMetrica', 'PageView', view, [], { context: true }],
  ['yandexMetrica', 'PageView', view, [[]]],
])('%s hears of %s', (name, event, fields, expected, options) => {
  // Rows share cup, order and view, so a table that changed its input would spoil later rows. The
  // copy is taken before the call to prove that none does.
  const given = structuredClone(fields)
  expect(called(name, event, fields, options)).toEqual(expected)
  expect(fields).toEqual(given)
})

test('a service that fails keeps nothing from the others, and no event finds what every record has', () => {
  // The adapter warns about the service that throws; the mock keeps that out of the test's output.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const heard: unknown[] = []
  const service = (name: string, report: AnalyticsChannel['report']) =>
    ({ name, report, events: { Rain: () => [['rain']] } }) satisfies AnalyticsChannel
  // The broken service stands first, so its error comes before the others' turn. The second
  // "whole" is refused for its taken name, and the last one because it has neither a table in the
  // adapter nor events of its own.
  adapter.api.init([
    service('broken', () => {
      throw new Error('broken')
    }),
    service('whole', (...call) => void heard.push(call)),
    service('whole', () => void heard.push('a second one of the name')),
    { name: 'without events', report: () => void heard.push('invalid') },
  ])
  // A plain look-up would find the constructor that objects inherit. Own entries alone count, so
  // nothing is reported.
  adapter.api.trackEvent('constructor')
  adapter.api.trackEvent('Rain')
  expect(heard).toEqual([['rain']])
})

test("the owner's code hears every event, and tells of its own", () => {
  const onReady = vi.fn()
  page.onQuvDevelopersAnalyticsReady = onReady
  const listen = (userId: string) =>
    adapter.api.addListener([adapter.listeners['quv-developers-analytics']], {
      getUserId: () => userId,
      isPremiumDomain: () => true,
    })
  listen('u0')
  // The ready function runs while the listener is being added, before any event. The check stands
  // here because the second call of listen announces again.
  expect(onReady).toHaveBeenCalledOnce()
  // Packages bring it again with their first event.
  listen('u1')
  const heard = vi.fn()
  page.quvDevelopersAnalytics!.register('mine', () => {
    throw new Error('replaced')
  })
  // The same key replaces the earlier callback, so the one that throws is gone.
  page.quvDevelopersAnalytics!.register('mine', heard)
  page.quvDevelopersAnalytics!.triggerEvent('Rain', { userId: 'own', drops: 3 })
  // The single call shows that adding the listener twice did not double it. The site's facts win
  // over the event's fields: "own" gives way to "u1", the user of the latest listen.
  expect(heard.mock.calls).toEqual([['Rain', { drops: 3, isPremium: true, userId: 'u1', metaSiteId: undefined }]])
})
