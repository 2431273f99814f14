// The families of skins, and how the samples of each one are drawn.
import type { SkinProperties } from '../../src/componentsCore'
import type { StyleParams } from '../../src/componentsCore/skin-utils/compile'
import type { SkinDefinition, SkinTable } from '../../src/componentsCore/skin-utils/format'
import { applicationSkins } from '../../src/skins/applications/others'
import { areaSkins } from '../../src/skins/areas/everyday'
import { inlinePopupSkins } from '../../src/skins/areas/inlinePopups'
import { otherAreaSkins } from '../../src/skins/areas/others'
import { buttonSkins } from '../../src/skins/buttons/everyday'
import { otherButtonSkins } from '../../src/skins/buttons/others'
import { dialogSkins } from '../../src/skins/dialogs/others'
import { choiceSkins } from '../../src/skins/fields/choices'
import { comboBoxSkins } from '../../src/skins/fields/comboBoxes'
import { contactFormSkins } from '../../src/skins/fields/contactForms'
import { formSkins } from '../../src/skins/fields/forms'
import { listSkins } from '../../src/skins/fields/lists'
import { textAreaSkins, textInputSkins } from '../../src/skins/fields/texts'
import { gridGallerySkins } from '../../src/skins/galleries/grids'
import { generalItems, matrixGallerySkins } from '../../src/skins/galleries/matrices'
import { matrixItems } from '../../src/skins/galleries/matrixItems'
import { slideBoxSkins } from '../../src/skins/galleries/slideBoxes'
import { sliderItems } from '../../src/skins/galleries/sliderItems'
import { sliderGallerySkins } from '../../src/skins/galleries/sliders'
import { slideShowItems } from '../../src/skins/galleries/slideShowItems'
import { slideShowSkins } from '../../src/skins/galleries/slideShows'
import { lineSkins } from '../../src/skins/lines/everyday'
import { otherLineSkins } from '../../src/skins/lines/others'
import { anchorsMenuSkins } from '../../src/skins/menus/anchors'
import { arrowMenuSkins } from '../../src/skins/menus/arrows'
import { circleMenuSkins } from '../../src/skins/menus/circles'
import { menuSkins } from '../../src/skins/menus/everyday'
import { languageMenuSkins } from '../../src/skins/menus/languageMenu'
import { linedMenuSkins } from '../../src/skins/menus/lined'
import { linkBarSkins } from '../../src/skins/menus/linkBar'
import { listMenuSkins } from '../../src/skins/menus/lists'
import { ribbonMenuSkins } from '../../src/skins/menus/ribbons'
import { shinyMenuSkins } from '../../src/skins/menus/shiny'
import { slantedMenuSkins } from '../../src/skins/menus/slanted'
import { backgroundSkins, pageSkins } from '../../src/skins/pages/everyday'
import { otherPageSkins } from '../../src/skins/pages/others'
import { phoneSiteSkins } from '../../src/skins/phoneSites/others'
import { quickActionSkins } from '../../src/skins/phoneSites/quickActions'
import { imageSkins, photoSkins } from '../../src/skins/photos/everyday'
import { framedPhotoSkins } from '../../src/skins/photos/framed'
import { phoneGallerySkins } from '../../src/skins/photos/phoneGalleries'
import { phoneZoomSkins } from '../../src/skins/photos/phones'
import { zoomSkins } from '../../src/skins/photos/zoom'
import { stripSkins } from '../../src/skins/strips/everyday'
import { otherStripSkins } from '../../src/skins/strips/others'
import { anchorSkins, richTextSkins } from '../../src/skins/texts/everyday'
import { controlSkins } from '../../src/skins/videos/controls'
import { videoSkins } from '../../src/skins/videos/others'
import { soundSkins } from '../../src/skins/videos/sounds'
import { blog } from './blog'
import {
  anchorsMenu,
  comboBox,
  contactForm,
  type Draw,
  gallery,
  listMenu,
  menu,
  openBox,
  photo,
  quickActionBar,
  slideBox,
  textInput,
  videoControls,
} from './components'
import { picture } from './contents'
import { type Box, itemParts } from './items'
import { zoom } from './zooms'

/**
 * The width and height are those of one sample, before the skin's own limits on height apply. With
 * `draw`, main.ts uses neither `root` nor `parts`, so setting them beside it has no effect.
 * `chosen`, `room` and `states` count in both cases.
 */
export interface Family extends Box {
  /**
   * The keys matter as much as the values: main.ts uses a skin's name as the heading and id of its
   * row, and as the text that the filter searches.
   */
  skins: SkinTable
  /** Attributes that the family's components always have. */
  root?: Record<string, string>
  /** The props that the family's components give to single parts. */
  parts?(skin: SkinDefinition, box: Box, fonts: readonly string[]): SkinProperties
  /** Chosen values for the skin's parameters, where the defaults would be invisible. */
  chosen?: StyleParams
  /** Free space below a sample, for lists that open. */
  room?: number
  /** Draws the real component instead of only the skin's parts. */
  draw?: Draw
  /** The states to show. By default, those for which the skin has rules. */
  states?: readonly string[]
}
/**
 * Given only a size, a family is drawn from the bare parts of its skins, and its states are found
 * by searching the CSS. `more` is spread last, so a width or height in it would replace the one
 * given before.
 */
const family = (skins: SkinTable, width: number, height: number, more: Partial<Family> = {}): Family => ({
  skins,
  width,
  height,
  ...more,
})

/**
 * Builds a new table in the same order and leaves the given one unchanged, which matters because
 * several families cut their share from one table. If no skin is wanted, the table is empty, and
 * the page shows the family's heading without rows.
 */
const only = (skins: SkinTable, isWanted: (name: string, skin: SkinDefinition) => boolean): SkinTable =>
  Object.fromEntries(Object.entries(skins).filter(([name, skin]) => isWanted(name, skin)))
/**
 * The word may stand anywhere in the name, and capitals count: "Tiny" is found in "MyTinyMenu",
 * but not in "Mytinymenu".
 */
const named = (skins: SkinTable, word: string): SkinTable => only(skins, name => name.includes(word))
/**
 * The exact opposite of `named`. Used with the same word on the same table, the two split it
 * without losing a skin or showing one twice, as for `lines` and `vertical-lines`. The word must
 * therefore change in both families at once, or in neither.
 */
const notNamed = (skins: SkinTable, word: string): SkinTable => only(skins, name => !name.includes(word))
/**
 * Only the presence of the key in the exports counts, not its value. Skins that have it contain
 * buttons to repeat, so they are drawn as whole bars by the `menu` component, while the others are
 * shown as single buttons.
 */
const bars = (skins: SkinTable): SkinTable => only(skins, (_, { exports }) => 'repeaterButton' in exports)
/**
 * Takes what `bars` leaves. `menus` and `menu-buttons` share `plainMenus` in this way, and the two
 * shaped families share `shapedMenus`, so a new menu skin lands in exactly one family of its pair.
 */
const rest = (skins: SkinTable): SkinTable => only(skins, (_, { exports }) => !('repeaterButton' in exports))

/** Centers labels as the menu does: it sets the line height of its buttons. */
const centred = (_: SkinDefinition, { height }: Box): SkinProperties => ({
  link: { style: { textAlign: 'center' } },
  bg: { style: { textAlign: 'center' } },
  label: { children: 'Studio', style: { lineHeight: `${height}px` } },
})
/** Some skins only show a picture, and have no box. */
const pictured = ({ css }: SkinDefinition): SkinProperties => ('%bg' in css ? {} : { '': { children: picture() } })
/**
 * The numbers depend on each other and must change together: 2 of 6 seconds are heard, so the time
 * reads 0:02 / 0:06, the progress has value 2 and max 6, and `--heard` is 2 / 6, rounded to 33%.
 */
const sounding = () => ({
  title: { children: 'A bowl' },
  artist: { children: 'Salvenna' },
  time: { children: '0:02 / 0:06' },
  progress: { value: 2, max: 6, style: { '--heard': '33%' } },
  message: { children: '' },
})
/**
 * `contentOf` has a picture for a part named `preview` too. Hiding that part leaves the picture in
 * `videoFrame` as the one to be seen, as if the video had started.
 */
const playing = () => ({ videoFrame: { children: picture() }, preview: { style: { display: 'none' } } })

/** The dialog's component centers it by moving it by half its size. */
const centredDialog = ({ exports }: SkinDefinition): SkinProperties =>
  'register' in exports ? { dialog: { style: { translate: '-50% -50%' } } } : {}

/** Hides the overlay of items under the pointer. Applications bring their own. */
const rollover = (): SkinProperties => ({ rolloverHolder: { style: { display: 'none' } } })

/** The grids that show photos. The others get their items from applications. */
const photoGrids = only(gridGallerySkins, (_, { exports }) => 'img' in exports)

/** Skins of whole bars. The skins of their actions have no parts. */
const actionBars = only(quickActionSkins, (_, { react }) => react.length > 0)

/** The field of the older member dialogs. */
const squareInput = named(dialogSkins, 'TextInputSquare')

/**
 * Shared by the four families of displayers. `itemParts` works from the box of the sample, so the
 * same object serves 220 by 200 as well as 400 by 260. main.ts passes no index, so these samples
 * all show the first picture.
 */
const item = { root: { 'data-state': 'alignCenter showPanel' }, parts: itemParts }
/**
 * Naming the states replaces the search in the CSS: a bar is shown as normal and as `open`, even
 * if its skin has rules for further states. The room of 130 pixels becomes a margin below each
 * sample, so that an opened list does not cover the caption and the next row.
 */
const bar = { draw: menu, states: ['open'], room: 130 }
/**
 * Holds attributes for the root element. It is not the `placed` that main.ts imports from
 * `./components`, which is spread into a style.
 */
const placed = { root: { 'data-is-absolute-layout': 'true' } }
/**
 * The three fields take different ways: `chosen` goes into `createSkinCss` as the skin's
 * parameters, `root` becomes attributes of the sample, and `parts` gives props to parts by name.
 * None of them would change anything but the colours if this family had a `draw`, since only
 * `chosen` is used then.
 */
const button = {
  chosen: { xxx: 'color_18' },
  root: { 'data-state': 'desktop shouldUseFlex center', 'data-disabled': 'false' },
  // A function although its result is constant, because main.ts calls `parts` with the skin, the
  // box and the fonts. This one needs none of them.
  parts: () => ({ label: { children: 'Studio' } }),
}
/**
 * Attributes for one button from the middle of a bar. `centred` receives the box after the skin's
 * limits on height, so the line height follows the real sample: 48px in `menu-buttons`, but 60px
 * for a skin there that exports a `minH` of 60.
 */
const barButton = { root: { 'data-state': 'notMobile link', 'data-listposition': 'center' }, parts: centred }

/**
 * Where two of the tables have the same name, the later one wins. Skins of link bars are taken out
 * by name because they have a family of their own. A skin left in both would appear twice on the
 * page, with two rows under the same id.
 */
const plainMenus = only(
  { ...menuSkins, ...languageMenuSkins, ...linedMenuSkins, ...shinyMenuSkins },
  name => !(name in linkBarSkins),
)
/** Menus with shapes, which need more room. */
const shapedMenus = { ...arrowMenuSkins, ...circleMenuSkins, ...ribbonMenuSkins, ...slantedMenuSkins }

/**
 * The keys are the headings, the links at the top and the values of `?family=`, and their order is
 * the order on the page. A skin should be in one family only: its name is the id of its row, and
 * an address with a hash jumps to the first element with that id. When a table is split between
 * families, the tests on both sides have to stay opposites, as with "TextInputSquare", which moves
 * skins from `dialogs` to `text-inputs`.
 */
export const families: Record<string, Family> = {
  areas: family(
    only({ ...areaSkins, ...otherAreaSkins }, name => !(name in inlinePopupSkins)),
    260,
    160,
    placed,
  ),
  bands: family({ ...stripSkins, ...otherStripSkins }, 500, 120, placed),
  pages: family({ ...pageSkins, ...named(otherPageSkins, 'Page') }, 400, 200),
  backgrounds: family({ ...backgroundSkins, ...notNamed(otherPageSkins, 'Page') }, 260, 120, { parts: pictured }),
  texts: family({ ...richTextSkins, ...anchorSkins }, 260, 60),
  pictures: family(imageSkins, 260, 180, { parts: pictured }),
  photos: family({ ...photoSkins, ...framedPhotoSkins }, 260, 200, { draw: photo }),
  videos: family(videoSkins, 320, 200, { parts: playing }),
  sounds: family(soundSkins, 320, 72, { root: { 'data-state': 'resting' }, parts: sounding }),
  'video-controls': family(controlSkins, 480, 48, { draw: videoControls, states: [] }),
  buttons: family({ ...buttonSkins, ...otherButtonSkins }, 170, 56, button),
  lines: family(notNamed({ ...lineSkins, ...otherLineSkins }, 'Vertical'), 260, 5, {
    room: 30,
    parts: () => ({ '': {} }),
  }),
  'vertical-lines': family(named({ ...lineSkins, ...otherLineSkins }, 'Vertical'), 10, 120),
  menus: family(bars(plainMenus), 420, 48, bar),
  'menu-buttons': family(rest(plainMenus), 140, 48, barButton),
  'shaped-menus': family(bars(shapedMenus), 640, 140, bar),
  'shaped-menu-buttons': family(rest(shapedMenus), 300, 140, barButton),
  'list-menus': family(notNamed(listMenuSkins, 'Tiny'), 220, 132, { draw: listMenu, states: [], room: 40 }),
  'anchors-menus': family(notNamed(anchorsMenuSkins, 'ItemSkin'), 140, 112, { draw: anchorsMenu, states: [] }),
  'anchors-menu-items': family(named(anchorsMenuSkins, 'ItemSkin'), 140, 28),
  'phone-menus': family(named(listMenuSkins, 'Tiny'), 300, 320, { draw: listMenu, states: ['open'] }),
  'open-boxes': family(inlinePopupSkins, 300, 240, { draw: openBox, states: ['open'] }),
  'link-bars': family(linkBarSkins, 260, 40),
  'combo-boxes': family({ ...comboBoxSkins, ...listSkins }, 240, 60, {
    draw: comboBox,
    chosen: { arrowColor: 'color_15' },
  }),
  'text-inputs': family({ ...textInputSkins, ...squareInput }, 260, 60, { draw: textInput, room: 30 }),
  'text-areas': family(textAreaSkins, 260, 60),
  choices: family(choiceSkins, 260, 60),
  'contact-forms': family(notNamed(contactFormSkins, 'SkinDefault'), 320, 330, {
    draw: contactForm,
    states: ['error'],
    room: 60,
  }),
  forms: family({ ...formSkins, ...named(contactFormSkins, 'SkinDefault') }, 320, 60),
  dialogs: family(notNamed(dialogSkins, 'TextInputSquare'), 520, 420, { parts: centredDialog }),
  'matrix-galleries': family(matrixGallerySkins, 520, 260, {
    draw: gallery('MatrixGallery', { maxRows: 1 }),
    states: [],
    room: 200,
  }),
  'slide-shows': family(slideShowSkins, 520, 300, { draw: gallery('SlideShowGallery'), states: [] }),
  // Arrows and dots are white by default, so they need a colour here.
  'slide-boxes': family(slideBoxSkins, 400, 220, {
    draw: slideBox,
    states: [],
    chosen: { arrowColor: 'color_18', dotsColor: 'color_18' },
  }),
  'grid-galleries': family(photoGrids, 520, 300, { draw: gallery('PaginatedGridGallery', { maxRows: 2 }), states: [] }),
  'application-grids': family(
    only(gridGallerySkins, name => !(name in photoGrids)),
    520,
    300,
    { root: { 'data-state': 'notMobile autoplayOff' }, parts: rollover },
  ),
  'slider-galleries': family(sliderGallerySkins, 520, 180, {
    draw: gallery('SliderGallery', { aspectRatio: 1.3, maxSpeed: 4, loop: true }),
    states: [],
  }),
  displayers: family(generalItems, 220, 200, item),
  'matrix-displayers': family(matrixItems, 220, 200, item),
  'slide-show-displayers': family(slideShowItems, 400, 260, item),
  'slider-displayers': family(sliderItems, 220, 160, item),
  zoom: family({ ...zoomSkins, ...phoneZoomSkins }, 620, 420, { draw: zoom, states: [] }),
  'phone-galleries': family(phoneGallerySkins, 300, 240),
  'application-parts': family(named(applicationSkins, 'AppPartSkin'), 640, 480, {
    draw: blog,
    states: ['content', 'loading', 'error'],
  }),
  applications: family(notNamed(applicationSkins, 'AppPartSkin'), 300, 200),
  'phone-sites': family(
    only(phoneSiteSkins, name => !(name in actionBars)),
    300,
    60,
  ),
  'quick-actions': family(actionBars, 320, 280, { draw: quickActionBar, states: ['open'] }),
}
