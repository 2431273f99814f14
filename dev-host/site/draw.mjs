// Draws the example site's pictures from "scenes" into "media": node dev-host/site/draw.mjs vases
// The results are kept with the code, so nobody else needs to wait for them.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import sharp from 'sharp'
import { requireChromium } from '../../scripts/chromium.mjs'

const folder = import.meta.dirname
const read = name => readFileSync(join(folder, 'scenes', `${name}.glsl`), 'utf8')
/** Sizes and passes that differ from the usual ones. Landscapes have little noise, so they need fewer passes. */
const sizes = { bay: { width: 2000, height: 1250, passes: 10 } }

/** The complete shader code of a scene. */
export function sceneNamed(name) {
  const scene = read(name)
  // A still life's constants for camera and lamp must come before the shared code for light. Landscapes have their own.
  const constants = scene.match(/^const .*$/gm).join('\n')
  const light = scene.includes('vec3 look(') ? '' : read('light')
  return [constants, read('noise'), light, scene.replace(/^const .*$/gm, '')].join('\n')
}

/** Opens a page that contains "studio.js". */
export async function openStudioPage() {
  const args = ['--use-angle=swiftshader', '--enable-unsafe-swiftshader']
  const browser = await chromium.launch({ executablePath: requireChromium(), args })
  const page = await browser.newPage()
  // Browsers only encode videos on pages with a secure origin.
  await page.route('http://localhost/**', route => route.fulfill({ contentType: 'text/html', body: '<!doctype html>' }))
  await page.goto('http://localhost/')
  await page.addScriptTag({ path: join(folder, 'studio.js') })
  return page
}

if (process.argv[1] === import.meta.filename) {
  for (const name of process.argv.slice(2)) {
    const page = await openStudioPage()
    const size = sizes[name] ?? { width: 1500, height: 1000, passes: 28 }
    const picture = await page.evaluate(wish => drawPicture(wish), { scene: sceneNamed(name), ...size })
    const file = join(folder, 'media', `${name}.jpg`)
    await sharp(Buffer.from(picture.split(',')[1], 'base64'))
      .removeAlpha()
      .jpeg({ quality: 84, mozjpeg: true })
      .toFile(file)
    console.log(file)
    await page.context().browser().close()
  }
}
