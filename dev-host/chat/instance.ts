// The signed record with which the chat's frame is loaded.
import { createHmac } from 'node:crypto'
import { readInstance } from '../../src/helpers/visitor/instance'
import { Refusal } from '../answers'
import { SITE } from './chats'
import { CHAT } from './neighbours/framePage'

/** Says which visitor the frame is for. Only we can write it. Templates have no owner yet. */
export function chatInstance(visitorId: string, memberId = '', isTemplate = false): string {
  const record = {
    instanceId: 'chat-1',
    appDefId: CHAT,
    metaSiteId: SITE,
    aid: visitorId,
    uid: memberId,
    biToken: 'chat-1',
    demoMode: isTemplate,
  }
  const payload = Buffer.from(JSON.stringify(record)).toString('base64url')
  return `${createHmac('sha256', 'for chats').update(payload).digest('base64url')}.${payload}`
}
/** Members have a conversation of their own, on all their devices. */
export function visitorOf(instance: unknown): string {
  const { aid: visitorId, uid: memberId, demoMode } = readInstance(String(instance)) ?? {}
  const isKnown = typeof visitorId === 'string' && typeof memberId === 'string'
  if (!isKnown || chatInstance(visitorId, memberId, demoMode === true) !== instance)
    throw new Refusal(401, 'Who are you?')
  return memberId || visitorId
}
