// The look of the menu of languages.
import { color, el, font, type SkinTable, size, skin } from '../../componentsCore/skin-utils/format'

const languageMenu = skin({
  parts: [el('div#list')],
  params: {
    bg: color('transparent'),
    txt: color('inherit'),
    brd: color('transparent'),
    rd: size('2px'),
    fnt: font('font_8'),
  },
  css: {
    '%list,% select': 'position:relative;width:100%;height:100%;color:[txt];',
    // With its own look, a list of WebKit's keeps the colours of the system.
    '% select':
      '[fnt]  appearance:none;background:[bg];border:1px solid [brd];border-radius:[rd];cursor:pointer;padding:0 4px;' +
      'padding-inline-end:20px;text-overflow:ellipsis;',
    '%list:not(:empty):after':
      'content:"";position:absolute;top:50%;inset-inline-end:8px;padding:2px;border:solid;border-width:0 1px 1px 0;' +
      'rotate:45deg;translate:0 -70%;pointer-events:none;',
    // Chromium opens the list on white, but with the menu's text colour, which is white on dark headers.
    '% option': 'color:#000;background:#fff;',
  },
})

export const languageMenuSkins: SkinTable = { 'wysiwyg.viewer.skins.LanguageSelectorSkin': languageMenu }
