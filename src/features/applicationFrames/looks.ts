// What the component of a frame is drawn from.
import { mapValues } from '../../model-runtime'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { compTypes } from '../../view-model/structure/structure'
import { addressCauses } from './address'
import { factsOf, isOnPhone } from './frame'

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
    isScrolling: Boolean(widget?.appPage?.fullPage || (fullPageDesktopOnly && !$(isOnPhone))),
    /** Where the application itself would glue its widget to the window. */
    placement: widget?.gluedOptions?.placement,
    minHeight: $(isOnPhone) ? Number(minHeightInMobile) || 0 : 0,
    /** When this changes, the frame loads anew at another address. */
    addressCauses: $(addressCauses, id),
  }
})
