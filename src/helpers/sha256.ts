// A small SHA-256, used to make short names. The browser's own works asynchronously, but we need names while the page
// is drawn.

const primes: number[] = []
for (let number = 2; primes.length < 64; number++) if (primes.every(prime => number % prime)) primes.push(number)
/** The constants of the algorithm are the first 32 bits after the point in the roots of prime numbers. */
const bitsOf = (root: number): number => ((root % 1) * 2 ** 32) | 0
const roundConstants = primes.map(prime => bitsOf(Math.cbrt(prime)))
const start = primes.slice(0, 8).map(prime => bitsOf(Math.sqrt(prime)))

const turned = (word: number, bits: number): number => (word >>> bits) | (word << (32 - bits))

export function sha256(text: string): Uint8Array<ArrayBuffer> {
  const bytes = new TextEncoder().encode(text)
  const message = new DataView(new ArrayBuffer(Math.ceil((bytes.length + 9) / 64) * 64))
  new Uint8Array(message.buffer).set(bytes)
  message.setUint8(bytes.length, 0x80)
  message.setUint32(message.byteLength - 4, bytes.length * 8)

  let state = start
  for (let block = 0; block < message.byteLength; block += 64) {
    const mixed = mix(state, wordsAt(message, block))
    state = state.map((word, at) => (word + mixed[at]!) | 0)
  }
  const digest = new DataView(new ArrayBuffer(32))
  state.forEach((word, at) => digest.setInt32(at * 4, word))
  return new Uint8Array(digest.buffer)
}

function wordsAt(message: DataView, block: number): number[] {
  const words = Array.from({ length: 16 }, (_, at) => message.getInt32(block + at * 4))
  for (let at = 16; at < 64; at++) {
    const before = words[at - 15]!
    const later = words[at - 2]!
    const first = turned(before, 7) ^ turned(before, 18) ^ (before >>> 3)
    const second = turned(later, 17) ^ turned(later, 19) ^ (later >>> 10)
    words.push((words[at - 16]! + first + words[at - 7]! + second) | 0)
  }
  return words
}

function mix(state: readonly number[], words: readonly number[]): number[] {
  let [a, b, c, d, e, f, g, h] = state as [number, number, number, number, number, number, number, number]
  // Eight single variables instead of a list: lists took most of the time here.
  for (let at = 0; at < words.length; at++) {
    const choice = (e & f) ^ (~e & g)
    const majority = (a & b) ^ (a & c) ^ (b & c)
    const next = h + (turned(e, 6) ^ turned(e, 11) ^ turned(e, 25)) + choice + roundConstants[at]! + words[at]!
    const sum = (turned(a, 2) ^ turned(a, 13) ^ turned(a, 22)) + majority
    h = g
    g = f
    f = e
    e = (d + next) | 0
    d = c
    c = b
    b = a
    a = (next + sum) | 0
  }
  return [a, b, c, d, e, f, g, h]
}
