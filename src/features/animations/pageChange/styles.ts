// The page transitions that owners can choose, with parameters for the current sizes.
import { windowObject } from '../../../view-model/input/browser'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { siteWidth } from '../../../view-model/site/site'
import { mayMove } from '../ability'
import { transitions } from '../definitions'
import { pageTransitionName } from '../pageTransition'

export interface Wish {
  name: string
  duration: number
  params: Record<string, unknown>
  /** Whether the pages move. */
  isMove: boolean
}
interface Style {
  params: Record<string, unknown>
  /** A factor for the duration, because longer ways take longer. */
  stretch?: number
}
const styles: Readonly<Record<string, (site: ViewerSite, window: Window) => Style>> = {
  SlideHorizontal: (site, { innerWidth: width }) => ({
    params: { width, ease: 'Cubic.easeOut' },
    stretch: width / site.$read(siteWidth),
  }),
  // The pages move by their whole height.
  SlideVertical: (_, { innerHeight, document }) => {
    const height = Math.max(innerHeight, document.documentElement.scrollHeight)
    return { params: { height, reverse: true, ease: 'Cubic.easeInOut' }, stretch: height / innerHeight }
  },
  OutIn: () => ({ params: { sourceEase: 'Strong.easeOut', destEase: 'Strong.easeIn' } }),
  CrossFade: () => ({ params: { sourceEase: 'Sine.easeInOut', destEase: 'Quad.easeInOut' } }),
}
/** The longest duration, in seconds. */
const LONGEST = 1.2

/** The transition for the next page. Undefined if there is none. */
export function wishOf(site: ViewerSite): Wish | undefined {
  const [window, name] = [site.$read(windowObject), site.$read(pageTransitionName)]
  const style = styles[name]
  if (!window || !style || !site.$read(mayMove)) return undefined
  const { params, stretch } = style(site, window)
  const duration = (transitions[name]?.properties.defaultDuration ?? 0) * (stretch ?? 1)
  return { name, duration: Math.min(duration, LONGEST), params, isMove: stretch !== undefined }
}
