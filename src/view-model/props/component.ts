// Props with a component's own data, layout and flags.
import { isFilled, own } from '../../helpers/records'
import { contentWidth } from '../../layout/place'
import { keyList, mapValues, type Read, value } from '../../model-runtime'
import { isOpen } from '../input/experiments'
import { items } from '../input/inputModel'
import { layoutMechanism } from '../site/layoutSettings'
import { effectiveRenderFlags } from '../site/renderFlags'
import {
  compActions,
  compBehaviors,
  handleAction,
  hasDoings,
  nothing,
  shouldHideAnimatable,
  windowEffect,
} from '../structure/behaviors'
import {
  childrenLayout,
  compData,
  compLayout,
  compProp,
  compRootId,
  compSkin,
  compTheme,
  styleIdOf,
} from '../structure/component'
import { REFERENCE } from '../structure/componentTypes'
import { templateIdOf } from '../structure/repeaters'
import { compTypes, structure } from '../structure/structure'
import { type ComponentProps, rarely } from './rows'

const pinnedChildrenIDs = mapValues(
  childrenLayout,
  layouts =>
    Object.fromEntries(
      Object.entries(layouts).flatMap(([id, { fixedPosition, docked }]) =>
        fixedPosition === true && docked ? [[id, true]] : [],
      ),
    ),
  {},
)
const fixedChildrenIDs = mapValues(
  childrenLayout,
  layouts => Object.keys(layouts).filter(id => layouts[id]!.fixedPosition),
  [],
)

/** Component types that take no room in a grid. */
const placelessTypes = ['platform.components.AppController', 'wysiwyg.viewer.components.Popover']
/** Whether a child is pinned to the window. Such a child is in a separate layer instead of its container. */
const isInOwnLayer = (child: string, containerId: string, $: Read): boolean => {
  if ($(isOpen, 'bv_pinnedRoot') !== true || $(structure, child)?.parent !== containerId) return false
  const { fixedPosition, docked } = compLayout(child, $) ?? {}
  return Boolean(fixedPosition && docked)
}

/**
 * The grid of a container from its design, for those without one from the server, like the layers of pinned
 * components.
 */
function designedMesh(id: string, $: Read) {
  const layout = compLayout(id, $) ?? {}
  const children = ($(structure, id)?.components ?? []).filter(child => !isInOwnLayer(child, id, $))
  const components = children.map(child => {
    const { x: left, y: top, width, height, docked, fixedPosition, rotationInDegrees } = compLayout(child, $) ?? {}
    const absolute = placelessTypes.includes($(compTypes, child) ?? '')
    return { id: child, left, top, width, height, docked, isFixed: Boolean(fixedPosition), rotationInDegrees, absolute }
  })
  return { width: contentWidth(layout), height: layout.height, id, components }
}

/** The grid of a container. The copies in a repeater share that of their template. */
const meshResults = items('meshResults')
const meshParams = mapValues(compTypes, (_, id, $) => {
  const templateId = templateIdOf(id)
  const result = $(meshResults, templateId)
  if (!result) return $(layoutMechanism) === 'mesh' ? designedMesh(id, $) : undefined
  const children = Object.entries($(childrenLayout, templateId) ?? {}).filter(
    ([child]) => !isInOwnLayer(child, templateId, $),
  )
  const components = children.map(([child, { fixedPosition, docked }]) => ({
    id: child,
    isFixed: Boolean(fixedPosition),
    ...(docked !== undefined && { docked }),
  }))
  // The CSS of the grid is part of the page's styles.
  const { css, ...grid } = result
  return { ...grid, components }
})

const structureWithLayout = mapValues(structure, (node, id, $) => ({ ...node, layout: compLayout(id, $) }))

const activeVariants = items('activeVariants')
const idsWithVariants = keyList(activeVariants)
const hasVariants = value($ => $(idsWithVariants).length > 0, false)
const previewStates = value($ => $(effectiveRenderFlags).componentPreviewStates, {})
const hasPreviewStates = value($ => isFilled($(previewStates)), false)
const hasLayoutItems = value($ => Boolean($(isOpen, 'bv_migrateAbsoluteLayoutToDataMaps')), false)

export const componentProps = {
  'Component.id': id => id,
  'Component.structure': (id, $, node) => ($(hasLayoutItems) ? $(structureWithLayout, id) : node),
  'Component.compData': compData,
  'Component.compProp': compProp,
  'Component.isCollapsed': (id, $, node) => Boolean(compProp(id, $, node)['isCollapsed']),
  'Component.compBehaviors': rarely(hasDoings, compBehaviors, nothing.behaviors),
  'Component.shouldHideAnimatable': rarely(hasDoings, shouldHideAnimatable, false),
  'Media.windowEffect': rarely(hasDoings, windowEffect, undefined),
  'Component.compActions': rarely(hasDoings, compActions, nothing.actions),
  'Behaviors.handleAction': handleAction,
  'Component.childrenLayout': childrenLayout,
  'Component.meshParams': meshParams,
  'Component.fixedChildrenIDs': fixedChildrenIDs,
  'Component.pinnedChildrenIDs': pinnedChildrenIDs,
  'Component.rotationInDegrees': (id, $, node) => compLayout(id, $, node)?.rotationInDegrees ?? 0,
  'Component.renderFixedPosition': (id, $, node) => Boolean(compLayout(id, $, node)?.fixedPosition),
  'Component.isHorizontallyDocked': (id, $, node) => {
    const docked = compLayout(id, $, node)?.docked
    return Boolean(docked?.left && docked.right)
  },
  'Component.scale': (id, $, node) => compLayout(id, $, node)?.scale ?? 1,
  'Component.styleId': (_, _$, node) => styleIdOf(node),
  'Component.skin': compSkin,
  'Component.theme': compTheme,
  'Component.rootId': compRootId,
  'Component.isParentRefComponent': (id, $, node) => $(compTypes, node?.parent ?? id) === REFERENCE,
  'Variants.activeVariant': rarely(hasVariants, (id, $) => $(activeVariants, id), undefined),
  'RenderFlags.componentPreviewState': rarely(hasPreviewStates, (id, $) => own($(previewStates), id), undefined),
} satisfies ComponentProps
