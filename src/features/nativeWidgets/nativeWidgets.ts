// Application widgets that bring their own component, which is drawn in the page and not in a frame.
import { isFilled } from '../../helpers/records'
import { patiently } from '../../helpers/visitor/patience'
import { mapValues, pickItems, type Read, record, value } from '../../model-runtime'
import { filterBy } from '../../model-runtime/kernel/groups'
import type { DataItem, StructureNode } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import { effect, items, type ViewerSite } from '../../view-model/input/inputModel'
import type { AddedComponent } from '../../view-model/joints'
import { askForMissing } from '../../view-model/missing'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { screenWidth } from '../../view-model/site/screen'
import { isInSSR, isPreview, primaryPageId, queryValue } from '../../view-model/site/site'
import { compClasses } from '../../view-model/structure/classes'
import { FRAMES, NATIVE_WIDGET } from '../../view-model/structure/componentTypes'
import { compIdsByType, originalStructure, structure } from '../../view-model/structure/structure'
import { codeAddress } from './widgetCode'

/** The id of a widget that is always as wide as the window. */
const WIDGET_AS_WIDE_AS_WINDOW = '4ab0c7d2-51e9-4f36-9d08-c2e7b1a5f640'

const itemOfNode = ($: Read, node: StructureNode | undefined): DataItem | null =>
  itemOf($, 'document_data', node?.dataQuery)

/** Whether the viewer draws widgets. In the editor, the editor does. */
const isViewersTurn = value(
  $ =>
    !$(isPreview) || queryValue($, 'isEditor') === 'false' || $(effectiveRenderFlags).componentViewMode === 'preview',
)

/** Whether widgets of a page are drawn. In the editor's preview only those of the master page and the page are. */
const isPageActive = ($: Read, id: string | undefined): boolean =>
  !$(isPreview) || queryValue($, 'isEditor') === 'false' || id === 'masterPage' || id === $(primaryPageId)

const widgets = record($ => pickItems($(originalStructure), node => node.componentType.includes(FRAMES)))
const nativeWidgets = filterBy(
  widgets,
  (node, _, $) => codeAddress($, itemOfNode($, node)) && isPageActive($, node.metaData?.pageId),
)

const entries = mapValues(
  nativeWidgets,
  (node, _, $): AddedComponent => ({
    // Frames with the same style keep their sheet.
    structure: { ...node, componentType: NATIVE_WIDGET, metaData: { ...node.metaData, customStyleByCompId: true } },
    props: {
      skin: 'wysiwyg.viewer.skins.TPAWidgetNativeSkin',
      ...(itemOfNode($, node)?.['widgetId'] === WIDGET_AS_WIDE_AS_WINDOW && { screenWidth: $(screenWidth) }),
    },
  }),
)
export const nativeWidgetEntries = record($ => ($(isViewersTurn) ? $(entries) : {}))

const loaded = items('TPAWidgetNativeAspect/data')
/** The addresses of missing code, by widget. */
const missingCode = record($ => {
  // The server has no place to run the code of others. Its pages have an empty room for the widget.
  if ($(isInSSR)) return {}
  const shown = ($(compIdsByType, NATIVE_WIDGET) ?? []).map(id => itemOfNode($, $(structure, id)))
  const addresses = shown.map((item): [string, string | undefined] => [item?.['widgetId'], codeAddress($, item)])
  return Object.fromEntries(
    addresses.filter((entry): entry is [string, string] => Boolean(entry[1]) && !$(loaded, entry[0])),
  )
})
const missingWidgets = value($ => Object.keys($(missingCode)))
/** Until the class for widgets is there, they would be drawn as frames. */
export const awaitedWidgets = value($ =>
  isFilled($(nativeWidgetEntries)) && !$(compClasses, NATIVE_WIDGET) ? ['class'] : $(missingWidgets),
)

interface WidgetModule {
  default?: { component?: unknown; getCompCss?: unknown }
}
export const widgetRequests = askForMissing(missingWidgets, requestCode)
/** In place of a widget whose code could not be loaded stands a note, until the code comes after all. */
function requestCode(site: ViewerSite, widgetId: string): void {
  const address = site.$read(missingCode, widgetId)!
  const take = (answer: unknown): void => {
    const { component, getCompCss } = (answer as WidgetModule | undefined)?.default ?? {}
    if (!component) {
      const error = new Error(`The widget ${widgetId} has no component at ${address}.`, { cause: answer })
      site.$call('captureError', error, { tags: { platformViewer: true, 'tpa-native': true }, extras: { widgetId } })
    }
    site.setNativeComponentData(widgetId, { component, getCompCss })
  }
  const ask = (): Promise<unknown> =>
    new Promise((resolve, reject) =>
      site.$call('requireTPANativeCode', address, answer => (answer instanceof Error ? reject : resolve)(answer)),
    )
  void patiently(site.$read(windowObject), ask, { failed: take, isSeen: true }).then(take)
}

/** In the editor, removes the widgets' initial props, because the editor sets them. */
export const propsReset = effect(
  'setTPAWidgetNativeCompPropsInitData',
  $ => Boolean(queryValue($, 'isEditor')) && $(effectiveRenderFlags).componentViewMode === 'editor' && [{}],
)
