// Measures drawings that have no size, and fits them into their frame.
import { debounce } from 'es-toolkit'
import { viewBoxOf } from '../../helpers/markup/shapeMarkup'
import type { Layouter, LayoutSite } from '../../layout/layouter'

interface Fit {
  svg: Element
  viewBox: string
  aspect: string
}
const unmeasured = { eventId: 433, adapter: 'ugc-viewer', params: { id: 'svgId' } }
/** Reports a drawing without a size. Several at once are only one report. */
const tellUnmeasured = debounce((site: LayoutSite, svgId = '') => site.reportBI?.(unmeasured, { svgId }), 300)

export const shapeLayout: Layouter<Fit[]> = {
  types: [
    'VectorImage',
    'svgshape.SvgShape',
    'PopupCloseIconButton',
    'MediaControls',
    'mobile.TinyMenu',
    'LoginSocialBar',
    'BackToTopButton',
  ].map(name => `wysiwyg.viewer.components.${name}`),

  measure({ node, site }) {
    const frames =
      node.dataset['svgId'] === undefined ? [...node.querySelectorAll<HTMLElement>('[data-svg-id]')] : [node]
    return frames.flatMap(frame => {
      const svg = frame.querySelector<SVGSVGElement>('svg')
      if (!svg?.childElementCount || svg.hasAttribute('data-bbox')) return []
      tellUnmeasured(site, frame.dataset['svgId'])
      return fitOf(frame, svg) ?? []
    })
  },
  patch(_, fits) {
    for (const { svg, viewBox, aspect } of fits) {
      if (svg.getAttribute('viewBox') === viewBox) continue
      svg.setAttribute('viewBox', viewBox)
      svg.setAttribute('preserveAspectRatio', aspect)
    }
  },
}

function fitOf(frame: HTMLElement, svg: SVGSVGElement): Fit | undefined {
  const { preserveViewbox, displayMode, strokewidth } = frame.dataset
  if (preserveViewbox && svg.hasAttribute('viewBox')) return undefined
  const { x, y, width, height } = svg.getBBox()
  if (!width || !height) return undefined
  const isStretched = displayMode === 'stretch'
  // Without a number, the line width comes from the styles.
  const strokeWidth = Number.parseFloat(strokewidth ?? getComputedStyle(svg).strokeWidth) || 0
  const room = { width: frame.offsetWidth, height: frame.offsetHeight, strokeWidth, isStretched }
  const viewBox = viewBoxOf({ svgType: 'shape', viewBox: '', bbox: [x, y, width, height].join(' ') }, room)
  return viewBox ? { svg, viewBox, aspect: isStretched ? 'none' : 'xMidYMid meet' } : undefined
}
