// The layout of header, footer, pages and master page.
import { type ComponentInLayout, type Layouter, measureEdges, setStyle } from '../../layout/layouter'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const pixels = (text: string | undefined): number => Number.parseInt(text ?? '', 10) || 0

/** Measures a header or footer. It is as wide as the window, but its content is placed in the site's column. */
function measureBand(component: ComponentInLayout): void {
  const { id, node, measures } = component
  measures.left[id] = 0
  measures.width[id] = pixels(node.dataset['siteWidth'])
  measureEdges(component)
}

/** The element that keeps the room of a fixed header or footer in a grid. */
const placeholderOf = ({ id, node }: ComponentInLayout): HTMLElement | null =>
  node.ownerDocument.getElementById(`${id}-placeholder`)

const band = { width: 'larger', height: 'larger', parts: ['screenWidthBackground', 'inlineContent'] } as const

const headerLayout: Layouter<number | undefined> = {
  types: [widget('HeaderContainer')],
  ...band,
  measure(component) {
    const { id, node, measures } = component
    measureBand(component)
    const isFixed = node.style.position === 'fixed'
    // The banner of free sites is a margin above the header, so the top is 0.
    if (isFixed) measures.top[id] = 0
    return isFixed ? node.offsetHeight : undefined
  },
  patch(component, height) {
    if (height !== undefined) setStyle(placeholderOf(component) ?? undefined, { height })
  },
}

const isFixedFooter = ({ node }: ComponentInLayout): boolean => node.dataset['fixedposition'] === 'true'
const footerLayout: Layouter<number> = {
  types: [widget('FooterContainer')],
  ...band,
  measure(component) {
    measureBand(component)
    return component.node.offsetHeight
  },
  patch(component, height) {
    if (!isFixedFooter(component)) return
    setStyle(placeholderOf(component) ?? undefined, { height })
    setStyle(component.node, { left: 0, top: 'auto', bottom: component.measures.siteMarginBottom })
  },
  keeps: component => (isFixedFooter(component) ? 'top' : undefined),
}

const pagesLayout: Layouter = {
  types: [widget('PagesContainer')],
  parts: band.parts,
  measure({ id, node, measures, site }) {
    measures.left[id] = 0
    if (site.mechanism === 'mesh') measures.height[id] = node.offsetHeight
  },
}

const pageLayout: Layouter = {
  types: ['mobile.core.components.Page'],
  width: 'element',
  height: 'larger',
  childrenFirst: true,
  parts: ['inlineContent'],
  measure(component) {
    const { id, node, measures, site } = component
    // The page of a popup fills the window, so its edges don't matter.
    if (node.dataset['ispopup'] !== 'true') measureEdges(component)
    if (site.mechanism === 'anchors') {
      measures.height[id] = endOfContent(component) + (measures.containerHeightMargin[id] ?? 0)
    }
  },
}

function endOfContent({ structure, measures, site }: ComponentInLayout): number {
  const ends = (structure.components ?? []).map(id => {
    const { y = 0, fixedPosition } = site.node(id)?.layout ?? {}
    return fixedPosition || measures.collapsed[id] ? 0 : (measures.top[id] ?? y) + (measures.height[id] ?? 0)
  })
  return Math.max(0, ...ends)
}

/**
 * Measures the whole site where grids make its height, and makes the body as wide as the screen of a tablet, which may show
 * more of the page than the body covers.
 */
const siteLayout: Layouter<number | undefined> = {
  types: ['mobile.core.components.MasterPage'],
  measure({ id, node, measures, site }) {
    if (site.mechanism === 'mesh') measures.height[id] = node.offsetHeight
    return site.fitsBodyToTablet ? Math.max(node.ownerDocument.documentElement.clientWidth, innerWidth) : undefined
  },
  patch: ({ node }, width) => width !== undefined && setStyle(node.ownerDocument.body, { width }),
}

export const frameLayouts: readonly Layouter[] = [siteLayout, headerLayout, footerLayout, pagesLayout, pageLayout]
