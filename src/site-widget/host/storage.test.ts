// The storage that the page around the frame keeps. `dev-host/chat/neighbours` has the number of visits in it.
import { expect, test } from 'vitest'
import { createStorageBridge, storageErrors } from './storage'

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
