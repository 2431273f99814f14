import { expect, test } from 'vitest'
import type { NavigationInfos } from '../../page/records'
import { testSite } from '../../view-model/testSite'
import { navigationProcess } from './index'

const home = { pageId: 'home' }

/** A site with a fake host, which records its calls. */
function openSite({ library: others, ...more }: { library?: object; getWindowObject?: () => unknown } = {}) {
  const told: unknown[] = []
  const tell =
    (name: string) =>
    (...values: unknown[]) =>
      void told.push([name, ...values])
  const asked: NavigationInfos[] = []
  let navigate = (_: NavigationInfos): void => {}
  const silent = ['reportPageNavigation', 'reportPageNavigationDone', 'interactionStarted', 'interactionEnded']
  const library = {
    ...Object.fromEntries(silent.map(name => [name, () => {}])),
    scrollToAnchor: tell('anchor'),
    scrollSiteTo: tell('place'),
    hostApi_setFeskInstanceNavigateCallback: (go: typeof navigate) => void (navigate = go),
    hostApi_setNextNavigationInfo: (_go: unknown, _retry: unknown, _errors: unknown, infos: NavigationInfos) =>
      void asked.push(infos),
    ...others,
  }
  const pages = {
    home: { type: 'Page' },
    shop: { type: 'Page' },
    secret: { type: 'Page' },
    offer: { type: 'Page', isPopup: true },
  }
  const site = testSite({
    library,
    data: { document_data: { masterPage: { mainPageId: 'home' }, ...pages } },
    rendererModel: {
      siteInfo: {},
      runningExperiments: {},
      passwordProtectedPages: ['secret'],
      pageList: { pages: Object.keys(pages).map(pageId => ({ pageId, pageJsonFileName: pageId })) },
    },
    ...more,
  })
  try {
    navigationProcess.init!(site, {} as never)
  } catch (error) {
    told.push(String(error))
  }
  const state = () => site.$model.NavigationBaseAspect
  return { site, told, asked, state, navigate: (infos: NavigationInfos) => navigate(infos) }
}

test.each([
  [
    'a page opens at its top, and closes a popup',
    { pageId: 'shop' },
    { primaryPage: { pageId: 'shop', anchorData: 'SCROLL_TO_TOP' } },
  ],
  [
    'or at the anchor of the link',
    { pageId: 'shop', anchorData: 'a' },
    { primaryPage: { pageId: 'shop', anchorData: 'a' } },
  ],
  [
    'a popup opens over the page',
    { pageId: 'offer' },
    { primaryPage: home, popupPage: { pageId: 'offer', isPopup: true } },
  ],
  ['a page that the site does not have opens nowhere', { pageId: 'constructor' }, undefined],
  ['a protected page waits', { pageId: 'secret' }, undefined],
])('%s', (_, link, expected) => {
  const { site, asked, state } = openSite()
  site.$call('navigateTo', link)
  if (expected) expect(asked).toMatchObject([expected])
  else expect(asked).toEqual([])
  expect(state().nextNavigationInfoForSM?.pageId).toBe(link.pageId === 'secret' ? 'secret' : undefined)
})

test.each([
  ['the page behind a popup stays in its place', 'home', undefined],
  ['another page opens at its top', 'shop', 'SCROLL_TO_TOP'],
])('%s', (_, pageId, anchorData) => {
  const { site, asked } = openSite()
  site.setRootNavigationInfos({ primaryPage: home, popupPage: { pageId: 'offer' } })
  site.$call('navigateTo', { pageId })
  expect(asked[0]!.primaryPage!.anchorData).toBe(anchorData)
})

test('a picture whose name has a "#" is named by the older address alone', () => {
  const { site, asked } = openSite()
  site.$call('navigateTo', { href: '#!Vase #7/zoom/home/vase' })
  expect(asked[0]!.primaryPage).toMatchObject({ title: 'Vase #7', pageItemId: 'vase' })
  expect(asked[0]!.primaryPage).not.toHaveProperty('fragment')
})

test('where navigation can not start, the page stands, and links are plain links', () => {
  const left: string[] = []
  const fail = (): never => {
    throw new Error('no host')
  }
  const { site, asked, told } = openSite({
    library: { hostApi_setFeskInstanceNavigateCallback: fail },
    getWindowObject: () => ({ location: { assign: (address: string) => left.push(address) } }),
  })
  site.$call('navigateTo', { pageId: 'shop' })
  expect([told, asked, left]).toEqual([['Error: no host'], [], [expect.stringMatching(/\/shop$/)]])
})

test('"back" leads to no page either that a click may not open', () => {
  const { site, state, navigate } = openSite()
  navigate({ primaryPage: { pageId: 'secret' } })
  expect([site.$model.navigationInfos.primaryPage, state().nextNavigationInfoForSM]).toEqual([
    home,
    { pageId: 'secret' },
  ])
  site.setDialogOptions({ dialogType: 'enterPassword', nextPageId: 'secret' })
  navigate({ primaryPage: { ...home, restoreScrollTo: 0 } })
  expect([site.$model.SiteMembersAspect.dialogOptions, state().nextNavigationInfoForSM]).toEqual([null, null])
})

test('an anchor on the page that is shown is gone to without a new page, and who waits for the navigation hears of its end', () => {
  const { site, told, navigate, state } = openSite()
  site.setCompRefs({ home: {} as never })
  site.$call('registerNavigationCallbacks', () => told.push('ended'))
  navigate({ primaryPage: { ...home, anchorData: 'a' } })
  navigate({ primaryPage: { ...home, anchorData: 'a' }, popupPage: { pageId: 'offer' } })
  expect(told).toEqual([['anchor', 'a', false], 'ended'])
  navigate({ primaryPage: { pageId: 'shop', anchorData: 'a' } })
  expect([told.length, state().isduringTransition]).toEqual([2, true])
})
