// A mixin for layers over the page, such as popups. While one is open, the focus stays in it, and the page behind
// doesn't react or scroll.

import { giveFocus } from '../helpers/visitor/giveFocus'
import { showsFocus } from '../helpers/visitor/keyFocus'
import { defineMixin } from './defineComponent'
import { markNew } from './lateClicks'
import { cyclicTabbingMixin } from './tabbing'

/** The functions of the page that a layer needs. */
interface PageBehind {
  registerToEscapeKey(listener: { onEscapeKey(): void }): void
  unRegisterKeys(listener: object): void
  setSiteScrollingBlocked(blocker: object, isBlocked: boolean): void
}

/** The layers for which a part of the page rests. They can close in any order. */
const layersOver = new WeakMap<HTMLElement, Set<object>>()

/**
 * Nobody reaches the parts of the page below an open layer, with screen readers neither, until the returned function is
 * called.
 */
export function letRest(others: readonly Element[], open: Element): () => void {
  const layer = {}
  const resting = (others as HTMLElement[]).filter(element => !element.inert || layersOver.get(element)?.size)
  const change = (isResting: boolean): void => {
    for (const element of resting) {
      const layers = layersOver.get(element) ?? new Set()
      layersOver.set(element, layers)
      if (isResting) layers.add(layer)
      else layers.delete(layer)
      element.inert = layers.size > 0
    }
  }
  change(true)
  markNew(open)
  return () => {
    change(false)
    markNew(...others)
  }
}

/** The component must have `onEscapeKey`, and call `openLayer` and `closeLayer` when it appears and disappears. */
export const modalLayerMixin = defineMixin({
  mixins: [cyclicTabbingMixin],
  given: {} as { window: PageBehind },
  members: {} as {
    opener: HTMLElement | null
    /** Where the visitor was on the page if nothing had the focus. */
    place?: HTMLElement | undefined
    wakePage?: () => void
    onEscapeKey(): void
  },

  openLayer(others: readonly Element[]) {
    this.opener = document.activeElement as HTMLElement | null
    this.place = this.opener === document.body ? placeBelow(this.refs['']) : undefined
    // Who closes it by a click beside it leaves the focus on the layer, as if he used keys.
    this.refs[''].addEventListener('pointerdown', () => (this.place = undefined), { once: true })
    this.wakePage = letRest(others, this.refs[''])
    this.props.window.setSiteScrollingBlocked(this, true)
    this.props.window.registerToEscapeKey(this)
  },
  closeLayer() {
    if (!this.wakePage) return
    this.props.window.unRegisterKeys(this)
    this.wakePage()
    this.props.window.setSiteScrollingBlocked(this, false)
    const { activeElement } = document
    this.opener?.focus?.({ preventScroll: true })
    // Who has closed it by a key would go on where the layer was: behind the end of the page. Others need no focus there,
    // and it would stop a slide show or open a hover box.
    if (this.place?.isConnected && activeElement && showsFocus(activeElement))
      giveFocus(this.place, { preventScroll: true })
    // A layer that came by itself has no opener. Where a field that was reached by Tab leaves with the focus, Safari
    // scrolls the page behind to its end.
    this.refs[''].querySelector(':focus')?.blur()
  },
})

/** What the visitor has clicked last, or his screen reader has reached. Otherwise, what the window shows. */
function placeBelow(layer: HTMLElement): HTMLElement | undefined {
  const marked = getSelection()?.anchorNode
  const element = marked instanceof Element ? marked : marked?.parentElement
  if (element && element !== document.body && !layer.contains(element)) return element as HTMLElement
  const shown = document.elementsFromPoint(innerWidth / 2, scrollY && innerHeight / 3)
  // A film or map would take the keys that scroll the page, so what is around it gets the focus.
  return (shown as HTMLElement[]).find(each => !layer.contains(each) && each.tabIndex < 0)
}
