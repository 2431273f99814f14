/*
 * Runs the window feature alone on a fake window made of event targets, and posts messages before
 * it exists, before the flush and after it. Events are dispatched synchronously, so the order in
 * which they are heard is exact and nothing has to be awaited.
 */
import { expect, test } from 'vitest'
import { buildInstance, createBaseLibrary, createEventsManager, createModel, set, settersOf } from '../../model-runtime'
import { windowEvents } from './index'

test('messages that came before the first render are heard once, in their order', () => {
  const document = new EventTarget()
  // Since it matches portrait, the initial state is already right and init sets no orientation.
  const matchMedia = () => Object.assign(new EventTarget(), { matches: true })
  const messageBuffer: Event[] = []
  const messageHandler = (event: Event) => void messageBuffer.push(event)
  const window = Object.assign(new EventTarget(), { document, matchMedia, messageBuffer, messageHandler })
  window.addEventListener('message', messageHandler)
  const post = (data: string) => window.dispatchEvent(Object.assign(new Event('message'), { data }))

  post('early')
  const eventsManager = createEventsManager(error => {
    throw error
  })
  const heard: string[] = []
  eventsManager.on('windowMessage', ({ data }: MessageEvent) => void heard.push(data))
  const instance = buildInstance({
    features: { WindowObjectAspect: windowEvents },
    initialModel: { getWindowObject: () => window },
    baseLibrary: createBaseLibrary(eventsManager),
    eventsManager,
    logger: {
      captureError(error: unknown) {
        throw error
      },
    } as never,
    factory: (model, library) =>
      createModel({
        model,
        setters: {
          setReadyToFlushWindowMessages: set('WindowObjectAspect/readyToFlush'),
          ...settersOf({ WindowObjectAspect: windowEvents }),
        },
        published: {},
        library,
      }),
  })
  // The feature listens by now, so this is heard at once, ahead of the early message, which stays
  // in the buffer until the flag is set.
  post('meanwhile')
  instance.setReadyToFlushWindowMessages(true)
  post('late')
  // The flush puts a new empty array on the window, so no message can be passed on twice.
  expect([heard, window.messageBuffer]).toEqual([['meanwhile', 'early', 'late'], []])
})
