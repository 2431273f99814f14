// Every component gets exactly the props that its class asks for.
import { mapValues, type Read } from '../../model-runtime'
import { classPropKeysByName } from '../classes'
import { aspectCompProps, compTypes } from '../structure'
import { componentProps as family } from './component'
import { environmentCompProps, environmentProps } from './environment'
import { pageCompProps, pageProps } from './pages'
import type { ComponentProps, SiteProps } from './rows'
import { siteProps as site } from './site'
import { styleCompProps, themeProps } from './styles'

export const siteProps: SiteProps = { ...site, ...environmentProps, ...pageProps, ...themeProps }
export const componentProps: ComponentProps = { ...family, ...environmentCompProps, ...pageCompProps, ...styleCompProps }

type Reader = (id: string, $: Read, type: string) => unknown

const own = <T>(table: Readonly<Record<string, T>>, key: string): T | undefined => (Object.hasOwn(table, key) ? table[key] : undefined)

/** A value for the whole site counts before one of the component. A key that no table knows gives null. */
function readerOf(key: string): Reader {
  const [ofSite, ofComponent] = [own(siteProps, key), own(componentProps, key)]
  const one: Reader = typeof ofComponent === 'function' ? ofComponent : (id, $) => (ofComponent ? $(ofComponent, id) : null)
  if (!ofSite) return one
  return (id, $, type) => {
    const value: unknown = $(ofSite)
    return value === undefined ? one(id, $, type) : value
  }
}

const readers = new Map<string, Reader>()
function readerFor(key: string): Reader {
  let reader = readers.get(key)
  if (!reader) readers.set(key, (reader = readerOf(key)))
  return reader
}

/** What an aspect forces on its component, by prop key. */
const compPropOverrides = mapValues(aspectCompProps, (props, id, $) => {
  const byName = $(classPropKeysByName, $(compTypes, id)) ?? {}
  return Object.fromEntries(Object.entries(props ?? {}).flatMap(([name, value]) => (byName[name] ? [[byName[name], value]] : [])))
})

/** The one rule for a value under a key: the forced one, else the computed one, else null. */
export const propValue = ($: Read, key: string, id: string): unknown =>
  $(compPropOverrides, id)?.[key] || (readerFor(key)(id, $, $(compTypes, id) ?? '') ?? null)

/** Props under the names of a class's own record, each from the key behind it. */
export const propValues = ($: Read, byName: Readonly<Record<string, string>>, id: string): Record<string, unknown> => {
  const values: Record<string, unknown> = {}
  for (const name in byName) values[name] = propValue($, byName[name]!, id)
  return values
}

export const compProps = mapValues(compTypes, (type, id, $) => propValues($, $(classPropKeysByName, type) ?? {}, id))
