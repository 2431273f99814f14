// The start of the conversation: what the server says of the visitor goes into the state. What needs the connection
// follows in `client/connect.ts`.
import { nextChance } from '../../helpers/visitor/patience'
import type { ChatThunk } from '../chat'
import type { ReconnectData } from '../server/chatServer'
import { RequestFailure } from '../server/http'
import { actions } from '../store/state'
import { calculateAvailability } from './availability'
import type { ChatInitResult } from './page'

/** Pauses between two tries grow up to this one, which is about a minute. */
export const LONGEST_PAUSE = 6

export const initChatApp =
  (reconnectData?: ReconnectData): ChatThunk<Promise<void>> =>
  async (dispatch, getState, chat) => {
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
      .then(() => import('../client/connect'))
      .then(({ connect }) => dispatch(connect(start, Boolean(reconnectData))))
      .catch(reportError)
    void chat.phases.reached('interactivity').then(() => dispatch(actions.updateIsBranded(start.isBranded)))

    async function askServer(): Promise<ChatInitResult> {
      const correlationId = crypto.randomUUID()
      for (let tries = 0; ; tries++) {
        try {
          const answer = await chat.server.init({ deviceType, backend: 'CHAT', correlationId, ...reconnectData })
          return { ...answer, correlationId }
        } catch (cause) {
          const isPassing = cause instanceof RequestFailure && cause.isPassing
          if (!isPassing) throw new Error("Couldn't get `init` data from server", { cause })
          await nextChance(chat.window, Math.min(tries, LONGEST_PAUSE))
        }
      }
    }
  }
