// Texts, and the anchors between them.
import { el, type Rules, type SkinTable, skin } from '../../componentsCore/skin-utils/format'

export const anchorSkins: SkinTable = {
  AutoWidthAnchorSkin: skin({ css: { '%': 'pointer-events:none !important;' } }),
  // The anchor is transparent and not hidden, because hidden elements can't be focused. Without the focus here, the
  // next Tab would lead back to the link.
  'wysiwyg.common.components.anchor.viewer.skins.AnchorSkin': skin({
    css: { '%': 'opacity:0;pointer-events:none;width:0 !important;' },
  }),
}

/** Rules for each descendant of the root, or of the part that holds the text. */
const under = (holder: string, rules: Rules): Rules =>
  Object.fromEntries(
    Object.entries(rules).map(([selectors, text]) => [
      selectors
        .split(',')
        .map(selector => `${holder} ${selector}`)
        .join(','),
      text,
    ]),
  )
const alignments = (holder: string): Rules =>
  Object.fromEntries(
    ['left', 'right', 'center', 'justify'].map(side => [
      `${holder}_override-${side} *`,
      `text-align:${side} !important;`,
    ]),
  )
const plainText = { 'p,h1,h2,h3,h4,h5,h6': 'margin:0;line-height:normal;letter-spacing:normal;', a: 'color:inherit;' }
const listItem = { li: 'font-style:inherit;font-weight:inherit;line-height:inherit;letter-spacing:normal;' }
const bullets = { ul: 'list-style-type:disc;', ol: 'list-style-type:decimal;' }
const innerBullets = {
  'ul ul,ol ul': 'list-style-type:circle;',
  'ul ul ul,ol ul ul,ul ol ul,ol ol ul': 'list-style-type:square;',
}
const rightToLeft = 'ul[dir="rtl"],ol[dir="rtl"],ul[dir="rtl"] ul,ul[dir="rtl"] ol,ol[dir="rtl"] ul,ol[dir="rtl"] ol'

const textHolder = {
  parts: [el('div#richTextContainer._richTextContainer')],
  css: {
    '%richTextContainer': 'position:relative;width:100%;height:100%;word-wrap:break-word;',
    ...alignments('%richTextContainer%'),
  },
}
export const richTextSkins: SkinTable = {
  'wysiwyg.viewer.skins.WRichTextNewSkin': skin({
    css: {
      '%': 'word-wrap:break-word;text-align:start;',
      ...alignments('%'),
      '% > *': 'pointer-events:auto;',
      // Phones don't scroll the page sideways. On responsive sites, whose texts are never packed, nobody should.
      '.device-mobile-optimized %:has(table),%:not([data-packed]):has(table)': 'overflow-x:auto;',
      ...under('%', {
        ...listItem,
        'ol,ul':
          'padding-left:1.3em;padding-right:0;margin-left:0.5em;margin-right:0;line-height:normal;letter-spacing:normal;',
        ...bullets,
        ...innerBullets,
        [rightToLeft]: 'padding-left:0;padding-right:1.3em;margin-left:0;margin-right:0.5em;',
        ...plainText,
      }),
    },
  }),
  'wysiwyg.viewer.skins.WRichTextClickableSkin': skin({
    parts: textHolder.parts,
    css: {
      ...textHolder.css,
      ...under('%richTextContainer', {
        ...listItem,
        'ol,ul': 'padding-left:1.3em;margin-left:.5em;line-height:normal;letter-spacing:normal;',
        ...bullets,
        'ul[dir="rtl"],ol[dir="rtl"]': 'padding-right:1.3em;margin-right:.5em;',
        ...innerBullets,
        ...plainText,
      }),
    },
  }),
  'wysiwyg.viewer.skins.WRichTextSkin': skin({
    parts: textHolder.parts,
    css: {
      ...textHolder.css,
      ...under('%richTextContainer', { ul: 'list-style:disc inside;', li: 'margin-bottom:12px;' }),
    },
  }),
}
