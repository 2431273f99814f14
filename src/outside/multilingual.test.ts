import { expect, test } from 'vitest'
import { multilingual } from './multilingual'

test('another language is stored, and its page is shown at its address', () => {
  const seen: unknown[] = []
  let current = 'en'
  const choose = multilingual.setCurrentLanguage({
    dal: { get: () => current, set: (_, code) => void (current = code as string) },
    pointers: { multilingual: { currentLanguageCode: () => 'code' } },
    siteDataAPI: {
      siteData: {
        isInSSR: () => true,
        currentUrl: { full: 'https://a.example/shop?x=1&lang=en#b' },
        getRootNavigationInfo: () => ({ pageId: 'shop', queryParams: { lang: 'en' } }),
      } as never,
    },
    siteAPI: { updatePageNavInfo: info => void seen.push(info) },
  })
  choose('en')
  choose('pt')
  expect([current, seen.length]).toEqual(['pt', 1])
  expect(seen[0]).toMatchObject({
    pageId: 'shop',
    isLanguageChange: true,
    full: 'https://a.example/shop?x=1&lang=pt#b',
    query: { x: '1', lang: 'pt' },
  })
  expect(seen[0]).not.toHaveProperty('queryParams')
})
