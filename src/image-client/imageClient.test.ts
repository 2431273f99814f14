/*
 * Checks the image client from the outside through getData: one table compares complete addresses,
 * the other the placement that comes with them. Three small helpers build a picture, a box and the
 * address for both, so a row holds just what matters to its claim. The address table is computed
 * while the file loads, and its test callback merely compares two strings. The placement table
 * instead carries the arguments, and its callback makes the call.
 */
import { expect, test } from 'vitest'
import { getData, type ImageOptions, type ImageSource, type ImageTarget } from '.'

/**
 * Keeps the address and drops the placement, so a row can be checked as one plain string.
 */
const address = (fitting: string, source: ImageSource, target: ImageTarget, options?: ImageOptions): string => getData(fitting, source, target, options).uri
/**
 * The id is short because it shows up twice in an expected address, as the path and, without its
 * ending, as the file name. A row that needs another id writes out its own source.
 */
const photo = (width: number, height: number, more: Partial<ImageSource> = {}): ImageSource => ({ id: 'm.jpg', width, height, ...more })
/**
 * With one number the box is square, as the height defaults to the width.
 */
const box = (width: number, height = width, more: Partial<ImageTarget> = {}): ImageTarget => ({ width, height, ...more })

// Some numbers to follow: tiles in a 200 by 100 box at the bottom right of a 500 by 300 picture
// are cut from x 500 - 200 = 300 and y 300 - 100 = 200. The crop from x 50 with width 100 leaves a
// picture 100 wide, so 50 remain. The focal point 150, -5 is held to 1.00 and 0.00. The last row
// joins two addresses, and both must be empty; its "constructor" is no known fitting, although
// plain objects inherit a property of that name.
test.each<[string, string, string]>([
  ['a small picture', address('fill', { id: 'i.png', width: 200, height: 200, name: 'my photo.png' }, box(20)), 'i.png/v1/fill/w_20,h_20,al_c,q_85,usm_0.66_1.00_0.01/my%20photo.webp'],
  ['a robot gets the stored kind', address('fill', { id: 'i.png', width: 200, height: 200 }, box(20), { isSEOBot: true }), 'i.png/v1/fill/w_20,h_20,al_c,usm_0.66_1.00_0.01/i.png'],
  ['blown up as far as it may be', address('fill', photo(600, 600), box(1500), { upscaleMethod: 'classic' }), 'm.jpg/v1/fill/w_720,h_720,al_c,lg_1,q_85/m.webp'],
  ['and further with the better method', address('fill', photo(600, 600), box(1500), { upscaleMethod: 'Super' }), 'm.jpg/v1/fill/w_1500,h_1500,al_c,lg_2,q_90,usm_0.66_1.00_0.01/m.webp'],
  ['never larger than the service makes', address('fill', photo(10_000, 10_000), box(6000, 6000, { pixelAspectRatio: 2 })), 'm.jpg/v1/fill/w_5000,h_5000,al_c,q_90,usm_0.66_1.00_0.01/m.webp'],
  ['three pixels for one count as two', address('fill', photo(1000, 1000), box(100, 100, { pixelAspectRatio: 3 })), 'm.jpg/v1/fill/w_200,h_200,al_c,q_80,usm_0.66_1.00_0.01/m.webp'],
  ['a sliver is still a pixel high', address('fit', photo(10_000, 2), box(100)), 'm.jpg/v1/fill/w_100,h_1,al_c,q_80,usm_0.66_1.00_0.01/m.webp'],
  ['a crop that reaches past the edge', address('fill', photo(100, 100, { crop: { x: 50, y: 0, width: 100, height: 100 } }), box(50, 100)), 'm.jpg/v1/crop/x_50,y_0,w_50,h_100/fill/w_50,h_100,al_c,q_80/m.webp'],
  ['a crop of everything is none', address('fill', photo(100, 100, { crop: { x: 0, y: 0, width: 100, height: 100 } }), box(100)), 'm.jpg/v1/fill/w_100,h_100,al_c,q_80/m.webp'],
  ['tiles are cut, not scaled', address('tile', photo(500, 300), box(200, 100, { alignment: 'bottom_right' })), 'm.jpg/v1/crop/x_300,y_200,w_200,h_100,q_80/m.webp'],
  ['a focal point stays in view', address('fill', photo(500, 500, { focalPoint: { x: 150, y: -5 } }), box(50)), 'm.jpg/v1/fill/w_50,h_50,fp_1.00_0.00,q_80,usm_0.66_1.00_0.01/m.webp'],
  ['options out of range fall back', address('fill', photo(100, 100), box(100), { quality: 95, unsharpMask: { radius: 0, amount: 0, threshold: 0 }, filters: { contrast: 20, hue: 181, blur: 3 } }), 'm.jpg/v1/fill/w_100,h_100,al_c,q_80,con_20,blur_3/m.webp'],
  ['a name holds nothing that an address would read', address('fill', photo(100, 100, { name: 'a/b?.JPG' }), box(100)), 'm.jpg/v1/fill/w_100,h_100,al_c,q_80/a_b__JPG.webp'],
  ['other kinds stay as they are', address('fill', { id: 'a.gif', width: 1, height: 1 }, box(1)), 'a.gif'],
  ['and so do those from elsewhere', address('fill', { id: '//a.example/b.png', width: 1, height: 1 }, box(1)), '//a.example/b.png'],
  ['nothing to show', address('fill', { id: ' NONE ' }, box(1)) + address('constructor', photo(1, 1), box(1)), ''],
])('%s', (_, actual, expected) => expect(actual).toBe(expected))

// The expectation is a subset: toMatchObject ignores further styles, such as the auto sides of a
// picture placed absolutely. For the tiles, 250 holds two whole tiles of 100 and leaves 50, which
// centring splits into 25 on each side.
test.each<[string, string, ImageSource, ImageTarget, object]>([
  ['an image covers its box', 'fill', photo(900, 900), box(300, 200), { css: { img: { width: 300, height: 200, objectFit: 'cover' }, container: { position: 'relative' } } }],
  ['one of its own size hangs in its corner', 'original_size', { id: 'https://a.example/x.png', width: 1000, height: 800 }, box(300, 200, { alignment: 'top_left' }), { css: { img: { width: 1000, height: 800, position: 'absolute', left: 0, top: 0 } } }],
  ['a background', 'fit', photo(1, 1), box(1, 1, { htmlTag: 'bg', alignment: 'top_right' }), { css: { container: { backgroundSize: 'contain', backgroundRepeat: 'no-repeat', backgroundPosition: 'right top' } } }],
  ['tiles in a drawing share what is left', 'tile', photo(100, 100), box(250, 250, { htmlTag: 'svg', alignment: 'center' }), { attr: { img: { x: 25, y: 25, width: 100, height: 100 }, container: { viewBox: '0 0 250 250' } } }],
])('%s', (_, fitting, source, target, expected) => expect(getData(fitting, source, target)).toMatchObject(expected))
