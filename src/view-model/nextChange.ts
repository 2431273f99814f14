// Waits for a value.
import type { Source } from '../model-runtime'
import type { ViewerSite } from './input/inputModel'

/** Resolves as soon as the value is another one. */
export const nextChange = (site: ViewerSite, source: Source<unknown>): Promise<void> =>
  new Promise(resolve => {
    const end = site.$watch(source, () => {
      end()
      resolve()
    })
  })
