// Components that features bring themselves stand in one element beside the site's own.
import { createElement } from 'preact'
import type { Aspect } from '../../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'

const AspectCompsContainer = ({ children }: { children?: any }) =>
  createElement('div', { id: ASPECT_COMPS_CONTAINER_ID, key: ASPECT_COMPS_CONTAINER_ID, className: 'siteAspectsContainer' }, children)

export const aspectComponentsAspect: Aspect = {
  name: 'AspectCompsContainer',
  defaultModel: {
    compClasses: {
      ASPECT_COMPS_CONTAINER: Object.assign(AspectCompsContainer, { displayName: 'AspectCompsContainer', compType: 'ASPECT_COMPS_CONTAINER' }),
    },
  },
}
