// Checks which folders import from which: only from those above them in the list, and from features only through their
// index. Types may be imported from everywhere. There are no circular imports, and lines are shorter than 140
// characters. docs/architecture.md describes the folders.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, relative, resolve } from 'node:path'
import { expect, test } from 'vitest'

const rooms = [
  ['helpers'],
  ['place'],
  ['frames'],
  ['model-runtime'],
  ['componentsCore'],
  ['skins'],
  ['layout'],
  ['fesk-custom-elements'],
  ['components'],
  ['host-model', 'view-model'],
  ['features'],
  ['outside', 'fesk-main'],
]
/**
 * `page` imports nothing, and only its types are imported. `site-widget` is a program of its own, in a frame. It imports
 * only what programs in frames share with the viewer.
 */
const closed = ['page', 'site-widget']
const shared = /^(?:helpers|frames)[\\/]/
const source = resolve(import.meta.dirname, '../src')

const files = readdirSync(source, { recursive: true, encoding: 'utf8' })
  .filter(file => /\.tsx?$/.test(file) && !/\.test(Page)?\.tsx?$|(testSite|siteFrom)\.ts$/.test(file))
  .map(file => join(source, file))
const isFile = new Set(files)

const importPattern = /^(?:import|export)\s(?!type\s)(?:[^'"]*?\sfrom\s+)?['"](\.[^'"]+)['"]/gm
const find = (from: string, address: string) =>
  ['', '.ts', '.tsx', '/index.ts'].map(end => resolve(dirname(from), address) + end).find(path => isFile.has(path))

const imports = new Map(
  files.map(file => [
    file,
    [...readFileSync(file, 'utf8').matchAll(importPattern)].flatMap(([, address]) => find(file, address!) ?? []),
  ]),
)
const roomOf = (file: string) => relative(source, file).split(/[\\/]/)[0]!
const rank = (file: string) => rooms.findIndex(names => names.includes(roomOf(file)))
const short = (file: string) => relative(source, file)

test('rooms import from those above them', () => {
  const wrong = [...imports].flatMap(([file, targets]) =>
    targets
      .filter(
        target =>
          roomOf(target) !== roomOf(file) &&
          !(roomOf(file) === 'site-widget' && shared.test(short(target))) &&
          (closed.includes(roomOf(file)) || closed.includes(roomOf(target)) || rank(target) > rank(file)),
      )
      .map(target => `${short(file)} imports ${short(target)}`),
  )
  expect(wrong).toEqual([])
})

test('the first code on the page brings along nothing that renders', () => {
  const ways = new Map(
    ['fesk-main/app/main.ts', 'features/pageLayout/warmup.ts'].map(file => [join(source, file), file]),
  )
  for (const [file, way] of ways) {
    for (const target of imports.get(file)!) if (!ways.has(target)) ways.set(target, `${way} > ${short(target)}`)
  }
  const late = /(?:^|> )(?:view-model|componentsCore|skins|host-model.viewer|model-runtime.binding)\b[^>]*$/
  expect([...ways.values()].filter(way => late.test(way))).toEqual([])
})

test('what programs in frames share with the viewer brings nothing else along', () => {
  const wrong = [...imports].flatMap(([file, targets]) =>
    shared.test(short(file)) ? targets.filter(target => !shared.test(short(target))).map(short) : [],
  )
  expect(wrong).toEqual([])
})

test('messages come and go through one door', () => {
  const speaks = /addEventListener\(\s*'message'|\bpostMessage\(/
  const wrong = files.filter(
    file => !['frames', 'page'].includes(roomOf(file)) && speaks.test(readFileSync(file, 'utf8')),
  )
  expect(wrong.map(short)).toEqual([])
})

test('the window is moved in one place, and nobody else tells the browser to leave it alone', () => {
  const moves = /(?:(?<![.\w])|window\??\.|defaultView\??\.)scroll(?:To|By)\(|\.scrollIntoView\(|overflowAnchor/
  const wrong = files.filter(file => roomOf(file) !== 'place' && moves.test(readFileSync(file, 'utf8')))
  expect(wrong.map(short)).toEqual([])
})

const featureOf = (file: string) => (roomOf(file) === 'features' ? short(file).split(/[\\/]/)[1] : undefined)

test('a feature knows another only by its index', () => {
  const wrong = [...imports].flatMap(([file, targets]) =>
    targets
      .filter(
        target =>
          featureOf(file) &&
          featureOf(target) &&
          featureOf(target) !== featureOf(file) &&
          !/^features.[^\\/]+.index\.ts$/.test(short(target)),
      )
      .map(target => `${short(file)} imports ${short(target)}`),
  )
  expect(wrong).toEqual([])
})

/** The steps of the view model, in their order. Files beside these folders don't count. */
const steps = [['input'], ['data'], ['site'], ['structure'], ['styles', 'props']]
const stepOf = (file: string) =>
  steps.findIndex(names => roomOf(file) === 'view-model' && names.includes(short(file).split(/[\\/]/)[1]!))

test('each step of the view model imports from those before it', () => {
  const wrong = [...imports].flatMap(([file, targets]) =>
    targets
      .filter(target => stepOf(file) >= 0 && stepOf(target) > stepOf(file))
      .map(target => `${short(file)} imports ${short(target)}`),
  )
  expect(wrong).toEqual([])
})

test('no imports in a circle', () => {
  const done = new Set<string>()
  const circles: string[] = []
  const visit = (file: string, path: string[]): void => {
    if (path.includes(file)) return void circles.push([...path.slice(path.indexOf(file)), file].map(short).join(' > '))
    if (done.has(file)) return
    for (const target of imports.get(file)!) visit(target, [...path, file])
    done.add(file)
  }
  files.forEach(file => visit(file, []))
  expect(circles).toEqual([])
})

test('no line is over 140 signs', () => {
  const root = resolve(source, '..')
  const everywhere = ['src', 'dev-host', 'bench', 'tests', 'scripts'].flatMap(folder =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).map(file => join(folder, file)),
  )
  // Lines without a space, like long patterns, can't be broken.
  const isLong = (line: string) => line.length > 140 && /\s/.test(line.trim())
  const wrong = everywhere
    .filter(file => /\.(ts|mjs)$/.test(file))
    .flatMap(file =>
      readFileSync(join(root, file), 'utf8')
        .split('\n')
        .flatMap((line, index) => (isLong(line) ? `${file}:${index + 1}` : [])),
    )
  expect(wrong).toEqual([])
})
