// Tells packages where a widget that is glued to the window stands.
import { gluedPlace, marginOf } from '../../features/applicationFrames/layout'
import { own } from '../../helpers/records'
import type { ApplicationEntry, DataItem } from '../../page/records'

type Table = Readonly<Record<string, ApplicationEntry>>
interface Widget {
  props: { placement?: string; horizontalMargin?: unknown; verticalMargin?: unknown }
  data: DataItem
  layout: { width: number; height: number }
}

/**
 * An unknown application or widget gives undefined, while a known widget without a placement of
 * its own gives 'BOTTOM_RIGHT'. The id may be a number, so it is made a text for the lookup.
 */
function getDefaultPlacement({ applicationId, widgetId }: DataItem, table: Table): string | undefined {
  const widget = own(own(table, String(applicationId))?.widgets, widgetId as string)
  return widget && (widget.gluedOptions?.placement ?? 'BOTTOM_RIGHT')
}

export function getGluedWidgetMeasurements(
  table: Table,
  { props, data, layout }: Widget,
  screenWidth: number,
  screenHeight: number,
  siteMarginBottom = 0,
  isMobileView = false,
) {
  const place = gluedPlace(
    {
      ...layout,
      placement: props.placement ?? getDefaultPlacement(data, table),
      horizontalMargin: marginOf(props.horizontalMargin),
      verticalMargin: marginOf(props.verticalMargin),
    },
    { width: screenWidth, height: screenHeight },
    siteMarginBottom,
  )
  // Only a widget that touches the right or bottom edge gets the extra values: 150 wide on a
  // screen of 400, it has a `left` of 250. They are spread last, so they replace fields of the
  // same name in `place`.
  return {
    position: isMobileView ? 'absolute' : 'fixed',
    ...place,
    // Packages calculate with these two.
    ...(place.right === 0 && { left: screenWidth - layout.width }),
    ...(place.bottom === 0 && { top: screenHeight - layout.height }),
  }
}
