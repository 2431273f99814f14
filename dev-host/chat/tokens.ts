// Signed records in the usual form of web tokens. The stand-ins for the chat's services give them out and check them.
import { createHmac, timingSafeEqual } from 'node:crypto'
import { isRecord, parseJson } from '../../src/helpers/records'

const secret = 'only the development host knows it'
const HOUR = 3600

const encoded = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url')
const signature = (text: string): string => createHmac('sha256', secret).update(text).digest('base64url')

export function signed(claims: object): string {
  const now = Math.floor(Date.now() / 1000)
  const text = `${encoded({ alg: 'HS256', typ: 'JWT' })}.${encoded({ ...claims, iat: now, exp: now + 24 * HOUR })}`
  return `${text}.${signature(text)}`
}

/** What the token says, or `undefined` if it isn't from us or has run out. */
export function claimsOf(token: unknown): Record<string, unknown> | undefined {
  const [, text, payload, sign] = /^([\w-]+\.([\w-]+))\.([\w-]+)$/.exec(String(token)) ?? []
  if (!text || !payload || !sign) return undefined
  const [given, right] = [Buffer.from(sign), Buffer.from(signature(text))]
  if (given.length !== right.length || !timingSafeEqual(given, right)) return undefined
  const claims = parseJson(Buffer.from(payload, 'base64url').toString())
  return isRecord(claims) && Number(claims['exp']) * 1000 > Date.now() ? claims : undefined
}
