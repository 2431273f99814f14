/*
 * Checks which of three answers `senderOf` gives for a window, an origin and a component id. Each
 * case builds its own small set of fake windows around one page, joined only by the `parent` links
 * and object identities that the code compares. The chosen window and origin then go in as a
 * message, and the result is turned into a word that the table can name.
 */
import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { senderOf } from './accept'

const PAGE = 'https://bakery.example'
const APP = 'https://seats.example'
const WIDGET = 'wysiwyg.viewer.components.tpapps.TPAWidget'

/** A page with two frames of an application, a hidden one, and a widget that is drawn in the page. */
function pageWith({ isOurs = false, isPreview = false } = {}) {
  // This window counts as near only because it is `page.parent`. Its own `parent` is not the page.
  const parent = { parent: undefined as unknown }
  const page = { parent, location: { origin: PAGE } }
  // Like a browser's top window, this one is its own parent. It matches none of the three
  // relations in `isNear`, so the answer is `null` before any component is looked up.
  const stranger = { parent: undefined as unknown }
  stranger.parent = stranger
  const frames = Object.fromEntries(['seats', 'other', 'tpaWorker_7'].map(id => [id, { parent: page }]))
  // `native` has no `getIframe`, so only a message from the page itself, with the page's origin,
  // can speak for it.
  const compRefs = Object.fromEntries([
    ...Object.entries(frames).map(([id, contentWindow]) => [
      id,
      { getIframe: () => ({ contentWindow, src: `${APP}/x` }) },
    ]),
    ['native', {}],
  ])
  // `seats` leads through its data to application 7, whose `isQuvTPA` decides about `getCtToken`.
  // `other` lies on the page `left`, which isn't the one being seen.
  const site = testSite({
    types: [WIDGET],
    nodes: {
      seats: { componentType: WIDGET, dataQuery: '#data' },
      left: { type: 'Page' },
      other: { componentType: WIDGET, metaData: { pageId: 'left' } },
    },
    data: { document_data: { data: { applicationId: '7' } } },
    rendererModel: {
      siteInfo: {},
      previewMode: isPreview,
      clientSpecMap: { 7: { applicationId: 7, isQuvTPA: isOurs } },
    },
    serviceTopology: { baseDomain: 'quv.example' },
    getWindowObject: () => page,
    ComponentsRenderAspect: { compRefs },
  })
  return { site, windows: { ...frames, page, parent, stranger } as Record<string, unknown> }
}

type Answer = 'accepted' | 'waits' | 'never'
// A refused origin must look almost right. The one with `.evil.example` begins with the
// application's origin, and `notquv.example` ends with the base domain, but without the dot or
// slash that `isInDomain` wants before it.
test.each<
  [
    claim: string,
    from: string,
    compId: string,
    answer: Answer,
    more?: { type?: string; origin?: string; isOurs?: true; isPreview?: true; originFrame?: string },
  ]
>([
  ['a frame speaks for itself', 'seats', 'seats', 'accepted'],
  ['and for nobody else', 'other', 'seats', 'waits'],
  ['nor after it has gone to another site', 'seats', 'seats', 'waits', { origin: `${APP}.evil.example` }],
  ['a component may still come', 'seats', 'later', 'waits'],
  ['a built-in name is no component', 'seats', 'constructor', 'waits'],
  ['windows that belong to others are never heard', 'stranger', 'seats', 'never'],
  ['the page speaks for widgets without a frame', 'page', 'native', 'accepted', { origin: PAGE }],
  ['the page around it does not', 'parent', 'native', 'waits', { origin: PAGE }],
  ['workers may ask about the site', 'tpaWorker_7', 'tpaWorker_7', 'accepted', { type: 'siteInfo' }],
  ['but don’t change the page', 'tpaWorker_7', 'tpaWorker_7', 'never', { type: 'heightChanged' }],
  ['the session’s token is only for the service’s own applications', 'seats', 'seats', 'never', { type: 'getCtToken' }],
  ['and those get it', 'seats', 'seats', 'accepted', { type: 'getCtToken', isOurs: true }],
  [
    'on a page that was left, nothing waits to move the visitor',
    'other',
    'other',
    'never',
    { type: 'appStateChanged' },
  ],
  [
    'the editor speaks for its preview',
    'parent',
    'seats',
    'accepted',
    { originFrame: 'editor', isPreview: true, origin: 'https://www.quv.example' },
  ],
  [
    'but not from elsewhere',
    'parent',
    'seats',
    'waits',
    { originFrame: 'editor', isPreview: true, origin: 'https://notquv.example' },
  ],
  [
    'and on a published site nobody is the editor',
    'parent',
    'seats',
    'waits',
    { originFrame: 'editor', origin: 'https://www.quv.example' },
  ],
])('%s', (_, from, compId, answer, more = {}) => {
  // What is left in `given` are the switches for the site. The other fields describe the message.
  const { type = 'getCurrentPageId', origin = APP, originFrame, ...given } = more
  const { site, windows } = pageWith(given)
  const message = { source: windows[from] as Window, origin }
  const sender = senderOf(site, message, { compId, ...(originFrame && { originFrame }) }, type)
  // `null` and `undefined` are both falsy, so `null` needs its own comparison.
  expect(sender ? 'accepted' : sender === null ? 'never' : 'waits').toBe(answer)
})
