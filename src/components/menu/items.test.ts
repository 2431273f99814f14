// Checks which menu items are highlighted, and how the buttons of a menu are marked for its skin.
import { expect, test } from 'vitest'
import { isLit, positionInList } from './items'

const page = (id: string) => ({ label: id, link: { type: 'PageLink', pageId: { id } } })
const anchor = (id: string, anchorId: string) => ({
  label: anchorId,
  link: { type: 'AnchorLink', pageId: { id }, anchorDataId: { id: anchorId } },
})
const menu = [page('home'), page('shop'), page('offer'), anchor('home', 'visit'), { label: 'group' }]

test.each([
  ['the current page', { pageId: 'shop' }, ['shop']],
  ['an open popup instead of the page below it', { pageId: 'home', popupId: 'offer' }, ['offer']],
  ['the page below a popup that is not in the menu', { pageId: 'home', popupId: 'other' }, ['home']],
  ['the current anchor instead of its page', { pageId: 'home', anchorId: 'visit' }, ['visit']],
  ['never an anchor on another page', { pageId: 'shop', anchorId: 'visit' }, ['shop']],
])('the menu highlights %s', (_, here, labels) => {
  const lit = isLit(menu, { popupId: null, anchorId: null, ...here })
  expect(menu.filter(lit).map(({ label }) => label)).toEqual(labels)
})

test.each([
  ['"center" in a centred row', { alignButtons: 'center' }, 'center center center'],
  ['"left" first in a row that starts there', { alignButtons: 'left' }, 'left center center'],
  [
    '"right" first and "left" last in a full row from right to left',
    { stretchButtonsToMenuWidth: true, rtl: true },
    'right center left',
  ],
])('the buttons have the position %s', (_, look, positions) => {
  expect([0, 1, 2].map(at => positionInList(at, 3, false, look)).join(' ')).toBe(positions)
})
