// What stands in a message: text with links, pictures, files, and the forms of other services.
import type { ComponentChildren } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import { safeAddress } from '../../helpers/addresses/safeAddress'
import { classes } from '../look/sheets'
import { addressesIn } from '../messages/addresses'
import { type ChatMessage, isTemplate, type MediaFile, type MessagePart, mimeTypes } from '../messages/message'
import { getAttachmentType, getFileSize } from '../server/media'
import { moreIcons } from '../view/moreIcons'
import type { ConversationProps } from './Conversation'

const style = classes(
  'content',
  ['picture', 'file', 'kind', 'facts', 'action', 'title', 'field'],
  `
  .picture{all:unset;display:block;max-width:calc(100% + 16px);margin:-4px -8px;border-radius:calc(var(--radius) - 2px);
    overflow:hidden;background:$D10-05;cursor:zoom-in}
  .picture:focus-visible{outline:2px solid var(--accent)}
  .picture img{display:block;width:100%;height:100%}
  .file{display:flex;align-items:center;gap:10px;color:inherit;text-decoration:none;white-space:normal}
  .file svg{flex:none}
  .kind{flex:none;width:38px;height:38px;border-radius:6px;display:grid;place-items:center;background:$D10-05;
    font:bold 11px sans-serif;text-transform:uppercase}
  .facts{min-width:0;font-size:12px;color:var(--faint)}
  .facts b{display:block;font-size:14px;font-weight:normal;color:var(--text);overflow:hidden;text-overflow:ellipsis}
  .action{display:block;margin-top:8px;padding:8px 12px;border-radius:var(--radius);background:var(--primary);
    color:var(--on-primary);text-align:center;text-decoration:none}
  .title{font-weight:bold}
  .field{margin-top:6px;font-size:12px;color:var(--faint)}
`,
)

interface Props {
  message: ChatMessage
  room: ConversationProps
}

/**
 * Picks one of three ways to draw, in this order: a template that has content, the summary if
 * there are no parts, or the parts one after the other. Room goes down with them, because
 * pictures, files and buttons ask it for addresses and hand their clicks to it.
 */
export function MessageContent({ message, room }: Props) {
  // Title, text, fields and buttons all have a length, so one test covers strings and lists. A
  // template with nothing but '' and [] in it falls through to the lines below.
  if (isTemplate(message) && Object.values(message.templateData ?? {}).some(({ length }) => length))
    return <Template message={message} room={room} />
  // What this chat can't draw has its summary.
  if (!message.data.length) return <>{withLinks(message.summary)}</>
  return (
    <>
      {message.data.map((part, index) => (
        <Part key={index} part={part} room={room} />
      ))}
    </>
  )
}

/**
 * The conditions include the data that a kind needs. A picture or file without a uri, or a button
 * without cta, ends as text in the last line, as does an unknown kind; without text it draws
 * nothing.
 */
function Part({ part: { mimeType, data }, room }: { part: MessagePart; room: ConversationProps }) {
  if (mimeType === mimeTypes.Image && data.uri) return <Picture file={data as MediaFile} room={room} />
  if (mimeType === mimeTypes.File && data.uri) return <File file={data as MediaFile} room={room} />
  if (mimeType === 'button' && data.cta) return <Action {...data.cta} room={room} />
  return <>{withLinks(data.text ?? '')}</>
}

/**
 * Cuts the text into plain pieces and links, in turn. For ten characters with an address of five
 * at index 3, it gives slice(0, 3), the link, and then slice(8). This needs the addresses in
 * rising order, each exactly as it stands in the text, because the next piece begins at index plus
 * its length.
 */
function withLinks(text: string): ComponentChildren[] {
  const parts: ComponentChildren[] = []
  let end = 0
  for (const { found, index } of addressesIn(text)) {
    // Without a scheme the browser would take it for a path on the current page. The visitor still
    // sees it as it was written.
    const href = /^www/i.test(found) ? `https://${found}` : found
    parts.push(
      text.slice(end, index),
      <a key={index} href={href} target="_blank" rel="noopener noreferrer nofollow">
        {found}
      </a>,
    )
    end = index + found.length
  }
  return [...parts, text.slice(end)]
}

/** Files of private conversations must be asked for, so their address comes later. */
function useAddress(file: MediaFile, room: ConversationProps): string | undefined {
  // Undefined until the answer is here, and it stays so if the request fails: a picture is then an
  // empty box, and a file a link that leads nowhere.
  const [address, setAddress] = useState<string>()
  useEffect(() => {
    // An answer may come after the message has gone or its uri has changed. Without this flag, a
    // slow answer for the earlier file could replace the address of the present one.
    let isHere = true
    room.addressOf(file).then(
      found => isHere && setAddress(safeAddress(found, ['http:', 'https:', 'blob:'])),
      () => {},
    )
    return () => {
      isHere = false
    }
  }, [file.uri])
  return address
}

/** The widest picture in a message, and the highest. */
const [WIDEST, HIGHEST] = [220, 260]

/**
 * The button has its final size before the address is known, so the messages below don't jump when
 * the picture arrives. Until then a click does nothing.
 */
function Picture({ file, room }: { file: MediaFile; room: ConversationProps }) {
  const address = useAddress(file, room)
  const { width = WIDEST, height = 160, fileName = '' } = file
  // The strictest limit wins, and 1 keeps small pictures from being enlarged. 880 by 520 gives
  // min(1, 0.25, 0.5), so it is 220 wide and 130 high; 300 by 1040 is held by its height and
  // becomes 75 by 260.
  const scale = Math.min(1, WIDEST / width, HIGHEST / height)
  // A width of 0 would make the button vanish, so it falls back to the widest. The height isn't
  // set but follows from the ratio, also where max-width narrows the button.
  const place = { width: `${width * scale || WIDEST}px`, aspectRatio: `${width} / ${height}` }
  return (
    <button
      type="button"
      class={style.picture}
      style={place}
      data-hook="image-message"
      aria-label={fileName || room.translate('message.sent.photo')}
      onClick={() => address && room.onImageClick(file, address)}
    >
      {address && <img src={address} alt={fileName} />}
    </button>
  )
}

function File({ file, room }: { file: MediaFile; room: ConversationProps }) {
  const address = useAddress(file, room)
  // A size of 0 is known and is shown; an undefined one is left out.
  const { fileName = '', fileSize, type } = file
  const kind = getAttachmentType(type)
  return (
    <a
      class={style.file}
      data-hook="file-message"
      href={address}
      target="_blank"
      rel="noopener noreferrer"
      aria-label={room.translate('messages.file-bubble.download-button.aria-label', { fileName })}
    >
      <span class={style.kind}>{kind === 'unknown' ? <moreIcons.fileIcon /> : kind}</span>
      <span class={style.facts}>
        <b>{fileName}</b>
        {fileSize !== undefined && getFileSize(fileSize)}
      </span>
      <moreIcons.download size={18} />
    </a>
  )
}

function Action({ text, url, room }: { text?: string; url?: string; room: ConversationProps }) {
  const address = safeAddress(url)
  // A button whose address doesn't pass isn't drawn at all, not even its text.
  if (!address) return null
  return (
    <a
      class={style.action}
      href={address}
      target="_blank"
      rel="noopener noreferrer"
      data-hook="call-to-action"
      onClick={event => {
        // The room decides how the address opens, so the browser mustn't follow the link as well.
        // The href still serves for copying it or for a middle click.
        event.preventDefault()
        room.onCallToActionClick(address)
      }}
    >
      {text || address}
    </a>
  )
}

/**
 * Draws what there is, from the title down to the buttons. A field without a value is left out
 * together with its name. Buttons go through Action, so their addresses are checked like those of
 * button parts.
 */
function Template({ message, room }: Props) {
  const { title, text, fields = [], buttons = [] } = message.templateData ?? {}
  return (
    <>
      {title && <div class={style.title}>{title}</div>}
      {text && withLinks(text)}
      {fields.map(
        ({ name, value }, index) =>
          value && (
            <div key={index}>
              <div class={style.field}>{name}</div>
              {withLinks(value)}
            </div>
          ),
      )}
      {buttons.map((button, index) => (
        <Action key={index} {...button} room={room} />
      ))}
    </>
  )
}
