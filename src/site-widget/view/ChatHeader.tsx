// The header of the chat: a bar, or a round button as long as the chat is closed.
import type { CSSProperties } from 'preact'
import { useState } from 'preact/hooks'
import { classes, when } from '../look/sheets'
import { isAway, isMobile, selectAvatar, selectHeaderTexts, selectPrimaryColor, selectTheme } from '../store/selectors'
import type { TextKey } from '../texts/texts'
import { Avatar } from './Avatar'
import { useChat, useSelected } from './context'
import { icons } from './icons'

const style = classes(
  'header',
  [
    'wrapper',
    'unfolded',
    'round',
    'button',
    'up',
    'details',
    'avatar',
    'titling',
    'title',
    'subtitle',
    'message',
    'pimple',
    'away',
  ],
  `
  .wrapper{flex:none;position:relative;height:60px;box-sizing:border-box;display:flex;align-items:center;
    padding-inline:15px 48px;cursor:pointer;transition:height .3s}
  .wrapper.unfolded{height:260px}
  .button{all:unset;box-sizing:border-box;position:absolute;top:15px;inset-inline-end:13px;width:30px;height:30px;
    display:grid;place-items:center;border-radius:50%;cursor:pointer}
  .button:hover,.button:focus-visible{background:$D10-10}
  .button:focus-visible,.round:focus-visible,.details:focus-visible{outline:2px solid;outline-offset:-3px}
  .up{transform:rotate(180deg)}
  .round{all:unset;width:60px;height:60px;display:grid;place-items:center;cursor:pointer;border-radius:50%}
  .details{all:unset;display:flex;align-items:center;gap:10px;min-width:0;flex:1;height:100%}
  .avatar{position:relative;flex:none;display:flex}
  .titling{min-width:0;flex:1}
  .title{margin:0;font-size:16px;line-height:22px;font-weight:normal;white-space:nowrap;overflow:hidden;
    text-overflow:ellipsis}
  .subtitle{display:flex;align-items:center;gap:5px;font-size:12px;line-height:16px}
  .unfolded .details{flex-direction:column;justify-content:center;text-align:center;padding-inline-start:33px}
  .unfolded .titling{flex:none;max-width:235px}
  .unfolded .title{font-size:20px;line-height:28px;white-space:normal}
  .unfolded .subtitle{justify-content:center}
  .message{margin:6px 0;font-size:14px;line-height:20px;max-height:60px;overflow:hidden}
  .pimple{flex:none;width:8px;height:8px;border-radius:50%;background:$G10;border:1px solid $D80}
  .pimple.away{background:$O10}
  @media (prefers-reduced-motion:reduce){.wrapper{transition:none}}
`,
)

interface Props {
  isExpanded: boolean
  isRounded: boolean
}

export function ChatHeader({ isExpanded, isRounded }: Props) {
  const { background, textColor, fontFamily } = useSelected(selectTheme).header
  const look = { background, color: textColor, fontFamily }
  return (
    <div data-hook="header-wrapper">
      {isExpanded || !isRounded ? <Bar isExpanded={isExpanded} look={look} /> : <RoundButton look={look} />}
    </div>
  )
}

/** In the owner's words: what the chat is called, and how it greets. */
const titles = (state: Parameters<typeof selectHeaderTexts>[0]) => {
  const texts = selectHeaderTexts(state)
  return isAway(state)
    ? { title: texts.offlineTitle, message: texts.offlineMessage }
    : { title: texts.onlineTitle, message: texts.onlineMessage }
}

function RoundButton({ look }: { look: CSSProperties }) {
  const { bus } = useChat().chat
  const { title } = useSelected(titles)
  const { isPhone, unreadCount } = useSelected(state => ({ isPhone: isMobile(state), unreadCount: state.unreadCount }))
  const { translate } = useChat().chat
  const Icon = isPhone ? icons.mobileCta : icons.inboxLogo
  const unread = unreadCount ? `, ${translate('unread.messages.button', { count: unreadCount })}` : ''
  return (
    <button
      type="button"
      class={style.round}
      style={look}
      data-hook="expand-button"
      aria-expanded="false"
      aria-label={title + unread}
      onClick={() => bus.expand()}
    >
      <Icon size={26} />
    </button>
  )
}

function Bar({ isExpanded, look }: { isExpanded: boolean; look: CSSProperties }) {
  const { bus, translate } = useChat().chat
  const [chosen, setUnfolded] = useState<boolean>()
  // Before the first message, there is room for a greeting.
  const isGreeting = useSelected(state => !state.hasMessages && !isAway(state) && !isMobile(state) && state.allowInput)
  const isUnfolded = chosen ?? isGreeting
  const { title, message } = useSelected(titles)
  const unreadCount = useSelected(state => state.unreadCount)
  const isOpen = isExpanded && isUnfolded
  const unread = unreadCount ? `, ${translate('unread.messages.button', { count: unreadCount })}` : ''
  return (
    // The whole bar opens the chat for the pointer. For the keyboard there is the button in it.
    <div
      class={when({ [style.wrapper]: true, [style.unfolded]: isOpen })}
      style={look}
      data-hook="rect-header"
      onClick={() => (isExpanded ? setUnfolded(!isUnfolded) : bus.expand())}
    >
      <div class={style.details} data-hook="header-details">
        <HeaderAvatar isFolded={!isOpen} />
        <div class={style.titling}>
          <h2 class={style.title} id="header-title" data-hook="header-title">
            {title}
          </h2>
          {isOpen && (
            <div class={style.message} data-hook="header-message" title={message}>
              {message}
            </div>
          )}
          <Status />
        </div>
      </div>
      <button
        type="button"
        class={style.button}
        data-hook={isExpanded ? 'collapse-button' : 'expand-button'}
        aria-expanded={isExpanded}
        aria-label={isExpanded ? translate('header.collapseButtonAriaLabel') : title + unread}
        onClick={event => {
          event.stopPropagation()
          setUnfolded(undefined)
          if (isExpanded) bus.collapse()
          else bus.expand()
        }}
      >
        {isExpanded ? <icons.cross size={12} /> : <icons.arrow class={style.up} />}
      </button>
    </div>
  )
}

function HeaderAvatar({ isFolded }: { isFolded: boolean }) {
  const { avatar, color } = useSelected(state => ({ avatar: selectAvatar(state), color: selectPrimaryColor(state) }))
  if (avatar.avatarType === 'none') return null
  return (
    <div class={style.avatar} data-hook="header-avatar">
      <Avatar avatar={avatar} size={isFolded ? 36 : 60} color={color} />
    </div>
  )
}

/** Whether somebody is there, or else how soon there will be an answer. */
function Status() {
  const { translate } = useChat().chat
  const { isAbsent, status, period } = useSelected(state => ({
    isAbsent: isAway(state),
    status: state.availabilityStatus,
    period: state.editorSettingsBehaviour.responseTimeEnabled
      ? (state.editorSettingsBehaviour.responseTimeSelected ?? 'asap')
      : undefined,
  }))
  if (isAbsent)
    return (
      <div class={style.subtitle} data-hook="header-subtitle">
        <span class={`${style.pimple} ${style.away}`} data-hook="availability-indication-pimple" />
        <span data-hook="availability-indication-header">{translate('header.availability.away')}</span>
      </div>
    )
  if (status !== 'available' || !period) return null
  return (
    <div class={style.subtitle} data-hook="typically-replies">
      <icons.Lightning />
      <span>{translate(`response-time.${period}` as TextKey)}</span>
    </div>
  )
}
