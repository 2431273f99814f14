// Menus that are lists: beside the page, in the drawer of a phone, and behind its menu button.
import { mapValues } from 'es-toolkit'
import {
  color,
  el,
  extend,
  font,
  type Rules,
  radius,
  type SkinDefinition,
  type SkinTable,
  size,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { raised, under } from '../shared/rules'
import { unfilled } from './parts'

/**
 * Styles menus that are lists, all grown from one base skin, `text`, and its table of `rules`.
 * Attributes on the menu choose the behaviour: sub-lists either float beside their entry or unfold
 * in place, and the phone menu shows its panel while it is open. Later skins extend earlier ones.
 * Since a rule replaces the one with the same selector, a skin that only adds a declaration
 * repeats the earlier string first.
 */
const beside = '%[data-is-expandable="false"]'
/**
 * Here a button in the entry toggles the sub-list, which pushes the entries below it down.
 */
const inPlace = '%[data-is-expandable="true"]'
const open = '%[data-is-open="true"]'
/**
 * Entries without a link are spans. `filled` uses this same string as its key, so that it replaces
 * the base rule.
 */
const entries = '% li > a, % li > span'
/**
 * The child combinator opens just the next level, and deeper lists wait for their own entry.
 * `data-is-followed="true"` switches off opening by hover, but focus still opens the list.
 */
const opened = (list: string): string =>
  `${beside}:not([data-is-followed="true"]) li:hover > ${list}, ${beside} li:focus-within > ${list}`

/**
 * A closing list stays visible for 0.2s while it fades, and the zero delay of the opened rule
 * shows it at once. In place, the padding centres one line in the row: at a font size of 16px, a
 * line takes 22.4px, so 10.8px above and below make 44px, and a second line makes the entry grow.
 * The 48px at the end of an entry match the width of its button, so a long name does not run under
 * it.
 */
const rules: Rules = {
  '%': '[fnt]  color:[txt];',
  '% ul': 'list-style:none;margin:0;padding:0;',
  '% li': 'position:relative;',
  [entries]:
    'display:block;box-sizing:border-box;padding:0 [pad];line-height:var(--row, 44px);color:inherit;text-decoration:none;' +
    'white-space:nowrap;overflow:hidden;text-overflow:ellipsis;transition:color 0.2s, background-color 0.2s;',
  '% li > a:hover': 'color:[txth];',
  '% li > a[aria-current]': 'color:[txts];',

  // Lists that open beside their entry, by pointer, finger or keyboard.
  [`${beside} li > ul`]:
    // While it is closed it takes no room, or it could make the page wider.
    'position:absolute;top:0;left:100%;width:0;overflow:hidden;z-index:1;background:[bgDrop];' +
    'box-shadow:0 8px 24px -12px rgba(0, 0, 0, 0.5);visibility:hidden;opacity:0;transition:opacity 0.2s, visibility 0s 0.2s;',
  [`${beside}[data-open-side="left"]:not([data-opens-to="right"]) li > ul, ${beside}[data-opens-to="left"] li > ul`]:
    'left:auto;right:100%;',
  [`${beside}[data-open-direction$="up"] li > ul`]: 'top:auto;bottom:0;',
  [opened('ul')]: 'visibility:visible;opacity:1;min-width:100%;width:max-content;overflow:visible;transition-delay:0s;',
  // A list that scrolls would cut off those beside it.
  [`${beside} li > ul:not(:has(ul))`]: 'max-height:100vh;overscroll-behavior:contain;',
  [opened('ul:not(:has(ul))')]: 'overflow:hidden auto;',

  // Phones are narrow, and nothing there shows the rest of a name that is cut off.
  [`${inPlace} li > a, ${inPlace} li > span`]:
    'white-space:normal;overflow-wrap:break-word;line-height:1.4;padding-block:calc((var(--row, 44px) - 1.4em) / 2);',
  [`${inPlace} li > button`]:
    'position:absolute;top:0;inset-inline-end:0;width:48px;height:var(--row, 44px);padding:0;border:0;background:none;' +
    'color:inherit;cursor:pointer;',
  [`${inPlace} li > button svg`]:
    'width:14px;height:14px;fill:none;stroke:currentColor;stroke-width:1.5;transition:transform 0.2s;',
  [`${inPlace} li[data-is-open="true"] > button svg`]: 'transform:rotate(180deg);',
  [`${inPlace} li[data-has-more="true"] > a, ${inPlace} li[data-has-more="true"] > span`]: 'padding-inline-end:48px;',
  [`${inPlace} li > ul`]: 'display:none;padding-inline-start:16px;font-size:0.9em;',
  [`${inPlace} li[data-is-open="true"] > ul`]: 'display:block;',
}

/**
 * `rules` does not name `bg`, `bgh`, `sep` and `rd`. They are declared here for the skins that
 * extend this one.
 */
const text = skin({
  parts: [el('ul#menuContainer')],
  params: {
    fnt: font('font_1'),
    txt: solidColor('color_15'),
    txth: solidColor('color_18'),
    txts: solidColor('color_18'),
    bgDrop: color('color_11'),
    bg: color('color_11'),
    bgh: color('color_17'),
    sep: color('color_13'),
    rd: radius('0px'),
    pad: size('12px'),
  },
  css: rules,
})
/** Entries with a background colour. */
const filled = (more = ''): Rules => ({ [entries]: `${rules[entries]}background-color:[bg];${more}` })
/**
 * `bgs` follows `bg` by default. The hover and current rules are equally specific, so their order
 * matters: the current page keeps its colours under the pointer.
 */
const solid = extend(text, {
  params: { bgs: color(['bg']) },
  css: {
    ...filled(),
    '% li > a:hover': 'color:[txth];background-color:[bgh];',
    '% li > a[aria-current]': 'color:[txts];background-color:[bgs];',
  },
})
/**
 * Matches top-level entries except the first, so three entries get two gaps.
 */
const separated = '%menuContainer > li + li'
/**
 * `filled` is called again because its rule replaces the one of `solid`, now with round corners.
 */
const buttons = extend(solid, { css: { [separated]: 'margin-top:6px;', ...filled('[rd]') } })
/**
 * At a width of 200px, the right edge runs from 188px out to a tip at 200px and back. It is for
 * the link, not the list item, where it would cut off the sub-list too.
 */
const pointed = 'clip-path:polygon(0 0, calc(100% - 12px) 0, 100% 50%, calc(100% - 12px) 100%, 0 100%);'

/** A menu behind a button. It covers the whole window, or opens below the button. */
const tiny = extend(text, {
  parts: [
    el('div#fullScreenOverlay'),
    el('div#menuContainer', {}, el('div#menuBackground', {}, el('div#memberSection'), el('ul#menuItems'))),
    el('button#menuButton', { type: 'button' }, el('span._line'), el('span._line'), el('span._line')),
  ],
  css: {
    // As high as the owner made the menu. Another height would move the page when the menu is measured.
    '%menuButton':
      'position:relative;z-index:1;display:block;width:100%;height:100%;min-height:36px;padding:0 15%;' +
      'border:0;background:none;color:inherit;cursor:pointer;',
    // Borders, because forced colours take backgrounds away.
    '%_line': 'display:block;margin:5px 0;border-top:2px solid;transition:transform 0.3s, opacity 0.2s;',
    '%_menuOpen %_line:nth-child(1)': 'transform:translateY(7px) rotate(45deg);',
    '%_menuOpen %_line:nth-child(2)': 'opacity:0;',
    '%_menuOpen %_line:nth-child(3)': 'transform:translateY(-7px) rotate(-45deg);',
    '%fullScreenOverlay':
      'position:fixed;inset:0;background:[bg];visibility:hidden;opacity:0;transition:opacity 0.3s, visibility 0s 0.3s;',
    '%menuContainer':
      'position:fixed;inset:72px 0 0;overflow:auto;overscroll-behavior:contain;padding:0 20px;box-sizing:border-box;visibility:hidden;' +
      'opacity:0;transition:opacity 0.3s, transform 0.3s, visibility 0s 0.3s;',
    [`${open} %fullScreenOverlay, ${open} %menuContainer`]:
      'visibility:visible;opacity:1;transform:none;transition-delay:0s;',
    ...raised(open),
    '%menuItems > li + li, %memberSection:not(:empty) + %menuItems': 'border-top:1px solid [sep];',
  },
})
/**
 * Keeps the container rule of `tiny` and adds the place where the closed menu waits, such as one
 * full width to the right for `translateX(100%)`. The more specific open rule sets
 * `transform:none`, and the transition in `tiny` makes the menu slide.
 */
const from = (move: string): SkinDefinition =>
  extend(tiny, { css: { '%menuContainer': `${tiny.css['%menuContainer']}transform:${move};` } })

/** On phones, a drop-down list of all pages stands in place of the entries. */
const withPageList = (table: SkinTable): SkinTable =>
  mapValues(table, menu => extend(menu, { exports: { menuContainer: { skin: 'ComboBoxInputSkin', onPhones: true } } }))
const onPage = extend(text, { css: { '%menuContainer': unfilled } })

/**
 * Only the vertical menus get the page list on phones. `TinyMenuSkin` replaces the fixed container
 * with a panel 8px below the button, and appends `background:none` to the overlay's rule, so the
 * overlay still spans the window but shows no colour.
 */
export const listMenuSkins: SkinTable = {
  ...under(
    'wysiwyg.common.components.verticalmenu.viewer.skins.',
    withPageList({
      VerticalMenuSolidColorSkin: solid,
      VerticalMenuTextSkin: onPage,
      VerticalMenuTextWithSeparatorsSkin: extend(onPage, { css: { [separated]: 'border-top:1px solid [sep];' } }),
      VerticalMenuSeparatedButtonSkin: buttons,
      VerticalMenuSeparatedButtonFixedWidthSkin: buttons,
      VerticalMenuArrowSkin: extend(solid, { css: { '%menuContainer > li > a': pointed } }),
      VerticalMenuRibbonsSkin: extend(solid, {
        css: { [separated]: 'margin-top:6px;', '%menuContainer > li > a': pointed },
      }),
    }),
  ),
  'wysiwyg.viewer.skins.ExpandableMenuSkin': text,
  'wysiwyg.viewer.skins.ResponsiveExpandableMenuSkin': text,
  ...under('wysiwyg.viewer.skins.mobile.', {
    TinyMenuFullScreenSkin: tiny,
    TinyMenuPullFromTopSkin: from('translateY(-100%)'),
    TinyMenuPullFromLeftSkin: from('translateX(-100%)'),
    TinyMenuPullFromRightSkin: from('translateX(100%)'),
    TinyMenuSkin: extend(tiny, {
      css: {
        '%fullScreenOverlay': `${tiny.css['%fullScreenOverlay']}background:none;`,
        '%menuContainer':
          'position:absolute;top:calc(100% + 8px);right:0;width:280px;max-height:70vh;overflow:auto;padding:0 12px;box-sizing:border-box;' +
          'background:[bg];box-shadow:0 12px 32px -12px rgba(0, 0, 0, 0.5);visibility:hidden;opacity:0;' +
          'transition:opacity 0.2s, visibility 0s 0.2s;',
      },
      exports: { isClassic: 1 },
    }),
  }),
}
