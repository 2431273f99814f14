// Makes a short sound out of a few notes, as the address of an audio file.

interface Note {
  /** In hertz. */
  pitch: number
  /** In seconds. */
  from: number
  lasts: number
}
const RATE = 22_050

export function soundOf(notes: readonly Note[], loudness: number): string {
  const length = Math.ceil(RATE * Math.max(...notes.map(({ from, lasts }) => from + lasts)))
  const file = new DataView(new ArrayBuffer(44 + length * 2))
  const word = (place: number, text: string): void =>
    [...text].forEach((sign, index) => void file.setUint8(place + index, sign.charCodeAt(0)))
  word(0, 'RIFF')
  file.setUint32(4, 36 + length * 2, true)
  word(8, 'WAVEfmt ')
  file.setUint32(16, 16, true)
  // Plain samples, one channel, two bytes each.
  file.setUint16(20, 1, true)
  file.setUint16(22, 1, true)
  file.setUint32(24, RATE, true)
  file.setUint32(28, RATE * 2, true)
  file.setUint16(32, 2, true)
  file.setUint16(34, 16, true)
  word(36, 'data')
  file.setUint32(40, length * 2, true)
  for (let sample = 0; sample < length; sample++) {
    const time = sample / RATE
    const height = notes.reduce((sum, { pitch, from, lasts }) => {
      const played = time - from
      if (played < 0 || played > lasts) return sum
      const tone = Math.sin(2 * Math.PI * pitch * played) + 0.3 * Math.sin(4 * Math.PI * pitch * played)
      // It begins softly, or it would click, and fades like a struck bar.
      return sum + tone * Math.min(1, played * 200) * Math.exp((-5 * played) / lasts)
    }, 0)
    file.setInt16(44 + sample * 2, Math.max(-1, Math.min(1, height * loudness)) * 32_767, true)
  }
  return URL.createObjectURL(new Blob([file], { type: 'audio/wav' }))
}
