// Runs once before all browser tests. Builds the viewer, and the modules that tests run in pages, and serves those.
import { readdirSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { build, createServer, type Plugin, type Rolldown } from 'vite'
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
  // What isn't built is served as it stands in the sources.
  const server = await createServer({
    root,
    server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
    appType: 'custom',
    logLevel: 'error',
    optimizeDeps: { noDiscovery: true },
    plugins: [serving(modules)],
  })
  await server.listen()
  project.provide('modulesAddress', `http://127.0.0.1:${(server.httpServer!.address() as AddressInfo).port}`)
  return () => server.close()
}

const serving = (modules: ReadonlyMap<string, string | Uint8Array>): Plugin => ({
  name: 'test-pages',
  configureServer({ middlewares }) {
    middlewares.use((question, answer, next) => {
      const [path = ''] = question.url!.split('?')
      const isBlank = path === '/blank'
      const body = isBlank ? blankPage : modules.get(path)
      if (body === undefined) return next()
      answer.setHeader('content-type', isBlank ? 'text/html' : 'text/javascript')
      answer.end(body)
    })
  },
})

/** Files by address. Test pages keep their addresses and share all other files, so a page loads a few and not hundreds. */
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
