// The number of visits, kept by the page around the frame.
import { expect, test } from 'vitest'
import { createStorageBridge, storageErrors } from './storage'
import { createVisitCount } from './visitCount'

/** A page that answers each command with a line, or with none. */
function pageThat(answer: (line: string[]) => string | undefined): Window {
  return {
    postMessage(_: string, __: string, [port]: MessagePort[]) {
      port!.onmessage = ({ data }) => {
        const [id, ...line] = String(data).split('|')
        const rest = answer(line)
        if (rest) port!.postMessage(`${id}|${rest}`)
      }
      port!.postMessage('connection_success')
    },
  } as unknown as Window
}

test('commands go as lines, and refusals come back as known errors', async () => {
  const lines: string[][] = []
  const storage = createStorageBridge(
    pageThat(line => {
      lines.push(line)
      return line[1] === 'getItem' ? `reject|${storageErrors.NOT_FOUND.message}` : 'resolve|{"data":"a|b"}'
    }),
    'comp-1',
  )
  const options = { namespace: 'quv' }
  expect(await storage.setItem('key', 'x|y', options)).toBe('a|b')
  await expect(storage.getItem('key', options)).rejects.toBe(storageErrors.NOT_FOUND)
  await expect(storage.getItem('key', { namespace: '' })).rejects.toThrow('namespace is required')
  expect(lines[0]!.slice(0, 2)).toEqual(['comp-1', 'setItem'])
  expect(JSON.parse(lines[0]!.slice(2).join('|'))).toEqual({ data: ['key', 'x|y', options] })
})

const today = new Date().toISOString().slice(0, 10)
test.each<[claim: string, found: object | Error, written: unknown]>([
  ['the first visit is one', storageErrors.NOT_FOUND, { visitCount: 1, lastUpdate: today }],
  ['another day counts', { visitCount: 3, lastUpdate: '2020-01-01' }, { visitCount: 4, lastUpdate: today }],
  ['the same day counts once', { visitCount: 3, lastUpdate: today }, undefined],
  ['who has no answer writes nothing over the old count', new Error('max timeout of 8000ms exceeded'), undefined],
])('%s', async (_, found, written) => {
  let stored: unknown
  const { incVisitCount } = createVisitCount(
    {
      getItem: () => (found instanceof Error ? Promise.reject(found) : Promise.resolve(found)),
      setItem: async (__, value) => {
        stored = value
      },
    },
    'app',
  )
  await incVisitCount()
  expect(stored).toEqual(written)
})
