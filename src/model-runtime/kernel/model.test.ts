// Checks the model: derived values, collections, setters, effects, callbacks and errors.
import { expect, test, vi } from 'vitest'
import {
  type Collection,
  createModel,
  effect,
  flatten,
  keysWhere,
  type ModelBase,
  mapValues,
  modelParts,
  push,
  type Read,
  record,
  type SettersOf,
  type Source,
  set,
  splice,
  value,
  values,
} from '..'
import { any, filter, groupBy, keyBy } from './groups'

/**
 * The sample covers the kinds of container that a path can go through: a plain object (`size`), a
 * record by id (`items`) and lists (`list`, `names`). The optional fields let tests set and remove
 * them.
 */
interface Page {
  title: string
  size: { width: number; height?: number }
  items: Record<string, { text: string; next?: string }>
  list: number[]
  names: { id: string }[]
}
/**
 * A `*` in a path stands for a key that the call passes before the new value: `setText('a', 'C')`
 * writes `items/a/text`, and `setNumber(1, 3)` writes index 1 of `list`.
 */
const setters = {
  setTitle: set('title'),
  setWidth: set('size/width'),
  setHeight: set('size/height'),
  setSize: set('size'),
  setItem: set('items/*'),
  setText: set('items/*/text'),
  setNumber: set('list/*'),
  spliceList: splice('list/*'),
  pushList: push('list'),
  setName: set('names/*/id'),
}
/**
 * One call gives one definition for each path, so `input('size')` written inside a value below
 * stays the same source on every run.
 */
const { input, items, kept, callback, callbacks } = modelParts<
  Page,
  ModelBase<Page> & SettersOf<Page, typeof setters>
>()
const title = input('title')
const texts = items('items')
const list = input('list') as Source<number[]>

/**
 * A function and not a constant, because setters write into the object that a model was created
 * with. A shared one would carry changes from one test to the next.
 */
const page = (): Page => ({
  title: 'Home',
  size: { width: 10 },
  items: { a: { text: 'A' }, b: { text: 'B' } },
  list: [1, 0, 2],
  names: [{ id: 'a' }, { id: 'b' }],
})
/**
 * `more` brings effects, the library and `onError`. Effects already run once inside `createModel`,
 * so their first calls have happened before a test gets its instance.
 */
const model = <P extends Record<string, Source<unknown>>>(published: P, more: object = {}) =>
  createModel({ model: page(), setters, published, ...more })

test('a value is computed again only when something it has read has changed', () => {
  const run = vi.fn()
  const area = value($ => {
    // The counter sits inside the computation, so it tells a new run from a stored result, which
    // the returned number alone could not.
    run()
    return $(input('size')).width * 2
  })
  const site = model({ area, title })
  expect([site.area, site.area]).toEqual([20, 20])
  site.setTitle('Shop')
  expect([site.title, site.area]).toEqual(['Shop', 20])
  expect(run).toHaveBeenCalledTimes(1)
  site.setWidth(30)
  expect(site.area).toBe(60)
})

test('when one item changes, only the result for this item is computed again', () => {
  const run = vi.fn()
  const loud = mapValues(texts, ({ text }, id) => {
    run(id)
    return { text: `${text}!` }
  })
  // `b` reads a single item of `loud`, so it must not be touched when only `a` changes.
  const site = model({ loud, b: value($ => $(loud, 'b')) })
  const { b } = site
  expect(site.loud).toEqual({ a: { text: 'A!' }, b: { text: 'B!' } })
  run.mockClear()
  site.setText('a', 'C')
  expect(site.loud['a']).toEqual({ text: 'C!' })
  expect(run.mock.calls).toEqual([['a']])
  expect(site.b).toBe(b)
  // Setting an item to undefined takes it out of the record, and the derived record has to lose
  // the key too.
  site.setItem('a', undefined)
  site.setItem('c', { text: 'D' })
  expect(site.loud).toEqual({ b: { text: 'B!' }, c: { text: 'D!' } })
})

test('keys are selected when they are added, not when an item changes', () => {
  const pick = vi.fn(({ text }: { text: string }) => text !== 'B')
  const site = model({ picked: keysWhere(texts, pick) })
  expect(site.picked).toEqual(['a'])
  pick.mockClear()
  site.setText('a', 'x')
  // The test function isn't called for a changed text, so a selection may depend only on what an
  // item has when its key is added.
  expect([site.picked, pick.mock.calls.length]).toEqual([['a'], 0])
  site.setItem('c', { text: 'C' })
  expect(site.picked).toEqual(['a', 'c'])
})

test('a result with the same items stays the same object, unless a collection in it has changed', () => {
  const loud = mapValues(texts, ({ text }) => text.toUpperCase())
  // Only the first letter of the title is used: 'Home' and 'House' both give 'H'. The value has to
  // run again, but its result has equal items, so the earlier object is kept.
  const site = model({ props: value($ => ({ title: $(title).slice(0, 1), loud: $(loud) })) })
  const first = site.props
  site.setTitle('House')
  expect(site.props).toBe(first)
  site.setText('a', 'x')
  expect(site.props).not.toBe(first)
  expect(site.props.loud).toMatchObject({ a: 'X' })
})

test('a change in a collection inside an item reaches those who read the whole record', () => {
  const loud = mapValues(texts, ({ text }) => `${text}!`)
  // Each item of `held` is the whole `loud` record, so a change of text `b` also concerns
  // `held['a']`, although the text of `a` stays as it was.
  const held = mapValues(texts, (_, __, $) => $(loud))
  const site = model({ one: value($ => ({ ...$(held, 'a') })), whole: value($ => ({ ...$(held)['a'] })) })
  // Both values need a stored result before the change. Without this first read they would simply
  // be computed fresh afterwards, and the test would prove nothing.
  void [site.one, site.whole]
  site.setText('b', 'x')
  expect([site.one, site.whole].map(all => all?.['b'])).toEqual(['x!', 'x!'])
})

test('a record whose items are new objects is computed once for each change', () => {
  const run = vi.fn()
  const boxes = record($ => {
    run()
    // Each run builds new nested objects, so comparing results by identity can't show that nothing
    // has changed. Two runs are expected: one for the first read and one for the new width.
    return { first: { sizes: [$(input('size')).width] } }
  })
  const site = model({ width: value($ => $(boxes, 'first')?.sizes[0]) })
  expect(site.width).toBe(10)
  site.setWidth(30)
  expect([site.width, run.mock.calls.length]).toEqual([30, 2])
})

test('a plain record is copied before a change, so old references keep the old values', () => {
  const site = model({ size: input('size') })
  const before = site.size
  // `before` was handed out earlier and must still lack the height, so the write has to go into a
  // copy of `size`.
  site.setHeight(4)
  expect([before, site.size]).toEqual([{ width: 10 }, { width: 10, height: 4 }])
  site.setHeight(undefined)
  expect(site.size).toEqual({ width: 10 })
})

test('a circle of items ends at the item that is being computed', () => {
  // An item without `next` passes undefined as the key, which gives undefined and not the whole
  // collection, so the chain ends with an empty string. The type is written out because the
  // definition refers to itself.
  const chain: Collection<string> = mapValues(texts, ({ text, next }, _, $): string => text + ($(chain, next) ?? ''))
  const site = model({ chain })
  site.setItem('a', { text: 'A', next: 'b' })
  expect(site.chain).toMatchObject({ a: 'AB' })
  site.setItem('b', { text: 'B', next: 'a' })
  // Now `a` needs `b` and `b` needs `a`. Only the start is checked: the texts of `a` and `b` come
  // first, and what follows where the circle closes is left open.
  expect(site.chain['a']).toMatch(/^AB/)
})

test.each([
  ['all items', (chain: Collection<string>) => chain as Source<unknown>],
  ['one item', (chain: Collection<string>) => value($ => $(chain, 'a'))],
])('items that form a circle are still updated for those who read %s', (_, read) => {
  const chain: Collection<string> = mapValues(texts, ({ text, next }, _, $): string => text + ($(chain, next) ?? ''))
  const site = model({ read: read(chain) })
  const all = (): string => JSON.stringify(site.read)
  void site.read
  // The last step closes the circle a, b, c, a. Until then `b` or `c` may point to an item that
  // isn't there yet or has no successor.
  for (const [id, next] of [
    ['a', 'b'],
    ['b', 'c'],
    ['c', 'a'],
  ] as const)
    site.setItem(id, { text: id, next })
  for (const text of ['X', 'Y', 'Z']) {
    for (const id of ['a', 'b', 'c']) {
      site.setText(id, text + id)
      expect(all()).toContain(text + id)
      // Guards against growth: if an item took in its own earlier result, the text would get
      // longer with each of the nine changes. Three items of six characters take 40 characters as
      // JSON.
      expect(all().length).toBeLessThan(60)
    }
  }
})

test('two values that need each other are reported by name, and the others still work', () => {
  const onError = vi.fn()
  const first: Source<number> = value($ => $(second) + 1)
  const second: Source<number> = value($ => $(first) + 2)
  const site = model({ first, title }, { onError })
  // Reading doesn't throw. The error goes to `onError` once the read is over, and the message
  // finds the values by the text of their functions, in either order.
  void site.first
  expect(String(onError.mock.calls[0]![0])).toMatch(
    /need each other.*\(second\).*\(first\)|need each other.*\(first\).*\(second\)/,
  )
  site.setTitle('Shop')
  expect(site.title).toBe('Shop')
})

test('a value that starts to read a later value gets its new result', () => {
  const late = value($ => $(title).length)
  // At first `early` doesn't read `late`, and it gets its result before `late` does. After the
  // change it must still see the new length 7 and not the stored 4.
  const early = value($ => ($(title) === 'Home' ? 0 : $(late)))
  const site = model({ early, late })
  expect([site.early, site.late]).toEqual([0, 4])
  site.setTitle('Contact')
  expect([site.early, site.late]).toEqual([7, 7])
})

test('lists and groups change with their source', () => {
  const onGroup = vi.fn()
  const groups = groupBy(texts, ({ text }) => (text < 'B' ? 'early' : 'late'))
  // Reads one group only, so the counter shows whether a change in the other group disturbs it.
  const early = value($ => {
    onGroup()
    return Object.keys($(groups, 'early') ?? {})
  })
  const site = model({
    truthy: filter(list, Boolean),
    hasTwo: any(list, item => item === 2),
    byId: keyBy(input('names') as Source<{ id: string }[]>, item => item.id),
    flat: flatten(value($ => [$(list), [9]])),
    groups,
    early,
    places: values(record($ => ({ ...$(texts) }))),
  })
  expect([site.truthy, site.hasTwo, site.flat]).toEqual([[1, 2], true, [1, 0, 2, 9]])
  site.setNumber(1, 3)
  // With 0 replaced by 3 at index 1, that item now passes the filter and takes its place in the
  // order of the list.
  expect(site.truthy).toEqual([1, 3, 2])
  site.setName(1, 'c')
  expect(Object.keys(site.byId)).toEqual(['a', 'c'])
  expect([site.groups, site.early]).toEqual([{ early: { a: { text: 'A' } }, late: { b: { text: 'B' } } }, ['a']])
  onGroup.mockClear()
  // 'Z' isn't below 'B', so `b` stays in the group `late`, and the reader of `early` must not run.
  site.setText('b', 'Z')
  expect([site.early, onGroup.mock.calls.length]).toEqual([['a'], 0])
  // 'Y' moves `a` to `late` as well. A group without items has no key at all, so `early`
  // disappears.
  site.setText('a', 'Y')
  expect(Object.keys(site.groups)).toEqual(['late'])
  void site.places
  // The batch makes the removal and the addition arrive as one change.
  site.$runInBatch(() => {
    site.setItem('a', undefined)
    site.setItem('d', { text: 'D' })
  })
  // The added `d` is expected before `b`, which was there already, so this result must not be
  // taken for the order in which items were added.
  expect(site.places.map(item => item.text)).toEqual(['D', 'Z'])
})

test('setters create missing parents', () => {
  const root: { deep?: unknown } = {}
  const site = createModel({
    model: root,
    setters: { setDeep: set('deep/*/*'), pushDeep: push('deep/list') },
    published: {},
  })
  // The type of the key decides what a missing parent becomes: the number 0 creates a list, while
  // the string '0' below creates a record.
  site.setDeep('list', 0, 'x')
  site.pushDeep('y' as never)
  site.setDeep('record', '0', 'z')
  expect(site.$model).toBe(root)
  expect(root).toEqual({ deep: { list: ['x', 'y'], record: { 0: 'z' } } })
})

test('a splice moves the later items', () => {
  const site = model({ doubled: value($ => $(list).map(item => item * 2)) })
  void site.doubled
  // Removes the 0 at index 1 and puts 7 and 8 there: [1, 0, 2] becomes [1, 7, 8, 2], which doubles
  // to [2, 14, 16, 4].
  site.spliceList(1, 1, 7, 8)
  expect(site.doubled).toEqual([2, 14, 16, 4])
  site.pushList(5)
  expect(site.doubled).toEqual([2, 14, 16, 4, 10])
  // A start after the end counts as the end, and a negative start counts from the end.
  site.spliceList(9, 0, 6)
  expect(site.doubled).toEqual([2, 14, 16, 4, 10, 12])
  site.spliceList(-1, 1)
  expect(site.doubled).toEqual([2, 14, 16, 4, 10])
})

test('an effect runs when an argument has changed, or when its condition becomes true', () => {
  const calls: unknown[] = []
  const greet = effect('greet', $ => $(title) !== 'Quiet' && [$(title), $(list).length])
  const site = model({}, { effects: [greet], library: { greet: (...args: unknown[]) => calls.push(args) } })
  // The list changes but its length is still 3, so the arguments are equal and the effect doesn't
  // run.
  site.setNumber(0, 9)
  site.setTitle('Quiet')
  // The arguments equal those of the first call. The effect runs again all the same, because its
  // condition was false in between.
  site.setTitle('Home')
  expect(calls).toEqual([
    ['Home', 3],
    ['Home', 3],
  ])
})

test('an effect never gets old and new values together', () => {
  const seen: unknown[] = []
  // The effect reads the title directly and also through three derived steps. Run too early, it
  // would get 'Shop!' with the old 8 in place of 5 * 2 = 10.
  const sizes = record($ => ({ title: $(title).length }))
  const doubled = record($ => ({ title: $(sizes, 'title')! * 2 }))
  const last = value($ => $(doubled, 'title'))
  const site = model(
    {},
    { effects: [effect('see', $ => [$(title), $(last)])], library: { see: (...args: unknown[]) => seen.push(args) } },
  )
  site.setTitle('Shop!')
  expect(seen).toEqual([
    ['Home', 8],
    ['Shop!', 10],
  ])
})

test('effects that trigger each other endlessly are stopped and reported by name', () => {
  const onError = vi.fn()
  // The library has no `setTitle`, so the name leads to the setter of the instance. Each call
  // changes the title and with it the effect's own argument.
  const grow = effect('setTitle', $ => [`${$(title)}!`])
  const site = model({ title, size: input('size') }, { effects: [grow], onError })
  // The circle already starts while the model is created, so the error is there before any setter
  // is called from outside.
  expect(String(onError.mock.calls[0]![0])).toContain('setTitle')
  site.setWidth(7)
  expect(site.size.width).toBe(7)
})

test('changes by an effect belong to the same batch, so listeners are called once', () => {
  const follow = effect('setWidth', $ => [$(title).length])
  const listener = vi.fn()
  const site = model({ size: input('size') }, { effects: [follow] })
  // Added after the effect's first run, which set the width to 4, so the count covers the title
  // change alone. The width set by the effect is applied in the same pass, before listeners hear
  // of it.
  site.$addListener(listener)
  site.setTitle('Contact')
  expect([site.size.width, listener.mock.calls.length]).toEqual([7, 1])
})

test('what an effect reads between two of its changes is there for nobody else, even if it throws there', () => {
  const [read, seen, onError] = [vi.fn(), vi.fn(), vi.fn()]
  const fault = new Error('Not today')
  const asks = effect(
    function () {
      // During a pass these three calls only line up as changes and are applied in this order
      // afterwards. That is why the middle one reads 'Draft', and why its error doesn't keep
      // 'Home' from being set.
      this.setTitle('Draft')
      this.$inBetween(() => {
        read(this.$read(title))
        throw fault
      })
      this.setTitle('Home')
    },
    $ => [$(input('size/width'))],
  )
  const { setWidth } = model({}, { effects: [asks, effect(seen, $ => [$(title)])], onError })
  setWidth(20)
  // Two reads, from the run at creation and the run after `setWidth`. The other effect is
  // refreshed only when all three changes are applied, so it sees 'Home' unchanged.
  expect(read.mock.calls).toEqual([['Draft'], ['Draft']])
  expect(onError).toHaveBeenCalledWith(fault, '$inBetween')
  expect(seen.mock.calls).toEqual([['Home']])
})

test('callbacks stay the same functions, and read the model when they are called', () => {
  const tell = callback((site, mark: string) => site.$read(title) + mark)
  const rename = callbacks((site, id, text: string) => site.setText(id, text))
  const site = model({ tell, texts })
  const { tell: first } = site
  // This function is taken before the title changes and called after it, to show that it stays
  // bound to the key `a`.
  const renameA = site.$read(rename, 'a')
  site.setTitle('Shop')
  renameA?.('new')
  expect([site.tell === first, first('!'), site.$read(rename, 'a') === renameA, site.texts['a']]).toEqual([
    true,
    'Shop!',
    true,
    { text: 'new' },
  ])
})

test('what a model keeps is made once for each instance, and follows no change', () => {
  const marks = kept(site => new Set([site.$read(title)]))
  const count = value($ => $(marks).add(`${$(title)}!`).size)
  const [site, other] = [model({ marks, count }), model({ marks })]
  const { marks: first } = site
  site.setTitle('Shop')
  // The set was made with 'Home', and `count` is first read when the title is 'Shop', so it holds
  // 'Home' and 'Shop!': two entries. 'Home!' was never added.
  expect([site.marks === first, site.count, other.marks === first]).toEqual([true, 2, false])
})

test('watchers are told about changed items that were read before', () => {
  const lengths = mapValues(texts, ({ text }) => text.length)
  const site = model({})
  const heard = vi.fn()
  const stop = site.$watchItems(lengths, heard)
  // Makes `a` an item that was read. `b` was not, so its change below goes unheard.
  site.$read(lengths, 'a')
  site.setText('b', 'long')
  site.setText('a', 'long')
  // 'same' is as long as 'long', so the derived item stays 4 and the watcher isn't called a second
  // time.
  site.setText('a', 'same')
  expect(heard.mock.calls).toEqual([['a']])
  stop()
  site.setText('a', '')
  expect(heard).toHaveBeenCalledTimes(1)
})

test('watchers are told about items that an effect changes', () => {
  const site = model({})
  // The items read the title only so that `setTitle` makes `a` uncertain at once, with its value
  // still 1. The effect then changes its text in the same pass, and the watcher must compare with
  // the final 4.
  const lengths = mapValues(texts, ({ text }, _, $) => ($(title) ? text.length : 0))
  site.$startEffects([effect('setText', $ => $(title) === 'Shop' && ['a', 'Shop'])])
  const heard = vi.fn()
  site.$watchItems(lengths, heard)
  site.$read(lengths, 'a')
  site.setTitle('Shop')
  expect(heard.mock.calls).toEqual([['a']])
})

test('a batching strategy decides when a batch ends', () => {
  const strategy = vi.fn()
  const site = model({ title })
  site.$setBatchingStrategy(strategy)
  // The first change opens a batch and calls the strategy. The second joins the open batch, so the
  // strategy isn't called again, and the title stays 'Home' until the batch ends.
  site.setTitle('One')
  site.setTitle('Two')
  expect([site.title, strategy.mock.calls.length]).toEqual(['Home', 1])
  site.$endBatch()
  expect(site.title).toBe('Two')
})

test('a value that fails keeps its last result or gets a default, so that its readers still work', () => {
  const onError = vi.fn()
  const fail = ($: Read): never => {
    throw new Error($(title))
  }
  const isBroken = ($: Read): boolean => $(title) === 'Broken'
  const facts = value($ => (isBroken($) ? fail($) : [$(title)]), [])
  const step = value(
    ($): object => (isBroken($) ? fail($) : { ...$(texts), more: { text: 'more' } }),
    $ => $(texts),
  )
  const loud = mapValues(texts, ({ text }, id, $) => (isBroken($) && id === 'a' ? fail($) : text.toUpperCase()))
  const sizes = record(($): Record<string, number> => (isBroken($) ? fail($) : { title: 1 }))
  const needy = value($ => $(value($ => fail($) as string[])).length)
  const site = model({ facts, step, loud, sizes, lengths: mapValues(loud, text => text.length), needy }, { onError })
  // Nothing has been read yet, so no value has a last result: `facts` and `step` fall back to
  // their defaults, `sizes` is empty, and `loud` lacks just the item that failed.
  site.setTitle('Broken')
  expect([site.facts, Object.keys(site.step), { ...site.loud }, { ...site.lengths }, { ...site.sizes }]).toEqual([
    [],
    ['a', 'b'],
    { b: 'B' },
    { b: 1 },
    {},
  ])
  site.setTitle('Fine')
  expect([site.facts, Object.keys(site.step), { ...site.loud }, { ...site.lengths }, { ...site.sizes }]).toEqual([
    ['Fine'],
    ['a', 'b', 'more'],
    { a: 'A', b: 'B' },
    { a: 1, b: 1 },
    { title: 1 },
  ])
  site.setTitle('Broken')
  const lastGood = [site.facts, Object.keys(site.step), site.loud['a'], site.sizes['title']]
  // `facts`, `loud` and `sizes` keep their last good results. `step` doesn't: its default is a
  // function over `texts`, and that is used again, so `more` is gone.
  expect(lastGood).toEqual([['Fine'], ['a', 'b'], 'A', 1])
  // A value that fails only because its input failed is not reported.
  onError.mockClear()
  // The inner value fails and the outer one fails because of it, yet only one error is expected.
  void site.needy
  expect(onError.mock.calls.map(([error]) => String(error))).toEqual(['Error: Broken'])
})

test('the next change works after an error', () => {
  const onError = vi.fn()
  const risky = value($ => {
    if ($(title) === 'Broken') throw new Error('no')
    return $(title)
  })
  // An empty argument list still counts as a true condition, so the effect tries its call as soon
  // as the title is 'Odd'.
  const site = model({ risky, title }, { onError, effects: [effect('missing', $ => $(title) === 'Odd' && [])] })
  site.$addListener(() => {
    if (site.title === 'Loud') throw new Error('listener')
  })
  expect(() =>
    site.$runInBatch(() => {
      // The batch is ended even though the function throws, so this change is applied and the
      // error still reaches the caller.
      site.setTitle('Broken')
      throw new Error('batch')
    }),
  ).toThrow('batch')
  // The array is filled from left to right: reading `risky` reports its error first, and then the
  // count is 1. Without a default or an earlier result the value is undefined.
  expect([site.risky, onError.mock.calls.length]).toEqual([undefined, 1])
  site.setTitle('Odd')
  site.setTitle('Loud')
  expect(onError.mock.calls.map(([error]) => String(error))).toEqual([
    'Error: no',
    'Error: There is no library function "missing". Add it to an aspect\'s functionLibrary.',
    'Error: listener',
  ])
  site.setTitle('Fine')
  expect(site.risky).toBe('Fine')
  expect(() =>
    createModel({
      model: {},
      setters: {},
      published: {},
      library: {
        // Runs as an effect while the model is being created, thus in the middle of a pass, where
        // ending a batch is refused. It is a method and no arrow function because it needs the
        // instance as `this`.
        end() {
          ;(this as any).$endBatch()
        },
      },
      effects: [effect('end', () => [])],
      // Errors of effects are handed over after the pass, outside any guard, so what this handler
      // throws comes out of `createModel` itself.
      onError: e => {
        throw e
      },
    }),
  ).toThrow('Can not end batch in the middle of a batch')
})
