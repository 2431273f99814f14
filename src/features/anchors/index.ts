// Anchors, to which links can lead, and notices about the anchor that the visitor has reached.
import { isFilled } from '../../helpers/records'
import { type Read, splice } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { answersFrom } from '../../view-model/lately'
import { compIdsByType } from '../../view-model/structure/structure'
import { tellEach } from '../../view-model/tellEach'
import type { ScrollCallbacks } from '../scrolling'
import { MENU } from './menu/types'
import * as model from './model'

export { anchorCompId } from './target'

interface ActiveAnchor {
  activeAnchorComp: { id: string }
}
interface AnchorListener {
  props: { id: string }
  onAnchorChange(anchor: ActiveAnchor): void
}

const requests = input('CompScrollHandlerAspect')
const colorObservers = input('VerticalAnchorsMenuAspect/autoColorObservers')
/**
 * Effects of the late code serve both kinds of listeners, so one of either kind is reason enough
 * to load it.
 */
const isAnybodyListening = ($: Read): boolean =>
  isFilled($(input('AnchorAspect/anchorChangeListeners'))) || $(colorObservers).length > 0

/**
 * An effect of the late code calls the function setActiveAnchor with the id of the reached anchor.
 * The function stores the anchor and passes it on to the listeners.
 */
export const anchors = feature({
  model,
  state: {
    activeAnchor: null as ActiveAnchor | null,
    anchorChangeListeners: {} as Record<string, AnchorListener['onAnchorChange']>,
  },
  setters: { setActiveAnchor: 'activeAnchor', setAnchorChangeListener: 'anchorChangeListeners/*' },
  // Menus highlight the current anchor. The code for that loads after the first render.
  wanted: ($): boolean =>
    ($(input('afterFirstClientRender')) && isAnybodyListening($)) || Boolean($(requests).compIdToScrollTo),
  // This code also carries out the requests in compIdToScrollTo, so a request makes it wanted even
  // before the first render is over.
  late: () => import('./late'),
  functions: {
    ...answersFrom(() => import('./answers'))('scrollToAnchor', 'setCompToScrollTo'),
    // A component that registers late is told the current anchor at once, rather than at the next
    // notice. Listeners are kept by the id in the props, so registering again under the same id
    // replaces the earlier one.
    registerComponentToAnchorChange({ props, onAnchorChange }: AnchorListener): void {
      this.setAnchorChangeListener(props.id, onAnchorChange)
      const { activeAnchor } = this.$model.AnchorAspect
      if (activeAnchor) onAnchorChange(activeAnchor)
    },
    // Only the id counts here; the callback isn't compared. The component must therefore pass the
    // id with which it registered.
    unregisterComponentToAnchorChange({ props }: AnchorListener): void {
      this.setAnchorChangeListener(props.id, undefined)
    },
    // This doesn't call itself: the inner setActiveAnchor is the setter, which takes the whole
    // record instead of an id. The state is set before the listeners are told, so one that reads
    // the model finds the new anchor.
    setActiveAnchor(id: string): void {
      const anchor = { activeAnchorComp: { id } }
      this.setActiveAnchor(anchor)
      tellEach(this, Object.values(this.$model.AnchorAspect.anchorChangeListeners), listener => listener(anchor))
    },
  },
})

/** Requests to scroll to a component that may not exist yet. */
export const compScrolling = feature({
  state: {
    compIdToScrollTo: undefined as string | undefined,
    scrollToCompCallback: undefined as ScrollCallbacks | undefined,
  },
  setters: { setCompIdToScrollTo: 'compIdToScrollTo', setScrollToCompCallback: 'scrollToCompCallback' },
})

/**
 * A picture whose brightness is still to be measured. It waits under rootId-compId, whereas
 * colorInfo joins the same ids with two bars.
 */
interface Picture {
  thumbnailImageUrl: string
  compId: string
  rootId: string
}
/** The state of the anchors menu: its observers, and the colours behind it. */
export const anchorsMenu = feature({
  state: {
    autoColorObservers: [] as (() => void)[],
    activeAnchorObservers: [] as (() => void)[],
    imagesToCheckColorOf: {} as Record<string, Picture>,
    colorInfo: {} as Record<string, { brightness?: number; alpha?: number }>,
  },
  setters: {
    setAutoColorObservers: splice('autoColorObservers/*'),
    setActiveAnchorObservers: splice('activeAnchorObservers/*'),
    setImagesToCheckColorOfItem: 'imagesToCheckColorOf/*',
    setImagesToCheckColorOf: 'imagesToCheckColorOf',
    setColorInfo: 'colorInfo/*',
  },
  // Both must hold: the first render in the browser is over, and the site has a component of the
  // menu's type.
  wanted: ($): boolean => $(input('afterFirstClientRender')) && $(compIdsByType, MENU) !== undefined,
  late: () => import('./menu/late'),
  props: () => import('./props'),
  packages: ['verticalAnchorsMenu'],
  withOwnProps: ['verticalAnchorsMenu'],
  afterFirstRender: ['verticalAnchorsMenu'],
})
