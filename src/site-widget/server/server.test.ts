/*
 * Checks how requests are built and answers read, and how files are classified and addressed,
 * without a network. `open` puts a false `fetch` under the real `createHttp` and keeps what would
 * have been sent, so the tests can look at both addresses and headers. The test of file addresses
 * goes one level higher and replaces `Http` itself. The remaining checks call plain functions.
 */
import { expect, test, vi } from 'vitest'
import { createHttp, type Http } from './http'
import { getAttachmentDownloadUrl, getAttachmentType, getAttachmentUrl, getFileSize } from './media'

/**
 * Shaped so that `readInstance` finds the id "i" in the part after the dot. It comes back as the
 * last piece of the language header below.
 */
const instance = `sign.${btoa(JSON.stringify({ instanceId: 'i' }))}`
const languages = { lang: 'fr', dateNumberFormat: 'fr', isPrimaryLanguage: false }

/**
 * Text is answered as it stands and anything else as JSON, so one helper can play both a service
 * and a login page.
 */
function open(answer: unknown, status = 200) {
  const sent: [address: string, headers: object][] = []
  const fetch = async (address: string, { headers }: { headers: object }) => {
    sent.push([address, headers])
    return new Response(typeof answer === 'string' ? answer : JSON.stringify(answer), { status })
  }
  const http = createHttp({ fetch, location: { origin: 'https://a.example' } } as never, instance, languages)
  return { http, sent }
}

test('our services learn the language, and others learn nothing', async () => {
  const { http, sent } = open({})
  await http('GET', '/_api/x', { query: { a: 'b c' } })
  // The path begins with `/_api/` here too, so only the foreign origin can be what keeps the
  // headers away.
  await http('GET', 'https://b.example/_api/x')
  expect(sent).toEqual([
    [
      'https://a.example/_api/x?a=b%20c',
      { 'X-Quv-Client-Artifact-Id': 'chat-widget', 'x-quv-linguist': 'fr|fr|false|i' },
    ],
    ['https://b.example/_api/x', {}],
  ])
})

// In the second case `success` itself is dropped, while `b` from the envelope stays beside the
// fields of the payload.
test.each<[claim: string, answer: unknown, data: unknown]>([
  ['a payload is taken out', { success: true, payload: [1] }, [1]],
  ['its fields join the others', { success: true, payload: { a: 1 }, b: 2 }, { a: 1, b: 2 }],
  ['other answers stay', { a: 1 }, { a: 1 }],
])('%s', async (_, answer, data) => expect(await open(answer).http('GET', '/x')).toEqual(data))

test('files get time by their size, so that slow lines carry them too', async () => {
  // The spy only watches; the real time limit is still made.
  const limit = vi.spyOn(AbortSignal, 'timeout')
  await open({}).http('POST', '/x', { size: 15 * 1024 * 1024 })
  // 15 MB are 15,728,640 bytes. Divided by 5 and added to 30,000, that makes 3,175,728
  // milliseconds, about 53 minutes.
  expect(limit.mock.lastCall![0]).toBeGreaterThan(30 * 60_000)
})

test('a failure is none of success, and says whether another try may help', async () => {
  // This refusal arrives with status 200. `unwrapped` turns it into 500 and states `isPassing`
  // itself, since a 500 would otherwise count as worth another try.
  await expect(open({ success: false }).http('GET', '/x')).rejects.toMatchObject({ status: 500, isPassing: false })
  await expect(open({}, 503).http('GET', '/x')).rejects.toMatchObject({ isPassing: true })
  // Until the visitor has signed in to a hotel's network, its login page answers.
  await expect(open('<!DOCTYPE html><form>').http('POST', '/x')).rejects.toMatchObject({ isPassing: true })
  // The message has the path without its query, so a token in the address doesn't get into error
  // texts.
  await expect(open({}, 404).http('GET', '/x?token=t0p')).rejects.toMatchObject({
    isPassing: false,
    message: '/x has answered with status 404.',
  })
})

test('the address of a file in a message leads to no other service', async () => {
  const asked: string[] = []
  const http: Http = async (_, path) => {
    asked.push(path)
    return { url: 'x.png' }
  }
  const hosts = { publicFiles: 'https://files.example/', privateFiles: 'https://private.example/' }
  const find = (url: string, mediaProvider?: string) =>
    getAttachmentUrl({ url, mediaProvider, filename: 'a b' }, hosts, http, instance)
  // The steps upwards are dropped and the question mark is encoded, so the request stays below
  // `attachment/` and gains no query.
  expect(await find('../../members/delete?x=1', 'QuvMedia')).toEqual({ url: 'https://private.example/x.png' })
  expect(asked).toEqual(['/_api/crm-inbox-server/attachment/members/delete%3Fx%3D1'])
  // No provider is given here: the host alone makes the file public.
  expect(await find('https://files.example/p.png')).toEqual({ url: 'https://files.example/p.png?dn=a%20b' })
  expect((await find('https://b.example/p.png'))['url']).toContain('response-content-disposition=')
})

test('kinds and sizes of files', () => {
  const excel = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'
  // `undefined` stands for a message without a type and must not throw.
  expect(['image/png', 'image/svg+xml', excel, 'video/mp4', undefined].map(getAttachmentType)).toEqual([
    'image',
    'svg',
    'xls',
    'unknown',
    'unknown',
  ])
  expect([0, 500, 1536].map(getFileSize)).toEqual(['0 B', '500 B', '1.50 KB'])
  const known = getAttachmentDownloadUrl('https://a.example/f?Response-Content-Disposition=inline&x=1', 'a.png')
  // One match means that the parameter was replaced under its old spelling, not added a second
  // time.
  expect(known.match(/disposition/gi)).toHaveLength(1)
})
