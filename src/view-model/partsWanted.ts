// When a page needs the parts of the view model that come late.
import { call, value, type Source } from '../model-runtime'
import { input } from './inputModel'
import { lateParts, loadPart, type PartName } from './lateParts'

const isWanted: Record<PartName, Source<boolean>> = {
  // The server wrote the tags of the first page.
  seo: value($ => ($(input('NavigationBaseAspect/prevPages')) ?? []).length > 0),
}

export const partLoads = Object.entries(isWanted).map(([name, wanted]) =>
  call(loadPart, $ => $(wanted) && $(lateParts, name) === undefined && [name]),
)
