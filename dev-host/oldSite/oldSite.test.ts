// Reads the records of a site that has been edited for years.
import { expect, test } from 'vitest'
import { componentClass, defineComponent } from '../../src/componentsCore/defineComponent'
import type { DataItem } from '../../src/page/records'
import { siteLanguages } from '../../src/view-model/site/languages'
import { testSite } from '../../src/view-model/testSite'
import { addressCases, languageCase, masterPage, menuCase, siteRecord } from './records'

/**
 * The rows send full addresses, so the site takes its origin from the first row and answers as the
 * host that the rows name.
 */
const origin = new URL(addressCases[0]!.sends).origin
const Menu = componentClass(defineComponent({ propTypes: { items: { id: 'Menu.menuItems' } } }))
/**
 * The tests here share this one site, built from the same masterPage and siteRecord, so a change
 * to either can move the expectations of several tests.
 */
const site = testSite({
  nodes: { menu: { componentType: 'Menu' } },
  compClasses: { Menu },
  data: { document_data: masterPage.data.document_data as Record<string, Partial<DataItem>> },
  rendererModel: { ...siteRecord, sitePropertiesInfo: { multilingualInfo: languageCase.sends } },
  viewerModel: { externalBaseUrl: origin },
  currentUrl: {
    full: origin,
    protocol: 'https:',
    host: new URL(origin).host,
    path: '/',
    search: '',
    hash: '',
    query: {},
  },
})

test.each(addressCases)('$claim', ({ sends, expects }) => {
  expect(site.$call('parseUrl', sends)).toEqual(expects)
})

test(languageCase.claim, () => {
  expect(site.$read(siteLanguages).map(({ languageCode, status }) => [languageCode, status])).toEqual(
    languageCase.expects,
  )
})

interface Entry {
  label: string
  link?: { render?: { href?: string } }
  items: Entry[]
}
/**
 * Cuts an entry down to its label, the page its link leads to, and its children, recursively.
 * Spreading a falsy value adds no key, so an entry with neither link nor children becomes only its
 * label.
 */
const seen = ({ label, link, items }: Entry): object => ({
  label,
  ...(link?.render?.href && { page: site.$call('parseUrl', link.render.href)?.pageId }),
  ...(items.length && { items: items.map(seen) }),
})
test(menuCase.claim, () => {
  expect((site.compProps['menu']!['items'] as Entry[]).map(seen)).toEqual(menuCase.expects)
})
