// Opens pages with modules that the hosting service delivers: components of older packages, and tools for stored pages.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, startHost } from '../dev-host'
import type { DocumentStructure } from '../src/page/records'
import { openPage, phone, takeConsole } from './browser'

const widget = (name: string, more: Partial<DocumentStructure>): DocumentStructure => ({
  id: name,
  type: 'Container',
  componentType: `wysiwyg.viewer.components.${name}`,
  layout: { x: 100, y: 300, width: 300, height: 100 },
  ...more,
})

let host: Host
let phonePots: DocumentStructure[]
beforeAll(async () => {
  const site = exampleSite()
  const { workshop, pots } = site.pages
  const title = workshop!.structure.components![0]!.components![0]!
  workshop!.data['document_data']!['prices'] = { id: 'prices', type: 'Table', items: [['A cup', '€ 14']] }
  workshop!.structure.components!.push(
    widget('Table', { dataQuery: '#prices', skin: 'wysiwyg.viewer.skins.table.TableComponentDefaultSkin' }),
    widget('StripContainer', { components: [{ ...title, id: 'inner' }] }),
  )
  // A gallery in a frame, which a package draws with the mixins of our frames.
  const { glazes } = site.pages
  glazes!.data['document_data']!['seats'] = { id: 'seats', type: 'TPAWidget', applicationId: '10', widgetId: 'days' }
  glazes!.structure.components!.push({
    ...widget('Masonry', { dataQuery: '#seats', skin: 'wysiwyg.viewer.skins.TPAWidgetSkin' }),
    componentType: 'tpa.viewer.components.Masonry',
  })
  const { wheel } = site.pages
  wheel!.data['document_data']!['phone'] = { id: 'phone', type: 'VectorImage', svgId: 'svgshape.v2.Svg_phone' }
  wheel!.structure.components!.push(
    ...['BackToTopButton', 'VectorImage'].map(name => widget(name, { dataQuery: '#phone' })),
  )
  // The form of older documents.
  const { mobileComponents = [], ...structure } = pots!.structure
  phonePots = mobileComponents
  pots!.structure = { ...structure, mobile: mobileComponents } as unknown as DocumentStructure
  host = await startHost({ site, rendersPages: true })
})
afterAll(() => host.close())

const file = 'dist/packages-bin/table/table.min.js'
test.each([
  ['/workshop', file],
  ['/workshop?clientSideRender=true', file],
  // Developers get the source.
  ['/workshop?debug=table', 'packages/table/src/main/table.js'],
])(
  'on %s a component comes as the package %s, and one without its package shows what is in it',
  async (path, address) => {
    const page = await openPage()
    await page.route('**/stripContainer.min.js', route => route.fulfill({ status: 404 }))
    const isAsked = page.waitForRequest(`**/${address}`)
    await page.goto(host.address + path)
    await page.getByRole('cell', { name: 'A cup' }).waitFor()
    await isAsked
    expect(await page.locator('#StripContainer #inner').innerText()).not.toBe('')
    const place = await page.locator('#StripContainer').boundingBox()
    expect(place).toMatchObject({ y: 300 + 92, width: 300, height: 100 })
    await expect.poll(() => takeConsole().filter(text => text.includes('"stripContainer"')).length).toBe(1)
  },
)

test('a package draws a frame of its own with our mixins, and the page answers it', async () => {
  const page = await openPage()
  const code = `define('tpaGalleries', ['componentsCore', 'tpaComponents'], (core, { tpaMixins }) => {
    core.compRegistrar.register('tpa.viewer.components.Masonry', {
      mixins: [tpaMixins.tpaCompBase, tpaMixins.tpaUrlBuilder, tpaMixins.tpaCompApi],
      getBaseUrl: () => 'https://pots.example/gallery?height=90&pot=cup&pot=jug',
      mutateIframeUrlQueryParam: query => ({ ...query, columns: 3 }),
      setAppIsAlive() { this.sendPostMessage({ waitForIFrameToLoad: true, pot: 'A jug' }) },
    })
  })`
  const inside = `<script>
    const say = (type, data) => parent.postMessage(JSON.stringify({ intent: 'TPA2', compId: 'Masonry', type, data }), '*')
    addEventListener('message', ({ data }) => data.includes('pot') && document.write(JSON.parse(data).pot))
    say('appIsAlive')
    say('heightChanged', { height: 420 })
  </script>`
  await page.route('**/tpaGalleries.min.js', route => route.fulfill({ contentType: 'text/javascript', body: code }))
  await page.route('https://pots.example/**', route => route.fulfill({ contentType: 'text/html', body: inside }))
  const asked = page.waitForRequest('https://pots.example/**')
  await page.goto(`${host.address}/glazes`)
  const query = new URL((await asked).url()).searchParams
  const told = ['height', 'pot', 'columns', 'compId', 'deviceType'].map(name => query.getAll(name))
  expect(told).toEqual([['90', '100'], ['cup', 'jug'], ['3'], ['Masonry'], ['desktop']])
  await page.frameLocator('#Masonryiframe').getByText('A jug').waitFor()
  // It can name those that it wants, of its own and of the first ones that we add.
  const gallery = `feskInstance.$model.ComponentsRenderAspect.compRefs['Masonry']`
  const few = `${gallery}.buildUrl('https://pots.example/?lang=pt&pot=cup&size=9', ['pot', 'pageId'])`
  expect(await page.evaluate(few)).toMatch(/\?pot=cup&pageId=glazes&vsi=[^&]+&lang=en&/)
  expect((await page.locator('#Masonry').boundingBox())?.height).toBe(420)
})

test('a package brings the component that ours of the same name lacks, and the others stay ours', async () => {
  const page = await openPage()
  const shapes = `define('svgShape', ['componentsCore', 'react'], ({ compRegistrar, mixins }, { createElement }) => {
    for (const name of ['BackToTopButton', 'VectorImage'])
      compRegistrar.register('wysiwyg.viewer.components.' + name, {
        mixins: [mixins.skinBasedComp],
        render: () => createElement('b', {}, name + ' from afar'),
      })
  })`
  await page.route('**/svgShape.min.js', route => route.fulfill({ contentType: 'text/javascript', body: shapes }))
  await page.goto(`${host.address}/wheel`)
  await page.getByText('BackToTopButton from afar').waitFor()
  expect(await page.locator('#VectorImage svg').count()).toBe(1)
})

test('a stored page of an older form is brought up to date', async () => {
  host.fail('/site-assets/')
  const page = await openPage(phone)
  await page.goto(`${host.address}/pots?clientSideRender=true`)
  await page.getByText('What stands on the shelf today').waitFor()
  expect(host.received('/unpkg/dorvo-data-fixer')).toHaveLength(1)
  const structure = await page.evaluate(() => (window as any).feskInstance.structure)
  expect(phonePots.map(({ id }) => structure[id].layout.y)).toEqual(phonePots.map(({ layout }) => layout!.y))
  // Both tools found what they need.
  expect(takeConsole().join()).not.toContain('needed by')
})
