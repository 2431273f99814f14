// @vitest-environment jsdom
import { createElement } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { expect, test } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore'
import { element } from '../../componentsCore/element'
import { extensions } from './plainForms'

const render = () => element('iframe', { src: 'https://app.example' })
const App = componentClass(defineComponent({ displayName: 'App', render }))
const drawn = (type: string, props: object): string =>
  renderToString(createElement(extensions[type]!(App) as any, { id: 'c', ...props }))

test('search engines read what an application says of itself, with dates and prices, without what could run', () => {
  const draw = (seoHtmlContent?: string) =>
    drawn('wysiwyg.viewer.components.tpapps.TPAWidget', { seoHtmlContent, style: { width: 300, height: 200 } })
  const event =
    '<main itemscope="" itemtype="https://schema.org/Event"><h2 itemprop="name">Opening hours</h2>' +
    '<time itemprop="startDate" datetime="2026-05-01">1 May</time><span itemprop="price" content="12.00">€12</span>' +
    '<meta itemprop="priceCurrency" content="EUR"></main>'
  expect(draw(event)).toBe(`<div id="c" style="width:300px;">${event}</div>`)
  const hostile =
    '<script>steal()</script><style>p{}</style><form><button onclick="steal()">Book <b onclick="steal()">now</b></button>' +
    '<img src="x" onerror="steal()"><a itemprop="url" href="javascript:steal()"></a></form>' +
    '<meta http-equiv="refresh" content="0"><link rel="stylesheet" href="https://a.example">'
  const harmless = 'Book <b>now</b><img src="x"><a itemprop="url"></a><meta content="0"><link href="https://a.example">'
  expect(draw(hostile)).toBe(`<div id="c" style="width:300px;">${harmless}</div>`)
  expect(draw()).toContain('<iframe')
})

const picture = (id: string, width = 1, height = 1) => ({ id, uri: `${id}.jpg`, width, height, title: id })
const items = [
  { ...picture('a', 500, 400), link: '/a' },
  picture('b', 400, 500),
  picture('c'),
  picture('d'),
  picture('e'),
]
test.each([
  [810, [3, 2]],
  [540, [2, 2, 1]],
  [100, [1, 1, 1, 1, 1]],
])('a gallery %i wide is a table with rows of %j', (width, rows) => {
  const markup = drawn('tpa.viewer.components.Masonry', {
    compData: { id: 'pots', items },
    style: { width },
    compProp: { galleryImageOnClickAction: 'goToLink', textMode: 'titleOnly' },
    staticMediaUrl: 'https://media.example',
    renderLink: (href: string) => ({ href }),
  })
  expect(
    markup
      .split('<tr>')
      .slice(1)
      .map(row => row.split('<th').length - 1),
  ).toEqual(rows)
  expect(markup).toMatch(/<a href="\/a"><img src="https:..media.example.a.jpg" alt="a" [^>]*width="250" height="200"/)
  expect(markup.match(/<a /g)).toHaveLength(1)
  expect(markup).toContain('<h2 itemprop="name">b</h2>')
  expect(markup).not.toContain('<h3')
})
