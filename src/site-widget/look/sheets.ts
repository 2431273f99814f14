// The looks of the chat's parts. Every module has a sheet of its own, with class names that no other has.
import { palette } from './palette'
import { runtimeOf } from './runtime'

/** Hidden, but read out. */
const shared = ['sr-only'] as const
const sharedRules =
  '.sr-only{position:absolute;width:1px;height:1px;margin:-1px;padding:0;border:0;overflow:hidden;clip-path:inset(50%)}'

/**
 * A module's classes by their short names. In the rules, "$D10" stands for a colour of the palette, and "%name" for an
 * animation of the module. A sheet of greater depth wins.
 */
export function classes<const Name extends string>(
  namespace: string,
  names: readonly Name[],
  rules: string,
  depth = 1,
): Readonly<Record<Name | (typeof shared)[number], string>> {
  const all: readonly string[] = [...names, ...shared]
  const classMap = Object.fromEntries(all.map(name => [name, `${namespace}-${name}`]))
  const css = (rules + sharedRules)
    .replace(/\.([a-z][\w-]*)/gi, (whole, name) => (all.includes(name) ? `.${classMap[name]}` : whole))
    .replace(/%([a-z][\w-]*)/gi, `${namespace}-$1`)
    .replace(/\$([A-Z]\d+(?:-\d+)?)/g, (whole, token) => palette[token] ?? whole)
    .replace(/\n\s*/g, '')
  if (typeof window !== 'undefined') {
    const { create, $ } = runtimeOf(window)
    $.register(create(names[0]!, namespace, classMap, css, depth, namespace))
    $.update()
  }
  return classMap as Record<Name | (typeof shared)[number], string>
}

/** The classes whose conditions hold. */
export const when = (conditions: Readonly<Record<string, unknown>>): string =>
  Object.keys(conditions)
    .filter(name => conditions[name])
    .join(' ')
