// Some skins keep a part of a box or page for themselves: the tail of a speech bubble, a shadow, a frame. The browser
// measures it and adds it to the content. The server reads it from the style sheets, or the box would grow when the
// viewer arrives.
import { memoize, sumBy } from 'es-toolkit'
import type { ComponentInLayout, Layouter } from '../../layout/layouter'
import type { LayoutRequest, ServerLayout } from '../../layout/run'
import type { Declarations } from './texts/sheets'

/** The fold of a ribbon is a sum: `calc(4px + 10px)`. */
const pixels = (length = ''): number => sumBy(length.match(/[\d.]+(?=px)/g) ?? [], Number)

const boxes = [
  'mobile.core.components.Container',
  ...['ScreenWidthContainer', 'HeaderContainer', 'FooterContainer'].map(name => `wysiwyg.viewer.components.${name}`),
]

/**
 * Lays out a page whose boxes keep their edges. Where nothing is left for the content, the browser adds nothing. But if
 * the content makes such a box higher than its edges, the next layout finds them, and adds them as well.
 */
export function layOutWithEdges(
  request: LayoutRequest,
  declared: (element: Element) => Declarations,
  layOut: ServerLayout,
): void {
  const edgesAround = memoize((content: HTMLElement): number => {
    const { position, top, bottom } = declared(content)
    return position === 'absolute' ? pixels(top) + pixels(bottom) : 0
  })
  const edgesIn = ({ part }: ComponentInLayout): number => {
    const content = part('inlineContent')
    return content ? edgesAround(content) : 0
  }
  /** The edges of boxes that are designed no higher than these. */
  const low = new Map<HTMLElement, number>()
  const grown = new Set<HTMLElement>()
  const edges: Layouter = {
    types: boxes,
    foresee(component) {
      const { id, node, measures } = component
      const edges = edgesIn(component)
      const isLow = measures.height[id]! <= edges && !grown.has(node)
      if (isLow) low.set(node, edges)
      measures.containerHeightMargin[id] = isLow ? 0 : edges
    },
  }
  const pageEdges: Layouter = {
    types: ['mobile.core.components.Page'],
    foresee(component) {
      const { id, node, measures } = component
      // The page of a popup fills the window.
      if (node.dataset['ispopup'] !== 'true') measures.containerHeightMargin[id] = edgesIn(component)
    },
  }
  const withEdges = [edges, pageEdges].flatMap(layouter =>
    layouter.types.map(type => [type, [...(request.layouters.get(type) ?? []), layouter]] as const),
  )
  const layouters = new Map([...request.layouters, ...withEdges])
  layOut({ ...request, layouters })
  for (const [node, edges] of low) if (Number.parseFloat(node.style.height) > edges) grown.add(node)
  if (grown.size) layOut({ ...request, layouters })
}
