// The viewer's page answers the chat's frame as the chat may expect it.
import { expect, test } from 'vitest'
import { hook, startChat, visit } from '../testTalk'
import * as page from './page'
import * as storage from './storage'

test('calls of the frame', async () => {
  const { chat } = await visit(await startChat())
  await hook(chat, 'expand-button').waitFor()
  for (const { claim, sends, expects } of page.answers) {
    const answer = await hook(chat, 'chat-widget').evaluate(
      (_, call) =>
        new Promise(resolve => {
          // The random id tells this call's answer apart from answers to earlier calls, whose
          // listeners all stay on the same window.
          const callId = `test-${Math.random()}`
          addEventListener('message', ({ data }) => String(data).includes(callId) && resolve(JSON.parse(data)))
          parent.postMessage(JSON.stringify({ intent: 'TPA2', compId: 'chat-widget', callId, ...call }), '*')
          // The timer resolves with nothing, so a page that stays silent for a second gives
          // `undefined`, which is what a case without `expects` demands. After a real answer this
          // second resolve has no effect.
          setTimeout(resolve, 1000)
        }),
      sends,
    )
    if (expects) expect(answer, claim).toMatchObject(expects)
    else expect(answer, claim).toBeUndefined()
  }
})

test('lines to the storage', async () => {
  const { chat } = await visit(await startChat())
  const lines = storage.answers.map(
    ({ sends: [command, ...data] }) => `1|chat-widget|${command}|${JSON.stringify({ data })}`,
  )
  const answers = await hook(chat, 'chat-widget').evaluate(
    (_, { connect, lines }) =>
      new Promise<string[]>(resolve => {
        const { port1, port2 } = new MessageChannel()
        const heard: string[] = []
        // `push` returns the new length. With five lines, the greeting makes it 1 and sends
        // `lines[0]`, the fifth message sends `lines[4]`, and the sixth is greater than 5 and ends
        // the talk. Because each line waits for the answer before it, all of them can carry the id
        // 1.
        port1.onmessage = ({ data }) => {
          if (heard.push(data) > lines.length) resolve(heard)
          else port1.postMessage(lines[heard.length - 1])
        }
        parent.postMessage(connect, '*', [port2])
      }),
    { connect: storage.connect, lines },
  )
  expect(answers).toEqual([storage.connected, ...storage.answers.map(({ expects }) => expects)])
})
