// The chat opens and closes. The frame around it follows the state: see `host/frameSize.ts`.
import type { ChatThunk } from '../chat'
import { hasExperiment, isMobile } from './selectors'
import { actions } from './state'

export const expandChat = (): ChatThunk<Promise<void>> => async (dispatch, getState, chat) => {
  const state = getState()
  const isEdited = state.viewMode === 'editor' || state.viewMode === 'preview'
  if (isEdited && isMobile(state) && !hasExperiment(state, 'specs.chat.ExpandInMobileResponsiveEditor')) return
  // First the frame grows, then the chat in it. Otherwise the chat would be cut off.
  await chat.frame.fit({ ...state, widgetExpanded: true, isNotificationShown: false })
  if (isMobile(state)) chat.host.showFullScreen(true)
  dispatch(actions.updateIsExpanded(true))
  dispatch(forgetNews())
}

/** The visitor has seen all messages, or is about to. */
export const forgetNews = (): ChatThunk => dispatch => {
  dispatch(actions.updateIsNotificationShown(false))
  dispatch(actions.updateNews({ messages: [] }))
  dispatch(actions.updateUnreadCount(0))
}

export const collapseChat =
  (): ChatThunk =>
  (dispatch, getState, { host }) => {
    dispatch(actions.updateIsExpanded(false))
    if (isMobile(getState())) host.showFullScreen(false)
  }

/** The server hears of the first time only. */
export const firstExpand =
  (): ChatThunk =>
  (dispatch, getState, { server }) => {
    const { everExpanded, allowInput } = getState()
    if (everExpanded) return
    dispatch(actions.updateEverExpanded(true))
    server.reportFirstExpand(allowInput).catch(() => {})
  }
