import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../tests/browser'

const page = inPage<typeof import('./binding.testPage')>('src/model-runtime/binding.testPage.ts')

test('one text changes among a thousand components: one of them renders', async () => {
  const { renders, text, refs } = await page.changeOneText()
  expect([renders, text, refs]).toEqual([['c500'], 'new', 1001])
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

test('components with one id change together, and a second site on the page has its own', async () => {
  const markup = (first: string, second: string) =>
    `<p id="root">root<p id="c0">${first}</p><p id="c1">${second}</p></p>`
  const [both, last, twin] = ['both', 'last', 'twin'].map(text => `<p id="c2">${text}</p>`)
  expect(await page.showTwice()).toEqual([
    markup(`text 0${both}`, `text 1${both}`), markup('left', `text 1${last}`), true,
    markup(`text 0${twin}`, `text 1${twin}`),
  ])
})

test('one that breaks in any hook leaves a marker, the others go on, and a new visit tries it again', async () => {
  const first = ['constructor', 'componentWillMount', 'render', 'inside', 'componentDidMount']
  const later = [
    'componentWillReceiveProps', 'shouldComponentUpdate', 'componentWillUpdate', 'render', 'inside',
    'getSnapshotBeforeUpdate', 'componentDidUpdate',
  ]
  expect(await page.breakInHooks(first, later)).toEqual(
    [...first, ...later].map(hook => [
      hook, '<p id="root">root<div id="c0" data-dead-comp="true"></div><p id="c1">text 1</p></p>', 'is known',
      '<p id="root">new root<div id="c0" data-dead-comp="true"></div><p id="c1">new</p></p>',
      '<p id="root">root<b>whole</b><p id="c1">new</p></p>',
    ]),
  )
  expect(takeConsole()).toEqual(
    [...first, ...later].map(() => expect.stringContaining('The component c0 could not be rendered.')),
  )
})

test('without the page the visitor keeps what the server drew, or is told', async () => {
  const { written, seen } = await page.breakThePage()
  const marker = (id: string) => `<div id="${id}" data-dead-comp="true">sorry</div>`
  const kept = [`false ${written}`, `false ${written}`]
  expect(seen).toEqual([...kept, `false ${marker('root')}`, ...kept, `false <p id="root">root${marker('c0')}</p>`])
  takeConsole()
})

test('one that breaks while it leaves harms nobody who stays', async () => {
  expect(await page.breakWhileLeaving()).toBe('<p id="root">root<div><b>back</b> too</div></p>')
  const warning = expect.stringContaining('A component failed while it left the page.')
  expect(takeConsole()).toEqual([warning, warning])
})

test('a widget may catch its own errors', async () => {
  expect(await page.breakInsideWidgets()).toBe(
    '<p id="root">rootsorrysorry<div id="c2" data-dead-comp="true"></div></p>',
  )
  expect(takeConsole()).toEqual([expect.stringContaining('The component c2 could not be rendered.')])
})

test('a component that changes the model while it is drawn is drawn once more, and so are the others', async () => {
  expect(await page.changeWhileDrawing()).toBe('<p id="root">new root<b>new</b><p id="c1">new too</p></p>')
})

test('default props stand behind those of the model and of parents', async () => {
  const [titled, plain, added] = [
    '<b title="default">new</b>', '<i title="default">new</i>', '<b title="added">new</b>',
  ]
  expect(await page.useDefaults()).toBe(`<p id="root">root${titled}${plain}${added}</p>`)
})

test('widgets from outside may keep state, and load parts of themselves', async () => {
  const markup = (text: string) => `<p id="root">root${text}</p>`
  expect(await page.loadInsideWidget()).toEqual([markup('waiting'), markup('text 0: nothing'), markup('chosen: tea')])
})

test('what waits below the window hears the click that wakes it, and a change wakes all', async () => {
  expect(await page.touchWhatWaits()).toEqual([
    ['c0', 'c2'], ['c2'], false, ['c1', 'c3', 'c3'], true, 'text 0text 1text 2new', true,
  ])
})
