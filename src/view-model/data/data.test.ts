// Checks how data items are resolved, translated and changed by site code.
import { expect, test } from 'vitest'
import { testSite } from '../testSite'
import { mergeDataItem } from './dataMerge'

test('references are replaced by the items, also in lists and nested records', () => {
  const { data } = testSite({
    data: {
      document_data: {
        picture: { type: 'Image', link: 'toPage' },
        toPage: { type: 'PageLink', pageId: '#home' },
        toNowhere: { type: 'PageLink', pageId: '#gone' },
        home: { type: 'Page', pageBackgrounds: { desktop: { ref: '#picture' } } },
        list: { type: 'ImageList', items: ['#picture', '#gone', '#toPage'] },
        text: { type: 'PlainText', link: '#picture' },
      },
    },
  })
  const { picture, toPage, toNowhere, list, text } = data.document_data as Record<string, any>
  expect(picture.link.pageId.pageBackgrounds.desktop).toHaveProperty('ref')
  expect(toNowhere.pageId).toBe('gone')
  expect(list.items.map((item: any) => item.id)).toEqual(['picture', 'toPage'])
  expect(list.items[1]).toBe(toPage)
  expect(text.link).toBe('#picture')
})

test('circular references end, and their items can still change', () => {
  const site = testSite({
    data: { document_data: { a: { type: 'Image', link: '#b' }, b: { type: 'Image', link: '#a' } } },
  })
  const item = (id: string) => site.data.document_data[id]!
  for (const title of ['one', 'two', 'three']) {
    site.updateDataItemField('a', 'title', title)
    expect(item('a')['title']).toBe(title)
  }
  site.updateDataItemField('a', 'link', undefined)
  expect([item('a')['link'], item('b')['link']]).toEqual([undefined, item('a')])
})

test("pictures without a quality get the site's quality", () => {
  const { full } = testSite({
    data: {
      document_data: {
        IMAGE_QUALITY: { type: 'ImageQuality', quality: 90 },
        a: { type: 'Image', quality: {} },
        b: { type: 'Image', quality: { quality: 30 } },
      },
    },
  })
  const { a, b } = full.nonTranslatedData.document_data
  expect([a!['quality'], b!['quality']]).toEqual([{ quality: 90 }, { quality: 30 }])
})

test("translations replace the fields of items, except a repeater's list of items", () => {
  const document_data = {
    title: { type: 'StyledText', text: 'Bread', metaData: { pageId: 'home' } },
    list: { type: 'Repeater', items: ['a'] },
  }
  const translated = { title: { text: 'Brot' }, list: { items: ['b'] } }
  const { data } = testSite({
    data: { document_data },
    currentLanguage: 'de',
    translations: { de: { data: { document_data: translated } } },
  })
  expect(data.document_data['title']).toEqual({
    id: 'title',
    type: 'StyledText',
    text: 'Brot',
    metaData: { pageId: 'home' },
  })
  expect(data.document_data['list']!['items']).toEqual(['a'])
})

test('site code can change an item for a single component, and undo the change', () => {
  const site = testSite({
    nodes: { label: { dataQuery: '#text' }, other: { dataQuery: '#text' } },
    data: { document_data: { text: { type: 'StyledText', text: 'old', size: 1 } } },
    runtime: { data: {} },
  })
  const shown = (id: string) => site.data.document_data[site.structure[id]!.dataQuery!.replace('#', '')]
  site.setRuntimeDataOverrides('document_data', 'label_runtime_text', { text: 'new' })
  expect(shown('label')).toEqual({ id: 'label_runtime_text', type: 'StyledText', text: 'new', size: 1 })
  expect(shown('other')!['text']).toBe('old')
  site.setRuntimeDataOverrides('document_data', 'label_runtime_text', undefined)
  expect(shown('label')!['text']).toBe('old')
})

test("when data is merged, a controller's settings keep their version, and connections are combined", () => {
  const own = { id: 'c', type: 'AppController', settings: '{"a":3,"version":5,"b":4}' }
  const merged = mergeDataItem('document_data', own, {
    id: 'c',
    type: 'AppController',
    settings: '{"a":1,"version":2}',
  })
  expect(JSON.parse(merged!['settings'])).toEqual({ a: 3, version: 2, b: 4 })
  const list = (item: string) => ({ id: 'c', type: 'ConnectionList', items: [item] })
  expect(mergeDataItem('connections_data', list('page'), list('copy'))!['items']).toEqual(['copy', 'page'])
})
