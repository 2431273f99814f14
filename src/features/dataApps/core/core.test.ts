// Checks what all parts of older applications share: their package, components inside of them, and shares.
import { expect, test, vi } from 'vitest'
import { APP_PART } from '../../../view-model/structure/componentTypes'
import { testSite } from '../../../view-model/testSite'
import { siteProps } from './props'

// A failed package is stored as null, which differs from the undefined of one that is still
// missing. That difference ends the waiting and keeps the request from being repeated.
test('the package is asked for once, and a page without it goes on', async () => {
  const requireFn = vi.fn((_name: string, _arrived: unknown, failed: () => void) => failed())
  const site = testSite({ nodes: { feed: { componentType: APP_PART } }, types: [APP_PART], library: { requireFn } })
  // The whole list of names is compared, so a second request for either package by then would
  // break the match.
  await vi.waitFor(() => expect(requireFn.mock.calls.map(([name]) => name)).toEqual(['quvappsCore', 'quvappsClassics']))
  expect(site.dataRequirementsState).toBe(true)
})

/**
 * Both packages are present as empty objects, so nothing has to be loaded. The extra settings are
 * spread last and replace a whole entry of the same name, not parts of it.
 */
const partSite = (more: object = {}) =>
  testSite({
    nodes: { feed: { componentType: APP_PART } },
    types: [APP_PART],
    QuvappsCoreAspect: { quvappsCore: {} },
    AppPartAspect: { quvappsClassics: {} },
    ...more,
  })

test('a part draws components of the site, and the model keeps what has not changed', async () => {
  const photo = { id: 'photo', componentType: 'Box', dataQuery: '#photo' }
  const site = partSite()
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  const getProps = site.$read(siteProps['quvappsCoreDorvoTypes.getComponentProps']) as (...given: unknown[]) => any
  expect(getProps(photo, 'feed', { title: 'Fire' })).toMatchObject({ title: 'Fire', style: {} })
  // Asking for the props also records the component in the model, under its own id and with the
  // part as its parent.
  const { photo: before } = site.$model.QuvappsCoreAspect.compsInfoToRender
  expect(before).toMatchObject({ structure: { parent: 'feed', metaData: { noStyle: true } }, props: { title: 'Fire' } })
  // The copy has equal content but is another object. The check for identity below therefore
  // passes only if equal content leaves the recorded entry in place.
  getProps({ ...photo }, 'feed', { title: 'Fire' })
  expect(site.$model.QuvappsCoreAspect.compsInfoToRender['photo']).toBe(before)
})

test('a shared post opens a window without access to the page, a mail opens none, and unknown services get nothing', async () => {
  // The location is a plain object, so the address written for the mail can be read back at the
  // end.
  const [open, fetch, location] = [vi.fn(), vi.fn(), { href: 'https://a.example/', origin: 'https://a.example' }]
  const getWindowObject = () => ({ open, location, document: {}, addEventListener() {} })
  const site = partSite({ getWindowObject, library: { fetch } })
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  const share = site.$read(siteProps['SocialShareHandler.handleShareRequest']) as (request: object) => void
  const post = { url: 'https://a.example/?x=1', title: 'Salt &amp; oil', hashTags: '#a #b', addDeepLinkParam: true }
  // Every plain object inherits a "constructor", so this name would be found by a lookup that
  // doesn't check for own keys. It must lead to no address.
  for (const service of ['constructor', 'twitter', 'email']) share({ ...post, service })
  expect(open.mock.calls).toEqual([[expect.any(String), 'quvapps_share', expect.stringContaining('noopener')]])
  // The entity in the title is decoded to "&", and the hash tags follow the title in the same
  // text.
  expect(Object.fromEntries(new URL(open.mock.calls[0]![0]).searchParams)).toEqual({
    url: post.url,
    text: 'Salt & oil #a #b\n',
    deeplink_referrer: 'socialB_twitter',
  })
  expect(location.href).toMatch(/^mailto:\?&subject=Salt%20%26%20oil/)
  // Just the twitter share is counted: the unknown service and the mail both return before the
  // count.
  expect(fetch).toHaveBeenCalledTimes(1)
})
