// Checks how components move and grow when the content above or inside them grows.
import { groupBy } from 'es-toolkit'
import { expect, test, vi } from 'vitest'
import type { ComponentLayout, StructureNode } from '../../page/records'
import type { LayoutSite } from '../layouter'
import { type MeasureMap, startMeasures } from '../measures'
import type { Anchor } from './anchor'
import { createAnchors } from './createAnchors'
import { makeRoomEverywhere, type Room } from './makeRoom'

interface Part extends Partial<StructureNode> {
  layout: ComponentLayout
  /** The height that the browser measured, if it differs from the designed one. */
  drawn?: number
}
const part = (y: number, height: number, more: Partial<Part> = {}): Part => ({
  ...more,
  layout: { x: 0, y, width: 100, height, ...more.layout },
})
const anchor = (
  fromComp: string,
  type: Anchor['type'],
  targetComponent: string,
  distance: number,
  more: Partial<Anchor> = {},
): Anchor => ({ type, fromComp, targetComponent, distance, locked: true, originalValue: 0, ...more })
const loose = { locked: false }

type Found = { [K in keyof MeasureMap]?: MeasureMap[K] }
interface Setting {
  anchors?: readonly Anchor[]
  measures?: Found
  room?: Partial<Room>
  site?: Partial<LayoutSite>
}
/** Makes room on a page, and returns the top and height of each part. */
function layOut(
  parts: Record<string, Part>,
  { anchors = [], measures: found, room, site }: Setting = {},
  roots = ['page'],
) {
  const nodes = Object.fromEntries(
    Object.entries(parts).map(([id, { drawn, ...node }]) => [id, { componentType: '', ...node, id }]),
  )
  const measures = Object.assign(startMeasures(), found)
  for (const [id, { drawn, layout }] of Object.entries(parts)) measures.height[id] = drawn ?? layout.height
  const byPusher = groupBy(anchors, ({ fromComp }) => fromComp)
  const layoutSite = {
    primaryPageId: 'page',
    isMobileView: false,
    settings: {},
    item: () => null,
    node: (id: string) => nodes[id],
    anchors: () => byPusher,
    ...site,
  } as unknown as LayoutSite
  const decided = makeRoomEverywhere(
    roots.map(rootId => ({ rootId, measures, site: layoutSite, isMasterPageOnly: false, ...room })),
  )
  return {
    decided,
    places: Object.fromEntries(Object.keys(parts).map(id => [id, [measures.top[id], measures.height[id]]])),
  }
}
const page = (...components: string[]): Part => part(0, 100, { type: 'Page', components })

const grown = part(200, 50, { drawn: 120 })
const exact = [anchor('text', 'BOTTOM_TOP', 'low', 50)]
const level = [anchor('text', 'BOTTOM_BOTTOM', 'low', 0)]
const below = [anchor('text', 'BOTTOM_TOP', 'low', 50, { ...loose, originalValue: 300 })]
const two = { page: page('text', 'low'), text: part(200, 50), low: part(300, 40) }
const boxed = { page: page('box'), box: part(0, 300, { components: ['text'] }), text: part(20, 100) }
const inBox = (more: Partial<Anchor> = {}) => [
  anchor('text', 'BOTTOM_PARENT', 'box', 180, { originalValue: 300, ...more }),
]

test.each<[claim: string, parts: Record<string, Part>, setting: Setting, expected: Record<string, number[]>]>([
  ['a text that grows pushes the component below it', { ...two, text: grown }, { anchors: below }, { low: [330, 40] }],
  ['a component does not move above its designed place', two, { anchors: below }, { low: [300, 40] }],
  [
    'a locked component is not pushed',
    { ...two, text: grown },
    { anchors: below, room: { locked: { low: true } } },
    { low: [300, 40] },
  ],
  ['less than a pixel moves nothing', { ...two, text: part(200, 49.6) }, { anchors: exact }, { low: [300, 40] }],
  ['components move by whole pixels', { ...two, text: part(200, 52.7) }, { anchors: exact }, { low: [302, 40] }],
  [
    'if two components push, the larger distance counts',
    { ...two, page: page('text', 'other', 'low'), other: part(100, 100, { drawn: 400 }) },
    { anchors: [anchor('text', 'BOTTOM_TOP', 'low', 50), anchor('other', 'BOTTOM_TOP', 'low', 20)] },
    { low: [520, 40] },
  ],
  [
    'next to a locked distance, an unlocked one is only a minimum',
    { ...two, page: page('text', 'other', 'low'), other: part(210, 50, { drawn: 20 }) },
    { anchors: [...below, anchor('other', 'BOTTOM_TOP', 'low', 50)] },
    { low: [280, 40] },
  ],
  [
    'a component pushes from where it ends up, not from where it was in between',
    {
      page: page('top', 'strip', 'title', 'text', 'low'),
      top: part(0, 50),
      strip: part(500, 100),
      title: part(70, 20),
      text: part(80, 20),
      low: part(800, 50),
    },
    {
      anchors: [
        anchor('top', 'BOTTOM_TOP', 'strip', 450, { ...loose, originalValue: 500 }),
        anchor('title', 'BOTTOM_TOP', 'strip', 10),
        anchor('strip', 'BOTTOM_TOP', 'low', 200, loose),
        anchor('text', 'BOTTOM_TOP', 'low', 10),
      ],
      measures: { top: { strip: 60 } },
    },
    { strip: [100, 100], low: [210, 50] },
  ],
  [
    'a collapsed component leaves no gap',
    two,
    { anchors: exact, measures: { collapsed: { text: true } } },
    { low: [200, 40], text: [200, 0] },
  ],
  [
    'from below its container, a collapsed component stretches nothing',
    { ...boxed, text: part(350, 40) },
    { anchors: inBox({ distance: -90 }), measures: { collapsed: { text: true } } },
    { box: [0, 300] },
  ],
  ['a container keeps its designed height', boxed, { anchors: inBox(loose) }, { box: [0, 300] }],
  [
    'a container grows with its content',
    { ...boxed, text: part(20, 100, { drawn: 400 }) },
    { anchors: inBox(loose) },
    { box: [0, 430] },
  ],
  [
    'a container with a locked distance ends that far below its content',
    boxed,
    { anchors: inBox({ distance: 30 }), measures: { containerHeightMargin: { box: 7 } } },
    { box: [0, 157] },
  ],
  [
    'a container that can shrink is as high as its content',
    boxed,
    { anchors: inBox(loose), measures: { shrinkableContainer: { box: true } } },
    { box: [0, 120] },
  ],
  [
    'a container never gets lower than its minimum height',
    boxed,
    { anchors: inBox({ distance: 0 }), measures: { minHeight: { box: 250 } } },
    { box: [0, 250] },
  ],
  [
    'a rotated container keeps its height',
    { ...boxed, box: part(0, 300, { components: ['text'], layout: { rotationInDegrees: 30 } }) },
    { anchors: inBox() },
    { box: [0, 300] },
  ],
  [
    'a rotated component pushes with the upright box around it',
    { ...two, text: part(200, 20, { layout: { rotationInDegrees: 90 } }) },
    { anchors: exact },
    { text: [200, 20], low: [310, 40] },
  ],
  [
    'components side by side can keep their bottoms aligned',
    { ...two, low: part(180, 40) },
    { anchors: level },
    { low: [180, 70] },
  ],
  [
    'a box whose bottom followed a text stays as high as its own content when the text gets shorter',
    { page: page('text', 'box'), text: part(0, 50), box: part(0, 200, { components: ['inner'] }), inner: part(0, 80) },
    {
      anchors: [anchor('text', 'BOTTOM_BOTTOM', 'box', 0), anchor('inner', 'BOTTOM_PARENT', 'box', 0)],
      room: { only: new Set(['page', 'text']) },
    },
    { box: [0, 80] },
  ],
  [
    'a page can turn off the alignment of bottoms',
    { ...two, low: part(180, 40) },
    { anchors: level, site: { item: () => ({ id: '', type: 'Page', ignoreBottomBottomAnchors: true }) } },
    { low: [180, 40] },
  ],
  [
    'a page without anchors is as high as its content, without fixed components',
    { ...two, low: part(900, 40, { layout: { fixedPosition: true } }) },
    {},
    { page: [0, 250] },
  ],
  [
    'nothing moves on a page if only the master page is laid out',
    { ...two, text: part(200, 120) },
    { anchors: below, room: { isMasterPageOnly: true } },
    { low: [300, 40] },
  ],
])('%s', (_, parts, setting, expected) => {
  expect(layOut(parts, setting).places).toMatchObject(expected)
})

test('a growing text moves everything below it, in its container, on the page and on the master page', () => {
  const widget = (name: string) => ({ componentType: `wysiwyg.viewer.components.${name}` })
  const parts: Record<string, Part> = {
    masterPage: part(0, 1200, { type: 'Document', components: ['SITE_HEADER', 'PAGES_CONTAINER', 'SITE_FOOTER'] }),
    SITE_HEADER: part(0, 100, widget('HeaderContainer')),
    PAGES_CONTAINER: part(100, 900, { ...widget('PagesContainer'), components: ['SITE_PAGES'] }),
    SITE_PAGES: part(0, 900, { ...widget('PageGroup'), components: [] }),
    SITE_FOOTER: part(1000, 200, widget('FooterContainer')),
    page: part(0, 900, { type: 'Page', components: ['box', 'button'] }),
    box: part(0, 400, { components: ['text', 'link'] }),
    text: part(20, 200),
    link: part(240, 140),
    button: part(420, 480),
  }
  const nodes = Object.fromEntries(Object.entries(parts).map(([id, node]) => [id, { componentType: '', ...node, id }]))
  const anchorsOf = (rootId: string) =>
    createAnchors({ rootId, nodes, theme: {}, isMobileView: false, isTight: false, flags: {} })
  const setting = { site: { anchors: anchorsOf }, measures: { shrinkableContainer: { page: true } } }
  const roots = ['masterPage', 'page']
  const designed = Object.fromEntries(Object.entries(parts).map(([id, { layout }]) => [id, [layout.y, layout.height]]))
  expect(layOut(parts, setting, roots).places).toEqual(designed)

  const longer = { ...parts, text: { ...parts['text']!, drawn: 260 } }
  const only = new Set(['text', 'box', 'SITE_PAGES', 'PAGES_CONTAINER', ...roots])
  const { places, decided } = layOut(longer, { ...setting, room: { only } }, roots)
  expect(places).toEqual({
    ...designed,
    text: [20, 260],
    link: [300, 140],
    box: [0, 460],
    button: [480, 480],
    page: [0, 960],
    SITE_PAGES: [0, 960],
    PAGES_CONTAINER: [100, 960],
    SITE_FOOTER: [1060, 200],
    masterPage: [0, 1260],
  })
  expect(decided.sort()).toEqual([
    'PAGES_CONTAINER',
    'SITE_FOOTER',
    'SITE_PAGES',
    'box',
    'button',
    'link',
    'masterPage',
    'page',
    'text',
  ])
})

test('the pages are at least as high as the other components on the master page', () => {
  const parts = {
    masterPage: part(0, 1000, {
      type: 'Document',
      components: ['SITE_HEADER', 'PAGES_CONTAINER', 'aside', 'SITE_FOOTER'],
    }),
    SITE_HEADER: part(0, 100),
    PAGES_CONTAINER: part(100, 800, { components: ['SITE_PAGES'] }),
    SITE_PAGES: part(0, 800),
    aside: part(700, 500),
    SITE_FOOTER: part(920, 80),
    page: part(0, 800, { type: 'Page' }),
  }
  const settings = { useDesktopSectionsLayout: true, pagesToFooterGap: 20 }
  expect(layOut(parts, { site: { settings } }, ['masterPage', 'page']).places).toMatchObject({
    PAGES_CONTAINER: [100, 1080],
    SITE_PAGES: [0, 1080],
    page: [0, 1080],
    SITE_FOOTER: [1200, 80],
    masterPage: [0, 1280],
  })
})

test('anchors that form a circle are reported and move nothing', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { places } = layOut(two, {
    anchors: [anchor('text', 'BOTTOM_TOP', 'low', 50), anchor('low', 'BOTTOM_TOP', 'text', 50)],
  })
  expect(places).toMatchObject({ text: [200, 50], low: [300, 40] })
  expect(report).toHaveBeenCalledOnce()
})
