// What all elements of the page share: each lays itself out when it comes into the document, and when a size changes.
import { parseJson } from '../helpers/records'
import type { Scheduler } from './scheduler'

/** How long a box must stay as it is before its picture follows. */
const REST = 250

/** One observer tells all of them. */
export function createBaseElement(scheduler: Scheduler) {
  const owners = new Map<Element, QuvElement>()
  const sizes = new ResizeObserver(changes => changes.forEach(({ target }) => owners.get(target)?.reLayout()))
  const followers = new Set<QuvElement>()
  let sharpest = devicePixelRatio
  addEventListener('resize', () => {
    // The visitor zoomed in, or went to a finer screen. The way back needs no smaller pictures.
    const needsMore = devicePixelRatio > sharpest
    if (needsMore) sharpest = devicePixelRatio
    for (const element of needsMore ? owners.values() : followers) element.reLayout()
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
    /** The first setting of an attribute comes before the element is in the document. */
    attributeChangedCallback(_: string, before: string | null, now: string | null): void {
      if (before !== null && before !== now) this.reLayout()
    }

    reLayout(): void {
      scheduler.measure(this.task)
    }
    /** Runs among the reads of a frame. What it writes it hands to the scheduler. */
    layOut(): void {}
    /** While a window is dragged, each frame would ask for another picture. One that shows already waits for the last. */
    load(isShown: boolean | undefined, task: () => void): void {
      const late = (): void => void (this.isConnected && task())
      if (isShown) this.rest = window.setTimeout(() => scheduler.measure(late), REST)
      else task()
    }

    /** The node's own children, or all that stands in it: one more, or one less. */
    observeChildren(node: Element, subtree = false): void {
      this.childList.observe(node, { childList: true, subtree })
    }
    /** Follows the sizes of exactly these. */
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
      sizes.observe(element)
    }
    private forget(elements: Element[]): void {
      for (const element of elements) {
        owners.delete(element)
        sizes.unobserve(element)
      }
    }
  }
  return QuvElement
}
export type BaseElement = ReturnType<typeof createBaseElement>

/** A record that a component wrote as JSON. One that doesn't parse waits for the next writing. */
export const recordIn = <T>(text: string | undefined): T | undefined => parseJson(text) as T | undefined

/** What gives the width while a background scrolls with an effect. Without such an element the layer itself does. */
export const containerOf = (element: HTMLElement, id: string | undefined): HTMLElement =>
  (id && document.getElementById(id)) || element
