// Checks what external packages learn about the pages and apps of a site.
import { expect, test } from 'vitest'
import { getMapFromPageUriSeoToPageId } from '../helpers/addresses/pages'
import type { ClientSpecMap, PageList } from '../page/records'
import { addSiteExtensionsApps } from './codeApps'
import { ensureUrlFormatModel, getPageJsonFileNameFromUrl, getPageURLs } from './pageFiles'
import { getAppPrefixes, getPages, getRouterPrefixes } from './siteStructure'

/**
 * The name 'a$&.json' holds a pattern that String.replace expands in a replacement string, so it
 * shows whether names are inserted literally. The two servers differ in where the slash stands,
 * and both must give addresses with a single one.
 */
const pageList = {
  pages: [
    { pageId: 'p1', title: '', pageUriSEO: 'old', pageJsonFileName: 'a$&.json' },
    { pageId: 'p2', title: '', pageUriSEO: '', pageJsonFileName: 'b.json' },
  ],
  topology: [
    { baseUrl: 'https://one.example', parts: '/pages/{filename}.z' },
    { baseUrl: 'https://two.example/', parts: '{filename}' },
  ],
} as PageList

// The current address 'new' wins over 'old' from the page list, and a page with an empty address
// is found as 'untitled'.
test('pages are found by their current address, and their documents on every server', () => {
  const urlFormatModel = {
    format: 'slash' as const,
    forbiddenPageUriSEOs: [],
    pageIdToResolvedUriSEO: { p1: { curr: 'new' } },
  }
  expect(getMapFromPageUriSeoToPageId({ pageList, urlFormatModel })).toEqual({ new: 'p1', untitled: 'p2' })
  expect(getPageURLs(pageList, 'p1')).toEqual(['https://one.example/pages/a$&.json.z', 'https://two.example/a$&.json'])
  // An unknown page gives undefined, not an empty list.
  expect(getPageURLs(pageList, 'gone')).toBeUndefined()
  // The ending may be in capitals and the query is left out. An address without a document name
  // gives an empty string.
  expect(['https://a.example/x/p_1.JSON?v=1', 'https://a.example/x'].map(getPageJsonFileNameFromUrl)).toEqual([
    'p_1.JSON',
    '',
  ])
})

// In the third case the experiment turns 'hashBang' into 'slash', and the list ['app'] becomes the
// lookup record { app: true }.
test.each([
  ['an old site that names none', {}, { format: 'hashBang', forbiddenPageUriSEOs: {} }],
  ['a site that has null for them', { urlFormatModel: null }, { format: 'hashBang', forbiddenPageUriSEOs: {} }],
  [
    'a site with an experiment',
    {
      rendererModel: { runningExperiments: { urlformat: 'new' } },
      urlFormatModel: { format: 'hashBang' as const, forbiddenPageUriSEOs: ['app'] },
    },
    { format: 'slash', forbiddenPageUriSEOs: { app: true } },
  ],
])('the settings for page addresses are completed, and then stay: %s', (_, site, complete) => {
  // The second round gets the record that the first one completed. There the forbidden addresses
  // are already a lookup record instead of a list, and must come through unchanged.
  for (let times = 0; times < 2; times++) {
    ensureUrlFormatModel(site)
    expect(site).toMatchObject({ urlFormatModel: { ...complete, pageIdToResolvedUriSEO: {} } })
  }
})

/**
 * Published, but with a hidden page, so an application with this widget alone has no main section.
 */
const hiddenWidget = { published: true, appPage: { hidden: true } }
const applications = {
  5: {
    type: 'public',
    applicationId: 5,
    appDefinitionId: 'shop',
    widgets: { w: { published: true, appPage: { hidden: false } } },
  },
  6: { type: 'public', applicationId: 6, appDefinitionId: 'events', widgets: { w: hiddenWidget } },
} as unknown as ClientSpecMap

// 'Events' is left out because its application has no main section, and the popup because it is
// excluded. 'Home' has no url, as its address begins with 'blank'. 'Post' belongs to no
// application, but the router makes it a template with a prefix.
test('pages are listed, and so are the address prefixes of routers and apps', () => {
  const routers = { configMap: { r1: { prefix: 'blog', appDefinitionId: 'quv-code', pages: { post: 'post' } } } }
  const items = [
    { id: 'home', type: 'Page', title: 'Home', pageUriSEO: 'blank-1' },
    { id: 'shop', type: 'Page', title: 'Shop', pageUriSEO: 'shop', tpaApplicationId: 5, tpaPageId: 't1' },
    { id: 'events', type: 'Page', title: 'Events', tpaApplicationId: 6 },
    { id: 'post', type: 'Page', title: 'Post' },
    { id: 'popup', type: 'Page', isPopup: true },
  ]
  const pages = getPages(items, { isExcluded: id => id === 'popup', mainPageId: 'home', routers, applications })
  expect(pages).toEqual([
    { name: 'Home', id: 'home', type: 'static', isMainPage: true },
    { name: 'Shop', id: 'shop', type: 'template', url: '/shop', applicationId: 'shop', tpaPageId: 't1' },
    { name: 'Post', id: 'post', type: 'template', prefix: 'blog' },
  ])
  // Of the listed pages, only 'Shop' has an applicationId.
  expect(getAppPrefixes(pages)).toEqual([{ name: 'Shop', type: 'app', prefix: '/shop', applicationId: 'shop' }])
  // The type is 'router' because r1 belongs to 'quv-code'. Other routers would give
  // 'dynamicPages'.
  expect(getRouterPrefixes(routers)).toEqual([{ name: 'blog', type: 'router', id: 'r1', prefix: '/blog' }])
})

test('sites with their own code get the apps that this code needs', () => {
  // appFields is null on purpose of the check below: the script's address has to come from the
  // options.
  const extension = { type: 'siteextension', applicationId: 7, instance: 'signed', instanceId: 'i1', appFields: null }
  const scriptsLocationMap = {
    'data-binding-viewer-app': 'https://s.example/db/1',
    'quv-code-viewer-app': 'https://s.example/code/2',
  }
  const options = {
    serviceTopology: { scriptsDomainUrl: 'https://s.example/', scriptsLocationMap },
    rendererModel: {
      quvCodeModel: { appData: { codeAppId: 'c1' } },
      runningExperiments: { sv_moveQuvCodeToViewerApp: 'new' },
    },
  }
  // The extension gets the address of the code app, and a second entry is added for the data
  // binding app with the same `instance`. Both addresses are the script's location followed by
  // '/app.js'.
  const table = addSiteExtensionsApps({ 7: extension } as unknown as ClientSpecMap, options)
  expect(table).toMatchObject({
    7: { appFields: { platform: { viewerScriptUrl: 'https://s.example/code/2/app.js' } } },
    fakeApplicationId: {
      instance: 'signed',
      appFields: { platform: { viewerScriptUrl: 'https://s.example/db/1/app.js' } },
    },
  })
  // The result holds a changed copy, and the record that was passed in keeps its null.
  expect(extension.appFields).toBeNull()
  // With a revoked extension there is nothing to add, and the very same table comes back.
  const revoked = { 7: { ...extension, permissions: { revoked: true } } } as unknown as ClientSpecMap
  expect(addSiteExtensionsApps(revoked, options)).toBe(revoked)
})
