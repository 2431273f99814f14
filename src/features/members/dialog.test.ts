import { expect, test, vi } from 'vitest'
import { memberSettings } from '../../view-model/site/members'
import { testSite } from '../../view-model/testSite'
import { members } from '.'
import { customPageNavigation, initialDialog, nextDialog } from './dialogs'
import { addedComponents } from './late'

const page = (pageId: string) => ({ pageId, pageJsonFileName: `${pageId}_1` })
const pages = [page('home'), page('locked'), { pageId: 'club' }, { pageId: 'gone' }, page('join')]
const rendererModel = { siteInfo: {}, pageList: { pages, mainPageId: 'home' }, passwordProtectedPages: ['locked'] }
const documents = {
  home: { type: 'Page' },
  locked: { type: 'Page' },
  gone: { type: 'Page' },
  join: { type: 'Page' },
  club: { type: 'Page', pageSecurity: { requireLogin: true, dialogLanguage: 'he' } },
}
const on = (pageId: string, more: object = {}) =>
  testSite({
    navigationInfos: { primaryPage: { pageId } },
    data: { document_data: documents },
    rendererModel,
    TranslationsLoaderAspect: { translations: { en: {}, he: {} } },
    ...more,
  })
const withQuery = (query: object) => ({ currentUrl: { host: 'bakery.example', query } })

test.each([
  ['an open page needs none', 'home', {}, null],
  ['a locked page asks for its password', 'locked', {}, 'enterPassword'],
  [
    'one that was unlocked does not',
    'locked',
    { SiteMembersBaseAspect: { approvedPasswordPages: { locked: true } } },
    null,
  ],
  ['a page for members asks who comes', 'club', {}, 'register'],
  [
    'some sites ask members first',
    'club',
    { data: { document_data: { ...documents, masterPage: { smSettings: { smFirstDialogLogin: true } } } } },
    'login',
  ],
  [
    'who is signed in and still may not see it hears so',
    'club',
    { rendererModel: { ...rendererModel, clientSpecMap: { 1: { type: 'sitemembers', smtoken: 'x' } } } },
    'noPermissionsToPage',
  ],
  [
    'a mailed link to a new password comes first',
    'locked',
    withQuery({ forgotPasswordToken: 'x', showSignUpDialog: 'true' }),
    'resetPasswordNewPassword',
  ],
])('the first dialog: %s', (_, pageId, more, expected) => {
  expect(on(pageId, more).$read(initialDialog)).toBe(expected)
})

test('a navigation waits for one dialog at a time', () => {
  const site = on('home', { NavigationBaseAspect: { nextNavigationInfoForSM: { pageId: 'locked' } } })
  expect(site.$read(nextDialog)).toBe('enterPassword')
  site.setDialogOptions({ dialogType: 'login' })
  expect(site.$read(nextDialog)).toBe(null)
})

test('a dialog stands beside the pages, in the language of the page that it guards', async () => {
  const LOGIN = 'wysiwyg.viewer.components.dialogs.siteMemberDialogs.MemberLoginDialog'
  const site = on('club', {
    types: [LOGIN, 'ASPECT_COMPS_CONTAINER'],
    nodes: { frame: { components: ['aspectCompsContainer'] } },
  })
  site.setDialogOptions({ dialogType: 'login', nextPageId: 'club' })
  await vi.waitFor(() => expect(site.structure['aspectCompsContainer']!.components).toEqual(['memberLoginDialog']))
  expect(site.$read(addedComponents)['memberLoginDialog']!.props).toMatchObject({
    language: 'he',
    direction: 'rtl',
    notClosable: false,
  })
  site.setDialogOptions(null)
  expect(site.structure['memberLoginDialog']).toBeUndefined()
})

test("where a page was opened by its password but doesn't load, the notice about that replaces the dialog", async () => {
  const site = on('home', { SiteMembersBaseAspect: { approvedPasswordPages: { locked: true } } })
  site.setDialogOptions({ dialogType: 'enterPassword', nextPageId: 'locked' })
  site.setFailedNavigation({ pageId: 'locked' })
  await vi.waitFor(() => expect(site.$model.SiteMembersAspect.dialogOptions).toBe(null))
})

test('a dialog can have a language that nothing else here has', async () => {
  const fetch = vi.fn()
  const serviceTopology = { scriptsLocationMap: { 'dorvo-langs': 'https://static.example/langs' } }
  const site = on('home', { library: { fetch }, serviceTopology })
  site.setDialogOptions({ dialogType: 'resetPasswordEmail', language: 'pt' })
  await vi.waitFor(() => expect(fetch.mock.calls.map(([address]) => address)).toEqual([expect.stringMatching(/_pt\b/)]))
})

test.each([
  ['a page of the site takes the place of the dialog', 'join', { pageId: 'join', isPopup: true }],
  ['one that is gone does not', 'nowhere', null],
])('%s', (_, customSignUpPageId, expected) => {
  const site = on('home', {
    data: { document_data: { ...documents, masterPage: { smSettings: { customSignUpPageId } } } },
  })
  site.setDialogOptions({ dialogType: 'register' })
  expect(site.$read(customPageNavigation)).toEqual(expected)
  expect(Object.keys(site.$read(addedComponents))).toEqual(expected ? [] : ['signUpDialog'])
})

test.each([
  ['pages that show members', '{"type":"public","patterns":{"/{name}":{}}}', true],
  ['pages without addresses', '{"type":"public","patterns":{}}', false],
  ['pages of another kind', '{"type":"dynamic","patterns":{"/{name}":{}}}', false],
  ['a broken record', '{', false],
])('who signs up hears whether others could see him: %s', (_, config, expected) => {
  const routers = { configMap: { 1: { prefix: 'members', appDefinitionId: 'm', pages: {}, config } } }
  const site = on('home', { rendererModel: { ...rendererModel, routers } })
  site.setDialogOptions({ dialogType: 'register' })
  expect(site.$read(addedComponents)['signUpDialog']!.props).toMatchObject({ hasSocialAppInstalled: expected })
})

test('a policy counts only with the link that leads to it', () => {
  const smSettings = { termsOfUse: { enabled: true, link: '#terms' }, privacyPolicy: { enabled: true } }
  const terms = { type: 'PageLink', pageId: '#home' }
  const site = on('home', {
    data: { document_data: { ...documents, terms, masterPage: { type: 'Document', smSettings } } },
  })
  expect(site.$read(memberSettings)).toMatchObject({
    termsOfUse: { enabled: true, link: 'terms', linkData: { type: 'PageLink' } },
    privacyPolicy: null,
    codeOfConduct: null,
  })
})

test('a policy opens without the dialog that names it', () => {
  const smSettings = { termsOfUse: { enabled: true, link: '#terms' } }
  const terms = { type: 'PageLink', pageId: '#join' }
  const masterPage = { type: 'Document', smSettings }
  const site = on('home', {
    ...withQuery({ showSignUpDialog: 'true', from: 'mail' }),
    data: { document_data: { ...documents, terms, masterPage } },
  })
  site.setDialogOptions({ dialogType: 'register' })
  expect(site.$read(addedComponents)['signUpDialog']!.props).toMatchObject({
    policies: [{ href: '?from=mail#!untitled/join' }],
  })
})

test("where a page stays shut because no dialog can come, the visitor hears that it didn't load", () => {
  const tellVisitor = vi.fn()
  const document = { createElement: () => 'place', body: { prepend() {} } }
  const site = on('locked', { library: { tellVisitor }, getWindowObject: () => ({ document }) })
  members.init!(site, {} as never)
  site.setPart('SiteMembersAspect', null)
  expect(tellVisitor).toHaveBeenCalledExactlyOnceWith('place')
})
