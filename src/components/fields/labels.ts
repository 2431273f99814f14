// The label above a field: its look, its mark for required fields, and the room that it takes.
import type { ComponentInLayout } from '../../layout/layouter'
import type { DataItem } from '../../page/records'

type Fields = Readonly<Record<string, any>> | null | undefined
type Style = Record<string, string | number | undefined>

const MIN_INPUT_HEIGHT = 25
const INPUT_HEIGHT = 42
const MARGIN = 14
const SMALLEST_ON_PHONES = 16

const marginOf = (compProp: Fields): number => (typeof compProp?.['labelMargin'] === 'number' ? compProp['labelMargin'] : MARGIN)
const alignmentOf = (compProp: Fields): string | undefined => compProp?.['textAlignment'] ?? compProp?.['filesAlignment']

/** Far from the side where it begins it keeps a fixed distance. */
function paddingOf(compProp: Fields): Style {
  const padding = compProp?.['labelPadding']
  const alignment = alignmentOf(compProp)
  if (alignment === 'left') return { paddingLeft: padding, paddingRight: '20px' }
  return alignment === 'right' ? { paddingRight: padding, paddingLeft: '20px' } : {}
}

interface Labelled {
  id: string
  /** The part that it names. */
  field: string
  compData: DataItem | null
  compProp: Fields
  font: { fontSize?: string }
  isMobileView: boolean | undefined
}
export function labelPart({ id, field, compData, compProp, font, isMobileView }: Labelled): object {
  const fontSize = Math.max(SMALLEST_ON_PHONES, Number.parseInt(font.fontSize ?? '', 10) || 0)
  const alignment = alignmentOf(compProp)
  return {
    children: compData?.['label'],
    htmlFor: id + field,
    style: {
      ...paddingOf(compProp),
      ...(isMobileView ? { fontSize: `${fontSize}px` } : font),
      display: compData?.['label'] ? 'inline-block' : 'none',
      marginBottom: marginOf(compProp),
      textAlign: alignment,
      direction: alignment === 'right' ? 'rtl' : 'ltr',
    },
  }
}

/** Only a label can carry the mark, and only where its owner gave it a colour. */
export const showsRequired = (compData: DataItem | null, compProp: Fields, style: Fields): boolean => {
  const color = style?.['txtlblrq']
  return Boolean(color && color !== 'transparent' && compData?.['label'] && compProp?.['required'])
}

/** What a field and its label need together. Without both it stays as designed. */
export function labelledHeight(
  label: string | undefined, labelHeight: number, compProp: Fields, isMobileView: boolean,
): number | undefined {
  const designed = (isMobileView && compProp?.['inputHeightMobile']) || compProp?.['inputHeight']
  if (!label) return designed ? Math.max(MIN_INPUT_HEIGHT, designed) : undefined
  return Math.max(MIN_INPUT_HEIGHT, designed || INPUT_HEIGHT) + marginOf(compProp) + labelHeight
}

export function measureLabelled({ structure, site, part }: ComponentInLayout): number | undefined {
  const label = site.item(structure, 'dataQuery')?.['label']
  return labelledHeight(label, part('label')?.offsetHeight ?? 0, site.item(structure, 'propertyQuery'), site.isMobileView)
}
