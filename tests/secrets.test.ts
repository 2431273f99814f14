// Checks that no report contains a secret. Each file in "senders" reports a given text in every possible way, and
// returns what would be sent.
import { expect, test } from 'vitest'

interface Sender {
  default(text: string): string[] | Promise<string[]>
  /** Whether it only sends addresses. */
  isForAddresses?: boolean
  /** Whether somebody counts by what it says. Then only what is known to be a secret is hidden. */
  isCounted?: boolean
}
const senders = import.meta.glob<Sender>(['./senders/*.ts', '!**/window.ts'], { eager: true })

const instance = 'Qk3dX9s3cr3tZ1_w8.eyJpbnN0YW5jZUlkIjoiczNjcjN0In0'
const addresses = {
  'a link that resets a password': 'https://www.bakery.example/reset?forgotPasswordToken=s3cr3t&lang=en',
  'the same, sent on in another':
    'https://www.bakery.example/login?next=https%3A%2F%2Fwww.bakery.example%2Freset%3FforgotPasswordToken%3Ds3cr3t',
  'a sign-in in an address': 'https://ann:s3cr3t@www.bakery.example/',
  'a signed instance in an address': `https://www.bakery.example/widget?instance=${instance}#${instance}`,
  'a mail address in an address': 'https://www.bakery.example/welcome/s3cr3t%40mail.example?to=s3cr3t@mail.example',
}
const texts = {
  'a signed instance': `The application got ${instance} twice`,
  'a signed instance in a record': `{"instance":"${instance}","page":1}`,
  'a mail address': 'No account for s3cr3t.ann@mail.example',
}
/** What looks like a secret. */
const logged = {
  'a relative address': 'Failed to load "/api/orders?token=s3cr3t#s3cr3t"',
  'a header': 'Request headers: Authorization: Bearer s3cr3t, accept: text/html',
  'a header in a record': '{"X-XSRF-TOKEN":"s3cr3t"}',
  'a password': 'Wrong value password=s3cr3t',
  'a phone number': 'Call +44 20 7946 0018 now',
}
// Matches the secrets in all their encodings, but no random ids.
const secrets = /.{0,20}(?:s3cr3t|czNjcjN0|eyJ\w{8}|20[^\da-f]{1,3}7946|7946\D{0,3}0018)/g

const rows = Object.entries(senders).flatMap(([file, { default: send, isForAddresses, isCounted }]) =>
  Object.entries({ ...addresses, ...(!isForAddresses && texts), ...(!isForAddresses && !isCounted && logged) }).map(
    ([name, text]) => [/([^/]+)\.ts/.exec(file)![1], name, send, text] as const,
  ),
)

test.each(rows)('%s: %s', async (_, __, send, text) => {
  const sent = await send(text)
  expect(sent.length).toBeGreaterThan(0)
  expect(sent.flatMap(report => decodeURIComponent(report).match(secrets) ?? [])).toEqual([])
})
