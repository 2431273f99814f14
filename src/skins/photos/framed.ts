// Photos under glass, on paper, in iron, under tape.
import {
  color,
  directory,
  type Exports,
  el,
  extend,
  type Rules,
  radius,
  type SkinTable,
  shadow,
  size,
  skin,
  transition,
} from '../../componentsCore/skin-utils/format'
import { cornerShadows, ironGlow, ironScrews, liftedShadow, tape } from '../shared/frames'
import { fill, inset, tdr, under } from '../shared/rules'
import { border, common, img, innerCorners, link, more, padding, round, shd, zoomable } from './everyday'

/**
 * Unlike the zoomable skin, this one cuts off what overflows the picture component's root, and it
 * doesn't turn off selection of the image.
 */
const plainImage: Exports = { img: { skin: 'skins.core.ImageNewSkin' } }
/**
 * The photo component sets its link to the picture's size. Frames that are drawn on the link need the photo's full
 * size.
 */
const whole = 'width:100% !important;height:100% !important;'

/**
 * The order of the spreads matters, since a later rule with the same key replaces an earlier one.
 * The rules of round come first and keep its picture corners, then the link's rule is replaced,
 * and the lifted shadow has the last word. The corners still need innerCorners: with a radius of
 * 3px and a border of 2px, the picture gets 1px. The link's shadow is fixed here, so there is no
 * shd parameter.
 */
const lifted = skin({
  parts: [...liftedShadow.parts, link],
  params: { ...border, rd: radius('3px'), brd: color('color_15'), ...innerCorners },
  css: {
    ...round.css,
    '%link':
      'display:block;[rd]  box-shadow:0 0 3px rgba(0, 0, 0, 0.5);background-color:[brd];border:[brw] solid [brd];' +
      'overflow:hidden;height:100%;',
    ...liftedShadow.css,
  },
  exports: zoomable,
})

/**
 * Puts tape over a round photo. The decoration brings parts and css that belong together, so both
 * must come from the same call. Its parts follow the link in the document, and its rules are
 * spread last, so they win over the link's rule if the keys are equal. The content padding of
 * round refers to brw, so the wider border of 10px also makes the picture smaller by 10px on each
 * side.
 */
const taped = (decoration: ReturnType<typeof tape.top>) =>
  extend(round, {
    parts: [link, ...decoration.parts],
    params: { rd: radius('0'), shd: shadow('0 2px 5px rgba(0, 0, 0, 0.15)'), brw: size('10px') },
    css: {
      '%link':
        'display:block;position:relative;[rd]  [shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;height:100%;',
      ...decoration.css,
    },
  })

/**
 * The glow is an element of its own after the picture, because a shadow on the link itself would
 * be painted behind the picture. It lets the pointer through, so that the picture below still
 * receives it. Link, picture and glow all take [rd], which keeps their corners alike. IronPhoto
 * builds on this and restates the rules of link and picture, with a margin of 12px that must equal
 * its content padding.
 */
const glowing = skin({
  parts: [el('a#link', {}, img, el('div._imgGlow'))],
  params: { tdr, rd: radius('2px'), shd: shadow('0 2px 5px rgba(0, 0, 0, 0.53)'), ...padding('0') },
  css: {
    ...common,
    '%link': 'display:block;position:relative;[rd]  [shd]  overflow:hidden;height:100%;',
    '%img': '[rd]  overflow:hidden;',
    '%_imgGlow': `${fill}[rd]  pointer-events:none;box-shadow:${ironGlow};`,
  },
  exports: zoomable,
})

/** A print under a patterned sheet, with a white edge of ten pixels. */
const pinned = (inner: ReturnType<typeof el>[], after: ReturnType<typeof el>[], css: Rules) =>
  skin({
    parts: [el('a#link', {}, el('div#outerFrame', {}, el('div#wrp', {}, img), ...inner), el('div._xxx')), ...after],
    params: { shd, bg: color('color_11'), tdr },
    css: {
      '%link': `${fill}${whole}`,
      '%wrp': `${fill}padding:10px;[shd]  background-color:[bg];`,
      '%img': 'width:100%;height:100%;',
      '%_xxx': `${fill}background:url([tdr]net.png) center center repeat;pointer-events:none;`,
      ...css,
    },
    exports: { ...plainImage, ...more('10px') },
  })
/**
 * The clip is 87px high and starts 65px above its container, so 22px of it lie over the photo. The
 * left margin takes back about half of its 65px width, which centres it: in a container 300px wide
 * it reaches from 118px to 183px. The argument is the name of a parameter, not a path, because the
 * skins call their directory either tdr or themeDir, and the skin that uses the rule must declare
 * that name.
 */
const clip = (directoryParam: string): string =>
  `position:absolute;top:-65px;left:50%;margin-left:-32px;width:65px;height:87px;` +
  `background:url([${directoryParam}]icon_clip.png) no-repeat;`
/**
 * Each piece stands out 30px at its side and 20px at the top, which leaves 90px of its width over
 * the print. Both pieces are cut from one image, the left one from its left end and the right one
 * from its right end. With heights of 86px and 88px, they reach 66px and 68px down.
 */
const tapePiece = (side: 'left' | 'right', height: number): string =>
  `position:absolute;top:-20px;${side}:-30px;width:120px;height:${height}px;` +
  `background:url([tdr]scotch_tape.png) no-repeat ${side === 'left' ? '0' : '100%'} 0;`

const frames: SkinTable = {
  DoubleBorderCirclePhoto: skin({
    parts: [link],
    params: {
      bg: color('color_11'),
      sz1: size('4px'),
      brd1: color('color_14'),
      rd: radius('50%'),
      shd,
      sz2: size('6px'),
      sz4: size('10px'),
      sz3: size('8px'),
      brd2: color('color_14'),
      ...padding(['sz2']),
    },
    css: {
      '%': 'background-color:[bg];border:[sz1] solid [brd1];[rd]  [shd]  box-sizing:border-box;',
      '%link': `${fill}margin:[sz2];width:auto !important;height:auto !important;[rd]  overflow:hidden;`,
      '%img': '[rd]  overflow:hidden;',
      '%:after': `content:"";${inset('[sz4]')}border:[sz3] solid [brd2];[rd]  pointer-events:none;`,
    },
    exports: zoomable,
  }),
  DoubleBorderPhoto: skin({
    parts: [el('a#link', {}, el('div._wrap', {}, img), el('b._one'), el('b._two'), el('b._three'))],
    params: {
      tdr,
      bg: color('color_11'),
      rd: radius('0'),
      shd,
      mrg1: size('7px'),
      brd1: color('color_15'),
      sz1: size('3px'),
      brd2: color('color_14'),
      sz2: size('1px'),
      mrg2: size('5px'),
      ...padding(['mrg1']),
    },
    css: {
      ...common,
      '%': 'background-color:[bg];[rd]  [shd]',
      '%_wrap': `${inset('[mrg1]')}overflow:hidden;`,
      '%_one,%_two,%_three': `${fill}pointer-events:none;[rd]`,
      '%_one': 'border:[sz1] solid [brd1];',
      '%_two': 'border:[sz2] solid [brd2];top:[mrg2];right:[mrg2];bottom:[mrg2];left:[mrg2];',
      '%_three': 'overflow:hidden;',
    },
    exports: zoomable,
  }),
  GlowLinePhoto: glowing,
  IronPhoto: extend(glowing, {
    parts: [el('a#link', {}, img, el('div._imgGlow'), ...ironScrews.parts)],
    params: { bg: color('color_11'), ...padding('12px') },
    css: {
      '%link': `display:block;position:relative;${whole}overflow:hidden;[rd]  [shd]  background:[bg] url([tdr]ironpatern.png);`,
      '%img': 'margin:12px;overflow:hidden;',
      ...ironScrews.css,
    },
  }),
  LiftedShadowPhoto: lifted,
  LiftedTopPhoto: extend(lifted, {
    css: {
      '%link':
        'display:block;position:relative;[rd]  box-shadow:0 0 5px rgba(0, 0, 0, 0.1);background-color:[brd];' +
        'border:[brw] solid [brd];height:100%;',
      '%link:after':
        'content:"";position:absolute;left:0;right:0;bottom:-4px;height:2px;background:rgba(0, 0, 0, 0.15);',
      '%_shd':
        'position:absolute;top:0;bottom:4%;width:24px;background:url([tdr]lifted_top_shades.png) no-repeat;pointer-events:none;',
      '%_left': 'left:-24px;background-position:0 0;',
      '%_right': 'right:-24px;background-position:100% 0;',
    },
  }),
  MouseOverPhoto: extend(round, {
    parts: [el('a#link', {}, img, el('div#rollover'))],
    params: { trans: transition('opacity 0.4s ease 0s'), bgh: color('color_15') },
    css: {
      '%link':
        'display:block;position:relative;[rd]  [shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;height:100%;',
      '%rollover': `${fill}background-color:[bgh];[rd]  opacity:0;pointer-events:none;[trans]`,
      '%:hover %rollover': 'opacity:1;',
    },
  }),
  NewPolaroidPhoto: skin({
    parts: [...cornerShadows.parts, link],
    params: {
      tdr,
      shd: shadow('0 1px 2px 1px rgba(0, 0, 0, 0.1)'),
      bg: color('color_11'),
      brw: size('10px'),
      ...padding(['brw']),
    },
    css: {
      ...common,
      ...cornerShadows.css,
      '%_bgShadow': `${cornerShadows.css['%_bgShadow']}opacity:0.8;`,
      '%link': `display:block;${fill}[shd]  background-color:[bg];border:[brw] solid transparent;padding:0 0 50px;`,
      '%img': 'overflow:hidden;',
    },
    exports: { ...zoomable, ...more('50px', 'Bottom') },
  }),
  PaperclipPhoto: pinned([], [el('div#clip')], { '%clip': clip('tdr') }),
  RoundShadowPhoto: skin({
    parts: [link],
    params: { ...border, rd: radius('5px'), shd, brd: color('color_15') },
    css: {
      '%': 'background:url([tdr]net.png) center center repeat;',
      '%link':
        'display:block;[rd]  [shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;height:100%;',
      '%img': 'overflow:hidden;[rd]',
    },
    exports: zoomable,
  }),
  ScotchDoubleHorizontal: taped(tape.topAndBottom('_ScotchT', '_ScotchB')),
  ScotchDoubleVertical: taped(tape.corners('_ScotchL', '_ScotchR')),
  ScotchTapePhoto: pinned([el('div#left'), el('div#right')], [], {
    '%link': `${fill}${whole}contain:layout;`,
    '%left': tapePiece('left', 86),
    '%right': tapePiece('right', 88),
  }),
  ScotchTopPhoto: taped(tape.top('_Scotch')),
  SloppyPhoto: skin({
    parts: [el('div._brd'), link],
    params: { tdr, ...padding('9px') },
    css: {
      ...common,
      '%_brd':
        'position:absolute;top:5px;right:0;bottom:0;left:5px;background:url([tdr]sloppyframe.png) no-repeat 100% 100%;',
      '%link':
        'position:absolute;top:0;left:0;width:calc(100% - 5px) !important;height:calc(100% - 5px) !important;' +
        'background:url([tdr]sloppyframe.png) no-repeat 0 0;',
      '%img': 'margin:9px;overflow:hidden;',
    },
    exports: zoomable,
  }),
  VintagePhoto: skin({
    parts: [
      el(
        'a#link',
        {},
        el('div._container', {}, img),
        ...['tl', 'tr', 'bl', 'br'].map(corner => el(`div._${corner}._corner`)),
      ),
    ],
    params: { tdr, brw: size('10px'), clr: color('color_15'), pad: size('15px'), ...padding(['pad', 'brw']) },
    css: {
      ...common,
      '%link': `display:block;position:relative;padding:30px;box-sizing:border-box;${whole}`,
      '%_container': 'border:[brw] solid [clr];padding:[pad];box-sizing:border-box;height:100%;',
      '%_corner': 'position:absolute;width:29px;height:27px;box-sizing:border-box;border:0 solid [clr];',
      '%_tl': 'top:3px;left:1px;border-right-width:[brw];border-bottom-width:[brw];',
      '%_tr': 'top:3px;right:1px;border-left-width:[brw];border-bottom-width:[brw];',
      '%_bl': 'bottom:3px;left:1px;border-right-width:[brw];border-top-width:[brw];',
      '%_br': 'bottom:3px;right:1px;border-left-width:[brw];border-top-width:[brw];',
    },
    exports: { ...zoomable, ...more('30px') },
  }),
  LfShwDBPhoto: skin({
    parts: [...liftedShadow.parts, link],
    params: { ...border, rd: radius('3px'), shd: shadow('0 0 3px rgba(0, 0, 0, 0.5)'), brd: color('color_15') },
    css: {
      '%link':
        'display:block;[rd]  [shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;height:100%;',
      '%img': 'overflow:hidden;[rd]',
      ...liftedShadow.css,
    },
    exports: plainImage,
  }),
}

/**
 * Builds the frames whose parts are spans inside a link; they are made blocks, so that width and
 * height apply to them. The room below the picture goes into both the padding and the export,
 * which keeps the two equal. The first call of more sets all four sides to 10px and the second
 * replaces the bottom, so their order matters: 20px below leaves 280 by 230 of a photo of 300 by
 * 260. The caller's css comes last and can replace the rules given here.
 */
const webFrame = (around: ReturnType<typeof el>[], below: string, css: Rules) =>
  skin({
    parts: [el('a#link', {}, el('span#outerFrame', {}, ...around))],
    params: { $boxShadow: shd, $bgColor: color('color_1'), themeDir: directory('WEB_THEME_DIRECTORY') },
    css: {
      '% span': 'display:block;',
      '%link': 'cursor:default;',
      '%wrp': `${fill}padding:10px 10px ${below};[$boxShadow]  background-color:[$bgColor];`,
      ...css,
    },
    exports: { img: { skin: 'skins.core.ImageSkin' }, ...more('10px'), ...more(below, 'Bottom') },
  })
/**
 * Its place among its siblings decides what covers what: the paperclip follows it and lies on top,
 * while the two shadows of the polaroid come before it and stay behind the print.
 */
const webPicture = el('span#wrp', {}, el('span#img'))
/**
 * Of its 36px height, 30px show below the frame and 6px stay behind it. Left and right use
 * opposite ends of the same image, and each stands out 10px at its side.
 */
const printShadow =
  'position:absolute;bottom:-30px;width:127px;height:36px;background:url([themeDir]pic_shadow.png) no-repeat;'

/**
 * The keys are the full names by which skins are looked up, so the short names above get their
 * prefix here. A later entry with an equal key would silently replace an earlier one, also where
 * this table is spread together with the phone galleries.
 */
export const framedPhotoSkins: SkinTable = {
  ...under('wysiwyg.viewer.skins.photo.', frames),
  'wysiwyg.viewer.skins.wphoto.PaperclipWPhotoSkin': webFrame([webPicture, el('span#clip')], '10px', {
    '%clip': clip('themeDir'),
  }),
  'wysiwyg.viewer.skins.wphoto.PolaroidWPhotoSkin': webFrame([el('span#left'), el('span#right'), webPicture], '20px', {
    '%': 'contain:layout;',
    '%img': 'height:100%;',
    '%left': `${printShadow}left:-10px;background-position:0 0;`,
    '%right': `${printShadow}right:-10px;background-position:100% 0;`,
  }),
}
