// Pictures: builds the address that delivers exactly what a box shows, and the styles that place it there.
export { getContainerSize, getImageComputedProperties, getMediaFullStaticUrl } from './computed'
export type { ImageRequest, ImageSurroundings } from './computed'
export { populateGlobalFeatureSupport } from './environment'
export { getData, imageClient } from './imageClient'
export { isExternalImage } from './transform'
export * from './types'
