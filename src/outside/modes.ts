// The module "modesUtils" for external packages: which modes of a component are active, and how that changes when one
// is switched on or off.
import { groupBy, sortBy } from 'es-toolkit'
import type { DataItem, StructureNode } from '../page/records'
import type { JsonDal } from './dataAccess/jsonDal'
import type { Pointer } from './dataAccess/pointer'
import { sharedUtilities } from './utilities'

interface ModeDefinition {
  modeId: string
  type: string
  settings?: { scrollPos?: number; width?: number }
}
/** Modes by id. What counts as false is not active. */
export type ActiveModes = Readonly<Record<string, unknown>>
interface Override {
  modeIds?: readonly string[]
  isHiddenByModes?: boolean
}
interface Modes {
  definitions?: readonly ModeDefinition[]
  overrides?: readonly Override[]
  isHiddenByModes?: boolean
}
type Properties = Readonly<Record<string, DataItem | undefined>>

const { DEFAULT, HOVER, SCROLL, WIDTH } = sharedUtilities.siteConstants.COMP_MODES_TYPES
export const modesOf = (node: StructureNode): Modes => (node.modes ?? {}) as Modes

const getActiveModeData = ({ type }: ModeDefinition) => ({ modeType: type })
/** A component is always in one of these two, at one scroll position, and at one width. */
const groupOf = ({ type }: ModeDefinition): string => (type === DEFAULT ? HOVER : type)
const smallest = (definitions: readonly ModeDefinition[], field: 'scrollPos' | 'width') =>
  sortBy(definitions, [({ settings }) => settings?.[field] ?? 0])[0]

interface Shown {
  active: ActiveModes
  isMobile: boolean
  /** The mode that phones show when the default one is off. */
  mobileModeId: string | undefined
}
const choices: Readonly<Record<string, (all: readonly ModeDefinition[], shown: Shown) => ModeDefinition | undefined>> =
  {
    [HOVER](all, { active, isMobile, mobileModeId }) {
      const byDefault = all.find(({ type }) => type === DEFAULT)
      if (isMobile && !(byDefault && active[byDefault.modeId]))
        return all.find(({ modeId, type }) => (mobileModeId ? modeId === mobileModeId : type === HOVER))
      return all.find(({ modeId }) => active[modeId]) ?? byDefault ?? all[0]
    },
    [SCROLL]: (all, { active }) => all.find(({ modeId }) => active[modeId]) ?? smallest(all, 'scrollPos'),
    [WIDTH]: (all, { active }) => all.find(({ modeId }) => active[modeId]) ?? smallest(all, 'width'),
  }

function activeModesOf(node: StructureNode, shown: Omit<Shown, 'mobileModeId'>, properties: Properties): ActiveModes {
  const mobileModeId = properties[node.propertyQuery ?? '']?.['mobileDisplayedModeId']
  const chosen = Object.entries(groupBy(modesOf(node).definitions ?? [], groupOf)).flatMap(([group, all]) => {
    const choose = choices[group]
    return choose ? (choose(all, { ...shown, mobileModeId }) ?? []) : all.filter(({ modeId }) => shown.active[modeId])
  })
  return Object.fromEntries(chosen.map(definition => [definition.modeId, getActiveModeData(definition)]))
}

function resolveCompActiveModesRecursive(
  node: StructureNode,
  active: ActiveModes,
  isMobile = false,
  properties: Properties = {},
): ActiveModes {
  const children = sharedUtilities.dataUtils.getChildrenData(node) as StructureNode[]
  return Object.assign(
    {},
    activeModesOf(node, { active, isMobile }, properties),
    ...children.map(child => resolveCompActiveModesRecursive(child, active, isMobile, properties)),
  )
}

/** The modes that go when one of this type comes. */
const rivals: Readonly<Record<string, string>> = {
  [SCROLL]: SCROLL,
  [WIDTH]: WIDTH,
  [DEFAULT]: HOVER,
  [HOVER]: DEFAULT,
}
/** Callers have its definition, or only its id. */
type Mode = ModeDefinition | string | null
function getActiveModesForActivationChange(
  definitions: readonly ModeDefinition[],
  active: ActiveModes,
  modeOn?: Mode,
  modeOff?: Mode,
): ActiveModes {
  const modes: Record<string, unknown> = { ...active }
  const [on, off] = [modeOn, modeOff].map(mode =>
    typeof mode === 'string' ? definitions.find(({ modeId }) => modeId === mode) : mode,
  )
  const rivalsOf = ({ type }: ModeDefinition) => definitions.filter(other => other.type === rivals[type])
  if (on) {
    for (const { modeId } of rivalsOf(on)) delete modes[modeId]
    modes[on.modeId] = getActiveModeData(on)
  }
  if (off) {
    delete modes[off.modeId]
    // The first of the same kind takes its place, unless another one has come.
    const [next] = on?.type === off.type ? [] : rivalsOf(off)
    if (next) modes[next.modeId] = getActiveModeData(next)
  }
  return modes
}

function getModeChanges(before: ActiveModes, after: ActiveModes): Record<string, boolean> {
  const ids = Object.keys({ ...before, ...after })
  return Object.fromEntries(
    ids.filter(id => Boolean(before[id]) !== Boolean(after[id])).map(id => [id, Boolean(after[id])]),
  )
}

type PointerTo = (pointer: Pointer) => Pointer
interface StructurePointers {
  componentStructure: { getModes: PointerTo; getModesDefinitions: PointerTo }
}
/** Whether a component is still seen in any mode of its container once it is hidden in this one. */
function isCompVisibleAfterRemovalFromMode(
  { componentStructure }: StructurePointers,
  dal: Pick<JsonDal, 'get'>,
  comp: Pointer,
  container: Pointer,
  removedFrom: string,
): boolean {
  const modes: Modes | undefined = dal.get(componentStructure.getModes(comp))
  if (!modes) return true
  const isHiddenIn = (id: string): boolean | undefined =>
    id === removedFrom ||
    modes.overrides?.find(({ modeIds }) => modeIds?.length === 1 && modeIds[0] === id)?.isHiddenByModes
  const definitions: ModeDefinition[] = dal.get(componentStructure.getModesDefinitions(container)) ?? []
  const kindOf = (definition: ModeDefinition): string => (choices[groupOf(definition)] ? groupOf(definition) : '')
  return Object.values(groupBy(definitions, kindOf)).every(group =>
    group.some(({ modeId }) => (modes.isHiddenByModes ? isHiddenIn(modeId) === false : !isHiddenIn(modeId))),
  )
}

export const modesUtils = {
  getActiveModeData,
  getModeChanges,
  resolveCompActiveModesRecursive,
  getActiveModesForActivationChange,
  isCompVisibleAfterRemovalFromMode,
  getActiveComponentModeIds: (active: ActiveModes, definitions: readonly ModeDefinition[]): Record<string, true> =>
    Object.fromEntries(
      definitions.filter(({ modeId }) => Object.hasOwn(active, modeId)).map(({ modeId }) => [modeId, true]),
    ),
}
