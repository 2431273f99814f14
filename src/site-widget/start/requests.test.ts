// What the site's own code asks of the chat, and how it hears the answer.
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../tests/console'
import type { Chat } from '../chat'
import { createBus } from '../messages/bus'
import type { ChatMessage } from '../messages/message'
import { initialState } from '../store/state'
import { createChatStore } from '../store/store'
import { answerRequest, type RequestName } from './requests'

function open() {
  const published: Record<string, any> = {}
  const sent: ChatMessage[] = []
  const rooms = [
    { id: 'shop', name: 'Shop', otherParticipantId: 'owner' },
    { id: 'ben', name: 'Ben', otherParticipantId: 'ben', thumbnail: 'https://a.example/ben.png' },
  ]
  const client = {
    userId: () => 'ann',
    sendMessage: (message: ChatMessage) => void sent.push(message),
    getChatroom: async ({ chatroomId }: { chatroomId: string }) => rooms.find(({ id }) => id === chatroomId),
    getChatrooms: async () => rooms,
  }
  const http = vi.fn(async () => ({ chatroomId: 'new', chatroom: { displayData: { name: 'Cat' } } }))
  const host = { publish: (topic: string, data: unknown) => void (published[topic] = data), getInstance: () => 'i' }
  const chat = { host, http, bus: createBus(), client: async () => client, frame: { fit: async () => {} } }
  const state = {
    ...initialState,
    businessChatRoomId: 'shop',
    socialChatEnabled: true,
    visibilitySettings: { publicVisibility: true },
  }
  const store = createChatStore(state, chat as unknown as Chat)
  const ask = async (name: RequestName, request = {}) => {
    await answerRequest(name, { requestId: '1', ...request }, chat as unknown as Chat, store)
    return published[`${name}Response.1`]
  }
  return { ask, store, sent, http }
}

test('a message goes to the owner, or to the conversation that is named', async () => {
  const { ask, sent } = open()
  expect(await ask('sendMessage', { message: 'Hi' })).toEqual({ success: true })
  await ask('sendMessage', { message: 'Hi', chatroom: 'ben' })
  expect(sent.map(({ chatroomId }) => chatroomId)).toEqual(['shop', 'ben'])
  expect(await ask('sendMessage', { message: '' })).toEqual({ success: false })
  expect(String(takeConsole())).toContain('`message` must be populated')
})

test('a conversation with a member is found or begun, opens, and counts as the focused one', async () => {
  const { ask, store, http } = open()
  expect(await ask('startChannel', { type: 'Social', userId: 'ben' })).toEqual({
    success: true,
    results: { channelId: 'ben' },
  })
  expect([store.getState().widgetExpanded, http.mock.calls.length]).toEqual([true, 0])
  expect(await ask('getChannel', { type: 'Focused' })).toMatchObject({
    results: { type: 'Social', channel: { name: 'Ben' } },
  })
  expect(await ask('startChannel', { type: 'Social', userId: 'cat' })).toMatchObject({ results: { channelId: 'new' } })
  await ask('focusChannel', { type: 'Business' })
  expect(await ask('getChannel', { type: 'Focused' })).toMatchObject({ results: { type: 'Business' } })
})

test('the chat tells how it is', async () => {
  const { ask } = open()
  expect(await ask('getChatSettings')).toMatchObject({ results: { isSocialChat: true, isBusinessChat: false } })
  expect(await ask('getChatState')).toMatchObject({
    results: {
      isWidgetCollapsed: true,
      businessChatroom: 'shop',
      currentChatroom: null,
      chatrooms: [{ id: 'shop' }, {}],
    },
  })
})
