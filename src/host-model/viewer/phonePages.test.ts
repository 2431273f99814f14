import { expect, test } from 'vitest'
import type { DocumentStructure } from '../../page/records'
import { arrangeForPhones } from './phonePages'

type Box = readonly [x: number, y: number, width: number, height: number]
const node = (id: string, type: string, [x, y, width, height]: Box, components?: DocumentStructure[]) =>
  ({
    id,
    componentType: `wysiwyg.viewer.components.${type}`,
    layout: { x, y, width, height },
    ...(components && { components }),
  }) as DocumentStructure

/** The places of all components after the page was arranged. */
function placesOf(components: DocumentStructure[]): Record<string, Box> {
  const places: Record<string, Box> = {}
  const walk = ({ id, layout = {}, components }: DocumentStructure): void => {
    places[id] = [layout.x!, layout.y!, layout.width!, layout.height!]
    components?.forEach(walk)
  }
  arrangeForPhones({ ...node('page', 'Page', [0, 0, 980, 900]), components }).mobileComponents!.forEach(walk)
  return places
}

test('columns follow each other, and pictures keep their shape', () => {
  const components = [
    node('right', 'WRichText', [500, 0, 400, 60]),
    node('left', 'WRichText', [0, 0, 400, 40]),
    node('below left', 'WPhoto', [0, 50, 400, 200]),
    node('last', 'SiteButton', [0, 300, 100, 40]),
  ]
  expect(placesOf(components)).toEqual({
    left: [20, 20, 280, 40],
    'below left': [20, 80, 280, 140],
    right: [20, 240, 280, 60],
    last: [20, 320, 100, 40],
  })
})
test('each picture of a row is followed by its own texts', () => {
  const row = (type: string, y: number) => [0, 330, 660].map(x => node(`${type} ${y} ${x}`, type, [x, y, 300, 30]))
  const places = placesOf([0, 100].flatMap(y => [...row('WPhoto', y), ...row('WRichText', y + 40)]))
  const read = Object.keys(places).sort((a, b) => places[a]![1] - places[b]![1])
  expect(read).toEqual(
    [0, 100].flatMap(y => [0, 330, 660].flatMap(x => [`WPhoto ${y} ${x}`, `WRichText ${y + 40} ${x}`])),
  )
})
test('what stands on a picture still does, and the picture is as high as that needs', () => {
  const components = [
    node('picture', 'WPhoto', [0, 0, 980, 280]),
    node('title', 'WRichText', [40, 40, 400, 90]),
    node('button', 'SiteButton', [40, 180, 100, 40]),
  ]
  expect(placesOf(components)).toEqual({
    picture: [20, 20, 280, 190],
    title: [20, 40, 280, 90],
    button: [20, 150, 100, 40],
  })
})
test('strips span the screen without gaps, and hold their columns', () => {
  const column = (id: string, x: number) =>
    node(id, 'Column', [x, 0, 490, 300], [node(`${id} text`, 'WRichText', [20, 20, 400, 60])])
  const strip = (id: string, y: number, columns: DocumentStructure[]) =>
    node(id, 'StripColumnsContainer', [0, y, 980, 300], columns)
  expect(placesOf([strip('strip', 0, [column('a', 0), column('b', 490)]), strip('next', 300, [])])).toEqual({
    strip: [0, 0, 320, 200],
    a: [0, 0, 320, 100],
    'a text': [20, 20, 280, 60],
    b: [0, 100, 320, 100],
    'b text': [20, 20, 280, 60],
    next: [0, 200, 320, 300],
  })
})
