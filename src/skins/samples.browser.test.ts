/*
 * Runs the checks of the sample page and compares the names of the skins that they report. An
 * empty list means that no skin failed, and otherwise the difference names the culprits. Two
 * checks expect known exceptions instead.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./samples.testPage')>('src/skins/samples.testPage.ts')

test('every picture fits into its frame', async () => {
  expect(await page.photosThatOverflow()).toEqual([])
})

test('no frame of a photo makes the page wider', async () => {
  expect(await page.photosThatWiden()).toEqual([])
})

test('long texts stay within their item of a gallery', async () => {
  expect(await page.itemsThatSpill()).toEqual([])
})

test('a long option makes no drop-down list wider than its place', async () => {
  expect(await page.listsThatWiden()).toEqual([])
})

// Only messages with an opacity of 0 count, tested at their centre.
test('the message of a field takes no click while nobody sees it', async () => {
  expect(await page.hiddenMessagesInTheWay()).toEqual([])
})

test("every page's box has the site's width, and no page scrolls sideways", async () => {
  expect(await page.pagesOutOfPlace()).toEqual([])
})

test('every box and strip holds its content', async () => {
  // In these two, the content begins ten pixels outside the box. Sites were designed with that.
  const bubbles = ['Left', 'Right'].map(side => `wysiwyg.viewer.skins.area.BubbleArea${side}`)
  // The comparison is exact, order included: a bubble that begins to hold its content fails here,
  // too.
  expect(await page.boxesThatLoseContent()).toEqual(bubbles)
})

test('every box and strip grows with its content in a grid', async () => {
  // These two cover the window.
  const inWindow = ['menuContainer', 'inlinePopup'].map(family => `wysiwyg.viewer.skins.${family}.defaultSkin`)
  expect(await page.boxesThatCollapse()).toEqual(inWindow)
})

// In a box 300 pixels wide, the clicks land 60 and 240 pixels from its left edge.
test('a click on the face of a button, beside its label, counts', async () => {
  expect(await page.buttonsWithDeadFaces()).toEqual([])
})

test('small sound players show their button, and low ones their title, too', async () => {
  expect(await page.soundsCutOff()).toEqual([])
})
