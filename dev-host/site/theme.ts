// The example's theme: colours, fonts and styles, in the form in which the editor stores them.
import { mapValues } from 'es-toolkit'
import type { DataItem } from '../../src/page/records'

/** The colours' positions in the theme's list. */
export const colors = {
  white: 1,
  black: 2,
  paper: 11,
  linen: 12,
  sand: 13,
  stone: 14,
  ink: 15,
  blush: 16,
  peach: 17,
  clay: 18,
  rust: 19,
  umber: 20,
  mist: 21,
  haze: 22,
  sea: 23,
  deep: 24,
  night: 25,
  leaf: 26,
  sage: 27,
  moss: 28,
  fern: 29,
  pine: 30,
  cream: 31,
  straw: 32,
  honey: 33,
  amber: 34,
  bark: 35,
} as const
/**
 * The union of the names above. A misspelt colour in a style therefore fails the type check,
 * instead of becoming a reference to an undefined position.
 */
export type Color = keyof typeof colors

/**
 * Position is the only link between this list and `colors`: `clay` is 18, and entry 18, counted
 * from 0, is #A9532F. An entry inserted in the middle would shift all later colours, so a new one
 * belongs at the end, with its number added to `colors`. Positions 0 and 3 to 10 have no name
 * there. Some of them repeat a named colour, as entry 3 does with `clay`, and don't follow when
 * the named one is changed.
 */
const values = [
  '#FFFFFF',
  '#FFFFFF',
  '#000000',
  '#A9532F',
  '#33525C',
  '#D9A441',
  '#727272',
  '#B0B0B0',
  '#F1E8DC',
  '#727272',
  '#B0B0B0',
  '#FBF7F1',
  '#F1E8DC',
  '#D8C7B2',
  '#6E6157',
  '#29231F',
  '#F6E3D8',
  '#E5B69C',
  '#A9532F',
  '#823E22',
  '#4E2413',
  '#E1EAEC',
  '#AFC5CB',
  '#33525C',
  '#23393F',
  '#14242A',
  '#E7EADC',
  '#C5CDB0',
  '#838F68',
  '#58643F',
  '#343D26',
  '#FBF0D6',
  '#F0D69B',
  '#D9A441',
  '#90681E',
  '#573F14',
]

/** The eleven text styles of the theme, in their order. */
const fonts = [
  ['title', '500 76px/1.02em cormorant+garamond'],
  ['menu', '500 15px/1.4em work+sans'],
  ['page', '500 60px/1.06em cormorant+garamond'],
  ['headingXL', '500 46px/1.12em cormorant+garamond'],
  ['headingL', '500 34px/1.2em cormorant+garamond'],
  ['headingM', '600 25px/1.25em cormorant+garamond'],
  ['headingS', '600 13px/1.5em work+sans'],
  ['bodyL', '400 19px/1.6em work+sans'],
  ['bodyM', '400 16px/1.65em work+sans'],
  ['bodyS', '400 14px/1.6em work+sans'],
  ['bodyXS', '400 12px/1.5em work+sans'],
] as const
/**
 * Taken from the first item of each pair. It is a union of literal names only because `fonts` is
 * declared `as const`; otherwise it would widen to `string`, and `lineHeight` and `fontClass`
 * would accept names that aren't in the list.
 */
export type Font = (typeof fonts)[number][0]
/**
 * Cuts the line height out of the font shorthand: what follows the slash, up to the next space,
 * with its unit. For `page`, "500 60px/1.06em cormorant+garamond" gives "1.06em". The assertions
 * rely on each entry having a slash after the size; for an entry without one the match is null,
 * and this throws.
 */
export const lineHeight = (font: Font): string => /\/(\S+)/.exec(fonts.find(([name]) => name === font)![1])![1]!
/**
 * The number is the row in `fonts`, counted from 0: `title` gives "font_0" and `bodyXS` gives
 * "font_10". The styles below write such names out, for example 'font_8' for `bodyM`, so a changed
 * order in `fonts` would give them other fonts without a type error.
 */
export const fontClass = (font: Font): string => `font_${fonts.findIndex(([name]) => name === font)}`

/**
 * Gives a reference such as "color_18" for `clay`, not the hex value, so a new value in `values`
 * reaches the styles without a change to them. `themeData` recognises references by this prefix.
 */
const color = (name: Color): string => `color_${colors[name]}`
/**
 * Ends with a dot, because `box` puts the skin's own name directly behind it.
 */
const areas = 'wysiwyg.viewer.skins.area.'
/**
 * Shared by `band` and the `pages` style, which differ only in the last word of the skin.
 */
const screens = 'wysiwyg.viewer.skins.screenwidthcontainer.'

/** All pages have the same designed height, so that the footer is in the right place before anything is measured. */
export const pageSize = { height: 3000, mobileHeight: 3580 }

/**
 * The short form in which styles are written here. `themeData` adds the id and the type and works
 * out the source of each property, so none of these are repeated by hand.
 */
interface Style {
  /**
   * The full class name, stored as `componentClassName`. It is a plain string, so the type check
   * doesn't notice a typing mistake.
   */
  component: string
  /**
   * Also a full name. The prefixes differ too much between components for `themeData` to add one,
   * so it stores this unchanged.
   */
  skin: string
  /**
   * Numbers and switches are strings too, such as '0.5' and 'false'. Without this field,
   * `themeData` stores an empty object for the properties and another for their sources.
   */
  properties?: Record<string, string>
}

/**
 * Header, footer and plain strips differ only in component and colour. `bgctr` repeats the colour
 * of `bg`, but with an alpha of '0'. The name of a strip isn't always that of its colour:
 * `seaStrip` uses `deep`, which is color_24, while `sea` is color_23.
 */
const band = (component: string, name: Color): Style => ({
  component: `wysiwyg.viewer.components.${component}`,
  skin: `${screens}DefaultScreen`,
  properties: {
    bg: color(name),
    bgctr: color(name),
    'alpha-bgctr': '0',
    shd: 'none',
    'boxShadowToggleOn-shd': 'false',
  },
})
/**
 * `more` is spread last, so it replaces the defaults. A shadow takes two entries: `card` sets
 * `shd` and also 'boxShadowToggleOn-shd', which would otherwise stay 'false'. `component` can't be
 * changed through `more`, so `popup` spreads the finished style and sets its own component after
 * that; in the other order the container would win.
 */
const box = (name: Color, more: Record<string, string> = {}): Style => ({
  component: 'mobile.core.components.Container',
  skin: `${areas}DefaultAreaSkin`,
  properties: {
    bg: color(name),
    brd: color(name),
    brw: '0px',
    rd: '3px',
    shd: 'none',
    'boxShadowToggleOn-shd': 'false',
    ...more,
  },
})
/**
 * `back` colours both the surface and its border, and `over` does the same for the properties that
 * end in "h". The letters keep the colour `text` in both cases, unless `more` says otherwise:
 * `closeButton` passes its own `txth`, and alphas of '0' for surface and border. Like in `box`,
 * `more` comes last and wins.
 */
const button = (back: Color, text: Color, over: Color, more: Record<string, string> = {}): Style => ({
  component: 'wysiwyg.viewer.components.SiteButton',
  skin: 'wysiwyg.viewer.skins.button.BasicButton',
  properties: {
    bg: color(back),
    bgh: color(over),
    brd: color(back),
    brdh: color(over),
    brw: '1px',
    rd: '2px',
    fnt: 'font_1',
    shd: 'none',
    'boxShadowToggleOn-shd': 'false',
    txt: color(text),
    txth: color(text),
    ...more,
  },
})

/**
 * Text fields and choice lists share all properties, so that they look alike side by side in a
 * form. Only the component and the skin differ, and the skin is passed with its full name because
 * the two have no common prefix.
 */
const field = (component: string, skin: string): Style => {
  // Each suffix makes its own set of three properties; the empty one gives the plain names `bg`,
  // `brd` and `brw`. The position in this list also picks the border colour, so both lists must
  // keep the same order and length.
  const states = ['', 'h', 'f', 'e'].map((state, at) => {
    // For "e", `at` is 3, which picks `rust` and makes `brde` "color_19". The assertion holds
    // because there are four colours for four suffixes; a fifth suffix would find no colour here.
    const border = color((['sand', 'clay', 'clay', 'rust'] as const)[at]!)
    // Background and width are the same in each state, so only the border's colour changes and the
    // field keeps its size.
    return { [`bg${state}`]: color('white'), [`brd${state}`]: border, [`brw${state}`]: '1px' }
  })
  // The four small objects are merged into the common properties. No key occurs twice, so their
  // order doesn't matter: 11 common ones and 4 times 3 make 23.
  return {
    component: `wysiwyg.viewer.components.inputs.${component}`,
    skin,
    properties: Object.assign(
      {
        fnt: 'font_8',
        fntlbl: 'font_9',
        txt: color('ink'),
        txt2: color('stone'),
        txt_placeholder: color('stone'),
        txtlbl: color('stone'),
        txtlblrq: color('clay'),
        arrowColor: color('clay'),
        rd: '2px',
        shd: 'none',
        'boxShadowToggleOn-shd': 'false',
      },
      ...states,
    ),
  }
}

/**
 * `family` is joined to `component` without a separator, so it has to end with a dot. `roundSound`
 * passes its own, since its class lies outside the usual namespace; the skin is always given in
 * full.
 */
const sound = (component: string, skin: string, family = 'wysiwyg.viewer.components.'): Style => ({
  component: family + component,
  skin,
  properties: {
    bg: color('white'),
    txt: color('ink'),
    txt2: color('stone'),
    fill: color('clay'),
    icon: color('white'),
    fnt: 'font_8',
    rd: '4px',
  },
})

/**
 * The width is fixed at one pixel, and only the colour varies between `line` and `darkLine`.
 */
const line = (name: Color): Style => ({
  component: 'wysiwyg.viewer.components.FiveGridLine',
  skin: 'wysiwyg.viewer.skins.line.SolidLine',
  properties: { brd: color(name), lnw: '1px' },
})

/**
 * `fnt` is a position in `fonts`: 'font_9' is `bodyS` with 14 pixels, and 'font_8' is `bodyM` with
 * 16. The two menus differ in nothing else.
 */
const languageMenu = (fnt: string): Style => ({
  component: 'wysiwyg.viewer.components.LanguageSelector',
  skin: 'wysiwyg.viewer.skins.LanguageSelectorSkin',
  properties: { txt: color('ink'), fnt },
})

/**
 * Each key becomes the id of a stored style, so renaming one changes the data as well as
 * `StyleId`. The colour boxes are made from `colors`: `clay` gives `clayBox`. `Object.fromEntries`
 * loses the exact names, and the cast brings them back for the types. A new colour must not be
 * called `hover`, `media` or `state`, as its box would share a key with another style. The shadows
 * of `card` and `menu` contain the numbers of `ink` (41, 35, 31 is #29231F), so they don't follow
 * when that colour changes.
 */
export const styles = {
  languages: languageMenu('font_9'),
  // Phones zoom in on fields with smaller letters.
  phoneLanguages: languageMenu('font_8'),
  plainPage: { component: 'mobile.core.components.Page', skin: 'wysiwyg.viewer.skins.page.TransparentPageSkin' },
  pages: { component: 'wysiwyg.viewer.components.PagesContainer', skin: `${screens}TransparentScreen` },
  pageGroup: { component: 'wysiwyg.viewer.components.PageGroup', skin: 'wysiwyg.viewer.skins.PageGroupSkin' },
  header: band('HeaderContainer', 'paper'),
  footer: band('FooterContainer', 'ink'),
  paperStrip: band('ScreenWidthContainer', 'paper'),
  linenStrip: band('ScreenWidthContainer', 'linen'),
  seaStrip: band('ScreenWidthContainer', 'deep'),
  pictureStrip: {
    component: 'wysiwyg.viewer.components.BgImageStrip',
    skin: 'skins.viewer.bgimagestrip.BgImageStripSkin',
    properties: { bg: color('ink'), shd: 'none', 'boxShadowToggleOn-shd': 'false' },
  },
  columnsStrip: {
    component: 'wysiwyg.viewer.components.StripColumnsContainer',
    skin: 'wysiwyg.viewer.skins.stripContainer.DefaultStripContainer',
  },
  column: {
    component: 'wysiwyg.viewer.components.Column',
    skin: 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',
  },
  gluedApplication: {
    component: 'wysiwyg.viewer.components.tpapps.TPAGluedWidget',
    skin: 'wysiwyg.viewer.skins.TPAWidgetSkin',
  },
  application: {
    component: 'wysiwyg.viewer.components.tpapps.TPAWidget',
    skin: 'wysiwyg.viewer.skins.TPAWidgetSkin',
    properties: { param_color_button: color('clay'), param_color_card: color('white') },
  },
  applicationPage: {
    component: 'wysiwyg.viewer.components.tpapps.TPASection',
    skin: 'wysiwyg.viewer.skins.TPASectionSkin',
    properties: {
      param_color_button: color('clay'),
      param_color_card: color('paper'),
      // Font pickers don't offer this one, but the owner may have it from his designer.
      param_font_heading: JSON.stringify({ fontStyleParam: true, preset: 'Custom', family: 'klee+one', size: 25 }),
    },
  },
  reference: { component: 'wysiwyg.viewer.components.RefComponent', skin: 'skins.core.InlineSkin' },
  repeater: { component: 'wysiwyg.viewer.components.Repeater', skin: 'skins.core.InlineSkin' },
  repeaterCard: {
    component: 'wysiwyg.viewer.components.MediaContainer',
    skin: 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',
  },
  hoverBox: {
    component: 'wysiwyg.viewer.components.HoverBox',
    skin: 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',
  },
  mediaBox: {
    component: 'wysiwyg.viewer.components.MediaBox',
    skin: 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',
  },
  group: { component: 'wysiwyg.viewer.components.Group', skin: 'wysiwyg.viewer.components.GroupSkin' },
  text: { component: 'wysiwyg.viewer.components.WRichText', skin: 'wysiwyg.viewer.skins.WRichTextNewSkin' },
  photo: { component: 'wysiwyg.viewer.components.WPhoto', skin: 'wysiwyg.viewer.skins.photo.NoSkinPhoto' },
  roundPhoto: {
    component: 'wysiwyg.viewer.components.WPhoto',
    skin: 'wysiwyg.viewer.skins.photo.RoundPhoto',
    properties: { rd: '4px', brw: '0px', brd: color('linen'), shd: 'none', 'boxShadowToggleOn-shd': 'false' },
  },
  clayButton: button('clay', 'white', 'rust'),
  lightButton: button('paper', 'ink', 'linen'),
  lineButton: button('paper', 'paper', 'clay', { 'alpha-bg': '0', brdh: color('clay') }),
  popup: { ...box('paper', { rd: '0px' }), component: 'wysiwyg.viewer.components.PopupContainer' },
  closeButton: {
    ...button('paper', 'stone', 'paper', {
      txth: color('clay'),
      'alpha-bg': '0',
      'alpha-bgh': '0',
      'alpha-brd': '0',
      'alpha-brdh': '0',
    }),
    component: 'wysiwyg.viewer.components.PopupCloseTextButton',
  },
  card: box('white', { shd: '0 12px 32px -16px rgba(41, 35, 31, 0.35)', 'boxShadowToggleOn-shd': 'true' }),
  ...(Object.fromEntries(Object.keys(colors).map(name => [`${name}Box`, box(name as Color)])) as Record<
    `${Color}Box`,
    Style
  >),
  sliderGallery: {
    component: 'wysiwyg.viewer.components.SliderGallery',
    skin: 'wysiwyg.viewer.skins.galleryslider.SliderGalleryDefaultSkin',
    properties: { rd: '3px', brw: '0px', brd: color('linen'), bg: color('ink'), 'alpha-bg': '0.25' },
  },
  gridGallery: {
    component: 'wysiwyg.viewer.components.PaginatedGridGallery',
    skin: 'wysiwyg.viewer.skins.paginatedgrid.PaginatedGridDefaultSkin',
    properties: {
      bg: color('ink'),
      'alpha-bg': '0.72',
      txt: color('white'),
      linkColor: color('honey'),
      fntt: 'font_5',
      fntds: 'font_9',
    },
  },
  matrixGallery: {
    component: 'wysiwyg.viewer.components.MatrixGallery',
    skin: 'wysiwyg.viewer.skins.gallerymatrix.GlowLineMatrixGallery',
    properties: {
      bgh: color('paper'),
      'alpha-bgh': '0.9',
      ttl: color('ink'),
      txt: color('amber'),
      fntt: 'font_5',
      fntds: 'font_9',
      rd: '3px',
      shd: 'none',
      ishd: 'none',
    },
  },
  slideShow: {
    component: 'wysiwyg.viewer.components.SlideShowGallery',
    skin: 'wysiwyg.viewer.skins.SlideShowGallerySkin',
  },
  slides: {
    component: 'wysiwyg.viewer.components.BoxSlideShow',
    skin: 'wysiwyg.common.components.boxSlideShow.viewer.skins.thinArrowsLargeSelectedCircleSkin',
    properties: { arrowColor: color('white'), dotsColor: color('white'), rd: '3px' },
  },
  slide: {
    component: 'wysiwyg.viewer.components.BoxSlideShowSlide',
    skin: 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',
  },
  stateBox: {
    component: 'wysiwyg.viewer.components.StateBox',
    skin: 'wysiwyg.common.components.statebox.viewer.skins.StateBoxSkin',
  },
  boxState: {
    component: 'wysiwyg.viewer.components.StateBoxState',
    skin: 'wysiwyg.viewer.skins.mediaContainer.DefaultMediaContainer',
  },
  field: field('TextInput', 'wysiwyg.viewer.skins.appinputs.AppsTextInputSkin'),
  choice: field('ComboBoxInput', 'ComboBoxInputSkin'),
  contactForm: {
    component: 'wysiwyg.viewer.components.DynamicContactForm',
    skin: 'wysiwyg.viewer.skins.contactform.VerticalForm',
    properties: { bg: color('white'), main: color('clay'), onMain: color('white') },
  },
  drawing: { component: 'wysiwyg.viewer.components.VectorImage', skin: 'wysiwyg.viewer.skins.VectorImageSkin' },
  player: { component: 'wysiwyg.viewer.components.MediaPlayer', skin: 'skins.viewer.mediaPlayerDefaultSkin' },
  playerControls: { component: 'wysiwyg.viewer.components.MediaControls', skin: 'skins.viewer.mediaControlsDarkSkin' },
  playButton: {
    component: 'wysiwyg.viewer.components.MediaOverlayControls',
    skin: 'skins.viewer.mediaOverlayControlsDefaultSkin',
  },
  video: { component: 'wysiwyg.viewer.components.Video', skin: 'wysiwyg.viewer.skins.VideoSkin' },
  frameVideo: {
    component: 'wysiwyg.viewer.components.background.iframeVideo',
    skin: 'skins.viewer.bgVideo.iframeVideoSkin',
  },
  sound: sound('AudioPlayer', 'wysiwyg.viewer.skins.AudioPlayerSkin'),
  roundSound: sound(
    'SingleAudioPlayer',
    'wysiwyg.common.components.singleaudioplayer.viewer.skins.EPlayerRoundPlay',
    'wysiwyg.common.components.singleaudioplayer.viewer.',
  ),
  progress: { component: 'quvui.ProgressBar', skin: 'quvui.ProgressBar' },
  table: {
    component: 'wysiwyg.viewer.components.Table',
    skin: 'wysiwyg.viewer.skins.table.TableComponentDefaultSkin',
    properties: { bg: color('white'), bgh: color('linen'), brd: color('sand'), shd: 'none' },
  },
  linkBar: { component: 'wysiwyg.viewer.components.LinkBar', skin: 'wysiwyg.viewer.skins.LinkBarNoBGSkin' },
  menuButton: {
    component: 'wysiwyg.viewer.components.MenuToggle',
    skin: 'wysiwyg.viewer.skins.menuToggle.defaultSkin',
    properties: { txt: color('ink') },
  },
  drawer: {
    component: 'wysiwyg.viewer.components.MenuContainer',
    skin: 'wysiwyg.viewer.skins.menuContainer.defaultSkin',
    properties: { bg: color('paper'), veil: color('ink'), 'alpha-veil': '0.5' },
  },
  pageList: {
    component: 'wysiwyg.viewer.components.ExpandableMenu',
    skin: 'wysiwyg.viewer.skins.ExpandableMenuSkin',
    properties: { fnt: 'font_7', txt: color('ink'), txth: color('clay'), txts: color('clay') },
  },
  popover: {
    component: 'wysiwyg.viewer.components.Popover',
    skin: 'wysiwyg.viewer.skins.popover.defaultSkin',
    properties: { bg: color('paper') },
  },
  quickActions: {
    component: 'wysiwyg.viewer.components.QuickActionBar',
    skin: 'wysiwyg.viewer.skins.quickActionBar.floatingSkin',
    properties: { bg: color('white'), txt: color('ink'), main: color('clay'), onMain: color('white'), fnt: 'font_9' },
  },
  quickAction: {
    component: 'wysiwyg.viewer.components.QuickActionBarItem',
    skin: 'wysiwyg.viewer.skins.quickActionBar.actionSkin',
  },
  line: line('sand'),
  darkLine: line('stone'),
  listPart: { component: 'quvapps.integration.components.AppPart2', skin: 'wysiwyg.viewer.skins.AppPartSkin' },
  appPart: { component: 'quvapps.integration.components.AppPart', skin: 'wysiwyg.viewer.skins.AppPartSkin' },
  loginBar: { component: 'wysiwyg.viewer.components.LoginSocialBar', skin: 'wysiwyg.viewer.skins.LoginSocialBarSkin' },
  anchor: {
    component: 'wysiwyg.common.components.anchor.viewer.Anchor',
    skin: 'wysiwyg.common.components.anchor.viewer.skins.AnchorSkin',
  },
  anchorsMenu: {
    component: 'wysiwyg.common.components.verticalanchorsmenu.viewer.VerticalAnchorsMenu',
    skin: 'wysiwyg.common.components.verticalanchorsmenu.viewer.skins.VerticalAnchorsMenuSymbolWithHiddenTextSkin',
    properties: { fnt: 'font_9', txt: color('paper'), dark: color('ink'), bright: color('paper') },
  },
  menu: {
    component: 'wysiwyg.viewer.components.menus.DropDownMenu',
    skin: 'wysiwyg.common.components.dropdownmenu.viewer.skins.TextOnlyMenuButtonSkin',
    properties: {
      fnt: 'font_1',
      txt: color('ink'),
      txth: color('clay'),
      txts: color('clay'),
      pad: '7',
      bgDrop: color('white'),
      rd: '3px',
      shd: '0 12px 32px -16px rgba(41, 35, 31, 0.45)',
    },
  },
} satisfies Record<string, Style>
/**
 * Exact names, including the boxes such as `paperBox`. This works because `styles` is checked with
 * `satisfies`; a type annotation of `Record<string, Style>` would reduce the union to `string`.
 */
export type StyleId = keyof typeof styles

/**
 * Builds new records at each call and copies the lists and properties, so a caller that changes
 * the result doesn't change `values` or `styles`. The styles are spread after THEME_DATA, so a
 * style with that name would replace the theme. The source of a property depends on its value, not
 * its key: `param_color_button` holds "color_18" and counts as 'theme', while `param_font_heading`
 * holds JSON, which begins with a brace, and counts as 'value'. All fonts get color_15, which is
 * `ink`.
 */
export const themeData = (): Record<string, DataItem> => ({
  THEME_DATA: {
    id: 'THEME_DATA',
    type: 'WFlatTheme',
    color: [...values],
    font: fonts.map(([, font]) => `normal normal ${font} {color_15}`),
  },
  ...Object.fromEntries(
    Object.entries(styles as Record<string, Style>).map(([id, { component, skin, properties = {} }]) => [
      id,
      {
        id,
        type: 'TopLevelStyle',
        componentClassName: component,
        skin,
        style: {
          properties: { ...properties },
          propertiesSource: mapValues(properties, value => (/^(color|font)_/.test(value) ? 'theme' : 'value')),
        },
      },
    ]),
  ),
})
