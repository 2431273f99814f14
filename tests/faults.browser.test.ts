// Checks that no single fault leaves the visitor without a page. Everything in the home page is broken in turn.
import { omit } from 'es-toolkit'
import { expect, inject, test } from 'vitest'
import { exampleSite } from '../dev-host'
import { pageRecords, silence } from '../dev-host/records'
import { documentFile } from '../dev-host/siteFolder'
import { inPage } from './browser'
import type { Kind, SentSite } from './faults.testPage'

/** The things without which the page, or a part of it, can't be shown. */
const needed: Record<Kind, string[]> = {
  records: [
    'record rendererModel',
    'rendererModel pageList',
    'home document_data',
    'masterPage document_data',
    'children of home',
    'children of masterPage',
    'SITE_HEADER',
    'children of SITE_HEADER',
    'SITE_FOOTER',
    'children of SITE_FOOTER',
  ],
  values: [
    // The steps of the host to the first page …
    'loadPackages',
    'requestPages',
    'createFeskInstance',
    'addPages',
    'giveClasses',
    'tell',
    'done',
    // … their conditions …
    '$(createInstanceConditions)',
    'viewerCode: Boolean',
    'feskInstance: Boolean',
    '$(doneConditions)).length',
    // … and the documents and code that they need.
    '$(packages, VIEWER)',
    '$(rendererModel).pageList”',
    'pageFilesOf(',
    'if ($(isFromEditor)) return { pageId',
    'nextPageIds($), ...Object',
    '!isErrorPage(id)',
    '$(pageDocuments, "masterPage")',
    'isErrorPage(id) ? ',
    '$(masterPageDocument) && $(documents, id)',
    'page = $(flatPages, id)',
    '$(loadedPageRecords, "masterPage")',
    'root("FESK_SITE"',
    'filter((id) => id !== "masterPage")',
    '$(otherPages)',
    // The current page.
    '$(navigationInfos).primaryPage',
    '$(navigationInfos)?.primaryPage',
    '$(primaryPage)?.pageId',
    '"masterPage", $(primaryPageId)',
    // The data with which components are drawn.
    'drawnWith(id, node, $)',
    'keysByName(type.propTypes)',
    'forcedIdsByType, type',
  ],
  features: [],
}

const site = (): SentSite => {
  const { pages, ...rest } = exampleSite()
  const { masterPage, home } = pages
  const sent = pageRecords({ pages, ...rest }, { origin: inject('modulesAddress'), userAgent: '' })
  // Grids need more values than these.
  Object.assign(sent.renderFlags!, { layoutMechanism: 'anchors' })
  // Each broken page would report its errors.
  const records = omit(silence(sent), ['errorServiceAddress'])
  // The anchors menu is left out: it measures pictures, which aren't served here.
  const components = home!.structure.components?.filter(({ id }) => id !== 'places') ?? []
  const quiet = { ...home!, structure: { ...home!.structure, components } }
  return { records, documents: { [documentFile('masterPage')]: masterPage!, [documentFile('home')]: quiet } }
}
const page = inPage<typeof import('./faults.testPage')>('tests/faults.testPage.ts')

/** The number says how many browser pages share the work. */
test.each<[Kind, number]>([
  ['records', 2],
  ['values', 2],
  ['features', 1],
])(
  'header, page and footer stand without any one of the %s',
  async (kind, pages) => {
    const shares = Array.from({ length: pages }, (_, share) => page.fallen(site(), kind, needed[kind], [share, pages]))
    expect((await Promise.all(shares)).flat()).toEqual([])
  },
  300_000,
)
