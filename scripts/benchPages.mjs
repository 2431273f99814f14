// Opens pages for measurements. Each gets the code of one file in "bench", built as for visitors.
import { createServer } from 'node:http'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { build } from 'vite'
import { settingsFor } from './build.mjs'
import { root } from './prepare.mjs'

/** @returns {Promise<Record<string, string>>} the files by address, minified and without the checks for developers */
async function bundle(file) {
  const input = join(root, 'bench', file)
  const result = await build({
    ...settingsFor(true),
    build: {
      write: false,
      minify: true,
      modulePreload: { polyfill: false },
      rollupOptions: {
        input,
        preserveEntrySignatures: 'allow-extension',
        output: {
          entryFileNames: `${file}.js`,
          chunkFileNames: `${file}-[hash].js`,
          assetFileNames: `${file}-[hash]`,
          // The code that runs first is in one file, like the viewer's.
          codeSplitting: { groups: [{ name: 'first', test: id => id === input }] },
        },
      },
    },
  })
  return Object.fromEntries(
    [result].flat()[0].output.map(({ fileName, code, source }) => [`/${fileName}`, code ?? source]),
  )
}

const PIECE = 16_384
const PAUSE = 10

/** `open` returns a new page, whose code the browser has never compiled. */
export async function benchPages(browser) {
  const files = {}
  const server = createServer(async ({ url }, response) => {
    const type = url in files ? 'text/javascript' : 'text/html'
    response.writeHead(200, { 'content-type': `${type}; charset=utf-8` })
    const text = files[url] ?? '<!doctype html><link rel="icon" href="data:,"><body></body>'
    // Sends the code in pieces, as a network would, so that the browser can compile it meanwhile.
    for (let at = 0; at < text.length; at += PIECE) {
      response.write(text.slice(at, at + PIECE))
      await wait(PAUSE)
    }
    response.end()
  })
  await new Promise(resolve => server.listen(0, '127.0.0.1', resolve))
  const address = `http://127.0.0.1:${server.address().port}`
  return {
    add: async file => void Object.assign(files, await bundle(file)),
    async open() {
      const page = await browser.newPage()
      page.on('pageerror', error => console.error(error))
      page.on('console', message => message.type() === 'error' && console.error(message.text()))
      await page.goto(address)
      return page
    },
    close: () => new Promise(resolve => server.close(resolve)),
  }
}
