// Some visitors have the browser replace all colours. It takes backgrounds away, and signs must not go with them.
import { afterAll, beforeAll, expect, test } from 'vitest'
import { exampleSite, type Host, startHost } from '../../dev-host'
import { openLive, openPage, phone, takeConsole } from '../../tests/browser'

/**
 * One server for all tests of the file, started once and closed after the last test.
 */
let host: Host
beforeAll(async () => void (host = await startHost({ site: exampleSite(), rendersPages: true })))
afterAll(() => host.close())

// The button is drawn twice, the second time with its sign hidden. If the browser had already
// taken the sign away, both pictures would be equal.
test.each([
  ['the menu’s button on phones', phone, '/', '#menu-button'],
  ['the button that plays a sound', {}, '/films', '#sound-bowlsplay'],
])('%s shows its sign in forced colours', async (_, options, address, selector) => {
  const page = await openLive(host.address + address, { ...options, isPainted: true, forcedColors: 'active' })
  const button = page.locator(selector)
  const drawn = await button.screenshot({ animations: 'disabled' })
  // Visibility keeps the layout, so the two pictures have the same size and differ only by the
  // sign.
  await page.addStyleTag({ content: `${selector} *, ${selector}::before { visibility: hidden !important }` })
  expect(drawn.equals(await button.screenshot({ animations: 'disabled' }))).toBe(false)
})

test('in forced colours, the buttons of forms and dialogs have an edge, and the dots of slides stand apart', async () => {
  const page = await openPage({ isPainted: true, forcedColors: 'active' })
  // Tells whether the given styles change the picture of an element. Each call loads its page
  // anew, so styles of an earlier call are gone.
  const changes = async (address: string, selector: string, content: string) => {
    await page.goto(host.address + address)
    await page.waitForFunction('window.APP_LOADED')
    const drawn = await page.locator(selector).screenshot({ animations: 'disabled' })
    await page.addStyleTag({ content })
    return !drawn.equals(await page.locator(selector).screenshot({ animations: 'disabled' }))
  }
  // Canvas is the system colour of the background. Painting the border with it changes the picture
  // only if a border was seen before.
  const hasEdge = (address: string, id: string) => changes(address, id, `${id} { border-color: Canvas !important }`)
  expect(await hasEdge('/ask', '#lettersend')).toBe(true)
  expect(await hasEdge('/seconds', '#signUpDialogsubmit')).toBe(true)
  // The page is for members only.
  takeConsole()
  const dots = '#shelf-slidesnavigationDots button'
  // Hides every dot but the second. Its picture must stay the same, or a neighbour reaches into
  // its box.
  const others = `${dots}:not(:nth-child(2)) { visibility: hidden }`
  expect(await changes('/shelf', `${dots}:nth-child(2)`, others)).toBe(false)
  // So do the track on which one finds a place in a sound, and the menu's current entry.
  expect(await changes('/films', '#sound-bowls', '#sound-bowlsprogress { visibility: hidden }')).toBe(true)
  await page.goto(`${host.address}/pots`)
  const lines = () =>
    page.locator('#site-menu p').evaluateAll(all => all.map(one => getComputedStyle(one).textDecorationLine))
  // The second entry leads to the page that is open, and it alone is underlined among the first
  // three. The check is repeated until it holds or time runs out.
  await expect.poll(async () => (await lines()).slice(0, 3)).toEqual(['none', 'underline', 'none'])
})
