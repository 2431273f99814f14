// Parts of data applications, tables, and small controls.
import {
  color,
  el,
  type SkinTable,
  shadow,
  size,
  skin,
  solidColor,
  transition,
} from '../../componentsCore/skin-utils/format'
import { blogSkins } from './blogs'
import { appControlSkins } from './controls'

export const appPartSkins: SkinTable = {
  ...blogSkins,
  'wysiwyg.viewer.skins.table.TableComponentDefaultSkin': skin({
    parts: [el('table#table', {}, el('thead#tableHeader'), el('tbody#tableBody'), el('tfoot#tableFooter'))],
    params: {
      shd: shadow('0 0 3px rgba(0, 0, 0, 0.5)'),
      bg: color('color_11'),
      brd: solidColor('color_14'),
      brw: size('0'),
      trans: transition('background-color 0.5s ease 0s'),
      bgh: color('color_13'),
    },
    css: {
      '%': '[shd]  background-color:[bg];box-sizing:border-box !important;padding:20px;border:solid [brd] [brw];',
      '% table': 'width:100%;border-collapse:collapse;font-family:"Arial";font-size:11px;',
      '% table *,% tbody': 'vertical-align:middle;',
      '% tbody td': 'background-color:[bg];border-bottom:solid 1px [brd];padding:5px;[trans]',
      '% tbody input[type="number"]': 'max-width:50px;text-align:center;',
      '% tbody tr:hover td': 'background-color:[bgh];',
      '% tbody tr%_spacer:hover td': 'background-color:[bg];',
      '% tr%_spacer': 'height:100%;',
      '% tr%_spacer td': 'padding:0 !important;border:0 none !important;',
    },
  }),
  'wysiwyg.viewer.skins.IFrameComponentSkin': skin({ parts: [el('div#iFrameHolder')] }),
  ...appControlSkins,
}
