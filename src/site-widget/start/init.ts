// The start of the conversation: what the server says of the visitor goes into the state. What needs the connection
// follows in `client/connect.ts`.
import { newId } from '../../helpers/newId'
import type { ChatThunk } from '../chat'
import type { ReconnectData } from '../server/chatServer'
import { isForShow } from '../store/selectors'
import { actions } from '../store/state'
import { calculateAvailability } from './availability'
import type { ChatInitResult } from './page'
import { untilDone } from './untilDone'

export const initChatApp =
  (reconnectData?: ReconnectData): ChatThunk<Promise<void>> =>
  async (dispatch, getState, chat) => {
    if (isForShow(getState())) {
      await chat.phases.reached('connectivity')
      const { showEmptyRoom } = await untilDone(chat.window, () => import('../client/connect'), reportError)
      return dispatch(showEmptyRoom())
    }
    const { viewMode, chatInitResult, deviceType, isLcfMandatory } = getState()
    const isKnown = viewMode === 'site' && !reconnectData && chatInitResult.visitorId !== undefined
    const start = isKnown ? (chatInitResult as ChatInitResult) : await askServer()
    // The conversation on the screen asks for its messages at once. By then, the client must know who he is.
    if (reconnectData) await dispatch(actions.initChatSdk(start))
    dispatch(actions.updateBusinessChatRoomId(start.derivedChatroomId))
    dispatch(actions.updateShardId(start.shardId))
    dispatch(actions.updateCorrelationId(start.correlationId))
    dispatch(actions.updateCoreChatToken(start.coreChatToken))

    chat.availability.follow(start.availability, status => dispatch(actions.updateAvailabilityStatus(status)))
    if (!reconnectData) {
      const { isContact, isMandatory } = isLcfMandatory
      const isOpen = !start.availability || calculateAvailability(start.availability).isInPeriod
      dispatch(actions.updateAllowInput(isContact || (isOpen && !isMandatory)))
    }
    void chat.phases
      .reached('connectivity')
      .then(() => untilDone(chat.window, () => import('../client/connect'), reportError))
      .then(({ connect }) => dispatch(connect(start, Boolean(reconnectData))))
      .catch(reportError)
    void chat.phases.reached('interactivity').then(() => dispatch(actions.updateIsBranded(start.isBranded)))

    async function askServer(): Promise<ChatInitResult> {
      const correlationId = newId()
      const query = { deviceType, backend: 'CHAT', correlationId, ...reconnectData }
      const answer = await untilDone(chat.window, () => chat.server.init(query)).catch((cause: unknown) => {
        throw new Error("Couldn't get `init` data from server", { cause })
      })
      return { ...answer, correlationId }
    }
  }
