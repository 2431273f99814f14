/*
 * Builds a small site with one application section and checks what frameLooks derives for it. By
 * default the visitor is on a phone and the application is installed with a published mobile page,
 * so each case states only what differs from that. The cases cover notices, removed applications
 * and the filling of the window.
 */
import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { frameLooks } from './looks'

const type = 'wysiwyg.viewer.components.tpapps.TPASection'
/**
 * The id equals the `tpaPageId` of the `home` page below, which ties the site's page to this
 * widget.
 */
const page = { id: 'all', name: 'Courses' }
interface Given {
  isPhone?: boolean
  widget?: object
  isInstalled?: boolean
  rendererModel?: object
}
/**
 * `isPhone` sets both the mobile view and the mobile device, because a landing page fills the
 * window only when both hold.
 */
function looksWith({ isPhone = true, widget = {}, isInstalled = true, rendererModel = {} }: Given) {
  const courses = {
    widgetId: 'courses',
    mobileUrl: 'https://m.example',
    mobilePublished: true,
    appPage: page,
    ...widget,
  }
  const site = testSite({
    types: [type],
    nodes: { courses: { componentType: type, dataQuery: '#data' } },
    data: {
      document_data: { data: { applicationId: '7', widgetId: 'courses' }, home: { type: 'Page', tpaPageId: 'all' } },
    },
    isMobileView: isPhone,
    device: { isMobileDevice: () => isPhone },
    rendererModel: {
      siteInfo: {},
      clientSpecMap: isInstalled ? { 7: { applicationId: 7, widgets: { courses } } } : {},
      ...rendererModel,
    },
  })
  return site.$read(frameLooks, 'courses')
}

/**
 * The mobile address stays, but isForPhones wants it published as well.
 */
const unfit = { mobilePublished: false }
const sorry = "We're sorry, this content is currently not optimized for mobile view."
const landing = { appPage: { ...page, landingPageInMobile: true } }
/**
 * Without this experiment a landing page wouldn't count as filling the phone.
 */
const phonePages = { runningExperiments: { sv_tpaMobileViewportFix: 'new' } }
// An empty notice and an undefined one differ: the first is for the preview, the second for
// visitors.
test.each<[claim: string, given: Given, expected: object]>([
  ['on phones, an application that has nothing for them says so', { widget: unfit }, { notice: sorry }],
  ['on desktops it doesn’t matter', { isPhone: false, widget: unfit }, { notice: undefined }],
  ['visitors see nothing of a removed application', { isInstalled: false }, { notice: undefined, hasFrame: false }],
  ['its owner sees its place', { isInstalled: false, rendererModel: { previewMode: true } }, { notice: '' }],
  ['a landing page fills a phone', { widget: landing, rendererModel: phonePages }, { isFullPage: true }],
  ['but no desktop', { isPhone: false, widget: landing, rendererModel: phonePages }, { isFullPage: false }],
  [
    'a page can fill desktops only, and holds the site meanwhile',
    { isPhone: false, widget: { componentFields: { fullPageDesktopOnly: true } } },
    { isFullPage: true, holdsSite: true },
  ],
  [
    'not phones',
    { widget: { componentFields: { fullPageDesktopOnly: true } } },
    { isFullPage: false, holdsSite: false },
  ],
])('%s', (_, given, expected) => {
  // Only the looks that a case names are compared.
  expect(looksWith(given)).toMatchObject(expected)
})
