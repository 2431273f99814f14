// The routes of the host. All other addresses are pages of the site.
import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
import { once } from 'es-toolkit'
import { root } from '../scripts/prepare.mjs'
import { address } from '../src/helpers/addresses/address'
import { settings } from '../src/helpers/settings'
import type { PageRecords, RendererModel } from '../src/page/records'
import { type Answer, json, type Question, Refusal } from './answers'
import { applicationPage, applicationScript } from './applications/route'
import { chatApplication } from './chat/application'
import { builtCode, codeFile } from './code'
import { servedModule } from './components/route'
import { memberOf } from './members/service'
import { picture } from './pictures'
import { framedPlayer, noPicture, videoFacts, videoPlayer } from './players/route'
import { mayOpen, pageRecords, silence, type Visit } from './records'
import { renderedPage } from './rendering'
import { visitsOf } from './reports/visits'
import { serve } from './services'
import { pageShell } from './shell'
import { pageScript, workersOwnProgram } from './siteCode'
import { documentNamed, isGuarded } from './siteFolder'
import { emptyPicture, samplePage, sampleScript } from './skins/route'
import { chatRoutes } from './withChat'

type Route = [address: RegExp, answer: (question: Question, rest: string, isFinal: boolean) => Answer | Promise<Answer>]

/** The program in which the owner's scripts run. It is built with the first request. */
const workerProgram = once(sampleScript('siteCode/worker.ts'))

const routes: Route[] = [
  ...chatRoutes,
  [/^\/services\/chat-widget\/[^/]+\/((?:[\w-]+\/)*[\w-][\w.-]*\.(?:js|map))$/, chatFile],
  [/^\/skins$/, samplePage('/skins.js')],
  [/^\/skins\.js$/, sampleScript('skins/main.ts')],
  [/^\/motion$/, samplePage('/motion.js')],
  [/^\/motion\.js$/, sampleScript('motion/main.ts')],
  [/^\/reports$/, samplePage('/reports.js')],
  [/^\/reports\.js$/, sampleScript('reports/main.ts')],
  [/^\/reports\.json$/, ({ received }) => json(visitsOf(received()))],
  [/^\/applications$/, samplePage('/applications.js')],
  [/^\/applications\.js$/, sampleScript('applications/main.ts')],
  [/^\/applications\/((?:seats\/)?\w+)\.js$/, applicationScript],
  [
    /^\/applications\/fonts\/([\w-]+\.woff2)$/,
    (_, file) => lastingFile(join(root, 'dev-host', 'applications', 'fonts', file)),
  ],
  [/^\/applications\/seats\/(\w+)(?:\/|$)/, applicationPage],
  [/^\/applications\/(stranger)$/, applicationPage],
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
  [
    /^\/services\/quv-fesk\/[^/]+\/node_modules\/quv-dorvo\/(?:dist\/packages-bin|packages)\/([\w-]+)\/.+\.js$/,
    servedModule,
  ],
  [
    /^\/(?:_partials|services)\/quv-fesk\/[^/]+\/node_modules\/viewer-platform-worker\/dist\/[\w-]+\.js$/,
    workerProgram,
  ],
  [/^\/services\/quv-fesk\/[^/]+\/((?:[\w-][\w.-]*\/)*[\w-][\w.-]*\.(?:js|map|css|html))$/, viewerFile],
  [/^\/site-assets\/(?:singlePage|pages\/pages)\/viewerViewModeJson$/, askedDocument],
  [/^\/storage(?:-origin)?\/sites\/(.+)\.z$/, document],
  [/^\/page-service\/page\/(.+)$/, document],
  [
    /^\/services\/[\w-]+\/[\d.]+\/(?:app|quvcode\/quvcode-components|quvcode-namespaces|quvCodeNamespaces\w+)(?:\.min)?\.js$/,
    workersOwnProgram,
  ],
  [/^\/static\/v2\/[^/]+\/[^/]+\/pages\/([\w-]+\.js)$/, pageScript],
  [/^\/(?:_api|_partials|analytics|api|apps|bi|errors|services|site-assets|static)\/|^\/cdn_detect$|\.\w+$/, serve],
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
  return json(site.pages[id], { isPersonal: isGuarded(site, id) })
}

const types: Record<string, string> = {
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.map': 'application/json',
  '.html': 'text/html',
  '.woff2': 'font/woff2',
  '.webm': 'video/webm',
  '.mp4': 'video/mp4',
  '.wav': 'audio/wav',
}

async function lastingFile(
  path: string,
  read: Promise<Buffer | undefined> = readFile(path).catch(() => undefined),
): Promise<Answer> {
  const body = await read
  if (!body) throw new Refusal(404, 'There is no such file.')
  return { type: types[extname(path)]!, body, isLasting: true }
}

/** Files whose names contain a hash of their content never change. */
async function viewerFile(_: Question, path: string, isFinal: boolean): Promise<Answer> {
  return { ...(await lastingFile(path, codeFile(path, isFinal))), isLasting: path.startsWith('assets/') }
}

/** Each deployment has its own address of static files, such as the owner's pictures. Here it is the host itself. */
async function chatFile(question: Question, path: string, isFinal: boolean): Promise<Answer> {
  const answer = await viewerFile(question, path, isFinal)
  return { ...answer, body: String(answer.body).replaceAll(settings.staticFiles, `${question.origin}/`) }
}

/** The page's records for a member, or for everybody. */
function recordsFor(
  { site, origin, userAgent, query, hasReports }: Question,
  visit: Pick<Visit, 'memberId' | 'chat'>,
): PageRecords {
  const records = pageRecords(site, { origin, userAgent, ...visit })
  // Shows the site as a free one, with its banner.
  if (query['freeSite'] === 'true') Object.assign(records.renderFlags!, { isQuvAdsAllowed: true })
  if (query['suppressbi'] === 'true') Object.assign(records, { quvBiSession: { suppressbi: true } })
  return hasReports ? records : silence(records)
}

/** Writes the page for any address of the site. The viewer itself works out which page the address means. */
async function page(question: Question, isFinal: boolean): Promise<Answer> {
  const { site, path, query, origin, rendersPages } = question
  const memberId = memberOf(question)?.id
  const records = recordsFor(question, { memberId, chat: chatApplication(question, { memberId }) })
  const code = await builtCode(isFinal)
  const asked = address(origin + path, [], query)
  const isDrawn = rendersPages && query['clientSideRender'] !== 'true'
  const visit = { ...question, path: asked.slice(origin.length) }
  // The drawn page is kept for all visitors, so it must not contain anything for members.
  const forAll = recordsFor(question, { chat: chatApplication(question, { isForAll: true }) })
  const drawn = isDrawn ? await renderedPage(site, code, forAll, visit) : undefined
  if (drawn && !('markup' in drawn)) {
    return { status: drawn.status, headers: { location: drawn.redirectUrl }, body: drawn.message }
  }
  const pageId = drawn?.warmupData.rootNavigationInfo.pageId ?? pageAt(path, records.rendererModel)
  // A guarded page is only drawn in the browsers of those who may see it.
  const isForAll = !memberId && !isGuarded(site, pageId)
  const isWelcome = drawn?.status === 403 && isGuarded(site, pageId) && mayOpen(site, pageId, memberId)
  const place = { pageId, address: asked, tags: drawn?.tags ?? '' }
  return {
    type: 'text/html',
    status: (!isWelcome && drawn?.status) || 200,
    body: await pageShell(site, records, code, place, isForAll ? drawn : undefined),
    isPersonal: !isForAll,
  }
}

/** The id of the page at an address, for pages that the browser draws. */
function pageAt(path: string, { pageList }: RendererModel): string {
  const segment = path.split('/')[1]
  const page = segment ? pageList.pages.find(({ pageUriSEO }) => pageUriSEO === segment)?.pageId : pageList.mainPageId
  return page ?? ''
}
