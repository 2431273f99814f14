// Events for the hosting service's own statistics.
import { type Calls, type EventTable, type Fields, isFull, pick, type TranslatorOptions } from './fields'

/** Records and lists are sent as JSON, missing values as an empty text. */
function asText(value: unknown): unknown {
  if (value === undefined) return ''
  // The second test is for null, whose type is also "object": it passes through as null and does
  // not become the text "null".
  return typeof value === 'object' && value ? JSON.stringify(value) : value
}
const asTexts = (fields: Fields): Fields =>
  Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, asText(value)]))

interface OwnEvent {
  evt?: 'p' | 'c'
  evn: unknown
  /** The service's table for the event. */
  tbl?: unknown
  data: Fields
}
/**
 * Three lists lie around the event: the calls, the arguments of the one call, and the list of
 * events that is its one argument. An appId or tbl without a value is left out, not sent empty.
 */
const ownEvent = ({ evt = 'p', evn, tbl, data }: OwnEvent, { context }: TranslatorOptions): Calls => [
  [
    [
      {
        evt,
        evn,
        data: asTexts(data),
        ...(context.appDefId && { appId: context.appDefId }),
        ...(isFull(tbl) && { tbl }),
      },
    ],
  ],
]

/**
 * These are sent under their own names, with their fields as data.
 */
const plainEvents = [
  'AddProductImpression',
  'ClickProduct',
  'ViewContent',
  'AddToCart',
  'RemoveFromCart',
  'InitiateCheckout',
  'AddPaymentInfo',
  'Purchase',
]

export const quvAnalytics: EventTable = {
  ...Object.fromEntries(
    plainEvents.map(evn => [evn, (data: Fields, options: TranslatorOptions) => ownEvent({ evn, data }, options)]),
  ),
  PageView: ({ pageId, pageNumber }, options) =>
    ownEvent({ evn: 'PageView', tbl: 'page_views', data: { page_id: pageId, page_number: pageNumber } }, options),
  // White space is taken out of the label to form the name: "Ask us" becomes "Askus", and a
  // missing or blank label gives "Lead". The data keeps the label as it was.
  Lead: (data, options) =>
    ownEvent({ evn: String(data['label'] ?? '').replace(/\s+/g, '') || 'Lead', tbl: 'lead_events', data }, options),
  // The name and the table are taken out of the data, since they are sent beside it.
  CustomEvent: ({ event, targetTable, ...data }, options) =>
    ownEvent({ evt: 'c', evn: event, tbl: targetTable, data }, options),
}

/** Amounts are sent as whole numbers: 12.5 becomes 125000. */
function money(value: unknown): unknown {
  const amount = typeof value === 'string' ? Number.parseFloat(value) : value
  // What cannot be read as a number, such as "free", is returned unchanged.
  return typeof amount === 'number' && !Number.isNaN(amount) ? Math.round(amount * 10_000) : value
}
/**
 * Compared with top-level field names, so prices inside contents stay as they came.
 */
const amounts = ['price', 'revenue', 'tax', 'shipping']

/**
 * Makes a translator that sends a fixed set of fields under one number. Each listed name is
 * present in the result, with an empty text where the event lacks it.
 */
const numbered =
  (evid: number, fieldNames = '') =>
  (fields: Fields, { context }: TranslatorOptions): Calls => {
    // Splitting the empty default gives one empty name; the filter removes it, so Lead sends no
    // fields of its own.
    const told = Object.entries(pick(fields, fieldNames.split(' ').filter(Boolean))).map(([name, value]) => [
      name,
      asText(amounts.includes(name) ? money(value) : value),
    ])
    return [[{ src: 76, evid, ...Object.fromEntries(told), ...(context.appDefId && { appId: context.appDefId }) }]]
  }
const product = 'id sku name category price currency brand variant list position'
const pageView = numbered(1109, 'pid pn')

/**
 * An event that is not listed here, such as CustomEvent, leads to no call.
 */
export const biAnalytics: EventTable = {
  AddProductImpression: numbered(1100, 'contents'),
  ClickProduct: numbered(1101, product),
  ViewContent: numbered(1102, product),
  AddToCart: numbered(1103, `${product} quantity`),
  RemoveFromCart: numbered(1104, `${product} quantity`),
  InitiateCheckout: numbered(1105, 'contents'),
  AddPaymentInfo: numbered(1106, 'option'),
  Purchase: numbered(1107, 'id affiliation revenue tax shipping coupon contents'),
  Lead: numbered(1108),
  // The fields are renamed first, because pageView picks them by their short names.
  PageView: ({ pageId, pageNumber }, options) => pageView({ pid: pageId, pn: pageNumber }, options),
}
