/*
 * Checks what a filled contact form turns into before it is sent: the summary for the owner, the
 * contact's details, and the address of the request. The function is called directly with handmade
 * fields, so no form and no network is needed. Most expectations look at the body, and the last
 * test looks at the URL.
 */
import { expect, test } from 'vitest'
import { parseUrl } from '../../helpers/addresses/address'
import type { ActivityInfo } from '../../helpers/visitor/activity'
import { contactActivity } from './activity'

/**
 * The "&" in svSession is there on purpose: unless it is encoded as %26, it would split the query
 * in two.
 */
const info: ActivityInfo = {
  currentUrl: parseUrl('https://bakery.example/visit'),
  hubSecurityToken: 'NO_HS',
  metaSiteId: 'site',
  svSession: 'a&b',
  baseUrl: 'https://bakery.example',
}
const field = (name: string, value: string, label = name) => ({ name, value, label })
const sent = (fields: Parameters<typeof contactActivity>[1], isDynamic = false) =>
  contactActivity(info, fields, isDynamic).body as Record<string, any>

test.each([
  ['only a message', [field('message', 'Hi')], 'Hi'],
  [
    'a subject is set apart, and its signs are no markup',
    [field('subject', 'a < b'), field('message', 'Hi')],
    '<strong>a &lt; b</strong><br>Hi',
  ],
  ['nothing at all', [], 'No message was received'],
])('the owner reads: %s', (_, fields, summary) => expect(sent(fields).activityDetails.summary).toBe(summary))

test('who wrote becomes a contact, with what he filled in and nothing of the one before', () => {
  // Forty digits go in, and 29 are expected back.
  const long = '1'.repeat(40)
  expect(
    sent([field('name', 'Ann Maria Lee'), field('email', 'ann@a.example'), field('phone', long)]).contactUpdate,
  ).toEqual({
    name: { first: 'Ann', last: 'Maria Lee' },
    emails: [{ tag: 'main', email: 'ann@a.example' }],
    phones: [{ tag: 'main', phone: '1'.repeat(29) }],
  })
  // An empty phone leaves no phones entry at all, and a name of one word has no last name. The
  // email of the call before must not show up either.
  expect(sent([field('name', 'Ann'), field('phone', '')]).contactUpdate).toEqual({ name: { first: 'Ann' } })
  const several = [
    field('name', 'Ann Maria Lee'),
    field('email', '', 'Mail'),
    field('secondaryEmail', 'b@a.example', 'Work'),
  ]
  // With isDynamic, each label becomes the tag in place of "main", and lists stay even when empty,
  // as does an email without a value.
  expect(sent(several, true).contactUpdate).toEqual({
    name: { first: 'Ann', last: 'Maria Lee' },
    emails: [
      { tag: 'Mail', email: '' },
      { tag: 'Work', email: 'b@a.example' },
    ],
    phones: [],
    addresses: [],
  })
})

test('each message has an id of its own, and names the visit', () => {
  // Both calls get the same input, so the activity id alone can make the two addresses differ.
  const [first, second] = [contactActivity(info, [], false).url, contactActivity(info, [], false).url]
  expect(first).toMatch(
    /^https:\/\/bakery\.example\/_api\/app-integration-bus-web\/v1\/activities\?hs=NO_HS&activity-id=[\da-f-]{36}&/,
  )
  expect(first).toContain('svSession=a%26b')
  expect(first).not.toBe(second)
})
