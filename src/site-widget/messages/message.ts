// Messages of a conversation: their record, and how one is made.

export const mimeTypes = { Image: 'uri/image', PlainText: 'text/plain', File: 'uri/file' } as const
export const messageTypes = {
  Message: 'message',
  Standard: 'template/standard-event',
  Form: 'template/form',
  Minimal: 'template/minimal',
  Custom: 'template/custom',
} as const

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
export interface PartData extends Partial<MediaFile> {
  text?: string
  cta?: { text?: string; url?: string }
}
export interface MessagePart {
  mimeType: string
  data: PartData
}
export interface TemplateData {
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
  deliveryMethods?: readonly string[]
  badges?: readonly string[]
  pluginName?: string
}

function buildMessage(part: MessagePart | undefined, given: Given): ChatMessage {
  const { id, chatroomId, summary = '', userId, userType = 'user', pluginName } = given
  return {
    deliveryMethods: given.deliveryMethods ?? ['Chat'],
    badges: given.badges ?? [],
    isEphemeral: false,
    isSilent: false,
    sequence: 0,
    id: id ?? crypto.randomUUID(),
    chatroomId,
    summary: summary.slice(0, LONGEST_SUMMARY),
    createdAt: Date.now(),
    messageType: messageTypes.Message,
    messageTypeVersion: 1,
    ...(userId && { sender: { type: userType, userId } }),
    ...(pluginName && { pluginName }),
    data: part ? [part] : [],
  }
}

export const fromText = ({ text, ...given }: Given & { text: string }): ChatMessage =>
  buildMessage({ mimeType: mimeTypes.PlainText, data: { text } }, { summary: text, ...given })

export const fromFile = ({ file, ...given }: Given & { file: MediaFile }): ChatMessage =>
  buildMessage({ mimeType: file.type ? mimeTypes.File : mimeTypes.Image, data: file }, given)

export const fromTemplate = ({
  templateData,
  messageType,
  ...given
}: Given & { templateData: TemplateData; messageType: string }): ChatMessage => ({
  ...buildMessage(undefined, given),
  messageType,
  templateData,
})

export const isTemplate = ({ messageType }: ChatMessage): boolean => messageType.startsWith('template/')

/** What a visitor gets who copies the message. */
export function textToCopy({ messageType, templateData, data }: ChatMessage): string | null {
  if (messageType === messageTypes.Message) return data[0]?.data.text ?? null
  if (messageType !== messageTypes.Form) return null
  const fields = (templateData?.fields ?? []).flatMap(({ name, value }) => (name && value ? [name, value] : []))
  return [templateData?.title, templateData?.text, ...fields].filter(Boolean).join('\n').trim()
}
