// The messages of a conversation. Each is drawn once, and again only when something about it changes.
import { Component } from 'preact'
import type { ChatClient } from '../client/client'
import type { ConversationState, Entry } from '../client/conversation'
import { classes, when } from '../look/sheets'
import { formatDay, formatMessageTime } from '../messages/times'
import { Avatar } from '../view/Avatar'
import { imageAvatar } from '../view/avatars'
import type { ConversationProps } from './Conversation'
import { MessageContent } from './MessageContent'

/**
 * With overflow-anchor:none the browser doesn't choose a day or news line to hold its scroll
 * position by; it takes a message instead.
 */
const style = classes(
  'message',
  [
    'day',
    'news',
    'row',
    'own',
    'sent',
    'first',
    'together',
    'avatar',
    'bubble',
    'name',
    'foot',
    'failed',
    'resend',
    'waiting',
  ],
  `
  .day{overflow-anchor:none;margin:14px 0 10px;text-align:center;font-size:12px;color:var(--faint)}
  .news{overflow-anchor:none;display:flex;align-items:center;gap:10px;margin:14px 0 4px;font-size:12px;
    color:var(--accent)}
  .news::before,.news::after{content:"";flex:1;border-top:1px solid;opacity:.5}
  .row{position:relative;display:flex;gap:8px;margin-top:3px}
  .row.first{margin-top:12px}
  .row.own{flex-direction:row-reverse}
  .avatar{width:28px;flex:none}
  .bubble{max-width:80%;min-width:0;padding:8px 12px;box-sizing:border-box;border-radius:var(--radius);background:$D80;
    box-shadow:0 1px 2px $D10-10;overflow-wrap:anywhere;white-space:pre-wrap}
  .own .bubble{background:linear-gradient(var(--own),var(--own)),$D80;box-shadow:inset 0 0 0 1px $D10-05}
  .own .bubble.waiting{background:none;box-shadow:inset 0 0 0 2px var(--own)}
  .name{margin:12px 0 -8px;font-size:12px;color:var(--faint)}
  .foot{min-height:16px;margin-top:2px;font-size:11px;line-height:16px;color:var(--faint);text-align:start}
  .own .foot,.foot.own{text-align:end}
  /* Only the last message of a group says when it was written. By styles, so that a new one draws no other again. */
  .foot.sent:has(+.together){display:none}
  .foot.failed{color:$R90}
  .resend{all:unset;margin-inline-start:6px;text-decoration:underline;cursor:pointer}
  .resend:focus-visible{outline:2px solid}
`,
)

/** Messages that follow each other so soon, in milliseconds, stand together. */
const TOGETHER = 180_000

interface Props extends ConversationProps {
  state: ConversationState
  /** The places of the messages between which the news are. */
  news: { after: number; until: number }
}

/**
 * Works out here, from the neighbours and the whole list, what a row can't know by itself, and
 * hands it over as plain values. A row can then tell by comparing them whether it must be drawn
 * again, for instance when it stops being the newest own message.
 */
export function Messages({ state, news, ...props }: Props) {
  const { client, dateNumberFormat } = props
  const { entries, seenByOther } = state
  // Messages still on their way or failed are passed over, so the mark for sent or seen stays at
  // the last one that has arrived.
  const lastOwn = entries.findLast(({ message, status }) => status === 'SENT' && client.isOwn(message))
  // The lower bound is excluded and the upper one included: after 10 until 14 looks at 11 to 14.
  // If 11 is the visitor's own, the line stands before 12. Without a match no row gets it.
  const firstNews = entries.find(
    ({ message }) => message.sequence > news.after && message.sequence <= news.until && !client.isOwn(message),
  )
  return (
    <>
      {entries.map((entry, index) => {
        // Undefined for the first message, which therefore gets a day line and begins a group.
        const before = entries[index - 1]
        const day = isSameDay(before, entry) ? undefined : formatDay(entry.message.createdAt, dateNumberFormat)
        return (
          <Row
            key={entry.message.id}
            entry={entry}
            day={day}
            beginsNews={entry === firstNews}
            isFirst={!areTogether(before, entry, client)}
            isSeen={entry === lastOwn && entry.message.sequence <= seenByOther}
            isNewestOwn={entry === lastOwn}
            room={props}
          />
        )
      })}
    </>
  )
}

/**
 * Compares calendar days in the visitor's own time zone, not spans of time: 23:59 and 00:01 are
 * different days.
 */
function isSameDay(one: Entry | undefined, other: Entry): boolean {
  return (
    one !== undefined &&
    new Date(one.message.createdAt).toDateString() === new Date(other.message.createdAt).toDateString()
  )
}
/**
 * Measures from the message just before, not from the start of the group, so messages at 0, 2 and
 * 4 minutes all stand together. The limit itself is excluded: 179,999 ms apart is together,
 * 180,000 is not. The day counts too, because a day line would stand between them.
 */
const areTogether = (one: Entry | undefined, other: Entry | undefined, client: ChatClient): boolean =>
  one !== undefined &&
  other !== undefined &&
  client.isOwn(one.message) === client.isOwn(other.message) &&
  one.message.sender?.userId === other.message.sender?.userId &&
  other.message.createdAt - one.message.createdAt < TOGETHER &&
  isSameDay(one, other)

/**
 * These props, apart from room, are compared by identity. A new one should be a plain value or
 * keep its reference; an object made afresh at each drawing would have all rows drawn again.
 */
interface RowProps {
  /**
   * Compared by reference, so a change to a message shows only if its entry is replaced by a new
   * object.
   */
  entry: Entry
  day: string | undefined
  beginsNews: boolean
  /** Whether it begins a group of messages that stand together. */
  isFirst: boolean
  /**
   * Implies isNewestOwn, so a foot has either the word for sent or the two ticks, not both.
   */
  isSeen: boolean
  isNewestOwn: boolean
  room: ConversationProps
}

/**
 * A class, because it decides itself when to draw again and catches errors from the content below
 * it.
 */
class Row extends Component<RowProps, { isBroken?: boolean }> {
  /** The rest of the room's props are functions and looks, which hold for all messages or come from styles. */
  override shouldComponentUpdate({ room, ...next }: RowProps, { isBroken }: { isBroken?: boolean }): boolean {
    // Messages builds a new room object at each drawing. If it were compared as well, no row would
    // ever be spared.
    const isOther = Object.entries(next).some(([name, value]) => this.props[name as keyof RowProps] !== value)
    // Without the state in this test, the summary wouldn't replace content that has failed.
    return isOther || isBroken !== this.state.isBroken
  }
  /** A message that can't be drawn hides no other. */
  override componentDidCatch(error: unknown): void {
    // The error still reaches the page's error handlers, although the row goes on with its
    // summary. Nothing sets isBroken back, so that lasts as long as the row.
    reportError(error)
    this.setState({ isBroken: true })
  }

  /**
   * The status chooses the foot: FAILED offers to send again, LOST only says that it failed, and
   * others show a time or that it is being sent. In a group only the first row has the picture,
   * but later ones keep its empty column, so that the bubbles line up.
   */
  override render({ entry, day, beginsNews, isFirst, isSeen, isNewestOwn, room }: RowProps) {
    const { message, status } = entry
    const { client, translate, dateNumberFormat, senders } = room
    const isOwn = client.isOwn(message)
    // Without a list of senders there is neither picture nor name. If the list lacks this sender,
    // the picture is missing, but a name that came with the message is still shown.
    const sender = isOwn ? undefined : senders?.find(({ id }) => id === message.sender?.userId)
    const name = message.senderDisplayData?.name ?? sender?.userName
    return (
      <>
        {day && <div class={style.day}>{day}</div>}
        {beginsNews && (
          <div class={style.news} data-hook="unread-line">
            {translate('unread.messages.anchor')}
          </div>
        )}
        {isFirst && senders && name && !isOwn && <div class={style.name}>{name}</div>}
        <div
          class={when({ [style.row]: true, [style.own]: isOwn, [style.first]: isFirst, [style.together]: !isFirst })}
          data-hook="message-row"
          data-status={status}
        >
          {sender && (
            <div class={style.avatar}>{isFirst && <Avatar avatar={imageAvatar(sender.profileImage)} size={28} />}</div>
          )}
          {isOwn && <span class={style['sr-only']}>{translate('last.message.summary.prefix')}</span>}
          <div dir="auto" class={when({ [style.bubble]: true, [style.waiting]: status !== 'SENT' })}>
            {this.state.isBroken ? message.summary : <MessageContent message={message} room={room} />}
          </div>
        </div>
        {status === 'FAILED' || status === 'LOST' ? (
          <div class={`${style.foot} ${style.own} ${style.failed}`} role="alert">
            {translate('message.failed.to.send')}
            {status === 'FAILED' && (
              <button type="button" class={style.resend} data-hook="resend" onClick={() => client.resend(message)}>
                {translate('message.resend')}
              </button>
            )}
          </div>
        ) : (
          <div class={when({ [style.foot]: true, [style.own]: isOwn, [style.sent]: status === 'SENT' })}>
            {/* Each text has an element of its own, so that a browser's translation of it changes and goes with it. */}
            <span>
              {status === 'SENDING'
                ? translate('message.indication.sending')
                : formatMessageTime(message.createdAt, dateNumberFormat)}
            </span>
            {isNewestOwn && !isSeen && <span>{` · ${translate('message.indication.sent')}`}</span>}
            {isSeen && (
              <span role="img" aria-label={translate('message.indication.seen.chat')}>
                {' · ✓✓'}
              </span>
            )}
          </div>
        )}
      </>
    )
  }
}
