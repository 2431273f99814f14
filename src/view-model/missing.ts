// What the page needs and does not have yet is asked for once. What fails is settled too: the page goes on without it.
import { type Effect, type Read, type Source } from '../model-runtime'
import { effect, type ViewerSite } from './input/inputModel'

/** Both success and failure must store something, or the page waits for it until the time limit. */
type Ask = (site: ViewerSite, id: string) => void

/** The effect that asks once for each thing that is missing. */
export const askForMissing = (missing: Source<readonly string[]>, ask: Ask): Effect<unknown> =>
  effect(askForEach, $ => {
    const ids = $(missing)
    return ids.length > 0 && [ask, ids]
  })

const asked = new WeakMap<ViewerSite, Map<Ask, Set<string>>>()

function askForEach(this: ViewerSite, ask: Ask, ids: readonly string[]): void {
  const known = asked.get(this) ?? new Map<Ask, Set<string>>()
  const before = known.get(ask) ?? new Set()
  asked.set(this, known.set(ask, before))
  for (const id of ids) {
    if (before.has(id)) continue
    before.add(id)
    ask(this, id)
  }
}

interface Resource {
  missing: Source<readonly string[]>
  address(id: string, $: Read): string
  type: 'text' | 'json'
  arrived(site: ViewerSite, id: string, answer: any): void
  failed(site: ViewerSite, id: string, error: unknown): void
}

/** The same for what a plain request brings. */
export const fetchMissing = ({ missing, address, type, arrived, failed }: Resource): Effect<unknown> =>
  askForMissing(missing, (site, id) => {
    const answered = (answer: unknown): void => arrived(site, id, answer)
    const refused = (error: unknown): void => failed(site, id, error)
    site.$call('fetch', address(id, site.$read), undefined, type, answered, refused)
  })
