// @vitest-environment jsdom
// Checks the modules that external packages can ask for.
import { expect, test, vi } from 'vitest'
import { parseUrl } from '../helpers/addresses/address'
import { shortenStyleId } from '../helpers/look/styleId'
import { addedLayouters } from '../layout/added'
import { testSite } from '../view-model/testSite'
import { packages } from './packages'

const { layout, warmupUtils, 'dorvo-components': library } = packages
const { compAlignmentUtils, touchMediaZoomUtils } = warmupUtils

test('keys are validators with an id, also in a tree that a package defines', () => {
  // Reading .components of this library would call a getter; the two members taken here are plain
  // values.
  const { dorvoTypesDefinitions, utils } = library as any
  const { skin } = dorvoTypesDefinitions.Component
  expect([skin.id, skin.isRequired.id, skin(), dorvoTypesDefinitions.isMobileView.id]).toEqual([
    'Component.skin',
    'Component.skin',
    null,
    'isMobileView',
  ])
  // Any function can serve as a leaf. Its id is the prefix and the path joined with dots, so level
  // inside zoom under 'Maps' becomes 'Maps.zoom.level'.
  const text = () => null
  expect(utils.createDorvoTypesDefinitions({ zoom: { level: text } }, 'Maps').zoom.level.id).toBe('Maps.zoom.level')
  // The id belongs on a copy. Marking the function itself would give a validator that is used in
  // two places the id of whichever came last.
  expect(text).not.toHaveProperty('id')
  // A leaf that is neither a function nor a nested record is refused, and the message ends with
  // its key.
  expect(() => utils.createDorvoTypesDefinitions({ wrong: 1 })).toThrow('wtf:wrong')
})

test('the skins of packages have their own form, in which packages also read ours', () => {
  const { skinsMap, skinsRenderer, params } = packages.skins
  // The % stands for the selector of the component, and each name in brackets is replaced by the
  // value of that parameter.
  const css = { '%': 'color:[txt];border:[brw] solid [brd];[shd][icon]' }
  const types = {
    txt: 'TEXT_COLOR',
    brw: 'BORDER_SIZE',
    brd: 'BORDER_COLOR_ALPHA',
    shd: 'BOX_SHADOW',
    icon: 'ICON_TYPE',
  }
  // A list such as ['txt'] points to another parameter. So brd takes the colour of txt and the
  // opacity from 'alpha-txt', while the text itself stays opaque.
  const paramsDefaults = { txt: 'color_1', brw: 2, brd: ['txt'], 'alpha-txt': 0.5, shd: '0 0 1px red', icon: 'x' }
  // The cast lets a mutator through that the types don't know. It must leave the colour as it is
  // instead of failing, and the expected CSS still has #102030.
  const paramsMutators = { brw: { type: 'multiply', value: 2 }, txt: { type: 'sharpen' as 'alpha', value: 1 } } as const
  // The toggle is the string 'false', not a boolean. It has to count as off although a non-empty
  // string is truthy, so [shd] leaves nothing in the CSS.
  const plain = { css, params: types, paramsDefaults: { ...paramsDefaults, 'boxShadowToggleOn-shd': 'false' } }
  skinsMap.addBatch({ Rating: { ...plain, paramsMutators } })
  const theme = { color: ['', '#102030'], font: [] }
  // The given 3px replaces the default of 2 and is then doubled by the mutator, which makes 6px.
  // The colour color_1 is the theme's entry at index 1, #102030, or 16, 32, 48 as decimals.
  expect(skinsRenderer.createSkinCss(skinsMap.get('Rating'), { brw: '3px' }, theme, 'r')).toBe(
    '.r {color:#102030;border:6px solid rgba(16, 32, 48, 0.5);}',
  )
  // Defaults come back as they were registered: the reference to txt is not resolved here.
  expect(params.getSkinDefaultParams('Rating')).toMatchObject({ brd: ['txt'], 'alpha-txt': 0.5 })
  const { skinBasedComp } = packages['dorvo-components'].mixins
  // The first key decides the default skin, so the order of the record matters.
  expect((skinBasedComp({ Stars: {}, Rating: {} }) as any).getDefaultSkinName()).toBe('Stars')
  expect(skinsMap.get('Rating')).toMatchObject({ css })
})

test("on a double click, the owner's action runs before what the component does itself", () => {
  const ran: unknown[] = []
  const root: Record<string, any> = { onDoubleClick: () => ran.push('own') }
  // A bare object takes the place of the component instance. The mixin's method is run with it as
  // `this`, so it needs just the props and the method that are used on this path.
  const component = {
    props: { id: 'a', compActions: { dblClick: { name: 'open' } } },
    handleAction: (name: string) => ran.push(name),
  }
  ;(library.mixins.baseCompMixin as any).updateRootRefDataStyles.call(component, root)
  // The handler has moved to the key onDblClick, and the old key must be gone, or one double click
  // could run the component's own handler twice.
  root['onDblClick']({})
  expect([ran, 'onDoubleClick' in root]).toEqual([['open', 'own'], false])
})

test('packages find what others registered, and no built-in names', () => {
  const { dataRequirementsCheckerRegistrar: checkers } = packages.componentsCore
  const [first, second] = [() => [], () => []]
  // This map is fetched before anything is registered, yet the last check finds 'shop' in it. It
  // has to be the live record and not a snapshot.
  const byApplication = checkers.getAppDefIdCheckerMap()
  checkers.registerCheckerForCompType('Map', first)
  checkers.registerCheckerForCompType('Map', second)
  checkers.registerCheckerForAppDefId('shop', first)
  // The second checker for a type replaces the first. A plain lookup of 'constructor' would find
  // the function that objects inherit, hence the check for undefined.
  expect([checkers.getCheckerForCompType('Map'), checkers.getCheckerForCompType('constructor')]).toEqual([
    second,
    undefined,
  ])
  expect(byApplication).toEqual({ shop: first })
})

test('a subscription names only what the visitor filled in, and each report is a new one', () => {
  const info = {
    currentUrl: parseUrl('https://bakery.example/'),
    hubSecurityToken: 'NO_HS',
    metaSiteId: 'site',
    svSession: 'visit',
    baseUrl: 'https://bakery.example',
  }
  const { SubscribeFormActivity } = packages.componentsCore.activityTypes
  const activity = new SubscribeFormActivity(info, { first: 'Ann', email: 'ann@a.example' })
  // No last name was given. The contact update still carries it as an empty string, and its list
  // of phones is empty instead of absent.
  expect(activity.getPayload()).toMatchObject({
    activityInfo: { email: 'ann@a.example', name: { first: 'Ann' } },
    contactUpdate: { name: { first: 'Ann', last: '' }, phones: [] },
  })
  // Both calls are made on the same activity, and toEqual compares contents, so something inside
  // the parameters has to differ from call to call.
  expect(activity.getParams()).not.toEqual(activity.getParams())
})

test('a page of a gallery has the numbers that packages ask for', () => {
  const { galleryPagingCalculations: paging } = packages.componentsCore.utils
  // Pages of 3 by 2 hold 6 items, so 10 items need two pages. Going back from item 0 wraps round
  // to the last page, which begins at item 6, and that item is on page 2 of 2.
  expect([
    paging.getItemsPerPage(3, 2, 10),
    paging.getPrevPageItemIndex(0, 3, 2, 10),
    paging.getCounterText(6, 3, 2, 10),
  ]).toEqual([6, 6, '2/2'])
})

// With a window of 1200 and a column of 980, 110 pixels remain on each side. A popup of 300 then
// gets 0 - 110 = -110 at the left, (980 - 300) / 2 = 340 in the center and 980 - 300 + 110 = 790
// at the right.
test.each([
  ['left', -110],
  ['center', 340],
  ['right', 790],
  ['elsewhere', undefined],
])('a popup at the %s', (horizontalAlignment, left) => {
  expect(compAlignmentUtils.getLeft({ horizontalAlignment }, 300, 1200, 980)).toBe(left)
  // The popup is 100 pixels higher than the window. Its top is held at 0 instead of -100, so that
  // its beginning stays visible.
  expect(compAlignmentUtils.getTop({ verticalAlignment: 'bottom' }, 900, 800)).toBe(0)
})

test('zoomed pictures fit the screen', () => {
  vi.stubGlobal('CSS', { supports: () => true })
  const client = {
    screenSize: { width: 500, height: 800 },
    pixelAspectRatio: 1,
    staticMediaUrl: 'https://media.example',
  }
  // The width limits the picture: 500 / 1000 gives the factor 0.5, so it is shown at 500 by 250. A
  // scale of 0.25 shrinks just the requested file, to 125 by 62.5, rounded to 63.
  const { uri, css } = touchMediaZoomUtils.getImageApiData({ uri: 'a.jpg', width: 1000, height: 500 }, client, 0.25)
  expect(uri).toMatch(/^https:\/\/media\.example\/a\.jpg.*w_125,h_63/)
  expect(css.img).toMatchObject({ width: 500, height: 250 })
  // The middle slide begins after one slide and two margins, 1 + 2 * 0.2 = 1.4. The full width is
  // compared loosely because the sum is not exact in floating point.
  expect(touchMediaZoomUtils.createStageData(0.2)).toMatchObject({
    centerPart_begin: 1.4,
    fullWidth: expect.closeTo(3.8),
  })
  // The reserved 200 by 100 leaves 800 by 600, which halves the picture to 800 by 400. Centering
  // uses innerHeight: (700 - 400) / 2 = 150, where height would give 250.
  const screen = { width: 1000, height: 900, innerHeight: 700 }
  const picture = { width: 1600, height: 800 }
  expect(
    packages.coreUtils.mediaZoomCalculations.getDesktopViewDimensions(picture, {}, screen, { width: 200, height: 100 }),
  ).toMatchObject({ imageContainerWidth: 800, dialogBoxHeight: 400, marginTop: 150, marginLeft: 100 })
})

test('all layout functions that are registered for a type become one layouter', () => {
  const nodes = { map: { id: 'map', style: { setProperty: vi.fn() } } } as any
  // Added afterwards because the lookup refers to the finished record of nodes. Unknown ids give
  // null, as in a real document.
  nodes.map.ownerDocument = { getElementById: (id: string) => nodes[id] ?? null }
  vi.stubGlobal('feskInstance', testSite({}))
  const site = { isOpen: () => false, item: () => null }
  const component = {
    id: 'map',
    node: nodes.map,
    type: 'Map',
    layout: {},
    structure: {},
    site,
    measures: { height: {}, width: {}, minHeight: { map: 9 } },
  } as any
  // Collects the order of the calls. The custom measure is registered last but must run first, so
  // that the additional ones find its results.
  const calls: string[] = []
  layout.registerAdditionalMeasureFunction('Map', () => calls.push('a'), 'a')
  layout.registerAdditionalMeasureFunction('Map', () => calls.push('b'), 'b')
  layout.registerCustomMeasure('Map', (id, measures) => void (calls.push('own'), (measures.width[id] = 7)))
  // Where the browser decides, what was measured stays, and there is no smallest size.
  const changes = { height: 40, width: 'auto', 'min-height': '' }
  layout.registerCustomDomChangesFunction('Map', node => [{ node, type: 'css', changes }])
  layout.registerPatcher('Map', (id, patchers) => patchers.css(id, { left: '' }))
  layout.registerPureDomHeightMeasure('Map')
  const added = addedLayouters.filter(({ types }) => types.includes('Map'))
  // Six registrations for 'Map' end up in a single entry. Its height is 'element' because of
  // registerPureDomHeightMeasure; nothing similar was asked for the width.
  expect([added.length, added[0]!.height, added[0]!.width]).toEqual([1, 'element', undefined])
  // The result has to be kept, since patch needs it below. Measuring also writes to the
  // component's measures: 40 replaces the height, the 7 for the width survives 'auto', and the old
  // smallest height of 9 is removed.
  const found = added[0]!.measure!(component)
  expect([calls, component.measures]).toEqual([
    ['own', 'a', 'b'],
    { height: { map: 40 }, width: { map: 7 }, minHeight: {} },
  ])
  // Nothing is written to the node before this step. Numbers get the unit px, strings go through
  // unchanged, and the patcher's own change comes after the measured ones.
  added[0]!.patch!(component, found)
  expect(nodes.map.style.setProperty.mock.calls).toEqual([
    ['height', '40px'],
    ['width', 'auto'],
    ['min-height', ''],
    ['left', ''],
  ])
})

test('what a package changes while it lays out the inside of a component joins the run', () => {
  vi.stubGlobal('feskInstance', testSite({}))
  const nodes: Record<string, object> = { row: { parent: 'page' }, text: { parent: 'card' }, card: { parent: 'page' } }
  // The layouter adds to this very set, so the test reads it again at the end instead of using a
  // return value.
  const only = new Set(['row'])
  const tools = { only, measureTree: () => {}, makeRoom: () => ['text'] }
  const site = { node: (id: string) => nodes[id], item: () => null, isOpen: () => false }
  const node = { id: 'row', ownerDocument: { getElementById: () => null } }
  // The seventh argument is a function that leads to makeRoom, whose answer names 'text'. Passing
  // that on as changedCompsMap adds text and its parent card, while needsParent adds page, the
  // parent of row.
  layout.registerLayoutInnerCompsFirst('Row', (...given) => ({ needsParent: true, changedCompsMap: given[6]({}) }))
  const [layouter] = addedLayouters.filter(({ types }) => types.includes('Row'))
  layouter!.inside!({ id: 'row', type: 'Row', structure: nodes['row'], site, node } as any, tools)
  expect([...only]).toEqual(expect.arrayContaining(['row', 'page', 'text', 'card']))
})

test('siblings are sorted row by row, then column by column', () => {
  const box = (id: string, x: number, y: number, width = 100, height = 50) => ({
    id,
    componentType: '',
    layout: { x, y, width, height },
  })
  const page = {
    id: 'page',
    components: [box('below', 0, 200), box('right', 200, 10), box('left', 0, 0), box('over', 20, 20)],
  }
  const { getComponentsOrder, getSnugLayout, splitToFragments } = packages.mobileLayoutUtils
  // By y alone, 'right' at 10 would come before 'over' at 20. Their heights overlap, so they share
  // a row and x decides: 0, 20, 200. The box at 200 starts a new row.
  expect(getComponentsOrder(page)).toEqual({ page: ['left', 'over', 'right', 'below'] })
  const stacked = [box('a', 0, 0), box('b', 0, 60, 100, 40), box('c', 0, 100)]
  // The first fragment has nothing before it and gets -1. Then a ends at 50 and b starts at 60, a
  // distance of 10; b ends at 100, exactly where c starts.
  expect(splitToFragments(stacked, 'y').map(({ distanceToPreviousFragment }) => distanceToPreviousFragment)).toEqual([
    -1, 10, 0,
  ])
  // The smallest frame around both boxes: x runs from 10 to 150 and y from 0 to 70.
  expect(getSnugLayout([box('a', 10, 20), box('b', 50, 0, 100, 30)])).toEqual({
    x: 10,
    y: 0,
    width: 140,
    height: 70,
    rotationInDegrees: 0,
  })
})

test('a site record can be created from the data of a rendered page', () => {
  const data = { document_data: { photo: { id: 'photo', type: 'Image' } } }
  const structure = { DESKTOP: { home: { id: 'home', components: [] } } }
  const site = packages['layout-utils'].createSiteData(
    {
      rendererModel: { siteInfo: {} },
      displayedPagesData: { home: { data, structure } },
      isMobileView: true,
      primaryPageNavigationInfo: { pageId: 'home' },
      browserFlags: { ios: true },
      pagesDataItemsMap: { far: { id: 'far' } },
    },
    undefined,
    true,
  ) as any
  // Queries work with and without the leading #, and items come from the displayed page as well as
  // from the map of other pages. An inherited name such as 'constructor' must give null.
  expect([site.getDataByQuery('#photo'), site.getDataByQuery('far'), site.getDataByQuery('constructor')]).toEqual([
    data.document_data.photo,
    { id: 'far' },
    null,
  ])
  const host = {
    getSiteData: () => site,
    getAllRenderedRootIds: () => ['home'],
    isSiteBusyIncludingTransition: () => false,
  }
  const api = warmupUtils.layoutAPI(host)
  // Set after the API was created, so the check of measureMap below passes only if the API reads
  // it from the site on access.
  site.measureMap = { width: {} }
  expect([api['getViewMode'](), api['siteWidth'], api['isMesh'], api['measureMap'], api['browserFlags']().ios]).toEqual(
    ['MOBILE', 320, false, { width: {} }, true],
  )
  // The record has just a DESKTOP structure without mobileComponents, but in the mobile view the
  // page still comes back with a list of them.
  const { structure: page } = warmupUtils.structuresDescription.getInner(site, () => null)
  expect(page).toMatchObject({ id: 'home', mobileComponents: [] })
})

test('packages learn which others a component needs, and how each is registered', () => {
  const { getPackagesForComponent, getPackagesToCallbacksForComponent, allPackages } = packages.coreUtils
  const type = 'wysiwyg.viewer.components.MatrixGallery'
  // The gallery needs a second package besides its own, for zooming. An unknown type gives an
  // empty list, even if its name is one that objects inherit.
  expect([getPackagesForComponent(type), getPackagesForComponent('constructor'), allPackages().at(-1)]).toEqual([
    ['matrixGallery', 'imageZoom'],
    [],
    'skins',
  ])
  const register = vi.fn()
  // The callback receives the loaded module and registers its parts under full component types.
  // The check allows further registrations by the same callback.
  getPackagesToCallbacksForComponent(type)['imageZoom']!({ mediaZoom: 'zoom' }, register, () => {})
  expect(register.mock.calls).toContainEqual(['wysiwyg.viewer.components.MediaZoom', 'zoom'])
})

test('countries have the prefixes and alphabets that forms ask for', () => {
  const { countries } = packages.coreUtils.countryCodes
  expect(Object.keys(countries)).toHaveLength(249)
  expect(countries['ISR']).toEqual({ countryName: 'Israel', characterSets: ['hebrew', 'arabic'], phoneCode: '+972' })
  // A prefix can contain a space and further digits, or be empty, so code that uses one must not
  // expect a plain number after the plus sign.
  expect([countries['SJM'], countries['MMR'], countries['CIV']].map(country => country?.phoneCode)).toEqual([
    '+47 79',
    '',
    '+225',
  ])
})

test('the styles of a page: each once, with those of its modes', () => {
  const { styleCollector } = packages.coreUtils
  const skins: Record<string, { skin: string }> = { red: { skin: 'Box' }, blue: { skin: 'Round' } }
  // The function fills this record instead of returning one.
  const collected = {}
  const child = { id: 'a', componentType: 'Photo', skin: 'wysiwyg.skins.Plain' }
  // Its styleId 'c' has no entry in skins, so the component's own skin is used, in shortened form.
  const drawing = {
    id: 'b',
    componentType: 'wysiwyg.viewer.components.svgshape.SvgShape',
    skin: 'svg.Cup',
    styleId: 'c',
  }
  const page = { id: 'p', componentType: 'Page', styleId: 'red', modes: { overrides: [{ styleId: 'blue' }] } }
  // The second child has the style 'red', which the page has already brought in. It adds nothing,
  // and the entry keeps the componentType of the page.
  styleCollector.collectStyleIdsFromFullStructure(
    { ...page, components: [child, { ...child, styleId: 'red' }, drawing] } as never,
    id => skins[id],
    { getDataByQuery: () => undefined },
    collected,
    'p',
  )
  expect(Object.values(collected)).toEqual([
    { skinName: 'Box', componentType: 'Page' },
    { skinName: 'Round', componentType: 'Page' },
    { skinName: 'wysiwyg.skins.Plain', componentType: 'Photo' },
    { skinName: shortenStyleId('svg.Cup'), componentType: drawing.componentType },
  ])
})

// Parts are compared as numbers, so 10 is more than 9, and missing parts count as 0. A part that
// is no number doesn't make a version lower, but a missing version is never enough.
test.each([
  ['1.10', '1.9', true],
  ['2', '2.0.0', true],
  ['1.0.a', '1', true],
  ['1.2', '1.2.1', false],
  [undefined, '1', false],
])('version %s is at least %s: %s', (version, other, expected) => {
  expect(packages.coreUtils.versionUtils.versionGreaterEqual(version, other)).toBe(expected)
})
