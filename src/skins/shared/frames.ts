// Frames that boxes, photos, pages and strips share: shadows under their edges, tape, iron, rough hand-drawn lines.
import { color, el, type Rules, type SkinNode, size } from '../../componentsCore/skin-utils/format'
import { brd, fill } from './rules'

export interface Decoration {
  parts: SkinNode[]
  css: Rules
}

/**
 * Pieces that reach out of the frame that they decorate. Contained like this, they count as paint for the browser:
 * otherwise a frame at the edge would make the page wider, and a tablet would show all of it smaller.
 */
export const reachingOut = ({ parts, css }: Decoration): Decoration => ({
  parts: [el('div._out', {}, ...parts)],
  css: { '%_out': `${fill}contain:layout;pointer-events:none;`, ...css },
})

/** Two soft shadows under the lower corners, as if the edge were lifted. */
export const liftedShadow = reachingOut({
  parts: [el('div._left._shd'), el('div._right._shd')],
  css: {
    '%_shd':
      'position:absolute;bottom:-26px;width:165px;height:26px;' +
      'background:url([tdr]liftedshadow_medium.png) no-repeat;pointer-events:none;',
    '%_left': 'left:-20px;background-position:0 0;',
    '%_right': 'right:-20px;background-position:100% 0;',
  },
})

/** A shadow behind one edge, in three pieces: the middle one stretches. */
export function shadowPieces(edge: 'top' | 'bottom'): Decoration {
  const name = (side: string): string => `_${side}${edge === 'top' ? 'Top' : 'Bottom'}`
  return reachingOut({
    parts: ['left', 'center', 'right'].map(side => el(`div._shadow.${name(side)}`)),
    css: {
      '%_shadow':
        `position:absolute;top:-15px;bottom:-15px;background-image:url([tdr]shd${edge}.png);` +
        `background-repeat:no-repeat;pointer-events:none;`,
      [`%${name('left')}`]: `left:-15px;background-position:left ${edge};width:50px;`,
      [`%${name('right')}`]: `right:-15px;background-position:right ${edge};width:50px;`,
      [`%${name('center')}`]: `right:35px;left:35px;background-position:center ${edge};`,
    },
  })
}

/** Strips of a drawn line: across at top and bottom of one element, down at the sides of the other. */
export const roughEdges = (horizontal: string, vertical: string, width: number, outside: number): Rules => {
  const across = `position:absolute;content:"";left:0;right:0;height:${width}px;background:url([tdr]sloppyhoriz.png) repeat-x;`
  const down = `position:absolute;content:"";top:0;bottom:0;width:${width}px;background:url([tdr]sloppyvertical.png) repeat-y;`
  return {
    [`${horizontal}:before`]: `${across}top:-${outside}px;`,
    [`${horizontal}:after`]: `${across}bottom:-${outside}px;`,
    [`${vertical}:before`]: `${down}left:-${outside}px;`,
    [`${vertical}:after`]: `${down}right:-${outside}px;`,
  }
}

/** Shadows behind the four corners of a print. */
export const cornerShadows = reachingOut({
  parts: ['TL', 'TR', 'BL', 'BR'].map(corner => el(`div._shadowImg${corner}._bgShadow`)),
  css: {
    '%_bgShadow':
      'position:absolute;background-image:url([tdr]shadow_photo.png);background-repeat:no-repeat;width:168px;height:154px;',
    '%_shadowImgTL': 'background-position:0 0;left:-13px;top:-16px;',
    '%_shadowImgTR': 'background-position:100% 0;right:-15px;top:-16px;',
    '%_shadowImgBL': 'background-position:0 100%;left:-14px;bottom:-14px;',
    '%_shadowImgBR': 'background-position:100% 100%;right:-16px;bottom:-14px;',
  },
})

/** The screws near the corners of iron frames. */
export const ironScrews: Decoration = {
  parts: ['TL', 'TR', 'BL', 'BR'].map(corner => el(`div._screw${corner}._screw`)),
  css: {
    '%_screw': 'position:absolute;width:15px;height:15px;background:url([tdr]skrew.png) no-repeat;',
    '%_screwTL': 'top:5px;left:5px;',
    '%_screwTR': 'top:5px;right:5px;',
    '%_screwBL': 'bottom:5px;left:5px;',
    '%_screwBR': 'bottom:5px;right:5px;',
  },
}
/** The same for smaller frames, at any distance from the corners. */
export const screws = (distance: string, bottom = distance): Rules => ({
  '%_screw': 'display:inline-block;background:url([tdr]skrew.png) no-repeat;width:15px;height:15px;position:absolute;',
  '%_screw-tl': `top:${distance};left:${distance};`,
  '%_screw-tr': `top:${distance};right:${distance};`,
  '%_screw-bl': `bottom:${bottom};left:${distance};`,
  '%_screw-br': `bottom:${bottom};right:${distance};`,
})
export const ironGlow =
  'inset 0 0 6px 0 rgba(255, 255, 255, 0.59), inset 0 1px 0 0 rgba(255, 255, 255, 0.92), inset 0 0 5px 0 rgba(255, 255, 255, 0.2)'

/** Strips of tape. `names` are the suffixes that the pieces carry. */
export const tape = {
  top: (name: string): Decoration =>
    reachingOut({
      parts: [el(`div.${name}`)],
      css: {
        [`%${name}`]:
          'position:absolute;top:-43px;left:50%;margin-left:-21px;width:42px;height:86px;' +
          'background:url([tdr]scotchvertical.png) no-repeat;',
      },
    }),
  topAndBottom: (top: string, bottom: string): Decoration =>
    reachingOut({
      parts: [el(`div.${top}`), el(`div.${bottom}`)],
      css: {
        [`%${top}`]:
          'position:absolute;top:-20px;left:50%;margin-left:-39px;width:78px;height:40px;' +
          'background:url([tdr]scotcht.png) no-repeat;',
        [`%${bottom}`]:
          'position:absolute;bottom:-20px;left:50%;margin-left:-50px;width:100px;height:48px;' +
          'background:url([tdr]scotchb.png) no-repeat;',
      },
    }),
  corners: (left: string, right: string): Decoration =>
    reachingOut({
      parts: [el(`div.${left}`), el(`div.${right}`)],
      css: {
        [`%${left}`]:
          'position:absolute;top:-20px;left:-30px;width:85px;height:86px;background:url([tdr]scotchl.png) no-repeat;',
        [`%${right}`]:
          'position:absolute;top:-20px;right:-30px;width:85px;height:86px;background:url([tdr]scotchr.png) no-repeat;',
      },
    }),
}

/** Two lines above and two below, one pair inside the other. */
export const doubleBorder = {
  parts: [el('div._outer', {}, el('div._inner'))],
  params: {
    bgPosition: size('0'),
    bordersPosition: size('6'),
    outerLineSize: size('3'),
    brd,
    lineGap: size('5'),
    innerLineSize: size('1'),
    brd2: color('color_14'),
  },
  css: {
    '%_outer':
      'position:absolute;top:[bordersPosition];right:0;bottom:[bordersPosition];left:0;' +
      'border-top:[outerLineSize] solid [brd];border-bottom:[outerLineSize] solid [brd];',
    '%_inner':
      'position:absolute;top:[lineGap];right:0;bottom:[lineGap];left:0;border-top:[innerLineSize] solid [brd2];' +
      'border-bottom:[innerLineSize] solid [brd2];',
  },
}
