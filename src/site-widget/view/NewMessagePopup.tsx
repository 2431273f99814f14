// A card that tells of new messages while the chat is closed. It goes after a while, and the number of unread messages
// stays.
import { hideCard } from '../client/news'
import { classes, when } from '../look/sheets'
import {
  isAway,
  isResponsiveMobile,
  selectAccentColor,
  selectAvatar,
  selectHeaderTexts,
  selectRoomId,
  selectTheme,
} from '../store/selectors'
import { actions, type ChatState, type News } from '../store/state'
import { Avatar } from './Avatar'
import { type AvatarProp, defaultAvatar, imageAvatar, noAvatar } from './avatars'
import { useChat, useSelected } from './context'
import { icons } from './icons'
import { moreIcons } from './moreIcons'

/**
 * Shows the latest unseen message as a card that can be clicked. The outer component reads the
 * news from the store and draws nothing without a message; the inner one derives picture, title,
 * sender and text from the last message and the current state. A click on the card first stores
 * which conversation is meant and then opens the chat, while the cross only hides the card. The
 * same markup serves three shapes: full, small for phones, and compact beside another open
 * conversation.
 */
const style = classes(
  'card',
  [
    'popup',
    'asRounded',
    'isExpanded',
    'card',
    'small',
    'header',
    'titles',
    'title',
    'brief',
    'close',
    'content',
    'more',
    'reply',
    'label',
  ],
  `
  .popup{position:fixed;bottom:80px;right:20px;width:336px;max-width:calc(100vw - 40px);animation:%rise .25s}
  [data-corner=left] .popup{right:auto;left:20px}
  .popup.asRounded{bottom:100px}
  .popup.isExpanded{bottom:559px}
  .popup.small{width:189px}
  .card{position:relative;box-sizing:border-box;padding:15px;border-radius:24px;background:$D80;
    box-shadow:0 6px 20px rgba(22,45,61,.2);font-size:14px;line-height:20px;cursor:pointer}
  .small .card{border-radius:16px;font-size:12px;line-height:16px}
  .header{display:flex;align-items:center;gap:10px;padding-inline-end:28px}
  .small .header{padding:0}
  .titles{min-width:0;max-width:220px;white-space:nowrap}
  .titles *{overflow:hidden;text-overflow:ellipsis}
  .title{font-size:16px}
  .brief{opacity:.85}
  .small .title{font-size:12px;font-weight:bold}
  .close{all:unset;position:absolute;top:13px;inset-inline-end:13px;width:30px;height:30px;display:grid;
    place-items:center;border-radius:50%;cursor:pointer}
  .small .close{top:-50px;inset-inline-end:0;background:$D80;box-shadow:0 2px 8px $D10-20}
  .close:hover,.close:focus-visible{background:$D10-10}
  .close:focus-visible,.reply:focus-visible{outline:2px solid;outline-offset:1px}
  .content{margin-top:10px}
  .content p{margin:0;overflow-wrap:anywhere;display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:3;
    overflow:hidden}
  .more{margin-top:4px;opacity:.85;font-size:12px}
  .reply{all:unset;margin-top:10px;cursor:pointer}
  .label{display:inline-flex;align-items:center;gap:5px}
  @keyframes %rise{from{opacity:0;transform:translateY(20px)}}
`,
  2,
)

/**
 * Counts the three dots too, so at most 67 characters of the text itself remain once it is cut.
 */
const LONGEST_SUMMARY = 70

/**
 * The check for an empty list is a precondition for everything below: the helpers and the card
 * take the last message without asking whether there is one.
 */
export function NewMessagePopup() {
  const { store } = useChat()
  // The selection is a new object on each call. That causes no endless drawing, because
  // useSelected compares the fields and keeps the former object while they are equal.
  const { isShown, news } = useSelected(state => ({ isShown: state.isNotificationShown, news: state.news }))
  if (!isShown || !news.messages.length) return null
  return <MessageNotification news={news} onClose={() => store.dispatch(hideCard())} />
}

/**
 * A message from another room gets that room's picture, or the default drawing if it has none. In
 * the owner's room the configured avatar wins; only if that is "none" does a sender of type
 * "contact" bring his own picture, and anyone else gets no picture.
 */
function avatarOf({ messages, room }: News, state: ChatState): AvatarProp {
  const last = messages.at(-1)!
  if (last.chatroomId !== state.businessChatRoomId) return room?.thumbnail ? imageAvatar(room.thumbnail) : defaultAvatar
  const own = selectAvatar(state)
  if (own.avatarType !== 'none') return own
  return last.sender?.type === 'contact' ? imageAvatar(last.senderDisplayData?.imageUrl) : noAvatar
}

/**
 * The order of the cases matters. A private room on a phone has no title, even if it is the
 * owner's room, so that check comes first. The owner's room then takes the header text for away or
 * online. Other rooms give their name, with the sender before it if there is space and the room
 * isn't private.
 */
function titleOf({ messages, room }: News, state: ChatState): string {
  const last = messages.at(-1)!
  const isSmall = isResponsiveMobile(state)
  if (room?.isPrivate && isSmall) return ''
  if (last.chatroomId === state.businessChatRoomId) {
    const { onlineTitle, offlineTitle } = selectHeaderTexts(state)
    return isAway(state) ? offlineTitle : onlineTitle
  }
  if (room?.isPrivate || isSmall) return room?.name ?? ''
  // Sender "Ann" in room "Team" gives "Ann@Team". A missing or empty part is dropped together with
  // the sign, so without a sender it is just "Team".
  return [last.senderDisplayData?.name, room?.name].filter(Boolean).join('@')
}

/**
 * A text of 70 characters stays whole; one of 71 becomes its first 67 and three dots, which is 70
 * again.
 */
const shortened = (text: string): string =>
  text.length > LONGEST_SUMMARY ? `${text.slice(0, LONGEST_SUMMARY - 3)}...` : text

/**
 * Expects news with at least one message, which NewMessagePopup has checked. Closing is left to
 * the caller, while opening the conversation is done here.
 */
function MessageNotification({ news, onClose }: { news: News; onClose: () => void }) {
  const { chat, store } = useChat()
  const { bus, translate } = chat
  const theme = useSelected(selectTheme).messageNotification
  // All that depends on the state is read in one selection, so several changes in one update lead
  // to one comparison. Another room counts as such only while the chat is expanded; in a closed
  // chat the flag is false whatever room the message is from.
  const { avatar, title, color, isSmall, isExpanded, isRounded, isOtherRoom, senders, unreadCount } = useSelected(
    state => ({
      avatar: avatarOf(news, state),
      title: titleOf(news, state),
      color: selectAccentColor(state),
      isSmall: isResponsiveMobile(state),
      isExpanded: state.widgetExpanded,
      isRounded: Boolean(state.editorSettingsLayout.collapsedAsRounded),
      isOtherRoom: state.widgetExpanded && news.messages.at(-1)!.chatroomId !== selectRoomId(state),
      senders: state.widgetSenderData,
      unreadCount: state.unreadCount,
    }),
  )
  const last = news.messages.at(-1)!
  // One message can have several parts. An "image/png" part makes it both a file and a picture,
  // "application/pdf" only a file, and "text/plain" neither. Without parts, both flags are false.
  const kinds = last.data.map(({ mimeType }) => mimeType)
  const hasFile = kinds.some(kind => !kind.includes('text'))
  const isPicture = kinds.some(kind => kind.includes('image'))
  // Empty names fall through like missing ones. If the sender is unknown in both places, the title
  // stands in, and as name and title are then equal, the small card writes no name before the
  // text.
  const name =
    last.senderDisplayData?.name || senders.findLast(({ id }) => id === last.sender?.userId)?.userName || title
  const kind = isPicture
    ? translate('message-notification.mobile-responsive-attachment.photo-label')
    : translate('message-notification.mobile-responsive-attachment.file-label')
  const summary = shortened(last.summary)
  // Beside an open conversation, a short card is enough.
  const isCompact = isOtherRoom && !isSmall
  // The room must be set before the chat expands, so that it opens on the right conversation. The
  // owner's room is stored as null; another one is stored with id, name and avatar, the name
  // falling back to the title if the room has none.
  function openConversation(): void {
    // Reads the store at the moment of the click, not the state of the last draw.
    const isOwners = last.chatroomId === store.getState().businessChatRoomId
    store.dispatch(
      actions.setCurrentChatroom(isOwners ? null : { id: last.chatroomId, name: news.room?.name || title, avatar }),
    )
    bus.expand({ direction: 'uou', referrer: 'message indication' })
  }
  // Some may be unread since earlier pages.
  const others = isOtherRoom ? 0 : Math.max(news.messages.length, unreadCount) - 1
  // With 2 messages in the news and 5 unread, the line about others says 4, as the one in sight
  // isn't counted. The reply button has no handler of its own: its click bubbles up to the card,
  // which opens the conversation.
  return (
    <div
      data-hook="message-popup"
      class={when({
        [style.popup]: true,
        [style.asRounded]: isRounded || isSmall,
        [style.isExpanded]: isExpanded,
        [style.small]: isSmall,
      })}
    >
      <div
        class={style.card}
        data-hook="wrapper"
        role="alert"
        aria-label={translate('message-notification.aria-label')}
        style={{
          fontFamily: theme.fontFamily,
          color: theme.textColor,
          ...(!isSmall && theme.borderRadius !== undefined && { borderRadius: `${theme.borderRadius}px` }),
        }}
        onClick={openConversation}
      >
        <div class={style.header}>
          {!isSmall && <Avatar avatar={avatar} size={30} color={color} data-hook="avatar" />}
          <div class={style.titles}>
            {title && (
              <div class={style.title} data-hook="title">
                {title}
              </div>
            )}
            {isCompact && (
              <div class={style.brief} data-hook="message" dir="auto">
                {summary || kind}
              </div>
            )}
          </div>
        </div>
        {!isCompact && (
          <div class={style.content} data-hook="content">
            <p data-hook="message" dir="auto">
              {isSmall && name !== title && <b data-hook="name">{name}:&nbsp;</b>}
              {hasFile && (isSmall || !summary) ? (
                <span class={style.label} data-hook="photo-label">
                  {isPicture ? <moreIcons.cameraIcon /> : <moreIcons.fileIcon />}
                  {kind}
                </span>
              ) : (
                summary
              )}
            </p>
            {others > 0 && (
              <div class={style.more} data-hook="multiple-messages-indication">
                {translate('message-notification.multiple-messages-indication.text', { numberOfMessages: others })}
              </div>
            )}
            {!isOtherRoom && (
              <button
                type="button"
                class={style.reply}
                data-hook="call-to-action"
                style={{ color: theme.callToActionColor }}
              >
                {translate('message-notification.call-to-action.text')}
              </button>
            )}
          </div>
        )}
        <button
          type="button"
          class={style.close}
          data-hook="close-button"
          aria-label={translate('message-notification.close-button.aria-label')}
          onClick={event => {
            // The button lies inside the card. Without this, closing would also run the card's
            // click handler and open the conversation.
            event.stopPropagation()
            onClose()
          }}
        >
          {isSmall ? <moreIcons.NotificationX /> : <icons.cross size={10} />}
        </button>
      </div>
    </div>
  )
}
