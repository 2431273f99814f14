// Rare props with a component's own data and flags.
import { own } from '../../../helpers/records'
import { mapValues } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { itemOf } from '../../data/data'
import { callbacks } from '../../input/inputModel'
import { isDisplayedPage } from '../../site/pages'
import { effectiveRenderFlags } from '../../site/renderFlags'
import { compBehaviors } from '../../structure/behaviors'
import { compLayout, compRootId, compTheme, type Of } from '../../structure/component'
import { compTypes, structure } from '../../structure/structure'
import type { ComponentProp, ComponentProps } from '../rows'
import { compDimensions } from './dimensions'

/**
 * Answers questions about one component from its id: its records, its layout, its root page and
 * its flags. Most rows look up the structure, the theme or the render flags for that id. The rows
 * about events work the other way: they give the component functions that register it with the
 * site under its id, and that unregister it by storing undefined in the same place.
 */
const compTransformations: Of<DataItem | null> = (id, $, node = $(structure, id)) =>
  itemOf($, 'transformations_data', node?.transformationQuery)
/**
 * The node is looked up from the id unless a caller passes it. An id without a node leads to a
 * query of undefined instead of an error.
 */
const compTransitions: Of<DataItem | null> = (id, $, node = $(structure, id)) =>
  itemOf($, 'transitions_data', node?.transitionQuery)

/**
 * A missing list counts as empty: with ['a'] the result is true for 'a' and false for 'b', and
 * with no list it is false for both.
 */
const flagList =
  (list: 'ignoreComponentsCollapsedProperty' | 'ignoreComponentsHiddenProperty'): ComponentProp =>
  (id, $) =>
    Boolean($(effectiveRenderFlags)[list]?.includes(id))

/**
 * This names constants that are declared further down, so the mapper must not run before the
 * module has been evaluated. Run earlier, it would throw a ReferenceError.
 */
const resizeEvents = mapValues(compTypes, (_, id, $) => ({
  registerToResize: $(registerToResize, id),
  unregisterToResize: $(unregisterToResize, id),
  registerToOrientationChange: $(registerToOrientationChange, id),
  unregisterToOrientationChange: $(unregisterToOrientationChange, id),
}))
/**
 * For resizing, the id itself is stored as what to notify, while for orientation the component
 * supplies its own value.
 */
const registerToResize = callbacks((site, id) => site.setCompToNotifyOnEvent('resize', id, id))
const unregisterToResize = callbacks((site, id) => site.setCompToNotifyOnEvent('resize', id, undefined))
const registerToOrientationChange = callbacks((site, id, notify?: unknown) =>
  site.setCompToNotifyOnEvent('orientation', id, notify),
)
const unregisterToOrientationChange = callbacks((site, id) => site.setCompToNotifyOnEvent('orientation', id, undefined))

const trackBehaviorsToExecute = callbacks((site, id, listener: (behaviors: object) => void) => {
  site.registerBehaviorToExecuteListener(id, listener)
  // The caller has to keep this function, since calling it is how the listener is removed again.
  return () => site.registerBehaviorToExecuteListener(id, undefined)
})

export const componentRecords = {
  'Component.refInParent': id => id,
  'Component.compStaticBehaviors': compBehaviors,
  'Component.transformations': compTransformations,
  'Component.transitions': compTransitions,
  'Component.layout': compLayout,
  'Component.dimensions': compDimensions,
  'Component.pageId': compRootId,
  'Component.pageStub': (id, $) => !isDisplayedPage($, compRootId(id, $)),
  'Component.styleParam.colorScheme': (id, $) => compTheme(id, $)?.['style']?.properties?.colorScheme,
  'Component.styleParam.textAlignment': (id, $) => compTheme(id, $)?.['style']?.properties?.textAlignment,
  'Component.templateCompId': (id, $) => $(structure, id)?.templateCompId,
  'Component.trackBehaviorsToExecute': trackBehaviorsToExecute,
  'SiteAspects.windowResizeEvent': resizeEvents,
  'RenderFlags.isComponentVisible': (id, $) => own($(effectiveRenderFlags).isComponentVisible, id),
  'RenderFlags.ignoreComponentCollapsedProperty': flagList('ignoreComponentsCollapsedProperty'),
  'RenderFlags.ignoreComponentHiddenProperty': flagList('ignoreComponentsHiddenProperty'),
} satisfies ComponentProps
