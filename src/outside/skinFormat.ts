// The skins of external packages. These name only the type of each param: defaults, opacities, shadows that are off and
// changes are records of their own.
import type { MutatorType, ParamType, SkinDefinition, SkinParam, SkinTable } from '../componentsCore/skin-utils/format'
import { skinTools } from './skinTools'

type Default = NonNullable<SkinParam['value']>
export interface OutsideSkin extends Partial<Omit<SkinDefinition, 'params' | '$render'>> {
  readonly params?: Readonly<Record<string, string>>
  /** Also holds the opacity of a colour, as "alpha-bg", and whether a shadow is on, as "boxShadowToggleOn-shd". */
  readonly paramsDefaults?: Readonly<Record<string, Default | boolean>>
  readonly paramsMutators?: Readonly<Record<string, { type: MutatorType; value: number }>>
  /** Writes the rules in place of `css`. */
  readonly $render?: (selector: string, params: Readonly<Record<string, string>>, tools: typeof skinTools) => string
}
export type OutsideTable = Readonly<Record<string, OutsideSkin>>

/** Types that packages name more exactly than we do. */
const aliases: readonly [RegExp, ParamType][] = [
  [/_SIZE$/, 'SIZE'],
  [/^(?:TEXT|BORDER)_COLOR$/, 'COLOR'],
  [/^BG_COLOR_ALPHA$/, 'BG_COLOR'],
  [/_ALPHA$/, 'COLOR_ALPHA'],
]
const typeOf = (name: string): ParamType => aliases.find(([alias]) => alias.test(name))?.[1] ?? (name as ParamType)

/** These two are written nowhere. */
const isWritten = (type: string): boolean => type !== 'BORDER_SIDES' && type !== 'ICON_TYPE'

/** Each skin in its other form, so that one that comes back is the same again. */
const others = new WeakMap<object, object>()
function converted<From extends object, To extends object>(skin: From, convert: (skin: From) => To): To {
  const known = others.get(skin)
  if (known) return known as To
  const other = convert(skin)
  others.set(skin, other).set(other, skin)
  return other
}

const fromOutside = ({ params = {}, paramsDefaults = {}, paramsMutators = {}, $render, ...skin }: OutsideSkin) => {
  const entries = Object.entries(params).filter(([, type]) => isWritten(type))
  const paramOf = (name: string, type: string): SkinParam => {
    const [value, alpha] = [paramsDefaults[name] as Default | undefined, paramsDefaults[`alpha-${name}`]]
    const isOff = String(paramsDefaults[`boxShadowToggleOn-${name}`]) === 'false'
    const change = paramsMutators[name]
    return {
      type: typeOf(type),
      ...(value !== undefined && { value }),
      ...(alpha !== undefined && { alpha: Number(alpha) }),
      ...(isOff && { isOn: false }),
      ...(change && { mutate: { [change.type]: change.value } }),
    }
  }
  const typed = Object.fromEntries(entries.map(([name, type]) => [name, paramOf(name, type)]))
  const write = (selector: string, valueOf: (name: string) => string): string =>
    $render!(selector, Object.fromEntries(Object.keys(params).map(name => [name, valueOf(name)])), skinTools)
  const empty = { react: [], css: {}, exports: {}, mediaQueries: [] }
  return { ...empty, ...skin, params: typed, ...($render && { $render: write }) } satisfies SkinDefinition
}

const forOutside = ({ params, $render: _, ...skin }: SkinDefinition): OutsideSkin => {
  const all = Object.entries(params)
  const defaults = all.flatMap(([name, { value, alpha, isOn }]) => [
    [name, value],
    [`alpha-${name}`, alpha],
    [`boxShadowToggleOn-${name}`, isOn],
  ])
  return {
    ...skin,
    params: Object.fromEntries(all.map(([name, { type }]) => [name, type])),
    paramsDefaults: Object.fromEntries(defaults.filter(([, value]) => value !== undefined)),
    paramsMutators: Object.fromEntries(
      all.flatMap(([name, { mutate = {} }]) =>
        Object.entries(mutate).map(([type, value]) => [name, { type: type as MutatorType, value }]),
      ),
    ),
  }
}

export const readSkin = (skin: OutsideSkin): SkinDefinition => converted(skin, fromOutside)
export const writeSkin = (skin: SkinDefinition): OutsideSkin => converted(skin, forOutside)
export const readSkins = (table: OutsideTable): SkinTable =>
  Object.fromEntries(Object.entries(table).map(([name, skin]) => [name, readSkin(skin)]))
