// Components that features bring themselves stand in one element beside the site's own.
import { createElement } from 'preact'
import type { Aspect } from '../../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'

const id = ASPECT_COMPS_CONTAINER_ID
const AspectCompsContainer = ({ children }: { children?: any }) =>
  createElement('div', { id, key: id, className: 'siteAspectsContainer' }, children)
const names = { displayName: 'AspectCompsContainer', compType: 'ASPECT_COMPS_CONTAINER' }

export const aspectComponentsAspect: Aspect = {
  name: 'AspectCompsContainer',
  defaultModel: { compClasses: { ASPECT_COMPS_CONTAINER: Object.assign(AspectCompsContainer, names) } },
}
