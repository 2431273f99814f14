// The constants for pointers, which external packages use too.
import { DATA_MAPS, type DataMapName } from '../../model-runtime'

export const VIEW_MODES = { DESKTOP: 'DESKTOP', MOBILE: 'MOBILE' } as const
export const DATA_TYPES = {
  data: 'data',
  design: 'design',
  prop: 'prop',
  behaviors: 'behaviors',
  connections: 'connections',
  mobileHints: 'mobileHints',
  theme: 'theme',
} as const
export const PAGE_DATA_DATA_TYPES: Readonly<Record<string, DataMapName>> = {
  data: DATA_MAPS.DATA,
  design: DATA_MAPS.DESIGN,
  prop: DATA_MAPS.PROPERTIES,
  behaviors: DATA_MAPS.BEHAVIORS,
  connections: DATA_MAPS.CONNECTIONS,
  mobileHints: DATA_MAPS.MOBILE_HINTS,
  theme: DATA_MAPS.STYLE,
}
export const COMP_IDS = {
  PAGES_CONTAINER: 'PAGES_CONTAINER',
  HEADER: 'SITE_HEADER',
  FOOTER: 'SITE_FOOTER',
  QUV_ADS: 'QUV_ADS',
} as const
/** The components of the master page that landing pages still show. */
export const LANDING_PAGES_COMP_IDS: readonly string[] = [
  'PAGES_CONTAINER',
  'SITE_PAGES',
  'QUICK_ACTION_BAR',
  'BACK_TO_TOP_BUTTON',
]
/** The value of the setting `stylesPerPage` on sites where each page has its own styles. */
export const STYLES_PER_PAGE_VER = 1
/** Why a page is drawn in the browser, if the server has sent none. */
export const BODY_NOT_RENDERED_ERR = 'The server sent a page without content.'
/** How a repeater aligns its items. */
export const COMP_LAYOUT_OPTIONS = {
  REPEATER: { ALIGNMENTS: { LEFT: 'left', RIGHT: 'right', CENTER: 'center', JUSTIFY: 'justify' } },
} as const
