// Some skins keep a part of a box for themselves: the tail of a speech bubble, a shadow, a frame. The browser measures it
// and adds it to the content. The server reads it from the style sheets, or the box would grow when the viewer arrives.
import { sumBy } from 'es-toolkit'
import type { Layouter } from '../../layout/layouter'
import type { LayoutRequest } from '../../layout/run'
import type { Declarations } from './texts/sheets'

/** The fold of a ribbon is a sum: `calc(4px + 10px)`. */
const pixels = (length = ''): number => sumBy(length.match(/[\d.]+(?=px)/g) ?? [], Number)

const boxes = [
  'mobile.core.components.Container',
  ...['ScreenWidthContainer', 'HeaderContainer', 'FooterContainer'].map(name => `wysiwyg.viewer.components.${name}`),
]

/** The layouters of a page, with one more for boxes. */
export function withEdges(
  layouters: LayoutRequest['layouters'],
  declared: (element: Element) => Declarations,
): LayoutRequest['layouters'] {
  const edges: Layouter = {
    types: boxes,
    foresee({ id, measures, part }) {
      const content = part('inlineContent')
      const { position, top, bottom } = content ? declared(content) : {}
      const edges = position === 'absolute' ? pixels(top) + pixels(bottom) : 0
      // Where nothing is left for the content, the browser adds nothing either.
      measures.containerHeightMargin[id] = measures.height[id]! > edges ? edges : 0
    },
  }
  return new Map([...layouters, ...boxes.map(type => [type, [...(layouters.get(type) ?? []), edges]] as const)])
}
