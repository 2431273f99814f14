// Galleries that show a grid page by page. Photo grids draw their own pictures; application grids style the items that
// an application puts in, and write their paging line at the bottom.
import {
  color,
  el,
  extend,
  font,
  type Rules,
  radius,
  type SkinDefinition,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { arrowPair, dark } from '../shared/controls'
import { tdr } from '../shared/rules'

/**
 * Handed out through exports by the photo grids, to name the skin for their pictures. The
 * application grids have no such export, as their items come from the application.
 */
const img = { skin: 'skins.core.ImageSkin' }

/**
 * Three photo grids put these into the rollover holder. The overlay grid and the one with texts at
 * the bottom place them in a band of their own, outside the holder.
 */
const texts = [el('h3#title'), el('p#description')]
/**
 * For the two grids that wrap their arrows in an element of class _buttons and style them as its
 * links. The other photo grids write their own, since they need the class _btn on each arrow.
 */
const arrows = [el('a#buttonPrev'), el('a#buttonNext')]
/**
 * The last part of every photo grid. The rules in holder make it a transparent square of one
 * pixel, so it stays in the layout without being seen.
 */
const filler = el('div#emptyDivToFillMatrix')
/**
 * The operator ~= compares whole words, so "mobileView" is a state of its own: a rule for "mobile"
 * does not match it, nor the other way round.
 */
const isMobileView = '%[data-state~="mobileView"]'

/** A triangle to start, two bars to pause. */
const playMarks = (button = '%autoplay > span'): Rules => ({
  [`%[data-state~="autoplayOff"] ${button}`]: 'border:6px solid transparent;border-left:6px solid [txt];',
  [`%[data-state~="autoplayOn"] ${button}`]:
    'border-left:3px solid [txt];border-right:3px solid [txt];margin-right:5px;height:12px;width:1px;',
})

/** Marks and arrows show while the pointer is over the gallery, and always on touch screens. */
const fading: Rules = {
  '%[data-state~="touchRollOver"] %_opc': 'opacity:1;',
  '%_opc': '[trans]  opacity:0;color:[txt];',
  '%:hover[data-state~="notMobile"] %_opc': 'opacity:1;',
}
/** Most tablets say that they are desktops, so the arrows there would wait for a pointer that never comes. */
const arrowsWithoutPointer = (buttons = '%_buttons') => [
  { query: '@media (hover: none)' as const, css: { [buttons]: 'opacity:1;' } },
]
/**
 * Counter and play button share the class _hlp, which takes them out of the flow but gives no
 * place. So each skin has to add right and bottom for both. The sign in the play button is made of
 * the borders of an empty span, which playMarks draws in [txt].
 */
const marks: Rules = {
  '%_hlp': 'position:absolute;color:[txt];',
  '%_hlp span': 'display:block;',
  '%[data-state~="noLink"] %link': 'display:none;',
  ...playMarks(),
}
/**
 * Rules for the panel over a picture. A transition is taken from the state being entered: on
 * rollover [trans] applies and the panel fades in within 0.3s, and on leaving [trans2] applies,
 * whose 0s make it vanish at once. The title stays on one line and ends in an ellipsis, while
 * pre-line keeps the line breaks of the description. Skins spread this first and write an entry
 * again if they need another; since the later entry replaces the whole string, it must repeat the
 * declarations that should remain.
 */
const holder: Rules = {
  '%emptyDivToFillMatrix': 'width:1px;height:1px;opacity:0;',
  '%rolloverHolder':
    'box-sizing:border-box !important;[fntds]  background-color:[bg];[trans2]  color:[txt];opacity:0;' +
    'padding:10px !important;overflow:hidden;cursor:pointer;',
  '%[data-state~="rollover"] %rolloverHolder': '[trans]  opacity:1;',
  '%title': 'overflow:hidden;text-overflow:ellipsis;white-space:nowrap;[fntt]',
  '%description': 'white-space:pre-line;overflow:hidden;max-height:60%;',
  '%link':
    'overflow:hidden;white-space:nowrap;text-decoration:underline;color:[linkColor];position:absolute;bottom:10px;' +
    'left:10px;right:10px;',
}
/**
 * Every placeholder in fading, holder and marks has its parameter here. A skin that spreads those
 * rules needs all of them, or must replace the rules that use the missing ones.
 */
const params = {
  trans: transition('opacity 0.3s ease 0s'),
  txt: color('color_15'),
  fntds: font('font_8'),
  bg: color('color_5'),
  trans2: transition('opacity 0s'),
  fntt: font('font_6'),
  linkColor: solidColor('color_15'),
}
/**
 * For the two skins that write their own rule for the rollover holder. The overlay grid does
 * without trans2 and gives bg another default; the grid with texts at the bottom takes trans2 back
 * and uses bgh in place of bg.
 */
const { bg, trans2, ...withoutHolder } = params
/**
 * An ellipsis needs overflow:hidden and a block with a limited width. White-space is left to the
 * caller: with nowrap a title is cut at the end of its only line, with pre-line a description may
 * wrap.
 */
const cutText = 'text-overflow:ellipsis;display:block;overflow:hidden;'

/**
 * The numbers in exports follow from the layout: margins of 50px on both sides give a widthDiff of
 * 100, margins of 10px give 20. If one changes, so must the other. Both arrows show the same
 * picture, one its left end and one its right end. Under each ribbon, :after draws a triangle as
 * wide as the 10px margin, in a darker shade derived from bg1, so the fold follows a changed
 * ribbon colour. In the mobile view of the text grid, font-size:0 removes the "<" and ">", and a
 * box with two thick borders, turned by 45 degrees, becomes the arrow.
 */
const photoGrids: SkinTable = {
  PaginatedGridDefaultSkin: skin({
    parts: [
      el('div#itemsContainer'),
      el('div#rolloverHolder', {}, ...texts, el('a#link')),
      el('div._buttons', {}, ...arrows),
      el('div#counter._hlp._opc'),
      el('div#autoplay._hlp._opc', {}, el('span')),
      filler,
    ],
    params,
    css: {
      ...fading,
      '%itemsContainer': 'overflow:hidden;height:100% !important;',
      ...holder,
      '%rolloverHolder > div': 'width:100% !important;',
      '%_buttons': '[trans]  opacity:0;position:absolute;left:0;right:0;top:50%;margin-top:-15px;',
      '%[data-state~="mobile"] %_buttons': 'opacity:1;',
      '%_buttons a':
        `[trans]  opacity:0.6;width:45px;height:65px;background-image:${arrowPair(45)};` +
        `background-repeat:no-repeat;cursor:pointer;position:absolute;`,
      '%[data-state~="mobile"] %_buttons a': 'opacity:1;',
      '%buttonPrev': 'left:20px;background-position:0 0;',
      '%buttonNext': 'right:20px;background-position:100% 0;',
      '%:hover > %_buttons': 'opacity:1;',
      '%_buttons a:hover': 'opacity:1;',
      ...marks,
      '%autoplay': 'right:35px;bottom:10px;',
      '%counter': 'right:10px;bottom:8px;font-size:13px;',
    },
    mediaQueries: arrowsWithoutPointer(),
    exports: { img },
  }),
  // The items sit between the arrows.
  PaginatedGridArrowsOutside: skin({
    parts: [
      el('div#itemsContainer'),
      el('div#rolloverHolder', {}, ...texts, el('a#link')),
      el('div#counter._hlp'),
      el('div#autoplay._hlp', {}, el('span')),
      el('div._buttons', {}, ...arrows),
      filler,
    ],
    params: { ...params, bg: color('color_11') },
    css: {
      '%itemsContainer': 'margin:0 50px;',
      ...holder,
      '%_buttons': 'position:absolute;left:0;right:0;top:50%;margin-top:-35px;',
      '%_buttons a':
        `[trans]  opacity:0.6;width:45px;height:65px;background-image:${arrowPair(45, dark)};` +
        `background-repeat:no-repeat;cursor:pointer;position:absolute;`,
      '%buttonPrev': 'left:0;background-position:0 0;',
      '%buttonNext': 'right:0;background-position:100% 0;',
      '%_buttons a:hover': 'opacity:1;',
      ...marks,
      '%autoplay': 'right:80px;bottom:0;',
      '%counter': 'right:50px;bottom:-2px;font-size:13px;',
    },
    exports: { heightDiff: 20, widthDiff: 100, img },
  }),
  // Titles stand in a band at the bottom of the gallery.
  PaginatedGridOverlay: skin({
    parts: [
      el('div#itemsContainer'),
      el('div#textWrapper._rolloverHolder._opc', {}, ...texts),
      el('div#rolloverHolder', {}, el('a#link')),
      el('div._buttons', {}, el('a#buttonPrev._btn'), el('a#buttonNext._btn')),
      el('div#counter._hlp._opc'),
      el('div#autoplay._hlp._opc', {}, el('span#autoplayImg')),
      filler,
    ],
    params: {
      ...withoutHolder,
      trans: transition('opacity 0.3s ease 0s, color 0.3s ease 0s, background-color 0.3s ease 0s'),
      bg: color('color_11'),
      bgh: color('color_11'),
    },
    css: {
      ...fading,
      '%itemsContainer': 'overflow:hidden;height:100% !important;',
      ...holder,
      '%rolloverHolder':
        'box-sizing:border-box !important;[fntds]  background-color:[bg];color:[txt];opacity:0;' +
        'padding:10px !important;overflow:hidden;cursor:pointer;',
      '%[data-state~="rollover"] %rolloverHolder': 'opacity:1;',
      '%_rolloverHolder':
        'background-color:[bgh];[fntds]  position:absolute;bottom:0;left:0;right:0;padding:10px;cursor:pointer;' +
        'min-height:15px;',
      '%textWrapper': 'pointer-events:none;',
      '%_btn':
        `[trans]  opacity:0.4;height:65px;background-image:${arrowPair(33)};background-repeat:no-repeat;` +
        `width:33px;position:absolute;top:50%;margin-top:-22px;cursor:pointer;`,
      '%[data-state~="mobile"] %_btn,%_btn:hover': 'opacity:1;',
      '%[data-state~="notMobile"] %_buttons': '[trans]  opacity:0;',
      '%[data-state~="notMobile"]:hover %_buttons': 'opacity:1;',
      '%buttonPrev': 'left:20px;background-position:0 0;',
      '%buttonNext': 'right:20px;background-position:100% 0;',
      ...marks,
      '%autoplayImg': 'margin-top:40%;margin-left:40%;',
      '%autoplay': 'right:25px;width:35px;height:35px;bottom:0px;',
      '%counter': 'right:5px;bottom:8px;font-size:13px;',
      '%title': `white-space:nowrap;${cutText}[fntt]`,
      '%description': `white-space:pre-line;${cutText}margin-right:70px;`,
      '%link': `white-space:nowrap;position:absolute;${cutText}text-decoration:underline;color:[linkColor];`,
    },
    mediaQueries: arrowsWithoutPointer('%[data-state~="notMobile"] %_buttons'),
    exports: { img },
  }),
  // Square ribbons folded around the gallery's edges
  PaginatedGridRibbonArrows: skin({
    parts: [
      el('div#itemsContainer'),
      el('div#rolloverHolder', {}, ...texts, el('a#link')),
      el('a#buttonPrev._btn', {}, el('span')),
      el('a#buttonNext._btn', {}, el('span')),
      el('div#counter._hlp'),
      el('div#autoplay._hlp', {}, el('span')),
      filler,
    ],
    params: {
      ...params,
      bg: color('color_11'),
      bg1: color('color_18'),
      bg2: color(['bg1'], { mutate: { brightness: 0.5 } }),
    },
    css: {
      '%itemsContainer': 'overflow:hidden;margin:0 10px;',
      ...holder,
      '%rolloverHolder > div': 'width:100% !important;',
      '%_btn':
        'background-color:[bg1];box-shadow:0 1px 4px rgba(0, 0, 0, 0.6);line-height:40px;height:40px;width:40px;' +
        'margin-top:-30px;position:absolute;top:50%;cursor:pointer;text-align:center;display:block;',
      '%_btn:after':
        'content:"";position:absolute;top:100%;width:0;height:0;border:0 solid transparent;border-top:10px solid [bg2];',
      '%_btn span': 'display:inline-block;vertical-align:middle;width:0;height:0;border:8px solid transparent;',
      '%buttonPrev': 'left:0;',
      '%buttonPrev:after': 'left:0;border-left-width:10px;',
      '%buttonPrev span': 'border-right-color:[txt];margin-left:-8px;',
      '%buttonNext': 'right:0;',
      '%buttonNext:after': 'right:0;border-right-width:10px;',
      '%buttonNext span': 'border-left-color:[txt];margin-right:-8px;',
      ...marks,
      '%[data-state~="autoplayOff"] %autoplay > span': 'border:6px solid transparent;border-left-color:[txt];',
      '%autoplay': 'right:35px;bottom:0;',
      '%counter': 'right:10px;bottom:-2px;font-size:13px;',
    },
    exports: { heightDiff: 20, widthDiff: 20, img },
  }),
  // A band of 60 pixels under the items holds texts, arrows and counter.
  PaginatedGridTextBottom: skin({
    parts: [
      el('div#itemsContainer'),
      el('div._rolloverHolder._opc', {}, ...texts),
      el('div#rolloverHolder', {}, el('a#link')),
      el('a#buttonNext._btn', {}, '>'),
      el('a#buttonPrev._btn', {}, '<'),
      el('div#counter._hlp'),
      el('div#autoplay._hlp', {}, el('span')),
      filler,
    ],
    params: { ...withoutHolder, trans2, bgh: color('color_11') },
    css: {
      '%itemsContainer': 'overflow:hidden;',
      ...holder,
      '%rolloverHolder':
        'box-sizing:border-box !important;[fntds]  background-color:[bgh];[trans2]  color:[txt];opacity:0;' +
        'padding:10px !important;overflow:hidden;cursor:pointer;',
      '%_rolloverHolder':
        '[fntds]  color:[txt];position:absolute;bottom:0;left:0;right:100px;padding:10px 0 0 0;height:55px;',
      '%title': `white-space:nowrap;${cutText}[fntt]`,
      '%description': `white-space:pre-line;${cutText}`,
      '%link': `white-space:nowrap;${cutText}text-decoration:underline;color:[linkColor];`,
      '%_btn':
        'direction:ltr;position:absolute;bottom:41px;color:[txt];display:block;font-size:14px;width:10px;height:10px;' +
        'line-height:10px;text-align:center;cursor:pointer;',
      '%buttonPrev': 'border-width:1px 0 0 1px;right:80px;',
      '%buttonNext': 'border-width:0 1px 1px 0;right:0;',
      ...marks,
      '%autoplay': 'right:50px;bottom:40px;',
      '%counter': 'right:25px;bottom:38px;font-size:13px;',
      [['%autoplay', '%title', '%description', '%link'].map(part => `${isMobileView} ${part}`).join(',')]:
        'display:none;',
      [`${isMobileView} %counter`]: 'font-size:20px;width:34px;left:50%;margin-left:-14px;bottom:24px;',
      [`${isMobileView} %_btn`]:
        'left:50%;right:auto;bottom:27px;width:12px;height:12px;box-sizing:border-box;border:0 solid [txt];' +
        'font-size:0;transform:rotate(-45deg);',
      [`${isMobileView} %buttonPrev`]: 'border-width:5px 0 0 5px;margin-left:-50px;',
      [`${isMobileView} %buttonNext`]: 'border-width:0 5px 5px 0;margin-left:35px;',
    },
    exports: { heightDiff: 60, img },
  }),
}

/**
 * The selector of an item inside the container, used to build keys of css tables. Keys built from
 * it are repeated in the lists given to without, and they must be the same to the letter.
 */
const item = '%itemsContainer %_galleryDisplayer'
/**
 * With !important it also beats a colour that stands inline on a text of the item.
 */
const outOfStock = 'color:[txtHoverOutOfStock] !important;'
/**
 * The border shorthand takes its values in any order, so the colour may stand before the width.
 * The rollover holder uses the same box as the items, which makes the two cover each other exactly
 * in style.
 */
const itemBox = '[rd]  [shd]  border:[itemBrc] solid [itemBrw];'
/**
 * Back, counter and forward in the order in which they are read. The spans are empty, and
 * pagingLine fills them with triangles through :before.
 */
const paging = [el('li#buttonPrev', {}, el('span')), el('li#counter'), el('li#buttonNext', {}, el('span'))]
/**
 * These parts exist in the grid but are not to be seen. The class _hid does nothing by itself: a
 * skin needs a rule for it, either from pagingLine or its own as in the Polaroid grid. The
 * autoplay element has no such class and is simply empty.
 */
const hiddenTexts = [el('h3#title._hid'), el('p#description._hid'), el('a#link._hid'), el('div#autoplay')]
/**
 * The line lies 10px above the lower edge and is out of the flow, so it takes no room from the
 * items. The skins keep it free by making the container 40px lower: in a gallery of 500px, 460px
 * remain for the items. The list entries are inline, and text-align puts them in the middle.
 */
const pagingLine: Rules = {
  '%_hid': 'display:none;',
  '%buttonPrev,%buttonNext': 'cursor:pointer !important;',
  '%buttonPrev > span:before': "content:'◄';",
  '%buttonNext > span:before': "content:'►';",
  '% ul': 'position:absolute;bottom:10px;left:0;right:0;text-align:center;color:[paging] !important;',
  '% li': 'padding:0 5px;display:inline !important;font-size:14px;color:[paging] !important;',
}
/**
 * Underlines the picture of the hovered item and lays a lens in its upper right corner. The layer
 * with the lens covers the whole area, but no-repeat shows the image once. The skin needs the
 * parameter tdr for the address. No skin here has a parameter called underline, so both callers
 * pass the rules through renamed first.
 */
const lensOn = (hovered: string): Rules => ({
  [`${hovered} %_pic`]: 'border-bottom:3px solid [underline];',
  [`${hovered} %_pic:before`]:
    'content:"";position:absolute;top:0;right:0;width:100%;height:100%;' +
    'background:url([tdr]quv_apps/magnify.png) no-repeat 100% 0;',
})
/**
 * Exchanges a placeholder in the declarations and leaves the selectors alone. The search text is a
 * plain string, so its brackets have no special meaning, and only the first match in each rule is
 * replaced. That is enough for lensOn, where [underline] occurs once. The result is a new table:
 * '3px solid [underline]' becomes '3px solid [txth]' for the simple grid.
 */
const renamed = (rules: Rules, from: string, to: string): Rules =>
  Object.fromEntries(
    Object.entries(rules).map(([selector, declarations]) => [selector, declarations.replace(from, to)]),
  )

/**
 * The base of the application grids. Two others are made from it by taking rules out and adding
 * new ones, and the simple grid takes over its parts, so a change here reaches them as well. The
 * container gives up 40px for the paging line only while it has the class _show-counter. An item
 * changes its background on hover to bgh, which is also the background of the rollover holder.
 * Texts of items that are out of stock turn to their colour on hover, and those with the mobile
 * class have it at all times.
 */
const noDetail = skin({
  parts: [...hiddenTexts, el('div#itemsContainer'), el('ul', {}, ...paging), el('div#rolloverHolder')],
  params: {
    bg: color('color_11'),
    itemBg: color('color_11'),
    rd: radius('0'),
    shd: shadow('0 0 0 rgba(0, 0, 0, 0)'),
    itemBrc: color('color_12'),
    itemBrw: size('1px'),
    bgh: color('color_12'),
    txtHoverOutOfStock: solidColor('228, 82, 63, 1'),
    paging: solidColor('color_15'),
  },
  css: {
    '%': 'background-color:[bg];',
    '%itemsContainer': 'box-sizing:border-box !important;overflow:hidden;cursor:pointer !important;',
    '%itemsContainer%_show-counter': 'height:calc(100% - 40px) !important;',
    [item]: `box-sizing:border-box !important;background-color:[itemBg];${itemBox}`,
    [`${item}:hover`]: 'background-color:[bgh];',
    [`${item}:hover %_txtHoverColorOutOfStock *`]: outOfStock,
    [`${item} %_txtHoverColorOutOfStockMobile *`]: outOfStock,
    '%rolloverHolder': `background-color:[bgh];box-sizing:border-box !important;${itemBox}`,
    '%_multiline span': 'white-space:normal;',
    ...pagingLine,
  },
})
/**
 * Returns a copy of a look without the named rules and parameters; the look itself stays as it is,
 * which matters because noDetail is in use as a skin of its own. A name has to match its key
 * exactly, and one that matches nothing is passed over silently. So renaming a key in noDetail
 * would bring the rule back in the skins that drop it.
 */
const without = (look: SkinDefinition, drop: { css?: string[]; params?: string[] }): SkinDefinition => {
  // Without a list of names nothing is dropped and the table is copied whole. The type parameter
  // is there because css holds strings and params other values.
  const omit = <T>(table: Readonly<Record<string, T>>, names: string[] = []): Record<string, T> =>
    Object.fromEntries(Object.entries(table).filter(([name]) => !names.includes(name)))
  // The spread comes first, so that the shortened tables replace the old ones, while the parts and
  // all else are taken over.
  return { ...look, css: omit(look.css, drop.css), params: omit(look.params, drop.params) }
}

/**
 * A parameter is dropped together with the rules that use it: NoBG loses bg and the rule for the
 * background, and the skin named quvapps loses the out-of-stock colour and both of its rules. The
 * latter also has the 40px for the paging line at all times, not just with _show-counter, so it
 * replaces the container's rule. The simple grid names its border parameters the other way round
 * within the shorthand, and adds a border colour for hover. In the Polaroid grid, a transparent
 * layer covers each item and carries the hand cursor, and the arrows are triangles made of one
 * coloured border.
 */
const applicationGrids: SkinTable = {
  PaginatedGridNoDetail: noDetail,
  PaginatedGridNoBG: extend(
    without(noDetail, { css: ['%', '%rolloverHolder', `${item} %_txtHoverColorOutOfStockMobile *`], params: ['bg'] }),
    {
      parts: [
        ...hiddenTexts,
        el('div#itemsContainer'),
        el('ul', {}, ...paging),
        el('div#rolloverHolder._rolloverHolder'),
      ],
      params: { shd: shadow('0 0 0 rgba(0, 0, 0, 0.15)'), bgh: color('color_17') },
      css: { '%_rolloverHolder': `background-color:[bgh];box-sizing:border-box !important;${itemBox}` },
    },
  ),
  PaginatedGridSimple: skin({
    parts: noDetail.react,
    params: {
      rd: radius('0'),
      bg: color('color_11'),
      itemBrw: size('1px'),
      itemBrc: color('color_12'),
      rbn: color('color_18'),
      strip: color('color_12'),
      txth: solidColor('color_15'),
      txtHoverOutOfStock: solidColor('228, 82, 63, 1'),
      bgh: color('color_12'),
      itemBrch: color('color_12'),
      tdr,
      paging: solidColor('color_15'),
    },
    css: {
      '%itemsContainer': 'overflow:hidden;',
      '%itemsContainer%_show-counter': 'height:calc(100% - 40px) !important;',
      '%_galleryDisplayer':
        'box-sizing:border-box;[rd]  background-color:[bg];border:[itemBrw] solid [itemBrc];cursor:pointer !important;',
      '%_galleryDisplayer:hover': 'background-color:[bgh];border-color:[itemBrch];',
      '%_ribbon': 'background-color:[rbn];',
      '%_rolloverStrip': 'background-color:transparent;',
      '%_galleryDisplayer:hover %_rolloverStrip': 'background-color:[strip];',
      '%_galleryDisplayer:hover %_txtHoverColor *': 'color:[txth] !important;',
      '%_galleryDisplayer:hover %_txtHoverColorOutOfStock *': outOfStock,
      '%_galleryDisplayer %_txtHoverColorOutOfStockMobile *': outOfStock,
      ...renamed(lensOn('%_galleryDisplayer:hover'), '[underline]', '[txth]'),
      ...pagingLine,
    },
  }),
  PaginatedGridPolaroid: skin({
    parts: [
      ...hiddenTexts,
      el('div#itemsContainer'),
      el(
        'ul._pages',
        {},
        el('li#buttonPrev', {}, el('span')),
        el('li'),
        el('li#buttonNext', {}, el('span')),
        el('li#counter'),
      ),
      el('div#rolloverHolder'),
    ],
    params: {
      tdr,
      txt: solidColor('color_2'),
      txtHi: color('color_4'),
      txtGrayed: color(['txt'], { mutate: { alpha: 0.5 } }),
    },
    css: {
      '%_hid': 'display:none;',
      '%itemsContainer': 'overflow:hidden;',
      '%_galleryDisplayer:after': 'content:"";position:absolute;top:0;right:0;bottom:0;left:0;cursor:pointer;',
      ...renamed(lensOn('%_galleryDisplayer:hover'), '[underline]', '[txt]'),
      '%_desc': 'text-transform:uppercase;color:[txt];',
      '%_price': 'color:[txt];',
      '%_retail': 'color:[txtGrayed];',
      '%_salePrice': 'color:[txtHi];',
      '%_bg': 'padding:6px;background:#000;',
      '%_sale:after':
        'content:"SALE";position:absolute;top:-90px;right:0;height:22px;line-height:22px;text-align:center;' +
        'font-size:12px;width:40px;background:[txtHi];color:#fff;',
      '%_pages': 'position:absolute;bottom:10px;left:0;right:0;text-align:left;color:[txt];',
      '%_pages li': 'padding:0 3px;display:inline-block !important;font-size:14px;',
      '%counter': 'margin-left:10px;',
      '%buttonPrev,%buttonNext': 'cursor:pointer !important;',
      '%buttonPrev > span,%buttonNext > span': 'display:inline-block;width:0;height:0;border:6px solid transparent;',
      '%buttonPrev > span': 'border-right-color:[txtHi];',
      '%buttonNext > span': 'border-left-color:[txtHi];',
      '%buttonPrev:hover > span': 'border-right-color:[txt];',
      '%buttonNext:hover > span': 'border-left-color:[txt];',
    },
    exports: { heightDiff: 40 },
  }),
  'quvapps.PaginatedGridNoDetail': extend(
    without(noDetail, {
      css: [
        '%',
        '%itemsContainer%_show-counter',
        `${item}:hover %_txtHoverColorOutOfStock *`,
        `${item} %_txtHoverColorOutOfStockMobile *`,
      ],
      params: ['txtHoverOutOfStock'],
    }),
    {
      params: {
        bg: color('color_15'),
        itemBg: color('color_17'),
        shd: shadow('1px 1px 1px rgba(0, 0, 0, 0.15)'),
        itemBrc: color('color_17'),
        itemBrw: size('0'),
        bgh: color('color_17'),
      },
      css: {
        '%itemsContainer':
          'box-sizing:border-box !important;overflow:hidden;cursor:pointer !important;background-color:[bg];' +
          'height:calc(100% - 40px) !important;',
        '% ul': 'position:absolute;bottom:10px;left:0;right:0;height:26px;text-align:center;color:[paging] !important;',
      },
    },
  ),
  'counter.CounterTextSkin': skin({ parts: [el('div#text')], css: { '%text': 'font-size:13px;' } }),
}

/**
 * Puts the common prefix before the short names, so that PaginatedGridSimple becomes
 * wysiwyg.viewer.skins.paginatedgrid.PaginatedGridSimple. Names with a dot, such as
 * counter.CounterTextSkin, get it as well. The looks themselves are passed on unchanged.
 */
export const gridGallerySkins: SkinTable = Object.fromEntries(
  Object.entries({ ...photoGrids, ...applicationGrids }).map(([name, look]) => [
    `wysiwyg.viewer.skins.paginatedgrid.${name}`,
    look,
  ]),
)
