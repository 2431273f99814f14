// @vitest-environment jsdom
// Checks lists that owners designed: their data, their views, and what their views call.

// It changes the order of attributes, and other tests of the process may load it.
import 'preact/compat'
import { renderToString } from 'preact-render-to-string'
import { expect, test, vi } from 'vitest'
import { takeConsole } from '../../../../tests/console'
import { element } from '../../../componentsCore/element'
import { LIST_PART } from '../../../view-model/structure/componentTypes'
import { testSite } from '../../../view-model/testSite'
import { ViewExpressionLibrary } from '../core/expressions'
import { evaluate } from './drawn/expression'
import { drawList, type ViewTools } from './drawn/view'
import { componentProps } from './props'

/**
 * The selector has a null among its ids and hides `b`, so of `a`, null, `b` and `c` only `a` and
 * `c` are left to show. The views have no `format`, which is why the tests with this data find
 * messages on the console.
 */
const people = {
  parts: { people: { type: 'Person', viewName: 'Rows', dataSelector: 'all' } },
  dataSelectors: [
    {
      id: 'all',
      logicalTypeName: 'IB.ManualSelectedList',
      forType: 'Person',
      itemIds: ['a', null, 'b', 'c'],
      hiddenItemIds: ['b'],
    },
  ],
  views: [
    { forType: 'Array', name: 'Rows', comp: { name: 'VBox' } },
    {
      forType: 'Person',
      name: 'Rows',
      comp: { name: 'HBox', items: [{ data: 'name', color: { $expr: 'Theme.getColor("color_1")' } }] },
    },
  ],
}
/**
 * Each item's name is its id, so the names that `show` returns tell which items were chosen and in
 * what order.
 */
const payload = {
  repo: people,
  types: [{ name: 'Person' }],
  items: ['a', 'b', 'c'].map(_iid => ({ _iid, _type: 'Person', name: _iid })),
}

/** Each missing view is reported, here those of the list and of its items. */
const noPhoneView = 'Error: reached a list builder viewId in viewer that does not exist in repo views'

/**
 * A request that the site has sent. Nothing replies by itself: a test calls `answer` when it wants
 * to, and can look at the state before that.
 */
interface Asked {
  body: any
  answer(reply: unknown): void
  fail(): void
}
/**
 * Builds a site whose page `home` has one list for each name, all of the same application. The
 * name serves as the node's id, as its data's id and as the name of its part in the repo, so a
 * reply must use the same names under `parts`.
 */
function listSite(names: readonly string[]) {
  const [asked, reported]: [Asked[], unknown[]] = [[], []]
  const fetch = (_url: string, { body }: RequestInit, _: string, answer: Asked['answer'], fail: () => void) =>
    void asked.push({ body: JSON.parse(String(body)), answer, fail })
  const item = (appPartName: string) => ({ type: 'AppBuilderComponent', appInnerID: '11', appPartName })
  const site = testSite({
    nodes: Object.fromEntries(
      names.map(name => [name, { componentType: LIST_PART, parent: 'home', dataQuery: `#${name}` }]),
    ),
    data: { document_data: Object.fromEntries(names.map(name => [name, item(name)])) },
    types: [LIST_PART],
    library: { fetch, reportBI: (definition: unknown) => reported.push(definition) },
    rendererModel: { siteInfo: {}, clientSpecMap: { 11: { type: 'appbuilder', applicationId: 11, instanceId: 'i' } } },
    viewerModel: { externalBaseUrl: 'https://bakery.example/' },
    QuvappsCoreAspect: { quvappsCore: {} },
  })
  // Gives the names of the list's items, or its metadata while it has no items. One expected value
  // can thus tell a drawn list from an empty or failed one.
  const show = (name: string) => {
    const items = site.$read(componentProps['listBuilderDorvoTypes.partData'], name) as { name: string }[] | null
    return items?.map(one => one.name) ?? site.$read(componentProps['listBuilderDorvoTypes.compMetadata'], name)
  }
  return { site, asked, show, reported }
}

test('all lists ask at once, and show their items without hidden ones', async () => {
  const { asked, show, site, reported } = listSite(['people', 'news'])
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  expect(asked[0]!.body).toEqual({ applicationInstanceId: 'i', appPartIds: ['people', 'news'], itemIds: [] })
  // Here the repo comes as JSON text in `blob`, and `repo` is set to undefined so that the spread
  // payload doesn't supply it too. The next test sends the same data as a plain `repo`.
  asked[0]!.answer({ success: true, payload: { ...payload, repo: undefined, blob: JSON.stringify(people) } })
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  // The repo has no part called `news`. That list ends up without items, but neither loading nor
  // failed.
  expect([show('people'), show('news')]).toEqual([['a', 'c'], { loading: false, error: false }])
  // With an array, `toMatchObject` also compares the length, so this allows exactly one report.
  expect(reported).toMatchObject([{ errorCode: -20013 }])
  // Theme colours come with the styles of the texts.
  const views = site.$read(componentProps['listBuilderDorvoTypes.views'], 'people')
  expect(JSON.stringify(views)).not.toContain('getColor')
  expect(takeConsole()).toEqual([noPhoneView, noPhoneView])
})

test('a failed answer leaves what was there, and the visitor can ask again', async () => {
  const { asked, show, site } = listSite(['people'])
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  asked[0]!.answer({ success: true, payload })
  await vi.waitFor(() => expect(show('people')).toEqual(['a', 'c']))
  const askAgain = componentProps['DataApps.askForListAgain'] as (id: string, $: unknown) => () => void
  // The prop is made in two steps: the id and the reader give a function without arguments, and
  // calling that sends the second request.
  askAgain('people', site.$read)()
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  asked[1]!.answer({ success: false })
  expect(show('people')).toEqual(['a', 'c'])
  // The failure is recorded beside the items and doesn't replace them. `partState` of the
  // component looks at the items first, so the visitor still sees the list.
  expect(site.$model.ListBuilderAspect.metadata.items).toEqual({ people: 'error' })
  expect(takeConsole()).toEqual([noPhoneView, noPhoneView])
})

test('each address of a single item asks for that item, and only once', async () => {
  const { asked, show, site } = listSite(['one'])
  // The end of the page's address names the item: after `goTo('a')` the next request has `itemIds`
  // of `['a']`.
  const goTo = (pageAdditionalData: string) =>
    site.setRootNavigationInfos({ primaryPage: { pageId: 'home', pageAdditionalData } })
  const dataSelectors = [{ id: 'chosen', logicalTypeName: 'IB.PageSelectedItem', forType: 'Person' }]
  const repo = { parts: { one: { type: 'Person', dataSelector: 'chosen' } }, dataSelectors }
  // Replies to the latest request, with the whole repo each time and only the items named.
  const answer = (...ids: string[]) =>
    asked.at(-1)!.answer({ payload: { repo, items: ids.map(_iid => ({ _iid, _type: 'Person', name: _iid })) } })
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  answer()
  for (const id of ['a', 'b']) {
    goTo(id)
    await vi.waitFor(() => expect(asked.at(-1)!.body.itemIds).toEqual([id]))
    answer(id)
    await vi.waitFor(() => expect(show('one')).toEqual([id]))
  }
  goTo('a')
  await vi.waitFor(() => expect(show('one')).toEqual(['a']))
  // One request came from the page without an item, one from `a` and one from `b`. Going back to
  // `a` shows the item that is already there, so there is no fourth.
  expect(asked).toHaveLength(3)
})

const dish = (_iid: string, title: string) => ({ _iid, _type: 'Dish', name: title })
/**
 * `part` and `selector` are spread last, so a case can override any default. Views exist for the
 * list and its items, both with an empty format and for `Mobile`, so none is missing.
 */
const menu = (part: object, selector: object = {}) => ({
  parts: { menu: { type: 'Dish', viewName: 'Plain', ...part } },
  dataSelectors: [
    { id: 's', logicalTypeName: 'IB.ManualSelectedList', forType: 'Dish', itemIds: ['d2', 'd1'], ...selector },
  ],
  views: ['Array', 'Dish'].flatMap(forType =>
    ['', 'Mobile'].map(format => ({ forType, name: 'Plain', format, comp: {} })),
  ),
})
const dishes = [dish('d1', 'Soup'), dish('d2', 'Fish')]
const nothing = { loading: false, error: false }
// The selector lists `d2` before `d1` while the reply has them the other way round, so `Fish`
// before `Soup` proves that the selector's order counts.
test.each<[claim: string, reply: unknown, expected: unknown]>([
  [
    'the selector orders the items, and a part can name it in a record',
    { payload: { repo: menu({ dataSelectorDef: { id: 's' } }), types: [{ name: 'Dish' }], items: dishes } },
    ['Fish', 'Soup'],
  ],
  [
    'ids of unknown items stay in a selector',
    {
      payload: {
        repo: menu({ dataSelector: 's' }, { itemIds: ['gone', 'd1'] }),
        types: [{ name: 'Dish' }],
        items: dishes,
      },
    },
    ['Soup'],
  ],
  ['an empty list leaves its items out', { payload: { repo: menu({ dataSelector: 's' }) } }, nothing],
  ['an answer can be null', null, { loading: false, error: true }],
])('%s', async (_, reply, expected) => {
  const { asked, show, site } = listSite(['menu'])
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  asked[0]!.answer(reply)
  await vi.waitFor(() => expect(site.dataRequirementsState).toBe(true))
  // A single request is expected even after a null reply: a failure ends the waiting and isn't
  // retried by itself.
  expect([show('menu'), asked.length]).toEqual([expected, 1])
})

const library = new (ViewExpressionLibrary as any)(
  false,
  1,
  {},
  (name: string) => `#${name}`,
  () => false,
  'https://s.example',
  { more: 'Mais' },
)
const item = { name: 'Ann', years: 3, tags: ['a', 'b'], at: { city: 'Rome' } }
test.each([
  ['String.concat("Hi, ", name, \' · \', at.city)', 'Hi, Ann · Rome'],
  ['map(years, 1, "one", 3, "three", "many")', 'three'],
  ['map(years, 1, 10)', 3],
  ['and(1, 0, null)', true],
  ['or(1, false)', false],
  ['else(null, 5)', null],
  ['toString(0)', undefined],
  ['if(gt(years, 2), Array.length(tags), -1)', 2],
  ['true?(!(missing), "none")', 'none'],
  ['Styles.fontToTextStyle(9)', 'Body S'],
  ['Theme.getColor("color_1")', '#color_1'],
  ['translateToBlogLocale("more")', 'Mais'],
  ['newBlogSocialIconSourceFor("twitter")', 'https://s.example/new-blog-social-icons/twitter.svg'],
  ['String.match("a", "(")', null],
  ['get(this, "constructor")', undefined],
])('%s', (text, expected) => {
  // For `if(gt(years, 2), Array.length(tags), -1)`, all three arguments are worked out before `if`
  // is called: 3 is above 2, which gives true, then 2 and -1, and `if` picks the 2.
  expect(evaluate(text, library, item)).toEqual(expected)
})
// The message quotes the whole expression, which is what `toThrow` looks for. `constructor` exists
// on the prototype but isn't enumerable, `alert` is a global that is never looked up, and `add(1)
// 2` is refused for the token left after the call.
test.each(['constructor("x")', 'alert(1)', 'add(1, 2', 'add(1) 2', 'getColor("x")'])('%s is refused', text => {
  expect(() => evaluate(text, library, item)).toThrow(text)
})
test('a date moves back by days, then months', () => {
  const first = evaluate('Date.getBefore(1, 0, 0, Date.createDate("2023-03-01T12:00:00"))', library, item) as Date
  // `getMonth` counts from 0, so 1 is February. One day before 1 March 2023 is the 28th, while one
  // month before would have been the 1st.
  expect([first.getMonth(), first.getDate()]).toEqual([1, 28])
})

test('a view shows each field by what it is, and a wrong part leaves the rest', () => {
  const report = vi.fn()
  const tools = {
    views: {
      Array: { comp: { name: 'VBox' } },
      Person: {
        comp: {
          name: 'HBox',
          items: [
            { data: 'name', comp: { style: 'Heading M' } },
            { data: { $expr: 'alert(1)' } },
            { data: 'about' },
            { data: 'name', comp: { hidden: { $expr: 'eq(name, "Ann")' } } },
            {
              data: 'role',
              comp: { name: 'Switch', cases: { potter: { data: { $expr: '"throws"' } }, default: [{ data: 'role' }] } },
            },
          ],
        },
      },
    },
    library,
    report,
    language: 'en',
    // Class names stay as they are, so the expected HTML shows which box drew what.
    classOf: (name: string) => name,
  } as unknown as ViewTools
  const drawn = (role: string) =>
    renderToString(
      element('div', {}, drawList(tools, [{ _type: 'Person', name: 'Ann', about: { text: '<b>kind</b>' }, role }])),
    )
  // The view with `alert(1)` gets undefined as its value and draws nothing, and the hidden one is
  // left out as well. The case for `potter` is a single view, whose expression is just a quoted
  // text.
  expect(drawn('potter')).toBe(
    '<div><div class="column"><div class="row"><h3 dir="auto" class="font_5">Ann</h3>' +
      '<div dir="auto" class="font_8 text"><b>kind</b></div>' +
      '<p dir="auto" class="font_8">throws</p></div></div></div>',
  )
  // No case is named `cook`, so the default applies. It is a list of views, and its `role` is read
  // from the person, not from the switch's own value.
  expect(drawn('cook')).toContain('<p dir="auto" class="font_8">cook</p>')
  expect(report).toHaveBeenCalled()
})
