// Prints pages of the example site, and looks where things stand on paper.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, startHost } from '../../../dev-host'
import { type Part, page as pageOf } from '../../../dev-host/site/document'
import { siteOf } from '../../../dev-host/site/example'
import {
  background,
  button,
  image,
  mediaBox,
  openingPhoto,
  pageLink,
  photo,
  text,
  words,
} from '../../../dev-host/site/parts'
import { pots } from '../../../dev-host/site/pots'
import { workshop } from '../../../dev-host/site/workshop'
import { openLive, openPage, phone, serve } from '../../../tests/browser'

const site = exampleSite()
const recipe = site.lists!.collections['Posts']![0]!['mediaText'] as { text: string }
recipe.text = recipe.text.repeat(6)
// Long pages with what opens a picture and a popup, and little else.
site.pages['pots'] = pageOf(pots, [
  openingPhoto('plates.jpg', 'A table laid with plates', [0, 80, 540, 460], [20, 48, 280, 250], 'Plates', 'For soup.'),
  openingPhoto('cups.jpg', 'Cups in a row', [0, 600, 540, 460], [20, 348, 280, 250], 'Cups', 'For tea.'),
])
site.pages['workshop'] = pageOf(workshop, [
  button('See the next evenings', pageLink('evenings'), [0, 80, 210, 48], undefined),
])

interface Place {
  top: number
  bottom: number
}

let host: Host
beforeAll(async () => void (host = await startHost({ site, rendersPages: true })))
afterAll(() => host.close())

test.each([
  ['a list', '/courses', ['#courses-list', '#SITE_FOOTER']],
  ['a list in a grid', '/courses?layoutMechanism=mesh', ['#courses-list', '#SITE_FOOTER']],
  [
    'a long post with pictures',
    '/single-post/2019/11/08/the-kiln-has-a-new-door',
    ['#journal-single-post', '#journal-related-posts', '#SITE_FOOTER'],
  ],
])('on paper, nothing covers the end of %s', async (_, path, parts) => {
  const page = await openLive(host.address + path, {
    viewport: { width: 1440, height: 900 },
    until: 'document.fonts.status === "loaded"',
  })
  // The browser can say more than once that it prints. The last time, the sheets are laid out.
  const measured = await page.evaluateHandle(selectors => {
    const measure = () =>
      selectors.map(selector => {
        const { top, bottom } = document.querySelector(selector)!.getBoundingClientRect()
        return { top: Math.round(top), bottom: Math.round(bottom) }
      })
    const places: Record<'screen' | 'paper', Place[]> = { screen: measure(), paper: [] }
    matchMedia('print').addEventListener('change', ({ matches }) => void (matches && (places.paper = measure())))
    return places
  }, parts)
  await page.pdf({ format: 'A4' })
  const { screen, paper } = await measured.jsonValue()
  expect(paper[0]!.bottom).toBeGreaterThan(screen[0]!.bottom + 50)
  for (const [index, { top }] of paper.slice(1).entries()) expect(top).toBeGreaterThanOrEqual(paper[index]!.bottom)
})

test('an open popup is printed alone, and once', async () => {
  const page = await openLive(`${host.address}/workshop`)
  const sheets = async () => (await page.pdf({ format: 'A4' })).toString('latin1').match(/\/Type \/Page\b/g)?.length
  await page.getByText('See the next evenings').click()
  await page.getByRole('dialog').getByText('Thu 15 Oct').waitFor()
  expect(await sheets()).toBe(1)
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('dialog').waitFor({ state: 'detached' })
  expect(await sheets()).toBeGreaterThan(1)
})

test('an open picture is printed alone, and whole', async () => {
  const page = await openLive(`${host.address}/pots`, { viewport: { width: 1440, height: 900 } })
  await page.locator('#pots img').first().click()
  await page.locator('#imageZoomComp img').waitFor()
  const measured = await page.evaluateHandle(() => {
    const beyond: number[] = []
    matchMedia('print').addEventListener('change', ({ matches }) => {
      const { right } = document.querySelector('#imageZoomComp img')!.getBoundingClientRect()
      if (matches) beyond.push(right - document.documentElement.clientWidth)
    })
    return beyond
  })
  const sheets = (await page.pdf({ format: 'A4' })).toString('latin1').match(/\/Type \/Page\b/g)?.length
  expect(sheets).toBe(1)
  expect((await measured.jsonValue()).at(-1)).toBeLessThan(1)
})

test('the banner of free sites covers nothing of an open picture or popup on paper', async () => {
  const page = await openPage()
  for (const [path, opener, opened] of [
    ['/pots', '#pots img', '#imageZoomComp img'],
    ['/workshop', 'text=See the next evenings', '#POPUPS_ROOT'],
  ] as const) {
    await page.emulateMedia({ media: 'screen' })
    await page.goto(`${host.address + path}?freeSite=true`)
    await page.waitForFunction('window.APP_LOADED')
    await page.locator(opener).first().click()
    await page.locator(opened).first().waitFor()
    await page.emulateMedia({ media: 'print' })
    const gap = () =>
      page.evaluate(opened => {
        dispatchEvent(new Event('beforeprint'))
        const banner = document.getElementById('QUV_ADStop')!.getBoundingClientRect()
        return document.querySelector(opened)!.getBoundingClientRect().top - banner.bottom
      }, opened)
    // The code for printing comes after the first render.
    await expect.poll(gap).toBe(0)
  }
})

test('an open picture is printed from a phone, too', async () => {
  const page = await openLive(`${host.address}/pots`, phone)
  await page.locator('#pots img').first().tap()
  await page.locator('#imageZoomComp img').last().waitFor()
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')))
  await page.emulateMedia({ media: 'print' })
  expect(await page.locator('#imageZoomComp img').last().isVisible()).toBe(true)
})

test('a header and a footer that stay in the window are printed once, and cover nothing on the other sheets', async () => {
  const site = siteOf([text(words('bodyM', 'Open from ten to six'), [0, 0, 400, 30])])
  for (const part of site.pages['masterPage']!.structure.children!) {
    if (/^SITE_(HEADER|FOOTER)$/.test(part.id)) part.layout = { ...part.layout!, fixedPosition: true }
  }
  const own = await serve({ site })
  const page = await openLive(`${own.address}/?freeSite=true`)
  // How far they are from both ends of the page.
  const measured = await page.evaluateHandle(() => {
    const all: number[][] = []
    const boxOf = (id: string) => document.getElementById(id)!.getBoundingClientRect()
    matchMedia('print').addEventListener('change', ({ matches }) => {
      if (!matches) return
      const { top, bottom } = boxOf('masterPage')
      all.push([boxOf('SITE_HEADER').top - top, boxOf('SITE_FOOTER').bottom - bottom].map(Math.round))
    })
    return all
  })
  await page.evaluate(() => scrollTo(0, 500))
  // The code for printing comes after the first render.
  const print = async () => {
    await page.pdf({ format: 'A4' })
    return (await measured.jsonValue()).at(-1)
  }
  await expect.poll(print).toEqual([0, 0])

  // Pages of responsive sites have a header of their own. One that sticks would stand in the middle of a text.
  await page.evaluate(() => {
    const header = '<header id="sticky" style="position:sticky;top:0;height:50px"></header>'
    document.getElementById('PAGES_CONTAINER')!.insertAdjacentHTML('afterbegin', header)
    dispatchEvent(new Event('beforeprint'))
  })
  await page.emulateMedia({ media: 'print' })
  const topOf = (id: string) => page.evaluate(id => document.getElementById(id)!.getBoundingClientRect().top, id)
  expect(await topOf('sticky')).toBe(await topOf('PAGES_CONTAINER'))
})

test.each(['anchors', 'mesh'])(
  'what is pinned to the window covers no text on paper: words are printed once, pictures and buttons not (%s)',
  async mechanism => {
    const docked = { right: { px: 20 }, bottom: { px: 20 } }
    const pinned = { isFixed: true, docked }
    const site = siteOf([
      { ...photo('bowls.jpg', 'Bowls', [0, 0, 60, 60]), ...pinned, id: 'badge' },
      { ...text(words('bodyM', 'Closed in August'), [0, 0, 200, 60]), ...pinned, id: 'words' },
    ])
    const header = site.pages['masterPage']!.structure.children!.find(({ id }) => id === 'SITE_HEADER')!
    header.layout = { ...header.layout!, fixedPosition: true }
    const own = await serve({ site })
    const page = await openLive(`${own.address}/?freeSite=true&layoutMechanism=${mechanism}`)
    await page.locator('#QUV_ADS').waitFor()
    await page.emulateMedia({ media: 'print' })
    const looks = () =>
      page.evaluate(() => {
        dispatchEvent(new Event('beforeprint'))
        const looks = ['badge', 'words', 'QUV_ADS', 'SITE_HEADER'].map(id =>
          getComputedStyle(document.getElementById(id)!),
        )
        return looks.map(({ display, position }) => (display === 'none' ? display : position))
      })
    // The code for printing comes after the first render.
    await expect.poll(looks).toEqual(['none', 'absolute', 'absolute', 'absolute'])
  },
)

test('the picture behind the page says itself that it is behind: Firefox would cover all sheets but the first', async () => {
  const { address } = await serve({ site: siteOf([]) })
  const page = await openLive(address)
  await page.emulateMedia({ media: 'print' })
  const layer = page.locator('#SITE_BACKGROUNDcurrent')
  const look = () =>
    layer.evaluate(element => {
      const { position, zIndex, boxShadow } = getComputedStyle(element)
      return [position, zIndex, boxShadow]
    })
  // The code for pictures comes after the first render.
  await expect.poll(look).toEqual(['fixed', '-1', 'none'])
})

test('on responsive sites, photos fill their frames on paper, too', async () => {
  const site = siteOf([{ ...photo('bowls.jpg', 'Bowls', [0, 0, 640, 400]), id: 'bowls' }])
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } } }
  const own = await serve({ site, rendersPages: true })
  const page = await openLive(own.address, { viewport: { width: 1440, height: 900 } })
  await page.addStyleTag({ content: '#bowls{width:300px;height:200px}@media print{#bowls{width:500px;height:400px}}' })
  const measured = await page.evaluateHandle(() => {
    const all: number[][] = []
    matchMedia('print').addEventListener('change', ({ matches }) => {
      const { width, height } = document.querySelector('#bowls img')!.getBoundingClientRect()
      if (matches) all.push([width, height])
    })
    return all
  })
  // The code for printing comes after the first render.
  const print = async () => {
    await page.pdf({ format: 'A4' })
    return (await measured.jsonValue()).at(-1)
  }
  await expect.poll(print).toEqual([500, 400])
})

test('on responsive sites, too, what the style sheet pins to the window covers no text, and what sticks has its place', async () => {
  const part = (id: string) => ({ ...text(words('bodyM', id), [0, 0, 300, 60]), id })
  const site = siteOf([
    part('prices'),
    part('box'),
    { ...photo('bowls.jpg', 'Bowls', [0, 0, 60, 60]), id: 'badge' },
    part('drawer'),
  ])
  const html = `<style>#homeinlineContent > div { position: relative; height: 3000px }
    #homeinlineContent > #box { position: sticky; top: 50px; height: 60px }
    #homeinlineContent > :is(#badge, #drawer) { position: fixed; bottom: 0; height: 60px }
    #homeinlineContent > #drawer { visibility: hidden; left: 100% }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const own = await serve({ site })
  const page = await openLive(own.address)
  await page.emulateMedia({ media: 'print' })
  const looks = () =>
    page.evaluate(() => {
      dispatchEvent(new Event('beforeprint'))
      return ['box', 'badge', 'drawer'].map(id => {
        const { display, position } = getComputedStyle(document.getElementById(id)!)
        return display === 'none' ? display : position
      })
    })
  // The code for printing comes after the first render.
  await expect.poll(looks).toEqual(['relative', 'none', 'none'])
})

test('a photo or the picture behind a box stays in its frame at the end of a sheet', async () => {
  const rows = [0, 1, 2, 3, 4, 5].flatMap(at => {
    const place = [660, at * 420, 320, 400] as const
    return [
      photo('bowls.jpg', 'Bowls', [0, at * 420, 640, 400]),
      mediaBox(background('ink', 'bowls.jpg'), place, place, []),
    ]
  })
  const own = await serve({ site: siteOf(rows), rendersPages: true })
  const page = await openLive(own.address, { viewport: { width: 1440, height: 900 } })
  const measured = await page.evaluateHandle(() => {
    const all: number[][] = []
    const topOf = (element: Element) => element.getBoundingClientRect().top
    matchMedia('print').addEventListener('change', ({ matches }) => {
      const frames = [...document.querySelectorAll('[data-exact-height],[id$=backdropmediaimage]')]
      if (matches) all.push(frames.map(one => Math.round(topOf(one.querySelector('img')!) - topOf(one))))
    })
    return all
  })
  // The code for printing comes after the first render.
  const print = async () => {
    await page.pdf({ format: 'A4' })
    return (await measured.jsonValue()).at(-1)
  }
  await expect.poll(print).toEqual(rows.map(() => 0))
})

test('a page whose longest text begins further down begins on the first sheet', async () => {
  const long = words('bodyM', 'What the school asks of parents and pupils. '.repeat(600))
  const title = { ...text(words('page', 'Handbook'), [0, 30, 980, 80]), id: 'title' }
  const own = await serve({ site: siteOf([title, text(long, [0, 1800, 980, 900])]), rendersPages: true })
  const page = await openLive(own.address)
  const measured = await page.evaluateHandle(() => {
    const tops: number[] = []
    matchMedia('print').addEventListener('change', ({ matches }) => {
      // The code for printing comes after the first render.
      const isReady = document.querySelector('style[media=print]')
      if (matches && isReady) tops.push(document.getElementById('title')!.getBoundingClientRect().top)
    })
    return tops
  })
  const print = async () => {
    await page.pdf({ format: 'A4' })
    return (await measured.jsonValue()).at(-1)
  }
  await expect.poll(print).toBeLessThan(300)
})

test('what lay across a wide window is whole on paper: the cards of a list, and the pictures of a gallery', async () => {
  const across = { mobile: undefined, docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } } }
  const items = ['jug', 'cups', 'bowls', 'vases'].map(name => image(`${name}.jpg`, name))
  const cards: Part = {
    ...across,
    id: 'cards',
    style: 'repeater',
    box: [0, 0, 980, 320],
    data: { type: 'Repeater', items: ['one', 'two', 'three', 'four', 'five'] },
    properties: { type: 'CardsLayoutProperties', gap: { horizontal: 20, vertical: 20 } },
    parts: [{ id: 'card', style: 'repeaterCard', box: [0, 0, 300, 150], mobile: undefined, parts: [] }],
  }
  const parts: Part[] = [
    cards,
    {
      ...across,
      id: 'pictures',
      style: 'matrixGallery',
      box: [0, 340, 980, 200],
      data: { type: 'ImageList', items },
      properties: { type: 'GalleryProperties', numCols: 4, maxRows: 1, margin: 10 },
    },
    {
      ...across,
      id: 'slides',
      style: 'slideShow',
      box: [0, 560, 980, 300],
      data: { type: 'ImageList', items },
      properties: { type: 'GalleryProperties' },
    },
    { ...cards, id: 'others', box: [0, 880, 980, 150], parts: [{ ...cards.parts![0]!, id: 'other' }] },
    { ...text(words('bodyM', 'Open from ten to six'), [0, 1050, 400, 30]), id: 'below' },
  ]
  const own = await serve({ site: siteOf(parts), rendersPages: true })
  const page = await openLive(own.address, { viewport: { width: 1920, height: 900 } })
  const measured = await page.evaluateHandle(() => {
    const all: boolean[][] = []
    const boxOf = (selector: string) => [...document.querySelectorAll(selector)].at(-1)!.getBoundingClientRect()
    matchMedia('print').addEventListener('change', ({ matches }) => {
      const areCardsSeen = boxOf('[id^=card__]').bottom <= boxOf('#pictures').top
      const areOthersSeen = boxOf('[id^=other__]').bottom <= boxOf('#below').top
      const arePicturesSeen = boxOf('#pictures quv-image').right <= document.documentElement.clientWidth + 1
      const isSlideWide = boxOf('#slides quv-image').width > 0.95 * document.getElementById('slides')!.offsetWidth
      if (matches) all.push([areCardsSeen, areOthersSeen, arePicturesSeen, isSlideWide])
    })
    return all
  })
  // The code for printing comes after the first render.
  const print = async () => {
    await page.pdf({ format: 'A4' })
    return (await measured.jsonValue()).at(-1)
  }
  await expect.poll(print).toEqual([true, true, true, true])
})
