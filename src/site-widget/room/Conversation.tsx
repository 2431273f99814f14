// A conversation on the screen: its messages, and the place to write. Visitors see it in the chat's window, and owners
// on a page of their own.
import type { ComponentChildren } from 'preact'
import { useEffect, useMemo, useRef, useState } from 'preact/hooks'
import type { FirstWords } from '../chat'
import type { ChatClient } from '../client/client'
import { classes } from '../look/sheets'
import type { MediaFile } from '../messages/message'
import { untilDone } from '../start/untilDone'
import type { Theme } from '../store/selectors'
import type { Translate } from '../texts/texts'
import { useChanging } from '../view/context'
import type { FileSource } from './files'
import { Messages } from './Messages'
import { Writing } from './Writing'

const style = classes(
  'room',
  ['room', 'list', 'inner', 'news', 'typing', 'older', 'drop'],
  `
  .room{position:relative;flex:1;min-height:0;display:flex;flex-direction:column;background:$D80;color:var(--text);
    font-size:14px;line-height:20px}
  .list{flex:1;min-height:0;overflow:hidden auto;overscroll-behavior:contain;display:flex;flex-direction:column-reverse;
    background:var(--pattern) 0 0/var(--pattern-size),linear-gradient(var(--back),var(--back));scrollbar-width:thin}
  .list:focus-visible{outline:2px solid var(--accent);outline-offset:-2px}
  .inner{flex:none;padding:14px 14px 6px}
  /* Browsers keep in sight what the visitor sees. This stays above the messages instead. */
  .older{all:unset;overflow-anchor:none;display:block;margin:0 auto 10px;padding:4px 12px;border-radius:12px;
    background:$D80;cursor:pointer}
  .news{all:unset;position:absolute;bottom:70px;left:50%;translate:-50%;padding:6px 14px;border-radius:16px;
    background:var(--primary);color:var(--on-primary);font-size:13px;cursor:pointer;box-shadow:0 2px 8px $D10-30}
  .news:focus-visible,.older:focus-visible{outline:2px solid;outline-offset:2px}
  .typing{width:fit-content;display:flex;gap:5px;margin-top:8px;padding:12px;border-radius:var(--radius);background:$D80;
    box-shadow:0 1px 2px $D10-10}
  .typing i{width:6px;height:6px;border-radius:50%;background:var(--accent);animation:%wave 1.2s infinite}
  .typing i:nth-child(2){animation-delay:.2s}
  .typing i:nth-child(3){animation-delay:.4s}
  :where(.inner a){color:inherit}
  @keyframes %wave{0%,60%,100%{opacity:.3}30%{opacity:1;transform:translateY(-3px)}}
  .drop{position:absolute;inset:8px;z-index:2;display:grid;place-items:center;border:2px dashed var(--accent);
    border-radius:12px;background:rgba(255,255,255,.92);font-size:16px;pointer-events:none}
`,
)

export interface ConversationProps {
  client: ChatClient
  chatroomId: string
  /** Whether it is before the visitor's eyes. */
  isVisible: boolean
  locale: string
  /** For times and dates. */
  dateNumberFormat: string
  translate: Translate
  theme: Theme
  upload(file: File, source: FileSource): Promise<MediaFile>
  /** Where a file can be seen. */
  addressOf(file: MediaFile): Promise<string>
  onImageClick(file: MediaFile, address: string): void
  onCallToActionClick(address: string): void
  onAttachmentClick?(): void
  /** Hears whether there is no message yet. */
  onEmpty?(isEmpty: boolean): void
  /** The pictures and names of those who write, if they are shown. */
  senders?: readonly { id: string; profileImage: string; userName: string }[]
  /** Nothing can be written. */
  isForShow?: boolean
  /** Takes the place of the field to write in. */
  instead?: ComponentChildren
  banner?: ComponentChildren
  /** What the visitor has typed before all this was there. */
  firstWords?: FirstWords
}

/** So far from the newest message, in pixels, the visitor still counts as reading it. */
const NEAR = 40

export function Conversation(props: ConversationProps) {
  const { client, chatroomId, isVisible, translate, theme } = props
  const conversation = useMemo(() => client.conversation(chatroomId), [client, chatroomId])
  const state = useChanging(conversation.subscribe, conversation.get)
  const list = useRef<HTMLDivElement>(null)
  const [isAtEnd, setAtEnd] = useState(true)
  const [isDragged, setDragged] = useState(false)
  const writing = useRef<{ attach(files: Iterable<File>, source: FileSource): void }>(null)
  const lastSequence = conversation.lastSequence()
  const [seen, setSeen] = useState(0)
  const [news, setNews] = useState({ after: 0, until: 0 })

  useEffect(() => {
    if (!conversation.get().isLoaded) untilDone(window, () => client.load(chatroomId)).catch(reportError)
  }, [client, conversation])

  const isEmpty = state.isLoaded && !state.entries.length
  useEffect(() => props.onEmpty?.(isEmpty), [isEmpty])

  // What has arrived since the visitor was here stands below a line, until he comes the next time.
  useEffect(() => {
    if (!isVisible || !state.isLoaded) return
    setNews({ after: Math.max(seen, state.seen), until: lastSequence })
    // He has opened the chat for them, wherever he was before.
    if (lastSequence > seen) list.current?.scrollTo({ top: 0 })
  }, [isVisible, state.isLoaded])

  useEffect(() => {
    const look = (): void => {
      if (!isVisible || !isAtEnd || document.hidden) return
      setSeen(lastSequence)
      client.reportSeen(chatroomId)
    }
    look()
    document.addEventListener('visibilitychange', look)
    return () => document.removeEventListener('visibilitychange', look)
  }, [isVisible, isAtEnd, state.entries, chatroomId])

  const toEnd = (): void => list.current?.scrollTo({ top: 0, behavior: 'smooth' })
  const unseen =
    isAtEnd || !seen
      ? 0
      : state.entries.filter(({ message }) => message.sequence > seen && !client.isOwn(message)).length
  const { room, input } = theme
  return (
    <div
      class={style.room}
      data-hook="chat-room"
      style={{
        fontFamily: room.fontFamily,
        '--text': input.color,
        '--primary': room.button.background,
        '--accent': room.typingIndication.pointsColor,
        '--on-primary': room.button.textColor,
        '--own': room.message.background,
        '--back': room.background,
        '--faint': room.timestamp.color,
        '--radius': `${room.message.borderRadius ?? 8}px`,
        '--pattern': room.pattern.asset ?? 'none',
        '--pattern-size': room.pattern.backgroundSize ?? 'auto',
      }}
      onDragOver={event => {
        if (!event.dataTransfer?.types.includes('Files') || props.instead || props.isForShow) return
        event.preventDefault()
        setDragged(true)
      }}
      onDragLeave={event => event.currentTarget.contains(event.relatedTarget as Node) || setDragged(false)}
      onDrop={event => {
        if (!isDragged) return
        event.preventDefault()
        setDragged(false)
        writing.current?.attach(event.dataTransfer?.files ?? [], 'drop')
      }}
    >
      {/* Its first place is the end, so it stays there when messages come, and older ones move nothing. */}
      <div
        ref={list}
        class={style.list}
        data-hook="messages"
        tabIndex={0}
        role="log"
        aria-label={translate('messages.title.aria-label')}
        // Only what arrives later is read out.
        aria-live={state.isLoaded ? 'polite' : 'off'}
        aria-relevant="additions"
        aria-busy={!state.isLoaded && !state.entries.length}
        onScroll={({ currentTarget }) => setAtEnd(Math.abs(currentTarget.scrollTop) < NEAR)}
      >
        <div class={style.inner}>
          {state.hasOlder && <Older onWanted={() => client.loadOlder(chatroomId)} />}
          <Messages {...props} state={state} news={news} />
          {state.isOtherTyping && (
            <div class={style.typing} data-hook="typing" role="img" aria-label={translate('message.indication.typing')}>
              <i />
              <i />
              <i />
            </div>
          )}
        </div>
      </div>
      {unseen > 0 && (
        <button type="button" class={style.news} data-hook="unread-anchor" onClick={toEnd}>
          {translate('unread.messages.button', { count: unseen })}
        </button>
      )}
      {props.instead ?? <Writing {...props} ref={writing} onSent={() => list.current?.scrollTo({ top: 0 })} />}
      {props.banner}
      {isDragged && <div class={style.drop}>{translate('chatroom.dropzone.explanation')}</div>}
    </div>
  )
}

/** Loads earlier messages as soon as it comes into sight. What the server refuses waits for a click. */
function Older({ onWanted }: { onWanted: () => Promise<void> }) {
  const [phase, setPhase] = useState<'waiting' | 'loading' | 'refused'>('waiting')
  const button = useRef<HTMLButtonElement>(null)
  const load = (): void => {
    setPhase('loading')
    untilDone(window, onWanted).then(
      () => setPhase('waiting'),
      () => setPhase('refused'),
    )
  }
  useEffect(() => {
    if (phase !== 'waiting' || !button.current) return
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && load(), { rootMargin: '200px' })
    observer.observe(button.current)
    return () => observer.disconnect()
  }, [phase])
  return (
    <button ref={button} type="button" class={style.older} aria-label="…" disabled={phase === 'loading'} onClick={load}>
      …
    </button>
  )
}
