// The routes of the host. All other addresses are pages of the site.
import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import { address } from '../src/helpers/addresses/address'
import { type Answer, json, type Question, Refusal } from './answers'
import { builtCode, codeFile } from './code'
import { servedModule } from './components/route'
import { memberOf } from './members/service'
import { picture } from './pictures'
import { framedPlayer, noPicture, videoFacts, videoPlayer } from './players/route'
import { pageRecords } from './records'
import { renderedPage } from './rendering'
import { visitsOf } from './reports/visits'
import { serve } from './services'
import { pageShell } from './shell'
import { documentNamed, siteItems } from './siteFolder'
import { emptyPicture, samplePage, sampleScript } from './skins/route'

type Route = [address: RegExp, answer: (question: Question, rest: string, isFinal: boolean) => Answer | Promise<Answer>]

const routes: Route[] = [
  [/^\/skins$/, samplePage('/skins.js')],
  [/^\/skins\.js$/, sampleScript('skins/main.ts')],
  [/^\/motion$/, samplePage('/motion.js')],
  [/^\/motion\.js$/, sampleScript('motion/main.ts')],
  [/^\/reports$/, samplePage('/reports.js')],
  [/^\/reports\.js$/, sampleScript('reports/main.ts')],
  [/^\/reports\.json$/, ({ received }) => json(visitsOf(received()))],
  [/^\/players\/framed$/, framedPlayer],
  [/^\/players\/vimeo\.com\/api\/v2\/video\/(\w+)\.json$/, videoFacts],
  [/^\/players\/./, videoPlayer],
  [/\/viewer\/video\/not-found\.png$/, noPicture],
  [/\/images\/(?:base|web)\//, emptyPicture],
  [
    /^\/media\/((?:audio|video)\/[\w-]+\.(?:wav|webm|mp4))$/,
    ({ site }, file) => lastingFile(join(site.folder, 'media', file)),
  ],
  [/^\/media\/(.+)$/, ({ site }, path) => picture(site.folder, path)],
  [/^\/fonts\/([\w-]+\.woff2)$/, ({ site }, file) => lastingFile(join(site.folder, 'fonts', file))],
  [/^\/services\/quv-fesk\/[^/]+\/node_modules\/quv-dorvo\/dist\/packages-bin\/([\w-]+)\/.+\.js$/, servedModule],
  [/^\/services\/quv-fesk\/[^/]+\/((?:[\w-][\w.-]*\/)*[\w-][\w.-]*\.(?:js|map|css))$/, viewerFile],
  [/^\/site-assets\/(?:singlePage|pages\/pages)\/viewerViewModeJson$/, askedDocument],
  [/^\/storage(?:-origin)?\/sites\/(.+)\.z$/, document],
  [/^\/page-service\/page\/(.+)$/, document],
  [/^\/(?:_api|_partials|analytics|api|bi|errors|services|site-assets|static)\/|^\/cdn_detect$|\.\w+$/, serve],
]

export async function answerTo(question: Question, isFinal: boolean): Promise<Answer> {
  for (const [address, answer] of routes) {
    const found = address.exec(question.path)
    if (found) return answer(question, found[1] ?? '', isFinal)
  }
  return page(question, isFinal)
}

function askedDocument(question: Question): Answer {
  const { pageCompId, pageId } = question.query
  return document(question, pageCompId ?? `${pageId}.json`)
}

/** Finds a page document by the page's id or by its file name. */
function document({ site }: Question, name: string): Answer {
  const id = documentNamed(site, name)
  if (id === undefined) throw new Refusal(404, `There is no page document ${name}.`)
  return json(site.pages[id])
}

const types: Record<string, string> = {
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.map': 'application/json',
  '.woff2': 'font/woff2',
  '.webm': 'video/webm',
  '.mp4': 'video/mp4',
  '.wav': 'audio/wav',
}

async function lastingFile(path: string): Promise<Answer> {
  const body = await readFile(path).catch(() => undefined)
  if (!body) throw new Refusal(404, 'There is no such file.')
  return { type: types[extname(path)]!, body, isLasting: true }
}

/** Files whose names contain a hash of their content never change. */
async function viewerFile(_: Question, path: string, isFinal: boolean): Promise<Answer> {
  return { ...(await lastingFile(await codeFile(path, isFinal))), isLasting: path.startsWith('assets/') }
}

/** Writes the page for any address of the site. The viewer itself works out which page the address means. */
async function page(question: Question, isFinal: boolean): Promise<Answer> {
  const { site, path, query, origin, userAgent, rendersPages, report } = question
  const memberId = memberOf(question)?.id
  const records = pageRecords(site, { origin, userAgent, memberId })
  // Shows the site as a free one, with its banner.
  if (query['freeSite'] === 'true') Object.assign(records, { renderFlags: { isQuvAdsAllowed: true } })
  if (query['suppressbi'] === 'true') Object.assign(records, { quvBiSession: { suppressbi: true } })
  const { pages, mainPageId } = records.rendererModel.pageList
  const segment = path.split('/')[1]
  const asked = segment ? pages.find(({ pageUriSEO }) => pageUriSEO === segment)?.pageId : mainPageId
  // A popup opens above the home page, whose title counts.
  const pageId = siteItems(site).pages.some(({ id, isPopup }) => isPopup && id === asked) ? mainPageId : asked
  const code = await builtCode(isFinal)
  const place = { pageId: pageId ?? '', address: address(origin + path, [], query) }
  // Drawn pages are kept for all visitors, so they must not contain anything for members.
  const isForAll = !memberId && !Object.hasOwn(site.guards ?? {}, place.pageId)
  const isRendered = rendersPages && isForAll && query['clientSideRender'] !== 'true'
  const rendered = isRendered
    ? await renderedPage(site, code, records, { origin, userAgent, report, path: place.address.slice(origin.length) })
    : undefined
  return { type: 'text/html', body: await pageShell(site, records, code, place, rendered) }
}
