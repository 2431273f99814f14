/*
 * Renders what filled returns inside a paragraph and compares the markup: the placeholder becomes
 * an element, known entities become characters, and a script tag stays escaped text.
 */
import { createElement } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { expect, test } from 'vitest'
import { filled } from './strips'

test.each([
  ['Made with {Quv} & clay', 'Made with <i></i> &amp; clay'],
  ['Feito&nbsp;com <b>o {Quv}</b>.', 'Feito\u00a0com <b>o <i></i></b>.'],
  ['{Quv}<script>x()</script>', '<i></i>&lt;script>x()&lt;/script>'],
])('the banner says %s', (text, expected) => {
  const said = createElement('p', null, ...filled(text, '{Quv}', createElement('i', null)))
  expect(renderToString(said)).toBe(`<p>${expected}</p>`)
})
