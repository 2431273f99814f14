// The horizontal menu in looks that few sites have: ribbons, arrows, and buttons that shine.
import {
  color, el, extend, radius, shadow, size, skin, transition, type Rules, type SkinDefinition, type SkinTable,
} from '../../componentsCore/skin-utils/format'
import {
  at, atEdges, barEnds, barExports, barParts, bothBorders, boxed, face, firstInBar, inLink, items, labelColors,
  listEnds, menuBar, onBar, params, root, rowColors,
  rowLabel, stateColors, texts,
} from './parts'
import { fill, under } from '../shared/rules'
import { listRow, over, overRow, selected, selectedRow } from '../shared/states'

// The bars

const wrapped = barParts([], el('div._wrapper', {}, items))

const overlineBar = menuBar({
  button: 'OverlineMenuButtonNSkin',
  params: params('bgDrop', 'rd', 'shd'),
  bar: 'position:absolute;',
  drop: 'margin-top:7px;padding:15px 5px 0 5px;background-color:[bgDrop];[rd]  [shd]',
})
/** The buttons draw a pointer into the strip below the background. */
const pointerBar = (button: string): SkinDefinition =>
  menuBar({
    button,
    parts: barParts([el('div._back')]),
    params: { ...params('bg', 'brd', 'bgDrop', 'shd'), rd: radius('0') },
    bar: 'position:relative;',
    list: 'background-color:[bgDrop];[rd]  [shd]',
    drop: 'box-sizing:border-box;',
    css: {
      '%_back':
          'height:calc(100% - [menuTotalBordersY] - 13px);background-color:[bg];position:absolute;top:0;right:0;' +
          'bottom:13px;left:0;border-bottom:solid 1px [brd];',
    },
    exports: { menuTotalBordersY: 1, labelPad: 13 },
  })
const padded = { bar: 'position:absolute;', drop: 'margin-top:7px;padding:0 [pad];box-sizing:border-box;', css: atEdges }
const separateBar = (button: string, clip = ''): SkinDefinition =>
  menuBar({ ...padded, button, params: params('pad', 'bgDrop', 'rdDrop', 'shd'), list: `background-color:[bgDrop];[rdDrop]  [shd]${clip}` })
const separateLinesBar = (corners = ''): SkinDefinition =>
  menuBar({ ...padded, button: 'SeparateLinesMenuButtonNSkin', params: params('pad', 'bgDrop', 'rd'), list: `background-color:[bgDrop];[rd]${corners}` })
const shiny = { params: params('bg', 'tdr', 'rd', 'shd', 'bgDrop', 'rdDrop'), list: 'background-color:[bgDrop];[rdDrop]  [shd]' }
const shinyWrapped = (button: string, picture: string) => ({
  ...shiny,
  button,
  parts: wrapped,
  bar: `background:transparent url([tdr]${picture}.png) center bottom repeat-x;[rd]`,
  css: { '%_wrapper': `position:relative;overflow:hidden;background:[bg] url([tdr]${picture}.png) center top repeat-x;[rd]  [shd]` },
})

/** Hand-drawn edges around an element: across above and below, down at the sides. */
const sloppy = (across: string, down: string): Rules => {
  const strip = 'position:absolute;content:"";'
  const horizontal = `${strip}left:-7px;right:-7px;height:7px;background:url([tdr]sloppyhoriz.png) repeat-x;`
  const vertical = `${strip}top:0;bottom:0;width:7px;background:url([tdr]sloppyvertical.png) repeat-y;`
  return {
    [`${down}:before`]: `${vertical}left:-7px;`,
    [`${down}:after`]: `${vertical}right:-7px;`,
    [`${across}:before`]: `${horizontal}top:-7px;`,
    [`${across}:after`]: `${horizontal}bottom:-7px;`,
  }
}

/** Under slanted buttons a list stands where the straight part of its button begins. */
export const slantedList = {
  params: { ...params('bgDrop', 'rdDrop'), pad: size('1'), padLeft: size('70') },
  list: 'margin-right:calc([pad] - 70px);background-color:[bgDrop];[rdDrop]',
  css: {
    '%dropWrapper[data-drophposition="left"] %moreContainer': 'margin-right:0;margin-left:0;left:0;',
    '%dropWrapper[data-dropalign="left"][data-drophposition="center"] %moreContainer': 'margin-right:0;margin-left:[padLeft];',
    '%dropWrapper[data-dropalign="left"][data-drophposition="left"] %moreContainer': 'margin-right:0;margin-left:0 !important;',
    '%dropWrapper[data-dropalign="right"]': 'text-align:right;',
    '%dropWrapper[data-dropalign="right"] %moreContainer': 'margin-right:0;',
  },
}

const bars: SkinTable = {
  ArrowRightMenuButtonSkin: menuBar({
    ...slantedList,
    button: 'ArrowRightMenuButtonNSkin',
    // The first arrow has no margin, so layout counts one less.
    parts: barParts([], el('ul#itemsContainer', { 'data-marginallchildren': 'false' })),
    bar: 'position:relative;',
    drop: boxed,
    exports: { maxH: 280 },
  }),
  IndentedMenuButtonSkin: menuBar({
    ...shinyWrapped('IndentedMenuButtonNSkin', 'indented_bg_inverted'), drop: boxed, exports: { maxH: 430 },
  }),
  OverlineMenuButtonSkin: overlineBar,
  OverlineMenuButtonHorizontalMenuAdaptationSkin: extend(overlineBar, {
    params: { bgDrop: color('transparent'), rd: radius('0'), shd: shadow('none') },
    exports: barExports('dropmenubutton.OverlineMenuButtonHorizontalMenuAdaptationSkin'),
  }),
  PointerMenuButtonSkin: pointerBar('PointerMenuButtonNSkin'),
  PointerMenuButtonHorizontalMenuAdaptationSkin: pointerBar('PointerMenuButtonHorizontalMenuAdaptationSkin'),
  // The ends of the ribbon fold back under the bar.
  RibbonsMenuButtonSkin: menuBar({
    button: 'RibbonsMenuButtonNSkin',
    parts: barParts([el('div._fl._ribbon'), el('div._fr._ribbon')]),
    params: {
      ...params('bg', 'bgDrop'), els: size('0'), shd: shadow('0 2px 3px rgba(0, 0, 0, 0.7)'), elm: color('color_15'),
      elm2: color('color_15'), ribbonEls: size(['els']),
    },
    bar:
      'height:calc(100% - [menuTotalBordersY] - [els] - 10px);margin:0 0 calc([els] + 10px);position:relative;' +
      'background-color:[bg];[shd]',
    list: 'background-color:[bgDrop];[shd]',
    drop: 'margin-top:-10px;box-sizing:border-box;',
    gap: '0',
    css: {
      '%_ribbon': 'position:absolute;bottom:calc(-1 * ([els] + 10px));height:0;width:0;border:calc([els] + 10px) solid transparent;',
      '%_fr': 'border-top-color:[elm];border-left-width:0;right:0;',
      '%_fl': 'border-top-color:[elm2];border-right-width:0;left:0;',
    },
    exports: { ribbonExtra: 10 },
  }),
  SeparateIndentedMenuButtonSkin: separateBar('SeparateIndentedMenuButtonNSkin', 'overflow:hidden;'),
  SeparateLinesMenuButtonSkin: separateLinesBar(),
  SeparateLinesMenuButtonHorizontalMenuAdaptationSkin: separateLinesBar('border-radius:0;'),
  SeparateShinyIIMenuButtonSkin: separateBar('SeparateShinyIIMenuButtonNSkin', 'overflow:hidden;'),
  SeparateShinyIIMenuButtonBorderRadiusFixSkin: separateBar('SeparateShinyIIMenuButtonNBorderRadiusFixSkin', 'overflow:hidden;'),
  SeparateShinyIMenuButtonSkin: separateBar('SeparateShinyIMenuButtonNSkin'),
  ShinyMenuIButtonSkin: menuBar({
    ...shiny,
    button: 'ShinyMenuIButtonNSkin',
    bar: 'position:absolute;background:[bg] url([tdr]shiny1button_bg.png) center center repeat-x;[rd]  [shd]',
  }),
  ShinyMenuIIButtonSkin: menuBar(shinyWrapped('ShinyMenuIIButtonNSkin', 'shiny2button_bg')),
  SloppyBorderMenuButtonSkin: menuBar({
    button: 'SloppyBorderMenuButtonNSkin',
    parts: wrapped,
    params: params('bg', 'bgDrop', 'tdr'),
    bar: 'position:relative;background-color:[bg];',
    list: 'background-color:[bgDrop];',
    drop: 'margin-top:15px;',
    gap: '15px',
    css: { ...sloppy('%', '%_wrapper'), ...sloppy('%moreContainer', '%dropWrapper') },
  }),
  TextOnlyMenuButtonBgFixSkin: menuBar({ button: 'TextOnlyMenuButtonNSkin', params: {}, bar: 'position:relative;' }),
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

// The buttons

const faces = ['bgh', 'bgs'] as const
/** Clicks go to this area only, because neighbours overlap. */
export const hitArea = 'position:absolute;top:0;bottom:0;cursor:pointer;background:#fff;opacity:0;pointer-events:auto;'
const pictureFade = transition('background-image 0.4s ease 0s')
/** Buttons at the bar's ends lose the space outside. */
const flushEnds = (part: string): Rules => ({
  [at('left', part)]: 'padding-left:0;', [at('right', part)]: 'padding-right:0;', [at('lonely', part)]: 'padding:0;',
})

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
  [parts.flatMap(part => [overRow(part), selectedRow(part)]).join(',')]: 'opacity:1;',
})
const bothShades = ['%_shade', '%_shade2']
const halves = [el('div._extra', {}, el('div._wrapper')), face]
const joined = (picture: string, background: string): Rules => ({
  ...root(`cursor:pointer;border-left:1px solid [sep];background:[bg];[trans]${background}`),
  '%_extra': shade(picture, 'center top'),
  '%_wrapper': shade(picture, 'center bottom'),
  '%bg': 'position:relative;',
  '%label': 'display:inline-block;[fnt]  color:[txt];[trans2]  padding:0 calc([pad] + 10px);',
  ...barEnds('%_extra', '%_wrapper'),
  ...stateColors('', 'background'),
})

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
const shades = [el('div._gapper', {}, el('div._color', {}, el('div._shade', {}, el('div._shade2'))), face)]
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

const growing = transition('background-color 0.2s ease 0s, top 0.2s ease 0s, bottom 0.2s ease 0s')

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
      [[
        at('left', '%_tailTop'), at('left', '%_tailBottom'), at('left', '%_sq'), at('right', '%_headTop'),
        at('right', '%_headBottom'),
      ].join(',')]: 'display:none;',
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
    params: {
      ...params(...texts, 'bg', ...faces, 'sep', 'pad', 'rd', 'rdDrop', 'trans', 'trans1', 'trans2', 'tdr'),
      trans3: pictureFade, childrenSpacing: size(['pad']),
    },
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
  OverlineMenuButtonNSkin: overline,
  OverlineMenuButtonHorizontalMenuAdaptationSkin: extend(overline, {
    css: { [over('%label')]: 'padding-top:5px;color:[txt];', [selected('%label')]: 'padding-top:5px;color:[txt];' },
  }),
  PointerMenuButtonNSkin: pointer,
  PointerMenuButtonHorizontalMenuAdaptationSkin: extend(
    pointer, { css: { [at('top', '%bg')]: 'border-radius:0;', [at('bottom', '%bg')]: 'border-radius:0;' } },
  ),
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
  SeparateIndentedMenuButtonNSkin: skin({
    parts: inLink(...shades),
    params: {
      ...params(
        ...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'shd', 'noshd', 'no_rd', 'trans', 'trans1', 'trans2', 'tdr',
      ),
      trans3: pictureFade,
    },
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
      '%borderWrapper':
        'border-bottom:solid [brw] [brd];border-top:solid [brw] [brd];cursor:pointer;color:[txt];' +
        'background:transparent;[fnt]  [trans]',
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
      ...params(...texts, 'bg', ...faces, 'pad', 'rd', 'rdDrop', 'shd', 'noshd', 'no_rd', 'trans', 'trans2', 'tdr'),
      trans1: transition('all 0.4s ease 0s'),
    },
    css: {
      ...root(''),
      '%_gapper': 'padding:0 [pad];',
      '%_shade':
          'cursor:pointer;background:[bg] url([tdr]shiny1button_bg.png) center center repeat-x;' +
          '[rd]  [shd]  [trans]  position:absolute;top:0;bottom:0;left:[pad];right:[pad];',
      '%bg': 'position:relative;cursor:pointer;',
      '%label': 'display:inline-block;[fnt]  color:[txt];padding:0 10px;[trans2]',
      [`${at('left', '%_shade')},${at('lonely', '%_shade')}`]: 'left:0;',
      [`${at('right', '%_shade')},${at('lonely', '%_shade')}`]: 'right:0;',
      ...flushEnds('%_gapper'),
      ...stateColors('%_shade'),
      [listRow()]: 'width:100%;display:block;',
      [listRow('%_gapper')]: 'padding:0;',
      [listRow('%_shade')]: 'opacity:0;[noshd]  [no_rd]  background-color:transparent;left:0;right:0;[trans1]',
      [overRow('%_shade')]: 'background-color:[bgh];opacity:1;',
      [selectedRow('%_shade')]: 'background-color:[bgs];opacity:1;',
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
      ...firstInBar(),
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
      ...firstInBar(),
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
    css: onBar({
      [listRow()]: 'width:100%;display:block;background-color:[bg];[trans]',
      [listRow('%_gapper')]: 'border:0;',
      ...rowColors(),
    }),
  }),
  // Grows to its full height, and then the folds open.
  VerticalRibbonsMenuButtonNSkin: skin({
    parts: inLink(el('div._bgWrapper', {}, el('div._ribbon'), el('div._fold._top'), el('div._fold._bottom')), face),
    params: {
      ...params(...texts, ...faces, 'pad', 'bgDrop'), els: size('10'), trans: transition('background-color 0.2s ease 0s'),
      trans1: growing, trans1R: growing, trans2: transition('color 0.2s ease 0s'),
      trans3: transition('border-width 0.2s ease 0.2s'), ribbonShd: shadow('2px 0 2px 0 rgba(0, 0, 0, 0.2)'),
      elmOver: color(['bgh'], { mutate: { brightness: 0.7 } }),
      elmSelected: color(['bgs'], { mutate: { brightness: 0.7 } }), childrenSpacing: size(['pad']),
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

export const rareMenuSkins: SkinTable = {
  ...under('wysiwyg.common.components.dropdownmenu.viewer.skins.', bars),
  ...under('wysiwyg.viewer.skins.dropmenubutton.', buttons),
}
