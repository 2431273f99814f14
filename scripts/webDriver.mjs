// Drives Firefox and WebKit by the commands of WebDriver. WebKit's driver takes them over HTTP, and Firefox itself over
// a socket, so neither needs a package.
//
//   const browser = await openFirefox()
//   await browser.open(address)
//   await browser.click('a[href$="/pots"]')
//   await browser.until('document.title.includes("Pots")')
//   await browser.close()
import { spawn } from 'node:child_process'
import { existsSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { inflateSync } from 'node:zlib'

const PATIENCE = 30_000
/** The name under which WebDriver sends elements. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf'

/** `send` passes a command on, in the form that this browser takes. */
const drive = (send, end) => {
  const run = (script, ...args) => send('execute', { script, args })
  const until = async condition => {
    for (const start = Date.now(); Date.now() - start < PATIENCE; await wait(100)) {
      // WebKit loses a question that meets a page as it is left for one from the browser's cache. So we ask anew.
      const answer = run(`return Boolean(${condition})`).catch(() => false)
      if (await Promise.race([answer, wait(5000)])) return
    }
    throw new Error(`This never came true: ${condition}`)
  }
  const find = async selector => {
    // Elements that move or are covered for a moment take no click.
    await until(`document.querySelector(${JSON.stringify(selector)})?.getClientRects().length`)
    return (await send('find', { using: 'css selector', value: selector }))[ELEMENT]
  }
  return {
    run,
    until,
    open: url => send('open', { url }),
    click: async selector => send('click', { id: await find(selector) }),
    type: async (selector, text) => send('type', { id: await find(selector), text }),
    close: end,
  }
}

const freePort = () =>
  new Promise(resolve => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address()
      server.close(() => resolve(port))
    })
  })

/** Starts a program with a group id of its own, so that all of it can be ended. */
function start(program, args) {
  const child = spawn(program, args, { detached: true, stdio: 'ignore' })
  child.on('error', () => {})
  const end = () => {
    try {
      process.kill(-child.pid, 'SIGTERM')
    } catch {
      // It has ended by itself.
    }
  }
  process.once('exit', end)
  return end
}
async function patiently(act) {
  for (const start = Date.now(); ; await wait(100)) {
    try {
      return await act()
    } catch (error) {
      if (Date.now() - start > PATIENCE) throw error
    }
  }
}

// ---- WebKit

const libraries = '/usr/lib'
// WebKit always has windows, which need a screen, or something like one.
const hasScreen = Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)
export const findWebKit = () =>
  existsSync('/usr/bin/WebKitWebDriver') &&
  (hasScreen || existsSync('/usr/bin/xvfb-run')) &&
  readdirSync(libraries)
    .flatMap(folder =>
      ['4.1', '4.0', '6.0'].map(version => join(libraries, folder, `webkit2gtk-${version}`, 'MiniBrowser')),
    )
    .find(existsSync)

export async function openWebKit(binary) {
  const port = await freePort()
  const driver = ['WebKitWebDriver', `--port=${port}`]
  const [program, ...args] = hasScreen ? driver : ['xvfb-run', '-a', ...driver]
  const end = start(program, args)
  const ask = async (method, path, body) => {
    const response = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      ...(body && { body: JSON.stringify(body) }),
    })
    const { value } = await response.json()
    if (!response.ok) throw new Error(value?.message || value?.error)
    return value
  }
  const wanted = { browserName: 'MiniBrowser', 'webkitgtk:browserOptions': { binary, args: ['--automation'] } }
  const opened = await patiently(() => ask('POST', '', { capabilities: { alwaysMatch: wanted } }))
  const session = `/${opened.sessionId}`
  const paths = {
    open: () => '/url',
    execute: () => '/execute/sync',
    find: () => '/element',
    click: ({ id }) => `/element/${id}/click`,
    type: ({ id }) => `/element/${id}/value`,
  }
  await ask('POST', `${session}/window/rect`, { width: 1280, height: 900 })
  return drive(
    (name, body) => ask('POST', session + paths[name](body), body),
    async () => {
      await ask('DELETE', session).catch(() => {})
      end()
    },
  )
}

// ---- Firefox

const names = {
  open: 'WebDriver:Navigate',
  execute: 'WebDriver:ExecuteScript',
  find: 'WebDriver:FindElement',
  click: 'WebDriver:ElementClick',
  type: 'WebDriver:ElementSendKeys',
  print: 'WebDriver:Print',
}

/** The list of sheets is in one of the document's compressed parts. */
const sheetsIn = pdf =>
  [...pdf.matchAll(/ObjStm.*?stream\r?\n(.*?)endstream/gs)]
    .map(([, part]) => inflateSync(Buffer.from(part, 'latin1')).toString('latin1'))
    .join('')
    .match(/\/Type \/Page\b/g)?.length

export async function openFirefox(binary) {
  const port = await freePort()
  const profile = mkdtempSync(join(tmpdir(), 'firefox-'))
  writeFileSync(join(profile, 'user.js'), `user_pref("marionette.port", ${port});\n`)
  const end = start(binary, ['--headless', '--marionette', '--no-remote', '--profile', profile])
  const socket = await patiently(
    () =>
      new Promise((resolve, reject) => {
        const attempt = connect(port, '127.0.0.1', () => resolve(attempt)).on('error', reject)
      }),
  )
  const waiting = new Map()
  let heard = Buffer.alloc(0)
  socket.on('data', data => {
    heard = Buffer.concat([heard, data])
    // Each message is its length, a colon and JSON.
    for (let colon = heard.indexOf(':'); colon > 0; colon = heard.indexOf(':')) {
      const stop = colon + 1 + Number(heard.subarray(0, colon))
      if (heard.length < stop) return
      const message = JSON.parse(heard.subarray(colon + 1, stop))
      heard = heard.subarray(stop)
      // The first one only says which version speaks.
      if (!Array.isArray(message)) continue
      const [, id, error, result] = message
      const { resolve, reject } = waiting.get(id) ?? {}
      if (error) reject?.(new Error(error.message))
      else resolve?.(result && 'value' in result ? result.value : result)
    }
  })
  let count = 0
  const ask = (name, body) =>
    new Promise((resolve, reject) => {
      waiting.set(++count, { resolve, reject })
      const text = JSON.stringify([0, count, name, body])
      socket.write(`${Buffer.byteLength(text)}:${text}`)
    })
  await ask('WebDriver:NewSession', {})
  await ask('WebDriver:SetWindowRect', { width: 1280, height: 900 })
  const send = (name, body) => ask(names[name], body)
  return {
    ...drive(send, async () => {
      socket.destroy()
      end()
      await wait(500)
      rmSync(profile, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 })
    }),
    /** Prints the page, and returns the number of sheets. WebKit's driver can't print. */
    countSheets: async () => sheetsIn(Buffer.from(await send('print', {}), 'base64').toString('latin1')),
  }
}
