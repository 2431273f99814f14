import { expect, test } from 'vitest'
import { filterHtml } from './html'

test.each([
  ['text keeps its classes and sizes', '<p class="font_8" style="font-size:17px">Hi</p>', '<p class="font_8" style="font-size:17px;">Hi</p>'],
  ['links keep what navigation reads', '<a dataquery="#l1" href="https://a.example">x</a>', '<a dataquery="#l1" href="https://a.example">x</a>'],
  ['phones are links', '<a href="tel:+1-555">x</a>', '<a href="tel:+1-555">x</a>'],
  ['foreign tags go with their text, and inner ones with them', 'a<form>b<b>c</b><form>d</form></form>e', 'ae'],
  ['one that nothing closes goes alone', 'a<input>b<form>c</form>d</form>e', 'abde'],
  ['scripts go with their text', 'a<script>alert(1)</script>b', 'ab'],
  ['handlers go', '<p onclick="alert(1)">x</p>', '<p>x</p>'],
  ['script addresses go', '<a href=" java\nscript:alert(1)">x</a>', '<a href>x</a>'],
  ['a quote cannot leave the attribute', `<a href='ftp://a"onclick=alert(1)'>x</a>`, '<a href="ftp://a&quot;onclick=alert(1)">x</a>'],
  ['frames need leave', '<iframe src="https://a.example"></iframe>', ''],
])('%s', (_, markup, expected) => {
  expect(filterHtml(markup)).toBe(expected)
})

test('frames and head tags pass where they may', () => {
  expect(filterHtml('<iframe src="https://a.example"></iframe>', { allowIframes: true })).toBe('<iframe src="https://a.example"></iframe>')
  expect(filterHtml('<meta name="a" content="b"><p>', { allowHeadTags: true, allowOneSelfClosingMetaTag: true })).toBe('<meta name="a" content="b" />')
})

test.each([
  [
    'facts for search engines pass, with a clean tag',
    '<script type="application/ld+json" onload="x()">{"a":1}</script>',
    '<script type="application/ld+json">{"a":1}</script>',
  ],
  ['a type inside another value is none', '<script title=" type=application/ld+json ">x()</script>', 'x()'],
])('%s', (_, markup, expected) => {
  expect(filterHtml(markup, { allowHeadTags: true })).toBe(expected)
})
