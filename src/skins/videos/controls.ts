// The controls of videos: a bar, and a button over the picture.
import { color, el, extend, font, type SkinTable, skin, solidColor } from '../../componentsCore/skin-utils/format'

/**
 * `flex:none` keeps the button at 40px when the bar gets narrow. The padding counts as part of
 * that size, so 24px are left for the picture, which can take the bar's text colour through
 * `inherit`.
 */
const button =
  'flex:none;width:40px;height:40px;padding:8px;border:0;box-sizing:border-box;color:inherit;background:none;cursor:pointer;'
/**
 * A gradient of a single colour serves as the played part, because a background layer can have a
 * size while a plain colour can't. With `--share` at 25%, a slider of 200px is filled for 50px;
 * without a value nothing is filled. The grey behind it must stay in the last layer, the only one
 * that may hold a colour.
 */
const track = 'linear-gradient([fill] 0 0) 0/var(--share, 0%) 100% no-repeat,rgba(128,128,128,0.5)'
const thumb = 'width:12px;height:12px;border-radius:50%;background:[fill];'
/**
 * Without `appearance:none` the browser would draw its own slider over this background.
 * `min-width:0` lets the progress slider shrink below its natural width in a narrow bar.
 */
const slider = `appearance:none;min-width:0;height:4px;margin:0;border-radius:2px;cursor:pointer;background:${track};`
/**
 * No maximum is set for the progress slider, so it counts to 100, the default of HTML, until it
 * gets one.
 */
const range = { type: 'range', min: 0 }

/**
 * The rules for `-webkit-` and `-moz-` thumbs stay apart, because a browser drops a whole rule if
 * it doesn't know one of its selectors. The storyboard stays within its container: at a width of
 * 640px and a share of 50% its left edge is at 240px, and at 100% at 480px, so its 160px end
 * exactly at the right. With forced colours a plain grey replaces the two-part track, and the
 * thumb alone shows the position.
 */
const dark = skin({
  parts: [
    el('button#play', { type: 'button' }),
    el('input#progress', { ...range, step: 'any' }),
    el('span#time'),
    el('div#storyboard'),
    el('button#sound', { type: 'button' }),
    el('input#volume', { ...range, max: 1, step: 0.05 }),
    el('button#fullscreen', { type: 'button' }),
  ],
  params: {
    bg: color('#000000', { alpha: 0.6 }),
    txt: solidColor('#ffffff'),
    fill: solidColor('#ffffff'),
    fnt: font('font_9'),
  },
  css: {
    '%':
      'display:flex;align-items:center;gap:4px;padding:0 8px;box-sizing:border-box;' +
      '[fnt]color:[txt];background-color:[bg];',
    '%play,%sound,%fullscreen': button,
    '%play:disabled': 'opacity:0.4;cursor:default;',
    '%progress,%volume': slider,
    '%progress': 'flex:1;',
    '%volume': 'flex:none;width:64px;',
    '%progress::-webkit-slider-thumb,%volume::-webkit-slider-thumb': `-webkit-appearance:none;${thumb}`,
    '%progress::-moz-range-thumb,%volume::-moz-range-thumb': `border:0;${thumb}`,
    '%storyboard':
      'position:absolute;bottom:100%;left:calc((100% - 160px) * var(--share));width:160px;pointer-events:none;' +
      'margin-bottom:8px;border-radius:4px;overflow:hidden;box-shadow:0 0 0 1px rgba(255,255,255,0.4);',
    '%time': 'margin:0 8px;white-space:nowrap;font-variant-numeric:tabular-nums;',
    '%[data-element-query-width~="small"] %volume': 'display:none;',
    '%[data-element-query-width~="minimal"] %time': 'display:none;',
  },
  mediaQueries: [
    {
      query: '@media (forced-colors: active)',
      css: {
        '%progress::-webkit-slider-thumb,%volume::-webkit-slider-thumb': 'background:ButtonText;',
        '%progress::-moz-range-thumb,%volume::-moz-range-thumb': 'background:ButtonText;',
        '%progress,%volume': 'forced-color-adjust:none;background:GrayText;',
      },
    },
  ],
})
const light = extend(dark, {
  params: { bg: color('#ffffff', { alpha: 0.85 }), txt: solidColor('#242323'), fill: solidColor('#242323') },
})

/**
 * In the overlay the button must directly follow `catcher`, or the `+` selector would no longer
 * find it. While the video plays the button is only transparent: it can still be hovered and
 * focused, which is what brings it back.
 */
export const controlSkins: SkinTable = {
  'skins.viewer.mediaControlsDarkSkin': dark,
  'skins.viewer.mediaControlsLightSkin': light,
  'skins.viewer.mediaControlsNoControlsSkin': skin({ css: { '%': 'display:none;' } }),
  'skins.viewer.mediaOverlayControlsDefaultSkin': skin({
    parts: [el('div#catcher'), el('button#play', { type: 'button' })],
    params: { bg: color('#000000', { alpha: 0.5 }), txt: solidColor('#ffffff') },
    css: {
      '%catcher': 'position:absolute;',
      // The layout has measured the film on the page, and in full screen it is larger. Where the whole page is in full
      // screen, it would cover what is beside it.
      ':fullscreen:not(:root) %catcher': 'inset:-100vmax !important;width:auto !important;height:auto !important;',
      '%play':
        'position:absolute;inset:0;width:100%;height:100%;padding:20%;border:0;border-radius:50%;box-sizing:border-box;' +
        'color:[txt];background-color:[bg];cursor:pointer;transition:opacity 0.2s;',
      '%play:disabled,:fullscreen:not(:root) %play': 'display:none;',
      // The button isn't needed while the video plays, also if it only plays on hover.
      '%[data-state~="playing"] %play,%[data-state~="previews"] %catcher:hover + %play': 'opacity:0;',
      '%[data-state~="playing"] %play:hover,%[data-state~="playing"] %play:focus-visible': 'opacity:1;',
    },
  }),
}
