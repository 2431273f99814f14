// A new page first shows what fits into the window. The rest follows in small tasks, while the visitor already reads.
import { omit } from 'es-toolkit'
import { nextTask } from '../../frames/nextTask'
import { seenEndOf } from '../../helpers/look/belowWindow'
import { isFilled } from '../../helpers/records'
import type { NavigationInfo } from '../../page/records'
import { data } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { neededParts } from '../../view-model/joints'
import { nextChange } from '../../view-model/nextChange'
import { childrenBelow } from '../../view-model/structure/belowWindow'
import { originalStructure } from '../../view-model/structure/structure'
import { anchorCompId } from '../anchors'

/** A task that takes longer, in milliseconds, keeps the visitor waiting. */
const LONG = 50
/** After so many milliseconds everything is drawn, whatever the page still waits for. */
const PATIENCE = 3000

type Undrawn = Readonly<Record<string, true>>
const undrawnOf = (ids: readonly string[]): Undrawn => Object.fromEntries(ids.map(id => [id, true]))
/** Each step writes a new record. If it is another one than the last, the visitor has gone on to another page. */
const isLatest = (site: ViewerSite, undrawn: Undrawn): boolean => site.$model.NavigationBaseAspect.undrawn === undrawn

/**
 * Called before the next page is drawn. If it is new, it first gets what the window shows. What the page before it still
 * lacks can wait longer.
 */
export function drawWindowFirst(site: ViewerSite, opening: NavigationInfo = {}): void {
  const { pageId } = opening
  const seenEnd = seenEndOf(opening, {
    nodes: site.$read(originalStructure),
    windowHeight: site.$read(windowObject)?.innerHeight ?? Infinity,
    top: topOf(site, pageId),
    componentOf: anchor => anchorCompId(site.$read, anchor),
  })
  site.setSeenEnd(seenEnd)
  const { renderedPages, undrawn: before } = site.$model.NavigationBaseAspect
  const isNew = !renderedPages.includes(pageId ?? '')
  const below = isNew ? childrenBelow(site.$read, pageId, seenEnd) : []
  const undrawn = { ...undrawnOf(below), ...omit(before, site.$read(originalStructure, pageId)?.components ?? []) }
  site.setUndrawn(undrawn)
  setTimeout(() => isLatest(site, undrawn) && site.setUndrawn({}), PATIENCE)
}

/** Where the next page will begin. Landing pages have no header. */
function topOf({ $read, $model }: ViewerSite, pageId: string | undefined): number {
  const page = $read(data.document_data, pageId)
  const hasNoHeader = page?.['isLandingPage'] || page?.['isMobileLandingPage']
  return (!hasNoHeader && $model.LayoutAspect.measureMap?.absoluteTop['SITE_PAGES']) || 0
}

const missingParts = neededParts()

/** Called once the page stands. */
export async function drawRest(site: ViewerSite): Promise<void> {
  let { undrawn } = site.$model.NavigationBaseAspect
  // Without this code, the parts would show what must be hidden.
  while (site.$read(missingParts).length) await nextChange(site, missingParts)
  await nextTask()
  for (let count = 1; isFilled(undrawn) && isLatest(site, undrawn); ) {
    const start = performance.now()
    undrawn = undrawnOf(Object.keys(undrawn).slice(count))
    site.setUndrawn(undrawn)
    await nextTask()
    // Each task has a price of its own, however little it draws. With too many of them, the page would take seconds.
    if (performance.now() - start < LONG) count *= 2
  }
}
