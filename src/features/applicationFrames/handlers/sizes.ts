// Applications tell how large their content is, and ask where it stands.
import { effectiveRenderFlags } from '../../../view-model/site/renderFlags'
import { FRAMES } from '../../../view-model/structure/componentTypes'
import { compTypes, structure } from '../../../view-model/structure/structure'
import { errors } from '../definitions'
import { elementOf, type Frame, isSeen } from '../frame'
import type { AppHandlers } from '.'

const MUCH = 1_000_000

/** The frames of other types follow the design, or the height of their content. */
const freelySized = ['TPAGluedWidget', 'TPAPopup', 'TPAModal'].map(name => `${FRAMES}.${name}`)

/** A length in pixels, or a part like "50%". */
function lengthOf(given: unknown): number | string | undefined {
  if (typeof given === 'string' && /^\d+%$/.test(given)) return given
  const pixels = Number.parseFloat(String(given))
  return pixels >= 0 ? pixels : undefined
}

/**
 * On a page that was left, frames measure nothing, or only the room that they add to it. They don't shrink there, so that
 * nothing jumps on the way back.
 */
const leastUnseen = ({ id }: Frame): number =>
  Number.parseFloat(document.getElementById(id)?.style.minHeight ?? '') || 1

export const sizes = {
  heightChanged({ site, frame, data: { height, overflow } }) {
    if (height === undefined || height < (isSeen(site.$read, frame) ? 0 : leastUnseen(frame))) return
    if (height > MUCH) site.$call('reportBI', errors.SDK_SET_HEIGHT_ERROR, { height })
    frame.component.resizeWindow({ height, ignoreAnchors: overflow ?? false })
  },
  clearHeight({ frame }) {
    frame.component.resizeWindow({ height: null })
  },
  resizeWindow({ site, frame, data }) {
    if (!freelySized.includes(site.$read(compTypes, frame.id) ?? '')) return
    const [width, height] = [lengthOf(data.width), lengthOf(data.height)]
    frame.component.resizeWindow({ ...(width !== undefined && { width }), ...(height !== undefined && { height }) })
    return Promise.resolve(undefined)
  },
  boundingRectAndOffsets({ site, frame }) {
    const box = elementOf(frame)?.getBoundingClientRect() ?? new DOMRect()
    // A header that stays in place covers the beginning of the page.
    const isFixed = site.$read(structure, 'SITE_HEADER')?.layout?.fixedPosition
    const above = isFixed ? (document.getElementById('SITE_HEADER')?.offsetHeight ?? 0) : 0
    const { left, right, top, bottom, width, height } = box
    return {
      offsets: { x: left + scrollX, y: top + scrollY - above },
      rect: {
        left: Math.floor(left),
        right: Math.floor(right),
        top: Math.floor(top) - above,
        bottom: Math.floor(bottom),
        width: Math.floor(width),
        height: Math.floor(height),
      },
      scale: site.$read(effectiveRenderFlags).siteScale ?? 1,
    }
  },
} satisfies Partial<AppHandlers>
