// Makes the example site's sounds and writes them into "media/audio": node dev-host/site/sounds.mjs
// The results are kept with the code.
import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const RATE = 16_000
const folder = join(import.meta.dirname, 'media', 'audio')

/** Noise from a fixed seed, so that each run gives the same sounds. */
let seed = 7
const noise = () => ((seed = (seed * 16_807) % 2_147_483_647) / 2_147_483_647) * 2 - 1

/** The sound of a bowl that is struck: several tones, of which the high ones fade first. */
const ring = (at, pitch, force) => second => {
  const since = second - at
  if (since < 0) return 0
  const tones = [
    [1, 1, 1.1],
    [2.71, 0.5, 2.2],
    [5.15, 0.28, 4],
    [8.43, 0.16, 7],
  ]
  const tone = ([step, part, decay]) => part * Math.exp(-decay * since) * Math.sin(2 * Math.PI * pitch * step * since)
  return force * tones.reduce((sum, each) => sum + tone(each), 0)
}
const strikes = [ring(0.1, 523, 0.4), ring(1.5, 659, 0.34), ring(2.7, 440, 0.4), ring(3.9, 784, 0.26)]

/** The sound of a fire: a low roar and cracking wood. */
function fire() {
  let [roar, crack] = [0, 0]
  return second => {
    roar += (noise() - roar) * 0.03
    if (noise() > 0.9993) crack = 0.5 + noise() * 0.3
    crack *= 0.992
    return (roar * (1.6 + 0.5 * Math.sin(second * 2.1)) + crack * noise()) * 0.8
  }
}

const sounds = { bowls: [7, second => strikes.reduce((sum, strike) => sum + strike(second), 0)], fire: [6, fire()] }

mkdirSync(folder, { recursive: true })
for (const [name, [seconds, wave]] of Object.entries(sounds)) {
  const samples = Buffer.from(
    Array.from({ length: seconds * RATE }, (_, at) => {
      const edge = Math.min(1, at / 800, (seconds * RATE - at) / 4000)
      return packed(wave(at / RATE) * edge)
    }),
  )
  writeFileSync(join(folder, `${name}.wav`), Buffer.concat([header(samples.length), samples]))
}

/** Encodes a sample with eight bits (G.711, mu-law). */
function packed(value) {
  const size = Math.min(Math.abs(Math.round(value * 32_767)), 32_635) + 132
  const exponent = Math.max(0, Math.floor(Math.log2(size)) - 7)
  return ~((value < 0 ? 128 : 0) | (exponent << 4) | ((size >> (exponent + 3)) & 15)) & 255
}

function header(length) {
  const bytes = Buffer.alloc(58)
  bytes.write('RIFF', 0)
  bytes.writeUInt32LE(50 + length, 4)
  bytes.write('WAVEfmt ', 8)
  bytes.writeUInt32LE(18, 16)
  bytes.writeUInt16LE(7, 20)
  bytes.writeUInt16LE(1, 22)
  bytes.writeUInt32LE(RATE, 24)
  bytes.writeUInt32LE(RATE, 28)
  bytes.writeUInt16LE(1, 32)
  bytes.writeUInt16LE(8, 34)
  bytes.write('fact', 38)
  bytes.writeUInt32LE(4, 42)
  bytes.writeUInt32LE(length, 46)
  bytes.write('data', 50)
  bytes.writeUInt32LE(length, 54)
  return bytes
}
