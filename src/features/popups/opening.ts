// Opens popups by themselves, as the owner has set: when a page loads, or after another event.
import { isFilled } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, isMobileView, items, type ViewerSite } from '../../view-model/input/inputModel'
import { memberDialog } from '../../view-model/site/members'
import { isPageAllowed } from '../../view-model/site/pages'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { popupPageId, primaryPageId } from '../../view-model/site/site'
import { isZoomOpened } from '../zoom'

export interface PopupBehavior {
  name?: string
  type?: string
  /** The page that the behavior comes from, or the master page. */
  compId?: string
  targetId: string
  action?: { name?: string }
  params?: { delay?: number; openInDesktop?: boolean; openInMobile?: boolean }
}
type Behaviors = Readonly<Record<string, PopupBehavior>>

const isInEditor = ($: Read): boolean => $(effectiveRenderFlags).componentViewMode === 'editor'
const opened = items('PopupPageAspect/popupOpenedByPageLoad')

/**
 * Whether the popup can open now. Only one is open at a time, those for page loads open once, and each is limited to
 * some devices. Nobody is asked to log in for a popup that he hasn't asked for.
 */
function mayOpen($: Read, { targetId, action, params = {} }: PopupBehavior): boolean {
  if ($(popupPageId) || $(isZoomOpened) || !isPageAllowed($, targetId)) return false
  if (action?.name === 'load' && $(opened, targetId)) return false
  return Boolean($(isMobileView) ? params.openInMobile : params.openInDesktop)
}

const queue = input('BehaviorsAspect/behaviorsToExecute')
export const requestedPopups = effect(openPopups, $ => {
  const waiting = Object.entries(($(queue) ?? {}) as Behaviors).filter(
    ([, { type, name }]) => type === 'site' && name === 'openPopup',
  )
  return waiting.length > 0 && !isInEditor($) && [Object.fromEntries(waiting)]
})

function openPopups(this: ViewerSite, behaviors: Behaviors): void {
  for (const [key, behavior] of Object.entries(behaviors)) {
    const wait = (): void => this.setDuePopups([...this.$model.PopupPageAspect.duePopups, behavior])
    const delay = 1000 * (Number(behavior.params?.delay) || 0)
    if (mayOpen(this.$read, behavior)) setTimeout(() => whenFree(this, wait), delay)
    this.registerBehaviorToExecute(key, undefined)
  }
}

const modals = input('tpaPostMessageAspect/modals')
const isNavigating = input('NavigationBaseAspect/navigationInteractedStarted')
const failed = input('NavigationBaseAspect/failedNavigation')
/**
 * A popup would take the place of a page that the visitor has asked for, and that is still loading or has a button to try
 * again. Behind the log-in, or behind an application's modal window, it would take the focus from the field that he writes
 * in.
 */
const isOccupied = value($ => {
  const isOnHisWay = $(isNavigating) || ($(failed) && !$(failed)?.isUnasked)
  return Boolean(isOnHisWay || $(memberDialog) || isFilled($(modals)))
})

function whenFree(site: ViewerSite, act: () => void): void {
  const page = site.$read(windowObject)?.document
  const lookAgain = (): void => void setTimeout(() => whenFree(site, act), 1000)
  // Nobody sees a popup behind a film in full screen, and the page would lose its place.
  if (page?.fullscreenElement && page.fullscreenElement !== page.documentElement)
    return page.addEventListener('fullscreenchange', lookAgain, { once: true })
  if (site.$read(isOccupied)) {
    const end = site.$watch(isOccupied, () => {
      if (site.$read(isOccupied)) return
      end()
      // Who closes the log-in is led to a page right after it.
      setTimeout(() => whenFree(site, act))
    })
    return
  }
  // What the visitor writes into a form would go on in the popup, and be lost.
  // While he looks something up in another window, his field stays the active one, but it has no focus.
  const field = page?.activeElement
  // A frame keeps the focus until the next click elsewhere. But browsers tell whether he has pressed a key or clicked in
  // the last seconds, in frames too.
  if (field?.localName === 'iframe' && navigator.userActivation?.isActive) return lookAgain()
  if (!field?.matches(':read-write')) return act()
  // A field loses the focus as soon as the button below it is pressed. A popup would catch the rest of that click.
  field.addEventListener('blur', lookAgain, { once: true })
}

const duePopups = input('PopupPageAspect/duePopups')
/** Opens the next popup as soon as the visitor has closed what is open. It is forgotten if he has left its page. */
export const nextPopup = effect(openNextPopup, $ => {
  const [next] = $(duePopups)
  return next && !$(popupPageId) && !$(isZoomOpened) && [next, $(primaryPageId)]
})

function openNextPopup(this: ViewerSite, behavior: PopupBehavior, pageId: string | undefined): void {
  const { compId, targetId } = behavior
  const isStillThere = compId === 'masterPage' || compId === pageId
  if (!isStillThere || !mayOpen(this.$read, behavior)) return forgetPopup.call(this, behavior)
  this.setPopupOpenedByPageLoad(targetId, true)
  this.$call('navigateTo', { pageId: targetId, isUnasked: true })
}

/** Until a popup is open, it stays the first one. Another would take its place. */
export const openedPopup = effect(forgetPopup, $ => {
  const [next] = $(duePopups)
  return next && $(popupPageId) === next.targetId && [next]
})

function forgetPopup(this: ViewerSite, behavior: PopupBehavior): void {
  this.setDuePopups(this.$model.PopupPageAspect.duePopups.filter(due => due !== behavior))
}

/** While the page is being edited, popups don't open. Afterwards they open again. */
export const forgottenPopups = effect('setAllPopupOpenedByPageLoad', $ => isInEditor($) && [{}])
