// Functions that make components in the form in which the editor stores them.
//
//   page({ id: 'shop', height: 600, mobileHeight: 500 }, [
//     text(words('page', 'Our shop'), [0, 60, 480, 70], [20, 30, 280, 40]),
//     photo('bowls.jpg', 'A stack of bowls', [520, 60, 460, 300], [20, 90, 280, 180]),
//   ])
import type { Box, Item, Part } from './document'
import { type Color, colors, type Font, fontClass, lineHeight, type StyleId } from './theme'

interface Look {
  color?: Color
  align?: 'left' | 'center' | 'right'
  tag?: string | undefined
}
const tags: Partial<Record<Font, string>> = { title: 'h1', page: 'h1', headingXL: 'h2', headingM: 'h3' }

/** A paragraph or heading of formatted text. */
export const words = (
  font: Font,
  markup: string,
  { color, align = 'left', tag = tags[font] ?? 'p' }: Look = {},
): string => {
  const inner = color ? `<span class="color_${colors[color]}">${markup}</span>` : markup
  return `<${tag} class="${fontClass(font)}" style="line-height:${lineHeight(font)};text-align:${align}">${inner}</${tag}>`
}

/**
 * A text. Links in the markup refer to `links`: `<a dataquery="#visit">` needs `{ id: 'visit', ...pageLink('visit') }`.
 */
export const text = (markup: string, box: Box, mobile?: Box, links: Item[] = []): Part => ({
  style: 'text',
  box,
  mobile,
  data: { type: 'StyledText', text: markup, stylesMapId: 'CK_EDITOR_PARAGRAPH_STYLES', linkList: links },
  properties: { type: 'WRichTextProperties', packed: false, brightness: 1 },
})

/** Shows a block of another page. */
export const sharedBlock = (pageId: string, rootCompId: string, box: Box, mobile?: Box): Part => ({
  style: 'reference',
  box,
  mobile,
  data: { type: 'InternalRef', pageId, rootCompId },
})

/** A picture. All pictures of the example have the same size, except for the wide one. */
export const image = (uri: string, alt: string): Item => {
  const size = uri === 'bay.jpg' ? { width: 2000, height: 1250 } : { width: 1500, height: 1000 }
  return { type: 'Image', uri, alt, title: '', description: '', ...size }
}

export const photo = (uri: string, alt: string, box: Box, mobile?: Box, link?: Item): Part => ({
  style: 'roundPhoto',
  box,
  mobile,
  data: { ...image(uri, alt), ...(link && { link }) },
  properties: { type: 'WPhotoProperties', displayMode: 'fill', onClickBehavior: 'goToLink' },
})

/** A photo that a click opens over the page, with a title and a text. */
export function openingPhoto(
  uri: string,
  alt: string,
  box: Box,
  mobile: Box,
  title: string,
  description: string,
): Part {
  const { data, ...part } = photo(uri, alt, box, mobile)
  return {
    ...part,
    data: { ...data!, title, description },
    properties: { ...part.properties!, onClickBehavior: 'zoomMode' },
  }
}

export const button = (
  label: string,
  link: Item | undefined,
  box: Box,
  mobile?: Box,
  style: StyleId = 'clayButton',
): Part => ({
  style,
  box,
  mobile,
  data: { type: 'LinkableButton', label, ...(link && { link }) },
  properties: { type: 'SiteButtonProperties', align: 'center', margin: 0, padding: '' },
})

const labelled = {
  required: true,
  labelMargin: 6,
  labelPadding: 0,
  textAlignment: 'left',
  textPadding: 12,
  inputHeight: 46,
}

/** A text field with its label. `more` sets its rules, for example the allowed length. */
export const field = (label: string, placeholder: string, box: Box, mobile: Box, more: Partial<Item> = {}): Part => ({
  style: 'field',
  box,
  mobile,
  data: { type: 'TextInput', textType: 'text', label, placeholder, value: '', ...more },
  properties: { type: 'TextInputProperties', ...labelled },
})
export const choice = (
  label: string,
  placeholder: string,
  options: readonly string[],
  box: Box,
  mobile: Box,
): Part => ({
  style: 'choice',
  box,
  mobile,
  data: {
    type: 'SelectableList',
    label,
    value: '',
    placeholder: { text: placeholder, value: '' },
    options: options.map(text => ({ type: 'SelectOption', text, value: text })),
  },
  properties: { type: 'ComboBoxInputProperties', ...labelled },
})

/** A vector drawing from "media/shapes". Its numbered colours are replaced by colours of the theme. */
export const drawing = (svgId: string, alt: string, colorNames: Color[], box: Box, mobile: Box): Part => ({
  style: 'drawing',
  box,
  mobile,
  data: { type: 'VectorImage', svgId, alt },
  properties: { type: 'VectorImageProperties', displayMode: 'fit', preserveViewBox: false },
  design: {
    type: 'VectorImageDesignData',
    shapeStyle: { opacity: 1 },
    overrideColors: Object.fromEntries(colorNames.map((name, at) => [`color${at + 1}`, `color_${colors[name]}`])),
  },
})

/** A row of small pictures with links. */
export const linkBar = (
  iconSize: number,
  spacing: number,
  icons: [uri: string, title: string, link: Item][],
  box: Box,
  mobile: Box,
): Part => ({
  style: 'linkBar',
  box,
  mobile,
  data: { type: 'ImageList', items: icons.map(([uri, title, link]) => ({ ...image(uri, title), title, link })) },
  properties: { type: 'LinkBarProperties', iconSize, spacing, orientation: 'HORIZ' },
})

/** The box of a popup, centered in the window. */
export const popupBox = (size: Size, mobileSize: Size, parts: Part[]): Part => ({
  style: 'popup',
  parts,
  box: [0, 0, ...size],
  mobile: [0, 0, ...mobileSize],
  properties: {
    type: 'PopupContainerProperties',
    alignmentType: 'nineGrid',
    horizontalAlignment: 'center',
    verticalAlignment: 'center',
    horizontalOffset: 0,
    verticalOffset: 0,
  },
})
type Size = readonly [width: number, height: number]

export const closeButton = (label: string, box: Box, mobile: Box): Part => ({
  style: 'closeButton',
  box,
  mobile,
  data: { type: 'LinkableButton', label },
  properties: { type: 'SiteButtonProperties', align: 'center', margin: 0, padding: '' },
})

export const line = (box: Box, mobile?: Box, style: StyleId = 'line'): Part => ({
  style,
  box,
  mobile,
  properties: { type: 'FiveGridLineProperties', fullScreenModeOn: false },
})

export const container = (style: StyleId, box: Box, mobile: Box | undefined, parts: Part[]): Part => ({
  style,
  box,
  mobile,
  parts,
})

/** A strip. It is as wide as the window, while its content keeps the site's width. */
export const strip = (style: StyleId, [y, height]: Span, [mobileY, mobileHeight]: Span, parts: Part[]): Part => ({
  style,
  parts,
  box: [0, y, 980, height],
  mobile: [0, mobileY, 320, mobileHeight],
})
export type Span = readonly [y: number, height: number]

/** A strip that only has a picture. The components on it are its siblings. */
export const pictureStrip = (uri: string, alt: string, span: Span, mobile: Span): Part => ({
  ...strip('pictureStrip', span, mobile, []),
  data: image(uri, alt),
  properties: { type: 'BgImageStripUnifiedProperties', fittingType: 'fill', alignType: 'center' },
})

/** A box with a background of its own, and round corners. */
export const mediaBox = (back: Item, box: Box, mobile: Box, parts: Part[]): Part => {
  const corner = { value: 3, unit: 'px' }
  const cssBorderRadius = { topLeft: corner, topRight: corner, bottomRight: corner, bottomLeft: corner }
  const design = { type: 'MediaContainerDesignData', background: back, cssStyle: { cssBorderRadius } }
  return { style: 'mediaBox', box, mobile, parts, design }
}

/** A box that shows other parts while the pointer is over it, and its picture from nearer. Phones always do. */
export const hoverBox = (id: string, back: Item, box: Box, mobile: Box, usual: Part[], hovered: Part[]): Part => {
  const modeIds = [`${id}-hover`]
  const definitions = [
    { modeId: `${id}-usual`, type: 'DEFAULT' },
    { modeId: modeIds[0], type: 'HOVER' },
  ]
  const design = {
    ...mediaBox(back, box, mobile, []).design!,
    dataChangeBehaviors: [{ name: 'Scale', params: { duration: 1.2 } }],
  }
  const otherDesign = { ...design, id: `${id}-near`, background: { ...back, media: { scale: 1.08 } } }
  return {
    ...mediaBox(back, box, mobile, [
      ...usual.map(part => ({ ...part, modes: { overrides: [{ modeIds, isHiddenByModes: true }] } })),
      ...hovered.map(part => ({
        ...part,
        modes: { isHiddenByModes: true, overrides: [{ modeIds, isHiddenByModes: false }] },
        entrance: { action: 'modeIn' as const, name: 'FadeIn', duration: 0.4 },
      })),
    ]),
    id,
    style: 'hoverBox',
    design,
    otherDesign,
    modes: { definitions, overrides: [{ modeIds, designQuery: `#${otherDesign.id}` }] },
  }
}

interface Column {
  /** The width in a site of 980 pixels. */
  width: number
  mobileHeight: number
  /** The place of the content in wider windows, from 0 (left) to 100 (right). */
  alignment?: number
  back?: Item
  parts: Part[]
}
/** A strip with columns. On phones they are below each other. */
export const columnsStrip = ([y, height]: Span, mobileY: number, back: Item, columns: Column[], space = 0): Part => {
  const before = (index: number, sizeOf: (column: Column) => number) =>
    columns.slice(0, index).reduce((sum, column) => sum + sizeOf(column) + space, space)
  const mobileHeight = before(columns.length, column => column.mobileHeight)
  return {
    style: 'columnsStrip',
    box: [0, y, 980, height],
    mobile: [0, mobileY, 320, mobileHeight],
    design: { type: 'MediaContainerDesignData', background: back },
    properties: {
      type: 'StripColumnsContainerProperties',
      fullWidth: true,
      columnsMargin: space,
      rowMargin: space,
      frameMargin: 0,
      siteMargin: 0,
      enableBackgroundVideo: true,
    },
    parts: columns.map(({ width, parts, ...column }, index) => ({
      style: 'column',
      parts,
      box: [before(index, ({ width }) => width) - space, space, width, height - 2 * space],
      mobile: [0, before(index, ({ mobileHeight }) => mobileHeight), 320, column.mobileHeight],
      design: { type: 'MediaContainerDesignData', background: column.back ?? { type: 'BackgroundMedia' } },
      properties: { type: 'ColumnProperties', alignment: column.alignment ?? 50 },
    })),
  }
}

/** A background: a picture with a colour over it. */
export const shaded = (uri: string, color: Color, opacity: number): Item => ({
  ...background(color, uri),
  scrollType: 'scroll',
  showOverlayForMediaType: 'all',
  colorOverlay: `{color_${colors[color]}}`,
  colorOverlayOpacity: opacity,
})

/** A background with a film. Its picture is shown until the film plays. */
export const moving = (
  { mediaRef, ...back }: Item,
  videoId: string,
  duration: number,
  sizes = [
    [720, 480],
    [1200, 800],
  ],
): Item => ({
  ...back,
  mediaRef: {
    type: 'QuvVideo',
    videoId,
    posterImageRef: mediaRef,
    duration,
    autoplay: true,
    loop: true,
    mute: true,
    hasAudio: false,
    animatePoster: 'fade',
    playbackSpeed: 1,
    qualities: [
      ...sizes.map(([width, height]) => ({ quality: `${height}p`, width, height, url: `${videoId}-${height}p.webm` })),
      // The smallest one also gives the preview pictures on the player's time bar.
      { quality: 'storyboard', width: sizes[0]![0], height: sizes[0]![1], url: `${videoId}-${sizes[0]![1]}p.webm` },
    ],
  },
})

/** A background with a transparent film of rising sparks. */
export const sparkling = (back: Item): Item => {
  const { mediaRef, ...rest } = moving(back, 'sparks', 6, [[360, 480]])
  return { ...rest, mediaRef: { ...(mediaRef as Item), mediaFeatures: ['alpha'] } }
}

/** A film that the visitor starts, with a play button and a control bar. */
export const player = (
  id: string,
  back: Item,
  [x, y, width, height]: Box,
  [mobileX, mobileY, mobileWidth, mobileHeight]: Box,
): Part => {
  const properties = { type: 'MediaControlsProperties', playerId: id }
  const control = (style: StyleId, box: Box, mobile: Box): Part => ({ style, box, mobile, properties })
  return {
    id,
    style: 'player',
    box: [x, y, width, height],
    mobile: [mobileX, mobileY, mobileWidth, mobileHeight],
    design: { type: 'MediaPlayerDesignData', background: back },
    properties: {
      type: 'MediaPlayerProperties',
      autoplay: false,
      loop: false,
      mute: false,
      playerInteraction: { click: 'toggle', rollIn: 'none', allowReplay: true },
    },
    parts: [
      control(
        'playButton',
        [width / 2 - 36, height / 2 - 36, 72, 72],
        [mobileWidth / 2 - 28, mobileHeight / 2 - 28, 56, 56],
      ),
      control('playerControls', [0, height - 48, width, 48], [0, mobileHeight - 48, mobileWidth, 48]),
    ],
  }
}

/** An anchor, to which links can lead. */
export const anchor = (id: string, name: string, y: number, mobileY: number): Part => ({
  style: 'anchor',
  id,
  box: [0, y, 980, 21],
  mobile: [0, mobileY, 320, 21],
  data: { type: 'Anchor', id: `${id}-data`, name, compId: id },
})

/** A menu of the page's anchors, at the right edge of the window. Phones don't show it. */
export const anchorsMenu = (id: string, pageTopLabel: string, height: number): Part => ({
  style: 'anchorsMenu',
  id,
  box: [932, 300, 24, height],
  mobile: undefined,
  isFixed: true,
  docked: { right: { px: 20 }, vCenter: { px: 0 } },
  data: { type: 'VerticalAnchorsMenu', pageTopLabel, hiddenAnchorIds: {} },
})

/** The background of a page: a colour, and a picture that stays in place while the page scrolls. */
export const background = (color: Color, uri?: string, colorOpacity = 1): Item => ({
  type: 'BackgroundMedia',
  color: `{color_${colors[color]}}`,
  colorOpacity,
  alignType: 'center',
  fittingType: 'fill',
  scrollType: uri ? 'fixed' : 'none',
  ...(uri && { mediaRef: image(uri, '') }),
})

// ---- Links

export const pageLink = (pageId: string): Item => ({ type: 'PageLink', pageId: `#${pageId}`, target: '_self' })
export const anchorLink = (pageId: string, anchorId: string): Item => ({
  type: 'AnchorLink',
  pageId: `#${pageId}`,
  anchorDataId: `#${anchorId}-data`,
  anchorName: anchorId,
})
export const topLink = (pageId: string): Item => ({
  type: 'AnchorLink',
  pageId: `#${pageId}`,
  anchorDataId: 'SCROLL_TO_TOP',
})
export const mailLink = (recipient: string): Item => ({ type: 'EmailLink', recipient })
export const phoneLink = (phoneNumber: string): Item => ({ type: 'PhoneLink', phoneNumber })
