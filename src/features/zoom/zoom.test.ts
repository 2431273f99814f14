import { expect, test, vi } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore'
import { testSite } from '../../view-model/testSite'
import * as zoom from './late'
import { zoomSizes } from './sizes'
import { draggedTo, restAfter } from './stage'

/** In repeaters, ids hold the key of their entry. */
const GALLERY = 'gallery__tea: for 2'
const photos = ['a', 'b', 'c'].map(id => ({ id, type: 'Image', title: `Photo ${id}` }))

function openSite() {
  const navigateTo = vi.fn()
  const Zoom = componentClass(defineComponent({}))
  const site = testSite({
    nodes: {
      aspects: { components: ['aspectCompsContainer'] },
      row: { dataQuery: `#${GALLERY}`, propertyQuery: '#p1' },
    },
    data: {
      document_data: {
        ...Object.fromEntries(photos.map(photo => [photo.id, photo])),
        [GALLERY]: { type: 'ImageList', items: ['#a', '#b'] },
      },
      component_properties: { p1: { goToLinkText: 'See the jug' } },
    },
    compClasses: { Box: Zoom, ASPECT_COMPS_CONTAINER: Zoom, 'wysiwyg.components.imageZoom': Zoom },
    library: { navigateTo },
  })
  site.setPart('NonPageItemZoomAspect', zoom)
  const pageItemAdditionalData = `galleryId:#${GALLERY} propertyQuery:p1`
  const open = (pageItemId: string) =>
    site.setRootNavigationInfos({
      primaryPage: { pageId: 'home', imageZoom: true, pageItemId, pageItemAdditionalData, restoreScrollTo: 9 },
    })
  const items = () => site.$read(zoom.zoomProps).items.map(({ id }) => id)
  return { site, navigateTo, open, items, shown: () => site.structure['imageZoomComp'] }
}

test('the picture that the address names opens over the page, and goes with it', () => {
  const { site, open, shown, items } = openSite()
  expect(shown()).toBeUndefined()
  open('a')
  expect(shown()).toMatchObject({ parent: 'aspectCompsContainer', dataQuery: 'a', propertyQuery: 'p1' })
  expect(site.structure['aspectCompsContainer']!.components).toContain('imageZoomComp')
  expect(items()).toEqual(['a', 'b'])
  expect(site.$read(zoom.zoomProps).linkText()).toBe('See the jug')
  open('c')
  expect(items(), 'one that its gallery does not list stands alone').toEqual(['c'])
  site.setRootNavigationInfos({ primaryPage: { pageId: 'home', imageZoom: true, pageItemId: 'b' } })
  expect(items(), 'a shared address names no gallery').toEqual(['a', 'b'])
  expect(site.$read(zoom.zoomProps).linkText()).toBe('See the jug')
  site.setRootNavigationInfos({ primaryPage: { pageId: 'home' } })
  expect(shown()).toBeUndefined()
})

test('the next picture takes the place of this one in the history, and closing leads to the page as it is', () => {
  const { site, open, navigateTo } = openSite()
  open('a')
  const { showItem, closeZoom } = site.$read(zoom.zoomProps)
  showItem(photos[1] as never)
  expect(navigateTo.mock.lastCall).toMatchObject([
    { pageId: 'home', imageZoom: true, pageItemId: 'b', replaceHistory: true },
  ])
  closeZoom()
  expect(navigateTo.mock.lastCall).toEqual([{ pageId: 'home', replaceHistory: true }])
})

test('a picture of no page needs its list, and has no address', () => {
  const { site, shown, items, navigateTo } = openSite()
  for (const args of [[{ id: 'v', type: 'QuvVideo' }, []], [photos[0]], []] as const) {
    expect(() => site.$call('setNonPageItemZoom', ...(args as []))).toThrow('only with (imageData, galleryData)')
  }
  site.$call('setNonPageItemZoom', photos[0] as never, photos as never)
  expect(shown()).toMatchObject({ skin: 'wysiwyg.skins.ImageZoomSkin' })
  expect(items()).toEqual(['a', 'b', 'c'])
  const { showItem, closeZoom } = site.$read(zoom.zoomProps)
  showItem(photos[2] as never)
  expect(site.$model.NonPageItemZoomAspect.nonPageItemZoom).toMatchObject({ image: photos[2] })
  closeZoom()
  expect([shown(), navigateTo.mock.calls]).toEqual([undefined, []])
})

const screen = { width: 1000, height: 700 }
const free = { width: 200, height: 100 }
test.each([
  ['a large one fits beside the buttons', { width: 1600, height: 800 }, 0, [800, 400], [800, 400, 150, 100]],
  ['a small one keeps its size', { width: 300, height: 200 }, 0, [300, 200], [300, 200, 250, 350]],
  [
    'a cropped one has the shape of what is left of it',
    { width: 1600, height: 800, crop: { width: 400, height: 800 } },
    0,
    [300, 600],
    [300, 600, 50, 350],
  ],
  [
    'texts take their room, and stay readable below a narrow one',
    { width: 500, height: 1000 },
    100,
    [250, 500],
    [500, 600, 50, 250],
  ],
  ['long texts leave it half of the height', { width: 600, height: 600 }, 900, [300, 300], [500, 1200, 50, 250]],
])('%s', (_, picture, textHeight, fitted, place) => {
  const { picture: size, box } = zoomSizes(picture, screen, free, textHeight)
  expect([
    [size.width, size.height],
    [box.width, box.height, box.marginTop, box.marginLeft],
  ]).toEqual([fitted, place])
})

test('in a low window, the picture comes before its texts', () => {
  const { picture } = zoomSizes(
    { width: 600, height: 600 },
    { width: 400, height: 230 },
    { width: 84, height: 90 },
    110,
  )
  expect(picture.height).toBe(140)
})

const alone = { hasPrevious: false, hasNext: false }
const between = { hasPrevious: true, hasNext: true }
test.each([
  ['a fifth of the screen leads nowhere', 0.2, between, 0],
  ['more of it leads back', 0.21, between, -1],
  ['or on', -0.21, between, 1],
  ['at the end it gives way and returns', -0.9, alone, 0],
])('a swipe: %s', (_, distance, neighbours, step) => {
  expect(restAfter(draggedTo(distance, neighbours)).step).toBe(step)
})
