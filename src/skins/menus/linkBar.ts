// A row of linked icons.
import { color, el, radius, type SkinTable, skin } from '../../componentsCore/skin-utils/format'

/**
 * Draws a row of linked icons: a container skin for the list, and skins for the single icon. The
 * container names its item skin in `imageItem`, and the item skins name the skin of the picture
 * through the exports shared here.
 */
const exports = { image: { skin: 'skins.core.ImageSkin' } }

/**
 * The attribute `data-is-responsive` chooses between a list that fills the component and a flex
 * row. The phone rule has one more attribute in its selector, so it beats the general one.
 * `!important` lets the last item lose its margin even where that is set inline.
 */
export const linkBarSkins: SkinTable = {
  'wysiwyg.viewer.skins.LinkBarNoBGSkin': skin({
    parts: [el('ul#itemsContainer')],
    css: {
      '%[data-is-responsive="false"] %itemsContainer': 'position:absolute;width:100%;height:100%;white-space:nowrap;',
      // On phones the icons wrap into rows.
      '%[data-is-responsive="false"][data-state~="mobileView"] %itemsContainer':
        'position:absolute;width:100%;height:100%;white-space:normal;',
      '%[data-is-responsive="true"]': 'display:table;',
      '%[data-is-responsive="true"] %itemsContainer': 'display:flex;',
      '%itemsContainer > li:last-child': 'margin:0 !important;',
      '% a': 'display:block;height:100%;',
    },
    exports: { imageItem: { skin: 'wysiwyg.viewer.skins.displayers.LinkBarItemNoBGSkin', styleGroup: 'displayer' } },
  }),
  'wysiwyg.viewer.skins.displayers.LinkBarItemNoBGSkin': skin({
    parts: [el('a#link', {}, el('div#image'))],
    css: { '%link': 'cursor:pointer;' },
    exports,
  }),
  'wysiwyg.viewer.skins.displayers.LinkBarItemSkin': skin({
    parts: [el('a#link', {}, el('span#image'))],
    params: { bg: color('color_11'), rd: radius('100%'), bgh: color('color_11') },
    css: {
      '%link': 'cursor:pointer;',
      '%image': 'z-index:10;',
      '%imageBG': 'overflow:hidden;background-color:[bg];[rd]  position:relative !important;top:0;left:0;',
      '%imageBG:hover': 'background-color:[bgh];',
    },
    exports,
  }),
}
