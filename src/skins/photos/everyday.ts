// Pictures, bare and in the frames that most sites have. `contentPadding…` tells the photo how much room its frame
// takes on each side.
import {
  color,
  type Exports,
  el,
  extend,
  type Rules,
  radius,
  type SkinParam,
  type SkinTable,
  shadow,
  size,
  skin,
} from '../../componentsCore/skin-utils/format'
import { fill, tdr, under } from '../shared/rules'

const pictureRule = 'position:static;box-shadow:#000 0 0 0;'
const fixed = skin({ css: { '%image': `${pictureRule}user-select:none;` } })
/** The picture's component fills the root, so most of these skins only place it. */
export const imageSkins: SkinTable = {
  'skins.core.ImageNewSkinZoomable': fixed,
  'skins.core.ImageNewSkin': skin({ css: { '%': 'overflow:hidden;', '%image': pictureRule } }),
  'skins.core.ImageSkin': fixed,
  'skins.image.default': skin({}),
}

export const img = el('div#img')
export const link = el('a#link', {}, img)
export const zoomable: Exports = { img: { skin: 'skins.core.ImageNewSkinZoomable' } }

const sides = ['Left', 'Right', 'Top', 'Bottom'] as const
export const padding = (...value: Parameters<typeof size>): Record<string, SkinParam> =>
  Object.fromEntries(sides.map(side => [`contentPadding${side}`, size(...value)]))
export const more = (pixels: string, ...which: (typeof sides)[number][]): Exports =>
  Object.fromEntries((which.length ? which : sides).map(side => [`contentPadding${side}`, pixels]))

/** What all photos have, whatever their frame. */
export const common: Rules = {
  // On responsive sites, a column may be narrower than the photo was before, or would be with this height.
  '%[data-is-responsive=true]': 'min-width:0;',
  '%_zoomedin':
    'cursor:url([tdr]cursor_zoom_out.png), url([tdr]cursor_zoom_out.cur), auto;overflow:hidden;display:block;',
  '%_zoomedout': 'cursor:url([tdr]cursor_zoom_in.png), url([tdr]cursor_zoom_in.cur), auto;',
}

export const shd = shadow('0 1px 3px rgba(0, 0, 0, 0.5)')
export const border = { tdr, brd: color('color_11'), brw: size('2px'), ...padding(['brw']) }
export const innerCorners = { sizeRd: size(['rd']), sizeBrw: size(['brw']) }

/** A border around the picture, whose corners follow the inner edge. */
export const round = skin({
  parts: [link],
  params: { ...border, shd, rd: radius('5px'), ...innerCorners },
  css: {
    ...common,
    '%link': 'display:block;[rd]  [shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;height:100%;',
    '%img': 'overflow:hidden;border-radius:calc([sizeRd] - [sizeBrw]);',
  },
  exports: zoomable,
})

const bare: Rules = { ...common, '%link': 'display:block;overflow:hidden;', '%img': 'display:block;overflow:hidden;' }

const frames: SkinTable = {
  DefaultPhoto: skin({ parts: [link], params: { tdr }, css: bare, exports: { ...zoomable, ...more('0') } }),
  NoSkinPhoto: skin({
    parts: [link],
    params: { tdr, ...padding('0') },
    css: { ...bare, '%[data-is-responsive=true] :is(%link,%img)': fill },
    exports: zoomable,
  }),
  RoundPhoto: round,
  PolaroidPhoto: extend(round, {
    params: { brd: color('color_15') },
    css: {
      '%link':
        'display:block;[rd]  [shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;padding:0 0 30px 0;',
    },
    exports: more('30px', 'Bottom'),
  }),
  CirclePhoto: skin({
    parts: [link],
    params: { ...border, shd },
    css: {
      ...common,
      '%link':
        'display:block;border-radius:50%;[shd]  background-color:[brd];border:[brw] solid [brd];overflow:hidden;height:100%;',
      '%img': 'overflow:hidden;border-radius:50%;',
    },
    exports: zoomable,
  }),
}

export const photoSkins: SkinTable = {
  'wysiwyg.viewer.skins.ClipArtSkin': skin({
    parts: [el('div#outerFrame', {}, el('a#link', {}, el('div#wrp', {}, img)))],
    params: { tdr },
    css: { ...common, '%wrp': fill, '%img': 'height:100%;' },
    exports: zoomable,
  }),
  ...under('wysiwyg.viewer.skins.photo.', frames),
}
