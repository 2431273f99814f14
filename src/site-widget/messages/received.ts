// Brings messages that come in from outside into shape, whatever they lack. The database drops empty lists and records,
// and gives a list with a hole back as a record by position.
import { isRecord } from '../../helpers/records'
import type { ChatMessage, MessagePart } from './message'

type Fields = Record<string, unknown>

/**
 * What is no record becomes an empty one, so that reading a field of it gives `undefined` instead
 * of throwing.
 */
const recordOf = (value: unknown): Fields => (isRecord(value) ? value : {})
/** The records of a list. */
export function recordsIn(list: unknown): Fields[] {
  // Integer keys come in ascending order, so `{ 0: a, 2: c }` becomes `[a, c]` and the order of
  // the list holds.
  const items = isRecord(list) ? Object.values(list) : list
  return Array.isArray(items) ? items.filter(isRecord) : []
}
/**
 * `Object.values` throws on null and undefined, hence the empty record in their place.
 */
const textsIn = (list: unknown): string[] => Object.values(list ?? {}).filter(item => typeof item === 'string')
/** Numbers count as text too: form fields have them. */
export const textOf = (value: unknown): string | undefined =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : undefined
/** A number that may have come as text. */
export function amountOf(value: unknown): number | undefined {
  // Empty text is not converted, since `Number('')` is 0 and a missing amount would pass for a
  // real one. "12" gives 12; "abc" gives NaN, which the next line turns into `undefined`, as it
  // does negative and infinite amounts.
  const amount = typeof value === 'string' && value ? Number(value) : value
  return typeof amount === 'number' && amount >= 0 && Number.isFinite(amount) ? amount : undefined
}
/** The last moment that dates know. */
const LATEST = 8.64e15
function timeOf(value: unknown): number {
  // Milliseconds are tried first, as number or digits, then a written date, and what is neither
  // counts as written now.
  const time = amountOf(value) ?? amountOf(Date.parse(String(value))) ?? Date.now()
  // Beyond this limit a date is invalid, and `Intl.DateTimeFormat` throws when it has to format
  // one.
  return Math.min(time, LATEST)
}

/** The fields that have a value. */
const known = <Record extends object>(record: Record) =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as {
    [Name in keyof Record]?: Exclude<Record[Name], undefined>
  }
/**
 * Names without a usable value are left out rather than set to `undefined`: `{ text: 'Hi', uri:
 * null }` gives only `text`.
 */
const textsOf = <Name extends string>(fields: Fields, ...names: Name[]) =>
  known(Object.fromEntries(names.map(name => [name, textOf(fields[name])])) as Record<Name, string | undefined>)

function readPart({ mimeType, data }: Fields): MessagePart {
  const fields = recordOf(data)
  // The size is kept only when both numbers are there and above 0; one side alone is dropped.
  const [width, height] = [amountOf(fields['width']), amountOf(fields['height'])]
  return {
    mimeType: textOf(mimeType) ?? '',
    data: {
      ...textsOf(fields, 'text', 'uri', 'fileName', 'mediaFileId', 'mediaProvider', 'type'),
      ...known({ fileSize: amountOf(fields['fileSize']) }),
      ...(width && height && { width, height }),
      ...(isRecord(fields['cta']) && { cta: textsOf(fields['cta'], 'text', 'url') }),
    },
  }
}

/** `undefined` for what is no message. */
export function readMessage(found: unknown): ChatMessage | undefined {
  const fields = recordOf(found)
  const [id, chatroomId] = [textOf(fields['id']), textOf(fields['chatroomId'])]
  // Numbers have become text by now, so an id of 0 is "0" and passes, while empty text does not.
  if (!id || !chatroomId) return undefined
  const { sender, senderDisplayData, templateData } = fields
  return {
    id,
    chatroomId,
    summary: textOf(fields['summary']) ?? '',
    createdAt: timeOf(fields['createdAt']),
    messageType: textOf(fields['messageType']) ?? 'message',
    messageTypeVersion: amountOf(fields['messageTypeVersion']) ?? 1,
    ...(isRecord(sender) && { sender: { type: textOf(sender['type']) ?? '', userId: textOf(sender['userId']) ?? '' } }),
    ...(isRecord(senderDisplayData) && { senderDisplayData: textsOf(senderDisplayData, 'name', 'imageUrl') }),
    ...(isRecord(templateData) && {
      templateData: {
        ...textsOf(templateData, 'title', 'text'),
        fields: recordsIn(templateData['fields']).map(field => textsOf(field, 'name', 'value')),
        buttons: recordsIn(templateData['buttons']).map(button => textsOf(button, 'text', 'url')),
      },
    }),
    ...textsOf(fields, 'pluginName'),
    data: recordsIn(fields['data']).map(readPart),
    deliveryMethods: textsIn(fields['deliveryMethods']),
    badges: textsIn(fields['badges']),
    isEphemeral: fields['isEphemeral'] === true,
    isSilent: fields['isSilent'] === true,
    sequence: amountOf(fields['sequence']) ?? 0,
  }
}

/**
 * An entry that is no message turns into an empty list, which `flatMap` removes, so one bad entry
 * doesn't cost the others.
 */
export const readMessages = (list: unknown): ChatMessage[] => recordsIn(list).flatMap(item => readMessage(item) ?? [])
