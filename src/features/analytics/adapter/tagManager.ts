// Records for the list that the tag manager reads.
import { type Calls, contentsOf, type EventTable, type Fields, filled, pick, purchaseOf, without } from './fields'

/**
 * The outer list holds the calls, the next one the arguments of a call, and `all` is the single
 * argument: a list of records, which the channel pushes one by one.
 */
const records = (...all: Fields[]): Calls => [[all]]

/** A step in a shop, with the part of the site that it comes from. */
const shop =
  (event: string, ecommerce: (fields: Fields) => Fields) =>
  (fields: Fields): Calls =>
    records({ event, ...filled(pick(fields, ['origin'])), ecommerce: ecommerce(fields) })

/**
 * `list` describes the action, so it leaves the product, and `origin` already stands beside the
 * event in `shop`. With 'click', { id: 'a', list: 'Home' } gives actionField { list: 'Home' } and
 * products [{ id: 'a' }].
 */
const shown =
  (name: string) =>
  ({ list = '(not set)', ...fields }: Fields): Fields => ({
    [name]: { actionField: { list }, products: [without(fields, 'origin')] },
  })
/**
 * Unlike in `shown`, a `list` stays within the product.
 */
const moved =
  (name: string) =>
  (fields: Fields): Fields => ({ [name]: { products: [without(fields, 'origin')] } })
const option = (fields: Fields): Fields => filled(pick(fields, ['option']))
/**
 * Each payment step is the same event and differs only in its `actionField`: 1 for the start, 2
 * for the payment details, then the given step or 3.
 */
const payment = (actionField: (fields: Fields) => Fields) =>
  shop('checkoutOption', fields => ({ checkout_option: { actionField: actionField(fields) } }))

export const tagManager: EventTable = {
  // An empty list means that no call is made.
  PageView: ({ pagePath }, { reportToManagedChannels }) =>
    reportToManagedChannels ? records({ event: 'Pageview', url: pagePath }) : [],
  AddProductImpression: shop('productImpression', ({ contents }) => ({ impressions: contents })),
  ClickProduct: shop('productClick', shown('click')),
  ViewContent: shop('viewContent', shown('detail')),
  AddToCart: shop('addToCart', moved('add')),
  RemoveFromCart: shop('removeFromCart', moved('remove')),
  InitiateCheckout: shop('checkout', fields => ({
    checkout: { actionField: option(fields), products: contentsOf(fields) },
  })),
  StartPayment: payment(() => ({ step: 1 })),
  AddPaymentInfo: payment(fields => ({ step: 2, ...option(fields) })),
  CheckoutStep: payment(fields => ({ step: fields['step'] ?? 3, ...option(fields) })),
  Purchase: shop('purchase', fields => ({
    purchase: { actionField: purchaseOf(fields), products: contentsOf(fields) },
  })),
  Lead: () => records({ event: 'lead' }),
  CustomEvent: ({ event = 'customEvent', ...rest }) => records({ event, ...rest }),
}
