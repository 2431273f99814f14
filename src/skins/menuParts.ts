// What all menu buttons have in common. One look draws a button of the bar and a row of the list that drops out of it.
import {
  color, el, font, radius, shadow, size, solidColor, transition, type Rules, type SkinNode, type SkinParam,
} from '../componentsCore/skin-utils/format'
import { tdr } from './shared'

/** Endings: "h" under the pointer, "s" for the current page. */
const words = {
  fnt: font('font_1'), txt: solidColor('color_15'), txth: solidColor('color_15'), txts: solidColor('color_15'), bg: color('color_11'), bgh: color('color_17'),
  bgs: color('color_18'), sep: color('color_15'), pad: size('5px'), rd: radius('10px'), rdDrop: radius('10px'), nord: radius('0'), no_rd: radius('0'),
  shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'), noshd: shadow('none'), brd: color('color_15'), brdh: color('color_15'), brds: color('color_15'),
  trans: transition('background-color 0.4s ease 0s'), trans1: transition('opacity 0.4s ease 0s'), trans2: transition('color 0.4s ease 0s'),
  trans3: transition('border-color 0.4s ease 0s'), tdr,
}
/** A skin declares the params that its rules name, and no others. */
export const params = (...names: (keyof typeof words)[]): Record<string, SkinParam> => Object.fromEntries(names.map(name => [name, words[name]]))

export const label = el('p#label')
export const face = el('div#bg', {}, label)
export const inLink = (...children: SkinNode[]): SkinNode[] => [el('a#linkElement', {}, ...children)]

/** Where a button stands: at an end of the bar or of the list. */
export const at = (position: string, part = ''): string => `%[data-listposition="${position}"]${part && ` ${part}`}`
export const rowState = (state: 'over' | 'selected', part = ''): string => `%[data-state~="drop"][data-state~="${state}"]${part && ` ${part}`}`
export const rowColors = (part = ''): Rules => ({ [rowState('over', part)]: 'background-color:[bgh];', [rowState('selected', part)]: 'background-color:[bgs];' })

export const root = (own: string): Rules => ({
  '%': `height:100%;position:relative;box-sizing:border-box;display:inline-block;${own}`,
  '%[data-state~="header"] a,%[data-state~="header"] div': 'cursor:default !important;',
  '%linkElement': 'display:inline-block;height:100%;width:100%;',
})

/** Clicks go to this area only, because neighbours overlap. */
export const hitArea = 'position:absolute;top:0;bottom:0;cursor:pointer;background:#fff;opacity:0;pointer-events:auto;'
