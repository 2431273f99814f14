import { expect, test } from 'vitest'
import { getDisplayerDifferences, heightBesidePicture, heightOfTexts } from './differences'
import { getContainerSize, getGalleryHeight, getItemPosition, getItemSize, getSizeAfterScaling } from './geometry'
import { glideSpeed } from './glide'

test('items fill the gallery, and a gallery is as high as its rows', () => {
  const grid = { columns: 3, rows: 2, margin: 10, widthDiff: 100, heightDiff: 20 }
  const item = getItemSize({ width: 420, height: 230 }, grid)
  expect(item).toEqual({ width: 100, height: 100 })
  expect(getItemPosition(4, item, grid)).toEqual({ left: 110, top: 110 })
  expect([getGalleryHeight(2, item.height, grid), getGalleryHeight(3, item.height, grid)]).toEqual([230, 340])
  expect(getItemSize({ width: 20, height: 10 }, grid)).toEqual({ width: 0, height: 0 })
})

const item = { width: 200, height: 150 }
const wide = { width: 400, height: 100 }
test.each([
  ['fills its item', 'clipImage', wide, [200, 150], [200, 100], 0],
  ['is as high as the picture wants', 'flexibleHeight', wide, [200, 100], [200, 50], 0],
  ['is as wide as the picture wants', 'flexibleWidth', wide, [400, 150], [400, 100], 0],
  ['stays in an item that keeps its size', 'flexibleWidthFixed', wide, [200, 150], [200, 50], 25],
  ['fills its item where nobody knows the picture', 'flexibleWidth', {}, [200, 150], [200, 100], 0],
])('a frame %s', (_, imageMode, picture, displayer, wrapper, top) => {
  const { displayerSize, imageWrapperSize } = getSizeAfterScaling({ item, picture, imageMode, heightDiff: 50 })
  expect([displayerSize.width, displayerSize.height]).toEqual(displayer)
  expect([imageWrapperSize.imageWrapperWidth, imageWrapperSize.imageWrapperHeight]).toEqual(wrapper)
  expect(imageWrapperSize.imageWrapperMarginTop).toBe(top)
})

test('in a grid an item may be smaller than its place, but not larger', () => {
  const sizeIn = (imageMode: string) =>
    getSizeAfterScaling({ item, picture: wide, imageMode, isBounded: true, heightDiff: 50 }).displayerSize
  expect([sizeIn('flexibleHeight'), sizeIn('flexibleWidth')]).toEqual([{ width: 200, height: 100 }, item])
})

test('the picture stands inside the frame, and never vanishes', () => {
  const { imageWrapperSize } = getSizeAfterScaling({ item, picture: {} })
  const frame = (width: number) => ({ top: width, right: width, bottom: width, left: width })
  expect(getContainerSize(imageWrapperSize, frame(5), false)).toEqual({ width: 190, height: 140 })
  expect(getContainerSize(imageWrapperSize, frame(120), false)).toEqual({ width: 16, height: 16 })
})

test('no line is left between pictures without spaces', () => {
  const { imageWrapperSize } = getSizeAfterScaling({ item: { width: 380.25, height: 326.7 }, picture: {} })
  const frame = { top: 0, right: 0, bottom: 0, left: 0 }
  expect(getContainerSize(imageWrapperSize, frame, false)).toEqual({ width: 380.25, height: 327 })
})

const skin = { exports: { heightDiff: 50, m_heightDiff: 0, widthDiff: 4 } }
const param = (value: string) => ({ value }) as never
test.each([
  ['as the skin says', skin, {}, false, 50],
  ['on phones, even if it is nothing', skin, {}, true, 0],
  ['as the owner wants it', skin, { imgHeightDiff: param('30px'), topPadding: param('5') }, true, 35],
  ['nothing without a skin', undefined, {}, false, 0],
])('texts take room: %s', (_, exported, params, isMobileView, height) => {
  expect(getDisplayerDifferences(exported, params, isMobileView).heightDiff).toBe(height)
})

test.each([
  ["the lines of the site's font", 2, '400 19px/1.6em work+sans', 81],
  ['a single line', 1, '400 20px/30px work+sans', 50],
  ['nothing without texts', 0, '400 19px/1.6em work+sans', 0],
  ['nothing more where nobody knows the font', 2, '', 0],
])('texts below a picture need %s', (_, lines, font, height) => {
  expect(heightOfTexts({ exports: { textPadding: 20 } }, lines, font)).toBe(height)
})

test.each([
  ['all that they need in a high item', 106, 200, 106],
  ['whole lines in a lower one', 106, 120, 70],
  ['a single line if two are too much', 106, 90, 40],
  ['no more than two thirds of the lowest', 106, 45, 30],
  ['all until the item has been measured', 106, 0, 106],
])('texts get %s', (_, wanted, itemHeight, height) => {
  expect(heightBesidePicture(wanted, itemHeight, lines => lines * 30 + 10)).toBe(height)
})

test('a strip glides as fast as its owner wants, but never so slowly that it seems to stand', () => {
  expect([4, 0.05, undefined].map(glideSpeed)).toEqual([240, 60, 60])
})
