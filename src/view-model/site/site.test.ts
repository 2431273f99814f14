import { expect, test } from 'vitest'
import { backgroundColorBoxes } from '../structure/backgroundColors'
import { currentLanguage, siteLanguages, translateAriaLabel } from './languages'
import { anchorCompId } from '../navigation'
import { isLandingPage, isPageAllowed } from './pages'
import { pageTransitionDefaultDuration } from './pageTransition'
import { testSite } from '../testSite'

test.each([
  ['by its item', '#top', 'header'],
  ['by the name that site code gave', 'prices', 'table'],
  ['by its own id', 'footer', 'footer'],
])('an anchor names a component %s', (_, anchor, compId) => {
  const role = { connection: { items: [{ type: 'QuvCodeConnectionItem', role: 'prices' }] } }
  const site = testSite({
    nodes: { table: { connectionQuery: 'connection' }, other: { connectionQuery: 'connection', metaData: { pageId: 'shop' } } },
    data: { document_data: { top: { type: 'Anchor', compId: 'header' } }, connections_data: role },
  })
  expect(anchorCompId(site.$read, anchor)).toBe(compId)
})

test('screen readers hear labels in the language of the page, not in the browser\'s', () => {
  const translations = { en: { ariaLabels: { top: 'Top' } }, fr: { ariaLabels: { top: 'Haut' } }, de: { ariaLabels: { top: 'Oben' } } }
  const multilingualInfo = { originalLanguage: { languageCode: 'fr' }, translationLanguages: [{}, { languageCode: 'de', status: 'Deleted' }] }
  const labelIn = (sitePropertiesInfo: object, currentLanguage?: string) => {
    const site = testSite({
      rendererModel: { siteInfo: {}, languageCode: 'fr', sitePropertiesInfo }, requestModel: { language: 'en' },
      TranslationsLoaderAspect: { translations }, currentLanguage,
    })
    return site.$read(translateAriaLabel)('AriaLabels', 'top', '')
  }
  expect([labelIn({}), labelIn({ multilingualInfo }), labelIn({ multilingualInfo }, 'de')]).toEqual(['Haut', 'Haut', 'Oben'])
  const site = testSite({ rendererModel: { siteInfo: {}, sitePropertiesInfo: { multilingualInfo } }, currentLanguage: 'de' })
  expect(site.$read(currentLanguage)).toMatchObject({ name: 'German', localizedName: 'Deutsch' })
  expect(site.$read(siteLanguages)).toMatchObject([{ languageCode: 'fr', status: 'Active' }])
})

test.each([
  ['a listed page with a file', 'open', {}, true],
  ['a page that the list does not know', 'other', {}, true],
  ['a protected page', 'secret', {}, false],
  ['a protected page in preview', 'secret', { previewMode: true }, true],
  ['a page for members', 'members', {}, false],
])('%s may be shown: %#', (_, id, more, expected) => {
  const pages = [{ pageId: 'open', pageJsonFileName: 'o' }, { pageId: 'secret', pageJsonFileName: 's' }, { pageId: 'members' }]
  const site = testSite({ rendererModel: { siteInfo: {}, pageList: { pages }, passwordProtectedPages: ['secret', 'other'], ...more } })
  expect(isPageAllowed(site.$read, id)).toBe(expected)
  site.setApprovedPasswordPage(id, true)
  expect(isPageAllowed(site.$read, id)).toBe(true)
})

test('a page lands without its frame where the owner or the address says so', () => {
  const site = testSite({ data: { document_data: { home: { type: 'Page', isLandingPage: false, isMobileLandingPage: true } } } })
  expect(site.$read(isLandingPage)).toBe(false)
  site.setIsMobileView(true)
  expect(site.$read(isLandingPage)).toBe(true)
  site.setIsMobileView(false)
  site.setRootNavigationInfos({ primaryPage: { pageId: 'home', queryParams: { forceLandingPage: 'true' } } })
  expect(site.$read(isLandingPage)).toBe(true)
})

test('pages change as long as the owner\'s transition takes, and on phones at once', () => {
  const site = testSite({
    data: { component_properties: { group: { type: 'PageGroupProperties', transition: 'shrinkfade' } } },
    AnimationAspect: { animationManager: { animationProperties: { CrossFade: { defaultDuration: 0.6 } } } },
  })
  expect(site.$read(pageTransitionDefaultDuration)).toBe(0.6)
  site.setIsMobileView(true)
  expect(site.$read(pageTransitionDefaultDuration)).toBe(0)
})

test('a floating menu learns where bright and dark pictures lie', () => {
  const measureMap = { absoluteTop: { strip: 90 }, absoluteLeft: { strip: 10 }, width: { strip: 300 }, height: { strip: 40 }, custom: { strip: { backgroundLeft: -10 } } }
  const colorInfo = { 'home||strip': { brightness: 0.2 }, 'home||faint': { alpha: 0.05 }, 'shop||strip': { brightness: 1 }, 'home||unmeasured': {} }
  const site = testSite({ nodes: { strip: {}, faint: {}, unmeasured: {} }, LayoutAspect: { measureMap }, VerticalAnchorsMenuAspect: { colorInfo } })
  expect(site.$read(backgroundColorBoxes)).toEqual([{ brightness: 0.2, layout: { top: 90, left: 0, height: 40, width: 300 } }])
})
