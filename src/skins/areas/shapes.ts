// Boxes in other shapes: speech bubbles, a circle, triangles.
import {
  color,
  el,
  radius,
  type SkinDefinition,
  type SkinTable,
  shadow,
  size,
  skin,
} from '../../componentsCore/skin-utils/format'
import { bg, brd, content, fill, shd } from '../shared/rules'
import { around, background, covers, placed } from './everyday'

/** A speech bubble. Its arrow sits on the side that the name tells. */
const bubble = (arrow: string, box: string, inner: string, params = {}): SkinDefinition =>
  skin({
    parts: [background, el('div._arrow'), content],
    params: { bg, brd, brw: size('6px'), rd: radius('0'), shd, ...params },
    css: {
      '%bg': `position:absolute;${box}border:[brw] solid [brd];background-color:[bg];[rd]  [shd]`,
      '%_arrow': `position:absolute;width:0;height:0;border:10px solid transparent;${arrow}`,
      '%inlineContent': `position:absolute;${inner}[rd]`,
    },
  })
/**
 * The arrow is a zero-size box with 10px borders, so it measures 20px each way, and a top margin
 * of -10px centres it on the 50% line. Only the border opposite to the named side is coloured: for
 * 'left' that is border-right-color, which makes a triangle pointing left. It fills the 10px that
 * the box leaves free on that side. The colour works only because bubble appends this text after
 * its transparent border shorthand.
 */
const sideBubble = (side: 'left' | 'right'): SkinDefinition => {
  const other = side === 'left' ? 'right' : 'left'
  return bubble(
    `${side}:-10px;top:50%;margin-top:-10px;border-${other}-color:[brd];`,
    `top:0;bottom:0;${other}:0;${side}:10px;`,
    `top:0;bottom:10px;${side}:-10px;${other}:0;`,
    { shd: shadow('0 1px 4px 2px rgba(0, 0, 0, 0.6)') },
  )
}

/**
 * The borders of 18px 23px 0 draw a downward triangle 46px wide and 18px high. It stands 5px above
 * the bottom and the box ends 23px above it, so the two meet exactly: 5 + 18 = 23. Change these
 * numbers together, or a gap or an overlap appears.
 */
const triangle = (side: 'left' | 'right'): SkinDefinition =>
  skin({
    parts: [background, el('div._arrow'), content],
    params: { bg, clr: color(['bg']) },
    css: {
      '%bg': 'position:absolute;top:0;right:0;bottom:23px;left:0;background-color:[bg];border:1px solid [bg];',
      '%_arrow':
        `position:absolute;bottom:5px;${side}:0;width:0;height:0;border:solid transparent;border-width:18px 23px 0;` +
        `border-top-color:[clr];`,
      '%inlineContent': `position:absolute;top:0;right:0;bottom:5px;left:0;${side === 'right' ? 'min-height:30px;min-width:25px;' : ''}`,
    },
  })

/**
 * BubbleLeftArea has its arrow underneath, 10% from the left, while BubbleAreaLeft has it on the
 * left side. In SandClockArea each quarter clips a 1000px by 500px triangle anchored at the corner
 * nearest the centre, so the slopes stay fixed at 1 to 2 and the colour reaches the outer edges of
 * areas up to 2000px by 1000px.
 */
export const shapedAreas: SkinTable = {
  BubbleArea: bubble(
    'bottom:-10px;left:50%;margin-left:-10px;border-top-color:[brd];',
    'top:0;right:0;bottom:10px;left:0;',
    'top:0;right:0;bottom:30px;left:0;',
  ),
  BubbleLeftArea: bubble(
    'bottom:-10px;left:10%;border-top-color:[brd];',
    'top:0;right:0;bottom:10px;left:0;',
    'top:0;right:0;bottom:30px;left:0;',
  ),
  BubbleAreaLeft: sideBubble('left'),
  BubbleAreaRight: sideBubble('right'),
  CircleArea: skin({
    parts: around(),
    params: { brw: size('3px'), brd, bg, shd },
    css: {
      '%bg': `border:[brw] solid [brd];background-color:[bg];border-radius:50%;[shd]${fill}`,
      [placed]: `${fill}border-radius:50%;`,
    },
  }),
  LeftTriangleArea: triangle('left'),
  RightTriangleArea: triangle('right'),
  SandClockArea: skin({
    parts: around(['tl', 'tr', 'bl', 'br'].map(corner => el(`b._${corner}`))),
    params: { bg },
    css: {
      '%_tl,%_tr,%_bl,%_br': 'position:absolute;width:50%;height:50%;overflow:hidden;',
      '%_tr': 'right:0;',
      '%_bl': 'bottom:0;',
      '%_br': 'right:0;bottom:0;',
      // Four triangles that meet in the middle
      '%_tl:after,%_tr:after,%_bl:after,%_br:after': 'content:"";position:absolute;border:0 solid transparent;',
      '%_tl:after': 'bottom:0;right:0;border-left-width:1000px;border-top:500px solid [bg];',
      '%_tr:after': 'bottom:0;left:0;border-right-width:1000px;border-top:500px solid [bg];',
      '%_bl:after': 'top:0;right:0;border-left-width:1000px;border-bottom:500px solid [bg];',
      '%_br:after': 'top:0;left:0;border-right-width:1000px;border-bottom:500px solid [bg];',
      ...covers,
    },
  }),
}
