// Reports hide phone numbers, but not dates, which look similar. `tests/secrets.test.ts` checks what else they hide.
import { expect, test } from 'vitest'
import { holdsSecret, reportableData } from './reportableData'
import { reportableText } from './reportableText'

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
  expect(reportableData({ ...order, phone: '112 233' })).toEqual({ ...order, phone: '***' })
})

test.each([
  ['a mailed link', '/reset?lang=en&forgotPasswordToken=x', true],
  ['a widget', '/#instance=x.y', true],
  ['a newsletter', '/welcome?to=ann%40mail.example', true],
  ['a profile', '/@ann/pots?color=red&token=', false],
])('services from outside may not see the address of %s: %s', (_, path, expected) => {
  expect(holdsSecret(`https://www.bakery.example${path}`)).toBe(expected)
})
