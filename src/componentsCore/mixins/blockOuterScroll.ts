// Lets an area of a component scroll without moving the page behind it.
import { defineMixin } from '../defineComponent'

/** Some wheels report lines, three at a time, instead of pixels. */
const LINE = 3
const PIXELS_PER_LINE = 10

/** Keeps the page still while the visitor scrolls an area, also when the area is at its end. */
export const blockOuterScrollMixin = defineMixin({
  blockOuterScroll(event: WheelEvent | TouchEvent) {
    event.stopPropagation()
    const area = event.currentTarget as HTMLElement
    const room = area.scrollHeight - area.offsetHeight
    if (!('deltaY' in event)) {
      // The browser handles touches: an area whose touches are cancelled at its end could never be scrolled back.
      area.style.overscrollBehavior = 'contain'
      if (room <= 0) event.preventDefault()
      return
    }
    const place = area.scrollTop + event.deltaY * (event.deltaY % LINE ? 1 : PIXELS_PER_LINE)
    if (place > 0 && place < room) return
    area.scrollTop = place <= 0 ? 0 : room
    event.preventDefault()
  },
})
