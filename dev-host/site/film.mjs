// Films the kiln for the example site: node dev-host/site/film.mjs
// The light of a still life adds up. So each part of the fire is drawn once, as a picture of its own, and every frame mixes them
// anew. The results are kept with the code, so nobody else needs to wait for them.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { openStudioPage, sceneNamed } from './draw.mjs'
import { webm } from './webm.mjs'

const folder = join(import.meta.dirname, 'media', 'video')
const sizes = [{ width: 720, height: 480 }, { width: 1200, height: 800 }]
const [seconds, rate] = [6, 24]

const page = await openStudioPage()
const reels = await page.evaluate(wish => shootFilm(wish), {
  scene: sceneNamed('kiln'), movement: readFileSync(join(import.meta.dirname, 'scenes', 'kiln.film.glsl'), 'utf8'),
  width: 1200, height: 800, passes: Number(process.argv[2] ?? 20), seconds, rate, sizes,
})
await page.context().browser().close()

mkdirSync(folder, { recursive: true })
reels.forEach((frames, index) => {
  const file = join(folder, `kiln-${sizes[index].height}p.webm`)
  const film = webm(
    { ...sizes[index], duration: seconds * 1000 }, frames.map(frame => ({ ...frame, data: Buffer.from(frame.data, 'base64') })),
  )
  writeFileSync(file, film)
  console.log(file, film.length)
})
