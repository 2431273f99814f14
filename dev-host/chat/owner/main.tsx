// The page "/chat": the owner's side. He sees who is on the site, and answers.
import { render } from 'preact'
import { useEffect, useMemo, useState } from 'preact/hooks'
import { parseJson } from '../../../src/helpers/records'
import { type ChatClient, createChatClient } from '../../../src/site-widget/client/client'
import { createMemory } from '../../../src/site-widget/client/memory'
import type { ChatroomRecord } from '../../../src/site-widget/client/rooms'
import { classes, when } from '../../../src/site-widget/look/sheets'
import { createBus } from '../../../src/site-widget/messages/bus'
import { formatMessageAge } from '../../../src/site-widget/messages/times'
import { type Database, openDatabase } from '../../../src/site-widget/realtime/database'
import { Conversation } from '../../../src/site-widget/room/Conversation'
import { createHttp } from '../../../src/site-widget/server/http'
import { uploadFileToMedia } from '../../../src/site-widget/server/media'
import type { ChatInitResult } from '../../../src/site-widget/start/page'
import { selectTheme } from '../../../src/site-widget/store/selectors'
import { initialState } from '../../../src/site-widget/store/state'
import { translator } from '../../../src/site-widget/texts/texts'
import type { ChatSettings } from '../chats'
import type { startForOwner } from '../service'

/**
 * Both are globals that the page has to define before this script runs. `declare` emits no code,
 * so a missing one shows only as a ReferenceError when it is first read.
 */
declare const chatStart: ReturnType<typeof startForOwner>
declare const chatSettings: ChatSettings

const style = classes(
  'owner',
  ['page', 'side', 'room', 'chosen', 'online', 'count', 'talk', 'settings', 'empty', 'summary'],
  `
  .page{position:fixed;inset:0;display:grid;grid-template-columns:300px 1fr;font:15px/1.4 system-ui,sans-serif;
    color:#243940;background:#f6f1ea}
  .side{overflow:auto;border-inline-end:1px solid #ddd2c4;padding:16px;display:flex;flex-direction:column;gap:4px}
  .side h1{font-size:20px;margin:0 0 8px}
  .room{all:unset;display:grid;grid-template-columns:10px 1fr auto;gap:0 8px;align-items:center;padding:10px;
    border-radius:8px;cursor:pointer}
  .room:hover{background:#fff7}
  .room.chosen{background:#fff}
  .room:focus-visible{outline:2px solid #a9532f}
  .online{width:8px;height:8px;border-radius:50%;background:#ccc}
  .online[data-is-online=true]{background:#60bc57}
  .count{min-width:20px;padding:0 5px;border-radius:10px;background:#a9532f;color:#fff;text-align:center;font-size:12px}
  .summary{grid-column:2/4;font-size:13px;opacity:.7;white-space:nowrap;overflow:hidden;text-overflow:ellipsis}
  .talk{min-height:0;min-width:0;display:flex;flex-direction:column;background:#fff}
  .empty{margin:auto;opacity:.6}
  .settings{margin-top:auto;padding-top:16px;display:grid;gap:6px;font-size:13px}
  .settings label{display:flex;align-items:baseline;gap:6px}
  .settings small{opacity:.8}
  @media (max-width:700px){.page{grid-template-columns:1fr;grid-template-rows:auto 1fr}.side{max-height:40vh}}
`,
)

const http = createHttp(window, '', { lang: 'en', dateNumberFormat: 'en', isPrimaryLanguage: true })
const bus = createBus()
/**
 * Adapts the browser's `localStorage` to the asynchronous store that the memory expects. Values
 * are kept as JSON text, and `getAllItems` reads every key of this origin, not just those written
 * through `setItem`.
 */
const memory = createMemory({
  getAllItems: async () =>
    Object.fromEntries(Object.entries(localStorage).map(([key, text]) => [key, parseJson(text)])),
  setItem: async (key, value) => localStorage.setItem(key, JSON.stringify(value)),
  removeItem: async key => localStorage.removeItem(key),
})
/**
 * Client, memory and bus live outside the components, so rendering never makes a second one, and
 * `connect`, the room list and the conversation all work on the same client.
 */
const client: ChatClient = createChatClient({ http, bus, memory })
const translate = translator()
const { origin } = location
const files = { publicFiles: `${origin}/chat-files/`, privateFiles: `${origin}/chat-files/` }
/**
 * Computed once at load, so the conversation gets the same theme object at every render. The
 * chat's initial state supplies whatever the two colours and the font leave open.
 */
const theme = selectTheme({
  ...initialState,
  colors: { primaryColor: '#A9532F', textColor: '#243940' },
  fonts: { messages: 'system-ui, sans-serif' },
})

/**
 * What the database holds for one visit. `visitCount` may be missing, and the list then leaves out
 * the "Day …" part.
 */
interface Visitor {
  pageName: string
  location: string
  visitCount?: number
}
/** The visitors on the site, by their ids. */
const visitorsIn = (value: unknown): Record<string, Visitor> =>
  Object.fromEntries(
    Object.entries((value ?? {}) as Record<string, Visitor>).map(([key, is]) => [key.split('|')[0], is]),
  )

/**
 * Brings the client to life in a fixed order: stored memory, then the owner's token and id, then
 * the database and its listeners. `tellPresence` gets the whole record of visitors at every
 * change, not a difference.
 */
async function connect(tellPresence: (visitors: Record<string, Visitor>) => void): Promise<Database> {
  const { options, authKey, messagePath, presencePath, coreChatToken, userId } = chatStart
  await memory.ready
  // Comes before the listeners below, so that the first message to arrive meets a client that
  // already knows its token and which user is its own.
  client.init({ chatToken: coreChatToken, userId })
  const database = await openDatabase({ options: options as ChatInitResult['options'], authKey, identityUrl: origin })
  // The present moment is the starting point of the subscription, so it is taken when the
  // connection is made, not when the page loads.
  database.onItems(messagePath, Date.now(), item => client.receive(item as Parameters<ChatClient['receive']>[0]))
  // Presence is keyed by visitor and visit: "visitor-1|visit-1" becomes "visitor-1". Two open
  // visits of one visitor therefore fall together, and the later entry wins. An empty path gives
  // `null`, which becomes a record without visitors.
  database.onValue(presencePath, value => tellPresence(visitorsIn(value)))
  // The database reports `false` and `true` as the line drops and returns. For false, true, false,
  // true, the first `true` only clears this flag and the second refreshes, to fetch what was
  // missed while the line was down.
  let isFirst = true
  database.onValue('.info/connected', isConnected => {
    // Stands before the flag is cleared. The other way round, the very first connection would
    // refresh as well.
    if (isConnected && !isFirst) client.refresh()
    if (isConnected) isFirst = false
  })
  return database
}

/**
 * The type demands a label for each setting, so a new field in `ChatSettings` fails to compile
 * until it is named here. The order of the entries is the order of the checkboxes.
 */
const choices: Record<keyof ChatSettings, string> = {
  isOpen: 'Somebody is there to answer',
  wantsAddress: 'Visitors first say who they are',
  opensOnMessage: 'Answers open the chat, without a card',
  isRound: 'A round button instead of a bar',
  isLeft: 'In the left corner',
  isForPots: 'Only on the page “Pots”, until somebody writes',
  isTemplate: 'The site is a template, and nobody owns it yet',
}

function Settings() {
  const [settings, setSettings] = useState(chatSettings)
  // The checkbox changes at once, without waiting for the server. State gets the merged record,
  // whereas the request carries only what changed, such as `{ isLeft: true }`.
  const change = (changes: Partial<ChatSettings>): void => {
    setSettings({ ...settings, ...changes })
    void http('POST', '/_api/chat-web/v1/settings', {
      headers: { Authorization: chatStart.coreChatToken },
      body: changes,
    })
  }
  return (
    <div class={style.settings}>
      {Object.entries(choices).map(([name, label]) => (
        <label key={name}>
          <input
            type="checkbox"
            name={name}
            checked={settings[name as keyof ChatSettings]}
            onChange={({ currentTarget }) => change({ [name]: currentTarget.checked })}
          />
          {label}
        </label>
      ))}
      <small>These count for pages that are opened from now on.</small>
    </div>
  )
}

function Owner() {
  const [rooms, setRooms] = useState<ChatroomRecord[]>([])
  const [chosen, setChosen] = useState<string>()
  const [visitors, setVisitors] = useState<Record<string, Visitor>>({})
  // The empty list of dependencies keeps one promise, and so one database connection, across
  // renders. `setVisitors` keeps its identity, so the listener can hold on to it.
  const isConnected = useMemo(() => connect(setVisitors), [])
  useEffect(() => {
    let end = (): void => {}
    // The list is subscribed to only after `connect` has settled, because that is where the client
    // receives its token.
    void isConnected.then(() => {
      end = client.subscribeToChatRoomsList(({ rooms }) => {
        setRooms(rooms)
        // Who writes next comes first in the list. The conversation that he sees stays.
        setChosen(shown => (rooms.some(({ id }) => id === shown) ? shown : rooms[0]?.id))
      })
    })
    // The arrow reads `end` at the time of cleaning up. Returning `end` itself would hand over the
    // empty function from above, as the real one is assigned later.
    return () => end()
  }, [isConnected])
  // The choice is looked up in the present list, so a room that has disappeared counts as none
  // chosen, and the empty text shows instead of a conversation with an unknown id.
  const current = rooms.find(({ id }) => id === chosen)?.id
  // Joins the shown room to the one picked in the list. The request names `current` as it was at
  // this render, so choosing `into` straight away doesn't alter the address, and the list is
  // refreshed once the server has answered.
  const merge = (into: string): void => {
    const headers = { Authorization: chatStart.coreChatToken }
    void http('POST', `/_api/chat-web/v1/chatrooms/${current}/merge`, { headers, body: { into } }).then(client.refresh)
    setChosen(into)
  }
  // The conversation has the room's id as its key, so choosing another room builds a new one, and
  // no local state, such as a half-written text, passes from one visitor to the next.
  return (
    <div class={style.page}>
      <div class={style.side}>
        <h1>Chats</h1>
        {rooms.map(({ id, name, otherParticipantId, unreadCount, lastMessage }) => {
          // Being in the record is what "on the site" means: `undefined` gives the grey dot, the
          // title "Away" and no line about the page.
          const visitor = visitors[otherParticipantId]
          return (
            <button
              key={id}
              type="button"
              data-hook="chatroom"
              class={when({ [style.room]: true, [style.chosen]: id === current })}
              onClick={() => setChosen(id)}
            >
              <span class={style.online} data-is-online={Boolean(visitor)} title={visitor ? 'On the site' : 'Away'} />
              <span>{name}</span>
              {unreadCount && id !== current ? <span class={style.count}>{unreadCount}</span> : <span />}
              <span class={style.summary}>
                {lastMessage && `${formatMessageAge(lastMessage.createdAt, 'en')} · `}
                {lastMessage && client.isOwn(lastMessage) && `${translate('last.message.summary.prefix')} `}
                {lastMessage?.summary}
              </span>
              {visitor && (
                <span class={style.summary}>
                  {visitor.visitCount && `Day ${visitor.visitCount} on the site · `}
                  {visitor.pageName}
                </span>
              )}
            </button>
          )
        })}
        {rooms.length > 1 && (
          <select name="merge" value="" onChange={({ currentTarget }) => merge(currentTarget.value)}>
            <option value="">This visitor is the same as …</option>
            {rooms.map(({ id, name }) => id !== current && <option value={id}>{name}</option>)}
          </select>
        )}
        <Settings />
      </div>
      <div class={style.talk}>
        {current ? (
          <Conversation
            key={current}
            client={client}
            chatroomId={current}
            isVisible
            locale="en"
            dateNumberFormat="en"
            translate={translate}
            theme={theme}
            upload={async file => {
              // Every file asks for a token of its own first, because the upload to the media
              // store needs both the token and the address that come with it.
              const token = await http('GET', '/_api/crm-inbox-server/chat/uploadToken')
              const stored = await uploadFileToMedia(file, token as { token: string; url: string }, files, http)
              // `addressOf` below works on `uri`, so the stored address is repeated under that
              // name. For a file "a b.png" it appends "?dn=a%20b.png", while a `blob:` address,
              // which exists only in this browser, stays as it is.
              return { ...stored, uri: stored.url }
            }}
            addressOf={async ({ uri, fileName = '' }) =>
              uri.startsWith('blob:') ? uri : `${uri}?dn=${encodeURIComponent(fileName)}`
            }
            onImageClick={(_, address) => void window.open(address, '_blank', 'noopener')}
            onCallToActionClick={address => void window.open(address, '_blank', 'noopener')}
          />
        ) : (
          <p class={style.empty}>Nobody has written yet. Open the site with its chat at /with-chat.</p>
        )}
      </div>
    </div>
  )
}

// The `!` rests on the page having an element with the id "root" above this script. Rendering also
// starts the connection, as `Owner` calls `connect` in its first render.
render(<Owner />, document.getElementById('root')!)
