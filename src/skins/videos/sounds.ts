// Players of sounds: a button, texts, and a line with the progress below them.
import {
  color,
  el,
  extend,
  font,
  radius,
  type SkinTable,
  shadow,
  skin,
  solidColor,
} from '../../componentsCore/skin-utils/format'

const triangle = 'polygon(18% 0, 100% 50%, 18% 100%)'
const bars = 'polygon(8% 0, 36% 0, 36% 100%, 64% 100%, 64% 0, 92% 0, 92% 100%, 8% 100%)'

/** Some owners made the player hardly larger than its button. It stands in the middle then. */
const button =
  'flex:none;position:relative;width:40px;height:40px;padding:0;border:0;cursor:pointer;' +
  'margin:0 clamp(0px, 50% - 20px, 14px);'
const icon = `content:"";position:absolute;top:30%;left:30%;width:40%;height:40%;clip-path:${triangle};`

/** The played part of the line has the colour of the button. */
const track = 'linear-gradient([fill] 0 0) 0/var(--heard, 0%) 100% no-repeat,rgba(128,128,128,0.3)'
const thumb = 'width:14px;height:14px;border-radius:50%;background:[fill];'

const player = skin({
  parts: [
    el('button#play', { type: 'button' }),
    el(
      'div._texts',
      {},
      el('div._line', {}, el('span#title'), el('span#artist'), el('span#time')),
      el('input#progress', { type: 'range', min: 0, step: 'any' }),
      el('span#message', { role: 'status' }),
    ),
  ],
  params: {
    bg: color('color_11'),
    txt: solidColor('color_15'),
    txt2: solidColor('color_14'),
    fill: solidColor('color_18'),
    icon: solidColor('color_11'),
    fnt: font('font_8'),
    rd: radius('4px'),
    shd: shadow('none'),
  },
  css: {
    '%': 'display:flex;align-items:center;box-sizing:border-box;overflow:hidden;background-color:[bg];[rd][shd]',
    '%play': `${button}border-radius:4px;background:[fill];`,
    '%play:before': `${icon}background:[icon];`,
    '%[data-state~="playing"] %play:before': `clip-path:${bars};`,
    '%[aria-busy="true"] %play': 'cursor:progress;opacity:0.6;',
    // Low players have just enough room for lines of this height.
    '%_texts':
      'flex:1;min-width:0;margin-inline-end:14px;display:grid;grid-template-columns:minmax(0,1fr);gap:8px;' +
      'container-type:inline-size;contain-intrinsic-width:200px;[fnt]line-height:1.3;color:[txt];',
    '%_line': 'display:flex;gap:8px;align-items:baseline;white-space:nowrap;',
    '%title,%artist': 'overflow:hidden;text-overflow:ellipsis;',
    '%artist': 'flex:1 9 0;color:[txt2];',
    '%time': 'font-size:0.8em;color:[txt2];font-variant-numeric:tabular-nums;',
    '%progress': `appearance:none;width:100%;height:4px;margin:0 0 6px;border-radius:2px;cursor:pointer;background:${track};`,
    '%progress::-webkit-slider-thumb': `-webkit-appearance:none;${thumb}`,
    '%progress::-moz-range-thumb': `border:0;${thumb}`,
    '%progress:disabled': 'cursor:default;',
    '%progress:disabled::-webkit-slider-thumb': 'visibility:hidden;',
    '%progress:disabled::-moz-range-thumb': 'visibility:hidden;',
    // It would take a row of its own.
    '%message:empty': 'position:absolute;',
    '%message:not(:empty)': 'font-size:0.8em;line-height:1.3;',
  },
  mediaQueries: [
    { query: '@container (max-width: 140px)', css: { '%time': 'display:none;' } },
    { query: '@container (max-width: 50px)', css: { '%_line,%progress,%message': 'display:none;' } },
    {
      query: '@media (forced-colors: active)',
      css: {
        '%play:before,%progress::-webkit-slider-thumb': 'background:ButtonText;',
        '%progress::-moz-range-thumb': 'background:ButtonText;',
        '%progress': 'forced-color-adjust:none;background:GrayText;',
      },
    },
  ],
})

const single = 'wysiwyg.common.components.singleaudioplayer.viewer.skins.'
export const soundSkins: SkinTable = {
  'wysiwyg.viewer.skins.AudioPlayerSkin': player,
  [`${single}SingleAudioPlayerSkin`]: player,
  [`${single}EPlayerRoundPlay`]: extend(player, { css: { '%play': `${button}border-radius:50%;background:[fill];` } }),
  [`${single}EPlayerFramedPlay`]: extend(player, {
    css: { '%play': `${button}border:2px solid [fill];background:none;`, '%play:before': `${icon}background:[fill];` },
  }),
  [`${single}EPlayerLargePlay`]: extend(player, {
    css: {
      '%play': `${button}background:none;`,
      '%play:before': `${icon}inset:0;width:100%;height:100%;background:[fill];`,
    },
  }),
}
