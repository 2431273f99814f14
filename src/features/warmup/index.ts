// What a rendered page hands on to the browser that goes on with it. Who else hands a page on asks for it by name.
import { feature } from '../../view-model/feature'
import { isInSSR } from '../../view-model/site/site'

export const warmup = feature({ wanted: ($): boolean => $(isInSSR), late: () => import('./late') })
