// The interface with which site code and applications read and change components. It has no state of its own.
import { own } from '../../helpers/records'
import type { DataMapName } from '../../model-runtime'
import type { QueryField } from '../../model-runtime/constants'
import type { DataItem } from '../../page/records'
import { itemOf, runtimeData } from '../../view-model/data/data'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { structure } from '../../view-model/structure/structure'

type Fields = Readonly<Record<string, unknown>>
/**
 * What happens, paired with what is then done about it. The action's name is what
 * removeActionsAndBehaviors later searches for.
 */
interface ActionBehavior {
  action: Fields & { name: string }
  behavior: Fields
}

/** The changes of components, by data map and component. */
export type ManyChanges = Partial<Record<DataMapName, Record<string, Fields[]>>>

/**
 * Taken from what the factory returns, so a method added or changed there changes the interface,
 * too, and no second list has to be kept in step.
 */
type Api = ReturnType<typeof createRuntimeDataApi>
export interface RuntimeDataApi extends Api {}

export function createRuntimeDataApi(site: ViewerSite) {
  // Goes in two steps: the component's structure names its item under the given field, and that
  // item is then looked up in the data map. Where the lookup gives null, callers get undefined.
  const getter =
    (map: DataMapName, field: QueryField) =>
    (compId: string): DataItem | undefined =>
      itemOf(site.$read, map, site.$read(structure, compId)?.[field]) ?? undefined
  // Changes are pushed under the component's id, not under the id of the item that the getters
  // find.
  const setter =
    (map: DataMapName) =>
    (compId: string, change: Fields): void =>
      site.pushRuntimeEvent(map, compId, change)
  const getCompData = getter('document_data', 'dataQuery')
  const getCompProps = getter('component_properties', 'propertyQuery')
  const getCompDesign = getter('design_data', 'designQuery')
  const addActionsAndBehaviors = (compId: string, item: ActionBehavior): void =>
    site.pushRuntimeEvent('behaviors_data', compId, item)

  return {
    /** Asks for many changes at once: by data map and component, in their order. */
    changeMany(changes: ManyChanges): void {
      for (const map in changes) {
        // Changes that are already waiting for a component go before the new ones. With [a]
        // waiting and [b, c] asked for, the list handed on is [a, b, c], so a later change still
        // follows an earlier one. The joined list is written into the caller's own object.
        const waiting = site.$model.runtimeEvents?.data[map]
        const lists = changes[map as DataMapName]!
        for (const compId in lists) {
          const before = own(waiting, compId)
          if (before?.length) lists[compId] = [...before, ...lists[compId]!] as Fields[]
        }
        // One call for each data map, after the lists of all its components have been joined.
        site.setManyRuntimeEvents(map, lists)
      }
    },
    getCompData,
    getCompProps,
    getCompDesign,
    getTemplateCompProps: (compId: string) => getCompProps(templateIdOf(compId)),
    setCompData: setter('document_data'),
    setCompProps: setter('component_properties'),
    setCompDesign: setter('design_data'),
    updateCompStyle: setter('theme_data'),
    /** Without a new state, the component's state is removed. */
    updateCompState: (compId: string, current: Fields | undefined, next?: Fields): void =>
      site.updateRuntimeCompState(compId, next && { ...current, ...next }),
    handleBehavior: (behavior: object): void => site.pushBehaviorToHandle(behavior),
    addActionsAndBehaviors,
    removeActionsAndBehaviors(compId: string, actionName: string): void {
      const list = (site.$read(runtimeData.behaviors_data, compId) ?? []) as unknown as ActionBehavior[]
      // Takes out the first entry with this name; a further one of the same name stays. Without a
      // match the index is -1, and nothing is spliced.
      const index = list.findIndex(({ action }) => action.name === actionName)
      if (index >= 0) site.spliceCompRuntimeBehavior(compId, index, 1)
    },
    resetRuntimeForComp(compId: string): void {
      // All three items are looked up before the first reset. Resets go by the item's own id,
      // unlike the setters, and a component without one of the items skips that map.
      const items = {
        document_data: getCompData(compId),
        component_properties: getCompProps(compId),
        design_data: getCompDesign(compId),
      }
      for (const [map, item] of Object.entries(items)) if (item) site.setRuntimeForComp(map, item.id, undefined)
    },
    /** Registers a callback of site code for an event. It is called through its context. */
    registerComponentEvent(
      compId: string,
      { eventType, contextId, callbackId }: Record<'eventType' | 'contextId' | 'callbackId', string>,
    ): void {
      // The event's type becomes the action's name, so removeActionsAndBehaviors with the same
      // component and type finds this entry. The callback's id travels in the params, while the
      // target is the context.
      addActionsAndBehaviors(compId, {
        action: { type: 'comp', name: eventType, sourceId: compId },
        behavior: { name: 'runCode', type: 'widget', targetId: contextId, params: { callbackId, compId } },
      })
    },
    updateCompLayout: (): void => {},
    getPopupContext: (): void => {},
  }
}
