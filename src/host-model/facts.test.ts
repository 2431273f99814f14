// The facts that the host derives from the page's records. `ask` reads one of them from a small model.
import { expect, test } from 'vitest'
import { takeConsole } from '../../tests/console'
import { createAnalyticsLibrary } from '../features/reports/host'
import { commonConfig } from './consent'
import { formFactor, isMobileView, pageDataViewMode } from './device'
import { createModel, type FunctionLibrary, type Source } from './kernel'
import { pageRequests } from './pageAddresses'
import { readPageDocument } from './pageDocument'
import { buildPageRecord } from './pageRecord'
import { needsGrids } from './pages'
import { platformModel } from './platform'
import type { HostModel } from './state'
import { multilingualInfo } from './viewer/languageNames'
import { currentLanguage } from './viewer/languages'
import { arrangeForPhones } from './viewer/phonePages'

/**
 * Both objects are laid over the defaults one level deep. A `pageRawContent` in `more` therefore
 * replaces the default documents as a whole, and a `siteInfo` in `rendererModel` would drop the
 * default `siteId` too. `device` is compared exactly: only "Smartphone" and "Tablet" are
 * recognised, so the default "desktop" is neither.
 */
interface Facts {
  rendererModel?: object
  documentType?: string
  siteMetaData?: object
  device?: string
  query?: string
  more?: Partial<HostModel>
}

/**
 * Each call builds a new model, so no fact or cached value carries over from one question to the
 * next.
 */
function ask<T>(
  source: Source<T>,
  { rendererModel, documentType = 'UGC', siteMetaData = {}, device = 'desktop', query = '', more }: Facts = {},
): T {
  const model = {
    rendererModel: {
      siteInfo: { documentType, siteId: 's' },
      siteMetaData,
      premiumFeatures: [],
      metaSiteId: 'm',
      pageList: {
        mainPageId: 'home',
        masterPageJsonFileName: 'master.json',
        pages: [{ pageId: 'home', pageJsonFileName: 'home.json' }],
        topology: [{ baseUrl: 'https://stored/', parts: '{filename}?v=3' }],
      },
      ...rendererModel,
    },
    publicModel: { externalBaseUrl: 'https://a.example', siteRevision: 7 },
    serviceTopology: { siteAssetsServerUrl: 'https://assets.example/pages' },
    requestModel: { deviceType: device },
    deviceKind: { isMobileDevice: () => device === 'Smartphone', isTabletDevice: () => device === 'Tablet' },
    pageRawContent: { masterPage: { structure: { mobileComponents: [] }, data: {} } },
    navigationModel: { rawUrl: `https://a.example/?${query}`, navigationInfos: {} },
    forceMobileView: false,
    isPreview: false,
    ...more,
  }
  // The model finds functions by name in a library, here the one that analytics reports use. The
  // cast is needed because its functions have narrower types than `FunctionLibrary`.
  const library = createAnalyticsLibrary(undefined) as unknown as FunctionLibrary
  // No effects are passed, so reading a source only derives values; it neither loads pages nor
  // creates a viewer.
  return createModel({ model, setters: {}, published: {}, library }).$read(source)
}

const adaptive = { adaptiveMobileOn: true }
// The three results are `isMobileView`, `pageDataViewMode` and `formFactor`, in this order. They
// can differ: with `pageRawContent: {}` there is no master page to show a mobile layout, so the
// first is false. The documents are still requested as "mobile", because that is decided before
// the master page is known, and the form factor falls back to the device, a phone.
test.each<[string, Facts, [boolean, string, string]]>([
  ['a phone gets the mobile layout', { siteMetaData: adaptive, device: 'Smartphone' }, [true, 'mobile', 'mobile']],
  [
    'a site without a mobile layout has only one layout',
    { siteMetaData: adaptive, device: 'Smartphone', more: { pageRawContent: {} } },
    [false, 'mobile', 'mobile'],
  ],
  ['the address can turn on the mobile layout', { more: { forceMobileView: true } }, [true, 'mobile', 'mobile']],
  [
    'a responsive site has only one layout',
    { siteMetaData: { isResponsive: true }, device: 'Smartphone', more: { forceMobileView: true } },
    [false, 'desktop', 'mobile'],
  ],
  ['a tablet gets the desktop layout', { siteMetaData: adaptive, device: 'Tablet' }, [false, 'desktop', 'tablet']],
])('%s', (_, facts, expected) =>
  expect([isMobileView, pageDataViewMode, formFactor].map(source => ask(source as Source<unknown>, facts))).toEqual(
    expected,
  ),
)

// The last two columns are whether analytics is allowed and whether there is a policy header.
// Without a policy everything is allowed and the header object stays empty. In the last row the
// visitor's details bring an empty policy, so analytics is missing and counts as refused. The
// header is a separate input that this row doesn't set, and the site has no default to make one
// from.
test.each<[string, Facts, boolean, boolean]>([
  ['everything is allowed without a policy', {}, true, false],
  ["the site's policy applies", { rendererModel: { consentPolicy: { analytics: false } } }, false, true],
  ["the hosting service's own site has no advertising", { documentType: 'VidEziz' }, true, true],
  [
    "the visitor's choice replaces the policy",
    { more: { nativeConsentPolicyDetails: { defaultPolicy: false, policy: {} } } },
    false,
    false,
  ],
])('consent: %s', (_, facts, analytics, hasHeader) => {
  const { consentPolicy, consentPolicyHeader } = ask(commonConfig, facts) as {
    consentPolicy: { analytics?: boolean }
    consentPolicyHeader: object
  }
  // A category that is missing from the policy is `undefined`, which `Boolean` turns into the same
  // false as a refusal.
  expect([Boolean(consentPolicy.analytics), 'consent-policy' in consentPolicyHeader]).toEqual([analytics, hasHeader])
})

test('the language in the address is used if the site shows it', () => {
  const [en, fr] = ['en', 'fr'].map(languageCode => ({ languageCode }))
  const late = { languageCode: 'it', status: 'Inactive' }
  const translationLanguages = [en, fr, late, { languageCode: 'es', status: 'Deleted' }]
  const rendererModel = { sitePropertiesInfo: { multilingualInfo: { originalLanguage: en, translationLanguages } } }
  // The answers come in the order of the queries: a shown language, an unknown one, none, an
  // inactive one and a deleted one.
  const languagesOf = (model: object) =>
    ['lang=fr', 'lang=de', '', 'lang=it', 'lang=es'].map(query => ask(currentLanguage, { rendererModel: model, query }))
  expect(languagesOf(rendererModel)).toEqual(['fr', 'en', 'en', 'en', 'en'])
  // Preview mode lets the inactive Italian through, but the deleted Spanish still falls back to
  // the original language, English.
  expect(languagesOf({ ...rendererModel, previewMode: true })).toEqual(['fr', 'en', 'en', 'it', 'en'])
  const told = ask(multilingualInfo, { rendererModel, query: 'lang=fr' })
  // The list for site code has inactive and deleted languages too, although the address can't
  // select them here.
  expect(told.siteLanguages.map(({ name }) => name)).toEqual(['English', 'French', 'Italian', 'Spanish'])
  expect(told.currentLanguageCode).toBe('fr')
  expect(ask(multilingualInfo)).toMatchObject({ isEnabled: false, currentLanguageCode: '' })
})

test.each([
  ['the owner’s code is there although an earlier entry was revoked', false, true],
  ['revoked code isn’t', true, false],
])('%s', (_, revoked, hasPlatform) => {
  const entry = (isRevoked: boolean) => ({ type: 'siteextension', permissions: { revoked: isRevoked } })
  // Number-like keys are visited in ascending order, so the revoked entry 1 comes before entry 2.
  // A search that stopped at the first entry of this type would miss the valid one.
  const rendererModel = {
    clientSpecMap: { 1: entry(true), 2: entry(revoked) },
    pagesPlatformApplications: { quvCode: { masterPage: true } },
    quvCodeModel: {},
  }
  const more = { serviceTopology: {} } as Partial<HostModel>
  expect(ask(platformModel, { rendererModel, more }).hasPlatform).toBe(hasPlatform)
})

test('the address of a page document contains everything that the service needs', () => {
  const { masterPage, home } = ask(pageRequests, {
    rendererModel: { runningExperiments: { sv_fixedMobileHeader: 'new' } },
  })
  const [place, query] = home!.address!.split('?')
  expect(place).toBe('https://assets.example/singlePage/viewerViewModeJson')
  // Parsing the query makes the order and encoding of the parameters irrelevant, while `toEqual`
  // still fails on a missing or additional one. `experiments` has two names although the model
  // opens only the first.
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual({
    ...{ metaSiteId: 'm', siteId: 's', pageId: 'home', viewMode: 'desktop', v: '3', dfVersion: '1.1000.0' },
    ...{ module: 'viewer-view-mode-json', moduleVersion: '1.278.0' },
    ...{ isHttps: 'true', isUrlMigrated: 'false', quickActionsMenuEnabled: 'false', shouldCalcMeshInServer: 'false' },
    experiments: 'sv_fixedMobileHeader,sv_usedFontsDataFixer',
  })
  expect(masterPage).toMatchObject({
    address: expect.stringContaining('siteRevision=7'),
    fallbackUrls: ['https://stored/master.json?v=3'],
  })
})

test('only sites that are not responsive need grids from the host', () => {
  const rendererModel = { runningExperiments: { bv_meshDataServer: 'new' } }
  const more = { pagesLoadingModel: { additionalPagesToLoad: {}, sitePagesVersion: 0 } }
  // The experiment is open in both cases, so only `isResponsive` can make the difference.
  const needs = (isResponsive: boolean) => ask(needsGrids, { rendererModel, siteMetaData: { isResponsive }, more })
  expect([needs(false), needs(true)]).toEqual([true, false])
})

test('empty items in a page document are removed, and the others know their page', () => {
  // Every kind of damage occurs once: a null component, a number as type, a string or number in
  // place of a list, a null item and a string in place of a data map.
  const sent = {
    structure: { components: [null, { id: 'title', componentType: 5, components: 'x' }], mobileComponents: 5 },
    data: { document_data: { gone: null, text: { id: 'text', type: 'StyledText' } }, theme_data: 'x' },
  }
  const { structure, data } = buildPageRecord('home', readPageDocument(sent, 'home', ''), false)
  expect({ ...data.document_data }).toEqual({ text: { id: 'text', type: 'StyledText', metaData: { pageId: 'home' } } })
  expect(structure).toMatchObject({ home: { components: ['title'] }, title: { parent: 'home' } })
  // The pattern fixes the order in which the problems are named. Since a dot doesn't match a line
  // break, they must also stand on one line.
  expect(takeConsole().join()).toMatch(
    /"home".*components of home.*componentType of title.*components of title.*mobile.*theme_data of data, gone of document_data/,
  )
})

test('older documents have another name for what is in a component, also on phones', () => {
  // The lists are called `children` here instead of `components`, at both levels, so the renaming
  // has to reach nested components.
  const box = { id: 'box', children: [{ id: 'text' }], layout: { x: 0, width: 900 } }
  const document = readPageDocument({ structure: { children: [box] }, data: {} }, 'home', '')
  const arranged = { ...document, structure: arrangeForPhones(document.structure) }
  // The page must give the same tree before and after it is arranged for phones.
  for (const page of [document, arranged])
    expect(buildPageRecord('home', page, true).structure).toMatchObject({
      home: { components: ['box'] },
      box: { components: ['text'] },
      text: { parent: 'box' },
    })
})

test('a component can be neither in itself nor around the page', () => {
  // The box lists the page, itself, the master page and a text. Only the text may stay, as the
  // others would close a circle or put a page inside its own component.
  const inner = [{ id: 'home' }, { id: 'box' }, { id: 'masterPage' }, { id: 'text' }]
  const sent = { structure: { components: [{ id: 'box', components: inner }] }, data: {} }
  const { structure } = buildPageRecord('home', readPageDocument(sent, 'home', ''), false)
  // `toMatchObject` compares the length of lists too, so `['text']` also proves that the other
  // three are gone.
  expect(structure).toMatchObject({ home: { components: ['box'] }, box: { components: ['text'] } })
  expect(takeConsole().join()).toContain('components of box')
})
