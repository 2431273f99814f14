// Component types that the model treats in a special way.

/** A reference: it shows a copy of a template. */
export const REFERENCE = 'wysiwyg.viewer.components.RefComponent'

/** The two kinds of parts of older applications. The second kind draws lists. */
export const APP_PART = 'quvapps.integration.components.AppPart'
export const LIST_PART = 'quvapps.integration.components.AppPart2'

/** The types of all widgets of apps begin with this. */
export const FRAMES = 'wysiwyg.viewer.components.tpapps'
export const frameTypes = ['TPAWidget', 'TPASection', 'TPAMultiSection', 'TPAGluedWidget'].map(
  name => `${FRAMES}.${name}`,
)
/** A widget that is drawn in the page itself, by its own component, and not in an iframe. */
export const NATIVE_WIDGET = `${FRAMES}.TPAWidgetNative`
/** These stay in the structure even when hidden: a removed iframe would load again, and links look for anchors. */
export const keptTypes = [...frameTypes, 'wysiwyg.common.components.anchor.viewer.Anchor']
