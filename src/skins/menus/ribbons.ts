// Menus that look like ribbons and banners, with folds and forked ends.
import {
  color,
  el,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { fill } from '../shared/rules'
import { listRow, over, overRow, selected } from '../shared/states'
import { barItems, dropList, faces, menuLooks } from './otherParts'
import {
  barExports,
  barParts,
  boxed,
  face,
  inLink,
  menuBar,
  params,
  root,
  rowColors,
  rowLabel,
  stateColors,
  texts,
} from './parts'

/**
 * Draws ribbons and banners, whose folds, forks and tips are triangles made of thick borders on
 * boxes without a size of their own. Newer bars come from `menuBar`, while the earlier ones list
 * their parts and rules themselves and call `barExports` directly. Either way, the exports name a
 * skin from `buttons`, which serves the bar and the rows of its list. `menuLooks` joins the three
 * tables under their prefixes.
 */
const cornersOf = {
  tl: ['top', 'left'],
  tr: ['top', 'right'],
  bl: ['bottom', 'left'],
  br: ['bottom', 'right'],
} as const
/** An arrow in the list's colour, which points to the bar. */
const listPointer = (fontSize: number, height: number): string =>
  `content:"⬆";position:absolute;font-size:${fontSize}px;top:-${height}px;left:50%;margin-left:-6px;` +
  `color:[bgDrop];overflow:hidden;height:${height}px;`

/**
 * In the ribbon bar, `[els]` + 10px is one measure used several times: taken from the bar's
 * height, given back as its bottom margin, and used for the size and offset of the folds. With
 * `els` at 0, that is 10px each time. The height works because `menuBar` appends `bar` after its
 * own height. `ribbonExtra` and the list's negative margin repeat the 10px, so change them
 * together. The gap '0' is a non-empty string, so the rule for lists that open upwards is still
 * written.
 */
const bars: SkinTable = {
  // The ends of the ribbon fold back under the bar.
  RibbonsMenuButtonSkin: menuBar({
    button: 'RibbonsMenuButtonNSkin',
    parts: barParts([el('div._fl._ribbon'), el('div._fr._ribbon')]),
    params: {
      ...params('bg', 'bgDrop'),
      els: size('0'),
      shd: shadow('0 2px 3px rgba(0, 0, 0, 0.7)'),
      elm: color('color_15'),
      elm2: color('color_15'),
      ribbonEls: size(['els']),
    },
    bar:
      'height:calc(100% - [menuTotalBordersY] - [els] - 10px);margin:0 0 calc([els] + 10px);position:relative;' +
      'background-color:[bg];[shd]',
    list: 'background-color:[bgDrop];[shd]',
    drop: 'margin-top:-10px;box-sizing:border-box;',
    gap: '0',
    css: {
      '%_ribbon':
        'position:absolute;bottom:calc(-1 * ([els] + 10px));height:0;width:0;border:calc([els] + 10px) solid transparent;',
      '%_fr': 'border-top-color:[elm];border-left-width:0;right:0;',
      '%_fl': 'border-top-color:[elm2];border-right-width:0;left:0;',
    },
    exports: { ribbonExtra: 10 },
  }),
  VerticalRibbonsMenuButtonSkin: menuBar({
    button: 'VerticalRibbonsMenuButtonNSkin',
    parts: barParts([el('div._bar')]),
    params: { ...params('bg', 'bgDrop'), els: size('10px'), shd: shadow('0 2px 3px rgba(0, 0, 0, 0.7)') },
    bar: 'position:relative;',
    list: 'background-color:[bgDrop];[shd]',
    drop: boxed,
    css: { '%_bar': 'position:absolute;top:[els];right:0;bottom:[els];left:0;background-color:[bg];[shd]' },
  }),
}

/**
 * The banner leaves 14px free below for its folds, and its tails start 14px down. At a height of
 * 114px, the banner spans 0 to 100 and the tails 14 to 114. The 7px margins make the two halves of
 * a tail meet at 64, its middle. The forked ribbon has four clipped quarters, and the keys of
 * `cornersOf` name both the parts and their rules. Borders of 1000px by 500px give a slope of two
 * down to one across, so a quarter 40px high is cut in by 20px.
 */
const earlierBars: SkinTable = {
  ForkedBannerMenuSkin: skin({
    parts: [el('b._top'), el('b._bot'), el('b._ctr'), el('div._bg'), ...barItems, dropList],
    params: {
      bg: color('color_14'),
      shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
      brw: size('2px'),
      brd: color('color_14'),
      rb1: color('color_14'),
      rb2: color('color_14'),
      rb3: color('color_15'),
      rb4: color('color_15'),
      bgDrop: solidColor('color_11'),
    },
    css: {
      '%itemsContainer': 'position:absolute;margin:0 50px 14px 50px;',
      '%_bg':
        'box-sizing:border-box;position:absolute;top:0;bottom:14px;left:50px;right:50px;background:[bg];' +
        'display:inline-block;[shd]  border:[brw] solid [brd];',
      // Folds under the ends of the banner
      '% b%_ctr': `${fill}margin:0 50px 20px 50px;`,
      '% b%_ctr:after,% b%_ctr:before':
        'content:"";position:absolute;bottom:-20px;width:0;height:0;border:solid transparent;',
      '% b%_ctr:after': 'left:0;border-width:0 20px 14px 0;border-right-color:[rb3];',
      '% b%_ctr:before': 'right:0;border-width:0 0 14px 20px;border-left-color:[rb4];',
      // Tails behind it, each in two halves
      '% b%_top': 'overflow:hidden;position:absolute;left:0;right:0;top:14px;bottom:50%;margin-bottom:-7px;',
      '% b%_bot': 'overflow:hidden;position:absolute;left:0;right:0;top:50%;bottom:0;margin-top:7px;',
      '% b%_top:after,% b%_bot:after':
        'content:"";position:absolute;left:0;width:10px;border-left:60px solid transparent;',
      '% b%_top:before,% b%_bot:before':
        'content:"";position:absolute;right:0;width:10px;border-right:60px solid transparent;',
      '% b%_top:after': 'top:0;border-top:100px solid [rb1];',
      '% b%_top:before': 'top:0;border-top:100px solid [rb2];',
      '% b%_bot:after': 'bottom:0;border-bottom:100px solid [rb1];',
      '% b%_bot:before': 'bottom:0;border-bottom:100px solid [rb2];',
      '%dropWrapper': 'position:absolute;z-index:99999;top:100%;margin-top:-14px;',
      '%dropWrapper:after': listPointer(24, 14),
      '%moreContainer': 'background-color:[bgDrop];',
    },
    exports: barExports('dropmenubutton.ForkedBannerMenuButtonSkin'),
  }),
  ForkedRibbonMenuSkin: skin({
    parts: [
      ...Object.keys(cornersOf).map(corner => el(`b._${corner}`)),
      el('div#itemsContainer._needHorizontalMargin'),
      el('div#moreButton'),
      dropList,
    ],
    params: { bg: color('color_14'), bgDrop: solidColor('color_11') },
    css: {
      '% b': 'position:absolute;width:50%;height:50%;overflow:hidden;',
      '%itemsContainer': 'position:absolute;margin:0 50px;background-color:[bg];',
      '% b%_tr': 'right:0;',
      '% b%_bl': 'bottom:0;',
      '% b%_br': 'bottom:0;right:0;',
      '% b:after': 'width:100%;height:100%;position:absolute;content:"";border:1000px solid transparent;',
      ...Object.fromEntries(
        Object.entries(cornersOf).map(([corner, [end, side]]) => [
          `% b%_${corner}:after`,
          `${end}:0;${side}:0;border-${end}-color:[bg];border-${side}-width:500px;`,
        ]),
      ),
      '%dropWrapper': 'position:absolute;z-index:99999;top:100%;margin-bottom:-42px;',
      '%dropWrapper:after': listPointer(20, 13),
      '%moreContainer': 'background-color:[bgDrop];',
    },
    exports: barExports('dropmenubutton.ForkedRibbonMenuButtonSkin'),
  }),
}

/**
 * Serves both forked menus. The line between rows is an `:after` at the top of each row, placed
 * against the root, which is positioned. The first row drops it, so lines stand only between rows.
 * The root of a row is transparent at rest, and `rowColors` fills it when it is hovered or
 * selected.
 */
const onBanner = skin({
  parts: inLink(face),
  params: {
    ...params('fnt', 'txt', 'txth', 'txts', 'bgh', 'bgs', 'trans', 'trans2'),
    brw: size('1px'),
    brd: color('color_17'),
  },
  css: {
    ...root('cursor:pointer;'),
    '%bg': 'background-color:transparent;[trans]',
    '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
    [`${over('%bg')},%bg:hover`]: 'background-color:[bgh];',
    '%bg:hover %label': 'color:[txth];',
    [selected('%bg')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    [listRow()]: 'display:block;background-color:transparent;[trans]',
    '%[data-state~="drop"]:after': 'content:"";position:absolute;top:0;left:0;right:0;border-top:[brw] solid [brd];',
    '%[data-state~="drop"]:first-child:after': 'border:0;',
    [overRow('%label')]: 'color:[txth];',
    ...rowColors(),
  },
})

/**
 * Includes `top` and `bottom`, because the ribbon grows by moving both from `[els]` to 0. It is
 * used for two params: a browser takes the transition from the state it is going to, so `trans1`
 * times the growing and `trans1R` the way back.
 */
const growing = transition('background-color 0.2s ease 0s, top 0.2s ease 0s, bottom 0.2s ease 0s')

/**
 * In the vertical ribbon, the growth takes the first 0.2s, and `trans3` waits that long before it
 * opens the folds in the next 0.2s. The folds are invisible at rest because their top or bottom
 * border has no width. Their colours are darker forms of `bgh` and `bgs`. The face is positioned
 * so that it paints above the absolute `_bgWrapper`, which comes before it. Rows hide that wrapper
 * and colour `%bg` instead. `_top` and `_bottom` must follow `_fold`, whose `border` shorthand
 * would reset theirs.
 */
const buttons: SkinTable = {
  RibbonsMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: params(...texts, ...faces, 'pad', 'trans', 'trans2'),
    css: {
      ...root('cursor:pointer;padding:0 [pad];background-color:transparent;[trans]'),
      '%_gapper': 'padding:0 [pad];',
      '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
      ...stateColors(''),
      [listRow()]: 'width:100%;display:block;padding:0;',
      [listRow('%_gapper')]: 'width:auto;',
      ...rowLabel,
    },
  }),
  // On hover, the button first grows to its full height, then its folds open.
  VerticalRibbonsMenuButtonNSkin: skin({
    parts: inLink(el('div._bgWrapper', {}, el('div._ribbon'), el('div._fold._top'), el('div._fold._bottom')), face),
    params: {
      ...params(...texts, ...faces, 'pad', 'bgDrop'),
      els: size('10'),
      trans: transition('background-color 0.2s ease 0s'),
      trans1: growing,
      trans1R: growing,
      trans2: transition('color 0.2s ease 0s'),
      trans3: transition('border-width 0.2s ease 0.2s'),
      ribbonShd: shadow('2px 0 2px 0 rgba(0, 0, 0, 0.2)'),
      elmOver: color(['bgh'], { mutate: { brightness: 0.7 } }),
      elmSelected: color(['bgs'], { mutate: { brightness: 0.7 } }),
      childrenSpacing: size(['pad']),
    },
    css: {
      ...root('cursor:pointer;padding-left:[pad];'),
      '%bg': 'position:relative;margin:0 [els];',
      '%label': 'position:relative;display:inline-block;padding:0 .5em;[fnt]  color:[txt];[trans2]',
      '%_bgWrapper': 'position:absolute;top:0;right:0;bottom:0;left:[pad];',
      '%_ribbon':
        'background-color:transparent;position:absolute;top:[els];right:[els];bottom:[els];left:[els];[trans1R]',
      '%_fold': 'position:absolute;left:0;width:0;height:0;border:solid 0 transparent;border-left-width:[els];[trans3]',
      '%_top': 'top:0;border-bottom:solid 0 [elmOver];',
      '%_bottom': 'bottom:0;border-top:solid 0 [elmOver];',
      [`${over('%_ribbon')},${selected('%_ribbon')}`]: '[ribbonShd]  [trans1]  top:0;bottom:0;',
      ...stateColors('%_ribbon'),
      [`${over('%_top')},${selected('%_top')}`]: 'border-bottom-width:[els];',
      [`${over('%_bottom')},${selected('%_bottom')}`]: 'border-top-width:[els];',
      [selected('%_top')]: 'border-bottom-color:[elmSelected];',
      [selected('%_bottom')]: 'border-top-color:[elmSelected];',
      [listRow()]: 'width:100%;display:block;padding:0;',
      [listRow('%_bgWrapper')]: 'display:none;',
      [listRow('%bg')]: 'background-color:[bgDrop];[trans]  margin:0;',
      ...rowColors('%bg'),
    },
  }),
  ForkedBannerMenuButtonSkin: onBanner,
  ForkedRibbonMenuButtonSkin: onBanner,
}

/**
 * The prefix for `buttons` must equal the one that the bars' exports write, or a bar would not
 * find its button skin. The earlier bars get another prefix, and are wrapped in a `navContainer`,
 * since their own parts do not start with one.
 */
export const ribbonMenuSkins: SkinTable = menuLooks({ bars, earlierBars, buttons })
