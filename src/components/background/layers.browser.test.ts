import { expect, test } from 'vitest'
import type { Item } from '../../../dev-host/site/document'
import { siteOf } from '../../../dev-host/site/example'
import { background, columnsStrip, mediaBox, text, words } from '../../../dev-host/site/parts'
import { openLive, openPage, phone, serve, takeConsole } from '../../../tests/browser'

const vases = (picture: object, look = {}): Item => {
  const { mediaRef, ...back } = background('ink', 'vases.jpg')
  return { ...back, ...look, mediaRef: { ...(mediaRef as object), alt: 'Three vases', ...picture } }
}
const box = (id: string, top: number, back: Item) => {
  const place = [0, top, 280, 140] as const
  return { ...mediaBox(back, place, place, [text(words('bodyL', 'Vases', { color: 'white' }), place)]), id }
}
const column = { width: 980, mobileHeight: 100, parts: [] }
const site = siteOf([
  { ...columnsStrip([0, 200], 0, vases({ focalPoint: { x: 90, y: 50 } }), [column]), id: 'strip' },
  box('cut', 200, vases({ crop: { x: 100, y: 50, width: 700, height: 500 } })),
  box('tiled', 350, vases({}, { fittingType: 'tile' })),
  box('whole', 500, vases({}, { fittingType: 'fit', alignType: 'left' })),
  box('gone', 650, vases({ uri: 'gone.jpg' })),
])

test.each([
  ['that the server has drawn', '/', {}],
  ['on a phone', '/', phone],
  ['that the browser draws', '/?clientSideRender=true', phone],
])(
  'a picture behind a text %s has a description, and shows the part that its owner has named',
  async (_, path, device) => {
    const { address } = await serve({ site, rendersPages: true })
    const page = await openLive(address + path, device)
    const addressIn = (id: string) =>
      page.locator(`#${id} img`).evaluate((img: HTMLImageElement) => (img.naturalWidth ? img.src : ''))
    await expect.poll(() => addressIn('strip')).toContain(',fp_0.90_0.50')
    // A small picture needs no better quality than a small photo.
    await expect.poll(() => addressIn('cut')).toMatch(/crop\/x_100,y_50,w_700,h_500\/.*,q_80/)
    expect(await page.getByRole('img', { name: 'Three vases' }).count()).toBe(4)
    await expect.poll(() => addressIn('whole')).toContain('vases')
    // It leaves room beside it, which is at the right.
    expect(await page.locator('#whole img').getAttribute('style')).toContain('object-position: left')
    expect(await page.locator('#tiled quv-bg-image').getAttribute('style')).toContain('repeat')
    // The colour behind a picture that doesn't come is what the text was made for.
    const note = () => page.locator('#gone img').evaluate(img => getComputedStyle(img, '::before').visibility)
    await expect.poll(note).toBe('hidden')
    takeConsole()
  },
)

test('without scripts, a picture behind a text has no sign over it that one is missing', async () => {
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto((await serve({ site, rendersPages: true })).address)
  const look = await page.locator('#cut img').evaluate(img => {
    const behind = getComputedStyle(img.closest('quv-image')!).backgroundImage
    return [behind.includes('vases.jpg'), getComputedStyle(img).opacity]
  })
  expect(look).toEqual([true, '0'])
  // One of the pictures is missing.
  takeConsole()
})

test('on paper, a picture fills its narrower strip, and a text over one keeps its colour', async () => {
  const page = await openLive((await serve({ site })).address)
  const measured = await page.evaluateHandle(() => {
    const all: (string | number)[][] = []
    // The browser can say more than once that it prints. The last time, the sheets are laid out.
    matchMedia('print').addEventListener('change', ({ matches }) => {
      const [strip, picture] = ['#strip', '#strip img'].map(
        one => document.querySelector<HTMLElement>(one)!.offsetWidth,
      )
      const inks = ['cut', 'tiled'].map(id => getComputedStyle(document.querySelector(`#${id} p`)!).printColorAdjust)
      if (matches) all.push([strip! - picture!, ...inks])
    })
    return all
  })
  // The code for printing comes after the first render.
  const print = async () => {
    await page.pdf()
    return (await measured.jsonValue()).at(-1)
  }
  await expect.poll(print).toEqual([0, 'exact', 'economy'])
  takeConsole()
})

test('a picture that moves with the scroll fills its box, also where that has round corners or a stored speed', async () => {
  const corners = Object.fromEntries(
    ['topLeft', 'topRight', 'bottomRight', 'bottomLeft'].map(corner => [corner, { value: 20, unit: 'px' }]),
  )
  const effects = ['BgExpand', 'BgParallax', 'BgReveal', 'BgZoomIn', 'BgFake3D', 'BgPanLeft']
  const boxes = effects.map((name, at) => {
    const { design, ...rest } = box(name, 600 + at * 150, vases({}))
    const round = { ...design!, cssStyle: { cssBorderRadius: corners } }
    const entrance = { action: 'bgScrub' as const, name, duration: 1, params: { speedFactor: 0.6 } }
    return { ...rest, design: round, entrance }
  })
  const page = await openLive((await serve({ site: siteOf(boxes) })).address, {
    until: 'feskInstance.$model.parts.AnimationAspect',
  })
  await page.evaluate(() => scrollTo(0, 500))
  const gaps = () =>
    page.evaluate(
      ids =>
        ids.filter(id => {
          const [picture, around] = [`${id}backdropmedia`, id].map(one =>
            document.getElementById(one)!.getBoundingClientRect(),
          )
          const { left, right, top, bottom } = picture!
          return left > around!.left || right < around!.right || top > around!.top || bottom < around!.bottom
        }),
      effects,
    )
  await expect.poll(gaps).toEqual([])
})

test('a picture that turns with the scroll also fills the corners of a narrow box', async () => {
  const narrow = {
    ...mediaBox(vases({}), [0, 900, 140, 600], [0, 900, 140, 600], []),
    id: 'narrow',
    entrance: { action: 'bgScrub' as const, name: 'BgRotate', duration: 1 },
  }
  const page = await openLive((await serve({ site: siteOf([narrow]) })).address, {
    until: 'feskInstance.$model.parts.AnimationAspect',
  })
  const inCorner = () =>
    page.evaluate(() => {
      const { left, top } = document.getElementById('narrow')!.getBoundingClientRect()
      scrollBy(0, top - 600)
      return document.elementsFromPoint(left + 5, 605).map(({ id }) => id)
    })
  await expect.poll(inCorner).toContain('narrowbackdropmedia')
})

test('a picture that moves behind its strip comes before the strip does, but after the page', async () => {
  const strip = {
    ...columnsStrip([3000, 400], 3000, background('ink', 'jug.jpg'), []),
    entrance: { action: 'bgScrub' as const, name: 'BgParallax', duration: 1 },
  }
  const { address } = await serve({ site: siteOf([strip]), rendersPages: true })
  // A picture that the browser knows from another test doesn't wait.
  const page = await openLive(address, { isFirstVisit: true })
  const isLate = () =>
    page.evaluate(() => {
      const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
      const request = performance.getEntriesByType('resource').find(({ name }) => name.includes('jug.jpg'))
      return request && request.startTime >= visit!.loadEventStart
    })
  await expect.poll(isLate).toBe(true)
})
