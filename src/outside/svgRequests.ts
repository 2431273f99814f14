// Requests for shapes by external packages.
import { cleanDrawing } from '../helpers/markup/cleanDrawing'
import { shapeOf, textOfDrawing } from '../helpers/markup/readShape'
import { type SvgShape, svgIdToUrl } from '../helpers/markup/svg'
import { own } from '../helpers/records'

export const SVG_ROOT = 'svgShapes'

interface ShapeStore {
  svgShapes: Record<string, SvgShape>
}
interface SvgRequest {
  destination: [store: string, id: string]
  name: string
  url: string
  dataType: 'html'
  transformFunc(markup: string): SvgShape
  error(): void
}

/** Cleans a drawing that somebody uploaded. */
export const sanitizeSVG = (markup: string) => textOfDrawing(cleanDrawing(markup), 'ugc')
/** Cleans and reads a shape at once: packages store what this returns. */
export const svgStringToStoreData = (markup: string): SvgShape => shapeOf(textOfDrawing(cleanDrawing(markup)))

/**
 * Returns `null` if the shape has already loaded. If a request fails, an empty shape is stored, so that it isn't
 * requested again.
 */
export const createSvgFetchRequest = (
  mediaRootUrl: string,
  { svgShapes }: ShapeStore,
  svgId: string,
): SvgRequest | null =>
  own(svgShapes, svgId)?.content
    ? null
    : {
        destination: [SVG_ROOT, svgId],
        name: 'svg shape',
        url: svgIdToUrl(mediaRootUrl, svgId),
        dataType: 'html',
        transformFunc: svgStringToStoreData,
        error: () => {
          svgShapes[svgId] = shapeOf({ error: '' })
        },
      }
