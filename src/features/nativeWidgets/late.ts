// The late code of widgets that are drawn in the page.
import { rowsOf } from '../../componentsCore'
import type { Layouter } from '../../layout/layouter'
import { appFrameSkins } from '../../skins/applications/frames'
import { part } from '../../view-model/joints'
import { NATIVE_WIDGET } from '../../view-model/structure/componentTypes'
import { TPAWidgetNative, TPAWidgetNativeDeadcomp } from './NativeWidget'
import { awaitedWidgets, nativeWidgetEntries, propsReset, widgetRequests } from './nativeWidgets'

const nativeLayout: Layouter = {
  types: [NATIVE_WIDGET],
  height: 'element',
  keeps: () => 'height',
  // Animations need the heights of the parts that they move.
  measure({ node, measures }) {
    for (const part of node.querySelectorAll<HTMLElement>('[data-widget-animate]'))
      measures.height[part.id] = part.offsetHeight
  },
}

export default part({
  components: rowsOf([TPAWidgetNative, TPAWidgetNativeDeadcomp]).map(row => ({ ...row, skins: appFrameSkins })),
  layouters: [nativeLayout],
  nativeWidgets: nativeWidgetEntries,
  addedComponents: nativeWidgetEntries,
  awaited: { TPAWidgetNativeAspect: awaitedWidgets },
  effects: [propsReset, widgetRequests],
})
