// A component's own records, layout and flags.
import { keyList, mapValues } from '../../model-runtime'
import { own } from '../../coreUtils/records'
import { compActions, compBehaviors, handleAction, shouldHideAnimatable } from '../behaviors'
import {
  childrenLayout, compData, compDesign, compLayout, compProp, compRootId, compSkin, compTheme, compTransformations, compTransitions, styleIdOf,
} from '../component'
import { isOpen } from '../experiments'
import { callbacks, input, items } from '../inputModel'
import { effectiveRenderFlags } from '../renderFlags'
import { templateIdOf } from '../repeaters'
import { currentRootIds } from '../site'
import { compTypes, structure } from '../structure'
import { compDimensions } from './dimensions'
import type { ComponentProp, ComponentProps } from './rows'

/** The component owns its copy: galleries and backgrounds write into it. */
const ownDesign = mapValues(compTypes, (_, id, $) => {
  const design = compDesign(id, $)
  return design?.['background'] ? structuredClone(design) : design
})

const pinnedChildrenIDs = mapValues(childrenLayout, layouts =>
  Object.fromEntries(Object.entries(layouts).flatMap(([id, { fixedPosition, docked }]) => (fixedPosition === true && docked ? [[id, true]] : []))),
)
const fixedChildrenIDs = mapValues(childrenLayout, layouts => Object.keys(layouts).filter(id => layouts[id]!.fixedPosition))

const flagList = (list: 'ignoreComponentsCollapsedProperty' | 'ignoreComponentsHiddenProperty'): ComponentProp => (id, $) =>
  Boolean($(effectiveRenderFlags)[list]?.includes(id))

/** What the server's grid says of a container. The copies of a repeater share their template's. The component owns its copy. */
const meshResults = items('meshResults')
const meshParams = mapValues(compTypes, (_, id, $) => {
  const templateId = templateIdOf(id)
  const result = $(meshResults, templateId)
  if (!result) return undefined
  const components = Object.entries($(childrenLayout, templateId) ?? {}).map(([child, { fixedPosition, docked }]) => ({
    id: child, isFixed: Boolean(fixedPosition), ...(docked !== undefined && { docked }),
  }))
  return structuredClone({ ...result, components })
})

const structureWithLayout = mapValues(structure, (node, id, $) => ({ ...node, layout: compLayout(id, $) }))

const resizeEvents = mapValues(compTypes, (_, id, $) => ({
  registerToResize: $(registerToResize, id),
  unregisterToResize: $(unregisterToResize, id),
  registerToOrientationChange: $(registerToOrientationChange, id),
  unregisterToOrientationChange: $(unregisterToOrientationChange, id),
}))
const registerToResize = callbacks((site, id) => site.setCompToNotifyOnEvent('resize', id, id))
const unregisterToResize = callbacks((site, id) => site.setCompToNotifyOnEvent('resize', id, undefined))
const registerToOrientationChange = callbacks((site, id, notify?: unknown) => site.setCompToNotifyOnEvent('orientation', id, notify))
const unregisterToOrientationChange = callbacks((site, id) => site.setCompToNotifyOnEvent('orientation', id, undefined))

const activeVariants = items('activeVariants')
const idsWithVariants = keyList(activeVariants)

const trackBehaviorsToExecute = callbacks((site, id, listener: unknown) => {
  site.registerBehaviorToExecuteListener(id, listener)
  return () => site.registerBehaviorToExecuteListener(id, undefined)
})

export const componentProps: ComponentProps = {
  'Component.id': id => id,
  'Component.refInParent': id => id,
  'Component.structure': (id, $) => $($(isOpen, 'bv_migrateAbsoluteLayoutToDataMaps') ? structureWithLayout : structure, id),
  'Component.compData': compData,
  'Component.compProp': compProp,
  'Component.compDesign': ownDesign,
  'Component.isCollapsed': (id, $) => Boolean(compProp(id, $)['isCollapsed']),
  'Component.compBehaviors': compBehaviors,
  'Component.compStaticBehaviors': compBehaviors,
  'Component.shouldHideAnimatable': shouldHideAnimatable,
  'Component.compActions': compActions,
  'Behaviors.handleAction': handleAction,
  'Component.transformations': compTransformations,
  'Component.transitions': compTransitions,
  'Component.layout': compLayout,
  'Component.dimensions': compDimensions,
  'Component.childrenLayout': childrenLayout,
  'Component.meshParams': meshParams,
  'Component.fixedChildrenIDs': fixedChildrenIDs,
  'Component.pinnedChildrenIDs': pinnedChildrenIDs,
  'Component.rotationInDegrees': (id, $) => compLayout(id, $)?.rotationInDegrees ?? 0,
  'Component.renderFixedPosition': (id, $) => Boolean(compLayout(id, $)?.fixedPosition),
  'Component.isHorizontallyDocked': (id, $) => {
    const docked = compLayout(id, $)?.docked
    return Boolean(docked?.left && docked.right)
  },
  'Component.scale': (id, $) => compLayout(id, $)?.scale ?? 1,
  'Component.styleId': (id, $) => styleIdOf($(structure, id)),
  'Component.skin': compSkin,
  'Component.theme': compTheme,
  'Component.rootId': compRootId,
  'Component.pageId': compRootId,
  'Component.pageStub': (id, $) => !$(currentRootIds).includes(compRootId(id, $) ?? ''),
  'Component.templateCompId': (id, $) => $(structure, id)?.templateCompId,
  'Component.isParentRefComponent': (id, $) => $(compTypes, $(structure, id)?.parent ?? id) === 'wysiwyg.viewer.components.RefComponent',
  'Component.trackBehaviorsToExecute': trackBehaviorsToExecute,
  'Variants.activeVariant': (id, $) => ($(idsWithVariants).length ? $(activeVariants, id) : undefined),
  'SiteAspects.windowResizeEvent': resizeEvents,
  'RenderFlags.componentPreviewState': (id, $) => own($(effectiveRenderFlags).componentPreviewStates, id),
  'RenderFlags.isComponentVisible': (id, $) => own($(effectiveRenderFlags).isComponentVisible, id),
  'RenderFlags.ignoreComponentCollapsedProperty': flagList('ignoreComponentsCollapsedProperty'),
  'RenderFlags.ignoreComponentHiddenProperty': flagList('ignoreComponentsHiddenProperty'),
  'Audio.isPlaying': (id, $) => $(input('AudioAspect'))?.currentPlayingComp === id,
}
