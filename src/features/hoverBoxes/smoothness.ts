// CSS transitions for a change of mode: colours of parts that both modes show, and the scale of background pictures.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import { compDesign } from '../../view-model/structure/component'

const ends = new WeakMap<HTMLElement, ReturnType<typeof setTimeout>>()
/** Sets a transition on the element, and removes it when it has ended. */
function change(element: HTMLElement, transition: string, seconds: number): void {
  clearTimeout(ends.get(element))
  element.style.transition = transition
  ends.set(
    element,
    setTimeout(() => element.style.removeProperty('transition'), seconds * 1000),
  )
}

const fading = new WeakSet<HTMLElement>()
/** Colours change as long as the part moves. Elements whose skin has its own transition keep that one. */
export function fadeColors(element: HTMLElement, { duration = 0, delay = 0 }: AnimationBehavior): void {
  const timing = `${duration}s cubic-bezier(0.42, 0, 0.58, 1) ${delay}s`
  const layers = [element, ...element.querySelectorAll<HTMLElement>(`[id^="${CSS.escape(element.id)}"]`)].filter(
    layer => fading.has(layer) || getComputedStyle(layer).transitionDuration === '0s',
  )
  for (const layer of layers) {
    fading.add(layer)
    change(layer, `background-color ${timing}, color ${timing}`, duration + delay)
  }
}

interface DataChange {
  name?: string
  params?: { duration?: number }
}
/** Animates the background's scale if its design asks for that. */
export function zoomBackground(site: ViewerSite, id: string): void {
  const changes = compDesign(id, site.$read)?.['dataChangeBehaviors'] as readonly DataChange[] | undefined
  const seconds = changes?.find(({ name }) => name === 'Scale')?.params?.duration
  const picture = document.getElementById(`${id}backdropmedia`)
  if (seconds && picture) change(picture, `transform ${seconds}s`, seconds)
}
