// A message that arrives in a long conversation.
import { createElement, options, render } from 'preact'
import { createChatClient } from '../src/site-widget/client/client'
import { createMemory } from '../src/site-widget/client/memory'
import { createBus } from '../src/site-widget/messages/bus'
import { fromText } from '../src/site-widget/messages/message'
import { Conversation, type ConversationProps } from '../src/site-widget/room/Conversation'
import { selectTheme } from '../src/site-widget/store/selectors'
import { initialState } from '../src/site-widget/store/state'
import { translator } from '../src/site-widget/texts/texts'
import { type Row, race } from './measure'

const COUNT = 1000

/** Shows a conversation, and returns what lets a message arrive. */
function show(count: number): () => void {
  // The text and the sequence carry the same number, so that a message can be found on the page by
  // its text.
  const messageAt = (sequence: number) => ({
    ...fromText({ text: `Message ${sequence}`, chatroomId: 'room', userId: 'owner' }),
    sequence,
  })
  // Sequences start at 1, so the conversation holds "Message 1" to "Message 1000", and the first
  // arrival is number 1001.
  const messages = Array.from({ length: count }, (_, index) => messageAt(index + 1))
  const http = async () => ({ messages, hasMore: false, seenByOther: 0 })
  const nowhere = async () => {}
  const memory = createMemory({ getAllItems: nowhere, setItem: nowhere, removeItem: nowhere })
  const client = createChatClient({ http, bus: createBus(), memory })
  client.init({ chatToken: '', userId: 'ann' })
  const room = client.conversation('room')
  room.add(messages)
  room.change({ isLoaded: true })
  const place = document.createElement('div')
  place.style.cssText = 'height:500px;display:flex'
  document.body.replaceChildren(place)
  const nothing = (): void => {}
  const props: ConversationProps = {
    client,
    chatroomId: 'room',
    isVisible: false,
    locale: 'en',
    dateNumberFormat: 'en',
    translate: translator(),
    theme: selectTheme(initialState),
    upload: () => Promise.reject(),
    addressOf: () => Promise.reject(),
    onImageClick: nothing,
    onCallToActionClick: nothing,
  }
  render(createElement(Conversation, props), place)
  let last = count
  // Each call takes the next sequence, so repeated arrivals are new messages and never one that
  // the room already holds.
  return () => {
    last += 1
    client.receive({ type: 'MessageSent', chatroomId: 'room', message: messageAt(last) })
  }
}
/**
 * Preact puts renders off until the current code has ended. The pause gives them time to run
 * before something is counted or checked.
 */
const drawn = () => new Promise(resolve => setTimeout(resolve, 50))

export async function measure(): Promise<Row[]> {
  const arrive = show(COUNT)
  await drawn()
  let renders = 0
  // Preact calls the hook under this short name before it renders a component.
  const hooks = options as { __r?: (element: { props: object }) => void }
  const before = hooks.__r
  hooks.__r = element => {
    // Only components with an "entry" prop count, so a render of what surrounds them adds nothing.
    if ('entry' in element.props) renders += 1
    // An earlier hook must still run. The one of preact/hooks prepares the state of the component
    // about to render.
    before?.(element)
  }
  arrive()
  await drawn()
  // Taken off before the race, so that its arrivals are neither counted nor slowed down.
  hooks.__r = before!
  if (!document.body.textContent!.includes(`Message ${COUNT + 1}`)) throw new Error('The message is not on the page.')
  // The library waits before it draws. Here it draws at once, so that it is measured.
  options.debounceRendering = draw => draw()
  // Every round gets the same function, so the conversation grows by one message per run. Two
  // warm-up rounds and ten measured ones take it from 1001 to 1013.
  const time = race(10, { arrival: () => arrive })
  return [
    { what: `a message that arrives among ${COUNT}: messages drawn`, value: renders, unit: 'renders', limit: 1 },
    { what: `a message that arrives among ${COUNT}: script`, value: time.arrival, unit: 'ms', limit: 5 },
  ]
}
