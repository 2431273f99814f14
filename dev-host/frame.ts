// Works out the shown part of a picture and its size, from the steps in its address.
//
//   crop/x_0,y_40,w_900,h_600/fill/w_450,h_300,al_c,q_85
import { Refusal } from './answers'

interface Size {
  width: number
  height: number
}
export interface Frame extends Size {
  /** The shown part, in pixels of the stored picture. */
  region: Size & { left: number; top: number }
}
export type Options = Record<string, string>

/** The largest picture that is made, in pixels. A wrong number must not fill the memory. */
const MAX_AREA = 25_000_000

const alignments: Record<string, readonly [number, number]> = {
  c: [0.5, 0.5],
  t: [0.5, 0],
  tl: [0, 0],
  tr: [1, 0],
  b: [0.5, 1],
  bl: [0, 1],
  br: [1, 1],
  l: [0, 0.5],
  r: [1, 0.5],
}

/** Splits the steps into names and options. */
export function stepsOf(chain: string): { name: string; options: Options }[] {
  const pieces = chain.split('/')
  if (pieces.length % 2) throw new Refusal(400, `"${chain}" is no list of steps.`)
  return pieces.flatMap((name, index) => (index % 2 ? [] : [{ name, options: optionsOf(pieces[index + 1]!) }]))
}
const optionsOf = (text: string): Options =>
  Object.fromEntries(text.split(',').map(option => [option.split('_')[0]!, option.replace(/^[^_]*_?/, '')]))

export function frameOf(picture: Size, steps: ReturnType<typeof stepsOf>): Frame {
  const frame = steps.reduce<Frame>(
    (frame, { name, options }) => {
      const make = Object.hasOwn(frames, name) ? frames[name] : undefined
      if (!make) throw new Refusal(400, `There is no step "${name}".`)
      return make(frame, sizeOf(options), options)
    },
    { ...picture, region: { left: 0, top: 0, ...picture } },
  )
  const { left, top, width, height } = frame.region
  const [column, row] = [wholePixels(left, width, picture.width), wholePixels(top, height, picture.height)]
  return { ...frame, region: { left: column.start, width: column.length, top: row.start, height: row.length } }
}

/** Rounds a part to whole pixels, without leaving the picture. */
function wholePixels(start: number, length: number, whole: number): { start: number; length: number } {
  const rounded = Math.min(whole, Math.max(1, Math.round(length)))
  return { start: Math.min(whole - rounded, Math.max(0, Math.round(start))), length: rounded }
}

function sizeOf({ w, h }: Options): Size {
  const [width, height] = [Number(w), Number(h)]
  if (![width, height].every(side => Number.isInteger(side) && side > 0))
    throw new Refusal(400, `w_${w},h_${h} is no size.`)
  if (width * height > MAX_AREA) throw new Refusal(413, `${width} x ${height} is too large.`)
  return { width, height }
}

const frames: Record<string, (frame: Frame, size: Size, options: Options) => Frame> = {
  /** Cuts out a part without scaling, at a position or by alignment. */
  crop(frame, size, { x, y, al }) {
    const [left, top] = x === undefined ? placed(frame, size, alignments[al ?? 'c']) : [Number(x), Number(y)]
    if (!(left! >= 0 && top! >= 0 && left! + size.width <= frame.width && top! + size.height <= frame.height)) {
      throw new Refusal(400, `The cut reaches out of the picture, which is ${frame.width} x ${frame.height}.`)
    }
    return narrowed(frame, { left: left!, top: top!, ...size }, size)
  },
  /** Covers the size. What is too large is cut off, around the focal point or on the sides that aren't aligned. */
  fill(frame, size, { al, fp }) {
    const factor = Math.min(frame.width / size.width, frame.height / size.height)
    const part = { width: size.width * factor, height: size.height * factor }
    const [left, top] = fp
      ? centred(frame, part, fp.split('_').map(Number))
      : placed(frame, part, alignments[al ?? 'c'])
    return narrowed(frame, { left: left!, top: top!, ...part }, size)
  },
  /** Fits the whole picture into the size. */
  fit(frame, size) {
    const factor = Math.min(size.width / frame.width, size.height / frame.height)
    const side = (length: number) => Math.max(1, Math.round(length * factor))
    return { ...frame, width: side(frame.width), height: side(frame.height) }
  },
}

const placed = (whole: Size, part: Size, [x, y] = alignments['c']!) => [
  (whole.width - part.width) * x,
  (whole.height - part.height) * y,
]

const centred = (whole: Size, part: Size, [x = 0.5, y = 0.5]: number[]) => [
  Math.min(whole.width - part.width, Math.max(0, x * whole.width - part.width / 2)),
  Math.min(whole.height - part.height, Math.max(0, y * whole.height - part.height / 2)),
]

function narrowed({ region, width }: Frame, part: Frame['region'], size: Size): Frame {
  const scale = region.width / width
  return {
    ...size,
    region: {
      left: region.left + part.left * scale,
      top: region.top + part.top * scale,
      width: part.width * scale,
      height: part.height * scale,
    },
  }
}
