// Components that show copies from elsewhere: of templates, of blocks that pages share, and of widgets that were built in
// an application's studio.
import { isFilled } from '../../helpers/records'
import { value } from '../../model-runtime'
import { REF_COMPONENT } from '../../model-runtime/constants'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { appsByDefinitionId } from '../../view-model/site/appsOfItems'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import type { RemoteWidget } from './remoteWidgets'
import { REMOTE_REF_DEAD_COMP } from './types'

/** Whether the site has widgets from a studio. Pages with one wait for this code, so it loads before the visitor goes on. */
const hasStudioWidgets = value(
  $ =>
    $(input('afterFirstClientRender')) &&
    Object.values($(appsByDefinitionId)).some(({ widgets }) =>
      Object.values(widgets ?? {}).some(widget => widget?.componentFields?.['appStudioFields']),
    ),
)

export const references = feature({
  wanted: ($): boolean => $(compIdsByType, REFERENCE) !== undefined || isFilled($(input('templatesRefs'))),
  isAwaited: true,
  late: () => import('./late'),
  props: () => import('./props'),
  packages: [REFERENCE, REF_COMPONENT.GHOST_REF_COMP, REMOTE_REF_DEAD_COMP],
  init(site) {
    site.$watch(hasStudioWidgets, () => {
      if (site.$read(hasStudioWidgets)) void site.$load(references)
    })
  },
})
/** Pages that are loaded because another page shows a block of them. */
export const blockPages = feature({
  state: { pagesRequests: {} as Record<string, { error?: boolean }> },
  setters: { setPageRequestStatus: 'pagesRequests/*' },
})
/** Widgets from an application's studio, by the address of their components. */
export const remoteWidgets = feature({
  state: { remoteStructures: {} as Record<string, RemoteWidget | undefined> },
  setters: { setRemoteStructures: 'remoteStructures/*' },
})
