// What the menus of `others.ts` share: their full names, older bars, and some rules.
import { mapValues } from 'es-toolkit'
import { el, extend, type Rules, type SkinDefinition, type SkinTable } from '../../componentsCore/skin-utils/format'
import { under } from '../shared/rules'
import { at, atEdges, barParts, items } from './parts'

export const faces = ['bgh', 'bgs'] as const
/** The area of a button that can be clicked. The buttons themselves overlap. */
export const hitArea = 'position:absolute;top:0;bottom:0;cursor:pointer;background:#fff;opacity:0;pointer-events:auto;'
/** Removes the outer padding of the first and the last button. */
export const flushEnds = (part: string): Rules => ({
  [at('left', part)]: 'padding-left:0;',
  [at('right', part)]: 'padding-right:0;',
  [at('lonely', part)]: 'padding:0;',
})
export const wrapped = barParts([], el('div._wrapper', {}, items))

export const padded = {
  bar: 'position:absolute;',
  drop: 'margin-top:7px;padding:0 [pad];box-sizing:border-box;',
  css: atEdges,
}

// Bars of earlier menus

export const barItems = [el('div#itemsContainer'), el('div#moreButton')]
export const dropList = el('div#dropWrapper', {}, el('div#moreContainer'))
export const fixedHeight = { minH: 40, maxH: 40 }
export const dropUp: Rules = { '%[data-dropmode="dropUp"] %dropWrapper': 'margin-top:0;margin-bottom:7px;' }
/** The menu places this wrapper and the list in it alike, so the list itself must not be positioned. */
export const floatingList = 'visibility:hidden;position:absolute;z-index:99999;'

/** The prefixes of the skins' names. Older generations of a menu have other ones. */
const homes = {
  bars: 'wysiwyg.common.components.dropdownmenu.viewer.skins.',
  earlierBars: 'wysiwyg.viewer.skins.dropmenu.',
  firstBars: 'wysiwyg.viewer.skins.menu.',
  buttons: 'wysiwyg.viewer.skins.dropmenubutton.',
  firstButtons: 'wysiwyg.viewer.skins.menubutton.',
}
type Home = keyof typeof homes
const isInNav = ({ react: [first] }: SkinDefinition): boolean => first?.[1] === 'navContainer'
/**
 * On phones, a list of all pages stands in place of the part "navContainer".
 *
 * Buttons get whole pixels as their widths, so a label may lack a fraction of one. It must not break for that.
 */
const completed = (table: SkinTable): SkinTable =>
  mapValues(table, bar =>
    extend(bar, {
      parts: isInNav(bar) ? bar.react : [el('nav#navContainer', {}, ...bar.react)],
      css: { '% %itemsContainer': 'white-space:nowrap;' },
    }),
  )

export const menuLooks = ({
  earlierBars = {},
  firstBars = {},
  ...others
}: Partial<Record<Home, SkinTable>>): SkinTable =>
  Object.assign(
    {},
    ...Object.entries({ ...others, earlierBars: completed(earlierBars), firstBars: completed(firstBars) }).map(
      ([home, table]) => under(homes[home as Home], table),
    ),
  )
