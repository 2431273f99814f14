// Pictures: builds the address that delivers exactly what a box shows, and the styles that place it there.
export type { ImageRequest, ImageSurroundings } from './computed'
export { getContainerSize, getImageComputedProperties, getMediaFullStaticUrl } from './computed'
export { populateGlobalFeatureSupport } from './environment'
export { isShownByImage, shownSize } from './fitting'
export { getData, imageClient } from './imageClient'
export { isExternalImage } from './transform'
export * from './types'

/** In the built viewer these functions come from the script of custom elements, and can be called once this resolves. */
export const picturesReady: Promise<void> = Promise.resolve()
