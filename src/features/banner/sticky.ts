// A responsive site's style sheet may let headers and other parts stick to the top of the window, where the banner would
// cover them.
import { windowObject } from '../../view-model/input/browser'
import { effect, input, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { windowSize } from '../../view-model/site/screen'
import { isInSSR, isPageStanding, isResponsive } from '../../view-model/site/site'
import { quvAdsHeight } from '../../view-model/styles/layoutContext'

const mounted = input('ComponentsRenderAspect/compRefs')
const lowered = kept(() => new Set<HTMLElement>())

/** The next page has other parts, and some stick only in wide windows. */
export const stickyBelowBanner = effect(
  keepBelow,
  $ => $(isResponsive) && $(isPageStanding) && !$(isInSSR) && [$(quvAdsHeight), $(mounted), $(windowSize)],
)
function keepBelow(this: ViewerSite, banner: number, components: object): void {
  const document = this.$read(windowObject)?.document
  const before = this.$read(lowered)
  for (const part of before) part.style.top = ''
  before.clear()
  const places = Object.keys(components).flatMap(id => {
    const part = document?.getElementById(id)
    const { position, top } = part ? getComputedStyle(part) : {}
    return position === 'sticky' && top !== 'auto' && !isInBox(part!)
      ? [{ part: part!, top: Number.parseFloat(top!) }]
      : []
  })
  // Where none is covered, the style sheet knows of the banner.
  if (!places.some(({ top }) => top < banner)) return
  for (const { part, top } of places) {
    part.style.top = `${top + banner}px`
    before.add(part)
  }
}

/** Popups and other boxes scroll by themselves. What sticks to their edge is never behind the banner. */
function isInBox({ parentElement: box }: HTMLElement): boolean {
  if (!box || box === box.ownerDocument.body) return false
  return /auto|scroll|hidden/.test(getComputedStyle(box).overflowY) || isInBox(box)
}
