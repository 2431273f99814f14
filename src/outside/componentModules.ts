// The packages that bring components and what these share: fields, galleries, link bars, backgrounds, banners. Packages
// create their components by type, so each module registers its own first.
import { everydayComponents } from '../components'
import { labelledHeight, labelPart, paddingOf, showsRequired } from '../components/fields/labels'
import { defineMixin, textScaleMixin } from '../componentsCore'
import { components as banners } from '../features/banner/late'
import { components as lists } from '../features/fields/lists'
import { TextInput } from '../features/fields/TextInput'
import { galleryAutoPlayMixin } from '../features/galleries/autoPlay'
import { getGalleryHeight, getItemHeight, MIN_GALLERY_HEIGHT } from '../features/galleries/geometry'
import { components as galleries } from '../features/galleries/late'
import { LinkBar, LinkBarItem } from '../features/linkBar/LinkBar'
import type { DataItem } from '../page/records'
import { getSkinHeightDiff, getSkinWidthDiff } from '../skins/exports'
import { register } from './registries'

type Fields = Readonly<Record<string, any>>
const parts = TextInput as unknown as { getSkinProperties(): Record<'input' | 'message', object> }
const textCommon = {
  textScaleMixin,
  baseTextInput: defineMixin({
    mixins: [TextInput as never],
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
export const everydayTable = (): Record<string, unknown> => {
  const table = Object.fromEntries(
    everydayComponents.map(({ type, definition }) => [names[type] ?? type.split('.').at(-1), definition]),
  )
  return { ...table, ClipArt: table['WPhoto'] }
}

export const componentModules = {
  textCommon,
  galleriesCommon: { galleriesHelperFunctions, galleryAutoPlayMixin },
  linkBar: { LinkBar, LinkBarItem },
  get displayer() {
    return register(galleries)['Displayer']
  },
  get comboBoxInput() {
    return register(lists)['ComboBoxInput']
  },
  get quvFreemiumBanner() {
    return register(banners)
  },
}
