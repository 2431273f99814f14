// Lets a feature offer functions whose code is loaded with the first call.
import type { ViewerSite } from './input/inputModel'

/**
 * `const lately = latelyFrom(() => import('./late'))`, then `open: lately((late, site, id: string) => late.open(site,
 * id))`.
 */
export const latelyFrom = <P>(load: () => Promise<P>) =>
  <A extends unknown[]>(act: (late: P, site: ViewerSite, ...args: A) => unknown) =>
    async function (this: ViewerSite, ...args: A): Promise<any> {
      return act(await load(), this, ...args)
    }
