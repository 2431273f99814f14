// A responsive site's style sheet may keep the header at the top of the window, where the banner would cover it.
import { windowObject } from '../../view-model/input/browser'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { windowSize } from '../../view-model/site/screen'
import { isInSSR, isPageStanding, isResponsive } from '../../view-model/site/site'
import { quvAdsHeight } from '../../view-model/styles/layoutContext'

/** The header may belong to the page, and may stay in some windows only. */
const causes = [input('ComponentsRenderAspect/compRefs'), windowSize]
export const headersBelowBanner = effect(
  keepBelow,
  $ =>
    $(isResponsive) && $(isPageStanding) && !$(isInSSR) && [$(quvAdsHeight), ...causes.map(cause => $<unknown>(cause))],
)
function keepBelow(this: ViewerSite, banner: number): void {
  const document = this.$read(windowObject)?.document
  for (const header of document?.querySelectorAll<HTMLElement>('#SITE_CONTAINER header') ?? []) {
    header.style.top = ''
    const { position, top } = getComputedStyle(header)
    const isCovered = position === 'sticky' && Number.parseFloat(top) < banner
    if (isCovered) header.style.top = `${Number.parseFloat(top) + banner}px`
  }
}
