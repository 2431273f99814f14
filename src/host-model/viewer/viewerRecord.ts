// The viewer's record of the site.
import { appsByDefinitionIdOf } from '../../helpers/addresses/platformApps'
import type { PublicModel } from '../../page/records'
import { record, value } from '../kernel'
import { input, publicModel, rendererModel } from '../state'

export const appsByDefinitionId = record($ => appsByDefinitionIdOf($(rendererModel).clientSpecMap))

/** The addresses of the two routers for site code: the owner's own one, and the one for the site's data. */
export type Routers = Record<'mode' | 'quv-code' | 'dataBinding', string>
const unpublished = input('unpublished')
export const routerPathConfig = value(($): Routers => {
  const published = $(publicModel)
  if (!published) return $(unpublished)!.routersOf($)
  const routers = `${published.externalBaseUrl}/_api/quv-code-public-dispatcher/routers`
  return { mode: 'site', 'quv-code': `${routers}/custom`, dataBinding: `${routers}/data-binding` }
})

export const viewerModel = value(($): PublicModel & { publicUrl?: string; routerPathConfig: Routers } => {
  const published = $(publicModel)
  return {
    ...(published ? { ...published, publicUrl: published.externalBaseUrl } : $(unpublished)!.recordOf($)),
    routerPathConfig: $(routerPathConfig),
  }
})
