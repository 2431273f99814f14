// From a picture and its box to the address that asks for exactly that, and the styles that place it.
import { addressOf, transformOf } from './address'
import { placementOf } from './placement'
import { fittingTypes, type FittingType, type ImageData, type ImageOptions, type ImageSource, type ImageTarget } from './types'

export * from './types'
export { fittings, alignmentOf, scaleFactor } from './fitting'
export { isExternalUrl as isExternalImage, isTransformable } from './address'

const known = new Set<string>(Object.values(fittingTypes))
const isValid = (fitting: string, source: ImageSource | undefined, target: ImageTarget | undefined): boolean => {
  const id = source?.id?.trim()
  return Boolean(target && id && id.toLowerCase() !== 'none' && known.has(fitting))
}

/** The address is relative to the media service. A request that makes no sense gives an empty one. */
export function getData(fitting: string, source: ImageSource, target: ImageTarget, options: ImageOptions = {}): ImageData {
  if (!isValid(fitting, source, target)) return { uri: '', css: { img: {}, container: {} }, attr: { img: {}, container: {} } }
  const type = fitting as FittingType
  const transform = transformOf(type, source, target, options)
  return { uri: addressOf(source, transform, options), ...placementOf(type, source, target, transform) }
}
