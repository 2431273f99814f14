// The modules for skins: the registry, the style sheet of a skin, and the values that skins export.
import type { VNode } from 'preact'
import {
  type ComponentDefinition,
  customSkinBasedComp,
  drawWithPlugins,
  registerRenderPlugin,
  type SkinProperties,
  skinsMap,
} from '../componentsCore'
import {
  createSkinCss as compileSkins,
  renderParam,
  type StyleParams,
  type ThemeData,
} from '../componentsCore/skin-utils/compile'
import type { Exports, SkinNode } from '../componentsCore/skin-utils/format'
import { scopeCss, styleElement } from '../model-runtime'
import { skinExports } from '../skins/exports'
import { skinBasedCompOfPackages } from './olderMarkup'
import { type OutsideSkin, type OutsideTable, readSkin, readSkins, writeSkin } from './skinFormat'
import { skinTools } from './skinTools'

type Find = (name: string) => OutsideSkin | undefined
/**
 * writeSkin remembers the pair of forms, so a skin that a package hands back is read as the very
 * same registered skin, without a second conversion.
 */
const found: Find = name => {
  const skin = skinsMap.get(name)
  return skin && writeSkin(skin)
}
/**
 * The theme passed on holds nothing but the colours. A param without a value gives an empty
 * string.
 */
const paramOf = (name: string, skin: OutsideSkin, style: StyleParams, colors: ThemeData['color']) =>
  renderParam(name, readSkin(skin), style, { color: colors } as ThemeData) ?? ''

type Additions = Parameters<typeof customSkinBasedComp>[0]
/** The function of the package looks skins up in the form that packages know. */
export function customWithSkins({ customCssFunc, ...more }: Additions): ComponentDefinition {
  // Puts our lookup in place of the first argument, whatever the caller passes, and hands on the
  // others unchanged.
  const write: typeof customCssFunc = (_, ...others) => customCssFunc!(found as never, ...others)
  // The wrapper is a new function, so cssTypes has to be copied onto it. Without a customCssFunc,
  // `own` is undefined and the spread below adds nothing.
  const own = customCssFunc && { customCssFunc: Object.assign(write, { cssTypes: customCssFunc.cssTypes }) }
  return { mixins: [skinBasedCompOfPackages], statics: customSkinBasedComp({ ...more, ...own }).statics! }
}

type Plugin = (parts: object, _: null, structure: object, props: object) => void
/**
 * Plugins of packages take four arguments, the second of which is null here. Ours take three.
 */
const addRenderPlugin = (plugin: Plugin): void =>
  registerRenderPlugin((parts, structure, props) => plugin(parts, null, structure, props))

export const skins = {
  skinsMap: { get: found, addBatch: (table: OutsideTable = {}): void => skinsMap.addBatch(readSkins(table)) },
  registerRenderPlugin: addRenderPlugin,
  skinsRenderer: {
    registerRenderPlugin: addRenderPlugin,
    /** Draws the component that calls it. More arguments repeat its props. */
    renderSkinHTML(this: Parameters<typeof drawWithPlugins>[0], trees: SkinNode[], parts: SkinProperties): VNode {
      return drawWithPlugins(this, trees, parts)
    },
    /** The style sheet of a skin, with those of the skins in its parts. */
    createSkinCss: (
      skin: OutsideSkin | undefined,
      params: StyleParams,
      theme: ThemeData,
      prefix: string,
      env = {},
      urls = {},
      find: Find = found,
    ): string => {
      // The lookup gives the form of packages, and the compiler needs ours. An unknown part gives
      // undefined.
      const partOf = (name: string) => {
        const part = find(name)
        return part && readSkin(part)
      }
      // If a name is in both records, the value from `urls` wins over that from `env`. A missing
      // skin gives an empty sheet.
      return skin ? compileSkins({ skin: readSkin(skin), params, theme, prefix, env: { ...env, ...urls } }, partOf) : ''
    },
  },
  params: {
    renderParam: paramOf,
    getSkinDefaultParams: (name: string) => found(name)?.paramsDefaults,
    getSkinExports: skinExports,
  },
}

/** What each skin exports, by its name. Skins that load later are in it, too. */
export const exportsByName = new Proxy<Record<string, Exports | undefined>>(
  {},
  {
    // Symbols, which the language itself may ask for, get undefined and don't reach the registry.
    get: (_, name) => (typeof name === 'string' ? skinExports(name) : undefined),
    has: (_, name) => typeof name === 'string' && skinsMap.has(name),
    // The names are read at each call, which is how skins that load later appear.
    ownKeys: () => skinsMap.names(),
    // Object.keys and spreading skip names without an enumerable descriptor. It must also be
    // configurable: the proxy's target is empty, and for a property that the target lacks, the
    // language throws a TypeError otherwise.
    getOwnPropertyDescriptor: (_, name) =>
      typeof name === 'string' && skinsMap.has(name)
        ? { value: skinExports(name), enumerable: true, configurable: true }
        : undefined,
  },
)

export const skinUtils = {
  // Unlike the function of the same name in `skins`, this one finds no skins for parts, so their
  // rules are not included.
  createSkinCss: (
    skin: OutsideSkin,
    params: StyleParams,
    theme: ThemeData,
    prefix: string,
    { renderingEnv: env = {} }: { renderingEnv?: object } = {},
  ): string => compileSkins({ skin: readSkin(skin), params, theme, prefix, env }, () => undefined),
  renderParam: paramOf,
  ...skinTools,
}

export const styleNodeUtils = {
  /** A prefix limits the rules to what is below it. */
  generateStyleNode: (styleId: string, css = '', prefix?: string): VNode =>
    styleElement(prefix ? scopeCss(css, prefix) : css, { key: styleId, 'data-styleid': styleId }),
}

/**
 * Without the g flag, test() keeps no position between calls, so one shared expression is enough.
 */
const dashed = /^(?:min-height|background-color|margin-top|box-flex|padding-bottom|min-width|max-width)$/
/**
 * 'min-height' becomes 'minHeight', while a name outside the list, such as 'font-size', stays as
 * it is. If both spellings of a listed name are present, the later one wins.
 */
export const fixInvalidStyles = (style: Readonly<Record<string, unknown>>): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(style).map(([name, value]) => [
      dashed.test(name) ? name.replace(/-(.)/g, (_, letter: string) => letter.toUpperCase()) : name,
      value,
    ]),
  )
