/*
 * Runs the loading of page sheets against a fake library that answers at once. `site` makes a site
 * of a master page and a home page without sheets, whose theme carries the `$dp-css` mark that
 * makes the feature wanted. Both tests wait until the site reports that its data is there, then
 * compare the stored sheets and the list of interactions that ended or failed.
 */
import { expect, test, vi } from 'vitest'
import type { FunctionLibrary } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { testSite } from '../../view-model/testSite'
import './late'

type Answered = (answer: unknown) => void
const roots = {
  masterPage: { componentType: 'mobile.core.components.MasterPage' },
  home: { componentType: 'mobile.core.components.Page' },
}
/**
 * Both page types borrow this class, since how they are drawn doesn't matter here.
 */
const Root = testSite({}).$model.compClasses['Box']

/** A site whose styles must be compiled, with a fake service. */
function site(answer: (address: URL) => unknown, modules: Record<string, unknown> = {}) {
  // Holds the plain name of an interaction that has ended, and `failed: ` with the name for one
  // that has not.
  const reports: unknown[] = []
  const library = {
    fetch(address: string, _: unknown, __: string, onSuccess: Answered, onError: Answered) {
      // Any falsy answer counts as a failure of the request.
      const found = answer(new URL(address))
      if (found) onSuccess(found)
      else onError(new Error('no answer'))
    },
    // A module that the test doesn't name arrives as an empty object.
    requireFn: (name: string, onSuccess: Answered) => onSuccess(modules[name] ?? {}),
    getPackageJsonVersion: () => '1.2.0',
    interactionStarted: () => {},
    interactionEnded: (name: string) => reports.push(name),
    captureError: (_: Error, { tags }: { tags: { interactionName: string } }) =>
      reports.push(`failed: ${tags.interactionName}`),
  }
  const made = testSite({
    nodes: roots,
    compClasses: Object.fromEntries(Object.values(roots).map(({ componentType }) => [componentType, Root!])),
    data: { theme_data: { look: { type: 'ComponentStyle', style: { properties: { '$dp-css': '.root{}' } } } } },
    CSSAspect: { pagesCss: {} },
    rendererModel: {
      siteInfo: { siteId: 's1' },
      runningExperiments: {},
      pageList: {
        masterPageJsonFileName: 'master.json',
        pages: [{ pageId: 'home', pageJsonFileName: 'home.json' }],
        topology: [{ baseUrl: 'https://files.example/', parts: '{filename}?v=3' }],
      },
    },
    serviceTopology: {
      siteAssetsServerUrl: 'https://assets.example/pages',
      scriptsVersionsMap: {},
      scriptsLocationMap: {},
      mediaRootUrl: '',
    },
    currentUrl: { full: 'https://bakery.example/', host: 'bakery.example', query: {} },
    library: library as unknown as FunctionLibrary,
  })
  return { made, reports, isReady: () => made.dataRequirementsState }
}
const sheetsOf = (made: ReturnType<typeof testSite>) => made.$read(input('CSSAspect/pagesCss'))

test('each page gets its compiled sheet, and the site waits for them', async () => {
  const { made, reports, isReady } = site(({ pathname, searchParams }) => {
    // The server's address already ends in `/pages`, and `sheetAddress` adds `/pages/drapel`,
    // hence the doubled part. The site has no revision, so the query must not name one.
    expect([pathname, searchParams.get('v'), searchParams.get('siteId'), searchParams.has('siteRevision')]).toEqual([
      '/pages/pages/drapel',
      '3',
      's1',
      false,
    ])
    // The empty sheet for the home page must be kept as it is. The reports below would otherwise
    // name a fallback.
    return { css: searchParams.get('pageCompId') === 'home' ? '' : '.frame{}' }
  })
  expect(isReady()).toBe(false)
  await vi.waitFor(() => expect(isReady()).toBe(true))
  expect(sheetsOf(made)).toEqual({ masterPage: '.frame{}', home: '' })
  expect(reports).toEqual(['drapel-site-assets', 'drapel-site-assets-masterpage'])
})

test('where the service fails the page is compiled here, and where that fails too the site goes on', async () => {
  // Compiling the master page passes no `home`, so it fails here and stands for the case where
  // both ways fail. The home page comes with the master page and succeeds.
  const execute = async ({ pages }: { pages: Record<string, { title: string }> }) => {
    if (!pages['home']) throw new Error('no page')
    return {
      css: Object.values(pages)
        .map(({ title }) => `.${title}{}`)
        .join(''),
    }
  }
  const modules = {
    'drapel-dorvo-flatten': { api: () => ({ execute }) },
    'dorvo-data-fixer': { fix: ({ pageJson }: any) => ({ title: `fixed-${pageJson.title}` }) },
  }
  // Only the host of the page files answers, so the service fails for both pages. `/master.json`
  // gives the title `mast` and `/home.json` gives `home`; the fixer puts `fixed-` before them,
  // which leads to `.fixed-mast{}.fixed-home{}`.
  const { made, reports, isReady } = site(
    ({ hostname, pathname }) => hostname === 'files.example' && { title: pathname.slice(1, 5) },
    modules,
  )
  await vi.waitFor(() => expect(isReady()).toBe(true))
  expect(sheetsOf(made)).toEqual({ masterPage: '', home: '.fixed-mast{}.fixed-home{}' })
  // Sorted, because the order in which the two pages finish doesn't matter here.
  expect(reports.sort()).toEqual([
    'drapel-site-assets-fallback',
    'failed: drapel-site-assets',
    'failed: drapel-site-assets-fallback-masterpage',
    'failed: drapel-site-assets-masterpage',
  ])
})
