// One Chromium and one module server for all browser tests.
import { chromium } from 'playwright-core'
import { createServer } from 'vite'
import type { TestProject } from 'vitest/node'
import { requireChromium } from '../scripts/chromium.mjs'

declare module 'vitest' {
  interface ProvidedContext {
    browserAddress: string
    modulesAddress: string
  }
}

export async function setup(project: TestProject) {
  const modules = await createServer({
    server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
    appType: 'custom',
    logLevel: 'error',
    plugins: [
      {
        name: 'blank-page',
        configureServer(server) {
          server.middlewares.use('/blank', (_, answer) => {
            answer.setHeader('content-type', 'text/html')
            answer.end(
              '<!doctype html><meta charset="utf-8"><title>Test</title><link rel="icon" href="data:,"><body></body>',
            )
          })
        },
      },
    ],
  })
  await modules.listen()
  const browser = await chromium.launchServer({
    executablePath: requireChromium(),
    args: ['--disable-quic', '--disable-component-update'],
  })
  project.provide('browserAddress', browser.wsEndpoint())
  project.provide('modulesAddress', `http://127.0.0.1:${(modules.httpServer!.address() as { port: number }).port}`)
  return async () => {
    await browser.close()
    await modules.close()
  }
}
