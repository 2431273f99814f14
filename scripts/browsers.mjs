// npm run browsers: takes the main journeys of a visitor through Firefox and WebKit, from the system's packages. Words
// after the command choose browsers.
import { join } from 'node:path'
import { installPackages, root } from './prepare.mjs'
import { installFromSystem, isOnPath, mayInstall } from './systemPackages.mjs'
import { findWebKit, openFirefox, openWebKit } from './webDriver.mjs'

// Comes before the import of Vite, which may only be there afterwards.
installPackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport(join(root, 'dev-host', 'index.ts'), { root, logLevel: 'error' })

/**
 * Takes the first name that the system knows, or undefined if it has neither.
 */
const firefox = () => ['firefox', 'firefox-esr'].find(isOnPath)
const browsers = [
  { name: 'Firefox', find: firefox, open: openFirefox, packages: ['firefox-esr'] },
  { name: 'WebKit', find: findWebKit, open: openWebKit, packages: ['webkit2gtk-driver', 'xvfb'] },
]

/**
 * Conditions are pieces of code as text, because they are evaluated in the browser and not here.
 */
const isLive = 'window.APP_LOADED'
/**
 * `JSON.stringify` makes a quoted literal, so quotes in the text can't end it early.
 */
const shows = text => `document.body.innerText.includes(${JSON.stringify(text)})`

/** WebKit scrolls a moment after the focus has left with its field. */
async function hasRested({ run, until }) {
  await run('setTimeout(() => { window.hasRested = true }, 500)')
  await until('window.hasRested')
}

/** Each begins on a page of its own. */
const journeys = {
  // This comes first: later the browser has the file.
  async 'opens a page after its code has failed to load'({ open, until }, address, host) {
    host.fail('-viewer.js')
    await open(address)
    await until('document.readyState === "complete"')
    host.restore()
    // Another page needs the same file. If the browser had kept the failure, this page would never
    // come alive.
    await open(`${address}/pots`)
    await until(isLive)
  },
  async 'sees the page come alive after its first file has failed once'({ open, until }, address, host) {
    // The same computer by its other name, for which the browser has no files yet.
    const other = address.replace('127.0.0.1', 'localhost')
    host.fail('-main.js')
    await open(other)
    await until('document.readyState === "complete"')
    host.restore()
    // Nothing is opened again after the host is restored: the page has to fetch its file anew by
    // itself.
    await until(isLive)
  },
  async 'opens a page'({ open, until }, address) {
    await open(address)
    await until(isLive)
    // `naturalWidth` is 0 until the picture has loaded, so this waits for more than its element.
    await until(`${shows('used every day')} && document.querySelector('img').naturalWidth`)
  },
  async 'follows a link, and goes back'({ open, run, click, until }, address) {
    await open(address)
    await until(isLive)
    // The mark is lost if the browser loads a new document. Finding it later proves that the link
    // and the way back were handled within the page.
    await run('window.isSamePage = true')
    await click('#site-menu a[href$="/workshop"]')
    await until(`window.isSamePage && document.title.startsWith('Workshop') && ${shows('Nothing here is in a hurry')}`)
    await run('history.back()')
    await until(`window.isSamePage && ${shows('used every day')}`)
  },
  async 'begins a shorter page at its top, coming from the end of a long one'({ open, run, until }, address) {
    await open(`${address}/shelf`)
    await until(isLive)
    await run('scrollTo({ top: document.body.scrollHeight, behavior: "instant" })')
    // The position has to be stored before the page is left; otherwise the journey wouldn't begin
    // from the end.
    await until('history.state.latestScrollY > 2000')
    // A click by script leaves the window where it is, far from the menu.
    await run(`document.querySelector('#site-menu a[href$="/workshop"]').click()`)
    // The browser may still move the page after it was drawn.
    await until(`document.title.startsWith('Workshop') && !document.getElementById('shelf').clientHeight`)
    const { scrollY } = await run('return { scrollY }')
    if (scrollY) throw new Error(`It begins ${scrollY} pixels further down`)
  },
  async 'comes back from another site, to the same place'({ open, run, until }, address) {
    await open(`${address}/workshop`)
    await until(isLive)
    await run('scrollTo(0, 1500)')
    // Coming back can only restore what has been stored, so the journey waits for it before it
    // leaves.
    await until('history.state.latestScrollY === 1500')
    // The same computer by its other name.
    await run(`location.href = ${JSON.stringify(`${address.replace('127.0.0.1', 'localhost')}/skins`)}`)
    await until('location.pathname === "/skins" && document.readyState === "complete"')
    await run('history.back()')
    await until(`${isLive} && scrollY === 1500`)
  },
  async 'comes back to a page that was still on its way, and finds it alive'({ open, run, until }, address, host) {
    // The first delay keeps the page's assets on their way for a minute, so it is left before it
    // is complete. The second holds back the next page for 1.5 seconds, during which the first one
    // still runs.
    host.delay('/site-assets/', 60_000)
    host.delay('/skins', 1500)
    await open(`${address}/order`)
    // The same computer by its other name.
    await run(`location.href = ${JSON.stringify(`${address.replace('127.0.0.1', 'localhost')}/skins`)}`)
    await until('location.pathname === "/skins" && document.readyState === "complete"')
    // Lifts both delays, so that the way back isn't held up by them.
    host.restore()
    await run('history.back()')
    await until(isLive)
  },
  async 'turns a gallery, and opens a picture'({ open, run, click, until }, address) {
    await open(`${address}/shelf`)
    await until(isLive)
    await click('#shelf-pagesbuttonNext')
    await until('document.getElementById("shelf-pagescounter").textContent === "2/2"')
    await click('#shelf-rowdisplayer1link')
    await until('document.querySelector("#imageZoomComp img")?.naturalWidth')
    // An opened picture is a step in the history, so going back has to close it and stay on the
    // page.
    await run('history.back()')
    await until('!document.getElementById("imageZoomComp")')
  },
  async 'turns a slide, and the film of an outside service in it stops'({ open, run, click, until }, address) {
    await open(`${address}/shelf`)
    await until(isLive)
    // The film comes from the host itself, at a path that contains the service's address. The
    // markup is handed over as an argument, which spares it from being quoted inside the script.
    const frame =
      '<p id="videoFrame" style="position:relative"><iframe src="/players/www.dailymotion.com/embed/video/fourteen-hours"></iframe></p>'
    await run(
      'document.querySelector("#shelf-slides [data-slide]").insertAdjacentHTML("beforeend", arguments[0])',
      frame,
    )
    const film = 'document.querySelector("#videoFrame iframe")'
    await until(`${film}.contentDocument.querySelector("button")`)
    await click('#videoFrame iframe')
    await click('#shelf-slidesnextButton')
    // It has started anew.
    await until(`${film}.contentWindow.location.search === "?autoplay=0"`)
  },
  async 'prints a post from the first sheet on'({ open, until, countSheets }, address) {
    // A browser that can't count sheets leaves here, and the journey is listed as passed.
    if (!countSheets) return
    await open(`${address}/single-post/2019/11/08/the-kiln-has-a-new-door`)
    // The picture has to be there before the count, since it takes up room on the sheets.
    await until(`${isLive} && document.querySelector('#journal-single-post img')?.naturalWidth`)
    const sheets = await countSheets()
    if (sheets !== 2) throw new Error(`It takes ${sheets} sheets, not 2`)
  },
  async 'sends a form'({ open, click, type, until }, address) {
    await open(`${address}/ask`)
    await until(isLive)
    await type('[name=name]', 'Ann Lee')
    await type('[name=email]', 'ann@example.com')
    await type('#letter textarea', 'A jug, please')
    await click('#letter button')
    await until(shows('Your message is on its way'))
  },
  async 'reads in a list what was chosen, in the colour of its text'({ open, run, until }, address) {
    await open(`${address}/workshop`)
    await until(isLive)
    // Choosing by script fires no event, so the change is announced by hand. It bubbles to reach
    // listeners further up.
    await run(`window.list = document.querySelector('#workshop-64collection')
      list.selectedIndex = 1
      list.dispatchEvent(new Event('change', { bubbles: true }))`)
    await until('!/placeholder-style/.test(list.className)')
    // The colour is noted before the focus, because Firefox draws a focused list differently.
    await run('window.ownColor = getComputedStyle(list).color; list.focus()')
    // Firefox shows the text of a focused list by its shadow.
    await until('[getComputedStyle(list).color, getComputedStyle(list).textShadow].some(it => it.startsWith(ownColor))')
  },
  async 'closes a popup from a field, and the page behind stays'({ open, run, type, until }, address) {
    await open(`${address}/ask`)
    await until(isLive)
    // The last character is WebDriver's code for Tab, which leaves the field. The one in the next
    // line is Escape, sent from within a field to close the popup.
    await type('[name=name]', 'Ann\uE004')
    await type('[name=email]', '\uE00C')
    await until('!document.querySelector("[name=email]")')
    await hasRested({ run, until })
    await until('scrollY === 0')
  },
  async 'logs in with what the browser has filled in, and the page stays'({ open, run, type, click, until }, address) {
    await open(`${address}/seconds`)
    await until(isLive)
    await until('document.querySelector("[role=dialog] button")')
    await run('[...document.querySelectorAll("button")].find(button => /Log in/.test(button.textContent)).click()')
    await until('document.querySelector("[role=dialog] [type=password]")')
    // Sets the value without any keys, as a browser does when it fills in a password, and reports
    // it with an input event only.
    const fill = `const field = document.querySelector('[role=dialog] [type=password]')
      field.value = arguments[0]
      field.dispatchEvent(new Event('input', { bubbles: true }))`
    await run(fill, module.tryOut.password)
    // Tab leads on to the password, where Enter sends the form. The next journey uses the button
    // instead.
    await type('[role=dialog] [type=email]', `${module.tryOut.email}\uE004`)
    await type('[role=dialog] [type=password]', '\uE007')
    await until(shows('Hello Ana'))
    await hasRested({ run, until })
    await until('scrollY === 0')
    await click('#login-bar summary')
    await click('#login-bar li button')
    await until(`!${shows('Hello Ana')} && document.querySelector('[role=dialog]')`)
  },
  async 'logs in, and out'({ open, run, type, click, until }, address) {
    await open(`${address}/seconds`)
    await until(isLive)
    await until('document.querySelector("[role=dialog] button")')
    await run('[...document.querySelectorAll("button")].find(button => /Log in/.test(button.textContent)).click()')
    await type('[role=dialog] [type=email]', module.tryOut.email)
    await type('[role=dialog] [type=password]', module.tryOut.password)
    await click('[role=dialog] [type=submit]')
    await until(shows('Hello Ana'))
    await click('#login-bar summary')
    await click('#login-bar li button')
    await until(`!${shows('Hello Ana')} && document.querySelector('[role=dialog]')`)
  },
}

/** Installs missing browsers, where this is allowed. */
function find({ name, find: search, packages }) {
  const found = search()
  if (found) return found
  if (mayInstall()) installFromSystem(name, packages)
  return search()
}

/**
 * Whole names count, in any case: "WEBKIT" chooses WebKit, "web" chooses nothing.
 */
const words = process.argv.slice(2).map(word => word.toLowerCase())
/**
 * All browsers share this host, so a journey that makes it fail or wait has to restore it for the
 * next one.
 */
const host = await module.startHost({ build: true, rendersPages: true })
let failures = 0
for (const browser of browsers) {
  const { name, open, packages } = browser
  if (words.length && !words.includes(name.toLowerCase())) continue
  const program = find(browser)
  if (!program) {
    console.log(`${name} isn't here. Debian has it in these packages: ${packages.join(' ')}`)
    // A missing browser is reported but isn't a failure.
    continue
  }
  const page = await open(program)
  // The journeys run in the order in which they are written, on one page per browser, so files
  // fetched by one may still be there for the next.
  for (const [what, journey] of Object.entries(journeys)) {
    // An error becomes the result, so that the remaining journeys still run. A journey that
    // succeeds must therefore return nothing.
    const fault = await journey(page, host.address, host).catch(error => error)
    if (fault) failures++
    console.log(`${fault ? '✗' : '✓'} ${name} ${what}${fault ? `: ${fault.message}` : ''}`)
  }
  await page.close()
}
await host.close()
process.exit(failures ? 1 : 0)
