// What the component of a frame is drawn from.
import { mapValues } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry } from '../../page/records'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { compTypes } from '../../view-model/structure/structure'
import { addressCauses } from './address'
import { factsOf, isOnPhone, isSeen } from './frame'
import { isSection } from './sections'

/** Whether an application has a page for phones. */
const isForPhones = (application: ApplicationEntry | undefined, widget: AppWidgetEntry | undefined): boolean =>
  Boolean(
    widget
      ? widget.mobileUrl && widget.mobilePublished
      : application?.sectionMobileUrl && application.sectionMobilePublished,
  )

export const frameLooks = mapValues(compTypes, (_, id, $) => {
  const facts = factsOf(id, $)
  const { item, application, widget } = facts
  const { fullPageDesktopOnly, minHeightInMobile } = widget?.componentFields ?? {}
  return {
    /** The place of an application that is no longer installed stays empty. */
    hasFrame: application !== undefined && $(effectiveRenderFlags)['shouldRenderTPAsIframe'] !== false,
    name: widget?.appPage?.name ?? application?.appDefinitionName ?? '',
    widgetId: item?.['widgetId'] as string | undefined,
    appDefinitionId: application?.appDefinitionId,
    isOnPhone: $(isOnPhone),
    /** Whether the application fills the window, and scrolls by itself. */
    isFullPage: Boolean(widget?.appPage?.fullPage || (fullPageDesktopOnly && !$(isOnPhone))),
    /** While it fills the window of a desktop, the site behind it doesn't scroll. */
    holdsSite: Boolean(fullPageDesktopOnly) && !$(isOnPhone) && isSection($, id) && isSeen($, facts),
    isUnfitForPhones: $(isOnPhone) && isSection($, id) && !isForPhones(application, widget),
    /** Where the application itself would glue its widget to the window. */
    placement: widget?.gluedOptions?.placement,
    minHeight: $(isOnPhone) ? Number(minHeightInMobile) || 0 : 0,
    /** When this changes, the frame loads anew at another address. */
    addressCauses: $(addressCauses, id),
  }
})
