// Each script stands on the page as a component, with those who wait for it.
import { record } from '../../model-runtime'
import type { StructureNode } from '../../page/records'
import { input } from '../../view-model/input/inputModel'
import { ownedBy } from '../../view-model/structure/addedComponents'

export interface ScriptEntry {
  structure: Partial<StructureNode>
  props: { scriptData: object }
}
/**
 * An entry may be undefined, so readers have to check it before they use its `scriptName`.
 */
export type ScriptCallbacks = Record<string, { scriptName: string; callbackData: unknown } | undefined>

export const addedComponents = record($ => {
  const { scriptsMap, callbacksMap } = $(input('ExternalAspect'))
  // Keeps the order of the map. If `callback1` and `callback3` wait for "GOOGLE" and `callback2`
  // for "LINE", "GOOGLE" gets the data of the first and third. A script for which nobody waits
  // gets an empty list, and is still added.
  const callbacksOf = (name: string): unknown[] =>
    Object.values(callbacksMap).flatMap(entry => (entry?.scriptName === name ? [entry.callbackData] : []))
  const scripts = Object.entries(scriptsMap).map(([name, { structure, props }]) => [
    name, { structure, props: { scriptData: { ...props.scriptData, callbacks: callbacksOf(name) } } },
  ])
  return ownedBy('ExternalAspect', Object.fromEntries(scripts))
})
