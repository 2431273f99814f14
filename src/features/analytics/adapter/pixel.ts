// Events for the advertising pixel, by its own names.
import {
  type Calls,
  contentsOf,
  type EventTable,
  type Fields,
  isFull,
  numberOf,
  renamed,
  sameNames,
  without,
} from './fields'

const names = {
  ...sameNames('id currency content_ids contents num_items quantity'),
  price: 'value',
  value: 'value',
  revenue: 'value',
  name: 'content_name',
  label: 'content_name',
  category: 'content_category',
  type: 'content_type',
}

/**
 * `price` is taken out first because `item_price` falls back to it. { id: 'a', price: 5 } becomes
 * quantity 1 and item_price 5 and keeps its price. An item with neither price gets item_price 0
 * and no `price` key at all.
 */
const itemOf = ({ quantity = 1, price, item_price = price ?? 0, ...item }: Fields): Fields => ({
  ...item,
  ...(price !== undefined && { price }),
  quantity,
  item_price,
})

/** The total price, added up from the products if the event has none. */
function total(fields: Fields, items: readonly Fields[]): string {
  // With tax 1, shipping 3 and one item at 5 with quantity 2, the sum is 1 + 3 + 10, returned as
  // the string '14'.
  const prices = items.map(item => numberOf(item['item_price']) * numberOf(item['quantity']))
  return String(
    [numberOf(fields['tax']), numberOf(fields['shipping']), ...prices].reduce((sum, price) => sum + price, 0),
  )
}

function product(fields: Fields): Fields {
  const items = contentsOf(fields).map(itemOf)
  // All three names end up as `value`, so any of them stops the sum from being added. Only
  // undefined counts as missing: a price of 0 is kept.
  const isPriced = ['price', 'value', 'revenue'].some(name => fields[name] !== undefined)
  return renamed(
    {
      ...fields,
      type: fields['type'] ?? 'product',
      ...(fields['contents'] !== undefined && { contents: items }),
      ...(!isPriced && { price: total(fields, items) }),
      currency: fields['currency'] ?? items[0]?.['currency'],
    },
    names,
  )
}

/**
 * The id moves into the `content_ids` list, so it is removed from the fields before they are
 * renamed. The type set last overrides one in the event.
 */
const viewed =
  (event: string) =>
  (fields: Fields): Calls => [
    ['track', event, { ...product(without(fields, 'id')), content_ids: [fields['id']], content_type: 'product' }],
  ]

const bought =
  (event: string) =>
  (fields: Fields): Calls => {
    if (fields['contents'] === undefined) return [['track', event, product(fields)]]
    const items = contentsOf(fields)
    // An item without a quantity counts as one, so quantities 2 and undefined make 3. A count in
    // the event wins, even 0.
    const num_items = fields['num_items'] ?? items.reduce((sum, { quantity }) => sum + numberOf(quantity ?? 1), 0)
    return [
      [
        'track',
        event,
        { ...product({ ...fields, num_items }), content_ids: items.map(({ id }) => id), content_type: 'product' },
      ],
    ]
  }

export const pixel: EventTable = {
  ViewContent: viewed('ViewContent'),
  AddToCart: viewed('AddToCart'),
  InitiateCheckout: bought('InitiateCheckout'),
  AddPaymentInfo: bought('AddPaymentInfo'),
  Purchase: bought('Purchase'),
  Lead: fields => [['track', 'Lead', renamed(fields, names)]],
  CustomEvent({ event, eventAction, ...rest }) {
    // `event` goes before `eventAction`, and the remaining fields keep their own names here,
    // unlike in `Lead`.
    const name = [event, eventAction].find(isFull) ?? 'customEvent'
    return [['trackCustom', name, rest]]
  },
}
