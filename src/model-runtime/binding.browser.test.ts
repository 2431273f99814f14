import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../tests/browser'

const page = inPage<typeof import('./binding.page')>('src/model-runtime/binding.page.ts')

test('one text changes among a thousand components: one of them renders', async () => {
  const { renders, text, refs } = await page.changeOneText()
  expect([renders, text, refs]).toEqual([['c500'], 'new', 1001])
})

test('a component that throws leaves one marker, and its siblings live', async () => {
  expect(await page.breakOne()).toBe('<p id="root">root<p id="c0">text 0</p><div id="c1" data-dead-comp="true"></div><p id="c2">text 2</p></p>')
  expect(takeConsole()).toEqual([expect.stringContaining('The component c1 could not be rendered.')])
})

test('while data is missing, what stands on the page stays', async () => {
  expect(await page.holdBackUntilReady()).toEqual(['text 1', 'one', 1])
})

test('what changes while components mount is shown', async () => {
  expect(await page.changeWhileMounting()).toBe('told by c0')
})

test('components come and go with the structure', async () => {
  expect(await page.removeAndAdd()).toEqual({ text: 'roottext 2nine', renders: ['root', 'c9'] })
})

test('a component with a new key is another one', async () => {
  expect(await page.changeKey()).toEqual([false, true])
})
