// Compares the computed heights of texts with those in the browser.
import { parseHTML } from 'linkedom'
import { expect, test } from 'vitest'
import { exampleSite, siteOf, text } from '../../../../dev-host'
import { openFonts } from '../../../../dev-host/rendering/fonts.mjs'
import { openPage, serve } from '../../../../tests/browser'
import { textHeightsFor } from '.'

const long =
  'Each pot is thrown on the wheel, dried for a week, and dipped by hand, so no two glazes end on the same line.'
/**
 * An empty `style` also drops the default line height, which the rows about a font's own line
 * height need.
 */
const paragraph = (inner: string, style = 'line-height:1.65em'): string =>
  `<p class="font_8" style="${style}">${inner}</p>`
const span = (style: string, inner = long): string => `<span style="${style}">${inner}</span>`

type Row = [claim: string, markup: string]
/**
 * For these the server must find the browser's height at each width. The claims become keys of the
 * compared objects, so of two rows with the same claim only the later would count.
 */
const known: Row[] = [
  ['a line ends between words', paragraph(long)],
  ['at a hyphen or a dash', paragraph('well-known half-dry bowls – 1200-1260 degrees—fourteen hours')],
  ['in a word that no line can hold', paragraph('Donaudampfschifffahrtselektrizitätenhauptbetriebswerk')],
  [
    'at a soft hyphen, if the line has room for a real one',
    paragraph(
      `Über&shy;nach&shy;tungs&shy;möglich&shy;keiten ${span('font-size:21px', 'Frühstücks&shy;buffet')} am Leucht&shy;turm`,
    ),
  ],
  ['not at a fixed blank', paragraph('1260&nbsp;degrees&nbsp;and&nbsp;twelve hours, two&nbsp;days of waiting')],
  ['but always at a break', paragraph(`One<br>two<br><br> ${long}<br>`)],
  ['an empty line is one', `${paragraph('<br>')}${paragraph('')}${paragraph(' &nbsp; ')}`],
  ['bold and large words need more room', paragraph(`<b>Very slow work</b> ${span('font-size:30px')} <a>always</a>`)],
  ['so do spaced letters, and capitals', paragraph(span('letter-spacing:0.2em') + span('text-transform:uppercase'))],
  ['a font may decide how high its lines are', paragraph(long, '') + `<h2 class="font_4">${long}</h2>`],
  [
    'lists are indented',
    `<ul class="font_8" style="line-height:1.5"><li>${paragraph(long)}</li>` +
      `<li>${long}<ol><li>${long}</li></ol></li></ul>`,
  ],
  [
    'margins that meet are one',
    paragraph(long, 'margin:10px 0 20px') +
      paragraph(long, 'margin:15px 12px;padding:4px 0') +
      `<div>${paragraph('End', 'margin-bottom:9px')}</div>`,
  ],
  [
    'word processors have margins of their own',
    paragraph(long, 'margin:0cm 0cm 8pt 1.25cm') + paragraph(long, 'margin:0.5in'),
  ],
  ['a sign that the font lacks is about as wide as high', paragraph(`⚓ The harbour ⚒ ${long}`)],
  [
    'raised and lowered signs make their lines higher',
    paragraph(`${long} 12 m<sup>2</sup> of CO<sub>2</sub>`) + paragraph(`1<sup>st</sup> <small>${long}</small>`, ''),
  ],
  ['quotations are indented', `${paragraph(long)}<blockquote>${paragraph(long)}</blockquote>${paragraph(long)}`],
]
/**
 * For these the server must find no height, which counts as 0 below. What the browser draws for
 * them is not compared.
 */
const unknown: Row[] = [
  ['a font of another maker', paragraph(span('font-family:futura'))],
  ['letters that the font lacks', paragraph('陶器') + paragraph('שלום')],
  ['a small picture among the words', paragraph(`<img src="data:image/gif," alt="" width="20" height="20"> ${long}`)],
  ['a table', `<table><tr><td>${long}</td></tr></table>`],
]
/**
 * In pixels. Each width moves the line ends, so a wrong break that happens to give the right
 * height at one may show at another.
 */
const widths = [130, 160, 230, 287, 340, 505]

test('the server knows how high texts are, and which it does not know', async () => {
  // The order matters: heights find their claims by index, and `known` must come first for
  // `slice(0, known.length)` to pick its rows.
  const all = [...known, ...unknown]
  const site = siteOf(all.map(([, markup]) => text(markup, [0, 0, 300, 20], [0, 0, 280, 20])))
  const host = await serve({ rendersPages: true, site })
  // With the page's own scripts off, none of them can change the texts between reading and
  // measuring. `evaluate` works all the same.
  const page = await openPage({ javaScriptEnabled: false })
  await page.goto(host.address)
  // Until the fonts are there, the browser may draw with others, whose widths and heights differ.
  await page.evaluate(() => document.fonts.ready)
  // Read before the next step writes pixel widths into the style attributes, because `lookOf`
  // refuses such a width.
  const { document } = parseHTML(await page.content())
  const drawn = await page.locator('[data-vertical-text]').evaluateAll(
    (texts, widths) =>
      texts.map(element =>
        widths.map(width => {
          ;(element as HTMLElement).style.width = `${width}px`
          // Asking for the height makes the browser lay out the text at the new width first. It is
          // a whole number, so the server's heights are rounded as well.
          return (element as HTMLElement).offsetHeight
        }),
      ),
    widths,
  )

  const heightOf = textHeightsFor(document as unknown as Document, await openFonts(`${exampleSite().folder}/fonts`))
  const texts = [...document.querySelectorAll('[data-vertical-text]')] as unknown as Element[]
  const found = texts.map(element => widths.map(width => Math.round(heightOf(element, width) ?? 0)))
  const named = (heights: number[][]) => Object.fromEntries(heights.map((each, index) => [all[index]![0], each]))
  expect(named(found)).toEqual(named([...drawn.slice(0, known.length), ...unknown.map(() => widths.map(() => 0))]))
})
