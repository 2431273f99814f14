// Switches the mode of a hover box when the pointer, a finger or the focus reaches it.
import { getTabbaleElements } from '../../componentsCore'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { entersByTouch } from '../../helpers/visitor/touch'
import { isWritingIn } from '../../helpers/visitor/writing'
import type { Layouter } from '../../layout/layouter'
import { type Collection, value } from '../../model-runtime'
import { effect, isMobileView, items, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { compIdsByType, structure } from '../../view-model/structure/structure'
import { HOVER_BOX } from '.'
import { changeParts } from './movement'

interface Box {
  id: string
  /** The mode that it shows while it is hovered. */
  modeId: string
}
const mounted = items('ComponentsRenderAspect/compRefs') as Collection<{
  handleAction?(name: string, event: Event): void
}>
const activeModes = items('activeModes')
/** The hover boxes of the page. Phones have none: they show one fixed mode. */
const boxes = value(($): readonly Box[] =>
  ($(isMobileView) ? [] : ($(compIdsByType, HOVER_BOX) ?? [])).flatMap(id => {
    const definitions = Object.values($(structure, id)?.modes?.definitions ?? {}) as { modeId: string; type: string }[]
    const hover = definitions.find(({ type }) => type === 'HOVER')
    return hover && $(mounted, id) ? [{ id, modeId: hover.modeId }] : []
  }),
)

/** The elements of the boxes, each with a function that switches its hover mode off and removes the listeners. */
const followed = kept(() => new Map<HTMLElement, () => void>())
const following = effect(followBoxes, $ => [$(boxes)])
function followBoxes(this: ViewerSite, all: readonly Box[]): void {
  const known = this.$read(followed)
  const former = new Set(known.keys())
  for (const box of all) {
    const element = document.getElementById(box.id)
    if (element && !former.delete(element)) known.set(element, follow(this, element, box))
  }
  // No event tells that the pointer has left a removed box. Without this, its page would come back with the hover mode
  // still on.
  for (const element of former) {
    known.get(element)!()
    known.delete(element)
  }
}

function follow(site: ViewerSite, element: HTMLElement, { id, modeId }: Box): () => void {
  // The pointer may have been here before this code.
  let isHovered = Boolean(site.$read(activeModes, modeId))
  const show = (isOn: boolean): void => {
    if (isOn === isHovered) return
    isHovered = isOn
    // With lower content, as of an application, the box would shrink away from under the pointer, and flicker.
    element.style.minHeight = isOn ? `${element.offsetHeight}px` : ''
    const act = (): void => site.updateActiveModes(modeId, isOn)
    if (element.isConnected) changeParts(site, { id, element }, act)
    else act()
  }
  const listeners = new AbortController()
  const { signal } = listeners
  // These listeners come first, because they note the parts that the box shows before it changes.
  followFingers(site, { id, element }, signal)
  // Every component with a hover mode follows the mouse. After a tap, browsers tell of a mouse that has left, and the box
  // would close again. So only site code hears of it.
  const tellCode = (event: Event): void => {
    if (event.target !== element) return
    event.stopImmediatePropagation()
    site.$read(mounted, id)?.handleAction?.(event.type, event)
  }
  for (const name of ['mouseenter', 'mouseleave']) element.addEventListener(name, tellCode, { capture: true, signal })
  let isTouched = false
  element.addEventListener(
    'pointerenter',
    event => {
      isTouched = entersByTouch(event)
      show(true)
    },
    { signal },
  )
  // Screen readers and voice control press what they read, without a pointer. A tap from before there was a viewer is
  // repeated, but only its click.
  element.addEventListener('click', () => show(true), { signal })
  // What opens a window over the page must still be there to hear its answer.
  const leave = (): void => void (element.closest('[inert]') || hasPopup(site, element) || show(false))
  // After a tap the finger or pen leaves, but the box stays open. What he writes would be lost with the part that holds it.
  const stays = ({ pointerType }: PointerEvent): boolean =>
    (isTouched && pointerType !== 'mouse') || isWritingIn(element)
  element.addEventListener('pointerleave', event => stays(event) || leave(), { signal })
  const leaveOutside = ({ target }: Event): unknown => element.contains(target as Node | null) || leave()
  document.addEventListener('pointerdown', leaveOutside, { signal })
  // No other event tells that the focus has left a frame. It is heard first, since the focused part may disappear.
  const followOutside = (event: Event): unknown => element.matches(':hover') || leaveOutside(event)
  document.addEventListener('focusin', followOutside, { capture: true, signal })
  // Without a link or button in its usual mode, the Tab key would never reach those that only the other mode has.
  if (!isHovered && !getTabbaleElements(element).length) element.tabIndex = 0
  followFocus(element, isOn => (isOn ? show(true) : leave()), signal)
  return () => {
    show(false)
    listeners.abort()
  }
}

/** Whether an application in the box has opened a popup. The page beside a popup can be used, so the pointer leaves the box. */
const hasPopup = (site: ViewerSite, element: HTMLElement): boolean =>
  Object.values(site.$model.tpaPostMessageAspect.popups).some(({ popupData }) =>
    element.contains(document.getElementById(popupData.origCompId)),
  )

/**
 * The focused element may belong to the other mode, and disappear when the box opens. Then an element of the new mode
 * gets the focus. Otherwise the visitor could never get past the box with the Tab key.
 */
function followFocus(element: HTMLElement, show: (isOn: boolean) => void, signal: AbortSignal): void {
  let isOpening = false
  element.addEventListener(
    'focusin',
    ({ target, relatedTarget: before }) => {
      // A link to a place on the page moves the focus, too. Who has clicked it has a pointer to open the box.
      if (!showsFocus(target as Element)) return
      isOpening = true
      show(true)
      isOpening = false
      if ((target as Element).isConnected) return
      const isBackwards =
        before instanceof Node && (element.compareDocumentPosition(before) & Node.DOCUMENT_POSITION_FOLLOWING) > 0
      element.tabIndex = -1
      const next = getTabbaleElements(element).at(isBackwards ? -1 : 0) ?? element
      next.focus()
    },
    { signal },
  )
  element.addEventListener(
    'focusout',
    ({ relatedTarget }) => {
      if (!isOpening && !element.matches(':hover') && !element.contains(relatedTarget as Node | null)) show(false)
    },
    { signal },
  )
}

/**
 * The tap that opens a box also clicks what has just appeared under the finger. That click is dropped, so that a link
 * in the box needs a second tap.
 */
function followFingers(
  site: ViewerSite,
  { id, element }: { id: string; element: HTMLElement },
  signal: AbortSignal,
): void {
  const partsNow = (): readonly string[] => site.$read(structure, id)?.components ?? []
  let former: readonly string[] | undefined
  element.addEventListener(
    'pointerenter',
    event => {
      former = entersByTouch(event) ? partsNow() : undefined
    },
    { signal },
  )
  element.addEventListener(
    'click',
    event => {
      const newcomers = former ? partsNow().filter(part => !former!.includes(part)) : []
      former = undefined
      if (!newcomers.some(part => document.getElementById(part)?.contains(event.target as Node))) return
      event.preventDefault()
      event.stopPropagation()
    },
    { capture: true, signal },
  )
}

const boxLayout: Layouter = {
  types: [HOVER_BOX],
  measure: ({ id, node, measures }) => void (measures.minHeight[id] = Number.parseFloat(node.style.minHeight) || 0),
}

export default part({ effects: [following], layouters: [boxLayout] })
