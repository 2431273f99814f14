// Contexts: each shown page with code is one, and so is an open popup. Each has a worker of its own. Wherever the
// visitor goes, also back to the same page, a new context begins.
import { type Read, type Source, value } from '../../../host-model/kernel'
import { currentUrl, navigationInfos, primaryPageId } from '../../../host-model/navigation'
import { input, kept } from '../../../host-model/state'
import { programsOf } from './applications'

/** Everything whose change ends a context. */
interface Fields {
  pageId: string
  innerRoute: string | undefined
  lang: string
  counter: number
  version: number
}
export interface Context {
  id: string
  pageId: string
  /** The code of the master page runs beside that of the page, not in popups. */
  isPopup: boolean
}

/** The pages whose code a context runs. Popups don't have that of the master page. */
export const rootsOf = ({ pageId, isPopup }: Context): string[] => (isPopup ? [pageId] : ['masterPage', pageId])

/** The contexts of the page that is shown. If the next one can't be loaded, the visitor returns to them. */
export const shownContexts = kept(() => new Set<string>())

let count = 0
const UNIQUE = 4
function contextIdOf({ pageId, innerRoute = '', lang, counter, version }: Fields, known: ReadonlySet<string>): string {
  const parts = [pageId, innerRoute, '', lang, `context${++count}`, counter, version || ''].map(String)
  const isSame = (id: string): boolean =>
    id.split('$$').every((part, index) => index === UNIQUE || part === parts[index])
  return [...known].find(isSame) ?? parts.join('$$')
}

function contextOf(place: 'primaryPage' | 'popupPage'): Source<Context | undefined> {
  const fields = value(($): Fields | undefined => {
    const { pageId, innerRoute } = $(navigationInfos)[place] ?? {}
    if (!pageId) return undefined
    const counter = $(input('platformModel/platformContextCounter')) as number
    const version = $(input('pagesLoadingModel/sitePagesVersion'))
    // Site code and applications don't name the language, but the address keeps it.
    return { pageId, innerRoute, lang: $(currentUrl).query['lang'] ?? '', counter, version }
  })
  const id = value($ => $(fields) && contextIdOf($(fields)!, $(shownContexts)))
  return value(($): Context | undefined => {
    const { pageId } = $(fields) ?? {}
    if (!pageId || !programsOf($, pageId).length) return undefined
    return { id: $(id)!, pageId, isPopup: pageId !== $(primaryPageId) }
  })
}

const both = [contextOf('primaryPage'), contextOf('popupPage')]
export const contexts = value(($: Read): readonly Context[] => both.flatMap(context => $(context) ?? []))
