// Places a popover below its target, or above if there is no room below. It stays inside the side edges of the window.
import type { Style } from '../../layout/baseStyle'
import type { TargetBounds } from './opening'

const GAP = 8

export function popoverPlace(
  target: TargetBounds,
  box: { width: number; height: number },
  view: { left: number; width: number; bottom: number },
): Style {
  const below = target.top + target.height + GAP
  const above = target.top - box.height - GAP
  const middle = target.left + target.width / 2 - box.width / 2
  return {
    position: target.position ?? 'absolute',
    top: below + box.height > view.bottom && above >= 0 ? above : below,
    left: Math.max(view.left + GAP, Math.min(middle, view.left + view.width - box.width - GAP)),
  }
}
