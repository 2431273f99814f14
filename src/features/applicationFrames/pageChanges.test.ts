/*
 * Checks the two halves of telling a page change on plain navigation records, first whether a way
 * counts as a change and then what it means to a component on page 'a', without a site or a frame.
 */
import { expect, test } from 'vitest'
import { isPageChange, pageChange } from './pageChanges'

/**
 * Both items share this one definition, so the prefixes are equal and only the route or the data
 * can make a difference.
 */
const router = { prefix: 'pots', routerId: 'r' } as never
const item = (innerRoute: string, routerPublicData?: unknown) => ({
  pageId: 'pot',
  routerDefinition: router,
  innerRoute,
  routerPublicData,
})

test.each([
  [
    'to another page',
    { pageId: 'a' },
    { pageId: 'b' },
    {
      toPage: 'b',
      fromPage: 'a',
      isAppOnPage: false,
      wasAppOnPage: true,
      didDynamicPageChange: false,
      didLanguageChange: false,
    },
  ],
  [
    'to another language',
    { pageId: 'a' },
    { pageId: 'a', query: { lang: 'pt' } },
    { toPage: 'a', fromPage: 'a', isAppOnPage: true, didDynamicPageChange: false, didLanguageChange: true },
  ],
  [
    'to another item of a router',
    item('/cup'),
    item('/jug', { price: 5 }),
    { didDynamicPageChange: true, routerData: { price: 5 } },
  ],
  [
    'from a router’s page to a plain one',
    item('/cup'),
    { pageId: 'a' },
    { didDynamicPageChange: true, isAppOnPage: true },
  ],
])('a way %s', (_, from, to, expected) => {
  expect(isPageChange(from, to)).toBe(true)
  expect(pageChange(from, to, 'a')).toMatchObject(expected)
})

// The anchor isn't compared. The two prices are separate objects, equal only because their JSON
// texts are.
test.each([
  ['the same page', { pageId: 'a' }, { pageId: 'a', anchorData: 'x' }],
  ['the same item of a router', item('/cup', { price: 5 }), item('/cup', { price: 5 })],
])('%s is no change', (_, from, to) => {
  expect(isPageChange(from, to)).toBe(false)
})
