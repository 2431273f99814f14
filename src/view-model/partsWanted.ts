// When a page needs the parts of the view model that come late.
import { call, value, type Read, type Source } from '../model-runtime'
import { input } from './inputModel'
import { lateParts, loadPart, type PartName } from './lateParts'

const holdsAny = ($: Read, path: string): boolean => Object.keys(($(input(path)) ?? {}) as object).length > 0

const isWanted: Record<PartName, Source<boolean>> = {
  // The server wrote the tags of the first page.
  seo: value($ => ($(input('NavigationBaseAspect/prevPages')) ?? []).length > 0),
  // Requests wait in the model until it is there. The worker's own code waits for the reset of its context.
  siteCode: value($ =>
    ['runtimeEvents/data', 'platformModel/contextsMap', 'BehaviorsAspect/behaviorsToExecute'].some(path => holdsAny($, path)),
  ),
  templates: value($ => holdsAny($, 'templatesRefs')),
}

export const partLoads = Object.entries(isWanted).map(([name, wanted]) =>
  call(loadPart, $ => $(wanted) && $(lateParts, name) === undefined && [name]),
)

/** Without these a page would show too little. */
const isAwaited: readonly PartName[] = ['templates']
export const partsToCome = value($ => isAwaited.filter(name => $(isWanted[name]) && $(lateParts, name) === undefined))
