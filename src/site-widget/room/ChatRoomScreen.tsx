// The visitor's conversation with the owner, in the chat's window.
import { useEffect, useState } from 'preact/hooks'
import { address, decoded } from '../../helpers/addresses/address'
import { openWindow } from '../../helpers/addresses/safeAddress'
import { rareSettings } from '../../helpers/rareSettings'
import type { Chat } from '../chat'
import type { ChatClient } from '../client/client'
import { classes } from '../look/sheets'
import type { MediaFile } from '../messages/message'
import { chatApiPaths } from '../server/chatServer'
import { getAttachmentUrl, uploadFileToMedia } from '../server/media'
import { createExperiments } from '../start/experiments'
import { isForShow, isMobile, selectAccentColor, selectRoomId, selectTheme } from '../store/selectors'
import { ANONYMOUS, actions, type Chatroom, type ChatState } from '../store/state'
import { Avatar } from '../view/Avatar'
import { useChat, useSelected } from '../view/context'
import { icons } from '../view/icons'
import { Branding } from './Branding'
import { Conversation, type ConversationProps } from './Conversation'
import type { FileSource } from './files'
import { LeadForm } from './LeadForm'

const style = classes(
  'otherRoom',
  ['other', 'back'],
  `
  .other{flex:none;display:flex;align-items:center;gap:8px;padding:8px 12px;border-bottom:1px solid $D10-10;
    background:$D80;font-size:14px}
  .back{all:unset;width:30px;height:30px;display:grid;place-items:center;border-radius:50%;cursor:pointer;rotate:90deg}
  [dir=rtl] .back{rotate:-90deg}
  .back:hover,.back:focus-visible{background:$D10-10}
`,
)

/** On large screens, the window for a picture. */
const PREVIEW = { width: 800, height: 600 }

/**
 * A conversation can do without onEmpty, but whoever shows this screen has to give it.
 */
interface Props extends Required<Pick<ConversationProps, 'onEmpty'>> {
  /** The visitor can see the conversation. */
  onReady(): void
}

export function ChatRoomScreen({ onEmpty, onReady }: Props) {
  const { chat, store } = useChat()
  const [client, setClient] = useState<ChatClient>()
  const theme = useSelected(selectTheme)
  // The other room is null both when none is chosen and when the chosen one is the owner's, so the
  // strip with the way back shows only for a different room. Anonymous senders become undefined,
  // and the conversation then gets no senders at all.
  const state = useSelected(now => ({
    isReady: now.isChatSdkInit,
    chatroomId: selectRoomId(now),
    other: now.currentChatroom?.id === now.businessChatRoomId ? null : now.currentChatroom,
    isVisible: now.widgetExpanded,
    locale: now.locale,
    allowInput: now.allowInput,
    isForShow: isForShow(now),
    isBranded: now.isBranded,
    senders: now.widgetSenderIdentity === ANONYMOUS ? undefined : now.widgetSenderData,
  }))
  useEffect(() => {
    // The browser's reportError raises an error event on the window, where the error watch
    // listens. The screen itself stays empty after a failure.
    if (state.isReady) chat.client().then(setClient, reportError)
  }, [state.isReady])
  // An empty id means that the room isn't known yet. Client and room can arrive in either order.
  const isThere = client !== undefined && state.chatroomId !== ''
  // Runs after the render that first holds the conversation, so onReady isn't called for an empty
  // screen. It has to stand above the early return, because hooks must run in the same number and
  // order at each render.
  useEffect(() => {
    if (isThere) onReady()
  }, [isThere])
  if (!isThere) return null
  const { senders, other, ...rest } = state
  // The room's id as key builds the conversation anew for each room. Otherwise its scroll state
  // and what was seen in one room would carry over to the next. The handlers read the store when
  // they are called, not when this is rendered.
  return (
    <>
      {other && <OtherRoom {...other} />}
      <Conversation
        key={state.chatroomId}
        {...rest}
        {...(senders && { senders })}
        client={client}
        theme={theme}
        translate={chat.translate}
        dateNumberFormat={chat.languages.dateNumberFormat}
        upload={(file, source) => upload(chat, store.getState(), file, source)}
        addressOf={file => addressOf(chat, file)}
        onImageClick={(file, place) => showPicture(chat, store.getState(), file, place)}
        onCallToActionClick={place => openProductPage(chat, store.getState(), place)}
        onEmpty={onEmpty}
        onAttachmentClick={() => chat.report('ADD_ATTACHMENT_CLICK')}
        firstWords={chat.firstWords}
        instead={state.allowInput ? undefined : <LeadForm client={client} chatroomId={state.chatroomId} />}
        banner={state.isBranded && <Branding />}
      />
    </>
  )
}

/** The name of a conversation that isn't the one with the owner, and the way back to that. */
function OtherRoom({ name, avatar }: Chatroom) {
  const color = useSelected(selectAccentColor)
  // Going back only sets the current room to null. That makes the other room null in the screen
  // above, and this strip disappears.
  const { chat, store } = useChat()
  return (
    <div class={style.other}>
      <button
        type="button"
        class={style.back}
        aria-label={chat.translate('header.backButtonAriaLabel')}
        onClick={() => store.dispatch(actions.setCurrentChatroom(null))}
      >
        <icons.arrow />
      </button>
      <Avatar avatar={avatar} size={24} color={color} />
      {name}
    </div>
  )
}

async function upload({ window, server, files, http, report }: Chat, state: ChatState, file: File, source: FileSource) {
  // The folder is taken out of the token here and put back below only if both experiments are on
  // and the server named one. If no token comes, the upload fails before anything is reported.
  const { folderId, ...token } = await server.getUploadToken()
  const experiments = createExperiments(window, { experiments: state.experimentsRaw })
  const hasFolders =
    experiments.enabled('specs.media.MediaManager3') && experiments.enabled('specs.crm.QuvChatUsingMM3Spec')
  // Dropped files are reported under the clipboard's event too, and drag_and_drop tells them
  // apart. The size is in whole kilobytes: 1536 bytes become 2, and 400 become 0. This goes out
  // before the upload, so it also counts files that fail to arrive.
  if (source !== 'input')
    report('FILE_UPLOAD_FROM_CLIPBOARD', {
      chatroomId: state.businessChatRoomId,
      chatRoomType: '',
      file_name: file.name,
      file_size: Math.round(file.size / 1024),
      fileFormat: file.type,
      contact_id: state.chatInitResult.visitorId,
      drag_and_drop: source === 'drop',
    })
  const stored = await uploadFileToMedia(file, hasFolders && folderId ? { ...token, folderId } : token, files, http)
  const { url, mediaFileId, mediaProvider, width, height } = stored
  // Width and height go along together or not at all. A zero counts as missing.
  return { uri: url, mediaFileId, mediaProvider, ...(width && height && { width, height }) }
}

async function addressOf({ files, http, host }: Chat, file: MediaFile): Promise<string> {
  const { uri, fileName = '', mediaProvider, width, height } = file
  // A file that isn't sent yet is still in this window.
  if (uri.startsWith('blob:')) return uri
  const attachment = { url: uri, filename: fileName, mediaProvider, width, height }
  const found = await getAttachmentUrl(attachment, files, http, host.getInstance())
  // The entry named url comes first, then whichever the answer lists first. An answer without
  // entries gives an empty address rather than an error.
  return found['url'] ?? Object.values(found)[0] ?? ''
}

function showPicture({ window, host, report }: Chat, state: ChatState, file: MediaFile, url: string): void {
  report('IMAGE_CLICK')
  const { header, room } = selectTheme(state)
  const query = {
    url,
    fileName: file.fileName,
    fileSize: file.fileSize,
    buttonColor: header.background,
    textColor: room.message.textColor,
    fontFamily: room.fontFamily,
  }
  const place = address(window.location.origin + chatApiPaths.imagePreview, [], query)
  // Phones get no measures, only larger screens do.
  host.openModal(place, isMobile(state) ? {} : PREVIEW)
}

/** Products of the site's own shop open in the site, and everything else in a window of its own. */
function openProductPage({ bus, host, report, window }: Chat, state: ChatState, url: string): void {
  report('CALL_TO_ACTION_CLICK', { url })
  if (isMobile(state)) bus.collapse()
  // From /product-page/red-shirt?size=2 this takes red-shirt. An address without such a part gives
  // an empty slug, which sends it to a window of its own.
  const slug = decoded(/product-page\/([^?/\s]+)/.exec(url)?.[1] ?? '')
  // Serves two cases: addresses that aren't products, and products to which the site fails to
  // navigate. The click thus still leads somewhere when the host refuses.
  const open = (): void => void openWindow(window, url)
  if (!slug) open()
  else
    host
      .navigateToSection({ appDefinitionId: rareSettings.shopApplication, sectionId: 'product_page' }, slug)
      .catch(open)
}
