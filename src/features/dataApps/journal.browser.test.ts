// Checks the journal of the example site as visitors get it, while its data service is well and while it isn't.
import { pick } from 'es-toolkit'
import type { BrowserContextOptions, Page } from 'playwright-core'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { exampleSite, type Host, type Part, type Site, siteOf, startHost, text, words } from '../../../dev-host'
import { androidPhone, hold, openLive, openPage, phone, serve, shared, takeConsole } from '../../../tests/browser'

/** The journal and the courses of the example site, without all that stands around them there. */
function siteOfJournal(): Site {
  const { pages, lists } = exampleSite()
  // Only these three pages are kept, beside an empty home page. The tests rely on their ids, for
  // example when one of them gets a password.
  const own = pick(pages, ['journal', 'post', 'courses'])
  return { ...siteOf({ home: [], ...own }, { title: 'Salvenna Pottery' }), lists: lists! }
}

let host: Host
beforeAll(async () => void (host = await startHost({ rendersPages: true, site: siteOfJournal() })))
// Some tests make the host fail on purpose. Putting it right before each test keeps that from
// reaching the next one, even if a test breaks off halfway.
beforeEach(() => host.restore())
afterAll(() => host.close())

const post = '/single-post/2019/10/21/forty-bowls-for-one-table'
async function visit(path: string, options: BrowserContextOptions = {}): Promise<Page> {
  const page = await openLive(host.address + path, options)
  return page
}
/** For tests that put back what they change. */
const sharedVisit = shared(visit)
/** The parts that show their content. */
const shown = (page: Page) =>
  page
    .locator('[data-state="content"]')
    .evaluateAll(parts => parts.filter(one => (one as HTMLElement).innerText).length)

test.each([
  ['with the server’s markup', '', {}],
  ['without it', '?clientSideRender=true', {}],
  ['on phones', '', phone],
])('each post has its page, and Back leads to the list, %s', async (_, query, options) => {
  const page = await visit(`/journal${query}`, options)
  // The journal has six parts, and all must show something before the test goes on to click.
  await expect.poll(() => shown(page)).toBe(6)
  // The whole text of the link names its post, so links that begin alike can be told apart.
  expect(await page.getByText('Read more').first().textContent()).toBe('Read more: The kiln has a new door')
  await page.click('h2 >> text=Forty bowls for one table')
  // The title is waited for, while the address below is read just once, so this order matters.
  await expect.poll(() => page.title()).toBe('Forty bowls for one table | Salvenna Pottery')
  expect(new URL(page.url()).pathname).toBe(post)
  await page.locator('article h1').waitFor()
  await page.goBack()
  await page.locator('h2 >> text=Forty bowls for one table').waitFor()
  expect(await page.title()).toBe('Journal | Salvenna Pottery')
})

test('a post behind a password has its own title once it is open', async () => {
  // Guards go by the id of the page, so the password closes the page `post` and with it every
  // single post.
  const guards = { post: { password: 'celadon' } }
  const { address } = await serve({ rendersPages: true, site: { ...siteOfJournal(), guards } })
  const page = await openLive(address + post)
  await page.getByRole('textbox', { name: 'Password' }).fill('celadon')
  await page.keyboard.press('Enter')
  await expect.poll(() => page.title()).toBe('Forty bowls for one table | Salvenna Pottery')
  // The server refuses the closed page itself.
  expect(takeConsole()).toHaveLength(1)
})

// The number in each row is the distance in pixels between the part and what stands below it.
test.each([
  ['a post with a gallery', post, '#journal-single-post', '#post-1', 50, androidPhone],
  ['one with a film', '/single-post/2019/09/30/what-the-fire-sounds-like', '#journal-single-post', '#post-1', 50, {}],
  ['a list', '/journal/Page/1', '#journal-feed', '#journal-3', 40, androidPhone],
  ['titles that break beside their dates', '/journal', '#journal-featured-posts', '#journal-5', 46, {}],
])('what is below %s keeps its distance before there is any code', async (_, path, part, below, distance, options) => {
  // Without scripts nothing can be measured or moved afterwards. What is seen is the layout that
  // the server has sent.
  const page = await openPage({ ...options, javaScriptEnabled: false })
  await page.goto(host.address + path)
  // Too much room fails as well as too little: for a distance of 50, a gap of 48 passes and one of
  // 46 doesn't.
  expect(Math.abs((await distanceBetween(page, part, below)) - distance)).toBeLessThan(3)
})
/**
 * Measures from the lower edge of the first element to the upper edge of the second. The result is
 * negative if they overlap. `toJSON` makes plain objects of the rectangles, which can be handed
 * out of the page.
 */
async function distanceBetween(page: Page, part: string, below: string): Promise<number> {
  const [{ bottom }, { top }] = (await Promise.all(
    [part, below].map(one => page.locator(one).evaluate(node => node.getBoundingClientRect().toJSON() as DOMRect)),
  )) as [DOMRect, DOMRect]
  return top - bottom
}

test('nor does it lie over a post with a table, a listing or unknown fonts', async () => {
  const { lists, ...site } = siteOfJournal()
  // The lists are taken out so that the site can be put together again with a single changed post.
  // It keeps the other fields of the first one, so its `permalink` still leads to it.
  const [first] = lists!.collections['Posts']!
  const words = 'Each pot is thrown on the wheel, dried for a week, and dipped by hand. '.repeat(9)
  const text =
    `<p class="font_8"><span style="font-family:arial;text-indent:1em">${words}</span></p><pre>${'clay\n'.repeat(9)}</pre>` +
    `<table>${'<tr><td>Cone 8</td><td>1260 degrees</td></tr>'.repeat(9)}</table>`
  const posts = [{ ...first!, mediaText: { text } }]
  const own = await serve({ rendersPages: true, site: { ...site, lists: { collections: { Posts: posts } } } })
  const page = await openPage({ ...phone, javaScriptEnabled: false })
  await page.goto(`${own.address}/single-post/${first!['permalink']}`)
  // The heights of tables, listings and wrapped text are harder to foresee, so 30 pixels are
  // allowed instead of 3. A gap of 25 still passes, but an overlap fails.
  expect(Math.abs((await distanceBetween(page, '#journal-single-post', '#post-1')) - 50)).toBeLessThan(30)
})

test('nor does it lie over a list with pictures beside its words', async () => {
  const list: Part = {
    style: 'listPart',
    id: 'list',
    box: [0, 0, 980, 300],
    mobile: undefined,
    data: { type: 'AppBuilderComponent', appInnerID: '13', appPartName: 'courses' },
  }
  // The list is designed to end at 300 and the text to begin at 320, hence the 20 below. The text
  // has to keep that distance however high the list turns out.
  const site = siteOf([list, { ...text(words('bodyM', 'Or call us.'), [0, 320, 400, 30]), id: 'below' }])
  // Only the pages are replaced. The list still needs the design and the entries of the example
  // site.
  const own = await serve({ rendersPages: true, site: { ...exampleSite(), pages: site.pages } })
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(own.address)
  expect(Math.abs((await distanceBetween(page, '#list', '#below')) - 20)).toBeLessThan(3)
})

test('one can tell where a dish of a menu ends and the next begins, and small pictures keep their size', async () => {
  const menu: Part = {
    style: 'appPart',
    id: 'menu',
    box: [0, 0, 980, 300],
    mobile: undefined,
    data: {
      type: 'AppPart',
      appInnerID: '12',
      appPartName: '81d4f2b6-3e9a-4c5d-a07f-6b2e9c14d8a3',
      appLogicParams: { itemId: { value: 'lunch' } },
    },
  }
  const picture = { src: 'jug.jpg', width: 90, height: 60 }
  // The second dish has neither price nor picture, so the distance is also checked for an entry
  // with nothing but a title.
  const dishes = [{ title: 'Soup', price: '6 €', picture }, { title: 'Fish' }]
  // The `_iid` is what the part's `itemId` asks for. If they differ, the part finds no menu.
  const collections = { Posts: [], Menus: [{ _iid: 'lunch', _type: 'Menu', title: 'Lunch', dishes }] }
  const own = await serve({ site: { ...siteOf([menu]), lists: { collections } } })
  const page = await openPage()
  await page.goto(own.address)
  await page.getByText('Fish').waitFor()
  expect(await distanceBetween(page, '#menu li:first-child', '#menu li:last-child')).toBeGreaterThan(15)
  // The picture is 90 pixels wide and must not be stretched, although the part has room for 980.
  expect(await page.locator('#menu img').evaluate(({ clientWidth }) => clientWidth)).toBe(90)
})

test('posts can be had by tag, month and page, and an unknown one says so', async () => {
  const page = await visit('/journal/Tag/films')
  await expect.poll(() => page.locator('article h2').allTextContents()).toHaveLength(2)
  expect(await page.locator('[aria-current="page"]').allTextContents()).toEqual(['films'])
  await page.click('text=October 2019')
  await expect.poll(() => page.locator('article h2').allTextContents()).toEqual(['Forty bowls for one table'])
  // Reading the text fails if several elements match, so the mark on the tag must be gone.
  // Choosing a month replaces the tag and doesn't narrow it down.
  expect(await page.locator('[aria-current="page"]').textContent()).toBe('October 2019')
  await expect.poll(() => page.title()).toBe('October 2019 | Journal | Salvenna Pottery')
  // A month is a page in its own right for search engines: its canonical address is its own and
  // not that of the whole journal.
  expect(await page.locator('link[rel="canonical"]').getAttribute('href')).toBe(page.url())
  // Pages are shorter on phones, so an address from there can lead beyond the last one.
  await page.goto(`${host.address}/journal/Page/9`)
  // From page 9 the link leads straight to the last page that has posts, which is 3, and not to an
  // empty page 8.
  await page.click('text=Newer posts')
  await expect.poll(() => page.locator('article h2').count()).toBe(2)
  expect(new URL(page.url()).pathname).toBe('/journal/Page/3')
  await page.goto(`${host.address}/single-post/2019/01/01/none`)
  await page.getByText('This post doesn’t exist any more.').waitFor()
  expect(takeConsole()).toEqual([expect.stringContaining('404')])
})

test('the server sends a post with its title and text, and 404 for an unknown one', async () => {
  // Fetches without a browser, so only what the server has written counts. Gives the status, the
  // title and the heading of the article, where `undefined` means that the markup has none.
  const sent = async (path: string) => {
    const answer = await fetch(host.address + path)
    const markup = await answer.text()
    return [answer.status, /<title>(.*?)<\/title>/.exec(markup)?.[1], /<article.*?<h1[^>]*>(.*?)</.exec(markup)?.[1]]
  }
  const title = 'Forty bowls for one table'
  expect(await sent(post)).toEqual([200, `${title} | Salvenna Pottery`, title])
  // The title carries the message here, and there is no article with a heading, hence the
  // `undefined`.
  expect(await sent('/single-post/2019/01/01/none')).toEqual([
    404,
    'This post doesn’t exist any more. | Salvenna Pottery',
    undefined,
  ])
})

test('search engines and reader views find no request to reload in a post that is there', async () => {
  const markup = await (await fetch(host.address + post)).text()
  // The element for errors is in the markup even when all is well, and must be empty then. An
  // empty string says just that, while `undefined` would mean that the element wasn't found.
  expect(/id="\S*error"[^>]*>(.*?)</.exec(markup)?.[1]).toBe('')
})

test('on sites that name their pages behind "#!", a post has its page too', async () => {
  const site = siteOfJournal()
  const urlFormatModel = { format: 'hashBang' } as never
  // The records are copied level by level, so that only the format of the addresses changes and
  // the rest of the model stays.
  site.records = { ...site.records, rendererModel: { ...site.records?.rendererModel, urlFormatModel } }
  const own = await serve({ site })
  const page = await openPage()
  await page.goto(`${own.address}/#!journal/journal`)
  await page.click('h2 >> text=Forty bowls for one table')
  await page.locator('article h1 >> text=Forty bowls for one table').waitFor()
  // The part after `/post/` names the single post, so the address still leads to it when it is
  // opened afresh.
  expect(new URL(page.url()).hash).toMatch(/\/post\/[\w-]+$/)
  // The hosting service counts how many old addresses are still in use.
  expect(takeConsole()).toEqual([expect.stringContaining('received hashbang url')])
})

test('a film in a paragraph stands there once', async () => {
  const page = await sharedVisit('/single-post/2019/09/30/what-the-fire-sounds-like')
  // `Film` draws a `span` because a browser would end the paragraph at a `div`. The server's
  // markup would then no longer match the component's elements, and the film could stand there
  // twice.
  expect(await page.getByRole('button', { name: 'Play the film' }).count()).toBe(1)
})

test('an address without a post’s name shows the newest one, and search engines learn the address of that', async () => {
  // The address is read from the markup, so it is there for readers that run no scripts.
  const markup = await (await fetch(`${host.address}/single-post`)).text()
  const newest = `${host.address}/single-post/2019/11/08/the-kiln-has-a-new-door`
  expect(/rel="canonical" href="(.*?)"/.exec(markup)?.[1]).toBe(newest)
})

test('while the service is away the rest of the page stands, and one click heals all parts', async () => {
  // From here on the host answers requests to the data service with 404, while pages and code
  // still come.
  host.fail('/apps/', 404)
  // Nobody has opened this address before, so the server hasn't kept a page for it.
  const page = await visit('/journal/Page/2')
  await page.getByText('The journal').waitFor()
  // Every part offers its own button, since each of them may be the only one in view.
  await expect.poll(() => page.getByRole('button', { name: 'Try again' }).count()).toBe(6)
  host.restore()
  // Only the first button is pressed, but all six parts must come back: asking again covers the
  // failed requests of the other parts too.
  await page.getByRole('button', { name: 'Try again' }).first().click()
  await expect.poll(() => shown(page)).toBe(6)
  expect(takeConsole().every(line => line.includes('404'))).toBe(true)
})

test.each([
  ['blog', '/journal', 6],
  ['list', '/courses', 1],
])('the parts of a %s that failed come by themselves once the network is back', async (_, path, count) => {
  const page = await openPage()
  // The requests break off in the browser, as they do without a network, and get no answer at all.
  // The page is drawn in the browser here because the server could still reach the service.
  await page.route('**/apps/**', route => route.abort())
  await page.goto(`${host.address}${path}?clientSideRender=true`)
  await expect.poll(() => page.getByRole('button', { name: 'Try again' }).count()).toBe(count)
  await page.unroute('**/apps/**')
  // Lifting the block tells the page nothing. This event is what browsers send when the network
  // returns, and nobody presses a button.
  await page.evaluate(`dispatchEvent(new Event('online'))`)
  await expect.poll(() => shown(page)).toBe(count)
  expect(takeConsole().every(line => line.includes('ERR_FAILED'))).toBe(true)
})

test('a slow service holds the next page for a moment only', async () => {
  const page = await visit('/journal')
  // The requests stay open until `letCome` is called, so the state in between can be looked at for
  // as long as needed.
  const letCome = await hold(page, '**/apps/**')
  await page.click('h2 >> text=Forty bowls for one table')
  // This heading belongs to the next page, so the page has changed although its posts are still on
  // their way.
  await page.getByText('READ ON').waitFor()
  await expect.poll(() => page.locator('[data-state="loading"]').count()).toBe(2)
  letCome()
  await page.locator('article h1').waitFor()
})

test('a share opens a window that can not reach the page, and a like is kept', async () => {
  const page = await visit(`${post}?utm_source=news&lang=en`)
  // The route is set for the whole context, because the share opens a page of its own that a route
  // on this page wouldn't cover.
  await page.context().route(/facebook\.com/, route => route.fulfill({ contentType: 'text/html', body: 'Shared' }))
  // Waiting begins before the click. The other way round, the window could open before anybody
  // listens.
  const [share] = await Promise.all([page.context().waitForEvent('page'), page.click('text=Facebook')])
  await share.waitForLoadState()
  expect(await share.evaluate(() => window.opener)).toBeNull()
  // The campaign has brought this visitor, not those who follow him.
  expect(new URL(share.url()).searchParams.get('u')).toBe(`${host.address}${post}?lang=en`)
  await page.getByRole('button', { name: 'Like' }).click()
  // After the reload nothing is left of the page's own state, so the like must have been stored.
  await page.reload()
  await expect.poll(() => page.getByRole('button', { name: /Like ?\(1\)/, pressed: true }).count()).toBe(1)
})

test('a list follows its owner’s design, and opens where the visitor wants more', async () => {
  const page = await visit('/courses', phone)
  const list = page.locator('#courses-list')
  await list.getByText('4 evenings · 160 €').waitFor()
  const height = () => list.evaluate(one => one.clientHeight)
  const before = await height()
  // The button is pressed by keyboard. `exact` is needed because the name of the opened button,
  // "Hide what to bring", contains the same words.
  await list.getByRole('button', { name: 'What to bring', exact: true }).first().press('Enter')
  // The button changes its name but must keep the focus, or visitors with a keyboard would lose
  // their place.
  await list.getByRole('button', { name: 'Hide what to bring' }).and(page.locator(':focus')).waitFor()
  await list.getByText('short nails').waitFor()
  expect(await height()).toBeGreaterThan(before)
})

test('pictures that an ad blocker holds back leave no broken sign', async () => {
  const page = await openPage()
  await page.route(/social-icons|media\/kiln\.jpg$/, route => route.abort())
  await page.goto(`${host.address}/single-post/2019/09/30/what-the-fire-sounds-like`)
  await page.waitForFunction('window.APP_LOADED')
  // A picture that is `complete` but has no natural width has failed to load. Those still loading
  // are left out.
  const signs = `[...document.querySelectorAll('article img')]
    .filter(one => one.complete && !one.naturalWidth)
    .map(one => getComputedStyle(one).visibility)`
  await expect.poll(() => page.evaluate(signs)).toEqual(Array(6).fill('hidden'))
  // How many requests were blocked doesn't matter, only that there are no other messages. The set
  // leaves one of each kind.
  expect(new Set(takeConsole())).toEqual(new Set(['Failed to load resource: net::ERR_FAILED']))
})

test('code and tables at the beginning of a post stay in the column of the list', async () => {
  const { lists, ...site } = siteOfJournal()
  const [first] = lists!.collections['Posts']!
  // A `pre` doesn't wrap, so these 300 characters make a single line that is far wider than the
  // column.
  const text = { text: `<pre>${'wide '.repeat(60)}</pre>` }
  const plain = await serve({ site: { ...site, lists: { collections: { Posts: [{ ...first!, text }] } } } })
  const page = await openPage()
  await page.goto(`${plain.address}/journal`)
  const [part, code] = [page.locator('#journal-feed'), page.locator('#journal-feed pre')]
  await code.waitFor()
  const right = async (one: typeof part) => (({ x, width }) => x + width)((await one.boundingBox())!)
  // Compares the boxes of the elements. Words that run on inside the listing's own box don't
  // count.
  expect(await right(code)).toBeLessThanOrEqual(await right(part))
})

test('a large picture on a button of a designed list keeps its shape in the column', async () => {
  const { lists, ...site } = siteOfJournal()
  const { repo, ...list } = lists!.designed as { repo: object }
  const button = { data: 'picture', comp: { name: 'ImageButton' } }
  const view = { forType: 'Course', name: 'Rows', comp: { name: 'VBox', items: [button] } }
  // The rows are given for both formats, as is the view of a course above, so that wide and narrow
  // screens find a matching pair.
  const rows = ['', 'Mobile'].map(format => ({ forType: 'Array', name: 'Rows', format, comp: { name: 'VBox' } }))
  const designed = { ...list, repo: { ...repo, views: [view, { ...view, format: 'Mobile' }, ...rows] } }
  const own = await serve({ site: { ...site, lists: { ...lists!, designed } } })
  const page = await openPage()
  await page.goto(`${own.address}/courses`)
  const size = () => page.locator('#courses-list input >> nth=0').evaluate(one => [one.clientWidth, one.clientHeight])
  // The picture fills the 980 pixels of the column, and a shape of 3 by 2 makes it 980 / 1.5, or
  // about 653, high.
  await expect.poll(size).toEqual([980, 653])
})

test('in a post, the words and pictures of a wide table can be seen, and large letters have room for their lines', async () => {
  const { lists, ...site } = siteOfJournal()
  const [first] = lists!.collections['Posts']!
  const picture = '<td><img src="/media/cups.jpg" style="width:400px"></td>'
  // Fourteen cells and a picture that asks for 400 pixels are more than fits beside each other in
  // a post.
  const cells = '<td>cell number</td>'.repeat(14) + picture
  const text = `<table><tr>${cells}</tr></table><p><span style="font-size:60px">${'Large '.repeat(20)}</span></p>`
  const posts = [{ ...first!, mediaText: { text } }]
  const own = await serve({ site: { ...site, lists: { collections: { Posts: posts } } } })
  const page = await openPage()
  await page.goto(`${own.address}/single-post/${first!['permalink']}`)
  /** The tops of the lines. */
  const lines = (selector: string) =>
    page.locator(selector).evaluate(one => {
      const range = document.createRange()
      range.selectNodeContents(one)
      // A line can consist of several rectangles with the same top. The set keeps one for each
      // line, so its size is the number of lines.
      return [...new Set([...range.getClientRects()].map(({ top }) => top))]
    })
  // Two lines for "cell number" mean one word on each: the column is narrow, but no word is
  // broken.
  expect(await lines('article td >> nth=0')).toHaveLength(2)
  expect(await page.locator('article td img').evaluate(one => one.clientWidth)).toBe(120)
  const [one, next] = await lines('article p span')
  // The letters are 60 pixels high, so lines any closer than that would run into each other.
  expect(next! - one!).toBeGreaterThanOrEqual(60)
})

test('pasted boxes are no wider than the post, and on paper neither are code and tables', async () => {
  const { lists, ...site } = siteOfJournal()
  const [first] = lists!.collections['Posts']!
  const words = 'clay '.repeat(60)
  // Each piece is too wide for a phone in its own way: a box with a fixed width, a line that
  // doesn't wrap, and a table with 240 letters without a break.
  const text =
    `<div style="width:900px;padding:20px">${words}</div><pre>${words}</pre>` +
    `<table width="900"><tr><td>${'kiln'.repeat(60)}</td><td>${words}</td></tr></table>`
  const posts = [{ ...first!, mediaText: { text } }]
  const own = await serve({ site: { ...site, lists: { collections: { Posts: posts } } } })
  const page = await openPage(phone)
  await page.goto(`${own.address}/single-post/${first!['permalink']}`)
  await page.locator('article pre').waitFor()
  /** The elements with words beyond the post's edge. */
  const cut = () =>
    page.locator('article').evaluate(article => {
      const { right } = article.getBoundingClientRect()
      const range = document.createRange()
      // A range around the contents also covers words that stick out of their element, which the
      // element's own box would not show.
      return [...article.querySelectorAll('div[style],pre,table')].flatMap(one => {
        range.selectNodeContents(one)
        // The space at the end of a line may hang over the edge.
        return range.getBoundingClientRect().right > right + 12 ? one.localName : []
      })
    })
  // On the screen, code and tables may be wider than the post, but the pasted box has to fit. On
  // paper nobody can scroll, so the list must be empty there.
  expect(await cut()).toEqual(['pre', 'table'])
  await page.emulateMedia({ media: 'print' })
  expect(await cut()).toEqual([])
})

// The two counts stand for numbers of two and of three digits.
test.each([20, 100])('a list of %i entries has room for its numbers', async count => {
  const page = await sharedVisit(post)
  const [number, room] = await page
    .locator('article div > p + p')
    .first()
    .evaluate((next, count) => {
      // Every entry bears the highest number, so the last one is as wide as any can get.
      next.insertAdjacentHTML('beforebegin', `<ol>${`<li><span>${count}. </span>x</li>`.repeat(count)}</ol>`)
      const item = next.previousElementSibling!.lastElementChild!
      const start = item.getBoundingClientRect().left
      const range = document.createRange()
      // The last child is the `x` behind the number, so the left edge of this range is where the
      // words of the entry begin.
      range.selectNode(item.lastChild!)
      const [{ left }, parent] = [range.getBoundingClientRect(), next.parentElement!.getBoundingClientRect()]
      // The page is shared with other tests, so the list is removed again, after everything has
      // been measured.
      next.previousElementSibling!.remove()
      // The first value is how far the words stand from the start of their entry, the second how
      // far the entry is set in from the text around it.
      return [left - start, start - parent.left]
    }, count)
  expect(number).toBeLessThanOrEqual(room!)
})

test('posts in a language that is read from right to left stand so, in lists and on their own page', async () => {
  const { lists, ...site } = siteOfJournal()
  const [first] = lists!.collections['Posts']!
  // The Latin name in the middle must not turn the direction of the sentence, which begins in
  // Hebrew.
  const words = { text: '<p>הסירה "Mira" חזרה.</p>' }
  // Both texts are replaced, so that the list and the post's own page show the same words.
  const posts = [{ ...first!, title: 'הסירה חזרה!', text: words, mediaText: words }]
  const own = await serve({ site: { ...site, lists: { collections: { Posts: posts } } } })
  const page = await openPage()
  const directions = () =>
    page
      .locator('article [dir]', { hasText: /^הסירה/ })
      .evaluateAll(all => all.map(one => getComputedStyle(one).direction))
  for (const path of ['journal', `single-post/${first!['permalink']}`]) {
    await page.goto(`${own.address}/${path}`)
    // Two elements are expected on either page, one for the title and one for the text.
    await expect.poll(directions).toEqual(['rtl', 'rtl'])
  }
})

test('what is below a post makes room for what comes into it later', async () => {
  const page = await sharedVisit(post)
  const [above, below] = [page.locator('#journal-single-post'), page.locator('#journal-related-posts')]
  await page.evaluate(
    `document.querySelector('article').insertAdjacentHTML('beforeend', '<div style="height:900px"></div>')`,
  )
  // Both conditions are needed: the part has really grown past 900 pixels, and what follows begins
  // no higher than its lower edge.
  const isBelow = async () => {
    const [first, second] = [await above.boundingBox(), await below.boundingBox()]
    return first!.height > 900 && second!.y >= first!.y + first!.height
  }
  await expect.poll(isBelow).toBe(true)
  // Takes the box out again, since later tests may get the same page.
  await page.evaluate(`document.querySelector('article').lastChild.remove()`)
})

test('a picture in a list keeps its shape beside a longer text', async () => {
  const page = await visit('/courses')
  // 2500 characters make the text much higher than the picture, which would be stretched if it
  // followed the height of its row.
  await page.evaluate(`document.querySelector('#courses-list p').textContent = 'clay '.repeat(500)`)
  const { width, height } = (await page.locator('#courses-list img').first().boundingBox())!
  // With one digit of precision, the shape may differ from 1.5 by less than 0.05.
  expect(width / height).toBeCloseTo(1.5, 1)
})

test('a film that plays ends with its post, and the next one waits for the visitor', async () => {
  const page = await sharedVisit('/single-post/2019/09/30/what-the-fire-sounds-like')
  await page.getByRole('button', { name: 'Play the film' }).click()
  await page.locator('article iframe').waitFor()
  await page.getByRole('link', { name: 'Eight wheels, one teacher' }).click()
  await page.locator('h1 >> text=Eight wheels').waitFor()
  // That a film plays is kept in the state of its component. If the next post took over the same
  // component, a player would stand there without anybody having pressed the button.
  expect(await page.locator('article iframe').count()).toBe(0)
  // Goes back to where the test began, because the page is shared.
  await page.goBack()
  await page.locator('h1 >> text=What the fire').waitFor()
})
