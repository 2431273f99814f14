// The store, and the effects that follow some actions.
import { applyMiddleware, legacy_createStore, type Middleware } from 'redux'
import { withExtraArgument } from 'redux-thunk'
import type { Chat, ChatStore } from '../chat'
import { linguistHeader } from '../server/http'
import { selectPrimaryColor } from './selectors'
import { actions, type ChatAction, type ChatState, type DesignSettings, reducer } from './state'

/** The page writes all values as texts. */
export const convertExperiments = (raw: Readonly<Record<string, string>>): ChatState['experiments'] =>
  Object.fromEntries(
    Object.entries(raw).map(([name, value]) => [name, value === 'true' || (value !== 'false' && value)]),
  )

export const createChatStore = (state: ChatState, chat: Chat): ChatStore =>
  legacy_createStore(
    reducer,
    state,
    applyMiddleware(withExtraArgument(chat), goOffline(chat), chatSdkInit(chat), design()),
  ) as unknown as ChatStore

type Effect = Middleware<{}, ChatState>
const isAction = <Type extends ChatAction['type']>(
  action: unknown,
  type: Type,
): action is Extract<ChatAction, { type: Type }> => (action as ChatAction).type === type

const goOffline =
  (chat: Chat): Effect =>
  () =>
  next =>
  action =>
    isAction(action, 'REALTIME_GO_OFFLINE')
      ? chat.realtime().then(
          client => client.goOffline(),
          () => {},
        )
      : next(action)

/** Resolves when the conversations are ready. */
const chatSdkInit =
  (chat: Chat): Effect =>
  () =>
  next =>
  action => {
    if (!isAction(action, 'INIT_CHAT_SDK')) return next(action)
    const linguist = linguistHeader(chat.host.getInstance(), chat.languages)
    const { coreChatToken, visitorId, derivedChatroomId } = action.start
    const who = {
      chatToken: coreChatToken,
      userId: visitorId,
      memberId: chat.host.getUid(),
      chatroomId: derivedChatroomId,
      ...(linguist && { headers: { 'x-quv-linguist': linguist } }),
    }
    return chat.signIn(who).then(() => next(action))
  }

const noPattern = { asset: 'none', backgroundSize: '0px 0px' }
/** A pattern that is unknown or doesn't arrive is none. The owner's other choices stay. */
async function computeBackgroundPattern(color: string, { selectedBackgroundPattern: name = 'none' }: DesignSettings) {
  if (name === 'none') return noPattern
  const drawn = import('../look/patterns').then(({ drawPattern }) => drawPattern(name, color))
  return (await drawn.catch(() => undefined)) ?? noPattern
}

/** Draws the owner's pattern in his colour, before his other choices count. */
function design(): Effect {
  // A pattern may take long to load. The choices still count in their order.
  let last: Promise<unknown> = Promise.resolve()
  return ({ dispatch, getState }) =>
    next =>
    action => {
      if (!isAction(action, 'UPDATE_DESIGN')) return next(action)
      const pattern = computeBackgroundPattern(selectPrimaryColor(getState()), action.design ?? {})
      last = last.then(async () => {
        dispatch(actions.updateBackgroundPattern(await pattern))
        return next(action)
      })
      return last
    }
}
