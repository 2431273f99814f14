// Repeats a click from before the viewer was there, which nobody has answered. On phones it is often the one on the menu.
// With a mouse, it is often the pointer that rests on the menu already.
import { isSecondClick } from '../../componentsCore/lateClicks'
import { decoded } from '../../helpers/addresses/address'
import type { FeskInstance } from '../../view-model'
import { data } from '../../view-model/data/data'
import { neighbour } from '../../view-model/structure/neighbours'

/** After so many milliseconds the visitor doesn't expect an answer any more. */
const PATIENCE = 10_000
/** The browser follows links and fills fields, and the page itself sends forms. */
const answered = '[href]:not([href^="javascript:"]), form, input, label, select, textarea, summary, audio, video'

export function answerEarlyClick({ performance, earlyClicks }: Window): void {
  // A double click is one click: the second would undo what the first turns on.
  const click = earlyClicks?.splice(0).findLast(click => !isSecondClick(click))
  const [adoption] = performance.getEntriesByName('hydrate complete')
  if (!click || !adoption || adoption.startTime - click.timeStamp > PATIENCE) return
  // Meanwhile, site code may have replaced the words that were clicked.
  const around = click.around as Element[] | undefined
  const target = around?.find(({ isConnected }) => isConnected) ?? (click.target as Element)
  // What others have put beside the site answers for itself.
  if (target.closest('#SITE_CONTAINER') && !target.closest(answered))
    target.dispatchEvent(new MouseEvent('click', click))
}

/**
 * Browsers tell only once that the pointer has entered something. Without this, the list of a menu stayed closed for who
 * was there first, until he left the entry and came back. Nothing opens before the mouse moves: it may just lie there.
 */
export function answerEarlyPointer(window: Window): void {
  const entered = [...window.document.querySelectorAll(':hover')]
  const tell = ({ pointerType, clientX, clientY, target }: PointerEvent): void => {
    if (pointerType !== 'mouse') return
    for (const element of entered.filter(element => element.contains(target as Node))) {
      element.dispatchEvent(new PointerEvent('pointerenter', { pointerType, clientX, clientY }))
      element.dispatchEvent(new MouseEvent('mouseenter', { clientX, clientY }))
    }
  }
  if (entered.length) window.addEventListener('pointermove', tell, { capture: true, once: true })
}

/**
 * A link to an anchor that was clicked on the last page before the viewer was there: its address names the anchor's data
 * item, which browsers don't know. That of a link in a copy names the original.
 */
export function openAnchor({ location, scrollY }: Window, viewer: FeskInstance | null): void {
  const place = decoded(location.hash.slice(1))
  if (!viewer || !place || scrollY) return
  const isAnchor = viewer.$read(data.document_data, place)?.type === 'Anchor'
  if (isAnchor || neighbour(place, '', viewer.$read) !== place) viewer.$call('scrollToAnchor', place, true)
}
