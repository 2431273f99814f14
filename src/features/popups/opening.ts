// Popups that the site's owner set to open by themselves: when a page loads, or when something happens on it.
import { type Read } from '../../model-runtime'
import { effect, input, isMobileView, items, type ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { popupPageId, primaryPageId } from '../../view-model/site/site'
import { isZoomOpened } from '../zoom'

interface PopupBehavior {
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

/** One at a time, each of those that come with a page only once, and on the devices that it is for. */
function mayOpen($: Read, { targetId, action, params = {} }: PopupBehavior): boolean {
  if ($(popupPageId) || $(isZoomOpened) || (action?.name === 'load' && $(opened, targetId))) return false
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
    if (mayOpen(this.$read, behavior))
      setTimeout(() => openPopupPage(this, behavior), 1000 * (Number(behavior.params?.delay) || 0))
    this.registerBehaviorToExecute(key, undefined)
  }
}

/** The visitor may have gone on since then, or opened something else. */
function openPopupPage(site: ViewerSite, behavior: PopupBehavior): void {
  const { compId, targetId } = behavior
  const isStillThere = compId === 'masterPage' || compId === site.$read(primaryPageId)
  if (!isStillThere || !mayOpen(site.$read, behavior)) return
  site.setPopupOpenedByPageLoad(targetId, true)
  site.$call('navigateTo', { pageId: targetId })
}

/** The editor's canvas shows none. Whoever looks at the page again afterwards sees them again. */
export const forgottenPopups = effect('setAllPopupOpenedByPageLoad', $ => isInEditor($) && [{}])
