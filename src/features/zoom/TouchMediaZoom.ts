import { ImageZoom } from './ImageZoom'
export const TouchMediaZoom = { ...ImageZoom, statics: { compType: 'wysiwyg.viewer.components.TouchMediaZoom' } }
