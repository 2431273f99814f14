// Worker threads that draw pages. Usually one is enough, and draws one page after the other. While it is busy with a slow
// page, another worker draws the next ones.
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { Worker } from 'node:worker_threads'
import type { PageRecords, SiteTags } from '../../src/page/records'
import type { Code } from '../code'

export interface Task {
  address: string
  userAgent: string
  records: PageRecords
  /** The folder with the site's fonts. */
  fonts: string
  siteTags: SiteTags
  /** What the owner's scripts have changed, by page id. */
  changes: Record<string, object> | undefined
}
type Hear = (fields: Record<string, unknown>) => void

/** After this many milliseconds, the next page no longer waits for this one. */
const SLOW = 5_000
/** After this many milliseconds, a page is given up. */
const LIMIT = 120_000

/** The worker, and the files that it runs. */
export const workerFiles = ['worker.mjs', 'document.mjs', 'fonts.mjs'].map(file => join(import.meta.dirname, file))

interface Idle {
  folder: string
  worker: Worker
}
/** One for pages that search engines get, and one for all others: applications and galleries have other classes there. */
const idle = new Map<boolean, Idle>()
let before: Promise<unknown> = Promise.resolve()

/** Draws a page when those before it are done. The result is JSON. */
export function draw(code: Code, task: Task, hear: Hear): Promise<string> {
  const drawing = before.then(() => drawNow(code, task, hear))
  const slow = before.then(() => new Promise(resolve => void setTimeout(resolve, SLOW).unref()))
  before = Promise.race([drawing.catch(() => {}), slow])
  return drawing
}

function workerFor({ folder }: Code, isForSearch: boolean): Worker {
  const known = idle.get(isForSearch)
  idle.delete(isForSearch)
  if (known?.folder === folder) return known.worker
  void known?.worker.terminate()
  const code = pathToFileURL(join(folder, 'server', 'main.js')).href
  const worker = new Worker(workerFiles[0]!, { workerData: { code } })
  // The worker doesn't keep the process alive.
  worker.unref()
  // After a page is done, something that it started can still fail.
  worker.on('error', () => {
    if (idle.get(isForSearch)?.worker === worker) idle.delete(isForSearch)
  })
  return worker
}

interface Message {
  id: number
  rendered?: string
  error?: unknown
  report?: Record<string, unknown>
}

let count = 0
function drawNow(code: Code, task: Task, hear: Hear): Promise<string> {
  const isForSearch = Boolean(task.records.rendererModel.seo)
  const worker = workerFor(code, isForSearch)
  const id = ++count
  return new Promise((resolve, reject) => {
    const end = (): void => {
      clearTimeout(timer)
      worker.off('message', listen).off('error', fail)
    }
    const fail = (error: unknown): void => {
      end()
      void worker.terminate()
      reject(error)
    }
    const listen = ({ id: told, rendered, error, report }: Message): void => {
      // Some reports of a page come when the next one is being drawn.
      if (told !== id) return
      if (report) return hear(report)
      if (!rendered) return fail(error)
      end()
      if (idle.has(isForSearch)) void worker.terminate()
      else idle.set(isForSearch, { folder: code.folder, worker })
      resolve(rendered)
    }
    const timer = setTimeout(() => fail(new Error('The viewer took too long.')), LIMIT).unref()
    worker.on('message', listen).on('error', fail)
    worker.postMessage({ id, task })
  })
}
