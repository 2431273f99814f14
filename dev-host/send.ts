// Sends answers: compressed if the browser supports it, and without a body if it already has the same one.
import { createHash } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import type { Answer } from './answers'
import { kept, keptWith } from './kept'

type Pack = (body: Buffer, isLasting: boolean) => Promise<Buffer>
const [brotli, zip] = [promisify(brotliCompress), promisify(gzip)]
/** The best encoding comes first. Files that never change are compressed once, as much as possible. */
const encodings = {
  br: (body, isLasting) => brotli(body, { params: { [constants.BROTLI_PARAM_QUALITY]: isLasting ? 11 : 5 } }),
  gzip: (body, isLasting) => zip(body, { level: isLasting ? 9 : 5 }),
} satisfies Record<string, Pack>
type Encoding = keyof typeof encodings

const digest = keptWith((body: Buffer) => createHash('md5').update(body).digest('hex'))
const isText = (type: string): boolean => /^text|json|javascript|svg/.test(type)
/** Shorter answers, in bytes, are not compressed. */
const WORTH_PACKING = 1000

/** Compresses an answer. Files that never change are kept on the disk. */
export const packed = (body: Buffer, encoding: Encoding, isLasting: boolean): Promise<Buffer> => {
  const pack = () => encodings[encoding](body, isLasting)
  return isLasting ? kept('compressed', `${digest(body)}.${encoding}`, pack) : pack()
}

function encodingFor({ headers }: IncomingMessage, type: string, body: Buffer): Encoding | undefined {
  if (!isText(type) || body.length < WORTH_PACKING) return undefined
  const accepted = String(headers['accept-encoding'] ?? '').split(/[\s,]+/)
  return (Object.keys(encodings) as Encoding[]).find(name => accepted.includes(name))
}

/** Reads the requested part of a file. Players need it to jump to a time. */
function partOf(body: Buffer, range = ''): { from: number; to: number } | undefined {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (!first && !last) return undefined
  const from = first ? Number(first) : Math.max(0, body.length - Number(last))
  const to = first && last ? Math.min(Number(last) + 1, body.length) : body.length
  return from < to ? { from, to } : undefined
}

/**
 * In browser tests, a page knows the files that an earlier test has loaded. It asks for pictures and fonts all the same, so
 * that a test sees each request, and can let it fail. For code that would take too long.
 */
const isAskedAgain = (address: string): boolean => Boolean(process.env['ASK_AGAIN']) && !address.includes('/assets/')

function cachingOf({ isLasting, isPersonal }: Answer, address: string): string {
  if (isPersonal) return 'no-store'
  // Browsers ask each time whether the answer has changed. With "no-store" they couldn't restore a page on Back.
  return isLasting && !isAskedAgain(address) ? 'public, max-age=31536000, immutable' : 'no-cache'
}

export async function send(
  request: IncomingMessage,
  response: ServerResponse,
  answer: Answer,
  isCompressed: boolean,
): Promise<void> {
  const { status = 200, type = 'text/plain', isLasting = false } = answer
  const { body: given = '' } = answer
  const body = typeof given === 'string' ? Buffer.from(given) : given
  const etag = `W/"${digest(body)}"`
  const headers = {
    'content-type': isText(type) ? `${type}; charset=utf-8` : type,
    'cache-control': cachingOf(answer, request.url!),
    etag,
    'accept-ranges': 'bytes',
    vary: 'accept-encoding',
    // Tests and frames send requests from other origins.
    'access-control-allow-origin': '*',
    ...answer.headers,
  }
  if (status === 200 && request.headers['if-none-match'] === etag) {
    response.writeHead(304, headers).end()
    return
  }
  const part = status === 200 && !isText(type) ? partOf(body, request.headers.range) : undefined
  if (part) {
    response.writeHead(206, { ...headers, 'content-range': `bytes ${part.from}-${part.to - 1}/${body.length}` })
    response.end(body.subarray(part.from, part.to))
    return
  }
  const encoding = isCompressed ? encodingFor(request, type, body) : undefined
  if (!encoding) response.writeHead(status, headers).end(body)
  else
    response
      .writeHead(status, { ...headers, 'content-encoding': encoding })
      .end(await packed(body, encoding, isLasting))
}
