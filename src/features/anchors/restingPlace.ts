// Where a component will be once it has flown in.
import type { Read } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { type ScrollTarget, scrollTargetOf } from '../../view-model/structure/places'

/**
 * Where to scroll for a component, asked on arrival. One that still flies in says nothing of its place: the page would
 * follow it for a moment, and stop beside it.
 */
export function restingTargetOf($: Read, compId: string): ScrollTarget | undefined {
  const document = $(windowObject)?.document
  const element = document?.getElementById(compId)
  const moves = ({ effect }: Animation): boolean =>
    Boolean((effect as KeyframeEffect | null)?.target?.contains(element!))
  return element && document?.getAnimations?.().some(moves) ? undefined : scrollTargetOf($, compId)
}
