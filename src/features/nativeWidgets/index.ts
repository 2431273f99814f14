// Widgets of applications that bring their own component, which is drawn in the page and not in a frame.
import { own } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { compData } from '../../view-model/structure/component'
import { frameTypes, NATIVE_WIDGET } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import { codeAddress } from './widgetCode'

interface ControllerProps {
  events?: object
  quvCodeProps?: object
}

const types = [...frameTypes, NATIVE_WIDGET]

export const nativeWidgets = feature({
  state: {
    /** The loaded components, by widget id. A widget whose code could not be loaded has an empty record. */
    data: {} as Record<string, { component?: unknown; getCompCss?: unknown }>,
    /** What site code has set, by component id. */
    props: {} as Record<string, object>,
  },
  setters: {
    setNativeComponentData: 'data/*',
    setTPAWidgetNativeCompPropsInitData: 'props',
    setControllerProps: 'props/*',
  },
  functions: {
    /** Site code changes the props of its widget. What it doesn't name stays. */
    updateControllerProps(id: string, { events, quvCodeProps }: ControllerProps): void {
      const before = (own(this.$model.TPAWidgetNativeAspect.props, id) ?? {}) as ControllerProps
      this.setControllerProps(id, {
        events: { ...before.events, ...events },
        quvCodeProps: { ...before.quvCodeProps, ...quvCodeProps },
      })
    },
  },
  wanted: ($): boolean =>
    types.some(type => $(compIdsByType, type)?.some(id => codeAddress($, compData(id, $)) !== undefined)),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
})
