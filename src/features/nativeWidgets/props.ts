// The props of widgets that are drawn in the page.
import { capitalize } from 'es-toolkit'
import type { CompCss } from '../../componentsCore/defineComponent'
import { value } from '../../model-runtime'
import { callbacks, input, items } from '../../view-model/input/inputModel'
import { type ComponentProps, nothing, type SiteProps } from '../../view-model/props/rows'
import { siteLanguageCode } from '../../view-model/site/languages'
import { namedTexts } from '../../view-model/site/namedTexts'
import { editMode } from '../../view-model/site/renderFlags'
import { compData } from '../../view-model/structure/component'
import type { WidgetEvent } from '../siteWorker'
import { lazySentry, reportFaultOf, widgetServices } from './services'

const loaded = items('TPAWidgetNativeAspect/data')
const controllerProps = items('TPAWidgetNativeAspect/props')
const noProps = {}

const handleEvent = callbacks((site, compId, event: WidgetEvent) =>
  site.$call('sendNativeTpaEventMessage', compId, event),
)

export const componentProps = {
  'NativeComponentDorvoTypes.getComponent': (id, $) => $(loaded, compData(id, $)?.['widgetId'])?.component,
  'NativeComponentDorvoTypes.getCompCssFunc': (id, $) =>
    $(loaded, compData(id, $)?.['widgetId'])?.getCompCss as CompCss | undefined,
  'NativeComponentDorvoTypes.compProps': (id, $) => $(controllerProps, id) ?? noProps,
  'NativeComponentDorvoTypes.handleEvent': handleEvent,
  'NativeComponentDorvoTypes.feskComponents': widgetServices,
  'NativeComponentDorvoTypes.reportFault': reportFaultOf,
} satisfies ComponentProps
export const siteProps = {
  'NativeComponentDorvoTypes.LazySentry': lazySentry,
  'NativeComponentDorvoTypes.viewMode': value($ => capitalize($(editMode))),
  'NativeComponentDorvoTypes.formFactor': value($ => capitalize($(input('formFactor')) ?? '')),
  'NativeComponentDorvoTypes.appLoadBI': value($ => ({ loaded: $(nothing) })),
  'NativeComponentDorvoTypes.deadComponentTranslations': value($ =>
    namedTexts($, 'Platform', $(siteLanguageCode), {
      text: [
        'PLATFORM_messages_JS_viewer_error_text',
        'The <%= app_name %> app on this site did not load. Try again later.',
      ],
      title: ['PLATFORM_messages_JS_viewer_error_title', '<%= app_name %> Didn’t Load'],
    }),
  ),
} satisfies SiteProps
