// Decorative lines. In horizontal lines, the part `line` has the thickness that the layout measures.
import { color, el, type SkinDefinition, type SkinTable, size, skin } from '../../componentsCore/skin-utils/format'
import { brd } from '../shared/rules'

/**
 * Builds the common lines from borders and gradients, so that colour and thickness come from
 * params. `stroke` and `verticalStroke` differ only in the kind of border they are given, and
 * `knobs` makes both directions from one set of rules by swapping the names of sides and sizes.
 */
export const line = el('div#line')

/**
 * The box has no height, so the top border alone makes the thickness.
 */
const stroke = (kind: 'solid' | 'dashed' | 'dotted', exports = {}): SkinDefinition =>
  skin({
    params: { lnw: size('2px'), brd },
    css: { '%': `box-sizing:border-box;border-top:[lnw] ${kind} [brd];height:0;` },
    exports,
  })

/**
 * Both are needed, because a minimum width wins over a width. In `verticalStroke` the rule for
 * `data-must-have-min-width` must stay after this one to win. There a line of 3px gets a margin of
 * -1.5px, half its thickness.
 */
export const noWidth = 'width:0 !important;min-width:0 !important;'
/** On sites with fixed places the stroke is centred on the component's. */
const verticalStroke = (kind: 'solid' | 'dashed' | 'dotted'): SkinDefinition =>
  skin({
    parts: [line],
    params: { lnw: size('3px'), brd, mrg: size(['lnw'], { mutate: { multiply: -0.5 } }) },
    css: {
      '%[data-is-responsive=false]': noWidth,
      '%[data-must-have-min-width=true]': 'min-width:10px !important;',
      '%[data-is-responsive=false] %line': 'margin-left:[mrg];width:100%;',
      '%line': `border-left:[lnw] ${kind} [brd];height:100%;`,
    },
  })
/** A line with three round knobs. */
export const knobs = (isVertical: boolean): SkinDefinition => {
  // `length` is the size along the line and `width` the one across it, so for a horizontal line
  // `width` holds `height`.
  const [start, end, length, width] = isVertical
    ? ['top', 'bottom', 'height', 'width']
    : ['left', 'right', 'width', 'height']
  // The line and its knobs share this offset and the 70% across, which keeps them on one axis.
  const across = isVertical ? 'left:50%;margin-left:-4px;' : 'top:50%;margin-top:-4px;'
  const knob = `position:absolute;${across}${length}:9px;${width}:70%;`
  const names = [start, 'middle', end]
  return skin({
    parts: [el('div#lineCnt', {}, line), ...names.map(name => el(`div#${name}KnobCnt`, {}, el(`div#${name}Knob`)))],
    css: {
      ...(!isVertical && { '%': 'position:relative;' }),
      '%lineCnt': `position:absolute;${start}:4px;${end}:4px;${across}${width}:70%;cursor:n-resize;`,
      '%line': `background:linear-gradient(#888, #888) 50% 50% / ${isVertical ? '1px 100%' : '100% 1px'} no-repeat;width:100%;height:100%;`,
      [names.map(name => `%${name}Knob`).join(',')]:
        'background:linear-gradient(#888, #888) 50% 50% / 5px 5px no-repeat;width:100%;height:100%;',
      [`%${start}KnobCnt`]: `${knob}${start}:4px;`,
      '%middleKnobCnt': `${knob}${start}:50%;margin-${start}:-4px;`,
      [`%${end}KnobCnt`]: `${knob}${end}:2px;`,
    },
  })
}

/**
 * With its default sizes the double line is 3 + 5 + 1 = 9px high.
 */
export const lineSkins: SkinTable = {
  'wysiwyg.viewer.skins.FiveGridLineSkin': skin({
    parts: [line],
    params: { clr: color('color_3') },
    css: { '%': 'border-bottom:2px solid [clr];min-height:5px;' },
  }),
  'wysiwyg.viewer.skins.line.DashedLine': stroke('dashed', { _maxHeight: 2 }),
  'wysiwyg.viewer.skins.line.DottedLine': stroke('dotted'),
  'wysiwyg.viewer.skins.line.SolidLine': stroke('solid'),
  'wysiwyg.viewer.skins.line.DoubleLine': skin({
    parts: [line],
    params: { lnw1: size('3px'), brd, lnw2: size('1px'), dst: size('5px') },
    css: { '%line': 'border-top:[lnw1] solid [brd];border-bottom:[lnw2] solid [brd];padding:[dst] 0 0 0;' },
  }),
  'wysiwyg.viewer.skins.VerticalLineSkin': knobs(true),
  'wysiwyg.viewer.skins.line.VerticalDashedLine': verticalStroke('dashed'),
  'wysiwyg.viewer.skins.line.VerticalDottedLine': verticalStroke('dotted'),
  'wysiwyg.viewer.skins.line.VerticalSolidLine': verticalStroke('solid'),
}
