// The look of blogs, menus and lists of older applications. Letters and colours are those of the site's theme.
import { color, el, type Rules, type SkinTable, skin } from '../../componentsCore/skin-utils/format'
import { unseen } from '../shared/rules'

/** Half of the loading animation: an arc that turns inside a rotating box. */
const arc =
  'content:"";top:0;left:0;right:-100%;bottom:0;border:3px solid currentColor;' +
  'border-color:currentColor transparent transparent currentColor;border-radius:50%;position:absolute;' +
  'transform:rotate(-45deg);animation:inner-rotate 0.5s 1ms linear infinite alternate;'

/** The parts that a state hides. */
const hidden = (parts: Record<string, string[]>): string =>
  Object.entries(parts)
    .flatMap(([state, names]) => names.map(name => `%[data-state~="${state}"] %${name}`))
    .join(',')

const line = '1px solid rgba(128, 128, 128, 0.25)'
/** What the parts show: posts in lists and alone, their pictures and films, and what leads to them. */
const contents: Rules = {
  '%inlineContent': 'width:100%;overflow-wrap:anywhere;transform-style:preserve-3d;',
  // What can't be broken is pushed aside. The cells of a table would otherwise shrink until their words break.
  '%_wide,%inlineContent pre': 'overflow-x:auto;',
  '%inlineContent table': 'overflow-wrap:normal;',
  '%inlineContent h2,%inlineContent h3,%inlineContent p,%inlineContent ul': 'margin:0;padding:0;list-style:none;',
  '%inlineContent a': 'color:inherit;text-decoration:none;',
  '%inlineContent a:hover,%inlineContent a:focus-visible,%inlineContent a[aria-current]':
    'text-decoration:underline;text-underline-offset:0.2em;',
  '%inlineContent img,%inlineContent video,%inlineContent input[type="image"]':
    'display:block;max-width:100%;height:auto;',
  // Beside long texts, a column of pictures would otherwise shrink to nothing.
  '%inlineContent td img': 'max-width:max(100%, 120px);',
  '%_quiet': 'opacity:0.7;',
  '%_unseen': unseen,
  '%error button,%_pages button':
    'border:0;padding:0;background:none;font:inherit;color:inherit;text-decoration:underline;cursor:pointer;',

  '%_chosen': 'margin:0 0 24px !important;',
  '%_post': `display:flex;flex-wrap:wrap;gap:16px 28px;padding:0 0 36px;`,
  '%_post + %_post': `border-top:${line};padding-top:36px;`,
  '%_picture': 'flex:2 1 200px;display:block;position:relative;align-self:start;',
  '%_picture img': 'width:100%;',
  // The sign stays in sight where the film's picture is missing.
  '%_picture%_videoIndicator': 'background:#1c1c1c;',
  '%_words': 'flex:3 1 260px;min-width:0;display:flex;flex-direction:column;gap:10px;',
  // Whatever the styles in a post say, it stays in its place.
  '%_text,%_excerpt': 'contain:paint;',
  // Text pasted from elsewhere brings the widths that it had there, and would be cut off.
  '%_text [style*="width"]:not(td):not(th):not(table):not(td img),%_excerpt [style*="width"]':
    'max-width:100%;box-sizing:border-box;',
  '%_excerpt': 'display:-webkit-box;-webkit-line-clamp:4;-webkit-box-orient:vertical;overflow:hidden;',
  '%_pages': `display:flex;justify-content:space-between;gap:16px;border-top:${line};padding:20px 0 0;`,

  '%_tiles': 'display:grid;grid-template-columns:repeat(auto-fill,minmax(125px,1fr));gap:20px;',
  '%_tile': 'display:flex;flex-direction:column;gap:8px;',
  '%_tile img': 'width:100%;',
  // Who has a mouse needs the scroll bar. It stands below the part, so that nothing moves where there is one.
  '%_ticker':
    'display:flex;gap:36px;overflow:auto hidden;scroll-snap-type:x proximity;scrollbar-width:thin;' +
    'scrollbar-color:rgba(128, 128, 128, 0.4) transparent;height:calc(1lh + 12px);margin-bottom:-12px !important;',
  '%_ticker > li': 'flex:none;scroll-snap-align:start;',
  '%_rows > li': `border-bottom:${line};padding:12px 0;display:flex;gap:12px;justify-content:space-between;`,
  '%_rows > li:first-child': 'padding-top:0;',
  '%_rows %_quiet': 'white-space:nowrap;',
  '%_tags': 'display:flex;flex-wrap:wrap;gap:4px 14px;align-items:baseline;',

  '%_article': 'display:flex;flex-direction:column;gap:18px;',
  // Without gaps, nobody could tell where a dish or a question ends, and the next begins.
  '%_items': 'display:flex;flex-direction:column;gap:24px;',
  '%_items > li': 'display:flex;flex-direction:column;align-items:start;gap:6px;',
  '%_items > li > %_items': 'margin-top:10px;width:100%;',
  '%_items h3': 'font-weight:bold;',
  '%_text > * + *': 'margin-top:1.2em !important;',
  '%_text ul': 'padding-inline-start:1.4em;list-style:disc;',
  // Numbers stand in this room. What is beyond the text's edge would be cut off.
  '%_text ol': 'padding-inline-start:2.1em;list-style:decimal;',
  '%_text ol:has(> li:nth-child(100))': 'padding-inline-start:2.8em;',
  // Letters can be larger than the lines of their paragraph.
  '%_text span': 'line-height:normal;',
  // Pictures stand on lines of their own, where their paragraph's alignment wouldn't reach them. Browsers write it with a
  // space, the server without.
  '%_text [style*="align:center"] img,%_text [style*="align: center"] img': 'margin-inline:auto;',
  '%_text [style*="align:right"] img,%_text [style*="align: right"] img': 'margin-left:auto;',
  '%_text a[href],%_items a[href]': 'text-decoration:underline;text-underline-offset:0.2em;',
  '%_gallery': 'display:grid;grid-template-columns:repeat(auto-fit,minmax(140px,1fr));gap:10px;',
  '%_film': 'display:block;position:relative;aspect-ratio:16 / 9;background:#1c1c1c;overflow:hidden;',
  '%_film button,%_film iframe,%_film img':
    'position:absolute;inset:0;width:100%;height:100%;border:0;padding:0;background:none;',
  '%_film img': 'object-fit:cover;',
  '%_film button': 'cursor:pointer;',
  '%_shares,%_shares > *': 'display:flex;flex-wrap:wrap;gap:8px;',

  '%_column': 'display:flex;flex-direction:column;gap:12px;',
  '%_row': 'display:flex;flex-wrap:wrap;gap:24px;',
  // Beside a longer text, a picture keeps its shape.
  '%_row > img': 'align-self:start;',
  '%_table': 'width:100%;border-collapse:collapse;text-align:start;',
  '%_table td,%_table th': `border-bottom:${line};padding:10px 12px 10px 0;text-align:start;vertical-align:top;`,
}

export const blogSkins: SkinTable = {
  'wysiwyg.viewer.skins.AppPartSkin': skin({
    parts: [el('div#inlineContent'), el('div#error', {}, 'Please reload'), el('div#loading', {}, el('p'))],
    exports: {
      share: { skin: 'wysiwyg.viewer.skins.IconLeftImageButtonWithText' },
      Icon: { skin: 'quvapps.integration.skins.IconSkin' },
      ImageButton: { skin: 'quvapps.integration.skins.ImageButtonSkin' },
      Toggle: { skin: 'quvapps.integration.skins.ToggleSkin' },
    },
    params: { videoThumbColor: color('#FFFFFF', { mutate: { alpha: 0.7 } }) },
    css: {
      [hidden({ content: ['error', 'loading'], error: ['inlineContent', 'loading'] })]: 'display:none;',
      '%[data-state~="loading"] %inlineContent': 'opacity:0.1;',
      // The sign must be in sight in a part that is higher than the window, and on light and dark pages.
      '%[data-state~="loading"] %loading':
        'position:absolute;top:0;right:0;bottom:0;left:0;animation:semi-rotate 1s 1ms linear infinite;height:30px;' +
        'left:50%;margin-left:-15px;margin-top:-15px;overflow:hidden;position:absolute;top:min(50%, 90px);' +
        'transform-origin:100% 50%;width:15px;',
      '%[data-state~="loading"] %loading::before': `${arc}color:#a8a8a8;`,
      '%[data-state~="loading"] %loading::after': `${arc}color:#8c8c8c;opacity:0;`,
      '%[data-state~="loading"] %error': 'display:none;',
      '%inlineContent > div': 'width:100%;',
      '%_singleLine': 'white-space:nowrap;display:block;overflow:hidden;text-overflow:ellipsis;word-wrap:normal;',
      '%_videoIndicator:after':
        'content:"";position:absolute;top:50%;left:50%;width:0;height:0;margin-top:-10px;margin-left:-9px;' +
        'border:10px solid transparent;border-left:18px solid [videoThumbColor];',
      ...contents,
      '@keyframes %inner-rotate': 'to{opacity:1;transform:rotate(115deg);}',
      '@keyframes %semi-rotate':
        'from{animation-timing-function:ease-out;transform:rotate(180deg);}45%{transform:rotate(198deg);}' +
        '55%{transform:rotate(234deg);}to{transform:rotate(540deg);}',
    },
    // Nobody can scroll on paper.
    mediaQueries: [
      {
        query: '@media print',
        css: {
          '%inlineContent pre': 'white-space:pre-wrap;',
          '%inlineContent table': 'max-width:100%;overflow-wrap:anywhere;',
        },
      },
    ],
  }),
}
