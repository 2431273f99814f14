// Checks in a browser that components follow the model, and that a failing component does not harm others.
import { expect, test } from 'vitest'
import { inPage, takeConsole } from '../../../tests/browser'

const page = inPage<typeof import('./binding.testPage')>('src/model-runtime/binding/binding.testPage.ts')

test('when one text changes among a thousand components, only one component renders', async () => {
  const { renders, text, refs } = await page.changeOneText()
  expect([renders, text, refs]).toEqual([['c500'], 'new', 1001])
})

test('the page does not change while data is missing', async () => {
  expect(await page.holdBackUntilReady()).toEqual(['text 1', 'one', 1])
})

test('changes that are made while components mount are shown', async () => {
  expect(await page.changeWhileMounting()).toBe('told by c0')
})

test('a component shows what it is told right after it has appeared', async () => {
  expect(await page.tellNewcomer()).toBe('<p id="root">root<b>Ana is taken</b></p>')
})

test('components are added and removed with the structure', async () => {
  expect(await page.removeAndAdd()).toEqual({ text: 'roottext 2nine', renders: ['root', 'c9'] })
})

test('a component with a new key is created again', async () => {
  expect(await page.changeKey()).toEqual([false, true])
})

test('components with the same id change together, but not those of a second site on the page', async () => {
  const markup = (first: string, second: string) =>
    `<p id="root">root<p id="c0">${first}</p><p id="c1">${second}</p></p>`
  const [both, last, twin] = ['both', 'last', 'twin'].map(text => `<p id="c2">${text}</p>`)
  expect(await page.showTwice()).toEqual([
    markup(`text 0${both}`, `text 1${both}`),
    markup('left', `text 1${last}`),
    true,
    markup(`text 0${twin}`, `text 1${twin}`),
  ])
})

test('a component that hands its reference on is known by that, as long as it is on the page', async () => {
  expect(await page.handOn()).toEqual(['first', 'changed', undefined, 'changed'])
})

test('a component that fails in any hook is replaced, and tried again on the next visit', async () => {
  const first = ['constructor', 'componentWillMount', 'render', 'inside', 'componentDidMount']
  const later = [
    'componentWillReceiveProps',
    'shouldComponentUpdate',
    'componentWillUpdate',
    'render',
    'inside',
    'getSnapshotBeforeUpdate',
    'componentDidUpdate',
  ]
  expect(await page.breakInHooks(first, later)).toEqual(
    [...first, ...later].map(hook => [
      hook,
      '<p id="root">root<div id="c0" data-dead-comp="true"></div><p id="c1">text 1</p></p>',
      'is known',
      '<p id="root">new root<div id="c0" data-dead-comp="true"></div><p id="c1">new</p></p>',
      '<p id="root">root<b>whole</b><p id="c1">new</p></p>',
    ]),
  )
  expect(takeConsole()).toEqual(
    [...first, ...later].map(() => expect.stringContaining('The component c0 could not be rendered.')),
  )
})

test("if the whole page fails, the visitor keeps the server's markup or sees a message", async () => {
  const { written, seen } = await page.breakThePage()
  const marker = (id: string) => `<div id="${id}" data-dead-comp="true">sorry</div>`
  const kept = [`false ${written}`, `false ${written}`]
  expect(seen).toEqual([...kept, `false ${marker('root')}`, ...kept, `false <p id="root">root${marker('c0')}</p>`])
  takeConsole()
})

test('a component that fails while it is removed does not affect the others', async () => {
  expect(await page.breakWhileLeaving()).toBe('<p id="root">root<div><b>back</b> too</div></p>')
  const warning = expect.stringContaining('A component failed while it left the page.')
  expect(takeConsole()).toEqual([warning, warning])
})

test('a widget can catch its own errors', async () => {
  expect(await page.breakInsideWidgets()).toBe(
    '<p id="root">rootsorrysorry<div id="c2" data-dead-comp="true"></div></p>',
  )
  expect(takeConsole()).toEqual([expect.stringContaining('The component c2 could not be rendered.')])
})

test('when a component changes the model while it renders, all affected components render again', async () => {
  expect(await page.changeWhileDrawing()).toBe('<p id="root">new root<b>new</b><p id="c1">new too</p></p>')
})

test('props from the model and from parents replace default props', async () => {
  const [titled, plain, added] = [
    '<b title="default">new</b>',
    '<i title="default">new</i>',
    '<b title="added">new</b>',
  ]
  expect(await page.useDefaults()).toBe(`<p id="root">root${titled}${plain}${added}</p>`)
})

test('external widgets can have state, and can load parts of their code later', async () => {
  const markup = (text: string) => `<p id="root">root${text}</p>`
  expect(await page.loadInsideWidget()).toEqual([markup('waiting'), markup('text 0: nothing'), markup('chosen: tea')])
})

test('components below the window start with the first click on them, or all at once after a change', async () => {
  expect(await page.touchWhatWaits()).toEqual([
    ['c0', 'c2'],
    ['c2'],
    false,
    ['c1', 'c3', 'c3'],
    true,
    'text 0text 1text 2new',
    true,
  ])
})

test('components below the window can be sorted, and none renders again for that', async () => {
  expect(await page.sortWhatWaits()).toEqual(['c3 c2 c1 c0', 'c1 c3 c0 c2', ['c0', 'c1', 'c2', 'c3'], true])
})

const [c0, c1, c2] = ['<p id="c0">text 0</p>', '<p id="c1">new</p>', '<p id="c2">text 2</p>']
const ours = c0 + c1 + c2
test.each([
  ['the elements of others stay where they are', `<p>ad</p>${c0}<p id="ad"></p>${c1}${c2}<p>ad</p>`, 6],
  ['a missing component is drawn, the others are adopted', c0 + c2, 2, ours],
  ['the components of another page leave', `<p id="other">other</p>${c1}`, 1, ours],
])('%s', async (_, markup, stayed, expected = markup) => {
  expect(await page.adoptMarkup(markup)).toEqual([expected, stayed])
  const isStrange = expected !== markup
  expect(takeConsole()).toEqual(isStrange ? [expect.stringContaining("isn't that of this page")] : [])
})

test('adopted components in another order change their places', async () => {
  expect(await page.adoptMarkup(c2 + c0 + c1)).toEqual([ours, 3])
})
