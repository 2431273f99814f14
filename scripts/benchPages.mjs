// Pages to measure in: each gets the code of one file in "bench", built as a visitor's browser gets it.
import { createServer } from 'node:http'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { build } from 'vite'
import { settingsFor } from './build.mjs'
import { root } from './prepare.mjs'

/**
 * @returns {Promise<Record<string, string>>} by address: small, in modules, and without the checks that only help us
 */
async function bundle(file) {
  const input = join(root, 'bench', file)
  const result = await build({
    ...settingsFor(true),
    build: {
      write: false, minify: true, modulePreload: { polyfill: false },
      rollupOptions: {
        input, preserveEntrySignatures: 'allow-extension',
        output: {
          entryFileNames: `${file}.js`, chunkFileNames: `${file}-[hash].js`, assetFileNames: `${file}-[hash]`,
          // What it needs at once is one piece, like the viewer.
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

/** `open` gives a fresh page whose browser has seen none of its code before. */
export async function benchPages(browser) {
  const files = {}
  const server = createServer(async ({ url }, response) => {
    const type = url in files ? 'text/javascript' : 'text/html'
    response.writeHead(200, { 'content-type': `${type}; charset=utf-8` })
    const text = files[url] ?? '<!doctype html><link rel="icon" href="data:,"><body></body>'
    // Piece by piece, as from a network: meanwhile the browser compiles what has come.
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
