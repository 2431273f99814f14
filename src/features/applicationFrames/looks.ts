// What the component of a frame is drawn from.
import { widgetOfPage } from '../../helpers/addresses/menuEntries'
import { settings } from '../../helpers/settings'
import { mapValues, type Read } from '../../model-runtime'
import type { ApplicationEntry, AppWidgetEntry } from '../../page/records'
import { isMobileDevice } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { isMobileView } from '../../view-model/input/inputModel'
import { pageDataItemsById } from '../../view-model/site/pages'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isPreview, isResponsive } from '../../view-model/site/site'
import { compTypes } from '../../view-model/structure/structure'
import { addressCauses, hasProgram, holderOf } from './address'
import { isEarly } from './early'
import { type FrameFacts, factsOf, isOnPhone, isSeen } from './frame'
import { isSection } from './sections'

/** On phones, only the chat may fill the screen. Until then it is hidden, or in the corner of responsive sites. */
function phoneModeOf($: Read, application: ApplicationEntry | undefined): 'hidden' | 'corner' | undefined {
  if (!$(isOnPhone) || application?.appDefinitionId !== settings.chatApplication) return undefined
  return $(isResponsive) && $(isOpen, 'allow_full_screen_on_mobile_devices') ? 'corner' : 'hidden'
}

/** Whether an application has a page for phones. */
const isForPhones = (application: ApplicationEntry, widget: AppWidgetEntry | undefined): boolean =>
  Boolean(
    widget
      ? widget.mobileUrl && widget.mobilePublished
      : application.sectionMobileUrl && application.sectionMobilePublished,
  )

const UNFIT = "We're sorry, this content is currently not optimized for mobile view."
/** What stands in place of the frame, if there can't be one. Visitors don't see that an application was removed. */
function noticeOf($: Read, id: string, { application, widget }: FrameFacts): string | undefined {
  if (!application) return $(isPreview) ? '' : undefined
  return $(isOnPhone) && isSection($, id) && !isForPhones(application, widget) ? UNFIT : undefined
}

/** Whether a site's page on phones is nothing but the application's own page. */
export function isPhonePage(application: ApplicationEntry | undefined, tpaPageId: string | undefined): boolean {
  const { shouldBeStretchedByDefaultMobile, appPage } = widgetOfPage(application, tpaPageId) ?? {}
  return Boolean(shouldBeStretchedByDefaultMobile || appPage?.landingPageInMobile || appPage?.fullPage)
}
const fillsPhone = ($: Read, { application, pageId }: FrameFacts): boolean =>
  Boolean($(isOpen, 'sv_tpaMobileViewportFix') && $(isMobileView) && $(isMobileDevice)) &&
  isPhonePage(application, $(pageDataItemsById, pageId ?? undefined)?.tpaPageId)

export const frameLooks = mapValues(compTypes, (_, id, $) => {
  const facts = factsOf(id, $)
  const { item, application, widget } = facts
  const { fullPageDesktopOnly, minHeightInMobile } = widget?.componentFields ?? {}
  return {
    /** The place of an application that is no longer installed stays empty. */
    hasFrame: application !== undefined && $(effectiveRenderFlags)['shouldRenderTPAsIframe'] !== false,
    /** Whether the table of applications says where the program is. */
    hasProgram: hasProgram($, id),
    name: widget?.appPage?.name ?? application?.appDefinitionName ?? String(item?.['title'] ?? ''),
    widgetId: item?.['widgetId'] as string | undefined,
    appDefinitionId: application?.appDefinitionId,
    isOurs: Boolean(application?.isQuvTPA),
    isOnPhone: $(isOnPhone),
    /** Whether the application fills the window, and scrolls by itself. */
    isFullPage:
      Boolean(widget?.appPage?.fullPage || (fullPageDesktopOnly && !$(isOnPhone))) ||
      (isSection($, id) && fillsPhone($, facts)),
    isInPreview: $(isPreview),
    /** While it fills the window of a desktop, the site behind it doesn't scroll. */
    holdsSite: Boolean(fullPageDesktopOnly) && !$(isOnPhone) && isSection($, id) && isSeen($, facts),
    phoneMode: phoneModeOf($, application),
    notice: noticeOf($, id, facts),
    /** Whether it is seen while it loads. */
    isEarly: isEarly(application, widget?.widgetId, name => $(isOpen, name) ?? false),
    /** Where the application itself would glue its widget to the window. */
    placement: widget?.gluedOptions?.placement,
    minHeight: $(isOnPhone) ? Number(minHeightInMobile) || 0 : 0,
    /** When one of these changes, the frame loads anew at another address. */
    addressCauses: $(addressCauses, id),
    visitor: holderOf(application?.instance),
  }
})
