// Cuts, scales and encodes pictures as their addresses say. Results are kept.
import { createHash } from 'node:crypto'
import { readFile, stat } from 'node:fs/promises'
import { join } from 'node:path'
import sharp, { type Sharp } from 'sharp'
import { type Answer, Refusal } from './answers'
import { frameOf, type Options, stepsOf } from './frame'
import { kept } from './kept'

const types: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  jpe: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  gif: 'image/gif',
  svg: 'image/svg+xml',
}

/** Either only the stored picture's name, or the name with "/v1/", steps, and a file name that has the format. */
const addressPattern = /^(?:shapes\/)?([\w~-][\w.~-]*)(?:\/v1\/(.+)\/[^/]+\.(jpe?g|jpe|png|webp))?$/i

/** `path` is the address after the media root. */
export async function picture(folder: string, path: string): Promise<Answer> {
  // When the pattern does not match, id is undefined and the request ends as a 404 below without a
  // look at the disk. A matching id holds no slash and does not begin with a dot, so it names an
  // entry directly in the chosen folder.
  const [, id, chain, format] = addressPattern.exec(path) ?? []
  const file = join(folder, 'media', path.startsWith('shapes/') ? 'shapes' : '', id ?? '')
  const stats = id ? await stat(file).catch(() => undefined) : undefined
  if (!id || !stats?.isFile()) throw new Refusal(404, `There is no picture ${path}.`)
  const type = types[(format ?? id.split('.').at(-1)!).toLowerCase()] ?? 'application/octet-stream'
  if (!chain) return { type, body: await readFile(file), isLasting: true }

  // The modification time is part of the name, so a replaced picture gets a new result. The type
  // is part of it because one chain can be asked for as both webp and jpg.
  const name = createHash('md5').update(`${file} ${stats.mtimeMs} ${chain} ${type}`).digest('hex')
  const body = await kept('pictures', name, () => make(file, chain, type))
  return { type, body, isLasting: true }
}

async function make(file: string, chain: string, type: string): Promise<Buffer> {
  const steps = stepsOf(chain)
  const stored = await sharp(file).metadata()
  const { width, height, region } = frameOf({ width: stored.width, height: stored.height }, steps)
  // The region is in pixels of the stored picture, so the cut must come before the scaling. Both
  // sizes are already decided by frameOf, and fill keeps sharp from cropping again.
  const image = sharp(file).extract(region).resize(width, height, { fit: 'fill' })
  const options = steps.at(-1)!.options
  return encode(adjust(image, options), options, type).toBuffer()
}

const number = (text: string | undefined, least: number, most: number): number => {
  const value = Number(text)
  // Written as a negated range so that NaN, which comes from missing or non-numeric text, is
  // refused too.
  if (!(value >= least && value <= most)) throw new Refusal(400, `"${text}" is not between ${least} and ${most}.`)
  return value
}

const adjustments: Record<string, (image: Sharp, text: string) => Sharp> = {
  usm: (image, text) => image.sharpen({ sigma: number(text.split('_')[0], 0.1, 10) }),
  // The offset keeps middle grey in place: for 50, a value of 128 becomes 128 × 1.5 − 64 = 128.
  con: (image, text) => image.linear(1 + number(text, -100, 100) / 100, -1.28 * Number(text)),
  br: (image, text) => image.modulate({ brightness: 1 + number(text, -100, 100) / 100 }),
  sat: (image, text) => image.modulate({ saturation: 1 + number(text, -100, 100) / 100 }),
  hue: (image, text) => image.modulate({ hue: number(text, -180, 180) }),
  blur: (image, text) => image.blur(number(text, 0.3, 100)),
}
const placing = ['w', 'h', 'x', 'y', 'al', 'fp', 'lg', 'q', 'bl']

function adjust(image: Sharp, options: Options): Sharp {
  return Object.entries(options).reduce((result, [name, text]) => {
    if (placing.includes(name)) return result
    // Looks at own keys only, so that a name such as constructor is refused instead of being found
    // on the prototype.
    if (!Object.hasOwn(adjustments, name)) throw new Refusal(400, `There is no option "${name}".`)
    return adjustments[name]!(result, text)
  }, image)
}

function encode(image: Sharp, { q, bl }: Options, type: string): Sharp {
  // Checked before the type is looked at, so a bad q is refused for PNG as well, which otherwise
  // ignores it.
  const quality = q === undefined ? 90 : number(q, 1, 100)
  if (type === types['webp']) return image.webp({ quality })
  return type === types['png'] ? image.png() : image.jpeg({ quality, progressive: bl === undefined })
}
