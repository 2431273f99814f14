// Checks the props of components: menus, links, styles, sizes, grids and behaviors.

import { expect, test } from 'vitest'
import { addDrawings } from '../../components/media/drawings'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import * as zoom from '../../features/zoom/late'
import * as features from '../../fesk-main/features'
import { EMPTY_SHAPE } from '../../helpers/markup/svg'
import type { DataItem, StructureNode } from '../../page/records'
import { siteFrom } from '../siteFrom'
import { testSite } from '../testSite'
import { addProps, loadOtherProps } from '.'

await loadOtherProps(features)

const item = (id: string, type: string, more: object = {}): [string, DataItem] => [id, { id, type, ...more }]
const page = (id: string, more: object = {}) => item(id, 'Page', { title: id, pageUriSEO: id, ...more })
const entry = (id: string, pageId: string, more: object = {}) => [
  item(id, 'BasicMenuItem', { label: id, isVisible: true, isVisibleMobile: true, link: `#to-${id}`, ...more }),
  item(`to-${id}`, 'PageLink', { pageId: `#${pageId}` }),
]

/** Creates a site with these components on the page "home". Each one gets the value of a single prop. */
function site(
  components: Record<string, Partial<StructureNode> & { asks: string }>,
  { data = {}, ...more }: { data?: Record<string, object> } & Record<string, unknown> = {},
) {
  const compClasses = Object.fromEntries(
    Object.entries(components).map(([id, { asks }]) => [
      id,
      componentClass(defineComponent({ propTypes: { value: { id: asks } } })),
    ]),
  )
  const nodes = Object.entries(components).map(([id, { asks: _, ...node }]) => [
    id,
    { id, componentType: id, metaData: { pageId: 'home' }, ...node },
  ])
  const model = {
    structure: Object.fromEntries(nodes),
    data: {
      document_data: Object.fromEntries([
        page('home'),
        page('shop'),
        page('cart'),
        page('dialog', { isPopup: true }),
        item('masterPage', 'Document', { mainPageId: 'home' }),
        ...Object.entries((data['document_data'] ?? {}) as Record<string, DataItem>),
      ]),
      ...Object.fromEntries(Object.entries(data).filter(([name]) => name !== 'document_data')),
    },
    compClasses,
    navigationInfos: { primaryPage: { pageId: 'home' } },
    rendererModel: { siteInfo: {}, runningExperiments: {}, urlFormatModel: { format: 'slash' } },
    viewerModel: { externalBaseUrl: 'https://bakery.example' },
    currentUrl: {
      full: 'https://bakery.example/',
      protocol: 'https:',
      host: 'bakery.example',
      path: '/',
      search: '',
      hash: '',
      query: {},
    },
    rootCompIds: [],
    rootStyleIds: [],
    isMobileView: false,
    ...more,
  }
  const instance = siteFrom(model)
  return (id: string) => instance.compProps[id]!['value'] as any
}

test('a menu contains the visible items, with their links and the current page selected', () => {
  const items = [
    item('CUSTOM_MAIN_MENU', 'CustomMenu', { items: ['#Start', '#Hidden', '#Shop'] }),
    ...entry('Start', 'home'),
    ...entry('Hidden', 'shop', { isVisible: false }),
    ...entry('Shop', 'shop', { items: ['#Cart'] }),
    ...entry('Cart', 'cart', { items: ['#Voucher'] }),
    ...entry('Voucher', 'cart'),
  ]
  const menu = site(
    { menu: { asks: 'Menu.menuItems' } },
    { data: { document_data: Object.fromEntries(items) } },
  )('menu')
  expect(menu.map((shown: any) => [shown.label, shown.isSelected, shown.link.render.href, shown.items.length])).toEqual(
    [
      ['Start', true, 'https://bakery.example', 0],
      ['Shop', false, 'https://bakery.example/shop', 1],
    ],
  )
  const [cart] = menu[1].items
  expect([cart, ...cart.items].map(shown => shown.link.render.href)).toEqual(
    Array(2).fill('https://bakery.example/cart'),
  )
})

test('links have an address, except for script addresses', () => {
  const links = {
    a: item('a', 'LinkableButton', {
      link: { id: 'x', type: 'ExternalLink', url: 'https://else.example', target: '_blank' },
    })[1],
    b: item('b', 'LinkableButton', { link: { id: 'y', type: 'ExternalLink', url: 'javascript:alert(1)' } })[1],
    c: item('c', 'LinkableButton', { label: 'call me@bakery.example' })[1],
  }
  const ask = (id: string, asks: string) => ({ asks, dataQuery: `#${id}` })
  const props = site(
    { a: ask('a', 'SiteButton.link'), b: ask('b', 'SiteButton.link'), c: ask('c', 'SiteButton.impliedLink') },
    { data: { document_data: links } },
  )
  expect(props('a')).toMatchObject({ href: 'https://else.example', rel: 'nofollow noopener' })
  expect(props('b')).toEqual({})
  expect(props('c')).toMatchObject({ href: 'mailto:me@bakery.example' })
})

test('components get their designed place, and other pages are hidden', () => {
  const layout = { x: 10, y: 20, width: 300, height: 100 }
  const props = site({
    box: { asks: 'Component.style', layout },
    home: { asks: 'Component.style', type: 'Page', layout, metaData: { pageId: 'home' } },
    shop: { asks: 'Component.style', type: 'Page', layout, metaData: { pageId: 'shop' } },
    masterPage: { asks: 'Component.style', layout, components: ['box'] },
  })
  expect(props('masterPage')).toMatchObject({ position: 'static', height: 120 })
  expect(props('box')).toEqual({ position: 'absolute', left: 10, top: 20, width: 300, height: 100 })
  expect([props('home').width, props('home').display, props('shop').display]).toEqual(['100%', undefined, 'none'])
})

test('a design becomes CSS for the border, the corners and the shadow', () => {
  const px = (value: number) => ({ value, unit: 'px' })
  const red = { red: 255, green: 0, blue: 0, alpha: 1 }
  const cssStyle = {
    cssBorder: { width: { top: px(1), right: px(2) }, style: { top: 'solid' }, color: { top: red } },
    cssBorderRadius: { topRight: px(0), topLeft: px(5) },
    cssBoxShadow: [{ inset: true, offsetX: px(2), offsetY: px(3), blurRadius: px(4), spreadRadius: px(0), color: red }],
  }
  const data = { design_data: Object.fromEntries([item('d', 'MediaContainerDesignData', { cssStyle })]) }
  expect(site({ box: { asks: 'CompDesign.containerStyle', designQuery: '#d' } }, { data })('box')).toEqual({
    borderWidth: '1px 2px',
    borderStyle: 'solid',
    borderColor: 'rgba(255, 0, 0, 1)',
    borderRadius: '5px 0',
    boxShadow: 'inset 2px 3px 4px 0 rgba(255, 0, 0, 1)',
    overflow: 'hidden',
    isolation: 'isolate',
  })
})

test('a shape that cuts a photo has no margin, an upload grows with the photo, and an empty shape does not cut', () => {
  addDrawings()
  const shape = (content: string, svgType = 'shape') => ({
    content,
    info: { svgType, viewBox: '0 0 200 200', bbox: '50 50 100 100' },
    boxBoundaries: {},
  })
  const cut = (id: string) => item(id, 'Image', { crop: { svgId: id } })
  const props = site(
    {
      star: { asks: 'VectorImage.svgStringFromCropData', dataQuery: '#star' },
      upload: { asks: 'VectorImage.svgStringFromCropData', dataQuery: '#upload' },
      lost: { asks: 'VectorImage.svgStringFromCropData', dataQuery: '#lost' },
    },
    {
      data: { document_data: Object.fromEntries(['star', 'upload', 'lost'].map(cut)) },
      VectorImageAspect: {
        svgShapes: {
          star: shape('<svg viewBox="0 0 200 200"><g></g></svg>'),
          upload: shape('<svg width="200" height="200"></svg>', 'ugc'),
          lost: shape(EMPTY_SHAPE),
        },
      },
    },
  )
  expect([props('star'), props('upload'), props('lost')]).toEqual([
    '<svg viewBox="50 50 100 100"><g></g></svg>',
    '<svg viewBox="0 0 200 200" width="200" height="200"></svg>',
    '',
  ])
})

test('the size of a docked component follows from its parent', () => {
  const px = (amount: number) => ({ px: amount })
  const full = { docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } }, x: 0, y: 50, width: 980, height: 200 }
  const asks = 'Component.dimensions'
  const props = site(
    {
      home: { asks, layout: { x: 0, y: 0, width: 980, height: 600 } },
      strip: { asks, parent: 'home', layout: full },
      inner: {
        asks,
        parent: 'strip',
        layout: { docked: { left: px(10), right: px(30), vCenter: px(0) }, height: 100 },
      },
      square: {
        asks,
        parent: 'home',
        layout: { docked: { right: { pct: 10 }, bottom: px(5) }, width: 100, aspectRatio: 0.5 },
      },
    },
    {
      ScreenDimensionsAspect: {
        dimensions: { windowSize: { width: 1280, height: 700 }, innerDimensions: { width: 1280, height: 700 } },
      },
    },
  )
  expect(props('strip')).toEqual({ x: -150, y: 50, width: 1280, height: 200 })
  expect(props('inner')).toEqual({ x: 10, y: 50, width: 1240, height: 100 })
  expect(props('square')).toEqual({ x: 782, y: 545, width: 100, height: 50 })
})

test("a grid's parameters come from the server, or else from the children's designed places", () => {
  const asks = 'Component.meshParams'
  const child = { asks, layout: { x: 5, y: 6, fixedPosition: true, docked: { left: { px: 0 } } } }
  const props = site(
    { known: { asks, layout: {}, components: ['child'] }, layer: { asks, components: ['child'] }, child },
    { renderFlags: { layoutMechanism: 'mesh' }, meshResults: { known: { rows: 2 } } },
  )
  expect(props('known')).toEqual({ rows: 2, components: [{ id: 'child', isFixed: true, docked: { left: { px: 0 } } }] })
  expect(props('layer')).toMatchObject({
    id: 'layer',
    components: [{ id: 'child', left: 5, top: 6, isFixed: true, absolute: false }],
  })
})

test('a behavior in a repeater affects the component in the same item', () => {
  const stored = [{ action: { name: 'click', sourceId: 'button' }, behavior: { name: 'FadeOut', targetId: 'picture' } }]
  const Button = componentClass(
    defineComponent({ propTypes: { actions: { id: 'Component.compActions' }, act: { id: 'Behaviors.handleAction' } } }),
  )
  const viewer = testSite({
    nodes: {
      list: { componentType: 'wysiwyg.viewer.components.Repeater', dataQuery: '#list', components: ['card'] },
      card: { parent: 'list', components: ['button', 'picture'] },
      button: { parent: 'card', componentType: 'Button', behaviorQuery: '#stored' },
      picture: { parent: 'card' },
    },
    data: {
      document_data: { list: { type: 'Repeater', items: ['a', 'b'] } },
      behaviors_data: { stored: { type: 'ObsoleteBehaviorsList', items: JSON.stringify(stored) } },
    },
    compClasses: { Button, Box: Button, 'wysiwyg.viewer.components.Repeater': Button },
    BehaviorsAspect: { behaviorsToExecute: {} },
  })
  const { actions, act } = viewer.compProps['button__b'] as any
  act(actions.click, {})
  expect(Object.values(viewer.$model['BehaviorsAspect'].behaviorsToExecute)).toMatchObject([
    { targetId: 'picture__b', compId: 'button__b' },
  ])
})

test('opening a zoomed picture does not compute the props of other components again', () => {
  const runs: string[] = []
  addProps({ siteProps: {}, componentProps: { probe: id => void runs.push(id) } })
  const Probe = componentClass(defineComponent({ propTypes: { value: { id: 'probe' } } }))
  const site = testSite({
    nodes: { text: { componentType: 'Probe' } },
    compClasses: { Probe, 'wysiwyg.components.imageZoom': Probe },
  })
  site.setPart('NonPageItemZoomAspect', zoom)
  expect([Object.keys(site.render), runs]).toEqual([['text'], ['text']])
  site.setNonPageItemZoom({ image: { id: 'a', type: 'Image' }, galleryData: [] })
  expect([Object.keys(site.render), runs]).toEqual([
    ['text', 'imageZoomComp'],
    ['text', 'imageZoomComp'],
  ])
})
