// Turns a picture and its box into the address that delivers exactly the needed part and size, and the styles that
// place it.
import { addressOf } from './address'
import { populateGlobalFeatureSupport } from './environment'
import { placementOf } from './placement'
import { transformOf } from './transform'
import {
  alignTypes,
  type FittingType,
  fittingTypes,
  htmlTag,
  type ImageData,
  type ImageOptions,
  type ImageSource,
  type ImageTarget,
  upscaleMethods,
} from './types'

const known = new Set<string>(Object.values(fittingTypes))
const isFitting = (text: string): text is FittingType => known.has(text)
const isPicture = (id: unknown): boolean => typeof id === 'string' && !['', 'none'].includes(id.trim().toLowerCase())

/** The address, relative to the media service, and the styles. Both are empty for an invalid request. */
export function getData(
  fitting: string,
  source: ImageSource,
  target: ImageTarget,
  given?: ImageOptions | null,
): ImageData {
  if (!isFitting(fitting) || !target || !isPicture(source?.id)) {
    return { uri: '', css: { img: {}, container: {} }, attr: { img: {}, container: {} } }
  }
  const options = given ?? {}
  const transform = transformOf(fitting, source, target, options)
  return { uri: addressOf(source, transform, options), ...placementOf(fitting, target, transform) }
}

/** The functions under the names that external packages use. */
export const imageClient = { getData, populateGlobalFeatureSupport, fittingTypes, alignTypes, htmlTag, upscaleMethods }
