// The size of the frame. It follows from the state alone, and it is never larger than what it shows.

import type { Chat, ChatStore } from '../chat'
import { isQuickAction, isResponsiveMobile, shouldShowChat } from '../store/selectors'
import type { ChatState } from '../store/state'
import type { Size } from './bridge'

const HIDDEN: Size = { width: 0, height: 0 }

/** `undefined` where the page itself decides: see `isQuickAction`. */
export function wantedSize(state: ChatState): Size | undefined {
  const { widgetExpanded, isNotificationShown, editorSettingsLayout } = state
  if (!shouldShowChat(state)) return HIDDEN
  if (isQuickAction(state)) return undefined
  const isOnSmallScreen = isResponsiveMobile(state)
  if (widgetExpanded)
    return isOnSmallScreen ? { width: '100%', height: '100%' } : { width: 376, height: isNotificationShown ? 647 : 549 }
  if (isNotificationShown) return { width: isOnSmallScreen ? 320 : 376, height: 310 }
  return isOnSmallScreen || editorSettingsLayout.collapsedAsRounded
    ? { width: 100, height: 90 }
    : { width: 376, height: 70 }
}

/** So long the chat takes to close. Its frame must not cut it off meanwhile. */
const CLOSING = 600
/** The chat doesn't wait longer for the page around it. */
const PATIENCE = 1000

export type FrameSize = ReturnType<typeof createFrameSize>

export function createFrameSize(resize: (size: Size) => Promise<void>) {
  let last = ''
  let waiting: ReturnType<typeof setTimeout> | undefined

  function wish(size: Size | undefined): Promise<void> {
    const text = JSON.stringify(size)
    if (!size || text === last) return Promise.resolve()
    last = text
    return resize(size).catch(() => {
      // The page hasn't answered. The next wish may be for the same size.
      if (last === text) last = ''
    })
  }
  return {
    /** Resolves when the frame is large enough. A newer wish takes the place of a waiting one. */
    async fit(state: ChatState, when?: 'afterClosing'): Promise<void> {
      clearTimeout(waiting)
      if (when) waiting = setTimeout(() => wish(wantedSize(state)), CLOSING)
      else await Promise.race([wish(wantedSize(state)), new Promise(resolve => setTimeout(resolve, PATIENCE))])
    },
  }
}

/** The frame is always as large as what it shows. */
export function followSize({ frame }: Chat, { getState, subscribe }: ChatStore): void {
  let before = getState()
  void frame.fit(before)
  function look(): void {
    const state = getState()
    // On phones, the page itself hides the chat, and must be free at once.
    const closes = before.widgetExpanded && !state.widgetExpanded && !isResponsiveMobile(state)
    const isOther = JSON.stringify(wantedSize(state)) !== JSON.stringify(wantedSize(before))
    before = state
    if (isOther) void frame.fit(state, closes ? 'afterClosing' : undefined)
  }
  // Several changes in a row often lead to one size.
  subscribe(() => queueMicrotask(look))
}
