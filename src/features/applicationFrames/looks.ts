// What the component of a frame is drawn from.
import { mapValues, value } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry } from '../../page/records'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isInSSR } from '../../view-model/site/site'
import { compIdsByType, compTypes } from '../../view-model/structure/structure'
import { addressCauses } from './address'
import { factsOf, isOnPhone, isSeen } from './frame'
import { isSection, sectionTypes } from './sections'

const isCovered = value($ =>
  sectionTypes
    .flatMap(type => $(compIdsByType, type) ?? [])
    .map(id => factsOf(id, $))
    .some(frame => isSeen($, frame) && !$(isOnPhone) && frame.widget?.componentFields?.['fullPageDesktopOnly']),
)
/** While an application's page fills the window of a desktop, the site behind it doesn't scroll. */
export const restOfSite = effect(
  function (this: ViewerSite, isCovered: boolean): void {
    this.$call(isCovered ? 'enterOverflowHiddenMode' : 'exitOverflowHiddenMode')
  },
  $ => ($(isCovered) || !$(isInSSR)) && [$(isCovered)],
)

/** Whether an application has a page for phones. */
const isForPhones = (application: ApplicationEntry | undefined, widget: AppWidgetEntry | undefined): boolean =>
  Boolean(
    widget
      ? widget.mobileUrl && widget.mobilePublished
      : application?.sectionMobileUrl && application.sectionMobilePublished,
  )

export const frameLooks = mapValues(compTypes, (_, id, $) => {
  const { item, application, widget } = factsOf(id, $)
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
    isUnfitForPhones: $(isOnPhone) && isSection($, id) && !isForPhones(application, widget),
    /** Where the application itself would glue its widget to the window. */
    placement: widget?.gluedOptions?.placement,
    minHeight: $(isOnPhone) ? Number(minHeightInMobile) || 0 : 0,
    /** When this changes, the frame loads anew at another address. */
    addressCauses: $(addressCauses, id),
  }
})
