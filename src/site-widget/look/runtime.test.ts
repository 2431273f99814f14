// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { create, createTheme, RuntimeRenderer } from './runtime'

/**
 * Reads the order from the document itself. The mark tells the elements of one runtime from those
 * of another.
 */
const ids = (mark = 'sheet-id') =>
  [...document.head.querySelectorAll(`[${mark}]`)].map(style => style.getAttribute(mark))

test('sheets stand by depth, and one that comes again takes its new place', () => {
  const runtime = new RuntimeRenderer()
  for (const [id, depth] of [
    ['a', 2],
    ['b', 1],
    ['c', 2],
  ] as const)
    runtime.register(createTheme(`.${id}{}`, depth, id))
  document.head.append(document.createElement('link'))
  runtime.init(window)
  expect(ids()).toEqual(['b', 'a', 'c'])
  const [first] = document.head.querySelectorAll('style')
  runtime.register(createTheme('.a{top:0}', 3, 'a'))
  runtime.update()
  expect(ids()).toEqual(['b', 'c', 'a'])
  // The element of `b` is still the same one: `update` moves `c` before `a` and leaves alone what
  // stands right.
  expect(document.head.querySelector('style')).toBe(first)

  const other = new RuntimeRenderer()
  // The second runtime in this window finds the counter at 1 and marks its elements `sheet-id-1`.
  // Neither runtime touches the elements of the other.
  other.init(window)
  other.register(createTheme('', 0, 'x'))
  other.update()
  expect([ids(), ids('sheet-id-1')]).toEqual([['b', 'c', 'a'], ['x']])
  for (const sheet of [...runtime.styles]) runtime.removeStyle(sheet)
  // `removeStyle` only takes a sheet off the list. Its element leaves the head here.
  runtime.update()
  expect([ids(), ids('sheet-id-1')]).toEqual([[], ['x']])
})

test('a sheet gives an element its classes and states', () => {
  const sheet = create('root', 'Menu', { root: 'm-root', name: 'm-name' }, '', 1, 'menu')
  // 0 is a value and is shown, while `false` and `undefined` leave no attribute. `other` is not in
  // the class map and passes unchanged; `title` is dropped because it doesn't start with `data-`.
  expect(sheet('root  other', { isOpen: 0, wide: false, high: undefined }, { 'data-hook': 'x', title: 'no' })).toEqual({
    className: 'm-root other',
    'data-menu-isopen': 0,
    'data-hook': 'x',
  })
  expect(sheet('', {}, { className: 'x' })).toEqual({ className: ' x' })
  // A function has a `name` already, which the class must replace. `constructor` must not be found
  // on the prototype of the class map.
  expect([(sheet as unknown as Record<string, unknown>)['name'], sheet.$get('constructor')]).toEqual([
    'm-name',
    undefined,
  ])
})
