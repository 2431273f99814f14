// Popups: who waits for their end, and who listens to their scrolling. What opens and draws them comes with the first one.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { isPrimaryPageAllowed, mainPageId } from '../../view-model/site/pages'
import { popupPageId, primaryPage } from '../../view-model/site/site'
import { getScrollDirection, type Direction, type Listener, type Position, type ScrollingComponent } from './scroll'
import { tellEach } from './tellEach'

/**
 * The answer is whatever the caller of `closePopupPageIfOpen` passes in. It goes through
 * unchecked, so a handler must cope with any value, `undefined` included.
 */
type CloseHandler = (answer: unknown) => void
interface State {
  registeredCloseHandlers: Record<string, CloseHandler | undefined>
  scrollPosition: Position
  scrollDirection: Direction
  scrollListeners: Record<string, Listener>
}
/**
 * The state is looked up anew on each call, so callers work with what the model holds at that
 * moment.
 */
const stateOf = (site: FeskInstance): State => site.$model['PopupPageAspect'] as State

export const popupPageAspect: Aspect<FeskInstance> = {
  name: 'PopupPageAspect',
  defaultModel: {
    registeredCloseHandlers: {}, popupIdToRender: null, scrollPosition: { x: 0, y: 0, progressY: 0 }, scrollDirection: '', scrollListeners: {},
    popupOpenedByPageLoad: {},
  },

  functionLibrary: {
    registerCloseHandler(this: FeskInstance, popupId: string, handler: CloseHandler): void {
      this.setCloseHandler(popupId, handler)
    },
    /** Back to the page below, where the visitor left it. Whoever waits for the popup gets the answer. */
    closePopupPageIfOpen(this: FeskInstance, answer: unknown): void {
      // Read before navigating, because the id is still needed afterwards to find the handler.
      // Without an open popup there is neither navigation nor an answer.
      const popupId = this.$read(popupPageId)
      if (!popupId) return
      // `anchorData` and `restoreScrollTo` are taken out, so that going back does not ask for
      // another scroll position.
      const { anchorData, restoreScrollTo, ...below } = this.$read(primaryPage) ?? {}
      // If the page below may not be shown, the visitor lands on the main page instead.
      this.$call('navigateTo', this.$read(isPrimaryPageAllowed) ? below : { pageId: this.$read(mainPageId) })
      const handler = stateOf(this).registeredCloseHandlers[popupId]
      if (!handler) return
      // The handler is removed before it runs. One that registers a new handler for the same popup
      // would otherwise lose it again.
      this.setCloseHandler(popupId, undefined)
      // Goes through `tellEach` although there is one handler, so that an error in it is reported
      // and does not reach whoever closed the popup.
      tellEach(this, [handler], tell => tell(answer))
    },
    registerToPopupScroll(this: FeskInstance, { props, onScroll }: ScrollingComponent): void {
      this.setScrollListener(props.id, onScroll)
    },
    unregisterToPopupScroll(this: FeskInstance, { props }: ScrollingComponent): void {
      this.setScrollListener(props.id, undefined)
    },
  },

  init(instance, { eventsManager }) {
    eventsManager.on('popupScroll', ({ target }: { target: Element }) => {
      const { scrollLeft: x, scrollTop: y, scrollHeight, clientHeight } = target
      // The condition keeps the divisor above zero. With a scroll height of 2001, a client height
      // of 1000 and y at 500, progress is 500 / 1000 = 0.5. Content that fits its frame stays at
      // 0.
      const progressY = scrollHeight > clientHeight + 1 ? y / (scrollHeight - clientHeight - 1) : 0
      // The previous position must be read before the setters below run, since the direction comes
      // from comparing old and new.
      const { scrollPosition, scrollDirection, scrollListeners } = stateOf(instance)
      const position = { x, y, progressY }
      const direction = getScrollDirection(position, scrollPosition, scrollDirection)
      instance.$runInBatch(() => {
        instance.setScrollPosition(position)
        instance.setScrollDirection(direction)
        tellEach(instance, Object.values(scrollListeners), listener => listener(position, direction))
      })
    })
  },
}
