// Checks the markup of texts in a browser.
import { expect, test } from 'vitest'
import { siteOf, text as textPart } from '../../../dev-host'
import { inPage, openPage, phone, serve } from '../../../tests/browser'
import type { Text } from './text.testPage'

/**
 * The page module runs in the browser, so the tests await `markupsOf` although the function itself
 * returns at once.
 */
const page = inPage<typeof import('./text.testPage')>('src/components/text/text.testPage.ts')
/**
 * The anchor names its link through `dataquery`, and `data` holds the attributes that `addLinks`
 * fills in. The anchor has a class of its own, so the rows also show that filling in a link leaves
 * other attributes alone.
 */
const link = (data: object) => ({ text: '<p>See <a class="x" dataquery="#l">it</a></p>', links: { '#l': data } })
/**
 * The paragraph takes its size from the theme class and the span has one of its own, so the phone
 * rows cover both: 30px from the theme becomes 27px, and 13px becomes 14px. The `<i>` has no style
 * and must come out unchanged.
 */
const text = '<p class="font_8">a <span style="color: #000; font-size: 13px">b</span> <i>c</i></p>'
/**
 * Rows that need another text spread this first and then set `text`, because the later key wins.
 */
const onPhone = (compProp: object) => ({ text, compProp, isMobileView: true })
/**
 * Two rows share this setting: the first expects it as a minimum height, and the one for phones
 * expects no trace of it in the style.
 */
const minimum = { minHeight: 80 }

/**
 * Each row has its claim, the input for `markupsOf`, and pieces that must all occur in the result.
 * The pieces are compared with `innerHTML`, so they must be spelled as the browser writes them:
 * quotes in attributes as `&quot;`, colours as `rgb(...)`. For example, brightness 2 doubles the
 * lightness of the theme's `#AA0000` from one third to two thirds, which is `rgb(255, 85, 85)`.
 */
const rows: [claim: string, text: Text, parts: string[]][] = [
  [
    'a link keeps its own attributes',
    link({ href: '/shop', target: '_self' }),
    ['<a class="x" href="/shop" target="_self">'],
  ],
  ['a link whose data is missing is plain text', { ...link({}), links: {} }, ['<a class="x">it</a>']],
  [
    'quotes in a value are escaped',
    link({ href: '/"onclick="alert(1)' }),
    ['<a class="x" href="/&quot;onclick=&quot;alert(1)">'],
  ],
  ["a link can't run scripts", link({ href: 'java\tscript:alert(1)', onclick: 'alert(1)' }), ['<a class="x">it</a>']],
  [
    "a text can't run scripts",
    { text: '<p onclick="alert(1)">a<script>alert(1)</script><iframe src="/"></iframe></p>' },
    ['><p>a</p><'],
  ],
  ['a number is shown as a text', { text: 5 as never }, ['>5<']],
  ['a mail address in a text becomes a link', { text: '<p>ana@clay.pt</p>' }, ['<a href="mailto:ana@clay.pt"']],
  [
    'the owner can turn off automatic links',
    { text: '<p>ana@clay.pt</p>', data: { noAutoLinkGeneration: true } },
    ['<p>ana@clay.pt</p>'],
  ],
  [
    'on phones font sizes are adjusted',
    onPhone({}),
    ['class="font_8" style="font-size: 27px;"', 'font-size: 14px', '<i>c</i>'],
  ],
  [
    'on phones large letters shrink, also those pasted with their size in points',
    { ...onPhone({}), text: '<p><span style="font-size:36pt">a</span><span style="font-size:11pt">b</span></p>' },
    ['font-size: 33px;">a', 'font-size: 15px;">b'],
  ],
  [
    "on phones a long text breaks between its words, also if it was pasted with spaces that don't break",
    { text: `<p>2&nbsp;m</p><p>${'one&nbsp;two&nbsp;'.repeat(9)}&nbsp;end</p>`, isMobileView: true },
    ['<p>2&nbsp;m</p>', `<p>${'one two '.repeat(8)}one two&nbsp;&nbsp;end</p>`],
  ],
  [
    'on phones colours can be lighter',
    onPhone({ brightness: 2 }),
    ['color: rgb(255, 85, 85)', 'color: rgb(36, 36, 36)'],
  ],
  [
    'on phones all text can have the same colour',
    onPhone({ brightness: 2, overrideColor: '0,0,255,0.5' }),
    ['"color: rgba(0, 0, 255, 0.5); font-size: 14px;"'],
  ],
  [
    'a text can run from top to bottom',
    { text: '<p>a</p>', compProp: { verticalText: true } },
    [
      'style="width: auto; height: 200px; writing-mode: vertical-rl; pointer-events: none;"><div data-vertical-text="true"',
    ],
  ],
  [
    'a text that is cut off keeps its width',
    { compProp: { verticalText: true }, style: { width: 300, overflowX: 'hidden' } },
    ['width: 300px; overflow-x: hidden; height: auto;'],
  ],
  ['a text can have a minimum height', { compProp: minimum }, ['data-min-height="80"', 'min-height: 80px']],
  [
    'on phones a text has no minimum height',
    { compProp: minimum, isMobileView: true },
    ['style="width: 300px; height: auto; pointer-events: none;"'],
  ],
  ['in a grid the minimum height is the designed height', { isMeshLayoutMechanism: true }, ['data-min-height="200"']],
  [
    'a changed alignment is set on the part that contains the text',
    { skin: 'wysiwyg.viewer.skins.WRichTextSkin', compProp: { overrideAlignment: 'center' } },
    ['height: auto;"><div id="trichTextContainer" class="srichTextContainer s_richTextContainer s_override-center">'],
  ],
]

// All rows are drawn in a single call to the page. The markups come back in the order of the rows,
// so the index links a claim to its result.
test('texts have the markup for their settings', async () => {
  const markups = await page.markupsOf(rows.map(([, text]) => text))
  // The claim is passed as the message, so a failure names the row it belongs to.
  rows.forEach(([claim, , parts], at) => parts.forEach(part => expect(markups[at], claim).toContain(part)))
})

// The table is 640px wide, far more than the 390px that the page may take up, so something has to
// scroll. Both kinds of site must pass.
test.each([false, true])('on phones, a wide table scrolls, and not the page (responsive: %s)', async isResponsive => {
  const table = '<table style="width:640px"><tr><td>Monday</td><td>Salsa</td><td>12.00</td></tr></table>'
  const site = siteOf([textPart(table, [0, 0, 640, 40], [20, 20, 280, 40])])
  site.records = { rendererModel: { siteMetaData: { isResponsive } } }
  const host = await serve({ site, rendersPages: true })
  const page = await openPage(phone)
  await page.goto(host.address)
  const price = page.getByText('12.00')
  // Scrolls whatever can scroll until the last column is in view.
  await price.evaluate(cell => cell.scrollIntoView({ inline: 'end' }))
  // This alone would also hold if the whole page had moved sideways, so the next check is needed
  // as well: the document itself must not be wider than 390px.
  expect(await price.evaluate(cell => cell.getBoundingClientRect().right <= innerWidth)).toBe(true)
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBeLessThanOrEqual(390)

  // On paper, nothing scrolls.
  await page.waitForFunction('window.APP_LOADED')
  // This switches the CSS to print but doesn't start a print, so the page gets no `beforeprint`
  // event from it.
  await page.emulateMedia({ media: 'print' })
  const overflow = () =>
    price.evaluate(cell => {
      // Sent by hand for that reason, and before each reading of the style.
      dispatchEvent(new Event('beforeprint'))
      // The parent of the table is the element that scrolls on the screen.
      return getComputedStyle(cell.closest('table')!.parentElement!).overflowX
    })
  // Polling repeats the event too, so a reaction that comes a little later still counts.
  await expect.poll(overflow).toBe('visible')
  // Without scripts, the markup and CSS alone must keep the page narrow.
  const early = await openPage({ ...phone, javaScriptEnabled: false })
  await early.goto(host.address)
  expect(await early.evaluate(() => document.documentElement.scrollWidth)).toBeLessThanOrEqual(390)
})
