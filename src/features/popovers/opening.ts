// Opens and closes popovers. They close by a click outside, when the pointer leaves, or only by a call.
import { isWritingIn } from '../../helpers/visitor/writing'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { structure } from '../../view-model/structure/structure'

export const CLOSE_POPOVER_TIMEOUT = 500

export interface PopoverOptions {
  closeMethod: 'outerClick' | 'mouseOut' | 'manual'
  [field: string]: unknown
}
export interface TargetBounds {
  top: number
  left: number
  width: number
  height: number
  /** Set if the target is fixed to the window. */
  position?: 'fixed'
}
export interface OpenPopover {
  targetBounds: TargetBounds
  modeId: string | undefined
  options: PopoverOptions
}

/** Whether an element keeps its place while the page scrolls. On responsive sites, only the style sheet knows. */
function staysInWindow(node: Element | null): boolean {
  // A popup scrolls by itself, and a page that can't scroll may have a fixed body.
  if (!node || node.matches('body,#POPUPS_ROOT')) return false
  const { position, top } = getComputedStyle(node)
  // A sticky header moves until it has reached its place.
  const isStuck = position === 'sticky' && Math.floor(node.getBoundingClientRect().top) <= Number.parseFloat(top)
  return isStuck || position === 'fixed' || staysInWindow(node.parentElement)
}

/** The target's place in the popovers' layer, or in the window if the target stays there. */
function boundsOf(site: ViewerSite, targetId: string): TargetBounds | undefined {
  const [layer, target] = [site.$model.PopoverAspect.popoverLayerId ?? '', targetId].map(id =>
    document.getElementById(id),
  )
  if (!layer || !target) return undefined
  // Each popover has a `z-index` of its own. That of the layer, from the page's style sheet, would keep all below popups.
  layer.style.zIndex = 'auto'
  const { top, left, width, height } = target.getBoundingClientRect()
  if (staysInWindow(target)) return { top, left, width, height, position: 'fixed' }
  // A banner or somebody else's element above the site moves the layer, too.
  const from = layer.getBoundingClientRect()
  return { top: top - from.top, left: left - from.left, width, height }
}

const modeOf = ({ $read }: ViewerSite, id: string): string | undefined => {
  const definitions = Object.values($read(structure, id)?.modes?.definitions ?? {}) as {
    modeId: string
    type: string
  }[]
  return definitions.find(({ type }) => type === 'POPOVER')?.modeId
}

export function open(site: ViewerSite, id: string, targetId: string, given: Partial<PopoverOptions> = {}): void {
  const targetBounds = boundsOf(site, targetId)
  if (!targetBounds) return
  stay(site, id)
  const options: PopoverOptions = { ...given, closeMethod: given.closeMethod ?? 'outerClick' }
  const modeId = modeOf(site, id)
  if (options.closeMethod !== 'manual') site.$call('registerToDocumentClickEventById', id)
  site.setPopoverData(id, { targetBounds, modeId, options })
  if (modeId) site.updateActiveModes(modeId, true)
}

export function close(site: ViewerSite, id: string): void {
  stay(site, id)
  const popover = site.$model.PopoverAspect.popoverData[id]
  if (popover?.options.closeMethod !== 'manual') site.$call('unRegisterToDocumentClickEvent', id)
  site.setPopoverData(id, undefined)
  if (popover?.modeId) site.updateActiveModes(popover.modeId, false)
}

/**
 * Closes the popover after the pointer has left, unless it comes back soon: it may be on its way from the target to the
 * popover. While the visitor writes there, only a click outside closes it.
 */
export function leave(site: ViewerSite, id: string): void {
  if (site.$model.PopoverAspect.popoverData[id]?.options.closeMethod !== 'mouseOut') return
  if (isWritingIn(document.getElementById(`${id}box`))) return
  stay(site, id)
  site.setPopoverCloseTimeout(
    id,
    setTimeout(() => close(site, id), CLOSE_POPOVER_TIMEOUT),
  )
}
export function stay(site: ViewerSite, id: string): void {
  const timer = site.$model.PopoverAspect.popoverCloseTimeout[id]
  if (timer === undefined) return
  clearTimeout(timer)
  site.setPopoverCloseTimeout(id, undefined)
}
