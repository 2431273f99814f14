// The constants that external packages use.
import { REF_DELIMITER } from '../helpers/copyIds'
import {
  ASPECT_COMPS_CONTAINER_ID,
  DATA_MAPS,
  QUERY_TO_MAP_NAME,
  REF_COMPONENT,
  REPEATER_COMP_TYPE,
  Z_LAYER_VALUE_MAP,
} from '../model-runtime'

const PROPERTY_TYPES = {
  TEMPLATE_COMP_ID: 'templateCompId',
  COMPONENTS: 'components',
  COMPONENT_TYPE: 'componentType',
  CONNECTION_QUERY: 'connectionQuery',
  DATA_QUERY: 'dataQuery',
  PROPERTY_QUERY: 'propertyQuery',
  DESIGN_QUERY: 'designQuery',
  BEHAVIOR_QUERY: 'behaviorQuery',
  LAYOUT_QUERY: 'layoutQuery',
  BREAKPOINTS_QUERY: 'breakpointsQuery',
  ANCHOR_QUERY: 'anchorQuery',
  ID: 'id',
  LAYOUT: 'layout',
  META_DATA: 'metaData',
  MOBILE_HINTS_QUERY: 'mobileHintsQuery',
  MODES: 'modes',
  SKIN: 'skin',
  STYLE_ID: 'styleId',
  PARENT: 'parent',
  TYPE: 'type',
  TRANSITION_QUERY: 'transitionQuery',
  TRANSFORMATION_QUERY: 'transformationQuery',
  ORIGIN_COMP_ID: 'originCompId',
} as const

const EVENTS = {
  COMP_DATA_RUNTIME_CHANGE: 'runtimeCompChange',
  REGISTER_COMPONENT: 'registerComponentEvent',
  FONT_LOAD: 'fontLoad',
  WINDOW_RESIZE: 'windowResize',
} as const

/** Whether the CSS rules of a variant apply to all descendants of the component, or only to its direct children. */
const VARIANTS_CSS_STRATEGIES = { ALL_CHILDREN: 'ALL_CHILDREN', DIRECT_CHILDREN: 'DIRECT_CHILDREN' } as const

export const constants = {
  ASPECT_COMPS_CONTAINER_ID,
  Z_LAYER_VALUE_MAP,
  VARIANTS_CSS_STRATEGIES,
  MAX_RUNTIME_OVERRIDES_ITEMS: 20,
  EVENTS,
  pointers: { components: { PROPERTY_TYPES }, data: { DATA_MAPS }, QUERY_TO_MAP_NAME },
  REPEATER_COMP_TYPE,
  REF_DELIMITER,
  REF_COMPONENT,
} as const
