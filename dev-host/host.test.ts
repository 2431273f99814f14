import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import type { PageDocument } from '../src/page/records'
import { exampleSite, type Host, siteOf, startHost, text, writeSite } from '.'
import { fontFaces } from './fontFaces'
import { frameOf, stepsOf } from './frame'

let host: Host
let folder: string

/** A picture that is red on the left and blue on the right. */
const twoColors = { create: { width: 400, height: 200, channels: 3, background: '#f00' } } as const
const blueHalf = {
  input: { create: { width: 200, height: 200, channels: 3, background: '#00f' } },
  left: 200,
  top: 0,
} as const

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'site-'))
  writeSite(siteOf([]), folder)
  mkdirSync(join(folder, 'media'), { recursive: true })
  await sharp(twoColors)
    .composite([blueHalf])
    .png()
    .toFile(join(folder, 'media', 'halves.png'))
  host = await startHost({ site: folder })
})
afterAll(async () => {
  await host.close()
  rmSync(folder, { recursive: true })
})
afterEach(() => host.restore())

/** Reads a record that the page puts on its window. */
const recordIn = (page: string, name: string) =>
  JSON.parse(new RegExp(`var ${name}=(.*?)(?:;var |</script>)`).exec(page)![1]!)

const ask = (path: string, options?: RequestInit) => fetch(`${host.address}${path}`, options)

test.each([
  ['fills a box from the middle', 'fill/w_100,h_100,al_c,q_85/a.png', 'png', 100, 100, 'red'],
  ['fills it from the right side', 'fill/w_100,h_100,al_r/a.png', 'png', 100, 100, 'blue'],
  ['keeps the focal point in sight', 'fill/w_30,h_90,fp_0.90_0.50,usm_0.66_1.00_0.01/a.webp', 'webp', 30, 90, 'blue'],
  ['cuts first, then scales', 'crop/x_220,y_0,w_100,h_100/fill/w_50,h_20,al_c/a.jpg', 'jpeg', 50, 20, 'blue'],
  ['cuts what was cut', 'crop/x_100,y_0,w_300,h_200/crop/x_150,y_0,w_60,h_40/a.png', 'png', 60, 40, 'blue'],
  ['keeps proportions when it fits', 'fit/w_100,h_100/a.png', 'png', 100, 50, 'red'],
])('a picture %s', async (_, rest, format, width, height, color) => {
  const made = sharp(await (await ask(`/media/halves.png/v1/${rest}`)).arrayBuffer())
  expect(await made.metadata()).toMatchObject({ format, width, height })
  const [red, , blue] = await made.extract({ left: 0, top: 0, width: 1, height: 1 }).removeAlpha().raw().toBuffer()
  expect(red! > blue! ? 'red' : 'blue').toBe(color)
})

test('no size leads out of the picture', () => {
  const picture = { width: 1500, height: 1000 }
  const sides = Array.from({ length: 90 }, (_, index) => 1 + index * 7)
  const regions = sides.flatMap(w => sides.map(h => frameOf(picture, stepsOf(`fill/w_${w},h_${h},al_br`)).region))
  expect(
    regions.filter(
      ({ left, top, width, height }) => Math.min(left, top) < 0 || left + width > 1500 || top + height > 1000,
    ),
  ).toEqual([])
})

test.each([
  ['no such picture', '/media/none.png/v1/fill/w_9,h_9/a.png', 404],
  ['a file outside the folder', '/media/..%2fpages%2fhome.json', 404],
  ['no size', '/media/halves.png/v1/fill/w_0,h_9/a.png', 400],
  ['a size that fills the memory', '/media/halves.png/v1/fill/w_90000,h_90000/a.png', 413],
  ['a cut beside the picture', '/media/halves.png/v1/crop/x_390,y_0,w_20,h_20/a.png', 400],
  ['a step by a built-in name', '/media/halves.png/v1/constructor/w_9,h_9/a.png', 400],
  ['an unknown service', '/_api/none', 404],
  ['an unknown document', '/storage/sites/none.json.z?v=3', 404],
])('refuses %s', async (_, path, status) => expect((await ask(path)).status).toBe(status))

test('a page document has one address with the service and others in the storage', async () => {
  const page = await (await ask('/')).text()
  const { pageList } = recordIn(page, 'rendererModel')
  const file = pageList.pages[0].pageJsonFileName
  const addresses = [
    `${host.address}/site-assets/singlePage/viewerViewModeJson?pageId=${file.replace('.json', '')}`,
    ...pageList.topology.map(
      ({ baseUrl, parts }: Record<string, string>) => baseUrl + parts!.replace('{filename}', file),
    ),
  ]
  const documents = await Promise.all(addresses.map(async address => (await fetch(address)).json()))
  expect(documents).toHaveLength(4)
  for (const document of documents) expect(document).toEqual(siteOf([]).pages['home'])
})

test('an answer travels compressed, and not again while it is the same', async () => {
  const finished = await startHost({ build: true })
  const address = `${finished.address}/page-service/page/masterPage`
  for (const encoding of ['br', 'gzip']) {
    const first = await fetch(address, { headers: { 'accept-encoding': encoding } })
    expect(first.headers.get('content-encoding')).toBe(encoding)
    expect(await first.json()).toEqual(JSON.parse(JSON.stringify(exampleSite().pages['masterPage'])))
    const again = await fetch(address, { headers: { 'if-none-match': first.headers.get('etag')! } })
    expect([again.status, await again.text()]).toEqual([304, ''])
  }
  await finished.close()
})

test('fails, waits and remembers on demand', async () => {
  host.fail('/_api/', 503)
  host.fail(/^\/bi\//, 0)
  host.delay('dynamicmodel', 60)
  const start = performance.now()
  expect((await ask('/_api/v2/dynamicmodel')).status).toBe(503)
  expect(performance.now() - start).toBeGreaterThan(50)
  await expect(ask('/bi/bt?et=1', { method: 'POST', body: 'x' })).rejects.toThrow()
  expect(host.received('/bi/bt')).toMatchObject([{ method: 'POST', query: { et: '1' }, body: 'x' }])
  host.restore()
  expect((await ask('/bi/bt')).status).toBe(204)
  expect(host.received('/bi/')).toHaveLength(1)
})

test('no title ends the script or the element that it stands in', async () => {
  const title = '</script></title><script>alert("1")</script>'
  const hostile = await startHost({ site: siteOf([], { title }) })
  const page = await (await fetch(hostile.address)).text()
  await hostile.close()
  expect(page).not.toContain('<script>alert')
  expect(recordIn(page, 'publicModel').siteDisplayName).toBe(title)
})

test('pages come with their markup, unless the address wants them empty', async () => {
  const rendering = await startHost({ rendersPages: true })
  const [page, empty, translated] = await Promise.all(
    ['/', '/?clientSideRender=true', '/?lang=pt'].map(async path => (await fetch(rendering.address + path)).text()),
  )
  await rendering.close()
  expect([page!, empty!].map(text => [recordIn(text, 'isStreaming'), recordIn(text, 'clientSideRender')])).toEqual([
    [true, false],
    [false, true],
  ])
  expect(page).toMatch(/var clientSideRender.*<div id="SITE_CONTAINER">.*Made slowly.*var warmupData/s)
  expect(page).toContain(`href="${rendering.address}/pots"`)
  expect(empty).toContain('<div id="SITE_CONTAINER"></div>')
  expect(translated).toMatch(/<html lang="pt".*Feito devagar/s)
})

test('pages come with their own title, tags and status', async () => {
  const rendering = await startHost({ rendersPages: true })
  const facts = await Promise.all(
    [
      '/home',
      '/pots/?from=mail',
      '/ask',
      '/?lang=toString',
      '/?lang=pt',
      '/seconds',
      '/nowhere',
      '/nowhere?lang=pt',
      '/members/guests',
    ].map(async path => {
      const response = await fetch(rendering.address + path)
      const page = await response.text()
      const original = /rel="canonical" href="(.*?)"/.exec(page)![1]!.replace(rendering.address, '')
      return [response.status, /<title>(.*?)<\/title>/.exec(page)![1], original, page.includes('content="noindex"')]
    }),
  )
  await rendering.close()
  const home = 'Salvenna Pottery: stoneware from the hill above the bay'
  expect(facts).toEqual([
    [200, home, '', false],
    [200, 'Pots | Salvenna Pottery', '/pots', false],
    // A popup above the home page.
    [200, home, '', false],
    [200, home, '', false],
    [200, 'Olaria Salvenna: grés da colina sobre a baía', '?lang=pt', false],
    // Only members may see it.
    [403, 'Seconds | Salvenna Pottery', '/seconds', false],
    [404, 'This page isn’t here | Salvenna Pottery', '/nowhere', true],
    [404, 'Esta página não está aqui | Salvenna Pottery', '/nowhere?lang=pt', true],
    // Its router refuses it.
    [403, 'This page is private | Salvenna Pottery', '/members/guests', true],
  ])
})

test('a search engine learns what an application in an iframe shows', async () => {
  const data = { type: 'TPAWidget', applicationId: 5, widgetId: 'player' }
  const frame = { ...text('', [0, 0, 300, 50]), style: 'application' as const, data }
  const tags = { title: 'Kiln opening, the film', 'og:video': 'https://films.example/kiln' }
  const markup = '<main itemscope=""><time itemprop="startDate" datetime="2026-05-01">1 May</time></main>'
  const player = { widgetId: 'player', widgetUrl: '', componentFields: { useSsrSeo: true, tags, markup } }
  const films = { type: 'public', applicationId: 5, appDefinitionId: 'films', widgets: { player } } as const
  const rendering = await startHost({
    site: { ...siteOf([frame]), records: { rendererModel: { clientSpecMap: { 5: films } } } },
    rendersPages: true,
  })
  const pageFor = async (userAgent: string) =>
    (await fetch(rendering.address, { headers: { 'user-agent': userAgent } })).text()
  const [visitor, bot] = [await pageFor('Chrome/150.0.0.0'), await pageFor('Googlebot/2.1')]
  await rendering.close()
  expect(bot).toMatch(/<title>Kiln opening, the film<.*"og:video" content="https:\/\/films\.example\/kiln"/s)
  expect(bot).toContain(markup)
  expect(visitor).toContain('<title>Salvenna Pottery')
})

test('a search engine sees the pictures of a gallery whose code the server can’t load', async () => {
  const items = [{ type: 'Image', uri: 'bowls.jpg', title: 'Four bowls', width: 3, height: 2 }]
  const site = siteOf([{ ...text('', [0, 0, 300, 50]), data: { type: 'ImageList', items } }])
  site.pages['home']!.structure.components![0]!.componentType = 'tpa.viewer.components.Masonry'
  const rendering = await startHost({ site, rendersPages: true })
  const page = await (await fetch(rendering.address, { headers: { 'user-agent': 'Googlebot/2.1' } })).text()
  await rendering.close()
  expect(page).toMatch(/<img src="[^"]*\/bowls\.jpg" alt="Four bowls"/)
})

test('a site without pages for members has the chat, too', async () => {
  const plain = await startHost({ site: siteOf([]) })
  const page = await (await fetch(plain.address, { headers: { cookie: 'chat=a-visitor' } })).text()
  await plain.close()
  expect(page).toContain('renderChatWidget')
})

test('a page shows what the data service has now', async () => {
  const site = exampleSite()
  const latestPost = async () => {
    const rendering = await startHost({ site: structuredClone(site), rendersPages: true })
    const page = await (await fetch(`${rendering.address}/journal`)).text()
    await rendering.close()
    return page.includes('Posted this minute')
  }
  const [post] = site.lists!.collections['Posts']!
  expect(await latestPost()).toBe(false)
  post!['title'] = 'Posted this minute'
  expect(await latestPost()).toBe(true)
})

test('a drawn page has its drawings, also where the addresses of services have no protocol', async () => {
  const site = exampleSite()
  const rendering = await startHost({ site, rendersPages: true })
  const mediaRootUrl = `${rendering.address.replace('http:', '')}/media/`
  site.records = { ...site.records, serviceTopology: { mediaRootUrl } }
  expect(await (await fetch(`${rendering.address}/workshop`)).text()).toContain('id="workshop-42svgcontent"')
  await rendering.close()
})

test('nobody waits for a page that is slow to draw, and later visitors get it', async () => {
  const site = siteOf([text(`Drawn at ${Date.now()}`, [0, 0, 300, 50])])
  const rendering = await startHost({ site, rendersPages: true, patience: 0 })
  const isDrawn = async () => recordIn(await (await fetch(rendering.address)).text(), 'isStreaming')
  expect(await isDrawn()).toBe(false)
  await expect.poll(isDrawn).toBe(true)
  await rendering.close()
})

test('a page that an unknown program asked for first has all that browsers can do when one comes', async () => {
  const rendering = await startHost({ rendersPages: true })
  const picturesFor = async (userAgent: string) => {
    const page = await (await fetch(rendering.address, { headers: { 'user-agent': userAgent } })).text()
    return [/data-position="(\w+)"/, /<img[^>]*\/bowls\.(\w+)"/].map(pattern => pattern.exec(page)?.[1])
  }
  const found = [
    await picturesFor('curl'),
    await picturesFor('Mozilla/5.0 (X11; Linux x86_64) Chrome/150.0.0.0 Safari/537.36'),
  ]
  await rendering.close()
  expect(found).toEqual([
    ['absolute', 'webp'],
    ['fixed', 'webp'],
  ])
})

test('no text brings a script into the markup, and no name of a component stops the layout', async () => {
  const hostile =
    '<script>alert(1)</script><img src="a.png" onerror="alert(1)"><a href="java&amp;#115;cript:alert(1)">still here</a>'
  const site = JSON.stringify(siteOf([text(hostile, [0, 0, 300, 50])])).replaceAll('"home-1"', '"constructor"')
  const rendering = await startHost({ site: JSON.parse(site), rendersPages: true })
  const page = await (await fetch(rendering.address)).text()
  await rendering.close()
  const markup = /<div id="SITE_CONTAINER">.*var warmupData/s.exec(page)![0]
  expect(markup).toMatch(/id="constructor".*still here/s)
  expect(markup).not.toMatch(/alert\(1\)<|onerror|java&#115;/)
})

test.each([
  ['Thai', 'น้ำ', ['U+e4d', 'U+e32']],
  ['Lao', 'ນ້ຳ', ['U+ecd', 'U+eb2']],
])('the early fonts have both letters as which browsers draw the %s "am"', async (_, word, drawn) => {
  const head = await fontFaces(siteOf([]), '/', `<p>${word}</p>`)
  expect(/"unicodeRange":"(.*?)"/.exec(head)![1]!.split(',')).toEqual(expect.arrayContaining(drawn))
})

test('everything that the example refers to is there', () => {
  const { pages } = exampleSite()
  const ids = (map: string) => new Set(Object.values(pages).flatMap(({ data }) => Object.keys(data[map]!)))
  const maps = ['document_data', 'design_data', 'behaviors_data', 'connections_data']
  const itemIds = new Set(maps.flatMap(map => [...ids(map)]))
  const texts = Object.values(pages).map(({ structure, data }) =>
    JSON.stringify([structure, data['document_data'], data['design_data']]),
  )
  const referred = [...texts.join('').matchAll(/"#([\w-]+)\\?"/g)].map(([, id]) => id!)
  expect(referred.length).toBeGreaterThan(1000)
  expect(referred.filter(id => !itemIds.has(id))).toEqual([])

  const nodes = Object.values(pages).flatMap(({ structure }) => nodesOf(structure))
  expect(nodes.filter(({ styleId }) => styleId && !ids('theme_data').has(styleId))).toEqual([])
  const desktop = Object.values(pages).flatMap(({ structure }) => nodesOf({ ...structure, mobileComponents: [] }))
  expect(new Set(desktop.map(({ id }) => id)).size).toBe(desktop.length)
})

const nodesOf = (node: PageDocument['structure']): PageDocument['structure'][] => [
  node,
  ...[node.children, node.components, node.mobileComponents].flatMap(nodes => nodes ?? []).flatMap(nodesOf),
]
