// Works out the props of each component: exactly those that its class asks for.
import type { BuiltClass } from '../../componentsCore/defineComponent'
import { own } from '../../helpers/records'
import { dictionary, type Features, mapValues, type Read, record } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { classPropKeysByName, compClasses } from '../structure/classes'
import { aspectCompProps, compTypes, structure } from '../structure/structure'
import { componentProps as family } from './component'
import { environmentCompProps, environmentProps } from './environment'
import { pageCompProps, pageProps } from './pages'
import type { ComponentProps, PropTables, RareProp, SiteProps } from './rows'
import { siteProps as site } from './site'
import { styleCompProps, themeProps } from './styles'

const early = {
  siteProps: { ...site, ...environmentProps, ...pageProps, ...themeProps },
  componentProps: { ...family, ...environmentCompProps, ...pageCompProps, ...styleCompProps },
}
export type EarlyTables = typeof early
export const siteProps: SiteProps = early.siteProps
export const componentProps: ComponentProps = early.componentProps

/**
 * Adds rows, mostly for props that everyday components don't ask for. This must happen before a class asks for a new
 * one. Where there was a row already, classes that come later get theirs from the new one.
 */
export function addProps(more: Partial<PropTables>): void {
  Object.assign(siteProps, more.siteProps)
  Object.assign(componentProps, more.componentProps)
  readers.clear()
}
/**
 * Loads the rows for all rare props, except those in the late part of a feature, which only its own components ask for.
 * If only the rows of one feature fail to load, its components go without them. If there are none at all, this fails.
 */
export async function loadOtherProps(
  features: Features,
  report: (failure: Error) => void = console.error,
): Promise<void> {
  const ofFeatures = Object.entries(features).flatMap(([name, { props, late }]) =>
    props && props !== late ? [{ name, props }] : [],
  )
  const tables = Promise.allSettled(ofFeatures.map(({ props }) => props().catch(props)))
  addProps(await import('./other'))
  for (const [index, result] of (await tables).entries()) {
    if (result.status === 'fulfilled') addProps(result.value)
    else {
      const problem = `Components go without the props of the feature "${ofFeatures[index]!.name}".`
      report(new Error(problem, { cause: result.reason }))
    }
  }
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

/**
 * The few components whose props a feature overrides, by type. So if one is added, we only compute the props of its
 * class again.
 */
const forcedIdsByType = record($ => {
  const byType = dictionary<string[]>()
  for (const id of Object.keys($(aspectCompProps))) (byType[$(compTypes, id) ?? ''] ??= []).push(id)
  return byType
})
const none: readonly string[] = []

/**
 * A prop that a feature overrides. Features name props as the component's class does, so we look up the name for the
 * key.
 */
function forcedValue($: Read, key: string, id: string): unknown {
  const props = $(aspectCompProps, id)
  const byName = props && $(classPropKeysByName, $(compTypes, id))
  return (
    byName &&
    Object.keys(props)
      .filter(name => byName[name] === key)
      .map(name => props[name])
      .find(Boolean)
  )
}

/** The value for a prop key: the site's, else the one that a feature forces, else the component's, else null. */
export const propValue = ($: Read, key: string, id: string): unknown => {
  const ofSite = own(siteProps, key)
  if (ofSite) return $(ofSite) ?? null
  return forcedValue($, key, id) || (readerFor(key)(id, $, $(structure, id)) ?? null)
}

/** Props under the names of a class's own record, each from the key behind it. */
export const propValues = ($: Read, byName: Readonly<Record<string, string>>, id: string): Record<string, unknown> =>
  Object.fromEntries(Object.entries(byName).map(([name, key]) => [name, propValue($, key, id)]))

/** What all components of a class share. It is computed once for the class. */
interface ClassProps {
  component: BuiltClass | undefined
  forcedIds: readonly string[]
  /** The common values. It also holds the other names already: that makes copying and filling it fast. */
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

/**
 * The class and the props of a rendered component. Props that a feature overrides are also set by name, since they may
 * not have a key.
 */
export function drawnInFull(
  id: string,
  node: StructureNode,
  $: Read,
): { type: BuiltClass; props: Record<string, unknown> } | undefined {
  const ofClass = $(classProps, node.componentType)
  if (!ofClass?.component) return undefined
  const props = propsOf(id, node, $, ofClass)
  return {
    type: ofClass.component,
    props: ofClass.forcedIds.includes(id) ? Object.assign(props, $(aspectCompProps, id)) : props,
  }
}

const unknownClass: ClassProps = { component: undefined, shared: {}, readers: [], forcedIds: none }

function propsOf(
  id: string,
  node: StructureNode,
  $: Read,
  { shared, readers, forcedIds }: ClassProps,
): Record<string, unknown> {
  const values: Record<string, unknown> = { ...shared }
  const isForced = forcedIds.includes(id)
  // `for … of` takes twice as long here during the first render, before the browser has optimised the code.
  for (let i = 0; i < readers.length; i++) {
    const { name, key, read } = readers[i]!
    try {
      values[name] = (isForced && forcedValue($, key, id)) || (read(id, $, node) ?? null)
    } catch (error) {
      warnOfProp(name, node.componentType, error)
      // With `undefined` the component uses its default.
      values[name] = undefined
    }
  }
  return values
}

const warned = new Set<string>()
/** Warns about a prop that failed, once for each prop of a class. */
function warnOfProp(name: string, type: string, error: unknown): void {
  const key = `${type}.${name}`
  if (!warned.has(key)) {
    console.warn(`The prop "${name}" could not be computed for components of the type ${type}.`, error)
  }
  warned.add(key)
}
export const compProps = mapValues(structure, (node, id, $) =>
  propsOf(id, node, $, $(classProps, node.componentType) ?? unknownClass),
)
