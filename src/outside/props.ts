// The props that only components of external packages ask for.
import { share } from '../features/dataApps/core/shares'
import { mapValues, value } from '../model-runtime'
import { callback, input, isMobileView } from '../view-model/input/inputModel'
import { always, type ComponentProps, type SiteProps } from '../view-model/props/rows'
import { isInSSR } from '../view-model/site/site'
import { compDesign, compLayout } from '../view-model/structure/component'
import { activeModes } from '../view-model/structure/modes'
import { originalStructure, structure } from '../view-model/structure/structure'
import { animationsFor } from './animations/instance'
import { componentProps as applicationProps } from './applications/props'
import { registerLayoutFunc } from './layout/registrations'
import { handleModesInOutBehaviors, handleModesTransitionBehaviors } from './modeChanges'

export const siteProps = {
  animations: value($ => ($(isInSSR) ? null : animationsFor($(isMobileView)))),
  /** Layout functions of packages may also return a list of changes, or a function that gets the patchers. */
  'Layout.registerLayoutFunc': always(registerLayoutFunc),
  'SocialShareHandler.handleShareRequest': callback(share),
} satisfies SiteProps

interface Mode {
  modeId: string
  type: string
}
const measures = input('LayoutAspect/measureMap')

export const componentProps = {
  ...applicationProps,
  /** The background's scale changes smoothly if the design asks for that. */
  'SiteAspects.designDataChangeAspect': mapValues(structure, (node, id, $) => {
    const changes = compDesign(id, $, node)?.['dataChangeBehaviors'] as
      | readonly { name?: string; params?: { duration?: number } }[]
      | undefined
    const seconds = changes?.find(({ name }) => name === 'Scale')?.params?.duration
    return { notify: () => {}, cssScaleTransition: seconds ? { transition: `transform ${seconds}s` } : undefined }
  }),
  'ModesTransitionGroupHOC.handleModesInOutBehaviors': handleModesInOutBehaviors,
  'ModesTransitionGroupHOC.handleModesTransitionBehaviors': handleModesTransitionBehaviors,
  'ModesTransitionGroupHOC.compActiveMode': mapValues(originalStructure, (node, _, $): Mode | undefined =>
    Object.values((node.modes?.definitions ?? {}) as Record<string, Mode>).find(({ modeId }) => $(activeModes, modeId)),
  ),
  /** The places of the parts in their container. */
  'ModesTransitionGroupHOC.modeChildrenMeasures': mapValues(structure, (node, _, $) => {
    const { top = {}, left = {}, width = {}, height = {} } = $(measures) ?? {}
    return (node.components ?? []).map(id => ({
      id,
      rotationInDegrees: compLayout(id, $)?.rotationInDegrees ?? 0,
      top: top[id] ?? 0,
      left: left[id] ?? 0,
      width: width[id] ?? 0,
      height: height[id] ?? 0,
    }))
  }),
} satisfies ComponentProps
