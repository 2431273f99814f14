// The box of the chat: its header, the conversation below, and the number of unread messages beside it.
import type { ComponentChildren } from 'preact'
import { useEffect, useRef, useState } from 'preact/hooks'
import { classes, when } from '../look/sheets'
import {
  isAway,
  isForShow,
  isMobile,
  isQuickAction,
  isResponsiveMobile,
  selectTheme,
  shouldShowChat,
  showsCards,
} from '../store/selectors'
import { ChatHeader } from './ChatHeader'
import { useChat, useSelected } from './context'

const style = classes(
  'frame',
  ['root', 'expanded', 'notAvailable', 'rounded', 'whole', 'content', 'unreadBadge', 'badgeRounded'],
  `
  /* Who enlarges the page has a narrow window, and the frame is never wider than that. */
  .root{position:fixed;bottom:0;right:20px;width:min(336px,100vw - 20px);height:539px;display:flex;flex-direction:column;
    overflow:hidden;background:$D80;box-shadow:0 0 18px $D10-10;transform:translateY(479px);transition:transform .3s}
  /* The frame grows from its corner of the page. What hangs on that side stays where it is, in all languages. */
  [data-corner=left] .root{right:auto;left:20px}
  /* The frame is never higher than the window. */
  .root.expanded{transform:none;max-height:100vh;outline:none}
  .root.notAvailable{transform:translateY(539px);transition:none;visibility:hidden}
  .root.rounded:not(.expanded){background:none;width:60px;height:60px;bottom:20px;border-radius:50%;transform:none;
    box-shadow:0 4px 12px rgba(22,45,61,.25);animation:%appear .4s}
  .root.rounded:not(.expanded):hover{box-shadow:0 4px 18px rgba(22,45,61,.4)}
  .root.rounded.expanded{animation:%rise .3s}
  .root.whole{inset:0;width:100%;height:100%;border-radius:0}
  .content{flex:1;min-height:0;display:flex;flex-direction:column}
  /* The conversation and its messages come a moment after the window, and much later if the line is bad. */
  .content:empty::after,[aria-busy=true]::after{content:"";margin:auto;width:22px;height:22px;border-radius:50%;
    border:3px solid $D10-20;border-top-color:$D30;opacity:0;animation:%turn 1s .5s linear infinite}
  .unreadBadge{position:fixed;z-index:1;bottom:44px;inset-inline-end:min(340px,100vw - 26px);min-width:23px;
    height:23px;padding:0 6px;border-radius:12px;background:$R90;color:$D80;font:bold 12px/23px sans-serif;
    text-align:center;box-sizing:border-box;pointer-events:none}
  .unreadBadge.badgeRounded{bottom:62px;inset-inline-end:auto;right:62px}
  [data-corner=left] .badgeRounded{right:auto;left:62px}
  @keyframes %appear{from{opacity:0;scale:.4}}
  @keyframes %turn{from{opacity:1}to{opacity:1;rotate:1turn}}
  @keyframes %rise{from{transform:translateY(479px)}}
  /* This counts for all that the frame shows. */
  @media (prefers-reduced-motion:reduce){*{transition:none!important;animation:none!important}}
`,
)

/** After so many milliseconds, nobody finds an announcement beside the conversation any more. */
const SAID = 5000

interface Props {
  /** Whether the conversation is there, without a message. */
  isEmpty: boolean
  children?: ComponentChildren
}

export function ChatFrame({ isEmpty, children }: Props) {
  const theme = useSelected(selectTheme)
  const { isExpanded, isAvailable, unreadCount, isWhole, isOnSmallScreen, isGreeting } = useSelected(state => ({
    // Where the page shows the chat over the whole window, there is nothing to open.
    isExpanded: state.widgetExpanded || isQuickAction(state),
    isAvailable: shouldShowChat(state),
    unreadCount: state.unreadCount,
    isWhole: isQuickAction(state) || (isMobile(state) && state.widgetExpanded),
    isOnSmallScreen: isResponsiveMobile(state),
    // Before the first message, there is room for a greeting.
    isGreeting: isEmpty && !isAway(state) && state.allowInput,
  }))
  const [isUnfolded, setUnfolded] = useState<boolean>()
  useEffect(() => {
    if (!isExpanded) setUnfolded(undefined)
  }, [isExpanded])
  const isRounded = theme.header.collapsedAsRounded || isOnSmallScreen
  const radius = isWhole || (isRounded && !isExpanded) ? undefined : `${theme.widget.borderRadius ?? 0}px`
  const box = useRef<HTMLDivElement>(null)
  useFocusInside(box, isExpanded)
  return (
    <>
      {!isExpanded && isAvailable && unreadCount > 0 && (
        <div
          class={when({ [style.unreadBadge]: true, [style.badgeRounded]: isRounded })}
          data-hook="new-message-badge"
          aria-hidden="true"
        >
          <span data-hook="new-message-badge-count">{unreadCount}</span>
        </div>
      )}
      <div
        ref={box}
        data-hook="chat-widget"
        {...(isExpanded && { role: 'dialog', 'aria-labelledby': 'header-title', tabIndex: -1 })}
        class={when({
          [style.root]: true,
          [style.expanded]: isExpanded,
          [style.notAvailable]: !isAvailable,
          [style.rounded]: isRounded,
          [style.whole]: isWhole,
        })}
        style={{ borderTopLeftRadius: radius, borderTopRightRadius: radius }}
      >
        <ChatHeader
          isExpanded={isExpanded}
          isRounded={isRounded}
          isUnfolded={isExpanded && (isUnfolded ?? isGreeting)}
          onFold={setUnfolded}
        />
        {/* Closed, it is below the frame's edge, where neither keys nor screen readers should find it. */}
        <div
          class={style.content}
          // The conversation has the same ground. It may come a moment later.
          style={{ background: theme.room.background, color: theme.input.color, fontFamily: theme.room.fontFamily }}
          inert={!isExpanded}
          // On phones, the keyboard needs the room of the greeting.
          onFocusCapture={() => (isWhole ? setUnfolded(false) : undefined)}
        >
          {children}
        </div>
      </div>
      <Announcement />
    </>
  )
}

/** For screen readers: a message that opens the chat, or only marks its button. The card and an open chat say theirs. */
function Announcement() {
  const { chat, store } = useChat()
  const [words, setWords] = useState('')
  useEffect(
    () =>
      chat.bus.on('crm.events.newRealtimeMessage', ({ summary }) => {
        const state = store.getState()
        if (state.widgetExpanded || showsCards(state)) return
        setWords(`${chat.translate('unread.messages.title.generic')}: ${summary}`)
        setTimeout(setWords, SAID, '')
      }),
    [chat],
  )
  return (
    <div class={style['sr-only']} role="status">
      {words}
    </div>
  )
}

/** On opening, the focus moves to where the visitor writes, and on closing back to the button. */
function useFocusInside(box: { current: HTMLElement | null }, isExpanded: boolean): void {
  const { bus, window } = useChat().chat
  const { isPhone, isShow } = useSelected(state => ({ isPhone: isMobile(state), isShow: isForShow(state) }))
  const isWanted = useRef(false)
  const before = useRef(isExpanded)
  useEffect(
    () =>
      // A message may open the chat while the visitor types somewhere else. Then his focus stays there.
      bus.on('EXPAND_CHAT_WIDGET', ({ direction = 'uou' }) => {
        isWanted.current = direction === 'uou'
      }),
    [bus],
  )
  useEffect(() => {
    if (before.current === isExpanded) return
    before.current = isExpanded
    const find = (hook: string): HTMLElement | null | undefined =>
      box.current?.querySelector(`[data-hook="${hook}"]:not([inert] *)`)
    if (!isExpanded) {
      if (window.document.hasFocus()) find('expand-button')?.focus({ preventScroll: true })
      return
    }
    if (!isWanted.current) return
    // On phones, the keyboard would cover half of the conversation.
    const field = isPhone ? undefined : (find('message-input') ?? find('first-words'))
    // What is typed before there is a field must press no button.
    const place = isPhone || isShow ? find('collapse-button') : box.current
    ;(field ?? place)?.focus({ preventScroll: true })
  }, [isExpanded])
}
