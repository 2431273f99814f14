// The page's style sheets: one for each style, made by the class of one component that uses it.
import { createElement, type VNode } from 'preact'
import type { CompCss } from '../../componentsCore/defineComponent'
import { cssName } from '../../helpers/look/css'
import {
  type Collection,
  ComponentStyleNode,
  mapValues,
  pickItems,
  type Read,
  record,
  StylesContainer,
  value,
} from '../../model-runtime'
import type { DataItem, StructureNode } from '../../page/records'
import { data } from '../data/data'
import { isOpen } from '../input/experiments'
import { input } from '../input/inputModel'
import { joined, partsWith } from '../joints'
import { propValues } from '../props'
import { layoutMechanism } from '../site/layoutSettings'
import { isResponsive } from '../site/site'
import { compClasses, keysByName } from '../structure/classes'
import { compLayout, styleIdOf } from '../structure/component'
import { structureWithRefs, traits } from '../structure/pageStructure'
import { structure } from '../structure/structure'

type CssData = Record<string, string> | undefined

/** Components with the same style share its style sheet, unless one of them needs its own. */
const styleKeyOf = (node: StructureNode): string | undefined =>
  node.metaData?.['customStyleByCompId'] ? node.id : styleIdOf(node)

/** The first component that uses each style, by the style. */
function representatives(nodes: Iterable<StructureNode>, $: Read): Record<string, StructureNode> {
  const byStyle = new Map<string, StructureNode>()
  for (const node of nodes) {
    const key = styleKeyOf(node)
    if (key && !byStyle.has(key) && $(compClasses, node.componentType)?.getCompCss) byStyle.set(key, node)
  }
  return Object.fromEntries(byStyle)
}

const cssPropKeys = mapValues(compClasses, type => ({
  ...keysByName(type.getCompCss?.cssTypes),
  styleDataItem: 'Component.theme',
}))

export const styleRepsAll = record($ => representatives(Object.values($(structure)), $))
const bringsStyle = (node: StructureNode): boolean => Boolean(node.metaData?.['noStyle'])
/**
 * The components that make the sheets. One with `noStyle` has its own sheet already, so the next one with its style is
 * taken.
 */
const styleRepsRendered = record($ => {
  const all = $(styleRepsAll)
  return Object.values(all).some(bringsStyle)
    ? representatives(
        Object.values($(structure)).filter(node => !bringsStyle(node)),
        $,
      )
    : all
})

/** Components with modes may change their style, so we add the sheet of the style that isn't shown now. */
const nodesWithModes = record($ =>
  $(traits).hasModes ? pickItems($(structureWithRefs), node => node.modes?.overrides?.length) : {},
)
const styleRepsOverride = record($ => {
  const other = Object.values($(nodesWithModes)).flatMap(node => {
    const styles = [...(node.modes!.overrides as { styleId?: string }[]).map(mode => mode.styleId), node.styleId]
    const styleId = styles.find(id => id && id !== $(structure, node.id)?.styleId)
    return styleId ? [{ ...node, styleId }] : []
  })
  return representatives(other, $)
})

/** Styles without a sheet, because the component's CSS function failed. Each is reported once. */
const reported = new Set<string>()
function cssOf(css: CompCss, styleId: string, props: Record<string, unknown>, rootStyleId: string): CssData {
  try {
    return css(styleId, props, rootStyleId)
  } catch (error) {
    if (!reported.has(styleId)) {
      console.warn(`The component's rules for the style ${styleId} could not be created, so they are missing.`, error)
    }
    reported.add(styleId)
    return undefined
  }
}

const cssDataOf = (set: Collection<StructureNode>): Collection<CssData> =>
  mapValues(set, (node, _, $) => {
    const { id } = node
    const type = $(compClasses, node.componentType)
    const styleId = styleIdOf(node)
    if (!type?.getCompCss || !styleId) return undefined
    // The sheet needs this too: if a style names an unknown skin, the component uses its default skin.
    const { getDefaultSkinName } = type.prototype ?? {}
    const props = { ...propValues($, $(cssPropKeys, node.componentType)!, id), getDefaultSkinName }
    const cssOfEntry = (entry: string): CssData => cssOf(type.getCompCss!, entry, props, styleId)
    const style = $(data.theme_data, styleId)
    if (style?.type !== 'RefArray') return cssOfEntry(styleId)
    const text = $(isResponsive)
      ? partsWith($, 'screenStyleCss')[0]?.(style, cssOfEntry, $)
      : cssByVariant(style, id, cssOfEntry, $)
    return text ? { [styleId]: text } : undefined
  })

const renderedCssData = cssDataOf(styleRepsRendered)
const overrideCssData = cssDataOf(styleRepsOverride)

export type CssOfEntry = (id: string) => CssData
/** The CSS of one entry. Relations of other kinds have none. */
export const textOf = (entry: DataItem | undefined, cssOfEntry: CssOfEntry): string =>
  (entry?.id && !entry.type?.endsWith('Relation') && Object.values(cssOfEntry(entry.id) ?? {})[0]) || ''

/** The CSS of a style with variants, as classic sites have them for hover. */
function cssByVariant(style: DataItem, compId: string, cssOfEntry: CssOfEntry, $: Read): string {
  const entries = (style['values'] ?? []) as DataItem[]
  const texts = entries.map(entry =>
    entry?.type === 'VariantRelation'
      ? partsWith($, 'variantStyleCss')[0]?.(() => textOf(entry['to'], cssOfEntry), entry['variants'] ?? [], compId, $)
      : textOf(entry, cssOfEntry),
  )
  return texts.filter(Boolean).join('\n')
}

const rootId = input('rootId')
const styleNodes = (prefix: string, cssData: Collection<CssData>): Collection<VNode | undefined> =>
  mapValues(cssData, (css, id, $) =>
    css && Object.values(css).some(Boolean)
      ? (createElement(ComponentStyleNode, { cssData: css, rootId: $(rootId), key: `${prefix}${id}` }) as VNode)
      : undefined,
  )

/** The CSS of the grids. Older page documents hold it as one text for each container. */
const gridCss = mapValues(
  input('meshResults') as Collection<{ css?: string | CssData }>,
  ({ css }, id): CssData => (typeof css === 'string' ? { [id]: css } : css),
)
const meshCss = record($ => ($(layoutMechanism) === 'mesh' ? $(gridCss) : {}))
const rotatedCss = record($ => {
  if (!$(isOpen, 'bv_internalStyleForRotated')) return {}
  const rotated = Object.keys($(structure))
    .map(id => [id, Number(compLayout(id, $)?.rotationInDegrees)] as const)
    .filter(([, degrees]) => degrees)
  return Object.fromEntries(
    rotated.map(([id, degrees]): [string, CssData] => [
      id,
      { [`${id}-rotated`]: `#${cssName(id)} {transform: rotate(${degrees}deg)}` },
    ]),
  )
})

const groups = [
  styleNodes('', renderedCssData),
  styleNodes('override-', overrideCssData),
  styleNodes('mesh-style-', meshCss),
  styleNodes('rotated-style-', rotatedCss),
  // Effects are last, because their rules contain the component's angle too and must replace the others. Their keys
  // have a prefix, since a component may have a style and effects.
  styleNodes('effects-', joined('effectsCss')),
]

/**
 * All style sheets. Their keys and their order depend on the styles alone, not on who uses them: the server's sheets are
 * adopted by their places, and a sheet must stay when the first component that used it leaves with its page.
 */
export const stylesContainerElement = value($ => {
  const nodes = groups.flatMap(group => {
    const found = $(group)
    return Object.keys(found)
      .sort()
      .flatMap(id => found[id] ?? [])
  })
  return createElement(StylesContainer, { key: 'stylesContainer' }, nodes) as VNode
})
