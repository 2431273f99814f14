// Lines with arrows, teeth, notches and shadows. They don't use pictures of the theme, because a line would be
// invisible without them.
import { el, type SkinDefinition, type SkinTable, size, skin } from '../../componentsCore/skin-utils/format'
import { brd, fill, tdr, under } from '../shared/rules'
import { knobs, line, noWidth } from './everyday'

/**
 * Draws the rarer lines with borders and gradients, first the horizontal ones and then the
 * vertical ones. Some helpers return whole skins, while `hairline`, `notch` and `cast` return only
 * css text, which `drawn` and `drawnDown` put on a box of fixed size. The drawing sits in the
 * middle of that box, so the size of a box and the look in it belong together. Both tables use
 * short names and are joined under one prefix at the end.
 */
const arrow = (side: 'left' | 'right'): SkinDefinition =>
  skin({
    parts: [el('div#line', {}, el('div._arr'))],
    params: { brd },
    css: {
      '%': 'box-sizing:border-box;border-top:1px solid [brd];position:absolute;top:0;height:0;',
      '%_arr':
        `position:absolute;${side}:-5px;bottom:0;border-top:5px solid transparent;` +
        `border-bottom:5px solid transparent;border-${side === 'left' ? 'right' : 'left'}:10px solid [brd];`,
    },
  })

/**
 * The upper stroke is only its border, since its height is forced to 0. `twoStrokes(4, 5)` is thus
 * 1 + 4 + 5 = 10px high, and `twoStrokes(3, 1)` 5px.
 */
const twoStrokes = (gap: number, lower: number): SkinDefinition =>
  skin({
    parts: [el('div#line', {}, el('div._top'), el('div._bottom')), el('div._xxx')],
    params: { tdr },
    css: {
      '%_top': `border-bottom:1px solid #f00;margin:0 0 ${gap}px 0;height:0 !important;min-height:0 !important;`,
      '%_bottom': `border-bottom:${lower}px solid #f00;`,
      '%_xxx': `${fill}background:url([tdr]net.png) center center repeat;`,
    },
    exports: { minH: 30 },
  })

/** One pixel in the middle of its box, fading out towards both ends. */
const hairline = (isVertical: boolean, end: number, tint = '0, 0, 0, 0.35', shift = 0): string => {
  // A shift of 1 or -1 puts a second line right beside the first, as each is one pixel thick.
  const middle = `calc(50% + ${shift}px)`
  // The place comes before the slash and the size after it, both with the horizontal value first.
  const place = isVertical ? `${middle} 0 / 1px 100%` : `0 ${middle} / 100% 1px`
  // With an end of 30 on a length of 200px, the colour is full from 30px to 170px. A line shorter
  // than both ends together has no such stretch.
  const colors = `transparent, rgba(${tint}) ${end}px, rgba(${tint}) calc(100% - ${end}px), transparent`
  // There is no property and no semicolon here, so that `notch` can join two of these with a
  // comma. The first, the dark one, is painted on top.
  return `linear-gradient(to ${isVertical ? 'bottom' : 'right'}, ${colors}) ${place} no-repeat`
}
/** A dark line and a light one beside it, before it or behind. */
const notch = (isVertical: boolean, side: -1 | 1): string =>
  `background:${hairline(isVertical, 30)}, ${hairline(isVertical, 30, '255, 255, 255, 0.6', side)};`
/** As if a sheet stood on the line: half an ellipse that begins in the middle of the box. */
const cast = (middle: string, half: string): string =>
  `background:radial-gradient(farthest-side at ${middle}, rgba(0, 0, 0, 0.3), transparent) ${half} no-repeat;`

/**
 * `look` must be whole declarations, as it is put right behind the height.
 */
const drawn = (height: number, look: string): SkinDefinition =>
  skin({
    parts: [el('div#cont', {}, line)],
    css: { '%cont': 'width:100%;overflow:hidden;position:relative;', '%line': `height:${height}px;${look}` },
  })

const zigzag = (angle: number, isFlipped: boolean): SkinDefinition => {
  // Both stops are at the same place, so the edge is sharp. On a tile of 10px the gradient is
  // about 14.1px long at 45 degrees, and the colour fills just the corner beyond 10px. The
  // opposite angle fills the neighbouring corner, and together they make a tooth.
  const slope = (degrees: number): string =>
    `linear-gradient(${degrees}deg, transparent [zigzagsize], [brd] [zigzagsize])`
  // The array is made anew in each call, so `reverse`, which works in place, can't disturb another
  // skin.
  const parts = [el('div._filler'), el('div#line._zigzag')]
  // The percentages need the fixed height of the root. At 10px the filler takes 0 to 5px and the
  // teeth 5 to 15px. Flipped, the teeth come first and move up to -5 to 5px, and the filler moves
  // from 10px up to 5px. Either way the filler meets the full side of the teeth.
  return skin({
    parts: isFlipped ? parts.reverse() : parts,
    params: { zigzagsize: size('10px'), brd },
    css: {
      '%': 'height:[zigzagsize];',
      '%_zigzag':
        `width:100%;${isFlipped ? 'position:relative;top:-50%;' : ''}height:[zigzagsize];` +
        `background-image:${slope(angle)}, ${slope(-angle)};background-size:[zigzagsize] [zigzagsize];` +
        `background-repeat:repeat-x;background-position:50% 50%;`,
      '%_filler': `width:100%;${isFlipped ? 'position:relative;bottom:50%;' : ''}height:50%;background-color:[brd];`,
    },
  })
}

/**
 * The minimum of 90px in `FadeLine` is twice its fading end of 45px. The shadow lines fill one
 * half of 29px, and their ellipse is centred on the edge between the halves.
 */
const horizontal: SkinTable = {
  ArrowLine: arrow('left'),
  ArrowRightLine: arrow('right'),
  DoubleLine2: twoStrokes(4, 5),
  DoubleLine3: twoStrokes(3, 1),
  FadeLine: skin({
    parts: [el('div#cont', {}, el('div#line', {}, el('div._left._ln'), el('div._center._ln'), el('div._right._ln')))],
    css: {
      '%': 'height:29px !important;min-height:29px !important;max-height:29px !important;',
      '%cont': 'width:100%;overflow:hidden;position:relative;',
      '%line': `height:29px;min-height:29px;min-width:90px !important;background:${hairline(false, 45)};`,
    },
  }),
  FadeNotchBottomLine: drawn(30, notch(false, 1)),
  FadeNotchTopLine: drawn(30, notch(false, -1)),
  FiveGridLine: knobs(false),
  IronLine: skin({
    parts: [line],
    params: { lnw: size('6px'), clr: brd },
    css: {
      '%line':
        'min-height:2px;height:[lnw];border-radius:7px;background-color:[clr];' +
        'box-shadow:0 1px 0 rgba(255, 255, 255, 0.1), inset 0 1px 0 rgba(0, 0, 0, 0.25);',
    },
  }),
  NotchDashedLine: skin({
    parts: [line],
    css: {
      '%line':
        'border-bottom:1px dashed rgba(255, 255, 255, 0.5);border-top:1px dashed rgba(0, 0, 0, 0.35);height:0 !important;',
    },
  }),
  NotchLine: skin({
    parts: [line],
    css: {
      '%line':
        'border-bottom:1px solid rgba(255, 255, 255, 0.35);border-top:1px solid rgba(0, 0, 0, 0.35);height:0 !important;',
    },
  }),
  ShadowBottomLine: drawn(29, cast('50% 0', '0 100% / 100% 50%')),
  ShadowTopLine: drawn(29, cast('50% 100%', '0 0 / 100% 50%')),
  SloppyLine: skin({
    parts: [line],
    css: { '%line': 'border-top:1px solid rgba(0, 0, 0, 0.35);height:2px;min-height:2px;' },
  }),
  ZigzagLineFlipSkin: zigzag(135, true),
  ZigzagLineSkin: zigzag(45, false),
}

/**
 * A triangle of borders points away from its coloured side, so the arrow at the top colours its
 * bottom border.
 */
const verticalArrow = (end: 'top' | 'bottom'): SkinDefinition =>
  skin({
    parts: [el('div#line', {}, el('div._arr'))],
    params: { brd },
    css: {
      '%': `border-left:1px solid [brd];${noWidth}`,
      '%_arr':
        `left:-5px;${end}:-2px;border-right:5px solid transparent;border-left:5px solid transparent;` +
        `border-${end === 'top' ? 'bottom' : 'top'}:10px solid [brd];position:absolute;`,
    },
  })
/**
 * Without any width the two borders touch, dark on the left and light on the right. `light` is the
 * opacity of the light one.
 */
const verticalNotch = (kind: 'solid' | 'dashed', light: number): SkinDefinition =>
  skin({
    parts: [line],
    params: { lnw: size('1px') },
    css: {
      '%': `border-right:[lnw] ${kind} rgba(255, 255, 255, ${light});border-left:[lnw] ${kind} rgba(0, 0, 0, 0.35);${noWidth}`,
    },
  })
/**
 * `place` sets the width and the side and must end with a semicolon, because `look` follows
 * directly.
 */
const drawnDown = (place: string, look: string): SkinDefinition =>
  skin({ parts: [line], css: { '%line': `position:absolute;top:0;bottom:0;${place}${look}` } })

/**
 * The shadow boxes are 29px wide and begin at -14px, so their middle, where the shadow starts, is
 * at 0.5px, next to the component's left edge. In the double line the margin is -3 - 2 = -5px by
 * default.
 */
const vertical: SkinTable = {
  VerticalArrowLine: verticalArrow('bottom'),
  VerticalArrowLineTop: verticalArrow('top'),
  VerticalDoubleLine: skin({
    parts: [line],
    params: { dst: size('5px'), lnw1: size('3px'), brd, mrg1: size(['lnw1']), lnw2: size('1px') },
    css: {
      '%': 'width:[dst] !important;min-width:[dst] !important;',
      '%line':
        'border-left:[lnw1] solid [brd];margin-left:calc((-1 * [mrg1]) - 2px);border-right:[lnw2] solid [brd];' +
        'width:100%;height:100%;',
    },
  }),
  VerticalFadeNotchLeftLine: drawnDown('width:30px;right:0;', notch(true, -1)),
  VerticalFadeNotchRightLine: drawnDown('width:30px;', notch(true, 1)),
  VerticalIronLine: skin({
    parts: [line],
    params: { lnw: size('6px'), clr: brd },
    css: {
      '%line':
        'box-shadow:inset 1px 1px 1px 1px rgba(0, 0, 0, 0.25), 1px 1px 0 0 rgba(255, 255, 255, 0.1);' +
        'min-width:2px;width:[lnw];border-radius:7px;background-color:[clr];position:absolute;top:0;bottom:0;',
    },
  }),
  VerticalNotchDashedLine: verticalNotch('dashed', 0.5),
  VerticalNotchLine: verticalNotch('solid', 0.35),
  VerticalShadowLeftLine: drawnDown('left:-14px;width:29px;', cast('100% 50%', '0 0 / 50% 100%')),
  VerticalShadowRightLine: drawnDown('left:-14px;width:29px;', cast('0 50%', '100% 0 / 50% 100%')),
  VerticalSloopyLine: skin({
    parts: [line],
    css: {
      '%': 'background:linear-gradient(rgba(0, 0, 0, 0.35), rgba(0, 0, 0, 0.35)) 50% 0 / 1px 100% no-repeat;width:3px;min-width:3px;',
    },
  }),
}

/**
 * The vertical names all begin with `Vertical` and the others don't, so neither table overwrites
 * the other.
 */
export const otherLineSkins: SkinTable = under('wysiwyg.viewer.skins.line.', { ...horizontal, ...vertical })
