// Checks links as pages store them: items name each other by "#" and id, and what they name may be gone.
import { expect, test } from 'vitest'
import { testSite } from '../testSite'
import { renderedLink, textLinks } from './links'

const BASE = 'https://bakery.example/'
const toMenu = { type: 'PageLink', pageId: '#menu' }
const toAnchor = (pageId: string, anchorDataId: string) => ({ type: 'AnchorLink', pageId, anchorDataId })
const anchor = { type: 'Anchor', name: 'Prices', compId: 'comp-prices' }

function siteWith(shown: object, items: Record<string, object>) {
  const pages = { menu: { type: 'Page', pageUriSEO: 'menu' }, masterPage: { type: 'Document' }, home: { type: 'Page' } }
  return testSite({
    nodes: { comp: { parent: 'home', dataQuery: '#shown' } },
    data: { document_data: { ...pages, ...items, shown } },
    rendererModel: { siteInfo: {}, runningExperiments: {}, urlFormatModel: { format: 'slash' } },
    viewerModel: { externalBaseUrl: BASE },
  })
}

test.each<[claim: string, link: string, items: Record<string, object>, expected: object]>([
  ['a picture names its link, which names its page', '#l1', { l1: toMenu }, { href: `${BASE}menu` }],
  ['older items name each other without "#"', 'l1', { l1: { ...toMenu, pageId: 'menu' } }, { href: `${BASE}menu` }],
  [
    'the top of a page is named like an anchor, without being an item',
    '#l1',
    { l1: toAnchor('#masterPage', 'SCROLL_TO_TOP') },
    { 'data-anchor': 'SCROLL_TO_TOP' },
  ],
  [
    'an anchor tells for which component it stands',
    '#l1',
    { l1: toAnchor('#menu', '#prices'), prices: anchor },
    { href: `${BASE}menu`, 'data-anchor': 'prices', 'data-anchor-comp-id': 'comp-prices' },
  ],
])('%s', (_, link, items, expected) => {
  const site = siteWith({ type: 'Image', link }, items)
  expect(site.$read(renderedLink, 'comp')).toMatchObject(expected)
})

test('a link that was removed is still named, and leads nowhere', () => {
  expect(siteWith({ type: 'Image', link: '#gone' }, {}).$read(renderedLink, 'comp')).toBeNull()
  const linkList = ['#gone', '#l1', '#l2', '#l3']
  const items = {
    l1: toMenu,
    l2: { type: 'EmailLink', recipient: ' ada@mail.example ' },
    l3: { type: 'WhatsAppLink', phoneNumber: '+49 30-123 456' },
  }
  expect(siteWith({ type: 'StyledText', text: '', linkList }, items).$read(textLinks, 'comp')).toMatchObject({
    '#l1': { href: `${BASE}menu` },
    '#l2': { href: 'mailto:ada@mail.example' },
    '#l3': { href: expect.stringMatching(/phone=4930123456$/) },
  })
})
