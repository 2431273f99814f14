// Lets containers of external packages animate their parts when they change their mode. A change that comes before the
// last one has ended turns its animations back.
import { animator } from '../features/animations/ability'
import type { Passage } from '../features/animations/passage'
import { suffixes } from '../features/hoverBoxes/movement'
import { callbacks, input, type ViewerSite } from '../view-model/input/inputModel'
import { type AnimationBehavior, movements } from '../view-model/structure/behaviors'
import { compTypes } from '../view-model/structure/structure'

interface Measures {
  top?: number
  left?: number
  width?: number
  height?: number
  rotationInDegrees?: number
}
type Done = () => unknown

/** The running animations of each container, by the part's id. */
const running = new Map<string, Map<string, Passage>>()

const behaviorOf = (site: ViewerSite, id: string, action: string): AnimationBehavior | undefined =>
  site.$read(movements, id)?.find(movement => movement.action === action)

/** Returns whether something moves. */
function move(
  site: ViewerSite,
  [containerId, id]: readonly [string, string],
  wish: AnimationBehavior | undefined,
  done: Done,
): boolean {
  const element = document.getElementById(id)
  const all = running.get(containerId) ?? new Map<string, Passage>()
  running.set(containerId, all)
  const started = all.get(id)
  if (started && started.direction < 0) started.play()
  else started?.reverse()
  if (started || !element || !wish) return Boolean(started)
  const end = (passage: Passage): void => {
    all.delete(id)
    passage.clear()
    if (!all.size) done()
  }
  all.set(id, site.$read(animator).animate([element], wish, { onComplete: end, onReverseComplete: end }))
  return true
}

export const handleModesInOutBehaviors = callbacks(
  (site, id, { removedIds = [], addedIds = [] }: Record<string, string[] | undefined>, done: Done = () => {}): void => {
    const moves = [
      ...removedIds.map(part => move(site, [id, part], behaviorOf(site, part, 'modeOut'), done)),
      ...addedIds.map(part => move(site, [id, part], behaviorOf(site, part, 'modeIn'), done)),
    ]
    if (!moves.includes(true)) queueMicrotask(done)
  },
)

const scroll = input('WindowScrollAspect/position')
export const handleModesTransitionBehaviors = callbacks(
  (
    site,
    id,
    keptIds: readonly string[],
    before: Readonly<Record<string, Measures | undefined>>,
    isFixed = false,
    done: Done = () => {},
  ): void => {
    const { top, left } = document.getElementById(id)?.getBoundingClientRect() ?? { top: 0, left: 0 }
    const scrolled = isFixed ? (site.$read(scroll)?.y ?? 0) : 0
    for (const part of keptIds) {
      const wish = behaviorOf(site, part, 'modeChange')
      const { rotationInDegrees: rotation = 0, ...place } = before[part] ?? {}
      const from = { ...place, rotation, top: (place.top ?? 0) + top - scrolled, left: (place.left ?? 0) + left }
      const name = `${wish?.name}${suffixes[site.$read(compTypes, part) ?? ''] ?? 'Scale'}`
      move(site, [id, part], wish && { ...wish, name, params: { from } }, done)
    }
  },
)
