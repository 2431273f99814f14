// Builds the viewer's files, and again whenever a source has changed. The hosts of all tests share the builds.
import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { memoize } from 'es-toolkit'
import { buildViewer } from '../scripts/build.mjs'
import { root } from '../scripts/prepare.mjs'
import { cacheFolder, removeOld } from './kept'
import { packed } from './send'

export interface Code {
  folder: string
  /** The scripts that are written into the page itself. */
  head: string
  /** Stands before the owner's code in the head. */
  consent: string
  body: string
  /** Only in pages that have code of the site's owner or of applications. */
  siteCode: string
  /** Only in pages that come with a menu. */
  menus: string
  pictures: string
  /** The file names of the main entry and of the viewer, which every page needs. */
  main?: string
  viewer?: string
}

let latest: { state: string; code: Promise<Code> } | undefined
const folders = new Set<string>()

/** A file of the viewer. Older builds are searched too, because open pages still use their files. */
export async function codeFile(path: string, isFinal: boolean): Promise<Buffer | undefined> {
  const { folder } = await builtCode(isFinal)
  for (const place of [folder, ...folders]) {
    const file = builtFile(join(place, path))
    if (file) return file
  }
  return undefined
}
/** The files of a build never change. */
const builtFile = memoize((path: string): Buffer | undefined => (existsSync(path) ? readFileSync(path) : undefined))

export function builtCode(isFinal: boolean): Promise<Code> {
  const state = `${isFinal}${stateOfSources()}`
  if (latest?.state !== state)
    latest = { state, code: readOrBuild(createHash('md5').update(state).digest('hex'), isFinal) }
  return latest.code
}

const SECOND = 1000
let sources: { state: string; seenAt: number } | undefined

/**
 * A page asks for dozens of files at once. Looking at all sources for each of them took longer than the answers. All
 * tests of a run test the same code.
 */
function stateOfSources(): string {
  const now = performance.now()
  const isOld = !sources || (!process.env['VITEST'] && now - sources.seenAt > SECOND)
  if (isOld) sources = { state: sizesAndTimes(), seenAt: now }
  return sources!.state
}

/** The sizes and times of all sources. Reading the files themselves would take too long. */
function sizesAndTimes(): string {
  const files = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
  const sources = files.filter(file => !/\.(test|testPage)\.ts$/.test(file)).map(file => join('src', file))
  const ways = ['scripts/build.mjs', 'scripts/buildServer.mjs', 'dev-host/rendering/purifier.mjs']
  return ['vite.config.ts', 'package-lock.json', ...ways, ...sources]
    .map(file => [file, statSync(join(root, file), { throwIfNoEntry: false })] as const)
    .filter(([, stats]) => stats?.isFile())
    .map(([file, stats]) => `${file} ${stats!.size} ${stats!.mtimeMs}`)
    .join('\n')
}

async function readOrBuild(key: string, isFinal: boolean): Promise<Code> {
  const folder = join(cacheFolder('code'), key)
  if (!existsSync(folder)) {
    removeOld('code')
    removeOld('compressed')
    const unfinished = `${folder}.${process.pid}`
    mkdirSync(unfinished, { recursive: true })
    try {
      await buildViewer(unfinished, isFinal, key.slice(0, 6))
      if (isFinal) await packScripts(unfinished)
      renameSync(unfinished, folder)
    } catch (error) {
      rmSync(unfinished, { recursive: true, force: true })
      // If another host has finished the same build, its files are used.
      if (!existsSync(folder)) throw error
    }
  }
  return readCode(folder)
}

/** Compresses the scripts in advance, so that no visitor waits for it. */
async function packScripts(folder: string): Promise<void> {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  const scripts = files.filter(file => file.endsWith('.js') && !file.startsWith('server'))
  await Promise.all(scripts.map(file => packed(readFileSync(join(folder, file)), 'br', true)))
}

function readCode(folder: string): Code {
  folders.add(folder)
  const read = (name: string) => readFileSync(join(folder, name), 'utf8')
  const chunks: { name: string; file: string }[] = Object.values(JSON.parse(read('manifest.json')))
  const fileOf = (name: string) => chunks.find(chunk => chunk.name === name)!.file
  return {
    folder,
    head: read('head.js'),
    consent: read('consent.js'),
    body: read('body.js'),
    siteCode: read('siteCode.js'),
    menus: read('menus.js'),
    pictures: read('pictures.js'),
    main: fileOf('main'),
    viewer: fileOf('viewer'),
  }
}
