// The horizontal menu: bars with a list that drops out of them, and the buttons of both.
import {
  color, el, extend, radius, shadow, size, skin, solidColor, transition, type Exports, type Rules, type SkinDefinition, type SkinNode, type SkinTable,
} from '../componentsCore/skin-utils/format'
import { at, face, hitArea, inLink, params, root, rowColors, rowState } from './menuParts'
import { fill, tdr, under } from './shared'
import { listRow, lit, over, selected } from './states'

// The bars

const items = el('ul#itemsContainer')
/**
 * Every bar gets the same frame: first the decoration, then the buttons, then the "more" button
 * and the list that drops. Whatever is passed as before comes ahead of the buttons in the markup,
 * so positioned decoration such as _back or _ribbon is painted beneath a positioned
 * itemsContainer. A holder passed in place of the default must still contain itemsContainer,
 * because rules() puts the bar's own look on that element.
 */
const bar = (before: SkinNode[] = [], holder: SkinNode = items): SkinNode[] => [
  el('nav#navContainer', {}, ...before, holder, el('div#moreButton'), el('div#dropWrapper', {}, el('ul#moreContainer'))),
]
/**
 * The extra _wrapper around the buttons gives a look a second element to paint on. The indented
 * and the shiny II bars put the top of their picture on _wrapper and the bottom on itemsContainer,
 * as one repeated strip can't sit at both edges. The sloppy bar hangs its side edges on it. These
 * skins share this one array, so changing it in place would change all of them.
 */
const wrapped = bar([], el('div._wrapper', {}, items))

/**
 * This is a complete declaration once filled in, so the css writes [shd] without a property name
 * or a semicolon. The buttons take their own default from menuParts, and a new value here leaves
 * them as they are.
 */
const shd = shadow('0 1px 4px rgba(0, 0, 0, 0.6)')
/**
 * Unlike [shd], a colour fills in only the value, so the css has to write background-color:[bg];
 * around it.
 */
const bg = color('color_11')
/**
 * It starts with the same colour as bg but has its own name, so the list can differ from the bar.
 * The button of the vertical ribbons declares it too, to paint its rows in the list.
 */
const bgDrop = color('color_11')
/**
 * Like the shadow, [rd] stands for a whole declaration, and a single corner can be squared by a
 * longhand written after it. Bars with square corners by default declare their own rd of 0 in
 * place of this one.
 */
const rd = radius('10px')
/**
 * This is for looks whose bar and list are rounded separately. Where a bar needs only one radius,
 * its list is drawn with [rd] and this param is not declared.
 */
const rdDrop = radius('10px')
/**
 * rules() subtracts both of these from the size of itemsContainer, so a bar that uses rules() has
 * to declare both, even when it draws no border. Spread it first in params: a bar with borders
 * then replaces the zero, as linesBar does for the height.
 */
const totals = { menuTotalBordersX: size('0'), menuTotalBordersY: size('0') }
/**
 * The width is named twice because a border on two opposite sides takes its room twice: lines of
 * 1px above and below use up 2px of the height. A skin that uses this must declare brw as well.
 */
const bothBorders = size(['brw', 'brw'])

/**
 * Tells the menu which skin draws its repeated buttons. The name must be a key of the buttons
 * table below, since menuSkins registers that table under the same prefix. It is a plain string,
 * so the compiler accepts a misspelt one. The extra exports are spread before repeaterButton and
 * therefore can't replace it, while an entry called navContainer would replace the one above.
 */
const button = (name: string, more: Exports = {}): Exports => ({
  navContainer: { skin: 'MembersComboBoxInputSkin', dontMergeParams: true },
  ...more,
  repeaterButton: { skin: `wysiwyg.viewer.skins.dropmenubutton.${name}`, styleGroup: 'inherit' },
})

/** What a look adds to the bar, to the list that drops, and to the box that places the list. */
const rules = ({ bar, list, drop }: { bar: string; list: string; drop: string }): Rules => ({
  '%itemsContainer': `width:calc(100% - [menuTotalBordersX]);height:calc(100% - [menuTotalBordersY]);white-space:nowrap;display:inline-block;overflow:visible;${bar}`,
  '%moreContainer': `overflow:visible;display:inherit;white-space:nowrap;width:auto;${list}`,
  '%dropWrapper': `z-index:99999;display:block;opacity:1;visibility:hidden;position:absolute;${drop}`,
})
/** A list that opens upwards keeps its distance from the bar below. */
const dropUp = (gap = '7px'): Rules => ({ '%[data-dropmode="dropUp"] %dropWrapper': `margin-top:0;margin-bottom:${gap};` })
/**
 * This belongs to the bars whose itemsContainer is position:absolute. Such a list adds nothing to
 * the height of the nav around it, so the nav has to get its size from the root instead. Bars with
 * a position:relative list leave it out. The selector reaches the nav only as a direct child of
 * the root, which is where bar() puts it.
 */
const fillsRoot: Rules = { '% > nav': fill }
/** No side padding where the list touches the menu's edge. */
const atEdges: Rules = { '%dropWrapper[data-drophposition="left"]': 'padding-left:0;', '%dropWrapper[data-drophposition="right"]': 'padding-right:0;' }
/**
 * The 7px hold the list off the bar when it opens downwards. Use it together with dropUp(), whose
 * default is the same 7px: that rule takes the top margin away and puts the distance below, so the
 * gap is equal in both directions.
 */
const boxed = 'margin-top:7px;box-sizing:border-box;'

/**
 * Both line bars come from here and differ only in the button they name. The override of
 * menuTotalBordersY has to follow the totals: with brw at 1px, the lines above and below take 2px,
 * and the list of buttons is made that much shorter so that the whole still fits the menu's
 * height. The list that drops carries a margin of 7px above and below by itself, so it keeps its
 * distance whichever way it opens and needs no dropUp().
 */
const linesBar = (name: string): SkinDefinition =>
  skin({
    parts: bar(),
    params: { ...totals, menuTotalBordersY: bothBorders, brw: size('1px'), brd: color('color_15'), shd, bgDrop, rd: radius('0') },
    css: {
      ...rules({ bar: 'position:absolute;border-top:solid [brw] [brd];border-bottom:solid [brw] [brd];', list: 'z-index:99999;margin:7px 0;[shd]  background-color:[bgDrop];[rd]', drop: '' }),
      ...fillsRoot,
    },
    exports: button(name),
  })
/**
 * Here the panel is drawn on dropWrapper and not on the list, so that the padding of 15px above
 * and 5px at the sides lies inside the coloured, rounded and shadowed box. Rows therefore never
 * touch its upper or side edges. The adaptation skin below extends this one and makes the panel
 * invisible through the params alone: transparent colour, radius 0 and no shadow.
 */
const overlineBar = skin({
  parts: bar(),
  params: { ...totals, bgDrop, rd, shd },
  css: {
    ...rules({ bar: 'position:absolute;', list: '', drop: 'margin-top:7px;padding:15px 5px 0 5px;background-color:[bgDrop];[rd]  [shd]' }),
    ...fillsRoot,
    ...dropUp(),
  },
  exports: button('OverlineMenuButtonNSkin'),
})
/** The buttons draw a pointer into the strip below the background. */
const pointerBar = (name: string): SkinDefinition =>
  skin({
    parts: bar([el('div._back')]),
    params: { ...totals, bg, brd: color('color_15'), bgDrop, rd: radius('0'), shd },
    css: {
      ...rules({ bar: 'position:relative;', list: 'background-color:[bgDrop];[rd]  [shd]', drop: 'box-sizing:border-box;' }),
      '%_back': 'height:calc(100% - [menuTotalBordersY] - 13px);background-color:[bg];position:absolute;top:0;right:0;bottom:13px;left:0;border-bottom:solid 1px [brd];',
      ...dropUp(),
    },
    exports: button(name, { menuTotalBordersY: 1, labelPad: 13 }),
  })
/**
 * The buttons of these bars stand apart, each with [pad] at its sides. The drop box has the same
 * side padding, so the list lines up with the visible part of a button and not with its gap. At
 * the menu's ends the outer buttons lose that gap, and atEdges takes it from the box as well. The
 * clip text is added at the end of the list's rule, where overflow:hidden beats the
 * overflow:visible that rules() wrote earlier; it cuts the rows off at the rounded corners.
 */
const separateBar = (name: string, clip = ''): SkinDefinition =>
  skin({
    parts: bar(),
    params: { ...totals, pad: size('5px'), bgDrop, rdDrop, shd },
    css: {
      ...rules({ bar: 'position:absolute;', list: `background-color:[bgDrop];[rdDrop]  [shd]${clip}`, drop: 'margin-top:7px;padding:0 [pad];box-sizing:border-box;' }),
      ...fillsRoot,
      ...dropUp(),
      ...atEdges,
    },
    exports: button(name),
  })
/**
 * It is placed like separateBar, with the same padding and the same exception at the edges, but
 * the list has no shadow and takes its corners from rd. The adaptation skin writes border-radius:0
 * after [rd] in the list's rule, and being later it squares the corners whatever rd is set to.
 */
const separateLinesBar = skin({
  parts: bar(),
  params: { ...totals, pad: size('5px'), bgDrop, rd },
  css: {
    ...rules({ bar: 'position:absolute;', list: 'background-color:[bgDrop];[rd]', drop: 'margin-top:7px;padding:0 [pad];box-sizing:border-box;' }),
    ...fillsRoot,
    ...dropUp(),
    ...atEdges,
  },
  exports: button('SeparateLinesMenuButtonNSkin'),
})
/**
 * The bar itself has no background or line; only the list is a visible box. These buttons fill
 * their whole width, so the drop box has no side padding and atEdges is not needed.
 * TextOnlyMenuButtonBgFixSkin does not use this function: its list is bare too, which is why it
 * gets by with the totals as its only params.
 */
const textBar = (name: string): SkinDefinition =>
  skin({
    parts: bar(),
    params: { ...totals, bgDrop, rd: radius('0'), shd },
    css: { ...rules({ bar: 'position:absolute;', list: 'background-color:[bgDrop];[rd]  [shd]', drop: 'margin-top:7px;' }), ...fillsRoot, ...dropUp() },
    exports: button(name),
  })
/**
 * The indented bar and both shiny bars lay a picture over a colour, so they need tdr, which begins
 * each picture's address, next to bg. The bar is rounded by rd and the list by rdDrop. All of them
 * hold this same object: spread it into a new one when a single look needs another value.
 */
const shinyParams = { ...totals, bg, tdr, rd, shd, bgDrop, rdDrop }

/** Hand-drawn edges around an element: across above and below, down at the sides. */
const sloppy = (across: string, down: string): Rules => {
  // A :before or :after without content is not drawn at all, so the empty content has to stay. The
  // text ends with a semicolon because more declarations are joined straight to it.
  const strip = 'position:absolute;content:"";'
  // The strip sticks out by 7px at both sides to cover the corners as well: above an element 200px
  // wide it is 214px long.
  const horizontal = `${strip}left:-7px;right:-7px;height:7px;background:url([tdr]sloppyhoriz.png) repeat-x;`
  // The side strips stop at the element's own top and bottom, because the horizontal ones already
  // fill the corners. Running further, they would overlap there.
  const vertical = `${strip}top:0;bottom:0;width:7px;background:url([tdr]sloppyvertical.png) repeat-y;`
  // An element has only one :before and one :after, so four edges need two elements, and across
  // and down must be different ones. The strips lie wholly outside them, which explains the wider
  // gap of 15px in the sloppy bar: 7px go to the strip below the bar and 7px to the one above the
  // list, and 1px stays free. A gap of 7px would let the two strips overlap.
  return {
    [`${down}:before`]: `${vertical}left:-7px;`,
    [`${down}:after`]: `${vertical}right:-7px;`,
    [`${across}:before`]: `${horizontal}top:-7px;`,
    [`${across}:after`]: `${horizontal}bottom:-7px;`,
  }
}

/**
 * Each look first spreads rules(), then adds what is its own. Where decoration needs a strip of
 * the menu's height, several values must change together. In the ribbons bar with els at 0,
 * itemsContainer is 10px shorter than the menu and has a margin of 10px below it; the folded ends
 * are built from borders of the same 10px, the list is pulled up by 10px to cover the strip, and
 * ribbonExtra exports the number. In the vertical ribbons, _bar is inset by els above and below,
 * and the buttons' ribbons rest at that same inset.
 */
const bars: SkinTable = {
  ArrowRightMenuButtonSkin: skin({
    // The first arrow has no margin, so layout counts one less.
    parts: bar([], el('ul#itemsContainer', { 'data-marginallchildren': 'false' })),
    params: { ...totals, pad: size('1'), bgDrop, rdDrop, padLeft: size('70') },
    css: {
      ...rules({ bar: 'position:relative;', list: 'margin-right:calc([pad] - 70px);background-color:[bgDrop];[rdDrop]', drop: boxed }),
      ...dropUp(),
      '%dropWrapper[data-drophposition="left"] %moreContainer': 'margin-right:0;margin-left:0;left:0;',
      '%dropWrapper[data-dropalign="left"][data-drophposition="center"] %moreContainer': 'margin-right:0;margin-left:[padLeft];',
      '%dropWrapper[data-dropalign="left"][data-drophposition="left"] %moreContainer': 'margin-right:0;margin-left:0 !important;',
      '%dropWrapper[data-dropalign="right"]': 'text-align:right;',
      '%dropWrapper[data-dropalign="right"] %moreContainer': 'margin-right:0;',
    },
    exports: button('ArrowRightMenuButtonNSkin', { maxH: 280 }),
  }),
  IndentedMenuButtonSkin: skin({
    parts: wrapped,
    params: shinyParams,
    css: {
      ...rules({
        bar: 'background:transparent url([tdr]indented_bg_inverted.png) center bottom repeat-x;[rd]',
        list: 'background-color:[bgDrop];[rdDrop]  [shd]',
        drop: boxed,
      }),
      '%_wrapper': 'background:[bg] url([tdr]indented_bg_inverted.png) center top repeat-x;position:relative;overflow:hidden;[rd]  [shd]',
      ...dropUp(),
    },
    exports: button('IndentedMenuButtonNSkin', { maxH: 430 }),
  }),
  LinesMenuButtonSkin: linesBar('LinesMenuButtonNSkin'),
  LinesMenuButtonBorderRadiusFixSkin: linesBar('LinesMenuButtonNBorderRadiusFixSkin'),
  OverlineMenuButtonSkin: overlineBar,
  OverlineMenuButtonHorizontalMenuAdaptationSkin: extend(overlineBar, {
    params: { bgDrop: color('transparent'), rd: radius('0'), shd: shadow('none') },
    exports: button('OverlineMenuButtonHorizontalMenuAdaptationSkin'),
  }),
  PointerMenuButtonSkin: pointerBar('PointerMenuButtonNSkin'),
  PointerMenuButtonHorizontalMenuAdaptationSkin: pointerBar('PointerMenuButtonHorizontalMenuAdaptationSkin'),
  // The ends of the ribbon fold back under the bar.
  RibbonsMenuButtonSkin: skin({
    parts: bar([el('div._fl._ribbon'), el('div._fr._ribbon')]),
    params: {
      ...totals, els: size('0'), bg, shd: shadow('0 2px 3px rgba(0, 0, 0, 0.7)'), elm: color('color_15'), elm2: color('color_15'), bgDrop, ribbonEls: size(['els']),
    },
    css: {
      ...rules({
        bar: 'height:calc(100% - [menuTotalBordersY] - [els] - 10px);margin:0 0 calc([els] + 10px);position:relative;background-color:[bg];[shd]',
        list: 'background-color:[bgDrop];[shd]',
        drop: 'margin-top:-10px;box-sizing:border-box;',
      }),
      '%_ribbon': 'position:absolute;bottom:calc(-1 * ([els] + 10px));height:0;width:0;border:calc([els] + 10px) solid transparent;',
      '%_fr': 'border-top-color:[elm];border-left-width:0;right:0;',
      '%_fl': 'border-top-color:[elm2];border-right-width:0;left:0;',
      ...dropUp('0'),
    },
    exports: button('RibbonsMenuButtonNSkin', { ribbonExtra: 10 }),
  }),
  SeparateBasicMenuButtonSkin: skin({
    parts: bar(),
    params: { ...totals, shd, rdDrop, brw: size('0'), brd: color('color_15'), bgDrop },
    css: {
      ...rules({ bar: 'position:absolute;', list: 'border:solid [brw] [brd];background-color:[bgDrop];[rdDrop]  [shd]', drop: `${boxed}[shd]  [rdDrop]` }),
      ...fillsRoot,
      ...dropUp(),
      ...atEdges,
    },
    exports: button('SeparateBasicMenuButtonNSkin'),
  }),
  SeparateIndentedMenuButtonSkin: separateBar('SeparateIndentedMenuButtonNSkin', 'overflow:hidden;'),
  SeparateLinesMenuButtonSkin: separateLinesBar,
  SeparateLinesMenuButtonHorizontalMenuAdaptationSkin: extend(separateLinesBar, {
    css: { '%moreContainer': 'overflow:visible;display:inherit;white-space:nowrap;width:auto;background-color:[bgDrop];[rd]border-radius:0;' },
  }),
  SeparateShinyIIMenuButtonSkin: separateBar('SeparateShinyIIMenuButtonNSkin', 'overflow:hidden;'),
  SeparateShinyIIMenuButtonBorderRadiusFixSkin: separateBar('SeparateShinyIIMenuButtonNBorderRadiusFixSkin', 'overflow:hidden;'),
  SeparateShinyIMenuButtonSkin: separateBar('SeparateShinyIMenuButtonNSkin'),
  ShinyMenuIButtonSkin: skin({
    parts: bar(),
    params: shinyParams,
    css: {
      ...rules({
        bar: 'position:absolute;background:[bg] url([tdr]shiny1button_bg.png) center center repeat-x;[rd]  [shd]',
        list: 'background-color:[bgDrop];[rdDrop]  [shd]',
        drop: 'margin-top:7px;',
      }),
      ...fillsRoot,
      ...dropUp(),
    },
    exports: button('ShinyMenuIButtonNSkin'),
  }),
  ShinyMenuIIButtonSkin: skin({
    parts: wrapped,
    params: shinyParams,
    css: {
      ...rules({
        bar: 'background:transparent url([tdr]shiny2button_bg.png) center bottom repeat-x;[rd]',
        list: 'background-color:[bgDrop];[rdDrop]  [shd]',
        drop: 'margin-top:7px;',
      }),
      '%_wrapper': 'position:relative;overflow:hidden;background:[bg] url([tdr]shiny2button_bg.png) center top repeat-x;[rd]  [shd]',
      ...dropUp(),
    },
    exports: button('ShinyMenuIIButtonNSkin'),
  }),
  SloppyBorderMenuButtonSkin: skin({
    parts: wrapped,
    params: { ...totals, bg, bgDrop, tdr },
    css: {
      ...rules({ bar: 'position:relative;background-color:[bg];', list: 'background-color:[bgDrop];', drop: 'margin-top:15px;' }),
      ...dropUp('15px'),
      ...sloppy('%', '%_wrapper'),
      ...sloppy('%moreContainer', '%dropWrapper'),
    },
    exports: button('SloppyBorderMenuButtonNSkin'),
  }),
  SolidColorMenuButtonSkin: skin({
    parts: bar(),
    params: {
      menuTotalBordersX: bothBorders, menuTotalBordersY: bothBorders, bg, rd, shd, brw: size('0'), brd: color('color_15'), bgDrop, rdDrop,
    },
    css: {
      ...rules({
        bar: 'background-color:[bg];[rd]  [shd]  border:solid [brw] [brd];position:absolute;',
        list: 'background-color:[bgDrop];[rdDrop]  [shd]  border:solid [brw] [brd];',
        drop: boxed,
      }),
      ...fillsRoot,
      ...dropUp(),
    },
    exports: button('SolidColorMenuButtonNSkin'),
  }),
  TextOnlyMenuButtonSkin: textBar('TextOnlyMenuButtonNSkin'),
  TextOnlyMenuButtonBgFixSkin: skin({
    parts: bar(),
    params: totals,
    css: { ...rules({ bar: 'position:relative;', list: '', drop: 'margin-top:7px;' }), ...dropUp() },
    exports: button('TextOnlyMenuButtonNSkin'),
  }),
  TextSeparatorsMenuButtonSkin: textBar('TextSeparatorsMenuButtonNSkin'),
  VerticalRibbonsMenuButtonSkin: skin({
    parts: bar([el('div._bar')]),
    params: { ...totals, els: size('10px'), bg, shd: shadow('0 2px 3px rgba(0, 0, 0, 0.7)'), bgDrop },
    css: {
      ...rules({ bar: 'position:relative;', list: 'background-color:[bgDrop];[shd]', drop: boxed }),
      '%_bar': 'position:absolute;top:[els];right:0;bottom:[els];left:0;background-color:[bg];[shd]',
      ...dropUp(),
    },
    exports: button('VerticalRibbonsMenuButtonNSkin'),
  }),
}

// The buttons

const texts = ['fnt', 'txt', 'txth', 'txts'] as const
/**
 * A skin that calls stateColors() must declare these together with texts, since its rules name all
 * four colours. The const assertion keeps the exact names: as a plain list of strings, params()
 * would refuse them. The lines button passes only 'bgs', as its background changes just for the
 * current page.
 */
const faces = ['bgh', 'bgs'] as const

/** The colours of a part, and of the label, in both states. */
const stateColors = (part: string, property = 'background-color'): Rules => ({
  [over(part)]: `${property}:[bgh];`,
  [over('%label')]: 'color:[txth];',
  [selected(part)]: `${property}:[bgs];`,
  [selected('%label')]: 'color:[txts];',
})
/**
 * For looks whose background stays the same or is set by rules of their own. It names only txth
 * and txts, so such a skin doesn't have to declare bgh and bgs. The rule for the current page
 * stands last, so on a current button under the pointer txts wins where both rules weigh the same.
 */
const labelColors: Rules = { [over('%label')]: 'color:[txth];', [selected('%label')]: 'color:[txts];' }

/**
 * This only takes corners away. It works because the rule with the full radius comes before it, so
 * the upper corners keep whatever the param says.
 */
const topOnly = 'border-bottom-left-radius:0;border-bottom-right-radius:0;'
/**
 * The counterpart for the last row. A row that is alone in the list matches neither of these and
 * stays round on all sides.
 */
const bottomOnly = 'border-top-left-radius:0;border-top-right-radius:0;'
/** Rounds the outer corners of the first and the last row, and all of a lonely one. */
const listEnds = (corners: string, ...parts: string[]): Rules => {
  const each = (...positions: string[]): string => positions.flatMap(position => (parts.length ? parts : ['']).map(part => at(position, part))).join(',')
  return { [each('dropLonely', 'top', 'bottom')]: `[${corners}]`, [each('top')]: topOnly, [each('bottom')]: bottomOnly }
}
/** The same for the outer buttons of the bar. */
const barEnds = (...parts: string[]): Rules => {
  // Unlike in listEnds, the button itself is always included, so barEnds() without parts still
  // rounds it. Overlays have to be passed as parts, or their square corners would show over the
  // rounded button. In the rules below, [rd] must come first, since the longhands after it square
  // the two inner corners again.
  const each = (position: string): string => ['', ...parts].map(part => at(position, part)).join(',')
  return {
    [each('left')]: '[rd]border-bottom-right-radius:0;border-top-right-radius:0;',
    [each('right')]: '[rd]border-bottom-left-radius:0;border-top-left-radius:0;',
    [each('lonely')]: '[rd]',
  }
}
/** Buttons at the bar's ends lose the space outside. */
const flushEnds = (part: string): Rules => ({ [at('left', part)]: 'padding-left:0;', [at('right', part)]: 'padding-right:0;', [at('lonely', part)]: 'padding:0;' })
/** A line at the left of each button but the first, in reading order. */
const firstInBar = (part = ''): string =>
  ['%:first-child[data-direction="ltr"]', '%:last-child[data-direction="rtl"]', '%[data-listposition="lonely"]'].map(it => (part ? `${it} ${part}` : it)).join(',')
const rowLabel: Rules = { [listRow('%label')]: 'padding:0 .5em;' }

/**
 * Under the pointer only the text changes colour; the background is kept for the current page. In
 * the bar the [pad] on _gapper spaces the texts, and in the list it is dropped while the row
 * becomes a full-width block, so that rows stack. The ends of the list are rounded on the row
 * itself, and that is why the variant further down squares at('top') and at('bottom') without
 * naming a part.
 */
const lines = skin({
  parts: inLink(el('div._gapper', {}, face)),
  params: params(...texts, 'bgs', 'pad', 'rd', 'trans', 'trans2'),
  css: {
    ...root('cursor:pointer;background:transparent;[trans]'),
    '%_gapper': 'padding:0 [pad];',
    '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
    ...labelColors,
    [selected()]: 'background:[bgs];',
    [listRow()]: 'width:100%;display:block;',
    [listRow('%_gapper')]: 'padding:0;',
    ...listEnds('rd'),
  },
})
/**
 * Line and padding always add up to 9px above the text: 1px and 8px at rest, 4px and 5px when lit.
 * Change one of these numbers and the other in its pair must follow, or the text jumps under the
 * pointer. The adaptation variant sets the label's rules again and repeats the 5px for this
 * reason.
 */
const overline = skin({
  parts: inLink(el('div._gapper', {}, el('div._wrapper', {}, face))),
  params: params(...texts, 'pad', 'brd', 'brdh', 'brds'),
  css: {
    ...root(''),
    '%_gapper': 'padding:0 [pad];',
    '%_wrapper': 'cursor:pointer;[fnt]  border-top:1px solid [brd];',
    '%label': 'color:[txt];display:inline-block;padding:8px;',
    [at('left')]: 'padding-left:0;',
    [at('right')]: 'padding-right:0;',
    // The label gives the line its room, so the button keeps its height.
    [over('%_wrapper')]: 'border-top-width:4px;border-top-color:[brdh];',
    [over('%label')]: 'padding-top:5px;color:[txth];',
    [selected('%_wrapper')]: 'border-top-width:4px;border-top-color:[brds];',
    [selected('%label')]: 'padding-top:5px;color:[txts];',
    [listRow()]: 'width:100%;display:block;',
  },
})
/**
 * The pointer is two triangles made of borders on empty boxes. _outer, in the line's colour, is
 * 11px and 3px high, 14px together. The margin of -14px on _inner lifts it back to the same top,
 * and being 10px it leaves a rim of 1px along the slopes. The -1px on _outer opens the line above
 * it. The strip's 13px must match _back and the labelPad export of pointerBar; with its 1px line
 * it makes the 14 of addToMinH. Rows in the list hide the strip.
 */
const pointer = skin({
  parts: inLink(face, el('div#labelPad', {}, el('div._outer._arr'), el('div._inner._arr'))),
  params: { ...params(...texts, ...faces, 'pad', 'rd', 'trans', 'trans2', 'brd'), clrh: color(['bgh']), clrs: color(['bgs']) },
  css: {
    ...root('cursor:pointer;'),
    '%labelPad': 'height:13px;text-align:center;width:100%;border-top:solid 1px [brd];',
    '%_arr': 'width:0;height:0;margin:0 auto;',
    '%_outer': 'border:solid 11px transparent;border-top-color:[brd];margin-top:-1px;visibility:hidden;border-bottom-width:3px;',
    '%_inner': 'border:solid 10px transparent;border-top-color:[clrh];margin-top:-14px;visibility:hidden;border-bottom-width:3px;',
    '%bg': 'background-color:transparent;[trans]',
    '%label': 'display:inline-block;padding:0 calc([pad] + 10px);color:[txt];[fnt]  [trans2]',
    ...stateColors('%bg'),
    [selected('%_arr')]: 'visibility:inherit;',
    [selected('%_inner')]: 'border-top-color:[clrs];',
    [listRow()]: 'width:100%;display:block;',
    ...rowLabel,
    [listRow('%labelPad')]: 'display:none;',
    ...listEnds('rd', '%bg'),
  },
  exports: { addToMinH: 14 },
})

/** Covers the button with one half of a picture. */
const shade = (picture: string, place: string): string => `${fill}background:transparent url([tdr]${picture}.png) ${place} repeat-x;`
/** Overlays vanish in the list, and come back on the row that is lit. */
const fadingRows = (parts: string[], corners = ''): Rules => ({
  [parts.map(part => listRow(part)).join(',')]: `${corners}opacity:0;[trans1]`,
  [parts.flatMap(part => [rowState('over', part), rowState('selected', part)]).join(',')]: 'opacity:1;',
})
/**
 * The two overlays of a picture must be treated alike, so they are passed on as a pair. If only
 * one faded in a list row, half of the picture would stay visible. The names have to match the
 * classes in shades.
 */
const bothShades = ['%_shade', '%_shade2']
/**
 * The picture's upper half goes on _extra and its lower half on the _wrapper inside it. The text
 * comes after them, and joined() makes it position:relative, so it is painted on top; without
 * that, the overlays could cover it.
 */
const halves = [el('div._extra', {}, el('div._wrapper')), face]
/**
 * For buttons that touch each other, parted by a line at the left. The second argument, despite
 * its name, takes any further declarations for the button, and the indented look passes its
 * padding there. States can use the background shorthand because the pictures sit on child
 * elements, where it can't wipe them out. Skins spread this first and then override: a repeated
 * key such as '%label' replaces the whole rule but keeps its earlier place in the order. The line
 * before the first button is left for each skin to remove.
 */
const joined = (picture: string, background: string): Rules => ({
  ...root(`cursor:pointer;border-left:1px solid [sep];background:[bg];[trans]${background}`),
  '%_extra': shade(picture, 'center top'),
  '%_wrapper': shade(picture, 'center bottom'),
  '%bg': 'position:relative;',
  '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 calc([pad] + 10px);',
  ...barEnds('%_extra', '%_wrapper'),
  ...stateColors('', 'background'),
})

/**
 * The colour is not on the button but on _color, set in by [pad] at both sides just as the text
 * is. The gap between buttons so stays see-through: with pad at 5px, neighbours are 10px apart. At
 * an outer end both insets have to go together, the left or right of _color and the padding of
 * _gapper, or the text would no longer be centred on its colour. A lonely button is in both lists
 * and loses both sides.
 */
const separate: Rules = {
  ...root(''),
  '%_gapper': 'padding:0 [pad];',
  '%_color': 'background-color:[bg];[rd]  [shd]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];[trans]  overflow:hidden;',
  '%bg': 'position:relative;cursor:pointer;',
  '%label': 'display:inline-block;[fnt]  color:[txt];padding:0 10px;[trans2]',
  [`${at('left', '%_color')},${at('lonely', '%_color')}`]: 'left:0;',
  [`${at('right', '%_color')},${at('lonely', '%_color')}`]: 'right:0;',
  ...flushEnds('%_gapper'),
}
/**
 * Both halves of the picture are nested in _color, so they take over its inset and its size. The
 * text stands next to _color and not inside it, and therefore stays visible when a list row fades
 * the overlays to opacity 0.
 */
const shades = [el('div._gapper', {}, el('div._color', {}, el('div._shade', {}, el('div._shade2'))), face)]
/**
 * The state colour goes on _shade as background-color, which leaves the picture on the same
 * element in place. In the list _color is cleared and both overlays are transparent until the row
 * is lit. As _shade2 lies inside _shade, their opacities multiply, so both must return to 1.
 * fadingRows() squares all rows with [no_rd] and listEnds() then rounds the outer ones, so their
 * order matters. The variant below calls fadingRows() with the same parts, which gives the same
 * selectors but with [rd], and squares the middle rows itself.
 */
const shinyTwo = skin({
  parts: inLink(...shades),
  params: params(...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'shd', 'noshd', 'no_rd', 'trans', 'trans1', 'trans2', 'tdr'),
  css: {
    ...separate,
    '%_gapper': 'padding:0 [pad];overflow:hidden;',
    '%_color': 'background-color:[bg];[rd]  [shd]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];',
    '%_shade': 'background:transparent url([tdr]shiny2button_bg.png) center top repeat-x;[rd]  [trans]  width:100%;height:100%;',
    '%_shade2': 'background:transparent url([tdr]shiny2button_bg.png) center bottom repeat-x;[rd]  width:100%;height:100%;',
    ...stateColors('%_shade'),
    [listRow()]: 'width:100%;display:block;',
    [listRow('%_gapper')]: 'padding:0;',
    [listRow('%_color')]: 'background:transparent;[noshd]  [no_rd]  [trans]  left:0;right:0;',
    ...fadingRows(bothShades, '[no_rd]  '),
    ...rowLabel,
    ...listEnds('rdDrop', ...bothShades),
  },
})

/**
 * For buttons that let the bar's background show through. The separator is drawn on _gapper and
 * not on the button, so firstInBar() has to be given that part to clear it. A skin's own rules are
 * spread last: they may replace any rule here, and of two that weigh the same theirs wins. The
 * skin must declare the params used here, and sep too when its separator names it.
 */
const onBar = (own: Rules, separator: string): Rules => ({
  ...root('cursor:pointer;background-color:transparent;[trans]'),
  '%_gapper': `padding:0 [pad];${separator}`,
  '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]',
  [firstInBar('%_gapper')]: 'border-left:0;',
  ...stateColors(''),
  ...rowLabel,
  ...own,
})

/**
 * Top and bottom are included because a lit ribbon moves from an inset of [els] to 0. It serves as
 * trans1 when the ribbon lights up and as trans1R when it goes back, since a browser uses the
 * transition of the state being entered. The folds wait 0.2s, exactly this duration, and take
 * another 0.2s, so all is still after 0.4s. If this gets longer, the delay in trans3 has to grow
 * with it.
 */
const growing = transition('background-color 0.2s ease 0s, top 0.2s ease 0s, bottom 0.2s ease 0s')

/**
 * Rules run from the bar to its states and then to the list, so that list rows can undo what the
 * bar set; listEnds() follows the rules that reset corners. The arrow takes the most care. Its
 * tail and head are 70px wide, and with pad at 1 a button starts 69px inside the one before it, so
 * the head fits into the next tail. The triangles reach 140px up and down from the middle, 280px
 * in all, which is also the maxH its bar exports. They are coloured through their borders, so a
 * state must change border-top-color or border-bottom-color there.
 */
const buttons: SkinTable = {
  ArrowRightMenuButtonNSkin: skin({
    parts: inLink(
      el('div._arrow', {},
        el('div._tail', {}, el('div._tailTop'), el('div._tailBottom')),
        el('div._sq._dropSizeTarget'),
        el('div._head._dropSizeTarget', {}, el('div._headTop'), el('div._headBottom')),
      ),
      face,
      el('div#hitArea'),
    ),
    params: { ...params(...texts, 'bg', ...faces, 'rd', 'rdDrop', 'trans', 'trans2', 'trans3'), pad: size('1') },
    css: {
      ...root('margin-left:calc([pad] - 70px);pointer-events:none;'),
      '%_sq': 'position:absolute;top:0;bottom:0;left:70px;right:70px;background-color:[bg];[trans]',
      '%_tail,%_head': 'position:absolute;top:0;bottom:0;width:70px;overflow:hidden;',
      '%_tail': 'left:0;',
      '%_head': 'right:0;',
      '%_tailTop,%_tailBottom,%_headTop,%_headBottom': 'position:absolute;left:0;width:0;height:0;[trans3]',
      '%_tailTop': 'bottom:50%;border-top:140px solid [bg];border-left:70px solid transparent;',
      '%_tailBottom': 'top:50%;border-bottom:140px solid [bg];border-left:70px solid transparent;',
      '%_headTop': 'bottom:50%;border-bottom:140px solid [bg];border-right:70px solid transparent;',
      '%_headBottom': 'top:50%;border-top:140px solid [bg];border-right:70px solid transparent;',
      '%bg': 'position:relative;',
      '%hitArea': `${hitArea}left:70px;right:0;`,
      '%label': 'display:inline-block;margin:0 20px;padding:0 10px;[fnt]  color:[txt];[trans2]  text-indent:60px;',
      // The ends of the bar are rounded blocks.
      [at('left')]: 'margin-left:0;',
      [at('left', '%label')]: 'text-indent:0;',
      [at('left', '%_tail')]: 'width:auto;right:70px;background-color:[bg];[rd]border-top-right-radius:0;border-bottom-right-radius:0;',
      [[at('left', '%_tailTop'), at('left', '%_tailBottom'), at('left', '%_sq'), at('right', '%_headTop'), at('right', '%_headBottom')].join(',')]: 'display:none;',
      [at('left', '%hitArea')]: 'left:0;',
      [at('right', '%_head')]: 'background-color:[bg];[rd]border-top-left-radius:0;border-bottom-left-radius:0;',
      ...Object.fromEntries(
        ([[over, 'bgh', 'txth'], [selected, 'bgs', 'txts']] as const).flatMap(([state, back, text]) => [
          [state('%_sq'), `background-color:[${back}];`],
          [`${state('%_tailTop')},${state('%_headBottom')}`, `border-top-color:[${back}];`],
          [`${state('%_tailBottom')},${state('%_headTop')}`, `border-bottom-color:[${back}];`],
          [`${state()
            .split(',')
            .flatMap(it => [`${it}[data-listposition="left"] %_tail`, `${it}[data-listposition="right"] %_head`])
            .join(',')}`, `background-color:[${back}];`],
          [state('%label'), `color:[${text}];`],
        ]),
      ),
      [listRow()]: 'display:block;background-color:transparent;[trans]  margin:0 !important;overflow:hidden;',
      [listRow('%_arrow')]: 'display:none;',
      [listRow('%label')]: 'padding:0 .5em;text-indent:0 !important;margin:0 !important;',
      [listRow('%hitArea')]: 'left:0;',
      ...rowColors(),
      ...listEnds('rdDrop'),
    },
  }),
  IndentedMenuButtonNSkin: skin({
    parts: inLink(...halves),
    params: { ...params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'trans3', 'tdr'), childrenSpacing: size(['pad']) },
    css: {
      ...joined('indented_bg_inverted', 'padding:0 [pad];'),
      '%_extra,%_wrapper': '[trans3]',
      '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 10px;',
      '%:first-child': 'border:0;',
      // Pressed in
      [`${selected('%_extra')},${selected('%_wrapper')}`]: 'background-image:url([tdr]indented_bg.png);',
      [listRow()]: 'display:block;border:0;background-color:transparent;padding:0;[trans]',
      [listRow('%bg')]: '[rdDrop]',
      ...fadingRows(['%_extra', '%_wrapper']),
      ...rowColors(),
      ...listEnds('rdDrop', '', '%_extra', '%_wrapper'),
    },
  }),
  LinesMenuButtonNSkin: lines,
  LinesMenuButtonNBorderRadiusFixSkin: extend(lines, { css: { [at('top')]: 'border-radius:0;', [at('bottom')]: 'border-radius:0;' } }),
  OverlineMenuButtonNSkin: overline,
  OverlineMenuButtonHorizontalMenuAdaptationSkin: extend(overline, {
    css: { [over('%label')]: 'padding-top:5px;color:[txt];', [selected('%label')]: 'padding-top:5px;color:[txt];' },
  }),
  PointerMenuButtonNSkin: pointer,
  PointerMenuButtonHorizontalMenuAdaptationSkin: extend(pointer, { css: { [at('top', '%bg')]: 'border-radius:0;', [at('bottom', '%bg')]: 'border-radius:0;' } }),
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
  SeparateBasicMenuButtonNSkin: skin({
    parts: inLink(el('div._wrapper', {}, el('div#borderWrapper', {}, face))),
    params: {
      ...params(...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'nord', 'shd', 'noshd', 'brd', 'brdh', 'brds', 'trans', 'trans2', 'trans3'), brw: size('0'),
      menuButtonBorders: bothBorders, childrenSpacing: size(['pad']),
    },
    css: {
      ...root('margin:0 [pad];'),
      '%label': '[trans2]  [fnt]  color:[txt];display:inline-block;',
      '%_wrapper': '[trans]  [rd]  background-color:[bg];[shd]  cursor:pointer;',
      '%borderWrapper': '[trans3]  [rd]  border:solid [brw] [brd];',
      [listRow()]: 'display:block;margin:0;',
      [listRow('%_wrapper')]: 'background-color:transparent;[trans]    [noshd]    [nord]',
      [listRow('%borderWrapper')]: 'border:0;',
      ...listEnds('rdDrop', '%_wrapper'),
      [lit('%_wrapper')]: '[trans]',
      [lit('%label')]: '[trans2]',
      [lit('%borderWrapper')]: '[trans3]',
      [over('%label')]: 'color:[txth];',
      [over('%_wrapper')]: 'background-color:[bgh];',
      [over('%borderWrapper')]: 'border-color:[brdh];',
      [selected('%label')]: 'color:[txts];',
      [selected('%_wrapper')]: 'background-color:[bgs];',
      [selected('%borderWrapper')]: 'border-color:[brds];',
    },
  }),
  SeparateIndentedMenuButtonNSkin: skin({
    parts: inLink(...shades),
    params: params(...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'shd', 'noshd', 'no_rd', 'trans', 'trans1', 'trans2', 'trans3', 'tdr'),
    css: {
      ...separate,
      '%_shade': `${shade('indented_bg_inverted', 'center top')}[rd]  [trans3]`,
      '%_shade2': `${shade('indented_bg_inverted', 'center bottom')}[rd]  [trans3]`,
      ...stateColors('%_color'),
      [bothShades.map(selected).join(',')]: 'background-image:url([tdr]indented_bg.png);',
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%_color')]: '[no_rd]  background:transparent;[noshd]  [trans]  left:0;right:0;',
      ...rowColors('%_color'),
      ...fadingRows(bothShades, '[no_rd]  '),
      ...rowLabel,
      ...listEnds('rdDrop', '%_color', ...bothShades),
    },
  }),
  SeparateLinesMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, el('div#borderWrapper', {}, face))),
    params: {
      ...params(...texts, ...faces, 'pad', 'brd', 'brdh', 'brds', 'trans2'), brw: size('1px'), rd: radius('0'),
      trans: transition('background-color 0.4s ease 0s, border-color 0.4s ease 0s'), menuButtonBorders: bothBorders,
    },
    css: {
      ...root(''),
      '%_gapper': 'padding:0 [pad];',
      '%borderWrapper': 'border-bottom:solid [brw] [brd];border-top:solid [brw] [brd];cursor:pointer;color:[txt];background:transparent;[fnt]  [trans]',
      '%label': 'display:inline-block;color:[txt];[fnt]  [trans2]',
      ...flushEnds('%_gapper'),
      [over('%borderWrapper')]: 'border-color:[brdh];background-color:[bgh];',
      [selected('%borderWrapper')]: 'border-color:[brds];background-color:[bgs];',
      ...labelColors,
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%borderWrapper')]: 'border:0;',
      ...rowLabel,
      ...listEnds('rd', '%borderWrapper'),
    },
  }),
  SeparateShinyIIMenuButtonNSkin: shinyTwo,
  SeparateShinyIIMenuButtonNBorderRadiusFixSkin: extend(shinyTwo, {
    css: { ...fadingRows(bothShades, '[rd]  '), [bothShades.map(part => at('dropCenter', part)).join(',')]: 'border-radius:0;' },
  }),
  SeparateShinyIMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, el('div._shade'), face)),
    params: {
      ...params(...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'shd', 'noshd', 'no_rd', 'trans', 'trans2', 'tdr'), trans1: transition('all 0.4s ease 0s'),
    },
    css: {
      ...root(''),
      '%_gapper': 'padding:0 [pad];',
      '%_shade':
        'cursor:pointer;background:[bg] url([tdr]shiny1button_bg.png) center center repeat-x;[rd]  [shd]  [trans]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];',
      '%bg': 'position:relative;cursor:pointer;',
      '%label': 'display:inline-block;[fnt]  color:[txt];padding:0 10px;[trans2]',
      [`${at('left', '%_shade')},${at('lonely', '%_shade')}`]: 'left:0;',
      [`${at('right', '%_shade')},${at('lonely', '%_shade')}`]: 'right:0;',
      ...flushEnds('%_gapper'),
      ...stateColors('%_shade'),
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%_shade')]: 'opacity:0;[noshd]  [no_rd]  background-color:transparent;left:0;right:0;[trans1]',
      [rowState('over', '%_shade')]: 'background-color:[bgh];opacity:1;',
      [rowState('selected', '%_shade')]: 'background-color:[bgs];opacity:1;',
      ...rowLabel,
      ...listEnds('rdDrop', '%_shade'),
    },
  }),
  ShinyMenuIButtonNSkin: skin({
    parts: inLink(el('div._shade'), face),
    params: params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'tdr'),
    css: {
      ...root('cursor:pointer;border-left:1px solid [sep];background:[bg];[trans]'),
      '%_shade': shade('shiny1button_bg', 'center center'),
      '%bg': 'position:relative;',
      '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 calc([pad] + 10px);',
      [firstInBar()]: 'border-left:0;',
      ...barEnds('%_shade'),
      ...stateColors('', 'background'),
      [listRow()]: 'width:100%;display:block;border:0;background-color:transparent;[trans]',
      ...fadingRows(['%_shade']),
      ...rowColors(),
      ...rowLabel,
      ...listEnds('rdDrop', '', '%_shade'),
    },
  }),
  ShinyMenuIIButtonNSkin: skin({
    parts: inLink(...halves),
    params: params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'tdr'),
    css: {
      ...joined('shiny2button_bg', ''),
      [firstInBar()]: 'border-left:0;',
      [`${at('left')},${at('left', '%_extra')},${at('left', '%_wrapper')}`]: '[rd]border-bottom-right-radius:0;border-top-right-radius:0;border-left:0;',
      [listRow()]: 'width:100%;display:block;border:0;background-color:transparent;[trans]',
      ...fadingRows(['%_extra', '%_wrapper']),
      ...rowColors(),
      ...rowLabel,
      ...listEnds('rd', '', '%_extra', '%_wrapper'),
      [`${at('dropLonely')},${at('dropLonely', '%_extra')},${at('dropLonely', '%_wrapper')}`]: '[rdDrop]',
    },
  }),
  SloppyBorderMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: params(...texts, 'bg', ...faces, 'sep', 'pad', 'trans', 'trans2'),
    css: onBar(
      {
        [listRow()]: 'width:100%;display:block;background-color:[bg];[trans]',
        [listRow('%_gapper')]: 'border:0;',
        ...rowColors(),
      },
      'border-left:1px solid [sep];',
    ),
  }),
  SolidColorMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: params(...texts, ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans2'),
    css: onBar(
      {
        ...barEnds(),
        [`${at('left', '%_gapper')},${at('lonely', '%_gapper')}`]: 'border-left:0;',
        [listRow()]: 'width:100%;display:block;background-color:transparent;[trans]',
        [listRow('%_gapper')]: 'border:0;border-top:1px solid [sep];padding:0;width:auto;',
        [`${at('top', '%_gapper')},${at('dropLonely', '%_gapper')}`]: 'border:0;',
        ...rowColors(),
        ...listEnds('rdDrop'),
      },
      'border-left:1px solid [sep];',
    ),
  }),
  TextOnlyMenuButtonNSkin: skin({
    parts: inLink(el('div._gapper', {}, face)),
    params: { ...params('fnt', 'txt', 'pad'), txth: solidColor('color_14'), txts: solidColor('color_14'), trans: transition('color 0.4s ease 0s') },
    css: {
      ...root('cursor:pointer;[fnt]'),
      '%_gapper': 'padding:0 [pad];',
      '%label': 'display:inline-block;padding:0 10px;color:[txt];[trans]',
      ...labelColors,
      [listRow()]: 'width:100%;display:block;',
      ...rowLabel,
    },
  }),
  TextSeparatorsMenuButtonNSkin: skin({
    parts: inLink(el('div._wrapper', {}, face)),
    params: { ...params('fnt', 'txt', 'pad', 'sep'), txth: solidColor('color_14'), txts: solidColor('color_14'), trans: transition('color 0.4s ease 0s') },
    css: {
      ...root('cursor:pointer;[fnt]  border-left:1px solid [sep];'),
      '%_wrapper': 'padding:0 [pad];',
      '%label': 'color:[txt];[trans]  display:inline-block;padding:0 10px;',
      [firstInBar()]: 'border:0;',
      ...labelColors,
      [listRow()]: 'width:100%;display:block;border:0;border-top:1px solid [sep];',
      [listRow('%_wrapper')]: 'padding:0;',
      ...rowLabel,
      [`${at('top')},${at('dropLonely')}`]: 'border:0;',
    },
  }),
  // Grows to its full height, and then the folds open.
  VerticalRibbonsMenuButtonNSkin: skin({
    parts: inLink(el('div._bgWrapper', {}, el('div._ribbon'), el('div._fold._top'), el('div._fold._bottom')), face),
    params: {
      ...params(...texts, ...faces), pad: size('5px'), els: size('10'), bgDrop, trans: transition('background-color 0.2s ease 0s'),
      trans1: growing, trans1R: growing, trans2: transition('color 0.2s ease 0s'),
      trans3: transition('border-width 0.2s ease 0.2s'), ribbonShd: shadow('2px 0 2px 0 rgba(0, 0, 0, 0.2)'),
      elmOver: color(['bgh'], { mutate: { brightness: 0.7 } }), elmSelected: color(['bgs'], { mutate: { brightness: 0.7 } }), childrenSpacing: size(['pad']),
    },
    css: {
      ...root('cursor:pointer;padding-left:[pad];'),
      '%bg': 'position:relative;margin:0 [els];',
      '%label': 'position:relative;display:inline-block;padding:0 .5em;[fnt]  color:[txt];[trans2]',
      '%_bgWrapper': 'position:absolute;top:0;right:0;bottom:0;left:[pad];',
      '%_ribbon': 'background-color:transparent;position:absolute;top:[els];right:[els];bottom:[els];left:[els];[trans1R]',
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
}

/**
 * The separate prefixes are needed because some keys, such as
 * OverlineMenuButtonHorizontalMenuAdaptationSkin, are in both tables. Under one prefix the button
 * would silently replace the bar. The second prefix is also written out in button(), and the two
 * must be changed together, or the bars would name buttons that are not in this table.
 */
export const menuSkins: SkinTable = {
  ...under('wysiwyg.common.components.dropdownmenu.viewer.skins.', bars),
  ...under('wysiwyg.viewer.skins.dropmenubutton.', buttons),
}
