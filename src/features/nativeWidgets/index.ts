// Widgets of applications that bring their own component, which is drawn in the page and not in a frame.
import { feature } from '../../view-model/feature'
import { compData } from '../../view-model/structure/component'
import { frameTypes, NATIVE_WIDGET } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import { codeAddress } from './widgetCode'

const types = [...frameTypes, NATIVE_WIDGET]

export const nativeWidgets = feature({
  state: {
    /** The loaded components, by widget id. A widget whose code could not be loaded has an empty record. */
    data: {} as Record<string, { component?: unknown; getCompCss?: unknown }>,
    /** What site code has set, by component id. */
    props: {} as Record<string, object>,
  },
  setters: { setNativeComponentData: 'data/*', setTPAWidgetNativeCompPropsInitData: 'props' },
  wanted: ($): boolean =>
    types.some(type => $(compIdsByType, type)?.some(id => codeAddress($, compData(id, $)) !== undefined)),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
})
