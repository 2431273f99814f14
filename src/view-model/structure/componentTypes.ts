// Types of components that the model treats in a way of their own.

/** It shows a copy of what stands elsewhere. */
export const REFERENCE = 'wysiwyg.viewer.components.RefComponent'

/** Parts of older applications. The second kind draws lists. */
export const APP_PART = 'quvapps.integration.components.AppPart'
export const LIST_PART = 'quvapps.integration.components.AppPart2'

/** All components of applications in frames begin with it. */
export const FRAMES = 'wysiwyg.viewer.components.tpapps'
export const frameTypes = ['TPAWidget', 'TPASection', 'TPAMultiSection', 'TPAGluedWidget'].map(name => `${FRAMES}.${name}`)
/** A widget that brings a component of its own stands on the page itself. */
export const NATIVE_WIDGET = `${FRAMES}.TPAWidgetNative`
/** A frame that leaves the page would load anew, and anchors are looked for. */
export const keptTypes = [...frameTypes, 'wysiwyg.common.components.anchor.viewer.Anchor']
