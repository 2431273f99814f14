// The packages that bring components and what these share: fields, galleries, link bars, backgrounds, banners. Packages
// create components by type, so the common ones are registered first.
import { everydayComponents } from '../components'
import { lastRuns, layOutButton, measureButton } from '../components/basic/siteButtonLayout'
import { mediaContainer } from '../components/containers/mediaContainers'
import { ComboBoxInput } from '../components/fields/ComboBoxInput'
import { labelledHeight, labelPart, paddingOf, showsRequired } from '../components/fields/labels'
import { getCssStyleForFilterUse, getFilterComponent, getValidFilterName } from '../components/media/filters'
import { getImageComponents, getImageTransformAttributes, type ImageProps } from '../components/media/imageElements'
import { ZoomedImage } from '../components/media/ZoomedImage'
import { FeskPageGroup } from '../components/site/roots'
import { defineMixin, rowsOf, skinsMap, textScaleMixin } from '../componentsCore'
import { ClassicBanner } from '../features/banner/classic'
import { components as banners } from '../features/banner/late'
import { CoBrandingBanner, FreemiumBanner } from '../features/banner/strips'
import { components as fields } from '../features/fields/late'
import { addPhoneCode, components as lists } from '../features/fields/lists'
import { TextInput } from '../features/fields/TextInput'
import { galleryAutoPlayMixin } from '../features/galleries/autoPlay'
import { Displayer } from '../features/galleries/Displayer'
import { getGalleryHeight, getItemHeight, MIN_GALLERY_HEIGHT } from '../features/galleries/geometry'
import { components as galleries } from '../features/galleries/late'
import { LinkBar, LinkBarItem } from '../features/linkBar/LinkBar'
import { components as scripts } from '../features/outsideScripts/late'
import { Video } from '../features/players/Video'
import { InfoTip } from '../features/popovers/InfoTip'
import { registerZooms } from '../features/zoom/package'
import type { DataItem } from '../page/records'
import { getSkinHeightDiff, getSkinWidthDiff } from '../skins/exports'
import { lateSkins } from '../skins/late'
import { Backdrop } from './Backdrop'
import { baseCompOfPackages } from './olderMarkup'
import { register } from './registries'

type Fields = Readonly<Record<string, any>>
const parts = TextInput as unknown as { getSkinProperties(): Record<'input' | 'message', object> }
const textCommon = {
  textScaleMixin,
  baseTextInput: defineMixin({
    mixins: [TextInput as never, baseCompOfPackages],
    getBaseTextInputSkinProperties(): object {
      const { input, message } = parts.getSkinProperties.call(this)
      return { input, message }
    },
    setCustomValidity(text: string): void {
      ;(this as any).refs['input']?.setCustomValidity(text)
    },
  }),
  labelUtils: {
    measureComponentWithLabel: (compProp: Fields, label: HTMLElement, compData: DataItem, isMobileView: boolean) =>
      labelledHeight(compData['label'], label?.offsetHeight ?? 0, compProp, isMobileView),
    getLabelPadding: paddingOf,
    getLabelFntStyle: (font: { fontSize?: string }, isMobileView: boolean) =>
      isMobileView ? { ...font, fontSize: `${Math.max(16, Number.parseInt(font.fontSize ?? '', 10) || 0)}px` } : font,
    getLabelStyle: (compProp: Fields, font: object, isMobileView: boolean, compData: DataItem) =>
      (labelPart({ id: '', field: '', compData, compProp, font, isMobileView }) as { style: object }).style,
    hasLabel: (compData: DataItem | null) => Boolean(compData?.['label']),
    showRequired: (compData: DataItem | null, compProp: Fields, style: { properties?: Fields } & Fields) =>
      showsRequired(compData, compProp, style?.properties ?? style),
    getBaseInputWithLabelSkinProperties: ({ compProp, rawFontSyle, isMobileView, compData, id }: any) => ({
      label: labelPart({ id: id.compId, field: id.inputId, compData, compProp, font: rawFontSyle ?? {}, isMobileView }),
    }),
  },
}

interface Exports {
  exports?: Readonly<Record<string, unknown>>
}
const exported = (skin: Exports | undefined, device: string, name: string): number => {
  const own = device === 'mobileView' ? skin?.exports?.[`m_${name}`] : undefined
  return typeof own === 'number' ? own : Number(skin?.exports?.[name]) || 0
}
const numberIn = (param: { value?: unknown } | undefined): number => Number.parseInt(String(param?.value), 10) || 0
const galleriesHelperFunctions = {
  MIN_GALLERY_HEIGHT,
  getSkinHeightDiff,
  getSkinWidthDiff,
  /** Each item keeps its height when rows are added or removed. */
  getGalleryHeight(rowsBefore: number, rows: number, margin: number, skin: string, height: number, item?: number) {
    const heightDiff = getSkinHeightDiff(skin)
    const itemHeight = item ?? getItemHeight(height, { rows: rowsBefore, margin, heightDiff })
    return getGalleryHeight(rows, itemHeight, { margin, heightDiff })
  },
  getDisplayerHeightDiff: (
    skin: Exports | undefined,
    imgHeightDiff: { value?: unknown } | undefined,
    topPadding: { value?: unknown } | undefined,
    device: string,
  ): number => numberIn(imgHeightDiff) + numberIn(topPadding) || exported(skin, device, 'heightDiff'),
  getDisplayerWidthDiff: (skin: Exports | undefined, device: string): number => exported(skin, device, 'widthDiff'),
}

/** The components that every page has, by the names under which packages know them. */
const names: Readonly<Record<string, string>> = {
  'wysiwyg.viewer.components.Group': 'GroupContainer',
  'quvapps.integration.components.Area': 'LegacyContainer',
  'mobile.core.components.Container': 'Container',
}
const imageElements = {
  getImageTransformAttributes,
  getImageComponents(
    props: ImageProps,
    alt = '',
    _isSvg?: boolean,
    tell?: (attributes: object) => void,
    known?: object,
  ) {
    tell?.(known ?? getImageTransformAttributes(props))
    const drawn = getImageComponents({ ...props, imageData: { ...props.imageData, alt } })
    return drawn.length === 1 ? drawn[0] : drawn
  },
  getFilterComponent,
  getValidFilterName,
  getCssStyleForFilterUse,
}
export const everydayTable = (): Record<string, unknown> => {
  const table = Object.fromEntries(
    everydayComponents.map(({ type, definition }) => [names[type] ?? type.split('.').at(-1), definition]),
  )
  return {
    ...table,
    ClipArt: table['WPhoto'],
    ThemeRendererWithFonts: table['ThemeRenderer'],
    FeskPageGroup,
    ZoomedImage,
    Video,
    imageCommon: { imageElements },
  }
}

const BUTTON = 'wysiwyg.viewer.components.SiteButton'
/** What must change for a button that is as large as its label. */
function siteButtonLayout(node: HTMLElement): object[] {
  const label = document.getElementById(`${node.id}label`)
  if (!label) return []
  const { root, label: ofLabel, run } = layOutButton(measureButton(node, label))
  lastRuns.set(node, run)
  return [
    { node, type: 'css', changes: root },
    { node: label, type: 'css', changes: ofLabel },
  ]
}

/**
 * Packages create these inside their own components, by type. They are registered before the first package loads, also
 * where the page itself has none of them.
 */
export function registerCommonComponents(): void {
  register([...fields, ...lists, ...galleries, ...scripts, ...rowsOf([Backdrop, InfoTip, Video, ZoomedImage])])
  registerZooms()
  skinsMap.addBatch(lateSkins)
  // It comes with the lists, and nobody asks for those once they are registered.
  addPhoneCode()
}

/** Packages take them from these records, or from the module itself. */
const [galleryTools, galleryMixins] = [{ galleriesHelperFunctions }, { galleryAutoPlayMixin }]
const [banner, banner2, coBrandingBanner] = [ClassicBanner, FreemiumBanner, CoBrandingBanner]
export const componentModules = {
  textCommon,
  galleriesCommon: { utils: galleryTools, mixins: galleryMixins, ...galleryTools, ...galleryMixins },
  linkBar: { linkBar: LinkBar, linkBarItem: LinkBarItem },
  mediaContainer: {
    hoverBox: mediaContainer('HoverBox'),
    column: mediaContainer('Column', false),
    mediaContainer: mediaContainer('MediaContainer'),
    mediaContainerFactory: ({ displayName = 'MediaContainer', isDomOnlyUpdateAllowed = true } = {}) =>
      mediaContainer(displayName, isDomOnlyUpdateAllowed),
  },
  'dorvo-components-layout': { siteButtonLayout: Object.assign(siteButtonLayout, { compType: BUTTON }) },
  displayer: Displayer,
  comboBoxInput: ComboBoxInput,
  get quvFreemiumBanner() {
    register(banners)
    return { banner, banner2, coBrandingBanner }
  },
}
