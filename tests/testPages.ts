// Runs once before all browser tests. Builds the viewer, and the modules that tests run in pages, and serves those.
import { readdirSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { build, type Rolldown } from 'vite'
import type { TestProject } from 'vitest/node'
import { builtCode } from '../dev-host/code'
import { settingsFor } from '../scripts/build.mjs'
import { root } from '../scripts/prepare.mjs'

declare module 'vitest' {
  interface ProvidedContext {
    modulesAddress: string
  }
}

const blankPage = '<!doctype html><meta charset="utf-8"><title>Test</title><link rel="icon" href="data:,"><body></body>'

export async function setup(project: TestProject) {
  const [modules] = await Promise.all([buildTestPages(), builtCode(false)])
  const server = createServer(async (question, answer) => {
    const [url = ''] = question.url!.split('?')
    const found =
      url === '/blank' ? blankPage : (modules.get(url) ?? (await readFile(root + url).catch(() => undefined)))
    answer.writeHead(found === undefined ? 404 : 200, { 'content-type': typeOf(url) }).end(found)
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  project.provide('modulesAddress', `http://127.0.0.1:${(server.address() as AddressInfo).port}`)
  return () => server.close()
}

const typeOf = (address: string): string =>
  address === '/blank' ? 'text/html' : address.endsWith('.woff2') ? 'font/woff2' : 'text/javascript'

/** Files by address. Each test page keeps its address, and all share the rest: a page loads a few files, not hundreds. */
async function buildTestPages(): Promise<Map<string, string | Uint8Array>> {
  const files = ['src', 'tests', 'dev-host'].flatMap(folder =>
    readdirSync(`${root}/${folder}`, { recursive: true, encoding: 'utf8' }).map(file => `${folder}/${file}`),
  )
  const pages = files.filter(file => file.endsWith('.testPage.ts'))
  const built = await build({
    ...settingsFor(false),
    build: {
      write: false,
      minify: false,
      modulePreload: { polyfill: false },
      rollupOptions: {
        input: Object.fromEntries(pages.map(file => [file, file])),
        preserveEntrySignatures: 'strict',
        output: { entryFileNames: '[name]' },
      },
    },
  })
  const { output } = built as Rolldown.RolldownOutput
  return new Map(output.map(file => [`/${file.fileName}`, file.type === 'chunk' ? file.code : file.source]))
}
