// Modes: a component may look different, or be hidden, while it is hovered, on phones, or on some pages.
import { dictionary, mapValues, pickItems, record, value, type Collection, type Read } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { itemOf, mergedData } from '../data/data'
import { removeHash } from '../data/referenceFields'
import { callback, isMobileView, items } from '../input/inputModel'
import { primaryPageId } from '../site/site'
import { traits, withNodes } from './pageStructure'
import { structureWithRepeaterItems } from './repeaters'

interface ModeDefinition {
  modeId: string
  type: string
  settings?: { pagesGroupId?: string }
}
const overridden = ['propertyQuery', 'layout', 'layoutQuery', 'designQuery', 'styleId'] as const
interface ModeOverride extends Pick<StructureNode, (typeof overridden)[number]> {
  modeIds?: string[]
  isHiddenByModes?: boolean
}

/** Modes that were switched on while the page runs. */
const switchedOn = items('activeModes') as Collection<boolean>
/** A component that is hovered names itself, its page, and the mode. */
const switchTo = (isOn: boolean) =>
  callback((site, _compId: string, _rootId: string, modeId: string) => site.updateActiveModes(modeId, isOn))
export const activateModeById = switchTo(true)
export const deactivateModeById = switchTo(false)

const SOME_PAGES = 'SHOW_ON_SOME_PAGES'
/**
 * Parts of the frame stand on some pages only. The frame's mode for these names their group. It follows from the page, so
 * nobody switches it, and nothing waits for the switch. Of two modes that name the page the later one counts.
 */
const modeOfPage = value($ => {
  const definitions = ($(structureWithRepeaterItems, 'masterPage')?.modes?.definitions ?? []) as ModeDefinition[]
  const isForPage = ({ type, settings }: ModeDefinition): boolean => {
    const pages = type === SOME_PAGES && $(mergedData.document_data, removeHash(settings?.pagesGroupId))?.['pages']
    return Array.isArray(pages) && pages.some(page => removeHash(page) === $(primaryPageId))
  }
  return definitions.filter(isForPage).at(-1)?.modeId
})

const isOn = ({ modeId, type }: ModeDefinition, $: Read): boolean =>
  type === SOME_PAGES ? modeId === $(modeOfPage) : Boolean($(switchedOn, modeId))

/** The modes that a component shows: one that is on, or else the one for this device. */
function displayedModes(node: StructureNode, $: Read): ModeDefinition[] {
  const definitions = Object.values(node.modes?.definitions ?? {}) as ModeDefinition[]
  const current = definitions.filter(definition => isOn(definition, $)).slice(0, 1)
  if (!$(isMobileView)) return current.length ? current : definitions.filter(({ type }) => type === 'DEFAULT')
  const onMobile = itemOf($, 'component_properties', node.propertyQuery)?.['mobileDisplayedModeId']
  if (onMobile) return definitions.filter(({ modeId }) => modeId === onMobile)
  return current.length ? current : definitions.filter(({ type }) => type === 'HOVER').slice(0, 1)
}

/** Every mode that some component shows. */
export const activeModes = record(($): Record<string, true> => {
  const withModes = $(traits).hasModes ? pickItems($(structureWithRepeaterItems), node => node.modes?.definitions) : {}
  return Object.fromEntries(Object.values(withModes).flatMap(node => displayedModes(node, $)).map(({ modeId }) => [modeId, true]))
})

const nodesWithOverrides = record($ => ($(traits).hasModes ? pickItems($(structureWithRepeaterItems), node => node.modes?.overrides) : {}))

/** The first override counts whose own first mode is active. */
const modeOverrides: Collection<ModeOverride> = mapValues(nodesWithOverrides, ({ modes }, _, $) => {
  const active = (modes!.overrides as ModeOverride[]).find(({ modeIds }) => $(activeModes, modeIds?.[0]))
  return active ?? { isHiddenByModes: modes!.isHiddenByModes ?? false }
})

/** Those with an override, and the parents that may lose a hidden child. */
const affectedNodes = record($ => {
  const [nodes, changed] = [$(structureWithRepeaterItems), $(nodesWithOverrides)]
  const ids = Object.values(changed).flatMap(({ id, parent }) => [id, ...(parent ? [parent] : [])])
  return dictionary(ids.flatMap(id => (nodes[id] ? [[id, nodes[id]] as const] : [])))
})

/** An override that is empty never replaces the node's own value. A hidden node loses its parent. */
const nodesInModes: Collection<StructureNode> = mapValues(affectedNodes, (node, id, $) => {
  const { isHiddenByModes, ...override } = $(modeOverrides, id) ?? {}
  const fields = overridden.filter(field => override[field])
  const { parent, components, ...rest } = node
  return {
    ...rest,
    ...Object.fromEntries(fields.map(field => [field, override[field]])),
    ...(parent && !isHiddenByModes && { parent }),
    ...(components && { components: components.filter(child => !$(modeOverrides, child)?.isHiddenByModes) }),
  }
})

export const structureWithModeOverrides = withNodes(structureWithRepeaterItems, nodesInModes)
