import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'
import { getFilter, getShadow } from './svgFilters'
import { getMask } from './svgMask'

const page = inPage<typeof import('./markup.page')>('src/coreUtils/markup.page.ts')

test('no text runs anything', async () => {
  const texts = [
    '<script>run()</script>',
    '<script src="data:text/javascript,run()">',
    '<img src=x onerror=run()>',
    '<img src="x" title="\'"><img src=x onerror=run()>">',
    '<a href="javascript:run()">x</a>',
    '<a href="&#106;ava&Tab;script:run()">x</a>',
    '<a href="ftp://"onmouseover="run()">x</a>',
    `<a href='tel:1"onclick="run()'>x</a>`,
    '<svg onload=run()></svg>',
    '<svg><style><img src=x onerror=run()></style></svg>',
    '<noscript><p title="</noscript><img src=x onerror=run()>">',
    '<textarea><p title="</textarea><img src=x onerror=run()>">',
    '<p style="background:url(javascript:run())">x</p>',
    '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=run()&gt;">',
    '<iframe srcdoc="<script>parent.run()</script>"></iframe>',
    '<iframe src="javascript:parent.run()"></iframe>',
    '<!-- --!><img src=x onerror=run()>',
    '<script title="type=application/ld+json">run()</script>',
    '<script type="application/ld+json"><!--<script></script><img src=x onerror=run()>',
  ]
  for (const options of [{}, { allowIframes: true }, { allowHeadTags: true }]) expect(await page.hostileTexts(texts, options)).toEqual([])
})

test('a shape keeps its form and nothing that runs or loads', async () => {
  const { svg } = (await page.clean(
    `<svg viewBox="0 0 10 10" data-type="color" onload="x()"><script>x()</script><path d="M0 0h9" data-color="1" fill="#fff"/>
     <use href="#a"/><use href="https://evil.example/a.svg#b"/><image href="https://evil.example/track.png"/></svg>`,
  )) as { svg: string }
  expect(svg).toMatch(/data-type="color".*d="M0 0h9".*href="#a"/s)
  expect(svg).not.toMatch(/onload|script|evil/)
})

test('an uploaded shape says so, and needs a size', async () => {
  expect(await page.cleanUpload('x<svg width="5" height="5"></svg>y')).toEqual({ svg: '<svg width="5" height="5" data-type="ugc"></svg>' })
  expect(await page.cleanUpload('<svg><path d="M0 0"></path></svg>')).toEqual({ error: 'SVG does not have viewBox nor width and height' })
  expect(await page.cleanUpload('<p>no drawing</p>')).toEqual({ error: '' })
})

test('colours and size of a shape', async () => {
  const paths = '<path data-color="1" fill="#abc"/><path data-color="1" fill="#def"/>'
  const { info } = await page.read(`<svg data-type="ugc" width="20px" height="10">${paths}</svg>`)
  expect(info).toEqual({ color1: '#def', svgType: 'ugc', viewBox: '0 0 20 10', bbox: '' })
})

test('masks and filters', async () => {
  const shape = '<svg id="s" viewBox="0 0 2 2" preserveAspectRatio="none"><path d="M0 0h1v2h-1z"/></svg>'
  const mask = getMask('m', 's', shape, { width: '100%', height: '100%', x: 0, y: 0 })
  const filtered = (filter: string): string =>
    `<defs>${filter.replace(' ', ' filterUnits="userSpaceOnUse" width="20" height="20" ')}</defs>
     <rect width="10" height="20" fill="red" filter="url(#f)"/>`
  const drawings = {
    'a black shape cuts a red picture': `<defs>${mask}</defs><rect width="20" height="20" fill="red" mask="url(#m)"/>`,
    'red in black and white': filtered(getFilter('f', 'blackAndWhite')),
    'red between black and green': filtered(getFilter('f', 'duotone', { duotoneDark: '000000', duotoneLight: '#00ff00' })),
    'a param wins over the preset, hostile ones are nothing': filtered(getFilter('f', 'dim', { brightness: 0, hue: '"/><script>', duotoneDark: 'x"' })),
    'a shadow beside its picture': filtered(getShadow('f', { x: 10, color: '#0000ff', mergeGraphic: true })),
  }
  expect(await page.colorsOf(drawings)).toEqual({
    'a black shape cuts a red picture': 'ff0000ff 00000000',
    'red in black and white': '363636ff 00000000',
    'red between black and green': '003600ff 00000000',
    'a param wins over the preset, hostile ones are nothing': 'ff0000ff 00000000',
    'a shadow beside its picture': 'ff0000ff 0000ffff',
  })
})
