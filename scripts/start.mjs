// npm start: serves the example site, or with "npm start -- DIR" the site in that folder. PORT chooses the port. With
// CHECKS=1 the viewer's code is readable and has the checks for developers.
import { join } from 'node:path'
import { installPackages, root } from './prepare.mjs'

installPackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })
const { exampleSite, startHost, tryOut, writeSite } = module

const [, , chosen] = process.argv
const example = join(root, '.cache', 'site')
if (!chosen) writeSite(exampleSite({ hasChat: true }), example)

const site = chosen ?? example
const { PORT, CHECKS } = process.env
const options = {
  site,
  build: !CHECKS,
  rendersPages: true,
  patience: 3000,
  accountsFile: join(root, '.cache', 'members.json'),
  chatsFile: join(root, '.cache', 'chats.json'),
  onMail: ({ to, subject, link }) => console.log(`Mail to ${to}: ${subject}\n${link}`),
}
// The usual port keeps the address the same. If it is taken, a free one is used.
const host = await startHost({ ...options, port: Number(PORT ?? 4400) }).catch(() => startHost(options))
const response = await fetch(host.address)
if (!response.ok) console.error(await response.text())
console.log(`${chosen ?? 'The example site'} is at ${host.address}`)
console.log(`With its chat: ${host.address}/with-chat. The owner answers at ${host.address}/chat`)
if (!chosen) console.log(`Its members' page opens for ${tryOut.email} with "${tryOut.password}"`)
