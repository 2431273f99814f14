// Writes encoded frames into a WebM file.

/** An element of the file: id, length and content. */
function element(id, content) {
  const body = Buffer.isBuffer(content) ? content : Buffer.concat(content)
  const length = Buffer.alloc(8)
  length.writeBigUInt64BE(BigInt(body.length) | (1n << 56n))
  return Buffer.concat([Buffer.from(id, 'hex'), length, body])
}
const number = (id, value) => element(id, Buffer.from(value.toString(16).padStart(8, '0'), 'hex'))
const text = (id, value) => element(id, Buffer.from(value))
const decimal = (id, value) => {
  const body = Buffer.alloc(8)
  body.writeDoubleBE(value)
  return element(id, body)
}

/** Times are in milliseconds. One cluster can hold about half a minute. */
export function webm({ width, height, duration }, frames) {
  const blocks = frames.map(({ time, isKey, data }) => {
    const head = Buffer.from([0x81, 0, 0, isKey ? 0x80 : 0])
    head.writeInt16BE(time, 1)
    return element('a3', [head, data])
  })
  const head = element('1a45dfa3', [
    number('4286', 1),
    number('42f7', 1),
    number('42f2', 4),
    number('42f3', 8),
    text('4282', 'webm'),
    number('4287', 4),
    number('4285', 2),
  ])
  const info = element('1549a966', [
    number('2ad7b1', 1_000_000),
    decimal('4489', duration),
    text('4d80', 'film'),
    text('5741', 'film'),
  ])
  const track = element('ae', [
    number('d7', 1),
    number('73c5', 1),
    number('83', 1),
    text('86', 'V_VP9'),
    element('e0', [number('b0', width), number('ba', height)]),
  ])
  const tracks = element('1654ae6b', track)
  const cluster = element('1f43b675', [number('e7', 0), ...blocks])
  // The list with which browsers jump to a time. It only contains the first frame.
  const cuesAt = at =>
    element('1c53bb6b', element('bb', [number('b3', 0), element('b7', [number('f7', 1), number('f1', at)])]))
  const cues = cuesAt(info.length + tracks.length + cuesAt(0).length)
  return Buffer.concat([head, element('18538067', [info, tracks, cues, cluster])])
}
