// Reports of the moments in a visit, and what they say about the page.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { attemptReport } from './attemptReport'

export const pageWindow = (site: ViewerSite) => site.$read(windowObject) as Window | undefined
export const currentPageId = (site: ViewerSite): string | undefined => site.$model.navigationInfos.primaryPage?.pageId

interface Beat {
  beatNumber: number
  eventName: string
}
/**
 * Page and number default to those current at the call, so a caller reporting a moment of an
 * earlier page must pass both.
 */
export function report(
  site: ViewerSite,
  beat: Beat,
  pageId = currentPageId(site),
  pageNumber = site.$model.biAspect.pageNumber,
): void {
  attemptReport(() => {
    // Without a manager `bsi` is undefined and the beat is still reported; without
    // `reportBeatEvent` nothing is.
    const bsi = site.$model.biAspect.bsiManager?.getBsi(pageNumber)
    site.$model.reportBeatEvent?.(beat.beatNumber, beat.eventName, { pageId, pageNumber, bsi })
  })
}
