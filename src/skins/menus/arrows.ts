// Menus of arrows. The first generation shares its drawings with the second.
import {
  color,
  type Exports,
  el,
  extend,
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
import { fill } from '../shared/rules'
import { listRow, over, selected } from '../shared/states'
import { barItems, dropList, fixedHeight, floatingList, menuLooks } from './otherParts'
import { at, barExports, face, inLink, label, params, root } from './parts'

/**
 * Defines horizontal menus whose buttons are shaped like arrows, pointing sideways or down. Each
 * bar skin lays out the items and the drop-down list, and names through its exports the button
 * skin that draws each item. The button skins colour their shapes separately from their text, so
 * each state has rules for both. Bars and buttons are then registered for two generations, which
 * differ in the names they use and share the same drawings.
 */
const earlierBars: SkinTable = {
  ArrowsMenuNSkin: skin({
    parts: [...barItems, dropList],
    params: { rdDrop: radius('3px') },
    css: { '%itemsContainer': 'overflow:hidden;', '%dropWrapper': floatingList, '%moreContainer': '[rdDrop]' },
    exports: barExports('dropmenubutton.ArrowsMenuButtonNSkin', fixedHeight),
  }),
  SeparateArrowDownMenuNSkin: skin({
    parts: [...barItems, dropList],
    params: { ...params('rd', 'pad'), bgDrop: color('color_11') },
    css: {
      // This rule applies to all elements of the page. Sites with this skin were designed with it.
      '*': 'box-sizing:border-box;',
      '%itemsContainer': 'position:relative;overflow:hidden;',
      '%dropWrapper': `${floatingList}width:min-content;`,
      '%moreContainer': 'margin:15px 0;background-color:[bgDrop];[rd]  padding:10px;',
      '%moreContainer > *': 'margin-top:10px;padding:0 [pad] !important;',
    },
    exports: barExports('dropmenubutton.SeparateArrowDownMenuButtonNSkin'),
  }),
  SeparatedArrowsMenuNSkin: skin({
    parts: [...barItems, el('div._deprect'), dropList],
    params: params('tdr'),
    css: {
      '%_deprect': `${fill}background:url([tdr]net.png) center center repeat;pointer-events:none;`,
      '%itemsContainer': 'overflow:hidden;background:transparent !important;',
      '%dropWrapper': floatingList,
    },
    exports: barExports('dropmenubutton.SeparatedArrowsMenuButtonNSkin', fixedHeight),
  }),
}

/**
 * Takes the layout of an earlier bar and points it at a button under the menubutton prefix. The
 * base may be undefined because it is looked up by key: a key that finds nothing gives a bar
 * without parts or css, not an error here, so rename keys in both tables together.
 */
const firstBar = (base: SkinDefinition | undefined, name: string, more: Exports = {}): SkinDefinition =>
  extend(base ?? skin({}), { exports: barExports(`menubutton.${name}`, more) })
/**
 * The fixed height goes to the same two bars as in the table above, those whose buttons are drawn
 * 40px high. The bar with arrows that point down has none, as its shape adapts to the height.
 */
const firstBars: SkinTable = {
  ArrowsMenuSkin: firstBar(earlierBars.ArrowsMenuNSkin, 'ArrowsMenuButtonSkin', fixedHeight),
  SeparateArrowDownMenuSkin: firstBar(earlierBars.SeparateArrowDownMenuNSkin, 'SeparateArrowDownMenuButtonSkin'),
  SeparatedArrowsMenuSkin: firstBar(earlierBars.SeparatedArrowsMenuNSkin, 'SeparatedArrowsMenuButtonSkin', fixedHeight),
}

/**
 * The body of an arrow fades its background, but its head and tail are made of borders and fade
 * border-color. That is why there are two transitions, and their durations must stay equal or the
 * parts of one arrow would change colour at different times.
 */
const arrowParams = {
  ...params('fnt', 'txt', 'txth', 'bg', 'bgh', 'bgs', 'pad'),
  trans1: transition('color 0.5s ease 0s, background 0.5s ease 0s'),
  trans3: transition('color 0.5s ease 0s, border-color 0.5s ease 0s'),
}
/**
 * Recolours both ends of an arrow for one state. The head is a coloured left border, while the
 * tail is coloured on the other three sides and its clear left border forms the notch. In the
 * tail, border-color must come first because it sets all four sides; after it, the left one is
 * cleared again. With over and 'bgh', the head gets border-left-color:[bgh].
 */
const headAndTail = (state: (part: string) => string, value: string): Rules => ({
  [state('%_arrowHead')]: `border-left-color:[${value}];`,
  [state('%_arrowTail')]: `border-color:[${value}];border-left-color:transparent;`,
})
/** In the list, each arrow has its own line, and all are equally wide. */
const arrowRows: Rules = { [listRow()]: 'display:block;width:auto !important;white-space:nowrap;' }

/**
 * Head and tail are empty boxes made of borders: 20px above and below give the height of 40px, and
 * 10px on each side a width of 20px. The head lies wholly outside the right edge, with its tip
 * 10px out. The tail starts 10px before the left edge, and its notch ends at that edge. With the
 * left margin of 11px and no [pad], a tip thus stops 1px short of the next notch. The first button
 * has no tail and the last no head.
 */
const arrows = skin({
  parts: inLink(el('div._arrowHead'), el('div._arrowTail'), face),
  params: arrowParams,
  css: {
    ...root(
      'cursor:pointer;padding:0 15px;background:[bg];[fnt]  color:[txt];[trans1]  width:auto !important;' +
        'height:40px !important;min-height:40px !important;line-height:40px !important;margin:0 [pad] 0 11px;' +
        'text-align:left;',
    ),
    '%_arrowHead':
      'border:20px solid transparent;border-left-color:[bg];border-left-width:10px;border-right-width:10px;' +
      'position:absolute;top:0;right:-20px;[trans3]',
    '%_arrowTail':
      'border:20px solid [bg];border-left-color:transparent;border-left-width:10px;border-right-width:10px;' +
      'position:absolute;top:0;left:-10px;[trans3]',
    [at('left')]: 'margin-left:-5px;border-radius:3px 0 0 3px;',
    [at('left', '%_arrowTail')]: 'display:none;',
    [at('right')]: 'border-radius:0 3px 3px 0;',
    [at('right', '%_arrowHead')]: 'display:none;',
    '%label': 'display:inline-block;height:40px !important;line-height:40px !important;position:relative;',
    [over()]: 'background:[bgh];color:[txth];',
    ...headAndTail(over, 'bgh'),
    [selected()]: 'background:[bgs];color:#f00;',
    ...headAndTail(selected, 'bgs'),
    ...arrowRows,
  },
  exports: fixedHeight,
})

/** A box that ends in a wide point, 35 pixels high. */
const pointingDown =
  'clip-path:polygon(0 0, 100% 0, 100% calc(100% - 35px), 50% 100%, 0 calc(100% - 35px));background-color:[bg];[trans]'
/**
 * The shape is a layer of its own before the text, so the clip path cuts only the background and
 * never the label. The label is positioned to be painted above that layer. In a button 100px high,
 * the sides end at 65px and the point reaches 100px. Rows of the list hide the layer, and with it
 * the background colours of all states.
 */
const arrowDown = skin({
  parts: inLink(el('div._wrapper'), face),
  params: params('pad', 'fnt', 'txt', 'txth', 'txts', 'bg', 'bgh', 'bgs', 'trans', 'trans2'),
  css: {
    ...root('margin:0 [pad];'),
    '%_wrapper': `${fill}${pointingDown}`,
    '%bg': 'width:100%;height:100%;padding:0 75px;',
    '%label': 'display:inline-block;padding:0 10px;[fnt]  color:[txt];[trans2]  position:relative;',
    [at('left')]: 'padding-left:0;',
    [at('right')]: 'padding-right:0;',
    [over('%_wrapper')]: 'background-color:[bgh];',
    [over('%label')]: 'color:[txth];',
    [selected('%_wrapper')]: 'background-color:[bgs];',
    [selected('%label')]: 'color:[txts];',
    [listRow('%_wrapper')]: 'display:none;',
    [listRow('%bg')]: 'padding:0;',
  },
})

/**
 * Here the width of the points is a parameter. The tail's box is twice as wide, computed from brw:
 * at 10px it is 20px, half outside the button for the notch and half over its edge. The right
 * margin is also brw, which makes room for the head. The transitions must come after the spread of
 * arrowParams, or its slower ones would win. The borders of 20px above and below stay fixed, to
 * match the label's height of 40px.
 */
const separatedArrows = skin({
  parts: inLink(el('div._head', {}, el('div._arrowHead')), el('div._tail', {}, el('div._arrowTail')), label),
  params: {
    ...arrowParams,
    txts: solidColor('color_15'),
    shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
    brw: size('10px'),
    brwA: size(['brw'], { mutate: { multiply: 2 } }),
    trans1: transition('color 0.4s ease 0s, background 0.4s ease 0s'),
    trans3: transition('color 0.4s ease 0s, border-color 0.4s ease 0s'),
  },
  css: {
    ...root('cursor:pointer;background:[bg];[fnt]  color:[txt];[trans1]  margin:0 [brw] 0 [pad] !important;[shd]'),
    '%_head': 'position:absolute;top:0;bottom:0;right:calc(-1 * [brw]);width:[brw];',
    '%_arrowHead':
      'border:20px solid transparent;border-left-color:[bg];border-left-width:[brw];border-right-width:[brw];[trans3]',
    '%_tail': 'position:absolute;top:0;bottom:0;left:calc(-1 * [brw]);width:[brwA];',
    '%_arrowTail':
      'border:20px solid [bg];border-left-color:transparent;border-left-width:[brw];border-right-width:[brw];[trans3]',
    [at('left')]: 'border-top-right-radius:0;border-bottom-right-radius:0;margin-left:-5px;',
    [at('left', '%_tail')]: 'display:none;',
    [at('right')]: 'border-top-left-radius:0;border-bottom-left-radius:0;',
    [at('right', '%_head')]: 'display:none;',
    '%label':
      'display:inline-block;height:40px !important;line-height:40px !important;position:relative;padding:0 15px;',
    [over()]: 'background:[bgh];color:[txth];',
    ...headAndTail(over, 'bgh'),
    [selected()]: 'background:[bgs];color:[txts];',
    ...headAndTail(selected, 'bgs'),
    ...arrowRows,
  },
  exports: fixedHeight,
})

/**
 * Each key under the buttons has to equal the last part of the name that a bar exports:
 * 'dropmenubutton.ArrowsMenuButtonNSkin' belongs to buttons, 'menubutton.ArrowsMenuButtonSkin' to
 * firstButtons. Rename both ends together.
 */
export const arrowMenuSkins: SkinTable = menuLooks({
  earlierBars,
  firstBars,
  buttons: {
    ArrowsMenuButtonNSkin: arrows,
    SeparateArrowDownMenuButtonNSkin: arrowDown,
    SeparatedArrowsMenuButtonNSkin: separatedArrows,
  },
  firstButtons: {
    ArrowsMenuButtonSkin: arrows,
    SeparateArrowDownMenuButtonSkin: arrowDown,
    SeparatedArrowsMenuButtonSkin: separatedArrows,
  },
})
