// Settings for accessibility: visible focus rings and reduced motion.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { answersFrom } from '../../view-model/lately'
import { isVisualFocusEnabled } from '../../view-model/site/site'

const RING = 'focus-ring'
const ringKeys = ['Escape', ' ', 'Tab', 'Home', 'End', 'ArrowRight', 'ArrowLeft', 'ArrowUp', 'ArrowDown']

/** Shows focus rings only to visitors who use the keyboard. */
export const visualFocus = feature({
  functions: { ...answersFrom(() => import('./answers'))('focusElement') },
  init(instance, { eventsManager }) {
    const document = instance.$read(windowObject)?.document
    if (!document) return
    let remembered: Element | null = null
    const hasRing = (target: unknown): target is Element => target instanceof Element && target.classList.contains(RING)
    const restore = () => {
      if (remembered && document.activeElement === remembered) remembered.classList.add(RING)
    }
    const handlers: Record<string, (event: KeyboardEvent & FocusEvent) => void> = {
      documentKeyUp({ altKey, ctrlKey, metaKey, key, target }) {
        if (!altKey && !ctrlKey && !metaKey && ringKeys.includes(key) && target instanceof Element)
          target.classList.add(RING)
      },
      documentBlur({ target }) {
        if (!hasRing(target)) return
        remembered = target
        target.classList.remove(RING)
      },
      documentFocus: restore,
      windowFocus: restore,
      windowBlur() {
        if (hasRing(document.activeElement)) remembered = document.activeElement
      },
    }
    for (const [name, handle] of Object.entries(handlers)) {
      eventsManager.on(name, (event: KeyboardEvent & FocusEvent) => {
        if (instance.$read(isVisualFocusEnabled)) handle(event)
      })
    }
  },
})

/** Whether the visitor's system asks for reduced motion. */
export const accessibility = feature({
  state: { prefersReducedMotion: false },
  setters: { setPrefersReducedMotion: 'prefersReducedMotion' },
  init(instance) {
    if (instance.$call('prefersReducedMotion')) instance.setPrefersReducedMotion(true)
  },
})
