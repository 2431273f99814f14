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
  // The form of older documents.
  const { mobileComponents = [], ...structure } = pots!.structure
  phonePots = mobileComponents
  pots!.structure = { ...structure, mobile: mobileComponents } as unknown as DocumentStructure
  host = await startHost({ site, rendersPages: true })
})
afterAll(() => host.close())

test.each(['/workshop', '/workshop?clientSideRender=true'])(
  'on %s a component comes as a package, and one without its package shows what is in it',
  async path => {
    const page = await openPage()
    await page.goto(host.address + path)
    await page.getByRole('cell', { name: 'A cup' }).waitFor()
    expect(await page.locator('#StripContainer #inner').innerText()).not.toBe('')
    const place = await page.locator('#StripContainer').boundingBox()
    expect(place).toMatchObject({ y: 300 + 92, width: 300, height: 100 })
    await expect.poll(() => takeConsole().filter(text => text.includes('"stripContainer"')).length).toBe(1)
  },
)

test('a stored page of an older form is brought up to date', async () => {
  host.fail('/site-assets/')
  const page = await openPage(phone)
  await page.goto(`${host.address}/pots?clientSideRender=true`)
  await page.getByText('What stands on the shelf today').waitFor()
  expect(host.received('/unpkg/dorvo-data-fixer')).toHaveLength(1)
  const structure = await page.evaluate(() => (window as any).feskInstance.structure)
  expect(phonePots.map(({ id }) => structure[id].layout.y)).toEqual(phonePots.map(({ layout }) => layout!.y))
  takeConsole()
})
