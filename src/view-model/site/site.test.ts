// Checks the language of labels, access to pages, landing pages and page transitions.
import { expect, test } from 'vitest'
import { pageTransitionName } from '../../features/animations/pageTransition'
import { testSite } from '../testSite'
import { currentLanguage, siteLanguages, translateAriaLabel } from './languages'
import { isLandingPage, isPageAllowed } from './pages'

test('labels for screen readers have the language of the page, not of the browser', () => {
  // The namespace is stored with a small letter but asked for as 'AriaLabels', so each label also
  // depends on the second try in `translateAriaLabel`. Japanese texts are under `ja`, while the
  // site calls the language 'jp'.
  const translations = {
    en: { ariaLabels: { top: 'Top' } },
    fr: { ariaLabels: { top: 'Haut' } },
    de: { ariaLabels: { top: 'Oben' } },
    ja: { ariaLabels: { top: '上へ' } },
  }
  // The entry without a code and the deleted English one must not count as languages of the site.
  const multilingualInfo = {
    originalLanguage: { languageCode: 'fr' },
    translationLanguages: [
      {},
      { languageCode: 'de' },
      { languageCode: 'jp' },
      { languageCode: 'en', status: 'Deleted' },
    ],
  }
  const labelIn = (sitePropertiesInfo: object, currentLanguage?: string) => {
    const site = testSite({
      rendererModel: { siteInfo: {}, languageCode: 'fr', sitePropertiesInfo },
      requestModel: { language: 'en' },
      TranslationsLoaderAspect: { translations },
      currentLanguage,
    })
    return site.$read(translateAriaLabel)('AriaLabels', 'top', '')
  }
  // Without a wanted language the label is French, and so it is for the deleted 'en', although
  // English texts exist and the browser asks for English.
  const labels = [undefined, 'de', 'en', 'jp'].map(language => labelIn({ multilingualInfo }, language))
  expect([labelIn({}), ...labels]).toEqual(['Haut', 'Haut', 'Oben', 'Haut', '上へ'])
  const site = testSite({
    rendererModel: { siteInfo: {}, sitePropertiesInfo: { multilingualInfo } },
    currentLanguage: 'de',
  })
  expect(site.$read(currentLanguage)).toMatchObject({ name: 'German', localizedName: 'Deutsch' })
  // Translations come first and the original last. A missing status becomes 'Active'. The match
  // also compares the array's length, so a deleted or empty entry would fail it.
  expect(site.$read(siteLanguages)).toMatchObject([
    { languageCode: 'de', status: 'Active' },
    { languageCode: 'jp' },
    { languageCode: 'fr' },
  ])
})

test.each([
  ['a listed page with a file', 'open', {}, true],
  ['a page that is not in the list', 'other', {}, true],
  ['a protected page', 'secret', {}, false],
  ['a protected page in preview', 'secret', { previewMode: true }, true],
  ['a page for members', 'members', {}, false],
])('%s may be shown: %#', (_, id, more, expected) => {
  // 'other' is protected but not listed, and so it stays allowed. 'secret' has a file but waits
  // for its password, except in preview. 'members' has no file name, which alone keeps it closed.
  const pages = [
    { pageId: 'open', pageJsonFileName: 'o' },
    { pageId: 'secret', pageJsonFileName: 's' },
    { pageId: 'members' },
  ]
  const site = testSite({
    rendererModel: { siteInfo: {}, pageList: { pages }, passwordProtectedPages: ['secret', 'other'], ...more },
  })
  expect(isPageAllowed(site.$read, id)).toBe(expected)
  // Approval does two things: it ends the wait for a password, and it stands in for the missing
  // file name of 'members'.
  site.setApprovedPasswordPage(id, true)
  expect(isPageAllowed(site.$read, id)).toBe(true)
})

test('the owner or the address can turn a page into a landing page', () => {
  const site = testSite({
    data: { document_data: { home: { type: 'Page', isLandingPage: false, isMobileLandingPage: true } } },
  })
  expect(site.$read(isLandingPage)).toBe(false)
  site.setIsMobileView(true)
  expect(site.$read(isLandingPage)).toBe(true)
  // Back to the desktop view first, where the page's own flag is false. Otherwise the mobile flag
  // would give true and hide whether the address has any effect.
  site.setIsMobileView(false)
  site.setRootNavigationInfos({ primaryPage: { pageId: 'home', queryParams: { forceLandingPage: 'true' } } })
  expect(site.$read(isLandingPage)).toBe(true)
})

test('pages change with the transition that the owner has chosen, but on phones without one', () => {
  const site = testSite({
    data: { component_properties: { group: { type: 'PageGroupProperties', transition: 'shrinkfade' } } },
  })
  expect(site.$read(pageTransitionName)).toBe('CrossFade')
  // The stored transition stays the same, so only the change of view can turn 'CrossFade' into
  // 'NoTransition'.
  site.setIsMobileView(true)
  expect(site.$read(pageTransitionName)).toBe('NoTransition')
})
