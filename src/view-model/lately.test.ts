import { expect, test } from 'vitest'
import type { ViewerSite } from './input/inputModel'
import { latelyFrom } from './lately'

test('calls of late code are carried out in their order, and after a failure the code is asked for again', async () => {
  const answers = [() => Promise.reject(new Error('offline')), () => Promise.resolve('code')]
  const lately = latelyFrom(() => answers.shift()!())
  const said: string[] = []
  const say = lately((late, _site, word: string) => void said.push(`${late} ${word}`)).bind({} as ViewerSite)
  await expect(say('lost')).rejects.toThrow('offline')
  await Promise.all([say('one'), say('two')])
  expect(said).toEqual(['code one', 'code two'])
})
