// Opens a site many times, each time with one broken thing, and returns which parts are missing then.
import { filterAsync, flatMapAsync, groupBy, partition } from 'es-toolkit'
import { render } from 'preact'
import { start } from '../src/fesk-main/app/start'
import * as features from '../src/fesk-main/features'
import '../src/fesk-main/app/viewer'
import type { Feature, Source } from '../src/model-runtime'
import { ModelCore } from '../src/model-runtime/kernel/model'
import { InputTopic, KeptTopic, MappedTopic, type Topic } from '../src/model-runtime/kernel/topics'
import type { DocumentStructure, PageDocument, PageRecords } from '../src/page/records'

export interface SentSite {
  records: PageRecords
  /** The page documents by file name. */
  documents: Record<string, PageDocument>
}
/** The length of the text in each part of the page. */
type Standing = Record<'header' | 'page' | 'footer', number>
interface Fault {
  name: string
  /** Changes what the server sent. */
  breakSent?(site: SentSite): void
  /** Other things are in it, so it is broken alone. */
  isAlone?: boolean
  /** Some at once, and which of them have failed. */
  sources?: readonly Source<unknown>[]
  failed?: Set<Source<unknown>>
  features?: readonly string[]
}

const AT_ONCE = 6
/** So many things are broken together. */
const TOGETHER = 6
/** A healthy visit takes 50 milliseconds. Slow ones are repeated alone, because the machine may be busy. */
const TIME_LIMIT = 4000
const LAST_TIME_LIMIT = 20_000
const places = { header: 'SITE_HEADER', page: 'PAGES_CONTAINER', footer: 'SITE_FOOTER' }
const fail = (): never => {
  throw new Error('broken on purpose')
}

// ---- Derived values, and the starts of features

/** The broken thing of each visit. The key is the record of services, which both models of a visit share. */
const faults = new WeakMap<object, Fault>()
const faultIn = (inputs: object): Fault | undefined =>
  faults.get((inputs as Partial<PageRecords>).serviceTopology ?? {})
const definitions = new Map<number, Source<unknown>>()

const { topic: topicOf } = ModelCore.prototype
ModelCore.prototype.topic = function (source) {
  const topic = topicOf.call(this, source)
  // These sources don't compute anything.
  if (topic instanceof InputTopic || topic instanceof KeptTopic) return topic
  definitions.set(source.index, source)
  const fault = faultIn(this.inputs.root)
  if (fault?.sources?.includes(source))
    breakSteps(topic, () => {
      fault.failed?.add(source)
      fail()
    })
  return topic
}
const breakSteps = (topic: Topic, compute: () => void): void =>
  void Object.assign(topic instanceof MappedTopic ? topic.item('').owner : topic.whole.owner, { compute })

for (const [name, feature] of Object.entries<Feature>(features)) {
  const { init } = feature
  if (init)
    Object.assign(feature, {
      init: (site: { $model: object }, context: never) =>
        faultIn(site.$model)?.features?.includes(name) ? fail() : init(site, context),
    })
}

// ---- Visits

/** Makes a window for one visit, with its own records, responses and page container. */
function windowFor({ records, documents }: SentSite, container: HTMLElement): Window {
  const find = (id: string) => (id === container.id ? container : container.querySelector(`#${CSS.escape(id)}`))
  const own: Record<PropertyKey, unknown> = {
    ...records,
    // Reading the browser's real cookies would take an eighth of a visit.
    document: around(document, { getElementById: find, cookie: '' }),
    async fetch(address: string) {
      const name = /pageId=(\w+)/.exec(address)?.[1] ?? /sites\/(\w+)\.json/.exec(address)?.[1]
      const json = documents[`${name}.json`]
      return { ok: json !== undefined, status: json ? 200 : 404, json: async () => json }
    },
  }
  return around(window, own)
}

/** The same object with some replaced members. */
const around = <T extends object>(object: T, own: Record<PropertyKey, unknown>): T =>
  new Proxy(object, {
    get(_, name) {
      if (Object.hasOwn(own, name)) return own[name]
      const member = Reflect.get(object, name)
      return typeof member === 'function' && !/^[A-Z]/.test(String(name)) ? member.bind(object) : member
    },
    set: (_, name, value) =>
      object === document && !(name in own) ? Reflect.set(object, name, value) : ((own[name] = value), true),
    has: (_, name) => name in own || name in object,
  })

async function visit(site: SentSite, fault?: Fault, limit = LAST_TIME_LIMIT): Promise<Standing> {
  const sent = structuredClone(site)
  fault?.breakSent?.(sent)
  if (fault && sent.records.serviceTopology) faults.set(sent.records.serviceTopology, fault)
  const container = Object.assign(document.createElement('div'), { id: 'SITE_CONTAINER', hidden: true })
  document.body.append(container)
  await Promise.race([start(windowFor(sent, container) as never), new Promise(resolve => setTimeout(resolve, limit))])
  const standing = Object.entries(places).map(([part, id]) => [
    part,
    container.querySelector(`#${id}`)?.textContent.length ?? 0,
  ])
  render(null, container)
  container.remove()
  return Object.fromEntries(standing) as Standing
}

// ---- What can break

/** Faults for every record, list, item and component that the server sent. */
function brokenRecords({ records, documents }: SentSite): Fault[] {
  const found: Fault[] = []
  const add = (path: readonly string[], name: string): void =>
    void found.push({
      name,
      // All but the items of a document, which are in maps.
      isAlone: path[2] !== 'data' || path.length < 5,
      breakSent(sent) {
        const holder = path.slice(0, -1).reduce((at: any, step) => at[step], sent)
        holder[path.at(-1)!] = null
      },
    })
  const addFields = (path: readonly string[], name: string, fields: object | undefined): void => {
    for (const key of Object.keys(fields ?? {})) add([...path, key], `${name} ${key}`)
  }
  addFields(['records'], 'record', records)
  for (const name of ['rendererModel', 'publicModel', 'serviceTopology'] as const)
    addFields(['records', name], name, records[name])

  for (const [file, { structure, data }] of Object.entries(documents)) {
    const path = ['documents', file]
    addFields([...path, 'data'], structure.id, data)
    for (const [map, items] of Object.entries(data)) addFields([...path, 'data', map], `${structure.id} ${map}`, items)
    const addChildren = (at: string[], node: DocumentStructure): void => {
      for (const list of ['children', 'components'] as const) {
        if (node[list]) add([...at, list], `children of ${node.id}`)
        node[list]?.forEach((child, index) => {
          add([...at, list, String(index)], child.id)
          addChildren([...at, list, String(index)], child)
        })
      }
    }
    addChildren([...path, 'structure'], structure)
  }
  return found
}

const kinds = {
  records: brokenRecords,
  // The bundler adds numbers to names that two files use.
  values: () =>
    [...definitions.values()].map(
      (source): Fault => ({ name: source.name().replace(/\$\d+\b/g, ''), sources: [source] }),
    ),
  features: () => Object.keys(features).map((feature): Fault => ({ name: feature, features: [feature] })),
}
export type Kind = keyof typeof kinds

/** Values have no names, so they are identified by a part of their code. */
const isNamedBy = (name: string, text: string): boolean =>
  name === text || (name.startsWith('“') && name.includes(text))

/**
 * Breaks some things at once. Where the page stands though each of them has failed, it stands without any one. Returns
 * the others, to be tried alone.
 */
async function untested(faults: Fault[], isStanding: (fault: Fault) => Promise<boolean>): Promise<Fault[]> {
  // Neighbours may belong together, so each goes into another group.
  const count = Math.ceil(faults.length / TOGETHER)
  const groups = Object.values(groupBy(faults, (_, at) => at % count))
  return flatMapAsync(
    groups,
    async group => {
      const failed = new Set<Source<unknown>>()
      const sources = group.flatMap(({ sources = [] }) => sources)
      const breakSent = (site: SentSite): void => group.forEach(fault => fault.breakSent?.(site))
      const features = group.flatMap(({ features = [] }) => features)
      const areSound = await isStanding({ name: '', sources, failed, features, breakSent })
      return group.filter(({ sources = [] }) => !areSound || !sources.every(source => failed.has(source)))
    },
    { concurrency: AT_ONCE },
  )
}

/**
 * Breaks a share of the things of this kind, and returns those without which a part of the page lost more than half of
 * its text. Also returns exceptions that match nothing.
 */
export async function fallen(
  site: SentSite,
  kind: Kind,
  except: readonly string[],
  [share, shares]: readonly [number, number],
) {
  history.replaceState(null, '', '/')
  console.warn = console.error = () => {}
  // Reports are dropped.
  navigator.sendBeacon = () => true
  // The first visit loads late parts, whose values are then broken too.
  await visit(site)
  const healthy = await visit(site)
  const all = kinds[kind](site).sort((a, b) => (a.name < b.name ? -1 : 1))
  const waiting = all.filter(
    ({ name }, index) => index % shares === share && !except.some(text => isNamedBy(name, text)),
  )
  const told = except
    .filter(text => !all.some(({ name }) => isNamedBy(name, text)))
    .map(text => `There is no “${text}”.`)
  const missingWith = async (fault: Fault, limit?: number): Promise<string[]> => {
    const standing = await visit(site, fault, limit)
    return (Object.keys(places) as (keyof Standing)[]).filter(part => standing[part] < healthy[part] / 2)
  }
  const isStanding = async (fault: Fault): Promise<boolean> => !(await missingWith(fault, TIME_LIMIT)).length
  const [single, others] = partition(waiting, ({ isAlone = false }) => isAlone)
  const alone = [...single, ...(await untested(others, isStanding))]
  const suspects = await filterAsync(alone, async fault => !(await isStanding(fault)), { concurrency: AT_ONCE })
  for (const fault of suspects) {
    const missing = await missingWith(fault)
    if (missing.length) told.push(`${fault.name}: no ${missing.join(', no ')}`)
  }
  return told
}
