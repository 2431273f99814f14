// Names and values that the aspect host, the aspects and the view model share.

/** The data maps of a page document, in the order in which an empty record lists them. */
export const DATA_MAPS = {
  BEHAVIORS: 'behaviors_data',
  CONNECTIONS: 'connections_data',
  DATA: 'document_data',
  DESIGN: 'design_data',
  MOBILE_HINTS: 'mobile_hints',
  PROPERTIES: 'component_properties',
  ANCHORS: 'anchors_data',
  BREAKPOINTS: 'breakpoints_data',
  LAYOUT: 'layout_data',
  VARIANTS: 'variants_data',
  STYLE: 'theme_data',
  TRANSFORMATIONS: 'transformations_data',
  TRANSITIONS: 'transitions_data',
} as const
export type DataMapName = (typeof DATA_MAPS)[keyof typeof DATA_MAPS]
export const dataMapNames: readonly DataMapName[] = Object.values(DATA_MAPS)

/** Which map a field of a structure node refers into. */
export const QUERY_TO_MAP_NAME = {
  behaviorQuery: 'behaviors_data',
  connectionQuery: 'connections_data',
  dataQuery: 'document_data',
  designQuery: 'design_data',
  propertyQuery: 'component_properties',
  styleId: 'theme_data',
  anchorQuery: 'anchors_data',
  layoutQuery: 'layout_data',
  breakpointsQuery: 'breakpoints_data',
  transformationQuery: 'transformations_data',
  transitionQuery: 'transitions_data',
} as const satisfies Record<string, DataMapName>
export type QueryField = keyof typeof QUERY_TO_MAP_NAME

export type Orientation = 'portrait' | 'landscape'

/** Stacking of transformed components. */
export const Z_LAYER_VALUE_MAP = { BELOW_PINNED: 1, ABOVE_PINNED: 51, ABOVE_ALL_COMPS: 100_000 } as const

export const ASPECT_COMPS_CONTAINER_ID = 'aspectCompsContainer'
export const REPEATER_COMP_TYPE = 'wysiwyg.viewer.components.Repeater'
export const REF_COMPONENT = { GHOST_REF_COMP: 'GHOST_REF_COMP' } as const
