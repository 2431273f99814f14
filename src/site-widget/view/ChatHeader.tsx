// The header of the chat: a bar, or a round button as long as the chat is closed.
import type { CSSProperties } from 'preact'
import { classes, when } from '../look/sheets'
import { isAway, isMobile, selectAccentColor, selectAvatar, selectHeaderTexts, selectTheme } from '../store/selectors'
import type { TextKey } from '../texts/texts'
import { Avatar } from './Avatar'
import { useChat, useSelected } from './context'
import { icons } from './icons'

/**
 * Some numbers here depend on others. The folded height of 60px is the strip that a closed frame
 * leaves in sight (539 - 479 in ChatFrame). The padding of 48px keeps the titles clear of the
 * button, which takes 13 + 30 = 43. The order counts too: `.wrapper.open` and `.wrapper.unfolded`
 * weigh the same, so in a window 180px high the later rule wins and the bar is 36px, not 60px.
 * Likewise `.message` clamps at three lines only because its own rule follows the one it shares
 * with the title.
 */
const style = classes(
  'header',
  [
    'wrapper',
    'open',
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
  ],
  `
  .wrapper{flex:none;position:relative;height:60px;box-sizing:border-box;display:flex;align-items:center;
    padding-inline:15px 48px;overflow:hidden;cursor:pointer;transition:height .3s}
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
  /* "safe": while the header grows, its content is cut off at the bottom, not on both sides. */
  .unfolded .details{flex-direction:column;justify-content:safe center;text-align:center;padding-inline-start:33px}
  .unfolded .titling{flex:none;max-width:235px}
  .unfolded .title{font-size:20px;line-height:26px;white-space:normal;overflow-wrap:anywhere;hyphens:auto}
  .unfolded .title,.message{display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:2}
  .unfolded .subtitle{justify-content:center}
  .message{margin:6px 0;font-size:14px;line-height:20px;overflow:hidden;overflow-wrap:anywhere;-webkit-line-clamp:3}
  /* Phones that lie on their side have no room for a greeting. */
  @media (max-height:400px){
    .wrapper.unfolded{height:60px}
    .unfolded .avatar,.unfolded .message,.unfolded .subtitle{display:none}
  }
  /* Many sites are enlarged on such phones, and the keyboard takes the rest. The field comes first. */
  @media (max-height:200px){
    .wrapper.open{height:36px}
    .open .avatar,.open .subtitle{display:none}
    .open .button{top:3px}
  }
  @media (max-height:110px){.wrapper.open{height:0}}
  .pimple{flex:none;box-sizing:border-box;width:10px;height:10px;border-radius:50%;background:$O10;
    border:1px solid $D80}
  .avatar .pimple{position:absolute;bottom:-1px;inset-inline-end:-1px;width:13px;height:13px;border-width:2px}
`,
)

const PIMPLE = 'availability-indication-pimple'

interface Props {
  isExpanded: boolean
  /**
   * Counts only while the chat is closed. An open chat has the bar in either case.
   */
  isRounded: boolean
  /** An unfolded header has room for the owner's greeting. */
  isUnfolded: boolean
  /**
   * Gets the state that is wanted, not a request to toggle. The header keeps no fold state of its
   * own: ChatFrame holds it, and forgets it when the chat closes, so that the next opening starts
   * from its own default.
   */
  onFold(isUnfolded: boolean): void
}

/**
 * Opening a rounded chat replaces RoundButton by Bar, so the button that had the focus leaves the
 * page. ChatFrame finds the new one by its `data-hook`, so `expand-button` and `collapse-button`
 * must keep their names in both forms. A chat that isn't rounded keeps the same Bar, and only its
 * button changes its hook and label.
 */
export function ChatHeader({ isRounded, ...props }: Props) {
  const { background, textColor, fontFamily } = useSelected(selectTheme).header
  const look = { background, color: textColor, fontFamily }
  return (
    <div data-hook="header-wrapper">
      {props.isExpanded || !isRounded ? <Bar {...props} look={look} /> : <RoundButton look={look} />}
    </div>
  )
}

/** In the owner's words: what the chat is called, and how it greets. */
const titles = (state: Parameters<typeof selectHeaderTexts>[0]) => {
  // Title and message are chosen together, so an offline title never stands above an online
  // greeting.
  const texts = selectHeaderTexts(state)
  return isAway(state)
    ? { title: texts.offlineTitle, message: texts.offlineMessage }
    : { title: texts.onlineTitle, message: texts.onlineMessage }
}

/**
 * The button shows nothing but an icon, so its label has to carry the title and the unread count.
 * The badge that ChatFrame draws beside it is hidden from screen readers. `aria-expanded` can be
 * fixed, because this form exists only while the chat is closed.
 */
function RoundButton({ look }: { look: CSSProperties }) {
  const { bus } = useChat().chat
  const { title } = useSelected(titles)
  const { isPhone, unreadCount } = useSelected(state => ({ isPhone: isMobile(state), unreadCount: state.unreadCount }))
  const { translate } = useChat().chat
  const Icon = isPhone ? icons.mobileCta : icons.inboxLogo
  // With no unread messages the label is the title alone. Otherwise the count follows after a
  // comma, and it is passed as `count` so that the translator can choose the plural form: in
  // English, 1 takes the plain key and 3 tries the `_plural` key first.
  const unread = unreadCount ? `, ${translate('unread.messages.button', { count: unreadCount })}` : ''
  return (
    <div data-hook={isPhone ? 'mobile-collapsed-header' : 'rounded-header'}>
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
    </div>
  )
}

/**
 * A click on the bar opens a closed chat, but in an open one it folds or unfolds the greeting.
 * Closing is left to the button alone.
 */
function Bar({ isExpanded, isUnfolded, onFold, look }: Omit<Props, 'isRounded'> & { look: CSSProperties }) {
  const { bus, translate } = useChat().chat
  const { title, message } = useSelected(titles)
  const { unreadCount, avatar, color, isAbsent } = useSelected(state => ({
    unreadCount: state.unreadCount,
    avatar: selectAvatar(state),
    color: selectAccentColor(state),
    isAbsent: isAway(state),
  }))
  // For the type `none` the bar leaves the picture out, although Avatar could draw a default one.
  // Then the titles have the whole width, and the mark of absence moves to the subtitle.
  const hasAvatar = avatar.avatarType !== 'none'
  const unread = unreadCount ? `, ${translate('unread.messages.button', { count: unreadCount })}` : ''
  // Shown only during absence, and then in exactly one of two places, as the two conditions below
  // are opposites: on the corner of a folded header's picture, or in the subtitle if the header is
  // unfolded or has no picture. Change them together, or the mark appears twice or not at all. Its
  // border has the header's background, which sets it off from the picture.
  const pimple = <span class={style.pimple} style={{ borderColor: look.background }} data-hook={PIMPLE} />
  return (
    // The whole bar opens the chat for the pointer. For the keyboard there is the button in it.
    <div
      class={when({ [style.wrapper]: true, [style.open]: isExpanded, [style.unfolded]: isUnfolded })}
      style={look}
      data-hook="rect-header"
      onClick={() => (isExpanded ? onFold(!isUnfolded) : bus.expand())}
    >
      <div class={style.details} data-hook="header-details">
        {hasAvatar ? (
          <div class={style.avatar} data-hook="header-avatar">
            <Avatar
              avatar={avatar}
              size={isUnfolded ? 60 : 36}
              color={color}
              data-hook={avatar.avatarType === 'image' ? 'header-custom-image' : 'header-default-image'}
            />
            {isAbsent && !isUnfolded && pimple}
          </div>
        ) : (
          <span hidden data-hook="header-no-avatar" />
        )}
        <div class={style.titling}>
          <h2 class={style.title} id="header-title" data-hook="header-title">
            {title}
          </h2>
          {isAbsent && (
            <div class={style.subtitle} data-hook="header-subtitle">
              {(isUnfolded || !hasAvatar) && pimple}
              <span data-hook="availability-indication-header">{translate('header.availability.away')}</span>
            </div>
          )}
          {isUnfolded && (
            <div
              class={style.message}
              data-hook="header-message"
              onPointerEnter={({ currentTarget: element }) => {
                // A greeting that is cut off can be read whole.
                element.title = element.clientHeight < element.scrollHeight ? message : ''
              }}
            >
              {message}
            </div>
          )}
          <ResponseTime />
        </div>
      </div>
      <button
        type="button"
        class={style.button}
        data-hook={isExpanded ? 'collapse-button' : 'expand-button'}
        aria-expanded={isExpanded}
        aria-label={isExpanded ? translate('header.collapseButtonAriaLabel') : title + unread}
        onClick={event => {
          // The button lies inside the bar, which has a click handler of its own. If the click
          // went on to it, closing would also call `onFold`, and opening would call `bus.expand()`
          // twice.
          event.stopPropagation()
          if (isExpanded) bus.collapse()
          else bus.expand()
        }}
      >
        {isExpanded ? <icons.cross size={12} /> : <icons.arrow class={style.up} />}
      </button>
    </div>
  )
}

/** How soon there will be an answer, if somebody is there. */
function ResponseTime() {
  const { translate } = useChat().chat
  // An undefined period means that no line is drawn: nobody is available, or the owner has
  // switched the line off. If it is on but no period was chosen, `asap` counts, which gives the
  // key `response-time.asap`.
  const period = useSelected(({ availabilityStatus, editorSettingsBehaviour }) =>
    availabilityStatus === 'available' && editorSettingsBehaviour.responseTimeEnabled
      ? (editorSettingsBehaviour.responseTimeSelected ?? 'asap')
      : undefined,
  )
  if (!period) return null
  // The key is put together at run time, and the cast keeps the compiler from checking it. Each
  // period that can be selected needs a text under `response-time.`, since the translator shows
  // the bare key if it finds none.
  return (
    <div class={style.subtitle} data-hook="typically-replies">
      <icons.Lightning />
      <span>{translate(`response-time.${period}` as TextKey)}</span>
    </div>
  )
}
