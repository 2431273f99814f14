// Makes the films of the kiln for the example site: node dev-host/site/film.mjs fire sparks. Each part of the fire's
// light is drawn once, as its own picture, and each frame mixes these pictures differently. The results are kept with
// the code, so nobody else needs to wait for them.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { openStudioPage, sceneNamed } from './draw.mjs'
import { webm } from './webm.mjs'

const folder = join(import.meta.dirname, 'media', 'video')
const movement = readFileSync(join(import.meta.dirname, 'scenes', 'kiln.film.glsl'), 'utf8')
const common = { scene: sceneNamed('kiln'), movement, seconds: 6, rate: 24 }
const films = {
  fire: {
    name: 'kiln',
    width: 1200,
    height: 800,
    passes: 16,
    sizes: [
      { width: 720, height: 480, bitrate: 260_000 },
      { width: 1200, height: 800, bitrate: 600_000 },
    ],
  },
  sparks: { name: 'sparks', width: 360, height: 240, sizes: [{ width: 360, height: 480, bitrate: 160_000 }] },
}

mkdirSync(folder, { recursive: true })
for (const wanted of process.argv.slice(2)) {
  const { name, ...film } = films[wanted]
  const page = await openStudioPage()
  const reels = await page.evaluate(
    ([wanted, film]) => (wanted === 'fire' ? filmFire(film) : filmSparks(film)),
    [wanted, { ...common, ...film }],
  )
  await page.context().browser().close()
  reels.forEach((frames, index) => {
    const size = film.sizes[index]
    const file = join(folder, `${name}-${size.height}p.webm`)
    const whole = webm(
      { ...size, duration: common.seconds * 1000 },
      frames.map(frame => ({ ...frame, data: Buffer.from(frame.data, 'base64') })),
    )
    writeFileSync(file, whole)
    console.log(file, whole.length)
  })
}
