// Effects that request missing things, such as drawings or texts, once each. Failures are stored too, so that the page
// can go on without them.
import { askAgain, patiently } from '../helpers/visitor/patience'
import { type Effect, type Read, type Source } from '../model-runtime'
import { windowObject } from './input/browser'
import { effect, kept, type ViewerSite } from './input/inputModel'
import { primaryPageId } from './site/site'

/** Requests one thing. Both success and failure must store something, or the page waits for it until the time limit. */
type Ask = (site: ViewerSite, id: string) => void

/** An effect that requests each missing thing once. */
export function askForMissing(missing: Source<readonly string[]>, ask: Ask): Effect<unknown> {
  const asked = kept(() => new Set<string>())
  return effect(askForEach, $ => {
    const ids = $(missing)
    return ids.length > 0 && [ask, ids, $(asked)]
  })
}

function askForEach(this: ViewerSite, ask: Ask, ids: readonly string[], asked: Set<string>): void {
  for (const id of ids) {
    if (asked.has(id)) continue
    asked.add(id)
    ask(this, id)
  }
}

interface Resource {
  missing: Source<readonly string[]>
  address(id: string, $: Read): string
  type: 'text' | 'json'
  /** Loads the code that reads the answers, while the first is on its way. */
  reader?(): Promise<unknown>
  arrived(site: ViewerSite, id: string, answer: any): void
  failed(site: ViewerSite, id: string, error: unknown): void
}

/** An effect that fetches each missing thing, for things that a plain request can load. One that fails may come later. */
export const fetchMissing = ({ missing, address, type, reader, arrived, failed }: Resource): Effect<unknown> =>
  askForMissing(missing, (site, id) => {
    // If it fails, whoever reads the answer hears of it.
    reader?.().catch(() => {})
    const ask = (): Promise<unknown> =>
      new Promise((answered, refused) =>
        site.$call('fetch', address(id, site.$read), undefined, type, answered, refused),
      )
    void patiently(site.$read(windowObject), ask, { failed: error => failed(site, id, error) }).then(answer =>
      arrived(site, id, answer),
    )
  })

const chance = effect(giveChance, $ => [$(primaryPageId)])
/** What failed to load on the last page is requested again for the next one. */
function giveChance(this: ViewerSite): void {
  const window = this.$read(windowObject)
  if (window) askAgain(window)
}
export const effects = [chance]
