// The base class of our custom elements. Each element lays itself out when it enters the document and when its size
// changes.
import { parseJson } from '../helpers/records'
import type { Scheduler } from './scheduler'

/** How long an element must keep its size before we request a picture for the new size, in milliseconds. */
const REST = 250

/** Creates the base class. All its elements share one `ResizeObserver`. */
export function createBaseElement(scheduler: Scheduler) {
  const owners = new Map<Element, QuvElement>()
  const sizes =
    'ResizeObserver' in window
      ? new ResizeObserver(changes => {
          changes.forEach(({ target }) => owners.get(target)?.reLayout())
          // This frame isn't drawn yet. In the next one, the visitor would have seen the picture in its old size.
          scheduler.flush()
        })
      : // Without it, the elements only follow the size of the window.
        undefined
  const followers = new Set<QuvElement>()
  let sharpest = devicePixelRatio
  addEventListener('resize', () => {
    // When the visitor zooms in or moves the window to a sharper screen, all elements need sharper pictures. After
    // zooming out, the pictures they already have are good enough.
    const needsMore = devicePixelRatio > sharpest
    if (needsMore) sharpest = devicePixelRatio
    for (const element of needsMore || !sizes ? owners.values() : followers) element.reLayout()
  })

  class QuvElement extends HTMLElement {
    private watched: Element[] = []
    private readonly childList = new MutationObserver(() => this.reLayout())
    private rest = 0
    private readonly task = (): void => {
      clearTimeout(this.rest)
      if (this.isConnected) this.layOut()
    }

    connectedCallback(): void {
      this.observeResize(this)
      this.reLayout()
    }
    disconnectedCallback(): void {
      scheduler.clear(this.task)
      clearTimeout(this.rest)
      followers.delete(this)
      this.unobserveChildren()
      this.forget([this])
    }
    /** Ignores the first value of an attribute, since `connectedCallback` lays the element out anyway. */
    attributeChangedCallback(_: string, before: string | null, now: string | null): void {
      if (before !== null && before !== now) this.reLayout()
    }

    reLayout(): void {
      scheduler.measure(this.task)
    }
    /** Measures the element. Subclasses must pass everything that changes the document to `scheduler.mutate`. */
    layOut(): void {}
    /**
     * Runs a task that loads a picture. If a picture is already shown, the task waits until the size has settled.
     * Otherwise, resizing the window would request a new picture in every frame.
     */
    load(isShown: boolean | undefined, task: () => void): void {
      const late = (): void => void (this.isConnected && task())
      if (isShown) this.rest = window.setTimeout(() => scheduler.measure(late), REST)
      else task()
    }

    /**
     * Lays the element out again when children of `node` are added or removed. `subtree` includes deeper descendants.
     */
    observeChildren(node: Element, subtree = false): void {
      this.childList.observe(node, { childList: true, subtree })
    }
    /**
     * Lays the element out again when one of these elements changes its size. Replaces the elements of the last call.
     */
    observeSizes(elements: Element[]): void {
      const [before, now] = [new Set(this.watched), new Set(elements)]
      this.forget(this.watched.filter(element => !now.has(element)))
      for (const element of elements) if (!before.has(element)) this.observeResize(element)
      this.watched = elements
    }
    observeWindowResize(): void {
      followers.add(this)
    }
    unobserveChildren(): void {
      this.childList.disconnect()
      this.observeSizes([])
    }

    private observeResize(element: Element): void {
      owners.set(element, this)
      sizes?.observe(element)
    }
    private forget(elements: Element[]): void {
      for (const element of elements) {
        owners.delete(element)
        sizes?.unobserve(element)
      }
    }
  }
  return QuvElement
}
export type BaseElement = ReturnType<typeof createBaseElement>

/** Reads a record that a component wrote as JSON. Returns `undefined` if the text is not valid JSON. */
export const recordIn = <T>(text: string | undefined): T | undefined => parseJson(text) as T | undefined

/**
 * The element with this id, from which a background layer takes its width. Without such an element, the layer itself.
 */
export const containerOf = (element: HTMLElement, id: string | undefined): HTMLElement =>
  (id && document.getElementById(id)) || element
