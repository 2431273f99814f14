// Boxes like ribbons, with folds, points and forked ends.
import { color, el, type Rules, type SkinTable, size, skin } from '../../componentsCore/skin-utils/format'
import { bg, brd, content, fill, shd } from '../shared/rules'
import { around, background, covers, placed } from './everyday'

/**
 * Bands behind both ends of the box, in two halves. Each half is cut from its outer corner to the notch in the middle.
 */
const bands = (above: string, below: string, width: string): Rules => {
  const end = (half: 'top' | 'bottom', side: 'left' | 'right'): string => {
    const colour = side === 'left' ? '[rb1]' : '[rb2]'
    const inwards = `${half === 'top' ? 'bottom' : 'top'} ${side}`
    const cut = `linear-gradient(to ${inwards}, ${colour} 50%, transparent 50%) ${side} / 60px 100% no-repeat`
    return `${side}:0;background:${cut}, linear-gradient(${colour}, ${colour}) ${side} 60px top 0 no-repeat;`
  }
  return {
    '%_top,%_bot': 'position:absolute;left:0;right:0;',
    '%_top': `top:${above};bottom:50%;`,
    '%_bot': `top:50%;bottom:${below};`,
    '%_top:before,%_top:after,%_bot:before,%_bot:after': `content:"";position:absolute;top:0;bottom:0;width:${width};`,
    '%_top:before': end('top', 'left'),
    '%_top:after': end('top', 'right'),
    '%_bot:before': end('bottom', 'left'),
    '%_bot:after': end('bottom', 'right'),
  }
}
const ownContainer = '%[data-is-absolute-layout="true"] > %_container'
/** Elsewhere the content decides how high the ribbon is. */
const ribbonContent: Rules = { [ownContainer]: fill, [`${ownContainer} > %inlineContent`]: fill }
const fold = (colour: string, side: 'left' | 'right'): string =>
  `content:"";position:absolute;bottom:0;${side}:0;width:0;height:0;border-top:15px solid [${colour}];` +
  `border-${side}:20px solid transparent;`

export const ribbonAreas: SkinTable = {
  ArrowRightRibbon: skin({
    parts: around(),
    params: { rb: color('color_14'), bg },
    css: {
      '%': 'transform:scale(1);',
      '%:before': fold('rb', 'left'),
      '%bg': 'position:absolute;top:0;right:0;bottom:15px;left:0;overflow:hidden;',
      '%bg:before,%bg:after': 'content:"";position:absolute;right:0;width:100%;border:0 solid transparent;',
      '%bg:before': 'bottom:50%;border-width:0 350px 499px 0;border-bottom-color:[bg];',
      '%bg:after': 'top:50%;border-width:499px 350px 0 0;border-top-color:[bg];',
      ...covers,
    },
  }),
  CenterRibbon: skin({
    parts: [el('div._container', {}, el('div._top'), el('div._bot'), background, content)],
    params: { brw: size('2px'), brd, bg, shd, rb1: color('color_14'), rb2: color('color_14') },
    css: {
      '%_container': 'min-width:80px;',
      ...bands('10px', '10px', '100px'),
      '%bg': `${fill}margin:0 40px;[shd]  background-color:[bg];border:[brw] solid [brd];`,
      ...ribbonContent,
    },
  }),
  CustomRibbonArea: skin({
    parts: [el('span._left'), el('span._right'), background, content],
    params: { bg, rb1: color('color_14'), rb2: color('color_15'), rb3: color('color_15') },
    css: {
      '%bg': 'position:absolute;top:0;right:25px;bottom:10px;left:25px;background-color:[bg];',
      '%_left,%_right': 'position:absolute;bottom:0;width:0;height:0;border:20px solid transparent;',
      '%_left': 'left:0;border-color:[rb1];border-left:15px solid transparent;',
      '%_right': 'right:0;border-color:[rb2];border-right:15px solid transparent;',
      '%_left:after,%_right:after':
        'content:"";position:absolute;bottom:-20px;width:0;height:0;border-top:10px solid [rb3];',
      '%_left:after': 'right:-20px;border-left:10px solid transparent;',
      '%_right:after': 'left:-20px;border-right:10px solid transparent;',
      [placed]: 'position:absolute;top:0;right:25px;bottom:10px;left:25px;',
    },
  }),
  ForkedRibbonArea: skin({
    parts: [el('div._container', {}, el('b._top'), el('b._bot'), el('b._ctr'), background, content)],
    params: {
      brw: size('2px'),
      brd: color('color_14'),
      bg,
      shd,
      rb1: color('color_14'),
      rb2: color('color_14'),
      rb3: color('color_15'),
      rb4: color('color_15'),
    },
    css: {
      ...bands('14px', '0', '70px'),
      '%_ctr': `${fill}margin:0 50px;`,
      '%_ctr:before,%_ctr:after': 'content:"";position:absolute;bottom:0;width:0;height:0;',
      '%_ctr:before': 'left:0;border-top:14px solid [rb3];border-left:20px solid transparent;',
      '%_ctr:after': 'right:0;border-top:14px solid [rb4];border-right:20px solid transparent;',
      '%bg': `${fill}margin:0 50px 14px;[shd]  background-color:[bg];border:[brw] solid [brd];`,
      ...ribbonContent,
    },
  }),
  ForkedRightRibbon: skin({
    parts: [
      el(
        'div#bg',
        {},
        el('div._container._top', {}, el('div._ribbon')),
        el('div._container._bottom', {}, el('div._ribbon')),
      ),
      content,
    ],
    params: { bg, rb1: color('color_14') },
    css: {
      '%:before': fold('rb1', 'left'),
      '%bg': 'position:absolute;top:0;bottom:15px;left:0;width:50%;background-color:[bg];',
      '%_container': 'position:absolute;left:100%;width:100%;height:50%;overflow:hidden;',
      '%_top': 'top:0;',
      '%_bottom': 'bottom:0;',
      '%_ribbon': 'position:absolute;right:0;width:0;height:0;border:0 solid transparent;',
      '%_top %_ribbon': 'top:0;border-width:500px 500px 0 0;border-top-color:[bg];',
      '%_bottom %_ribbon': 'bottom:0;border-width:500px 0 0 500px;border-left-color:[bg];',
      ...covers,
    },
  }),
  RibbonAreaSkin: skin({
    parts: around([el('div._fl._ribbon'), el('div._fr._ribbon')]),
    params: { brw: size('6px'), brd, bg, shd, els: size('0'), elm: brd, elm2: brd },
    css: {
      '%bg':
        'position:absolute;top:0;right:0;bottom:calc([els] + 10px);left:0;border:[brw] solid [brd];background-color:[bg];[shd]',
      '%_ribbon':
        'position:absolute;bottom:0;width:0;height:0;border:0 solid transparent;border-top-width:calc([els] + 10px);',
      '%_fr': 'right:0;border-top-color:[elm];border-right-width:calc([els] + 10px);',
      '%_fl': 'left:0;border-top-color:[elm2];border-left-width:calc([els] + 10px);',
      [placed]: 'position:absolute;top:0;right:0;bottom:calc([els] + 10px);left:0;',
    },
  }),
  VerticalArrowArea: skin({
    parts: [background, el('b'), content],
    params: { bg },
    css: {
      '%bg': 'position:absolute;top:0;right:0;bottom:200px;left:0;background-color:[bg];',
      '% > b': `${fill}overflow:hidden;`,
      '% > b:before,% > b:after': 'content:"";position:absolute;bottom:0;border-top:200px solid [bg];',
      '% > b:before': 'right:50%;border-left:500px solid transparent;',
      '% > b:after': 'left:50%;border-right:500px solid transparent;',
      ...covers,
    },
  }),
  VerticalRibbonArea: skin({
    parts: [background, el('i', {}, el('b._l'), el('b._r')), content],
    params: { bg },
    css: {
      '%': 'transform:rotate(360deg);',
      '%bg': 'position:absolute;top:0;right:0;bottom:315px;left:0;min-height:50%;background-color:[bg];',
      '% > i': 'position:absolute;top:50%;right:0;bottom:0;left:0;overflow:hidden;',
      '%[data-state~="mobileView"] > i': 'margin-top:-1px;',
      '%_l,%_r': 'position:absolute;bottom:0;width:50%;height:315px;overflow:hidden;',
      '%_l': 'left:0;',
      '%_r': 'right:0;',
      '%_l:before,%_r:before': 'content:"";position:absolute;top:0;border-top:315px solid [bg];',
      '%_l:before': 'left:0;border-right:500px solid transparent;',
      '%_r:before': 'right:0;border-left:500px solid transparent;',
      ...covers,
    },
  }),
}
