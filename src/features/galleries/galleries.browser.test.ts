// Checks the galleries of the example site.
import type { Page } from 'playwright-core'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'
import {
  container,
  exampleSite,
  type Host,
  image,
  linksTo,
  type Part,
  type Site,
  siteOf,
  startHost,
} from '../../../dev-host'
import { openLive, openPage, type PageOptions, phone, serve, shared, swipe } from '../../../tests/browser'

/** The galleries of the example site and their headings, without all that stands around them there. */
function siteOfGalleries(): Site {
  const page = exampleSite().pages['shelf']!
  const { components, mobileComponents } = page.structure
  const [desktop, mobile] = [components!, mobileComponents!].map(list =>
    list.filter(({ id }) => !/^(shelf-(kiln|slides|states|questions)|show-.*)$/.test(id)),
  )
  Object.assign(page.structure, { components: desktop, mobileComponents: mobile })
  return siteOf({ home: [], shelf: page, pots: [] }, { header: linksTo('pots') })
}

let host: Host
beforeAll(async () => void (host = await startHost({ site: siteOfGalleries() })))
afterAll(() => host.close())

async function visit(direction = 'ltr', options: PageOptions = {}): Promise<Page> {
  const page = await openPage(options)
  await page.addInitScript(
    dir => document.addEventListener('DOMContentLoaded', () => (document.documentElement.dir = dir)),
    direction,
  )
  await page.goto(`${host.address}/shelf`)
  await page.waitForFunction('window.APP_LOADED && window.feskInstance.$model.LayoutAspect.layoutCounter > 0')
  return page
}
/** For tests that put back what they change. */
const sharedVisit = shared(visit)
const leftOf = (page: Page, id: string) =>
  page.evaluate(id => document.getElementById(id)!.getBoundingClientRect().left, id)

test.each([
  ['ltr', 'Right', -1],
  ['rtl', 'Left', 1],
])('a row read %s glides on, rests softly, and shows what has the focus', async (direction, end, sign) => {
  const page = await sharedVisit(direction)
  const strip = () => leftOf(page, 'shelf-rowimages')
  const start = await strip()
  await page.hover(`#shelf-rowswipe${end}HitArea`)
  // It moves before it has its full speed.
  await page.waitForFunction(left => {
    const row = document.getElementById('shelf-rowimages')!
    const isSpeedingUp = row.getAnimations().some(({ playbackRate }) => Math.abs(playbackRate) < 1)
    return isSpeedingUp && Math.abs(row.getBoundingClientRect().left - left) > 2
  }, start)
  await expect.poll(async () => ((await strip()) - start) * sign).toBeGreaterThan(60)
  await page.mouse.move(5, 5)
  await expect.poll(async () => (await strip()) === (await strip())).toBe(true)

  for (const name of ['displayer6', 'displayer0']) {
    await page.focus(`#shelf-row${name}link`)
    const [item, frame] = await Promise.all(
      [name, 'itemsContainer'].map(part => page.locator(`#shelf-row${part}`).boundingBox()),
    )
    expect(item!.x).toBeGreaterThanOrEqual(frame!.x - 1)
    expect(item!.x + item!.width).toBeLessThanOrEqual(frame!.x + frame!.width + 1)
  }
  expect(await leftOf(page, 'shelf-griddisplayer1link')).toBe(await leftOf(page, 'shelf-griddisplayer1'))
  await page.evaluate(() => (document.activeElement as HTMLElement).blur())
})

test('a row as wide as the window has ends and copies only where its pictures do not fit', async () => {
  const items = ['jug', 'cups', 'bowls', 'vases'].map(name => image(`${name}.jpg`, name))
  const row: Part = {
    id: 'row',
    style: 'sliderGallery',
    box: [0, 0, 980, 240],
    mobile: undefined,
    docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } },
    data: { type: 'ImageList', items },
    properties: { type: 'SliderGalleryProperties', loop: true, aspectRatio: 1.3, maxSpeed: 4 },
  }
  const { address } = await serve({ site: siteOf([row]), rendersPages: true })
  const page = await openLive(address, { viewport: { width: 1900, height: 900 } })
  const end = page.locator('#rowswipeRightHitArea')
  const seen = async () => [await page.locator('#rowimages > *').count(), await end.isVisible()]
  await expect.poll(seen).toEqual([4, false])
  const start = await leftOf(page, 'rowimages')

  await page.setViewportSize({ width: 1000, height: 900 })
  await expect.poll(seen).toEqual([8, true])
  await end.hover()
  await expect.poll(() => leftOf(page, 'rowimages')).toBeLessThan(start - 60)
  await page.setViewportSize({ width: 1900, height: 900 })
  await expect.poll(seen).toEqual([4, false])
  await expect.poll(() => leftOf(page, 'rowimages')).toBe(start)
})

test('rows and slides that cut off what is around them still show a ring where the focus is', async () => {
  const page = await sharedVisit('ltr', { isPainted: true, reducedMotion: 'reduce' })
  await page.keyboard.press('Tab')
  for (const [gallery, item] of [
    ['row', 'displayer1'],
    ['show', 'displayer0'],
  ]) {
    const frame = page.locator(`#shelf-${gallery}itemsContainer`)
    await page.focus(`#shelf-${gallery}${item}link`)
    const { x, y, width } = (await page.locator(`#shelf-${gallery}${item}`).boundingBox())!
    // The upper edge, from just outside to just inside
    const edge = () => page.screenshot({ clip: { x: x + width / 2, y: y - 3, width: 20, height: 6 } })
    const focused = await edge()
    await frame.evaluate(() => (document.activeElement as HTMLElement).blur())
    expect(focused.equals(await edge()), gallery).toBe(false)
  }
})

test('on a tablet that says it is a desktop, a row follows a swipe, and rests', async () => {
  const page = await sharedVisit('ltr', { hasTouch: true, viewport: { width: 1440, height: 900 } })
  const strip = () => leftOf(page, 'shelf-rowimages')
  const start = await strip()
  await page.locator('#shelf-row').scrollIntoViewIfNeeded()
  const { y, height } = (await page.locator('#shelf-row').boundingBox())!
  await swipe(page, y + height / 2, 600, 300)
  await expect.poll(strip).toBeLessThan(start - 60)
  await page.waitForTimeout(3000)
  const end = await strip()
  await page.waitForTimeout(300)
  expect(await strip()).toBe(end)
})

test('on a tablet that says it is a desktop, a grid shows its arrows before it is touched', async () => {
  const page = await visit('ltr', { hasTouch: true, isMobile: true, viewport: { width: 1366, height: 950 } })
  const arrows = page.locator('#shelf-pagesbuttonNext').locator('..')
  await expect.poll(() => arrows.evaluate(element => getComputedStyle(element).opacity)).toBe('1')
})

test('who has enlarged the page looks around on a gallery with one finger', async () => {
  const page = await sharedVisit('ltr', { hasTouch: true, viewport: { width: 1440, height: 900 } })
  await page.locator('#shelf-show').scrollIntoViewIfNeeded()
  const scaleTo = async (pageScaleFactor: number) => {
    const session = await page.context().newCDPSession(page)
    await session.send('Emulation.setPageScaleFactor', { pageScaleFactor })
    await page.waitForFunction(scale => window.visualViewport!.scale === scale, pageScaleFactor)
  }
  const shown = () => page.locator('#shelf-show a:visible').first().getAttribute('aria-label')
  const first = await shown()
  await scaleTo(2)
  await swipe(page, 400, 900, 500)
  await expect.poll(() => page.evaluate(() => window.visualViewport!.offsetLeft)).toBeGreaterThan(100)
  expect(await shown()).toBe(first)
  await scaleTo(1)
  await swipe(page, 400, 900, 500)
  await expect.poll(shown).not.toBe(first)
})

test('for who prefers less motion, galleries that the server has drawn rest, say so, and play when he asks', async () => {
  const site = exampleSite()
  site.records = { rendererModel: { runningExperiments: { bv_reducedMotion: 'new' } } }
  const { address } = await serve({ site, rendersPages: true })
  const page = await openLive(`${address}/shelf`, { reducedMotion: 'reduce' })
  const play = page.locator('#shelf-pagesautoplay')
  await expect.poll(() => play.getAttribute('aria-label')).toBe('Play')
  await expect.poll(() => page.getAttribute('#shelf-slidesinlineContent', 'aria-live')).toBe('polite')
  await play.click()
  await expect.poll(() => play.getAttribute('aria-label')).toBe('Pause')
})

test('of a slide show the keyboard reaches the slide that one sees', async () => {
  const page = await sharedVisit('ltr')
  const reachable = () =>
    page.locator('#shelf-show a:visible').evaluateAll(links => links.map(({ ariaLabel }) => ariaLabel))
  expect(await reachable()).toEqual(['The bay below the studio'])
  await page.click('#shelf-showbuttonNext')
  await expect.poll(reachable).toEqual(['Jug for a long table'])
  const [button, picture] = await Promise.all(
    ['buttonNext', 'displayer1image'].map(part => page.locator(`#shelf-show${part}`).boundingBox()),
  )
  const offset = button!.y + button!.height / 2 - (picture!.y + picture!.height / 2)
  expect(Math.abs(offset), 'The buttons are beside the picture, not on the text below it.').toBeLessThan(2)
  const spoken = (id: string) => page.locator(`#${id}`).getAttribute('aria-live')
  expect(await spoken('shelf-showitemsContainer'), 'Screen readers hear of the next slide.').toBe('polite')
  expect(await spoken('shelf-pagesitemsContainer'), 'Pages that turn by themselves disturb nobody.').toBe('off')
  await page.click('#shelf-showbuttonPrev')
  await expect.poll(reachable).toEqual(['The bay below the studio'])
  await page.mouse.move(5, 5)
})

test('a slide is as high as its own picture asks for, whatever shape the next one has', async () => {
  const items = [image('jug.jpg', 'Jug'), { ...image('bay.jpg', 'Bay'), width: 3000, height: 800 }]
  const site = siteOf([
    {
      id: 'show',
      style: 'slideShow',
      box: [0, 0, 980, 600],
      mobile: undefined,
      data: { type: 'ImageList', items },
      properties: { type: 'SlideShowGalleryProperties', imageMode: 'flexibleHeight', transDuration: 0 },
    },
  ])
  const { address } = await serve({ site })
  const page = await openLive(address)
  const room = () =>
    page.evaluate(() => {
      const heightOf = (id: string) => document.getElementById(id)?.offsetHeight ?? 0
      return [0, 1].map(at => heightOf(`showdisplayer${at}`) - heightOf(`showdisplayer${at}imageWrapper`))
    })
  const [first, second] = await room()
  expect(second).toBe(first)
  await page.click('#showbuttonNext')
  await expect.poll(() => page.locator('#showcounter').textContent()).toBe('2/2')
  await expect.poll(room).toEqual([first, first])
  const [button, picture] = await Promise.all(
    ['buttonNext', 'displayer1imageWrapper'].map(part => page.locator(`#show${part}`).boundingBox()),
  )
  expect(button!.y + button!.height, 'The buttons are on the picture, not on its text.').toBeLessThan(
    picture!.y + picture!.height,
  )
  const counter = (await page.locator('#showcounter').boundingBox())!
  expect(counter.y + counter.height, 'The counter is in the corner of the picture.').toBeCloseTo(
    picture!.y + picture!.height,
    0,
  )
})

test.each(['anchors', 'mesh'])('%s: a wide slide show has its counter in the corner of the picture', async by => {
  const site = siteOf([
    {
      id: 'show',
      style: 'slideShow',
      box: [0, 0, 980, 500],
      mobile: undefined,
      docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } },
      data: { type: 'ImageList', items: [image('jug.jpg', 'Jug'), image('cups.jpg', 'Cups')] },
      properties: { type: 'SlideShowGalleryProperties', imageMode: 'flexibleHeight' },
    },
  ])
  const { address } = await serve({ site })
  const page = await openLive(`${address}/?layoutMechanism=${by}`)
  const bottomOf = async (part: string) => {
    const { y, height } = (await page.locator(`#show${part}`).boundingBox())!
    return y + height
  }
  expect(await bottomOf('counter')).toBeCloseTo(await bottomOf('displayer0imageWrapper'), 0)
})

test('the texts of a slide fade out while those of the next one come, also after quick clicks', async () => {
  const page = await visit()
  const opacityOf = (slides: number[], time: number) =>
    page.evaluate(
      ([slides, time]) =>
        slides
          .map(at => {
            const slide = document.getElementById(`shelf-showdisplayer${at}`)!
            for (const motion of slide.getAnimations()) {
              motion.pause()
              motion.currentTime = time
            }
            return Number(getComputedStyle(slide).opacity)
          })
          .reduce((sum, opacity) => sum + opacity),
      [slides, time] as const,
    )
  // A slow machine would look at the slides when they have faded already.
  await page.evaluate(() => {
    const { animate } = Element.prototype
    Element.prototype.animate = function (...given) {
      const motion = animate.apply(this, given)
      motion.pause()
      return motion
    }
  })
  await page.click('#shelf-showbuttonNext')
  await expect.poll(() => opacityOf([0, 1], 200)).toBeCloseTo(1)
  await page.click('#shelf-showbuttonNext')
  await expect.poll(() => opacityOf([1, 2], 200)).toBeCloseTo(1)
  await page.click('#shelf-showbuttonPrev')
  await expect.poll(() => opacityOf([1, 2], 200)).toBeCloseTo(1)
})

test('a picture that fades into the same one looks the same all the time, also while the page is busy', async () => {
  const items = [image('jug.jpg', ''), image('jug.jpg', '')]
  const data = { type: 'ImageList', items }
  const properties = { type: 'SlideShowGalleryProperties', transDuration: 1 }
  const site = siteOf([{ id: 'show', style: 'slideShow', box: [0, 0, 980, 600], mobile: undefined, data, properties }])
  const { address } = await serve({ site })
  const page = await openLive(address, { isPainted: true })
  const picture = page.locator('#showdisplayer0 img')
  await expect.poll(() => picture.evaluate((img: HTMLImageElement) => img.complete && img.naturalWidth)).toBeTruthy()
  // Loaded, it isn't painted yet.
  await picture.screenshot()
  const frames: string[] = []
  const devTools = await page.context().newCDPSession(page)
  devTools.on('Page.screencastFrame', ({ data, sessionId }) => {
    frames.push(data)
    devTools.send('Page.screencastFrameAck', { sessionId }).catch(() => {})
  })
  await devTools.send('Page.startScreencast', { format: 'png' })
  await page.evaluate(async () => {
    const busy = setInterval(() => {
      const start = performance.now()
      while (performance.now() - start < 100);
    }, 130)
    for (const _ of ['there', 'back', 'there']) {
      document.getElementById('showbuttonNext')!.click()
      await new Promise(resolve => setTimeout(resolve, 1500))
    }
    clearInterval(busy)
  })
  await devTools.send('Page.stopScreencast')
  expect(frames.length).toBeGreaterThan(3)
  const place = { left: 400, top: 200, width: 300, height: 200 }
  const lights = await Promise.all(
    frames.map(async frame => {
      const part = await sharp(Buffer.from(frame, 'base64')).extract(place).toBuffer()
      return (await sharp(part).stats()).channels[0]!.mean
    }),
  )
  expect(Math.max(...lights) - Math.min(...lights)).toBeLessThan(3)
})

test('pages turn by themselves until the visitor is there, and one after the other when he asks twice', async () => {
  const page = await visit()
  const counter = page.locator('#shelf-pagescounter')
  const item = (title: string) => page.locator('#shelf-pagesitemsContainer').getByRole('link', { name: title })
  const isShown = (title: string) => item(title).isVisible()
  expect([await counter.textContent(), await isShown('Three vases')]).toEqual(['1/2', true])
  await expect.poll(() => counter.textContent(), { timeout: 15_000 }).toBe('2/2')
  expect([await isShown('Three vases'), await isShown('Bowls in a stack')]).toEqual([false, true])

  await item('Bowls in a stack').hover({ force: true })
  const texts = page.locator('#shelf-pagesrolloverHolder')
  await expect.poll(() => texts.innerText()).toContain('Six that fit into each other.')
  const next = page.locator('#shelf-pagesbuttonNext')
  await next.focus()
  await page.keyboard.press('Enter')
  await page.keyboard.press('Enter')
  await expect.poll(() => counter.textContent()).toBe('1/2')
  await expect.poll(() => counter.textContent()).toBe('2/2')
  // The gallery pauses, because the focus is still in it.
  await page.waitForTimeout(4500)
  expect(await counter.textContent()).toBe('2/2')
})

test('who comes by key while the pages turn stands on a picture of the new page', async () => {
  const page = await sharedVisit('ltr')
  const left = await page.waitForFunction(() => {
    const gallery = document.getElementById('shelf-pages')!
    const [picture] = gallery.querySelectorAll<HTMLElement>('[role=link]')
    if (!gallery.dataset['state']!.includes('animationInProcess')) return ''
    picture!.focus()
    return picture!.id
  })
  const focused = () => page.evaluate(() => document.querySelector('#shelf-pages [role=link]:focus')?.id ?? '')
  await page.waitForFunction(id => !document.getElementById(id)?.matches('[role=link]'), await left.jsonValue())
  await expect.poll(focused).not.toBe('')
  await page.evaluate(() => (document.activeElement as HTMLElement).blur())
})

test('for visitors who prefer less motion pages stand still until they ask, and a row jumps', async () => {
  const page = await sharedVisit('ltr', { reducedMotion: 'reduce' })
  const play = page.locator('#shelf-pagesautoplay')
  await expect.poll(() => play.getAttribute('aria-label')).toBe('Play')
  const start = await leftOf(page, 'shelf-rowimages')
  await page.hover('#shelf-rowswipeRightHitArea')
  expect(await leftOf(page, 'shelf-rowimages')).toBe(start)
  await page.click('#shelf-rowswipeRightHitArea')
  expect(await leftOf(page, 'shelf-rowimages')).toBeLessThan(start - 100)
  expect(await page.locator('#shelf-pagescounter').textContent()).toBe('1/2')
  await play.click()
  await expect.poll(() => play.getAttribute('aria-label')).toBe('Pause')
  await play.click()
  await page.click('#shelf-rowswipeLeftHitArea')
  await expect.poll(() => leftOf(page, 'shelf-rowimages')).toBe(start)
})

test('a slide show rests under the pointer, also after a click on its other arrow', async () => {
  const items = ['jug', 'cups', 'bowls'].map(name => image(`${name}.jpg`, name))
  const show: Part = {
    id: 'show',
    style: 'slideShow',
    box: [0, 0, 600, 400],
    mobile: undefined,
    data: { type: 'ImageList', items },
    properties: { type: 'SlideShowGalleryProperties', autoplay: true, autoplayInterval: 0.5, transDuration: 0 },
  }
  const host = await serve({ site: siteOf([show]) })
  const page = await openPage()
  await page.goto(host.address)
  const counter = page.locator('#showcounter')
  await expect.poll(() => counter.textContent()).toBe('2/3')
  await page.hover('#showbuttonNext')
  const shown = await counter.textContent()
  await page.click('#showbuttonNext')
  await page.click('#showbuttonPrev')
  await page.waitForTimeout(800)
  expect(await counter.textContent()).toBe(shown)
})

/** Gives each gallery of the home page the skin with this name. */
function dress({ pages }: Site, skinOf: (id: string) => string): void {
  const themes = pages['masterPage']!.data['theme_data']!
  const { components, mobileComponents } = pages['home']!.structure
  for (const node of [...components!, ...mobileComponents!]) {
    const skin = skinOf(node.id)
    themes[skin] = { ...themes[node.styleId!]!, id: skin, skin }
    Object.assign(node, { skin, styleId: skin })
  }
}

test('in low rows the texts leave room for the pictures, and none reaches into the next row', async () => {
  const skins = ['LiftedShadowMatrixGallery', 'MatrixGalleryTextBelowSkin']
  const items = Array(4).fill({ ...image('jug.jpg', ''), title: 'A jug', description: 'It holds\ntwo litres.' })
  const site = siteOf(
    skins.map((id, at) => ({
      id,
      style: 'matrixGallery',
      box: [0, at * 300, 400, 190],
      mobile: [20, at * 300, 280, 190],
      data: { type: 'ImageList', items },
      properties: { type: 'MatrixGalleryProperties', numCols: 2, maxRows: 2, margin: 10 },
    })),
  )
  dress(site, id => `wysiwyg.viewer.skins.gallery.${id}`)
  const host = await serve({ site })
  const page = await openLive(host.address, phone)
  for (const skin of skins) {
    const [item, picture, title, texts] = await Promise.all(
      ['', 'image', 'title', 'panel'].map(part => page.locator(`#${skin}displayer0${part}`).boundingBox()),
    )
    expect(picture!.height, skin).toBeGreaterThan(item!.height / 3)
    expect(title!.y, skin).toBeGreaterThanOrEqual(picture!.y + picture!.height - 1)
    expect(texts!.y + texts!.height, skin).toBeLessThanOrEqual(item!.y + item!.height + 1)
  }
})

test('the shadows beside the pictures of a gallery as wide as the window make the page no wider', async () => {
  const items = ['jug', 'cups', 'bowls'].map(name => image(`${name}.jpg`, name))
  const site = siteOf([
    {
      id: 'wide',
      style: 'matrixGallery',
      box: [0, 0, 980, 300],
      mobile: undefined,
      docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } },
      data: { type: 'ImageList', items },
      properties: { type: 'MatrixGalleryProperties', numCols: 3, maxRows: 1, margin: 10 },
    },
  ])
  dress(site, () => 'wysiwyg.viewer.skins.gallerymatrix.MatrixGalleryLiftedShadow')
  const host = await serve({ site, rendersPages: true })
  for (const javaScriptEnabled of [false, true]) {
    const page = await openPage({ javaScriptEnabled })
    await page.goto(host.address)
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    expect(await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)).toBe(0)
  }
})

test('a click on the texts below a picture opens it, too', async () => {
  const skins = {
    matrixGallery: [
      'wysiwyg.viewer.skins.gallerymatrix.PolaroidCustomHeightSkin',
      'wysiwyg.viewer.skins.gallerymatrix.TextBottomCustomHeightSkin',
      'wysiwyg.common.components.matrixgallery.viewer.skins.MatrixGallerySeparateTextBoxSkin',
      'wysiwyg.viewer.skins.gallery.MatrixGalleryTextBelowSkin',
    ],
    slideShow: ['wysiwyg.viewer.skins.gallery.SlideShowGallerySloopy'],
  }
  const galleries = (['matrixGallery', 'slideShow'] as const).flatMap(style => skins[style].map(id => ({ id, style })))
  const site = siteOf(
    galleries.map(({ id, style }, at) => ({
      id,
      style,
      box: [0, at * 300, 400, 280],
      mobile: undefined,
      data: { type: 'ImageList', items: [{ ...image('jug.jpg', ''), title: 'A jug', description: 'Two litres' }] },
      properties: { type: 'GalleryProperties', numCols: 1, maxRows: 1, galleryImageOnClickAction: 'zoomMode' },
    })),
  )
  dress(site, id => id)
  const host = await serve({ site })
  const page = await openLive(host.address)
  // Screen readers read nothing in the link but its label.
  expect(await page.getByRole('link', { name: 'A jug, Two litres' }).count()).toBe(galleries.length)
  for (const { id } of galleries) {
    await page.locator(`[id="${id}displayer0title"]`).click({ force: true })
    await expect.poll(() => page.getByRole('dialog').count(), { message: id }).toBe(1)
    await page.keyboard.press('Escape')
    await expect.poll(() => page.getByRole('dialog').count()).toBe(0)
  }
})

test('the buttons of a slide show leave its texts free, however long these are', async () => {
  const looks = ['TextOverlay', 'TextFloating', 'TextRight', 'GallerySloopy', 'Iron']
  const about = 'It was thrown on a Monday, and fired in the night to Sunday. '
  const items = [1, 5].map(times => ({ ...image('jug.jpg', ''), title: 'A jug', description: about.repeat(times) }))
  const site = siteOf(
    looks.map((look, at) => ({
      id: `show-${look}`,
      style: 'slideShow',
      box: [(at % 2) * 500, Math.floor(at / 2) * 340, 470, 320],
      mobile: [20, at * 260, 280, 250],
      data: { type: 'ImageList', items },
      properties: { type: 'SlideShowGalleryProperties', showAutoplay: true, showCounter: true },
    })),
  )
  dress(site, id => {
    const look = id.replace('show-', '')
    return `${look === 'Iron' ? 'skins.viewer.gallery.' : 'wysiwyg.viewer.skins.gallery.'}SlideShow${look}`
  })
  const host = await serve({ site })
  for (const device of [{}, phone]) {
    const page = await openLive(host.address, device)
    for (const look of looks) await page.locator(`#show-${look}buttonNext`).click()
    const covered = await page.evaluate(looks => {
      const boxOf = (id: string) => document.getElementById(`show-${id}`)!.getBoundingClientRect()
      return looks.flatMap(look =>
        ['buttonPrev', 'buttonNext', 'autoplay', 'counter'].flatMap(button =>
          ['title', 'description'].flatMap(text => {
            const [over, panel] = [boxOf(look + button), boxOf(`${look}displayer1panel`)]
            const under = boxOf(`${look}displayer1${text}`)
            const isCovered =
              over.left < under.right &&
              under.left < over.right &&
              over.top < Math.min(under.bottom, panel.bottom) &&
              Math.max(under.top, panel.top) < over.bottom
            return isCovered ? [`${look}: ${button} over ${text}`] : []
          }),
        ),
      )
    }, looks)
    expect(covered).toEqual([])
  }
})

test('a text that is longer than its picture scrolls under the pointer, where a click opens the picture', async () => {
  const description = 'It was thrown on a Monday, and fired in the night to Sunday. '.repeat(20)
  const site = siteOf([
    {
      id: 'show',
      style: 'slideShow',
      box: [0, 0, 470, 320],
      mobile: undefined,
      data: { type: 'ImageList', items: [{ ...image('jug.jpg', ''), title: 'A jug', description }] },
      properties: { type: 'SlideShowGalleryProperties', galleryImageOnClickAction: 'zoomMode' },
    },
  ])
  dress(site, () => 'wysiwyg.viewer.skins.gallery.SlideShowTextOverlay')
  const host = await serve({ site })
  const page = await openLive(host.address)
  const panel = page.locator('[id="showdisplayer0panel"]')
  await panel.hover({ force: true })
  await page.mouse.wheel(0, 100)
  await expect.poll(() => panel.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(50)
  await page.mouse.down()
  await page.mouse.up()
  await expect.poll(() => page.getByRole('dialog').count()).toBe(1)
})

test('a grid shows further rows, and what stands below makes room', async () => {
  const page = await visit()
  const below = () => page.evaluate(() => document.getElementById('shelf-show')!.getBoundingClientRect().top + scrollY)
  const before = await below()
  await page.focus('#shelf-gridshowMore')
  await page.keyboard.press('Enter')
  await expect.poll(below).toBeGreaterThan(before + 100)
  expect(await page.locator('#shelf-griditemsContainer > *').count()).toBe(8)
  expect(await page.locator('#shelf-gridshowMore').isVisible()).toBe(false)
  // The button is gone, and the keyboard goes on with the first new picture.
  expect(await page.evaluate(() => document.activeElement?.id)).toBe('shelf-griddisplayer4link')
  // Its texts appear as they do under the pointer.
  const texts = page.locator('#shelf-griddisplayer4zoom')
  await expect.poll(() => texts.evaluate(element => getComputedStyle(element).opacity)).toBe('1')
  // After a look at the picture's page, the visitor goes on where he was.
  await page.keyboard.press('Enter')
  await page.waitForURL('**/pots')
  await page.goBack()
  await expect.poll(() => page.locator('#shelf-griditemsContainer > *').count()).toBe(8)
})

test('after Back, a gallery shows the pictures that the visitor had turned to', async () => {
  const page = await visit()
  const counter = page.locator('#shelf-pagescounter')
  await page.locator('#shelf-pagesbuttonNext').click()
  await expect.poll(() => counter.textContent()).toBe('2/2')
  await page.hover('#shelf-pagesitemsContainer', { position: { x: 60, y: 60 }, force: true })
  // In Safari a pressed link doesn't get the focus, but what is around it.
  await page.evaluate(() =>
    addEventListener('mousedown', event => {
      event.preventDefault()
      document.getElementById('PAGES_CONTAINER')!.focus()
    }),
  )
  await page.getByText('See all pots').click()
  await page.waitForURL('**/pots')
  await page.goBack()
  await expect.poll(() => counter.textContent()).toBe('2/2')
})

test('after Back, a row of pictures stands where it stood, and slides on from there', async () => {
  const page = await sharedVisit('ltr', { reducedMotion: 'reduce' })
  const place = () => leftOf(page, 'shelf-rowimages')
  const start = await place()
  const end = page.locator('#shelf-rowswipeRightHitArea')
  await end.click()
  const moved = await place()
  expect(moved).toBeLessThan(start - 100)
  await page.locator('#SITE_HEADER').getByText('Pots').click()
  await page.waitForURL('**/pots')
  await page.goBack()
  await expect.poll(place).toBe(moved)
  await end.click()
  await expect.poll(place).toBeLessThan(moved - 100)
  for (const _ of ['back', 'to the start']) await page.click('#shelf-rowswipeLeftHitArea')
  await expect.poll(place).toBe(start)
})

/** The clicks that are heard around a part of the page. */
const clicksOn = (page: Page, id: string) =>
  page.evaluateHandle(id => {
    const heard: MouseEvent[] = []
    document.getElementById(id)!.addEventListener('click', event => heard.push(event))
    return heard
  }, id)

test('a tap opens the picture, also where its link appears under the finger, and while the pages turn', async () => {
  const page = await visit('ltr', phone)
  const second = (part: string) => page.locator(`#shelf-pagesitemsContainer > [data-page-desc="${part}"]`).nth(1)
  const tapBottom = async () => {
    const { x, y, width, height } = (await second('curr').boundingBox())!
    await page.touchscreen.tap(x + width / 2, y + height - 16)
  }
  const open = () => page.evaluate(() => new URL(location.href).searchParams.get('lightbox'))
  // The pages would also turn by themselves.
  await page.locator('#shelf-pagesautoplay').tap()
  const [first, next] = await Promise.all(['curr', 'next'].map(part => second(part).getAttribute('data-query')))
  const clicks = await clicksOn(page, 'shelf-pages')
  for (const _ of ['once', 'and again']) {
    await tapBottom()
    await expect.poll(open).toBe(first)
    await page.getByRole('dialog').waitFor()
    await page.goBack()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
    // As long as a quick visitor needs to see that he is back.
    await page.waitForTimeout(400)
  }
  // What the owner has tied to a click on the gallery follows each tap once, at its place.
  expect(await clicks.evaluate(heard => heard.map(({ clientY }) => clientY > 0))).toEqual([true, true])
  await page.locator('#shelf-pagesbuttonNext').tap()
  await tapBottom()
  await expect.poll(open).toBe(next)
})

test('a tap shows a picture’s texts, the counter and the pause button until the visitor touches something else', async () => {
  const grid: Part = {
    id: 'grid',
    style: 'gridGallery',
    box: [0, 0, 980, 400],
    mobile: [20, 20, 280, 300],
    data: { type: 'ImageList', items: ['jug', 'cups'].map(name => image(`${name}.jpg`, name)) },
    properties: { type: 'PaginatedGridGalleryProperties', numCols: 1, maxRows: 1, autoplay: true, autoplayInterval: 1 },
  }
  const { address } = await serve({ site: siteOf([grid]) })
  const page = await openLive(address, phone)
  const opacities = () =>
    page.evaluate(() =>
      ['rolloverHolder', 'counter', 'autoplay'].map(
        part => getComputedStyle(document.getElementById(`grid${part}`)!).opacity,
      ),
    )
  // Safari sends no click if something appears before.
  const appearing = page.evaluate(async () => {
    await new Promise(resolve => addEventListener('mousedown', resolve, { once: true }))
    return document.getElementById('grid')!.getAnimations({ subtree: true }).length
  })
  await page.locator('#griditemsContainer').tap({ position: { x: 80, y: 60 } })
  expect(await appearing).toBe(0)
  await expect.poll(opacities).toEqual(['1', '1', '1'])
  const counter = page.locator('#gridcounter')
  const seen = await counter.textContent()
  // The pages would turn meanwhile.
  await page.waitForTimeout(1300)
  expect(await opacities()).toEqual(['1', '1', '1'])
  await page.touchscreen.tap(200, 700)
  await expect.poll(opacities).toEqual(['0', '0', '0'])
  await expect.poll(() => counter.textContent()).not.toBe(seen)
})

test('on a laptop with a touch screen, the mouse follows the link of a picture that a finger has touched', async () => {
  const page = await sharedVisit('ltr', { hasTouch: true, viewport: { width: 1366, height: 768 } })
  const picture = page.locator('#shelf-pagesitemsContainer > [data-page-desc="curr"]').first()
  await picture.scrollIntoViewIfNeeded()
  const { x, y, width } = (await picture.boundingBox())!
  await swipe(page, y + 60, x + width / 2, x + width / 2 + 40)
  await picture.hover({ force: true })
  await page.locator('#shelf-pageslink').click({ timeout: 5000 })
  await page.waitForURL('**/pots')
  await page.goBack()
  await picture.waitFor()
})

test('on a laptop with a touch screen, a tap on its end moves a row on, wherever the mouse stands', async () => {
  const page = await sharedVisit('ltr', { hasTouch: true, viewport: { width: 1366, height: 768 } })
  const start = await leftOf(page, 'shelf-rowimages')
  await page.mouse.move(5, 5)
  await page.locator('#shelf-rowswipeRightHitArea').tap()
  await expect.poll(() => leftOf(page, 'shelf-rowimages')).toBeLessThan(start - 150)
})

test.each([
  ['click', {}],
  ['tap', phone],
] as const)(
  'a %s on a gallery does what its owner has tied to it, and the next link leads on',
  async (press, device) => {
    const gallery = (id: 'grid' | 'matrix', top: number): Part => ({
      id,
      style: `${id}Gallery`,
      box: [0, top, 200, 100],
      mobile: [0, top, 200, 100],
      data: { type: 'ImageList', items: ['jug', 'cups'].map(name => image(`${name}.jpg`, name)) },
      properties: { type: 'GalleryProperties', numCols: 1, maxRows: 1, galleryImageOnClickAction: 'disabled' },
      steers: { targetId: 'steps', name: 'next' },
    })
    const box = [0, 0, 200, 100] as const
    const steps: Part = {
      ...{ id: 'steps', style: 'slides', box: [0, 240, 200, 100], mobile: [0, 240, 200, 100] },
      properties: { type: 'BoxSlideShowProperties', transition: 'NoTransition' },
      parts: ['start', 'one', 'two', 'three'].map(id => ({ id, style: 'slide', box, mobile: box })),
    }
    const site = siteOf(
      { home: [gallery('grid', 0), gallery('matrix', 120), steps], pots: [] },
      { header: linksTo('pots') },
    )
    const page = await openLive((await serve({ site })).address, device)
    const step = () => page.getAttribute('#steps', 'data-currentslide')
    // Under the pointer, a layer comes over the picture.
    for (const [id, next] of [
      ['grid', 'one'],
      ['matrix', 'two'],
    ] as const) {
      await page.locator(`#${id}itemsContainer`)[press]({ force: true })
      await expect.poll(step).toBe(next)
    }
    // This click is the gallery's own.
    await page.locator('#gridbuttonNext')[press]()
    await page.getByRole('link', { name: 'pots' })[press]({ timeout: 5000 })
    await page.waitForURL('**/pots')
  },
)

test('a click while the pages turn opens the picture that has come, also if its page was there before', async () => {
  const page = await visit()
  const open = () => page.evaluate(() => new URL(location.href).searchParams.get('lightbox'))
  const pictures = page.locator('#shelf-pagesitemsContainer > [data-page-desc="next"]')
  const clicks = await clicksOn(page, 'shelf-pages')
  for (const _ of ['second page', 'first page']) {
    const next = await pictures.nth(1).getAttribute('data-query')
    await page.locator('#shelf-pagesbuttonNext').click()
    const { x, y, width, height } = (await page.locator(`[data-query="${next}"]`).boundingBox())!
    // A hand holds the button for a moment, and slips. The turn ends meanwhile.
    await page.mouse.move(x + width / 2, y + height / 2)
    await page.mouse.down()
    await page.mouse.move(x + width / 2 + 20, y + height / 2, { steps: 5 })
    await page.waitForTimeout(90)
    await page.mouse.up()
    await expect.poll(open).toBe(next)
    await page.goBack()
    await expect.poll(open).toBe(null)
  }
  // One on the button, and one on the picture, each time.
  expect(await clicks.evaluate(({ length }) => length)).toBe(4)
})

test('no gallery reaches over the edge of the page, which would be wider on tablets', async () => {
  const page = await sharedVisit('ltr')
  await page.setViewportSize({ width: 980, height: 800 })
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(980)
  await page.setViewportSize({ width: 1280, height: 800 })
})

test.each([
  ['a screen reader', 0],
  ['a click from before the viewer was there', 1],
])('%s opens a picture of a grid to which no pointer has come', async (_, detail) => {
  const page = await openLive(`${host.address}/shelf`)
  const picture = page.locator('#shelf-pagesitemsContainer').getByRole('link', { name: 'Plates with an iron rim' })
  await picture.dispatchEvent('click', { detail })
  await page.getByRole('dialog', { name: 'Plates with an iron rim' }).waitFor()
})

/** A gallery of each kind that shows one picture or page after the other. */
const leafedThrough = (prefix: string, more: object = {}): Part[] =>
  (['sliderGallery', 'gridGallery', 'slideShow'] as const).map((style, at) => ({
    id: prefix + style,
    style,
    box: [0, at * 210, 400, 200],
    mobile: undefined,
    data: { type: 'ImageList', items: ['jug', 'cups', 'bowls', 'vases', 'kiln'].map(it => image(`${it}.jpg`, it)) },
    properties: { type: 'GalleryProperties', numCols: 2, maxRows: 1, galleryImageOnClickAction: 'zoomMode', ...more },
  }))
/** What site code does to components. */
const change = (page: Page, map: string, ids: readonly string[], fields: object) =>
  page.evaluate(
    ([map, ids, fields]) => ids.forEach(id => (window as any).feskInstance.pushRuntimeEvent(map, id, fields)),
    [map, ids, fields] as const,
  )

test('of hidden galleries and those in a hidden box, nothing is seen until site code shows them', async () => {
  const box = { ...container('whiteBox', [500, 0, 400, 700], undefined, leafedThrough('in-')), id: 'in-box' }
  const properties = { type: 'ContainerProperties', isHidden: true }
  const site = siteOf([...leafedThrough('own-', { isHidden: true }), { ...box, properties }])
  const { address } = await serve({ site, rendersPages: true })
  const page = await openLive(address)
  const seen = () => page.locator(':is([id^=own-], [id^=in-])').filter({ visible: true }).count()
  expect(await seen()).toBe(0)
  const hidden = ['own-sliderGallery', 'own-gridGallery', 'own-slideShow', 'in-box']
  await change(page, 'component_properties', hidden, { isHidden: false })
  for (const id of ['own-slideShowbuttonNext', 'in-gridGallerycounter']) await page.locator(`#${id}`).waitFor()
  await change(page, 'component_properties', hidden, { isHidden: true })
  await expect.poll(seen).toBe(0)
})

test('with fewer pictures than the visitor has passed, pages and slides begin anew, also while their pages turn', async () => {
  const { address } = await serve({ site: siteOf(leafedThrough('')) })
  const page = await openLive(address)
  const state = () =>
    page.evaluate(() => {
      const textOf = (id: string) => document.getElementById(id)!.textContent
      return [textOf('gridGallerycounter'), textOf('slideShowcounter')]
    })
  for (let count = 0; count < 3; count++) await page.click('#slideShowbuttonNext')
  await page.click('#gridGallerybuttonPrev')
  expect(await state()).toEqual(['1/3', '4/5'])
  const items = ['jug', 'cups', 'bowls'].map(it => ({ ...image(`${it}.jpg`, it), id: it }))
  await change(page, 'document_data', ['gridGallery', 'slideShow'], { items })
  await expect.poll(state).toEqual(['2/2', '1/3'])
  expect(await page.locator('#gridGallery [role=link], #slideShowdisplayer0').filter({ visible: true }).count()).toBe(2)
})

test('a row comes back only from beyond its end, and only that far: with fewer pictures, and in a wider window', async () => {
  const items = Array.from({ length: 8 }, (_, at) => ({ ...image('jug.jpg', 'A jug'), id: `jug${at}` }))
  const row: Part = {
    ...leafedThrough('').find(({ style }) => style === 'sliderGallery')!,
    id: 'row',
    docked: { left: { px: 0, vw: 0 }, right: { px: 0, vw: 0 } },
    data: { type: 'ImageList', items },
  }
  const { address } = await serve({ site: siteOf([row]) })
  const page = await openLive(address, { viewport: { width: 1000, height: 700 } })
  /** How many pictures there are, how far the row has moved, and how much room is bare behind the last one. */
  const state = () =>
    page.evaluate(() => {
      const strip = document.getElementById('rowimages')!
      const frame = document.getElementById('rowitemsContainer')!.getBoundingClientRect()
      const [start, end] = [strip.getBoundingClientRect().left, strip.lastElementChild!.getBoundingClientRect().right]
      return [strip.children.length, Math.round(frame.left - start), Math.round(Math.max(0, frame.right - end))]
    })
  // The row shows pictures of 200 pixels with 20 between them in its 930.
  await page.focus('#rowdisplayer5link')
  expect(await state()).toEqual([8, 370, 0])
  await change(page, 'document_data', ['row'], { items: items.slice(0, 7) })
  await expect.poll(state).toEqual([7, 370, 0])
  await page.focus('#rowdisplayer6link')
  expect(await state()).toEqual([7, 590, 0])
  await change(page, 'document_data', ['row'], { items: items.slice(0, 6) })
  await expect.poll(state).toEqual([6, 370, 0])
  await page.setViewportSize({ width: 1200, height: 700 })
  await expect.poll(state).toEqual([6, 170, 0])
})
