// The data that the server sends with a drawn page, so that the browser can adopt it.
import { feature } from '../../view-model/feature'
import { isInSSR } from '../../view-model/site/site'

export const warmup = feature({ wanted: ($): boolean => $(isInSSR), late: () => import('./late') })
