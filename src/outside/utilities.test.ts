// Checks the helpers that external packages use.
import { expect, test } from 'vitest'
import { createCoreUtils } from './utilities'

/**
 * Texts take the place of whole groups of helpers, so that a glance at the result shows which
 * source won.
 */
const { propsSelectorsUtils, staticValue, fontUtils, ...rest } = createCoreUtils(
  { svg: 'hidden', urlUtils: 'warm' },
  { linkUtils: 'links' },
)

test('helpers defined here replace helpers of the same name', () => {
  // The module's own svg replaces the one from warmupUtils, which in turn replaces the shared
  // urlUtils. The last argument adds linkUtils.
  expect(rest).toMatchObject({
    svg: { createSvgFetchRequest: expect.any(Function) },
    urlUtils: 'warm',
    linkUtils: 'links',
  })
})

test('prop types contain their value, and the given validator does not change', () => {
  const text = Object.assign(() => null, { isRequired: () => null })
  const type = staticValue(text, 'skin')
  expect(propsSelectorsUtils.fetch(type as never, {}, {})).toBe('skin')
  // The validator still has isRequired as its only key, so staticValue did not write on it. A type
  // that isn't global has no id, hence null.
  expect([Object.keys(text), propsSelectorsUtils.getGlobalId(type)]).toEqual([['isRequired'], null])
  expect(() => propsSelectorsUtils.createComponentDorvoType(text, () => 1, 'true' as never)).toThrow(
    'is structural parameter must be a boolean',
  )
  expect(() => propsSelectorsUtils.createGlobalDorvoType(text, () => 1, '')).toThrow('global dorvo type must define id')
})

// The last two rows differ on purpose: undefined stands for a known browser that is too old, null
// for a combination that isn't listed.
test.each([
  ['old versions of Safari on a Mac get woff', { safari: true, version: '9' }, { mac: true }, 'woff'],
  ['browsers that are too old get no format', { chrome: true, version: '60' }, { android: true }, undefined],
  ['for unknown combinations there is no answer', { chrome: true, version: '99' }, { windows: true }, null],
] as const)('%s', (_, browser, os, format) => expect(fontUtils.getBrowserFontSupport(browser, os)).toBe(format))

test("the fonts of a page start with the theme's, and each one is listed once", () => {
  // Both theme fonts are lora, and the page's data names it again, yet it may appear only once
  // below.
  const fonts = ['normal normal 400 20px/1.4em lora {color_1}', 'normal normal 400 14px/1.4em lora {color_2}']
  const site = { getFontsMap: () => fonts, getDataByQuery: () => ({ usedFonts: ['lora', 'arial'] }) }
  expect(fontUtils.getPageUsedFontsList(site)).toEqual(['lora', 'arial'])
  // Only the first font's data is passed, so the address ends right after Lora and its separator.
  expect(fontUtils.getGoogleFontsUrl(fontUtils.getPageFontsMetaData(site).slice(0, 1))).toMatch(
    /family=Lora:n,b,i,bi\|$/,
  )
})
