// The functions with which packages change markup.
import { packages } from './packages'

const { textComponentsUtils: texts } = packages['dorvo-components'].utils
const { sanitizeSVG, validateSVG } = packages['quv-dom-sanitizer']

/**
 * Any style name other than `font_8` gives an empty font.
 */
export const migrate = (markup: string): string =>
  texts.applyTextStyleMigrationAdjustments(markup, name =>
    name === 'font_8' ? 'normal normal normal 15px/1.4em arial' : '',
  )
/**
 * `overrideColor` is left out entirely when it isn't given, so that the options don't hold an
 * undefined color.
 */
export const adaptToPhone = (markup: string, overrideColor?: string): string =>
  texts.mobileTextTransformIfNeeded(markup, {
    isMobileView: true,
    scale: 1,
    ...(overrideColor && { overrideColor }),
    colorGetter: name => (name === 'color_3' ? '#ff0000' : undefined),
  })
/**
 * The list stands for the site's link data: "#visit" finds the entry with the id 'visit', from
 * which the last function makes "/visit".
 */
export const link = (markup: string): string =>
  texts.convertDataQueryLinksIntoHtmlAnchors(markup, [{ id: 'visit' }], ({ id }: any) => ({ href: `/${id}` }))
export const turn = (markup: string, isVertical: boolean): string =>
  texts.verticalTextTransformIfNeeded(markup, isVertical)
export const clean = (markup: string) => [sanitizeSVG(markup), validateSVG(markup)]
/**
 * The shapes start out empty, so there is something to request. The test hands the markup straight
 * to `transformFunc`, as if it had been fetched, and nothing is loaded.
 */
export const shape = (markup: string) => {
  const svgShapes = {}
  const request = packages.coreUtils.svg.createSvgFetchRequest('https://media.example/', { svgShapes }, 'a.svg')
  return request!.transformFunc(markup)
}
