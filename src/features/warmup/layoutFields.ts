// The fields of a node whose items layouters read, by component type.
import type { StructureNode } from '../../page/records'

/**
 * Puts the shared prefix in front, so widget('Column') gives 'wysiwyg.viewer.components.Column'.
 * Types are compared as whole strings below, so a name must be spelled exactly as nodes carry it.
 */
const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const common = (name: string): string => `wysiwyg.common.components.${name}`
/**
 * Names that fit neither prefix stand in full after the mapped ones. A type may be in several
 * lists: 'background.bgImage' is here and in withDesign, and so gets both fields.
 */
const withData = [
  ...[
    'tpapps.TPAWidget',
    'tpapps.TPASection',
    'tpapps.TPAMultiSection',
    'tpapps.TPAGluedWidget',
    'mobile.TinyMenu',
    'SliderGallery',
    'SlideShowGallery',
    'documentmedia.DocumentMedia',
    'BgImageStrip',
    'WPhoto',
    'ClipArt',
    'LoginSocialBar',
    'MatrixGallery',
    'PaginatedGridGallery',
    'background.bgImage',
  ].map(widget),
  common('rssbutton.viewer.RSSButton'),
  'wysiwyg.components.imageZoom',
  'quvapps.integration.components.AppPage',
  'mobile.core.components.MasterPage',
]
const withDesign = [
  ...[
    'StripContainerSlideShow',
    'StripContainerSlideShowSlide',
    'BoxSlideShow',
    'BoxSlideShowSlide',
    'StateBoxState',
    'StateBoxFormState',
    'StateStripState',
    'Column',
    'MediaBox',
    'HoverBox',
    'MediaPlayer',
    'MediaContainer',
    'MenuContainer',
    'StripColumnsContainer',
    'background.bgImage',
    'PopupContainer',
  ].map(widget),
  'mobile.core.components.Page',
]

/** Components whose properties contain margins, gaps or heights. */
const withProperties = [
  'StripColumnsContainer',
  'Repeater',
  'PopupContainer',
  'inputs.TextInput',
  'inputs.ComboBoxInput',
].map(widget)

/**
 * The lists are checked independently and the order of the result is fixed. A strip of columns
 * gives designQuery and propertyQuery, a page gives id and designQuery, and a type in no list
 * gives an empty array.
 */
export const layoutFieldsOf = (type: string): (keyof StructureNode)[] => [
  ...(withData.includes(type) ? ['dataQuery' as const] : []),
  // The page's data item has the same id as the page.
  ...(type === 'mobile.core.components.Page' ? ['id' as const] : []),
  ...(withDesign.includes(type) ? ['designQuery' as const] : []),
  ...(withProperties.includes(type) ? ['propertyQuery' as const] : []),
]
