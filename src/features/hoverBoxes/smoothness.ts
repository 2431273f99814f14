// What the browser changes by itself when a box shows its other look: colours of parts that stay, and how near a
// background picture is.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import { compDesign } from '../../view-model/structure/component'

const ends = new WeakMap<HTMLElement, ReturnType<typeof setTimeout>>()
/** For as long as the change takes. */
function change(element: HTMLElement, transition: string, seconds: number): void {
  clearTimeout(ends.get(element))
  element.style.transition = transition
  ends.set(element, setTimeout(() => element.style.removeProperty('transition'), seconds * 1000))
}

/** As slowly as the part moves. Parts whose look says how its colours change keep to that. */
export function fadeColors(element: HTMLElement, { duration = 0, delay = 0 }: AnimationBehavior): void {
  const timing = `${duration}s cubic-bezier(0.42, 0, 0.58, 1) ${delay}s`
  const layers = [element, ...element.querySelectorAll<HTMLElement>(`[id^="${CSS.escape(element.id)}"]`)]
    .filter(layer => ends.has(layer) || getComputedStyle(layer).transitionDuration === '0s')
  for (const layer of layers) change(layer, `background-color ${timing}, color ${timing}`, duration + delay)
}

interface DataChange {
  name?: string
  params?: { duration?: number }
}
/** The two looks have the same picture in two sizes. */
export function zoomBackground(site: ViewerSite, id: string): void {
  const changes = compDesign(id, site.$read)?.['dataChangeBehaviors'] as readonly DataChange[] | undefined
  const seconds = changes?.find(({ name }) => name === 'Scale')?.params?.duration
  const picture = document.getElementById(`${id}backdropmedia`)
  if (seconds && picture) change(picture, `transform ${seconds}s`, seconds)
}
