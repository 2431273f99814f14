// Tells the components in a popup that it scrolls. The window's own scrolling doesn't concern them.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import { getScrollDirection } from '../scrolling'

type Scrolled = Pick<Element, 'scrollLeft' | 'scrollTop' | 'scrollHeight' | 'clientHeight'>

export function tellPopupScroll(site: ViewerSite, popup: Scrolled): void {
  const { scrollLeft: x, scrollTop: y, scrollHeight, clientHeight } = popup
  const progressY = scrollHeight > clientHeight + 1 ? y / (scrollHeight - clientHeight - 1) : 0
  const { scrollPosition, scrollDirection, scrollListeners } = site.$model.PopupPageAspect
  const position = { x, y, progressY }
  const direction = getScrollDirection(position, scrollPosition, scrollDirection)
  site.$runInBatch(() => {
    site.setScrollPosition(position)
    site.setScrollDirection(direction)
    tellEach(site, Object.values(scrollListeners), listener => listener(position, direction))
  })
}
