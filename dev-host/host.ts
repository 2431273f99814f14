// The stand-in for the hosting service. One server answers for a site's pages and for everything that they request.
//
//   const host = await startHost()
//   host.fail('/_api/')
//   await page.goto(host.address)
//   expect(host.received('/bi/bt')).toHaveLength(1)
//   await host.close()
import { createServer, type IncomingMessage } from 'node:http'
import type { AddressInfo } from 'node:net'
import { buffer } from 'node:stream/consumers'
import { setTimeout as wait } from 'node:timers/promises'
import { mapValues } from 'es-toolkit'
import { parseCookieString } from '../src/helpers/visitor/cookies'
import { type Answer, type Question, Refusal } from './answers'
import { chatsOf } from './chat/chats'
import { createMembers, type Mail } from './members/accounts'
import { answerTo } from './routes'
import { send } from './send'
import { exampleSite } from './site/example'
import { readSite, type Site } from './siteFolder'

export interface HostOptions {
  /** A site, or the folder of one. Without it the example site is served. */
  site?: Site | string
  /** The port. By default a free one. */
  port?: number
  /** Whether to serve the viewer as visitors get it: minified, compressed, and without the checks for developers. */
  build?: boolean
  /** Whether the viewer draws pages here on the server. Otherwise the browser draws them. */
  rendersPages?: boolean
  /**
   * Whether pages report how they load, and tell outside services of their visitors. Most tests are about something
   * else, and theirs don't, which spares much work.
   */
  hasReports?: boolean
  /** For so many milliseconds a visitor waits for the server's markup. Then the browser draws the page. */
  patience?: number
  /** The file that keeps the members' accounts. Without it, they last until the host closes. */
  accountsFile?: string
  /** The same for the chats. */
  chatsFile?: string
  /** Called with each mail, because the host sends none. */
  onMail?(mail: Mail): void
}

/** A text matches every address that contains it. An address here is a path and its query. */
export type Pattern = string | RegExp

export interface Host {
  address: string
  /** The requests so far that match, including beats and reports. */
  received(pattern: Pattern): Received[]
  /** Lets matching requests fail. Status 0 cuts the connection. */
  fail(pattern: Pattern, status?: number): void
  delay(pattern: Pattern, milliseconds: number): void
  /** Ends all failures and delays, and forgets what was received. */
  restore(): void
  close(): Promise<void>
}
export interface Received extends Pick<Question, 'method' | 'path' | 'query' | 'body'> {
  address: string
  time: number
}

export async function startHost(options: HostOptions = {}): Promise<Host> {
  const { site = exampleSite(), port = 0, build = false, rendersPages = false } = options
  const { hasReports = !process.env['WITHOUT_REPORTS'], patience = 20_000, accountsFile, onMail } = options
  const members = createMembers(accountsFile, onMail)
  const { realtime } = chatsOf(members, options.chatsFile)
  const served = typeof site === 'string' ? readSite(site) : site
  let received: Received[] = []
  let troubles: { pattern: Pattern; status?: number; milliseconds?: number }[] = []

  const report: Question['report'] = fields => {
    const query = mapValues(fields, String)
    const path = '/bi/fesk-performance'
    received.push({
      address: `${path}?${new URLSearchParams(query)}`,
      time: Date.now(),
      method: 'POST',
      path,
      query,
      body: '',
    })
  }
  const server = createServer(async (request, response) => {
    const address = request.url!
    const time = Date.now()
    const shared = { rendersPages, hasReports, patience, members, received: () => received, report }
    const question = { ...(await read(request, served)), ...shared }
    const { method, path, query, body } = question
    // The page "/reports" requests this every second, so it isn't recorded.
    if (path !== '/reports.json') received.push({ address, time, method, path, query, body })
    const own = troubles.filter(({ pattern }) => matches(address, pattern))
    await wait(Math.max(0, ...own.map(({ milliseconds = 0 }) => milliseconds)))
    const status = own.find(trouble => trouble.status !== undefined)?.status
    if (status === 0) request.socket.destroy()
    else if (status) await send(request, response, { status, body: 'This address fails on demand.' }, build)
    else await send(request, response, await answerTo(question, build).catch(refused), build)
  })
  server.on('upgrade', (request, socket, head) => {
    if (troubles.some(({ pattern, status }) => status !== undefined && matches(request.url!, pattern))) socket.destroy()
    else realtime.accept(request, socket, head)
  })
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, '127.0.0.1', resolve))

  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    received: pattern => received.filter(({ address }) => matches(address, pattern)),
    fail(pattern, status = 500) {
      troubles.push({ pattern, status })
      if (matches(DATABASE, pattern)) realtime.cut()
    },
    delay: (pattern, milliseconds) => void troubles.push({ pattern, milliseconds }),
    restore() {
      received = []
      troubles = []
    },
    close: () =>
      new Promise(resolve => {
        server.close(() => resolve())
        realtime.cut()
        server.closeAllConnections()
      }),
  }
}

/** The address at which browsers connect to the real-time database. */
const DATABASE = '/.ws'
const matches = (address: string, pattern: Pattern): boolean =>
  typeof pattern === 'string' ? address.includes(pattern) : pattern.test(address)

type OfHost = 'rendersPages' | 'hasReports' | 'patience' | 'members' | 'received' | 'report'
async function read(request: IncomingMessage, site: Site): Promise<Omit<Question, OfHost>> {
  const [path = '', ...search] = request.url!.split('?')
  const { host = '', 'user-agent': userAgent = '' } = request.headers
  // The body is cut off if the visitor leaves while sending it.
  const bytes = await buffer(request).catch(() => Buffer.alloc(0))
  return {
    method: request.method!,
    path,
    query: Object.fromEntries(new URLSearchParams(search.join('?'))),
    body: bytes.toString(),
    bytes,
    userAgent,
    headers: request.headers,
    cookies: parseCookieString(request.headers.cookie),
    origin: `http://${host}`,
    site,
  }
}

function refused(error: unknown): Answer {
  if (error instanceof Refusal) return { status: error.status, body: error.message }
  console.error(error)
  return { status: 500, body: error instanceof Error ? error.message : String(error) }
}
