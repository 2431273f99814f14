// Checks how external packages read and change the site record, by pointers and by paths.
import { expect, test } from 'vitest'
import { DALFactory, observableDataHandlers } from '.'

/**
 * `parent` and `components` hold ids, as flat pages need them. A page has no parent.
 */
const node = (id: string, parent?: string, components: string[] = []) => ({ id, parent, components })
const flat = {
  home: node('home', undefined, ['box', 'text']),
  box: node('box', 'home', ['photo']),
  photo: node('photo', 'box'),
  text: node('text', 'home'),
}
/**
 * The same tree as `flat`, so that one set of expectations can serve both shapes.
 */
const nested = { id: 'home', components: [{ id: 'box', components: [{ id: 'photo' }] }, { id: 'text' }] }
const item = (id: string, more: object = {}) => ({ id, type: 'Image', ...more })

/**
 * Builds new data on each call. The structures are cloned because tests change them, while `flat`
 * is still needed unchanged for comparison.
 */
function site() {
  const record = {
    pagesData: {
      masterPage: {
        structure: { DESKTOP: { masterPage: { id: 'masterPage', children: [] } } },
        data: { document_data: {} },
      },
      home: {
        structure: { DESKTOP: structuredClone(flat) },
        data: {
          document_data: { photo: item('photo', { title: 'Bread' }) },
          design_data: { box_r_1: item('box_r_1') },
        },
        translations: { de: { data: { document_data: { photo: item('photo', { title: 'Brot' }) } } } },
      },
    },
    renderFlags: { isZoomAllowed: true },
    list: ['a', 'b'],
    multilingual: { currentLanguageCode: 'de' },
    rendererModel: {},
    // Only the master page is listed here, so `home` isn't among the possibly rendered roots.
    getAllPossiblyRenderedRoots: () => ['masterPage'],
  }
  const full = { pagesData: { home: { structure: structuredClone(nested) } } }
  return { record, dal: DALFactory.getInstance(record, full), pointers: DALFactory.getPointersInstance(record) }
}
const idsOf = (list: { id: string }[]) => list.map(({ id }) => id)

test('values are copied when they are read and when they are written', () => {
  const { record, dal, pointers } = site()
  const flag = pointers['general'].getRenderFlag('isZoomAllowed')
  const value = { deep: [1] }
  dal.set(flag, value)
  // Both the value passed in and the value read back are changed here. If either were shared with
  // the record, a 2 or a 3 would show up in the next check.
  value.deep.push(2)
  dal.get(flag).deep.push(3)
  expect(record.renderFlags.isZoomAllowed).toEqual({ deep: [1] })
  dal.merge(flag, { more: true })
  expect(dal.get(flag)).toEqual({ deep: [1], more: true })
  // Missing containers are created along the path. The number 0 makes `new` an array and not an
  // object.
  dal.setByPath(['new', 0, 'name'], 'x')
  expect(dal.getByPath(['new'])).toEqual([{ name: 'x' }])
  // The write must not reach the prototype that all plain objects share, or every object would
  // suddenly have `polluted`.
  dal.setByPath(['__proto__', 'polluted'], true)
  expect('polluted' in {}).toBe(false)
})

test('items can be added anywhere in a list, and removed again', () => {
  const { record, dal } = site()
  // Without an index, the item goes to the end: `a, b, c`. Index 0 then gives `first, a, b, c`,
  // and removing index 1 takes out `a`.
  dal.pushByPath(['list'], 'c')
  dal.pushByPath(['list'], 'first', 0)
  dal.removeByPath(['list', 1])
  expect(record.list).toEqual(['first', 'b', 'c'])
})

// The first column is both the test's title and a text that the error message must contain. The
// list has two items, so index 3 lies beyond its end. The two cases for `getKeysByPath` differ in
// that `no` is missing altogether, while `renderFlags` exists and only `gone` is missing.
test.each<[failure: string, act: (dal: ReturnType<typeof site>['dal']) => void]>([
  ['Index out of bound', dal => dal.pushByPath(['list'], 'x', 3)],
  ['index arguments should be a number', dal => dal.pushByPath(['list'], 'x', 'abc' as never)],
  ['a,b is not an object', dal => dal.mergeByPath(['list'], ['a', 'b'])],
  ['path type is not an array - undefined', dal => dal.set({ type: 'general', id: 'unknown' }, 1)],
  ['{"type":"page","id":"gone"} path does not exist', dal => dal.push({ type: 'page', id: 'gone' }, 1)],
  ['path does not exist - no,where', dal => dal.getKeysByPath(['no', 'where'])],
  ["Can not get keys of an element that isn't a plain object", dal => dal.getKeysByPath(['renderFlags', 'gone'])],
])('%s', (failure, act) => expect(() => act(site().dal)).toThrow(failure))

test('parents and children are found in flat and in nested pages', () => {
  const { pointers } = site()
  for (const { components } of [pointers, pointers.full] as any[]) {
    const page = components.getPage('home', 'DESKTOP')
    const photo = components.getComponent('photo', page)
    expect(idsOf(components.getAncestors(photo))).toEqual(['box', 'home'])
    // Level by level: `photo` comes last because it lies one level deeper than `box` and `text`.
    expect(idsOf(components.getChildrenRecursively(page))).toEqual(['box', 'text', 'photo'])
    expect(idsOf(components.getChildrenRecursivelyRightLeftRootIncludingRoot(page))).toEqual([
      'text',
      'photo',
      'box',
      'home',
    ])
    const isText = ({ id }: { id: string }) => id === 'text'
    expect(components.findComponentInPage(page, 'DESKTOP', isText)).toEqual({ id: 'text', type: 'DESKTOP' })
    expect([components.isPage(page), components.isPage(photo), components.getParent(page)]).toEqual([
      true,
      false,
      undefined,
    ])
  }
  // The view mode is left out and defaults to `DESKTOP`, where `home` already exists.
  expect(() => pointers['components'].getNewPage('home')).toThrow('there is already a page with id home')
})

test('a component is removed together with its descendants', () => {
  const { record, dal, pointers } = site()
  const { components } = pointers as any
  const page = components.getPage('home', 'DESKTOP')
  // Makes pointers to all descendants first, so the removal happens while the cache already knows
  // `photo`, which lies inside `box`.
  components.getChildrenRecursively(page)
  dal.remove(components.getComponent('box', page))
  // `photo` is gone along with `box`, and `home` no longer lists `box` as a child.
  expect(record.pagesData.home.structure.DESKTOP).toEqual({ home: node('home', undefined, ['text']), text: flat.text })
})

test('a data item is found on every page, in the requested language', () => {
  const { dal, pointers } = site()
  const { data, referredStructure, components } = pointers as any
  // The master page has no such item, so the pointer has to lead to `home`, where the item is.
  const photo = data.getDataItem('photo', 'masterPage')
  expect([dal.get(photo).title, data.getPageIdOfData(photo)]).toEqual(['Bread', 'home'])
  // The current language is `de`, but the translation is read only when the pointer asks for it.
  // French has no translation, so the next line gets the original title.
  expect(dal.get({ ...photo, multilingual: 'get' }).title).toBe('Brot')
  expect(dal.get({ ...photo, multilingual: 'get', useLanguage: 'fr' }).title).toBe('Bread')
  expect(dal.isExist(pointers['getInnerPointer'](photo, 'link.href'))).toBe(false)
  // Plain objects inherit a property named `constructor`, so a simple lookup would find something.
  // Only the type names declared in the map itself may count.
  expect(() => data.getItem('constructor', 'x')).toThrow('there is no such data type constructor')
  const box = components.getComponent('box', components.getPage('home', 'DESKTOP'))
  expect(referredStructure.getAllOverrides(box)).toEqual([{ id: 'box_r_1', type: 'design' }])
})

test('an editor keeps the record in its own store', () => {
  const record = { ...site().record }
  // Keys are paths joined by commas, so `['renderFlags', 'isZoomAllowed']` becomes
  // `renderFlags,isZoomAllowed`. The values differ from the record's on purpose, to show which of
  // the two is read.
  const store: Record<string, unknown> = { 'renderFlags,isZoomAllowed': false, list: ['a'] }
  const read = (_: object, path: readonly (string | number)[]) => store[path.join()] ?? {}
  const write = (_: object, path: readonly (string | number)[], value: unknown) => void (store[path.join()] = value)
  // The handlers are set for this record before the instance for it is created.
  observableDataHandlers.setObservableDataHandlers(record, {
    getByPath: read,
    getObservableByPath: read,
    setByPath: write,
    mergeByPath: write,
    pushByPath: (_, index, list, item) => void list.splice(index, 0, item),
    removeByPath: (_, path) => delete store[path.join()],
    getKeysByPath: () => Object.keys(store),
  })
  const dal = DALFactory.getInstance(record)
  dal.setByPath(['title'], 'Bread')
  dal.pushByPath(['list'], 'b')
  expect([dal.getByPath(['title']), dal.getByPath(['list']), dal.getByPath(['renderFlags', 'isZoomAllowed'])]).toEqual([
    'Bread',
    ['a', 'b'],
    false,
  ])
  // The record still has its first values. Its list held `a` and `b` from the start, while the
  // store's list got `b` from the push.
  expect(record).toMatchObject({ list: ['a', 'b'], renderFlags: { isZoomAllowed: true } })
  expect(record).not.toHaveProperty('title')
})
