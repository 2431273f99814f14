// Checks which anchors are created for the components of a page.
import { expect, test } from 'vitest'
import type { ComponentLayout, StructureNode } from '../../page/records'
import { type AnchorsRequest, createAnchors, createChildrenAnchors, phoneRows } from './createAnchors'
import * as rows from './rows'

// Set by hand because createAnchors only holds an empty slot for this code. With the slot empty,
// applyGroupingAnchors would have no effect and the phone test would see plain anchors. The other
// tests don't set that flag, so the filled slot doesn't change them.
phoneRows.code = rows

const widget = (name: string) => `wysiwyg.viewer.components.${name}`
/**
 * A node written as a tree, with its children inside it instead of their ids.
 */
type Part = Partial<Omit<StructureNode, 'components'>> & { id: string; components?: Part[] }
/**
 * The id and layout come after `more`, so `more` can change the component type but not these two.
 * Extra layout fields go into the last argument, which can also override the four numbers.
 */
const box = (
  id: string,
  [x, y, width, height]: number[],
  more: Partial<Part> = {},
  layout: ComponentLayout = {},
): Part => ({
  componentType: widget('Box'),
  ...more,
  id,
  layout: { x, y, width, height, ...layout } as ComponentLayout,
})

/**
 * Turns the tree into a flat list in which each node names its children by id, the form that
 * createAnchors reads. Parts without children keep `components` undefined.
 */
const flatten = (part: Part): StructureNode[] => [
  { ...part, components: part.components?.map(({ id }) => id) } as StructureNode,
  ...(part.components ?? []).flatMap(flatten),
]
/**
 * Fields in `more` replace the defaults whole, so a row that gives flags gives all of them.
 */
const requestFor = (root: Part, more: Partial<AnchorsRequest> = {}): AnchorsRequest => {
  const nodes = Object.fromEntries(flatten(root).map(node => [node.id, node]))
  return { rootId: root.id, nodes, theme: {}, isMobileView: false, isTight: false, flags: {}, ...more }
}
/**
 * The page is 1000 high, so a component that ends at 250 has a distance of 750 to the bottom of
 * the page.
 */
const page = (components: Part[], more: Partial<Part> = {}): Part =>
  box('page', [0, 0, 980, 1000], { componentType: widget('Container'), ...more, components })

/**
 * How anchors are written in this test. "a > b 10!" is a locked distance of 10 from the bottom of a to the top of b.
 * "a ^ b" is the distance between the tops, "a = b" between the bottoms, and "a _ b" from the bottom of a to the bottom
 * of its parent b.
 */
const signs = { BOTTOM_TOP: '>', TOP_TOP: '^', BOTTOM_PARENT: '_', BOTTOM_BOTTOM: '=' }
/**
 * Flattens the lists of all pushing components into one, in the order in which they were created.
 * The designed values are left out of this notation and have a test of their own.
 */
const anchorsOf = (root: Part, more?: Partial<AnchorsRequest>) =>
  Object.values(createAnchors(requestFor(root, more))).flatMap(list =>
    list!.map(
      ({ type, fromComp, targetComponent, distance, locked }) =>
        `${fromComp} ${signs[type]} ${targetComponent} ${distance}${locked ? '!' : ''}`,
    ),
  )

const [left, right] = [box('left', [0, 0, 100, 100]), box('right', [200, 0, 100, 100])]
const text = { componentType: widget('WRichText') }

// Three rows traced: in the column, b ends at 110 + 100 = 210 and c begins at 300, so the distance
// is 90, which is not locked. The turned box of 200 by 100 rotates around its centre at y 150 and
// then reaches from 50 to 250, 10 above the low one. The ribbon leaves 1000 - 100 = 900, of which
// the skin takes 17. In the row with stored anchors, b has an empty list, which still counts as
// stored, so b does not stretch the page.
test.each<[claim: string, root: Part, expected: string[], request?: Partial<AnchorsRequest>]>([
  [
    'two components side by side push the one below them, and only the lowest one stretches the page',
    page([left, right, box('low', [0, 150, 300, 100])]),
    ['left > low 50!', 'right > low 50!', 'low _ page 750'],
  ],
  [
    'in a column, each component only pushes the next one',
    page([box('a', [0, 0, 100, 100]), box('c', [0, 300, 100, 100]), box('b', [0, 110, 100, 100])]),
    ['a > b 10!', 'c _ page 600', 'b > c 90'].sort(),
  ],
  [
    'a component that overlaps the upper half of another moves together with its top',
    page([box('photo', [0, 0, 300, 400]), box('caption', [50, 200, 100, 300])]),
    ['caption _ page 500', 'photo ^ caption 200!', 'photo _ page 600'],
  ],
  [
    'columns, fixed and docked components neither push nor are pushed',
    page([
      box('column', [0, 0, 100, 100], { componentType: widget('Column') }),
      box('fixed', [0, 0, 100, 100], {}, { fixedPosition: true }),
      box('docked', [0, 0, 100, 100], {}, { docked: { bottom: { px: 0 } } }),
      box('BACK_TO_TOP_BUTTON', [0, 0, 100, 100]),
      box('low', [0, 950, 100, 50]),
    ]),
    ['low _ page 0!'],
  ],
  [
    'stored anchors are used for components that can push',
    page([
      box(
        'a',
        [0, 0, 100, 100],
        {},
        { anchors: [{ type: 'BOTTOM_BOTTOM', fromComp: 'a', targetComponent: 'b', distance: 7, locked: true }] },
      ),
      box('b', [0, 100, 100, 100], {}, { anchors: [] }),
    ]),
    ['a = b 7!'],
  ],
  [
    'a rotated component pushes with the upright box around it',
    page([box('turned', [100, 100, 200, 100], {}, { rotationInDegrees: 90 }), box('low', [150, 260, 50, 50])]),
    ['turned > low 10!', 'low _ page 690'],
  ],
  [
    'a component also pushes what is not directly below it if rows push each other',
    page([left, box('low', [500, 150, 100, 100])]),
    ['left > low 50!', 'low _ page 750'],
    { flags: { pushRows: true } },
  ],
  [
    'in a repeater rows never push each other, and the repeater ends with its content',
    page([left, box('low', [500, 150, 100, 100])], { componentType: widget('Repeater') }),
    ['left _ page 0!', 'low _ page 0!'],
    { flags: { pushRows: true } },
  ],
  [
    'the border of a skin stays free, and so does the fold of a ribbon',
    page([left], { styleId: '#ribbon' }),
    ['left _ page 883'],
    {
      theme: {
        ribbon: {
          id: '',
          type: '',
          skin: 'wysiwyg.viewer.skins.area.RibbonAreaSkin',
          style: { properties: { els: '7' } },
        },
      },
    },
  ],
])('%s', (_, root, expected, request) => {
  // Sorted on both sides, because the order of anchors is no part of these claims.
  expect(anchorsOf(root, request).sort()).toEqual([...expected].sort())
})

test('on phones the components of a row push and are pushed together', () => {
  const request = { isMobileView: true, flags: { applyGroupingAnchors: true } }
  // With a gap of 10, a ends at 210 and b at 160, while low begins at 225; hence 15 and 65. With a
  // gap of 9, b reaches from 119 to 159, which gives the 841 to the bottom of the page.
  const rows = (gap: number) =>
    page([
      box('top', [0, 0, 320, 100]),
      box('a', [0, 100 + gap, 100, 100]),
      box('b', [200, 110 + gap, 100, 40]),
      box('low', [0, 215 + gap, 100, 100]),
    ])
  // Not sorted, so this also fixes the order of the anchors.
  expect(anchorsOf(rows(10), request)).toEqual([
    'top > a 10!',
    'top > b 20!',
    'a > low 15!',
    'b > low 65!',
    'low _ page 675',
  ])
  // Components with a smaller gap belong to the same row.
  expect(anchorsOf(rows(9), request)).toContain('b _ page 841')
})

test('all items of a repeater have the distances of its template', () => {
  // The part after the two underscores tells the copies apart. The text is 200 high and starts
  // below the title, so it ends beyond its item, which is 200 high too.
  const item = (id: string, gap: number) =>
    box(`item__${id}`, [0, 0, 300, 200], {
      components: [box(`title__${id}`, [0, 0, 300, 50], text), box(`text__${id}`, [0, 50 + gap, 300, 200], text)],
    })
  // The page helper names its node "page", so the repeater gets an id of its own before it is put
  // into another page. The two items are designed with different gaps to show which one wins.
  const repeater = page([item('one', 90), item('two', 20)], { componentType: widget('Repeater') })
  const anchors = anchorsOf(page([{ ...repeater, id: 'repeater' }]), { templates: { repeater: 'two' } })
  // In the item "two" the text ends at 70 + 200 = 270, 70 below the end of the item. The distance
  // is still 0, because a text in an item never gets a negative one.
  expect(anchors).toEqual(
    expect.arrayContaining(['title__one > text__one 20!', 'text__one _ item__one 0!', 'title__two > text__two 20!']),
  )
  // Item "one" must lose the distance of its own layout. It is written without a mark because a
  // distance of 90 would not be locked.
  expect(anchors).not.toContain('title__one > text__one 90')
})

/**
 * The type "Document" is what sends this node down the path for master pages. Its stored anchors
 * are set only when given, since even an empty list would be a stored one.
 */
const masterPage = (components: Part[], anchors?: unknown[]): Part =>
  box('masterPage', [0, 0, 980, 1200], { type: 'Document', components }, anchors && { anchors })
const section = (id: string, type: string, y: number, height: number, layout?: ComponentLayout) =>
  box(id, [0, y, 980, height], { componentType: widget(type) }, layout)
/**
 * Header, pages and footer leave a gap of 20 from 100 to 120 and none at 1000.
 */
const header = section('SITE_HEADER', 'HeaderContainer', 0, 100)
const pages = section('PAGES_CONTAINER', 'PagesContainer', 120, 880)
const footer = section('SITE_FOOTER', 'FooterContainer', 1000, 200)
/**
 * Lies in the gap between header and pages but reaches down to 160, over the top of the pages.
 */
const logo = box('logo', [0, 110, 50, 50])
/**
 * Begins at 50, above the bottom of the header at 100, so its own top can't give the distance to
 * the header.
 */
const overlapping = section('PAGES_CONTAINER', 'PagesContainer', 50, 950)
const toPages = {
  type: 'BOTTOM_TOP',
  fromComp: 'SITE_HEADER',
  targetComponent: 'PAGES_CONTAINER',
  distance: 30,
  locked: true,
}

// With overlapping pages, the expected 15 and 30 are the stored distances, not the -50 that the
// layouts would give. In the row for older sites the footer comes first, so the sections can't
// simply follow the order of the children. In the last row, logo keeps its anchor to the footer,
// 1000 - 160 = 840, although the sections themselves are chained anew.
test.each<[claim: string, root: Part, expected: string[], request?: Partial<AnchorsRequest>]>([
  [
    'the pages push the footer',
    masterPage([header, pages, footer]),
    ['SITE_HEADER > PAGES_CONTAINER 20!', 'PAGES_CONTAINER > SITE_FOOTER 0!', 'SITE_FOOTER _ masterPage 0!'],
  ],
  [
    'older sites have set gaps between header, pages and footer',
    masterPage([footer, header, pages, logo]),
    [
      'SITE_HEADER > logo 10!',
      'logo _ masterPage 0!',
      'SITE_HEADER > PAGES_CONTAINER 5!',
      'PAGES_CONTAINER > SITE_FOOTER 0!',
      'SITE_FOOTER _ masterPage 0!',
    ],
    { flags: { useDesktopSectionsLayout: true, headerPagesContainerLegacyGap: 5 } },
  ],
  [
    'if the pages overlap the header, the anchors of the master page give the distance',
    masterPage([header, overlapping, footer], [{ distance: 15 }]),
    ['SITE_HEADER > PAGES_CONTAINER 15!', 'PAGES_CONTAINER > SITE_FOOTER 0!', 'SITE_FOOTER _ masterPage 0!'],
  ],
  [
    'if the pages overlap the header, the anchors of the header can give the distance',
    masterPage([{ ...header, layout: { ...header.layout, anchors: [toPages] } }, overlapping, footer]),
    ['SITE_HEADER > PAGES_CONTAINER 30!', 'PAGES_CONTAINER > SITE_FOOTER 0!', 'SITE_FOOTER _ masterPage 0!'],
  ],
  ['on a landing page, only the pages have anchors', masterPage([overlapping]), ['PAGES_CONTAINER _ masterPage 0!']],
  [
    'on phones without gaps, sections follow each other directly',
    masterPage([header, section('region', 'SiteRegionContainer', 100, 20), pages, footer, logo]),
    [
      'SITE_HEADER > region 0!',
      'region > PAGES_CONTAINER 0!',
      'PAGES_CONTAINER > SITE_FOOTER 0!',
      'SITE_FOOTER _ masterPage 0!',
      'region ^ logo 10!',
      'logo ^ PAGES_CONTAINER 10!',
      'logo > SITE_FOOTER 840',
    ],
    { isMobileView: true, isTight: true },
  ],
])('master page: %s', (_, root, expected, request) => {
  expect(anchorsOf(root, request).sort()).toEqual([...expected].sort())
})

test('anchors from the pages have no designed position for the component that they push', () => {
  // The header's anchor holds the designed top of the pages, 120. The footer's top of 1000 is
  // replaced by 0, as it depends on the height of the page shown.
  const { PAGES_CONTAINER, SITE_HEADER } = createAnchors(requestFor(masterPage([header, pages, footer])))
  expect([SITE_HEADER![0]!.originalValue, PAGES_CONTAINER![0]!.originalValue]).toEqual([120, 0])
})
test('anchors can be created for the children of one component only', () => {
  // The outer box has a child as well, which must not appear, because this call stays on one
  // level. A component without children gives an empty record.
  const request = requestFor(page([box('outer', [0, 0, 100, 100], { components: [left] })]))
  expect([createChildrenAnchors('page', request), createChildrenAnchors('left', request)].map(Object.keys)).toEqual([
    ['outer'],
    [],
  ])
})
