// The skins in groups, and what a sample of each group is like.
import type { SkinProperties } from '../../src/componentsCore'
import type { SkinDefinition, SkinTable } from '../../src/componentsCore/skin-utils/format'
import { appFrameSkins } from '../../src/skins/appFrames'
import { appPartSkins } from '../../src/skins/appParts'
import { areaSkins } from '../../src/skins/areas'
import { buttonSkins } from '../../src/skins/buttons'
import { choiceSkins } from '../../src/skins/choices'
import { comboBoxSkins } from '../../src/skins/comboBox'
import { dialogSkins } from '../../src/skins/dialogs'
import { formSkins } from '../../src/skins/forms'
import { generalDisplayers, matrixGallerySkins } from '../../src/skins/galleryItems'
import { gridGallerySkins } from '../../src/skins/gridGalleries'
import { imageButtonSkins } from '../../src/skins/imageButtons'
import { imageZoomSkins } from '../../src/skins/imageZoom'
import { legacySkins } from '../../src/skins/legacy'
import { lineSkins } from '../../src/skins/lines'
import { linkBarSkins } from '../../src/skins/linkBar'
import { matrixDisplayers } from '../../src/skins/matrixDisplayers'
import { anchorSkins, imageSkins, pageGroupSkins, richTextSkins } from '../../src/skins/media'
import { menuSkins } from '../../src/skins/menus'
import { olderMenuSkins } from '../../src/skins/olderMenus'
import { backgroundSkins, pageSkins } from '../../src/skins/pages'
import { photoSkins } from '../../src/skins/photos'
import { rareAreaSkins } from '../../src/skins/rareAreas'
import { rareButtonSkins } from '../../src/skins/rareButtons'
import { rareComboBoxSkins } from '../../src/skins/rareComboBoxes'
import { rareLineSkins } from '../../src/skins/rareLines'
import { rareMenuSkins } from '../../src/skins/rareMenus'
import { rarePageSkins } from '../../src/skins/rarePages'
import { rarePhotoSkins } from '../../src/skins/rarePhotos'
import { rareScreenWidthSkins } from '../../src/skins/rareScreenWidth'
import { screenWidthSkins } from '../../src/skins/screenWidth'
import { shapedButtonSkins } from '../../src/skins/shapedButtons'
import { sliderDisplayers } from '../../src/skins/sliderDisplayers'
import { sliderGallerySkins } from '../../src/skins/sliderGalleries'
import { slideShowDisplayers } from '../../src/skins/slideShowDisplayers'
import { textInputSkins } from '../../src/skins/textInputs'
import { mobilePhotoSkins, touchZoomSkins } from '../../src/skins/touchZoom'
import { videoSkins } from '../../src/skins/videos'
import { comboBox, menu, photo, type Draw } from './components'
import { picture, story } from './contents'
import { itemParts, type Box } from './items'

export interface Family extends Box {
  skins: SkinTable
  /** What its components always write on their root. */
  root?: Record<string, string>
  /** What its components give to single parts. */
  parts?(skin: SkinDefinition, box: Box): SkinProperties
  /** Free space below, for lists that drop out. */
  room?: number
  /** Draws the samples in place of the skin's bare parts. */
  draw?: Draw
  /** Without a list those that the skin has rules for are shown. */
  states?: readonly string[]
}
const family = (skins: SkinTable, width: number, height: number, more: Partial<Family> = {}): Family => ({
  skins,
  width,
  height,
  ...more,
})

const only = (skins: SkinTable, isWanted: (name: string, skin: SkinDefinition) => boolean): SkinTable =>
  Object.fromEntries(Object.entries(skins).filter(([name, skin]) => isWanted(name, skin)))
const named = (skins: SkinTable, word: string): SkinTable => only(skins, name => name.includes(word))
const notNamed = (skins: SkinTable, word: string): SkinTable => only(skins, name => !name.includes(word))
const bars = (skins: SkinTable): SkinTable => only(skins, (_, { exports }) => 'repeaterButton' in exports)
const rest = (skins: SkinTable): SkinTable => only(skins, (_, { exports }) => !('repeaterButton' in exports))

/** The menu gives its buttons their line height. Other buttons centre their label by themselves. */
const centred = (_: SkinDefinition, { height }: Box): SkinProperties => ({
  link: { style: { textAlign: 'center' } },
  bg: { style: { textAlign: 'center' } },
  label: { children: 'Studio', style: { lineHeight: `${height}px` } },
})
/** A skin without a box of its own shows the picture alone. */
const pictured = ({ css }: SkinDefinition): SkinProperties => ('%bg' in css ? {} : { '': { children: picture() } })
/** Texts without a part for them stand in the root. */
const written = ({ react }: SkinDefinition): SkinProperties => (react.length ? {} : { '': { addChildren: story } })
const playing = () => ({ videoFrame: { children: picture() }, preview: { style: { display: 'none' } } })

/** Lies over the item that the pointer is on. Applications bring one of their own. */
const rollover = ({ exports }: SkinDefinition): SkinProperties => {
  const overFirst = { position: 'absolute', left: 0, top: 0, width: 160, height: 240 }
  return { rolloverHolder: { style: 'img' in exports ? overFirst : { display: 'none' } } }
}

const item = { root: { 'data-state': 'alignCenter showPanel' }, parts: itemParts }
const bar = { draw: menu, states: ['open'], room: 130 }
const placed = { root: { 'data-is-absolute-layout': 'true' } }
const button = {
  root: { 'data-state': 'desktop shouldUseFlex center', 'data-disabled': 'false' },
  parts: () => ({ label: { children: 'Studio' } }),
}
const barButton = { root: { 'data-state': 'notMobile link', 'data-listposition': 'center' }, parts: centred }

export const families: Record<string, Family> = {
  areas: family({ ...areaSkins, ...rareAreaSkins }, 260, 160, placed),
  bands: family({ ...screenWidthSkins, ...rareScreenWidthSkins }, 500, 120, placed),
  pages: family({ ...pageSkins, ...named(rarePageSkins, 'Page') }, 400, 200),
  backgrounds: family({ ...backgroundSkins, ...notNamed(rarePageSkins, 'Page'), ...pageGroupSkins }, 260, 120, { parts: pictured }),
  texts: family({ ...richTextSkins, ...anchorSkins }, 260, 60, { parts: written }),
  pictures: family(imageSkins, 260, 180, { parts: pictured }),
  photos: family({ ...photoSkins, ...rarePhotoSkins }, 260, 200, { draw: photo }),
  videos: family(videoSkins, 320, 200, { parts: playing }),
  buttons: family({ ...buttonSkins, ...rareButtonSkins, ...shapedButtonSkins, ...imageButtonSkins }, 170, 56, button),
  lines: family(notNamed({ ...lineSkins, ...rareLineSkins }, 'Vertical'), 260, 5, { room: 30 }),
  'vertical-lines': family(named({ ...lineSkins, ...rareLineSkins }, 'Vertical'), 10, 120),
  menus: family(bars({ ...menuSkins, ...rareMenuSkins }), 420, 48, bar),
  'menu-buttons': family(rest({ ...menuSkins, ...rareMenuSkins }), 140, 48, barButton),
  'older-menus': family(bars(olderMenuSkins), 640, 140, bar),
  'older-menu-buttons': family(rest(olderMenuSkins), 300, 140, barButton),
  'link-bars': family(linkBarSkins, 260, 40),
  'combo-boxes': family({ ...comboBoxSkins, ...rareComboBoxSkins, ...named(choiceSkins, 'ComboBox') }, 240, 60, { draw: comboBox }),
  'text-inputs': family(textInputSkins, 260, 60),
  choices: family(notNamed(choiceSkins, 'ComboBox'), 260, 60),
  forms: family(formSkins, 320, 60),
  dialogs: family(dialogSkins, 520, 420),
  'matrix-galleries': family(matrixGallerySkins, 520, 260),
  'grid-galleries': family(gridGallerySkins, 520, 300, { root: { 'data-state': 'notMobile autoplayOff' }, parts: rollover }),
  'slider-galleries': family(notNamed(sliderGallerySkins, 'Displayer'), 520, 180),
  displayers: family(generalDisplayers, 220, 200, item),
  'matrix-displayers': family(matrixDisplayers, 220, 200, item),
  'slide-show-displayers': family(slideShowDisplayers, 400, 260, item),
  'slider-displayers': family({ ...sliderDisplayers, ...named(sliderGallerySkins, 'Displayer') }, 220, 160, item),
  zoom: family({ ...imageZoomSkins, ...touchZoomSkins }, 520, 360),
  'mobile-photos': family(mobilePhotoSkins, 300, 240),
  applications: family({ ...appFrameSkins, ...appPartSkins }, 300, 200),
  legacy: family(legacySkins, 300, 60),
}
