// Checks how requests are sent with `fetch`.
import { expect, test, vi } from 'vitest'
import { createRequestLibrary } from './requestMethod'

const json = 'application/json'
test.each([
  ['a GET request has its data in the address', { data: { q: 'a b' } }, '/a?q=a%20b', undefined, {}],
  [
    'a form is sent as a form',
    { type: 'POST', asForm: true, data: { a: 1, b: '&' } },
    '/a',
    'a=1&b=%26',
    { 'Content-Type': 'application/x-www-form-urlencoded' },
  ],
  [
    'a record is sent as JSON',
    { type: 'POST', dataType: 'json', data: { a: 1 } },
    '/a',
    '{"a":1}',
    { 'Content-Type': `${json}; charset=utf-8`, Accept: json },
  ],
  ['a request can have no data', { type: 'PUT' }, '/a', undefined, { 'Content-Type': json, Accept: json }],
])('%s', (_, options, address, body, headers) => {
  const fetch = vi.fn(async () => 'answer')
  createRequestLibrary(fetch).ajax({ url: '/a', ...options })
  const [[asked, request]] = fetch.mock.calls as unknown as [[string, RequestInit]]
  expect([asked, request.body && String(request.body), request.headers]).toEqual([address, body, headers])
})

test('the error of a failed request contains the answer', async () => {
  const error = vi.fn()
  const fetch = async () => Promise.reject(new Response('no bread', { status: 404 }))
  await createRequestLibrary(fetch).ajax({ url: '/a', error })
  expect(error).toHaveBeenCalledWith(expect.objectContaining({ status: 404, response: 'no bread' }))
})
