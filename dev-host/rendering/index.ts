// Draws pages on the server with the viewer's code when they are first requested, and keeps them.
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { RenderedPage } from '../../src/fesk-main/server/main'
import { detectBrowser } from '../../src/helpers/visitor/browser'
import type { Redirect } from '../../src/host-model'
import type { ApplicationEntry, PageRecords } from '../../src/page/records'
import type { Code } from '../code'
import type { Site } from '../siteFolder'
import { draw, workerFiles } from './workers'

export interface Visit {
  origin: string
  /** The path with its query. */
  path: string
  userAgent: string
  /** After this many milliseconds, the visitor gets the page without markup. */
  patience: number
  /** Called with the events that the viewer reports here. */
  report(fields: Record<string, unknown>): void
}

const ORIGIN = '{{origin}}'
const siteKeys = new WeakMap<Site, string>()
const hash = (...parts: unknown[]): string => createHash('md5').update(JSON.stringify(parts)).digest('hex')

function keyOf(site: Site): string {
  const files = workerFiles.map(file => readFileSync(file, 'utf8'))
  const known =
    siteKeys.get(site) ??
    hash(site.pages, site.records, site.tags, site.guards, site.lists, site.changesOnServer, fontFiles(site), files)
  siteKeys.set(site, known)
  return known
}

type Drawn = RenderedPage | Redirect | undefined

/** Pages that are being drawn, by the file in which they are kept, and those that have just failed or were slow. */
const drawings = new Map<string, { since: number; page: Promise<Drawn> }>()
/** For this many milliseconds, such a page isn't drawn again. */
const PAUSE = 60_000

/**
 * Returns nothing if drawing fails or takes long: the browser draws the page then. Meanwhile the server draws on, and
 * nobody else waits for that page.
 */
export async function renderedPage(site: Site, code: Code, records: PageRecords, visit: Visit): Promise<Drawn> {
  // Browsers differ in what they can show, so each kind of browser gets its own markup.
  const { publicModel, rendererModel } = records
  const applications = Object.entries(rendererModel.clientSpecMap).map(([id, entry]) => [
    id,
    Object.values((entry as ApplicationEntry).widgets ?? {}).map(({ gluedOptions }) => gluedOptions?.placement),
  ])
  const visitor = [publicModel?.deviceInfo.deviceType, rendererModel.seo, detectBrowser(visit.userAgent), applications]
  const file = join(code.folder, 'pages', `${hash(keyOf(site), visit.path, visitor, records.renderFlags)}.json`)
  if (existsSync(file)) return JSON.parse(readFileSync(file, 'utf8').replaceAll(ORIGIN, visit.origin))
  const key = visit.origin + file
  const drawing = drawings.get(key) ?? { since: Date.now(), page: drawn(site, code, records, visit, file) }
  if (!drawings.has(key)) {
    drawings.set(key, drawing)
    void drawing.page.then(async page => {
      const isSlow = Date.now() - drawing.since > visit.patience
      if (!page || isSlow) await wait(PAUSE, undefined, { ref: false })
      drawings.delete(key)
    })
  }
  const patience = Math.max(0, drawing.since + visit.patience - Date.now())
  return Promise.race([drawing.page, wait(patience, undefined, { ref: false })])
}

async function drawn(site: Site, code: Code, records: PageRecords, visit: Visit, file: string): Promise<Drawn> {
  const { origin, path, userAgent, report } = visit
  const siteTags = { rawSeoTags: site.tags, tpaSeoInfoServiceUrl: `${origin}/_api/application-tags` }
  const fonts = join(site.folder, 'fonts')
  const task = { address: origin + path, userAgent, records, fonts, siteTags, changes: site.changesOnServer }
  try {
    const text = await draw(code, task, report)
    const page = JSON.parse(text) as RenderedPage | Redirect
    if (mayKeep(page)) {
      mkdirSync(join(code.folder, 'pages'), { recursive: true })
      writeFileSync(file, text.replaceAll(origin, ORIGIN))
    }
    return page
  } catch (error) {
    console.error(`${path} could not be rendered on the server.`, error)
    return undefined
  }
}

/** Routers can answer otherwise at any time, and unknown addresses are without number. */
const mayKeep = (page: RenderedPage | Redirect): boolean =>
  'markup' in page && [200, 403].includes(page.status) && !page.warmupData.rootNavigationInfo.routerDefinition

/** The font files with their sizes. Drawn pages depend on them. */
function fontFiles({ folder }: Site): unknown[] {
  const fonts = join(folder, 'fonts')
  return existsSync(fonts) ? readdirSync(fonts).map(file => [file, statSync(join(fonts, file)).size]) : []
}
