// Checks the most common components in a browser: their markup, clicks, keys and sizes.
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./everyday.testPage')>('src/components/everyday.testPage.ts', {
  viewport: { width: 1000, height: 600 },
})

const part = (name: string) => `wysiwyg.viewer.components.${name}`
const button = part('SiteButton')
const shop = { href: '/shop', target: '_self' }
const siteBackground = 'wysiwyg.viewer.skins.siteBackgroundSkin'
const sea = { type: 'Image', uri: 'a".jpg', width: 4000, height: 2000 }
const hostile = '</span><img src onerror=alert(1)>'

const looks: [claim: string, type: string, props: object, selector: string, expected: object][] = [
  [
    'a button with a link is a single link',
    button,
    { link: shop, compData: { label: 'Buy' } },
    '#clink',
    { tag: 'a', href: '/shop', text: 'Buy' },
  ],
  [
    'a button without a link has the role "button"',
    button,
    { compData: { label: hostile } },
    '#c',
    { role: 'button', tabindex: '0', text: hostile },
  ],
  [
    'a button that shows a phone number can be used to call it',
    button,
    { impliedLink: { href: 'tel:1' } },
    '#clink',
    { tag: 'a', href: 'tel:1' },
  ],
  ['a disabled button is not a link', button, { link: shop, compProp: { isDisabled: true } }, '#clink', { tag: 'div' }],
  [
    'a button that sends a form is a button element',
    button,
    { link: { parentConstType: 'button' } },
    '#clink',
    { tag: 'button' },
  ],
  [
    'a button with an action by site code is a button element',
    button,
    { link: shop, compActions: { click: {} } },
    '#clink',
    { tag: 'button' },
  ],
  [
    'a container has the accessibility attributes that its owner has set',
    'mobile.core.components.Container',
    { isListItem: true, compData: { a11y: { role: 'region', live: 'polite' } } },
    '#c',
    { role: 'region', 'aria-live': 'polite', 'data-is-absolute-layout': 'true' },
  ],
  [
    'a footer section is a footer element',
    'responsive.components.FooterSection',
    { isResponsive: true },
    '#c',
    { tag: 'footer' },
  ],
  [
    'a footer section inside a reference is a plain element',
    'responsive.components.FooterSection',
    { isParentRefComponent: true },
    '#c',
    { tag: 'div' },
  ],
  [
    'the reference to a footer section is the footer element instead',
    part('RefComponent'),
    { refCompChildType: 'responsive.components.FooterSection' },
    '#c',
    { tag: 'footer' },
  ],
  [
    'an anchor is a region that scripts can focus',
    'wysiwyg.common.components.anchor.viewer.Anchor',
    { compData: { name: hostile } },
    '#c',
    { role: 'region', tabindex: '-1', 'aria-label': hostile },
  ],
  [
    'a line with the older setting for the full screen reaches from edge to edge',
    part('FiveGridLine'),
    { compProp: { fullScreenModeOn: true }, style: { left: 20, width: 300 } },
    '#c',
    { style: expect.stringContaining('left: 0px; width: 100%') },
  ],
  [
    'a page is at least as high as designed',
    'mobile.core.components.Page',
    { structure: { layout: { height: 800 } }, pageMinHeightDefault: 500 },
    '#c[style*="min-height: 500px"][style*="height: 800px"]',
    {},
  ],
  [
    'a scrolling background uses the same picture on high and low pages',
    part('SiteBackground'),
    { skin: siteBackground, compData: { background: { mediaRef: sea } } },
    'quv-bg-image',
    { 'data-tiled-image-info': expect.stringMatching(/"uri":"a\\".jpg".*"size":{"width":1920,"height":960}/) },
  ],
  [
    'tiles of older sites have their own size, also where they stay in the window',
    part('SiteBackground'),
    {
      skin: siteBackground,
      isMobileView: true,
      compData: {
        mediaSizing: 'viewport',
        background: { fittingType: 'legacy_tile', scrollType: 'fixed', mediaRef: sea },
      },
    },
    '[data-position=fixed] quv-bg-image',
    { 'data-tiled-image-info': expect.stringContaining('"size":{"width":1000,"height":500}') },
  ],
  [
    "on phones a fixed background doesn't change with the browser's toolbars",
    part('SiteBackground'),
    {
      skin: siteBackground,
      isMobileView: true,
      compData: { mediaSizing: 'viewport', background: { fittingType: 'fill', scrollType: 'fixed', mediaRef: sea } },
    },
    '[data-position=fixed] quv-bg-image',
    { 'data-tiled-image-info': expect.not.stringContaining('size'), style: expect.stringContaining('height: 100vh') },
  ],
  [
    'the colour of a fixed background is there without its layer',
    part('SiteBackground'),
    {
      skin: siteBackground,
      isMobileView: true,
      compData: { mediaSizing: 'viewport', background: { scrollType: 'fixed', mediaRef: sea, color: '#102030' } },
    },
    '#c',
    { style: expect.stringContaining('rgb(16, 32, 48)') },
  ],
]
// All rows share one page, because loading the components takes most of the time.
let seen: ReturnType<typeof page.look> | undefined
test.each(looks.map((row, at) => [row[0], row[4], at] as const))('%s', async (_, expected, at) => {
  seen ??= page.look(looks.map(([, type, props, selector]) => [type, props, selector]))
  expect((await seen)[at]).toMatchObject(expected)
})

test('a menu button always has the look of its current item', async () => {
  expect(await page.menuButtonWords([{ label: 'a', link: {} }, { label: 'b' }])).toEqual([
    'menu  idle link notMobile',
    'menu  idle header notMobile',
  ])
})

test('the right page opens when two pages in a drop-down have the same name', async () => {
  const options = ['/plates', '/cups'].map(link => ({ value: 'Overview', text: 'Overview', link }))
  expect(await page.chooseEntry(options, 1)).toMatchObject({ link: '/cups' })
})

test.each([
  [
    'opens a popup',
    {
      link: { href: '#popup', 'data-no-physical-url': '/popup' },
      compData: { link: { type: 'PageLink', pageId: { isPopup: true } } },
    },
  ],
  ['sends a form', { link: { parentConstType: 'button' } }],
])('a button that %s is one element for keyboards and screen readers', async (_, props) => {
  expect(await page.pressButton(props)).toEqual({ announced: ['button clink'], stops: ['clink'], clicks: 1 })
})

test('a button grows for a long label, and shrinks for a shorter one', async () => {
  expect(await page.buttonAround(['Try the wheel yourself', 'Try the wheel'])).toEqual([0, 0])
})

test.each([
  [400, 'fixed'],
  [500, 'absolute'],
])('on phones a fixed header that is %d pixels high has the position "%s"', async (height, position) => {
  expect(await page.fixedHeader(height)).toEqual(['fixed', position])
})

test.each<[string, string, MouseEventInit, boolean, unknown[]]>([
  ['a click inside a link of the site opens its page', '<a href="/shop">', {}, false, ['/shop', false]],
  ['with Ctrl the browser opens the link in a new tab', '<a href="/shop">', { ctrlKey: true }, false, [true]],
  ['a click that a component has handled opens no other page', '<a href="/shop">', {}, true, [false]],
])('%s', async (_, link, event, isHandled, expected) =>
  expect(await page.clickLink(link, event, isHandled)).toEqual(expected),
)

test("a protected page hides the site, and its id can't run scripts", async () => {
  const id = '\'"</script><img src onerror=alert(1)>'
  expect(await page.lockedSite(id)).toEqual([
    ['POPUPS_ROOT', 'aspectCompsContainer'],
    [[12, 'Partially visible', `&pid=${id}`]],
  ])
})

test('docked components are placed at the edges of the window, below the banner', async () => {
  const docked = {
    corner: { right: { px: 20 }, bottom: { px: 10 } },
    middle: { hCenter: { px: -30 }, vCenter: {} },
    top: { left: {}, top: { px: 5 } },
  }
  expect(await page.layerPlaces(docked)).toEqual([
    ['corner', 880, 490],
    ['middle', 420, 275],
    ['top', 0, 55],
  ])
})

const mediaRef = { type: 'Image', uri: 'bay.jpg', width: 2000, height: 1250 }
const overlay = { mediaRef, colorOverlay: '#ff0000', colorOverlayOpacity: 0.5 }
test.each([
  ['its colour', { color: '#00ff00', colorOpacity: 0 }, ['transparent']],
  ['its picture, without an overlay that is only for videos', overlay, ['picture']],
  [
    'its picture with an overlay for all media',
    { ...overlay, showOverlayForMediaType: 'all' },
    ['picture', 'rgba(255, 0, 0, 0.5)'],
  ],
  [
    'the poster of its video, without a colour',
    { color: '#00ff00', mediaRef: { type: 'QuvVideo', posterImageRef: mediaRef } },
    ['picture'],
  ],
])('the background of a popup shows %s', async (_, background, layers) => {
  expect(await page.popupLayers(background)).toEqual(layers)
})

test.each([
  [true, ['visited', 'inside', 'close']],
  [false, ['visited', 'inside']],
])('a click beside a popup closes it: %s', async (closes, calls) => {
  expect(await page.popup(closes)).toEqual(calls)
})

test('the master page of a grid site has its components in the right order', async () => {
  const fixed = {
    childrenLayout: { SITE_HEADER: { fixedPosition: true } },
    compData: { layoutSettings: { headerToPagesGap: 20 } },
  }
  const between = ['soapBeforePagesContainer', 'PAGES_CONTAINER', 'SITE_FOOTER', 'style']
  const gap = expect.stringContaining('#PAGES_CONTAINER {margin-top:20px;}')
  expect(await page.meshFrame({})).toEqual([['SITE_HEADER', ...between], expect.not.stringContaining('margin')])
  expect(await page.meshFrame(fixed)).toEqual([['SITE_HEADER', 'SITE_HEADER-placeholder', ...between], gap])
})

test('the style sheet of the master page comes first, and styles can not add markup', async () => {
  expect(await page.styleSheets({ b: '</style><img src=x>', masterPage: 'p > b {}' })).toEqual([
    ['masterPage_css', 'b_css'],
    0,
  ])
})
