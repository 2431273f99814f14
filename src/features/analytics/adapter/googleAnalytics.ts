// Commands of Google Analytics and of its plug-in for shops.
import {
  type Calls,
  contentsOf,
  type EventTable,
  type Fields,
  isFull,
  pick,
  purchaseOf,
  renamed,
  sameNames,
  without,
} from './fields'

/**
 * Both id and sku end up as id. If an event has both, the one that stands later among its fields
 * counts.
 */
const names = {
  ...sameNames(
    'id price currency name category brand variant list quantity step option position coupon affiliation revenue tax shipping',
  ),
  sku: 'id',
}
/**
 * Empty fields and unknown names are dropped, while dimension1 to dimension200 and the metrics
 * numbered alike pass through.
 */
const product = (fields: Fields): Fields => renamed(fields, names, true)
const productsOf = (fields: Fields, command: string): Calls => contentsOf(fields).map(item => [command, product(item)])

const NOT_SET = '(not set)'
/**
 * Marks hits that happen without an action of the visitor, so they do not affect the bounce rate.
 */
const silent = { nonInteraction: true }

type Step = (fields: Fields) => { commands: Calls; action: string; more?: readonly unknown[] }
/** A step in a shop: commands for its products, and the event that sends them. */
const shop =
  (step: Step) =>
  (fields: Fields): Calls => {
    const { commands, action, more = [] } = step(fields)
    const category = `Enhanced Ecommerce${isFull(fields['origin']) ? ` - ${fields['origin']}` : ''}`
    // The order matters: the plug-in must be required before its commands, and what they collect
    // travels with the next hit, so the event comes last.
    return [['require', 'ec'], ...commands, ['send', 'event', category, action, ...more]]
  }
const labelOf = ({ name }: Fields): unknown => (isFull(name) ? name : NOT_SET)

const cart = (command: string, action: string) =>
  shop(fields => ({
    commands: [
      ['ec:addProduct', product(fields)],
      ['ec:setAction', command],
    ],
    action,
    more: [labelOf(fields)],
  }))

/**
 * With ownStep the event's own step is ignored. Otherwise the event's step counts, and 3 stands in
 * for an empty one: without a step the action reads "Checkout Step 3".
 */
const checkout = (action: (step: unknown) => string, ownStep?: number) =>
  shop(fields => {
    const step = ownStep ?? (isFull(fields['step']) ? fields['step'] : 3)
    return {
      commands: [['ec:setAction', 'checkout_option', product({ step, option: fields['option'] })]],
      action: action(step),
    }
  })

export const googleAnalytics: EventTable = {
  // Without the flag the service is not called for page views.
  PageView: ({ pagePath }, { reportToManagedChannels }) =>
    reportToManagedChannels ? [['send', 'pageview', { page: pagePath }]] : [],
  AddProductImpression: shop(fields => ({
    commands: productsOf(fields, 'ec:addImpression'),
    action: 'Product Impressions',
    more: [silent],
  })),
  ClickProduct: shop(fields => ({
    commands: [
      ['ec:addProduct', product(fields)],
      ['ec:setAction', 'click', { list: isFull(fields['list']) ? fields['list'] : NOT_SET }],
    ],
    action: 'Product Click',
    more: [labelOf(fields)],
  })),
  ViewContent: shop(fields => ({
    commands: [
      ['ec:addImpression', product(fields)],
      ['ec:setAction', 'detail'],
    ],
    action: 'View Content',
    more: [labelOf(fields), silent],
  })),
  AddToCart: cart('add', 'Add to Cart'),
  RemoveFromCart: cart('remove', 'Remove from Cart'),
  InitiateCheckout: shop(fields => ({
    commands: [...productsOf(fields, 'ec:addProduct'), ['ec:setAction', 'checkout', product(pick(fields, ['option']))]],
    action: 'Initiate Checkout',
  })),
  StartPayment: checkout(() => 'Start Payment', 1),
  AddPaymentInfo: checkout(() => 'Add Payment Info', 2),
  CheckoutStep: checkout(step => `Checkout Step ${step}`),
  Purchase: shop(fields => ({
    commands: [...productsOf(fields, 'ec:addProduct'), ['ec:setAction', 'purchase', purchaseOf(fields)]],
    action: 'Purchase',
  })),
  // These defaults replace missing fields only; an empty text is sent as it is.
  Lead: ({ category = 'Leads', action = 'Submitted', label = 'New Lead' }) => [
    ['send', 'event', category, action, label],
  ],
  // A named action wins over the event's name: { event: 'Rain', drops: 3 } sends eventAction
  // "Rain" and drops 3, but with eventAction "Fired" the name "Rain" is not sent.
  CustomEvent(fields) {
    const { event = 'customEvent', eventAction } = fields
    const rest = without(fields, 'event', 'eventAction')
    // Compared without regard to case, so "PageView" and "pageview" both become a page hit and not
    // an event.
    if (String(event).toLowerCase() === 'pageview') return [['send', 'pageview', product(rest)]]
    return [['send', 'event', { eventAction: isFull(eventAction) ? eventAction : event, ...rest }]]
  },
}
