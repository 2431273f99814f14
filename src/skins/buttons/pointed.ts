// Buttons with slanted ends. The triangles are boxes without a size, of whose wide borders only one has a colour. The
// frame around them cuts them off.
import {
  color,
  el,
  font,
  type Rules,
  type SkinDefinition,
  type SkinTable,
  size,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'
import { fill } from '../shared/rules'
import { anyHover, disabled, enabled, flexible, hover } from '../shared/states'

/**
 * Draws arrows, ribbons and a toothed edge from CSS borders. The functions take the side an end
 * lies on and return elements, rules or a whole skin, so that left and right come from the same
 * code. A ribbon's end needs three things that belong together: its elements, the rules that shape
 * them and the rules that recolour them on hover. The colour sits in a border instead of a
 * background, so a state that changes the button's colour has to change exactly the border that
 * shows.
 */
type Side = 'left' | 'right'
/**
 * Used to pin a piece to the edge across from its tip: the body of arrow('right') runs from left:0
 * to right:50px.
 */
const opposite = { left: 'right', right: 'left' } as const

/**
 * In the arrows and ribbons this part comes last, so that the positioned label is painted over the
 * coloured pieces before it.
 */
const link = el('a#link', {}, el('span#label'))

/**
 * Two triangles of 50 by 50 pixels meet on the middle line and form a tip 100 pixels high. A lower
 * button cuts them off: at 40 pixels, the slant takes up just the last 20 of the 50 pixels, and
 * the end is blunt. The hover rules of the triangles stand before the rules that draw them, and
 * !important lets them win all the same.
 */
const arrow = (side: Side, disabledTip: string): SkinDefinition =>
  skin({
    parts: [el('div._arr._top'), el('div._arr._bottom'), el('div._bg'), link],
    params: {
      bgh: color('color_18'),
      txth: solidColor('color_15'),
      bg: color('color_17'),
      fnt: font('font_5'),
      txt: solidColor('color_15'),
      bgd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
      brdd: color(disabledTip),
      brw: size('0'),
    },
    css: {
      ...flexible(),
      '%': 'overflow:hidden;',
      [enabled]: 'cursor:pointer;',
      [hover('%_bg')]: 'background:[bgh];',
      [hover('%label')]: 'color:[txth];',
      [hover('%_top')]: 'border-bottom-color:[bgh] !important;',
      [hover('%_bottom')]: 'border-top-color:[bgh] !important;',
      '%_bg': `background:[bg];position:absolute;top:0;bottom:0;${side}:50px;${opposite[side]}:0;`,
      '%link': fill,
      '%label': '[fnt]  color:[txt];display:inline-block;position:relative;white-space:nowrap;',
      '%_top,%_bottom': `border-${opposite[side]}:0;border-${side}:50px solid transparent;position:absolute;${side}:0;`,
      '%[data-state~="mobile"] %_top,%[data-state~="mobile"] %_bottom': `${side}:1px;`,
      '%_top': 'border-bottom:50px solid [bg];bottom:50%;',
      '%[data-state~="mobile"] %_top': 'transform:scale(1.01);',
      '%_bottom': 'border-top:50px solid [bg];top:50%;',
      [disabled('%_bg')]: 'background:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
      [disabled('%_top')]: 'border-bottom-color:[brdd];',
      [disabled('%_bottom')]: 'border-top-color:[brdd];',
    },
    exports: side === 'right' ? { maxH: 100 } : {},
  })

/** One end of a ribbon: the upper and the lower half of a notch, or a point. */
const notch = (side: Side) => [
  el(`div._container._top._${side}`, {}, el('div._ribbon')),
  el(`div._container._bottom._${side}`, {}, el('div._ribbon')),
]
/**
 * One container for the full height, where the notch has two for half of it. The halves of the
 * point are the :before and :after of its ribbon.
 */
const point = (side: Side) => [el(`div._container._${side}`, {}, el('div._ribbon'))]

/** Triangles that leave a notch open towards their side. The coloured border carries the colour in each state. */
const notchBorders = {
  left: { top: ['0 500px 500px 0', 'right'], bottom: ['0 0 500px 500px', 'bottom'] },
  right: { top: ['500px 500px 0 0', 'top'], bottom: ['500px 0 0 500px', 'left'] },
} as const

/**
 * For left and top this gives "%_top%_left %_ribbon" the widths 0 500px 500px 0 and colours the
 * right border: a triangle that is widest at the upper edge and recedes towards the middle. The
 * border-color shorthand has to come first, as it would reset the coloured side.
 */
const notchRules = (side: Side): Rules =>
  Object.fromEntries(
    (['top', 'bottom'] as const).map(half => {
      // The widths go top, right, bottom, left. The coloured side has to be one of the two that
      // are 500px wide, or nothing shows.
      const [width, coloured] = notchBorders[side][half]
      return [
        `%_${half}%_${side} %_ribbon`,
        `${half}:0;border-color:transparent;border-${coloured}-color:[bg];border-width:${width};`,
      ]
    }),
  )
/**
 * Takes the coloured side from the same table as the shape. Colouring the other wide border
 * instead would fill the notch.
 */
const notchHover = (side: Side): Rules =>
  Object.fromEntries(
    (['top', 'bottom'] as const).map(half => [
      anyHover(`%_${half}%_${side} %_ribbon`),
      `border-${notchBorders[side][half][1]}-color:[bgh];`,
    ]),
  )

/** Two trapezoids that meet on the middle line. */
const pointRules = (side: Side): Rules => {
  // The order matters: the border shorthand resets all four sides, then one side gets its width,
  // and the rules below add the coloured border. The transparent 500px at the side cut the
  // coloured one at 45 degrees, so 20 pixels from the middle line the edge lies 20 pixels further
  // in. Without content, the pseudo-elements wouldn't exist.
  const piece = `position:absolute;content:"";overflow:hidden;${side}:0;width:100%;border:0 solid transparent;border-${side}-width:500px;`
  return {
    [`%_${side}`]: `height:100%;${side === 'right' ? 'left:120%;' : ''}`,
    [`%_${side} %_ribbon`]: 'width:100%;height:100%;border:0;',
    [`%_${side} %_ribbon:before`]: `${piece}border-top:500px solid [bg];top:50%;`,
    [`%_${side} %_ribbon:after`]: `${piece}border-bottom:500px solid [bg];bottom:50%;`,
  }
}
/**
 * Before is the lower half and shows its top border; after is the upper half and shows its bottom
 * border.
 */
const pointHover = (side: Side): Rules => ({
  [anyHover(`%_${side} %_ribbon:before`)]: 'border-top-color:[bgh];',
  [anyHover(`%_${side} %_ribbon:after`)]: 'border-bottom-color:[bgh];',
})

/**
 * Shared by fork and band, which have no rules for a disabled state and so no colours for one.
 */
const ribbonParams = {
  bg: color('color_17'),
  fnt: font('font_5'),
  txt: solidColor('color_15'),
  txth: solidColor('color_15'),
  bgh: color('color_18'),
}
/**
 * Needs fnt, txt and txth from the values above.
 */
const ribbonText: Rules = {
  '%link': `${fill}overflow:hidden;height:100%;cursor:pointer;`,
  '%label': '[fnt]  color:[txt];white-space:nowrap;display:inline-block;position:relative;',
  [anyHover('%label')]: 'color:[txth];',
}

/** One half is solid, the other ends in a notch. */
const fork = (side: Side): SkinDefinition =>
  skin({
    parts: [el('div._wrapper', {}, ...notch(side)), link],
    params: ribbonParams,
    css: {
      ...flexible(),
      '%_wrapper': `position:absolute;top:0;bottom:0;${opposite[side]}:0;width:50%;background-color:[bg];`,
      '%_container': `position:absolute;height:50%;overflow:hidden;width:100%;${opposite[side]}:100%;`,
      '%_bottom': 'bottom:0;',
      '%_ribbon': `position:absolute;width:0;height:0;${side}:0;border-style:solid;`,
      ...notchRules(side),
      ...ribbonText,
      ...notchHover(side),
      [anyHover('%_wrapper')]: 'background-color:[bgh];',
    },
  })

/** Both ends are cut; a solid band joins them. */
const band = (left: 'notch' | 'point', right: 'notch' | 'point'): SkinDefinition => {
  const ends = { left, right }
  // Picks the rules of both ends by their shape: for band('point', 'notch') it calls the point's
  // function with 'left' and the notch's with 'right'. It runs once for the shapes and once for
  // the hover colours.
  const each = (rules: Record<'notch' | 'point', (side: Side) => Rules>): Rules => ({
    ...rules[ends.left]('left'),
    ...rules[ends.right]('right'),
  })
  // Percentages inside the wrapper count from half the button. At 200 pixels the wrapper is 100
  // wide: the left end covers 0 to 80, the filler 80 to 120 and the right end 120 to 200. Changing
  // one of these numbers opens a gap or an overlap.
  const pieces = { notch, point }
  return skin({
    parts: [el('div._wrapper', {}, ...pieces[left]('left'), ...pieces[right]('right'), el('div._filler')), link],
    params: ribbonParams,
    css: {
      ...flexible(),
      '%_wrapper': `${fill}width:50%;`,
      '%_container': 'position:absolute;height:50%;overflow:hidden;width:80%;',
      '%_right': 'left:120%;',
      '%_bottom': 'bottom:0;',
      '%_ribbon': 'position:absolute;width:0;height:0;border-style:solid;',
      '%_right %_ribbon': 'right:0;',
      ...each({ notch: notchRules, point: pointRules }),
      '%_filler': 'position:absolute;background-color:[bg];width:40%;height:100%;left:80%;',
      ...ribbonText,
      ...each({ notch: notchHover, point: pointHover }),
      [anyHover('%_filler')]: 'background-color:[bgh];',
    },
  })
}

/**
 * In RibbonButton a tooth is a box of 10 by 10 pixels made of borders, and the tail is 5 wide, so
 * its left half shows. The first tooth is moved up by 5, which leaves 175 of the 180 pixels,
 * enough for the maximum of 170. The teeth's colours clr, clrh and clrd are derived from bg, bgh
 * and bgd, so they follow the body unless they are set themselves.
 */
export const pointedButtonSkins: SkinTable = {
  'wysiwyg.viewer.skins.button.ButtonArrow': arrow('right', 'color_18'),
  'wysiwyg.viewer.skins.button.ButtonArrowLeft': arrow('left', 'color_17'),
  'wysiwyg.viewer.skins.button.ButtonDoubleArrowLeft': band('point', 'notch'),
  'wysiwyg.viewer.skins.button.ButtonDoubleArrowRight': band('notch', 'point'),
  'wysiwyg.viewer.skins.button.ButtonForkedLeft': fork('left'),
  'wysiwyg.viewer.skins.button.ButtonForkedRight': fork('right'),
  'wysiwyg.viewer.skins.button.ButtonSandclock': band('notch', 'notch'),
  // The edge has eighteen teeth of ten pixels, so the button can't be taller than 180 pixels.
  'wysiwyg.viewer.skins.button.RibbonButton': skin({
    parts: [link, el('div._tail', {}, ...Array.from({ length: 18 }, () => el('div._tri')))],
    params: {
      bg: color('color_17'),
      bgh: color('color_18'),
      txth: solidColor('color_15'),
      clrh: color(['bgh']),
      brw: size('0'),
      fnt: font('font_5'),
      txt: solidColor('color_15'),
      clr: color(['bg']),
      bgd: color('#CCCCCC'),
      txtd: solidColor('#FFFFFF'),
      clrd: color(['bgd']),
    },
    css: {
      ...flexible('width:calc(100% - 5px);'),
      '%link': 'background-color:[bg];position:absolute;top:0;right:5px;bottom:0;left:0;',
      [enabled]: 'cursor:pointer;max-height:170px !important;',
      [hover('%link')]: 'background-color:[bgh];',
      [hover('%label')]: 'color:[txth];',
      [hover('%_tri')]: 'border-left-color:[clrh];',
      '%label':
        '[fnt]  color:[txt];display:inline-block;max-height:170px !important;padding:5px 10px;white-space:nowrap;',
      '%_tail': 'overflow:hidden;width:5px;position:absolute;top:0;right:0;bottom:0;left:auto;',
      '%_tri': 'border:solid 5px transparent;border-left-color:[clr];',
      '%_tri:first-child': 'margin-top:-5px;',
      [disabled('%link')]: 'background-color:[bgd];',
      [disabled('%label')]: 'color:[txtd];',
      [disabled('%_tri')]: 'border-left-color:[clrd];',
    },
    exports: { maxH: 170 },
  }),
}
