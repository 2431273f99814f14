// Turns the server's markup into working components ("adopts" it) in small tasks: first the visible ones, then the
// others.
//
// Each component must still find the props with which the server rendered it. So if the model is about to change early,
// we adopt all remaining components first. If an event happens on a component that still waits, we adopt this component
// first, so that it gets the event.
import { hydrate, type VNode } from 'preact'
import type { Statics } from '../../componentsCore/definition'
import { nextTask } from '../../frames/nextTask'
import { type Binding, bindingOf, createFeskSiteElement, type Site } from './binding'
import { afterDrawing, flushSync } from './flushSync'
import { pairing } from './markup'
import { beginPairing, canLeave, endPairing, enter, leave, removeLeftover, servedProps, takeMissing } from './pairing'
import type { Place } from './places'
import { canWait, Waiting } from './waiting'

/** Events that need an adopted component. We listen in the capture phase, and so before the component does. */
const touches = [
  'pointerover',
  'pointerdown',
  'mousedown',
  'touchstart',
  'focusin',
  'keydown',
  'beforeinput',
  'input',
  'change',
  'click',
  'submit',
]

/** How long one task may take, in milliseconds. Between tasks, the browser can react to the visitor. */
const TASK = 8

/**
 * An element with two of the component library's own fields: its component `__c`, and its number `__v`. Copies of an element
 * have the same one, so the library knows that nothing has changed.
 */
type Drawn = VNode<any> & { __c?: unknown; __v?: unknown }

/** Adopts the visible parts of the page. `complete()` of the result adopts the rest. */
export function adopt(instance: Site, container: Element, onDone: () => void): Adoption {
  const adoption = new Adoption(bindingOf(instance), container, onDone)
  adoption.begin(createFeskSiteElement(instance))
  return adoption
}

export class Adoption {
  private readonly waiting = new Map<Place, { markup: Element; element?: Drawn; number?: unknown }>()
  private readonly document: Document
  private readonly done: Promise<void>
  private tellDone!: () => void
  private release = (): void => {}
  private isDrawing = false
  private isFirst = true
  private deadline = Infinity
  private touched: Node | undefined
  /** The element of the page that the visitor has opened. */
  private page: Node | null = null
  /** The place that is being adopted even if the time is up, and the element that was rendered while it waited. */
  private next: { place: Place; element: Drawn } | undefined

  constructor(
    private readonly binding: Binding,
    private readonly container: Element,
    /** Called immediately when the whole page is adopted. */
    private readonly onDone: () => void,
  ) {
    this.document = container.ownerDocument
    this.done = new Promise(resolve => (this.tellDone = resolve))
  }

  /** Adopts the parts of the page that are in the window, as far as one task can. */
  begin(page: VNode<any>): void {
    const { binding, container } = this
    const { $read, renderModel } = binding.site
    this.page = this.document.getElementById($read(renderModel.pageId) ?? '')
    this.deadline = performance.now() + TASK
    binding.adoption = this
    this.release = binding.site.$hold(() => void (this.isDrawing || afterDrawing(this.finish)))
    Object.assign(pairing, { enter, leave, servedProps, removeLeftover, takeMissing })
    try {
      beginPairing(page, container)
      this.draw(() => hydrate(page, container))
    } catch (error) {
      this.end()
      throw error
    }
    this.isFirst = false
    touches.forEach(name => this.document.addEventListener(name, this.touch, true))
  }

  /** Adopts the parts that wait, a few in each task. */
  async complete(): Promise<void> {
    while (this.binding.adoption === this) {
      await nextTask()
      if (this.waiting.size) this.adoptSome()
      else this.finish()
    }
    return this.done
  }

  /** Adopts all parts that still wait, in this task. */
  readonly finish = (): void => {
    if (this.binding.adoption !== this) return
    this.deadline = Infinity
    while (this.waiting.size) this.adoptFirst()
    this.end()
    this.onDone()
  }

  /** Whether this component keeps its server markup for now. */
  leaves(place: Place, element: VNode<any>): boolean {
    if (place === this.next?.place) {
      // Without the old component, the library creates a new one, which adopts the markup.
      this.next.element.__c = undefined
      this.next = undefined
      return false
    }
    if (this.waiting.has(place)) return true
    const type = element.type as Statics
    if (place.isTaken || !canWait.has(type) || type.drawsSeveral) return false
    if (!this.isFirst && performance.now() < this.deadline) return false
    const markup = this.document.getElementById(place.id)
    if (!markup || this.isNeeded(markup) || !canLeave(markup)) return false
    this.waiting.set(place, { markup })
    return true
  }

  wasLeft(place: Place, element: Drawn): void {
    const part = this.waiting.get(place)
    if (part) Object.assign(part, { element, number: element.__v })
  }

  /** Called when a waiting component was removed from the page together with its parent. */
  isGone(place: Place): void {
    this.waiting.delete(place)
  }

  private isNeeded(markup: Element): boolean {
    const { activeElement, defaultView } = this.document
    if (this.touched && markup.contains(this.touched)) return true
    if (!this.isFirst) return false
    if (activeElement !== this.document.body && markup.contains(activeElement)) return true
    // If one of the components around the page fails, we must know it now: then the server's page stays.
    if (performance.now() > this.deadline) return markup.contains(this.page)
    const { top, bottom, height } = markup.getBoundingClientRect()
    return !height || (top < defaultView!.innerHeight && bottom > 0)
  }

  private adoptSome(): void {
    this.deadline = performance.now() + TASK
    while (this.waiting.size && performance.now() < this.deadline) this.adoptFirst()
  }

  private adoptFirst(): void {
    this.adopt(this.waiting.keys().next().value!)
  }

  private adopt(place: Place): void {
    const { element, number } = this.waiting.get(place)!
    this.waiting.delete(place)
    const component = element?.__c
    if (!(component instanceof Waiting)) return
    // The library takes the number from an element that it couldn't draw. Without one, the element would count as new each
    // time that its parent renders: it would render again, and not move among its neighbours.
    element!.__v = number
    this.next = { place, element: element! }
    try {
      this.draw(() => component.forceUpdate())
    } catch (cause) {
      // The failed component keeps its server markup, and the others are still adopted.
      this.binding.site.$call('captureError', new Error(`The component ${place.id} could not be started.`, { cause }))
    }
  }

  private draw(act: () => void): void {
    this.isDrawing = true
    try {
      flushSync(act)
    } finally {
      endPairing()
      this.isDrawing = false
    }
  }

  private readonly touch = ({ target }: Event): void => {
    if (!(target instanceof Node)) return
    this.touched = target
    this.deadline = performance.now() + TASK
    for (const [place, { markup }] of this.waiting) if (markup.contains(target)) this.adopt(place)
    this.touched = undefined
  }

  /** Stops adopting. Components that aren't adopted by now keep their server markup. */
  end(): void {
    if (this.binding.adoption !== this) return
    touches.forEach(name => this.document.removeEventListener(name, this.touch, true))
    this.binding.adoption = undefined
    this.binding.tell()
    this.binding.tellOfMissingMarkup()
    this.release()
    this.tellDone()
  }
}
