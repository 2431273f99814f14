// Props for the frames of applications that external packages draw.
import { fromEditor } from '../../features/applicationFrames/address'
import { type FrameComponent, frameOf } from '../../features/applicationFrames/frame'
import { type ChangeKind, hearPageChanges } from '../../features/applicationFrames/pageChanges'
import { closeWindow, isModalOpen } from '../../features/applicationFrames/windows'
import { mapValues } from '../../model-runtime'
import { callbacks, kept } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'
import { compTypes } from '../../view-model/structure/structure'

/** What ends the wishes of each component to hear of page changes. */
const endings = kept(() => new Map<string, (() => void)[]>())
/**
 * A component can register more than once. Each call adds its ending to the list under the
 * component's id, so no earlier one is lost.
 */
const registerToPageChanged = callbacks((site, id, component: FrameComponent, kind: ChangeKind) => {
  const end = hearPageChanges({ site, frame: frameOf(id, component, site.$read) }, kind)
  const all = site.$read(endings)
  all.set(id, [...(all.get(id) ?? []), end])
})
/**
 * Takes no kind of change: it ends every registration of the component at once.
 */
const unregisterToPageChanged = callbacks((site, id) => {
  const all = site.$read(endings)
  for (const end of all.get(id) ?? []) end()
  // Without this, a second call would run the same endings again, and later registrations would
  // join a list of finished ones.
  all.delete(id)
})

/**
 * The keys are the names under which the frames' props are asked for. The two functions of the
 * navigation aspect are bound to the component's id, so registering and unregistering meet in the
 * same list.
 */
export const componentProps = {
  'TPA.data': mapValues(compTypes, (_, id, $) => ({ isModalOpen: $(isModalOpen), queryParams: fromEditor({ id }, $) })),
  'TPA.removePopup': callbacks((site, id) => closeWindow(site, id)),
  'SiteAspects.tpaPageNavigationAspect': mapValues(compTypes, (_, id, $) => ({
    registerToPageChanged: $(registerToPageChanged, id),
    unregisterToPageChanged: $(unregisterToPageChanged, id),
  })),
} satisfies ComponentProps
