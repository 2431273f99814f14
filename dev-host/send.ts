// How an answer travels: compressed where the visitor's browser reads that, and not at all when it has the same
// already.
import { createHash } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import type { Answer } from './answers'
import { kept } from './kept'

type Pack = (body: Buffer, isLasting: boolean) => Promise<Buffer>
const [brotli, zip] = [promisify(brotliCompress), promisify(gzip)]
/** The best first. What lasts is packed once, as small as can be, and may take its time. */
const encodings = {
  br: (body, isLasting) => brotli(body, { params: { [constants.BROTLI_PARAM_QUALITY]: isLasting ? 11 : 5 } }),
  gzip: (body, isLasting) => zip(body, { level: isLasting ? 9 : 5 }),
} satisfies Record<string, Pack>
type Encoding = keyof typeof encodings

const digest = (body: Buffer): string => createHash('md5').update(body).digest('hex')
const isText = (type: string): boolean => /^text|json|javascript|svg/.test(type)
/** A beat is too short to gain by it. */
const WORTH_PACKING = 1000

/** What lasts stays on the disk. */
export const packed = (body: Buffer, encoding: Encoding, isLasting: boolean): Promise<Buffer> => {
  const pack = () => encodings[encoding](body, isLasting)
  return isLasting ? kept('compressed', `${digest(body)}.${encoding}`, pack) : pack()
}

function encodingFor({ headers }: IncomingMessage, type: string, body: Buffer): Encoding | undefined {
  if (!isText(type) || body.length < WORTH_PACKING) return undefined
  const accepted = String(headers['accept-encoding'] ?? '').split(/[\s,]+/)
  return (Object.keys(encodings) as Encoding[]).find(name => accepted.includes(name))
}

/** Players ask for pieces: without them nobody could go back in a film or a sound. */
function partOf(body: Buffer, range = ''): { from: number; to: number } | undefined {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  if (!first && !last) return undefined
  const from = first ? Number(first) : Math.max(0, body.length - Number(last))
  const to = first && last ? Math.min(Number(last) + 1, body.length) : body.length
  return from < to ? { from, to } : undefined
}

export async function send(
  request: IncomingMessage, response: ServerResponse, answer: Answer, isCompressed: boolean,
): Promise<void> {
  const { status = 200, type = 'text/plain', isLasting = false } = answer
  const body = Buffer.from(answer.body ?? '')
  const etag = `W/"${digest(body)}"`
  const headers = {
    'content-type': isText(type) ? `${type}; charset=utf-8` : type,
    // Asked for each time, but sent only when it is new. With "no-store" the browser couldn't bring a page back at
    // once.
    'cache-control': isLasting ? 'public, max-age=31536000, immutable' : 'no-cache',
    etag,
    'accept-ranges': 'bytes',
    vary: 'accept-encoding',
    // Tests and frames ask from other origins.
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
