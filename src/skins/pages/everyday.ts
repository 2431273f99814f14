// Page boxes, the site's background, and full-width strips with a picture.
import { el, extend, radius, type SkinTable, shadow, size, skin } from '../../componentsCore/skin-utils/format'
import { bandBorders, bg, brd, content, fill, mobileInset, shd, thickness, under } from '../shared/rules'

export const parts = [el('div#bg'), content]
export const border = { brw: size('1px'), brd }

/** The page keeps some room below its last component. */
export const raised = { css: { '%inlineContent': `${fill}bottom:20px;` }, exports: { paddingBottom: '20px' } }

const plain = skin({
  parts,
  params: { bg },
  css: { '%bg': `overflow:hidden;${fill}background-color:[bg];`, ...raised.css },
  exports: raised.exports,
})
/** On phones, the box has a margin, but its content has none. */
export const page = extend(plain, { css: mobileInset('%bg') })

const looks: SkinTable = {
  BasicPageSkin: page,
  BorderPageSkin: extend(page, {
    params: { ...border, rd: radius('5px'), shd },
    css: { '%bg': `border:[brw] solid [brd];${fill}background-color:[bg];[rd]  [shd]  box-sizing:border-box;` },
  }),
  NoMarginPageSkin: plain,
  ResponsivePageWithColorBG: skin({ parts, params: { bg }, css: { '%bg': `${fill}background-color:[bg];` } }),
  TransparentPageSkin: skin({ parts, css: { '%bg': fill, ...mobileInset('%bg'), '%inlineContent': fill } }),
}

export const pageSkins: SkinTable = under('wysiwyg.viewer.skins.page.', looks)

/**
 * The layers of a background. There are two sets, because the previous background stays while the next one fades in.
 */
const layers = (when: string) =>
  el(`div#${when}`, {}, ...['Image', 'Video', 'Overlay'].map(layer => el(`div#${when}${layer}`)))

export const stripBorders = `${bandBorders}box-sizing:border-box;`

export const backgroundSkins: SkinTable = {
  'wysiwyg.viewer.skins.PageGroupSkin': skin({}),
  'wysiwyg.viewer.skins.siteBackgroundSkin': skin({
    parts: [layers('previous'), layers('current')],
    // The fixed picture stays behind the site. It would cover what the owner's codes write above and below it.
    css: { '%': 'width:100%;position:absolute;clip-path:inset(0 -100vw);' },
  }),
  'skins.viewer.bgimagestrip.BgImageStripSkin': skin({
    parts,
    params: { bg, shd: shadow('0 0 5px rgba(0, 0, 0, 0.7)'), ...thickness },
    css: { '%bg': `background-color:[bg];[shd]  ${fill}${stripBorders}`, '%inlineContent': fill },
  }),
}
