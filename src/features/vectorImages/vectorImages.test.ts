import { expect, test } from 'vitest'
import { componentClass, defineComponent } from '../../componentsCore/defineComponent'
import { fitted, tinted, withTitle } from '../../helpers/markup/shownShape'
import { EMPTY_SHAPE } from '../../helpers/markup/svg'
import { addProps } from '../../view-model/props'
import { testSite } from '../../view-model/testSite'
import * as props from './props'

const drawing = '<svg viewBox="0 0 9 9" width="9"><path fill="#000000"/></svg>'
const info = { svgType: 'shape', viewBox: '0 0 9 9', bbox: '0 0 100 50' }

test('the shape that a component names in place of a skin is drawn for it, with its name and its line', () => {
  addProps(props)
  const Icon = componentClass(defineComponent({ propTypes: { shape: { id: 'VectorImage.legacySvgString' } } }))
  const site = testSite({
    compClasses: { Icon },
    nodes: {
      icon: {
        componentType: 'Icon',
        styleId: 'look',
        dataQuery: '#words',
        layout: { width: 200, height: 100 } as never,
      },
    },
    data: {
      theme_data: { look: { skin: 'svgshape.close', style: { properties: { strokewidth: '10' } } } },
      document_data: { words: { type: 'SvgShape', alt: 'Close <now>' } },
    },
    VectorImageAspect: { svgShapes: {} },
  })
  const shape = () => site.compProps['icon']!['shape']
  expect(shape()).toBe('')
  // One that failed to load is none, so that the component shows its own.
  site.addSvgShape('svgshape.close', { content: EMPTY_SHAPE, info, boxBoundaries: {} })
  expect(shape()).toBe('')
  site.addSvgShape('svgshape.close', { content: drawing, info, boxBoundaries: {} })
  expect(shape()).toContain('<title id="icon-svgtitle">Close &lt;now&gt;</title><path')
  expect(shape()).toMatch(/^<svg [^>]*id="iconsvgcontent" role="img"/)
  const box = /viewBox="([^"]*)"/.exec(String(shape()))![1]!.split(' ').map(Number)
  expect(box.map(number => Math.round(number * 100) / 100)).toEqual([-5.56, -2.78, 111.11, 55.56])
})

test.each([
  [
    'with a text, a drawing is an image of that name',
    'A jug',
    '<svg></svg>',
    /role="img" aria-labelledby="a-svgtitle">/,
  ],
  ['without one, screen readers pass over it', ' ', '<svg></svg>', /role="img" aria-hidden="true">/],
  ['unless its author named it', '', '<svg><title>Jug</title></svg>', /role="img"><title>Jug/],
])('%s', (_, title, markup, expected) => expect(withTitle(markup, 'a', title)).toMatch(expected))

test('two copies of a drawing share no parts, as browsers draw no gradient of a hidden one', () => {
  const markup = '<svg data-rules="x1"><linearGradient id="a-x1"/><path fill="url(#a-x1)"/></svg>'
  const [first, second] = ['one', 'card__ü 2'].map(id => withTitle(markup, id, '').match(/a-x1[^")]*/g)!)
  expect(first).toEqual(['a-x1-one', 'a-x1-one'])
  expect(second).toEqual(['a-x1-card___252_322', 'a-x1-card___252_322'])
})

test.each([
  ['without a line it fills its frame', info, {}, 'viewBox="0 0 100 50"'],
  ['an owner’s own drawing keeps its box', { ...info, svgType: 'ugc' }, {}, 'viewBox="0 0 9 9"'],
  ['so does one without measures', { ...info, bbox: '" onload="run()' }, {}, 'viewBox="0 0 9 9"'],
  ['a line wider than the frame moves nothing', info, { width: 9, height: 9, strokeWidth: 10 }, 'viewBox="0 0 100 50"'],
])('%s', (_, of, frame, expected) => {
  const [root] = fitted(drawing, of, frame).split('>')
  expect(root!.match(/viewBox="[^"]*"/g)).toEqual([expected])
})

test('a tint colours black and greys, and leaves white and colours', () => {
  const fills = (text: string) => text.match(/#\w+|none/g)
  const markup = ['#000000', '#808080', '#FFFFFF', '#00FF00', 'none'].map(fill => `<path fill="${fill}"/>`).join('')
  expect(fills(tinted(markup, 'color_1', ['', '#FF0000']))).toEqual([
    '#FF0000',
    '#FF8080',
    '#FFFFFF',
    '#00FF00',
    'none',
  ])
})
