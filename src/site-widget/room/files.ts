// The files that a visitor chooses, drops or pastes: which ones can be sent, and how.
import { fromFile } from '../messages/message'
import type { TextKey } from '../texts/texts'
import type { ConversationProps } from './Conversation'

/** How a file has come: chosen, dropped, or pasted. */
export type FileSource = 'input' | 'drop' | 'clipboard'

const LARGEST = 15 * 1024 * 1024
/**
 * Programs and pages can do harm, so nobody can send them. A drawing may be such a page. Windows has a name of its own
 * for ZIP files.
 */
const accepted =
  /^(?:image\/(?!svg)|video\/|audio\/|text\/(?:plain|csv)$|application\/(?:pdf$|msword$|zip$|x-zip-compressed$|vnd\.(?:ms-|openxml|oasis)))/

export function problemWith({ size, type }: File): TextKey | undefined {
  if (size > LARGEST) return 'error.file.too.large'
  return accepted.test(type) ? undefined : 'error.unsupported.file.format'
}

/** Cells of a spreadsheet come as text and as a picture of it. Copied files come with their names as text. */
export function pastedFiles(pasted: Pick<DataTransfer, 'files' | 'getData'> | null): File[] {
  const files = [...(pasted?.files ?? [])]
  const lines =
    pasted
      ?.getData('text/plain')
      .split(/[\r\n]+/)
      .filter(Boolean) ?? []
  return lines.every(line => files.some(({ name }) => line.endsWith(name))) ? files : []
}

/** Shows the file at once. It is uploaded as soon as the line allows. */
export async function sendFile(file: File, source: FileSource, room: ConversationProps): Promise<void> {
  const { client, chatroomId, translate, upload } = room
  const preview = URL.createObjectURL(file)
  // Many browsers can't show the photos of some phones (HEIC). Such a photo can still be saved, as any other file.
  const size = file.type.startsWith('image/') ? await sizeOf(preview) : undefined
  const isPicture = size !== undefined
  const facts = { fileName: file.name, fileSize: file.size, ...(!isPicture && { type: file.type }) }
  const summary = translate(isPicture ? 'message.sent.photo' : 'message.sent.file')
  const given = { chatroomId, userId: client.userId(), summary }
  const shown = fromFile({ ...given, file: { uri: preview, ...facts, ...size } })
  client.sendMessage(shown, async () => {
    const stored = await upload(file, source)
    return { ...shown, data: fromFile({ ...given, file: { ...facts, ...stored } }).data }
  })
}

/**
 * The size of a picture, so that its place in the list is right before it is drawn. `undefined` for what the browser
 * can't draw.
 */
const sizeOf = (address: string): Promise<{ width: number; height: number } | undefined> =>
  new Promise(resolve => {
    const picture = new Image()
    picture.onload = () => resolve({ width: picture.naturalWidth, height: picture.naturalHeight })
    picture.onerror = () => resolve(undefined)
    picture.src = address
  })
