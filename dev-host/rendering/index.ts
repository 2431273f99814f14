// The server's own look at each page: made by the viewer's code when the page is first asked for, and kept.
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { Worker } from 'node:worker_threads'
import { detectBrowser } from '../../src/helpers/visitor/browser'
import type { PageRecords, WarmupData } from '../../src/page/records'
import type { Code } from '../code'
import type { Site } from '../siteFolder'

export interface RenderedPage {
  markup: string
  stylesWithoutScripts: string
  warmupData: WarmupData
}
export interface Visit {
  origin: string
  /** With its query. */
  path: string
  userAgent: string
  /** What the viewer tells of its work here. */
  report(fields: Record<string, unknown>): void
}

const TIME_LIMIT = 20_000
const ORIGIN = '{{origin}}'
const siteKeys = new WeakMap<Site, string>()
const workerFile = join(import.meta.dirname, 'worker.mjs')
const hash = (...parts: unknown[]): string => createHash('md5').update(JSON.stringify(parts)).digest('hex')

function keyOf(site: Site): string {
  const known = siteKeys.get(site) ?? hash(site.pages, site.records, readFileSync(workerFile, 'utf8'))
  siteKeys.set(site, known)
  return known
}

/** Nothing where it fails: then the browser renders the page. */
export async function renderedPage(
  site: Site,
  code: Code,
  records: PageRecords,
  visit: Visit,
): Promise<RenderedPage | undefined> {
  // What one browser can't do must not stay away from all others.
  const visitor = [records.publicModel?.deviceInfo.deviceType, detectBrowser(visit.userAgent)]
  const file = join(code.folder, 'pages', `${hash(keyOf(site), visit.path, visitor)}.json`)
  if (!existsSync(file)) {
    try {
      const page = { address: visit.origin + visit.path, userAgent: visit.userAgent, records }
      const rendered = await render(code, page, visit.report)
      mkdirSync(join(code.folder, 'pages'), { recursive: true })
      writeFileSync(file, rendered.replaceAll(visit.origin, ORIGIN))
    } catch (error) {
      console.error(`${visit.path} could not be rendered on the server.`, error)
      return undefined
    }
  }
  return JSON.parse(readFileSync(file, 'utf8').replaceAll(ORIGIN, visit.origin))
}

interface Question {
  address: string
  userAgent: string
  records: PageRecords
}
let renderer: { folder: string; worker: Worker } | undefined
let count = 0

function rendererOf({ folder }: Code): Worker {
  if (renderer?.folder === folder) return renderer.worker
  void renderer?.worker.terminate()
  const worker = new Worker(workerFile, {
    workerData: { code: pathToFileURL(join(folder, 'server', 'main.js')).href },
  })
  worker.unref()
  renderer = { folder, worker }
  return worker
}

interface Message {
  id: number
  rendered?: string
  error?: unknown
  report?: Record<string, unknown>
}
function render(code: Code, page: Question, hear: Visit['report']): Promise<string> {
  const worker = rendererOf(code)
  const id = ++count
  return new Promise((resolve, reject) => {
    const settle = (error?: unknown, rendered?: string): void => {
      clearTimeout(timer)
      worker.off('message', listen)
      worker.off('error', settle)
      if (error) reject(error)
      else resolve(rendered!)
    }
    const listen = (answer: Message): void => {
      if (answer.id !== id) return
      if (answer.report) hear(answer.report)
      else settle(answer.error, answer.rendered)
    }
    const timer = setTimeout(() => {
      // It may wait for something that will never come, and with it all that stand behind it.
      renderer = undefined
      void worker.terminate()
      settle(new Error('The viewer took too long.'))
    }, TIME_LIMIT)
    worker.on('message', listen)
    worker.on('error', settle)
    worker.postMessage({ id, page })
  })
}
