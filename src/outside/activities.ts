// What forms of external packages tell the hosting service: that a visitor wrote, subscribed, or did something in an
// application.
import { CONTACT_FORM, contactMessage, type FilledField } from '../features/contactForms/activity'
import type { Query } from '../helpers/addresses/address'
import { type ActivityInfo, activityAddress, activityParams, activityPayload } from '../helpers/visitor/activity'
import { warmupUtils } from './warmupUtils'

type Named = Readonly<Record<string, string | undefined>>
/**
 * The first two fields go into the address as its query, the others into the payload under longer
 * names: `type` becomes `activityType`, for example.
 */
interface ApplicationReport {
  appDefinitionId: string
  instance: string
  contactUpdate?: unknown
  info?: unknown
  type?: unknown
  details?: unknown
}

/**
 * The name doubles as the label, and a missing value becomes an empty text: `{ email: undefined }`
 * gives one field with name `email`, value `''` and label `email`.
 */
const listOf = (fields: Named): FilledField[] =>
  Object.entries(fields).map(([name, value = '']) => ({ name, value, label: name }))

/**
 * Four fields also get a place of their own, but the list under `activityInfo` holds every field
 * given, these four included.
 */
function subscription(fields: Named): object {
  const { first = '', last = '', email = '', phone = '' } = fields
  // Holds just the parts that are filled in. With `first` alone, `activityInfo.name` has no
  // `last`, while `contactUpdate.name` still carries `last` as an empty text. With neither,
  // `activityInfo` has no `name` at all.
  const name = { ...(first && { first }), ...(last && { last }) }
  return {
    activityInfo: {
      fields: listOf(fields).map(({ name, value }) => ({ name, value })),
      email,
      ...((first || last) && { name }),
      ...(phone && { phone }),
    },
    activityType: 'contact/subscription-form',
    contactUpdate: {
      name: { first, last },
      emails: [{ tag: 'main', email }],
      phones: phone ? [{ tag: 'main', phone }] : [],
      emailSubscriptionPolicy: 'RECURRING',
    },
  }
}

/** Makes the class of one kind of activity. Each report of an activity is built anew. */
const activity = <F>(paramsOf: (fields: F) => Query, detailsOf: (fields: F) => object) =>
  class VisitorActivity {
    /**
     * The fields are kept as they were passed, not copied, and are read when the params or the
     * payload are asked for. A change made to them before the report is therefore sent along.
     */
    constructor(
      private readonly info: ActivityInfo,
      private readonly fields: F,
    ) {}
    getParams(): Query {
      return activityParams(this.info, paramsOf(this.fields))
    }
    getPayload(): object {
      return activityPayload(this.info, detailsOf(this.fields))
    }
  }

export const activityTypes = {
  TPAActivity: activity<ApplicationReport>(
    ({ appDefinitionId, instance }) => ({ 'application-id': appDefinitionId, instance }),
    ({ contactUpdate, info, type, details }) => ({
      contactUpdate,
      activityInfo: info,
      activityType: type,
      activityDetails: details,
    }),
  ),
  ContactFormActivity: activity<Named>(
    () => CONTACT_FORM,
    fields => contactMessage(listOf(fields), false),
  ),
  DynamicContactFormActivity: activity<readonly FilledField[]>(
    () => CONTACT_FORM,
    list => contactMessage(list, true),
  ),
  SubscribeFormActivity: activity<Named>(() => ({ 'component-name': 'subscribeForm' }), subscription),
}

interface Reportable {
  getParams(): Query
  getPayload(): object
}
export const activityService = {
  // Works with whatever has the two methods, not just with the classes above. A callback that
  // wasn't given is left out of the request, so no key with `undefined` reaches the library.
  reportActivity: (
    baseUrl: string,
    reported: Reportable,
    success?: (answer: unknown) => void,
    error?: (failure: unknown) => void,
  ): unknown =>
    warmupUtils.ajaxLibrary.ajax({
      type: 'POST',
      url: activityAddress(baseUrl, reported.getParams()),
      data: reported.getPayload(),
      dataType: 'json',
      contentType: 'application/json',
      ...(success && { success }),
      ...(error && { error }),
    }),
}
