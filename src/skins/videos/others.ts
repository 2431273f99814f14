// Frames for players. A picture is shown until the player has loaded.
import { color, el, extend, radius, type SkinTable, shadow, size, skin } from '../../componentsCore/skin-utils/format'
import { liftedShadow } from '../shared/frames'
import { inset, tdr } from '../shared/rules'

const player = [el('div#videoFrame', { tabIndex: 0 }), el('div#preview')]
const hidden = { '%_hidden': 'display:none !important;' }
const framed = skin({
  parts: player,
  params: { brd: color('color_15'), rd: radius('0'), shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'), brw: size('0') },
  css: {
    ...hidden,
    '%': 'background-color:[brd];[rd]  [shd]',
    '% iframe': 'width:100% !important;height:100% !important;',
    '%videoFrame': `overflow:hidden;[rd]  ${inset('[brw]')}display:block;`,
  },
})
const drawnFrame = 'position:absolute;background:url([tdr]sloppyframe.png) no-repeat;'

export const videoSkins: SkinTable = {
  'wysiwyg.viewer.skins.VideoSkin': skin({
    parts: player,
    css: { ...hidden, '%videoFrame': 'position:relative;width:100% !important;height:100% !important;display:block;' },
  }),
  'wysiwyg.viewer.skins.video.VideoDefault': framed,
  'wysiwyg.viewer.skins.video.VideoLiftedShadow': extend(framed, {
    parts: [...liftedShadow.parts, ...player],
    params: { tdr },
    css: liftedShadow.css,
  }),
  // Two layers show opposite corners of one hand-drawn frame.
  'wysiwyg.viewer.skins.video.VideoSloppy': skin({
    parts: [el('div._brd._one'), el('div._brd._two'), ...player],
    params: { tdr },
    css: {
      ...hidden,
      '%_one': `${drawnFrame}top:0;right:3px;bottom:3px;left:0;background-position:0 0;`,
      '%_two': `${drawnFrame}top:3px;right:0;bottom:0;left:3px;background-position:100% 100%;`,
      '% iframe': 'width:100% !important;height:100% !important;',
      '%videoFrame': `${inset('9px')}display:block;`,
    },
  }),
}
