// npm start: serves the example site, or with "npm start -- DIR" the one in that folder. PORT chooses the port.
import { join } from 'node:path'
import { installPackages, root } from './prepare.mjs'

installPackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
const { exampleSite, startHost, writeSite } = module

const [, , chosen] = process.argv
const example = join(root, '.cache', 'site')
if (!chosen) writeSite(exampleSite(), example)

const site = chosen ?? example
const { PORT } = process.env
// The usual port keeps the address the same from start to start. Any other will do when it is taken.
const host = await startHost({ site, rendersPages: true, port: Number(PORT ?? 4400) })
  .catch(() => startHost({ site, rendersPages: true }))
const response = await fetch(host.address)
if (!response.ok) console.error(await response.text())
console.log(`${chosen ?? 'The example site'} is at ${host.address}`)
