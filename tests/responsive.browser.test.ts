// Responsive sites have one structure for all widths, and the browser lays it out by the service's style sheet.
import { expect, onTestFinished, test } from 'vitest'
import { exampleSite, siteOf, startHost } from '../dev-host'
import { image, openingPhoto, text as textPart, words } from '../dev-host/site/parts'
import type { FeskInstance } from '../src/view-model'
import { openPage, phone } from './browser'

declare const feskInstance: FeskInstance

test('on phones, a photo fills its frame from the first moment, and opens in the size of the screen', async () => {
  const photo = openingPhoto('jug.jpg', 'A jug', [0, 500, 90, 90], [0, 500, 90, 90], 'The tall jug', 'For water.')
  const site = siteOf([{ ...photo, id: 'jug', style: 'photo' }])
  const html = '<style>#jug { position: relative; width: 300px; height: 300px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  for (const javaScriptEnabled of [false, true]) {
    const page = await openPage({ ...phone, javaScriptEnabled })
    await page.goto(host.address)
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    const picture = page.locator('#jug quv-image')
    expect(await picture.boundingBox()).toEqual({ x: 0, y: 0, width: 300, height: 300 })
    if (!javaScriptEnabled) continue
    await picture.tap()
    const title = page.locator('[role=dialog]').getByText('The tall jug').first()
    await title.waitFor()
    expect((await title.boundingBox())!.height).toBeLessThan(30)
  }
})

test('before any code has come, a picture fills its frame, whatever surrounds it', async () => {
  const jug = openingPhoto('jug.jpg', 'A jug', [0, 0, 90, 90], [0, 0, 90, 90], '', '')
  const whole = { ...jug, id: 'whole', properties: { ...jug.properties!, displayMode: 'fitWidthStrict' } }
  const site = siteOf([{ ...jug, id: 'jug' }, whole])
  const html = '<style>#jug, #whole { position: relative; width: 300px; height: 200px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  const page = await openPage({ ...phone, javaScriptEnabled: false })
  await page.goto(host.address)
  expect(await page.locator('#jug img').boundingBox()).toEqual({ x: 0, y: 0, width: 300, height: 200 })
  // Those that are shown whole aren't cropped meanwhile.
  const early = page.locator('#whole img')
  expect(await early.evaluate(picture => getComputedStyle(picture).objectFit)).toBe('contain')
  expect(await early.getAttribute('src')).toContain('jug.jpg')
})

test('galleries fill the size that the style sheet gives them, or have a shape of their own', async () => {
  const items = ['jug', 'cups', 'bowls', 'vases'].map(name => image(`${name}.jpg`, name))
  const gallery = (style: 'matrixGallery' | 'gridGallery' | 'slideShow' | 'sliderGallery') => ({
    id: style,
    style,
    box: [0, 0, 100, 100] as const,
    mobile: undefined,
    data: { type: 'ImageList', items },
    properties: { type: 'GalleryProperties', numCols: 2, maxRows: 1, margin: 10, aspectRatio: 1 },
  })
  const site = siteOf((['matrixGallery', 'gridGallery', 'slideShow', 'sliderGallery'] as const).map(gallery))
  const html = `<style>#homeinlineContent > div { position: relative; width: 300px }
    #matrixGallery, #gridGallery, #sliderGallery { height: 200px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  // The server doesn't know the size. Until the browser has measured it, no small pictures stand in a corner.
  const early = await openPage({ ...phone, javaScriptEnabled: false })
  await early.goto(host.address)
  expect(await early.locator('quv-image').count()).toBeGreaterThan(0)
  expect(await early.locator('quv-image').filter({ visible: true }).count()).toBe(0)
  const page = await openPage(phone)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const boxes = () =>
    page.evaluate(() =>
      ['matrixGallery', 'gridGallery', 'slideShow', 'sliderGallery'].map(id => {
        const gallery = document.getElementById(id)!
        const { left } = gallery.getBoundingClientRect()
        const seen = [...gallery.querySelectorAll('quv-image')].filter(it =>
          it.checkVisibility({ visibilityProperty: true }),
        )
        const pictures = seen.map(picture => picture.getBoundingClientRect())
        const shown = pictures.filter(({ width, height }) => width > 80 && height > 80)
        return [gallery.offsetHeight, new Set(shown.map(box => Math.round(box.left - left))).size]
      }),
    )
  await expect.poll(boxes).toEqual([
    [200, 2],
    [200, 2],
    [150, 1],
    [200, 4],
  ])
  await page.locator('#matrixGalleryshowMore').tap()
  await expect.poll(async () => (await boxes())[0]![0]).toBeGreaterThan(300)
  // When a phone is turned, the galleries are narrow before their pictures are. A wider page would lose its place.
  const [pageWidth, windowWidth] = await page.evaluate(() => {
    for (const { style } of document.querySelectorAll<HTMLElement>('#homeinlineContent > div'))
      Object.assign(style, { width: '50px', marginLeft: 'calc(100vw - 50px)' })
    return [document.documentElement.scrollWidth, document.documentElement.clientWidth]
  })
  expect(pageWidth).toBe(windowWidth)
})

test('a gallery without a set height becomes higher by more rows, and no wider', async () => {
  const site = siteOf([
    {
      id: 'pots',
      style: 'matrixGallery',
      box: [0, 0, 100, 100],
      mobile: undefined,
      data: { type: 'ImageList', items: ['jug', 'cups', 'bowls', 'vases'].map(name => image(`${name}.jpg`, name)) },
      properties: { type: 'MatrixGalleryProperties', numCols: 2, maxRows: 1, incRows: 1, margin: 10 },
    },
  ])
  const html = '<style>#homeinlineContent { display: grid } #pots { position: relative }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  const page = await openPage(phone)
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const size = () => page.locator('#pots').evaluate(({ offsetWidth, offsetHeight }: any) => [offsetWidth, offsetHeight])
  await expect.poll(size).toEqual([390, 195])
  await page.locator('#potsshowMore').tap()
  await expect.poll(async () => (await size())[1]).toBeGreaterThan(300)
  expect((await size())[0]).toBe(390)
})

test('the next page lies over the one that is left, and nothing of that one stays', async () => {
  const site = exampleSite()
  site.records!.rendererModel!.siteMetaData = { isResponsive: true }
  const host = await startHost({ site })
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  await page.evaluate(() => {
    const distances = new Set<number>()
    const note = () => {
      const [next, all] = ['glazes', 'SITE_PAGES'].map(id => document.getElementById(id)?.getBoundingClientRect().top)
      if (next !== undefined) distances.add(next - all!)
      requestAnimationFrame(note)
    }
    note()
    Object.assign(window, { distances })
  })
  await page.evaluate(() => feskInstance.$call('navigateTo', { pageId: 'glazes' }))
  await page.waitForFunction(() => document.getElementById('home')?.style.display === 'none')
  expect(await page.evaluate(() => [...(window as any).distances])).toEqual([0])
})

test('what the visitor presses stays in the window while the open answer above it closes', async () => {
  const names = ['first', 'answer', 'second', 'rest'] as const
  const site = siteOf(names.map(id => ({ ...textPart(words('bodyM', id), [0, 0, 300, 60]), id })))
  const html = `<style>#homeinlineContent > div { position: relative; height: 60px }
    #homeinlineContent > #answer { height: 1500px } #homeinlineContent > :is(#first, #rest) { height: 3000px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  // Safari doesn't hold what is below a change, and other browsers only sometimes.
  for (const anchoring of ['none', 'auto']) {
    const page = await openPage(phone)
    await page.goto(host.address)
    await page.addStyleTag({ content: `html { overflow-anchor: ${anchoring} }` })
    await page.waitForFunction('window.APP_LOADED')
    const top = () => page.locator('#second').evaluate(it => Math.round(it.getBoundingClientRect().top))
    await page.evaluate(by => scrollBy(0, by - 300), await top())
    await page.evaluate(() => {
      const [answer, second] = ['answer', 'second'].map(id => document.getElementById(id)!)
      // The answer of site code comes a little later.
      second!.addEventListener('click', () => setTimeout(() => (answer!.style.display = 'none'), 100))
    })
    await page.evaluate(() => document.getElementById('second')!.click())
    await page.locator('#answer').waitFor({ state: 'hidden' })
    await expect.poll(top).toBe(300)
    // Where the answer closes slowly, the question goes up with it, and doesn't jump back and forth.
    const tops = await page.evaluate(async () => {
      const [answer, second] = ['answer', 'second'].map(id => document.getElementById(id)!)
      answer!.style.display = ''
      scrollBy({ top: second!.getBoundingClientRect().top - 300, behavior: 'instant' })
      second!.click()
      const tops: number[] = []
      for (let height = 1500; height >= 0; height -= 100) {
        answer!.style.setProperty('height', `${height}px`, 'important')
        await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
        tops.push(Math.round(second!.getBoundingClientRect().top))
      }
      return tops
    })
    expect(tops).toEqual([...tops].sort((one, other) => other - one))
    expect(tops.at(-1)).toBeGreaterThanOrEqual(0)
  }
})

test.each([
  ['fixed', 'position: fixed; top: 0'],
  ['scrolled', 'position: absolute; top: 400px'],
])('the page behind a %s menu stays while an open part of that menu closes', async (_, place) => {
  const site = siteOf([{ ...textPart(words('bodyM', 'Long'), [0, 0, 300, 60]), id: 'long' }])
  const html = '<style>#homeinlineContent > #long { position: relative; height: 3000px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await startHost({ site, rendersPages: true })
  onTestFinished(host.close)
  const page = await openPage()
  await page.goto(host.address)
  await page.waitForFunction('window.APP_LOADED')
  const end = await page.evaluate(async place => {
    const menu = document.createElement('div')
    menu.style.cssText = `${place}; height: 700px; overflow: auto; overflow-anchor: none`
    menu.innerHTML = '<p style="height: 900px"></p><button>Pots</button><p style="height: 1500px"></p>'
    document.body.append(menu)
    scrollTo({ top: 500, behavior: 'instant' })
    menu.scrollTop = 500
    menu.querySelector('button')!.click()
    menu.querySelector('p')!.style.display = 'none'
    await new Promise(resolve => setTimeout(resolve, 200))
    return scrollY
  }, place)
  expect(end).toBe(500)
})
