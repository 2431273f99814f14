// The type of an event's page. Structured data is added only if the event has all facts that search engines need.
import { buildOgImagePreview } from '../sharingImage'
import { adapterOf, eitherRaw, type ItemRecord, raw, textAt } from './fields'
import { facts, type ItemType, link, named, property, shared, title } from './template'

/**
 * Turns an event and its tickets into template values and structured data. Small readers fetch or
 * classify single facts, and the functions for place, offers and the whole event combine them into
 * schema.org objects. The field list at the end exposes both the plain values and these results
 * under the names that the template uses. hasFacts decides apart from the building whether the
 * structured data is wanted, so a change to a required fact may concern both sides.
 */
const SCHEMA = 'https://schema.org'
const guestLink = (item: ItemRecord): string => textAt(item, 'event.onlineConferencing.session.config.guestLink')
const isOnlineEnabled = (item: ItemRecord): boolean => Boolean(raw('event.onlineConferencing.config.enabled')(item))
/**
 * The switch alone isn't enough: an event that is enabled but has no guest link yet counts as not
 * available.
 */
const isOnlineAvailable = (item: ItemRecord): boolean => isOnlineEnabled(item) && guestLink(item) !== ''
/**
 * The two parts are joined as they stand, without adding a slash. An empty result counts as no
 * address in hasFacts and offerFacts.
 */
const url = (item: ItemRecord): string =>
  textAt(item, 'event.eventPageUrl.base') + textAt(item, 'event.eventPageUrl.path')
/**
 * Tickets lie beside the event in the item, not inside it.
 */
const tickets = (item: ItemRecord): unknown[] => (Array.isArray(item['tickets']) ? item['tickets'] : [])

/**
 * Every type other than ONLINE, even a missing one, counts as a physical place.
 */
const placeType = (item: ItemRecord): string =>
  textAt(item, 'event.location.type') === 'ONLINE' ? 'VirtualLocation' : 'Place'
/**
 * The event's data has one L in CANCELED, but the term of schema.org has two.
 */
const status = (item: ItemRecord): string =>
  textAt(item, 'event.status') === 'CANCELED' ? 'EventCancelled' : 'EventScheduled'
function attendance(item: ItemRecord): string {
  const place = textAt(item, 'event.location.type')
  // For the mixed mode the switch is enough, and no guest link is needed. This test comes first
  // because a venue would otherwise end up as offline.
  if (place === 'VENUE' && isOnlineEnabled(item)) return 'MixedEventAttendanceMode'
  return place === 'ONLINE' ? 'OnlineEventAttendanceMode' : 'OfflineEventAttendanceMode'
}

const image = (item: ItemRecord, mediaUrl: string): string => {
  // Mapping three names gives three texts, so id is present even though its type needs the
  // assertion below.
  const [id, width, height] = ['id', 'width', 'height'].map(side => textAt(item, `event.mainImage.${side}`))
  return buildOgImagePreview(id!, { width, height, mode: 'fill' }, mediaUrl)
}

/** The month of the event, in the visitor's language and time zone. */
function month(item: ItemRecord): string | undefined {
  const start = textAt(item, 'event.scheduling.config.startDate')
  const date = new Date(start)
  // The empty list selects the default locale of the runtime, and its time zone applies too. A
  // start at 23:30 UTC on 31 January is in February at UTC+1. A missing or unreadable date gives
  // undefined instead of "Invalid Date".
  return start && !Number.isNaN(date.getTime()) ? date.toLocaleString([], { month: 'long' }) : undefined
}

/** Whether the event has the facts that search engines require: title, place and time. */
function hasFacts(item: ItemRecord): boolean {
  const isAtVenue = textAt(item, 'event.location.type') === 'VENUE'
  // A venue needs an address, any other type a guest link. The last condition adds that an ONLINE
  // event must also have conferencing enabled: with a link but the switch off, the result is
  // false.
  return Boolean(
    raw('event')(item) &&
      url(item) &&
      textAt(item, 'event.title') &&
      (isAtVenue ? textAt(item, 'event.location.address') : guestLink(item)) &&
      !raw('event.scheduling.config.scheduleTbd')(item) &&
      textAt(item, 'event.scheduling.config.startDate') &&
      (placeType(item) === 'Place' || isOnlineAvailable(item)),
  )
}

function placeFacts(item: ItemRecord): object {
  const [type, name] = [placeType(item), textAt(item, 'event.location.name')]
  // Spreading an empty string or false adds nothing, so absent facts leave no key. A venue with
  // available conferencing gets both address and url.
  return {
    '@type': type,
    ...(name && { name }),
    ...(type === 'Place' && { address: textAt(item, 'event.location.address') }),
    ...(isOnlineAvailable(item) && { url: guestLink(item) }),
  }
}

const ticketing = 'event.registration.ticketing'
/** The price with tax, rounded to cents. */
function ticketPrice(ticket: unknown, item: ItemRecord): number {
  // Missing or unreadable numbers count as 0, so an event without a tax rate keeps the plain
  // price.
  const [amount, rate] = [textAt(ticket, 'price.amount'), textAt(item, `${ticketing}.config.taxConfig.rate`)].map(
    text => Number.parseFloat(text) || 0,
  )
  // The rate is in percent, so the product is already in cents: 19.99 at 7 gives 2138.93, rounded
  // to 2139, and thus 21.39.
  return Math.round(amount! * (100 + rate!)) / 100
}
/**
 * A limit per checkout of 0, or one that is no number, means sold out.
 */
const offerFacts = (ticket: unknown, item: ItemRecord): object => ({
  '@type': 'Offer',
  name: textAt(ticket, 'price.currency'),
  price: ticketPrice(ticket, item),
  priceCurrency: textAt(ticket, 'price.currency'),
  availability: `${SCHEMA}/${Number.parseInt(textAt(ticket, 'limitPerCheckout'), 10) ? 'InStock' : 'SoldOut'}`,
  validFrom: textAt(item, 'event.created'),
  ...(url(item) && { url: url(item) }),
})
/**
 * Without tickets the result is an empty string, not an offer with a count of 0. The highest and
 * lowest price are read from the event, not worked out from the tickets.
 */
const offersFacts = (item: ItemRecord): object | '' =>
  tickets(item).length === 0
    ? ''
    : {
        '@type': 'AggregateOffer',
        highPrice: textAt(item, `${ticketing}.highestTicketPrice.amount`),
        lowPrice: textAt(item, `${ticketing}.lowestTicketPrice.amount`),
        offerCount: tickets(item).length,
        offers: tickets(item).map(ticket => offerFacts(ticket, item)),
      }

/**
 * Builds the object without checking that the facts are there. That is left to hasFacts, whose
 * negated result stands beside this object in the template.
 */
const eventFacts = (item: ItemRecord, mediaUrl: string): object => ({
  '@context': SCHEMA,
  '@type': 'Event',
  name: raw('event.title')(item),
  description: raw('event.description')(item),
  startDate: raw('event.scheduling.config.startDate')(item),
  endDate: raw('event.scheduling.config.endDate')(item),
  eventStatus: `${SCHEMA}/${status(item)}`,
  eventAttendanceMode: `${SCHEMA}/${attendance(item)}`,
  location: placeFacts(item),
  offers: offersFacts(item),
  image: {
    '@type': 'ImageObject',
    url: image(item, mediaUrl),
    width: raw('event.mainImage.width')(item),
    height: raw('event.mainImage.height')(item),
  },
})

/** Reads a field only if there is an event. */
const ofEvent =
  <T>(read: (item: ItemRecord, mediaUrl: string) => T) =>
  (item: ItemRecord, mediaUrl: string): T | undefined =>
    raw('event')(item) ? read(item, mediaUrl) : undefined

/**
 * A template name may equal a source path and still hold something else. For a venue, the path
 * event.location.type gives VENUE, but the template name gives Place, and event.raw.location.type
 * has the stored value. The same goes for event.status. The field event.structured-data.schema is
 * true when facts are missing, because it tells the template to leave the structured data out.
 */
export const eventPage: ItemType = {
  adapter: adapterOf({
    fields: {
      NAME: ['event.name', 'event.title'],
      DESCRIPTION: ['event.description', 'event.description'],
      ABOUT: ['event.about', 'event.about'],
      START_DATE: ['event.schedule.start.date', 'event.scheduling.config.startDate'],
      END_DATE: ['event.schedule.end.date', 'event.scheduling.config.endDate'],
      SCHEDULE_TBD: ['event.schedule.tbd', eitherRaw('event.scheduling.config.scheduleTbd')],
      STATUS: ['event.raw.status', 'event.status'],
      ONLINE_ENABLED: ['event.online.enabled', isOnlineEnabled],
      ONLINE_GUEST_LIST_URL: ['event.online.guest.list.url', guestLink],
      CREATED_DATE: ['event.created.date', 'event.created'],
      LOCATION_TYPE: ['event.raw.location.type', 'event.location.type'],
      LOCATION_ADDRESS: ['event.location.address', 'event.location.address'],
      LOCATION_NAME: ['event.location.name', 'event.location.name'],
      REGISTRATION_TYPE: ['event.registration.type', 'event.registration.type'],
      REGISTRATION_TICKET_LOWEST_PRICE: [
        'event.registration.ticket.price.lowest',
        `${ticketing}.lowestTicketPrice.amount`,
      ],
      REGISTRATION_TICKET_HIGHEST_PRICE: [
        'event.registration.ticket.price.highest',
        `${ticketing}.highestTicketPrice.amount`,
      ],
      REGISTRATION_TICKET_CURRENCY: ['event.registration.ticket.price.currency', `${ticketing}.currency`],
      REGISTRATION_TICKET_TAX: ['event.registration.ticket.price.tax', `${ticketing}.config.taxConfig.rate`],
      REGISTRATION_STATUS: ['event.registration.status', 'event.registration.status'],
      TICKETS: ['event.raw.tickets'],
      IMAGE_ID: ['event.image.id', 'event.mainImage.id'],
      IMAGE_WIDTH: ['event.image.width', 'event.mainImage.width'],
      IMAGE_HEIGHT: ['event.image.height', 'event.mainImage.height'],
      CALCULATED_LOCATION_TYPE: ['event.location.type', placeType],
      CALCULATED_EVENT_STATUS: ['event.status', ofEvent(status)],
      CALCULATED_ATTENDANCE_MODE: ['event.attendance.mode', ofEvent(attendance)],
      CALCULATED_MAIN_IMAGE_URL: ['event.main.image.url', ofEvent(image)],
      CALCULATED_ONLINE_CONF_AVAILABLE: ['event.online.conf.available', ofEvent(isOnlineAvailable)],
      CALCULATED_SEO_DESCRIPTION: [
        'event.seo.description',
        ofEvent(item => raw('event.description')(item) || raw('event.about')(item)),
      ],
      CALCULATED_EVENT_URL: ['event.url', url],
      CALCULATED_TICKETS: ['event.tickets', tickets],
      CALCULATED_TICKETS_COUNT: ['event.tickets.count', item => tickets(item).length],
      CALCULATED_EVENT_MONTH: ['event.month', month],
      SD_RENDER_SCHEMA: ['event.structured-data.schema', item => !hasFacts(item)],
      SD_JSON_OFFERS: ['event.structured-data.offers', offersFacts],
      SD_JSON_LOCATION: ['event.structured-data.location', item => ofEvent(placeFacts)(item, '') ?? ''],
      SD_JSON_RENDER: ['event.structured-data.render', eventFacts],
    },
    offered:
      'event.name event.description event.about event.registration.ticket.price.lowest event.registration.ticket.price.highest ' +
      'event.location.name event.location.address event.month',
  }),
  template: {
    tags: [
      title('{{event.name}} | {{site.name}}'),
      named('description', '{{event.seo.description}}'),
      named('robots', 'index'),
      ...shared({ url: 'event.url', image: ['event.image.id', 'event.image.width', 'event.image.height'] }),
      property('twitter:title', '{{@TITLE}}'),
      property('twitter:description', '{{@DESCRIPTION}}'),
      property('twitter:image', '{{@OG_IMAGE}}'),
      property('twitter:site', '{{site.name}}'),
      named('twitter:card', 'summary'),
      link('canonical', '{{event.url}}'),
      facts('{{event.structured-data.render}}', '{{event.structured-data.schema}}'),
    ],
  },
}
