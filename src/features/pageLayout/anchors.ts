// The anchors of each page: which component pushes which. They are created once for each page record.
import type { Anchors } from '../../layout/anchors/anchor'
import { type AnchorsRequest, createAnchors } from '../../layout/anchors/createAnchors'
import { renewAnchorsTo } from '../../layout/anchors/lockedAnchors'
import { isWithoutGaps, REGION, sectionsOf } from '../../layout/anchors/sections'
import { lookUp, value } from '../../model-runtime'
import { data } from '../../view-model/data/data'
import { effect, input, isMobileView } from '../../view-model/input/inputModel'
import { layoutMechanism, layoutSettings } from '../../view-model/site/layoutSettings'
import { isPreview } from '../../view-model/site/site'
import { layoutOf } from '../../view-model/structure/component'
import { drawnPageIds, nodesByPage } from '../../view-model/structure/pageNodes'
import { structureWithRefs } from '../../view-model/structure/pageStructure'

/** Whether header, pages and footer follow each other without gaps on phones. */
const isTight = value($ => {
  // A single region among the nodes is enough, on desktop too. Otherwise the sections are
  // measured, and only in the mobile view. A section without a layout counts with an empty one.
  const nodes = Object.values($(structureWithRefs))
  if (nodes.some(node => node.componentType === REGION)) return true
  return (
    $(isMobileView) &&
    isWithoutGaps(sectionsOf(nodes, true).map(node => ({ ...node, layout: layoutOf(node, $) ?? {} })))
  )
})

const flags = value(($): AnchorsRequest['flags'] => {
  const { headerToPagesGap, pagesToFooterGap, useDesktopSectionsLayout, mechanism } = $(layoutSettings) as Record<
    string,
    any
  >
  return {
    headerPagesContainerLegacyGap: headerToPagesGap,
    pagesContainerFooterLegacyGap: pagesToFooterGap,
    useDesktopSectionsLayout,
    pushRows: mechanism === 'mesh',
    applyGroupingAnchors: $(isMobileView) && !$(isPreview),
  }
})

/**
 * Gathers all that `createAnchors` needs for one page. A page without a record gets an empty set
 * of nodes.
 */
const requests = lookUp(
  drawnPageIds,
  (rootId, $): AnchorsRequest => ({
    rootId,
    nodes: $(nodesByPage, rootId) ?? {},
    theme: $(data.theme_data),
    flags: $(flags),
    isMobileView: $(isMobileView),
    isTight: $(isTight),
    templates: $(input('RepeatersTemplatesAspect/repeaterToTemplateItem')),
  }),
  1,
)

const layout = input('LayoutAspect')
/**
 * Stored by view and then by page, as in `DESKTOP` and `home`, because the same page has different
 * anchors in each view.
 */
const lastAnchors = input('LayoutAspect/lastAnchors')
/**
 * Only the keys count, whatever their values are. When the setting is undefined, nothing is
 * locked.
 */
const lockedIds = value($ => Object.keys($(layout, 'lockedCompsForEnforceAnchors') ?? {}))
/** Whether the editor keeps the anchors unchanged, except for those to components that are being dragged. */
const isHeld = value($ => !$(layout, 'isGeneratingAnchors') || $(lockedIds).length > 0)
const view = value($ => ($(isMobileView) ? 'MOBILE' : 'DESKTOP'))

/**
 * Anchors are created anew unless they are held. Held ones come from the last stored set, and with
 * locked components the anchors to those are renewed from the current request. If nothing has been
 * stored for this view and page, they are created even while held.
 */
export const anchorsByPage = lookUp(drawnPageIds, (rootId, $): Anchors => {
  const before = $(isHeld) ? $(lastAnchors)[$(view)]?.[rootId] : undefined
  if (!before) return createAnchors($(requests, rootId)!)
  return $(lockedIds).length ? renewAnchorsTo($(lockedIds), before, $(requests, rootId)!) : before
})
/**
 * Stores the anchors of all drawn pages for the current view, so that they can be held later. It
 * must pause while they are held: `anchorsByPage` then reads the stored set, and writing its
 * result back would replace the state that is to be kept. While nothing is held, `anchorsByPage`
 * doesn't read that set, so storing doesn't set off a new calculation.
 */
export const keepLastAnchors = effect(
  'setLastAnchors',
  $ =>
    $(isPreview) &&
    $(layoutMechanism) === 'anchors' &&
    !$(isHeld) && [$(view), Object.fromEntries($(drawnPageIds).map(id => [id, $(anchorsByPage, id)!]))],
)
