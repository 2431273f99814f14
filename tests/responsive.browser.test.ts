// Responsive sites have one structure for all widths, and the browser lays it out by the service's style sheet.
import { expect, test } from 'vitest'
import { button, exampleSite, type Part, siteOf } from '../dev-host'
import { image, openingPhoto, pageLink, text as textPart, words } from '../dev-host/site/parts'
import type { FeskInstance } from '../src/view-model'
import { openLive, openPage, phone, serve } from './browser'

declare const feskInstance: FeskInstance

test('on phones, a photo fills its frame from the first moment, and opens in the size of the screen', async () => {
  const photo = openingPhoto('jug.jpg', 'A jug', [0, 500, 90, 90], [0, 500, 90, 90], 'The tall jug', 'For water.')
  const site = siteOf([{ ...photo, id: 'jug', style: 'photo' }])
  const html = '<style>#jug { position: relative; width: 300px; height: 300px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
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

test.each(['auto', '700px'])(
  'a photo in a column becomes narrower with the window, with the height %s',
  async height => {
    const photo = openingPhoto('jug.jpg', 'A jug', [0, 0, 90, 90], [0, 0, 90, 90], '', '')
    const site = siteOf([{ ...photo, id: 'jug' }])
    const html = `<style>#homeinlineContent { display: grid } #jug { position: relative; height: ${height} }</style>`
    const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
    site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
    const host = await serve({ site, rendersPages: true })
    const page = await openPage()
    for (const width of [1200, 600]) {
      await page.setViewportSize({ width, height: 700 })
      if (width === 1200) await page.goto(host.address)
      const picture = page.locator('#jug img')
      // It has been laid out in this width, and not only cut to it.
      await expect.poll(() => picture.evaluate(({ style }: HTMLElement) => style.width)).toBe(`${width}px`)
    }
  },
)

test('before any code has come, a picture fills its frame, whatever surrounds it', async () => {
  const jug = openingPhoto('jug.jpg', 'A jug', [0, 0, 90, 90], [0, 0, 90, 90], '', '')
  const whole = { ...jug, id: 'whole', properties: { ...jug.properties!, displayMode: 'fitWidthStrict' } }
  const site = siteOf([{ ...jug, id: 'jug' }, whole])
  const html = '<style>#jug, #whole { position: relative; width: 300px; height: 200px }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  const page = await openPage({ ...phone, javaScriptEnabled: false })
  await page.goto(host.address)
  expect(await page.locator('#jug img').boundingBox()).toEqual({ x: 0, y: 0, width: 300, height: 200 })
  // Those that are shown whole aren't cropped meanwhile.
  const early = page.locator('#whole img')
  expect(await early.evaluate(picture => getComputedStyle(picture).objectFit)).toBe('contain')
  expect(await early.getAttribute('src')).toContain('jug.jpg')
})

test('where the records also switch grids on, the style sheet alone places the components', async () => {
  const box = [0, 0, 110, 90] as const
  const said = (id: string): Part => ({ ...textPart(words('bodyM', 'Thrown by hand'), box, box), id })
  const part = (id: string, style: Part['style'], inside: Part): Part => ({
    id,
    style,
    box,
    mobile: box,
    parts: [inside],
  })
  const site = siteOf([
    {
      ...part('cards', 'repeater', part('card', 'repeaterCard', said('about'))),
      data: { type: 'Repeater', items: ['jug', 'cup', 'bowl'] },
    },
    part('show', 'slides', part('slide', 'slide', said('step'))),
    part('states', 'stateBox', part('state', 'boxState', said('now'))),
    part('offer', 'mediaBox', said('wide')),
    part('group', 'group', { ...button('Ask', undefined, box, box), id: 'ask' }),
  ])
  const html = `<style>
    [id$=inlineContent] { position: relative !important }
    #cardsinlineContent { display: grid; grid-template-columns: repeat(auto-fit, minmax(300px, 1fr)) }
    #cards { height: 300px }
    #ask { position: relative; width: 200px; height: 40px }
    @media (max-width: 900px) { #offer { display: none } }
  </style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.pages['masterPage']!.data['document_data']!['masterPage']!['layoutSettings'] = { mechanism: 'mesh' }
  const rendererModel = { siteMetaData: { isResponsive: true }, runningExperiments: { sv_meshLayout: 'new' } }
  site.records = { rendererModel, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  const page = await openPage()
  const widths = () =>
    page.evaluate(() => ['about__jug', 'step', 'now', 'offer'].map(id => document.getElementById(id)?.offsetWidth))
  for (const [width, ...expected] of [
    [1440, 480, 1440, 1440, 1440],
    [820, 410, 820, 820, 0],
    [390, 390, 390, 390, 0],
  ] as const) {
    await page.setViewportSize({ width, height: 900 })
    if (width === 1440) await page.goto(host.address)
    await page.waitForFunction('window.APP_LOADED')
    expect(await widths()).toEqual(expected)
    expect((await page.locator('#cards').boundingBox())!.height).toBe(300)
    await page.locator('#ask').click({ trial: true, timeout: 2000 })
  }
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
  const host = await serve({ site, rendersPages: true })
  // The server doesn't know the size. Until the browser has measured it, no small pictures stand in a corner.
  const early = await openPage({ ...phone, javaScriptEnabled: false })
  await early.goto(host.address)
  expect(await early.locator('quv-image').count()).toBeGreaterThan(0)
  expect(await early.locator('quv-image').filter({ visible: true }).count()).toBe(0)
  const page = await openLive(host.address, phone)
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
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address, phone)
  const size = () => page.locator('#pots').evaluate(({ offsetWidth, offsetHeight }: any) => [offsetWidth, offsetHeight])
  await expect.poll(size).toEqual([390, 195])
  await page.locator('#potsshowMore').tap()
  await expect.poll(async () => (await size())[1]).toBeGreaterThan(300)
  expect((await size())[0]).toBe(390)
})

test('the next page lies over the one that is left, and nothing of that one stays', async () => {
  const site = exampleSite()
  site.records!.rendererModel!.siteMetaData = { isResponsive: true }
  const host = await serve({ site })
  const page = await openLive(host.address)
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

test('whom site code leads to the start of a shorter next step arrives there, and no press moves the page', async () => {
  const site = siteOf(['step', 'next', 'rest'].map(id => ({ ...textPart(words('bodyM', id), [0, 0, 300, 60]), id })))
  const html = `<style>#homeinlineContent > div { position: relative; height: 3000px }
    #homeinlineContent > #next { height: 60px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address, phone)
  const [before, after] = await page.evaluate(async () => {
    const [step, next] = ['step', 'next'].map(id => document.getElementById(id)!)
    scrollTo({ top: 2500, behavior: 'instant' })
    const entry = document.createElement('button')
    entry.style.cssText = 'position: absolute; top: 2600px'
    document.body.append(entry)
    entry.click()
    // Many lists of owners hide like this.
    entry.style.top = '-9999px'
    step!.style.setProperty('height', '2990px', 'important')
    await new Promise(resolve => setTimeout(resolve, 300))
    const before = scrollY
    next!.click()
    step!.style.setProperty('height', '1900px', 'important')
    feskInstance.$call('animatedScrollTo', { y: 1000 })
    await new Promise(resolve => setTimeout(resolve, 1500))
    return [before, scrollY]
  })
  expect(Math.abs(before! - 2500)).toBeLessThanOrEqual(10)
  expect(after).toBe(1000)
})

test('what becomes longer above the window moves nobody who reads below it', async () => {
  const site = siteOf(['list', 'story'].map(id => ({ ...textPart(words('bodyM', id), [0, 0, 300, 60]), id })))
  const section = { componentType: 'responsive.components.Section', skin: 'skins.core.InlineSkin' }
  for (const part of site.pages['home']!.structure.components!) Object.assign(part, section)
  const html = `<style>#homeinlineContent { position: relative }
    #list, #story { position: relative; height: 1500px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  // Before the viewer comes, it holds for the server's markup. Safari holds no place itself.
  for (const browser of ['without scripts', 'Chromium', 'Safari']) {
    const javaScriptEnabled = browser !== 'without scripts'
    const page = await openPage({ ...phone, javaScriptEnabled, isHeard: true })
    if (browser === 'Safari') await page.addInitScript(() => void (CSS.supports = name => name !== 'overflow-anchor'))
    await page.goto(host.address)
    if (browser === 'Safari') await page.addStyleTag({ content: 'html { overflow-anchor: none }' })
    if (javaScriptEnabled) await page.waitForFunction('window.APP_LOADED')
    await page.waitForLoadState('networkidle')
    await page.mouse.wheel(0, 1600)
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(1600)
    // He reads.
    await page.waitForTimeout(500)
    await page.evaluate(() => document.getElementById('list')!.style.setProperty('height', '1900px'))
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(2000)
    if (browser !== 'Safari') continue
    // What comes in by an animation stands elsewhere meanwhile.
    await page.evaluate(() => {
      document.getElementById('story')!.style.transform = 'translateY(90px)'
      document.getElementById('list')!.style.height = '2000px'
    })
    await expect.poll(() => page.evaluate(() => scrollY)).toBe(2100)
  }
})

test('who turns his phone reads on where he was, though the text above has other lines then', async () => {
  const texts = ['before', 'story'].map(id => ({
    ...textPart(words('bodyM', `${id} `.repeat(900)), [0, 0, 300, 60]),
    id,
  }))
  const site = siteOf(texts)
  const html = '<style>#homeinlineContent, #before, #story { position: relative }</style>'
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = {
    // Where something covers the top of the page, the browser holds on to that.
    renderFlags: { isQuvAdsAllowed: true },
    rendererModel: { siteMetaData: { isResponsive: true } },
    publicModel: { htmlEmbeds: [sheet] },
  }
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address, { ...phone, isHeard: true })
  await page.waitForLoadState('networkidle')
  const way = () =>
    page.evaluate(() => Math.round(document.getElementById('story')!.getBoundingClientRect().top - innerHeight / 2))
  const start = await way()
  await page.evaluate(async start => {
    const hasScrolled = new Promise(resolve => addEventListener('scroll', resolve, { once: true }))
    scrollBy({ top: start, behavior: 'instant' })
    await hasScrolled
    // He reads.
    await new Promise(resolve => setTimeout(resolve, 500))
  }, start)
  for (const [width, height] of [
    [800, 390],
    [390, 800],
  ] as const) {
    await page.setViewportSize({ width, height })
    await expect.poll(async () => Math.abs(await way())).toBeLessThan(40)
  }
})

test('who goes back finds his place, though what is above it becomes as high as before only later', async () => {
  const site = exampleSite()
  const link = textPart(words('bodyM', '<a dataquery="#next">Pots</a>'), [0, 0, 300, 60], undefined, [
    { id: 'next', ...pageLink('pots') },
  ])
  site.pages['home'] = siteOf([
    { ...textPart(words('bodyM', 'List'), [0, 0, 300, 60]), id: 'list' },
    { ...link, id: 'story' },
  ]).pages['home']!
  const html = `<style>#homeinlineContent, #list, #story { position: relative }
    #list { height: 1500px } #story { height: 4000px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site })
  const page = await openLive(host.address, phone)
  const grow = (height: number) =>
    page.locator('#list').evaluate((list, height) => list.style.setProperty('height', `${height}px`), height)
  const top = () => page.locator('#story').evaluate(story => Math.round(story.getBoundingClientRect().top))
  await grow(1900)
  await page.evaluate(() => scrollTo(0, 2600))
  await page.waitForTimeout(300)
  const before = await top()
  await page.locator('#story a').evaluate((link: HTMLElement) => link.click())
  await page.locator('#pots').waitFor({ state: 'attached' })
  await page.waitForTimeout(1000)
  await page.goBack()
  await page.locator('#story').waitFor()
  // While the pages change, and after that.
  await grow(1700)
  await page.waitForTimeout(1500)
  await grow(1900)
  await page.waitForTimeout(300)
  expect(await top()).toBe(before)
})

test('what the visitor presses stays in sight while the open answer above it closes, at once or slowly', async () => {
  const names = ['first', 'answer', 'second', 'rest']
  const site = siteOf(names.map(id => ({ ...textPart(words('bodyM', id), [0, 0, 300, 60]), id })))
  const html = `<style>#homeinlineContent > div { position: relative; height: 60px }
    #homeinlineContent > #answer { height: 1500px } #homeinlineContent > :is(#first, #rest) { height: 3000px }</style>`
  const sheet = { id: 'sheet', position: 'head', embedType: 'custom', loadOnce: true, content: { html } } as const
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } }, publicModel: { htmlEmbeds: [sheet] } }
  const host = await serve({ site, rendersPages: true })
  // Safari holds no place itself.
  for (const anchoring of ['none', 'auto']) {
    const page = await openPage({ ...phone, isHeard: true })
    await page.goto(host.address)
    await page.addStyleTag({ content: `html { overflow-anchor: ${anchoring} }` })
    await page.waitForFunction('window.APP_LOADED')
    await page.waitForLoadState('networkidle')
    await page.evaluate(() => {
      const header = '<header style="position: fixed; top: 0; z-index: 99; width: 100%; height: 60px"></header>'
      document.body.insertAdjacentHTML('beforeend', header)
    })
    /** Presses the question at 300 px, and returns where it is in each frame while the answer above gets these heights. */
    const press = (heights: number[]) =>
      page.evaluate(async heights => {
        const [answer, second] = ['answer', 'second'].map(id => document.getElementById(id)!)
        const frame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
        answer!.style.height = ''
        await frame()
        scrollBy({ top: second!.getBoundingClientRect().top - 300, behavior: 'instant' })
        await frame()
        await frame()
        second!.click()
        const tops: number[] = []
        for (const height of heights) {
          answer!.style.setProperty('height', `${height}px`, 'important')
          await frame()
          tops.push(Math.round(second!.getBoundingClientRect().top))
        }
        return tops
      }, heights)
    expect(await press([0, 0])).toEqual([300, 300])
    const tops = await press(Array.from({ length: 31 }, (_, step) => 1500 - 50 * step))
    // It goes up and stops below the header, and never jumps back.
    expect(tops).toEqual(tops.toSorted((one, other) => other - one))
    expect(tops.at(-1)).toBeGreaterThanOrEqual(60)
    // Nobody follows a button that hides, such as "Load more".
    const before = await page.evaluate(async () => {
      const second = document.getElementById('second')!
      second.click()
      second.style.cssText = 'position: absolute !important; top: 0; visibility: hidden'
      await new Promise(resolve => setTimeout(resolve, 300))
      second.style.cssText = ''
      return scrollY
    })
    expect(before).toBeGreaterThan(2000)
    // A list that is emptied until its longer answer has come leaves him where he was.
    expect((await press([0, 0, 1500])).at(-1)).toBe(300)
    /** Presses a button whose script scrolls frame by frame, and returns how far that has led. */
    const lead = (button: string) =>
      page.evaluate(async button => {
        const start = scrollY
        document.querySelector<HTMLElement>(button)!.click()
        for (let step = 1; step <= 10; step++) {
          await new Promise(requestAnimationFrame)
          scrollTo({ top: start - 20 * step, behavior: 'instant' })
        }
        await new Promise(resolve => setTimeout(resolve, 100))
        return start - scrollY
      }, button)
    expect(await lead('#second')).toBe(200)
    // With 1.25 pixels to a point, pages end a little below the place that their height tells.
    await page.evaluate(() => {
      const { documentElement } = document
      Object.defineProperty(documentElement, 'clientHeight', { value: documentElement.clientHeight + 0.4 })
      scrollTo({ top: 1e6, behavior: 'instant' })
    })
    expect(await lead('body > header')).toBe(200)
  }
})

test('a pressed question also stays in sight where a style sheet alone opens its answer', async () => {
  const question = (id: string) =>
    `<input type="radio" name="open" id="${id}"><label for="${id}">${id}</label><p>An answer</p>`
  // Safari holds no place itself.
  const accordion = `<style>
    html { overflow-anchor: none }
    #homeinlineContent { position: relative }
    #questions { height: auto !important }
    #questions input { display: none }
    #questions label { display: block; padding: 14px }
    #questions p { height: 1500px }
    #questions input:not(:checked) + label + p { display: none }
  </style><div style="height: 900px"></div>${question('first')}${question('second')}<div style="height: 3000px"></div>`
  const site = siteOf([{ ...textPart(words('bodyM', ''), [0, 0, 300, 60]), id: 'questions' }])
  site.records = { rendererModel: { siteMetaData: { isResponsive: true } } }
  const host = await serve({ site, rendersPages: true })
  const page = await openLive(host.address, { ...phone, isHeard: true })
  await page.waitForLoadState('networkidle')
  // The owner's code puts it there.
  await page.locator('#questions').evaluate((box, markup) => void (box.innerHTML = markup), accordion)
  await page.getByText('first').tap()
  const second = page.getByText('second')
  const top = () => second.evaluate(question => Math.round(question.getBoundingClientRect().top))
  await second.evaluate(question => scrollBy({ top: question.getBoundingClientRect().top - 300, behavior: 'instant' }))
  await expect.poll(top).toBe(300)
  await second.tap()
  await expect.poll(() => page.locator('#first + label + p').isVisible()).toBe(false)
  await expect.poll(top).toBe(300)
})
