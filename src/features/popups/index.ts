// Popups: callbacks for their end and for their scrolling. The code that opens and draws them loads with the first one.
import type { Read } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { isPrimaryPageAllowed, mainPageId } from '../../view-model/site/pages'
import { pageOnly, popupPageId, primaryPage } from '../../view-model/site/site'
import { tellEach } from '../../view-model/tellEach'
import type { Direction, Listener, Position, ScrollingComponent } from '../scrolling'
import type { PopupBehavior } from './opening'

type CloseHandler = (answer: unknown) => void

const behaviors = input('BehaviorsAspect/behaviorsToExecute')
const isAskedFor = ($: Read): boolean => Object.values($(behaviors)).some(({ name }) => name === 'openPopup')

export const popups = feature({
  state: {
    registeredCloseHandlers: {} as Record<string, CloseHandler | undefined>,
    popupIdToRender: null as string | null,
    scrollPosition: { x: 0, y: 0, progressY: 0 } as Position,
    scrollDirection: '' as Direction,
    scrollListeners: {} as Record<string, Listener>,
    popupOpenedByPageLoad: {} as Record<string, boolean>,
    /** Popups that open by themselves, one after the other. Their delays have ended. */
    duePopups: [] as readonly PopupBehavior[],
  },
  setters: {
    setCloseHandler: 'registeredCloseHandlers/*',
    setPopupIdToRender: 'popupIdToRender',
    setScrollPosition: 'scrollPosition',
    setScrollDirection: 'scrollDirection',
    setScrollListener: 'scrollListeners/*',
    setPopupOpenedByPageLoad: 'popupOpenedByPageLoad/*',
    setAllPopupOpenedByPageLoad: 'popupOpenedByPageLoad',
    setDuePopups: 'duePopups',
  },

  functions: {
    registerCloseHandler(popupId: string, handler: CloseHandler): void {
      this.setCloseHandler(popupId, handler)
    },
    /** Closes the popup. The page below stays where it was, and the popup's callback gets the answer. */
    closePopupPageIfOpen(answer: unknown): void {
      const popupId = this.$read(popupPageId)
      if (!popupId) return
      const below = this.$read(isPrimaryPageAllowed)
        ? pageOnly(this.$read(primaryPage))
        : { pageId: this.$read(mainPageId) }
      this.$call('navigateTo', below)
      this.$call('tellPopupOpener', popupId, answer)
    },
    /** The popup is closed, or the visitor has given up its log-in. */
    tellPopupOpener(popupId: string, answer?: unknown): void {
      const handler = this.$model.PopupPageAspect.registeredCloseHandlers[popupId]
      if (!handler) return
      this.setCloseHandler(popupId, undefined)
      tellEach(this, [handler], tell => tell(answer))
    },
    registerToPopupScroll({ props, onScroll }: ScrollingComponent): void {
      this.setScrollListener(props.id, onScroll)
    },
    unregisterToPopupScroll({ props }: ScrollingComponent): void {
      this.setScrollListener(props.id, undefined)
    },
  },

  // A click on a link to a popup also loads this code.
  wanted: ($): boolean => Boolean($(popupPageId)) || isAskedFor($),
  isMissed: () => true,
  late: () => import('./late'),
  props: () => import('./props'),
  packages: ['popupContainer', 'popupCloseTextButton', 'wysiwyg.viewer.components.PopupCloseIconButton'],
})
