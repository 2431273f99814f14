// Reports hide phone numbers, but not dates, which look similar. `tests/secrets.test.ts` checks what else they hide.
import { expect, test } from 'vitest'
import { reportableData } from './reportableData'
import { reportableText } from './reportableText'
import { holdsSecret } from './secrets'
import { withoutSecrets } from './withoutSecrets'

// Dates and amounts are tried before phone numbers. In "2026-12-23 020 7946 0018" the date is
// therefore kept and only the rest goes, while the phone pattern alone would take both. More
// digits behind a date, as in "20-12-2012-345", make it a phone number again. In the last row,
// `utm_id` passes as a public parameter, and the later step for mail addresses hides its value.
test.each([
  ['from 2026-12-23 to 2026-12-30', 'from 2026-12-23 to 2026-12-30'],
  ['23.12.2026 - 30.12.2026.', '23.12.2026 - 30.12.2026.'],
  ['12/23/2026 14:05', '12/23/2026 14:05'],
  ['on 2026-12-23 020 7946 0018 called', 'on 2026-12-23 *** called'],
  ['01.12.20.12.34', '***'],
  ['20-12-2012-345', '***'],
  ['120000.50 or 1,200,000.50 or 1 200 000,50', '120000.50 or 1,200,000.50 or 1 200 000,50'],
  ['912 345 678.90.12', '***'],
  [
    '{"skus":["4711-0815-42"],"price":1200000000,"tel":"020-7946-0018"}',
    '{"skus":["4711-0815-42"],"price":1200000000,"tel":"***"}',
  ],
  [
    'https://a.example/pots?lang=pt&utm_source=letter&utm_id=ann%40a.example&gclid=x1&size=2',
    'https://a.example/pots?lang=pt&utm_source=letter&utm_id=***&gclid&size',
  ],
])('%s', (text, expected) => expect(reportableText(text)).toBe(expected))

test('a field that holds a number is kept, whatever it looks like', () => {
  const order = { id: '2024-000123-77', content_ids: ['4711-0815-42'], price: '120000.50', revenue: '1200000000' }
  // "112 233" has seven signs and the phone pattern needs nine, so only the field's name hides it.
  // The id would fit that pattern, but is kept because its name ends in "id" and its value has
  // only digits and dashes.
  expect(reportableData({ ...order, phone: '112 233' })).toEqual({ ...order, phone: '***' })
})

test.each([
  ['a mailed link', '/reset?lang=en&forgotPasswordToken=x', '/reset?lang=en'],
  ['the way back to one', '/login?next=%2Freset%3FforgotPasswordToken%3Dx&lang=en#top', '/login?lang=en#top'],
  ['a widget', '/#instance=x.y', '/'],
  ['a newsletter', '/welcome?to=ann%40mail.example&a;b=1', '/welcome?a;b=1'],
  ['one in German', '/welcome?to=ann%40m%C3%BCller.de', '/welcome'],
  ['the way back to one', '/login?next=%2Fwelcome%3Fto%3Dann%2540mail.example&lang=en', '/login?lang=en'],
  ['who is called back', '/call/ann@mail.example/today?Phone=%2B44+20+7946+0018', '/call/***/today'],
  ['an old site’s page', '/?a=1&token=x#!ann@mail.example/c1', '/?a=1#!***/c1'],
  ['a sign-in', '//ann:x@www.bakery.example/', '//www.bakery.example/'],
])('the address of %s: %s', (_, path, expected) => {
  expect([holdsSecret(path), withoutSecrets(path)]).toEqual([true, expected])
})
// These must come back sign for sign, even empty parameters and a lone "%". An empty `token=`
// holds no secret, and a phone parameter needs more than five digits to be one.
test.each([
  '/@ann/pots?color=red&token=',
  '/pots?headphones=wireless&Phone+Model=x',
  '/socks 36 37 38 39?&q=Calendar+2025-2026&;',
  'What? & why?&',
  'Lamp 5W@12.5V, 100 % LED',
])('nothing in it is secret: %s', said => expect([holdsSecret(said), withoutSecrets(said)]).toEqual([false, said]))
