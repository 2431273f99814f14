/*
 * Tests how switches for features are asked for, shared and kept, with a false `fetch` that
 * answers by parts of the address. Values come from three places: the page's options, a request
 * for one key, or the load of a whole scope. Counting the calls to `fetch` shows when a known
 * value has spared a request.
 */
import { expect, test, vi } from 'vitest'
import { createExperiments, getRequestContextQuery } from './experiments'

/**
 * The first entry whose key occurs in the address answers. With no match the reply is an empty
 * 404, which plays a failing service.
 */
function open(replies: Record<string, string>, options = {}) {
  const fetch = vi.fn(async (address: string) => {
    const found = Object.entries(replies).find(([part]) => address.includes(part))
    return new Response(found?.[1] ?? '', { status: found ? 200 : 404 })
  })
  const window = { fetch } as unknown as Parameters<typeof createExperiments>[0]
  return { fetch, window, client: createExperiments(window, options) }
}

test('only the text "true" switches a feature on, and nothing is asked for what the page brings', () => {
  const { client, fetch } = open({}, { experiments: { a: 'true', b: 'True' } })
  // `constructor` is inherited by ordinary objects, so a plain lookup would find something that
  // nobody has set.
  expect(['a', 'b', 'constructor'].map(client.enabled)).toEqual([true, false, false])
  expect([fetch.mock.calls.length, client.pending()]).toEqual([0, false])
})

test('who asks the same meanwhile shares the answer, and a scope answers for all of its own', async () => {
  const { client, fetch } = open({ 'key=a&fallback=': 'true', conductAllInScope: '{"b":"word"}' })
  expect(await Promise.all([client.conduct('a'), client.conduct('a')])).toEqual(['true', 'true'])
  await client.load('chat')
  expect(await client.conduct('b')).toBe('word')
  // Two requests in all: one shared by both questions for "a", one for the scope. "b" needed none.
  expect([fetch.mock.calls.length, client.all()]).toEqual([2, { a: 'true', b: 'word' }])
})

test('a service that fails or answers nonsense leaves the fallback, and nobody waits for it', async () => {
  // Both ways fail here: the scope gets text that is no JSON, and "a" matches no reply and gets
  // the 404.
  const { client } = open({ conductAllInScope: 'no record' })
  await client.load('chat')
  expect(await client.conduct('a', 'false')).toBe('false')
  expect(client.pending()).toBe(false)
})

test('the new form is told for whom it answers', async () => {
  const { client, fetch } = open(
    { 'key=a': '{"value":"true"}' },
    { useNewApi: true, requestContext: { overrideCriteria: { entityId: 'x y' } } },
  )
  expect(await client.conduct('a')).toBe('true')
  expect(fetch.mock.calls[0]![0]).toMatch(/fallbackValue=&requestContext\.overrideCriteria\.entityId=x%20y$/)
  // An empty visitor id gives no context at all, even though the owner's id is there.
  expect(getRequestContextQuery({ forSiteVisitors: { visitorId: '', siteOwnerId: 'o' } })).toBe('')
  const ids = { siteOwnerId: 'o', loggedInUserId: 'l', visitorId: 'v' }
  expect(() => getRequestContextQuery({ forSiteOwner: ids, forSiteVisitors: ids })).toThrow('Only one of')
})
