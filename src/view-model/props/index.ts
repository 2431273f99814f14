// Every component gets exactly the props that its class asks for.
import type { BuiltClass } from '../../componentsCore/defineComponent'
import { own } from '../../helpers/records'
import { dictionary, mapValues, record, type Features, type Read } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { classPropKeysByName, compClasses } from '../structure/classes'
import { aspectCompProps, compTypes, structure } from '../structure/structure'
import { componentProps as family } from './component'
import { environmentCompProps, environmentProps } from './environment'
import { pageCompProps, pageProps } from './pages'
import type { ComponentProps, PropTables, RareProp, SiteProps } from './rows'
import { siteProps as site } from './site'
import { styleCompProps, themeProps } from './styles'

export const siteProps: SiteProps = { ...site, ...environmentProps, ...pageProps, ...themeProps }
export const componentProps: ComponentProps = { ...family, ...environmentCompProps, ...pageCompProps, ...styleCompProps }

/** The tables hold what everyday components ask for. The other rows must be there before a class that asks for one of them. */
export function addProps(more: Partial<PropTables>): void {
  Object.assign(siteProps, more.siteProps)
  Object.assign(componentProps, more.componentProps)
  readers.clear()
}
/** Where the rows of one feature can't be had, its components go without them. */
export async function loadOtherProps(features: Features, report: (failure: Error) => void = console.error): Promise<void> {
  const load = async (name: string, props: () => Promise<object>): Promise<object> => props().catch(props).catch(error => {
    report(new Error(`Components go without the props of the feature "${name}", which could not be loaded.`, { cause: error }))
    return {}
  })
  const ofFeatures = Object.entries(features).flatMap(([name, { props }]) => (props ? [load(name, props)] : []))
  for (const table of await Promise.all([import('./other'), ...ofFeatures])) addProps(table)
}

type Reader = (id: string, $: Read, node: StructureNode | undefined) => unknown

/** A key that no table knows gives null. */
function readerOf(key: string): Reader {
  const source = own(componentProps, key)
  return typeof source === 'function' ? source : (id, $) => (source ? $(source, id) : null)
}
const readers = new Map<string, Reader>()
function readerFor(key: string): Reader {
  let reader = readers.get(key)
  if (!reader) readers.set(key, (reader = readerOf(key)))
  return reader
}

/** A few. What an aspect adds to the page concerns its own class only: all others go on as they are. */
const forcedIdsByType = record($ => {
  const byType = dictionary<string[]>()
  for (const id of Object.keys($(aspectCompProps))) (byType[$(compTypes, id) ?? ''] ??= []).push(id)
  return byType
})
const none: readonly string[] = []

/** What an aspect forces on its component stands under names, as its class calls them. */
function forcedValue($: Read, key: string, id: string): unknown {
  const props = $(aspectCompProps, id)
  const byName = props && $(classPropKeysByName, $(compTypes, id))
  return byName && Object.keys(props).filter(name => byName[name] === key).map(name => props[name]).find(Boolean)
}

/** The one rule for a value under a key: the site's, else the forced one, else the component's, else null. */
export const propValue = ($: Read, key: string, id: string): unknown => {
  const ofSite = own(siteProps, key)
  if (ofSite) return $(ofSite) ?? null
  return forcedValue($, key, id) || (readerFor(key)(id, $, $(structure, id)) ?? null)
}

/** Props under the names of a class's own record, each from the key behind it. */
export const propValues = ($: Read, byName: Readonly<Record<string, string>>, id: string): Record<string, unknown> =>
  Object.fromEntries(Object.entries(byName).map(([name, key]) => [name, propValue($, key, id)]))

/** What all components of a class have in common is read once for the class. */
interface ClassProps {
  component: BuiltClass | undefined
  forcedIds: readonly string[]
  /** Has all names already, so it is quickly copied and filled. */
  shared: Record<string, unknown>
  readers: readonly { name: string; key: string; read: Reader }[]
}
const classProps = mapValues(classPropKeysByName, (byName, type, $): ClassProps => {
  const forcedIds = $(forcedIdsByType, type) ?? none
  const shared: Record<string, unknown> = { id: undefined }
  const readers: ClassProps['readers'][number][] = []
  for (const [name, key] of Object.entries(byName)) {
    const [ofSite, ofComponent] = [own(siteProps, key), own(componentProps, key) as Partial<RareProp> | undefined]
    const isIdle = !forcedIds.length && ofComponent?.isOnPage && !$(ofComponent.isOnPage)
    shared[name] = (ofSite ? $(ofSite) : isIdle ? ofComponent.otherwise : null) ?? null
    if (!ofSite && !isIdle) readers.push({ name, key, read: readerFor(key) })
  }
  return { component: $(compClasses, type), forcedIds, shared: { ...shared, children: undefined }, readers }
})

/** The class and the props of a component that is drawn. What its aspect says wins once more, under its own names. */
export function drawnWith(id: string, node: StructureNode, $: Read): { type: BuiltClass; props: Record<string, unknown> } | undefined {
  const ofClass = $(classProps, node.componentType)
  if (!ofClass?.component) return undefined
  const props = propsOf(id, node, $, ofClass)
  return { type: ofClass.component, props: ofClass.forcedIds.includes(id) ? Object.assign(props, $(aspectCompProps, id)) : props }
}

const unknownClass: ClassProps = { component: undefined, shared: {}, readers: [], forcedIds: none }

function propsOf(id: string, node: StructureNode, $: Read, { shared, readers, forcedIds }: ClassProps): Record<string, unknown> {
  const values: Record<string, unknown> = { ...shared }
  const isForced = forcedIds.includes(id)
  // Before the engine has warmed up, a loop over the items themselves takes twice as long.
  for (let i = 0; i < readers.length; i++) {
    const { name, key, read } = readers[i]!
    try {
      values[name] = (isForced && forcedValue($, key, id)) || (read(id, $, node) ?? null)
    } catch (error) {
      warnOfProp(name, node.componentType, error)
      // So that the component's own default counts.
      values[name] = undefined
    }
  }
  return values
}

const warned = new Set<string>()
/** The component goes without it. Of those of one class the console hears once. */
function warnOfProp(name: string, type: string, error: unknown): void {
  const key = `${type}.${name}`
  if (!warned.has(key)) console.warn(`Components of the type ${type} go without "${name}", which could not be worked out.`, error)
  warned.add(key)
}
export const compProps = mapValues(structure, (node, id, $) => propsOf(id, node, $, $(classProps, node.componentType) ?? unknownClass))
