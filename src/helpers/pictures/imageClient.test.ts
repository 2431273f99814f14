// Checks the address and the styles of pictures for all display modes.
import { beforeAll, expect, test } from 'vitest'
import {
  getContainerSize,
  getData,
  getImageComputedProperties,
  getMediaFullStaticUrl,
  type ImageOptions,
  type ImageSource,
  type ImageTarget,
  populateGlobalFeatureSupport,
} from '.'
import { webpSupportOf } from './environment'

/**
 * A desktop user agent, so the versions 17, 23 and 32 are the limits that matter for it in
 * webpSupportOf.
 */
const chrome = (version: string): string =>
  `Mozilla/5.0 (Windows NT 10.0) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/${version} Safari/537.36`
// Chrome 120 is above the limits for lossy, lossless and alpha, so the JPEG and PNG rows below
// expect addresses that end in ".webp". The setting lives in the module and stays for the later
// tests.
beforeAll(() => populateGlobalFeatureSupport(chrome('120.0')))

/**
 * The extra facts are spread last, so a row can add a crop, a focal point or a name. The fixed id
 * is what the expected addresses start with.
 */
const photo = (width: number, height: number, more: Partial<ImageSource> = {}): ImageSource => ({
  id: 'm.jpg',
  width,
  height,
  ...more,
})
/**
 * One number makes a square box. Without an htmlTag the target is treated as an image element, not
 * as a background or a drawing.
 */
const box = (width: number, height = width, more: Partial<ImageTarget> = {}): ImageTarget => ({
  width,
  height,
  ...more,
})
/**
 * The default mask as the address shows it, with two decimals for each value. Rows that keep the
 * scale, such as a photo of 99 x 99 in a box of 99 x 99, expect no mask.
 */
const MASK = 'usm_0.66_1.00_0.01'

/**
 * The expected text is only the middle of the address. The test itself adds the id and the version
 * before it and the file name after it.
 */
type Row = [
  claim: string,
  fitting: string,
  source: ImageSource,
  target: ImageTarget,
  expected: string,
  options?: ImageOptions,
]
// Some numbers behind the rows: the enlarged photo stops at 720, which is 1.2 times 600. The box
// of 6000 with two pixels for one would need 12000, but gets 5000. The flat picture shrinks by
// 100, so its height of 0.02 is raised to 1. The crop from 50 to 150 ends at 100, which leaves a
// width of 50. The tile at the bottom right starts at 500 - 200 = 300 and 300 - 100 = 200. The
// focal point beyond the edges is written as 1.00 and 0.00.
test.each<Row>([
  ['a small picture is sharpened', 'fill', photo(1000, 1000), box(20), `fill/w_20,h_20,al_c,q_80,${MASK}`],
  [
    'on screens with three pixels for one, we request two',
    'fill',
    photo(1000, 1000),
    box(100, 100, { pixelAspectRatio: 3 }),
    `fill/w_200,h_200,al_c,q_80,${MASK}`,
  ],
  [
    'a small picture is only enlarged up to a limit',
    'fill',
    photo(600, 600),
    box(1500),
    'fill/w_720,h_720,al_c,lg_1,q_85',
    { upscaleMethod: 'classic' },
  ],
  [
    'with the better method a picture can be enlarged further',
    'fill',
    photo(600, 600),
    box(1500),
    `fill/w_1500,h_1500,al_c,lg_2,q_90,${MASK}`,
    { upscaleMethod: 'Super' },
  ],
  [
    'a picture is never larger than the maximum of the service',
    'fill',
    photo(9e3, 9e3),
    box(6e3, 6e3, { pixelAspectRatio: 2 }),
    `fill/w_5000,h_5000,al_c,q_90,${MASK}`,
  ],
  [
    'a very flat picture is at least one pixel high',
    'fit',
    photo(10_000, 2),
    box(100),
    `fill/w_100,h_1,al_c,q_80,${MASK}`,
  ],
  ['a box that has no size yet asks for one pixel', 'fill', { id: 'm.jpg' }, box(0), 'fill/w_1,h_1,al_c,q_80'],
  [
    'the page stretches the picture, not the service',
    'stretch',
    photo(400, 200),
    box(100),
    `fill/w_200,h_100,al_c,q_80,${MASK}`,
  ],
  [
    'a crop that is too large ends at the edge of the picture',
    'fill',
    photo(100, 100, { crop: { x: 50, y: 0, width: 100, height: 100 } }),
    box(50, 100),
    'crop/x_50,y_0,w_50,h_100/fill/w_50,h_100,al_c,q_80',
  ],
  [
    'a crop of the whole picture is left out',
    'fill',
    photo(99, 99, { crop: { x: 0, y: 0, width: 99, height: 99 } }),
    box(99),
    'fill/w_99,h_99,al_c,q_80',
  ],
  [
    'tiles are cropped, not scaled',
    'tile',
    photo(500, 300),
    box(200, 100, { alignment: 'bottom_right' }),
    'crop/x_300,y_200,w_200,h_100,q_80',
  ],
  [
    'for older strips the service scales the picture',
    'legacy_strip_fill',
    photo(500, 300),
    box(200.4, 100),
    `fill/w_200,h_100,al_c,q_80,${MASK}`,
  ],
  [
    'the focal point stays visible',
    'fill',
    photo(500, 500, { focalPoint: { x: 150, y: -5 } }),
    box(50),
    `fill/w_50,h_50,fp_1.00_0.00,q_80,${MASK}`,
  ],
  [
    'invalid options are replaced by defaults',
    'fill',
    photo(100, 100),
    box(50),
    'fill/w_50,h_50,al_c,q_80,con_20,blur_3',
    { quality: 95, unsharpMask: { radius: 0, amount: 0, threshold: 0 }, filters: { contrast: 20, hue: 181, blur: 3 } },
  ],
])('%s', (_, fitting, source, target, expected, options) => {
  // Comparing the whole address also catches a wrong order of the steps or an option that should
  // have been left out.
  expect(getData(fitting, source, target, options).uri).toBe(`m.jpg/v1/${expected}/m.webp`)
})

// The PNG has 80 + 5 as its quality when it is sent as WebP, and none when a search engine gets it
// as PNG. The half of a surrogate pair in the third name is replaced by the character U+FFFD,
// whose code is %EF%BF%BD. The word "none" is recognised in capitals and with spaces around it.
test.each<[string, ImageSource, string, ImageOptions?]>([
  [
    'pictures with transparency have a better quality',
    { id: 'i.png', name: 'my photo.png' },
    'i.png/v1/fill/w_9,h_9,al_c,q_85/my%20photo.webp',
  ],
  [
    'search engines get the original file type',
    { id: 'i.png' },
    'i.png/v1/fill/w_9,h_9,al_c/i.png',
    { isSEOBot: true },
  ],
  [
    'special characters in a file name are replaced',
    photo(9, 9, { name: 'a/b?\ud800.JPG' }),
    'm.jpg/v1/fill/w_9,h_9,al_c,q_80/a_b_%EF%BF%BD_JPG.webp',
  ],
  ['other file types are not changed', { id: 'a.gif' }, 'a.gif'],
  ['pictures on other servers are not changed', { id: '//a.example/b.png' }, '//a.example/b.png'],
  ['"none" is not a picture', { id: ' NONE ' }, ''],
])('%s', (_, source, expected, options) => expect(getData('fill', source, box(9), options).uri).toBe(expected))

// Only the listed properties are compared, so a row can leave out the container's styles. The
// picture on another server has no transformation and therefore keeps its 1000 x 800. For the
// tiles, 250 leaves a rest of 50 after two tiles of 100, and half of that is the offset of 25.
test.each<[string, string, ImageSource, ImageTarget, object]>([
  [
    'a picture covers its element',
    'fill',
    photo(900, 900),
    box(300, 200),
    { css: { img: { width: 300, height: 200, objectFit: 'cover' } } },
  ],
  [
    'a picture in its original size is placed in a corner',
    'original_size',
    { id: '//a.example/x.png', width: 1000, height: 800 },
    box(300, 200, { alignment: 'top_left' }),
    { css: { img: { width: 1000, height: 800, position: 'absolute', left: 0, top: 0 } } },
  ],
  [
    'a picture that was cropped to the element needs no position',
    'original_size',
    photo(1000, 800),
    box(300, 200),
    { css: { img: { width: 300, height: 200 } } },
  ],
  [
    'a background has CSS for its container',
    'fit',
    photo(1, 1),
    box(1, 1, { htmlTag: 'bg', alignment: 'top_right' }),
    {
      css: { container: { backgroundSize: 'contain', backgroundRepeat: 'no-repeat', backgroundPosition: 'right top' } },
    },
  ],
  [
    'a picture inside a crop is not enlarged to the size of the crop',
    'original_size',
    photo(1000, 800, { crop: { x: 0, y: 0, width: 600, height: 500 } }),
    box(300, 200, { htmlTag: 'svg', alignment: 'center' }),
    { attr: { img: { x: 0, y: 0, width: 300, height: 200 } } },
  ],
  [
    'tiles in a drawing are centred',
    'tile',
    photo(100, 100),
    box(250, 250, { htmlTag: 'svg', alignment: 'center' }),
    { attr: { img: { x: 25, y: 25, width: 100, height: 100 }, container: { viewBox: '0 0 250 250' } } },
  ],
])('%s', (_, fitting, source, target, expected) => expect(getData(fitting, source, target)).toMatchObject(expected))

test.each([
  ['Chrome 20 shows photos', chrome('20.0'), 'lossy'],
  ['Chrome 23 also shows pictures with transparency', chrome('23.0'), 'lossy lossless alpha'],
  ['Chrome 32 also shows animations', chrome('32.0'), 'lossy lossless alpha animation'],
  [
    'Android before version 4.2',
    'Mozilla/5.0 (Linux; U; Android 4.1; x) AppleWebKit/534.30 Version/4.0 Mobile Safari/534.30',
    'lossy',
  ],
  [
    'Firefox 65',
    'Mozilla/5.0 (Windows NT 10.0; rv:65.0) Gecko/20100101 Firefox/65.0',
    'lossy lossless alpha animation',
  ],
  ['Firefox 64', 'Mozilla/5.0 (Windows NT 10.0; rv:64.0) Gecko/20100101 Firefox/64.0', ''],
  [
    'Chrome on iPhones',
    'Mozilla/5.0 (iPhone; CPU iPhone OS 13_0 like Mac OS X) AppleWebKit/605.1.15 CriOS/80.0 Mobile/15E148',
    '',
  ],
])('WebP: %s', (_, userAgent, expected) => {
  // The kinds come in the order in which webpSupportOf lists them, so the expected texts must name
  // them in that order. A browser without WebP gives an empty text.
  const kinds = Object.entries(webpSupportOf(userAgent)).flatMap(([kind, isShown]) => (isShown ? kind : []))
  expect(kinds.join(' ')).toBe(expected)
})

const addressOf = (path: string): string => getMediaFullStaticUrl('https://m.example/', 'https://m.example/media', path)

test("pictures get full addresses, and the address of the page can set the screen's pixel ratio", () => {
  const surroundings = { getMediaFullStaticUrl: addressOf, devicePixelRatio: 1 }
  const request = { imageData: { uri: 'm.jpg', width: 900, height: 900 }, containerWidth: 100, containerHeight: 50 }
  // A text given to toMatch only has to occur in the address, so the quality and the file name are
  // left open here.
  expect(getImageComputedProperties(request, surroundings, 'img').uri).toMatch(
    'https://m.example/media/m.jpg/v1/fill/w_100,h_50,',
  )
  // The ratio from the query wins over the 1 of the surroundings, so the box of 100 x 50 asks for
  // 200 x 100.
  expect(getImageComputedProperties(request, { ...surroundings, query: { devicePixelRatio: '2' } }, 'img').uri).toMatch(
    'w_200,h_100,',
  )
  // A box without height gives an empty address before any transformation is computed.
  expect(getImageComputedProperties({ ...request, containerHeight: 0 }, surroundings, 'img').uri).toBe('')
})

// Each row takes another branch: a folder directly under the media root, "media" replaced by
// "ficons" for icons, and a full address that stays as it is.
test.each([
  ['micons/a.png', 'https://m.example/micons/a.png'],
  ['a.ico', 'https://m.example/ficons/a.ico'],
  ['https://a.example/b.png', 'https://a.example/b.png'],
])('%s is at %s', (path, expected) => expect(addressOf(path)).toBe(expected))

// For "fitWidth" the factor is 300 / 90, so the height is 40 * 3.33 = 133.33. For "fitHeight" it
// is 200 / 40 = 5, so the width is 450. "fill" doesn't keep the whole picture visible, so the box
// comes back without an exact height.
test.each([
  ['fill', { width: 300, height: 200 }],
  ['fitWidth', { width: 300, height: 133, exactHeight: expect.closeTo(133.33) }],
  ['fitHeight', { width: 450, height: 200, exactHeight: expect.closeTo(200) }],
] as const)('the size of the element for a picture: %s', (mode, expected) => {
  expect(getContainerSize({ width: 300, height: 200 }, { width: 90, height: 40 }, mode)).toEqual(expected)
})
