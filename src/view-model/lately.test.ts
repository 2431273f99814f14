/*
 * Checks that calls made before their late code has loaded survive a failed load and still run in
 * order.
 */
import { expect, test } from 'vitest'
import { latelyFrom } from './lately'
import { testSite } from './testSite'

test('calls of late code are carried out in their order, also those before it could be loaded', async () => {
  // The first load fails, so both calls depend on the second.
  const answers = [() => Promise.reject(new Error('offline')), () => Promise.resolve('code')]
  const lately = latelyFrom(() => answers.shift()!())
  const said: string[] = []
  const say = lately((late, _site, word: string) => void said.push(`${late} ${word}`)).bind(testSite({}))
  await Promise.all([say('one'), say('two')])
  expect(said).toEqual(['code one', 'code two'])
})
