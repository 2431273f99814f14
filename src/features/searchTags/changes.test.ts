/*
 * Checks what calls that change a page's tags leave in the model: overrides by source, kind and
 * page, and fields of the page's data item. The calls take effect later, so the results are
 * awaited with `vi.waitFor`. The last test follows a change of language through to the finished
 * markup.
 */
import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { searchTags } from './index'

// The site moves on to `cups` before the calls have taken effect, yet both values belong to
// `home`. 'B' replaces 'A', while the schema is put into a list.
test('what is said before the code is there counts for the page that was shown then, in the order of saying', async () => {
  const site = testSite({})
  for (const value of ['A', 'B']) site.$call('setRunTimePageTitle', { value, source: 'LANTRY' })
  site.$call('setRunTimeSchemaFromFetcher', { a: 1 })
  site.setRootNavigationInfos({ primaryPage: { pageId: 'cups' } })
  await vi.waitFor(() =>
    expect(site.$model.SeoAspect.overrides).toEqual({
      LANTRY: { TITLE: { home: 'B' } },
      TPA: { STRUCTURED_DATA: { home: [{ a: 1 }] } },
    }),
  )
})

// The two lists of tags are joined in their order. The page title and keywords are given as
// undefined, so 'clay' stays.
test('an article says in one go what its page is called, and keeps what it does not say', async () => {
  const home = { id: 'home', type: 'Page', title: 'Blog', metaKeywordsSEO: 'clay' }
  const site = testSite({ data: { document_data: { home } } })
  const [metaTags, schema, moreTags] = [[{ name: 'a' }], { '@type': 'Article' }, [{ name: 'b' }]]
  site.$call('updatePageTitleAndMetaTags', 'The kiln', 'Two days', undefined, undefined, metaTags, schema, moreTags)
  await vi.waitFor(() =>
    expect(site.$model.SeoAspect.overrides.TPA).toEqual({
      TITLE: { home: 'The kiln' },
      DESCRIPTION: { home: 'Two days' },
      META_TAGS: { home: [{ name: 'a' }, { name: 'b' }] },
      STRUCTURED_DATA: { home: [{ '@type': 'Article' }] },
    }),
  )
  const described = { title: 'The kiln', descriptionSEO: 'Two days', metaKeywordsSEO: 'clay' }
  expect(site.$model.data['document_data']!['home']).toMatchObject(described)
  site.$call('setPageTitle', 'All articles')
  await vi.waitFor(() => expect(site.$model.data['document_data']!['home']!['title']).toBe('All articles'))
})

test('in another language the page gets tags of its own', async () => {
  const multilingualInfo = { originalLanguage: { languageCode: 'en' }, translationLanguages: [{ languageCode: 'fr' }] }
  const site = testSite({
    data: { document_data: { home: { type: 'Page', title: 'Cups' } } },
    translations: { fr: { data: { document_data: { home: { id: 'home', title: 'Tasses' } } } } },
    rendererModel: { siteInfo: {}, sitePropertiesInfo: { multilingualInfo } },
  })
  searchTags.init!(site, {} as never)
  // In the original language no tags are made here. They appear only after the switch to French,
  // with the translated title.
  expect(site.seo).toBeUndefined()
  site.updateCurrentLanguage('fr')
  await vi.waitFor(() => expect(site.seo?.tagsMarkup[0]).toBe('<title>Tasses</title>'))
})
