// Messages of a conversation: their record, and how one is made.
import { newId } from '../../helpers/newId'

export const mimeTypes = { Image: 'uri/image', PlainText: 'text/plain', File: 'uri/file' } as const
export interface MediaFile {
  uri: string
  mediaFileId?: string
  width?: number
  height?: number
  fileName?: string
  fileSize?: number
  mediaProvider?: string
  /** The MIME type of files that are no pictures. */
  type?: string
}
interface PartData extends Partial<MediaFile> {
  text?: string
  cta?: { text?: string; url?: string }
}
export interface MessagePart {
  mimeType: string
  data: PartData
}
interface TemplateData {
  title?: string
  text?: string
  fields?: readonly { name?: string; value?: string }[]
  buttons?: readonly { text?: string; url?: string }[]
}
export interface ChatMessage {
  id: string
  chatroomId: string
  /** Its text in short: at most 250 signs. */
  summary: string
  createdAt: number
  /** "message", or "template/" with the kind of a form. */
  messageType: string
  messageTypeVersion: number
  sender?: { type: string; userId: string }
  senderDisplayData?: { name?: string; imageUrl?: string }
  pluginName?: string
  templateData?: TemplateData
  data: readonly MessagePart[]
  deliveryMethods: readonly string[]
  badges: readonly string[]
  isEphemeral: boolean
  isSilent: boolean
  /** Its place in the conversation, which the server gives it. Until then it is 0. */
  sequence: number
}

const LONGEST_SUMMARY = 250

/** What differs between messages. */
interface Given {
  chatroomId: string
  id?: string
  summary?: string
  userId?: string
  userType?: string
}

function buildMessage(part: MessagePart | undefined, given: Given): ChatMessage {
  const { id, chatroomId, summary = '', userId, userType = 'user' } = given
  return {
    deliveryMethods: ['Chat'],
    badges: [],
    isEphemeral: false,
    isSilent: false,
    sequence: 0,
    id: id ?? newId(),
    chatroomId,
    summary: summary.slice(0, LONGEST_SUMMARY),
    createdAt: Date.now(),
    messageType: 'message',
    messageTypeVersion: 1,
    ...(userId && { sender: { type: userType, userId } }),
    data: part ? [part] : [],
  }
}

export const fromText = ({ text, ...given }: Given & { text: string }): ChatMessage =>
  buildMessage({ mimeType: mimeTypes.PlainText, data: { text } }, { summary: text, ...given })

export const fromFile = ({ file, ...given }: Given & { file: MediaFile }): ChatMessage =>
  buildMessage({ mimeType: file.type ? mimeTypes.File : mimeTypes.Image, data: file }, given)

export const isTemplate = ({ messageType }: ChatMessage): boolean => messageType.startsWith('template/')
