// Checks in a browser how markup and SVG drawings are cleaned.
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'
import type { HeadFilterOptions } from './headHtml'
import { getFilter } from './svgFilters'
import { getMask } from './svgMask'
import { getShadow } from './svgShadow'

/**
 * The type in brackets is gone when the test runs, and only the path names the module. Both must
 * change together, or the types describe another module than the one in use.
 */
const page = inPage<typeof import('./markup.testPage')>('src/helpers/markup/markup.testPage.ts')

/**
 * It has no attribute but `type` and no "<" in its JSON, so `cleanFacts` returns it as it is. That
 * lets it serve as the expected result, too.
 */
const facts = '<script type="application/ld+json">{"a":1}</script>'
// Without options, a case uses the filter for texts on the page. A forbidden tag then goes with
// its content, while `allowHeadTags` leaves the content as text: the script with the misleading
// `title` becomes a plain "x()".
test.each<[claim: string, markup: string, expected: string, options?: HeadFilterOptions]>([
  [
    'text keeps its classes and sizes',
    '<p class="font_8" style="font-size:17px;behavior:x">1 &lt; 2</p>',
    '<p class="font_8" style="font-size:17px">1 &lt; 2</p>',
  ],
  [
    'links keep the attributes that navigation needs',
    '<a dataquery="#l1" href="tel:+1-555">x</a>',
    '<a dataquery="#l1" href="tel:+1-555">x</a>',
  ],
  [
    'the contents of a pasted text lead to its headings',
    '<a href="#_Toc1">x</a><h2 id="_Toc1">x</h2><h2><a name="_Toc2"></a>y</h2>',
    '<a href="#_Toc1">x</a><h2 id="_Toc1">x</h2><h2><a name="_Toc2"></a>y</h2>',
  ],
  [
    'a list that goes on after a paragraph keeps its numbers',
    '<ol><li>a</li></ol><p>b</p><ol start="2"><li>c</li><li value="5">d</li></ol>',
    '<ol><li>a</li></ol><p>b</p><ol start="2"><li>c</li><li value="5">d</li></ol>',
  ],
  ['unknown tags are removed with everything inside', 'a<form>b<b>c</b></form><!-- d -->e<input>f', 'aef'],
  [
    'event handlers and script addresses are removed',
    '<p onclick="x()"><a href=" java\nscript:x()">x</a></p>',
    '<p><a>x</a></p>',
  ],
  [
    'pages in other windows get no access to this one',
    '<a href="https://a.example" target="shop" rel="opener nofollow">x</a>',
    '<a href="https://a.example" target="shop" rel="nofollow noopener">x</a>',
  ],
  ['a text can be vertical', '<p style="writing-mode:vertical-rl">x</p>', '<p style="writing-mode:vertical-rl">x</p>'],
  [
    'a quote can not end an attribute',
    `<a href='ftp://a"onclick=x()'>x</a>`,
    '<a href="ftp://a&quot;onclick=x()">x</a>',
  ],
  ['iframes are removed by default', 'a<iframe src="https://a.example"></iframe>', 'a'],
  [
    'iframes can be allowed, and then show only pages',
    '<iframe src="https://a.example">b</iframe>',
    '<iframe src="https://a.example"></iframe>',
    { allowIframes: true },
  ],
  [
    'a tag for the head is cleaned',
    '<meta name="a>b" onx="1"><meta>',
    '<meta name="a>b" />',
    { allowHeadTags: true, allowOneSelfClosingMetaTag: true },
  ],
  ['structured data for search engines is kept', facts.replace('>', ' onload="x()">'), facts, { allowHeadTags: true }],
  [
    'the type of a script is not read from another attribute',
    '<script title=" type=application/ld+json ">x()</script>',
    'x()',
    { allowHeadTags: true },
  ],
])('%s', async (_, markup, expected, options = {}) => {
  // Browsers differ in whether they write ">" inside an attribute as `&gt;`. Both forms are made
  // equal, so that `a>b` matches everywhere.
  expect((await page.filter(markup, options)).replaceAll('&gt;', '>')).toBe(expected)
})

// These are texts where going tag by tag could differ from parsing: odd spacing and quotes,
// entities, a lone ">", elements that the parser moves or drops, and a ">" inside a `title`, where
// a simple search for tags would end too early.
test.each([
  '<p class="font_8" style="font-size:17px;">a<br/><span  style=\'color: red;font-size:20px\'>b &amp; c&nbsp;</span></p>',
  '<ul><li style="font-size:17px">caf&eacute;</li></ul>\n<p>1 &lt; 2 > 0</p>',
  '<p style="font-size:17px">a<form>b</form><script>c</script></p><td>d',
  '<h2 title="a>b" style="font-size:17px">a</h2><!-- b --><a href="javascript:x()">c</a>',
])('what is remembered of tags gives the same text as parsing it: %s', async markup => {
  const [remembered, parsed] = await page.changed(markup)
  expect(remembered).toBe(parsed)
})

// Lines can break between Japanese signs, and between the short list items. A row joined only by
// `&nbsp;` has no such place, so it is the one that must be parsed.
test.each([
  ['a long row of Japanese', `<p>${'器'.repeat(80)}</p><p>&nbsp;</p>`, true],
  ['a list of short words', '<li>Cup</li>'.repeat(30), true],
  ['a long row with only spaces that don’t break', `<p>${'one&nbsp;two&nbsp;'.repeat(9)}</p>`, false],
])('only texts that need it are parsed: %s', async (_, markup, expected) => {
  expect(await page.isRemembered(markup)).toBe(expected)
})

test('texts can not run scripts', async () => {
  // Several of these change their meaning when the filtered text is parsed again. In a `template`,
  // the content of `noscript` is parsed as elements; in a page that runs scripts it is raw text,
  // so the `</noscript>` in the title would end it and set the image free. In the last one,
  // `<!--<script>` keeps the first `</script>` from ending the script, which is why `cleanFacts`
  // escapes "<".
  const texts = [
    '<script>run()</script>',
    '<script src="data:text/javascript,run()">',
    '<img src=data:, onerror=run()>',
    '<img src="data:," title="\'"><img src=data:, onerror=run()>">',
    '<a href="javascript:run()">x</a>',
    '<a href="&#106;ava&Tab;script:run()">x</a>',
    '<a href="ftp://"onmouseover="run()">x</a>',
    `<a href='tel:1"onclick="run()'>x</a>`,
    '<svg onload=run()></svg>',
    '<svg><style><img src=data:, onerror=run()></style></svg>',
    '<noscript><p title="</noscript><img src=data:, onerror=run()>">',
    '<textarea><p title="</textarea><img src=data:, onerror=run()>">',
    '<p style="background:url(javascript:run())">x</p>',
    '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=data:, onerror=run()&gt;">',
    '<iframe srcdoc="<script>parent.run()</script>"></iframe>',
    '<iframe src="javascript:parent.run()"></iframe>',
    '<!-- --!><img src=data:, onerror=run()>',
    '<script title="type=application/ld+json">run()</script>',
    '<script type="application/ld+json"><!--<script></script><img src=data:, onerror=run()>',
  ]
  // Each option lets other elements through, frames or tags of the head, so all texts are tried
  // with each of them.
  for (const options of [{}, { allowIframes: true }, { allowHeadTags: true }]) {
    expect(await page.hostileTexts(texts, options)).toEqual([])
  }
})

test('a shape keeps its drawing, but no scripts and no addresses of other files', async () => {
  // The drawing brings its own `data-rules`. Copies are changed wherever this mark stands, so with
  // the value "path" they could be changed in the wrong places. The foreign `use` and `image` lose
  // only their address, while `#a` stays.
  const { svg } = (await page.clean(
    `<svg viewBox="0 0 10 10" data-type="color" data-rules="path" onload="x()">
     <script>x()</script><path d="M0 0h9" data-color="1" fill="#fff"/>
     <use href="#a"/><use href="https://evil.example/a.svg#b"/><image href="https://evil.example/track.png"/></svg>`,
  )) as { svg: string }
  expect(svg).toMatch(/data-type="color".*d="M0 0h9".*href="#a"/s)
  expect(svg).not.toMatch(/onload|script|evil|"path/)
})

test('style rules in a drawing only affect the drawing', async () => {
  const drawing = (css: string) => `<svg id="logo" viewBox="0 0 1 1"><style>${css}</style><path class="cls-1"/></svg>`
  // The third drawing also needs its own id: if `logo` were renamed only in the markup or only in
  // the rule, the path would lose its cyan. In the fourth, the path inherits lime from `svg`,
  // while three nested or grouped rules reach for the page.
  const rules = [
    '@import url(https://evil.example/a.css);.cls-1{fill:red}body{color:red}',
    '@media screen{.cls-1{fill:blue}}',
    '#logo .cls-1{fill:cyan}',
    'svg{fill:lime; :not(&){color:red}} @layer x{body{color:red}} @supports (fill:red){body{color:red}}',
  ]
  // There are four drawings but five colours: the last is that of the page, which must stay black
  // although the first and fourth drawings try to make it red.
  expect(await page.colorsInPage(rules.map(drawing))).toEqual([
    'rgb(255, 0, 0)',
    'rgb(0, 0, 255)',
    'rgb(0, 255, 255)',
    'rgb(0, 255, 0)',
    'rgb(0, 0, 0)',
  ])
})

// The two drawings differ only in the colour of a stop. That is enough for different marks,
// because `markFrom` makes them from the whole markup.
test('a drawing refers to its own parts, though others have parts with the same name', async () => {
  const drawing = (color: string) =>
    `<svg viewBox="0 0 1 1"><style>#a{opacity:1}.b{fill:url(#a)}</style><linearGradient id="a"><stop stop-color="${color}"/>
     </linearGradient><g id="fff" fill="#fff"/><path id="b" style="mask:url('#a')" fill="url(#a)"/><use href="#a"/></svg>`
  const [red, blue] = (await Promise.all(['red', 'blue'].map(color => page.clean(drawing(color))))) as { svg: string }[]
  // This collects the names at the id and wherever a "#" refers to it: in rules, attributes, the
  // `style` and `href`. One name left in the set means that all of them were renamed alike. If one
  // were missed, there would be two.
  const names = ({ svg }: { svg: string }) => [...new Set(svg.match(/(?<=id="|#)a\b[\w-]*/g))]
  expect([names(red!).length, names(blue!).length]).toEqual([1, 1])
  expect(names(red!)).not.toEqual(names(blue!))
  // `#fff` is a colour here, although a part has the id "fff". It must not be taken for a
  // reference, and an id that nothing refers to keeps its name.
  expect(red!.svg).toMatch(/id="fff" fill="#fff".*id="b"/s)
})

// These ids hold signs that mean something in selectors or patterns, or letters with accents. The
// other part is called "a", which is also how "a.5" begins, so renaming the short name must not
// cut into the longer one.
test.each(['a', 'paint0_linear_1:2', 'a.5', 'Dégradé_5'])('a part called %s is told from those of others', async id => {
  const { svg } = (await page.clean(
    `<svg viewBox="0 0 1 1"><path id="a"/><g id="${id}"/><path fill="url(#${id})" mask="url(#a)"/></svg>`,
  )) as { svg: string }
  const [, own] = /<g id="([^"]+)"/.exec(svg)!
  expect(own).toMatch(/-.{40}/)
  expect(svg).toContain(`url(#${own})`)
})

test('style rules also count for the parts that a drawing repeats', async () => {
  const { svg } = (await page.clean(
    `<svg viewBox="0 0 9 9"><style>.cls-1{fill:#00f}</style><symbol id="s"><path class="cls-1" d="M0 0h9v9h-9z"/></symbol>
     <use href="#s"/></svg>`,
  )) as { svg: string }
  // Two points are read, each as red, green, blue and opacity. The path fills the whole view, so
  // both must be opaque blue. If the rule didn't reach the copy made by `use`, they would be
  // black.
  expect(await page.colorsOf({ svg })).toEqual({ svg: '0000ffff 0000ffff' })
})

test('a drawing keeps the pictures inside it, but not in site code', async () => {
  const drawing = '<svg viewBox="0 0 9 9"><image xlink:href="data:image/png;base64,AAAA"/></svg>'
  expect(await page.clean(drawing)).toEqual({ svg: expect.stringContaining('base64,AAAA') })
  expect(await page.cleanUpload(drawing)).toEqual({ svg: expect.not.stringContaining('base64') })
})

test('animations in a drawing only affect the drawing', async () => {
  // The names of keyframes count for the whole document, so this `fade` could reach other elements
  // that use the name. With a delay of -1s and a length of 1s, the animation is at its end at
  // once, and `both` holds it there: 0.5 can be read without waiting.
  const css = '@keyframes fade{to{opacity:.5}} path{animation:fade 1s -1s both}'
  const moving = `<svg viewBox="0 0 1 1"><style>${css}</style><path/></svg>`
  expect(await page.opacitiesWith(moving)).toEqual({ drawing: '0.5', page: '0.25' })
})

test('what fades in or changes its colour in a drawing does so', async () => {
  // `freeze` keeps the opacity at 1 after the end; without it, the path would go back to 0. The
  // `set` has no end, so the red stays, too.
  const moves =
    '<animate attributeName="opacity" values="0;1" dur="1s" fill="freeze"/><set attributeName="fill" to="red" begin="1s"/>'
  const shown = await page.afterAnimations(`<svg viewBox="0 0 9 9"><path opacity="0">${moves}</path></svg>`)
  expect(shown).toMatchObject({ opacity: '1', fill: 'rgb(255, 0, 0)' })
})

test('an animation can’t lead a link elsewhere', async () => {
  // The browser reads `&#104;ref ` as "href" with a blank behind it. The part of `movable` that
  // forbids "href" doesn't match this, but the blank isn't allowed in a name either, so the
  // attribute is removed.
  const link = `<a id="link" href="#a"><path/><set attributeName="&#104;ref " to="javascript:run()"/></a>`
  // This one stands outside the link and aims at it by its id. Its `href` may stay, as it begins
  // with "#", but it does nothing without its `attributeName`.
  const fromOutside = '<set href="#link" attributeName="href" to="https://evil.example"/>'
  const { leadsTo } = await page.afterAnimations(`<svg viewBox="0 0 9 9">${link}${fromOutside}</svg>`)
  expect(leadsTo).toBe('#a')
})

test('an animation keeps no handler, style or address, whatever its kind', async () => {
  // `movable` refuses these for different reasons: a forbidden word in any case, the beginning
  // "on", or a colon or blank in the name.
  const names = ['href', 'HREF', 'xlink:href', 'xml:base', 'src', 'style', 'onclick', 'OnClick', 'x href']
  const animations = ['animate', 'set', 'animateTransform', 'animateMotion'].flatMap(tag =>
    names.map(name => `<${tag} attributeName="${name}" to="1"/>`),
  )
  const { svg } = (await page.clean(`<svg viewBox="0 0 9 9">${animations.join('')}</svg>`)) as { svg: string }
  expect(svg).not.toMatch(/attributeName/i)
})

test('a drawing can not load files', async () => {
  const away = 'https://evil.example/a'
  // An address can hide in many ways: `\72` is an escaped "r", `image-set` takes a plain string
  // without `url`, and a variable keeps the address apart from where it is used. In the last
  // value, a reference to a part of the drawing comes first, so looking at the first one isn't
  // enough.
  const values = [
    `url(${away})`,
    `u\\72l(${away})`,
    `image-set("${away}" 1x)`,
    `-webkit-image-set(url("${away}") 1x)`,
    `image-set(var(--away) 1x);--away:"${away}"`,
    `var(--whole);--whole:url(${away})`,
    `url("#a"),url(${away})`,
  ]
  const rules = values.flatMap(value => [
    `*{background:${value}}`,
    `*{mask:${value}}`,
    `svg{& *,:not(&){background:${value}}}`,
  ])
  const drawings = [
    `<path d="M0 0h9v9"><set attributeName="cursor" to="url(${away}),auto"/></path>`,
    `<path d="M0 0h9v9"><animate attributeName="mask" values="url(${away});url(#a)" dur="9s"/></path>`,
    ...[...rules, `@font-face{font-family:x;src:url(${away})} text{font-family:x}`].map(css => `<style>${css}</style>`),
    ...values.map(value => `<g style='background:${value};filter:${value}'>x</g>`),
    ...['fill', 'filter', 'mask', 'clip-path', 'cursor', 'marker-end'].map(
      name => `<path d="M0 0h9v9" ${name}="url(${away}#b)"/>`,
    ),
  ]
  expect(
    await page.requestsOf(drawings.map(content => `<svg viewBox="0 0 9 9">${content}<text>x</text></svg>`)),
  ).toEqual([])
  // This is the counterpart: a filter that removed all references would pass the check above, but
  // not this one. The quotes in the pattern are optional, since a browser may add them when it
  // writes the style.
  const { svg } = (await page.clean('<svg viewBox="0 0 1 1"><path fill="url(#a)" style="mask:url(#b)"/></svg>')) as {
    svg: string
  }
  expect(svg).toMatch(/fill="url\(#a\)".*mask:url\((&quot;)?#b/)
})

test('an uploaded shape is marked as such, and needs a size', async () => {
  expect(await page.cleanUpload('x<svg width="5" height="5"></svg>y')).toEqual({
    svg: '<svg width="5" height="5" data-type="ugc"></svg>',
  })
  // The two failures can be told apart: a drawing without a size gets a message, and markup
  // without a drawing an empty one.
  expect(await page.cleanUpload('<svg><path d="M0 0"></path></svg>')).toEqual({
    error: 'SVG does not have viewBox nor width and height',
  })
  expect(await page.cleanUpload('<p>no drawing</p>')).toEqual({ error: '' })
})

test('the colours and the size of a shape are read from its markup', async () => {
  // Both paths have the colour number 1, and the later `#def` is the one reported. Without a
  // `viewBox`, the size gives it: "20px" and "10" become `0 0 20 10`.
  const paths = '<path data-color="1" fill="#abc"/><path data-color="1" fill="#def"/>'
  const { info } = await page.read(`<svg data-type="ugc" width="20px" height="10">${paths}</svg>`)
  expect(info).toEqual({ color1: '#def', svgType: 'ugc', viewBox: '0 0 20 10', bbox: '' })
})

test('masks and filters change the colours as expected', async () => {
  // The path covers the left half of the shape, and `none` lets it stretch to the picture. So the
  // left point stays red and the right one becomes empty.
  const shape = '<svg id="s" viewBox="0 0 2 2" preserveAspectRatio="none"><path d="M0 0h1v2h-1z"/></svg>'
  const mask = getMask('m', 's', shape, { width: '100%', height: '100%', x: 0, y: 0 })
  // `replace` changes only the first blank, the one that should follow the tag name of the filter.
  // The region of 20 by 20 is twice as wide as the rectangle; otherwise the shadow, moved by 10,
  // could be cut off.
  const filtered = (filter: string): string =>
    `<defs>${filter.replace(' ', ' filterUnits="userSpaceOnUse" width="20" height="20" ')}</defs>
     <rect width="10" height="20" fill="red" filter="url(#f)"/>`
  const drawings = {
    'a black shape cuts a red picture': `<defs>${mask}</defs><rect width="20" height="20" fill="red" mask="url(#m)"/>`,
    'red in black and white': filtered(getFilter('f', 'blackAndWhite')),
    'red between black and green': filtered(
      getFilter('f', 'duotone', { duotoneDark: '000000', duotoneLight: '#00ff00' }),
    ),
    'a param wins over the preset, hostile ones are nothing': filtered(
      getFilter('f', 'dim', { brightness: 0, hue: '"/><script>', duotoneDark: 'x"' }),
    ),
    'a shadow beside its picture': filtered(getShadow('f', { x: 10, color: '#0000ff', mergeGraphic: true })),
  }
  // Red has a luminance of 0.2126, and 0.2126 × 255 is about 54, or 36 in hex. Between black and
  // `#00ff00`, the same share gives `003600`.
  expect(await page.colorsOf(drawings)).toEqual({
    'a black shape cuts a red picture': 'ff0000ff 00000000',
    'red in black and white': '363636ff 00000000',
    'red between black and green': '003600ff 00000000',
    'a param wins over the preset, hostile ones are nothing': 'ff0000ff 00000000',
    'a shadow beside its picture': 'ff0000ff 0000ffff',
  })
})

test('colours in newer notations are read by the browser', async () => {
  const texts = ['rebeccapurple', 'hwb(120 20% 40%)', 'rgb(1 2 3 / 50%)', '#abcd', 'black', 'no colour', '']
  // In `#abcd` each digit counts twice, so the opacity is dd, 221 / 255 or 0.867. For `hwb`, 20%
  // white gives 51, and 40% black leaves 153 for green. Black is listed to tell a real colour from
  // a text that is none.
  expect(await page.colors(texts)).toEqual([
    'rgba(102, 51, 153, 1)',
    'rgba(51, 153, 51, 1)',
    'rgba(1, 2, 3, 0.5)',
    'rgba(170, 187, 204, 0.867)',
    'rgba(0, 0, 0, 1)',
    'transparent',
    'transparent',
  ])
})
