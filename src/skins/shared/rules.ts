// Rules and parameters that skins of all families share. A parameter that stands for a whole declaration is followed by
// two spaces, as in the server's style sheets.
import { color, directory, el, type Rules, shadow, size } from '../../componentsCore/skin-utils/format'
import { layers } from '../../helpers/look/layers'

/** Covers its parent. */
export const fill = 'position:absolute;top:0;right:0;bottom:0;left:0;'
export const inset = (distance: string): string =>
  `position:absolute;top:${distance};right:${distance};bottom:${distance};left:${distance};`

/** Hides an element from everybody but screen readers and search engines. */
export const unseen = 'position:absolute;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap;'

/** The part that contains the component's children. */
export const content = el('div#inlineContent')

export const bg = color('color_11')
export const brd = color('color_15')
export const shd = shadow('0 1px 4px rgba(0, 0, 0, 0.6)')

/** Lines above and below what spans the window. */
export const thickness = { brwt: size('0'), brd, brwb: size('0') }
export const bandBorders = 'border-top:[brwt] solid [brd];border-bottom:[brwb] solid [brd];'

/** The param `tdr` stands for the directory of the theme's pictures. */
export const tdr = directory('BASE_THEME_DIRECTORY')
/** A background with a pattern. It replaces a background colour that is set before. */
export const pattern = 'background:[xxx] url([tdr]net.png) center center repeat;'

/** On phones a box keeps a margin at both sides, its content does not. */
export const mobileInset = (part: string): Rules => ({
  [`%[data-state~="mobileView"] ${part}`]: 'left:10px;right:10px;',
})

/**
 * What contains a menu or drawer may stay in the window, as headers do, and layers of pinned parts on pages with grids. It
 * would hold an open one below the chat, quick actions and pinned buttons.
 */
export const raised = (open: string): Rules => ({
  [`header:has(${open}), [id*="pinned"]:has(${open})`]: `z-index:${layers.openBox} !important;`,
})

/** Adds a prefix to all names of a table. */
export const under = <T>(prefix: string, table: Readonly<Record<string, T>>): Record<string, T> =>
  Object.fromEntries(Object.entries(table).map(([name, look]) => [prefix + name, look]))
