// Tips that explain a field.
import { color, el, radius, type SkinTable, shadow, skin, solidColor } from '../../componentsCore/skin-utils/format'

/**
 * Each tip is a container with one paragraph, and the word "hidden" in data-state hides it by
 * visibility, so it keeps its box and size while unseen. Placeholders such as [rd] stand where a
 * whole declaration belongs, while [txtcolor] is only a value. The first skin takes text and
 * background colours from parameters; the last one fixes the same two. The arrow of the middle
 * skin is a white 8px square with borders on the right and bottom only: turned by 45 degrees, that
 * corner points down. It must come after the paragraph, so that it is painted over the paragraph's
 * lower border.
 */
export const formSkins: SkinTable = {
  'quvapps.integration.skins.ecommerce.options.InfoTipSkin': skin({
    parts: [el('div._toolTipContainer', {}, el('p#content'))],
    params: {
      rd: radius('5px'),
      shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)'),
      txtcolor: solidColor('#656565'),
      bgcolor: color('#fffedf'),
    },
    css: {
      '%':
        'text-align:center;' +
        'font-family:"Helvetica Neue", "HelveticaNeueW01-55Roma", "HelveticaNeueW02-55Roma", ' +
        '"HelveticaNeueW10-55Roma", Helvetica, Arial, sans-serif;' +
        'font-size:12px;line-height:16px;[rd]  [shd]  color:[txtcolor];background:[bgcolor];position:absolute;' +
        'padding:5px;top:0;left:0;min-height:10px;min-width:10px;max-width:300px;',
      '% p': 'display:block;margin:0 0 5px 0;',
      '% strong,% b,% i,% big': 'font-size:12px;',
      '%[data-state~="hidden"]': 'visibility:hidden !important;',
    },
  }),
  'wysiwyg.viewer.skins.option.InfoTipArrowSkin': skin({
    parts: [el('div._toolTipContainer', {}, el('p#content._content'), el('div._arrow'))],
    params: { rd: radius('5px'), shd: shadow('0 1px 3px rgba(0, 0, 0, 0.25)') },
    css: {
      '% p': 'display:block;margin:0;',
      '% p%_content':
        'font-family:"Helvetica Neue", "HelveticaNeueW01-55Roma", "HelveticaNeueW02-55Roma", ' +
        '"HelveticaNeueW10-55Roma", Helvetica, Arial, sans-serif;' +
        'font-size:11px;line-height:16px;[rd]  [shd]  color:#666;padding:20px 10px;top:0;left:0;' +
        'box-shadow:rgba(0, 0, 0, 0.247059) 0 1px 3px;border:1px solid #999;' +
        'background:linear-gradient(to top, rgba(207, 229, 250, 0.1) 0, #fff 10px);background-position:bottom;' +
        'max-width:400px;position:relative;display:inline-block;overflow:hidden;',
      '%_arrow':
        'position:absolute;bottom:-4px;left:12px;width:8px;height:8px;background:#fff;border:solid #999;' +
        'border-width:0 1px 1px 0;transform:rotate(45deg);',
      '% strong,% b,% i,% big': 'font-size:12px;',
      '%[data-state~="hidden"]': 'visibility:hidden !important;',
    },
  }),
  'wysiwyg.viewer.skins.option.InfoTipSkin': skin({
    parts: [el('div._toolTipContainer', {}, el('p#content'))],
    params: { rd: radius('5px'), shd: shadow('0 1px 4px rgba(0, 0, 0, 0.6)') },
    css: {
      '%':
        'font-family:"Helvetica Neue","HelveticaNeueW01-55Roma","HelveticaNeueW02-55Roma",' +
        '"HelveticaNeueW10-55Roma", Helvetica, Arial,sans-serif;' +
        'font-size:12px;line-height:16px;[rd]  [shd]  min-height:10px;min-width:10px;max-width:300px;color:#656565;' +
        'background:#fffedf;position:absolute;padding:5px;top:0;left:0;',
      '% p': 'display:block;margin:0 0 5px 0;',
      '% strong,% b,% i,% big': 'font-size:12px;',
      '%[data-state~="hidden"]': 'visibility:hidden !important;',
    },
  }),
}
