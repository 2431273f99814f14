// Modes: other looks of a component, for example on hover, on phones, or on some pages. A mode can also hide it.
import { originalIdOf } from '../../helpers/copyIds'
import { type Collection, dictionary, mapValues, pickItems, type Read, record, value } from '../../model-runtime'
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

/** Modes that are switched on, for example while the pointer is over a component. */
const switchedOn = items('activeModes') as Collection<boolean>
/** Components call this with their id, the id of their page, and the mode. */
const switchTo = (isOn: boolean) =>
  callback((site, _compId: string, _rootId: string, modeId: string) => site.updateActiveModes(modeId, isOn))
export const activateModeById = switchTo(true)
export const deactivateModeById = switchTo(false)

const SOME_PAGES = 'SHOW_ON_SOME_PAGES'
/**
 * The mode for parts of the master page that are shown on some pages only. It names the group of those pages. We work
 * it out from the current page instead of switching it, so it changes together with the page. If two modes name the
 * page, the later one wins.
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
  if (onMobile) return definitions.filter(({ modeId }) => modeId === onMobile || originalIdOf(modeId) === onMobile)
  return current.length ? current : definitions.filter(({ type }) => type === 'HOVER').slice(0, 1)
}

/** All modes that components show now. */
export const activeModes = record(($): Record<string, true> => {
  const withModes = $(traits).hasModes ? pickItems($(structureWithRepeaterItems), node => node.modes?.definitions) : {}
  return Object.fromEntries(
    Object.values(withModes)
      .flatMap(node => displayedModes(node, $))
      .map(({ modeId }) => [modeId, true]),
  )
})

const nodesWithOverrides = record($ =>
  $(traits).hasModes ? pickItems($(structureWithRepeaterItems), node => node.modes?.overrides) : {},
)

/** What the current mode changes in a component: the first override whose first mode is active. */
const modeOverrides: Collection<ModeOverride> = mapValues(nodesWithOverrides, ({ modes }, _, $) => {
  const active = (modes!.overrides as ModeOverride[]).find(({ modeIds }) => $(activeModes, modeIds?.[0]))
  return active ?? { isHiddenByModes: modes!.isHiddenByModes ?? false }
})

/** Components with overrides, and their parents, which lose a child when a mode hides it. */
const affectedNodes = record($ => {
  const [nodes, changed] = [$(structureWithRepeaterItems), $(nodesWithOverrides)]
  const ids = Object.values(changed).flatMap(({ id, parent }) => [id, ...(parent ? [parent] : [])])
  return dictionary(ids.flatMap(id => (nodes[id] ? [[id, nodes[id]] as const] : [])))
})

/** The changed nodes. Empty fields of an override don't count. A hidden node has no parent. */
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
