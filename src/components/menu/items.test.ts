import { expect, test } from 'vitest'
import { isLit, positionInList } from './items'

const page = (id: string) => ({ label: id, link: { type: 'PageLink', pageId: { id } } })
const anchor = (id: string, anchorId: string) => ({
  label: anchorId, link: { type: 'AnchorLink', pageId: { id }, anchorDataId: { id: anchorId } },
})
const menu = [page('home'), page('shop'), page('offer'), anchor('home', 'visit'), { label: 'group' }]

test.each([
  ['the current page', { pageId: 'shop' }, ['shop']],
  ['an open popup instead of its page', { pageId: 'home', popupId: 'offer' }, ['offer']],
  ['the page below a popup that the menu does not know', { pageId: 'home', popupId: 'other' }, ['home']],
  ['the anchor in view instead of its page', { pageId: 'home', anchorId: 'visit' }, ['visit']],
  ['no anchor of another page', { pageId: 'shop', anchorId: 'visit' }, ['shop']],
])('lit: %s', (_, here, labels) => {
  const lit = isLit(menu, { popupId: null, anchorId: null, ...here })
  expect(menu.filter(lit).map(({ label }) => label)).toEqual(labels)
})

test.each([
  ['in the middle of a centred row', { alignButtons: 'center' }, 'center center center'],
  ['at the left of a row that begins there', { alignButtons: 'left' }, 'left center center'],
  ['at both ends of a full row, mirrored', { stretchButtonsToMenuWidth: true, rtl: true }, 'right center left'],
])('buttons stand %s', (_, look, positions) => {
  expect([0, 1, 2].map(at => positionInList(at, 3, false, look)).join(' ')).toBe(positions)
})
