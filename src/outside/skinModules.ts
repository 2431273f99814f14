// The modules for skins: the registry, the style sheet of a skin, and the values that skins export.
import { createElement, type VNode } from 'preact'
import { registerRenderPlugin, skinsMap } from '../componentsCore'
import {
  createSkinCss as compileSkins,
  renderParam,
  type StyleParams,
  type ThemeData,
} from '../componentsCore/skin-utils/compile'
import type { Exports, SkinDefinition } from '../componentsCore/skin-utils/format'
import { skinExports } from '../skins/exports'

type Find = (name: string) => SkinDefinition | undefined
const found: Find = name => skinsMap.get(name, true)
const paramOf = (name: string, skin: SkinDefinition, style: StyleParams, colors: ThemeData['color']) =>
  renderParam(name, skin, style, { color: colors } as ThemeData) ?? ''

export const skins = {
  skinsMap,
  registerRenderPlugin,
  skinsRenderer: {
    registerRenderPlugin,
    /** The style sheet of a skin, with those of the skins in its parts. */
    createSkinCss: (
      skin: SkinDefinition | undefined,
      params: StyleParams,
      theme: ThemeData,
      prefix: string,
      env = {},
      _urls?: unknown,
      find: Find = found,
    ): string => (skin ? compileSkins({ skin, params, theme, prefix, env }, find) : ''),
  },
  params: {
    renderParam: paramOf,
    getSkinDefaultParams: (name: string) => skinsMap.get(name)?.params,
    getSkinExports: skinExports,
  },
}

/** What each skin exports, by its name. Skins that load later are in it, too. */
export const exportsByName = new Proxy<Record<string, Exports | undefined>>(
  {},
  {
    get: (_, name) => (typeof name === 'string' ? skinExports(name) : undefined),
    has: (_, name) => typeof name === 'string' && skinsMap.has(name),
    ownKeys: () => skinsMap.names(),
    getOwnPropertyDescriptor: (_, name) =>
      typeof name === 'string' && skinsMap.has(name)
        ? { value: skinExports(name), enumerable: true, configurable: true }
        : undefined,
  },
)

const fontSize = /(\d+(?:\.\d+)?)(px|em|pt|rem|%)/
const channels = /^rgba?\(([^)]+)\)$/i
export const skinUtils = {
  createSkinCss: (
    skin: SkinDefinition,
    params: StyleParams,
    theme: ThemeData,
    prefix: string,
    { renderingEnv: env = {} }: { renderingEnv?: object } = {},
  ): string => compileSkins({ skin, params, theme, prefix, env }, () => undefined),
  renderParam: paramOf,
  clampFontSize: (font: string, least: number, most: number): string =>
    font.replace(fontSize, (_, size: string, unit: string) => Math.min(Math.max(Number(size), least), most) + unit),
  chooseByFlag: <A, B>(one: A, other: B, flag: unknown): A | B => (flag === 'true' ? one : other),
  colorWithAlpha(color: string, alpha: number | string): string {
    const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(color)?.[1]
    const long = digits?.length === 3 ? digits.replace(/./g, '$&$&') : digits
    const parts = long
      ? (long.match(/../g) ?? []).map(pair => Number.parseInt(pair, 16))
      : channels.exec(color)?.[1]?.split(',').slice(0, 3).map(Number)
    return parts ? `rgba(${parts.join(', ')}, ${alpha})` : color
  },
}

export const styleNodeUtils = {
  /** The id of the element is that of the style. A prefix limits the rules to what is below it. */
  generateStyleNode: (styleId: string, css: string, prefix?: string): VNode =>
    createElement('style', {
      id: styleId,
      key: styleId,
      dangerouslySetInnerHTML: { __html: prefix ? `${prefix} { ${css} }` : css },
    } as object),
}

const dashed = /^(?:min-height|background-color|margin-top|box-flex|padding-bottom|min-width|max-width)$/
export const fixInvalidStyles = (style: Readonly<Record<string, unknown>>): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(style).map(([name, value]) => [
      dashed.test(name) ? name.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase()) : name,
      value,
    ]),
  )
