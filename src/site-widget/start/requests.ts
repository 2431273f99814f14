// Requests of the site's own code and of other applications, which come on topics. Each is answered once, on a topic of
// its own.
import type { Chat, ChatStore } from '../chat'
import type { ChatroomRecord } from '../client/rooms'
import { fromText } from '../messages/message'
import { createSocialServer } from '../server/social'
import { expandChat } from '../store/expansion'
import { selectRoomId } from '../store/selectors'
import { actions, type Chatroom } from '../store/state'
import { imageAvatar } from '../view/avatars'

interface HostRequest {
  requestId?: string
  message?: string
  chatroom?: string
  channelId?: string
  type?: string
  userId?: string
}
/** What goes back as `results`. Who throws refuses. */
type Answer = Promise<object | undefined>

const failed = (what: string): never => {
  throw new Error(what)
}

function handlersOf(chat: Chat, store: ChatStore) {
  const { bus, host, http } = chat
  const { dispatch, getState } = store

  const rooms = async (): Promise<readonly ChatroomRecord[]> => (await chat.client()).getChatrooms()
  const getChatroom = async (chatroomId: string): Promise<ChatroomRecord> =>
    (await chat.client()).getChatroom({ chatroomId })

  async function show(chatroom: Chatroom): Promise<void> {
    dispatch(actions.setCurrentChatroom(chatroom))
    await dispatch(expandChat())
  }
  const shown = ({ id, name, otherParticipantId, thumbnail }: ChatroomRecord): Chatroom => ({
    id,
    name,
    userId: otherParticipantId,
    avatar: imageAvatar(thumbnail),
  })

  async function createPrivateRoom(userId: string): Promise<Chatroom> {
    const { chatroomId, chatroom } = await createSocialServer(http, host.getInstance()).createPrivateChatRoom(userId)
    const { name, displayData, thumbnail } = chatroom
    const image = displayData?.image?.url ?? thumbnail
    return { id: chatroomId, name: displayData?.name ?? name ?? '', userId, avatar: imageAvatar(image) }
  }

  return {
    async expandWidget(): Answer {
      bus.expand()
      return undefined
    },
    async collapseWidget(): Answer {
      bus.collapse()
      return undefined
    },
    async getChatSettings(): Answer {
      const { socialChatEnabled, businessChatEnabled, visibilitySettings } = getState()
      const isVisible = Boolean(visibilitySettings.publicVisibility)
      return { isSocialChat: socialChatEnabled && isVisible, isBusinessChat: businessChatEnabled && isVisible }
    },
    async getChatState(): Answer {
      const chatrooms = await rooms()
      const state = getState()
      return {
        isWidgetCollapsed: !state.widgetExpanded,
        isWidgetExpanded: state.widgetExpanded,
        isWidgetAvailable: state.availabilityStatus === 'available',
        isWidgetAllowInput: state.allowInput,
        isWidgetHasMessages: state.hasMessages,
        wasWidgetExpanded: state.everExpanded,
        wasWidgetLeadCaptureFormFilled: state.wasLeadCaptureFormFilled,
        currentChatroom: state.currentChatroom?.id ?? null,
        businessChatroom: state.businessChatRoomId,
        chatrooms,
      }
    },
    async sendMessage({ message, chatroom }: HostRequest): Answer {
      if (!message) return failed('`message` must be populated when sending message')
      const client = await chat.client()
      const chatroomId = chatroom || getState().businessChatRoomId
      client.sendMessage(fromText({ text: message, chatroomId, userId: client.userId(), userType: 'Visitor' }))
      return undefined
    },
    async focusChannel({ channelId, type }: HostRequest): Answer {
      const id = channelId || (type === 'Business' ? getState().businessChatRoomId : '')
      if (!id) return failed('`chatroom` or `type` must be populated when focusing on channel')
      await show({ ...shown(await getChatroom(id)), id })
      return undefined
    },
    async getChannel({ channelId, type }: HostRequest): Answer {
      const { businessChatRoomId } = getState()
      const id =
        channelId || (type === 'Business' ? businessChatRoomId : type === 'Focused' ? selectRoomId(getState()) : '')
      if (!id) return failed('There is no such conversation.')
      return { channel: await getChatroom(id), type: id === businessChatRoomId ? 'Business' : 'Social' }
    },
    async startChannel({ type, userId }: HostRequest): Answer {
      const { businessChatRoomId } = getState()
      if (type === 'Business' && businessChatRoomId) {
        await show(shown(await getChatroom(businessChatRoomId)))
        return { channelId: businessChatRoomId }
      }
      if (type !== 'Social' || !userId) return failed('Such a conversation needs the id of a member.')
      const known = (await rooms()).find(({ otherParticipantId }) => otherParticipantId === userId)
      const room = known ? shown(known) : await createPrivateRoom(userId)
      await show(room)
      return { channelId: room.id }
    },
    async startPrivateChat({ userId }: HostRequest): Answer {
      if (!userId) return failed('A private conversation needs the id of a member.')
      await show(await createPrivateRoom(userId))
      return undefined
    },
  }
}
export type RequestName = keyof ReturnType<typeof handlersOf>

export async function answerRequest(
  name: RequestName,
  request: HostRequest,
  chat: Chat,
  store: ChatStore,
): Promise<void> {
  const answer = (response: object): void => {
    if (request.requestId) chat.host.publish(`${name}Response.${request.requestId}`, response)
  }
  try {
    const results = await handlersOf(chat, store)[name](request)
    answer({ success: true, ...(results && { results }) })
  } catch (error) {
    console.error(`Catch an error in ${name} Action,`, error)
    answer({ success: false })
  }
}
