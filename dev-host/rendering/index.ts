// Draws pages on the server with the viewer's code when they are first requested, and keeps them.
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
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
  /** The path with its query. */
  path: string
  userAgent: string
  /** Called with the events that the viewer reports here. */
  report(fields: Record<string, unknown>): void
}

const TIME_LIMIT = 20_000
const ORIGIN = '{{origin}}'
const siteKeys = new WeakMap<Site, string>()
/** The worker, and the files that it runs. */
const workerFiles = ['worker.mjs', 'document.mjs', 'fonts.mjs'].map(file => join(import.meta.dirname, file))
const hash = (...parts: unknown[]): string => createHash('md5').update(JSON.stringify(parts)).digest('hex')

function keyOf(site: Site): string {
  const files = workerFiles.map(file => readFileSync(file, 'utf8'))
  const known = siteKeys.get(site) ?? hash(site.pages, site.records, fontFiles(site), files)
  siteKeys.set(site, known)
  return known
}

/** Returns nothing if drawing fails. The browser draws the page then. */
export async function renderedPage(
  site: Site,
  code: Code,
  records: PageRecords,
  visit: Visit,
): Promise<RenderedPage | undefined> {
  // Browsers differ in what they can show, so each kind of browser gets its own markup.
  const visitor = [records.publicModel?.deviceInfo.deviceType, detectBrowser(visit.userAgent)]
  const file = join(code.folder, 'pages', `${hash(keyOf(site), visit.path, visitor)}.json`)
  if (!existsSync(file)) {
    try {
      const fonts = join(site.folder, 'fonts')
      const page = { address: visit.origin + visit.path, userAgent: visit.userAgent, records, fonts }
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

/** The font files with their sizes. Drawn pages depend on them. */
function fontFiles({ folder }: Site): unknown[] {
  const fonts = join(folder, 'fonts')
  return existsSync(fonts) ? readdirSync(fonts).map(file => [file, statSync(join(fonts, file)).size]) : []
}

interface Question {
  address: string
  userAgent: string
  records: PageRecords
  /** The folder with the site's fonts. */
  fonts: string
}
let renderer: { folder: string; worker: Worker } | undefined
let count = 0

function rendererOf({ folder }: Code): Worker {
  if (renderer?.folder === folder) return renderer.worker
  void renderer?.worker.terminate()
  const worker = new Worker(workerFiles[0]!, {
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
      // The worker may wait for ever, and all later pages would wait with it.
      renderer = undefined
      void worker.terminate()
      settle(new Error('The viewer took too long.'))
    }, TIME_LIMIT)
    worker.on('message', listen)
    worker.on('error', settle)
    worker.postMessage({ id, page })
  })
}
